namespace Twinsight.Game;

/// <summary>Levels that are opened for coins or a video.</summary>
public sealed class PremiumGameModeStrategy(PremiumProgressManager progressManager, DefaultShowImages defaultShowImages, EventsCounter eventsCounter)
    : BaseGameModeStartegy(eventsCounter, defaultShowImages)
{
    public override GameModeType Mode => GameModeType.Premium;

    public override Level? GetActual(DifficultySelectorState state) => progressManager.Actual;

    public override void OnLevelStart() => EventsCounter.IncrementSingle(Counters.PremiumLevelOpenCount, 1);

    public override void OnLevelComplete()
    {
        EventsCounter.IncrementSingle(Counters.PremiumLevelCompleteCount, 1);
        if (Actual != null) progressManager.CompleteLevel(Actual);
    }

    public override void OpenWinWindow() => Windows.Open<WinWindowLibraryModeController, WinWindowSettings>(GameModeHelper.GetWinWindowSettings());
}
