namespace Twinsight.LiveOps;

/// <summary>What is saved about the levels of an event.</summary>
public abstract class LiveOpsStageBasedProgress
{
    /// <summary>The version of the levels pack that it follows.</summary>
    public string Version { get; set; } = "";

    /// <summary>In the order in which they are played.</summary>
    public List<LiveOpsLevel> Levels { get; set; } = [];

    /// <summary>Levels that the player has begun, and that the pack lacks now. A later one may have them again.</summary>
    public List<LiveOpsLevel> Former { get; set; } = [];

    public List<LiveOpsSequenceReward> Rewards { get; set; } = [];

    /// <summary>Takes over where another device is further; whether anything changed.</summary>
    public bool Merge(LiveOpsStageBasedProgress? otherData)
    {
        if (otherData == null) return false;
        bool isChanged = false;
        foreach (var level in Levels)
        {
            if (otherData.Levels.Find(other => other.LevelId == level.LevelId) is not { } other) continue;
            if (other.State > level.State)
            {
                (level.State, isChanged) = (other.State, true);
                if (level.State == LiveOpsLevelState.Complete) level.Progress = 1;
            }
            if (other.Progress > level.Progress) (level.Progress, isChanged) = (other.Progress, true);
        }
        if (isChanged && Levels.Find(level => level.State != LiveOpsLevelState.Complete) is { State: LiveOpsLevelState.Locked } next)
            next.State = LiveOpsLevelState.Unlocked;
        return isChanged;
    }

    /// <summary>Forgets what is done of levels that are not finished.</summary>
    public void ResetProgressForIncompleteLevels()
    {
        foreach (var level in Levels) level.Progress = level.State == LiveOpsLevelState.Complete ? 1 : 0;
    }
}

/// <summary>The levels of an event with a path.</summary>
public sealed class MapProgress : LiveOpsStageBasedProgress;

/// <summary>The levels of an event with postcards.</summary>
public sealed class LiveOpsPostcardLevelsProgress : LiveOpsStageBasedProgress;

/// <summary>One level of an event, and how far the player is with it.</summary>
public sealed class LiveOpsLevel
{
    /// <summary>From 0.</summary>
    public int Stage { get; set; }

    public int Difficulty { get; set; }

    /// <summary>Its place in the event, from 1.</summary>
    public int LevelNum { get; set; }

    public LiveOpsLevelState State { get; set; } = LiveOpsLevelState.Unlocked;

    /// <summary>From 0 to 1.</summary>
    public float Progress { get; set; }

    public string LevelId { get; set; } = "";

    /// <summary>Free for the game.</summary>
    public string? ProgressData { get; set; }
}

/// <summary>Whether a level can be played, and what came of it.</summary>
public enum LiveOpsLevelState { Locked = 0, Unlocked = 1, Played = 2, Complete = 3 }
