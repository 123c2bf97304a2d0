using System.Globalization;
using System.Text.Json.Serialization;

namespace Twinsight.DailyChallenge;

/// <summary>The saved data of the daily challenge.</summary>
public sealed class DailyChallengeCommonData
{
    private readonly Dictionary<string, DailyChallengeMonthData> _months = [];

    public DailyChallengeCommonData() { }

    public DailyChallengeCommonData(DateTime installDate, DailyChallengeSettings settings) => SetDates(installDate, settings.FirstMonthFor(installDate));

    /// <summary>The date on which the player installed the game, in the format of <see cref="SavedDates"/>.</summary>
    public string InstallDateRaw { get; set; } = "";

    /// <summary>The first month of the calendar, in the format of <see cref="SavedDates"/>. Only year and month are used.</summary>
    public string FirstMonthRaw { get; set; } = "";

    public bool IsTutorialShown { get; set; }

    /// <summary>The months by their keys, such as "3_2021".</summary>
    public Dictionary<string, DailyChallengeMonthData> Months
    {
        get => _months;
        set
        {
            _months.Clear();
            // Damaged data may contain invalid keys.
            foreach (var (key, month) in value)
            {
                if (!DateTime.TryParseExact(key, "M_yyyy", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
                    || date.Year < DailyChallengeConstants.EarliestValidYear) continue;
                month.Key = DailyChallengeMonthData.GetMonthKey(date);
                _months[month.Key] = month;
            }
        }
    }

    /// <summary>Sets the install date and the first month of the calendar.</summary>
    public void SetDates(DateTime installDate, DateTime firstMonth)
    {
        InstallDateRaw = installDate.ToBinary().ToString(CultureInfo.InvariantCulture);
        FirstMonthRaw = firstMonth.ToBinary().ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Returns the first month since <paramref name="earliest"/> in which the player made progress, but at the latest <paramref name="latest"/>.
    /// </summary>
    public DateTime GetFirstMonthWithProgress(DateTime earliest, DateTime latest) => Months.Values.Where(static month => month.HasProgress)
        .Select(static month => month.GetDateFromKey()).Where(month => month >= earliest).Append(latest).Min();

    /// <summary>Returns the data of a month; creates it if it is missing or has the wrong number of days.</summary>
    public DailyChallengeMonthData GetOrAddMonth(DateTime date)
    {
        string key = DailyChallengeMonthData.GetMonthKey(date);
        if (Months.GetValueOrDefault(key) is { } known && known.Count == DateTime.DaysInMonth(date.Year, date.Month)) return known;
        return Months[key] = new DailyChallengeMonthData(date);
    }
}

/// <summary>The progress of each day of a month, from 0 to 1, and the state of its cup.</summary>
public sealed class DailyChallengeMonthData
{
    [JsonInclude, JsonPropertyName("_days")]
    private float[]? _days;

    public DailyChallengeMonthData() { }

    public DailyChallengeMonthData(DateTime month) => (Key, _days) = (GetMonthKey(month), new float[DateTime.DaysInMonth(month.Year, month.Month)]);

    public string Key { get; set; } = "";

    /// <summary>Whether the player has received the cup.</summary>
    public bool IsAwardReceived { get; set; }

    /// <summary>Whether all levels of all days are won.</summary>
    public bool IsCompletedMonth { get; set; }

    /// <summary>The number of days in the month.</summary>
    public int Count => Days.Length;

    /// <summary>The number of completed days.</summary>
    [JsonIgnore]
    public int CompletedDays => Days.Count(DailyChallengeConstants.IsComplete);

    /// <summary>Whether the player has made progress on any day.</summary>
    [JsonIgnore]
    public bool HasProgress => Days.Any(static progress => progress > 0);

    private float[] Days => _days ?? [];

    /// <param name="day">The day of the month, from 1.</param>
    public float this[int day]
    {
        get => Days[day - 1];
        set => Days[day - 1] = value;
    }

    public static string GetMonthKey(DateTime month) => string.Create(CultureInfo.InvariantCulture, $"{month.Month}_{month.Year}");

    /// <summary>Returns whether all days are completed.</summary>
    public bool CheckCompletedMonth() => Days.All(static progress => progress >= 1);

    /// <summary>Returns the first day of the month.</summary>
    public DateTime GetDateFromKey()
    {
        string[] parts = Key.Split('_');
        return new DateTime(int.Parse(parts[1], CultureInfo.InvariantCulture), int.Parse(parts[0], CultureInfo.InvariantCulture), 1);
    }
}
