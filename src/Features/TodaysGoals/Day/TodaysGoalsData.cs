namespace Twinsight.TodaysGoals;

/// <summary>The saved data about the player's days. Each day is stored as the Unix time of its midnight, in seconds.</summary>
public sealed class TodaysGoalsData
{
    /// <summary>The first day with today's goals; 0 if unknown.</summary>
    public uint ModuleInstallDate { get; set; }

    /// <summary>The day on which the player got the current segment.</summary>
    public uint CalculateSegmentDate { get; set; }

    /// <summary>The index of the player's segment in the balance; -1 for none.</summary>
    public int ActualSegmentIndex { get; set; } = -1;

    public TodaysGoalsAnalyticsModel AnalyticsModel { get; set; } = new();

    /// <summary>The day to which the counters in <see cref="ActualModel"/> belong.</summary>
    public uint ActualDate { get; set; }

    public TodaysGoalsModel ActualModel { get; set; } = new();

    /// <summary>The number of levels that the player won on each of the last days.</summary>
    public Dictionary<uint, int> ActivityDictionary { get; set; } = [];
}

/// <summary>When today's goals were reported as shown.</summary>
public sealed class TodaysGoalsAnalyticsModel
{
    /// <summary>The day of the report, as the Unix time of its midnight in seconds.</summary>
    public uint BannerShowSendingDate { get; set; }

    /// <summary>The time of the report in Unix seconds.</summary>
    public uint BannerTaskGetTime { get; set; }
}

/// <summary>The player's actions on the current day.</summary>
public sealed class TodaysGoalsModel
{
    /// <summary>The counted amount for each goal, by the goal's id.</summary>
    public Dictionary<string, int> EventsData { get; set; } = [];
}
