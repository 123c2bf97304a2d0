/*
 * Builds a native side from four hand-made modules and starts the game's own wrapper on it, so
 * status bar and ad screen calls reach the caller's callback as short texts.
 */
namespace Twinsight.Tests;

/// <summary>A fake device that reports the calls it gets.</summary>
public static class PretendDevice
{
    /// <summary>Returns the game's device service, connected to the fake device.</summary>
    public static QuorvaneUtils Utils(SettingsManager settingsManager, Action<string> tell)
    {
        NativeModule plugin = new(), ads = new(), rate = new(), device = new();
        plugin.AddFunction("GetModuleVersion", () => "4.18");
        // Drops the handler it receives, so no message can come back through it.
        plugin.AddAction<string, JavaMessageHandler>("LumenInit", (_, _) => { });
        plugin.AddAction("ShowStatusBar", () => tell("show"));
        // Passes its argument on unchanged, unlike the fixed words "show", "light" and "dark".
        ads.AddAction("SetAppScreen", tell);
        rate.AddAction("RateInit", () => { });
        device.AddAction<bool>("SetStatusBarStyle", light => tell(light ? "light" : "dark"));
        // The modules are added before Initialize runs, so they are already in place for any call
        // it makes.
        var side = NativeSide.Install();
        side.Add(nameof(AndroidModule.LumenPlugin), plugin);
        side.Add(nameof(AndroidModule.Ads), ads);
        side.Add(nameof(AndroidModule.Rate), rate);
        side.Add(nameof(AndroidModule.QuorUtils), device);
        var native = new QuorUtils();
        native.Initialize(false);
        return new QuorvaneUtils(native, settingsManager);
    }
}
