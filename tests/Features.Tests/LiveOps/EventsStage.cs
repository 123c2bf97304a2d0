/*
 * Stands in for everything the live events controller talks to, so one object both drives it and
 * records what it does. Start builds a headless game and a controller that gets the stage itself
 * as most of its adapters. Player methods then raise the stage's events, and the controller's
 * calls back land in Heard, Told and Notices for tests to check. Start must run before Game or
 * Event is read. The data folder, the server, the time shift and the recorded lists outlive a
 * restart, while the game, controller and data provider are replaced.
 */
namespace Twinsight.LiveOps.Tests;

/// <summary>The live events without the rest of the game. Tests act as the player, step the clock, and control the <see cref="EventServer"/>.</summary>
internal sealed class EventsStage : IDisposable, ILiveOpsAppStateSender, ILiveOpsUiAdapter, ILiveOpsNotificationAdapter, ILiveOpsProgressCollection,
    IStorageInfoProvider, IQuorAbProvider
{
    private static readonly DateTime FirstDay = new(2026, 5, 14, 12, 0, 0);

    /// <summary>
    /// Each game the stage starts uses this one folder, which is how a restart can find what an
    /// earlier run saved.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("twinsight-").FullName;
    private Headless? _game;
    /// <summary>
    /// Total time offset handed to each new game. Start and StayAway only add to it, so time
    /// skipped in one run carries into the next.
    /// </summary>
    private TimeSpan _shift;

    public event LevelStartedDelegate? LiveOpsLevelStarted;

    public event LevelProgressChanged? LiveOpsLevelProgressChanged;

    public event LevelCompleteDelegate? LiveOpsLevelComplete;

    public event LevelLoseDelegate? LiveOpsLevelFailed;

    public event Action? NotLiveOpsLevelComplete;

    public event Action? TutorialComplete;

    public event Action? SessionChanged;

    public event Action? NotificationsRequest;

    public event Action? HideLiveOpsUi;

    public EventServer Server { get; } = new();

    public Headless Game => _game ?? throw new InvalidOperationException("The stage has not been started.");

    public LiveOpsController Events { get; private set; } = new();

    public LiveOpsEvent Event => Events.CurrentEvent ?? throw new InvalidOperationException("There is no event.");

    /// <summary>The analytics events: a name and its JSON, separated by a space.</summary>
    public List<string> Told { get; } = [];

    /// <summary>The player's rewards, and the calls to the menu.</summary>
    public List<string> Heard { get; } = [];

    public IReadOnlyList<NotificationData> Notices { get; private set; } = [];

    public ulong FreeSpace { get; set; } = 1 << 30;

    public bool IsTutorialComplete { get; set; } = true;

    public int SessionNumber { get; set; } = 1;

    public int LevelsComplete { get; set; } = 5;

    public DateTime InstallDate { get; set; } = FirstDay;

    public IDataProvider Data { get; private set; } = new DevicePrefsDataProvider(new RuntimeJsonProvider());

    /// <summary>Starts the program, or restarts it.</summary>
    public EventsStage Start(TimeSpan later = default, string link = "")
    {
        // Reads the old game's clock before it is disposed, so the time it ran is not lost. If the
        // shift is 1 hour, the clock reads 20 seconds and later is 2 hours, the new shift is 3
        // hours and 20 seconds.
        _shift += later + (_game == null ? TimeSpan.Zero : TimeSpan.FromSeconds(_game.App.Clock.RealNow));
        _game?.Dispose();
        _game = new Headless(dataFolder: _folder, network: Server.Network) { TimeShift = _shift };
        _game.App.Http.ReachabilityOverride = Reachability.LocalNetwork;
        var analytics = new NativeModule();
        analytics.AddAction<string, string>("AnalyticsSendEvent", (name, json) => Told.Add($"{name} {json}"));
        NativeModules.Install().Add("Analytics", analytics);
        ServerSettings.Address = "http://events.example";
        var texts = LocalizationController.Load();
        var language = new LocalizationListener(texts);
        language.Initialize();
        var json = new RuntimeJsonProvider();
        Data = new DevicePrefsDataProvider(json);
        Events = new Node("Events", _game.App.Scenes.Persistent.Root).Add(new LiveOpsController());
        // Subscribed before Initialize so that rewards given during it are recorded too. Only
        // hints carry their data; for other types the empty last part leaves a space that TrimEnd
        // removes.
        Events.ApplyReward += (_, rewards) =>
            Heard.AddRange(rewards.Select(reward => $"{reward.Type} {reward.Id} {(reward.Type == LiveOpsRewardType.Hint ? reward.Data : "")}".TrimEnd()));
        Events.SequenceUpdated += (progress, sequence) => Heard.Add($"{progress.Levels.Count} levels become {sequence.Levels?.Count}");
        Events.Initialize(new LiveOpsInitializationData
        {
            AbProvider = this,
            AppStateSender = this,
            DataProvider = Data,
            DeviceTypeProvider = new DeviceTypeProvider(),
            JsonProvider = json,
            LocalizationListener = language,
            NotificationAdapter = this,
            ProgressCollection = this,
            StorageProvider = this,
            UiAdapter = this,
            WindowsManager = WindowsManager.Create("Event windows"),
        }, link);
        _game.Step(20);
        return this;
    }

    /// <summary>Wins a level of the event.</summary>
    public void Win(int index)
    {
        // Win(3) plays "/ev7/l3", so it suits only events whose level ids have this prefix. Report
        // and Lose take a full id.
        string id = $"/ev7/l{index}";
        LiveOpsLevelStarted?.Invoke(id, 1);
        LiveOpsLevelProgressChanged?.Invoke(id, 1);
        LiveOpsLevelComplete?.Invoke(id, 1, 12, new Dictionary<string, int> { ["hints"] = 1, ["add_time"] = 0 }, 1);
    }

    public void Report(string levelId, float progress) => LiveOpsLevelProgressChanged?.Invoke(levelId, progress);

    public void Lose(string levelId, float progress) => LiveOpsLevelFailed?.Invoke(levelId, progress, 5, 1);

    public void BeginSession()
    {
        // Raised before the event fires, so a handler that reads SessionNumber sees the new
        // session.
        SessionNumber++;
        SessionChanged?.Invoke();
        Game.Step(20);
    }

    public void WinOther()
    {
        LevelsComplete++;
        NotLiveOpsLevelComplete?.Invoke();
    }

    /// <summary>
    /// Only raises the event. IsTutorialComplete keeps its value, so a test that needs it changed
    /// must set it.
    /// </summary>
    public void FinishTutorial() => TutorialComplete?.Invoke();

    /// <summary>Puts the game into the background for a while.</summary>
    public void StayAway(TimeSpan time)
    {
        Game.App.SetFocus(false);
        // The clock jumps while the game is out of focus, so regaining focus happens at the later
        // time. The same amount goes into the stage's total, or the next Start would lose it.
        Game.TimeShift += time;
        _shift += time;
        Game.App.SetFocus(true);
        Game.Step(20);
    }

    public IReadOnlyList<NotificationData> AskForNotices()
    {
        // Handlers run synchronously and may answer through AddNotification, which replaces the
        // list. With no answer, the previous list is returned.
        NotificationsRequest?.Invoke();
        return Notices;
    }

    /// <summary>
    /// The key is the type's short name followed by the id, so id 7 of a type Foo is "Foo7".
    /// SetProgress builds the same key; renaming a progress type changes it.
    /// </summary>
    public T? GetProgress<T>(int id) where T : class => Data.GetValue<T?>(typeof(T).Name + id, null);

    public void SetProgress<T>(int id, T progress) where T : class => Data.SetValue(typeof(T).Name + id, progress);

    public void AddNotification(IReadOnlyList<NotificationData> notifications) => Notices = notifications;

    public ulong GetAvailableSpace() => FreeSpace;

    public string? GetGroup(string testName) => "";

    public T GetGroup<T>() where T : struct, Enum => default;

    public string GetBannerType() => "standard";

    public int GetContentSegment() => 0;

    public bool ValidateLevelPack(out string? error)
    {
        error = null;
        return true;
    }

    public void ReadyToShowEvent() => Heard.Add("ready");

    public void OpenStartScreen() => Heard.Add("menu");

    /// <summary>
    /// Passes the request on to HideLiveOpsUi subscribers and, unlike the other screen calls,
    /// leaves nothing in Heard.
    /// </summary>
    public void CloseStartScreen() => HideLiveOpsUi?.Invoke();

    public void OpenLoadingScreen() => Heard.Add("loading");

    public void OpenAlertPopup(LiveOpsAlertPopupType alertPopupType) => Heard.Add($"{alertPopupType}");

    public void RequestLevelStart(PlayRequestData data) => Heard.Add($"play {data.LevelId}");

    public void RequestPlaySound(AudioType audioType, string clip, bool isOn) => Heard.Add(clip);

    public void Dispose()
    {
        // The game goes first, so it is shut down before its data folder is deleted.
        _game?.Dispose();
        Directory.Delete(_folder, recursive: true);
    }
}
