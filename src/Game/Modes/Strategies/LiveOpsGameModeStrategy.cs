namespace Twinsight.Game;

/// <summary>The levels of a timed event.</summary>
public sealed class LiveOpsGameModeStrategy(
    LiveOpsProgressManager liveOpsProgressManager,
    DefaultShowImages defaultShowImages,
    EventsCounter eventsCounter) : BaseGameModeStartegy(eventsCounter, defaultShowImages)
{
    public override GameModeType Mode => GameModeType.LiveOps;

    public override int Stage => throw new NotImplementedException();

    public override int LevelFinishedCount => throw new NotImplementedException();

    public override Level? GetActual(DifficultySelectorState state) => throw new NotImplementedException();

    public override void OnLevelStart() => throw new NotImplementedException();

    public override void OnLevelComplete() => throw new NotImplementedException();

    public override void SetObjToFind(int imagesToFind) => throw new NotImplementedException();

    public override void OpenWinWindow() => throw new NotImplementedException();
}
