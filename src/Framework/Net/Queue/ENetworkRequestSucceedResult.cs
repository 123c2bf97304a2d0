namespace Twinsight.Framework.Net.Queue;

/// <summary>What the server said beside the body.</summary>
public sealed record ENetworkRequestSucceedResult(IReadOnlyDictionary<string, string> ResponseHeaders);
