namespace Twinsight.Awards;

/// <summary>The cup for one month of the daily challenge. It fills up with each completed day.</summary>
public sealed class AwardChallenge : AwardMeta
{
    /// <summary>The number of days in the month.</summary>
    public int RequiredValue { get; set; }

    public int CurrentValue { get; set; }

    public int Month { get; set; }

    public int Year { get; set; }
}
