namespace Twinsight.LiveOps;

/// <summary>The entry point of the live events, for the game and for the events' own windows.</summary>
public sealed class LiveOpsController(LiveOpsSettings? settings = null, LiveOpsSoundSettings? sounds = null) : Component
{
    /// <summary>The version of the live events, for the server and analytics.</summary>
    public const string ModuleVersion = "2.4.13";

    /// <summary>How many seconds after its end an event's screens can still be opened.</summary>
    internal const int ShowFinishUiTime = 2 * 24 * 60 * 60;

    // Null until Initialize is called.
    private Parts? _parts;

    /// <summary>Raised when the current event has changed.</summary>
    public event Action? EventChanged;

    public event Action<LiveOpsEvent, LiveOpsEventState>? EventStateChanged;

    /// <summary>Raised when the current event has completed a step of its preparation; see <see cref="LiveOpsEvent.InitState"/>.</summary>
    public event Action<LiveOpsEvent>? EventInitializationStateChanged;

    /// <summary>Raised with the id of an event and the rewards that the player receives.</summary>
    public event Action<int, IReadOnlyList<LiveOpsRewardItem>>? ApplyReward;

    /// <summary>Raised when an event is finished for the player.</summary>
    public event Action<int, LiveOpsEventState>? EventFinished;

    /// <summary>Raised before a newer levels pack replaces the one on which the saved progress is based.</summary>
    public event Action<LiveOpsStageBasedProgress, LiveOpsSequence>? SequenceUpdated;

    /// <summary>Whether the live events have been started.</summary>
    public bool IsEnabled => _parts != null;

    /// <summary>Whether loading the list of events and the levels of the current one has ended, successfully or not.</summary>
    public bool HasFinishedLoading => _parts is { } parts
        && (CurrentEvent is { } ev ? ev.IsInitialized || !(ev.IsReadingPacks || parts.Resources.IsLoading) : !parts.Loader.IsLoading);

    /// <inheritdoc cref="EventSelection.Config"/>
    public LiveOpsConfig? Config => _parts?.Selection.Config;

    /// <inheritdoc cref="EventSelection.Current"/>
    public LiveOpsEvent? CurrentEvent => _parts?.Selection.Current;

    /// <summary>The id of the current event; -1 for none.</summary>
    public int CurrentEventId => CurrentEvent?.Id ?? -1;

    /// <summary>The pictures and colours of the current event; null until they are loaded.</summary>
    public LiveOpsBundleData? CurrentEventBundleData => CurrentEvent?.BundleData;

    /// <summary>The manager of the events' own windows.</summary>
    public WindowsManager WindowsManager => Started.Data.WindowsManager;

    /// <summary>The topmost window of the events; null when none is open.</summary>
    public IWindowController? TopWindow => _parts?.Data.WindowsManager.GetTop();

    public LiveOpsResourceManager ResourceManager => Started.Resources;

    internal ILiveOpsProgressCollection ProgressCollection => Started.Data.ProgressCollection;

    internal ILiveOpsAppStateSender AppState => Started.Data.AppStateSender;

    internal IJsonProvider Json => Started.Data.JsonProvider;

    private Parts Started => _parts ?? throw new InvalidOperationException("Module is not initialized completely");

    /// <summary>Returns until when the screens of an event with this end can be opened.</summary>
    public static DateTime GetUiFinishTime(DateTime finishTime) => finishTime.AddSeconds(ShowFinishUiTime);

    /// <summary>Whether the screens of an event with this end can no longer be opened.</summary>
    public static bool IsUiTimeFinished(DateTime finishTime) => GetUiFinishTime(finishTime) < LiveOpsTimeManager.Now;

    /// <inheritdoc cref="EventsSync.MigrateToQuorLiveOps"/>
    public static void MigrateToQuorLiveOps(
        IDataProvider dataProvider, ILiveOpsProgressCollection progressCollection, LiveOpsCommonProgress previousProgress,
        LiveOpsEventProgress? currentEventProgress, LiveOpsPostcardLevelsProgress? currentPostcardProgress, MapProgress? currentMapProgress) =>
        EventsSync.MigrateToQuorLiveOps(
            dataProvider, progressCollection, previousProgress, currentEventProgress, currentPostcardProgress, currentMapProgress);

    /// <summary>Starts the live events. Further calls do nothing.</summary>
    /// <param name="deeplink">The link with which the program was started; it may name an event.</param>
    public void Initialize(LiveOpsInitializationData data, string deeplink = "")
    {
        if (_parts != null) return;
        var parts = _parts = new Parts(this, data, settings ?? new LiveOpsSettings());
        ThemeManager.RegisterThemeProvider(parts.Theme);
        LiveOpsContext.Bind(parts.Resources);
        LiveOpsContext.Bind(data.JsonProvider);
        LiveOpsContext.Bind(data.UiAdapter);
        LiveOpsContext.Bind(data.AppStateSender);
        LiveOpsContext.Bind(new LiveOpsSoundManager(sounds ?? new LiveOpsSoundSettings(), data.AppStateSender));
        LiveOpsContext.Bind(this);
        EventStatistics.Initialize(data.DataProvider);
        parts.Record.EventFinished += (id, state) => EventFinished?.Invoke(id, state);
        parts.Selection.EventChanged += () => EventChanged?.Invoke();
        if (parts.Record.IsFromOtherVersion || data.UpdateSavedConfig) parts.Resources.ClearSavedConfig();
        parts.Selection.RestoreAfterWrongClock();
        if (LiveOpsDeeplink.Parse(deeplink) is { IsLiveOpsLink: true } link && link.IsEventIdParameter(out int id)) parts.Record.SetEventFromLink(id);
        parts.Subscribe();
        parts.Selection.OnConfigLoaded(parts.Resources.GetCachedConfig(), fromCache: true);
        data.InitializedCallback?.Invoke();
        parts.Loader.LoadConfig();
    }

    /// <inheritdoc cref="EventsSync.GetSyncData"/>
    public void GetSyncData(IDataProvider syncDataProvider, ILiveOpsProgressCollection syncProgressCollection) =>
        Started.Sync.GetSyncData(syncDataProvider, syncProgressCollection);

    /// <inheritdoc cref="EventsSync.MergeSyncData"/>
    public void MergeSyncData(IDataProvider syncDataProvider, ILiveOpsProgressCollection syncProgressCollection) =>
        Started.Sync.MergeSyncData(syncDataProvider, syncProgressCollection);

    /// <inheritdoc cref="EventsRecord.SyncCommonProgress"/>
    public void SyncCommonProgress(LiveOpsCommonProgress syncProgress) => Started.Record.SyncCommonProgress(syncProgress);

    /// <summary>Returns the finished events, and those that were put aside.</summary>
    public IReadOnlyList<LiveOpsFinishedEvent> GetFinishedEvents() => Started.Record.FinishedEvents;

    /// <summary>Returns the state of the event for new players.</summary>
    public LiveOpsEventState GetStartEventState() => Started.Record.StartEventState;

    /// <summary>Returns whether the player has completed the tutorial for a type of event.</summary>
    public bool IsTutorialCompleted(LiveOpsEventType eventType) => Started.Record.IsTutorialCompleted(eventType);

    public void CompleteTutorial(LiveOpsEventType eventType) => Started.Record.CompleteTutorial(eventType);

    /// <summary>Returns the event's two main colours; transparent until they are known.</summary>
    public (SKColor Top, SKColor Bottom) GetMainColors()
    {
        if (CurrentEventBundleData is not { } look) return (SKColor.Empty, SKColor.Empty);
        return ThemeManager.GetColorStatic(LiveOpsColors.Top, out var top) && ThemeManager.GetColorStatic(LiveOpsColors.Bottom, out var bottom)
            ? (top, bottom)
            : (look.EventTopColor, look.EventBottomColor);
    }

    /// <param name="withBack">Whether to return the icon with its own background.</param>
    public Picture? GetIcon(bool withBack) => withBack ? CurrentEventBundleData?.EventIconWithBack : CurrentEventBundleData?.EventIcon;

    /// <summary>Returns the picture of an award of the current event; null when there is none of this quality.</summary>
    public Picture? GetCustomAward(int quality) => CurrentEventBundleData?.FindAward(quality)?.Sprite;

    /// <summary>Returns the frame for awards of this quality; null when there is none.</summary>
    public Picture? GetFrame(int quality) => CurrentEventBundleData?.FindAward(quality)?.Frame;

    /// <summary>Returns the preview of a level; null when the event has none.</summary>
    public Texture? GetLevelPreview(LiveOpsLevel level) =>
        CurrentEvent?.Config.level_pack is { } pack ? ResourceManager.LoadLevelPreviewQvrSprite(level.LevelId, pack.id) : null;

    /// <summary>Returns all levels of the current event; null until they are known.</summary>
    public IReadOnlyList<LiveOpsLevel>? GetAllLevels() => CurrentEvent?.GetAllLevels();

    /// <summary>Returns how many levels the player can still complete; -1 when no event is running.</summary>
    public int GetCountOfLevelsToPlay() => CurrentEvent is { State: LiveOpsEventState.Started } ev ? ev.Implementation.IncompleteLevels : -1;

    /// <summary>Ends the current event if it is won or its time is over. Selects the next event when there is none.</summary>
    /// <inheritdoc cref="LiveOpsEvent.UpdateState"/>
    public void UpdateState(bool allowFinish)
    {
        if (CurrentEvent is { } ev) ev.UpdateState(allowFinish);
        else _parts?.Selection.TryToSelectEvent();
    }

    /// <summary>Marks the current event as finished; does nothing for other ids.</summary>
    public void SetEventFinished(int eventId)
    {
        if (CurrentEvent is not { } ev || ev.Id != eventId) return;
        bool isShown = ev.IsCustomValue(LiveOpsEventProgress.BannerShown);
        LiveOpsAnalytics.LiveOpsState(ev, LiveOpsAnalytics.AnalyticsEventState.state_finished, isShown ? "hidden" : "skipped");
        Started.Record.SetEventFinished(eventId, ev.Progress, ev.Config.start_event);
        Started.Selection.SwitchTo(null);
        // If the game has been open since the event began, the known list of events is too old to contain another one.
        Started.Loader.OnSessionChangedLoader();
    }

    /// <summary>Called when the player clicks the event's banner in the menu.</summary>
    public void OnBannerClicked() => CurrentEvent?.ReportOnBoardingStep(OnBoardingStep.Banner);

    /// <inheritdoc cref="EventWindows.OpenLiveOpsEventScreen"/>
    public bool OpenLiveOpsEventScreen(LiveOpsScreenPlacement placement) => _parts?.Windows.OpenLiveOpsEventScreen(placement) == true;

    /// <inheritdoc cref="EventWindows.OpenLiveOpsScreenFromDeeplink"/>
    public bool OpenLiveOpsScreenFromDeeplink(string text) => _parts?.Windows.OpenLiveOpsScreenFromDeeplink(text) == true;

    /// <summary>Closes all windows of the events.</summary>
    public void HideAllLiveOpsUi() => WindowsManager.CloseAll();

    /// <inheritdoc cref="EventWindows.PrepareScreen"/>
    internal void PrepareScreen() => _parts?.Windows.PrepareScreen();

    /// <summary>Called when an event has completed a step of its preparation. Reports this for the current event, and continues with the next step.</summary>
    internal void EventInitializationChanged(LiveOpsEvent ev, InitState state, InitState previous)
    {
        if (ev == CurrentEvent)
        {
            EventInitializationStateChanged?.Invoke(ev);
            if (state == InitState.Initialized) Started.Data.UiAdapter.ReadyToShowEvent();
            TryToInitializeSelected();
        }
        else if (CurrentEvent == null && (state & ~previous & InitState.pass_conditions) != 0) Started.Selection.TryToSelectEvent();
    }

    /// <inheritdoc cref="EventWindows.Register"/>
    internal void InitializeEventData(LiveOpsEvent ev) => Started.Windows.Register(ev);

    /// <inheritdoc cref="EventSelection.TryToInitializeSelected"/>
    internal void TryToInitializeSelected() => Started.Selection.TryToInitializeSelected();

    internal void OnEventStateChanged(LiveOpsEvent ev, LiveOpsEventState state)
    {
        if (state != LiveOpsEventState.Started)
            LiveOpsAnalytics.LiveOpsState(ev, LiveOpsAnalytics.AnalyticsEventState.state_completed, state == LiveOpsEventState.Won ? "progress" : "time");
        else if (ev == CurrentEvent) Started.End.StartTimers(ev);
        if (ev.Config.start_event) Started.Record.SetStartEventState(state);
        EventStateChanged?.Invoke(ev, state);
    }

    internal void OnSequenceUpdated(LiveOpsStageBasedProgress progress, LiveOpsSequence sequence) => SequenceUpdated?.Invoke(progress, sequence);

    internal void OnApplyEventReward(int eventId, IReadOnlyList<LiveOpsRewardItem> reward) => ApplyReward?.Invoke(eventId, reward);

    protected override void OnDestroy()
    {
        if (_parts is not { } parts) return;
        parts.Resources.Dispose();
        ThemeManager.UnregisterThemeProvider(parts.Theme);
        parts.Unsubscribe();
    }

    private void OnUiTimeFinished()
    {
        // The player had two days to finish the last level, so the event can end now.
        UpdateState(allowFinish: true);
        Started.Windows.CloseAndOpenMenu();
    }

    /// <summary>The objects that make up the live events, created when they are started. Each one depends on those before it.</summary>
    private sealed class Parts
    {
        private readonly LevelProgressListener _levels;
        private readonly EventNotifications _notices;

        public Parts(LiveOpsController liveOps, LiveOpsInitializationData data, LiveOpsSettings settings)
        {
            if (data.AppId > 0) settings = settings with { AppId = data.AppId };
            Data = data;
            var server = new LiveOpsBackendApi(settings, data.JsonProvider, ModuleVersion);
            LiveOpsContext.Bind(server);
            Resources = new LiveOpsResourceManager(data.DataProvider, server, settings, data.StorageProvider, data.AbProvider, liveOps);
            Record = new EventsRecord(data.DataProvider, data.ProgressCollection, data.AppStateSender.InstallDate, settings.AppVersion);
            End = new EventEndTimers(() => liveOps.UpdateState(allowFinish: false), liveOps.OnUiTimeFinished);
            Selection = new EventSelection(liveOps, Record, data.AppStateSender, Resources, End);
            Loader = new EventListLoader(Resources, Selection, data.AppStateSender, liveOps);
            Windows = new EventWindows(data, Selection);
            Sync = new EventsSync(Record, Selection, settings.SyncLevelsInProgress);
            Theme = new LiveOpsThemeProvider(liveOps);
            _levels = new LevelProgressListener(data.AppStateSender, data.JsonProvider, Selection);
            _notices = new EventNotifications(data.NotificationAdapter, Selection);
        }

        public LiveOpsInitializationData Data { get; }

        public LiveOpsResourceManager Resources { get; }

        public EventsRecord Record { get; }

        public EventEndTimers End { get; }

        public EventSelection Selection { get; }

        public EventListLoader Loader { get; }

        public EventWindows Windows { get; }

        public EventsSync Sync { get; }

        public LiveOpsThemeProvider Theme { get; }

        public void Subscribe()
        {
            Resources.ReadyToShow += Selection.OnReadyToShow;
            Resources.EventDownloaded += Selection.OnDownloadEventDepsSuccess;
            Data.AppStateSender.SessionChanged += Loader.OnSessionChangedLoader;
            _levels.Subscribe();
            Windows.Subscribe();
            _notices.Subscribe();
        }

        public void Unsubscribe()
        {
            Data.AppStateSender.SessionChanged -= Loader.OnSessionChangedLoader;
            _levels.Unsubscribe();
            Windows.Unsubscribe();
            _notices.Unsubscribe();
        }
    }
}
