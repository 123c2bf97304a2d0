namespace Twinsight.LiveOps;

/// <summary>The packs of one event that are still to be downloaded.</summary>
/// <param name="packages">The last one comes first.</param>
/// <param name="isReadyToShow">Whether the menu can show the event already.</param>
public sealed class EventToDownload(LiveOpsEventConfig config, List<PackageData> packages, bool isReadyToShow)
{
    public int Id => config.id;

    public string AnalyticsId => config.analytics_id ?? "";

    public List<PackageData> Packages => packages;

    /// <summary>How many there were at the beginning.</summary>
    public int PackagesCount { get; } = packages.Count;

    /// <summary>Whether all of them only take the place of older ones, with which the event can be played.</summary>
    public bool IsUpdate { get; } = packages.Count > 0 && packages.TrueForAll(static pack => pack.IsUpdate);

    public bool IsReadyToShow { get; set; } = isReadyToShow;

    /// <summary>Whether it was given up until the next session.</summary>
    public bool IsFailed { get; set; }

    /// <summary>Null until the first pack is asked for.</summary>
    public DateTime? StartDownloadTime { get; set; }

    public PackageData? Next => packages.Count > 0 ? packages[^1] : null;
}

/// <summary>One pack that is to be downloaded.</summary>
/// <param name="IsUpdate">Whether an older version of it is there.</param>
public sealed record PackageData(LiveOpsResourceType ResourceType, LiveOpsConfigResource RequiredResource, bool IsUpdate)
{
    public PackId PackId => new(ResourceType, RequiredResource.id);

    public DateTime StartDownloadTime { get; set; }

    /// <summary>How often it failed through no fault of this computer.</summary>
    public int Tries { get; set; }
}

/// <summary>A pack could not be downloaded.</summary>
/// <param name="Failure">What the server said, and how long that took.</param>
public sealed record PackageFallbackData(string Id, ServerFallbackData Failure) : IFallbackData
{
    public int Code => 10101;
}
