namespace Twinsight.Game.Tests;

/// <summary>What a new way to play takes: a class of its own, and somebody who makes it.</summary>
public sealed class NewModeTests
{
    private const GameModeType Grey = (GameModeType)100;

    [Fact]
    public void A_mode_that_is_made_can_be_played_like_the_others()
    {
        using var stage = new GameStage();
        stage.Start();
        stage.Win();
        var counter = stage.Get<EventsCounter>();
        _ = new GreyGameMode(new ModeServices(counter, stage.Get<DefaultShowImages>(), stage.Get<GameplaySettings>(), stage.Get<AdvertiseManager>(),
            stage.Get<DevicePrefsService>(), stage.Get<PaintpairHelper>()), stage.Get<LevelsContent>());
        stage.OpenLevel(Grey);
        Assert.Equal(2, stage.Get<GameModeController>().Actual?.Index);
        Assert.All(stage.Get<GameController>().SceneImages, static picture => Assert.Equal(1, picture.Material?.Grey));
        stage.Win();
        Assert.Equal("WinScreen", stage.Screen);
        Assert.Equal(1, counter.GetSingle(Counters.MainProgress));
        Assert.Contains(stage.Events, static line => line.StartsWith("g_game_finish", StringComparison.Ordinal) && line.Contains("\"mode\":\"grey\""));
    }

    /// <summary>Every third level of the ladder, in black and white.</summary>
    private sealed class GreyGameMode(ModeServices services, LevelsContent levels) : BaseGameModeStartegy(Grey, "grey", services)
    {
        private readonly Material _grey = new() { Grey = 1 };

        private int _next = 2;

        public override Level? GetActual(DifficultySelectorState state) => levels.TwsLevels?.levels?.ElementAtOrDefault(_next);

        public override void OnLevelComplete()
        {
            CountWin();
            _next += 3;
        }

        public override void SelectDifForShow(IReadOnlyList<Sprite> clickableImages)
        {
            base.SelectDifForShow(clickableImages);
            foreach (var picture in App.Current.Root.AllBelow<Sprite>(inactive: true)) picture.Material = _grey;
        }
    }
}
