namespace Twinsight.Game;

/// <summary>The first level, which shows how the game is played.</summary>
public sealed class TutorialGameModeStrategy(
    TutorialProgressManager tutorialProgressManager,
    EventsCounter eventsCounter,
    AbTestsHelper abTestsHelper,
    DefaultShowImages defaultShowImages,
    IDataService dataService,
    PaintpairHelper paintpairHelper) : BaseGameModeStartegy(eventsCounter, defaultShowImages)
{
    private GameStartSource _gameStartSource;

    public override GameModeType Mode => GameModeType.Tutorial;

    public override int LevelFinishedCount => EventsCounter.GetSingle(Counters.TutorialLevelCompleteCount);

    public override void PlayRequest(DifficultySelectorState state, GameStartSource gameStartSource)
    {
        _gameStartSource = gameStartSource;
        base.PlayRequest(state, gameStartSource);
    }

    public override Level GetActual(DifficultySelectorState state) => tutorialProgressManager.Actual;

    public override void OnLevelStart() => EventsCounter.IncrementSingle(Counters.TutorialLevelOpenCount, 1);

    public override void OnLevelComplete()
    {
        tutorialProgressManager.SetProgress();
        EventsCounter.IncrementSingle(Counters.TutorialLevelCompleteCount, 1);
    }

    public override void OpenWinWindow()
    {
        if (_gameStartSource == GameStartSource.Settings) Windows.Open<WinWindowWhenRepeatTutorialController>();
        else if (paintpairHelper.IsEnabled) Windows.Open<WinWindowDefaultPaintpairController>();
        // Nobody is asked for a rating or a daily challenge after the very first level.
        else OpenLadderWindow(new WinWindowSettings());
    }

    protected override int CountToFind(int imagesToFind) =>
        DifferenceCounts.Configured("tutor_diffcount", dataService, abTestsHelper.GetTutorialObjToFind());
}
