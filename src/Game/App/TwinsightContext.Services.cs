/*
 * Creates the services that the features rest on, one group per method, and returns each group as
 * a private record. Build runs the groups in a fixed order, from storage and device through
 * progress, modes and content to AddGame, which repacks a selection of them for the features.
 * Constructor parameters carry the dependencies between groups; Add additionally registers objects
 * for windows and scenes. Where an object is needed before its partner exists, an event, a
 * callback or a later Init call joins the two. The fields _appState, _deepLinks and _levelProgress
 * keep what OnDestroy has to dispose of.
 */
using Twinsight.Game.Pictavo;

namespace Twinsight.Game;

// Creates the services that the game and its features use.
public sealed partial class TwinsightContext
{
    /// <summary>Adds the services for saved data, player settings and the remote configuration.</summary>
    private StorageServices AddStorage()
    {
        // Comes first, because the settings, inventory, counters, version, sessions and
        // configuration below are all built on this one store.
        var data = Add(new DevicePrefsService());
        Add(settings.Gameplay);
        var gameplaySettings = Add(new GameplaySettingsProvider(settings.Gameplay, data));
        var json = Add(new RuntimeJsonProvider());
        var remoteConfig = Add(new QuorConfig());
        // Needs the JSON provider from the line above, and has to be done before the configuration
        // controller receives remoteConfig.
        remoteConfig.Initialize(json, false);
        var inventory = Add(new MerchantInventory(settings.Products, data));
        var eventsCounter = Add(new EventsCounter(data));
        var appVersion = Add(new AppVersionHelper(data, eventsCounter));
        // Initialised here so that the configuration controller and the settings manager receive a
        // version helper that is ready.
        appVersion.Initialize();
        // Goes only to the configuration controller below and isn't part of the returned record;
        // later code has to get it from the container.
        var appSessions = Add(new AppSessionsHelper(data));
        var paintpair = Add(new PaintpairHelper(eventsCounter, data));
        var mainMenu = Add(new MainMenuHelper(paintpair));
        var config = Add(new ConfigControllerTws(data, remoteConfig, inventory, appVersion, appSessions, settings.Preload, paintpair));
        var settingsManager = Add(new SettingsManager(settings.PlayerDefaults, data, appVersion));
        return new StorageServices(data, gameplaySettings, json, remoteConfig, inventory, eventsCounter, appVersion, paintpair, mainMenu, config,
            settingsManager);
    }

    /// <summary>
    /// Takes the storage group, because the utilities, ads, data provider and vibration depend on
    /// the player's settings, the counters and the JSON provider. Each service is initialised
    /// before the next one is built on it.
    /// </summary>
    private DeviceServices AddDevice(StorageServices saved)
    {
        var nativeUtils = Add(new QuorUtils());
        nativeUtils.Initialize(false);
        var utils = Add(new QuorvaneUtils(nativeUtils, saved.SettingsManager));
        utils.Initialize();
        // Kept in a field and not returned, since no later step takes it but OnDestroy must
        // dispose of it.
        _appState = Add(new AppStateHelper(utils));
        _appState.Initialize();
        var ads = Add(new AdvertiseManager(settings.Ads, saved.EventsCounter));
        ads.Initialize();
        var dates = Add(new DateHelper());
        dates.Initialize();
        Add(new BinarySerializer());
        var dataProvider = Add(new DevicePrefsDataProvider(saved.Json));
        Add(new VibrationController(saved.SettingsManager)).Initialize();
        return new DeviceServices(nativeUtils, utils, ads, dates, dataProvider);
    }

    /// <summary>Adds the built-in settings, and the services that almost all others need.</summary>
    private CommonServices AddCommon(StorageServices saved, DeviceServices device)
    {
        // Created without the A/B controller, which it gets later through the callback below. That
        // breaks the circle between the two.
        var switches = Add(new GameSwitches(saved.Config, device.Ads, saved.Paintpair));
        // Not registered here, although many services take it as a parameter. Build adds it to the
        // container after the last feature and then initialises it through GameBuilt, so that the
        // features have attached their handlers to it before the tests start.
        var tests = new AbControllerTws(abController =>
        {
            // Done before the splash scene is requested, so that the switches already have the
            // controller when that scene loads.
            switches.Set(abController);
            // Request the splash scene first, so that scenes requested by other handlers come after it.
            App.Current.Scenes.Load((int)Scenes.Splash);
        });

        // These settings arrive complete in GameSettings and are only made available to windows
        // and scenes. The gameplay settings were already added in AddStorage.
        Add(settings.Alerts);
        Add(settings.Links);
        Add(settings.Purchases);
        Add(settings.PlayerDefaults);
        Add(settings.Generator);
        Add(settings.Cameras);
        Add(settings.Tutorial);
        var groups = Add(new AbTestsHelper(tests, saved.AppVersion));
        var trash = Add(new Trash());
        var levelsContent = Add(new LevelsContent(settings.Tutorial, tests, saved.GameplaySettings, saved.EventsCounter));
        var analytics = Add(new TwinsightAnalytics(saved.EventsCounter, saved.SettingsManager, levelsContent, saved.Data, saved.Inventory));
        Add(new PictavoAnalytics(analytics, saved.EventsCounter));
        var gameEvents = Add(new GameEventSystem());
        // Only registers the existing instance; InitContainer called its Initialize before the
        // player was asked for consent.
        Add(LumenMainThreadDispatcher.Instance);
        var offers = Add(settings.Rewards);
        _deepLinks = Add(new DeepLinkManager());
        _deepLinks.Initialize();
        var deviceType = Add(new DeviceTypeProvider());
        var zentHelper = Add(AddPersistent(new ZentHelper()));
        // Lets the dates advance with the updates of a component that survives scene changes.
        // StartContent attaches the download queue to the same event.
        zentHelper.UpdateEvent += device.Dates.Tick;
        Add(AddPersistent(new TwinsightThemeManager())).Init(saved.SettingsManager, device.Utils);
        var paths = Add(new UidResolver(tests, saved.AppVersion));
        return new CommonServices(tests, groups, trash, levelsContent, analytics, gameEvents, offers, _deepLinks, deviceType, zentHelper, paths);
    }

    /// <summary>Adds the saved progress in levels, and the selection of the differences that a level shows.</summary>
    private (LevelProgressProvider Begun, DefaultShowImages Shown) AddLevelProgress(StorageServices saved, CommonServices common)
    {
        var storage = Add(new StorageService(saved.Json));
        // Kept in a field for OnDestroy, and also returned for the preloader and the game modes.
        _levelProgress = Add(new LevelProgressProvider(storage, common.AbController, settings.Tutorial, saved.EventsCounter));
        _levelProgress.Initialize();
        // Takes the progress provider only after Initialize, so the selection of differences
        // starts from a provider that is ready.
        return (_levelProgress, Add(new DefaultShowImages(settings.Tutorial, _levelProgress)));
    }

    /// <summary>Adds the progress managers, which know the next level of each game mode.</summary>
    private ProgressServices AddProgress(StorageServices saved, DeviceServices device, CommonServices common)
    {
        var (data, eventsCounter) = (saved.Data, saved.EventsCounter);
        var dailyContent = Add(new DailyContent());
        // One instance is shared by the ladder, tutorial, daily challenge, difficulty selector and
        // live events, so they all consult the same record of completed levels. It isn't
        // registered and can't be looked up by class.
        var completed = new LevelsProgressManager(data, saved.AppVersion);
        var ladder = new DefaultProgressManager(eventsCounter, common.AbController, completed, saved.Paintpair);
        var tutorial = new TutorialProgressManager(settings.Tutorial, eventsCounter, completed);
        var daily = Add(new DailyProgressManager(dailyContent, data, completed));
        Add(ladder);
        // Combines the ordinary ladder and the difficulty selector, so later steps pass both
        // around as one object. The selector is registered on its own as well.
        var ladders = Add(new Ladders(ladder, Add(new DifficultySelectorProgressManager(data, eventsCounter, completed))));
        var random = Add(new RandomProgressManager(data, common.Levels, settings.Tutorial, eventsCounter));
        var events = Add(new LiveOpsProgressManager(completed));
        Add(tutorial);
        var goals = Add(new TodaysGoalsProgressManager(data));
        var premiumProgress = Add(new PremiumProgressManager(common.Levels, data));
        // Gets the ordinary ladder itself, not the combined Ladders object.
        var replay = Add(new ReplayProgressManager(ladder));
        var pictavo = Add(new PictavoProgressManager(device.DataProvider, common.Levels, saved.Paintpair));
        return new ProgressServices(dailyContent, ladders, tutorial, daily, random, events, goals, premiumProgress, replay, pictavo);
    }

    /// <summary>
    /// Returns just the two strategies that later steps take: the ladder goes to AddGame and the
    /// goals mode to AddGoals. The other registered modes are reached through the container.
    /// </summary>
    private (DefaultGameModeStrategy Ladder, TodaysGoalsGameModeStrategy Goals) AddModes(
        StorageServices saved, DeviceServices device, CommonServices common, ProgressServices progress, DefaultShowImages shown)
    {
        // What all the strategies below have in common, bundled so that each constructor adds only
        // its own progress manager and few extras.
        var modeServices = new ModeServices(saved.EventsCounter, shown, settings.Gameplay, device.Ads, saved.Paintpair);
        Add(new TutorialGameModeStrategy(modeServices, progress.Tutorial, common.Groups));
        var ladder = Add(new DefaultGameModeStrategy(modeServices, progress.Ladders, common.AbController));
        Add(new RandomGameModeStrategy(modeServices, progress.Random));
        Add(new DailyChallengeGameModeStrategy(modeServices, progress.Daily));
        Add(new LiveOpsGameModeStrategy(modeServices, progress.Events));
        var goals = Add(new TodaysGoalsGameModeStrategy(modeServices, progress.Goals));
        Add(new PremiumGameModeStrategy(modeServices, progress.Premium));
        Add(new ReplayGameModeStrategy(modeServices, progress.Replay));
        // Constructed without being registered or kept, unlike the strategies above, so the
        // container can't supply it.
        _ = new PictavoGameMode();
        return (ladder, goals);
    }

    /// <summary>Adds the services that download catalogues and levels.</summary>
    private ContentServices AddContent(
        StorageServices saved, DeviceServices device, CommonServices common, ProgressServices progress, LevelProgressProvider levelProgress)
    {
        var (data, analytics, paths, paintpair) = (saved.Data, common.Analytics, common.Paths, saved.Paintpair);
        var pictavoEvents = Add(new PictavoEventSystem());
        // Each of the next objects is built on earlier ones: web requests and the file saver feed
        // the loader, the loader feeds the queue, and the queue feeds the level downloads. They
        // stay unregistered until StartContent, which first initialises the preloader and the
        // catalogues.
        var downloads = new Providers.LumenWebRequestProvider();
        var fileSaver = new FileSaverManager(paths);
        var loader = new FileLoaderManager(downloads, fileSaver);
        var downloadQueue = new PriorityLoadManager(fileSaver, paths, loader);
        var levelDownloads = new DownloadLevelController(data, downloadQueue, fileSaver, analytics);
        var preloader = new PreloadController(settings.Preload, levelDownloads, common.GameEvents, progress.Ladders, fileSaver, progress.Premium,
            progress.Pictavo, paintpair, levelProgress);
        // Tells the preloader about completed picture levels. It needs only the level's own data,
        // so the event's second argument is ignored.
        pictavoEvents.CompleteLevelEvent += (level, _) => preloader.OnCompleteArtLevel(level.TwsLevelData);
        var packages = Add(new QvrResourceManager());
        var catalogue = Add(new QvrContentDownloader(downloadQueue, data, analytics, paths, packages));
        // The JSON downloaders are only registered, whereas the catalogue, preview, premium and
        // art downloaders are also handed to the DownloadContentController below.
        Add(new JsonContentDownloader(downloadQueue, data, analytics, paths, packages));
        var previews = Add(new QvrPreviewPacksInfoDownloader(downloadQueue, data, analytics, paths, packages));
        var premium = Add(new QvrPremiumContentDownloader(downloadQueue, data, analytics, paths, packages));
        Add(new JsonPreviewPacksInfoDownloader(downloadQueue, data, analytics, paths, packages));
        Add(new JsonPremiumContentDownloader(downloadQueue, data, analytics, paths, packages));
        // Unlike the other downloaders it isn't added here; it travels in the returned record and
        // StartContent registers it.
        var art = new QvrPaintpairContentDownloader(downloadQueue, data, analytics, paths, packages);
        var catalogues = Add(new DownloadContentController(settings.PlayerDefaults, progress.Ladders, preloader, analytics, device.Utils,
            common.AbController, common.Levels, catalogue, previews, saved.AppVersion, premium, art, paintpair));
        return new ContentServices(downloads, fileSaver, loader, downloadQueue, levelDownloads, preloader, packages, art, catalogues);
    }

    /// <summary>
    /// Second half of the content setup: initialises what AddContent built, then registers it. It
    /// returns nothing, because later steps use the ContentServices record they already have.
    /// </summary>
    private void StartContent(StorageServices saved, DeviceServices device, CommonServices common, ProgressServices progress, ContentServices content)
    {
        // Goes before the catalogues, whose controller was built with this preloader.
        content.Preloader.Initialize();
        content.Catalogues.Initialize();
        Add(content.WebRequestProvider);
        Add(content.FileSaver);
        Add(content.FileLoader);
        Add(content.DownloadQueue);
        Add(content.LevelDownloads);
        Add(new LevelReader(content.LevelDownloads, common.Paths));
        Add(content.Preloader);
        var previewLoader = Add(new PreviewPackLoader(content.FileSaver, content.DownloadQueue));
        // Takes the main ladder only, not the difficulty selector. It is initialised before
        // PreviewPackPreloader receives it.
        var levelPreviews = Add(new PreviewPackManager(previewLoader, common.Levels, device.Utils, progress.Ladders.Main, progress.Premium, content.Packages,
            common.Paths, common.Analytics, saved.Paintpair, content.Catalogues));
        levelPreviews.Initialize();
        Add(new PreviewPackPreloader(previewLoader, levelPreviews, content.Preloader));
        Add(content.ArtCatalogue);
        // Attached last, so that no tick reaches the queue through this event before the
        // preloader, catalogues and previews are initialised.
        common.ZentHelper.UpdateEvent += content.DownloadQueue.Tick;
    }

    /// <summary>Adds themes and languages.</summary>
    private LanguageServices AddLanguage(DeviceServices device, CommonServices common)
    {
        // The colours and themes were created with the context and set up in InitContainer,
        // because the consent dialog needs them. Here they are only registered, and creating new
        // ones would separate the dialog's theme from the game's.
        Add(_colours);
        Add(_themes);
        // The order matters down to the helper: the detector is an input of the text provider, and
        // the controller, listener and helper are each built on a predecessor that has been
        // initialised.
        var files = new LocalizationTextFileProvider(Add(new LanguageDetector(device.NativeUtils)), LocalizationRichFiles.Load(), CultureInfoConfig.Load());
        files.Initialize();
        var texts = Add(new LocalizationController(files));
        texts.Initialize();
        var listener = Add(new LocalizationListener(texts));
        listener.Initialize();
        var helper = Add(new LocalizationHelper(texts));
        // ZentHelper has existed since AddCommon, when there were no texts yet, so it gets them
        // here. AddRating hands it to the TimerManager later.
        common.ZentHelper.Init(texts);
        return new LanguageServices(texts, listener, helper);
    }

    /// <summary>Adds services that are used outside of levels, such as notifications and coin rewards.</summary>
    private OutsideLevelServices AddOutsideLevelServices(
        StorageServices saved, DeviceServices device, CommonServices common, ProgressServices progress, LanguageServices language)
    {
        var utils = device.Utils;
        Add(new PrivacyNotificationManager(utils.AppController.EPrivacy, settings.PrivacyNotice));
        var provider = new LocalNotificationAndroidProvider(utils);
        provider.Initialize();
        // Registered under the interface alone, so code that asks for the Android class won't find
        // it. The manager below gets the initialised provider directly.
        Bind<ILocalNotificationProvider>(provider);
        Add(settings.Notifications);
        var notifications = Add(new LocalNotificationManager(settings.Notifications, provider, language.Helper, saved.Data, utils));
        var wonCoins = Add(new WonCoins(saved.Data, saved.Inventory, common.Analytics));
        var coinProgress = Add(new WinProgressController(saved.Data, saved.GameplaySettings, wonCoins));
        // Sets the same asset server address statically that ResourcesProvider receives below;
        // both have to agree.
        QgasExtensions.UpdateLink(settings.AssetServer);
        // Not registered, but returned, because AddGoals passes it on to Today's Goals.
        var requestHeaders = new DefaultRequestsHeadersProvider(utils.AppController, language.Listener);
        var assets = Add(new ResourcesProvider(settings.AssetServer, saved.Json, requestHeaders));
        Add(new ENetwork(concurrentRequestsAvailable: 7));
        return new OutsideLevelServices(notifications, coinProgress, requestHeaders, assets);
    }

    /// <summary>
    /// Has to come after all the other groups, since it draws on nearly every one. What it returns
    /// is the single bundle from which each feature takes its services.
    /// </summary>
    private FeatureServices AddGame(StorageServices saved, DeviceServices device, CommonServices common, LevelProgressProvider levelProgress,
        DefaultGameModeStrategy ladder, ContentServices content, LanguageServices language, OutsideLevelServices outside)
    {
        // The initializer sets CountWinForCoins before Add registers the controller, so whoever
        // finds it in the container can already count wins towards coins. EarnChips, by contrast,
        // is set only in AddTournament.
        var modes = Add(new GameModeController(ladder, common.Analytics, common.GameEvents, saved.EventsCounter, saved.Data, saved.GameplaySettings, saved.Json,
            levelProgress)
        {
            CountWinForCoins = outside.CoinProgress.CountWin,
        });
        return new FeatureServices(modes, common.GameEvents, levelProgress, saved.EventsCounter, saved.Data, device.DataProvider, saved.Json, common.Analytics,
            device.Ads, content.LevelDownloads, content.Preloader, common.AbController, device.Utils, common.DeviceType, language.Listener,
            outside.Notifications);
    }

    /// <summary>
    /// The arguments are matched by position, so a new member has to be added at the same place
    /// here and in AddStorage's return statement.
    /// </summary>
    private sealed record StorageServices(DevicePrefsService Data, GameplaySettingsProvider GameplaySettings, RuntimeJsonProvider Json, QuorConfig RemoteConfig,
        MerchantInventory Inventory, EventsCounter EventsCounter, AppVersionHelper AppVersion, PaintpairHelper Paintpair, MainMenuHelper MainMenu,
        ConfigControllerTws Config, SettingsManager SettingsManager);

    /// <summary>
    /// Leaves out the app state, serializer and vibration services, which later steps don't take as
    /// parameters.
    /// </summary>
    private sealed record DeviceServices(QuorUtils NativeUtils, QuorvaneUtils Utils, AdvertiseManager Ads, DateHelper Dates,
        DevicePrefsDataProvider DataProvider);

    private sealed record CommonServices(AbControllerTws AbController, AbTestsHelper Groups, Trash Trash, LevelsContent Levels, TwinsightAnalytics Analytics,
        GameEventSystem GameEvents, RewardedManagerSettings RewardSettings, DeepLinkManager DeepLinks, DeviceTypeProvider DeviceType, ZentHelper ZentHelper,
        UidResolver Paths);

    /// <summary>
    /// Ladders stands for two managers at once, and the shared LevelsProgressManager is missing
    /// because only the managers themselves use it.
    /// </summary>
    private sealed record ProgressServices(DailyContent DailyContent, Ladders Ladders, TutorialProgressManager Tutorial,
        DailyProgressManager Daily, RandomProgressManager Random, LiveOpsProgressManager Events,
        TodaysGoalsProgressManager Goals, PremiumProgressManager Premium, ReplayProgressManager Replay, PictavoProgressManager Pictavo);

    /// <summary>
    /// Carries the objects from AddContent to StartContent. WebRequestProvider, FileLoader and
    /// ArtCatalogue are included just so that StartContent can register them.
    /// </summary>
    private sealed record ContentServices(Providers.LumenWebRequestProvider WebRequestProvider, FileSaverManager FileSaver, FileLoaderManager FileLoader,
        PriorityLoadManager DownloadQueue, DownloadLevelController LevelDownloads, PreloadController Preloader, QvrResourceManager Packages,
        QvrPaintpairContentDownloader ArtCatalogue, DownloadContentController Catalogues);

    /// <summary>
    /// The listener goes into request headers and the features, the helper into notifications, and
    /// the localization itself into Today's Goals and the fonts.
    /// </summary>
    private sealed record LanguageServices(LocalizationController Localization, LocalizationListener Listener, LocalizationHelper Helper);

    private sealed record OutsideLevelServices(
        LocalNotificationManager Notifications, WinProgressController CoinProgress, DefaultRequestsHeadersProvider RequestHeaders, ResourcesProvider Assets);
}
