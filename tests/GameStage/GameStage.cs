using System.Globalization;
using System.Text.Json.Nodes;

namespace Twinsight.Tests;

/// <summary>Runs the whole game without a window: with tiny levels, a player who accepts every consent, and a clock that the test steps.</summary>
/// <remarks>
/// <c>using var stage = new GameStage(); stage.Start(); stage.OpenLevel(); stage.TapDifference();</c>
/// Calling <see cref="Start"/> again restarts the game with the same player's data.
/// </remarks>
public sealed class GameStage : IDisposable
{
    private readonly ErrorCheck _errors = new();
    private Headless? _game;
    private TimeSpan _shift;

    public GameStage() => SmallLevels.Serve(Server);

    /// <summary>The folder for the player's data and the files of test servers; deleted on dispose.</summary>
    public string Folder { get; } = Directory.CreateTempSubdirectory("twinsight-").FullName;

    /// <summary>The shipped configuration to play: library, classic or art.</summary>
    public string Menu { get; set; } = "library";

    /// <summary>Remote values that override those of the configuration. By default the game doesn't ask for a rating.</summary>
    public JsonObject Config { get; } = new() { ["rate_us_enabled"] = 0 };

    /// <summary>The player's groups in A/B tests, by the name of the test. Other tests keep the group of the configuration.</summary>
    public Dictionary<string, string> Groups { get; } = [];

    /// <summary>The settings that are built into the game.</summary>
    public GameSettings Settings { get; set; } = new() { Tutorial = SmallLevels.Tutorial };

    /// <summary>The kind of privacy notice that the player has not answered yet.</summary>
    public EPrivacyState PrivacyNotice { get; set; }

    /// <summary>Raised at every start, before the first frame.</summary>
    public event Action? Launched;

    /// <summary>Whether the device shows ads. The published game has none.</summary>
    public bool HasAds { get; set; }

    /// <summary>The seconds between two interstitials; null for the configured pause. Setting it turns ads on, for new players too.</summary>
    public double? InterstitialPause { get; set; }

    /// <summary>The link that the program is started with.</summary>
    public string Link { get; set; } = "";

    /// <summary>The seed for random delays in frames, which imitate computers of different speed; 0 for no delays.</summary>
    /// <remarks>The environment variable TEST_PACE sets it for a whole test run.</remarks>
    public int DelaySeed { get; set; } = int.Parse(Environment.GetEnvironmentVariable("TEST_PACE") ?? "1", CultureInfo.InvariantCulture);

    /// <summary>The device of the next start; null for one in English with light colours.</summary>
    public Device? Device { get; set; }

    /// <summary>The window's size at the next start; null for a tablet's.</summary>
    public Vector2? Size { get; set; }

    /// <summary>The dots per inch of the screen, which decide whether a small screen counts as a phone; 0 for unknown.</summary>
    public float DotsPerInch { get; set; }

    /// <summary>Shows the device's pages and ads instead of <see cref="Panels"/>; null for <see cref="Panels"/>.</summary>
    public IPlayerPanels? OtherPanels { get; set; }

    /// <summary>The running game, with its clock, screen and input.</summary>
    public Headless Game => _game ?? throw new InvalidOperationException("The game is not running; start it first.");

    /// <summary>Answers the device's pages and ads: consent, ads and support.</summary>
    public TestPanels Panels { get; private set; } = new();

    public FakeServer Server { get; } = new();

    /// <summary>The id of the top window, such as "MainScreenLibrary"; "Alert" for an alert, which has no id of its own.</summary>
    public string Screen => QuorUi.WindowsManager?.GetTop() is AlertPopupController ? "Alert" : QuorUi.TopControllerScreenId;

    /// <summary>The logged analytics events, each with its name, a space and its JSON.</summary>
    public IReadOnlyList<string> Events => ReadLog("events");

    /// <summary>Allows the game to log exceptions that contain this text. Any other logged exception fails the test at its end.</summary>
    public void Expect(string part) => _errors.Expect(part);

    /// <summary>Starts or restarts the game and waits for the menu or, for a new player, for the first level.</summary>
    /// <param name="later">The time since the player's last session.</param>
    public void Start(TimeSpan later = default)
    {
        Open(later);
        if (Panels.Pages is [PanelPage.Consent, ..]) Panels.Choose(PanelChoice.Accept);
        Game.StepUntil(() => Screen.Length > 0 && Screen is not ("SplashScreen" or "LoadLevel"));
        Game.StepSeconds(1);
    }

    /// <summary>Starts or restarts the game without waiting for a screen. A new player is asked for consent.</summary>
    public void Open(TimeSpan later = default)
    {
        _shift += later + (_game == null ? TimeSpan.Zero : TimeSpan.FromSeconds(_game.App.Clock.RealNow));
        Launch();
    }

    /// <summary>Starts the game at a given time (UTC), which may be earlier than that of the last start.</summary>
    public void OpenAt(DateTime time)
    {
        _shift = time - Headless.Start;
        Launch();
    }

    /// <summary>Ends the game without saving, as in a power cut.</summary>
    public void Kill()
    {
        string copy = Folder + "-copy";
        CopyTo(Folder, copy);
        Game.Dispose();
        _game = null;
        Directory.Delete(Folder, recursive: true);
        Directory.Move(copy, Folder);
    }

    /// <summary>Kills the game in the frame in which the player earns an offered reward. The game runs slowly, so the offer's popup is still open.</summary>
    public void KillDuringReward()
    {
        Game.IsSlow = true;
        Panels.CloseAd(true);
        int reports = Count();
        Game.StepUntil(() => Count() > reports);
        Kill();

        int Count() => Events.Count(static line => line.StartsWith("rewarded_popup_status", StringComparison.Ordinal));
    }

    /// <summary>Returns a service of the current scene or of the whole game.</summary>
    public T Get<T>() where T : class => ProjectContext.Require<T>();

    /// <summary>Returns all active components of a type.</summary>
    public List<T> All<T>() where T : Component => Game.App.Root.AllBelow<T>();

    /// <summary>Clicks a button and waits half a second.</summary>
    public void Press(SimpleButton button)
    {
        Game.TapAt(button.Node.ToScreen(button.Node.Rect.Middle));
        Game.StepSeconds(0.5);
    }

    /// <summary>Starts a level in a game mode and waits until it can be played.</summary>
    public void OpenLevel(GameModeType mode = GameModeType.Default)
    {
        Get<GameModeController>().PlayRequest(mode, GameStartSource.Library, DifficultySelectorState.None);
        WaitForLevel();
    }

    /// <summary>Waits until the requested level can be played.</summary>
    public void WaitForLevel()
    {
        Game.StepUntil(
            () => ProjectContext.GetInstance<GameController>() is { ImageStatuses.Count: > 0 } level && level.GameWindow.GameImagesController.IsInit);
        Game.StepSeconds(1);
    }

    /// <summary>Taps one of the differences that are not found yet; 0 is the first.</summary>
    /// <param name="wait">The seconds to wait after the tap.</param>
    public void TapDifference(int index = 0, double wait = 0.5)
    {
        var level = Get<GameController>();
        var wanted = level.SceneImages.Where(image => image.Node.ActiveInTree && !level.ImageStatuses[image.Node.Name]).ElementAt(index);
        TapPicture(Get<CameraController>().GetCameraByIndex(0).WorldToView(wanted.Node.Position), wait);
    }

    /// <summary>Taps a place without a difference.</summary>
    /// <param name="wait">The seconds to wait after the tap.</param>
    public void TapNothing(double wait = 0.5) => TapPicture(new Vector2(0.5f), wait);

    /// <summary>Finds all remaining differences and waits for the next screen.</summary>
    public void Win()
    {
        var modes = Get<GameModeController>();
        while (modes.IsPlayingLevel) TapDifference();
        string level = Screen;
        Game.StepUntil(() =>
        {
            // An ad may come before the result window.
            Panels.CloseAd(true);
            return Screen != level;
        });
    }

    public void Dispose()
    {
        _game?.Dispose();
        Directory.Delete(Folder, recursive: true);
        _errors.Dispose();
    }

    /// <summary>Returns the lines of one of the game's logs without their timestamps.</summary>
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
            TimeShift = _shift,
            Hitches = DelaySeed == 0 ? null : new Random(DelaySeed)
        };
        ScreenUtils.DotsPerInch = DotsPerInch;
        _game.App.Device.OpenLink(Link);
        _game.App.Http.HasBuiltInServers = true;
        UidResolver.ContentLink = SmallLevels.Address;
        SmallLevels.Install(_game.App.Files.DataFolder);
        Panels = new TestPanels();
        var platform = PlatformSettings.Load(RemoteValues.All, Menu);
        foreach (var (name, value) in Config) platform.Config[name] = value?.DeepClone();
        DesktopModules.Install(platform with
        {
            AbGroups = platform.AbGroups.ToDictionary(test => test.Key, test => Groups.GetValueOrDefault(test.Key, test.Value)),
            StorePage = "https://store.example/rate",
            EPrivacy = PrivacyNotice switch { EPrivacyState.Notification => 0, EPrivacyState.Popup => 1, _ => 2 },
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
