namespace Twinsight.LiveOps;

/// <summary>The packs of an event that still have to be downloaded.</summary>
/// <param name="packages">The packs in reverse order: the last one is downloaded first.</param>
/// <param name="isReadyToShow">Whether the menu can already show the event.</param>
public sealed class EventToDownload(LiveOpsEventConfig config, List<PackageData> packages, bool isReadyToShow)
{
    public int Id => config.id;

    public string AnalyticsId => config.analytics_id ?? "";

    public List<PackageData> Packages => packages;

    /// <summary>The number of packs at the start.</summary>
    public int PackagesCount { get; } = packages.Count;

    /// <summary>Whether all packs are updates, so that the event can be played with the older versions.</summary>
    public bool IsUpdate { get; } = packages.Count > 0 && packages.TrueForAll(static pack => pack.IsUpdate);

    public bool IsReadyToShow { get; set; } = isReadyToShow;

    /// <summary>Whether the download was given up until the next session.</summary>
    public bool IsFailed { get; set; }

    /// <summary>The start of the first download; null before that.</summary>
    public DateTime? StartDownloadTime { get; set; }

    public PackageData? Next => packages.Count > 0 ? packages[^1] : null;
}

/// <summary>A pack to download.</summary>
/// <param name="IsUpdate">Whether an older version of the pack is on disk.</param>
public sealed record PackageData(LiveOpsResourceType ResourceType, LiveOpsConfigResource RequiredResource, bool IsUpdate)
{
    public PackId PackId => new(ResourceType, RequiredResource.id);

    public DateTime StartDownloadTime { get; set; }

    /// <summary>The number of failed attempts, except those without a connection or with a full disk.</summary>
    public int Tries { get; set; }
}

/// <summary>The error when a pack could not be downloaded.</summary>
/// <param name="Failure">The server's answer and the duration of the request.</param>
public sealed record PackageFallbackData(string Id, ServerFallbackData Failure) : IFallbackData
{
    public int Code => 10101;
}
