namespace Twinsight.Framework.Net.Qvcs;

/// <inheritdoc cref="IQVCSContentProvider"/>
public sealed class QVCSContentProvider(ENetwork network, IDataProvider dataProvider) : IQVCSContentProvider
{
    private readonly QVCSCacheController _cacheController = new(dataProvider);
    private readonly Dictionary<ulong, QVCSContentRequestModel> _contentRequestsInProcess = [];
    private ulong _contentRequestsCreated;

    public void CacheContent(string contentRelativePath, uint crc, string[]? cdnCollection, int priority, Action? onCached, Action? onFailed)
    {
        if (_cacheController.ContentCached(contentRelativePath)) return;
        RequestContent(contentRelativePath, null, null, onFailed, crc, cdnCollection, onCached, priority, true);
    }

    public void RequestContent(string contentRelativePath, Action<ulong>? onRegister, Action<QVRPackageParser>? onSuccess, Action? onFailed,
        uint crc, string[]? cdnCollection, Action? onCached, int priority, bool cacheAvailable)
    {
        var request = new QVCSAccumulatedContentRequest(++_contentRequestsCreated, onCached, onSuccess, onFailed, cacheAvailable);
        var running = _contentRequestsInProcess.Values.FirstOrDefault(other => other.ContentRelativePath == contentRelativePath);
        var model = running ?? new QVCSContentRequestModel(contentRelativePath, priority, crc, cdnCollection);
        model.Requests.Add(request);
        _contentRequestsInProcess.Add(request.ContentRequestId, model);
        onRegister?.Invoke(request.ContentRequestId);
        if (running != null || model.Requests.Count == 0) return;

        if (cacheAvailable && _cacheController.ContentCached(contentRelativePath)) OpenPackage(model, null);
        else RequestContentFromServer(model);
    }

    public void InvalidateContent(string contentRelativePath) => _cacheController.InvalidateCachedFile(contentRelativePath);

    public void AbortRequest(ulong contentRequestId)
    {
        if (!_contentRequestsInProcess.Remove(contentRequestId, out var model)) return;
        model.Requests.RemoveAll(request => request.ContentRequestId == contentRequestId);
        if (model.Requests.Count > 0) return;
        network.Abort(model.NetworkRequestId);
        // The download may have been completed since the last frame; a complete file is kept.
        if (!_cacheController.ContentCached(model.ContentRelativePath)) _cacheController.InvalidateCachedFile(model.ContentRelativePath);
    }

    /// <summary>Requests the package from the current server. If a request can't be sent, the next server is used.</summary>
    private void RequestContentFromServer(QVCSContentRequestModel model)
    {
        // All callers may have aborted while the downloaded file was being checked.
        if (model.Requests.Count == 0) return;
        string? file = _cacheController.GetContentAbsolutePath(model.ContentRelativePath);
        if (file == null) Log.Error($"The package path '{model.ContentRelativePath}' leads outside the cache folder; it is not used.");
        bool toFile = model.AnyRequestUsesCache;
        for (; file != null && model.CDNIndex < model.CdnCollection.Length; model.CDNIndex++)
        {
            var handler = new DownloadHandler(toFile ? file : null);
            bool isSent = false;
            ulong id = network.Get(new ENetworkRequestModel(model.CdnCollection[model.CDNIndex] + model.ContentRelativePath, handler, model.Priority,
                OnSuccess: _ => HandleRequestSucceed(model, toFile ? null : handler.Data),
                OnFailed: () =>
                {
                    if (isSent) HandleRequestFailed(model, retryAllowed: true);
                }));
            isSent = id != 0;
            if (!isSent) continue;
            model.NetworkRequestId = id;
            return;
        }

        HandleRequestFailed(model, retryAllowed: false);
    }

    /// <param name="buffer">The package's content; null if the download was written directly to the cache file.</param>
    private void HandleRequestSucceed(QVCSContentRequestModel model, byte[]? buffer)
    {
        string file = _cacheController.GetContentAbsolutePath(model.ContentRelativePath) ?? "";
        bool keep = buffer == null || model.AnyRequestUsesCache, isSound = false, isStored = false;
        RunInBackground(() =>
        {
            isSound = buffer is not [] && (model.Crc == 0 || model.Crc == (buffer == null ? CrcCalculator.GetCrc(file) : CrcCalculator.GetCrc(buffer)));
            if (!isSound || !keep) return;
            if (buffer != null) Files.Replace(file, buffer);
            isStored = true;
        }, () =>
        {
            if (!isSound)
            {
                if (buffer == null) _cacheController.InvalidateCachedFile(model.ContentRelativePath);
                HandleRequestFailed(model, retryAllowed: true);
                return;
            }

            if (isStored)
            {
                _cacheController.MarkContentCached(model.ContentRelativePath);
                foreach (var request in model.Requests.ToArray()) Listeners.Notify(request.OnCached, this, static listener => listener());
            }

            if (model.IsSilent) TakeRequests(model);
            else OpenPackage(model, buffer);
        });
    }

    /// <summary>Opens the package from the buffer, or from the cache if the buffer is null, and passes it to all waiting callers.</summary>
    private void OpenPackage(QVCSContentRequestModel model, byte[]? buffer)
    {
        string file = _cacheController.GetContentAbsolutePath(model.ContentRelativePath) ?? "";
        var package = new QVRPackageParser();
        bool isOpen = false;
        RunInBackground(() => isOpen = buffer == null ? package.Initialize(file) : package.Initialize(buffer), () =>
        {
            if (!isOpen || model.IsSilent) package.Dispose();
            if (isOpen)
            {
                foreach (var request in TakeRequests(model)) Listeners.Notify(request.OnSuccess, this, listener => listener(package));
                return;
            }

            _cacheController.InvalidateCachedFile(model.ContentRelativePath);
            // The corrupt file is from an earlier run, so the current server hasn't been tried yet.
            if (model.NetworkRequestId == 0) RequestContentFromServer(model);
            else HandleRequestFailed(model, retryAllowed: true);
        });
    }

    private void HandleRequestFailed(QVCSContentRequestModel model, bool retryAllowed)
    {
        if (retryAllowed && model.CDNIndex < model.CdnCollection.Length - 1)
        {
            model.CDNIndex++;
            RequestContentFromServer(model);
            return;
        }

        foreach (var request in TakeRequests(model)) Listeners.Notify(request.OnFailed, this, static listener => listener());
    }

    /// <summary>Ends a download: returns its requests and removes them from the running ones, so that new requests start a new download.</summary>
    private QVCSAccumulatedContentRequest[] TakeRequests(QVCSContentRequestModel model)
    {
        var requests = model.Requests.ToArray();
        foreach (var request in requests) _contentRequestsInProcess.Remove(request.ContentRequestId);
        return requests;
    }

    /// <summary>Runs file work on a worker thread, then a callback on the main thread, even if the work has thrown.</summary>
    private static void RunInBackground(Action work, Action then) => App.Current.Workers.Run(() =>
    {
        try
        {
            work();
        }
        finally
        {
            LumenMainThreadDispatcher.EnqueueStatic(then);
        }
    });
}

/// <summary>Downloads content packages from a list of servers and opens them.</summary>
public interface IQVCSContentProvider
{
    /// <summary>Downloads a package into the cache. If the package is already cached, no callback is called.</summary>
    void CacheContent(string contentRelativePath, uint crc, string[]? cdnCollection, int priority, Action? onCached, Action? onFailed);

    /// <summary>Requests an opened package. Simultaneous requests for the same package share one download and one opened package.</summary>
    /// <param name="onRegister">Receives the request's id before the method returns.</param>
    /// <param name="crc">The package's CRC-32; 0 for no check.</param>
    /// <param name="cdnCollection">The servers' base addresses, in the order in which they are tried.</param>
    /// <param name="onCached">Called when the downloaded package has been stored in the cache.</param>
    /// <param name="cacheAvailable">Whether the package may be read from the cache and stored there.</param>
    void RequestContent(string contentRelativePath, Action<ulong>? onRegister, Action<QVRPackageParser>? onSuccess, Action? onFailed,
        uint crc, string[]? cdnCollection, Action? onCached, int priority, bool cacheAvailable);

    /// <summary>Removes a package from the cache.</summary>
    void InvalidateContent(string contentRelativePath);

    /// <summary>Aborts one caller's request; none of its callbacks is called afterwards.</summary>
    void AbortRequest(ulong contentRequestId);
}

/// <summary>One caller's request for a package; several requests can share a download.</summary>
internal sealed record QVCSAccumulatedContentRequest(
    ulong ContentRequestId,
    Action? OnCached,
    Action<QVRPackageParser>? OnSuccess,
    Action? OnFailed,
    bool CacheAvailable);

/// <summary>A download with all requests that wait for it.</summary>
internal sealed class QVCSContentRequestModel(string contentRelativePath, int priority, uint crc, string[]? cdnCollection)
{
    public List<QVCSAccumulatedContentRequest> Requests { get; } = [];

    /// <summary>The id of the latest download in the request queue; 0 before the first one.</summary>
    public ulong NetworkRequestId { get; set; }

    public string ContentRelativePath { get; } = contentRelativePath;

    public int Priority { get; } = priority;

    /// <summary>The index of the current server in <see cref="CdnCollection"/>.</summary>
    public int CDNIndex { get; set; }

    public uint Crc { get; } = crc;

    public string[] CdnCollection { get; } = cdnCollection ?? [];

    public bool AnyRequestUsesCache => Requests.Exists(request => request.CacheAvailable);

    /// <summary>Whether the package is only to be cached: no request needs it opened.</summary>
    public bool IsSilent => !Requests.Exists(request => request.OnSuccess != null);
}
