namespace Twinsight.Game;

/// <summary>Three ladders, of easy, medium and hard levels, between which the player chooses.</summary>
public sealed class DifficultySelectorProgressManager(
    IDataService dataService,
    EventsCounter eventsCounter,
    LevelsProgressManager levelsProgressManager) : ProgressManager
{
    public override bool IsDefaultAvailable => throw new NotImplementedException();

    public override void SetProgress(Level? level) => throw new NotImplementedException();

    public override void OnUpdateLevelContent(LevelsContent levelsContent) => throw new NotImplementedException();

    public override Level? FindActualLevel(DifficultySelectorState state) => throw new NotImplementedException();

    public override Level? GetNextActual(Level? actual) => throw new NotImplementedException();

    public override Level? GetNextAvailableLevel(DifficultySelectorState state) => throw new NotImplementedException();

    public override bool IsComplete(string levelUrl, int index) => throw new NotImplementedException();

    /// <summary>The levels of a difficulty that are still to be played.</summary>
    public IReadOnlyList<Level> GetActualList(DifficultySelectorState state) => throw new NotImplementedException();
}
