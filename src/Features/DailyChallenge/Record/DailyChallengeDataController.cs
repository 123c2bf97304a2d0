namespace Twinsight.DailyChallenge;

/// <summary>Saves the progress of the daily challenge and detects completed months. Each change is saved immediately.</summary>
public sealed class DailyChallengeDataController(DailyChallengeSettings settings, IDataProvider dataProvider)
{
    internal const string Key = "DailyChallenge_Data";

    /// <summary>Raised with a month and a date when the progress of that day has changed.</summary>
    public event Action<DailyChallengeMonthData, DateTime>? ProgressChanged;

    /// <summary>Raised with a day and its progress, just before <see cref="ProgressChanged"/>.</summary>
    public event Action<DateTime, float>? LevelComplete;

    /// <summary>Raised when all days of a month are completed, before <see cref="LevelComplete"/> is raised for the last of them.</summary>
    public event Action<DateTime>? CompletedMonth;

    /// <summary>Raised when the state of a month's cup has changed.</summary>
    public event Action<DailyChallengeMonthData, DateTime>? UpdateAwardState;

    public DailyChallengeCommonData Data { get; } = Load(settings, dataProvider);

    /// <summary>The first month of the calendar. If the saved date is invalid, the first month with saved data.</summary>
    public DateTime FirstMonthData => SavedDates.Read(Data.FirstMonthRaw) is { Year: >= DailyChallengeConstants.EarliestValidYear } first ? first
        : Data.Months.Values.Select(static month => month.GetDateFromKey()).Where(static month => month.Year >= DailyChallengeConstants.EarliestValidYear)
            .DefaultIfEmpty(settings.FirstMonthFor(DailyChallengeTimeManager.Today)).Min();

    public bool IsTutorialShown
    {
        get => Data.IsTutorialShown;
        set
        {
            Data.IsTutorialShown = value;
            SaveData();
        }
    }

    /// <summary>
    /// The day whose level was started last. Its progress is saved even if the day is in the
    /// future by now, after the clock was set back or the player has changed time zones.
    /// </summary>
    public DateTime LastStartedDay { get; set; }

    /// <summary>Returns the data of a month; creates it if it is missing.</summary>
    public DailyChallengeMonthData GetProgressForMonth(DateTime monthDate)
    {
        var known = Data.Months.GetValueOrDefault(DailyChallengeMonthData.GetMonthKey(monthDate));
        var month = Data.GetOrAddMonth(monthDate);
        if (month != known) SaveData();
        return month;
    }

    public float GetProgressForDay(DateTime day) => GetProgressForMonth(day)[day.Day];

    /// <summary>Corrects the first month of the calendar if the system clock was wrong when the player started.</summary>
    /// <remarks>A clock that was ahead would hide months that the player can still play; a clock that was behind would add years of empty months.</remarks>
    internal void CorrectFirstMonth()
    {
        var now = DailyChallengeTimeManager.Now;
        if (now < DailyChallengeConstants.EarliestValidDate || SavedDates.Read(Data.InstallDateRaw) is not { } install) return;
        // Allow for one day: after a journey to the west, the local date may be the previous day again.
        bool wasAhead = install.Date > now.Date.AddDays(1);
        bool wasBehind = install < DailyChallengeConstants.EarliestValidDate && !DailyChallengeMigration.HasEarlierVersion(dataProvider);
        if (!wasAhead && !wasBehind) return;
        Data.SetDates(now, Data.GetFirstMonthWithProgress(DailyChallengeConstants.EarliestValidDate, settings.FirstMonthFor(now)));
        SaveData();
    }

    /// <summary>Saves the progress of a day as reported by the game. A completed day stays completed.</summary>
    public void UpdateProgressForDay(DateTime date, float progress)
    {
        if (date.Date > DailyChallengeTimeManager.Today && date.Date != LastStartedDay.Date) return;
        var month = GetProgressForMonth(date);
        float known = month[date.Day];
        progress = Math.Clamp(progress, 0, 1);
        if (DailyChallengeConstants.IsComplete(known) || Math.Abs(known - progress) <= DailyChallengeConstants.Epsilon) return;
        month[date.Day] = progress;
        bool isNowComplete = !month.IsCompletedMonth && month.CheckCompletedMonth();
        month.IsCompletedMonth |= isNowComplete;
        SaveData();
        if (isNowComplete) CompletedMonth?.Invoke(date);
        LevelComplete?.Invoke(date, progress);
        ProgressChanged?.Invoke(month, date);
    }

    /// <summary>Completes the first open days of a month, including future days. Used by the developer panel (F12).</summary>
    /// <returns>The number of days that were completed.</returns>
    public int CompleteDays(DateTime monthDate, int count)
    {
        int done = 0;
        var playing = LastStartedDay;
        for (int day = 1; day <= GetProgressForMonth(monthDate).Count && done < count; day++)
        {
            if (DailyChallengeConstants.IsComplete(GetProgressForMonth(monthDate)[day])) continue;
            LastStartedDay = new DateTime(monthDate.Year, monthDate.Month, day);
            UpdateProgressForDay(LastStartedDay, 1);
            done++;
        }
        LastStartedDay = playing;
        return done;
    }

    /// <summary>Resets the progress of a month. Used by the developer panel (F12).</summary>
    public void ResetMonth(DateTime monthDate)
    {
        Data.Months.Remove(DailyChallengeMonthData.GetMonthKey(monthDate));
        ProgressChanged?.Invoke(GetProgressForMonth(monthDate), monthDate);
    }

    public int GetCompletedDaysForMonth(DateTime monthDate) => GetProgressForMonth(monthDate).CompletedDays;

    public void UpdateAwardStateForMonth(DateTime date, bool state)
    {
        var month = GetProgressForMonth(date);
        month.IsAwardReceived = state;
        SaveData();
        UpdateAwardState?.Invoke(month, date);
    }

    /// <summary>Returns how many cups the player has received.</summary>
    public int GetCompletedCupsCount() => Data.Months.Values.Count(static month => month.IsAwardReceived);

    /// <summary>Returns the first day of each completed month.</summary>
    public IEnumerable<DateTime> GetCompletedMonthsDates() =>
        Data.Months.Values.Where(static month => month.IsCompletedMonth).Select(static month => month.GetDateFromKey());

    /// <summary>Returns the number of completed days in each month, by the first day of the month.</summary>
    public Dictionary<DateTime, int> GetAllMonthProgress() => Data.Months.Values.Where(month => month.HasProgress || IsInCalendar(month))
        .ToDictionary(static month => month.GetDateFromKey(), static month => month.IsCompletedMonth ? month.Count : month.CompletedDays);

    /// <summary>Returns how many levels are left on all days up to today.</summary>
    public int GetAvailableLevels()
    {
        var today = DailyChallengeTimeManager.Today;
        double left = 0;
        foreach (var month in Data.Months.Values.Where(IsInCalendar))
        {
            int age = DailyChallengeTimeManager.MonthDifference(today, month.GetDateFromKey());
            // A wrong system clock may have added months that are in the future.
            int last = age > 0 ? month.Count : age == 0 ? today.Day : 0;
            for (int day = 1; day <= last; day++) left += 1 - month[day];
        }
        // Each level counts as a third of a day; sums of thirds are not exact.
        return (int)Math.Ceiling(left * 3 - 0.01);
    }

    internal static DailyChallengeCommonData Load(DailyChallengeSettings settings, IDataProvider store) =>
        store.GetValue<DailyChallengeCommonData?>(Key, null) ?? new DailyChallengeCommonData(DailyChallengeTimeManager.Now, settings);

    /// <summary>Whether the month is part of the calendar. Earlier months were added by a wrong system clock.</summary>
    private bool IsInCalendar(DailyChallengeMonthData month) => DailyChallengeTimeManager.MonthDifference(month.GetDateFromKey(), FirstMonthData) >= 0;

    private void SaveData() => dataProvider.SetValue(Key, Data);
}
