namespace Twinsight.LiveOps;

/// <summary>Where the events' server is, and how patient its client is.</summary>
public sealed record LiveOpsSettings
{
    /// <summary>The path of the server below the address of all features' servers.</summary>
    public const string ServerPath = "liveops";

    /// <summary>The most seconds for the list of events and that of the download servers.</summary>
    public int RequestTimeoutConfigs { get; init; } = 30;

    /// <summary>The same for a pack.</summary>
    public int RequestTimeoutContent { get; init; } = 180;

    /// <summary>The program's number at the server.</summary>
    public int AppId { get; init; } = 100100;

    /// <summary>Whether half-played levels are taken over from another device too.</summary>
    public bool SyncLevelsInProgress { get; init; }

    public string ConfigUrl => $"{ServerSettings.Address}/{ServerPath}/api/v1/event";

    public string CdnUrl => $"{ServerSettings.Address}/{ServerPath}/api/coord";

    public string AppVersion => App.Current.Version;
}
