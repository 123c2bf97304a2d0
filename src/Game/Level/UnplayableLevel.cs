namespace Twinsight.Game;

/// <summary>Handles a level that can't be played: downloads it again, skips it, or shows the error in the menu.</summary>
public sealed class UnplayableLevel(
    GameModeController modes,
    PreloadController preloader,
    SceneLoadHelper sceneLoadHelper,
    GameEventSystem gameEvents,
    Trash trash,
    TwinsightAnalytics analytics) : IDisposable
{
    private const double Delay = 0.1;

    // The owner of the delayed calls, which are cancelled when the player leaves.
    private readonly Node _life = new("Unplayable level");

    /// <summary>Cancels what is still pending, because the player has left the level.</summary>
    public void Dispose() => _life.Destroy();

    /// <summary>Clears the record of earlier errors after a level has started successfully.</summary>
    public void Forget() => (trash.IsLevelPassedOver, trash.DamagedLevel) = (false, "");

    /// <param name="reason">A <see cref="DownloadException"/>, a <see cref="DamagedLevelException"/>, or any other exception, which deletes no level.</param>
    public void GoOn(Level? level, Exception reason)
    {
        bool isDamaged = reason is DamagedLevelException;
        if (isDamaged && level != null) preloader.DeleteLevelContent(level, needDeleteLevelFile: true);
        if (reason is not DownloadException)
            Log.Error($"The level '{level?.ContentUrl}' can't be shown{(isDamaged ? "; it is downloaded again" : "")}.", reason);
        if (_life.IsAlive()) Tween.Call(Delay, () => GoOnLater(level, reason), _life);
    }

    private void GoOnLater(Level? level, Exception reason)
    {
        var mode = modes.Current;
        bool isDamaged = reason is DamagedLevelException;
        var type = (reason as DownloadException)?.Type ?? WebRequestErrorType.Other;
        analytics.GameDataError(level?.ContentUrl ?? "null", reason is DownloadException ? "download_error" : "parse_error", "",
            $"Error on level start. {type}. {mode.Mode}. {modes.GameStartSource}. {modes.Stage}. {modes.LevelFinishedCount}. {reason.Message}.", "game", "0");

        bool isTold = mode.IsToldInMenu(type, isDamaged);
        // Perhaps only the file on the disk was damaged. It is deleted by now, so another attempt downloads the level again.
        if (isDamaged && level != null && level.Id != trash.DamagedLevel)
        {
            trash.DamagedLevel = level.Id;
            modes.PlayRequest();
            return;
        }

        // A single level may be damaged on the server. If the next one fails too, the cause lies elsewhere, and skipping would go through the whole ladder.
        if (isTold || trash.IsLevelPassedOver)
        {
            trash.IsLevelPassedOver = false;
            if (isTold && type != WebRequestErrorType.DiskFull && mode.TellError(type, () => sceneLoadHelper.LoadScene(Scenes.Menu))) return;
            trash.LevelError = type switch
            {
                WebRequestErrorType.DiskFull => LevelError.DiskFull,
                WebRequestErrorType.FileNotFound => mode.MissingError,
                WebRequestErrorType.Other or WebRequestErrorType.Held => LevelError.SomethingWrong,
                _ => LevelError.NoNetwork,
            };
            sceneLoadHelper.LoadScene(Scenes.Menu);
            return;
        }

        trash.IsLevelPassedOver = true;
        modes.CompleteLevel(error: true);
        if (level != null) gameEvents.CompleteLevel(level, true);
        if (mode.HasNext) modes.PlayRequest();
        else sceneLoadHelper.LoadScene(Scenes.Menu);
    }
}
