namespace Twinsight.Game.Tests;

/// <summary>One level that is played in two prints, with the rules of the game but without its screens.</summary>
/// <remarks>Its pictures are single pixels: what can be tapped follows from the layout alone.</remarks>
internal sealed class LevelStage : IDisposable
{
    public const string Url = "/levels/test";

    private readonly PsdLevel _layout;
    private readonly string _url;
    private readonly GameModeType _mode;
    private readonly GameplaySettings _settings = new();
    private readonly GameModeController _modes;
    private readonly CameraControllerSettings _cameras = new();
    private readonly LevelProgressProvider _progress;
    private readonly TimerManager _timers;
    private readonly TodaysGoalsProgressManager _goals;
    private LevelGenerator? _generator;

    public LevelStage(PsdLevel layout, bool hasLives = true, string url = Url, GameModeType mode = GameModeType.TodaysGoals)
    {
        (_layout, _url, _mode) = (layout, url, mode);
        Game = new Headless(new Vector2(1280, 800));
        DesktopModules.Install(new PlatformSettings(), new TestPanels());
        QuorAppControllerTws.Instance.Initialize();
        _ = new SoundsManager();
        DevicePrefsManager.IsLivesMode = hasLives;
        Player.Data.SetBool("level_progress_enabled", true);

        var rules = Player.Rules(_settings);
        var json = new RuntimeJsonProvider();
        var ab = new StartedTests();
        var tutorial = new TutorialSettings();
        _progress = new LevelProgressProvider(new StorageService(json), rules, ab, tutorial, Player.Counter);
        _progress.Initialize();
        var show = new DefaultShowImages(tutorial, _progress);
        var completed = new LevelsProgressManager(Player.Data, Player.Version);
        _goals = new TodaysGoalsProgressManager(Player.Data);
        Analytics = new TwinsightAnalytics();
        var paintpair = new PaintpairHelper(Player.Counter, Player.Data, rules);
        var tutorialMode = new TutorialGameModeStrategy(new TutorialProgressManager(tutorial, Player.Data, Player.Counter, completed), Player.Counter,
            new AbTestsHelper(ab, Player.Version), show, Player.Data, paintpair);
        // Only two modes are played here.
        _modes = new GameModeController(tutorialMode, null!, null!, null!, null!, new TodaysGoalsGameModeStrategy(_goals, show, Player.Counter), Analytics,
            new GameEventSystem(), Player.Counter, Player.Data, rules, json, null!, null!, _progress);
        _ = new ComboHelper(rules, _modes, ab, Player.Data, Player.Counter, _progress);
        _timers = new TimerManager(new Node("Heartbeat").Add(new ZentHelper()));
        WriteLevel();
        Open();
    }

    public Headless Game { get; }

    public NewPlayer Player { get; } = new();

    public TwinsightAnalytics Analytics { get; }

    public PlainGameWindow Window { get; private set; } = null!; // Open sets it

    public GameController Level { get; private set; } = null!; // Open sets it

    public CameraController Cameras { get; private set; } = null!; // Open sets it

    /// <summary>"won", "lost" or nothing yet.</summary>
    public string Outcome { get; private set; } = "";

    /// <summary>Comes to the level, for the first time or again.</summary>
    public void Open()
    {
        Outcome = "";
        _goals.SetData(_url);
        _modes.PlayRequest(_mode, GameStartSource.Default, DifficultySelectorState.None);
        var uids = new UidResolver(Player.Data, null, null);
        var saver = new FileSaverManager(uids);
        _generator = new LevelGenerator(new GeneratorSettings(), new PriorityLoadManager(saver, uids, new FileLoaderManager(new Providers.LumenWebRequestProvider(), saver)));
        Cameras = new CameraController(_cameras);
        var dark = HintDarkScreen.Put(App.Current.Scenes.Active.Root);
        var tutorial = new TutorialController(new TutorialSettings(), Cameras, dark, Analytics, Player.Counter);
        Level = new GameController(new GeneratorSettings(), _settings, Cameras, Player.Counter, settings => Window = new PlainGameWindow(settings, Cameras), dark,
            new VibrationController(Player.Settings()), tutorial, Analytics, _modes, _timers, _progress, Player.Rules(_settings), new ComboEvents());
        _generator.ManualInitialize(_modes.Actual!, _layout, images => // PlayRequest has chosen one
        {
            _modes.SetObjToFind(_generator.CountAllImages - _generator.CountBgImages);
            _modes.SelectDifForShow(images);
            Level.Init(new GameControllerSettings(() => Outcome = "won", () => Outcome = "lost"), images);
        }, (exception, _, _) => Outcome = exception.Message);
        _modes.StartLevel();
        Game.StepUntil(() => Window is { IsOpen: true } || Outcome != "");
    }

    /// <summary>Leaves the level as the back button does.</summary>
    public void Leave()
    {
        Window.Settings.GameQuiteEvent();
        _timers.Stop(_modes.Actual!.Id); // a level was played
        _timers.Stop(GameController.SecondsTimer);
        Level.Dispose();
        Window.Images.Node.DestroyNow();
        _generator?.StopGenerateProcessing();
        Window = null!; // until the level is opened again
        Game.Step();
    }

    /// <summary>Taps a place of the canvas on one of the prints.</summary>
    public void Tap(Slot slot, int panel = 0) => Tap(slot.x, slot.y, panel);

    public void Tap(float x, float y, int panel = 0) => Game.TapAt(OnScreen(x, y, panel));

    public Vector2 OnScreen(float x, float y, int panel = 0) =>
        Cameras.GetCameraByIndex(panel).WorldToScreen(_generator!.PsdCoordinatesToWorld(x, y)); // Open has made one

    public void Dispose() => Game.Dispose();

    /// <summary>A layout of pieces such as "cup A 300 200 120 80": name, side (A, B or T for both), middle, size.</summary>
    public static PsdLevel Layout(params string[] pieces)
    {
        var level = new PsdLevel();
        level.skins.slots.Add(new Slot { name = "ground", layer = Layers.BG, x = 800, y = 450, width = 1600, height = 1000 });
        foreach (string[] p in pieces.Select(piece => piece.Split(' ')))
            level.skins.slots.Add(new Slot
            {
                name = p[0], layer = p[1] switch { "A" => Layers.AMiddle, "B" => Layers.BMiddle, _ => Layers.Top },
                x = int.Parse(p[2]), y = int.Parse(p[3]), width = int.Parse(p[4]), height = int.Parse(p[5]),
            });
        return level;
    }

    private void WriteLevel()
    {
        string folder = Path.Combine(Game.App.Files.DataFolder, _url[1..], "images");
        Directory.CreateDirectory(folder);
        using var pixel = new SKBitmap(1, 1);
        byte[] png = pixel.Encode(SKEncodedImageFormat.Png, 100).ToArray();
        foreach (var slot in _layout.skins.slots) File.WriteAllBytes(Path.Combine(folder, slot.name + (slot.layer == Layers.BG ? ".jpg" : ".png")), png);
    }

    private sealed class StartedTests : IQuorAbController
    {
        public event Action? AllTestsStarted { add { } remove { } }

        public bool IsAllTestsStarted => true;

        public T GetGroup<T>() where T : struct, Enum => default;
    }
}
