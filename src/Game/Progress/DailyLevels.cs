using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Twinsight.Game;

/// <summary>Holds the levels of the daily challenge, once they have been read.</summary>
public sealed class DailyContent
{
    public DailyLevels DailyLevels { get; set; } = new([]);
}

/// <summary>The levels of the daily challenge, three for each day.</summary>
public sealed record DailyLevels(IReadOnlyList<DailyLevel> Levels)
{
    private const int LeapYear = 2024;

    /// <summary>Reads the list; a level whose address names no day is left out.</summary>
    /// <exception cref="JsonException">This is no such list.</exception>
    public static DailyLevels Read(string json)
    {
        var list = JsonSerializer.Deserialize<StoredList>(json, JsonFormat.Standard)?.levels ?? throw new JsonException("There are no levels in it.");
        return new DailyLevels(
            [.. list.Select(static level => DayOf(level.url) is { } date ? new DailyLevel(level.url, level.s, date) : null).OfType<DailyLevel>()]);
    }

    /// <summary>The day of an address such as "/dc/2024_05_03_1", whose year does not count; null for other addresses.</summary>
    public static DateTime? DayOf(string? url)
    {
        string[] parts = (url ?? "").Split('_', '/');
        int[] numbers = [.. parts.Skip(3).Select(static part => int.TryParse(part, CultureInfo.InvariantCulture, out int number) ? number : -1)];
        // In a leap year, since 29 February is a day like any other.
        return numbers is [var month and >= 1 and <= 12, var day and >= 1, ..] && !numbers.Contains(-1) && day <= DateTime.DaysInMonth(LeapYear, month)
            ? new DateTime(LeapYear, month, day)
            : null;
    }

    private sealed record StoredList(List<StoredLevel>? levels);

    private sealed record StoredLevel(string url, int s);
}

/// <summary>A level of a calendar day.</summary>
/// <param name="url">Where its pictures are.</param>
/// <param name="place">Its place among the day's three, from 1.</param>
/// <param name="date">The day. In the list its year does not count; of the level in play it is the day that the player chose.</param>
public sealed class DailyLevel(string url, int place, DateTime date) : Level(url, false, 0)
{
    public int Place { get; } = place;

    public DateTime Date { get; } = date;
}

/// <summary>How far the player got on a calendar day.</summary>
public sealed class DailyLevelProgress(int actual, int completeCount, bool isComplete)
{
    /// <summary>How many levels a day has.</summary>
    public const int LevelsCountInDays = 3;

    /// <summary>The record of a day of which only <see cref="Progress"/> is known.</summary>
    public static DailyLevelProgress Of(float progress)
    {
        var (won, begun) = Math.DivRem((int)Math.Round(progress * LevelsCountInDays * 2), 2);
        return new DailyLevelProgress(won + 1, won, won == LevelsCountInDays) { ActualLevelProgress = begun };
    }

    /// <summary>Whether all levels of the day are won.</summary>
    [JsonPropertyName("isComplete")]
    public bool IsComplete { get; set; } = isComplete;

    /// <summary>The level to play next, from 1; 4 when all are won.</summary>
    [JsonPropertyName("actual")]
    public int Actual { get; set; } = actual;

    [JsonPropertyName("completeCount")]
    public int CompleteCount { get; set; } = completeCount;

    /// <summary>How much of the level in play is found, in percent.</summary>
    [JsonPropertyName("progress")]
    public int ActualLevelProgress { get; set; }

    /// <summary>How much of the day is done, from 0 to 1. A level that has been begun counts half, however far it is.</summary>
    [JsonIgnore]
    public float Progress => Math.Min(1, (CompleteCount + (ActualLevelProgress > 0 ? 0.5f : 0)) / LevelsCountInDays);

    /// <summary>The place of the level to play next among the day's, from 0.</summary>
    [JsonIgnore]
    public int LevelIndex => Math.Clamp(Actual - 1, 0, LevelsCountInDays - 1);
}
