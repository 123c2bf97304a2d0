namespace Twinsight.DailyChallenge;

/// <summary>Keeps the record of the daily challenge, and decides when a month is complete. Each change is saved at once.</summary>
public sealed class DailyChallengeDataController(DailyChallengeSettings settings, IDataProvider dataProvider)
{
    internal const string Key = "DailyChallenge_Data";

    /// <summary>A day of a month has another progress now.</summary>
    public event Action<DailyChallengeMonthData, DateTime>? ProgressChanged;

    /// <summary>The same with the progress itself; told before <see cref="ProgressChanged"/>.</summary>
    public event Action<DateTime, float>? LevelComplete;

    /// <summary>The last open day of a month was completed. Nobody has been told of that day yet.</summary>
    public event Action<DateTime>? CompletedMonth;

    /// <summary>A month's cup was handed out.</summary>
    public event Action<DailyChallengeMonthData, DateTime>? UpdateAwardState;

    public DailyChallengeCommonData Data { get; } = Read(settings, dataProvider);

    /// <summary>The first month of the calendar; where that can't be told any more, the first of which there is a record.</summary>
    public DateTime FirstMonthData => SavedDates.Read(Data.FirstMonthRaw) is { Year: >= DailyChallengeConstants.FirstYear } first ? first
        : Data.Months.Values.Select(static month => month.GetDateFromKey()).Where(static month => month.Year >= DailyChallengeConstants.FirstYear)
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
    /// The day whose level was begun last. It counts also when the clock is set back
    /// meanwhile, or the player travels to where it is still yesterday.
    /// </summary>
    public DateTime Playing { get; set; }

    /// <summary>The record of a month, which begins when it is first asked for.</summary>
    public DailyChallengeMonthData GetProgressForMonth(DateTime monthDate)
    {
        var known = Data.Months.GetValueOrDefault(DailyChallengeMonthData.GetMonthKey(monthDate));
        var month = Data.MonthOf(monthDate);
        if (month != known) SaveData();
        return month;
    }

    public float GetProgressForDay(DateTime day) => GetProgressForMonth(day)[day.Day];

    /// <summary>Lets the calendar begin now, or with the first month in which the player has won something, if the clock was wrong when he began.</summary>
    /// <remarks>One that was ahead would keep the days from him that are missed until then; one that was behind leaves years of empty months.</remarks>
    internal void MendFirstMonth()
    {
        var now = DailyChallengeTimeManager.Now;
        if (now < DailyChallengeConstants.FirstDay || SavedDates.Read(Data.InstallDateRaw) is not { } install) return;
        // Whoever travels west may live through the day before once more.
        bool wasAhead = install.Date > now.Date.AddDays(1);
        bool wasBehind = install < DailyChallengeConstants.FirstDay && !DailyChallengeMigration.HasEarlierVersion(dataProvider);
        if (!wasAhead && !wasBehind) return;
        Data.Begin(now, Data.FirstBegun(DailyChallengeConstants.FirstDay, settings.FirstMonthFor(now)));
        SaveData();
    }

    /// <summary>Takes what the game says about a day. One that is done stays done.</summary>
    public void UpdateProgressForDay(DateTime date, float progress)
    {
        if (date.Date > DailyChallengeTimeManager.Today && date.Date != Playing.Date) return;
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

    /// <summary>Wins the first days of a month that are not won, for makers; also those that are still to come.</summary>
    /// <returns>How many there were.</returns>
    public int CompleteDays(DateTime monthDate, int count)
    {
        int done = 0;
        var playing = Playing;
        for (int day = 1; day <= GetProgressForMonth(monthDate).Count && done < count; day++)
        {
            if (DailyChallengeConstants.IsComplete(GetProgressForMonth(monthDate)[day])) continue;
            Playing = new DateTime(monthDate.Year, monthDate.Month, day);
            UpdateProgressForDay(Playing, 1);
            done++;
        }
        Playing = playing;
        return done;
    }

    /// <summary>Begins a month anew, for makers.</summary>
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

    /// <summary>How many cups the player has been handed.</summary>
    public int GetCompletedCupsCount() => Data.Months.Values.Count(static month => month.IsAwardReceived);

    /// <summary>The first days of the months that are done.</summary>
    public IEnumerable<DateTime> GetCompletedMonthsDates() =>
        Data.Months.Values.Where(static month => month.IsCompletedMonth).Select(static month => month.GetDateFromKey());

    /// <summary>How many days of each month are done, by the month's first day.</summary>
    public Dictionary<DateTime, int> GetAllMonthProgress() => Data.Months.Values.Where(month => month.IsBegun || IsInCalendar(month))
        .ToDictionary(static month => month.GetDateFromKey(), static month => month.IsCompletedMonth ? month.Count : month.CompletedDays);

    /// <summary>How many levels are left on the days up to today.</summary>
    public int GetAvailableLevels()
    {
        var today = DailyChallengeTimeManager.Today;
        double left = 0;
        foreach (var month in Data.Months.Values.Where(IsInCalendar))
        {
            int age = DailyChallengeTimeManager.MonthDifference(today, month.GetDateFromKey());
            // A clock that was ahead has left months that are still to come.
            int last = age > 0 ? month.Count : age == 0 ? today.Day : 0;
            for (int day = 1; day <= last; day++) left += 1 - month[day];
        }
        // Thirds do not add up to whole numbers exactly.
        return (int)Math.Ceiling(left * 3 - 0.01);
    }

    internal static DailyChallengeCommonData Read(DailyChallengeSettings settings, IDataProvider store) =>
        store.GetValue<DailyChallengeCommonData?>(Key, null) ?? new DailyChallengeCommonData(DailyChallengeTimeManager.Now, settings);

    /// <summary>False for a month that only a clock which was behind has begun.</summary>
    private bool IsInCalendar(DailyChallengeMonthData month) => DailyChallengeTimeManager.MonthDifference(month.GetDateFromKey(), FirstMonthData) >= 0;

    private void SaveData() => dataProvider.SetValue(Key, Data);
}
