namespace Twinsight.Framework.Net.Qgas;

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
