/*
 * Drives the window bar with a simulated device and mouse. The constructor starts a game on that
 * device and installs the desktop modules; each test then calls FullScreenButtons.Install and
 * steps the clock after every change.
 */
namespace Twinsight.Framework.Tests.UI;

/// <summary>Tests the window buttons that appear in full screen.</summary>
public sealed class FullScreenButtonsTests : IDisposable
{
    private readonly Device _device = new();
    private readonly Headless _game;

    public FullScreenButtonsTests()
    {
        _game = new Headless(device: _device);
        DesktopModules.Install(new PlatformSettings(), new PlayerPanels());
    }

    /// <summary>
    /// Looks for a SimpleButton anywhere below the root, so it says something about the window bar
    /// only while no other screen shows such buttons.
    /// </summary>
    private bool IsSeen => _game.App.Root.AllBelow<SimpleButton>().Count > 0;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_window_buttons_appear_on_entering_full_screen_and_when_the_mouse_touches_the_upper_edge()
    {
        FullScreenButtons.Install();
        Hover(1);
        Assert.False(IsSeen, "The buttons must be hidden in a window, which has its own.");

        // Takes the mouse off the upper edge first, so that only the entry into full screen can
        // make the buttons appear.
        Hover(0.5f);
        _device.IsFullScreen = true;
        _game.StepSeconds(1);
        Assert.True(IsSeen);
        _game.StepSeconds(5);
        Assert.False(IsSeen);
        Hover(0.95f);
        Assert.False(IsSeen, "The buttons must not cover the game's own controls at the upper edge.");
        Hover(1);
        Assert.True(IsSeen);
        // The buttons must outlast this move of one second, because the tap below needs them.
        Hover(0.95f);
        _game.Tap("Window bar/Canvas/Content/Buttons/window");
        _game.StepSeconds(1);
        Assert.Equal((false, false), (_device.IsFullScreen, IsSeen));

        // The height is a share of the screen: 0 is the lower edge, 1 the upper one.
        void Hover(float height)
        {
            _game.Hover(_game.App.Screen.Size * new Vector2(0.5f, height));
            _game.StepSeconds(1);
        }
    }

    [Fact]
    public void The_window_buttons_are_not_shown_again_when_the_game_restarts()
    {
        _device.IsFullScreen = true;
        FullScreenButtons.Install();
        _game.StepSeconds(1);
        Assert.True(IsSeen);
        // Imitates a restart: the old bar is gone while the device is still in full screen.
        _game.Find("Window bar").Destroy();
        FullScreenButtons.Install();
        _game.StepSeconds(1);
        Assert.False(IsSeen);
    }

    [Fact]
    public void A_player_who_refuses_consent_can_leave_full_screen_and_quit()
    {
        FullScreenButtons.Install();
        _device.IsFullScreen = true;
        new QuorAppController().Initialize();
        _game.StepSeconds(3);
        _game.Type(Key.Escape);
        Assert.False(_device.IsFullScreen);
        _game.Tap("Refuse");
        _game.StepSeconds(1);
        _game.Tap("Sheet/Buttons/Quit");
        Assert.True(_game.App.IsQuitting);
    }
}
