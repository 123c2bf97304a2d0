/*
 * Builds the device service on native modules whose functions are plain delegates, so that a test
 * can follow status bar and screen calls through the tell callback.
 */
namespace Twinsight.Tests;

/// <summary>A fake device that reports the calls it gets.</summary>
public static class FakeDevice
{
    /// <summary>Returns the game's device service, connected to the fake device.</summary>
    public static QuorvaneUtils Utils(SettingsManager settingsManager, Action<string> tell)
    {
        NativeModule plugin = new(), ads = new(), rate = new(), device = new();
        plugin.AddFunction("GetModuleVersion", () => "4.18");
        // Accepts the call but never invokes the message handler it is given.
        plugin.AddAction<string, JavaMessageHandler>("LumenInit", (_, _) => { });
        plugin.AddAction("ShowStatusBar", () => tell("show"));
        ads.AddAction("SetAppScreen", tell);
        rate.AddAction("RateInit", () => { });
        // Reports the flag as a word: true gives "light", false gives "dark".
        device.AddAction<bool>("SetStatusBarStyle", light => tell(light ? "light" : "dark"));
        // The modules are registered before QuorUtils is created and initialized, so they are
        // already there for any lookup it makes.
        var nativeModules = NativeModules.Install();
        nativeModules.Add(nameof(AndroidModule.LumenPlugin), plugin);
        nativeModules.Add(nameof(AndroidModule.Ads), ads);
        nativeModules.Add(nameof(AndroidModule.Rate), rate);
        nativeModules.Add(nameof(AndroidModule.QuorUtils), device);
        var nativeUtils = new QuorUtils();
        nativeUtils.Initialize(false);
        return new QuorvaneUtils(nativeUtils, settingsManager);
    }
}
