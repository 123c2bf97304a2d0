namespace Twinsight.Game;

/// <summary>Manages the order of levels on a ladder, and which of them are won.</summary>
public abstract class ProgressManager(EventsCounter eventsCounter)
{
    private static readonly Counters[] PlayCounters = [Counters.Attempts, Counters.LevelOpenCount, Counters.LevelCompleteCount, Counters.LevelComboPoints];

    /// <summary>Whether the ladder has a level that is not won yet.</summary>
    public abstract bool IsDefaultAvailable { get; }

    protected EventsCounter Counter => eventsCounter;

    /// <summary>Marks a level as won.</summary>
    public abstract void SetProgress(Level? level);

    /// <summary>Marks a level as skipped because it can't be played. Nothing to do if the ladder only counts positions.</summary>
    public virtual void SkipLevel(Level level) { }

    /// <summary>Called when the catalogue of levels has changed.</summary>
    public abstract void OnUpdateLevelContent(LevelsContent levelsContent);

    /// <summary>Returns the level to play now, or null if there is none.</summary>
    public abstract Level? FindActualLevel(DifficultySelectorState state);

    public Level? FindActualLevel() => FindActualLevel(DifficultySelectorState.None);

    /// <summary>Returns the level after the given one, or null.</summary>
    public abstract Level? GetNextActual(Level? actual);

    /// <summary>Returns the first level that is not won yet, or null.</summary>
    public abstract Level? GetNextAvailableLevel(DifficultySelectorState state);

    public abstract bool IsComplete(string levelUrl, int index);

    /// <summary>Moves the player to a position on the ladder and marks all levels before it as won. For developers.</summary>
    /// <param name="index">The number of levels to mark as won; limited to the length of the ladder.</param>
    /// <param name="needFillPrefs">Whether to also set the counters of these levels, as if the player had really played them.</param>
    public void DebugSetForceCompletedLevels(int index, LevelsContent levelsContent, bool needFillPrefs)
    {
        var levels = levelsContent.TwsLevels?.levels?.Take(index).ToList() ?? [];
        foreach (var level in levels)
        {
            if (needFillPrefs)
                foreach (var what in PlayCounters) eventsCounter.Set(what, level, 1);
            SetProgress(level);
        }
        DebugSetPosition(levels.Count);
    }

    /// <summary>Sets the player's position on the ladder, and raises the counters of won levels to match.</summary>
    public void DebugSetPosition(int place)
    {
        eventsCounter.SetSingle(Counters.MainProgress, place);
        // The first level on the ladder is the tutorial.
        AtLeast(Counters.TutorialLevelCompleteCount, Math.Min(place, 1));
        AtLeast(Counters.LevelCompleteCount, place);
        App.Current.Preferences.Save();

        void AtLeast(Counters what, int count) => eventsCounter.SetSingle(what, Math.Max(eventsCounter.GetSingle(what), count));
    }
}

/// <summary>Provides the next level and the first level of a mode.</summary>
public interface IProgressManager
{
    Level? Actual { get; }

    Level? First { get; }
}
