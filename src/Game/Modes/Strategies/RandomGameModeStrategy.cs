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

    public override int Stage => throw new NotImplementedException();

    public override int LevelFinishedCount => throw new NotImplementedException();

    public override Level? GetActual(DifficultySelectorState state) => throw new NotImplementedException();

    public override void OnLevelStart() => throw new NotImplementedException();

    public override void OnLevelComplete() => throw new NotImplementedException();

    public override void SetObjToFind(int imagesToFind) => throw new NotImplementedException();

    public override void OpenWinWindow() => throw new NotImplementedException();
}
