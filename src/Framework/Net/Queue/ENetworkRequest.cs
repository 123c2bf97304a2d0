namespace Twinsight.Framework.Net.Queue;

/// <summary>One request on its way through the queue.</summary>
internal sealed class ENetworkRequest(ulong id, ENetworkRequestType type, ENetworkRequestModel model)
{
    public ulong Id { get; } = id;

    public ENetworkRequestType Type { get; } = type;

    /// <summary>Tries begun so far.</summary>
    public byte AttemptNumber { get; set; }

    public ENetworkRequestModel Model { get; } = model;

    /// <summary>The latest try.</summary>
    public HttpRequest? LumenWebRequest { get; set; }

    /// <summary>What is left of the time for all tries; null before the first one, and when there is no limit.</summary>
    public float? TimeOutSecondsLast { get; set; }
}

/// <summary>Receives the body of a queued request: into a file, or into memory.</summary>
public sealed class DownloadHandler(string? file = null)
{
    /// <summary>The file that appears or is replaced when the whole body has come; null to keep it in memory.</summary>
    public string? File { get; } = file;

    /// <summary>The body, once the request has succeeded; empty when it went into the file.</summary>
    public byte[] Data { get; internal set; } = [];
}

/// <summary>Tells the request queue that a frame has passed.</summary>
public sealed class ENetworkRequestHelper : Component
{
    public event Action? Updated;

    protected override void OnUpdate() => Updated?.Invoke();
}

/// <summary>What a caller asks the request queue for.</summary>
/// <param name="DownloadHandler">Receives the body; without one nobody sees it.</param>
/// <param name="Priority">Higher ones start first.</param>
/// <param name="TimeOutSeconds">For all tries together, from the first one on; 0 for any time.</param>
public sealed record ENetworkRequestModel(
    string Url,
    DownloadHandler? DownloadHandler = null,
    int Priority = 0,
    IReadOnlyDictionary<string, string>? Headers = null,
    byte[]? Data = null,
    float TimeOutSeconds = 0,
    Action<ENetworkRequestSucceedResult>? OnSuccess = null,
    Action? OnFailed = null);

/// <summary>What the server said beside the body.</summary>
public sealed record ENetworkRequestSucceedResult(IReadOnlyDictionary<string, string> ResponseHeaders);

public enum ENetworkRequestType
{
    Get,
    Post,
}
