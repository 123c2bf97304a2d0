using System.Globalization;
using System.Text.Json.Nodes;

namespace Twinsight.Tests;

/// <summary>
/// The whole game without a window: a player who agrees to everything, small levels in place
/// of the content server, and a clock that only moves when told to.
/// </summary>
/// <remarks>
/// <c>using var stage = new GameStage(); stage.Start(); stage.OpenLevel(); stage.TapDifference();</c>
/// A second <see cref="Start"/> is the same player's next one.
/// </remarks>
public sealed class GameStage : IDisposable
{
    private Headless? _game;
    private TimeSpan _shift;

    public GameStage() => SmallLevels.Serve(Server);

    /// <summary>For the player's data, and for what a server of the test keeps. It goes with the stage.</summary>
    public string Folder { get; } = Directory.CreateTempSubdirectory("twinsight-").FullName;

    /// <summary>The shipped configuration that is played: library, classic or art.</summary>
    public string Menu { get; set; } = "library";

    /// <summary>Remote parameters that differ from it. Nobody is asked for a rating unless a test wants that.</summary>
    public JsonObject Config { get; } = new() { ["rate_us_enabled"] = 0 };

    /// <summary>The player's groups in A/B tests, by the names of these; he is in none.</summary>
    public Dictionary<string, string> Groups { get; } = [];

    /// <summary>What the makers of the game have chosen.</summary>
    public GameSettings Settings { get; set; } = new() { Tutorial = SmallLevels.Tutorial };

    /// <summary>The notice about privacy that is due.</summary>
    public EPrivacyState Notice { get; set; }

    /// <summary>Raised at every start, before the first frame.</summary>
    public event Action? Launched;

    /// <summary>Whether there are the house's own ads, which players don't get.</summary>
    public bool HasAds { get; set; }

    /// <summary>How many seconds lie between two interstitials, for tests that want them: then there are ads, and new players are not spared.</summary>
    public double? InterstitialPause { get; set; }

    /// <summary>The link that the program is started with.</summary>
    public string Link { get; set; } = "";

    /// <summary>What the game does in which frame differs from computer to computer, and with this number; for 0 all is there at once.</summary>
    /// <remarks>TEST_PACE chooses it for a whole run of the tests.</remarks>
    public int Pace { get; set; } = int.Parse(Environment.GetEnvironmentVariable("TEST_PACE") ?? "1", CultureInfo.InvariantCulture);

    /// <summary>The computer of the next start; by default one in English and light colours.</summary>
    public Device? Device { get; set; }

    /// <summary>The window's size at the next start; null for a tablet's.</summary>
    public Vector2? Size { get; set; }

    /// <summary>How fine its screen is, which makes a small one a phone's; 0 when nobody knows.</summary>
    public float DotsPerInch { get; set; }

    /// <summary>What shows the device's pages and ads in place of <see cref="Panels"/>.</summary>
    public IPlayerPanels? OtherPanels { get; set; }

    /// <summary>The running program: its clock, its screen and a hand for it.</summary>
    public Headless Game => _game ?? throw new InvalidOperationException("The game does not run; start it.");

    /// <summary>Answers for the device: consent, ads, support.</summary>
    public TestPanels Panels { get; private set; } = new();

    public FakeServer Server { get; } = new();

    /// <summary>The id of the window on top, such as "MainScreenLibrary". An alert has that of the screen below it, so here it is "Alert".</summary>
    public string Screen => QuorUi.WindowsManager?.GetTop() is AlertPopupController ? "Alert" : QuorUi.TopControllerScreenId;

    /// <summary>The events that were noted for the analytics: a name, and its JSON after a space.</summary>
    public IReadOnlyList<string> Events => ReadLog("events");

    /// <summary>Lets the game begin, up to the menu or, for a new player, into the first level. If it runs, it ends first.</summary>
    /// <param name="later">How long the player stayed away.</param>
    public void Start(TimeSpan later = default)
    {
        Open(later);
        if (Panels.Pages is [PanelPage.Consent, ..]) Panels.Choose(PanelChoice.Accept);
        Game.StepUntil(() => Screen.Length > 0 && Screen is not ("SplashScreen" or "LoadLevel"));
        Game.StepSeconds(1);
    }

    /// <summary>Starts the program, which asks a new player for consent.</summary>
    public void Open(TimeSpan later = default)
    {
        _shift += later + (_game == null ? TimeSpan.Zero : TimeSpan.FromSeconds(_game.App.Clock.RealNow));
        Launch();
    }

    /// <summary>The same at a time that the computer's clock shows (UTC), which may be earlier than the last one.</summary>
    public void OpenAt(DateTime time)
    {
        _shift = time - Headless.Start;
        Launch();
    }

    /// <summary>Ends the program at once, as when the computer goes off. What it had not saved is lost.</summary>
    public void Kill()
    {
        string copy = Folder + "-copy";
        CopyTo(Folder, copy);
        Game.Dispose();
        _game = null;
        Directory.Delete(Folder, recursive: true);
        Directory.Move(copy, Folder);
    }

    /// <summary>Ends the program in the frame in which the player has earned what he was offered. On a slow computer the offer ends later.</summary>
    public void EarnAndKill()
    {
        Game.IsSlow = true;
        Panels.CloseAd(true);
        int reports = Count();
        Game.StepUntil(() => Count() > reports);
        Kill();

        int Count() => Events.Count(static line => line.StartsWith("rewarded_popup_status", StringComparison.Ordinal));
    }

    /// <summary>A service of the scene or of the program.</summary>
    public T Get<T>() where T : class => ProjectContext.Require<T>();

    /// <summary>All components of a type that are to be seen.</summary>
    public List<T> All<T>() where T : Component => Game.App.Root.AllBelow<T>();

    /// <summary>Clicks a button, and waits until what it does has begun.</summary>
    public void Press(SimpleButton button)
    {
        Game.TapAt(button.Node.ToScreen(button.Node.Rect.Middle));
        Game.StepSeconds(0.5);
    }

    /// <summary>Begins a level in a mode, and waits until it can be played.</summary>
    public void OpenLevel(GameModeType mode = GameModeType.Default)
    {
        Get<GameModeController>().PlayRequest(mode, GameStartSource.Library, DifficultySelectorState.None);
        WaitForLevel();
    }

    /// <summary>Waits until the level can be played that was asked for.</summary>
    public void WaitForLevel()
    {
        Game.StepUntil(
            () => ProjectContext.GetInstance<GameController>() is { ImageStatuses.Count: > 0 } level && level.GameWindow.GameImagesController.IsInit);
        Game.StepSeconds(1);
    }

    /// <summary>Taps a difference that was not found yet; 0 is the first of them.</summary>
    /// <param name="wait">How many seconds pass then.</param>
    public void TapDifference(int index = 0, double wait = 0.5)
    {
        var level = Get<GameController>();
        var wanted = level.SceneImages.Where(image => image.Node.ActiveInTree && !level.ImageStatuses[image.Node.Name]).ElementAt(index);
        TapPicture(Get<CameraController>().GetCameraByIndex(0).WorldToView(wanted.Node.Position), wait);
    }

    /// <summary>Taps where the pictures are the same.</summary>
    /// <param name="wait">How many seconds pass then.</param>
    public void TapNothing(double wait = 0.5) => TapPicture(new Vector2(0.5f), wait);

    /// <summary>Finds all that is left, and waits for the window after the win.</summary>
    public void Win()
    {
        var modes = Get<GameModeController>();
        while (modes.IsPlayingLevel) TapDifference();
        string level = Screen;
        Game.StepUntil(() =>
        {
            // An ad may come before the window.
            Panels.CloseAd(true);
            return Screen != level;
        });
    }

    public void Dispose()
    {
        _game?.Dispose();
        Directory.Delete(Folder, recursive: true);
    }

    /// <summary>The lines of one of the program's logs, without their times.</summary>
    public IReadOnlyList<string> ReadLog(string name)
    {
        string file = Path.Combine(Folder, "logs", name + ".log");
        return File.Exists(file) ? [.. File.ReadLines(file).Select(line => line[(line.IndexOf(' ') + 1)..])] : [];
    }

    private void Launch()
    {
        _game?.Dispose();
        _game = new Headless(Size, dataFolder: Folder, device: Device, network: Server.Network)
        {
            Shift = _shift,
            Hitches = Pace == 0 ? null : new Random(Pace)
        };
        ScreenUtils.DotsPerInch = DotsPerInch;
        _game.App.Device.OpenLink(Link);
        _game.App.Http.HasOwnServers = true;
        UidResolver.ContentLink = SmallLevels.Address;
        SmallLevels.Bring(_game.App.Files.DataFolder);
        Panels = new TestPanels();
        var platform = PlatformSettings.Load(Menu);
        foreach (var (name, value) in Config) platform.Config[name] = value?.DeepClone();
        DesktopModules.Install(platform with
        {
            AbGroups = platform.AbGroups.ToDictionary(test => test.Key, test => Groups.GetValueOrDefault(test.Key, test.Value)),
            StorePage = "https://store.example/rate",
            EPrivacy = Notice switch { EPrivacyState.Notification => 0, EPrivacyState.Popup => 1, _ => 2 },
            HasAds = HasAds || InterstitialPause != null,
            InterstitialPause = InterstitialPause ?? platform.InterstitialPause,
            CalmLevels = InterstitialPause == null ? platform.CalmLevels : 0,
        }, OtherPanels ?? Panels);
        TwinsightContext.Start(Settings);
        Launched?.Invoke();
        _game.Step(5);
    }

    private void TapPicture(Vector2 place, double wait)
    {
        var spot = Get<GameController>().GameWindow.GameImagesController.ObjectPositionToScreenViewPositions(place)[0];
        Game.TapAt(spot * Game.App.Screen.Size);
        Game.StepSeconds(wait);
    }

    private static void CopyTo(string folder, string copy)
    {
        foreach (string file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
        {
            string target = Path.Combine(copy, Path.GetRelativePath(folder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target) ?? copy);
            File.Copy(file, target);
        }
    }
}
