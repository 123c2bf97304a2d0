namespace Twinsight.Game;

/// <summary>The kinds of ads that the game has.</summary>
public sealed record AdvertiseSettings
{
    public bool IsBanner { get; init; } = true;

    public bool IsInterstitial { get; init; } = true;

    public bool IsRewarded { get; init; } = true;

    /// <summary>The maker's other games.</summary>
    public bool IsCrossPromo { get; init; }
}
