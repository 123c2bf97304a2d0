namespace Twinsight.TodaysGoals;

/// <summary>What is saved about the player's days. All days are the seconds from 1970 to their midnight.</summary>
public sealed class TodaysGoalsData
{
    /// <summary>The first day with the feature; 0 until it is known.</summary>
    public uint ModuleInstallDate { get; set; }

    /// <summary>The day on which the kind of player was last decided.</summary>
    public uint CalculateSegmentDate { get; set; }

    /// <summary>The kind of player, by its place in the balance; -1 for none yet.</summary>
    public int ActualSegmentIndex { get; set; } = -1;

    public TodaysGoalsAnalyticsModel AnalyticsModel { get; set; } = new();

    /// <summary>The day that <see cref="ActualModel"/> counts.</summary>
    public uint ActualDate { get; set; }

    public TodaysGoalsModel ActualModel { get; set; } = new();

    /// <summary>How many levels were won on each of the last days.</summary>
    public Dictionary<uint, int> ActivityDictionary { get; set; } = [];
}

/// <summary>When today's goals were reported as shown.</summary>
public sealed class TodaysGoalsAnalyticsModel
{
    /// <summary>The day.</summary>
    public uint BannerShowSendingDate { get; set; }

    /// <summary>The second.</summary>
    public uint BannerTaskGetTime { get; set; }
}

/// <summary>What the player has done today.</summary>
public sealed class TodaysGoalsModel
{
    /// <summary>How often, by the id of the goal that it counts for.</summary>
    public Dictionary<string, int> EventsData { get; set; } = [];
}
