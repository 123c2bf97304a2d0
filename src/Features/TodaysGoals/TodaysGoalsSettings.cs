namespace Twinsight.TodaysGoals;

/// <summary>What the makers of the game choose about today's goals.</summary>
public sealed record TodaysGoalsSettings
{
    /// <summary>The game's number at the goals' server.</summary>
    public int AppId { get; init; } = 100345;

    /// <summary>The most seconds that a question about goals or levels may take.</summary>
    public int RequestTimeoutBalance { get; init; } = 10;

    /// <summary>The same for the files themselves.</summary>
    public int RequestTimeoutContent { get; init; } = 10;

    /// <summary>The same for the question where they lie.</summary>
    public int RequestTimeoutCdn { get; init; } = 10;

    /// <summary>Another server than the one with the other features' servers.</summary>
    public string? ServerUrl { get; init; }

    /// <summary>Whether goals are counted but not shown, unless a remote parameter says otherwise.</summary>
    public bool IsSilentMode { get; init; } = true;

    /// <summary>To be asked for at each request: who makes these settings may not know yet where the server is.</summary>
    public string Url => ServerUrl ?? ServerSettings.Address + "/goals";
}
