namespace Twinsight.Game;

/// <summary>Raises the game's events about levels, hints and sessions. Handlers run immediately, in the order in which they subscribed.</summary>
/// <remarks>
/// A won level raises <see cref="CompleteLevelEvent"/> first and <see cref="WinGameEvent"/> next.
/// A level that is left or lost only raises <see cref="FailedLevelEvent"/>.
/// </remarks>
public sealed class GameEventSystem
{
    /// <summary>Raised when play of a level begins.</summary>
    public event Action<Level>? StartLevelEvent;

    /// <summary>Raised when a level is finished. The bool is false after a win, and true when an error made the level unplayable.</summary>
    public event Action<Level, bool>? CompleteLevelEvent;

    public event Action<Level, LevelState>? ChangeLevelDownloadStateEvent;

    public event Action<Level, GameModeType>? WinGameEvent;

    /// <summary>Raised when a level is lost for good, or left.</summary>
    public event Action<Level>? FailedLevelEvent;

    /// <summary>Raised when a daily challenge level is won, with the windows manager that should open its win window.</summary>
    public event Action<WindowsManager>? OpenDailyChallengeWinWindowEvent;

    public event Action? UseHintEvent;

    /// <summary>Raised when the last piece of a group is placed in the picture-pieces game.</summary>
    public event Action? CompletePictavoGroupEvent;

    /// <summary>Raised when the player's session starts, resumes or ends, with the number of sessions so far.</summary>
    public event Action<QuorSessionState, int>? SessionStateChangeEvent;

    public void StartLevel(Level level) => StartLevelEvent?.Invoke(level);

    public void CompleteLevel(Level level, bool withError) => CompleteLevelEvent?.Invoke(level, withError);

    public void ChangeLevelDownloadState(Level level, LevelState state) => ChangeLevelDownloadStateEvent?.Invoke(level, state);

    public void WinGame(Level level, GameModeType gameMode) => WinGameEvent?.Invoke(level, gameMode);

    public void FailedLevel(Level level) => FailedLevelEvent?.Invoke(level);

    public void OpenDailyChallengeWinWindow(WindowsManager windowsManager) => OpenDailyChallengeWinWindowEvent?.Invoke(windowsManager);

    public void UseHint() => UseHintEvent?.Invoke();

    public void CompletePictavoGroup() => CompletePictavoGroupEvent?.Invoke();

    public void SessionStateChange(QuorSessionState state, int sessionCount) => SessionStateChangeEvent?.Invoke(state, sessionCount);
}
