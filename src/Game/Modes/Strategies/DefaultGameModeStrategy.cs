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
    /// <summary>Decides which of the ladders is climbed, once all A/B tests have started.</summary>
    public void Initialize() => throw new NotImplementedException();

    public Level? GetNextActual() => throw new NotImplementedException();

    public override GameModeType Mode => GameModeType.Default;

    public override int Stage => throw new NotImplementedException();

    public override int LevelFinishedCount => throw new NotImplementedException();

    public override Level? GetActual(DifficultySelectorState state) => throw new NotImplementedException();

    public override void OnLevelStart() => throw new NotImplementedException();

    public override void OnLevelComplete() => throw new NotImplementedException();

    public override void SetObjToFind(int imagesToFind) => throw new NotImplementedException();

    public override void OpenWinWindow() => throw new NotImplementedException();
}
