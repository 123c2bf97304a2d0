/*
 * Checks what a player sees and receives after winning a level. WonTests plays the whole game on a
 * GameStage: Begin wins the tutorial, WinAndWait wins the open level and lets the result appear,
 * and Continue taps on to the next playable level, so the tests chain these steps.
 * ComboResultTests puts only the medal bar on an ElementStage, and WonPageTests builds only the
 * result window there to measure its layout. The static import supplies the setters and DelayTime
 * for the order of the cards.
 */
using static Twinsight.Game.WidgetsAnimationSequenceResolver;

namespace Twinsight.Game.Tests.Screens;

public sealed class WonTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance for each test case, so settings changed in Config stay within
    /// that case. The reward of 20 is the number behind coins + 20 and coins + 2 * 20 below.
    /// </summary>
    private readonly GameStage _stage = new() { Config = { ["coins_reward"] = 20 } };

    private int Coins => _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Each_win_leads_to_the_next_level_and_in_the_end_to_random_ones()
    {
        _stage.Menu = "classic";
        SmallLevels.Serve(_stage.Server, ladder: 2);
        Begin();
        _stage.OpenLevel();
        var first = _stage.Get<GameModeController>().Actual;
        WinAndWait();
        Assert.Equal("WinScreen", _stage.Screen);
        Assert.Equal(("Eagle eyes!", true), Said());

        Continue();
        var modes = _stage.Get<GameModeController>();
        Assert.Equal(GameModeType.Default, modes.Mode);
        Assert.NotEqual(first?.ContentUrl, modes.Actual?.ContentUrl);
        WinAndWait();
        Assert.Equal(("Eagle eyes!", true), Said());
        Continue();
        // The tutorial and the two levels of the ladder are wins one to three. With the ladder
        // used up the mode changes to Random, and the win that follows is the fourth, as its title
        // says.
        Assert.Equal(GameModeType.Random, _stage.Get<GameModeController>().Mode);
        WinAndWait();
        Assert.Equal(("Level 4 done!", false), Said());
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreen");

        (string Title, bool HasPlace) Said() => _stage.All<WinPage>()[0] is var page ? (page.Title.Content, page.LevelPlace.Node.Active) : default;
    }

    [Fact]
    public void The_result_shows_the_same_part_of_the_picture_as_the_level()
    {
        Begin();
        _stage.OpenLevel();
        var level = _stage.Get<CameraController>().GetCameraByIndex(0);
        var seen = (level.Node.Position, level.Size);
        WinAndWait();
        var won = _stage.Game.Find("Won picture").Get<Camera>();
        Assert.Equal(seen, (won?.Node.Position, won?.Size));
    }

    [Theory]
    [InlineData(Key.None)] // a click
    [InlineData(Key.Enter)]
    [InlineData(Key.Space)]
    public void A_click_or_a_key_ends_the_celebration_of_a_win(Key key)
    {
        Begin();
        _stage.OpenLevel();
        _stage.Win();
        _stage.Game.StepSeconds(0.3);
        var confetti = _stage.Game.Find("Confetti").Get<Particles>();
        Assert.True(confetti?.Count > 0);
        if (key == Key.None) _stage.Game.TapAt(new Vector2(20));
        else _stage.Game.Type(key);
        _stage.Game.StepSeconds(0.3);
        Assert.Equal(0, confetti?.Count);
    }

    [Fact]
    public void Enough_wins_fill_the_bar_and_give_coins_once()
    {
        _stage.Menu = "classic";
        (_stage.Config["coins_mode"], _stage.Config["coins_reward_levels"], _stage.Config["coins_reward"]) = (2, 3, 7);
        // The tutorial is the first of the three wins.
        Begin();
        int coins = Coins;
        _stage.OpenLevel();
        WinAndWait();
        // With coins_reward_levels at 3, the tutorial makes the counter 1 and this win 2, which
        // still shows the plain result. The next win makes it 3 and opens the coins instead.
        Assert.Equal((2, "WinScreen"), (Counted, _stage.Screen));
        _stage.OpenLevel();
        WinAndWait();
        Assert.Equal((3, "CollectCoinsFromBox"), (Counted, _stage.Screen));
        _stage.Game.Type(Key.Escape);
        List<string> shown = [], left = [];
        for (int i = 0; i < 60; i++)
        {
            _stage.Game.Step();
            Note(shown, "Coins/Counter");
            Note(left, "Reward");
        }
        // The counter climbs by rounded fifths of the 7 coins: 1.4 gives 1, 2.8 gives 3, 4.2 gives
        // 4 and 5.6 gives 6. The reward below falls in step, so the two numbers at the same index
        // add up to 7.
        Assert.Equal([.. new[] { 0, 1, 3, 4, 6, 7 }.Select(c => $"{coins + c}")], shown);
        Assert.Equal(["7", "6", "4", "3", "1", "0"], left);
        Assert.Equal(coins + 7, Coins);
        _stage.Game.StepSeconds(2);
        Assert.Equal("WinScreen", _stage.Screen);
        // The coins that were just given are not announced again.
        Assert.DoesNotContain(_stage.All<Text>(), static text => text.Content == "+7");
        Continue();
        WinAndWait();
        Assert.Equal((1, "WinScreen", coins + 7), (Counted, _stage.Screen, Coins));

        // Called after each frame, but keeps a text only if it differs from the last one, so the
        // list holds the sequence of numbers however many frames each was shown. For an empty list
        // LastOrDefault gives null, so the first text is kept.
        void Note(List<string> changes, string place)
        {
            string text = _stage.Game.Find(place).GetBelow<Text>()!.Content; // the place has a text
            if (changes.LastOrDefault() != text) changes.Add(text);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Closing_the_game_before_collecting_the_coins_gives_them_once(bool isKilled)
    {
        (_stage.Config["coins_mode"], _stage.Config["coins_reward_levels"]) = (2, 1);
        _stage.Start();
        WinAndWait();
        Assert.Equal("CollectCoinsFromBox", _stage.Screen);
        int coins = Coins;
        if (isKilled) _stage.Kill();
        _stage.Start();
        Assert.Equal(coins + 20, Coins);
        // The first start pays the 20 coins still owed; the second shows that they are not paid
        // again.
        _stage.Start();
        Assert.Equal(coins + 20, Coins);
    }

    [Fact]
    public void A_video_doubles_the_coins_only_if_it_was_watched_to_the_end()
    {
        (_stage.Config["coins_mode"], _stage.Config["coins_reward_levels"]) = (2, 1);
        _stage.Start();
        WinAndWait();
        int coins = Coins;
        // The order matters: the check at the top of the second round proves that closing the ad
        // early gave nothing and left the offer open. Only then is the ad watched, and the check
        // after the loop expects the doubled reward.
        foreach (bool isWatched in (ReadOnlySpan<bool>)[false, true])
        {
            Assert.Equal(("CollectCoinsFromBox", coins), (_stage.Screen, Coins));
            _stage.Game.Tap("Buttons/Double");
            _stage.Game.StepSeconds(1);
            _stage.Panels.CloseAd(isWatched);
            _stage.Game.StepSeconds(1);
        }
        _stage.Game.StepSeconds(4);
        Assert.Equal(("WinScreen", coins + 2 * 20), (_stage.Screen, Coins));
    }

    [Fact]
    public void Coins_that_were_not_collected_are_there_in_the_menu()
    {
        (_stage.Config["coins_mode"], _stage.Config["coins_reward_levels"]) = (2, 1);
        Begin();
        int coins = Coins;
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Game.StepSeconds(3);
        Assert.Equal(("MainScreenLibrary", coins + 20), (_stage.Screen, Coins));
    }

    [Fact]
    public void Coins_doubled_with_an_errand_are_kept_when_the_game_is_killed_at_once()
    {
        (_stage.Config["coins_mode"], _stage.Config["coins_reward_levels"]) = (2, 1);
        _stage.Start();
        WinAndWait();
        int coins = Coins;
        _stage.Press(_stage.All<CollectCoinsPopupView>()[0].CollectX2Button);
        _stage.KillDuringReward();
        _stage.Start();
        Assert.Equal(coins + 2 * 20, Coins);
    }

    /// <summary>The errand closes a moment before the coins are given. Doing both at once must not close the result screen too.</summary>
    [Fact]
    public void Collecting_the_coins_during_an_errand_that_doubles_them_gives_the_doubled_coins()
    {
        (_stage.Config["coins_mode"], _stage.Config["coins_reward_levels"]) = (2, 1);
        _stage.Start();
        WinAndWait();
        int coins = Coins;
        var popup = _stage.All<CollectCoinsPopupView>()[0];
        _stage.Press(popup.CollectX2Button);
        // Collecting is asked for while the ad is still open. The reward must then be paid once
        // and doubled: 40 coins, not 20 or 60.
        _stage.Press(popup.CollectButton);
        _stage.Panels.CloseAd(true);
        _stage.Game.StepSeconds(6);
        Assert.Equal(("WinScreen", coins + 2 * 20), (_stage.Screen, Coins));
        Continue();
        Assert.True(_stage.Get<GameModeController>().IsPlayingLevel);
    }

    [Fact]
    public void After_the_last_level_of_a_stage_the_only_button_leads_to_the_library()
    {
        (_stage.Config["library_mode"], _stage.Config["level_stages"]) = (2, "3");
        Begin();
        _stage.OpenLevel();
        WinAndWait();
        Assert.True(_stage.Game.Find("Buttons/Menu").ActiveInTree);
        // With the tutorial counted, the win after this is the third and ends the stage of 3, so
        // the menu button that was visible above must be gone.
        Continue();
        WinAndWait();
        // Assert.False rejects null too, so the menu button has to exist and be inactive.
        Assert.False(_stage.Game.Find("Buttons/Next").Parent?.Find("Menu")?.Active);
        _stage.Game.Tap("Buttons/Next");
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        Assert.Single(_stage.Events, e => e.StartsWith("g_pack_finish", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(GameModeType.Default)]
    [InlineData(GameModeType.Premium)]
    public void In_a_library_to_which_every_level_leads_back_the_result_has_a_single_button(GameModeType mode)
    {
        _stage.Config["library_mode"] = 1;
        Begin();
        _stage.Get<PremiumProgressManager>().SetCurrentLevel(_stage.Get<LevelsContent>().PremiumLevels!.levels![0]); // the catalogue has premium levels
        _stage.OpenLevel(mode);
        WinAndWait();
        var way = _stage.Game.Find("Buttons/Next");
        Assert.Equal(("Continue", false), (way.GetBelow<Text>()?.Content, way.Parent?.Find("Menu")?.Active));
        _stage.Game.Tap("Buttons/Next");
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
    }

    [Fact]
    public void Replayed_and_premium_levels_and_the_tutorial_lead_back_to_the_library()
    {
        _stage.Server.Files[SmallLevels.First + ".zip"] = _stage.Server.Files["/levels/level1.zip"];
        Begin();
        _stage.OpenLevel();
        var level = _stage.Get<GameModeController>().Actual;
        WinAndWait();

        _stage.Get<ReplayProgressManager>().SetCurrentLevel(level);
        _stage.OpenLevel(GameModeType.Replay);
        WinAndWait();
        Assert.Equal("WinScreenReplay", _stage.Screen);
        GoBack();

        _stage.Get<PremiumProgressManager>().SetCurrentLevel(_stage.Get<LevelsContent>().PremiumLevels!.levels![0]); // the catalogue has premium levels
        _stage.OpenLevel(GameModeType.Premium);
        WinAndWait();
        GoBack();

        _stage.Get<GameModeController>().PlayRequest(GameModeType.Tutorial, GameStartSource.Settings, DifficultySelectorState.None);
        _stage.Game.StepUntil(() => _stage.Screen == "GameScreen");
        _stage.Game.StepSeconds(1);
        WinAndWait();
        GoBack();

        void GoBack()
        {
            _stage.Game.Tap("Buttons/Next");
            _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
            _stage.Game.StepSeconds(1);
        }
    }

    [Theory]
    [InlineData(GameModeType.Default, true, 2.3f, 2.6f, 2.9f)]
    [InlineData(GameModeType.Random, false, 0, 0.3f, 0.6f)]
    [InlineData(GameModeType.TodaysGoals, true, 0.3f, 0.3f, 0.6f)]
    [InlineData(GameModeType.Tutorial, true, 0, 0.3f, 0.6f)]
    public void The_cards_of_the_result_appear_one_after_another(GameModeType mode, bool hasTournament, float slots, float goals, float coins)
    {
        Begin();
        // DelayTime depends on the state set by these three calls, so they must come first. With a
        // combo of 2 seconds, Default starts its cards at 2 + 0.3 and adds 0.3 for each next one:
        // 2.3, 2.6, 2.9. The other modes leave the combo out and bring goals and coins at 0.3 and
        // 0.6.
        SetComboAnimationDuration(2);
        SetSlotsWidgetState(hasTournament);
        SetGoalsWidgetState(true);
        Assert.Equal(slots, DelayTime(WidgetType.Slots, mode), 0.001f);
        Assert.Equal(goals, DelayTime(WidgetType.TodaysGoals, mode), 0.001f);
        Assert.Equal(coins, DelayTime(WidgetType.Progress, mode), 0.001f);
    }

    /// <summary>Only the celebration of the first win is long, and a click ends every one.</summary>
    [Fact]
    public void From_the_second_win_on_the_next_button_appears_within_three_seconds_and_with_a_click_at_once()
    {
        _stage.Start();
        Assert.InRange(WaitForButton(), 2, 5);
        Continue();
        Assert.InRange(WaitForButton(), 1, 3);
        Continue();
        // The tap comes 0.6 seconds after the last difference and that wait is counted, so at most
        // 0.6 seconds remain for the button to appear.
        Assert.InRange(WaitForButton(() => _stage.Game.TapAt(new Vector2(20))), 0.5, 1.2);
        Assert.Equal("3/8", _stage.Game.Find("Coins").GetBelow<Text>()?.Content);
        Continue();
        Assert.InRange(WaitForButton(() => _stage.Game.Type(Key.Space)), 0.5, 1.2);
        Assert.Equal("WinScreen", _stage.Screen);
    }

    /// <summary>A click that ends the celebration may be where the next button is about to appear.</summary>
    [Fact]
    public void A_click_just_before_a_button_appears_does_not_press_it()
    {
        Begin();
        // The place of the button is measured on the tutorial's result, since on the next one it
        // has to be known before the button appears.
        var place = _stage.Game.Find("Buttons/Next") is var next ? next.ToScreen(next.Rect.Middle) : default;
        Continue();
        WaitForButton(() => _stage.Game.TapAt(place));
        // WaitForButton has just returned, so the button already takes input, and still this tap
        // must not press it. The Continue at the end shows that a later tap does.
        _stage.Game.TapAt(place);
        _stage.Game.StepSeconds(2);
        Assert.Equal("WinScreen", _stage.Screen);
        Continue();
    }

    /// <summary>
    /// Finds the remaining differences, then returns the seconds from the last one until the
    /// buttons are interactable and more than half opaque. An optional action to hasten this runs
    /// after 0.6 seconds, which are part of the result. Ads are closed on every check, because one
    /// may stand between the level and the result.
    /// </summary>
    private double WaitForButton(Action? hasten = null)
    {
        while (_stage.Get<GameModeController>().IsPlayingLevel) _stage.TapDifference();
        double found = _stage.Game.App.Clock.RealNow;
        if (hasten != null)
        {
            _stage.Game.StepSeconds(0.6);
            hasten();
        }
        _stage.Game.StepUntil(() =>
        {
            _stage.Panels.CloseAd(true);
            return _stage.Screen == "WinScreen"
                && _stage.Game.App.Root.GetBelow<WinWindowView>()?.Page.Buttons.Get<Group>() is { Interactable: true, Alpha: > 0.5f };
        });
        return _stage.Game.App.Clock.RealNow - found;
    }

    private int Counted => _stage.Get<DevicePrefsService>().GetInt("winscreen_progress_levels");

    /// <summary>Starts the game for a new player, who wins the tutorial.</summary>
    private void Begin()
    {
        _stage.Start();
        WinAndWait();
    }

    /// <summary>
    /// The fixed six seconds let the celebration run out, so callers find the result or the coins
    /// open.
    /// </summary>
    private void WinAndWait()
    {
        _stage.Win();
        _stage.Game.StepSeconds(6);
    }

    /// <summary>
    /// Taps the next button and waits until a level can be played: its statuses are filled, its
    /// pictures are initialised and the mode controller reports play. Ads are closed on every
    /// check, or one could block the way. It needs a result whose next button leads to a level, not
    /// to the library.
    /// </summary>
    private void Continue()
    {
        _stage.Game.Tap("Buttons/Next");
        _stage.Game.StepUntil(() =>
        {
            _stage.Panels.CloseAd(true);
            return ProjectContext.GetInstance<GameController>() is { ImageStatuses.Count: > 0 } level && level.GameWindow.GameImagesController.IsInit
                && _stage.Get<GameModeController>().IsPlayingLevel;
        });
        _stage.Game.StepSeconds(1);
    }
}

public sealed class ComboResultTests : IDisposable
{
    private readonly ElementStage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// The expected length is points / gold, capped at 1: 30 of 50 gives 0.6 and 60 gives 1. When
    /// gold is 0, as in the last row, the bar must be full instead of undefined.
    /// </summary>
    [Theory]
    [InlineData(30, 25, 50, 0.6f)]
    [InlineData(60, 25, 50, 1)]
    [InlineData(25, 25, 50, 0.5f)]
    [InlineData(10, 25, 50, 0.2f)]
    [InlineData(0, 0, 50, 0)]
    [InlineData(5, 0, 0, 1)]
    public void The_length_of_the_bar_matches_the_points(int points, int silver, int gold, float end) =>
        Assert.Equal(end, ComboWinProgressbarView.CalculateCommonPercent(points, silver, gold));

    /// <summary>On a slow computer, there may be no frame between two medals.</summary>
    [Theory]
    [InlineData(60, "token-bronze", "token-silver", "token-gold!")]
    [InlineData(30, "token-bronze", "token-silver!", "token-none")]
    [InlineData(10, "token-bronze!", "token-none", "token-none")]
    [InlineData(0, "token-bronze", "token-none", "token-none")]
    public void Every_earned_medal_is_lit_and_the_best_one_is_large(int points, params string[] expected)
    {
        var bar = new Node("Bar", _stage.Screen) { Size = new Vector2(560, 60) };
        var view = ComboWinProgressbarView.Put(bar);
        view.ShowProgress(points, 25, 50, 0.3f, 0.3f);
        _stage.Game.StepSeconds(0.65);
        // After 0.65 seconds of ordinary frames a single step of three seconds jumps over the
        // rest, so the bar has to light all passed medals in one go.
        _stage.Game.App.Step(3);
        _stage.Game.StepSeconds(3);
        Assert.False(view.IsMoving);
        // An exclamation mark stands for a scale of exactly 1, the large medal. With 10 points the
        // bronze one is large; with 0 it is lit but stays small.
        Assert.Equal(expected, view.Node.AllBelow<ComboWinProgressbarToken>().Select(static token => NameOf(token) + (token.Node.Scale.X == 1 ? "!" : "")));

        static string NameOf(ComboWinProgressbarToken token) =>
            new[] { "token-none", "token-bronze", "token-silver", "token-gold" }.Single(name => token.Node.AllBelow<Image>().Exists(image => image.Picture == Icons.Get(name)));
    }

    /// <summary>The number of points for the medal stays readable even if a single point is missing.</summary>
    [Theory]
    [InlineData(22, 23, 26, 23, 1, 20)]
    [InlineData(25, 23, 26, 26, 1, 25)]
    [InlineData(37, 22, 38, 38, 1, 20)]
    [InlineData(40, 22, 45, 45, 25, 60)]
    public void The_gap_before_a_missed_medal_is_visible_and_grows_with_the_missing_points(int points, int silver, int gold, int price, int least, int most)
    {
        var bar = new Node("Bar", _stage.Screen) { Size = new Vector2(560, 60) };
        var view = ComboWinProgressbarView.Put(bar);
        view.ShowProgress(points, silver, gold, 0.3f, 0.3f);
        _stage.Game.StepSeconds(4);
        var (line, words) = (view.Node.AllBelow<ProgressBar>()[0], view.Node.AllBelow<Text>().First(text => text.Content == $"{price}").Node);
        // The filled part ends at Value times the width, measured from the left edge. Both ends
        // are converted to screen coordinates before the gap is taken. With 40 points and gold at
        // 45, the label 45 must begin 25 to 60 beyond the fill; with 25 points and gold at 26,
        // only 1 to 25.
        float end = line.Node.ToScreen(new Vector2(line.Node.Rect.Left + line.Value * line.Node.Width, 0)).X;
        Assert.InRange(words.ToScreen(words.Rect.Min).X - end, least, most);
    }
}

public sealed class WonPageTests
{
    /// <summary>However many tiles there are, the result and the buttons must be visible, and the picture must keep its size.</summary>
    [Theory]
    [InlineData(false, 1024, 672)]
    [InlineData(true, 375, 343)]
    [InlineData(true, 1186, 380)]
    public void The_whole_result_screen_is_visible(bool isPhone, float screen, float width)
    {
        for (int tiles = 0; tiles <= 3; tiles++)
        {
            using var stage = new ElementStage(isPhone);
            stage.Game.App.Screen.Resize(stage.Game.App.Screen.Size with { X = screen }, 1);
            var view = Build(stage, tiles);
            Assert.Equal(0, stage.Game.Find("Page").GetBelow<ScrollArea>()?.Range.Y ?? 0);
            Assert.Equal(width, view.Page.Print.Node.Width);
            // Walks the parts from the top down, with y growing upwards. The upper edge of each
            // part may not lie above the lower edge of the one before, with a tolerance of 0.5, so
            // overlaps are found as well as parts outside the window. Without tiles, firstTile is
            // empty and adds nothing.
            float top = stage.Game.App.Screen.Size.Y;
            var firstTile = view.Page.Tiles.Children.Where(static tile => tile.Active).Take(1);
            List<Node> parts = [view.Page.Title.Node, view.Page.Print.Node, .. firstTile, view.LevelButton.Node];
            foreach (var part in parts)
            {
                Assert.InRange(part.ToScreen(part.Rect.Max).Y, 0, top + 0.5f);
                top = part.ToScreen(part.Rect.Min).Y;
            }
            Assert.InRange(view.MenuButton.Node.ToScreen(view.MenuButton.Node.Rect.Min).Y, 0, 667);
        }
    }

    /// <summary>Only scrolling by the player stops the automatic scrolling; a click does not.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("clicks")]
    [InlineData("turns the page")]
    public void In_a_low_window_the_result_scrolls_to_the_coins_and_back(string player)
    {
        using var stage = new ElementStage(isPhone: true);
        stage.Screen.Get<Canvas>()?.Remove();
        stage.Screen.Add(new Canvas { ReferenceSize = new Vector2(375, 500) });
        stage.Game.App.Screen.Resize(new Vector2(375, 500), 1);
        var view = Build(stage, tiles: 3);
        var area = view.Node.GetBelow<ScrollArea>()!; // the page has a scroll area
        if (player == "clicks") stage.Game.TapAt(new Vector2(180, 300));
        if (player == "turns the page") stage.Game.TurnWheel(new Vector2(180, 300), new Vector2(0, -0.1f));
        stage.Game.StepSeconds(0.3);
        float turned = area.Scrolled.Y, farthest = 0;
        bool isDone = false;
        view.WinProgress.SetProgress(3, 5, 2, 0.8f, () => isDone = true);
        stage.Game.StepUntil(() =>
        {
            // Noted on each check, because the page scrolls back and its final position would not
            // show how far it went.
            farthest = Math.Max(farthest, area.Scrolled.Y);
            return isDone;
        });
        stage.Game.StepSeconds(1);
        // The page must end where it was before the progress ran: at the top without the wheel,
        // and at the turned position with it. Only without the wheel must it have reached the very
        // bottom in between.
        Assert.Equal(turned, area.Scrolled.Y, 1f);
        Assert.Equal(player == "turns the page", turned > 0);
        if (player != "turns the page") Assert.Equal(area.Range.Y, farthest, 1f);
        Assert.InRange(view.MenuButton.Node.ToScreen(view.MenuButton.Node.Rect.Min).Y, 0, 500);
    }

    [Fact]
    public void Making_a_low_window_higher_after_scrolling_shows_the_whole_picture_and_its_rays()
    {
        using var stage = new ElementStage(isPhone: true);
        stage.Screen.Get<Canvas>()?.Remove();
        stage.Screen.Add(new Canvas { ReferenceSize = new Vector2(375, 500) });
        stage.Game.App.Screen.Resize(new Vector2(375, 500), 1);
        var view = Build(stage, tiles: 3);
        var rays = view.Page.Rays.Node.GetOrAdd<Group>();
        stage.Game.TurnWheel(new Vector2(180, 300), new Vector2(0, -3));
        stage.Game.StepSeconds(1);
        // Makes sure that scrolling really faded the rays, or else the check after the resize
        // would prove nothing.
        Assert.True(rays.Alpha < 1);
        stage.Game.App.Screen.Resize(new Vector2(375, 900), 1);
        stage.Game.StepSeconds(1);
        Assert.Equal((Vector2.One, 1f), (view.Page.Print.Node.Scale, rays.Alpha));
        Assert.All(view.Node.AllBelow<BackgroundFade>(), static fade => Assert.Equal(0, fade.Node.GetOrAdd<Group>().Alpha));
    }

    [Fact]
    public void The_landscape_stays_visible_while_a_high_window_is_made_lower()
    {
        using var stage = new ElementStage(isPhone: true);
        stage.Screen.Get<Canvas>()?.Remove();
        stage.Screen.Add(new Canvas { ReferenceSize = new Vector2(375, 900) });
        stage.Game.App.Screen.Resize(new Vector2(375, 1300), 1);
        var view = Build(stage, tiles: 3);
        stage.Game.App.Screen.Resize(new Vector2(375, 900), 1);
        // Just one step, so the checks see the page right after the resize and not a state that
        // has had time to settle.
        stage.Game.Step();
        Assert.All(view.Node.AllBelow<BackgroundFade>(), static fade => Assert.Equal(0, fade.Node.GetOrAdd<Group>().Alpha));
    }

    /// <summary>
    /// Builds a result window with the given number of tiles. The progress bar counts as the first
    /// and the loop adds the others from 1, so 3 gives the bar and two features, and 0 gives none.
    /// It steps before returning, because callers measure positions at once.
    /// </summary>
    private static WinWindowView Build(ElementStage stage, int tiles)
    {
        var window = new Node("Window", stage.Screen).Stretch();
        var view = window.Add(WinWindowView.Build(window, new WinFeatures()));
        view.SetTitle("dc_congrats");
        view.SetProgressBar(tiles > 0);
        for (int i = 1; i < tiles; i++) Tile.Put(view.Page.Tiles, "Feature", "gift-color", ButtonColors.Violet);
        view.SetButtons(true, true);
        stage.Game.Step(3);
        return view;
    }
}
