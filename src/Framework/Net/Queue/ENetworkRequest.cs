namespace Twinsight.Framework.Net.Queue;

/// <summary>A request in the queue.</summary>
internal sealed class ENetworkRequest(ulong id, ENetworkRequestType type, ENetworkRequestModel model)
{
    public ulong Id { get; } = id;

    public ENetworkRequestType Type { get; } = type;

    /// <summary>The number of attempts started so far.</summary>
    public byte AttemptNumber { get; set; }

    public ENetworkRequestModel Model { get; } = model;

    /// <summary>The current or last attempt.</summary>
    public HttpRequest? LumenWebRequest { get; set; }

    /// <summary>The remaining seconds for all attempts together; null before the first attempt or if there is no limit.</summary>
    public float? TimeOutSecondsLast { get; set; }
}

/// <summary>Receives the body of a queued request, in a file or in memory.</summary>
public sealed class DownloadHandler(string? file = null)
{
    /// <summary>The file to create or replace after the complete body has arrived; null to keep the body in memory.</summary>
    public string? File { get; } = file;

    /// <summary>The body after the request has succeeded; empty if it was saved to a file.</summary>
    public byte[] Data { get; internal set; } = [];
}

/// <summary>Calls the request queue once per frame.</summary>
public sealed class ENetworkRequestHelper : Component
{
    public event Action? Updated;

    protected override void OnUpdate() => Updated?.Invoke();
}

/// <summary>The parameters of a request for the queue.</summary>
/// <param name="DownloadHandler">Receives the body; null to discard it.</param>
/// <param name="Priority">Requests with a higher priority start first.</param>
/// <param name="TimeOutSeconds">The time limit for all attempts together, in seconds from the first one; 0 for no limit.</param>
public sealed record ENetworkRequestModel(
    string Url,
    DownloadHandler? DownloadHandler = null,
    int Priority = 0,
    IReadOnlyDictionary<string, string>? Headers = null,
    byte[]? Data = null,
    float TimeOutSeconds = 0,
    Action<ENetworkRequestSucceedResult>? OnSuccess = null,
    Action? OnFailed = null);

/// <summary>The server's response headers after a successful request.</summary>
public sealed record ENetworkRequestSucceedResult(IReadOnlyDictionary<string, string> ResponseHeaders);

public enum ENetworkRequestType
{
    Get,
    Post,
}
