namespace Twinsight.Game;

/// <summary>Tells whoever listens what happens to levels, hints and sessions: at once, in the order in which they came to listen.</summary>
/// <remarks>A won level is told as completed first and as won then. One that is left or lost is only told as failed.</remarks>
public sealed class GameEventSystem
{
    /// <summary>A level begins to be played.</summary>
    public event Action<Level>? StartLevelEvent;

    /// <summary>A level is done with: won, or (true) impossible to play because of an error.</summary>
    public event Action<Level, bool>? CompleteLevelEvent;

    public event Action<Level, LevelState>? ChangeLevelDownloadStateEvent;

    public event Action<Level, GameModeType>? WinGameEvent;

    /// <summary>A level was lost for good, or left.</summary>
    public event Action<Level>? FailedLevelEvent;

    /// <summary>A level of the daily challenge was won, and its window is to open in this manager.</summary>
    public event Action<WindowsManager>? OpenDailyChallengeWinWindowEvent;

    public event Action? UseHintEvent;

    /// <summary>In the game of picture pieces the last piece of a group was placed.</summary>
    public event Action? CompletePictavoGroupEvent;

    /// <summary>The player's session began, went on or ended; with the number of sessions so far.</summary>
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
