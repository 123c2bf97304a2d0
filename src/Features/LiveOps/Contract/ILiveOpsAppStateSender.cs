namespace Twinsight.LiveOps;

/// <summary>What the events need to know of the game and its player, and what they ask the game to do: its side plays the levels.</summary>
public interface ILiveOpsAppStateSender
{
    event LevelStartedDelegate? LiveOpsLevelStarted;

    event LevelProgressChanged? LiveOpsLevelProgressChanged;

    event LevelCompleteDelegate? LiveOpsLevelComplete;

    event LevelLoseDelegate? LiveOpsLevelFailed;

    /// <summary>Raised when a level was won that belongs to no event.</summary>
    event Action? NotLiveOpsLevelComplete;

    event Action? TutorialComplete;

    /// <summary>Raised when a new session begins.</summary>
    event Action? SessionChanged;

    bool IsTutorialComplete { get; }

    /// <summary>The number of the session of now.</summary>
    int SessionNumber { get; }

    /// <summary>How many levels the player has won on the main ladder.</summary>
    int LevelsComplete { get; }

    DateTime InstallDate { get; }

    /// <summary>Begins a level, if that is possible now; the game tells by itself how it goes on.</summary>
    void RequestLevelStart(PlayRequestData data);

    /// <param name="clip">The sound's id in the game.</param>
    /// <param name="isOn">Off: all sounds of that id stop.</param>
    void RequestPlaySound(AudioType audioType, string clip, bool isOn);

    /// <summary>Which of an event's rows of levels the player gets; 0 for the common one.</summary>
    int GetContentSegment();

    /// <summary>Whether the game can play what the current levels pack holds.</summary>
    bool ValidateLevelPack(out string? error);

    /// <summary>The kind of menu that the event's banner is for, as the server knows it.</summary>
    string GetBannerType();
}

/// <param name="stage">Which of the game's levels that make up this one, from 1; -1 when there are none.</param>
public delegate void LevelStartedDelegate(string levelId, int stage);

/// <param name="progress">From 0 to 1.</param>
public delegate void LevelProgressChanged(string levelId, float progress);

/// <inheritdoc cref="LevelStartedDelegate"/>
/// <param name="progress">1 when the level is done; less when more of the game's levels belong to it.</param>
/// <param name="time1S">The whole seconds that it took.</param>
/// <param name="usedBoosters">How often the player got help, by its kind.</param>
public delegate void LevelCompleteDelegate(string levelId, float progress, int time1S, IReadOnlyDictionary<string, int> usedBoosters, int stage);

/// <inheritdoc cref="LevelCompleteDelegate"/>
public delegate void LevelLoseDelegate(string levelId, float progress, int time1S, int stage);

/// <summary>The level that a player wants to play on an event's screen.</summary>
/// <param name="LevelNum">Its place in the event, from 1.</param>
/// <param name="LevelProgress">What is done of it, from 0 to 1.</param>
public sealed record PlayRequestData(int LevelPackId, string LevelId, int LevelNum, int Difficulty, float LevelProgress);
