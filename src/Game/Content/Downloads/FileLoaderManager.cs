namespace Twinsight.Game;

/// <summary>Carries out downloads, and keeps what is to be kept before anybody hears of it.</summary>
public sealed class FileLoaderManager(Providers.LumenWebRequestProvider provider, FileSaverManager saver)
{
    private const int MostAtOnce = 2;

    private int _running;

    /// <summary>How many more downloads the queue may begin; below 0 while forced ones run.</summary>
    public int Available => MostAtOnce - _running;

    public void Download(DownloadTask task)
    {
        _running++;
        Tell(task, task.OnStartDownload, listener => listener(task.Uid));
        provider.Download(task.Url, task.TimeOut,
            task.OnProgress == null ? null : share => Tell(task, task.OnProgress, listener => listener(task.Uid, share)),
            answer =>
            {
                if (!IsWanted(task, answer)) Finish(task, answer);
                else saver.Save(task.Uid, answer.Body, refusal =>
                {
                    if (refusal == null) Finish(task, answer);
                    else Fail(task, new DownloadException(Files.IsDiskFull(refusal) ? WebRequestErrorType.DiskFull : WebRequestErrorType.Held,
                        $"'{task.Url}' came, but the disk did not keep it."));
                });
            },
            exception => Fail(task, exception));
    }

    private static bool IsWanted(DownloadTask task, HttpAnswer answer)
    {
        foreach (var wants in Delegate.EnumerateInvocationList(task.NeedToSave))
            if (wants(task.Uid, answer)) return true;
        return false;
    }

    // A listener that fails must not keep its place in the queue for ever.
    private static void Tell<T>(DownloadTask task, T? listeners, Action<T> call) where T : Delegate => Listeners.Tell(listeners, task.Url, call);

    private void Finish(DownloadTask task, HttpAnswer answer)
    {
        Tell(task, task.OnDownload, listener => listener(task.Uid, answer));
        _running--;
    }

    private void Fail(DownloadTask task, Exception exception)
    {
        Tell(task, task.OnError, listener => listener(task.Uid, exception));
        _running--;
    }
}
