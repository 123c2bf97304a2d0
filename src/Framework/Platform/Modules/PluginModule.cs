namespace Twinsight.Framework.Platform;

/// <summary>The core of the device's modules. A desktop window has no status bar, and the loudspeakers' volume is the system's matter.</summary>
internal sealed class PluginModule : NativeModule
{
    public PluginModule(NativeSide side)
    {
        Answer("GetModuleVersion", () => "4.18");
        Do<string, JavaMessageHandler>("LumenInit", (_, handler) => side.SetHandler(handler));
        Do<JavaMessageHandler>("RegisterMessageHandler", side.SetHandler);
        Do("ShowStatusBar", () => { });
        Do("HideStatusBar", () => { });
        Answer<int, bool>("isStreamMute", _ => false);
        Answer<int, int>("getStreamVolume", _ => 100);
    }
}
