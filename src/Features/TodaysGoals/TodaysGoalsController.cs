namespace Twinsight.TodaysGoals;

/// <summary>The entry point of today's goals: three small goals a day, which unlock a secret level.</summary>
[ELog(LogTag)]
public sealed class TodaysGoalsController
{
    internal const string LogTag = "[todaysgoals]";

    private readonly TodaysGoalsDataController _days;
    private readonly TodaysGoalsResourcesManager _resources;
    private readonly TodaysGoalsSegmentController _segments;
    private readonly TodaysGoalsEventHandler _events;
    private readonly TodaysGoalsNotificationController _notifications;
    private readonly ITodaysGoalsAppStateSender _game;

    public TodaysGoalsController(TodaysGoalsInitializationData data)
    {
        _game = data.AppStateSender;
        var clock = new Node(nameof(TodaysGoalsController), App.Current.Scenes.Persistent.Root).Add(new TodaysGoalsTimeController());
        var analytics = new TodaysGoalsAnalytics(data.IsSilent);
        var api = new TodaysGoalsBackendApi(clock, data.Device, data.JsonProvider, data.TodaysGoalsSettings, data.GetAbGroups);
        Packages = new TodaysGoalsCacheManager(data.DataProvider, data.TodaysGoalsSettings);
        _days = new TodaysGoalsDataController(_game, data.DataProvider, clock);
        _resources = new TodaysGoalsResourcesManager(
            api, Packages, data.DataProvider, clock, analytics, () => LevelsProvider?.Data.ActualSequence ?? 1, () => _segments?.HasTodaysGoals == true);
        _segments = new TodaysGoalsSegmentController(_days, clock, data.DataProvider, data.JsonProvider, data.Checker, _resources, analytics);
        _events = new TodaysGoalsEventHandler(_days);
        LevelsProvider = new TodaysGoalsLevelsProvider(_resources, data.DataProvider, data.JsonProvider, _game, _segments, _days, clock, analytics);
        UiDataProvider = new TodaysGoalsUiDataProvider(_events, _segments, _days, clock, _game, LevelsProvider, data.IsSilent, analytics);
        _notifications = new TodaysGoalsNotificationController(data.NotificationAdapter, UiDataProvider, clock, data.LocalizationController, LevelsProvider);
        Sync = new TodaysGoalsSync(_days, _segments, LevelsProvider, _events, analytics);
    }

    /// <summary>Provides the goals and the secret level to show, and reports when they are available.</summary>
    public TodaysGoalsUiDataProvider UiDataProvider { get; }

    public TodaysGoalsLevelsProvider LevelsProvider { get; }

    /// <summary>The packages of goals and levels on disk.</summary>
    public TodaysGoalsCacheManager Packages { get; }

    /// <summary>Synchronizes the player's progress with another device.</summary>
    public TodaysGoalsSync Sync { get; }

    /// <summary>Starts to count the player's actions. Must be called once, before <see cref="Initialize"/>.</summary>
    public void Count()
    {
        _days.Initialize();
        _game.EventHandled += _events.RegisterEvent;
    }

    /// <summary>Starts the downloads and selects the goals. Must be called once.</summary>
    public void Initialize()
    {
        _resources.ApplyUpdates += LevelsProvider.OnApplyUpdates;
        // Each part depends on those before it.
        _resources.Initialize();
        LevelsProvider.Initialize();
        _segments.Initialize();
        UiDataProvider.Initialize();
        _notifications.Initialize();
    }
}

/// <summary>The services and settings that the game passes to today's goals.</summary>
/// <param name="IsSilent">Whether the goals are counted without being shown.</param>
/// <param name="GetAbGroups">Returns the player's groups in A/B tests.</param>
public sealed record TodaysGoalsInitializationData(
    TodaysGoalsSettings TodaysGoalsSettings,
    IDataProvider DataProvider,
    ITodaysGoalsAppStateSender AppStateSender,
    ITodaysGoalsNotificationAdapter NotificationAdapter,
    IJsonProvider JsonProvider,
    ITodaysGoalsChecker Checker,
    ILocalizationController LocalizationController,
    IRequestsHeadersProvider Device,
    Func<bool> IsSilent,
    Func<IEnumerable<string>> GetAbGroups);
