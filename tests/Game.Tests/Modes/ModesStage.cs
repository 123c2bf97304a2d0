/*
 * Builds the progress managers, the game modes and their controller by hand on top of a
 * restartable app. The constructor, Restart and KillAndRestart all end in Start, which creates
 * each service anew and loads the catalogue of the constructor. References taken from the
 * properties before a restart therefore belong to the earlier run, and a catalogue set with Load
 * is gone; only Told, the groups and the settings carry over. Tests normally call Play or Win and
 * then read the properties.
 */
namespace Twinsight.Game.Tests;

/// <summary>Provides all game modes with a small catalogue of levels, but without the scene in which levels are played.</summary>
internal sealed class ModesStage : IDisposable
{
    /// <summary>
    /// Owns the app and its restarts; disposing the stage disposes it.
    /// </summary>
    private readonly RestartableApp _starts = new();
    private readonly string _difficulties;

    /// <param name="difficulties">The difficulties of the ladder's levels, one letter each. The levels have the addresses /1, /2 and so on.</param>
    public ModesStage(string difficulties = "emhem")
    {
        // Has to be set before Start, which reads it when it loads the catalogue.
        _difficulties = difficulties;
        Start();
    }

    /// <summary>
    /// Forwards to the current app, so it must be read again after a restart.
    /// </summary>
    public Headless Game => _starts.Game;

    public NewPlayer Player { get; private set; } = null!; // set by Start, like the properties below

    /// <summary>The player's A/B test groups, used from the next start on.</summary>
    public Dictionary<string, string> Groups => _starts.Groups;

    public LevelsContent Content { get; private set; } = null!;

    public LevelProgressProvider Begun { get; private set; } = null!;

    public LevelsProgressManager Levels { get; private set; } = null!;

    public DefaultProgressManager Ladder { get; private set; } = null!;

    public DifficultySelectorProgressManager Difficulties { get; private set; } = null!;

    public PremiumProgressManager Premium { get; private set; } = null!;

    public ReplayProgressManager Replays { get; private set; } = null!;

    public TutorialProgressManager Tutorial { get; private set; } = null!;

    public GameModeController Modes { get; private set; } = null!;

    /// <summary>The events that the game has reported about levels, in order.</summary>
    public List<string> Told { get; } = [];

    /// <summary>
    /// A value given in an object initializer arrives after the constructor has run Start, so it is
    /// used from the next restart on.
    /// </summary>
    public GameplaySettings Settings { get; init; } = new();

    public void Restart()
    {
        // The app restarts first, because Start builds the services on the new run and steps it.
        _starts.Restart();
        Start();
    }

    public void KillAndRestart()
    {
        _starts.KillAndRestart();
        Start();
    }

    /// <summary>Replaces the catalogue.</summary>
    public void Load(string difficulties)
    {
        // The position gives the address and the letter the difficulty: "emh" becomes /1 with "e",
        // /2 with "m" and /3 with "h". Lengthening the string therefore keeps the earlier
        // addresses, while inserting a letter shifts them.
        Content.TwsLevels = new Levels { levels = [.. difficulties.Select((d, i) => new Level($"/{i + 1}", false, 1) { d = d.ToString() })] };
        Content.PremiumLevels = new Levels { levels = [.. Enumerable.Range(1, 3).Select(i => new Level($"/premium/{i}", false, 1) { IsPremium = true })] };
        // Sorting comes before the two managers are told, because they receive this content.
        Content.SortLevelsByDifficult();
        Ladder.OnUpdateLevelContent(Content);
        Difficulties.OnUpdateLevelContent(Content);
    }

    /// <summary>Requests and starts a level, and returns its address.</summary>
    public string? Play(GameModeType mode = GameModeType.Default, DifficultySelectorState difficulty = DifficultySelectorState.None)
    {
        // The request chooses the mode and the level, and StartLevel begins it. The address is
        // null when the chosen ladder has no level left.
        Modes.PlayRequest(mode, GameStartSource.Default, difficulty);
        Modes.StartLevel();
        return Modes.Actual?.Id;
    }

    public string? Win(GameModeType mode = GameModeType.Default, DifficultySelectorState difficulty = DifficultySelectorState.None)
    {
        // The address is taken before the level is finished, so it names the level that was won
        // even if the controller moves on.
        var url = Play(mode, difficulty);
        Modes.FinishGame(true);
        return url;
    }

    public void Dispose() => _starts.Dispose();

    private void Start()
    {
        // Wraps the player's data again for this run; most services below share its data and
        // counter.
        Player = new NewPlayer();
        var (data, eventsCounter) = (Player.Data, Player.Counter);
        var gameplaySettings = Player.Rules(Settings);
        var json = new RuntimeJsonProvider();
        var tutorial = new TutorialSettings();
        var tests = new QuorAbController();
        tests.Initialize();
        // The services below ask for the player's groups, so the game is stepped until the tests
        // have started.
        Game.StepUntil(() => tests.AllTestsStarted.HasHappened);
        _ = new SceneLoadHelper(() => { }, () => { }, () => { });
        // Registers an empty scene under the number of the game scene, so that starting a level
        // has a scene to load.
        Game.App.Scenes.Add((int)Scenes.Game, "Game", _ => { });
        var ads = new AdvertiseManager(new AdvertiseSettings(), eventsCounter);
        ads.Initialize();
        var gameEvents = new GameEventSystem();
        // The event system is new on each start while Told stays, so a report is added once and
        // the list runs on across restarts.
        gameEvents.CompleteLevelEvent += (level, isError) => Told.Add($"completed {level.Id}{(isError ? " with an error" : "")}");
        gameEvents.WinGameEvent += (level, mode) => Told.Add($"won {level.Id} in {mode}");
        gameEvents.FailedLevelEvent += level => Told.Add($"failed {level.Id}");

        var paintpair = new PaintpairHelper(eventsCounter, data);
        paintpair.Init();
        Content = new LevelsContent(tutorial, tests, gameplaySettings, eventsCounter);
        // The same instance goes to the choice of images, the controller and the combo helper; a
        // level recorded through Begun is thus seen by all of them.
        Begun = new LevelProgressProvider(new StorageService(json), tests, tutorial, eventsCounter);
        Begun.Initialize();
        var show = new DefaultShowImages(tutorial, Begun);
        Levels = new LevelsProgressManager(data, Player.Version);
        Ladder = new DefaultProgressManager(eventsCounter, tests, Levels, paintpair);
        Difficulties = new DifficultySelectorProgressManager(data, eventsCounter, Levels);
        Premium = new PremiumProgressManager(Content, data);
        Replays = new ReplayProgressManager(Ladder);
        Tutorial = new TutorialProgressManager(tutorial, eventsCounter, Levels);
        var services = new ModeServices(eventsCounter, show, Settings, ads, paintpair);
        // The modes are created only for the effect of their construction. The controller receives
        // just the default mode, yet Play can reach the others.
        _ = new TutorialGameModeStrategy(services, Tutorial, new AbTestsHelper(tests, Player.Version));
        // Kept in a variable because the controller takes it as its main mode. It covers both the
        // common ladder and those of the difficulties.
        var main = new DefaultGameModeStrategy(services, new Ladders(Ladder, Difficulties), tests);
        _ = new RandomGameModeStrategy(services, new RandomProgressManager(data, Content, tutorial, eventsCounter));
        _ = new DailyChallengeGameModeStrategy(services, new DailyProgressManager(new DailyContent(), data, Levels));
        _ = new LiveOpsGameModeStrategy(services, new LiveOpsProgressManager(Levels));
        _ = new TodaysGoalsGameModeStrategy(services, new TodaysGoalsProgressManager(data));
        _ = new PremiumGameModeStrategy(services, Premium);
        _ = new ReplayGameModeStrategy(services, Replays);
        _ = new PictavoGameMode();
        var inventory = new MerchantInventory(new Products(ProductsHelper.Coins), data);
        var analytics = new TwinsightAnalytics(eventsCounter, Player.Settings(), Content, data, inventory);
        Modes = new GameModeController(main, analytics, gameEvents, eventsCounter, data, gameplaySettings, json, Begun);
        // The lambda reads Modes when it is called, so it returns the current number of
        // differences and not the one at the start.
        new ComboHelper(() => Modes.ObjToFind, tests, data, eventsCounter, Begun).Initialize();
        // Comes last, because loading fills Content and informs Ladder and Difficulties, which
        // must exist by then.
        Load(_difficulties);
    }
}
