/*
 * Plays a game mode that is declared only in these tests, to show which parts of the game work for
 * it unchanged. Each test starts a whole game on a GameStage and wins the level it begins with;
 * two of them then build a GreyGameMode from the services of that running game. Constructing the
 * mode is enough to make it known, after which OpenLevel starts it by its number. The checks read
 * the controllers, counters, events and screens of the same stage, so the mode has to be made
 * after Start.
 */
namespace Twinsight.Game.Tests;

/// <summary>Tests that a new game mode needs only a class of its own and code that creates it.</summary>
public sealed class NewModeTests
{
    /// <summary>
    /// An enum variable can hold any number of its underlying type, so the cast needs no declared
    /// member of GameModeType.
    /// </summary>
    private const GameModeType Grey = (GameModeType)100;

    [Fact]
    public void A_mode_that_only_chooses_the_next_level_can_be_played_like_the_others()
    {
        using var stage = new GameStage();
        stage.Start();
        stage.Win();
        // The result can be dropped because the constructor itself makes the mode known; OpenLevel
        // on the next line finds it by its number.
        Make(stage);
        stage.OpenLevel(Grey);
        var level = stage.Get<GameModeController>().Actual!; // set, because a level is being played
        Assert.Equal(2, level.Index);
        Assert.Equal("Level 3", stage.Get<GameModeController>().Current.GetNames(level,
            new LevelNames(stage.Get<LocalizationController>(), stage.Get<GameplaySettingsProvider>())).Level);
        Assert.All(stage.Get<GameController>().SceneImages, static picture => Assert.Equal(1, picture.Material?.Grey));
        stage.Win();
        Assert.Equal("WinScreen", stage.Screen);
        Assert.Equal((1, 1, 0), (stage.Get<EventsCounter>().GetSingle(Counters.MainProgress), stage.Get<EventsCounter>().GetSingle("100LevelCompleteCount"),
            stage.Get<EventsCounter>().GetSingle(Counters.DefaultLevelCompleteCount)));
        // Tokens are kept per mode: the win in Grey earned gold there, while the same level asked
        // for without a mode has none.
        Assert.Equal((TokenType.Gold, TokenType.None), (ComboHelper.GetLevelToken(level, Grey), ComboHelper.GetLevelToken(level)));
        Assert.Contains(stage.Events, static line => line.StartsWith("g_game_finish", StringComparison.Ordinal) && line.Contains("\"mode\":\"grey\""));
        // After the win, the player returns to the menu that offered the level.
        stage.Game.StepSeconds(5);
        stage.Game.Tap("Buttons/Next");
        stage.Game.StepUntil(() => stage.Screen == "MainScreenLibrary");
    }

    [Fact]
    public void Each_mode_keeps_its_own_finds_in_the_same_level()
    {
        using var stage = new GameStage();
        stage.Start();
        stage.Win();
        var grey = Make(stage);
        // Both modes must play the level with index 1, or separate finds would prove only that the
        // levels differ.
        grey.Next = 1;
        stage.OpenLevel(GameModeType.Default);
        var modes = stage.Get<GameModeController>();
        Assert.Equal(1, modes.Actual?.Index);
        stage.TapDifference();
        stage.TapDifference();
        stage.OpenLevel(Grey);
        Assert.Equal((1, 0), (modes.Actual?.Index, modes.FindedObj));
        stage.TapDifference();
        stage.OpenLevel(GameModeType.Default);
        Assert.Equal(2, modes.FindedObj);
        stage.OpenLevel(Grey);
        Assert.Equal(1, modes.FindedObj);
        stage.Win();
        stage.OpenLevel(GameModeType.Default);
        Assert.Equal(2, modes.FindedObj);
    }

    [Fact]
    public void Every_game_mode_type_has_a_mode()
    {
        using var stage = new GameStage();
        stage.Start();
        // Fails as soon as a member is added to the enum without a mode that reports it.
        Assert.All(Enum.GetValues<GameModeType>(), static mode => Assert.Contains(GameMode.All, made => made.Mode == mode));
    }

    private static GreyGameMode Make(GameStage stage) => new(new ModeServices(stage.Get<EventsCounter>(), stage.Get<DefaultShowImages>(),
        stage.Get<GameplaySettings>(), stage.Get<AdvertiseManager>(), stage.Get<PaintpairHelper>()),
        stage.Get<LevelsContent>());

    /// <summary>Plays every third level of the ladder in black and white.</summary>
    private sealed class GreyGameMode(ModeServices services, LevelsContent levelsContent) : BaseGameModeStartegy(Grey, "grey", services)
    {
        private readonly Material _grey = new() { Grey = 1 };

        public int Next { get; set; } = 2;

        /// <summary>
        /// The state is ignored: the level stays the same until Next is set. An index outside the
        /// list, or a list that is not loaded, gives null instead of an exception.
        /// </summary>
        public override Level? GetActual(DifficultySelectorState state) => levelsContent.TwsLevels?.levels?.ElementAtOrDefault(Next);

        public override void SelectDifForShow(IReadOnlyList<Sprite> clickableImages)
        {
            // The base call comes first so that the grey material is the last one set. Inactive
            // sprites are included, because they may be shown later.
            base.SelectDifForShow(clickableImages);
            foreach (var picture in App.Current.Root.AllBelow<Sprite>(inactive: true)) picture.Material = _grey;
        }
    }
}
