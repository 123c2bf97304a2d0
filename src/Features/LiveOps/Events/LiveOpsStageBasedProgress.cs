namespace Twinsight.LiveOps;

/// <summary>The saved levels of an event.</summary>
public abstract class LiveOpsStageBasedProgress
{
    /// <summary>The version of the levels pack from which the levels were created.</summary>
    public string Version { get; set; } = "";

    /// <summary>The levels in the order in which they are played.</summary>
    public List<LiveOpsLevel> Levels { get; set; } = [];

    /// <summary>Levels with progress that the pack no longer contains. A later version may contain them again.</summary>
    public List<LiveOpsLevel> Former { get; set; } = [];

    public List<LiveOpsSequenceReward> Rewards { get; set; } = [];

    /// <summary>Takes over the progress of levels in which another device is further ahead; returns whether anything changed.</summary>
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

    /// <summary>Resets the progress of all levels that are not completed.</summary>
    public void ResetProgressForIncompleteLevels()
    {
        foreach (var level in Levels) level.Progress = level.State == LiveOpsLevelState.Complete ? 1 : 0;
    }
}

/// <summary>The saved levels of an event with a path.</summary>
public sealed class MapProgress : LiveOpsStageBasedProgress;

/// <summary>The saved levels of an event with postcards.</summary>
public sealed class LiveOpsPostcardLevelsProgress : LiveOpsStageBasedProgress;

/// <summary>A level of an event, with the player's progress in it.</summary>
public sealed class LiveOpsLevel
{
    /// <summary>The stage, from 0.</summary>
    public int Stage { get; set; }

    public int Difficulty { get; set; }

    /// <summary>The number of the level in the event, from 1.</summary>
    public int LevelNum { get; set; }

    public LiveOpsLevelState State { get; set; } = LiveOpsLevelState.Unlocked;

    /// <summary>The progress, from 0 to 1.</summary>
    public float Progress { get; set; }

    public string LevelId { get; set; } = "";

    /// <summary>Additional data that the game may save with the level.</summary>
    public string? ProgressData { get; set; }
}

/// <summary>The state of a level.</summary>
public enum LiveOpsLevelState { Locked = 0, Unlocked = 1, Played = 2, Complete = 3 }
