namespace Twinsight.DailyChallenge;

/// <summary>The daily challenge as the game and its own windows see it: its record, its calendar, its cups, and the windows themselves.</summary>
/// <remarks>It belongs on a node that outlives all scenes. Its windows find it with <c>ProjectContext.Require&lt;DailyChallengeController&gt;()</c>.</remarks>
public sealed class DailyChallengeController(
    DailyChallengeSettings settings, IDataProvider dataProvider, IDailyChallengeAppStateSender game, IDeviceTypeProvider deviceType,
    ILocalizationListener language) : Component
{
    // The scene's alerts lie over the calendar.
    private const int Order = -1;

    private DateTime _today = DailyChallengeTimeManager.Today;
    private DayOfWeek _firstDay = DailyChallengeTimeManager.FirstDayOfWeek;

    /// <summary>A new day has begun; the calendar knows it already.</summary>
    public event Action? OnDateChanged;

    /// <summary>The game's side: it plays the levels.</summary>
    public IDailyChallengeAppStateSender Game => game;

    // These are made with the component, before anybody can ask.
    public DailyChallengeDataController Data { get; private set; } = null!;

    public DailyChallengeCalendarDataController Calendar { get; private set; } = null!;

    public DailyChallengeResourceManager Cups { get; } = new();

    /// <summary>The module's own windows. Those of the scene lie over them, and are closed when they open.</summary>
    public WindowsManager WindowsManager { get; private set; } = null!;

    /// <param name="star">Where the win screen has left its star; it then flies to its day.</param>
    public void OpenCalendar(ShowCalendarPlacement placement, ScreenPlace? star = null)
    {
        // One that its day has already, because that was played again, stays behind.
        if (Calendar.CompletedLevelDate == null) star = null;
        // A star brings the last screen's ground along.
        if (star == null) Afterimage.Leave();
        WindowsManager.Open<DailyChallengeCalendarWindow, DailyChallengeCalendarWindowSettings>(new DailyChallengeCalendarWindowSettings(star));
        game.CloseProjectUI();
        DailyChallengeAnalytics.DailyChallengeCalendarShow(placement);
    }

    /// <summary>To be called by the calendar when it takes input: the first time, it is explained.</summary>
    public void OnCalendarSubscribe()
    {
        if (Data.IsTutorialShown) return;
        Data.IsTutorialShown = true;
        WindowsManager.Open<DailyChallengeTutorialWindow, PagesSettings>(DailyChallengeTutorialWindow.Settings, isPopup: true);
        DailyChallengeAnalytics.DailyChallengeCalendarInfoShow();
    }

    public void CloseDailyUI() => WindowsManager.CloseAll();

    protected override void OnCreate()
    {
        DailyChallengeMigration.Migrate(settings, dataProvider);
        Data = new DailyChallengeDataController(settings, dataProvider);
        Calendar = new DailyChallengeCalendarDataController(Data);
        WindowsManager = WindowsManager.Create("Daily challenge", Node, Order);
        WindowsManager.Initialize(
            new UiSceneSettings().Add(DailyChallengeCalendarWindow.Build).Add(DailyChallengeCupWindow.Build).Add(DailyChallengeTutorialWindow.Build),
            deviceType, language);
        Data.CompletedMonth += game.OnCompletedMonth;
        Data.ProgressChanged += (month, date) => game.OnMonthProgressChanged(date, month.IsCompletedMonth ? month.Count : month.CompletedDays);
        game.LevelStarted += (date, progress, source) =>
        {
            Data.Playing = date;
            DailyChallengeAnalytics.DailyChallengeCalendarPlay(date, progress, Data.GetCompletedDaysForMonth(date), source);
        };
        game.LevelProgressChanged += Data.UpdateProgressForDay;
        game.LevelComplete += Data.UpdateProgressForDay;
        game.CloseDailyUI += CloseDailyUI;
        language.LocalizationChanged += OnLanguageChanged;
        Cups.PreloadCupSprite();
    }

    protected override void OnDestroy() => language.LocalizationChanged -= OnLanguageChanged;

    /// <summary>The weeks may begin with another day now.</summary>
    private void OnLanguageChanged(string code)
    {
        var first = DailyChallengeTimeManager.FirstDayOfWeek;
        if (first == _firstDay) return;
        _firstDay = first;
        Calendar.UpdateAllData();
    }

    protected override void OnUpdate()
    {
        var today = DailyChallengeTimeManager.Today;
        if (today == _today) return;
        _today = today;
        Calendar.UpdateAllData();
        OnDateChanged?.Invoke();
    }
}
