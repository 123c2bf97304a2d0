namespace Twinsight.Game;

/// <summary>Knows the levels of the running event, by groups, and which of them is next.</summary>
public sealed class LiveOpsProgressManager(LevelsProgressManager levelsProgressManager)
{
    public event Action<Level>? LevelComplete;

    public Level? Actual { get; private set; }

    /// <summary>How many levels the group of the current one has.</summary>
    public int CurrentTotal { get; private set; }

    public bool IsInited { get; private set; }

    /// <summary>Set by whoever starts a level of the event.</summary>
    public int Stage { get; set; }

    public int LevelsPackId { get; private set; }

    /// <summary>Takes the levels of a new event.</summary>
    public void Init(Levels levels, int levelPackId) => throw new NotImplementedException();

    /// <summary>Finds the level that a progress between 0 and 1 has led to.</summary>
    public void CalculateActualLevel(string id, float progress) => throw new NotImplementedException();

    public int GetLevelsCount(Level level) => throw new NotImplementedException();

    /// <summary>The levels of a group, or null.</summary>
    public IReadOnlyList<Level>? GetLevels(string key) => throw new NotImplementedException();

    public void SetProgress(Level level) => throw new NotImplementedException();

    public int GetLevelCompleteCount(Level? level) => throw new NotImplementedException();
}
