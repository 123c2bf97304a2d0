namespace Twinsight.Game;

/// <summary>The queue through which all content comes: two downloads at a time, the most urgent first.</summary>
/// <remarks>Local files are read through it as well. Every answer comes in a later frame, and never within the call.</remarks>
public sealed class PriorityLoadManager(FileSaverManager saver, UidResolver pathResolver, FileLoaderManager loader)
{
    // The most urgent first.
    private readonly List<DownloadTask> _queue = [];

    /// <summary>Queues a download. When it waits there already it gets the new priority, and both callers hear of it.</summary>
    /// <param name="needToSave">Whether the file is kept in the data folder. If the disk refuses it, the download has failed.</param>
    /// <param name="onDownload">Hears of the answer, after the file was kept.</param>
    /// <param name="timeOut">In seconds.</param>
    public void Add(Uid uid, int priority, bool needToSave, Action<Uid>? onStartDownload, Action<Uid, float>? onProgress,
        Action<Uid, HttpAnswer>? onDownload, Action<Uid, Exception>? onError, DownloadSource source, int timeOut) =>
        Add(uid, priority, needToSave ? Always : null, onStartDownload, onProgress, onDownload, onError, source, timeOut);

    /// <param name="needToSave">Decides by the answer whether the file is kept.</param>
    public void Add(Uid uid, int priority, Func<Uid, HttpAnswer, bool>? needToSave, Action<Uid>? onStartDownload, Action<Uid, float>? onProgress,
        Action<Uid, HttpAnswer>? onDownload, Action<Uid, Exception>? onError, DownloadSource source, int timeOut)
    {
        var task = Find(uid) ?? TaskFor(uid, source, timeOut, onError);
        if (task == null) return;
        task.NeedToSave += needToSave;
        task.OnStartDownload += onStartDownload;
        task.OnProgress += onProgress;
        task.OnDownload += onDownload;
        task.OnError += onError;
        Place(task, priority);
    }

    /// <summary>Begins a download at once, past the queue and however many run.</summary>
    public void AddForce(Uid uid, bool needToSave, Action<Uid>? onStartDownload, Action<Uid, float>? onProgress,
        Action<Uid, HttpAnswer>? onDownload, Action<Uid, Exception>? onError, DownloadSource source, int timeOut)
    {
        if (TaskFor(uid, source, timeOut, onError) is not { } task) return;
        task.NeedToSave = needToSave ? Always : null;
        task.OnStartDownload = onStartDownload;
        task.OnProgress = onProgress;
        task.OnDownload = onDownload;
        task.OnError = onError;
        loader.Download(task);
    }

    /// <summary>Changes the priority of a download that waits; it must wait.</summary>
    public void Set(Uid uid, int priority) =>
        Place(Find(uid) ?? throw new InvalidOperationException($"The download of '{uid.Url}' does not wait, so it can't get another priority."), priority);

    /// <summary>The download as it waits in the queue; null when it does not, or runs already.</summary>
    public DownloadTask? Find(Uid uid) => _queue.Find(task => task.Uid == uid);

    public bool IsTaskExist(Uid uid) => Find(uid) != null;

    /// <summary>Takes a download out of the queue; one that runs goes on.</summary>
    public void Remove(Uid uid)
    {
        if (Find(uid) is { } task) _queue.Remove(task);
    }

    /// <summary>Whether the file lies in the data folder.</summary>
    public bool Exists(Uid uid) => saver.Exists(uid);

    /// <summary>Begins the next download when there is room for one; called in every frame.</summary>
    public void Tick()
    {
        if (_queue.Count == 0 || loader.Available <= 0) return;
        var next = _queue[0];
        _queue.RemoveAt(0);
        loader.Download(next);
    }

    private static bool Always(Uid uid, HttpAnswer answer) => true;

    private DownloadTask? TaskFor(Uid uid, DownloadSource source, int timeOut, Action<Uid, Exception>? onError)
    {
        try
        {
            return new DownloadTask(pathResolver.GetPath(uid, source), uid, timeOut);
        }
        catch (UnsafePathException e)
        {
            Log.Error(e.Message);
            if (onError != null) App.Current.MainThread.Post(() => onError(uid, new DownloadException(WebRequestErrorType.Other, e.Message)));
            return null;
        }
    }

    private void Place(DownloadTask task, int priority)
    {
        _queue.Remove(task);
        task.Priority = priority;
        int at = _queue.FindIndex(other => other.Priority < priority);
        _queue.Insert(at < 0 ? _queue.Count : at, task);
    }
}
