namespace Twinsight.Awards;

/// <summary>The cup of one month of the daily challenge. It fills up day by day.</summary>
public sealed class AwardChallenge : AwardMeta
{
    /// <summary>How many days the month has.</summary>
    public int RequiredValue { get; set; }

    public int CurrentValue { get; set; }

    public int Month { get; set; }

    public int Year { get; set; }
}
