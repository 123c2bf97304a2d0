/*
 * Drives a whole game in a `GameStage`: it brings the player to some place, types Escape and
 * compares the screen, the focus, the coins or the full-screen state. xUnit creates a new instance
 * of the class for a test case, so `_stage` is not shared between cases, and `Dispose` ends it.
 * Config values and the places that need a level come before the key presses, and simulated time
 * has to pass in between, because windows open and close over several frames.
 */
namespace Twinsight.Game.Tests.Screens;

/// <summary>Tests Escape pressed twice by mistake: it must never hide the window, give up a level or buy anything.</summary>
public sealed class EscapeTests : IDisposable
{
    private readonly GameStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData("menu", "MainScreenLibrary")]
    [InlineData("settings", "MainScreenLibrary")]
    [InlineData("about", "MainScreenLibrary")]
    [InlineData("premium", "MainScreenLibrary")]
    [InlineData("replay", "MainScreenLibrary")]
    [InlineData("level", "MainScreenLibrary")]
    [InlineData("win", "MainScreenLibrary")]
    [InlineData("hint", "MainScreenLibrary")]
    [InlineData("life for coins", "CoinsRewarded")]
    [InlineData("life for a video", "BluredBack")] // the screen behind the offer
    public void Pressing_Escape_twice_leads_to_the_expected_screen_and_costs_nothing(string place, string screen)
    {
        _stage.Config["lives_count"] = 1;
        // With no coins, a lost life leads to the offer of a video and not to the one for coins,
        // so this value decides which of the two windows opens. The 50 coins of the other cases
        // leave something that a wrong press could spend.
        _stage.Config["coins_start"] = place is "hint" or "life for a video" ? 0 : 50;
        _stage.Start();
        // A start that lands in a level is followed by a win, so the second start below begins
        // with that level done.
        if (_stage.Screen == "GameScreen") _stage.Win();
        _stage.Start();
        if (place is "level" or "win" or "hint" or "life for coins" or "life for a video") _stage.OpenLevel();
        switch (place)
        {
            case "settings" or "about":
                _stage.Game.Tap("gear");
                _stage.Game.StepSeconds(1);
                if (place == "about") _stage.Press(_stage.All<SettingsWindowView>()[0].About);
                break;
            case "premium":
                var premium = _stage.Get<LevelsContent>().PremiumLevels!.levels![0];
                // Both `Fail` callbacks end the test as soon as the popup reports a choice. The
                // last callback is empty, so calling it is allowed.
                Windows.Open<BuyPremiumLevelPopupController, BuyPremiumLevelPopupSettings>(
                    new(premium, 9, Fail, static _ => Fail(), static () => { }), isPopup: true);
                break;
            case "replay":
                var won = _stage.Get<LevelsContent>().PremiumLevels!.levels![0];
                Windows.Open<ReplayLevelPopupController, ReplayLevelPopupSettings>(new(won, static _ => Fail()), isPopup: true);
                break;
            case "win": _stage.Win(); break;
            case "hint": _stage.Press(_stage.All<HintButtonView>()[0].Button); break;
            case "life for coins" or "life for a video":
                // The find gives the player something to lose, and the miss then takes the only
                // life and opens the offer.
                _stage.TapDifference();
                _stage.TapNothing();
                break;
        }
        _stage.Game.StepSeconds(5);
        // Read after the five seconds, so whatever the preparation earned or spent is already part
        // of the expected value.
        int coins = Coins;
        int found = _stage.Get<GameModeController>().FindedObj;
        for (int i = 0; i < 2; i++)
        {
            // One second lies between the two presses, so the second one meets whatever the first
            // has opened or closed.
            _stage.Game.Type(Key.Escape);
            _stage.Game.StepSeconds(1);
        }
        _stage.Game.StepSeconds(2);
        Assert.Equal((screen, true, coins), (_stage.Screen, _stage.Game.App.HasFocus, Coins));
        // Unchanged coins would not reveal that the level was given up, but a changed number of
        // finds would.
        if (place.StartsWith("life", StringComparison.Ordinal)) Assert.Equal(found, _stage.Get<GameModeController>().FindedObj);
    }

    [Fact]
    public void In_the_menu_Escape_closes_a_tooltip_first_and_then_leaves_full_screen()
    {
        var screen = _stage.Device = new Device { IsFullScreen = true };
        _stage.Start();
        if (_stage.Screen == "GameScreen") _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        _stage.Game.StepSeconds(1);
        // A click on a locked level opens a tooltip with the reason.
        var level = _stage.All<ScrollItemLevelPreview>()[2].Node;
        _stage.Game.TapAt(level.ToScreen(level.Rect.Middle));
        _stage.Game.StepSeconds(1);
        Assert.True(HasBubble());
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Assert.Equal((false, true), (HasBubble(), screen.IsFullScreen));
        _stage.Game.Type(Key.Escape);
        Assert.False(screen.IsFullScreen);
        // Once a level has been chosen, Escape changes nothing.
        screen.IsFullScreen = true;
        // Enter picks the level and Escape follows with no waiting in between, while the menu is
        // still on its way out.
        _stage.Game.Type(Key.Enter);
        _stage.Game.Type(Key.Escape);
        Assert.True(screen.IsFullScreen);

        // A bubble without a group counts as visible, as does one that is half faded; only an
        // alpha of exactly 0 hides it.
        bool HasBubble() => _stage.All<Bubble>().Exists(static bubble => bubble.Node.Get<Group>() is not { Alpha: 0 });
    }

    [Theory]
    [InlineData("start")] // as after another menu was chosen in the settings
    [InlineData("settings")]
    public void Escape_pressed_while_the_menu_opens_does_not_leave_full_screen(string before)
    {
        _stage.Start();
        if (_stage.Screen == "GameScreen") _stage.Win();
        var screen = _stage.Device = new Device { IsFullScreen = true };
        _stage.Open();
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        if (before == "settings")
        {
            _stage.Game.StepSeconds(2);
            _stage.Game.Tap("gear");
            _stage.Game.StepSeconds(1);
        }
        // Four presses, 0.2 seconds apart, cover 0.8 seconds of the opening. With "settings", they
        // begin while that window is still in front of the menu.
        for (int i = 0; i < 4; i++)
        {
            _stage.Game.Type(Key.Escape);
            _stage.Game.StepSeconds(0.2);
        }
        Assert.Equal(("MainScreenLibrary", true), (_stage.Screen, screen.IsFullScreen));
        _stage.Game.StepSeconds(1);
        // After one more second the same key does leave full screen, which shows that the presses
        // before were held back and not that the key is dead.
        _stage.Game.Type(Key.Escape);
        Assert.False(screen.IsFullScreen);
    }

    private WindowsManager Windows => _stage.Get<WindowsManager>();

    private int Coins => _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins);

    private static void Fail() => Assert.Fail("The back key must not choose anything.");
}
