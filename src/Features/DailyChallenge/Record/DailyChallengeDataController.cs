using System.Globalization;

namespace Twinsight.DailyChallenge;

/// <summary>Keeps the record of the daily challenge, and decides when a month is complete. Each change is saved at once.</summary>
public sealed class DailyChallengeDataController
{
    private const string Key = "DailyChallenge_Data";

    private readonly IDataProvider _store;
    private DateTime? _firstMonth;

    public DailyChallengeDataController(DailyChallengeSettings settings, IDataProvider dataProvider)
    {
        _store = dataProvider;
        Data = dataProvider.GetValue<DailyChallengeCommonData?>(Key, null) ?? NewData(settings);
    }

    /// <summary>A day or its month has another state now.</summary>
    public event Action<DailyChallengeMonthData, DateTime>? ProgressChanged;

    /// <summary>The record of an earlier version has taken this one's place.</summary>
    public event Action? MigrationCompleted;

    /// <summary>A day has another progress; told before <see cref="ProgressChanged"/>.</summary>
    public event Action<DateTime, float>? LevelComplete;

    /// <summary>A month's cup was handed out.</summary>
    public event Action<DailyChallengeMonthData, DateTime>? UpdateAwardState;

    public DailyChallengeCommonData Data { get; private set; }

    /// <summary>The first month of the calendar.</summary>
    public DateTime FirstMonthData => _firstMonth ??= SavedDates.Read(Data.FirstMonthRaw) ?? DailyChallengeTimeManager.Today;

    public bool IsTutorialShown
    {
        get => Data.IsTutorialShown;
        set
        {
            Data.IsTutorialShown = value;
            SaveData();
        }
    }

    private Dictionary<string, DailyChallengeMonthData> Months => Data.Months ??= [];

    /// <summary>The record of a month, which begins when it is first asked for.</summary>
    public DailyChallengeMonthData GetProgressForMonth(DateTime monthDate)
    {
        string key = DailyChallengeMonthData.KeyOf(monthDate);
        if (Months.TryGetValue(key, out var known) && known?.Count == DateTime.DaysInMonth(monthDate.Year, monthDate.Month)) return known;
        var month = Months[key] = new DailyChallengeMonthData(monthDate);
        SaveData();
        return month;
    }

    public float GetProgressForDay(DateTime day) => GetProgressForMonth(day)[day.Day];

    /// <summary>Takes what the game says about a day. One that is done stays done.</summary>
    public void UpdateProgressForDay(DateTime date, float progress)
    {
        if (date.Date > DailyChallengeTimeManager.Today) return;
        var month = GetProgressForMonth(date);
        float known = month[date.Day];
        progress = Math.Clamp(progress, 0, 1);
        if (DailyChallengeConstants.IsComplete(known) || Math.Abs(known - progress) <= DailyChallengeConstants.Epsilon) return;
        month[date.Day] = progress;
        if (DailyChallengeConstants.IsComplete(progress) && CheckCompletedMonth(month)) month.IsCompletedMonth = true;
        SaveData();
        LevelComplete?.Invoke(date, progress);
        ProgressChanged?.Invoke(month, date);
    }

    public int GetCompletedDaysForMonth(DateTime monthDate) => GetProgressForMonth(monthDate).CompletedDays;

    /// <summary>Whether no day of the month is left.</summary>
    public static bool CheckCompletedMonth(DailyChallengeMonthData month)
    {
        for (int day = 1; day <= month.Count; day++)
            if (month[day] < 1) return false;
        return true;
    }

    public void UpdateAwardStateForMonth(DateTime date, bool state)
    {
        var month = GetProgressForMonth(date);
        month.IsAwardReceived = state;
        SaveData();
        UpdateAwardState?.Invoke(month, date);
    }

    /// <summary>How many cups the player has been handed.</summary>
    public int GetCompletedCupsCount() => Months.Values.Count(static month => month.IsAwardReceived);

    /// <summary>The first days of all complete months.</summary>
    public List<DateTime> GetCompletedMonthsDates() => [.. Months.Values.Where(static month => month.IsCompletedMonth).Select(static month => month.GetDateFromKey())];

    /// <summary>How many days of each month are done, by the month's first day.</summary>
    public Dictionary<DateTime, int> GetAllMonthProgress() =>
        Months.Values.ToDictionary(static month => month.GetDateFromKey(), static month => month.IsCompletedMonth ? month.Count : month.CompletedDays);

    /// <summary>Replaces the whole record by what an earlier version has left.</summary>
    public void SetCommonDailyChallengeDataAfterMigration(DailyChallengeCommonData record)
    {
        (Data, _firstMonth) = (record, null);
        SaveData();
        MigrationCompleted?.Invoke();
    }

    private static DailyChallengeCommonData NewData(DailyChallengeSettings settings) => new()
    {
        InstallDateRaw = TextOf(DailyChallengeTimeManager.Now),
        FirstMonthRaw = TextOf(settings.FirstMonthFor(DailyChallengeTimeManager.Today)),
    };

    private static string TextOf(DateTime date) => date.ToBinary().ToString(CultureInfo.InvariantCulture);

    private void SaveData() => _store.SetValue(Key, Data);
}
