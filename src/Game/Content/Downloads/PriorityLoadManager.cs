namespace Twinsight.Game;

/// <summary>The queue for all content downloads. Two run at a time, the one with the highest priority first.</summary>
/// <remarks>Local files are read through the queue as well. Callbacks always run in a later frame, never during the call.</remarks>
public sealed class PriorityLoadManager(FileSaverManager fileSaver, UidResolver paths, FileLoaderManager loader)
{
    // Sorted by priority, highest first.
    private readonly List<DownloadTask> _queue = [];

    /// <summary>Adds a download to the queue. If the file is already queued, updates its priority and adds the callbacks.</summary>
    /// <param name="needToSave">Whether to save the file in the data folder. If it can't be saved, the download counts as failed.</param>
    /// <param name="onDownload">Called with the response after the file has been saved.</param>
    /// <param name="timeOut">The timeout in seconds.</param>
    public void Add(Uid uid, int priority, bool needToSave, Action<Uid>? onStartDownload, Action<Uid, float>? onProgress,
        Action<Uid, HttpAnswer>? onDownload, Action<Uid, Exception>? onError, DownloadSource source, int timeOut) =>
        Add(uid, priority, needToSave ? Always : null, onStartDownload, onProgress, onDownload, onError, source, timeOut);

    /// <param name="needToSave">Returns whether to save the file, depending on the response.</param>
    public void Add(Uid uid, int priority, Func<Uid, HttpAnswer, bool>? needToSave, Action<Uid>? onStartDownload, Action<Uid, float>? onProgress,
        Action<Uid, HttpAnswer>? onDownload, Action<Uid, Exception>? onError, DownloadSource source, int timeOut)
    {
        var task = Find(uid) ?? TryCreateTask(uid, source, timeOut, onError);
        if (task == null) return;
        task.NeedToSave += needToSave;
        task.OnStartDownload += onStartDownload;
        task.OnProgress += onProgress;
        task.OnDownload += onDownload;
        task.OnError += onError;
        Enqueue(task, priority);
    }

    /// <summary>Starts a download immediately, regardless of the queue and the number of running downloads.</summary>
    public void AddForce(Uid uid, bool needToSave, Action<Uid>? onStartDownload, Action<Uid, float>? onProgress,
        Action<Uid, HttpAnswer>? onDownload, Action<Uid, Exception>? onError, DownloadSource source, int timeOut)
    {
        if (TryCreateTask(uid, source, timeOut, onError) is not { } task) return;
        task.NeedToSave = needToSave ? Always : null;
        task.OnStartDownload = onStartDownload;
        task.OnProgress = onProgress;
        task.OnDownload = onDownload;
        task.OnError = onError;
        loader.Download(task);
    }

    /// <summary>Changes the priority of a queued download. Throws if the file is not queued.</summary>
    public void Set(Uid uid, int priority) =>
        Enqueue(Find(uid) ?? throw new InvalidOperationException($"The download of '{uid.Url}' is not in the queue, so its priority can't be changed."), priority);

    /// <summary>Returns the queued download of a file; null if it isn't queued, or is already running.</summary>
    public DownloadTask? Find(Uid uid) => _queue.Find(task => task.Uid == uid);

    public bool IsTaskExist(Uid uid) => Find(uid) != null;

    /// <summary>Removes a download from the queue. A running download continues.</summary>
    public void Remove(Uid uid)
    {
        if (Find(uid) is { } task) _queue.Remove(task);
    }

    /// <summary>Whether the file exists in the data folder.</summary>
    public bool Exists(Uid uid) => fileSaver.Exists(uid);

    /// <summary>Starts the next download if there is a free slot. Called in every frame.</summary>
    public void Tick()
    {
        if (_queue.Count == 0 || loader.Available <= 0) return;
        var next = _queue[0];
        _queue.RemoveAt(0);
        loader.Download(next);
    }

    private static bool Always(Uid uid, HttpAnswer answer) => true;

    private DownloadTask? TryCreateTask(Uid uid, DownloadSource source, int timeOut, Action<Uid, Exception>? onError)
    {
        try
        {
            return new DownloadTask(paths.GetPath(uid, source), uid, timeOut);
        }
        catch (UnsafePathException e)
        {
            Log.Error(e.Message);
            if (onError != null) App.Current.MainThread.Post(() => onError(uid, new DownloadException(WebRequestErrorType.Other, e.Message)));
            return null;
        }
    }

    private void Enqueue(DownloadTask task, int priority)
    {
        _queue.Remove(task);
        task.Priority = priority;
        int at = _queue.FindIndex(other => other.Priority < priority);
        _queue.Insert(at < 0 ? _queue.Count : at, task);
    }
}
