namespace Twinsight.Game;

/// <summary>The one ladder that everybody climbs from its first level to its last.</summary>
public sealed class DefaultProgressManager(
    EventsCounter eventsCounter,
    IQuorAbController abController,
    LevelsProgressManager levelsProgressManager,
    PaintpairHelper paintpairHelper) : ProgressManager(eventsCounter)
{
    private readonly LegacyDefaultProgressManager _levels = new(abController, levelsProgressManager, paintpairHelper);
    private LevelsContent? _levelsContent;

    public override bool IsDefaultAvailable => GetNextAvailableLevel(DifficultySelectorState.None) != null;

    private List<Level> Ladder => _levelsContent?.TwsLevels?.levels ?? [];

    /// <summary>The player's place on the ladder.</summary>
    public int GetActualLevelIndex()
    {
        int progress = Counter.GetSingle(Counters.MainProgress);
        // The tutorial has the first place. Who began without it is one place further than the wins tell.
        return progress >= 1 && Counter.GetSingle(Counters.TutorialLevelCompleteCount) == 0 ? progress + 1 : progress;
    }

    public override void SetProgress(Level? level) => _levels.SetProgress(level);

    public override void OnUpdateLevelContent(LevelsContent levelsContent)
    {
        _levels.OnUpdateLevelContent(levelsContent, FindActualLevel());
        _levelsContent = levelsContent;
        DefaultProgressMigrationHelper.MigrateComboAndPaintpair(levelsContent, paintpairHelper);
    }

    public override Level? FindActualLevel(DifficultySelectorState state) => GetNextAvailableLevel(state);

    public override Level? GetNextActual(Level? actual)
    {
        var ladder = Ladder;
        for (int i = GetActualLevelIndex(); i < ladder.Count; i++)
            if (!ladder[i].Equals(actual)) return ladder[i];
        return null;
    }

    public override Level? GetNextAvailableLevel(DifficultySelectorState state) => Ladder.ElementAtOrDefault(GetActualLevelIndex());

    /// <summary>The levels that are still to be played, for makers.</summary>
    public IEnumerable<Level> DebugGetAllAvailableLevels() => Ladder.Skip(GetActualLevelIndex());

    /// <summary>Whether the player is past a place on the ladder, whatever level stands there.</summary>
    public override bool IsComplete(string levelUrl, int index) => index < GetActualLevelIndex();
}
