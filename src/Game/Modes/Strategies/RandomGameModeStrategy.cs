namespace Twinsight.Game;

/// <summary>Levels by chance, for whoever has climbed the whole ladder.</summary>
public sealed class RandomGameModeStrategy(
    RandomProgressManager randomProgressManager,
    EventsCounter eventsCounter,
    GameplaySettings gameplaySettings,
    AdvertiseManager advertiseManager,
    DefaultShowImages defaultShowImages,
    IDataService dataService) : BaseGameModeStartegy(eventsCounter, defaultShowImages)
{
    public override GameModeType Mode => GameModeType.Random;

    /// <summary>The round that is being played, from 1.</summary>
    public override int LevelFinishedCount => randomProgressManager.Cycle + 1;

    public override Level? GetActual(DifficultySelectorState state)
    {
        randomProgressManager.FindActualRandomLevel(state);
        return randomProgressManager.Actual;
    }

    public override void OnLevelStart() => EventsCounter.IncrementSingle(Counters.RandomLevelOpenCount, 1);

    public override void OnLevelComplete()
    {
        if (Actual == null) return;
        randomProgressManager.SetProgress(Actual);
        EventsCounter.IncrementSingle(Counters.MainProgress, 1);
        EventsCounter.IncrementSingle(Counters.RandomLevelCompleteCount, 1);
        advertiseManager.SetLevelAttempt(EventsCounter.GetSingle(Counters.MainProgress));
    }

    public override void OpenWinWindow() => Windows.Open<WinWindowController, WinWindowSettings>(GameModeHelper.GetWinWindowSettings());

    protected override int CountToFind(int imagesToFind) => DifferenceCounts.Configured("game_diffcount", dataService, gameplaySettings.ObjToFind);
}
