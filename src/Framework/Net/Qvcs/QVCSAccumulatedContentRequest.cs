namespace Twinsight.Framework.Net.Qvcs;

/// <summary>One caller's share in a download.</summary>
internal sealed record QVCSAccumulatedContentRequest(
    ulong ContentRequestId,
    Action? OnCached,
    Action<QVRPackageParser>? OnSuccess,
    Action? OnFailed,
    bool CacheAvailable);
