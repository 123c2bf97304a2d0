using System.Globalization;

namespace Twinsight.TodaysGoals;

/// <summary>How much each kind of player has to do for each goal, from the one who plays least on.</summary>
/// <param name="Segments">The player's record names them by their places.</param>
public sealed record TodaysGoalsBalance(TodaysGoalsSegment[] Segments);

/// <summary>A kind of player.</summary>
/// <param name="Tasks">The amount for each goal, by the goal's id.</param>
/// <param name="IsDefault">Whether a new player counts as one of these.</param>
/// <param name="MinActivity">The levels that they win on a usual day, at least.</param>
public sealed record TodaysGoalsSegment(IReadOnlyDictionary<string, int> Tasks, bool IsDefault, int MinActivity);

/// <summary>The goals of a month, three for each day.</summary>
/// <param name="Tasks">Their places tell the day.</param>
public sealed record TodaysGoalsTasks(TodaysGoalsTask[] Tasks)
{
    public const int PerDay = 3;

    private const int LongestMonth = 31;

    /// <summary>Says what would leave a day without a goal or a goal without an amount; null when all is there.</summary>
    public string? FindFault(TodaysGoalsBalance balance)
    {
        if (balance.Segments is not { Length: > 0 } segments || !segments.Any(segment => segment?.IsDefault == true))
            return "there is no kind of player for new ones";
        if (Tasks is not { Length: >= LongestMonth * PerDay }) return "it has no goals for some days of the month";
        foreach (var task in Tasks)
        {
            if (task?.Id == null) return "a goal has no name";
            if (segments.Any(segment => segment?.Tasks?.GetValueOrDefault(task.Id) is not > 0)) return $"some players have no amount for '{task.Id}'";
            if (task.HasAlt && (task.Alt == null || task.Alt.Any(id => Tasks.All(other => other?.Id != id)))) return $"what may replace '{task.Id}' is no goal";
        }
        return null;
    }
}

/// <summary>A goal of a day.</summary>
/// <param name="Alt">Ids of the goals that may take its place when the player can't reach it, if <paramref name="HasAlt"/> says so.</param>
/// <param name="IsAlt">Whether it took another's place.</param>
public sealed record TodaysGoalsTask(string Id, bool HasAlt, IReadOnlyList<string> Alt, bool IsAlt);

/// <summary>When players are offered goals.</summary>
/// <param name="Content">Numbers as texts.</param>
public sealed record TodaysGoalsSettingsModel(IReadOnlyDictionary<string, string> Content)
{
    /// <summary>The levels that the player has won before.</summary>
    public int MinLevels => Number("tdg_min_levels");

    /// <summary>More days than these lie behind the first one.</summary>
    public int MinDays => Number("tdg_min_days");

    /// <summary>The hours of each day for which the goals are there.</summary>
    public int AllottedTime => Hours("tdg_allotted_time");

    /// <summary>The hour with which they begin.</summary>
    public int StartTime => Hours("tdg_start_time");

    private int Hours(string key) => Math.Clamp(Number(key), 0, 24);

    private int Number(string key) => int.TryParse(Content?.GetValueOrDefault(key), CultureInfo.InvariantCulture, out int number) ? number : 0;
}
