namespace Twinsight.Game;

/// <summary>Brings the file of the level that is to be played onto the disk: from the preloader when it is at it, else by itself.</summary>
public sealed class LevelFetcher(DownloadLevelController downloads, PreloadController preloader, GameEventSystem events)
{
    private const int TimeOut = 60;

    /// <summary>Ends when the file is there, at once if it has been.</summary>
    /// <param name="mode">What it is to be played in, for the statistics.</param>
    /// <param name="waitsForPreloader">Whether a download that the preloader has begun is good enough.</param>
    /// <param name="onProgress">Hears how much has come, from 0 to 1.</param>
    /// <exception cref="DownloadException">It could not be had.</exception>
    public async Task Fetch(Level level, GameModeType mode, bool waitsForPreloader, Action<float>? onProgress = null)
    {
        if (downloads.Exists(level)) return;
        // While it only waits in the queue, the player would wait for other levels too.
        bool isOnItsWay = preloader.GetPreloadState(level).IsLoading && !downloads.IsQueued(level);
        if (waitsForPreloader && isOnItsWay && await HasCome(level, onProgress)) return;
        try
        {
            await Download(level, mode, onProgress);
        }
        catch (DownloadException e) when (level.l == 1 && e.Type == WebRequestErrorType.FileNotFound)
        {
            // It should have come with the program; perhaps the server has it.
            level.l = 0;
            await Download(level, mode, onProgress);
        }
    }

    /// <summary>Waits for the preloader; false when it gave up, or will try again only later.</summary>
    private Task<bool> HasCome(Level level, Action<float>? onProgress)
    {
        var end = new TaskCompletionSource<bool>();
        var state = preloader.GetPreloadState(level);
        state.Progressed += onProgress;
        events.ChangeLevelDownloadStateEvent += OnChange;
        return end.Task;

        void OnChange(Level changed, LevelState now)
        {
            if (changed.ContentUrl != level.ContentUrl || now == LevelState.Download) return;
            events.ChangeLevelDownloadStateEvent -= OnChange;
            state.Progressed -= onProgress;
            end.SetResult(now == LevelState.Available);
        }
    }

    private Task Download(Level level, GameModeType mode, Action<float>? onProgress)
    {
        var end = new TaskCompletionSource();
        if (level.l == 1) downloads.DownloadFromStreamingAsset(level, OnProgress, OnDownload, OnError);
        else downloads.DownloadForce(level, mode, "", preloader.GetActualTaskCount(), TimeOut, null, OnProgress, OnDownload, OnError);
        return end.Task;

        void OnProgress(Uid uid, float share) => onProgress?.Invoke(share);

        void OnDownload(Uid uid, HttpAnswer answer) => end.SetResult();

        void OnError(Uid uid, Exception e) => end.SetException(new DownloadException(WebRequestErrorHandler.GetErrorType(e), e.Message));
    }
}
