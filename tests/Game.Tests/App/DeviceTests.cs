/*
 * Records what the device is told, in order, through a callback that FakeDevice receives in place
 * of real hardware.
 */
namespace Twinsight.Game.Tests;

public sealed class DeviceTests : IDisposable
{
    private readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_device_gets_screen_names_in_lower_case_and_shows_the_status_bar_once()
    {
        var calls = new List<string>();
        var settingsManager = new NewPlayer().Settings();
        var utils = FakeDevice.Utils(settingsManager, calls.Add);
        utils.Initialize();
        utils.IsStatusBar = true;
        utils.SetCurrentScreen("MainMenu");
        utils.SetCurrentScreen(null);
        settingsManager.DarkMode = true;
        utils.SetStatusBarTheme();
        settingsManager.DarkMode = false;
        utils.SetStatusBarTheme();
        // The null screen name leaves no entry. DarkMode on gives "light", off gives "dark", and
        // "show" is not repeated with the second theme.
        Assert.Equal(["show", "mainmenu", "light", "dark"], calls);
        Assert.Same(QuorAppControllerTws.Instance, utils.AppController);
    }
}
