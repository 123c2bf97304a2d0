namespace Twinsight.Game;

/// <summary>Creates all services of the game in the right order, after the player has given consent.</summary>
/// <remarks>
/// Each step returns the services it has created, and later steps take them as parameters. A service that is used before it exists
/// therefore doesn't compile. <see cref="Add"/> registers a service under its class, so that windows and scenes can find it.
/// </remarks>
public sealed partial class TwinsightContext(GameSettings settings) : ProjectContext
{
    // The consent dialog uses the game's colours and opens before the other services exist.
    private readonly ThemesCatalog _colours = ThemeFiles.Load();
    private readonly ThemeManager _themes = new();

    private DeepLinkManager? _deepLinks;
    private AppStateHelper? _appState;
    private LevelProgressProvider? _levelProgress;

    /// <summary>Starts the game in the running app: asks for the player's consent, then shows the splash screen.</summary>
    public static void Start(GameSettings settings)
    {
        GameScenes.Register();
        AddPersistent(new QuorCrashlytics());
        AddPersistent(new TwinsightContext(settings));
        App.Current.Scenes.Load((int)Scenes.Gdpr);
    }

    protected override void InitContainer()
    {
        App.Current.Clock.FrameRateCap = 60;
        _themes.Init(new DevicePrefsDataProvider(new RuntimeJsonProvider()), _colours);
        ThemeManager.ThemeStatic = App.Current.Device.DarkOverride
            ?? DevicePrefsExtensions.GetBool(SettingsManager.DarkThemeKey, settings.PlayerDefaults.DarkTheme)
            ? 1
            : 0;
        LumenMainThreadDispatcher.Initialize();
        var app = QuorAppControllerTws.Instance;
        app.ConsentAccepted += OnConsentAccepted;
        app.Initialize();
    }

    protected override void OnDestroy()
    {
        _deepLinks?.Dispose();
        _appState?.Dispose();
        _levelProgress?.Dispose();
    }

    /// <summary>Adds a component that survives scene changes, on a node of its own.</summary>
    private static T AddPersistent<T>(T component) where T : Component => new Node(typeof(T).Name, App.Current.Scenes.Persistent.Root).Add(component);

    private void OnConsentAccepted(bool accepted)
    {
        if (!accepted) return;
        QuorAppControllerTws.Instance.ConsentAccepted -= OnConsentAccepted;
        Install(Build());
    }

    private IEnumerator<Wait> Build()
    {
        var saved = AddStorage();
        yield return Wait.IfFrameIsFull;
        var device = AddDevice(saved);
        yield return Wait.IfFrameIsFull;
        var common = AddCommon(saved, device);
        yield return Wait.IfFrameIsFull;
        var (levelProgress, shown) = AddLevelProgress(saved, common);
        yield return Wait.IfFrameIsFull;
        var progress = AddProgress(saved, device, common);
        yield return Wait.IfFrameIsFull;
        var (ladder, goalsMode) = AddModes(saved, device, common, progress, shown);
        yield return Wait.IfFrameIsFull;
        var content = AddContent(saved, device, common, progress, levelProgress);
        yield return Wait.IfFrameIsFull;
        StartContent(saved, device, common, progress, content);
        yield return Wait.IfFrameIsFull;
        var language = AddLanguage(device, common);
        yield return Wait.IfFrameIsFull;
        var outside = AddOutsideLevelServices(saved, device, common, progress, language);
        yield return Wait.IfFrameIsFull;
        var game = AddGame(saved, device, common, levelProgress, ladder, content, language, outside);

        yield return Wait.IfFrameIsFull;
        var daily = AddDailyChallenge(game, saved, progress, content, language);
        yield return Wait.IfFrameIsFull;
        var dailyChallenge = AddCalendar(game, progress, daily);
        yield return Wait.IfFrameIsFull;
        var (awards, wonEvents) = AddAwards(game, saved, device, outside, dailyChallenge, daily);
        yield return Wait.IfFrameIsFull;
        var support = AddSupport(game);
        yield return Wait.IfFrameIsFull;
        AddTournament(game, saved, awards, wonEvents, support);
        yield return Wait.IfFrameIsFull;
        AddRating(game, saved, device, common);
        yield return Wait.IfFrameIsFull;
        Add(new RichFontsController(language.Localization, RichFontsControllerSettings.Load(), new RichFontsControllerSetup(outside.Assets))).Initialize();
        yield return Wait.IfFrameIsFull;
        var (liveOps, eventsGame) = AddEvents(game, saved, common, progress, wonEvents);
        yield return Wait.IfFrameIsFull;
        AddGoals(game, saved, common, progress, language, outside, goalsMode, dailyChallenge, liveOps, eventsGame);
        yield return Wait.IfFrameIsFull;
        AddSessions(game, saved, common, content);
        yield return Wait.IfFrameIsFull;
        AddPictavo(game, common);

        Add(common.AbController);
        // The first session has started by now. It has to be counted before the player's A/B test groups are known.
        QuorAppControllerTws.Instance.GameBuilt.Raise();
        QuorAppControllerTws.Instance.GameBuilt.Then(common.AbController.Initialize);
    }

    private T Add<T>(T service)
    {
        Bind(service);
        return service;
    }
}
