/*
 * Connects the features to the finished services and to each other. Build calls the methods in
 * order and carries results along: the daily challenge goes into the calendar, both go into the
 * awards, and the awards' won events go on to the tournament and the live events. Add registers an
 * object under its class, while Bind with an interface lets menus, levels and win screens ask for
 * the feature by role. Work that needs loaded catalogues or started A/B tests is only queued here
 * with Then, because Build initialises the A/B controller after the last feature.
 */
using Twinsight.Awards;
using Twinsight.DailyChallenge;
using Twinsight.Game.Pictavo;
using Twinsight.LiveOps;
using Twinsight.TodaysGoals;

namespace Twinsight.Game;

// Creates the features, and passes each the services that it needs.
public sealed partial class TwinsightContext
{
    // Above the overlay that covers a scene when it ends.
    private const int LoadingOrder = 600;

    /// <summary>
    /// Has to run before AddCalendar and AddAwards, since both take the returned sender.
    /// </summary>
    private DailyChallengeAppStateSender AddDailyChallenge(
        FeatureServices game, StorageServices saved, ProgressServices progress, ContentServices content, LanguageServices language)
    {
        Add(new DailyChallengeHelper(game.GameEvents, game.Data, game.Analytics));
        _ = new DailyChallengeNotificationController(game.Notifications, language.Helper);
        // Takes the same DailyContent that AddProgress gave to the DailyProgressManager, and
        // shares the download queue with levels and catalogues.
        new DailyJsonDownloadController(content.DownloadQueue, progress.DailyContent, progress.Daily).Initialize();
        var daily = Add(new DailyChallengeAppStateSender(game, progress.Daily, saved.MainMenu));
        // The server connections exist now. Download today's first level early, so that it is ready when the menu offers it.
        content.Catalogues.AllLoaded.Then(daily.Preload);
        return daily;
    }

    private DailyChallengeController AddCalendar(FeatureServices game, ProgressServices progress, DailyChallengeAppStateSender daily)
    {
        // AddPersistent puts the component on a node of its own that outlives the scenes and
        // returns it; Add then registers that same instance.
        var dailyChallenge = Add(AddPersistent(new DailyChallengeController(settings.Daily, game.DataProvider, daily, game.DeviceType, game.Language)));
        // The progress manager was created in AddProgress, long before the calendar, so it can't
        // take the calendar in its constructor. This delegate closes the circle, and the manager
        // has no access to calendar progress until it is set.
        progress.Daily.GetCalendarProgress = dailyChallenge.Data.GetProgressForDay;
        dailyChallenge.WindowsManager.OpenWindow += window => game.Utils.SetCurrentScreen(window.ScreenId);
        Bind<IMenuDailyChallenge>(new DailyChallengeWrapper(dailyChallenge, daily, game.Analytics));
        return dailyChallenge;
    }

    /// <summary>Adds the trophy cabinet, which shows the awards of all features.</summary>
    private (AwardsManager Awards, AwardsAdapterEvents WonEvents) AddAwards(FeatureServices game, StorageServices saved, DeviceServices device,
        OutsideLevelServices outside, DailyChallengeController dailyChallenge, DailyChallengeAppStateSender daily)
    {
        // Created ahead of the manager, whose setup takes it, and returned as well, because the
        // tournament and the live events are built with the same instance.
        var wonEvents = Add(new AwardsAdapterEvents(game.DataProvider, game.Json));
        var awards = Add(new AwardsManager());
        awards.Init(new AwardsManagerSetup(game.DataProvider, game.Json, game.Utils.AppController, device.NativeUtils,
            new AwardsAdapterChallenges(dailyChallenge, daily, saved.SettingsManager), wonEvents, new QgasSprites(outside.Assets)), settings.Awards);
        Bind<IMenuAwards>(new AwardsWrapper(awards));
        return (awards, wonEvents);
    }

    private QuorZendeskTws AddSupport(FeatureServices game)
    {
        // Initialised before it is registered or handed to the helper and the tournament, so none
        // of them receives it unprepared.
        var support = new QuorZendeskTws(game.AbController);
        support.Initialize();
        Add(support);
        Add(new ZendeskHelper(support, game.Utils));
        return support;
    }

    /// <summary>Adds the tournament, which starts when all A/B tests have started.</summary>
    private void AddTournament(FeatureServices game, StorageServices saved, AwardsManager awards, AwardsAdapterEvents wonEvents, QuorZendeskTws support)
    {
        var tournament = Add(new SlotsWrapper(game, settings.Slots, saved.RemoteConfig, awards, wonEvents, support));
        tournament.Initialize();
        // The game modes were created in AddGame, before there was a tournament. Chips earned in a
        // level reach it through this delegate, which is set only after Initialize has run.
        game.Modes.EarnChips = tournament.TryAddChips;
        Bind<IMenuTournament>(tournament);
        Bind<IWinTournament>(tournament);
    }

    /// <summary>Adds the rating popup, the server addresses and the timers.</summary>
    private void AddRating(FeatureServices game, StorageServices saved, DeviceServices device, CommonServices common)
    {
        var rateUs = Add(new RateUsProjectController(saved.RemoteConfig, game.DataProvider, game.Language, device.NativeUtils));
        rateUs.Initialize();
        // Set through a static call and not through the container, so the addresses apply to the
        // whole program.
        ServerSettings.Init(settings.Servers);
        Add(new TimerManager(common.ZentHelper));
    }

    private (LiveOpsController Events, LiveOpsAppStateSender Game) AddEvents(
        FeatureServices game, StorageServices saved, CommonServices common, ProgressServices progress, AwardsAdapterEvents wonEvents)
    {
        var liveOps = Add(AddPersistent(new LiveOpsController()));
        var eventsUi = Add(new LiveOpsUiAdapter(liveOps, saved.MainMenu, game.Utils));
        var eventsGame = Add(new LiveOpsAppStateSender(game, liveOps, eventsUi, progress.Events, progress.Tutorial, saved.Paintpair));
        eventsGame.Initialize();
        var eventsStart = Add(new LiveOpsWrapper(game, liveOps, eventsUi, eventsGame, wonEvents, saved.Inventory, common.DeepLinks));
        Bind<ILevelEvent>(eventsStart);
        Bind<IMenuEvents>(new LiveOpsMenu(liveOps, eventsGame));
        // Only queued here, while eventsGame is initialised at once. The interfaces bound above
        // can therefore be resolved before eventsStart has been initialised.
        game.AbController.AllTestsStarted.Then(eventsStart.Initialize);
        return (liveOps, eventsGame);
    }

    /// <summary>Adds combo points and Today's Goals.</summary>
    private void AddGoals(FeatureServices game, StorageServices saved, CommonServices common, ProgressServices progress, LanguageServices language,
        OutsideLevelServices outside, TodaysGoalsGameModeStrategy goalsMode, DailyChallengeController dailyChallenge, LiveOpsController liveOps,
        LiveOpsAppStateSender eventsGame)
    {
        Add(new ComboHelper(() => game.Modes.ObjToFind, game.AbController, game.Data, game.EventsCounter, game.LevelProgress)).Initialize();
        Add(new ComboWinProgressbarController(game.EventsCounter));
        var goalsGame = Add(new TodaysGoalsAppStateSender(game, progress.Goals, goalsMode));
        // The last function offers event levels only while enough time is left: at exactly
        // MinEventHours the available levels still count, with less time the answer is 0. Both
        // functions are evaluated when called, so the answers follow the current calendar and
        // event.
        var reachable = new TodaysGoalsChecker(common.Levels, game.EventsCounter, dailyChallenge.Data.GetAvailableLevels,
            () => eventsGame.GetHoursToEventFinishDate >= TodaysGoalsChecker.MinEventHours ? eventsGame.GetAvailableLevelsCount : 0);
        // The loading state of the events, the silent setting and the A/B groups are passed as
        // functions, because their values can still change after this step. Replacing them with
        // plain values would freeze what they were during Build.
        var goals = new TodaysGoalsWrapper(game.AbController, common.Levels, game.Preloader, () => liveOps.HasFinishedLoading,
            new TodaysGoalsInitializationData(
                settings.TodaysGoals, game.DataProvider, goalsGame, new TodaysGoalsReminder(game.Notifications), game.Json, reachable, language.Localization,
                outside.RequestHeaders, () => RemoteValues.TodaysGoalsSilent.Get(saved.RemoteConfig), () => game.AbController.ActualGroups));
        goals.Initialize();
        Bind<IMenuGoals>(goals);
        Bind<IWinGoals>(goals);
    }

    /// <summary>Adds sounds, the tracking of sessions, and reward offers.</summary>
    private void AddSessions(FeatureServices game, StorageServices saved, CommonServices common, ContentServices content)
    {
        _ = new SoundsManager();
        UnsavedNotice.Initialize();
        Add(new MainMenuSceneHelper(game.Utils, game.Ads, common.Trash));
        Add(new GlobalManager(game.Data, game.EventsCounter, game.GameEvents, game.Analytics, game.Utils, content.Catalogues, game.DataProvider)).Initialize();
        // Comes before the background tracker, which takes it together with the ads.
        var rewards = Add(new TwinsightRewardedManager(game.Ads, common.RewardSettings, saved.RemoteConfig));
        Add(new GameScreenBackgroundTimeTracker(game.Utils, game.Ads, rewards, game.Modes));
    }

    /// <summary>Adds the picture-pieces game. Its loading window is on top of all scenes.</summary>
    private void AddPictavo(FeatureServices game, CommonServices common)
    {
        // The windows hang on this context's node, which Start made persistent, so they stay when
        // a scene is replaced.
        var loadingWindows = WindowsManager.Create("Loading windows", Node, order: LoadingOrder);
        // The loading view has to be registered with the windows manager before LoadingWindow gets
        // to use it.
        loadingWindows.Initialize(new UiSceneSettings().Add(LoadingWindowViewController.Build), game.DeviceType, game.Language);
        var loading = Add(new LoadingWindow(loadingWindows));
        var pieces = Add(new MainModel());
        Add(new GamePlayController(loading, pieces, common.Trash));
        Add(new PlayerData());
    }
}
