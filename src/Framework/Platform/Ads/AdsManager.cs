namespace Twinsight.Framework.Platform;

/// <summary>Shows ads for the game and reports their states to the callers and listeners.</summary>
/// <remarks>Use it on the main thread only. Every ad that was accepted ends with the state closed.</remarks>
[ELog(Tag)]
public class AdsManager(IAdsScreenRotator? rotator = null)
{
    public const string Tag = "[ads]";

    private IQuorAdsProvider? _provider;
    // Shared by both formats, because an interstitial and a rewarded video are never shown at the same time.
    private AdStateEventHandler? _currentAdsCallback;
    private AdStateEventHandler? _openAdsCallback;
    private CrossPromoEventHandler? _currentCrossPromoCallback;
    private bool _isInterstitialShown, _isRewardedShown, _isOpenAdShown;

    public event AdStateEventHandler? InterstitialStateChanged;
    public event AdStateEventHandler? RewardedStateChanged;
    public event AdStateEventHandler? OpenAdStateChanged;
    public event CrossPromoEventHandler? CrossPromoStateChanged;
    public event Action? Initialized;

    /// <summary>Whether debug messages about ads are logged.</summary>
    public static bool IsLog => ELog.IsLog(Tag);

    public static bool IsInternetAvailable => App.Current.Http.Reachability != Reachability.None;

    /// <summary>Whether the device's ads are initialized.</summary>
    public bool IsInitialized { get; private set; }

    public bool IsInterstitialShown => _isInterstitialShown;
    public bool IsRewardedShown => _isRewardedShown;
    public bool IsOpenAdShown => _isOpenAdShown;
    public bool IsBannerShown { get; private set; }

    public bool IsBannerEnable { get => Provider.IsBannerEnable; set => Provider.IsBannerEnable = value; }
    public bool IsInterstitialEnable { get => Provider.IsInterstitialEnable; set => Provider.IsInterstitialEnable = value; }
    public bool IsRewardedEnable { get => Provider.IsRewardedEnable; set => Provider.IsRewardedEnable = value; }
    public bool IsCrossPromoEnable { get => Provider.IsCrossPromoEnable; set => Provider.IsCrossPromoEnable = value; }
    public bool IsOpenAdEnable { get => Provider.IsOpenAdEnable; set => Provider.IsOpenAdEnable = value; }

    /// <summary>The device's ads, for subclasses with their own rules for showing ads.</summary>
    protected IQuorAdsProvider Provider => _provider ?? throw new InvalidOperationException("The ads can't be used yet: call Initialize first.");

    /// <summary>Returns the area of a node for placing a banner, as a fraction of the screen from 0 to 1, measured from the top left.</summary>
    public static Box GetNativeAdPos(Node rect)
    {
        var own = rect.Rect;
        Vector2 upperLeft = rect.ToScreen(new Vector2(own.Left, own.Top)), lowerRight = upperLeft;
        foreach (var point in new[] { own.Min, new(own.Left, own.Top), own.Max, new(own.Right, own.Bottom) })
        {
            var corner = rect.ToScreen(point);
            if (corner.X <= upperLeft.X && corner.Y >= upperLeft.Y) upperLeft = corner;
            if (corner.X >= lowerRight.X && corner.Y <= lowerRight.Y) lowerRight = corner;
        }
        var screen = App.Current.Screen.Size;
        // A banner can't start in the right half of the screen or be narrower than half of it. It then starts at the left edge, or takes the full width.
        float x = upperLeft.X / screen.X, width = MathF.Abs(lowerRight.X - upperLeft.X) / screen.X;
        return new Box(
            new Vector2(x > 0.5f ? 0 : x, 1 - upperLeft.Y / screen.Y),
            new Vector2(width < 0.5f ? 1 : width, MathF.Abs(lowerRight.Y - upperLeft.Y) / screen.Y));
    }

    public void Initialize(bool isLog)
    {
        if (_provider != null) return;
        _provider = CreateAndroidProvider();
        _provider.InterstitialStateChanged = OnInterstitialStateChanged;
        _provider.RewardedStateChanged = OnRewardedStateChanged;
        _provider.CrossPromoStateChanged = OnCrossPromoStateChanged;
        _provider.OpenAdStateChanged = OnOpenAdStateChanged;
        _provider.Initialized = OnInitialized;
        _provider.Initialize(isLog);
    }

    /// <summary>Whether the game shows ads. Without ads, banners have no height, and errands replace the rewarded videos.</summary>
    public bool HasAds => GetBannerHeight() > 0;

    /// <summary>Returns the height of a banner in pixels.</summary>
    public virtual int GetBannerHeight() => Provider.GetBannerHeight();

    public virtual void ShowBanner(QuorBannerPosition position, string placement)
    {
        IsBannerShown = true;
        Provider.ShowBanner(position, placement);
    }

    public virtual void ShowBanner(QuorBannerPosition position, string placement, int verticalOffset)
    {
        IsBannerShown = true;
        Provider.ShowBanner(position, placement, verticalOffset);
    }

    public virtual void ShowBannerWithPosition(Box rect, BannerAlignment alignment, string placement)
    {
        IsBannerShown = true;
        Provider.ShowBannerWithPosition(rect, alignment, placement);
    }

    public virtual void ShowBanner(string placement, BannerAlignment alignment) => Provider.ShowBanner(placement, alignment);

    public virtual void HideBanner()
    {
        IsBannerShown = false;
        Provider.HideBanner();
    }

    public virtual bool IsInterstitialReady(string placement) => IsInterstitialEnable && Provider.IsInterstitialReady(placement);

    /// <summary>Shows an interstitial. The callback receives every state of the ad; if no ad can be shown, it receives noads at once.</summary>
    public virtual void ShowInterstitial(string placement, AdStateEventHandler? callback) =>
        Request(ref _currentAdsCallback, callback, IsInterstitialEnable, () => ShowInterstitial(placement));

    /// <summary>Shows an interstitial. Returns false if there is none.</summary>
    public virtual bool ShowInterstitial(string placement)
    {
        rotator?.BeforeShowCall();
        if (!Provider.ShowInterstitial(placement)) return false;
        OnInterstitialStateChanged(AdState.showing);
        return true;
    }

    public virtual bool IsRewardedReady(string placement) => Provider.IsRewardedReady(placement);

    /// <summary>Shows a rewarded video. The callback receives every state of the ad; if no ad can be shown, it receives noads at once.</summary>
    public virtual void ShowRewardedVideo(string placement, AdStateEventHandler? callback) =>
        Request(ref _currentAdsCallback, callback, IsRewardedEnable, () => ShowRewardedVideo(placement));

    /// <summary>Shows a rewarded video. Returns false if there is none.</summary>
    public virtual bool ShowRewardedVideo(string placement)
    {
        rotator?.BeforeShowCall();
        if (!Provider.ShowRewardedVideo(placement)) return false;
        OnRewardedStateChanged(AdState.showing);
        return true;
    }

    public virtual bool ShowCrossPromo()
    {
        rotator?.BeforeShowCall();
        return Provider.ShowCrossPromo();
    }

    public virtual void ShowCrossPromo(CrossPromoEventHandler? callback)
    {
        bool isFree = _currentCrossPromoCallback == null;
        if (isFree && IsCrossPromoEnable)
        {
            _currentCrossPromoCallback = callback;
            if (ShowCrossPromo()) return;
        }
        if (isFree) _currentCrossPromoCallback = null;
        callback?.Invoke(CrossPromoState.noAds);
    }

    public virtual bool IsOpenAdCached() => Provider.IsOpenAdCached();

    /// <summary>Shows the ad for the start of the program. Returns false if there is none.</summary>
    public virtual bool ShowOpenAd()
    {
        rotator?.BeforeShowCall();
        if (!Provider.ShowOpenAd()) return false;
        OnOpenAdStateChanged(AdState.showing);
        return true;
    }

    public virtual void ShowOpenAd(AdStateEventHandler? callback) => Request(ref _openAdsCallback, callback, IsOpenAdEnable, ShowOpenAd);

    public void SetBannerNormalizedRect(Box rect, bool force) => Provider.SetBannerNormalizedRect(rect, force);

    /// <summary>Sets the number of levels played. The device shows no interstitials during a player's first levels.</summary>
    public void SetLevelAttempt(int levelAttempt) => Provider.SetLevelAttempt(levelAttempt);

    public void TrackUserAction() => Provider.TrackUserAction();

    public void ShowMaxMediationDebugger() => Provider.ShowMaxMediationDebugger();

    protected virtual void OnInitialized()
    {
        IsInitialized = true;
        Initialized?.Invoke();
    }

    protected virtual void OnOpenAdStateChanged(AdState state) => Handle(state, ref _isOpenAdShown, OpenAdStateChanged, ref _openAdsCallback);

    protected virtual void OnRewardedStateChanged(AdState state) => Handle(state, ref _isRewardedShown, RewardedStateChanged, ref _currentAdsCallback);

    protected virtual void OnInterstitialStateChanged(AdState state) =>
        Handle(state, ref _isInterstitialShown, InterstitialStateChanged, ref _currentAdsCallback);

    protected virtual void OnCrossPromoStateChanged(CrossPromoState state)
    {
        var callback = _currentCrossPromoCallback;
        if (state == CrossPromoState.closed) _currentCrossPromoCallback = null;
        Listeners.Notify(CrossPromoStateChanged, Tag, listener => listener(state));
        callback?.Invoke(state);
    }

    private static IQuorAdsProvider CreateAndroidProvider()
    {
        if (QuorDispatcherAndroid.IsAtLeast(QuorDispatcherAndroid.V4_16)) return new QuorAdsProviderAndroid_v4_16();
        if (QuorDispatcherAndroid.IsAtLeast(QuorDispatcherAndroid.V4_12_1)) return new QuorAdsProviderAndroid_v4_12_1();
        if (QuorDispatcherAndroid.IsAtLeast(QuorDispatcherAndroid.V4_12)) return new QuorAdsProviderAndroid_v4_12();
        if (QuorDispatcherAndroid.IsAtLeast(QuorDispatcherAndroid.V4_5_0)) return new QuorAdsProviderAndroid();
        return new QuorAdsProviderAndroid_3_16();
    }

    private static void Request(ref AdStateEventHandler? pending, AdStateEventHandler? callback, bool isEnabled, Func<bool> show)
    {
        bool isFree = pending == null;
        if (isFree && isEnabled)
        {
            pending = callback;
            if (show()) return;
        }
        if (isFree) pending = null;
        callback?.Invoke(AdState.noads);
    }

    private void Handle(AdState state, ref bool isShown, AdStateEventHandler? changed, ref AdStateEventHandler? pending)
    {
        rotator?.OnAdsStateChanged(state);
        // An ad that was never shown doesn't have to be reported as closed.
        bool isTold = state != AdState.closed || isShown;
        if (state is AdState.showing or AdState.closed) isShown = state == AdState.showing;
        // Clear the callback before calling the listeners, because a listener may request the next ad at once.
        var callback = pending;
        if (state == AdState.closed) pending = null;
        if (isTold) Listeners.Notify(changed, Tag, listener => listener(state));
        callback?.Invoke(state);
    }
}
