namespace Twinsight.LiveOps;

/// <summary>The root of the timed events: learns which there are, chooses the one that the player takes part in, and leads it to its end.</summary>
/// <remarks>
/// This file has its start, the list of events and the current one. The others: <c>Selection</c> which event comes next, <c>State</c>
/// what follows when one gets ready or is over, <c>Levels</c> what the game tells of its levels, <c>Downloads</c>, <c>Content</c> of
/// the packs, <c>Openings</c> of the event's screen, <c>Notifications</c>, <c>Sync</c> with other devices.
/// </remarks>
public sealed partial class LiveOpsController : Component
{
    /// <summary>The version of the events, for the server and the statistics.</summary>
    public const string ModuleVersion = "2.4.13";

    // How long an event's screens stay after its end.
    private const int ShowFinishUiTime = 2 * 24 * 60 * 60;

    private LiveOpsSettings _settings;
    private readonly LiveOpsSoundSettings _sounds;
    private LiveOpsInitializationData? _data;
    private LiveOpsResourceManager? _resources;
    private LiveOpsThemeProvider? _theme;
    private LiveOpsCommonProgress _commonProgress = new();
    private LiveOpsEvent? _currentEvent;
    private TimerBehaviour.TimerData? _finishTimer, _uiFinishTimer;
    private bool _areOldPacksRemoved;

    public LiveOpsController(LiveOpsSettings? settings = null, LiveOpsSoundSettings? sounds = null) =>
        (_settings, _sounds) = (settings ?? new LiveOpsSettings(), sounds ?? new LiveOpsSoundSettings());

    /// <summary>Raised when the player gets another event, or none.</summary>
    public event Action? EventChanged;

    public event Action<LiveOpsEvent, LiveOpsEventState>? EventStateChanged;

    /// <summary>Raised when the current event has come a step nearer to its start; see <see cref="LiveOpsEvent.InitState"/>.</summary>
    public event Action<LiveOpsEvent>? EventInitializationStateChanged;

    /// <summary>Raised with what the player gets in an event, of which its id is given.</summary>
    public event Action<int, IReadOnlyList<LiveOpsRewardItem>>? ApplyReward;

    /// <summary>Raised when the player is done with an event.</summary>
    public event Action<int, LiveOpsEventState>? EventFinished;

    /// <summary>Whether the game has started its events.</summary>
    public bool IsEnabled => _data != null;

    /// <summary>Whether nothing is on its way any more that tells which event there is, and which levels it has.</summary>
    public bool IsSettled => IsEnabled && (_currentEvent is { } ev ? ev.IsInitialized || !(ev.IsReading || ResourceManager.IsLoading) : !_isLoading);

    /// <summary>All events that the server offers; null until the last offer was read.</summary>
    public LiveOpsConfig? Config { get; private set; }

    /// <summary>The event that the player takes part in, or is about to; null when there is none.</summary>
    public LiveOpsEvent? CurrentEvent
    {
        get => _currentEvent;
        private set
        {
            if (value == _currentEvent) return;
            var previous = _currentEvent;
            _currentEvent = value;
            StopTimers();
            if (value != null)
            {
                bool isRunning = value.State == LiveOpsEventState.Started;
                value.InitState |= InitState.no_active_event;
                value.StartChecking();
                if (value.Has(InitState.download_banner) && !value.Has(InitState.validate_banner)) value.TryToValidateBanner();
                if (isRunning) StartTimers(value);
            }
            _commonProgress.CurrentEventId = CurrentEventId;
            SaveCommonProgress();
            if (previous != null)
            {
                LiveOpsLocalization.UnregisterSettings(previous.LocalizationSettings);
                _selectableEvents.Remove(previous);
                ResourceManager.UnloadResources();
            }
            EventChanged?.Invoke();
        }
    }

    /// <summary>-1 for none.</summary>
    public int CurrentEventId => _currentEvent?.Id ?? -1;

    /// <summary>The manager of the events' own windows.</summary>
    public WindowsManager WindowsManager => Data.WindowsManager;

    public LiveOpsResourceManager ResourceManager => _resources ?? throw NotStarted();

    internal ILiveOpsProgressCollection ProgressCollection => Data.ProgressCollection;

    internal ILiveOpsAppStateSender AppState => Data.AppStateSender;

    internal IJsonProvider Json => Data.JsonProvider;

    private LiveOpsInitializationData Data => _data ?? throw NotStarted();

    /// <summary>Starts the events, once.</summary>
    /// <param name="deeplink">The link that the program was started with; it may name an event.</param>
    public void Initialize(LiveOpsInitializationData data, string deeplink = "")
    {
        if (_data != null) return;
        _data = data;
        if (data.AppId > 0) _settings = _settings with { AppId = data.AppId };
        var server = new LiveOpsBackendApi(_settings, data.JsonProvider, ModuleVersion);
        _resources = new LiveOpsResourceManager(data.DataProvider, server, _settings, data.StorageProvider, data.AbProvider, this);
        _theme = new LiveOpsThemeProvider(this);
        ThemeManager.RegisterThemeProvider(_theme);
        LiveOpsContext.Bind(server);
        LiveOpsContext.Bind(_resources);
        LiveOpsContext.Bind(data.JsonProvider);
        LiveOpsContext.Bind(data.UiAdapter);
        LiveOpsContext.Bind(data.AppStateSender);
        LiveOpsContext.Bind(new LiveOpsSoundManager(_sounds, data.AppStateSender));
        LiveOpsContext.Bind(this);
        EventStatistics.Initialize(data.DataProvider);
        LoadCommonProgress();
        TakeUpAgain();
        TakeLink(deeplink);
        SubscribeToGame();
        OnConfigLoaded(_resources.GetCachedConfig(), fromCache: true);
        data.InitializedCallback?.Invoke();
        LoadConfig();
    }

    protected override void OnDestroy()
    {
        if (_data == null) return;
        _resources?.Dispose();
        if (_theme != null) ThemeManager.UnregisterThemeProvider(_theme);
        UnsubscribeFromGame();
    }

    private static InvalidOperationException NotStarted() => new("Module is not initialized completely");

    private void LoadCommonProgress()
    {
        long install = LiveOpsTimeManager.ToLiveOpsLong(AppState.InstallDate);
        if (Data.DataProvider.GetValue<LiveOpsCommonProgress?>(LiveOpsCommonProgress.Key, null) is not { } saved)
        {
            _commonProgress = new LiveOpsCommonProgress
            {
                AppVersion = _settings.AppVersion,
                ModuleVersion = ModuleVersion,
                InstallModuleVersion = ModuleVersion,
                InstallDateLong = install,
                UpdateModuleDateLong = install,
            };
            SaveCommonProgress();
            return;
        }
        _commonProgress = saved;
        bool isChanged = install < saved.InstallDateLong;
        if (isChanged) saved.InstallDateLong = install;
        if (saved.ModuleVersion != ModuleVersion)
        {
            if (saved.ModuleVersion.Length == 0) saved.InstallModuleVersion = "1.0.0";
            ResourceManager.ClearSavedConfig();
            (saved.ModuleVersion, saved.UpdateModuleDateLong, isChanged) = (ModuleVersion, LiveOpsTimeManager.ToLiveOpsLong(LiveOpsTimeManager.Now), true);
        }
        else if (Data.UpdateSavedConfig) ResourceManager.ClearSavedConfig();
        if (isChanged) SaveCommonProgress();
    }

    private void SaveCommonProgress() => Data.DataProvider.SetValue(LiveOpsCommonProgress.Key, _commonProgress);

    private void SubscribeToGame()
    {
        AppState.LiveOpsLevelStarted += OnLiveOpsLevelStarted;
        AppState.LiveOpsLevelProgressChanged += OnLiveOpsLevelProgressChanged;
        AppState.LiveOpsLevelComplete += OnLevelFinish;
        AppState.LiveOpsLevelFailed += OnLevelFailed;
        AppState.SessionChanged += OnSessionChangedLoader;
        Data.UiAdapter.HideLiveOpsUi += OnHideLiveOpsUi;
        Data.NotificationAdapter.NotificationsRequest += OnNotificationsRequest;
    }

    private void UnsubscribeFromGame()
    {
        AppState.LiveOpsLevelStarted -= OnLiveOpsLevelStarted;
        AppState.LiveOpsLevelProgressChanged -= OnLiveOpsLevelProgressChanged;
        AppState.LiveOpsLevelComplete -= OnLevelFinish;
        AppState.LiveOpsLevelFailed -= OnLevelFailed;
        AppState.SessionChanged -= OnSessionChangedLoader;
        Data.UiAdapter.HideLiveOpsUi -= OnHideLiveOpsUi;
        Data.NotificationAdapter.NotificationsRequest -= OnNotificationsRequest;
    }

    /// <summary>Takes what the server, or the last run, offers.</summary>
    private void OnConfigLoaded(LiveOpsConfig loadedConfig, bool fromCache)
    {
        if (Config?.content != null && LiveOpsConfig.Equals(Config, loadedConfig))
        {
            ResourceManager.StartDownloadOnNewSession();
            TryToSelectEvent();
            return;
        }
        Config = loadedConfig.content == null ? new LiveOpsConfig() : loadedConfig;
        // As long as no event is known, nobody knows which packs are old.
        if (!_areOldPacksRemoved && Config.content is { Count: > 0 })
        {
            ResourceManager.RemoveUnusedPackages(_currentEvent?.Config, Config, GetFinishedEvents());
            _areOldPacksRemoved = true;
        }
        EventStatistics.Current?.ConfigUpdated(Config, fromCache, CurrentEventId);
        ResourceManager.ClearDownloadQueue();
        UpdateSelected();
    }

    private void StartTimers(LiveOpsEvent ev)
    {
        if (_currentEvent != ev) return;
        StopTimers();
        _finishTimer = TimerBehaviour.Instance.SetupTimer(ev.FinishDate, OnFinishTime);
        // The first one may have come at once, and with it another event.
        if (_currentEvent == ev) _uiFinishTimer = TimerBehaviour.Instance.SetupTimer(GetUiFinishTime(ev.FinishDate), OnUiTimeFinished);
    }

    private void StopTimers()
    {
        TimerBehaviour.Instance.StopTimer(_finishTimer);
        TimerBehaviour.Instance.StopTimer(_uiFinishTimer);
        (_finishTimer, _uiFinishTimer) = (null, null);
    }

    private void OnFinishTime() => UpdateState(allowFinish: false);
}
