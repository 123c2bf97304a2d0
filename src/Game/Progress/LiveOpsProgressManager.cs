using System.Globalization;

namespace Twinsight.Game;

/// <summary>Manages the levels of the running event, which are arranged in groups, and finds the next one.</summary>
public sealed class LiveOpsProgressManager(LevelsProgressManager levelsProgressManager)
{
    // Corrects rounding errors: the progress after 3 of 10 levels may be slightly less than 0.3.
    private const float ProgressEpsilon = 1e-5f;

    private readonly Dictionary<string, List<Level>> _sortedLevels = [];

    public event Action<Level>? LevelComplete;

    public Level? Actual { get; private set; }

    /// <summary>The number of levels in the group of the current level.</summary>
    public int CurrentTotal { get; private set; }

    public bool IsInited { get; private set; }

    /// <summary>The id of the level pack that the current level belongs to; set when the level is started.</summary>
    public int Stage { get; set; }

    public int LevelsPackId { get; private set; }

    /// <summary>Replaces the levels with those of another event. A level's id consists of the group, an underscore and a number.</summary>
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

    /// <summary>Makes the level that belongs to a progress between 0 and 1 the current one.</summary>
    public void CalculateActualLevel(string id, float progress)
    {
        Actual = FindLevel(id, progress);
        var group = _sortedLevels.GetValueOrDefault(id);
        CurrentTotal = group?.Count ?? 0;
        if (Actual != null) Actual.v = group?.IndexOf(Actual) ?? 0;
    }

    /// <summary>Returns the level of a group that belongs to a progress between 0 and 1.</summary>
    public Level? FindLevel(string id, float progress)
    {
        if (_sortedLevels.GetValueOrDefault(id) is not { } group) return null;
        int index = (int)MathF.Floor(progress / (1f / group.Count) + ProgressEpsilon);
        // For a completed group the index is past the end; return the last level.
        return group[Math.Clamp(index, 0, group.Count - 1)];
    }

    public int GetLevelsCount(Level level) => GetLevels(level.Id.Split('_')[0])?.Count ?? 0;

    /// <summary>Returns the levels of a group, or null if there is no such group.</summary>
    public IReadOnlyList<Level>? GetLevels(string key) => _sortedLevels.GetValueOrDefault(key);

    public void SetProgress(Level level)
    {
        levelsProgressManager.SetComplete(level);
        LevelComplete?.Invoke(level);
    }

    public int GetLevelCompleteCount(Level? level) => level == null ? 0 : levelsProgressManager.GetLevelCompleteCount(level);
}
