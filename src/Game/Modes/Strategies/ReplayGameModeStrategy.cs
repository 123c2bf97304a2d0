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

    public override int Stage => throw new NotImplementedException();

    public override int LevelFinishedCount => throw new NotImplementedException();

    public override Level? GetActual(DifficultySelectorState state) => throw new NotImplementedException();

    public override void OnLevelStart() => throw new NotImplementedException();

    public override void OnLevelComplete() => throw new NotImplementedException();

    public override void SetObjToFind(int imagesToFind) => throw new NotImplementedException();

    public override void OpenWinWindow() => throw new NotImplementedException();
}
