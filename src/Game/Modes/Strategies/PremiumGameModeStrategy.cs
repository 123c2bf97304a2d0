namespace Twinsight.Game;

/// <summary>Levels that are opened for coins or a video.</summary>
public sealed class PremiumGameModeStrategy(
    PremiumProgressManager progressManager,
    DefaultShowImages defaultShowImages,
    EventsCounter eventsCounter) : BaseGameModeStartegy(eventsCounter, defaultShowImages)
{
    public override GameModeType Mode => GameModeType.Premium;

    public override int Stage => throw new NotImplementedException();

    public override int LevelFinishedCount => throw new NotImplementedException();

    public override Level? GetActual(DifficultySelectorState state) => throw new NotImplementedException();

    public override void OnLevelStart() => throw new NotImplementedException();

    public override void OnLevelComplete() => throw new NotImplementedException();

    public override void SetObjToFind(int imagesToFind) => throw new NotImplementedException();

    public override void OpenWinWindow() => throw new NotImplementedException();
}
