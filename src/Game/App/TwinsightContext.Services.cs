using Twinsight.Game.Pictavo;

namespace Twinsight.Game;

// Creates the services that the game and its features use.
public sealed partial class TwinsightContext
{
    /// <summary>Adds the services for saved data, player settings and the remote configuration.</summary>
    private StorageServices AddStorage()
    {
        var data = Add(new DevicePrefsService());
        Add(settings.Gameplay);
        var gameplaySettings = Add(new GameplaySettingsProvider(settings.Gameplay, data));
        var json = Add(new RuntimeJsonProvider());
        var remote = Add(new QuorConfig());
        remote.Initialize(json, false);
        var inventory = Add(new MerchantInventory(settings.Products, data));
        var eventsCounter = Add(new EventsCounter(data));
        var appVersion = Add(new AppVersionHelper(data, eventsCounter));
        appVersion.Initialize();
        var appSessions = Add(new AppSessionsHelper(data));
        var paintpair = Add(new PaintpairHelper(eventsCounter, data));
        var mainMenu = Add(new MainMenuHelper(paintpair));
        var config = Add(new ConfigControllerTws(data, remote, inventory, appVersion, appSessions, settings.Preload, paintpair));
        var settingsManager = Add(new SettingsManager(settings.Player, data, appVersion));
        return new StorageServices(data, gameplaySettings, json, remote, inventory, eventsCounter, appVersion, paintpair, mainMenu, config, settingsManager);
    }

    private DeviceServices AddDevice(StorageServices saved)
    {
        var native = Add(new QuorUtils());
        native.Initialize(false);
        var utils = Add(new QuorvaneUtils(native, saved.Player));
        utils.Initialize();
        _appState = Add(new AppStateHelper(utils));
        _appState.Initialize();
        var ads = Add(new AdvertiseManager(settings.Ads, saved.Counter));
        ads.Initialize();
        var dates = Add(new DateHelper());
        dates.Initialize();
        Add(new BinarySerializer());
        var records = Add(new DevicePrefsDataProvider(saved.Json));
        Add(new VibrationController(saved.Player)).Initialize();
        return new DeviceServices(native, utils, ads, dates, records);
    }

    /// <summary>Adds the built-in settings, and the services that almost all others need.</summary>
    private CommonServices AddCommon(StorageServices saved, DeviceServices device)
    {
        var switches = Add(new GameSwitches(saved.Config, device.Ads, saved.Paintpair));
        var tests = new AbControllerTws(abController =>
        {
            switches.Set(abController);
            // Request the splash scene first, so that scenes requested by other handlers come after it.
            App.Current.Scenes.Load((int)Scenes.Splash);
        });

        Add(settings.Alerts);
        Add(settings.Links);
        Add(settings.Purchases);
        Add(settings.Player);
        Add(settings.Generator);
        Add(settings.Cameras);
        Add(settings.Tutorial);
        var groups = Add(new AbTestsHelper(tests, saved.Version));
        var trash = Add(new Trash());
        var levelsContent = Add(new LevelsContent(settings.Tutorial, tests, saved.Gameplay, saved.Counter));
        var analytics = Add(new TwinsightAnalytics(saved.Counter, saved.Player, levelsContent, saved.Data, saved.Inventory));
        Add(new PictavoAnalytics(analytics, saved.Counter));
        var gameEvents = Add(new GameEventSystem());
        Add(LumenMainThreadDispatcher.Instance);
        var offers = Add(settings.Rewards);
        _deepLinks = Add(new DeepLinkManager());
        _deepLinks.Initialize();
        var deviceType = Add(new DeviceTypeProvider());
        var zentHelper = Add(AddLasting(new ZentHelper()));
        zentHelper.UpdateEvent += device.Dates.Tick;
        Add(AddLasting(new TwinsightThemeManager())).Init(saved.Player, device.Utils);
        var paths = Add(new UidResolver(tests, saved.Version));
        return new CommonServices(tests, groups, trash, levelsContent, analytics, gameEvents, offers, _deepLinks, deviceType, zentHelper, paths);
    }

    /// <summary>Adds the saved progress in levels, and the selection of the differences that a level shows.</summary>
    private (LevelProgressProvider Begun, DefaultShowImages Shown) AddLevelProgress(StorageServices saved, CommonServices common)
    {
        var storage = Add(new StorageService(saved.Json));
        _levelProgress = Add(new LevelProgressProvider(storage, common.Tests, settings.Tutorial, saved.Counter));
        _levelProgress.Initialize();
        return (_levelProgress, Add(new DefaultShowImages(settings.Tutorial, _levelProgress)));
    }

    /// <summary>Adds the progress managers, which know the next level of each game mode.</summary>
    private ProgressServices AddProgress(StorageServices saved, DeviceServices device, CommonServices common)
    {
        var (data, eventsCounter) = (saved.Data, saved.Counter);
        var dailyContent = Add(new DailyContent());
        var completed = new LevelsProgressManager(data, saved.Version);
        var ladder = new DefaultProgressManager(eventsCounter, common.Tests, completed, saved.Paintpair);
        var tutorial = new TutorialProgressManager(settings.Tutorial, eventsCounter, completed);
        var daily = Add(new DailyProgressManager(dailyContent, data, completed));
        Add(ladder);
        var ladders = Add(new Ladders(ladder, Add(new DifficultySelectorProgressManager(data, eventsCounter, completed))));
        var random = Add(new RandomProgressManager(data, common.Levels, settings.Tutorial, eventsCounter));
        var events = Add(new LiveOpsProgressManager(completed));
        Add(tutorial);
        var goals = Add(new TodaysGoalsProgressManager(data));
        var premiumProgress = Add(new PremiumProgressManager(common.Levels, data));
        var replay = Add(new ReplayProgressManager(ladder));
        var pictavo = Add(new PictavoProgressManager(device.Records, common.Levels, saved.Paintpair));
        return new ProgressServices(dailyContent, ladders, tutorial, daily, random, events, goals, premiumProgress, replay, pictavo);
    }

    private (DefaultGameModeStrategy Ladder, TodaysGoalsGameModeStrategy Goals) AddModes(
        StorageServices saved, DeviceServices device, CommonServices common, ProgressServices progress, DefaultShowImages shown)
    {
        var modeServices = new ModeServices(saved.Counter, shown, settings.Gameplay, device.Ads, saved.Paintpair);
        Add(new TutorialGameModeStrategy(modeServices, progress.Tutorial, common.Groups));
        var ladder = Add(new DefaultGameModeStrategy(modeServices, progress.Ladders, common.Tests));
        Add(new RandomGameModeStrategy(modeServices, progress.Random));
        Add(new DailyChallengeGameModeStrategy(modeServices, progress.Daily));
        Add(new LiveOpsGameModeStrategy(modeServices, progress.Events));
        var goals = Add(new TodaysGoalsGameModeStrategy(modeServices, progress.Goals));
        Add(new PremiumGameModeStrategy(modeServices, progress.Premium));
        Add(new ReplayGameModeStrategy(modeServices, progress.Replay));
        _ = new PictavoGameMode();
        return (ladder, goals);
    }

    /// <summary>Adds the services that download catalogues and levels.</summary>
    private ContentServices AddContent(
        StorageServices saved, DeviceServices device, CommonServices common, ProgressServices progress, LevelProgressProvider levelProgress)
    {
        var (data, analytics, paths, paintpair) = (saved.Data, common.Analytics, common.Uids, saved.Paintpair);
        var pictavoEvents = Add(new PictavoEventSystem());
        var downloads = new Providers.LumenWebRequestProvider();
        var fileSaver = new FileSaverManager(paths);
        var loader = new FileLoaderManager(downloads, fileSaver);
        var downloadQueue = new PriorityLoadManager(fileSaver, paths, loader);
        var levelDownloads = new DownloadLevelController(data, downloadQueue, fileSaver, analytics);
        var preloader = new PreloadController(settings.Preload, levelDownloads, common.Bus, progress.Ladders, fileSaver, progress.Premium, progress.Pictavo,
            paintpair, levelProgress);
        pictavoEvents.CompleteLevelEvent += (level, _) => preloader.OnCompleteArtLevel(level.TwsLevelData);
        var packages = Add(new QvrResourceManager());
        var catalogue = Add(new QvrContentDownloader(downloadQueue, data, analytics, paths, packages));
        Add(new JsonContentDownloader(downloadQueue, data, analytics, paths, packages));
        var previews = Add(new QvrPreviewPacksInfoDownloader(downloadQueue, data, analytics, paths, packages));
        var premium = Add(new QvrPremiumContentDownloader(downloadQueue, data, analytics, paths, packages));
        Add(new JsonPreviewPacksInfoDownloader(downloadQueue, data, analytics, paths, packages));
        Add(new JsonPremiumContentDownloader(downloadQueue, data, analytics, paths, packages));
        var art = new QvrPaintpairContentDownloader(downloadQueue, data, analytics, paths, packages);
        var catalogues = Add(new DownloadContentController(settings.Player, progress.Ladders, preloader, analytics, device.Utils,
            common.Tests, common.Levels, catalogue, previews, saved.Version, premium, art, paintpair));
        return new ContentServices(downloads, fileSaver, loader, downloadQueue, levelDownloads, preloader, packages, art, catalogues);
    }

    private void StartContent(StorageServices saved, DeviceServices device, CommonServices common, ProgressServices progress, ContentServices content)
    {
        content.Preload.Initialize();
        content.Catalogues.Initialize();
        Add(content.Downloads);
        Add(content.Files);
        Add(content.Loader);
        Add(content.Queue);
        Add(content.Levels);
        Add(new LevelReader(content.Levels, common.Uids));
        Add(content.Preload);
        var previewLoader = Add(new PreviewPackLoader(content.Files, content.Queue));
        var levelPreviews = Add(new PreviewPackManager(previewLoader, common.Levels, device.Utils, progress.Ladders.Main, progress.Premium, content.Packages,
            common.Uids, common.Analytics, saved.Paintpair, content.Catalogues));
        levelPreviews.Initialize();
        Add(new PreviewPackPreloader(previewLoader, levelPreviews, content.Preload));
        Add(content.Art);
        common.Heartbeat.UpdateEvent += content.Queue.Tick;
    }

    /// <summary>Adds themes and languages.</summary>
    private LanguageServices AddLanguage(DeviceServices device, CommonServices common)
    {
        Add(_colours);
        Add(_themes);
        var files = new LocalizationTextFileProvider(Add(new LanguageDetector(device.Native)), LocalizationRichFiles.Load(), CultureInfoConfig.Load());
        files.Initialize();
        var texts = Add(new LocalizationController(files));
        texts.Initialize();
        var listener = Add(new LocalizationListener(texts));
        listener.Initialize();
        var helper = Add(new LocalizationHelper(texts));
        common.Heartbeat.Init(texts);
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
        Bind<ILocalNotificationProvider>(provider);
        Add(settings.Notifications);
        var notifications = Add(new LocalNotificationManager(settings.Notifications, provider, language.Helper, saved.Data, utils));
        var wonCoins = Add(new WonCoins(saved.Data, saved.Inventory, common.Analytics));
        var wayToCoins = Add(new WinProgressController(saved.Data, saved.Gameplay, wonCoins));
        QgasExtensions.UpdateLink(settings.AssetServer);
        var describedDevice = new DefaultRequestsHeadersProvider(utils.AppController, language.Listener);
        var assets = Add(new ResourcesProvider(settings.AssetServer, saved.Json, describedDevice));
        Add(new ENetwork(concurrentRequestsAvailable: 7));
        return new OutsideLevelServices(notifications, wayToCoins, describedDevice, assets);
    }

    private FeatureServices AddGame(StorageServices saved, DeviceServices device, CommonServices common, LevelProgressProvider levelProgress,
        DefaultGameModeStrategy ladder, ContentServices content, LanguageServices language, OutsideLevelServices outside)
    {
        var modes = Add(new GameModeController(ladder, common.Analytics, common.Bus, saved.Counter, saved.Data, saved.Gameplay, saved.Json, levelProgress)
        {
            CountWinForCoins = outside.WayToCoins.CountWin,
        });
        return new FeatureServices(modes, common.Bus, levelProgress, saved.Counter, saved.Data, device.Records, saved.Json, common.Analytics, device.Ads,
            content.Levels, content.Preload, common.Tests, device.Utils, common.DeviceType, language.Listener, outside.Notices);
    }

    private sealed record StorageServices(DevicePrefsService Data, GameplaySettingsProvider Gameplay, RuntimeJsonProvider Json, QuorConfig Remote,
        MerchantInventory Inventory, EventsCounter Counter, AppVersionHelper Version, PaintpairHelper Paintpair, MainMenuHelper MainMenu,
        ConfigControllerTws Config, SettingsManager Player);

    private sealed record DeviceServices(QuorUtils Native, QuorvaneUtils Utils, AdvertiseManager Ads, DateHelper Dates, DevicePrefsDataProvider Records);

    private sealed record CommonServices(AbControllerTws Tests, AbTestsHelper Groups, Trash Trash, LevelsContent Levels, TwinsightAnalytics Analytics,
        GameEventSystem Bus, RewardedManagerSettings Offers, DeepLinkManager Links, DeviceTypeProvider DeviceType, ZentHelper Heartbeat, UidResolver Uids);

    private sealed record ProgressServices(DailyContent DailyContent, Ladders Ladders, TutorialProgressManager Tutorial,
        DailyProgressManager Daily, RandomProgressManager Random, LiveOpsProgressManager Events,
        TodaysGoalsProgressManager Goals, PremiumProgressManager Premium, ReplayProgressManager Replay, PictavoProgressManager Pictavo);

    private sealed record ContentServices(Providers.LumenWebRequestProvider Downloads, FileSaverManager Files, FileLoaderManager Loader,
        PriorityLoadManager Queue, DownloadLevelController Levels, PreloadController Preload, QvrResourceManager Packages,
        QvrPaintpairContentDownloader Art, DownloadContentController Catalogues);

    private sealed record LanguageServices(LocalizationController Texts, LocalizationListener Listener, LocalizationHelper Helper);

    private sealed record OutsideLevelServices(
        LocalNotificationManager Notices, WinProgressController WayToCoins, DefaultRequestsHeadersProvider DescribedDevice, ResourcesProvider Assets);
}
