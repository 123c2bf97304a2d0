using System.Globalization;
using System.Text.Json.Serialization;

namespace Twinsight.DailyChallenge;

/// <summary>Everything that is saved of the daily challenge.</summary>
public sealed class DailyChallengeCommonData
{
    private readonly Dictionary<string, DailyChallengeMonthData> _months = [];

    public DailyChallengeCommonData() { }

    public DailyChallengeCommonData(DateTime installDate, DailyChallengeSettings settings) => Begin(installDate, settings.FirstMonthFor(installDate));

    /// <summary>When the player began, as <see cref="SavedDates"/> keeps dates.</summary>
    public string InstallDateRaw { get; set; } = "";

    /// <summary>The first month that the calendar shows; only its year and month count.</summary>
    public string FirstMonthRaw { get; set; } = "";

    public bool IsTutorialShown { get; set; }

    /// <summary>The months by their keys, such as "3_2021".</summary>
    public Dictionary<string, DailyChallengeMonthData> Months
    {
        get => _months;
        set
        {
            _months.Clear();
            // A stored record may have some that are none.
            foreach (var (key, month) in value)
            {
                if (!DateTime.TryParseExact(key, "M_yyyy", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
                    || date.Year < DailyChallengeConstants.FirstYear) continue;
                month.Key = DailyChallengeMonthData.GetMonthKey(date);
                _months[month.Key] = month;
            }
        }
    }

    /// <summary>Lets the calendar begin with a month.</summary>
    public void Begin(DateTime installDate, DateTime firstMonth)
    {
        InstallDateRaw = installDate.ToBinary().ToString(CultureInfo.InvariantCulture);
        FirstMonthRaw = firstMonth.ToBinary().ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>The first month that the player has begun, from <paramref name="earliest"/> on; at the latest <paramref name="latest"/>.</summary>
    public DateTime FirstBegun(DateTime earliest, DateTime latest) => Months.Values.Where(static month => month.IsBegun)
        .Select(static month => month.GetDateFromKey()).Where(month => month >= earliest).Append(latest).Min();

    /// <summary>The record of a month, which begins when it is first asked for. One that has another number of days than the calendar begins anew.</summary>
    public DailyChallengeMonthData MonthOf(DateTime date)
    {
        string key = DailyChallengeMonthData.GetMonthKey(date);
        if (Months.GetValueOrDefault(key) is { } known && known.Count == DateTime.DaysInMonth(date.Year, date.Month)) return known;
        return Months[key] = new DailyChallengeMonthData(date);
    }
}

/// <summary>How far each day of a month is, from 0 to 1, and what became of its cup.</summary>
public sealed class DailyChallengeMonthData
{
    [JsonInclude, JsonPropertyName("_days")]
    private float[]? _days;

    public DailyChallengeMonthData() { }

    public DailyChallengeMonthData(DateTime month) => (Key, _days) = (GetMonthKey(month), new float[DateTime.DaysInMonth(month.Year, month.Month)]);

    public string Key { get; set; } = "";

    /// <summary>Whether the player has been handed the cup.</summary>
    public bool IsAwardReceived { get; set; }

    /// <summary>Whether all levels of all days are won.</summary>
    public bool IsCompletedMonth { get; set; }

    /// <summary>How many days it has.</summary>
    public int Count => Days.Length;

    /// <summary>How many of them are done.</summary>
    [JsonIgnore]
    public int CompletedDays => Days.Count(DailyChallengeConstants.IsComplete);

    /// <summary>Whether any of them has some progress.</summary>
    [JsonIgnore]
    public bool IsBegun => Days.Any(static progress => progress > 0);

    private float[] Days => _days ?? [];

    /// <param name="day">From 1.</param>
    public float this[int day]
    {
        get => Days[day - 1];
        set => Days[day - 1] = value;
    }

    public static string GetMonthKey(DateTime month) => string.Create(CultureInfo.InvariantCulture, $"{month.Month}_{month.Year}");

    /// <summary>Whether no day is left.</summary>
    public bool CheckCompletedMonth() => Days.All(static progress => progress >= 1);

    /// <summary>The first day of the month.</summary>
    public DateTime GetDateFromKey()
    {
        string[] parts = Key.Split('_');
        return new DateTime(int.Parse(parts[1], CultureInfo.InvariantCulture), int.Parse(parts[0], CultureInfo.InvariantCulture), 1);
    }
}
