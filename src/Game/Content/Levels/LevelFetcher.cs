namespace Twinsight.Game;

/// <summary>Makes sure that the level to play is on the disk. Uses the download of the preloader if one is running, otherwise starts its own.</summary>
public sealed class LevelFetcher(DownloadLevelController levelDownloads, PreloadController preloader, GameEventSystem gameEvents)
{
    private const int TimeOut = 60;

    /// <summary>Completes when the level's file is on the disk; immediately if it already is.</summary>
    /// <param name="mode">The mode in which the level is played, for analytics.</param>
    /// <param name="waitsForPreloader">Whether to wait for a running download of the preloader instead of starting another one.</param>
    /// <param name="onProgress">Called with the progress from 0 to 1.</param>
    /// <exception cref="DownloadException">The level could not be downloaded.</exception>
    public async Task Fetch(Level level, GameModeType mode, bool waitsForPreloader, Action<float>? onProgress = null)
    {
        if (levelDownloads.Exists(level)) return;
        // If the download is still queued, the player would have to wait for other levels too.
        bool isOnItsWay = preloader.GetPreloadState(level).IsLoading && !levelDownloads.IsQueued(level);
        if (waitsForPreloader && isOnItsWay && await WaitForPreloader(level, onProgress)) return;
        try
        {
            await Download(level, mode, onProgress);
        }
        catch (DownloadException e) when (level.l == 1 && e.Type == WebRequestErrorType.FileNotFound)
        {
            // The level should have been shipped with the program; try the server instead.
            level.l = 0;
            await Download(level, mode, onProgress);
        }
    }

    /// <summary>Waits for the preloader's download. Returns false if it has failed or will be retried later.</summary>
    private Task<bool> WaitForPreloader(Level level, Action<float>? onProgress)
    {
        var end = new TaskCompletionSource<bool>();
        var state = preloader.GetPreloadState(level);
        state.Progressed += onProgress;
        gameEvents.ChangeLevelDownloadStateEvent += OnChange;
        return end.Task;

        void OnChange(Level changed, LevelState now)
        {
            if (changed.ContentUrl != level.ContentUrl || now == LevelState.Download) return;
            gameEvents.ChangeLevelDownloadStateEvent -= OnChange;
            state.Progressed -= onProgress;
            end.SetResult(now == LevelState.Available);
        }
    }

    private Task Download(Level level, GameModeType mode, Action<float>? onProgress)
    {
        var end = new TaskCompletionSource();
        if (level.l == 1) levelDownloads.DownloadFromStreamingAsset(level, OnProgress, OnDownload, OnError);
        else levelDownloads.DownloadForce(level, mode, "", preloader.GetActualTaskCount(), TimeOut, null, OnProgress, OnDownload, OnError);
        return end.Task;

        void OnProgress(Uid uid, float share) => onProgress?.Invoke(share);

        void OnDownload(Uid uid, HttpAnswer answer) => end.SetResult();

        void OnError(Uid uid, Exception e) => end.SetException(new DownloadException(WebRequestErrorHandler.GetErrorType(e), e.Message));
    }
}
