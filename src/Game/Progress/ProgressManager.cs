namespace Twinsight.Game;

/// <summary>Walks a ladder of levels and remembers which of them are done.</summary>
public abstract class ProgressManager(EventsCounter counter)
{
    private static readonly Counters[] PlayCounters = [Counters.Attempts, Counters.LevelOpenCount, Counters.LevelCompleteCount, Counters.LevelComboPoints];

    /// <summary>Whether a level of the ladder is still to be played.</summary>
    public abstract bool IsDefaultAvailable { get; }

    protected EventsCounter Counter => counter;

    /// <summary>Remembers a level as done.</summary>
    public abstract void SetProgress(Level? level);

    /// <summary>Offers a level no more that can't be played. Whoever counts places has nothing to remember.</summary>
    public virtual void PassOver(Level level) { }

    /// <summary>Takes a new catalogue.</summary>
    public abstract void OnUpdateLevelContent(LevelsContent levelsContent);

    /// <summary>The level to play now, or null when there is none.</summary>
    public abstract Level? FindActualLevel(DifficultySelectorState state);

    public Level? FindActualLevel() => FindActualLevel(DifficultySelectorState.None);

    /// <summary>The level that comes after another, or null.</summary>
    public abstract Level? GetNextActual(Level? actual);

    /// <summary>The first level that is still to be played, or null.</summary>
    public abstract Level? GetNextAvailableLevel(DifficultySelectorState state);

    public abstract bool IsComplete(string levelUrl, int index);

    /// <summary>Puts a maker on a place of the ladder, with all levels before it won.</summary>
    /// <param name="index">How many levels that are; there may be fewer.</param>
    /// <param name="needFillPrefs">Whether each also has the counts of a play, as with somebody who has really played them.</param>
    public void DebugSetForceCompletedLevels(int index, LevelsContent levelsContent, bool needFillPrefs)
    {
        var levels = levelsContent.TwsLevels?.levels?.Take(index).ToList() ?? [];
        foreach (var level in levels)
        {
            if (needFillPrefs)
                foreach (var what in PlayCounters) counter.Set(what, level, 1);
            SetProgress(level);
        }
        DebugSetPlace(levels.Count);
    }

    /// <summary>Counts as many levels as won as lie before a place.</summary>
    public void DebugSetPlace(int place)
    {
        counter.SetSingle(Counters.MainProgress, place);
        // The first one was the lesson.
        AtLeast(Counters.TutorialLevelCompleteCount, Math.Min(place, 1));
        AtLeast(Counters.LevelCompleteCount, place);
        App.Current.Preferences.Save();

        void AtLeast(Counters what, int count) => counter.SetSingle(what, Math.Max(counter.GetSingle(what), count));
    }
}

/// <summary>Knows the level that a mode plays next, and the first that it has.</summary>
public interface IProgressManager
{
    Level? Actual { get; }

    Level? First { get; }
}
