using Twinsight.Game.UI;

namespace Twinsight.Game.Tests.Screens;

/// <summary>What a level owes its player: the same clock for everybody, and nothing that is lost or bought unawares.</summary>
public sealed class FairPlayTests : IDisposable
{
    private readonly GameStage _stage = new() { Config = { ["coins_choice"] = 0 } };

    private int Coins => _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins);

    private int Found => _stage.Get<GameModeController>().FindedObj;

    // The part that burns: it lies over what a slip has cost.
    private ProgressBar MedalBar => Find<MedalBar>().Node.AllBelow<ProgressBar>().Last();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData("from nowhere")]
    [InlineData("from the menu")] // its print flies into the level
    [InlineData("after a loss")]
    public void The_time_for_medals_begins_with_the_level_however_the_player_came_to_it(string way)
    {
        Begin(("lives_count", 1));
        if (way == "from the menu") FlyingPrint.Appear(Icons.Get("coin")!); // the game has one
        _stage.OpenLevel();
        if (way == "after a loss")
        {
            LoseLevel();
            _stage.Press(Find<CoinsRewardedPopupView>().Cancel);
            _stage.WaitForLevel();
        }
        _stage.TapDifference();
        Assert.Equal(2, Find<GameWindowView>().Bar.ComboPointsMultiplier);
        _stage.Game.StepSeconds(30);
        Assert.Equal(1, Find<GameWindowView>().Bar.ComboPointsMultiplier);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)] // the window is closed in the usual way
    public void What_was_found_is_kept_until_the_player_gives_up(bool isKilled)
    {
        Begin(("lives_count", 1));
        _stage.OpenLevel();
        _stage.TapDifference();
        _stage.TapDifference();
        LoseLevel();
        Assert.Equal("CoinsRewarded", _stage.Screen);
        if (isKilled) _stage.Kill();
        _stage.Start();
        _stage.OpenLevel();
        Assert.Equal(2, Found);
        LoseLevel();
        _stage.Press(Find<CoinsRewardedPopupView>().Cancel);
        _stage.Kill();
        _stage.Start();
        _stage.OpenLevel();
        Assert.Equal(0, Found);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void A_slip_costs_its_heart_whatever_becomes_of_the_program(int found)
    {
        Begin();
        _stage.OpenLevel();
        for (int i = 0; i < found; i++) _stage.TapDifference();
        _stage.TapNothing(wait: 0);
        // Whoever wants to end the program goes to another window first.
        _stage.Game.App.SetFocus(false);
        _stage.Kill();
        _stage.Start();
        _stage.OpenLevel();
        _stage.Game.App.SetFocus(false);
        _stage.Kill();
        _stage.Start();
        _stage.OpenLevel();
        Assert.Equal((found, 2), (Found, _stage.Get<LevelProgressProvider>().Service.Lives));
    }

    /// <summary>The disk gets the win before it hears that the level is no longer begun.</summary>
    [Fact]
    public void A_won_level_begins_anew_even_if_the_computer_goes_off_with_the_last_find()
    {
        Begin();
        _stage.OpenLevel();
        var modes = _stage.Get<GameModeController>();
        var level = modes.Actual!; // it is being played
        while (Found < modes.ObjToFind - 1) _stage.TapDifference();
        string file = Path.Combine(_stage.Folder, "data", "save", "levels_progress.dat");
        byte[] begun = File.ReadAllBytes(file);
        _stage.TapDifference(wait: 0);
        _stage.Kill();
        Directory.CreateDirectory(Path.GetDirectoryName(file)!); // an empty folder does not outlive that
        File.WriteAllBytes(file, begun);
        _stage.Start();
        Assert.Equal(4, _stage.Get<EventsCounter>().GetSingle(Counters.MainProgress));
        for (int i = 0; i < 2; i++)
        {
            Assert.Equal(0, PlayAgain());
            _stage.Kill();
            _stage.Start();
        }
        PlayAgain();
        _stage.TapDifference(wait: 0);
        _stage.Kill();
        _stage.Start();
        Assert.Equal(1, PlayAgain());

        int PlayAgain()
        {
            _stage.Get<GameModeController>().Choose(GameModeType.Replay, level);
            _stage.OpenLevel(GameModeType.Replay);
            return Found;
        }
    }

    /// <summary>It does not know that this one remembers which level has ended last.</summary>
    [Fact]
    public void A_won_level_that_was_begun_anew_in_an_older_program_stays_begun()
    {
        Begin();
        _stage.OpenLevel();
        var level = _stage.Get<GameModeController>().Actual!; // it is being played
        _stage.TapDifference();
        string file = Path.Combine(_stage.Folder, "data", "save", "levels_progress.dat");
        byte[] begun = File.ReadAllBytes(file);
        _stage.Win();
        _stage.Game.StepSeconds(3);
        _stage.Kill();
        Directory.CreateDirectory(Path.GetDirectoryName(file)!); // an empty folder does not outlive that
        File.WriteAllBytes(file, begun);
        _stage.Start();
        _stage.Get<GameModeController>().Choose(GameModeType.Replay, level);
        _stage.OpenLevel(GameModeType.Replay);
        Assert.Equal(1, Found);
    }

    /// <summary>Nobody has to ask after the win why it was no better one.</summary>
    [Theory]
    [InlineData(0, 0, 0, TokenType.Gold)]
    [InlineData(25, 0, 0, TokenType.Gold)]
    [InlineData(45, 0, 0, TokenType.Silver)]
    [InlineData(0, 2, 0, TokenType.Silver)]
    [InlineData(0, 0, 2, TokenType.Bronze)]
    public void The_medal_beside_the_bar_is_won_if_all_is_found_now(double looked, int slips, int hints, TokenType medal)
    {
        Begin(("game_diffcount", 7));
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Hint, hints);
        _stage.OpenLevel();
        float first = MedalBar.Value;
        Assert.Equal(Icons.Get("token-gold"), Find<ComboGameProgressbar>().Token.Picture);
        _stage.Game.StepSeconds(1);
        Assert.InRange(MedalBar.Value, 0.8f, first - 0.01f);
        for (int i = 0; i < slips; i++) _stage.TapNothing();
        for (int i = 0; i < hints; i++)
        {
            _stage.Game.Tap("Hint");
            _stage.Game.StepSeconds(1);
            var level = _stage.Get<GameController>();
            var hidden = level.SceneImages.Where(image => image.Node.ActiveInTree && !level.ImageStatuses[image.Node.Name]).ToList();
            _stage.TapDifference(hidden.FindIndex(image => image.Node.Position == Find<HintItem>().Node.Position));
        }
        _stage.Game.StepSeconds(looked);
        Assert.Equal(Icons.Get(TokenIcons.Of(medal)), Find<ComboGameProgressbar>().Token.Picture);
        while (_stage.Get<GameModeController>().IsPlayingLevel) _stage.TapDifference();
        Assert.Equal(medal, ComboHelper.GetLevelToken(_stage.Get<GameModeController>().Actual!)); // one was played
    }

    [Fact]
    public void A_medal_that_was_out_of_reach_is_won_back_by_finds_that_are_not_clicked_all_at_once()
    {
        Begin(("game_diffcount", 7));
        _stage.OpenLevel();
        _stage.Game.StepSeconds(45);
        for (int i = 0; i < 2; i++) _stage.TapDifference();
        Assert.Equal(Icons.Get("token-silver"), Find<ComboGameProgressbar>().Token.Picture);
        _stage.Game.StepSeconds(2.5);
        Assert.Equal(Icons.Get("token-gold"), Find<ComboGameProgressbar>().Token.Picture);
        while (_stage.Get<GameModeController>().IsPlayingLevel) _stage.TapDifference();
        Assert.Equal(TokenType.Gold, ComboHelper.GetLevelToken(_stage.Get<GameModeController>().Actual!)); // one was played
    }

    /// <summary>Each step is a frame to be drawn, and the player only looks.</summary>
    [Fact]
    public void The_bar_burns_down_as_the_next_find_counts_less_and_stands_still_where_time_costs_nothing_more()
    {
        Begin(("game_diffcount", 8));
        _stage.OpenLevel();
        for (int i = 0; i < 3; i++)
        {
            _stage.TapDifference();
            _stage.Game.StepSeconds(4);
        }
        float full = MedalBar.Value;
        Assert.InRange(StepsInSecond(), 1, 20);
        _stage.Game.StepSeconds(50);
        Assert.Equal((1, 0), (Find<GameWindowView>().Bar.ComboPointsMultiplier, StepsInSecond()));
        Assert.InRange(MedalBar.Value, 0.5f, full - 0.3f);
        float before = MedalBar.Value;
        _stage.TapNothing();
        Assert.InRange(MedalBar.Value, 0.2f, before - 0.1f);

        int StepsInSecond()
        {
            int steps = 0;
            for (int i = 0; i < 60; i++)
            {
                float last = MedalBar.Value;
                _stage.Game.Step();
                if (MedalBar.Value != last) steps++;
            }
            return steps;
        }
    }

    [Theory]
    [InlineData("")]
    [InlineData("back key")]
    [InlineData("window closed")]
    public void Leaving_before_each_find_wins_no_time(string way)
    {
        Begin();
        _stage.OpenLevel();
        for (int i = 0; i < 4; i++)
        {
            _stage.Game.StepSeconds(60);
            if (way == "window closed") _stage.Start();
            else if (way != "") Leave();
            if (way != "") _stage.OpenLevel();
            _stage.TapDifference();
        }
        Assert.Equal(4, _stage.Get<GameController>().ComboPoints);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_looks_for_all_things_first_wins_nothing_by_leaving(bool isLeft)
    {
        Begin();
        _stage.OpenLevel();
        _stage.TapNothing();
        _stage.Game.StepSeconds(100);
        if (isLeft)
        {
            Leave();
            _stage.OpenLevel();
        }
        for (int i = 0; i < 4; i++) _stage.TapDifference();
        Assert.Equal((1 + 2 + 2 + 2, 2), (_stage.Get<GameController>().ComboPoints, _stage.Get<LevelProgressProvider>().Service.Lives));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void A_heart_that_waits_for_whoever_has_lost_them_all_is_worth_no_medal(int found)
    {
        Begin(("lives_count", 1));
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Coins, 0);
        _stage.OpenLevel();
        for (int i = 0; i < found; i++) _stage.TapDifference();
        LoseLevel();
        Leave();
        _stage.OpenLevel();
        Assert.Equal(found, Found);
        while (_stage.Get<GameModeController>().IsPlayingLevel) _stage.TapDifference();
        Assert.Equal(1 + 2 + 3 + 4 + 5, _stage.Get<GameController>().ComboPoints);
    }

    /// <summary>Also where the levels' pictures are opened with keys.</summary>
    [Theory]
    [InlineData("library")]
    [InlineData("classic")]
    [InlineData("art")]
    public void Begun_levels_are_kept_in_every_way_to_play_and_nobody_is_warned(string menu)
    {
        _stage.Menu = menu;
        Begin();
        _stage.OpenLevel();
        _stage.TapDifference();
        Leave();
        Assert.StartsWith("MainScreen", _stage.Screen);
        _stage.OpenLevel();
        _stage.TapDifference();
        _stage.Start();
        _stage.OpenLevel();
        Assert.Equal(2, Found);
    }

    [Theory]
    [InlineData("click")]
    [InlineData("key")]
    public void Whoever_goes_on_clicking_buys_no_life(string by)
    {
        Begin(("lives_count", 1));
        _stage.OpenLevel();
        _stage.TapNothing();
        _stage.Game.StepUntil(() => _stage.Screen == "CoinsRewarded");
        for (int i = 0; i < 3; i++)
        {
            _stage.Game.StepSeconds(0.2);
            Buy();
        }
        _stage.Game.StepSeconds(0.5);
        Assert.Equal(("CoinsRewarded", 15), (_stage.Screen, Coins));
        Buy();
        _stage.Game.StepSeconds(1);
        Assert.Equal(("GameScreen", 6), (_stage.Screen, Coins));

        void Buy()
        {
            var button = Find<CoinsRewardedPopupView>().Ok.Node;
            if (by == "key") _stage.Game.Type(Key.Enter);
            else _stage.Game.TapAt(button.ToScreen(button.Rect.Middle));
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)] // the player leaves with the back key
    public void A_hint_that_was_paid_for_is_there_again_until_something_is_found(bool isKilled)
    {
        Begin();
        _stage.OpenLevel();
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        var place = Find<HintItem>().Node.Position;
        ComeBack();
        Assert.Equal((place, 6, true), (Find<HintItem>().Node.Position, Coins, _stage.Get<HintDarkScreen>().State));
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        Assert.Equal(6, Coins);
        _stage.TapDifference();
        ComeBack();
        Assert.Empty(_stage.All<HintItem>());

        void ComeBack()
        {
            if (isKilled)
            {
                _stage.Kill();
                _stage.Start();
            }
            else
            {
                _stage.Game.Type(Key.Escape);
                _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
                _stage.Game.StepSeconds(1);
            }
            _stage.OpenLevel();
        }
    }

    /// <summary>Also where no begun level is kept, as in the art menu.</summary>
    [Theory]
    [InlineData("library", false)]
    [InlineData("library", true)]
    [InlineData("art", false)]
    [InlineData("art", true)]
    public void What_a_hint_has_shown_counts_once_whenever_it_is_found_and_the_bar_says_so(string menu, bool findsAnotherFirst)
    {
        _stage.Menu = menu;
        Begin();
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Hint, 1);
        _stage.OpenLevel();
        for (int i = 0; i < 2; i++) _stage.TapDifference(wait: 3);
        var level = _stage.Get<GameController>();
        Assert.Equal((1 + 2, 3), (level.ComboPoints, Find<GameWindowView>().Bar.ComboPointsMultiplier));
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(2);
        Assert.Equal(1, Find<GameWindowView>().Bar.ComboPointsMultiplier);
        var hidden = level.SceneImages.Where(image => image.Node.ActiveInTree && !level.ImageStatuses[image.Node.Name]).ToList();
        int shown = hidden.FindIndex(image => image.Node.Position == Find<HintItem>().Node.Position);
        if (findsAnotherFirst)
        {
            _stage.TapDifference(shown == 0 ? 1 : 0, wait: 3);
            Assert.Equal((3 + 3, 4), (level.ComboPoints, Find<GameWindowView>().Bar.ComboPointsMultiplier));
            if (shown > 0) shown--;
        }
        int before = level.ComboPoints;
        _stage.TapDifference(shown);
        Assert.Equal(before + 1, level.ComboPoints);
    }

    [Fact]
    public void A_double_click_on_the_paw_does_not_hurry_the_animal()
    {
        _stage.Start();
        _stage.OtherPanels = new PlayerPanels(bring: Errands.Run);
        Begin(("lives_count", 1));
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Coins, 0);
        _stage.OpenLevel();
        LoseLevel();
        var button = Find<RewardedPopupVc>().Watch.Button.Node;
        var place = button.ToScreen(button.Rect.Middle);
        _stage.Game.TapAt(place);
        // The animal's drawings are not there at once, and the second click comes meanwhile.
        _stage.Game.FrameSeconds = 1.1;
        _stage.Game.Step();
        _stage.Game.FrameSeconds = Headless.Frame;
        _stage.Game.TapAt(place);
        _stage.Game.StepSeconds(1);
        Assert.Single(_stage.All<ErrandCard>());
    }

    private void Begin(params (string Name, int Value)[] config)
    {
        _stage.Config["game_diffcount"] = 5;
        foreach (var (name, value) in config) _stage.Config[name] = value;
        _stage.Start();
        _stage.Get<EventsCounter>().SetSingle(Counters.MainProgress, 3);
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Coins, 15);
    }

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

    private T Find<T>() where T : Component => Assert.Single(_stage.All<T>());
}
