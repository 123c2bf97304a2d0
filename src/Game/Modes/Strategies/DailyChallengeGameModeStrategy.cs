namespace Twinsight.Game;

/// <summary>The levels of a calendar day.</summary>
public sealed class DailyChallengeGameModeStrategy(
    DailyProgressManager dailyProgressManager,
    EventsCounter eventsCounter,
    GameplaySettings gameplaySettings,
    DefaultShowImages defaultShowImages,
    GameEventSystem eventSystem,
    IDataService dataService) : BaseGameModeStartegy(eventsCounter, defaultShowImages)
{
    public override GameModeType Mode => GameModeType.Daily;

    public override int Stage => throw new NotImplementedException();

    public override int LevelFinishedCount => throw new NotImplementedException();

    public override Level? GetActual(DifficultySelectorState state) => throw new NotImplementedException();

    public override void OnLevelStart() => throw new NotImplementedException();

    public override void OnLevelComplete() => throw new NotImplementedException();

    public override void SetObjToFind(int imagesToFind) => throw new NotImplementedException();

    public override void OpenWinWindow() => throw new NotImplementedException();
}
