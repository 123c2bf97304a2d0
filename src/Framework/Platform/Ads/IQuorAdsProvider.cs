namespace Twinsight.Framework.Platform;

/// <summary>The device's ads, as provided by one version of its module.</summary>
public interface IQuorAdsProvider
{
    /// <summary>Called on the main thread. Like the other four callbacks, it is set once by the user of the provider.</summary>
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

    /// <summary>Sets the area reserved for banners, as a fraction of the screen.</summary>
    void SetBannerNormalizedRect(Box rect, bool force);

    /// <summary>Returns the height of a banner in pixels.</summary>
    int GetBannerHeight();

    void ShowBanner(QuorBannerPosition position, string placement);

    void ShowBanner(QuorBannerPosition position, string placement, int verticalOffset);

    void ShowBannerWithPosition(Box rect, BannerAlignment alignment, string placement);

    void ShowBanner(string placement, BannerAlignment alignment);

    void HideBanner();

    bool IsInterstitialReady(string placement);

    /// <summary>Shows an interstitial. Returns false if there is none, like the methods for the other formats.</summary>
    bool ShowInterstitial(string placement);

    bool IsRewardedReady(string placement);

    bool ShowRewardedVideo(string placement);

    bool ShowCrossPromo();

    bool IsOpenAdCached();

    bool ShowOpenAd();

    /// <summary>Sets the number of levels played. The device shows no interstitials during a player's first levels.</summary>
    void SetLevelAttempt(int levelAttempt);

    void TrackUserAction();

    /// <summary>Opens the ad network's debug screen, for developers.</summary>
    void ShowMaxMediationDebugger();
}

/// <summary>The state of an ad. The names are also used in the device's messages.</summary>
public enum AdState
{
    /// <summary>There was no ad to show.</summary>
    noads,
    showing,
    shown,
    cached,
    clicked,
    /// <summary>The ad was watched to the end, so the player gets the reward.</summary>
    completed,
    closed,
    idle,
}

/// <summary>Receives the states of an ad.</summary>
public delegate void AdStateEventHandler(AdState state);

/// <summary>The vertical position of a banner within its reserved area.</summary>
public enum BannerAlignment { bottom, center, top }

/// <summary>Marks the area of a screen that is reserved for a banner.</summary>
public class BannerRectHandler : Component
{
    public void Apply(AdsManager adsManager) => adsManager.SetBannerNormalizedRect(AdsManager.GetNativeAdPos(Node), false);
}

/// <summary>Receives the states of an ad for the company's other games.</summary>
public delegate void CrossPromoEventHandler(CrossPromoState state);

/// <summary>The state of an ad for the company's other games. The names are also used in the device's messages.</summary>
public enum CrossPromoState { noAds, shown, closed }

/// <summary>Rotates the screen for ads that need a different orientation.</summary>
public interface IAdsScreenRotator
{
    void BeforeShowCall();

    void OnAdsStateChanged(AdState state);
}

/// <summary>The edge of the screen where a banner is placed.</summary>
public enum QuorBannerPosition { top, bottom }
