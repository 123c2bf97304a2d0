namespace Twinsight.Game;

/// <summary>The main ladder: all levels in one fixed order.</summary>
public sealed class DefaultProgressManager(
    EventsCounter eventsCounter,
    IQuorAbController abController,
    LevelsProgressManager levelsProgressManager,
    PaintpairHelper paintpair) : ProgressManager(eventsCounter)
{
    private readonly LegacyDefaultProgressManager _levels = new(abController, levelsProgressManager, paintpair);
    private LevelsContent? _levelsContent;

    public override bool IsDefaultAvailable => GetNextAvailableLevel(DifficultySelectorState.None) != null;

    private List<Level> Ladder => _levelsContent?.TwsLevels?.levels ?? [];

    /// <summary>Returns the index of the player's next level on the ladder.</summary>
    public int GetActualLevelIndex()
    {
        int progress = Counter.GetSingle(Counters.MainProgress);
        // The tutorial has the first index. For a player who skipped it, the next index is one more than the number of wins.
        return progress >= 1 && Counter.GetSingle(Counters.TutorialLevelCompleteCount) == 0 ? progress + 1 : progress;
    }

    public override void SetProgress(Level? level) => _levels.SetProgress(level);

    public override void OnUpdateLevelContent(LevelsContent levelsContent)
    {
        _levels.OnUpdateLevelContent(levelsContent, FindActualLevel());
        _levelsContent = levelsContent;
        DefaultProgressMigrationHelper.MigrateComboAndPaintpair(levelsContent, paintpair);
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

    /// <summary>Returns the levels that are not won yet. For developers.</summary>
    public IEnumerable<Level> DebugGetAllAvailableLevels() => Ladder.Skip(GetActualLevelIndex());

    /// <summary>Whether the player has passed this index on the ladder, regardless of the level's path.</summary>
    public override bool IsComplete(string levelUrl, int index) => index < GetActualLevelIndex();
}
