using Twinsight.Engine;
using Twinsight.Framework.Core;
using Twinsight.Framework.Platform;

namespace Twinsight.Game.Tests;

public sealed class DeviceTests : IDisposable
{
    private readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_device_is_told_of_screens_in_small_letters_and_of_the_status_bar_once()
    {
        var calls = new List<string>();
        NativeModule plugin = new(), ads = new(), rate = new(), device = new();
        plugin.Answer("GetModuleVersion", () => "4.18");
        plugin.Do<string, JavaMessageHandler>("LumenInit", (_, _) => { });
        plugin.Do("ShowStatusBar", () => calls.Add("show"));
        ads.Do<string>("SetAppScreen", calls.Add);
        rate.Do("RateInit", () => { });
        device.Do<bool>("SetStatusBarStyle", light => calls.Add(light ? "light" : "dark"));
        var side = NativeSide.Install();
        side.Add(nameof(AndroidModule.LumenPlugin), plugin);
        side.Add(nameof(AndroidModule.Ads), ads);
        side.Add(nameof(AndroidModule.Rate), rate);
        side.Add(nameof(AndroidModule.QuorUtils), device);

        var settings = new SettingsManager(new GameGlobalSettings(), new DevicePrefsService());
        var native = new QuorUtils();
        native.Initialize(false);
        var utils = new QuorvaneUtils(native, settings);
        utils.Initialize();
        utils.IsStatusBar = true;
        utils.SetCurrentScreen("MainMenu");
        utils.SetCurrentScreen(null);
        settings.DarkMode = true;
        utils.SetStatusBarTheme();
        settings.DarkMode = false;
        utils.SetStatusBarTheme();
        Assert.Equal(["show", "mainmenu", "light", "dark"], calls);
        Assert.Same(QuorAppControllerTws.Instance, utils.AppController);
    }
}
