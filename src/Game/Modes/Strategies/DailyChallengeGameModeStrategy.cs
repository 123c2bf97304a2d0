namespace Twinsight.Game;

/// <summary>The levels of a calendar day.</summary>
public sealed class DailyChallengeGameModeStrategy(
    DailyProgressManager dailyProgressManager,
    EventsCounter eventsCounter,
    GameplaySettings gameplaySettings,
    DefaultShowImages defaultShowImages,
    GameEventSystem eventSystem,
    IDataService dataService) : BaseGameModeStartegy(eventsCounter, defaultShowImages)
{
    public override GameModeType Mode => GameModeType.Daily;

    public override int Stage => dailyProgressManager.Stage;

    public override int LevelFinishedCount => dailyProgressManager.GetLevelCompleteCount(Actual);

    public override Level? GetActual(DifficultySelectorState state) => dailyProgressManager.Actual;

    public override void OnLevelStart() => EventsCounter.IncrementSingle(Counters.DcLevelOpenCount, 1);

    public override void OnLevelComplete()
    {
        EventsCounter.IncrementSingle(Counters.DcLevelCompleteCount, 1);
        if (Actual != null) dailyProgressManager.SetLevelComplete(Actual);
    }

    public override void OpenWinWindow() => eventSystem.OpenDailyChallengeWinWindow(Windows);

    protected override int CountToFind(int imagesToFind) => DifferenceCounts.Configured("dc_diffcount", dataService, gameplaySettings.ObjToFind);
}
