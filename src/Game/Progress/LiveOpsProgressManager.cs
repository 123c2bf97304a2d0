using System.Globalization;

namespace Twinsight.Game;

/// <summary>Knows the levels of the running event, by groups, and which of them is next.</summary>
public sealed class LiveOpsProgressManager(LevelsProgressManager levelsProgressManager)
{
    // A progress of 3 levels of 10 is a little less than 0.3.
    private const float ProgressEpsilon = 1e-5f;

    private readonly Dictionary<string, List<Level>> _sortedLevels = [];

    public event Action<Level>? LevelComplete;

    public Level? Actual { get; private set; }

    /// <summary>How many levels the group of the current one has.</summary>
    public int CurrentTotal { get; private set; }

    public bool IsInited { get; private set; }

    /// <summary>Set by whoever starts a level of the event.</summary>
    public int Stage { get; set; }

    public int LevelsPackId { get; private set; }

    /// <summary>Takes the levels of another event. Their ids are a group, an underscore and a number.</summary>
    public void Init(Levels levels, int levelPackId)
    {
        IsInited = true;
        LevelsPackId = levelPackId;
        _sortedLevels.Clear();
        foreach (var level in levels.levels ?? [])
        {
            string[] parts = level.Id.Split('_');
            _ = int.TryParse(parts.ElementAtOrDefault(1), CultureInfo.InvariantCulture, out int number);
            level.v = number;
            if (!_sortedLevels.TryGetValue(parts[0], out var group)) _sortedLevels[parts[0]] = group = [];
            group.Add(level);
        }
    }

    /// <summary>Finds the level that a progress between 0 and 1 has led to.</summary>
    public void CalculateActualLevel(string id, float progress)
    {
        Actual = FindLevel(id, progress);
        var group = _sortedLevels.GetValueOrDefault(id);
        CurrentTotal = group?.Count ?? 0;
        if (Actual != null) Actual.v = group?.IndexOf(Actual) ?? 0;
    }

    /// <summary>The same without making it the current one.</summary>
    public Level? FindLevel(string id, float progress)
    {
        if (_sortedLevels.GetValueOrDefault(id) is not { } group) return null;
        int index = (int)MathF.Floor(progress / (1f / group.Count) + ProgressEpsilon);
        // A group that is done gives its last level again.
        return group[Math.Clamp(index, 0, group.Count - 1)];
    }

    public int GetLevelsCount(Level level) => GetLevels(level.Id.Split('_')[0])?.Count ?? 0;

    /// <summary>The levels of a group, or null.</summary>
    public IReadOnlyList<Level>? GetLevels(string key) => _sortedLevels.GetValueOrDefault(key);

    public void SetProgress(Level level)
    {
        levelsProgressManager.SetComplete(level);
        LevelComplete?.Invoke(level);
    }

    public int GetLevelCompleteCount(Level? level) => level == null ? 0 : levelsProgressManager.GetLevelCompleteCount(level);
}
