namespace Twinsight.Awards;

/// <summary>What the makers choose about the cabinet.</summary>
public sealed record AwardsManagerSettings
{
    /// <summary>What a new cabinet shows.</summary>
    public ActiveOptions Options { get; init; }

    /// <summary>The most seconds for a question to the awards server.</summary>
    public int ConfigsTimeOut { get; init; } = 10;

    /// <summary>The most seconds for a package of pictures.</summary>
    public int ContentsTimeOut { get; init; } = 600;

    /// <summary>The seconds to wait before each new try.</summary>
    public IReadOnlyList<int> RequestDelays { get; init; } = [30, 60, 120, 300];

    /// <summary>Where it is told which packages hold the pictures of some awards. A path begins below the game's own servers.</summary>
    public string ConfigUrl { get; init; } = "/awards/api/v1/awards?id=";

    /// <summary>Where it is told from where packages come.</summary>
    public string CdnUrl { get; init; } = "/awards/api/coord";

    /// <summary>For how many awards the server is asked at a time, at most.</summary>
    public int LiveOpsAwardsLimit { get; init; } = 6;

    /// <summary>Whether a drag to the side turns the tab.</summary>
    public bool EnabledSwipes { get; init; }

    /// <summary>Whether the bar of a cup without any day has a beginning.</summary>
    public bool ShowProgressOnZero { get; init; } = true;

    /// <summary>Whether new awards are counted.</summary>
    public bool ShowNewAwardsBadges { get; init; }

    /// <summary>How much larger medals are with <see cref="AwardSpecialFlags.CUSTOM_OFFSET"/>.</summary>
    public Vector2 CustomOffset { get; init; } = new(0, -11);

    public string GetConfigUrl() => Full(ConfigUrl);

    public string GetCdnUrl() => Full(CdnUrl);

    // Read anew each time: where the game's own servers are is known only some frames after the start.
    private static string Full(string url) => url.StartsWith('/') ? ServerSettings.Address + url : url;
}
