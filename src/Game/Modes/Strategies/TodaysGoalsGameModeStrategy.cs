namespace Twinsight.Game;

/// <summary>The secret level behind the goals of a day.</summary>
public sealed class TodaysGoalsGameModeStrategy(
    TodaysGoalsProgressManager progressManager,
    DefaultShowImages defaultShowImages,
    EventsCounter eventsCounter) : BaseGameModeStartegy(eventsCounter, defaultShowImages)
{
    public event Action<Level>? LevelStartEvent, LevelCompleteEvent;

    public override GameModeType Mode => GameModeType.TodaysGoals;

    public override int Stage => throw new NotImplementedException();

    public override int LevelFinishedCount => throw new NotImplementedException();

    public override Level? GetActual(DifficultySelectorState state) => throw new NotImplementedException();

    public override void OnLevelStart() => throw new NotImplementedException();

    public override void OnLevelComplete() => throw new NotImplementedException();

    public override void SetObjToFind(int imagesToFind) => throw new NotImplementedException();

    public override void OpenWinWindow() => throw new NotImplementedException();
}
