namespace Twinsight.Framework.Platform;

/// <summary>The device's ads, as one version of its module offers them.</summary>
public interface IQuorAdsProvider
{
    /// <summary>Like the other four, set once by the one who uses the provider, and called on the main thread.</summary>
    AdStateEventHandler? InterstitialStateChanged { get; set; }

    AdStateEventHandler? RewardedStateChanged { get; set; }

    AdStateEventHandler? OpenAdStateChanged { get; set; }

    CrossPromoEventHandler? CrossPromoStateChanged { get; set; }

    Action? Initialized { get; set; }

    bool IsBannerEnable { get; set; }

    bool IsInterstitialEnable { get; set; }

    bool IsRewardedEnable { get; set; }

    bool IsCrossPromoEnable { get; set; }

    bool IsOpenAdEnable { get; set; }

    void Initialize(bool isLog);

    /// <summary>Says how much room a banner has, in parts of the screen.</summary>
    void SetBannerNormalizedRect(Box rect, bool force);

    /// <summary>In pixels.</summary>
    int GetBannerHeight();

    void ShowBanner(QuorBannerPosition position, string placement);

    void ShowBanner(QuorBannerPosition position, string placement, int verticalOffset);

    void ShowBannerWithPosition(Box rect, BannerAlignment alignment, string placement);

    void ShowBanner(string placement, BannerAlignment alignment);

    void HideBanner();

    bool IsInterstitialReady(string placement);

    /// <summary>True when an ad will be shown; the same holds for the other formats.</summary>
    bool ShowInterstitial(string placement);

    bool IsRewardedReady(string placement);

    bool ShowRewardedVideo(string placement);

    bool ShowCrossPromo();

    bool IsOpenAdCached();

    bool ShowOpenAd();

    /// <summary>The module paces its ads by how many levels the player has played.</summary>
    void SetLevelAttempt(int levelAttempt);

    void TrackUserAction();

    /// <summary>Opens the advertising network's own screen, for makers.</summary>
    void ShowMaxMediationDebugger();
}
