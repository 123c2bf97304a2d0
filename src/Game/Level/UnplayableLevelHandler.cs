namespace Twinsight.Game;

/// <summary>Handles a level that can't be played: downloads it again, skips it, or shows the error in the menu.</summary>
public sealed class UnplayableLevelHandler(
    GameModeController modes,
    PreloadController preloader,
    SceneLoadHelper sceneLoadHelper,
    GameEventSystem gameEvents,
    Trash trash,
    TwinsightAnalytics analytics) : IDisposable
{
    private const double Delay = 0.1;

    // The owner of the delayed calls, which are cancelled when the player leaves.
    private readonly Node _delayedCallsOwner = new("Unplayable level");

    /// <summary>Cancels what is still pending, because the player has left the level.</summary>
    public void Dispose() => _delayedCallsOwner.Destroy();

    /// <summary>Clears the record of earlier errors after a level has started successfully.</summary>
    public void ClearErrors() => (trash.IsLevelSkipped, trash.DamagedLevelId) = (false, "");

    /// <param name="reason">A <see cref="DownloadException"/>, a <see cref="DamagedLevelException"/>, or any other exception, which deletes no level.</param>
    public void HandleFailure(Level? level, Exception reason)
    {
        bool isDamaged = reason is DamagedLevelException;
        if (isDamaged && level != null) preloader.DeleteLevelContent(level, needDeleteLevelFile: true);
        if (reason is not DownloadException)
            Log.Error($"The level '{level?.ContentUrl}' can't be shown{(isDamaged ? "; it is downloaded again" : "")}.", reason);
        if (_delayedCallsOwner.IsAlive()) Tween.Call(Delay, () => RetryOrSkip(level, reason), _delayedCallsOwner);
    }

    private void RetryOrSkip(Level? level, Exception reason)
    {
        var mode = modes.Current;
        bool isDamaged = reason is DamagedLevelException;
        var type = (reason as DownloadException)?.Type ?? WebRequestErrorType.Other;
        analytics.GameDataError(level?.ContentUrl ?? "null", reason is DownloadException ? "download_error" : "parse_error", "",
            $"Error on level start. {type}. {mode.Mode}. {modes.GameStartSource}. {modes.Stage}. {modes.LevelFinishedCount}. {reason.Message}.", "game", "0");

        bool isTold = mode.ShowsErrorInMenu(type, isDamaged);
        // Perhaps only the file on the disk was damaged. It is deleted by now, so another attempt downloads the level again.
        if (isDamaged && level != null && level.Id != trash.DamagedLevelId)
        {
            trash.DamagedLevelId = level.Id;
            modes.PlayRequest();
            return;
        }

        // A single level may be damaged on the server. If the next one fails too, the cause lies elsewhere, and skipping would go through the whole ladder.
        if (isTold || trash.IsLevelSkipped)
        {
            trash.IsLevelSkipped = false;
            if (isTold && type != WebRequestErrorType.DiskFull && mode.TryShowError(type, () => sceneLoadHelper.LoadScene(Scenes.Menu))) return;
            trash.LevelError = type switch
            {
                WebRequestErrorType.DiskFull => LevelError.DiskFull,
                WebRequestErrorType.FileNotFound => mode.MissingFileError,
                WebRequestErrorType.Other or WebRequestErrorType.Held => LevelError.SomethingWrong,
                _ => LevelError.NoNetwork,
            };
            sceneLoadHelper.LoadScene(Scenes.Menu);
            return;
        }

        trash.IsLevelSkipped = true;
        modes.CompleteLevel(error: true);
        if (level != null) gameEvents.CompleteLevel(level, true);
        if (mode.HasNext) modes.PlayRequest();
        else sceneLoadHelper.LoadScene(Scenes.Menu);
    }
}
