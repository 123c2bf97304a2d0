namespace Twinsight.Game;

/// <summary>The secret level behind the goals of a day.</summary>
public sealed class TodaysGoalsGameModeStrategy(TodaysGoalsProgressManager progressManager, DefaultShowImages defaultShowImages, EventsCounter eventsCounter)
    : BaseGameModeStartegy(eventsCounter, defaultShowImages)
{
    public event Action<Level>? LevelStartEvent, LevelCompleteEvent;

    public override GameModeType Mode => GameModeType.TodaysGoals;

    public override int Stage => progressManager.Stage;

    /// <summary>How many secret levels were won today.</summary>
    public override int LevelFinishedCount => progressManager.GetLevelCompleteCount(DateHelper.Now);

    public override Level? GetActual(DifficultySelectorState state) => progressManager.Actual;

    public override void OnLevelStart()
    {
        EventsCounter.IncrementSingle(Counters.TodaysGoalsLevelOpenCount, 1);
        if (Actual != null) LevelStartEvent?.Invoke(Actual);
    }

    public override void OnLevelComplete()
    {
        progressManager.SetProgress(DateHelper.Now);
        EventsCounter.IncrementSingle(Counters.TodaysGoalsLevelCompleteCount, 1);
        if (Actual != null) LevelCompleteEvent?.Invoke(Actual);
    }

    public override void OpenWinWindow() => Windows.Open<WinTodaysGoalsWindowController>();
}
