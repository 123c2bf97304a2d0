/*
 * Plays levels in a complete game and checks what finds, misses, hints, pauses, lost lives, videos
 * and interruptions do to the score, the coins, the clock and the open screen. Tests begin with
 * Play, which sets the configuration, starts the game, sets progress and coins and opens a level.
 * They then act by taps, keys and simulated time and read the result from views and services.
 * xUnit creates a new instance for each test case, so the GameStage in _stage isn't shared between
 * them.
 */
using System.Text.Json.Nodes;
using Twinsight.Game.UI;

namespace Twinsight.Game.Tests.Screens;

/// <summary>Tests levels on their real screen.</summary>
public sealed class GameScreenTests : IDisposable
{
    private readonly GameStage _stage = new();

    private GameWindowView View => All<GameWindowView>()[0];

    private int Coins => _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins);

    private string Time => View.Bar.Timer!.Node.GetBelow<Text>()!.Content; // only used in levels with a clock

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Each_find_flies_to_its_star_and_lights_it()
    {
        Play(("combo_enabled", 0));
        Assert.Equal([false, false, false, false, false], Lit());
        // The star is still dark 0.7 seconds after the find and lit 0.2 seconds later, so the
        // flight has to end between the two.
        _stage.TapDifference(wait: 0.7);
        Assert.Equal([false, false, false, false, false], Lit());
        Assert.True(View.FlyingStars.HasActiveParticles);
        _stage.Game.StepSeconds(0.2);
        Assert.Equal([true, false, false, false, false], Lit());
        Assert.False(View.FlyingStars.HasActiveParticles);
        for (int i = 0; i < 4; i++) _stage.TapDifference();

        // The player can do nothing while the stars are animated.
        _stage.Game.Type(Key.Escape);
        Assert.Equal("GameScreen", _stage.Screen);
        _stage.Game.StepSeconds(1);
        Assert.Equal([true, true, true, true, true], Lit());

        bool[] Lit() => [.. All<StarObject>().Select(static star => star.Node.Get<Image>()?.Picture == Icons.Get("star-on"))];
    }

    /// <summary>
    /// A find gives the current multiplier as points and, unless it is the last, raises the
    /// multiplier by one. The first two finds give 1 + 2 = 3 points and leave a multiplier of 3;
    /// the other three give 3 + 4 + 5, which makes 15.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the player comes back to a level with some finds
    public void Quick_finds_give_more_and_more_points(bool isResumed)
    {
        Play();
        _stage.TapDifference(wait: 2);
        _stage.TapDifference(wait: 2);
        if (isResumed)
        {
            // A new start reads the level from what was saved, so the points and the multiplier
            // must have been stored with the finds.
            _stage.Start();
            _stage.OpenLevel();
            Assert.Equal((3, 3), (View.Bar.ComboPoints, View.Bar.ComboPointsMultiplier));
        }
        var level = _stage.Get<GameModeController>().Actual!; // set, because a level is being played
        for (int i = 0; i < 3; i++) _stage.TapDifference(wait: i < 2 ? 2 : 0.5);
        _stage.Game.StepSeconds(1.5);
        // The last find doesn't raise the multiplier, and the time that runs out afterwards doesn't lower it.
        Assert.Equal((15, 5, 15), (View.Bar.ComboPoints, View.Bar.ComboPointsMultiplier, _stage.Get<EventsCounter>().Get(Counters.LevelComboPoints, level)));
        Assert.Equal(TokenType.Gold, ComboHelper.GetLevelToken(level));
        Assert.Contains(View.Bar.Node.AllBelow<Text>(), static text => text.Content == "15");
        Assert.Contains("\"score\":\"15\"", _stage.Events.Last(e => e.StartsWith("g_game_finish")));
    }

    /// <summary>
    /// The multiplier lasts 10 seconds here. The 2 seconds after the last find and the 6 after the
    /// pause make 8, so it survives; 3 more make 11, and it falls from 3 to 1 while the points
    /// stay. If the 30 seconds in the settings counted, it would be lost much earlier.
    /// </summary>
    [Fact]
    public void A_slow_player_loses_the_multiplier_and_a_pause_takes_no_time()
    {
        Play(("combo_counter_duration", 10));
        _stage.TapDifference(wait: 2);
        _stage.TapDifference(wait: 2);
        _stage.Game.Tap("gear");
        _stage.Game.StepSeconds(30);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(6);
        Assert.Equal((3, 3), (View.Bar.ComboPoints, View.Bar.ComboPointsMultiplier));
        _stage.Game.StepSeconds(3);
        Assert.Equal((3, 1), (View.Bar.ComboPoints, View.Bar.ComboPointsMultiplier));
    }

    [Fact]
    public void A_miss_costs_time_and_a_pause_does_not()
    {
        Play(("timer_seconds", 120));
        Assert.Equal("01:39", Time); // the level has 100 seconds of its own
        _stage.TapNothing();
        // The 31 seconds since the last reading are the penalty of 30 and one second of play.
        Assert.Equal("01:08", Time);
        Assert.Contains(View.Bar.Timer!.Node.AllBelow<Text>(), text => text.Content == "−30");

        _stage.Game.Tap("pause");
        _stage.Game.StepSeconds(1);
        Assert.Equal("PauseScreen", _stage.Screen);
        string before = Time;
        _stage.Game.Tap("Group/sound");
        _stage.Game.StepSeconds(40);
        Assert.Equal(before, Time);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(4);
        // Minutes and seconds have two digits each, so the order of the texts is the order of the
        // times. A smaller text means that the clock runs again.
        Assert.Equal(("GameScreen", true), (_stage.Screen, string.CompareOrdinal(Time, before) < 0));
        // The sound was turned off on the pause screen, and a new start shows whether that was
        // saved.
        _stage.Start();
        Assert.False(_stage.Get<SettingsManager>().Sound);
    }

    [Fact]
    public void Sounds_of_misses_that_are_still_queued_are_not_played_in_the_menu()
    {
        Play();
        // 24,000 samples at 8,000 per second last 3 seconds, long enough for the second miss to
        // come while the first is still heard.
        var threeSeconds = new AudioClipModel { AudioClip = Engine.Clip.Create(new float[24000], 8000) };
        PlaybackController.AddSettings(new SoundEngineSettingsDynamic([new SoundModel("FindMiss", threeSeconds)], [], 1));
        for (int i = 0; i < 2; i++) _stage.TapNothing();
        // There were two misses, but one sound plays and the other waits. If it stayed in the
        // queue when the menu opens, it would be playing after the 3 seconds below.
        Assert.Equal(1, PlaybackController.GetPlayingSounds("FindMiss"));
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Game.StepSeconds(3);
        Assert.Equal(("MainScreenLibrary", 0), (_stage.Screen, PlaybackController.GetPlayingSounds("FindMiss")));
    }

    /// <summary>
    /// Nine coins are exactly the price of a hint, so none are left and the button changes from
    /// coins to ads.
    /// </summary>
    [Fact]
    public void A_hint_costs_coins()
    {
        Play(coins: 9);
        Assert.Equal(HintButtonState.Coins, View.HintButtonView.State);
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        Assert.Equal((0, true, HintButtonState.Ads), (Coins, _stage.Get<HintDarkScreen>().State, View.HintButtonView.State));
    }

    /// <summary>
    /// Eighteen coins would pay for two hints, so the 9 that remain show that the second press was
    /// free.
    /// </summary>
    [Fact]
    public void A_second_press_while_a_hint_is_shown_costs_nothing()
    {
        Play(coins: 18);
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        Assert.Equal((1, 9), (All<HintItem>().Count, Coins));
    }

    [Fact]
    public void In_right_to_left_languages_a_hint_shows_the_right_place()
    {
        _stage.Device = new Device { LanguageOverride = "ar" };
        Play();
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        var darkness = _stage.Get<HintDarkScreen>().Node.Get<Spotlight>()!; // the dark screen has a spotlight
        var hint = _stage.Get<CameraController>().WorldToViewPosition(All<HintItem>()[0].Node.Position, GameCamera.CameraA);
        var screen = _stage.Game.App.Screen.Size;
        // Holes and places are fractions of the screen, so both are multiplied by its size before
        // the distance is measured. The place may be at most half a hole's width from the middle
        // of its hole.
        foreach (var (hole, place) in darkness.Holes.Zip(View.GameImagesController.ObjectPositionToScreenViewPositions(hint)))
            Assert.InRange(Vector2.Distance(hole * screen, place * screen), 0, darkness.HoleSize * screen.X / 2);
    }

    [Fact]
    public void In_right_to_left_languages_the_magnifier_keeps_its_direction_after_a_find()
    {
        _stage.Device = new Device { LanguageOverride = "ar" };
        Play();
        var magnifier = All<ComboDifferencesCounter>()[0].Icon.Node;
        var before = magnifier.Scale;
        _stage.TapDifference(wait: 1.5);
        Assert.Equal(before, magnifier.Scale);
    }

    [Fact]
    public void A_player_with_too_few_coins_gets_a_hint_only_for_a_video_watched_to_the_end()
    {
        _stage.HasAds = true;
        Play(coins: 8);
        Assert.Equal(HintButtonState.Ads, View.HintButtonView.State);
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        // Closing the video early must leave the offer open, because the second round presses its
        // button again. Neither round may touch the 8 coins.
        foreach (bool isWatched in new[] { false, true })
        {
            Press(All<RewardedPopupVc>()[0].WatchButton.Button);
            _stage.Panels.CloseAd(isWatched);
            _stage.Game.StepSeconds(2);
            Assert.Equal((8, isWatched), (Coins, _stage.Get<HintDarkScreen>().State));
        }
        Assert.DoesNotContain("hidden", _stage.Panels.Banners[^1]);
    }

    /// <summary>
    /// The kill comes when the reward is earned but the hint has not been shown. After the restart,
    /// the button shows a count instead of an offer, so the hint was saved.
    /// </summary>
    [Fact]
    public void A_hint_from_an_animal_survives_a_kill_before_it_is_shown()
    {
        Play(coins: 8);
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        Press(All<RewardedPopupVc>()[0].WatchButton.Button);
        _stage.KillDuringReward();
        _stage.Start();
        _stage.OpenLevel();
        Assert.Equal((8, HintButtonState.Count), (Coins, View.HintButtonView.State));
    }

    [Fact]
    public void Opening_the_settings_in_the_same_moment_as_a_hint_offer_leaves_the_level_working()
    {
        _stage.HasAds = true;
        Play(coins: 8);
        var clock = _stage.Get<TimerManager>().Get(GameController.SecondsTimer)!; // the timer exists while a level is open
        // Pushing the raw events puts both taps into the input before the next step runs, so the
        // offer and the settings are requested in the same moment.
        foreach (var button in (Node[])[View.HintButtonView.Node, _stage.Game.Find("gear")])
        {
            var place = button.ToScreen(button.Rect.Middle);
            _stage.Game.App.Input.Push(new InputEvent(InputKind.Down, Position: place));
            _stage.Game.App.Input.Push(new InputEvent(InputKind.Up, Position: place));
        }
        _stage.Game.StepSeconds(1);
        Press(All<RewardedPopupVc>()[0].Cancel);
        Assert.Equal(("Settings", true), (_stage.Screen, clock.IsPause));
        // The first Escape closes the settings, the second the offer that the tap below has
        // opened. Both must let the clock run again, and the next press must open exactly one
        // offer.
        for (int i = 0; i < 2; i++)
        {
            _stage.Game.Type(Key.Escape);
            _stage.Game.StepSeconds(1);
            Assert.Equal(("GameScreen", false), (_stage.Screen, clock.IsPause));
            _stage.Game.Tap("Hint");
            _stage.Game.StepSeconds(1);
            Assert.Single(All<RewardedPopupVc>());
        }
    }

    /// <summary>
    /// The price rises to 100 after the button has already offered the hint for coins. The press
    /// must therefore compare price and purse again instead of relying on the button's state.
    /// </summary>
    [Fact]
    public void A_hint_that_has_become_too_expensive_is_neither_given_nor_paid()
    {
        Play();
        _stage.Get<DevicePrefsService>().SetInt("hint_coins_cost", 100);
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        Assert.Equal((15, false, HintButtonState.Ads), (Coins, _stage.Get<HintDarkScreen>().State, View.HintButtonView.State));
    }

    [Fact]
    public void A_player_who_has_lost_can_continue_for_coins()
    {
        Play(("lives_count", 1));
        LoseLevel();
        Assert.Equal("CoinsRewarded", _stage.Screen);
        // The level's own coin counter stays visible, and there is no second one.
        Assert.Single(All<Counter>());
        Press(All<CoinsRewardedPopupView>()[0].Ok);
        // Another life costs 9 of the 15 coins, which leaves 6, and the counter shows one life
        // again.
        Assert.Equal(("GameScreen", 6, "1"), (_stage.Screen, Coins, All<ComboLivesCounter>()[0].Node.GetBelow<Text>()?.Content));
        _stage.TapDifference();
        Assert.Equal(1, _stage.Get<GameModeController>().FindedObj);
        LoseLevel();
        // Now there are not enough coins for another life.
        Assert.NotEqual("CoinsRewarded", _stage.Screen);
    }

    /// <summary>The alert is shown only once, so the dark layer of the offer must not take it along when it closes.</summary>
    [Fact]
    public void The_alert_that_nothing_can_be_saved_comes_after_the_offer_of_another_life()
    {
        Play(coins: 0, ("lives_count", 1));
        LoseLevel();
        _stage.Game.App.Saves.WriteFailed.Raise();
        Press(All<RewardedPopupVc>()[0].WatchButton.Button);
        _stage.Panels.CloseAd(true);
        _stage.Game.StepSeconds(3);
        Assert.Equal("Alert", _stage.Screen);
    }

    [Fact]
    public void A_player_who_gives_up_sees_how_many_points_are_lost()
    {
        Play(("lives_count", 1));
        _stage.TapDifference(wait: 2);
        _stage.TapDifference(wait: 2);
        LoseLevel();
        Press(All<CoinsRewardedPopupView>()[0].Cancel);
        Assert.Equal("lose_tokens_popup", _stage.Screen);
        var popup = All<LoseTokensPopupView>()[0];
        // The two finds gave 1 + 2 = 3 points. The sign is a real minus, not a hyphen, and the
        // comparison depends on it.
        Assert.Contains(popup.Node.AllBelow<Text>(), text => text.Content == "−3");
        Assert.Equal((true, false), (popup.Coin.Node.Active, popup.Ad.Node.Active));
        // Escape leads to the menu, and the lost level starts from the beginning.
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        _stage.OpenLevel();
        Assert.Equal(0, _stage.Get<GameModeController>().FindedObj);
        _stage.TapDifference(wait: 2);
        LoseLevel();
        Press(All<CoinsRewardedPopupView>()[0].Cancel);
        // Declining both offers starts the level again without its finds.
        Press(All<LoseTokensPopupView>()[0].Cancel);
        _stage.Game.StepSeconds(2);
        Assert.Equal(("GameScreen", 0), (_stage.Screen, _stage.Get<GameModeController>().FindedObj));
    }

    /// <summary>
    /// Without finds there are no points to lose, so declining the life restarts the level without
    /// the second popup.
    /// </summary>
    [Fact]
    public void A_player_without_points_is_asked_only_once_before_giving_up()
    {
        Play(("lives_count", 1));
        LoseLevel();
        Press(All<CoinsRewardedPopupView>()[0].Cancel);
        _stage.WaitForLevel();
        Assert.Equal(("GameScreen", 0), (_stage.Screen, _stage.Get<GameModeController>().FindedObj));
    }

    [Fact]
    public void A_video_saves_the_points_and_closing_it_early_changes_nothing()
    {
        _stage.HasAds = true;
        Play(coins: 0, ("lives_count", 1));
        _stage.TapDifference();
        LoseLevel();
        // Without coins, a life is offered for a video first, which the player may decline.
        Press(All<RewardedPopupVc>()[0].Cancel);
        _stage.Game.StepSeconds(2);
        Assert.Equal("lose_tokens_popup", _stage.Screen);
        // The first round closes the video early, which must leave the popup open for the second.
        // In both, pressing Cancel during the video must not give up the level.
        foreach (bool isWatched in new[] { false, true })
        {
            Press(All<LoseTokensPopupView>()[0].Ad);
            // The video closes a moment before its reward is given, and the player may click in between.
            Press(All<LoseTokensPopupView>()[0].Cancel);
            _stage.Panels.CloseAd(isWatched);
            _stage.Game.StepSeconds(2);
            Assert.Equal(isWatched ? "GameScreen" : "lose_tokens_popup", _stage.Screen);
        }
        _stage.TapDifference();
        // The find from before the loss counts together with the new one; a restarted level would
        // have only 1.
        Assert.Equal(2, _stage.Get<GameModeController>().FindedObj);
    }

    /// <summary>
    /// The video is watched either from the first offer or, after declining it, from the popup
    /// about the lost points. Either way the reward must be stored before the kill, or the find
    /// would be gone after the restart.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_life_from_an_animal_survives_a_kill_and_the_level_continues(bool isAskedTwice)
    {
        Play(coins: 0, ("lives_count", 1));
        _stage.TapDifference(wait: 2);
        LoseLevel();
        var offer = All<RewardedPopupVc>()[0];
        Press(isAskedTwice ? offer.Cancel : offer.WatchButton.Button);
        _stage.Game.StepSeconds(2);
        if (isAskedTwice) Press(All<LoseTokensPopupView>()[0].Ad);
        _stage.KillDuringReward();
        _stage.Start();
        _stage.OpenLevel();
        Assert.Equal(1, _stage.Get<GameModeController>().FindedObj);
    }

    [Fact]
    public void If_leaving_ends_the_level_the_player_is_asked_first()
    {
        // With progress turned off, leaving would lose the level, so Escape opens a question. A
        // second Escape closes it, and the clock goes on.
        Play(("level_progress_enabled", 0), ("timer_seconds", 120));
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Assert.Equal("YesNoPopup", _stage.Screen);
        string before = Time;
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(3);
        Assert.Equal(("GameScreen", true), (_stage.Screen, string.CompareOrdinal(Time, before) < 0));

        _stage.Game.Tap("pause");
        _stage.Game.StepSeconds(1);
        Press(All<PauseWindowView>()[0].MainMenu);
        // In this popup, No is the button that leaves the level, and the menu follows.
        Press(All<YesNoPopupView>()[0].No);
        _stage.Game.StepSeconds(1);
        Assert.Equal("MainScreenLibrary", _stage.Screen);
    }

    [Theory]
    [InlineData("back")]
    [InlineData("pause")]
    public void Finds_are_kept_when_the_player_leaves_the_level(string way)
    {
        Play(("timer_seconds", 120));
        _stage.TapDifference();
        _stage.Game.Tap(way);
        _stage.Game.StepSeconds(1);
        // The back button leaves at once, the pause button by way of the pause screen. Both must
        // report a single quit event.
        if (way == "pause") Press(All<PauseWindowView>()[0].MainMenu);
        _stage.Game.StepSeconds(1);
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        Assert.Single(_stage.Events, e => e.StartsWith("g_game_quit") && e.Contains("\"back\""));
        _stage.Kill();
        _stage.Start();
        _stage.OpenLevel();
        Assert.Equal(1, _stage.Get<GameModeController>().FindedObj);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the player drags the enlarged pictures
    public void A_level_without_new_finds_allocates_almost_no_memory(bool isPanned)
    {
        Play();
        var print = View.GameImagesController.Prints[0].Node;
        var middle = print.ToScreen(print.Rect.Middle);
        _stage.Game.TurnWheel(middle, new Vector2(0, 5));
        // The first round lets one-time work, such as compiling methods, happen before the
        // measurement.
        PlayOn();
        long before = GC.GetAllocatedBytesForCurrentThread();
        // The bytes of this round are divided by its 300 steps as whole numbers, so up to 3,299
        // bytes still count as 10 per step.
        PlayOn();
        // Only counting the seconds may allocate memory.
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / 300, 0, 10);

        void PlayOn()
        {
            if (isPanned) _stage.Game.Drag(middle, middle + new Vector2(60, 40), 298);
            else _stage.Game.Step(300);
        }
    }

    /// <summary>
    /// The limit is set to 5 seconds below, so an absence of 4 keeps the level and one of 6 closes
    /// it.
    /// </summary>
    [Theory]
    [InlineData(4, "GameScreen")]
    [InlineData(6, "MainScreenLibrary")]
    public void Only_a_long_absence_closes_the_level(double seconds, string screen)
    {
        Play(("ss_delay", 5));
        _stage.Game.App.SetFocus(false);
        // Changing the computer's clock must not count as a longer absence.
        _stage.Game.TimeShift += TimeSpan.FromDays(1);
        _stage.Game.StayInBackground(seconds);
        _stage.Game.StepSeconds(2);
        Assert.Equal(screen, _stage.Screen);
    }

    /// <summary>
    /// The focus is lost while the first level closes and returns 10 seconds after the next one has
    /// opened. That is longer than the limit of 5, but the absence began before this level and must
    /// not close it.
    /// </summary>
    [Fact]
    public void A_player_who_leaves_the_window_between_two_levels_can_play_the_next_one()
    {
        Play(("ss_delay", 5));
        _stage.Game.Type(Key.Escape);
        _stage.Game.App.SetFocus(false);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        _stage.OpenLevel();
        _stage.Game.StepSeconds(10);
        _stage.Game.App.SetFocus(true);
        _stage.Game.StepSeconds(2);
        Assert.Equal("GameScreen", _stage.Screen);
    }

    /// <summary>
    /// The usual 15 coins pay for one hint or one life at 9 coins, but not for two.
    /// </summary>
    private void Play(params (string Name, JsonNode Value)[] config) => Play(15, config);

    /// <summary>
    /// The order matters: the configuration must be complete before the start, while progress and
    /// coins are set in the services of the started game, before the level opens. The number of
    /// differences comes first, so a test can override it.
    /// </summary>
    private void Play(int coins, params (string Name, JsonNode Value)[] config)
    {
        _stage.Config["game_diffcount"] = 5;
        foreach (var (name, value) in config) _stage.Config[name] = value;
        _stage.Start();
        _stage.Get<EventsCounter>().SetSingle(Counters.MainProgress, 3);
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Coins, coins);
        _stage.OpenLevel();
    }

    /// <summary>
    /// Loses the level with a single miss, so it needs a player with one life left. The 3 seconds
    /// give the offer time to appear.
    /// </summary>
    private void LoseLevel()
    {
        _stage.TapNothing();
        _stage.Game.StepSeconds(3);
    }

    /// <summary>
    /// Searches the whole tree, popups included. Taking the first entry of an empty list throws, so
    /// a missing view fails the test.
    /// </summary>
    private List<T> All<T>() where T : Component => _stage.Game.App.Root.AllBelow<T>();

    /// <summary>
    /// Taps the middle of the button on the screen instead of calling its handler, so the tap takes
    /// the same way as a player's. The second afterwards lets the reaction finish.
    /// </summary>
    private void Press(SimpleButton button)
    {
        _stage.Game.TapAt(button.Node.ToScreen(button.Node.Rect.Middle));
        _stage.Game.StepSeconds(1);
    }
}
