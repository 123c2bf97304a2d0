namespace Twinsight.Game;

/// <summary>The levels of a timed event.</summary>
public sealed class LiveOpsGameModeStrategy(LiveOpsProgressManager liveOpsProgressManager, DefaultShowImages defaultShowImages, EventsCounter eventsCounter)
    : BaseGameModeStartegy(eventsCounter, defaultShowImages)
{
    public override GameModeType Mode => GameModeType.LiveOps;

    public override int Stage => liveOpsProgressManager.Stage;

    public override int LevelFinishedCount => liveOpsProgressManager.GetLevelCompleteCount(Actual);

    public override Level? GetActual(DifficultySelectorState state) => liveOpsProgressManager.Actual;

    public override void OnLevelStart() => EventsCounter.IncrementSingle(Counters.LiveopsLevelOpenCount, 1);

    public override void OnLevelComplete()
    {
        if (Actual != null) liveOpsProgressManager.SetProgress(Actual);
        EventsCounter.IncrementSingle(Counters.LiveopsLevelCompleteCount, 1);
    }

    public override void OpenWinWindow() => Windows.Open<WinLiveOpsWindowController>();
}
