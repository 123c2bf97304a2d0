using System.Text.Json.Serialization;

namespace Twinsight.Game;

/// <summary>Holds the levels of the daily challenge, once they have been read.</summary>
public sealed class DailyContent
{
    public DailyLevels DailyLevels { get; set; } = new();
}

/// <summary>The levels of the daily challenge, three for each day.</summary>
public sealed class DailyLevels
{
    public List<DailyLevel> levels { get; set; } = [];
}

/// <summary>A level of a calendar day.</summary>
/// <param name="url">Where its pictures are.</param>
/// <param name="s">Its place among the day's three, from 1.</param>
/// <param name="date">The day; its year does not count.</param>
public sealed class DailyLevel(string url, int s, DateTime date) : Level(url, false, 0)
{
    public new int s { get; } = s;

    public DateTime Date { get; } = date;
}

/// <summary>How far the player got on a calendar day.</summary>
public sealed class DailyLevelProgress(int actual, int completeCount, bool isComplete)
{
    /// <summary>How many levels a day has.</summary>
    public const int LevelsCountInDays = 3;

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
