namespace Twinsight.Game;

/// <summary>Levels that the player has won and wants to see again.</summary>
public sealed class ReplayGameModeStrategy(
    EventsCounter eventsCounter,
    GameplaySettings gameplaySettings,
    AdvertiseManager advertiseManager,
    DefaultShowImages defaultShowImages,
    IDataService dataService,
    ReplayProgressManager replayProgressManager) : BaseGameModeStartegy(eventsCounter, defaultShowImages)
{
    public override GameModeType Mode => GameModeType.Replay;

    public override Level? GetActual(DifficultySelectorState state) => replayProgressManager.Actual;

    public override void OnLevelStart() => EventsCounter.IncrementSingle(Counters.ReplayedLevelOpenCount, 1);

    public override void OnLevelComplete()
    {
        if (Actual == null) return;
        replayProgressManager.SetProgress(Actual);
        EventsCounter.IncrementSingle(Counters.ReplayedLevelCompleteCount, 1);
        advertiseManager.SetLevelAttempt(EventsCounter.GetSingle(Counters.MainProgress) + EventsCounter.GetSingle(Counters.ReplayedLevelCompleteCount));
    }

    public override void OpenWinWindow() => Windows.Open<WinWindowReplayController>();

    protected override int CountToFind(int imagesToFind) => DifferenceCounts.ForLadder(Actual, dataService, gameplaySettings);
}
