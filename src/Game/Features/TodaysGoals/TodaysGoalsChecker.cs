using Twinsight.TodaysGoals;

namespace Twinsight.Game;

/// <summary>Checks whether the player has enough levels left today to reach a goal.</summary>
/// <param name="dailyLevels">Returns the number of daily challenge levels that can still be won.</param>
/// <param name="eventLevels">Returns the number of event levels that can still be won; 0 if the event ends in less than <see cref="MinEventHours"/> hours.</param>
public sealed class TodaysGoalsChecker(LevelsContent levelsContent, EventsCounter eventsCounter, Func<int> dailyLevels, Func<int> eventLevels)
    : ITodaysGoalsChecker
{
    public const double MinEventHours = 24;

    private int LadderLevels => Math.Max(0, levelsContent.LadderLength - eventsCounter.GetSingle(Counters.MainProgress));

    public bool IsGoalAvailable(string id, int value) => Enum.TryParse<TodaysGoalsEvents>(id, out var goal) && value <= goal switch
    {
        TodaysGoalsEvents.tg_regular_lvls => LadderLevels,
        TodaysGoalsEvents.tg_dc_lvls => dailyLevels(),
        TodaysGoalsEvents.tg_liveops_lvls => eventLevels(),
        // All other goals can be reached in any level.
        _ => LadderLevels + dailyLevels() + eventLevels(),
    };
}
