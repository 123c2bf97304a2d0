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

/// <summary>What an ad is doing; the names are those of the device's messages.</summary>
public enum AdState
{
    /// <summary>There was none to show.</summary>
    noads,
    showing,
    shown,
    cached,
    clicked,
    /// <summary>Watched to its end, which is what a reward is given for.</summary>
    completed,
    closed,
    idle,
}

/// <summary>Follows what an ad is doing.</summary>
public delegate void AdStateEventHandler(AdState state);

/// <summary>Where a banner stands within the room kept for it.</summary>
public enum BannerAlignment { bottom, center, top }

/// <summary>Marks the room that a screen keeps for a banner.</summary>
public class BannerRectHandler : Component
{
    public void Apply(AdsManager adsManager) => adsManager.SetBannerNormalizedRect(AdsManager.GetNativeAdPos(Node), false);
}

/// <summary>Follows what the ad for the maker's other games is doing.</summary>
public delegate void CrossPromoEventHandler(CrossPromoState state);

/// <summary>What the ad for the maker's other games is doing; the names are those of the device's messages.</summary>
public enum CrossPromoState { noAds, shown, closed }

/// <summary>Turns the screen for ads that need it another way round.</summary>
public interface IAdsScreenRotator
{
    void BeforeShowCall();

    void OnAdsStateChanged(AdState state);
}

/// <summary>The edge of the screen at which a banner stands.</summary>
public enum QuorBannerPosition { top, bottom }
