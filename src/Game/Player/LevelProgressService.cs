namespace Twinsight.Game;

/// <summary>Keeps levels that were begun, so that the player finds them as they were left.</summary>
public interface ILevelProgressService
{
    /// <summary>Whether a level is being played, so that there is something to ask for.</summary>
    bool IsInit { get; }

    /// <summary>The lives that were left; 0 when none were noted.</summary>
    int Lives { get; }

    /// <summary>The seconds that were left; 0 when none were noted.</summary>
    int Timer { get; }

    (int Points, int Multiplier, int Timer) ComboData { get; }

    /// <summary>The differences of a level that was begun, and whether they are found.</summary>
    IReadOnlyDictionary<string, bool> AllObjects(Level? level);

    void Initialize();

    void Dispose();

    /// <summary>Begins to follow a level, or goes on with it.</summary>
    void SetLevel(Level level, int objToFind, IReadOnlyCollection<string> activeObjects, GameModeType gameMode);

    /// <summary>How much of a level is found, from 0 to 1.</summary>
    float LevelProgress(Level? level);

    /// <summary>The level has ended, and will begin anew.</summary>
    void WinOrLose();

    void FindNewObject(string objectName);

    void UpdateLives(int lives);

    void UpdateTimer(float seconds);

    /// <param name="percent">How full the bar is, from 0 to 1.</param>
    void UpdateComboTimer(float percent);

    void UpdateComboCounters(int points, int multiplier);

    /// <summary>Stops following the level.</summary>
    void Reset();

    /// <summary>Saves the level as it is.</summary>
    void QuitLevel();

    void ResetLevelProgress(Level level);
}
