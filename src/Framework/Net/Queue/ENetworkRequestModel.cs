namespace Twinsight.Framework.Net.Queue;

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
