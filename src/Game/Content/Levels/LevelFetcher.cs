namespace Twinsight.Game;

/// <summary>Brings the file of the level that is to be played onto the disk: from the preloader when it is at it, else by itself.</summary>
internal sealed class LevelFetcher(DownloadLevelController downloads, PreloadController preloader, GameEventSystem events, GameModeController modes)
{
    private const int TimeOut = 60;

    /// <summary>Answers once, through one of the two; at once when the file is there.</summary>
    /// <param name="waitsForPreloader">Whether a download that the preloader has begun is good enough.</param>
    /// <param name="onProgress">Hears how much has come, from 0 to 1.</param>
    public void Fetch(Level level, bool waitsForPreloader, Action<Uid, float>? onProgress, Action done, Action<Exception> failed)
    {
        if (downloads.Exists(level)) done();
        // While it only waits in the queue, the player would wait for other levels too.
        else if (waitsForPreloader && preloader.GetPreloadState(level).IsLoading && !downloads.IsQueued(level)) events.ChangeLevelDownloadStateEvent += OnChange;
        else Download();

        void OnChange(Level changed, LevelState state)
        {
            if (changed.ContentUrl != level.ContentUrl || state == LevelState.Download) return;
            events.ChangeLevelDownloadStateEvent -= OnChange;
            // The preloader gave up, or will try again only later.
            if (state == LevelState.Available) done();
            else Download();
        }

        void Download()
        {
            if (level.l == 1) downloads.DownloadFromStreamingAsset(level, onProgress, OnDownload, OnError);
            else downloads.DownloadForce(level, modes.Mode, "", preloader.GetActualTaskCount(), TimeOut, null, onProgress, OnDownload, OnError);
        }

        void OnDownload(Uid uid, HttpAnswer answer)
        {
            if (downloads.Exists(level)) done();
            else failed(new DownloadException(WebRequestErrorType.DiskFull, $"The level '{level.ContentUrl}' came, but the disk did not keep it."));
        }

        void OnError(Uid uid, Exception exception)
        {
            if (level.l == 1 && WebRequestErrorHandler.GetErrorType(exception) == WebRequestErrorType.FileNotFound)
            {
                // It should have come with the program; perhaps the server has it.
                level.l = 0;
                Download();
            }
            else failed(exception);
        }
    }
}
