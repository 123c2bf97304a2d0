namespace Twinsight.LiveOps;

/// <summary>The addresses and timeouts of the events' server, and other settings of the live events.</summary>
public sealed record LiveOpsSettings
{
    /// <summary>The path of the server, relative to the address that the servers of all features share.</summary>
    public const string ServerPath = "liveops";

    /// <summary>The timeout for the list of events and the list of download servers, in seconds.</summary>
    public int RequestTimeoutConfigs { get; init; } = 30;

    /// <summary>The timeout for downloading a pack, in seconds.</summary>
    public int RequestTimeoutContent { get; init; } = 180;

    /// <summary>The program's id on the server.</summary>
    public int AppId { get; init; } = 100100;

    /// <summary>Whether the progress in unfinished levels is also taken over from another device.</summary>
    public bool SyncLevelsInProgress { get; init; }

    public string ConfigUrl => $"{ServerSettings.Address}/{ServerPath}/api/v1/event";

    public string CdnUrl => $"{ServerSettings.Address}/{ServerPath}/api/coord";

    public string AppVersion => App.Current.Version;
}
