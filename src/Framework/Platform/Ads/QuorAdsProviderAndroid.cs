/*
 * Forwards the game's ad calls to the Android ads module by method name and turns the module's
 * messages back into callbacks. The providers form a chain of inheritance from the oldest module
 * version to the newest, each overriding only the calls that differ, and AdsManager creates the
 * one that matches the installed version. It assigns the callbacks first and then calls
 * Initialize, which registers the listener and gets the module that most calls need. Messages
 * arrive in OnNativeMessage, are parsed into states, and reach the callbacks through the main
 * thread dispatcher.
 */
using static Twinsight.Framework.Platform.QuorNativeAndroid;

namespace Twinsight.Framework.Platform;

/// <summary>The ads of module version 4.5.0 and later: adds the tracking of user actions and a debug screen.</summary>
public class QuorAdsProviderAndroid : QuorAdsProviderAndroid_3_16
{
    public override void TrackUserAction() => CallStatic(AndroidModule.Ads, "TrackUserAction");

    public override void ShowMaxMediationDebugger() => CallStatic(AndroidModule.Ads, "ShowMaxMediationDebugger");
}

/// <summary>The ads of the oldest module versions. Each newer provider derives from the previous one and overrides what has changed.</summary>
public class QuorAdsProviderAndroid_3_16 : IQuorAdsProvider
{
    /// <summary>
    /// What the module was last told about each format. All start as false, so switching off a
    /// format that was never switched on sends nothing.
    /// </summary>
    private bool _isBannerEnable, _isInterstitialEnable, _isRewardedEnable, _isCrossPromoEnable, _isOpenAdEnable, _isCrossPromoInitialized;
    private NativeModule? _nativeClass;

    public AdStateEventHandler? InterstitialStateChanged { get; set; }
    public AdStateEventHandler? RewardedStateChanged { get; set; }
    public AdStateEventHandler? OpenAdStateChanged { get; set; }
    public CrossPromoEventHandler? CrossPromoStateChanged { get; set; }
    public Action? Initialized { get; set; }

    /// <summary>
    /// OnNativeMessage matches incoming message names against these members, so their spelling is
    /// part of the protocol with the module.
    /// </summary>
    private enum Callbacks { EASdkInitialized, EAInterstitialStateChanged, EARewardedStateChanged, ECrossPromoCallbackChanged, EAOpenAdStateChanged }

    public bool IsBannerEnable { get => _isBannerEnable; set => SetFormatEnabled(ref _isBannerEnable, value, "Banner"); }

    public bool IsInterstitialEnable { get => _isInterstitialEnable; set => SetFormatEnabled(ref _isInterstitialEnable, value, "Interstitial"); }

    public bool IsRewardedEnable { get => _isRewardedEnable; set => SetFormatEnabled(ref _isRewardedEnable, value, "Rewarded"); }

    public bool IsOpenAdEnable { get => _isOpenAdEnable; set => SetFormatEnabled(ref _isOpenAdEnable, value, "OpenAd"); }

    public bool IsCrossPromoEnable
    {
        get => _isCrossPromoEnable;
        set
        {
            _isCrossPromoEnable = value;
            // Only the first switch to true reaches the module. Later changes just alter the flag,
            // which AdsManager checks before it shows a cross promo.
            if (!value || _isCrossPromoInitialized) return;
            _isCrossPromoInitialized = true;
            CallStatic(AndroidModule.CrossPromo, "CrossPromoInit");
        }
    }

    /// <summary>The module's method that tells whether an interstitial can be shown now.</summary>
    protected virtual string InterstitialReadiness => "IsInterstitialCached";

    protected NativeModule NativeClass => _nativeClass ?? throw new InvalidOperationException("The ads can't be used yet: call Initialize first.");

    public void Initialize(bool isLog)
    {
        // Listen before AdsInit, so that a message sent during the start isn't missed.
        QuorDispatcherAndroid.RegisterListener(OnNativeMessage);
        _nativeClass = GetClass(AndroidModule.Ads);
        _nativeClass.Call("AdsInit", $$"""{"logs":{{isLog}}}""");
    }

    public virtual void SetBannerNormalizedRect(Box rect, bool force) { }

    public virtual int GetBannerHeight() => NativeClass.Call<int>("GetBannerHeight");

    public virtual void ShowBanner(QuorBannerPosition position, string placement) => NativeClass.Call("ShowBanner", placement, NameOf(position));

    public void ShowBanner(QuorBannerPosition position, string placement, int verticalOffset) =>
        NativeClass.Call("ShowBanner", placement, NameOf(position), verticalOffset);

    /// <summary>
    /// This isn't virtual, so the newer providers derived from this class throw here too.
    /// </summary>
    public void ShowBannerWithPosition(Box rect, BannerAlignment alignment, string placement) => throw new NotImplementedException("ios 4.3+ only");

    /// <summary>
    /// Center counts as bottom. The call goes to the virtual overload, so a newer provider's offset
    /// for the safe area applies here as well.
    /// </summary>
    public void ShowBanner(string placement, BannerAlignment alignment) =>
        ShowBanner(alignment == BannerAlignment.top ? QuorBannerPosition.top : QuorBannerPosition.bottom, placement);

    public void HideBanner() => NativeClass.Call("HideBanner");

    /// <summary>
    /// The method's name comes from a property, so a newer version can ask a stricter question
    /// without overriding this call.
    /// </summary>
    public bool IsInterstitialReady(string placement) => NativeClass.Call<bool>(InterstitialReadiness, placement);

    public bool ShowInterstitial(string placement) => NativeClass.Call<bool>("ShowInterstitial", placement);

    public bool IsRewardedReady(string placement) => NativeClass.Call<bool>("IsRewardedCached", placement);

    public bool ShowRewardedVideo(string placement) => NativeClass.Call<bool>("ShowRewarded", placement);

    public bool ShowCrossPromo() => CallStatic<bool>(AndroidModule.CrossPromo, "CrossPromoShow");

    public bool IsOpenAdCached() => NativeClass.Call<bool>("IsOpenAdCached");

    public bool ShowOpenAd() => NativeClass.Call<bool>("ShowOpenAd");

    public void SetLevelAttempt(int levelAttempt) => CallStatic(AndroidModule.Ads, "SetLevelAttempt", levelAttempt);

    /// <summary>
    /// Does nothing instead of throwing, because AdsManager calls it whatever the module version
    /// is.
    /// </summary>
    public virtual void TrackUserAction() { }

    public virtual void ShowMaxMediationDebugger() { }

    /// <summary>
    /// Gives "TOP" or "BOTTOM", so renaming a member of the enum changes what the module receives.
    /// </summary>
    private static string NameOf(QuorBannerPosition position) => position.ToString().ToUpperInvariant();

    /// <summary>
    /// Skips the call if the value is unchanged; otherwise builds the method name, for example
    /// "Enable" + "Banner" = "EnableBanner".
    /// </summary>
    private void SetFormatEnabled(ref bool known, bool value, string format)
    {
        if (known == value) return;
        known = value;
        NativeClass.Call((value ? "Enable" : "Disable") + format);
    }

    private void OnNativeMessage(string message, string data)
    {
        // Messages with other names are ignored here.
        if (!NativeMessage.TryName(message, out Callbacks callback)) return;
        switch (callback)
        {
            case Callbacks.EASdkInitialized: LumenMainThreadDispatcher.EnqueueStatic(Initialized); break;
            // Without a callback the message is dropped. The callback is read when the message
            // arrives, not when the main thread runs it.
            case Callbacks.EAInterstitialStateChanged when InterstitialStateChanged is { } changed: Post<AdState>(changed.Invoke, data); break;
            case Callbacks.EARewardedStateChanged when RewardedStateChanged is { } changed: Post<AdState>(changed.Invoke, data); break;
            case Callbacks.EAOpenAdStateChanged when OpenAdStateChanged is { } changed: Post<AdState>(changed.Invoke, data); break;
            case Callbacks.ECrossPromoCallbackChanged when CrossPromoStateChanged is { } changed: Post<CrossPromoState>(changed.Invoke, data); break;
        }
    }

    /// <summary>
    /// Parses the state at once and leaves only the callback to the main thread. An unknown state
    /// never reaches the callback.
    /// </summary>
    private static void Post<T>(Action<T> changed, string data) where T : struct, Enum
    {
        if (NativeMessage.TryState(data, out T state)) LumenMainThreadDispatcher.EnqueueStatic(() => changed(state));
        else if (AdsManager.IsLog) EDebug.LogW(AdsManager.Tag, $"The ads module sent an unknown state, which is ignored: {data}");
    }
}

/// <summary>The ads of module version 4.12 and later: a loaded ad may not be allowed to be shown yet.</summary>
public class QuorAdsProviderAndroid_v4_12 : QuorAdsProviderAndroid
{
    protected override string InterstitialReadiness => "IsInterstitialReady";
}

/// <summary>The ads of module version 4.12.1 and later: banners fit into the reserved area and stay inside the safe area.</summary>
public class QuorAdsProviderAndroid_v4_12_1 : QuorAdsProviderAndroid_v4_12
{
    /// <summary>
    /// Stays at -1 until an area is set; zero or less makes GetBannerHeight use the module's
    /// default height.
    /// </summary>
    private int _maxBannerHeight = -1;

    public override void SetBannerNormalizedRect(Box rect, bool force)
    {
        // Converts the fraction to pixels: 0.1 of a screen 2000 pixels high allows 200. The module
        // answers with the banner height for that limit.
        int most = (int)MathF.Round(rect.Size.Y * App.Current.Screen.Size.Y, MidpointRounding.ToEven);
        _maxBannerHeight = NativeClass.Call<int>("GetBannerHeight", most);
    }

    public override int GetBannerHeight() => _maxBannerHeight > 0 ? _maxBannerHeight : base.GetBannerHeight();

    /// <summary>
    /// A bottom banner is raised by the safe area's lower edge, rounded up so that it clears the
    /// edge entirely: 33.2 becomes 34. A top banner gets no offset.
    /// </summary>
    public override void ShowBanner(QuorBannerPosition position, string placement) =>
        ShowBanner(position, placement, position == QuorBannerPosition.top ? 0 : (int)MathF.Ceiling(ScreenUtils.SafeArea.Min.Y));
}

/// <summary>The ads of module version 4.16 and later. All calls are the same as before.</summary>
public sealed class QuorAdsProviderAndroid_v4_16 : QuorAdsProviderAndroid_v4_12_1;
