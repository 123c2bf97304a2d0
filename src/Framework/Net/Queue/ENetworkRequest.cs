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
