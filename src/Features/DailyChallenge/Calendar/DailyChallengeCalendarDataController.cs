namespace Twinsight.DailyChallenge;

/// <summary>Converts the saved progress to calendar pages, and tracks which page to open and which day was just completed.</summary>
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

    /// <summary>Raised when the pages have changed.</summary>
    public event Action? OnCalendarDataChanged;

    /// <summary>The pages, oldest month first; the last one is the current month.</summary>
    public IReadOnlyList<DailyChallengeCalendarMonthData> Months => _months;

    /// <summary>The index of the page to open; -1 opens the first one. The calendar updates it when the player turns a page.</summary>
    public int OpeningMonthIndex { get; set; } = -1;

    /// <summary>The indices of completed months whose cup the player has not received yet.</summary>
    public IReadOnlyList<int> MonthIndicesForAnimation =>
        [.. Enumerable.Range(0, _months.Count).Where(i => _months[i] is { IsCompletedMonth: true, IsAwardReceived: false })];

    /// <summary>The day that was just completed and whose star animation has not been played yet. The calendar clears it when it opens.</summary>
    public DateTime? CompletedLevelDate { get; set; }

    /// <summary>Called before the calendar opens from the menu: cancels the star animation and selects the latest month with a day to play.</summary>
    public void ResetSelectedMonthForBanner()
    {
        CompletedLevelDate = null;
        UpdateAllData();
        int open = _months.FindLastIndex(static month => !month.IsCompletedAllAvailableDays);
        OpeningMonthIndex = open >= 0 ? open : _months.Count - 1;
    }

    /// <summary>Rebuilds all pages.</summary>
    public void UpdateAllData()
    {
        _months.Clear();
        _data.CorrectFirstMonth();
        var today = DailyChallengeTimeManager.Today;
        // If the clock was set back to before the first month, the calendar still shows the current month.
        var first = _data.FirstMonthData < today ? _data.FirstMonthData : today;
        for (var month = new DateTime(first.Year, first.Month, 1); month <= today; month = month.AddMonths(1)) _months.Add(CreateMonthData(month));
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
        if (page >= 0) _months[page] = CreateMonthData(monthDate);
    }

    private int IndexOf(DateTime date) => _months.FindIndex(month => month.IsSameMonth(date));

    private DailyChallengeCalendarMonthData CreateMonthData(DateTime date)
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
