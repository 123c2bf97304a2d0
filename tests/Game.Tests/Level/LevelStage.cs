namespace Twinsight.Game.Tests;

/// <summary>Plays a single level with the real rules but without the game's screens.</summary>
/// <remarks>
/// Each piece is a single pixel: white if only picture A shows it, red if only picture B does, green for both.
/// So the layout alone decides what can be tapped.
/// </remarks>
internal sealed class LevelStage : IDisposable
{
    public const string Url = "/levels/test";

    private PsdLevel _layout;
    private readonly string _url;
    private readonly GameModeType _mode;
    private readonly GameplaySettings _settings = new();
    private readonly GameModeController _modes;
    private readonly CameraControllerSettings _cameras = new();
    private readonly LevelProgressProvider _levelProgress;
    private readonly TodaysGoalsProgressManager _goals;
    private readonly TwinsightAnalytics _analytics;
    private LevelGenerator? _generator;
    private int _misses;

    /// <param name="isKept">Whether the progress is saved after every find.</param>
    public LevelStage(
        PsdLevel layout, bool hasLives = true, string url = Url, GameModeType mode = GameModeType.TodaysGoals, bool isKept = true)
    {
        (_layout, _url, _mode) = (layout, url, mode);
        Game = new Headless(new Vector2(1280, 800), network: new NoNetwork());
        // The published game does the same. Without it, the game checks the computer's network twice a second.
        Game.App.Http.HasBuiltInServers = true;
        var panels = new TestPanels();
        DesktopModules.Install(new PlatformSettings(), panels);
        QuorAppControllerTws.Instance.Initialize();
        panels.Choose(PanelChoice.Accept);
        _ = new SoundsManager();
        DevicePrefsManager.IsLivesMode = hasLives;
        Player.Data.SetBool("level_progress_enabled", isKept);
        Player.Data.SetInt("timer_seconds", 120);

        var gameplaySettings = Player.Rules(_settings);
        var json = new RuntimeJsonProvider();
        var ab = new QuorAbController();
        ab.Initialize();
        Game.StepUntil(() => ab.AllTestsStarted.HasHappened);
        var tutorial = new TutorialSettings();
        _levelProgress = new LevelProgressProvider(new StorageService(json), ab, tutorial, Player.Counter);
        _levelProgress.Initialize();
        var show = new DefaultShowImages(tutorial, _levelProgress);
        var completed = new LevelsProgressManager(Player.Data, Player.Version);
        _goals = new TodaysGoalsProgressManager(Player.Data);
        _analytics = new TwinsightAnalytics(Player.Counter, Player.Settings(), new LevelsContent(tutorial, ab, gameplaySettings, Player.Counter), Player.Data,
            new MerchantInventory(new Products(ProductsHelper.Coins, ProductsHelper.Hint), Player.Data));
        var paintpair = new PaintpairHelper(Player.Counter, Player.Data);
        // The two modes of this stage don't use the missing service.
        var services = new ModeServices(Player.Counter, show, _settings, null!, paintpair);
        _ = new TutorialGameModeStrategy(services, new TutorialProgressManager(tutorial, Player.Counter, completed), new AbTestsHelper(ab, Player.Version));
        _ = new TodaysGoalsGameModeStrategy(services, _goals);
        _modes = new GameModeController(null!, _analytics, new GameEventSystem(), Player.Counter, Player.Data, gameplaySettings, json, _levelProgress);
        Player.Data.SetBool("combo_enabled", false);
        _ = new ComboHelper(() => _modes.ObjToFind, ab, Player.Data, Player.Counter, _levelProgress);
        Timers = new TimerManager(new Node("ZentHelper").Add(new ZentHelper()));
        WriteLevel();
        Open();
    }

    public Headless Game { get; }

    public NewPlayer Player { get; } = new();

    /// <summary>The logged analytics events, each with its name and JSON.</summary>
    public IEnumerable<string> Events =>
        File.ReadLines(Path.Combine(Game.App.Files.Folder, "logs", "events.log")).Select(line => line[(line.IndexOf(' ') + 1)..]);

    public PlainGameWindow Window { get; private set; } = null!; // Open sets it

    public GameController Level { get; private set; } = null!; // Open sets it

    public CameraController Cameras { get; private set; } = null!; // Open sets it

    public TimerManager Timers { get; }

    public HintDarkScreen Dark { get; private set; } = null!; // Open sets it

    /// <summary>"won", "lost" or the message of an error; empty while the level is played.</summary>
    public string Outcome { get; private set; } = "";

    /// <summary>Opens the level for the first time or again.</summary>
    /// <param name="layout">The new layout of the level; null keeps the last one.</param>
    public void Open(PsdLevel? layout = null)
    {
        _layout = layout ?? _layout;
        Outcome = "";
        _goals.SetData(_url);
        _modes.PlayRequest(_mode, GameStartSource.Default, DifficultySelectorState.None);
        var paths = new UidResolver(null, null);
        var fileSaver = new FileSaverManager(paths);
        _generator = new LevelGenerator(new GeneratorSettings(),
            new PriorityLoadManager(fileSaver, paths, new FileLoaderManager(new Providers.LumenWebRequestProvider(), fileSaver)));
        Cameras = new CameraController(_cameras);
        Dark = HintDarkScreen.Put(App.Current.Scenes.Active.Root);
        var marks = new LevelMarks(new GeneratorSettings());
        var hints = new LevelHints(marks, Cameras, Dark);
        var tutorial = new TutorialController(new TutorialSettings(), Cameras, hints, _analytics, Player.Counter);
        var vibration = new VibrationController(Player.Settings());
        var rules = new CoreControllerFactory(_settings, Player.Rules(_settings), Timers, _levelProgress, vibration, new ComboEvents());
        Level = new GameController(marks, hints, rules.Create(_mode), Cameras, Player.Counter, settings => Window = new PlainGameWindow(settings, Cameras),
            vibration, tutorial, _analytics, _modes, Timers, _levelProgress);
        _ = Begin(_generator, _generator.ManualInitialize(_modes.Actual!, _layout)); // PlayRequest has set the level
        _modes.StartLevel();
        Game.StepUntil(() => Window is { IsOpen: true } || Outcome != "");
    }

    /// <summary>Leaves the level as the back button does.</summary>
    public void Leave()
    {
        Level.Quit();
        Timers.Stop(_modes.Actual!.Id); // set, because a level is being played
        Timers.Stop(GameController.SecondsTimer);
        Level.Dispose();
        Window.Images.Node.DestroyNow();
        _generator?.StopGenerateProcessing();
        Window = null!; // until the level is opened again
        Game.Step();
    }

    /// <summary>Taps the middle of a difference.</summary>
    public void Find(string name, int panel = 0)
    {
        var slot = _layout.skins.slots.First(s => s.name == name);
        Tap(slot.x, slot.y, panel);
    }

    /// <summary>Taps a place without a difference, away from the last miss.</summary>
    public void Miss() => Tap(_misses++ % 2 == 0 ? 1500 : 1700, 850);

    /// <summary>Taps a point of the layout on one of the two pictures.</summary>
    public void Tap(float x, float y, int panel = 0) => Game.TapAt(OnScreen(x, y, panel));

    /// <summary>Returns the colour on the screen at a point of the layout.</summary>
    public SKColor ColorAt(float x, float y, int panel)
    {
        var point = OnScreen(x, y, panel);
        using var picture = Game.TakePicture();
        return picture.GetPixel((int)point.X, picture.Height - 1 - (int)point.Y);
    }

    public Vector2 OnScreen(float x, float y, int panel = 0) =>
        Cameras.GetCameraByIndex(panel).WorldToScreen(new GeneratorSettings().PsdCoordinatesToWorld(x, y));

    public void Dispose() => Game.Dispose();

    /// <summary>Returns a layout with pieces such as "cup A 300 200 120 80": name, picture (A, B or T for both), centre, size.</summary>
    public static PsdLevel Layout(params string[] pieces)
    {
        // One pixel of a picture is one unit of the world.
        var level = new PsdLevel { scale = 0.01f };
        level.skins.slots.Add(new Slot { name = "ground", layer = Layers.BG, x = 800, y = 450, width = 1600, height = 1000 });
        foreach (string[] p in pieces.Select(piece => piece.Split(' ')))
            level.skins.slots.Add(new Slot
            {
                name = p[0], layer = p[1] switch { "A" => Layers.AMiddle, "B" => Layers.BMiddle, _ => Layers.Top },
                x = int.Parse(p[2]), y = int.Parse(p[3]), width = int.Parse(p[4]), height = int.Parse(p[5]),
            });
        return level;
    }

    private async Task Begin(LevelGenerator generator, Task pictures)
    {
        try
        {
            await pictures;
            var images = generator.CreateSprites();
            _modes.SetObjToFind(generator.CountAllImages - generator.CountBgImages);
            _modes.SelectDifForShow(images);
            Level.Init(new GameControllerSettings(() => Outcome = "won", () => Outcome = "lost"), images);
        }
        catch (Exception e)
        {
            Outcome = e.Message;
        }
    }

    private void WriteLevel()
    {
        string folder = Path.Combine(Game.App.Files.DataFolder, _url[1..], "images");
        Directory.CreateDirectory(folder);
        foreach (var slot in _layout.skins.slots)
        {
            using var picture = slot.layer == Layers.BG ? new SKBitmap(16, 10) : new SKBitmap(1, 1);
            picture.Erase(ColorOf(slot.layer));
            using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(Path.Combine(folder, slot.name + (slot.layer == Layers.BG ? ".jpg" : ".png")), png.ToArray());
        }
    }

    private static SKColor ColorOf(string layer) => layer switch { Layers.BG => SKColors.Blue, Layers.AMiddle =>
        SKColors.White, Layers.BMiddle => SKColors.Red, _ => SKColors.Lime };

    /// <summary>Fails every request. With a stand-in network, the game also reads files within the call and not on another thread.</summary>
    private sealed class NoNetwork : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
            throw new HttpRequestException("There is no network here.");
    }
}
