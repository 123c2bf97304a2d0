/*
 * Plays levels in a `GameStage` with clicks, keys, restarts and kills, and then checks finds,
 * hearts, coins and combo points. Tests prepare the game with `Begin`, which sets the config,
 * starts the game and then fills in progress and coins. `Start` on a running game stands for
 * closing and opening it again, while `Kill` ends it abruptly, so what is found afterwards must
 * come from the save files. `Coins` and `Found` ask the stage anew on each use and so follow it
 * across restarts.
 */
using Twinsight.Game.UI;

namespace Twinsight.Game.Tests.Screens;

/// <summary>Tests that levels are fair: every player has the same time, and nothing is lost or bought by accident.</summary>
public sealed class FairPlayTests : IDisposable
{
    private readonly GameStage _stage = new();

    private int Coins => _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins);

    private int Found => _stage.Get<GameModeController>().FindedObj;

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData("from nowhere")]
    [InlineData("from the menu")] // the level's picture flies in from the menu
    [InlineData("after a loss")]
    public void The_time_for_medals_starts_with_the_level_however_the_player_came_to_it(string way)
    {
        Begin(("lives_count", 1));
        if (way == "from the menu") FlyingPrint.ShowInMiddle(Icons.Get("coin")!); // the game has this icon
        _stage.OpenLevel();
        if (way == "after a loss")
        {
            LoseLevel();
            // Declining the second chance ends the lost attempt, and the level then begins again,
            // so the wait is for a new attempt.
            _stage.Press(Find<CoinsRewardedPopupView>().Cancel);
            _stage.WaitForLevel();
        }
        _stage.TapDifference();
        // The first find right after the start must still count double, and 35 seconds later the
        // bonus must be gone. Both values are the same for the three ways, so time spent on a
        // flight or on a lost attempt must not show up here.
        Assert.Equal(2, Find<GameWindowView>().Bar.ComboPointsMultiplier);
        _stage.Game.StepSeconds(35);
        Assert.Equal(1, Find<GameWindowView>().Bar.ComboPointsMultiplier);
    }

    [Fact]
    public void A_miss_in_a_level_in_progress_costs_its_heart_even_if_the_game_is_killed()
    {
        Begin();
        _stage.OpenLevel();
        _stage.TapDifference();
        // No time passes after the miss, so its cost must be stored by the time the game loses
        // focus and is killed.
        _stage.TapNothing(wait: 0);
        // To kill the game, a player switches to another window first.
        _stage.Game.App.SetFocus(false);
        _stage.Kill();
        _stage.Start();
        // The second round contains no miss. It checks that the stored heart is neither given back
        // nor taken a second time when the level is loaded again.
        _stage.OpenLevel();
        _stage.Game.App.SetFocus(false);
        _stage.Kill();
        _stage.Start();
        _stage.OpenLevel();
        Assert.Equal((1, 2), (Found, _stage.Get<LevelProgressProvider>().Service.Lives));
    }

    /// <summary>The win is saved before the level in progress is deleted, and the power cut may come in between.</summary>
    [Fact]
    public void A_won_level_starts_again_without_finds_even_after_a_power_cut_at_the_last_find()
    {
        Begin();
        _stage.OpenLevel();
        var modes = _stage.Get<GameModeController>();
        var level = modes.Actual!; // set, because a level is being played
        while (Found < modes.ObjToFind - 1) _stage.TapDifference();
        string file = Path.Combine(_stage.Folder, "data", "save", "levels_progress.dat");
        // The copy holds the level with all finds but the last. Writing it back after the kill
        // produces the state of the power cut: the win is stored, and the level in progress still
        // exists.
        byte[] begun = File.ReadAllBytes(file);
        _stage.TapDifference(wait: 0);
        _stage.Kill();
        Directory.CreateDirectory(Path.GetDirectoryName(file)!); // Kill removes empty folders
        File.WriteAllBytes(file, begun);
        _stage.Start();
        // `Begin` set the progress to 3, so 4 proves that the win itself was saved before the
        // kill.
        Assert.Equal(4, _stage.Get<EventsCounter>().GetSingle(Counters.MainProgress));
        // The second round repeats the check after another kill, as the new attempt without finds
        // must itself survive a restart.
        for (int i = 0; i < 2; i++)
        {
            Assert.Equal(0, PlayAgain());
            _stage.Kill();
            _stage.Start();
        }
        PlayAgain();
        // A find made in the new attempt is real progress and must be kept, so dropping the old
        // finds may happen only once.
        _stage.TapDifference(wait: 0);
        _stage.Kill();
        _stage.Start();
        Assert.Equal(1, PlayAgain());

        int PlayAgain()
        {
            _stage.Get<GameModeController>().SetNextLevel(GameModeType.Replay, level);
            _stage.OpenLevel(GameModeType.Replay);
            return Found;
        }
    }

    /// <summary>Older versions don't save which level has ended last.</summary>
    [Fact]
    public void A_won_level_that_was_started_again_in_an_older_version_keeps_its_finds()
    {
        Begin();
        _stage.OpenLevel();
        var level = _stage.Get<GameModeController>().Actual!; // set, because a level is being played
        _stage.TapDifference();
        string file = Path.Combine(_stage.Folder, "data", "save", "levels_progress.dat");
        byte[] begun = File.ReadAllBytes(file);
        _stage.Win();
        // Three seconds let the win run its course before the kill, unlike the test of the power
        // cut, which kills the game right at the last find.
        _stage.Game.StepSeconds(3);
        _stage.Kill();
        Directory.CreateDirectory(Path.GetDirectoryName(file)!); // Kill removes empty folders
        File.WriteAllBytes(file, begun);
        _stage.Start();
        _stage.Get<GameModeController>().SetNextLevel(GameModeType.Replay, level);
        _stage.OpenLevel(GameModeType.Replay);
        // The restored file has one find and must be believed here, whereas the finds left by the
        // power cut must be dropped.
        Assert.Equal(1, Found);
    }

    [Theory]
    [InlineData("")]
    [InlineData("back key")]
    [InlineData("window closed")]
    public void Leaving_the_level_before_each_find_gains_no_time(string way)
    {
        Begin();
        _stage.OpenLevel();
        for (int i = 0; i < 4; i++)
        {
            // A minute is longer than the 35 seconds after which the bonus has gone in the test of
            // the medal time, so a find can count double only if leaving the level turned the
            // clock back.
            _stage.Game.StepSeconds(60);
            if (way == "window closed") _stage.Start();
            else if (way != "") Leave();
            if (way != "") _stage.OpenLevel();
            _stage.TapDifference();
        }
        // Four finds at one point each make 4. A single find that counted double would already
        // make 5.
        Assert.Equal(4, _stage.Get<GameController>().ComboPoints);
    }

    [Theory]
    [InlineData("library")]
    [InlineData("classic")]
    public void Levels_in_progress_are_saved_and_leaving_them_shows_no_warning(string menu)
    {
        _stage.Menu = menu;
        Begin();
        _stage.OpenLevel();
        _stage.TapDifference();
        Leave();
        // The two menus have different screen names, and this prefix covers both.
        Assert.StartsWith("MainScreen", _stage.Screen);
        _stage.OpenLevel();
        _stage.TapDifference();
        // This time the game is closed in the middle of the level, without Escape. The result of 2
        // needs both the find from before leaving and the one from before the restart.
        _stage.Start();
        _stage.OpenLevel();
        Assert.Equal(2, Found);
    }

    [Fact]
    public void Quick_clicks_that_began_in_the_menu_cost_no_heart()
    {
        Begin(("lives_count", 3));
        _stage.OpenLevel();
        // Worked out while the level is open, because the picture is needed for the conversion.
        // The same point is then clicked in the menu and throughout the opening.
        var place = _stage.All<ImageToCameraController>()[0].ViewToScreen(new Vector2(0.5f));
        Leave();
        _stage.Game.TapAt(place);
        _stage.Get<GameModeController>().PlayRequest(GameModeType.Default, GameStartSource.Default, DifficultySelectorState.None);
        // The clicks go on for 60 × 0.2 = 12 seconds, long enough to run from the menu into the
        // level without a pause.
        for (int i = 0; i < 60; i++)
        {
            _stage.Game.StepSeconds(0.2);
            _stage.Game.TapAt(place);
        }
        Assert.Equal(("GameScreen", 3), (_stage.Screen, _stage.Get<LevelProgressProvider>().Service.Lives));
    }

    [Theory]
    [InlineData(100)]
    // Without coins, the player is offered a heart from an animal.
    [InlineData(0)]
    public void Quick_clicks_that_began_on_the_pictures_do_not_give_up_the_level(int coins)
    {
        Begin(("lives_count", 1));
        // Replaces the 15 coins from `Begin`; the amount decides which offer follows the lost
        // heart.
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Coins, coins);
        _stage.OpenLevel();
        _stage.TapDifference();
        // The button that declines the second chance appears over this corner of the picture.
        var place = _stage.All<ImageToCameraController>()[0].ViewToScreen(new Vector2(0.9f, 0.12f));
        for (int i = 0; i < 60; i++)
        {
            _stage.Game.TapAt(place);
            _stage.Game.StepSeconds(0.2);
        }
        // The find from before the clicks is the evidence: it must still be there after 12 seconds
        // of clicking.
        Assert.Equal(1, Found);
    }

    [Fact]
    public void Quick_clicks_on_a_button_that_is_still_opening_press_it_in_the_end()
    {
        Begin(("lives_count", 1));
        _stage.OpenLevel();
        _stage.TapDifference();
        _stage.TapNothing(wait: 0);
        _stage.Game.StepUntil(() => _stage.All<CoinsRewardedPopupView>().Count > 0);
        var cancel = Find<CoinsRewardedPopupView>().Cancel.Node;
        _stage.Game.StepUntil(() => cancel.ActiveInTree);
        // The popup is still opening and doesn't take clicks yet.
        _stage.Game.StepSeconds(0.2);
        // Here the clicks aim at the button from the first one on, unlike those that began on the
        // pictures. They continue for 6 seconds, and one of them must get through.
        for (int i = 0; i < 20; i++)
        {
            _stage.Game.TapAt(cancel.ToScreen(cancel.Rect.Middle));
            _stage.Game.StepSeconds(0.3);
        }
        Assert.NotEqual("CoinsRewarded", _stage.Screen);
    }

    [Theory]
    [InlineData("click")]
    [InlineData("key")]
    public void Quick_repeated_clicks_or_key_presses_buy_no_life(string by)
    {
        Begin(("lives_count", 1));
        _stage.OpenLevel();
        _stage.TapNothing();
        _stage.Game.StepUntil(() => _stage.Screen == "CoinsRewarded");
        // The attempts come 0.2, 0.4 and 0.6 seconds after the popup was seen and must all be
        // ignored, so the coins stay at 15.
        for (int i = 0; i < 3; i++)
        {
            _stage.Game.StepSeconds(0.2);
            Buy();
        }
        _stage.Game.StepSeconds(0.5);
        Assert.Equal(("CoinsRewarded", 15), (_stage.Screen, Coins));
        Buy();
        _stage.Game.StepSeconds(1);
        // After a pause of half a second, one single press is accepted. The heart costs 9 coins:
        // 15 - 9 = 6.
        Assert.Equal(("GameScreen", 6), (_stage.Screen, Coins));

        void Buy()
        {
            var button = Find<CoinsRewardedPopupView>().Ok.Node;
            if (by == "key") _stage.Game.Type(Key.Enter);
            else _stage.Game.TapAt(button.ToScreen(button.Rect.Middle));
        }
    }

    [Fact]
    public void A_double_click_on_the_watch_button_does_not_skip_the_errand()
    {
        _stage.Start();
        // Set before `Begin`, which starts the game again with these panels.
        _stage.OtherPanels = new PlayerPanels(bring: Errands.Run);
        Begin(("lives_count", 1));
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Coins, 0);
        _stage.OpenLevel();
        LoseLevel();
        var button = Find<RewardedPopupVc>().WatchButton.Button.Node;
        // The position is kept because the second click must hit the same spot, whatever is there
        // by then.
        var place = button.ToScreen(button.Rect.Middle);
        _stage.Game.TapAt(place);
        // Loading the animal's drawings takes a moment, and the second click comes meanwhile.
        _stage.Game.FrameSeconds = 1.1;
        _stage.Game.Step();
        _stage.Game.FrameSeconds = Headless.Frame;
        _stage.Game.TapAt(place);
        _stage.Game.StepSeconds(1);
        // The card must still be open after the second click, and there must be just one.
        Assert.Single(_stage.All<ErrandCard>());
    }

    /// <summary>
    /// The given values are written after the default and can replace it. Progress and coins belong
    /// to the running game, so they are set after `Start`.
    /// </summary>
    private void Begin(params (string Name, int Value)[] config)
    {
        _stage.Config["game_diffcount"] = 5;
        foreach (var (name, value) in config) _stage.Config[name] = value;
        _stage.Start();
        _stage.Get<EventsCounter>().SetSingle(Counters.MainProgress, 3);
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Coins, 15);
    }

    /// <summary>
    /// One miss is enough only if the test has set `lives_count` to 1.
    /// </summary>
    private void LoseLevel()
    {
        _stage.TapNothing();
        _stage.Game.StepSeconds(3);
    }

    private void Leave()
    {
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(3);
    }

    /// <summary>
    /// Fails the test unless there is exactly one such component, so a duplicated window is noticed
    /// too.
    /// </summary>
    private T Find<T>() where T : Component => Assert.Single(_stage.All<T>());
}
