/*
 * Gives the single ladder the same overrides of ProgressManager as
 * DifficultySelectorProgressManager has for its three, so code that holds the base type can work
 * with either; GetActualLevelIndex is declared here without an override, so callers need this
 * concrete type for it.
 */
namespace Twinsight.Game;

/// <summary>The one ladder that everybody climbs from its first level to its last.</summary>
public sealed class DefaultProgressManager(
    IDataService dataService,
    EventsCounter eventsCounter,
    IQuorAbController abController,
    LevelsProgressManager levelsProgressManager,
    PaintpairHelper paintpairHelper) : ProgressManager
{
    public override bool IsDefaultAvailable => throw new NotImplementedException();

    public override void SetProgress(Level? level) => throw new NotImplementedException();

    public override void OnUpdateLevelContent(LevelsContent levelsContent) => throw new NotImplementedException();

    public override Level? FindActualLevel(DifficultySelectorState state) => throw new NotImplementedException();

    /// <summary>
    /// Both the argument and the result may be null, so a caller has to cope with there being no
    /// next level.
    /// </summary>
    public override Level? GetNextActual(Level? actual) => throw new NotImplementedException();

    public override Level? GetNextAvailableLevel(DifficultySelectorState state) => throw new NotImplementedException();

    public override bool IsComplete(string levelUrl, int index) => throw new NotImplementedException();

    /// <summary>The player's place on the ladder.</summary>
    public int GetActualLevelIndex() => throw new NotImplementedException();
}
