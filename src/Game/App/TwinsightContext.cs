using Twinsight.Awards;
using Twinsight.DailyChallenge;
using Twinsight.Game.Pictavo;
using Twinsight.LiveOps;
using Twinsight.TodaysGoals;

namespace Twinsight.Game;

/// <summary>What the game consists of, and in which order it comes to life. Nothing of it exists before the player has agreed.</summary>
/// <remarks>
/// Every service is a local variable, so that one that is used before it was built does not compile. <see cref="Add"/> lets
/// others find it under its own class.
/// </remarks>
public sealed class TwinsightContext(GameSettings settings) : ProjectContext
{
    // Over what covers a scene that ends.
    private const int LoadingOrder = 600;

    // The player is asked for consent in the game's colours, before anything else of the game exists.
    private readonly ThemesCatalog _colours = ThemeFiles.Load();
    private readonly ThemeManager _themes = new();

    private DeepLinkManager? _deepLinks;
    private AppStateHelper? _appState;
    private LevelProgressProvider? _levelProgress;

    /// <summary>Starts the game in the running app: it asks for the player's consent, and then shows the splash.</summary>
    public static void Start(GameSettings settings)
    {
        GameScenes.Register();
        Lasting(new QuorCrashlytics());
        Lasting(new TwinsightContext(settings));
        App.Current.Scenes.Load((int)Scenes.Gdpr);
    }

    protected override void InitContainer()
    {
        App.Current.Clock.FrameRateCap = 60;
        _themes.Init(new DevicePrefsDataProvider(new RuntimeJsonProvider()), _colours);
        ThemeManager.ThemeStatic = App.Current.Device.OnlyDark ?? DevicePrefsExtensions.GetBool(SettingsManager.DarkThemeKey, settings.Player.DarkTheme)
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

    /// <summary>Makes a component that survives scene changes, on a node of its own.</summary>
    private static T Lasting<T>(T component) where T : Component => new Node(typeof(T).Name, App.Current.Scenes.Lasting.Root).Add(component);

    private void OnConsentAccepted(bool accepted)
    {
        if (!accepted) return;
        QuorAppControllerTws.Instance.ConsentAccepted -= OnConsentAccepted;
        Install(Build());
    }

    private IEnumerator<Wait> Build()
    {
        // What is saved, and what the game's servers say about it.
        var data = Add(new DevicePrefsService());
        Add(settings.Gameplay);
        var gameplay = Add(new GameplaySettingsProvider(settings.Gameplay, data));
        var json = Add(new RuntimeJsonProvider());
        var remoteConfig = Add(new QuorConfig());
        remoteConfig.Initialize(json, false);
        var inventory = Add(new MerchantInventory(settings.Products, data));
        var counter = Add(new EventsCounter(data));
        var appVersion = Add(new AppVersionHelper(data, counter));
        appVersion.Initialize();
        var appSessions = Add(new AppSessionsHelper(data));
        var paintpair = Add(new PaintpairHelper(counter, data, gameplay));
        var mainMenu = Add(new MainMenuHelper(paintpair));
        var config = Add(new ConfigControllerTws(data, remoteConfig, inventory, appVersion, appSessions, settings.Preload, settings.Gameplay, paintpair));
        var playerSettings = Add(new SettingsManager(settings.Player, data, appVersion));

        yield return Wait.Room;
        // The device.
        var device = Add(new QuorUtils());
        device.Initialize(false);
        var utils = Add(new QuorvaneUtils(device, playerSettings));
        utils.Initialize();
        _appState = Add(new AppStateHelper(utils));
        _appState.Initialize();
        var ads = Add(new AdvertiseManager(settings.Ads, data, counter));
        ads.Initialize();
        var dates = Add(new DateHelper());
        dates.Initialize();
        Add(new BinarySerializer());
        var records = Add(new DevicePrefsDataProvider(json));
        Add(new VibrationController(playerSettings)).Initialize();

        yield return Wait.Room;
        var switches = new GameSwitches(config, gameplay, ads, data, paintpair);
        var ab = new AbControllerTws(groups =>
        {
            switches.Set(groups);
            // Whoever else wants a scene comes after it.
            App.Current.Scenes.Load((int)Scenes.Splash);
        });

        Add(settings.Alerts);
        Add(settings.Links);
        Add(settings.Purchases);
        Add(settings.Player);
        Add(settings.Generator);
        Add(settings.Cameras);
        Add(settings.Tutorial);
        var abTests = Add(new AbTestsHelper(ab, appVersion));
        var trash = Add(new Trash());
        var levels = Add(new LevelsContent(settings.Tutorial, ab, gameplay, counter));
        var analytics = Add(new TwinsightAnalytics(counter, playerSettings, levels, data, inventory, gameplay));
        Add(new PictavoAnalytics(analytics, counter));
        var bus = Add(new GameEventSystem());
        Add(LumenMainThreadDispatcher.Instance);
        var offers = Add(settings.Rewards.With(CoinsWay.Put));
        _deepLinks = Add(new DeepLinkManager());
        _deepLinks.Initialize();
        var deviceType = Add(new DeviceTypeProvider());
        var heartbeat = Add(Lasting(new ZentHelper()));
        heartbeat.UpdateEvent += dates.Tick;
        Add(Lasting(new TwinsightThemeManager())).Init(playerSettings, utils);
        var uids = Add(new UidResolver(data, ab, appVersion));

        yield return Wait.Room;
        // What the player has found in levels that are not finished, and which differences a level shows.
        var storage = Add(new StorageService(json));
        _levelProgress = Add(new LevelProgressProvider(storage, gameplay, ab, settings.Tutorial, counter));
        _levelProgress.Initialize();
        var showImages = Add(new DefaultShowImages(settings.Tutorial, _levelProgress));

        yield return Wait.Room;
        // Which level comes next, in each way to play.
        var dailyContent = Add(new DailyContent());
        var completed = new LevelsProgressManager(data, appVersion);
        var defaultProgress = new DefaultProgressManager(counter, ab, completed, paintpair);
        var tutorialProgress = new TutorialProgressManager(settings.Tutorial, counter, completed);
        var dailyProgress = Add(new DailyProgressManager(dailyContent, data, completed));
        Add(defaultProgress);
        var difficultyProgress = Add(new DifficultySelectorProgressManager(data, counter, completed));
        var randomProgress = Add(new RandomProgressManager(data, levels, settings.Tutorial, counter));
        var liveOpsProgress = Add(new LiveOpsProgressManager(completed));
        Add(tutorialProgress);
        var goalsProgress = Add(new TodaysGoalsProgressManager(data));
        var premiumProgress = Add(new PremiumProgressManager(levels, data));
        var replayProgress = Add(new ReplayProgressManager(defaultProgress));
        var pictavoProgress = Add(new PictavoProgressManager(records, levels, paintpair));

        yield return Wait.Room;
        var modeServices = new ModeServices(counter, showImages, settings.Gameplay, ads, data, paintpair);
        Add(new TutorialGameModeStrategy(modeServices, tutorialProgress, abTests));
        var ladder = Add(new DefaultGameModeStrategy(modeServices, defaultProgress, difficultyProgress, ab));
        ladder.Initialize();
        Add(new RandomGameModeStrategy(modeServices, randomProgress));
        Add(new DailyChallengeGameModeStrategy(modeServices, dailyProgress));
        Add(new LiveOpsGameModeStrategy(modeServices, liveOpsProgress));
        var goalsMode = Add(new TodaysGoalsGameModeStrategy(modeServices, goalsProgress));
        Add(new PremiumGameModeStrategy(modeServices, premiumProgress));
        Add(new ReplayGameModeStrategy(modeServices, replayProgress));
        _ = new PictavoGameMode();

        yield return Wait.Room;
        // Catalogues and levels from the content servers.
        var pictavoEvents = Add(new PictavoEventSystem());
        var downloads = new Providers.LumenWebRequestProvider();
        var fileSaver = new FileSaverManager(uids);
        var fileLoader = new FileLoaderManager(downloads, fileSaver);
        var queue = new PriorityLoadManager(fileSaver, uids, fileLoader);
        var levelDownloads = new DownloadLevelController(data, queue, fileSaver, analytics);
        var preload = new PreloadController(settings.Preload, levelDownloads, bus, difficultyProgress, defaultProgress, fileSaver, premiumProgress,
            pictavoProgress, paintpair, _levelProgress);
        pictavoEvents.CompleteLevelEvent += (level, _) => preload.OnCompleteArtLevel(level.TwsLevelData);
        var packages = Add(new QvrResourceManager());
        var catalogue = Add(new QvrContentDownloader(queue, data, analytics, uids, packages));
        Add(new JsonContentDownloader(queue, data, analytics, uids, packages));
        var previews = Add(new QvrPreviewPacksInfoDownloader(queue, data, analytics, uids, packages));
        var premium = Add(new QvrPremiumContentDownloader(queue, data, analytics, uids, packages));
        Add(new JsonPreviewPacksInfoDownloader(queue, data, analytics, uids, packages));
        Add(new JsonPremiumContentDownloader(queue, data, analytics, uids, packages));
        var art = new QvrPaintpairContentDownloader(queue, data, analytics, uids, packages);
        var catalogues = Add(new DownloadContentController(settings.Player, difficultyProgress, defaultProgress, preload, analytics, utils, ab, levels,
            catalogue, previews, appVersion, premium, art, gameplay, paintpair));
        yield return Wait.Room;
        preload.Initialize();
        catalogues.Initialize();
        Add(downloads);
        Add(fileSaver);
        Add(fileLoader);
        Add(queue);
        Add(levelDownloads);
        var reader = Add(new LevelReader(levelDownloads, uids));
        Add(preload);
        var previewLoader = Add(new PreviewPackLoader(fileSaver, queue));
        var levelPreviews = Add(new PreviewPackManager(previewLoader, levels, utils, defaultProgress, premiumProgress, packages, uids, analytics, paintpair,
            catalogues));
        levelPreviews.Initialize();
        Add(new PreviewPackPreloader(previewLoader, levelPreviews, preload));
        Add(art);
        heartbeat.UpdateEvent += queue.Tick;

        yield return Wait.Room;
        // Colours and languages.
        Add(_colours);
        Add(_themes);
        var texts = new LocalizationTextFileProvider(Add(new LanguageDetector(device)), LocalizationRichFiles.Load(), CultureInfoConfig.Load());
        texts.Initialize();
        var localization = Add(new LocalizationController(texts));
        localization.Initialize();
        var language = Add(new LocalizationListener(localization));
        language.Initialize();
        var localizationHelper = Add(new LocalizationHelper(localization));
        heartbeat.Init(localization);

        yield return Wait.Room;
        // What reaches the player outside of a level.
        Add(new PrivacyNotificationManager(utils.AppController.EPrivacy, settings.PrivacyNotice));
        var notices = new LocalNotificationAndroidProvider(utils);
        notices.Initialize();
        Bind<ILocalNotificationProvider>(notices);
        Add(settings.Notifications);
        var notifications = Add(new LocalNotificationManager(settings.Notifications, notices, localizationHelper, data, utils));
        var wonCoins = Add(new WonCoins(data, inventory, analytics));
        wonCoins.Initialize();
        var wayToCoins = Add(new WinProgressController(data, gameplay, wonCoins, premiumProgress));
        QgasExtensions.UpdateLink(settings.AssetServer);
        var describedDevice = new DefaultRequestsHeadersProvider(utils.AppController, language);
        var assets = Add(new ResourcesProvider(settings.AssetServer, json, describedDevice, 4));

        yield return Wait.Room;
        var modes = Add(new GameModeController(ladder, analytics, bus, counter, data, gameplay, json, _levelProgress) { CountForCoins = wayToCoins.CountWin });
        var game = new FeatureServices(modes, bus, _levelProgress, counter, data, records, json, analytics, ads, levelDownloads, preload, ab, utils, deviceType,
            language, notifications);

        yield return Wait.Room;
        // The daily challenge.
        Add(new DailyChallengeHelper(bus, data, analytics));
        _ = new DailyChallengeNotificationController(notifications, localizationHelper);
        new DailyJsonDownloadController(queue, dailyContent, dailyProgress).Initialize();
        var daily = Add(new DailyChallengeAppStateSender(game, dailyProgress, mainMenu, reader));
        // The servers are there now, and today's first level is ready when the menu invites to it.
        catalogues.AllLoaded.Then(daily.Preload);
        yield return Wait.Room;
        var calendar = Add(Lasting(new DailyChallengeController(settings.Daily, records, daily, deviceType, language)));
        dailyProgress.DoneOf = calendar.Data.GetProgressForDay;
        calendar.WindowsManager.OpenWindow += window => utils.SetCurrentScreen(window.ScreenId);
        Bind<IMenuDailyChallenge>(new DailyChallengeWrapper(calendar, daily, analytics));
        yield return Wait.Room;
        // The trophy cabinet, which all features fill.
        var wonEvents = Add(new AwardsAdapterEvents(records, json));
        var awards = Add(new AwardsManager());
        awards.Init(new AwardsManagerSetup(records, json, utils.AppController, device, new AwardsAdapterChallenges(calendar, daily, playerSettings), wonEvents,
            new QgasSprites(assets)), settings.Awards);
        Bind<IMenuAwards>(new AwardsWrapper(awards));

        yield return Wait.Room;
        var support = new QuorZendeskTws(ab);
        support.Initialize();
        Add(support);
        Add(new ZendeskHelper(support, utils));

        yield return Wait.Room;
        // The tournament. It begins when the A/B tests have started.
        var tournament = Add(new SlotsWrapper(game, settings.Slots, remoteConfig, awards, wonEvents, support));
        tournament.Initialize();
        modes.EarnChips = tournament.TryAddChips;
        Bind<IMenuTournament>(tournament);
        Bind<IWinTournament>(tournament);

        yield return Wait.Room;
        var rateUs = Add(new RateUsProjectController(settings.RateUs, remoteConfig, records, language, device));
        rateUs.Initialize();
        ServerSettings.Init(settings.Servers);
        Add(new TimerManager(heartbeat));
        yield return Wait.Room;
        Add(new RichFontsController(localization, RichFontsControllerSettings.Load(), new RichFontsControllerSetup(assets))).Initialize();
        yield return Wait.Room;
        var events = Add(Lasting(new LiveOpsController()));
        var eventsUi = Add(new LiveOpsUiAdapter(events, mainMenu, utils));
        var eventsGame = Add(new LiveOpsAppStateSender(game, events, eventsUi, liveOpsProgress, tutorialProgress, paintpair));
        eventsGame.Initialize();
        var eventsStart = Add(new LiveOpsWrapper(game, events, eventsUi, eventsGame, wonEvents, inventory, _deepLinks));
        Bind<ILevelEvent>(eventsStart);
        Bind<IMenuEvents>(new LiveOpsMenu(events, eventsGame));
        ab.AllTestsStarted.Then(eventsStart.Initialize);
        yield return Wait.Room;
        Add(new ComboHelper(gameplay, () => modes.ObjToFind, ab, data, counter, _levelProgress)).Initialize();
        Add(new ComboWinProgressbarController(counter));
        var goalsGame = Add(new TodaysGoalsAppStateSender(game, goalsProgress, goalsMode, gameplay));
        var reachable = new TodaysGoalsChecker(levels, counter, calendar.Data.GetAvailableLevels,
            () => eventsGame.GetHoursToEventFinishDate >= TodaysGoalsChecker.HoursOfEvent ? eventsGame.GetAvailableLevelsCount : 0);
        var goals = new TodaysGoalsWrapper(gameplay, ab, levels, preload, () => events.IsSettled, new TodaysGoalsInitializationData(
            settings.TodaysGoals, records, goalsGame, new TodaysGoalsReminder(notifications), json, reachable, localization,
            describedDevice, () => remoteConfig.GetConfigValue("tdg_silent", settings.TodaysGoals.IsSilentMode), () => ab.ActualGroups));
        goals.Initialize();
        Bind<IMenuGoals>(goals);
        Bind<IMenuWays>(new WaysInvitation(pictavoProgress, uids));
        Bind<IWinGoals>(goals);
        yield return Wait.Room;
        _ = new SoundsManager();
        UnsavedNotice.Initialize();
        Add(new MainMenuSceneHelper(utils, ads, trash));
        Add(new GlobalManager(data, counter, bus, analytics, utils, catalogues, records)).Initialize();
        var rewards = Add(new TwinsightRewardedManager(ads, offers, remoteConfig, gameplay));
        Add(new GameScreenBackgroundTimeTracker(utils, data, ads, rewards, modes));

        yield return Wait.Room;
        // The game of picture pieces. Its loading window lies over all scenes.
        var loadingWindows = WindowsManager.Create("Loading windows", Node, order: LoadingOrder);
        loadingWindows.Initialize(new UiSceneSettings().Add(LoadingWindowViewController.Build), deviceType, language);
        var loading = Add(new LoadingWindow(loadingWindows));
        var pieces = Add(new MainModel());
        Add(new GamePlayController(loading, pieces, trash));
        Add(new ENetwork(7));
        Add(new PlayerData());

        Add(ab);
        // The first session has begun meanwhile, and is counted before the player's groups are known.
        QuorAppControllerTws.Instance.GameBuilt.Come();
        QuorAppControllerTws.Instance.GameBuilt.Then(ab.Initialize);
    }

    private T Add<T>(T service)
    {
        Bind(service);
        return service;
    }
}
