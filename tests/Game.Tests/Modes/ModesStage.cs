namespace Twinsight.Game.Tests;

/// <summary>Provides all game modes with a small catalogue of levels, but without the scene in which levels are played.</summary>
internal sealed class ModesStage : IDisposable
{
    private readonly Starts _starts = new();
    private readonly string _difficulties;

    /// <param name="difficulties">The difficulties of the ladder's levels, one letter each. The levels have the addresses /1, /2 and so on.</param>
    public ModesStage(string difficulties = "emhem")
    {
        _difficulties = difficulties;
        Start();
    }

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

    public GameplaySettings Settings { get; init; } = new();

    public void Restart()
    {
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
        Content.TwsLevels = new Levels { levels = [.. difficulties.Select((d, i) => new Level($"/{i + 1}", false, 1) { d = d.ToString() })] };
        Content.PremiumLevels = new Levels { levels = [.. Enumerable.Range(1, 3).Select(i => new Level($"/premium/{i}", false, 1) { IsPremium = true })] };
        Content.SortLevelsByDifficult();
        Ladder.OnUpdateLevelContent(Content);
        Difficulties.OnUpdateLevelContent(Content);
    }

    /// <summary>Requests and starts a level, and returns its address.</summary>
    public string? Play(GameModeType mode = GameModeType.Default, DifficultySelectorState difficulty = DifficultySelectorState.None)
    {
        Modes.PlayRequest(mode, GameStartSource.Default, difficulty);
        Modes.StartLevel();
        return Modes.Actual?.Id;
    }

    public string? Win(GameModeType mode = GameModeType.Default, DifficultySelectorState difficulty = DifficultySelectorState.None)
    {
        var url = Play(mode, difficulty);
        Modes.FinishGame(true);
        return url;
    }

    public void Dispose() => _starts.Dispose();

    private void Start()
    {
        Player = new NewPlayer();
        var (data, counter) = (Player.Data, Player.Counter);
        var rules = Player.Rules(Settings);
        var json = new RuntimeJsonProvider();
        var tutorial = new TutorialSettings();
        var tests = new QuorAbController();
        tests.Initialize();
        Game.StepUntil(() => tests.AllTestsStarted.HasCome);
        _ = new SceneLoadHelper(() => { }, () => { }, () => { });
        Game.App.Scenes.Add((int)Scenes.Game, "Game", _ => { });
        var ads = new AdvertiseManager(new AdvertiseSettings(), data, counter);
        ads.Initialize();
        var bus = new GameEventSystem();
        bus.CompleteLevelEvent += (level, isError) => Told.Add($"completed {level.Id}{(isError ? " with an error" : "")}");
        bus.WinGameEvent += (level, mode) => Told.Add($"won {level.Id} in {mode}");
        bus.FailedLevelEvent += level => Told.Add($"failed {level.Id}");

        var keys = new PaintpairHelper(counter, data, rules);
        keys.Init();
        Content = new LevelsContent(tutorial, tests, rules, counter);
        Begun = new LevelProgressProvider(new StorageService(json), rules, tests, tutorial, counter);
        Begun.Initialize();
        var show = new DefaultShowImages(tutorial, Begun);
        Levels = new LevelsProgressManager(data, Player.Version);
        Ladder = new DefaultProgressManager(counter, tests, Levels, keys);
        Difficulties = new DifficultySelectorProgressManager(data, counter, Levels);
        Premium = new PremiumProgressManager(Content, data);
        Replays = new ReplayProgressManager(Ladder);
        Tutorial = new TutorialProgressManager(tutorial, counter, Levels);
        var services = new ModeServices(counter, show, Settings, ads, data, keys);
        _ = new TutorialGameModeStrategy(services, Tutorial, new AbTestsHelper(tests, Player.Version));
        var main = new DefaultGameModeStrategy(services, new Ladders(Ladder, Difficulties), tests);
        _ = new RandomGameModeStrategy(services, new RandomProgressManager(data, Content, tutorial, counter));
        _ = new DailyChallengeGameModeStrategy(services, new DailyProgressManager(new DailyContent(), data, Levels));
        _ = new LiveOpsGameModeStrategy(services, new LiveOpsProgressManager(Levels));
        _ = new TodaysGoalsGameModeStrategy(services, new TodaysGoalsProgressManager(data));
        _ = new PremiumGameModeStrategy(services, Premium);
        _ = new ReplayGameModeStrategy(services, Replays);
        _ = new PictavoGameMode();
        var analytics = new TwinsightAnalytics(counter, Player.Settings(), Content, data, new MerchantInventory(new Products(ProductsHelper.Coins), data));
        Modes = new GameModeController(main, analytics, bus, counter, data, rules, json, Begun);
        new ComboHelper(rules, () => Modes.ObjToFind, tests, data, counter, Begun).Initialize();
        Load(_difficulties);
    }
}
