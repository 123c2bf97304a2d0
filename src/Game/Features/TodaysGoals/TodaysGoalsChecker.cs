using Twinsight.TodaysGoals;

namespace Twinsight.Game;

/// <summary>Knows how many levels of each kind are left for the player today.</summary>
/// <param name="dailyLevels">The levels of the daily challenge that can still be won.</param>
/// <param name="eventLevels">Those of an event that lasts for <see cref="HoursOfEvent"/> at least.</param>
public sealed class TodaysGoalsChecker(LevelsContent levels, EventsCounter counter, Func<int> dailyLevels, Func<int> eventLevels) : ITodaysGoalsChecker
{
    public const double HoursOfEvent = 24;

    public bool IsGoalAvailable(string id, int value) => Enum.TryParse<TodaysGoalsEvents>(id, out var goal) && goal switch
    {
        TodaysGoalsEvents.tg_regular_lvls => levels.LadderLength - counter.GetSingle(Counters.MainProgress) >= value,
        TodaysGoalsEvents.tg_dc_lvls => dailyLevels() >= value,
        TodaysGoalsEvents.tg_liveops_lvls => eventLevels() >= value,
        _ => IsGoalAvailable(nameof(TodaysGoalsEvents.tg_regular_lvls), value) || dailyLevels() >= value || eventLevels() >= value,
    };
}
