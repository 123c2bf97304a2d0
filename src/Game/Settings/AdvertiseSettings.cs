namespace Twinsight.Game;

/// <summary>Which kinds of ads the game shows.</summary>
public sealed record AdvertiseSettings
{
    public bool IsBanner { get; init; } = true;

    public bool IsInterstitial { get; init; } = true;

    public bool IsRewarded { get; init; } = true;

    /// <summary>Whether ads for the publisher's other games are shown.</summary>
    public bool IsCrossPromo { get; init; }
}
