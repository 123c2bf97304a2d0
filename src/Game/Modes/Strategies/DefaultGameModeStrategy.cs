using static Twinsight.Game.AbTests;

namespace Twinsight.Game;

/// <summary>The main ladder: one level after the other.</summary>
public sealed class DefaultGameModeStrategy(
    DefaultProgressManager defaultProgressManager,
    DifficultySelectorProgressManager difficultySelectorManager,
    EventsCounter eventsCounter,
    GameplaySettings gameplaySettings,
    IQuorAbController abController,
    AdvertiseManager advertiseManager,
    DefaultShowImages defaultShowImages,
    IDataService dataService,
    PaintpairHelper paintpairHelper) : BaseGameModeStartegy(eventsCounter, defaultShowImages)
{
    private ProgressManager _progressManager = defaultProgressManager;

    public override GameModeType Mode => GameModeType.Default;

    /// <summary>Decides which ladder is climbed, once all A/B tests have started.</summary>
    public void Initialize() => abController.WhenStarted(() =>
    {
        if (DevicePrefsManager.IsAbDifficultSelector) _progressManager = difficultySelectorManager;
    });

    public override Level? GetActual(DifficultySelectorState state) => _progressManager.FindActualLevel(state);

    public Level? GetNextActual() => _progressManager.GetNextActual(Actual);

    public override void OnLevelStart() => EventsCounter.IncrementSingle(Counters.DefaultLevelOpenCount, 1);

    public override void OnLevelComplete()
    {
        if (Actual == null) return;
        _progressManager.SetProgress(Actual);
        EventsCounter.IncrementSingle(Counters.DefaultLevelCompleteCount, 1);
        EventsCounter.IncrementSingle(Counters.MainProgress, 1);
        // Who left the tutorial meets it again as the ladder's first level. Uncounted, its place would be skipped a second time.
        if (Actual.Index == 0) EventsCounter.IncrementSingle(Counters.TutorialLevelCompleteCount, 1);
        advertiseManager.SetLevelAttempt(EventsCounter.GetSingle(Counters.MainProgress));
    }

    public override void OpenWinWindow()
    {
        var settings = GameModeHelper.GetWinWindowSettings();
        if (paintpairHelper.IsEnabled) Windows.Open<WinWindowDefaultPaintpairController, WinWindowSettings>(settings);
        else OpenLadderWindow(settings);
    }

    protected override int CountToFind(int imagesToFind) =>
        Actual?.DiffCount is { Count: 3 } counts && abController.GetGroup<ab_dynamicdiff>() is ab_dynamicdiff.ab_dynamicdiff_1 or ab_dynamicdiff.ab_dynamicdiff_2
            ? counts.Sum()
            : DifferenceCounts.ForLadder(Actual, dataService, gameplaySettings);
}
