using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Twinsight.Game;

/// <summary>Holds the levels of the daily challenge; empty until they have been loaded.</summary>
public sealed class DailyContent
{
    public DailyLevels DailyLevels { get; set; } = new([]);
}

/// <summary>The levels of the daily challenge, three for each day.</summary>
public sealed record DailyLevels(IReadOnlyList<DailyLevel> Levels)
{
    private const int LeapYear = 2024;

    /// <summary>Parses the list of levels. Levels without a date in their path are skipped.</summary>
    /// <exception cref="JsonException">The text is not a list of levels.</exception>
    public static DailyLevels Parse(string json)
    {
        var list = JsonSerializer.Deserialize<StoredList>(json, JsonFormat.Standard)?.levels ?? throw new JsonException("The list has no levels.");
        return new DailyLevels(
            [.. list.Select(static level => ParseDate(level.url) is { } date ? new DailyLevel(level.url, level.s, date) : null).OfType<DailyLevel>()]);
    }

    /// <summary>Returns the date in a path such as "/dc/2024_05_03_1", always with the same leap year; null if there is no date in the path.</summary>
    public static DateTime? ParseDate(string? url)
    {
        string[] parts = (url ?? "").Split('_', '/');
        int[] numbers = [.. parts.Skip(3).Select(static part => int.TryParse(part, CultureInfo.InvariantCulture, out int number) ? number : -1)];
        // A leap year, so that 29 February is valid.
        return numbers is [var month and >= 1 and <= 12, var day and >= 1, ..] && !numbers.Contains(-1) && day <= DateTime.DaysInMonth(LeapYear, month)
            ? new DateTime(LeapYear, month, day)
            : null;
    }

    private sealed record StoredList(List<StoredLevel>? levels);

    private sealed record StoredLevel(string url, int s);
}

/// <summary>A level of the daily challenge.</summary>
/// <param name="url">The path of the level.</param>
/// <param name="place">The position of the level among the three levels of its day, from 1.</param>
/// <param name="date">The day of the level. The year only matters for the level being played; in the list it is always the same.</param>
public sealed class DailyLevel(string url, int place, DateTime date) : Level(url, false, 0)
{
    public int Place { get; } = place;

    public DateTime Date { get; } = date;
}

/// <summary>The progress on one day of the daily challenge.</summary>
public sealed class DailyLevelProgress(int actual, int completeCount, bool isComplete)
{
    /// <summary>The number of levels per day.</summary>
    public const int LevelsCountInDays = 3;

    /// <summary>Creates the progress of a day from its <see cref="Progress"/> value.</summary>
    public static DailyLevelProgress FromProgress(float progress)
    {
        var (won, begun) = Math.DivRem((int)Math.Round(progress * LevelsCountInDays * 2), 2);
        return new DailyLevelProgress(won + 1, won, won == LevelsCountInDays) { ActualLevelProgress = begun };
    }

    /// <summary>Whether all levels of the day are won.</summary>
    [JsonPropertyName("isComplete")]
    public bool IsComplete { get; set; } = isComplete;

    /// <summary>The number of the next level to play, from 1; 4 when all are won.</summary>
    [JsonPropertyName("actual")]
    public int Actual { get; set; } = actual;

    [JsonPropertyName("completeCount")]
    public int CompleteCount { get; set; } = completeCount;

    /// <summary>The percentage of differences found in the next level to play.</summary>
    [JsonPropertyName("progress")]
    public int ActualLevelProgress { get; set; }

    /// <summary>The progress of the day from 0 to 1. A level that was started but not won counts as half.</summary>
    [JsonIgnore]
    public float Progress => Math.Min(1, (CompleteCount + (ActualLevelProgress > 0 ? 0.5f : 0)) / LevelsCountInDays);

    /// <summary>The index of the next level to play, from 0.</summary>
    [JsonIgnore]
    public int LevelIndex => Math.Clamp(Actual - 1, 0, LevelsCountInDays - 1);
}
