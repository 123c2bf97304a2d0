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
    public override GameModeType Mode => GameModeType.Tutorial;

    public override int Stage => throw new NotImplementedException();

    public override int LevelFinishedCount => throw new NotImplementedException();

    public override Level? GetActual(DifficultySelectorState state) => throw new NotImplementedException();

    public override void OnLevelStart() => throw new NotImplementedException();

    public override void OnLevelComplete() => throw new NotImplementedException();

    public override void SetObjToFind(int imagesToFind) => throw new NotImplementedException();

    public override void OpenWinWindow() => throw new NotImplementedException();
}
