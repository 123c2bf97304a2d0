namespace Twinsight.TodaysGoals;

/// <summary>The configurable settings of today's goals.</summary>
public sealed record TodaysGoalsSettings
{
    /// <summary>The game's id on the goals' server.</summary>
    public int AppId { get; init; } = 100345;

    /// <summary>The timeout for requesting the goals or the list of levels, in seconds.</summary>
    public int RequestTimeoutBalance { get; init; } = 10;

    /// <summary>The timeout for downloading a package, in seconds.</summary>
    public int RequestTimeoutContent { get; init; } = 10;

    /// <summary>The timeout for requesting the download servers, in seconds.</summary>
    public int RequestTimeoutCdn { get; init; } = 10;

    /// <summary>The address of the goals' server; null uses the server of the other features.</summary>
    public string? ServerUrl { get; init; }

    /// <summary>The server's address. Not cached, because it may still be unknown when the settings are created.</summary>
    public string Url => ServerUrl ?? ServerSettings.Address + "/goals";
}
