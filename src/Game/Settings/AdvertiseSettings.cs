namespace Twinsight.Game;

/// <summary>The kinds of ads that the game has.</summary>
public sealed record AdvertiseSettings
{
    public bool IsBanner { get; init; } = true;

    public bool IsInterstitial { get; init; } = true;

    public bool IsRewarded { get; init; } = true;

    /// <summary>How many levels a player has won before there is a banner below one.</summary>
    public int LevelsBeforeBanner { get; init; } = 3;

    /// <summary>The same for the pictures that are put together from pieces.</summary>
    public int PicturesBeforeBanner { get; init; } = 1;

    /// <summary>The maker's other games.</summary>
    public bool IsCrossPromo { get; init; }
}
