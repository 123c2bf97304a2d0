/*
 * Wires up a level scene. After the base class has made the window manager, OnCreateContainer
 * fetches shared services, builds the level's own objects by hand in the order in which their
 * constructors need each other, starts the session and the interstitials, and binds the results.
 * GameManager receives the loader, generator and game; the game opens its window through a
 * callback, and the loader reports its progress through another to the loading window.
 */
using Twinsight.Slots;
using Twinsight.TodaysGoals;

namespace Twinsight.Game;

/// <summary>The scene in which a level is played, from loading the level to the window after the win.</summary>
public sealed class GameSceneContext : BaseSceneContext
{
    /// <summary>
    /// Null until the end of OnCreateContainer, because the window is opened only after the
    /// services are bound.
    /// </summary>
    private LoadLevelController? _loadingWindow;

    protected override bool HasLevel => true;

    protected override UiSceneSettings Windows => CommonWindows
        .Add(LoadLevelController.Build)
        .Add(UI.GameWindowController.Build)
        .Add(PauseWindowController.Build)
        .Add(CoinsRewardedPopupController.Build)
        .Add(LoseTokensPopupController.Build)
        .Add(CollectCoinsPopupView.Build)
        .Add(CollectCoinsFromBoxPopupView.Build)
        .Add(WinWindowView.Build)
        .Add(WinLiveOpsWindowView.Build)
        .Add(WinWindowReplayView.Build)
        .Add(DailyReminderPopupController.Build)
        .Add(WinDcStagesWindowView.Build)
        .Add(DailyChallengeWinScreenView.Build)
        .AddSlots();

    protected override void OnCreateContainer()
    {
        var generatorSettings = Require<GeneratorSettings>();
        var ads = Require<AdvertiseManager>();
        var analytics = Require<TwinsightAnalytics>();
        var gameEvents = Require<GameEventSystem>();
        var eventsCounter = Require<EventsCounter>();
        var inventory = Require<MerchantInventory>();
        var levelProgress = Require<LevelProgressProvider>();
        var modes = Require<GameModeController>();
        var preloader = Require<PreloadController>();
        var reader = Require<LevelReader>();
        var rewards = Require<TwinsightRewardedManager>();
        var timers = Require<TimerManager>();
        var timeAway = Require<GameScreenBackgroundTimeTracker>();
        var utils = Require<QuorvaneUtils>();

        // Made before the hints, which take it in their constructor, but bound further down with
        // the other services.
        var darkScreen = HintDarkScreen.Put(WindowsManager.Node);
        var input = Node.Add(new UserInputHelper());
        Add(new HintButtonController(
            ads, Require<SettingsManager>(), timers, inventory, analytics, timeAway, modes, rewards, utils, gameEvents));
        AddLevelButton();
        var levelDownloads = Require<DownloadLevelController>();
        var loader = new LevelLoader(new LevelFetcher(levelDownloads, preloader, gameEvents), reader, levelDownloads, preloader, ShowProgress);
        var generator = new LevelGenerator(generatorSettings, Require<PriorityLoadManager>(), reader);
        var cameras = new CameraController(Require<CameraControllerSettings>());
        var marks = new LevelMarks(generatorSettings);
        var hints = new LevelHints(marks, cameras, darkScreen);
        var tutorial = new TutorialController(Require<TutorialSettings>(), cameras, hints, analytics, eventsCounter);
        var vibration = Require<VibrationController>();
        // The mode is read once, here, so the rules are those of the mode that was chosen before
        // the scene was created.
        var rules = new CoreControllerFactory(Require<GameplaySettings>(), Require<GameplaySettingsProvider>(), timers, levelProgress, vibration,
            Add(new ComboEvents()));
        // Services are disposed in reverse order of registration: the interstitials go first, then
        // the session, the reporter and finally this game. Keep the game registered before those
        // that use it, so that they are disposed while it still exists.
        var game = DisposeWithScene(new GameController(marks, hints, rules.Create(modes.Mode), cameras, eventsCounter, OpenLevelWindow, vibration, tutorial,
            analytics, modes, timers, levelProgress));
        var unplayable = new UnplayableLevelHandler(modes, preloader, Require<SceneLoadHelper>(), gameEvents, Require<Trash>(), analytics);
        DisposeWithScene(new LevelSessionReporter(modes, analytics, utils.AppController, Require<DevicePrefsService>()));
        var session = DisposeWithScene(new GameManager(loader, generator, game, unplayable, modes, Require<SceneLoadHelper>(), timeAway, ads,
            Require<RateUsProjectController>(), analytics));
        game.FindObjectEvent += Require<TodaysGoalsAppStateSender>().OnFindObject;
        // The mode controller comes from the project and not from this scene, so each level scene
        // sets an opener that works on its own windows.
        modes.WinWindowOpener = new WinWindows(WindowsManager, gameEvents, Require<RateUsProjectController>(), Require<DailyChallengeHelper>()).Open;
        var widgets = new WidgetsAnimationSequenceResolver(game);
        var interstitials = DisposeWithScene(
            new GameScreenInterController(game, ads, input, eventsCounter, gameEvents, Require<AbControllerTws>()));
        // The loading window isn't open yet, so progress reported during this call is dropped.
        session.Initialize();
        interstitials.Initialize(GameType.Twinsight);
        Add(darkScreen);
        Add(loader);
        Add(generator);
        Add(cameras);
        Add(session);
        Add(game);
        Add(tutorial);
        Add(widgets);
        Add(input);
        Add(interstitials);
        _loadingWindow = WindowsManager.Open<LoadLevelController>();
        // Creating and opening the level's screen takes too long for a single frame, so create it in advance.
        App.Current.MainThread.Post(() =>
        {
            // The posted action may run after the scene has ended, hence the check. This only gets
            // the controller; the window is opened later, when the game calls OpenLevelWindow.
            if (!IsDestroyed) WindowsManager.GetController<UI.GameWindowController>();
        });
    }

    /// <summary>
    /// Handed to the game as a delegate, so the game decides when its window opens and with which
    /// settings.
    /// </summary>
    private IGameWindow OpenLevelWindow(GameWindowSettings settings) => WindowsManager.Open<UI.GameWindowController, GameWindowSettings>(settings);

    private void ShowProgress(float share) => _loadingWindow?.SetBarValue(share);
}
