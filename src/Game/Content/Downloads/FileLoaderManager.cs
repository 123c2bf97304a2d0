namespace Twinsight.Game;

/// <summary>Runs downloads, and saves the files before calling the callbacks.</summary>
public sealed class FileLoaderManager(Providers.LumenWebRequestProvider provider, FileSaverManager fileSaver)
{
    private const int MaxConcurrentDownloads = 2;

    private int _running;

    /// <summary>The number of downloads that the queue may start now; can be negative while forced downloads run.</summary>
    public int Available => MaxConcurrentDownloads - _running;

    public void Download(DownloadTask task)
    {
        _running++;
        Notify(task, task.OnStartDownload, listener => listener(task.Uid));
        provider.Download(task.Url, task.TimeOut,
            task.OnProgress == null ? null : share => Notify(task, task.OnProgress, listener => listener(task.Uid, share)),
            answer =>
            {
                if (!ShouldSave(task, answer)) Finish(task, answer);
                else fileSaver.Save(task.Uid, answer.Body, refusal =>
                {
                    if (refusal == null) Finish(task, answer);
                    else Fail(task, new DownloadException(Files.IsDiskFull(refusal) ? WebRequestErrorType.DiskFull : WebRequestErrorType.Held,
                        $"'{task.Url}' was downloaded, but could not be saved."));
                });
            },
            exception => Fail(task, exception));
    }

    private static bool ShouldSave(DownloadTask task, HttpAnswer answer)
    {
        foreach (var wants in Delegate.EnumerateInvocationList(task.NeedToSave))
            if (wants(task.Uid, answer)) return true;
        return false;
    }

    // Exceptions in callbacks are logged and not thrown, because _running must be decremented in any case.
    private static void Notify<T>(DownloadTask task, T? listeners, Action<T> call) where T : Delegate => Listeners.Notify(listeners, task.Url, call);

    private void Finish(DownloadTask task, HttpAnswer answer)
    {
        Notify(task, task.OnDownload, listener => listener(task.Uid, answer));
        _running--;
    }

    private void Fail(DownloadTask task, Exception exception)
    {
        Notify(task, task.OnError, listener => listener(task.Uid, exception));
        _running--;
    }
}
