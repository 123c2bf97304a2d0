namespace Twinsight.DailyChallenge;

/// <summary>The entry point of the daily challenge. Gives access to its saved progress, calendar, cups and windows.</summary>
/// <remarks>Add it to a node that persists across scenes. The windows find it with <c>ProjectContext.Require&lt;DailyChallengeController&gt;()</c>.</remarks>
public sealed class DailyChallengeController(
    DailyChallengeSettings settings, IDataProvider dataProvider, IDailyChallengeAppStateSender game, IDeviceTypeProvider deviceType,
    ILocalizationListener language) : Component
{
    // The scene's alerts must appear above the calendar.
    private const int Order = -1;

    private DateTime _today = DailyChallengeTimeManager.Today;
    private DayOfWeek _firstDayOfWeek = DailyChallengeTimeManager.FirstDayOfWeek;

    /// <summary>Raised when a new day has begun, after the calendar was updated.</summary>
    public event Action? OnDateChanged;

    /// <summary>The game's implementation, which plays the levels.</summary>
    public IDailyChallengeAppStateSender Game => game;

    // Set in OnCreate, before they are first used.
    public DailyChallengeDataController Data { get; private set; } = null!;

    public DailyChallengeCalendarDataController Calendar { get; private set; } = null!;

    public DailyChallengeResourceManager Cups { get; } = new();

    /// <summary>The manager of the daily challenge's own windows. Windows of the scene appear above them, and are closed when the calendar opens.</summary>
    public WindowsManager WindowsManager { get; private set; } = null!;

    /// <param name="star">The position of the new star on the win screen, from which it flies to its day; null for no animation.</param>
    public void OpenCalendar(ShowCalendarPlacement placement, ScreenArea? star = null)
    {
        // A day that was completed before already has its star, so there is nothing to animate.
        if (Calendar.CompletedLevelDate == null) star = null;
        // The star animation covers the new window with the previous background itself.
        if (star == null) Afterimage.Show();
        WindowsManager.Open<DailyChallengeCalendarWindow, DailyChallengeCalendarWindowSettings>(new DailyChallengeCalendarWindowSettings(star));
        game.CloseProjectUI();
        DailyChallengeAnalytics.DailyChallengeCalendarShow(placement);
    }

    /// <summary>Called when the calendar starts to accept input. Shows the tutorial the first time.</summary>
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
            Data.LastStartedDay = date;
            DailyChallengeAnalytics.DailyChallengeCalendarPlay(date, progress, Data.GetCompletedDaysForMonth(date), source);
        };
        game.LevelProgressChanged += Data.UpdateProgressForDay;
        game.LevelComplete += Data.UpdateProgressForDay;
        game.CloseDailyUI += CloseDailyUI;
        language.LocalizationChanged += OnLanguageChanged;
        Cups.PreloadCupSprite();
    }

    protected override void OnDestroy() => language.LocalizationChanged -= OnLanguageChanged;

    /// <summary>Updates the calendar if the week starts on another day in the new language.</summary>
    private void OnLanguageChanged(string code)
    {
        var first = DailyChallengeTimeManager.FirstDayOfWeek;
        if (first == _firstDayOfWeek) return;
        _firstDayOfWeek = first;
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
