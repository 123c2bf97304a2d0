using Twinsight.Game.UI;

namespace Twinsight.Game.Tests.Screens;

/// <summary>What a level owes its player: the same clock for everybody, and nothing that is lost or bought unawares.</summary>
public sealed class FairPlayTests : IDisposable
{
    private readonly GameStage _stage = new();

    private int Coins => _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins);

    private int Found => _stage.Get<GameModeController>().FindedObj;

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
        _stage.Game.StepSeconds(35);
        Assert.Equal(1, Find<GameWindowView>().Bar.ComboPointsMultiplier);
    }

    [Fact]
    public void In_a_begun_level_a_slip_costs_its_heart_whatever_becomes_of_the_program()
    {
        Begin();
        _stage.OpenLevel();
        _stage.TapDifference();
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
        Assert.Equal((1, 2), (Found, _stage.Get<LevelProgressProvider>().Service.Lives));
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
    [InlineData("library")]
    [InlineData("classic")]
    public void Begun_levels_are_kept_and_nobody_is_warned(string menu)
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
