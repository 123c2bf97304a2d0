namespace Twinsight.Game;

/// <summary>The queue through which all content comes: two downloads at a time, the most urgent first.</summary>
/// <remarks>Local files are read through it as well. Every answer comes in a later frame, and never within the call.</remarks>
public sealed class PriorityLoadManager(FileSaverManager saver, UidResolver pathResolver, FileLoaderManager loader)
{
    /// <summary>Queues a download. When it waits there already it gets the new priority, and both callers hear of it.</summary>
    /// <param name="needToSave">Whether the file is kept in the data folder.</param>
    /// <param name="onDownload">Hears of the answer, after the file was kept.</param>
    /// <param name="timeOut">In seconds.</param>
    public void Add(Uid uid, int priority, bool needToSave, Action<Uid>? onStartDownload, Action<Uid, float>? onProgress,
        Action<Uid, HttpAnswer>? onDownload, Action<Uid, Exception>? onError, DownloadSource source, int timeOut) => throw new NotImplementedException();

    /// <param name="needToSave">Decides by the answer whether the file is kept.</param>
    public void Add(Uid uid, int priority, Func<Uid, HttpAnswer, bool>? needToSave, Action<Uid>? onStartDownload, Action<Uid, float>? onProgress,
        Action<Uid, HttpAnswer>? onDownload, Action<Uid, Exception>? onError, DownloadSource source, int timeOut) => throw new NotImplementedException();

    /// <summary>Begins a download at once, past the queue and however many run.</summary>
    public void AddForce(Uid uid, bool needToSave, Action<Uid>? onStartDownload, Action<Uid, float>? onProgress,
        Action<Uid, HttpAnswer>? onDownload, Action<Uid, Exception>? onError, DownloadSource source, int timeOut) => throw new NotImplementedException();

    /// <summary>Changes the priority of a download that waits; it must wait.</summary>
    public void Set(Uid uid, int priority) => throw new NotImplementedException();

    /// <summary>Whether the download waits in the queue; one that runs does not.</summary>
    public bool IsTaskExist(Uid uid) => throw new NotImplementedException();

    /// <summary>Takes a download out of the queue; one that runs goes on.</summary>
    public void Remove(Uid uid) => throw new NotImplementedException();

    /// <summary>Whether the file lies in the data folder.</summary>
    public bool Exists(Uid uid) => throw new NotImplementedException();

    /// <summary>Begins the next download when there is room for one; called in every frame.</summary>
    public void Tick() => throw new NotImplementedException();
}
