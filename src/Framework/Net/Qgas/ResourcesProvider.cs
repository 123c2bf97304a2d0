namespace Twinsight.Framework.Net.Qgas;

/// <summary>Provides assets by their id, as a file or as bytes: from the cache if possible, otherwise from the asset server.</summary>
/// <remarks>
/// This file contains the public methods. <c>ResourcesProvider.Requests.cs</c> communicates with
/// the servers, and <c>ResourcesProvider.Waiting.cs</c> holds waiting requests and retries.
/// </remarks>
public sealed partial class ResourcesProvider
{
    private const int _DefaultRequestsQueueSize = 4;
    private const double _FileExistsTimeoutSeconds = 5;

    private readonly CacheController _cacheController;
    private readonly QGASServerLink _serverLink;
    private readonly IWebRequestProvider _webRequestProvider;
    private readonly RequestHelper _requestHelper;
    private readonly InternetStateProvider _internetStateProvider = new();
    private readonly CoordController _coordController;
    private readonly IRequestsHeadersProvider _requestsHeadersProvider;
    private ulong _lastResourceRequestId;

    /// <param name="requestsQueueSize">The maximum number of simultaneous requests; 0 for no limit.</param>
    public ResourcesProvider(QGASServerLink serverLink, IJsonProvider jsonProvider, IRequestsHeadersProvider requestsHeadersProvider,
        int requestsQueueSize = _DefaultRequestsQueueSize)
    {
        _requestsHeadersProvider = requestsHeadersProvider;
        _cacheController = new CacheController(jsonProvider);
        _serverLink = serverLink;
        _requestHelper = PersistentNode.CreateWith<RequestHelper>("[QGAS]RequestHelper");
        _webRequestProvider = new LumenWebRequestProvider(_requestHelper);
        _requestsQueueSize = requestsQueueSize;
        _coordController = new CoordController(_webRequestProvider, serverLink, _cacheController, jsonProvider, _internetStateProvider, _requestHelper);
        _coordController.OnCDNsUpdated += HandleCdNsUpdated;
    }

    public bool IsResourceCached(string resourceId) => _cacheController.IsResourceCached(resourceId);

    /// <summary>Returns the path of the cached file, if there is one. In any case, checks in the background whether the server has a newer version.</summary>
    public bool GetResourcePath(string resourceId, out string resourcePath)
    {
        bool isCached = UseCachedFile(resourceId, out resourcePath);
        RequestResource(resourceId, 0);
        return isCached;
    }

    /// <inheritdoc cref="GetResourcePath(string, Action{string}, Action, Action{string}?, int)"/>
    public QGASRequest GetResourcePath(string resourceId, Action<string> onSuccess, Action onFailed, int priority) =>
        GetResourcePath(resourceId, onSuccess, onFailed, null, priority);

    /// <summary>Provides the path of an asset's file: at once if it is cached, otherwise after downloading it.</summary>
    /// <param name="onRetrySuccess">Called at most once, if a later retry succeeds after <paramref name="onFailed"/> was called.</param>
    public QGASRequest GetResourcePath(string resourceId, Action<string> onSuccess, Action onFailed, Action<string>? onRetrySuccess, int priority)
    {
        var handle = GenerateResourceRequest();
        if (UseCachedFile(resourceId, out string path))
        {
            handle.Progress = 100;
            onSuccess(path);
            RequestResource(resourceId, priority);
            return handle;
        }

        RequestResource(new RequestResourceModel(resourceId, priority)
        {
            OnSuccess = _ => GivePath(onSuccess, onFailed),
            OnFailed = onFailed,
            OnRetrySuccess = _ => GivePath(onRetrySuccess, null),
            QGASRequest = handle,
        });
        return handle;

        void GivePath(Action<string>? give, Action? fail) => _requestHelper.Run(WaitForResourceExists(resourceId, stored =>
        {
            handle.Progress = 100;
            give?.Invoke(stored);
        }, fail));
    }

    /// <inheritdoc cref="GetResourceAsBytesArray(string, Action{byte[]}, Action, Action{byte[]}?, int)"/>
    public QGASRequest GetResourceAsBytesArray(string resourceId, Action<byte[]> onSuccess, Action onFailed, int priority) =>
        GetResourceAsBytesArray(resourceId, onSuccess, onFailed, null, priority);

    /// <summary>Provides the bytes of an asset, from the cache or from the server.</summary>
    /// <param name="onRetrySuccess">Called at most once, if a later retry succeeds after <paramref name="onFailed"/> was called.</param>
    public QGASRequest GetResourceAsBytesArray(string resourceId, Action<byte[]> onSuccess, Action onFailed, Action<byte[]>? onRetrySuccess, int priority)
    {
        var handle = GenerateResourceRequest();
        _cacheController.ProvideResourceAsBytesArray(resourceId, _serverLink.GetTimeout(), bytes =>
        {
            handle.Progress = 100;
            onSuccess(bytes);
            RequestResource(resourceId, priority);
        }, () => RequestResource(new RequestResourceModel(resourceId, priority)
        {
            OnSuccess = onSuccess,
            OnFailed = onFailed,
            OnRetrySuccess = onRetrySuccess,
            QGASRequest = handle,
        }));
        return handle;
    }

    /// <summary>Downloads a newer version of the asset in the background, if the server has one.</summary>
    public void RequestResource(string resourceId, int priority) => RequestResource(new RequestResourceModel(resourceId, priority));

    /// <summary>Deletes the cached copy of an asset.</summary>
    public void InvalidateResource(string resourceId) => _cacheController.ClearCachedResource(resourceId);

    private QGASRequest GenerateResourceRequest() => new(++_lastResourceRequestId);

    private bool UseCachedFile(string resourceId, out string path)
    {
        if (!_cacheController.ProvideResourcePath(resourceId, out path)) return false;
        _cacheController.UpdateLastAccessTime(resourceId);
        return true;
    }

    /// <summary>Waits until a downloaded file has been written to the cache, which happens on a background thread and can take some frames.</summary>
    private IEnumerator<Wait> WaitForResourceExists(string resourceId, Action<string> onSuccess, Action? onFailed)
    {
        for (double waited = 0; waited < _FileExistsTimeoutSeconds; waited += App.Current.Clock.RealDelta)
        {
            if (!_cacheController.IsCachingResource(resourceId) && _cacheController.IsResourceCached(resourceId)) break;
            yield return Wait.NextFrame;
        }

        if (_cacheController.ProvideResourcePath(resourceId, out string path)) onSuccess(path);
        else onFailed?.Invoke();
    }
}
