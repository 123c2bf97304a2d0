namespace Twinsight.LiveOps;

/// <summary>Implemented by the game: tells the live events about the player's progress, and plays their levels.</summary>
public interface ILiveOpsAppStateSender
{
    event LevelStartedDelegate? LiveOpsLevelStarted;

    event LevelProgressChanged? LiveOpsLevelProgressChanged;

    event LevelCompleteDelegate? LiveOpsLevelComplete;

    event LevelLoseDelegate? LiveOpsLevelFailed;

    /// <summary>Raised when a level has been won that belongs to no event.</summary>
    event Action? NotLiveOpsLevelComplete;

    event Action? TutorialComplete;

    /// <summary>Raised when a new session begins.</summary>
    event Action? SessionChanged;

    bool IsTutorialComplete { get; }

    /// <summary>The number of the current session.</summary>
    int SessionNumber { get; }

    /// <summary>How many levels the player has won on the main ladder.</summary>
    int LevelsComplete { get; }

    DateTime InstallDate { get; }

    /// <summary>Starts a level, if possible. The game reports its start, progress and end through the events of this interface.</summary>
    void RequestLevelStart(PlayRequestData data);

    /// <param name="clip">The id of the sound in the game.</param>
    /// <param name="isOn">Whether to play the sound; false stops all sounds with this id.</param>
    void RequestPlaySound(AudioType audioType, string clip, bool isOn);

    /// <summary>Returns the player's segment, which selects one of the event's level sequences; 0 for the default.</summary>
    int GetContentSegment();

    /// <summary>Returns whether the game can play the levels in the current levels pack.</summary>
    bool ValidateLevelPack(out string? error);

    /// <summary>Returns the server's name for the type of menu that shows the event's banner.</summary>
    string GetBannerType();
}

/// <param name="stage">The number of the game level within the event's level, from 1; -1 for the event's level as a whole.</param>
public delegate void LevelStartedDelegate(string levelId, int stage);

/// <param name="progress">The progress of the level, from 0 to 1.</param>
public delegate void LevelProgressChanged(string levelId, float progress);

/// <inheritdoc cref="LevelStartedDelegate"/>
/// <param name="progress">The progress of the level: 1 when it is completed, less when it has further parts.</param>
/// <param name="time1S">The time that the player needed, in whole seconds.</param>
/// <param name="usedBoosters">How often each booster was used.</param>
public delegate void LevelCompleteDelegate(string levelId, float progress, int time1S, IReadOnlyDictionary<string, int> usedBoosters, int stage);

/// <inheritdoc cref="LevelCompleteDelegate"/>
public delegate void LevelLoseDelegate(string levelId, float progress, int time1S, int stage);

/// <summary>The level that the player has selected on an event's screen.</summary>
/// <param name="LevelNum">The number of the level in the event, from 1.</param>
/// <param name="LevelProgress">The progress of the level, from 0 to 1.</param>
public sealed record PlayRequestData(int LevelPackId, string LevelId, int LevelNum, int Difficulty, float LevelProgress);
