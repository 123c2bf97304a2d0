using System.Globalization;

namespace Twinsight.TodaysGoals;

/// <summary>The target of each goal for each segment of players, from the least active segment.</summary>
/// <param name="Segments">The segments. Saved data refers to them by index.</param>
public sealed record TodaysGoalsBalance(TodaysGoalsSegment[] Segments);

/// <summary>A segment of players with similar activity.</summary>
/// <param name="Tasks">The target for each goal, by the goal's id.</param>
/// <param name="IsDefault">Whether new players start in this segment.</param>
/// <param name="MinActivity">The minimum number of levels that these players win on an average day.</param>
public sealed record TodaysGoalsSegment(IReadOnlyDictionary<string, int> Tasks, bool IsDefault, int MinActivity);

/// <summary>The goals of a month, three for each day.</summary>
/// <param name="Tasks">The goals in the order of the days.</param>
public sealed record TodaysGoalsTasks(TodaysGoalsTask[] Tasks)
{
    public const int PerDay = 3;

    private const int LongestMonth = 31;

    /// <summary>Returns an error if a day has no goals or a goal has no target; null when everything is complete.</summary>
    public string? FindFault(TodaysGoalsBalance balance)
    {
        if (balance.Segments is not { Length: > 0 } segments || !segments.Any(segment => segment?.IsDefault == true))
            return "no player segment is the default for new players";
        if (Tasks is not { Length: >= LongestMonth * PerDay }) return "some days of the month have no goals";
        foreach (var task in Tasks)
        {
            if (task?.Id == null) return "a goal has no id";
            if (segments.Any(segment => segment?.Tasks?.GetValueOrDefault(task.Id) is not > 0)) return $"a player segment has no target for '{task.Id}'";
            if (task.HasAlt && (task.Alt == null || task.Alt.Any(id => Tasks.All(other => other?.Id != id)))) return $"the alternatives for '{task.Id}' contain an unknown goal";
        }
        return null;
    }
}

/// <summary>A goal of a day.</summary>
/// <param name="Alt">The ids of goals that can replace this one if the player can't reach it. Used only if <paramref name="HasAlt"/> is true.</param>
/// <param name="IsAlt">Whether the goal replaces another one.</param>
public sealed record TodaysGoalsTask(string Id, bool HasAlt, IReadOnlyList<string> Alt, bool IsAlt);

/// <summary>The conditions for offering goals to a player.</summary>
/// <param name="Content">The settings by name, with numbers as text.</param>
public sealed record TodaysGoalsSettingsModel(IReadOnlyDictionary<string, string> Content)
{
    /// <summary>The number of levels that the player must have won before.</summary>
    public int MinLevels => Number("tdg_min_levels");

    /// <summary>The number of days that must have passed since the first day.</summary>
    public int MinDays => Number("tdg_min_days");

    /// <summary>The number of hours per day in which the goals are available.</summary>
    public int AllottedTime => Hours("tdg_allotted_time");

    /// <summary>The hour at which the goals become available.</summary>
    public int StartTime => Hours("tdg_start_time");

    private int Hours(string key) => Math.Clamp(Number(key), 0, 24);

    private int Number(string key) => int.TryParse(Content?.GetValueOrDefault(key), CultureInfo.InvariantCulture, out int number) ? number : 0;
}
