namespace Twinsight.DailyChallenge;

/// <summary>Lays the record out as the pages of the calendar, and knows which page is to open and which day was just won.</summary>
public sealed class DailyChallengeCalendarDataController
{
    private readonly DailyChallengeDataController _data;
    private readonly List<DailyChallengeCalendarMonthData> _months = [];

    public DailyChallengeCalendarDataController(DailyChallengeDataController dataController)
    {
        _data = dataController;
        dataController.LevelComplete += OnLevelComplete;
        dataController.ProgressChanged += OnProgressChanged;
        dataController.UpdateAwardState += OnUpdateAwardStateForMonth;
        UpdateAllData();
    }

    /// <summary>The pages show something else now.</summary>
    public event Action? OnCalendarDataChanged;

    /// <summary>The pages, the oldest month first; the last one is the present month.</summary>
    public IReadOnlyList<DailyChallengeCalendarMonthData> Months => _months;

    /// <summary>The page to open on, or -1; the calendar keeps it at the page that it shows.</summary>
    public int OpeningMonthIndex { get; set; } = -1;

    /// <summary>The pages of complete months whose cup is still to be handed over.</summary>
    public IReadOnlyList<int> MonthIndicesForAnimation =>
        [.. Enumerable.Range(0, _months.Count).Where(i => _months[i] is { IsCompletedMonth: true, IsAwardReceived: false })];

    /// <summary>The day that was completed just now, whose star is still to fly; whoever lets it fly clears this.</summary>
    public DateTime? CompletedLevelDate { get; set; }

    /// <summary>Before the calendar opens from the menu: no star is to fly, and the latest page with a day to play comes first.</summary>
    public void ResetSelectedMonthForBanner()
    {
        CompletedLevelDate = null;
        UpdateAllData();
        int open = _months.FindLastIndex(static month => !month.IsCompletedAllAvailableDays);
        OpeningMonthIndex = open >= 0 ? open : _months.Count - 1;
    }

    /// <summary>Begins all pages anew, as on a new day.</summary>
    public void UpdateAllData()
    {
        _months.Clear();
        _data.MendFirstMonth();
        var today = DailyChallengeTimeManager.Today;
        // Whoever sets the clock back still has the present month.
        var first = _data.FirstMonthData < today ? _data.FirstMonthData : today;
        for (var month = new DateTime(first.Year, first.Month, 1); month <= today; month = month.AddMonths(1)) _months.Add(PageOf(month));
        OpeningMonthIndex = IndexOf(CompletedLevelDate ?? today);
        OnCalendarDataChanged?.Invoke();
    }

    private void OnLevelComplete(DateTime date, float progress) => CompletedLevelDate = DailyChallengeConstants.IsComplete(progress) ? date.Date : null;

    private void OnProgressChanged(DailyChallengeMonthData month, DateTime monthDate)
    {
        UpdateCurrentMonth(monthDate);
        OpeningMonthIndex = IndexOf(monthDate);
        OnCalendarDataChanged?.Invoke();
    }

    private void OnUpdateAwardStateForMonth(DailyChallengeMonthData month, DateTime monthDate)
    {
        UpdateCurrentMonth(monthDate);
        OnCalendarDataChanged?.Invoke();
    }

    private void UpdateCurrentMonth(DateTime monthDate)
    {
        int page = IndexOf(monthDate);
        if (page >= 0) _months[page] = PageOf(monthDate);
    }

    private int IndexOf(DateTime date) => _months.FindIndex(month => month.IsSameMonth(date));

    private DailyChallengeCalendarMonthData PageOf(DateTime date)
    {
        var first = new DateTime(date.Year, date.Month, 1);
        var month = _data.GetProgressForMonth(first);
        var days = new List<DailyChallengeCalendarDayData>();
        int blanks = ((int)first.DayOfWeek - (int)DailyChallengeTimeManager.FirstDayOfWeek + 7) % 7;
        for (int i = 0; i < blanks; i++) days.Add(DailyChallengeCalendarDayData.Blank);
        bool isAllDone = true;
        for (int day = 1; day <= month.Count; day++)
        {
            var at = first.AddDays(day - 1);
            var cell = new DailyChallengeCalendarDayData(at, month[day], DailyChallengeDayState.Day);
            days.Add(cell);
            isAllDone &= cell.IsComplete || cell.IsLocked;
        }
        return new DailyChallengeCalendarMonthData(first, days, month.IsAwardReceived, month.IsCompletedMonth, month.IsCompletedMonth || isAllDone);
    }
}
