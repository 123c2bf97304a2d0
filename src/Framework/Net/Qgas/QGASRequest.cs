namespace Twinsight.Framework.Net.Qgas;

/// <summary>What a caller holds while an asset is on its way: how far it is, from 0 to 100.</summary>
public sealed class QGASRequest(ulong id)
{
    private int _progress;
    private Routine? _watchingWebRequestRoutine;

    public event Action<int>? OnProgressChanged;

    public ulong Id { get; } = id;

    /// <summary>Never goes down; a failure leaves it where it is.</summary>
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
                Log.Error("Whoever watches the progress of an asset failed; the asset still comes.", e);
            }
        }
    }

    /// <summary>Takes the progress from a download until told to stop.</summary>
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

/// <summary>Lends its node to the routines of the asset-server client.</summary>
public sealed class RequestHelper : Component;

/// <summary>One wish for an asset.</summary>
internal sealed class RequestResourceModel(string resourceId, int priority)
{
    public string ResourceId { get; } = resourceId;

    public Action<byte[]>? OnSuccess { get; init; }

    public Action? OnFailed { get; init; }

    /// <summary>Comes when a later try brings what <see cref="OnFailed"/> had given up.</summary>
    public Action<byte[]>? OnRetrySuccess { get; init; }

    /// <summary>Whether somebody waits for the asset; else the cached copy is only compared with the server's.</summary>
    public bool NeedCallCallbacks => OnSuccess != null;

    /// <summary>Higher ones start first.</summary>
    public int Priority { get; } = priority;

    public QGASRequest? QGASRequest { get; init; }

    public void SetProgress(int progress)
    {
        if (QGASRequest != null) QGASRequest.Progress = progress;
    }

    public void Fail() => OnFailed?.Invoke();
}

/// <summary>The asset server's answer to "where is this asset?".</summary>
public sealed class ResourceResponseModel
{
    /// <summary>The file's path on every file server, without a leading "/".</summary>
    public string? url;
}
