namespace Twinsight.Framework.Net.Qgas;

/// <summary>A handle for a requested asset, with its progress in percent.</summary>
public sealed class QGASRequest(ulong id)
{
    private int _progress;
    private Routine? _watchingWebRequestRoutine;

    public event Action<int>? OnProgressChanged;

    public ulong Id { get; } = id;

    /// <summary>The progress from 0 to 100. It never decreases, and stays unchanged after a failure.</summary>
    public int Progress
    {
        get => _progress;
        internal set
        {
            if (value <= _progress) return;
            _progress = value;
            try
            {
                OnProgressChanged?.Invoke(value);
            }
            catch (Exception e)
            {
                Log.Error("A progress callback of an asset download failed; the download continues.", e);
            }
        }
    }

    /// <summary>Updates the progress from a download, until <see cref="StopWatchingWebRequest"/> is called.</summary>
    internal void StartWatchingWebRequest(RequestHelper requestHelper, WebRequest webRequest)
    {
        StopWatchingWebRequest();
        _watchingWebRequestRoutine = requestHelper.Run(Watch());

        IEnumerator<Wait> Watch()
        {
            while (_progress < 100)
            {
                yield return Wait.NextFrame;
                Progress = (int)(webRequest.DownloadProgress * 100);
            }
        }
    }

    internal void StopWatchingWebRequest() => _watchingWebRequestRoutine?.Stop();
}

/// <summary>The component that runs the routines of the asset-server client.</summary>
public sealed class RequestHelper : Component;

/// <summary>A request for one asset.</summary>
internal sealed class RequestResourceModel(string resourceId, int priority)
{
    public string ResourceId { get; } = resourceId;

    public Action<byte[]>? OnSuccess { get; init; }

    public Action? OnFailed { get; init; }

    /// <summary>Called if a later retry succeeds after <see cref="OnFailed"/> was called.</summary>
    public Action<byte[]>? OnRetrySuccess { get; init; }

    /// <summary>Whether a caller is waiting for the asset. Otherwise the request only updates the cached copy if the server has a newer version.</summary>
    public bool NeedCallCallbacks => OnSuccess != null;

    /// <summary>Requests with a higher priority start first.</summary>
    public int Priority { get; } = priority;

    public QGASRequest? QGASRequest { get; init; }

    public void SetProgress(int progress)
    {
        if (QGASRequest != null) QGASRequest.Progress = progress;
    }

    public void Fail() => OnFailed?.Invoke();
}

/// <summary>The asset server's response to a request for an asset: where to download it.</summary>
public sealed class ResourceResponseModel
{
    /// <summary>The path of the file on all file servers, without a leading "/".</summary>
    public string? url;
}
