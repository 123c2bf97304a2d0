namespace Twinsight.Awards;

/// <summary>The configurable settings of the cabinet.</summary>
public sealed record AwardsManagerSettings
{
    /// <summary>The kinds of awards that a new cabinet shows.</summary>
    public ActiveOptions Options { get; init; }

    /// <summary>The timeout for requests to the awards server, in seconds.</summary>
    public int ConfigsTimeOut { get; init; } = 10;

    /// <summary>The timeout for downloading a package of pictures, in seconds.</summary>
    public int ContentsTimeOut { get; init; } = 600;

    /// <summary>The delays before the retries, in seconds.</summary>
    public IReadOnlyList<int> RequestDelays { get; init; } = [30, 60, 120, 300];

    /// <summary>The address that returns the packages for a list of awards. A path is relative to the game's own server.</summary>
    public string ConfigUrl { get; init; } = "/awards/api/v1/awards?id=";

    /// <summary>The address that returns the download servers for packages. A path is relative to the game's own server.</summary>
    public string CdnUrl { get; init; } = "/awards/api/coord";

    /// <summary>The maximum number of awards in one request.</summary>
    public int LiveOpsAwardsLimit { get; init; } = 6;

    /// <summary>Whether swiping switches between tabs.</summary>
    public bool EnabledSwipes { get; init; }

    /// <summary>Whether the progress bar of a cup without completed days shows a small start.</summary>
    public bool ShowProgressOnZero { get; init; } = true;

    /// <summary>Whether badges show the number of new awards.</summary>
    public bool ShowNewAwardsBadges { get; init; }

    /// <summary>The size added to medals with <see cref="AwardSpecialFlags.CUSTOM_OFFSET"/>.</summary>
    public Vector2 CustomOffset { get; init; } = new(0, -11);

    public string GetConfigUrl() => ToAbsoluteUrl(ConfigUrl);

    public string GetCdnUrl() => ToAbsoluteUrl(CdnUrl);

    // Not cached: the address of the game's own server is known only a few frames after the start.
    private static string ToAbsoluteUrl(string url) => url.StartsWith('/') ? ServerSettings.Address + url : url;
}
