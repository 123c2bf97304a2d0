namespace Twinsight.Game;

/// <summary>Walks a ladder of levels and remembers which of them are done.</summary>
public abstract class ProgressManager
{
    /// <summary>Whether a level of the ladder is still to be played.</summary>
    public abstract bool IsDefaultAvailable { get; }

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
}

/// <summary>Knows the level that a mode plays next, and the first that it has.</summary>
public interface IProgressManager
{
    Level? Actual { get; }

    Level? First { get; }
}
