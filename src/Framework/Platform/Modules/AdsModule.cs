/*
 * Registers the game's ad calls and runs each full-screen ad from request to close. Enable and
 * Disable calls fill _enabled, IsReady decides whether a format may start, and Show marks the
 * module busy, opens a panel and queues a message for each state. The full-screen formats share
 * _isBusy, so a second ad is refused until the first has closed. Banners take a separate path that
 * needs only _hasAds and _hasBanner. With ads off, only rewarded offers remain, played as errands.
 */
namespace Twinsight.Framework.Platform;

/// <summary>Shows ads: the game's own panels, which download and report nothing. If ads are off, errands replace the rewarded videos.</summary>
/// <remarks>Every accepted ad must end with the state closed, because the game mutes its music until then.</remarks>
internal sealed class AdsModule : NativeModule
{
    // The aspect ratio of a usual phone banner, and a height limit for large screens.
    private const float BannerAspectRatio = 6.4f, MaxBannerHeight = 60;

    private readonly NativeModules _nativeModules;
    private readonly IPlayerPanels _panels;
    private readonly HashSet<AdFormat> _enabled = [];
    private readonly bool _hasAds;
    private readonly double _pause;
    private readonly int _calmLevels;
    private double _lastInterstitial;
    private int _levels;
    private bool _hasBanner, _isBusy;

    public AdsModule(NativeModules nativeModules, PlatformSettings settings, IPlayerPanels panels, CrashWatch crashes)
    {
        (_nativeModules, _panels, _hasAds, _pause, _calmLevels) = (nativeModules, panels, settings.HasAds, settings.InterstitialPause, settings.CalmLevels);
        AddFunction("GetModuleVersion", () => "4.18");
        AddAction<string>("AdsInit", _ => nativeModules.Send("EASdkInitialized", "{}"));

        AddAction("EnableBanner", () => _hasBanner = true);
        AddAction("DisableBanner", () =>
        {
            _hasBanner = false;
            panels.HideBanner();
        });
        AddAction<string, string>("ShowBanner", (_, position) => ShowBanner(position, 0));
        AddAction<string, string, int>("ShowBanner", (_, position, distance) => ShowBanner(position, distance));
        AddAction("HideBanner", panels.HideBanner);
        AddFunction("GetBannerHeight", BannerHeight);
        AddFunction<int, int>("GetBannerHeight", most => Math.Min(most, BannerHeight()));

        AddFormat(AdFormat.Interstitial, "Interstitial");
        AddFormat(AdFormat.Rewarded, "Rewarded");
        AddFormat(AdFormat.OpenAd, "OpenAd");
        AddFunction<string, bool>("IsInterstitialReady", _ => IsReady(AdFormat.Interstitial));
        AddFunction<string, bool>("IsInterstitialCached", _ => IsReady(AdFormat.Interstitial));
        AddFunction<string, bool>("IsRewardedCached", _ => IsReady(AdFormat.Rewarded));
        AddFunction("IsOpenAdCached", () => IsReady(AdFormat.OpenAd));
        AddFunction<string, bool>("ShowInterstitial", placement => Show(AdFormat.Interstitial, "EAInterstitialStateChanged", placement));
        AddFunction<string, bool>("ShowRewarded", placement => Show(AdFormat.Rewarded, "EARewardedStateChanged", placement));
        AddFunction("ShowOpenAd", () => Show(AdFormat.OpenAd, "EAOpenAdStateChanged", ""));

        AddAction<int>("SetLevelAttempt", count => _levels = count);
        // The game's own ads don't depend on the player's actions, and there is no ad network to debug.
        AddAction("TrackUserAction", () => { });
        AddAction("ShowMaxMediationDebugger", () => { });
        AddAction<string>("SetAppScreen", screen => crashes.Screen = screen);
        AddFunction("GetLastCrashTimeInterval", () => crashes.SecondsSinceLast);
        // The result must stay a long: Call<T> tests the boxed value's exact type, and a boxed int
        // would fail in Call<long>.
        AddFunction("GetLastAnrTimeInterval", () => -1L);
    }

    /// <summary>
    /// In pixels, and 0 without ads. The smaller ratio scales the height limit: a 1280 by 960
    /// screen with a 320 by 480 canvas gives min(4, 2) = 2, so the height is min(200, 120) = 120.
    /// </summary>
    private int BannerHeight()
    {
        if (!_hasAds) return 0;
        var screen = App.Current.Screen.Size;
        var canvas = ScreenUtils.SmallestCanvas;
        float scale = Math.Min(screen.X / canvas.X, screen.Y / canvas.Y);
        return (int)Math.Min(screen.X / BannerAspectRatio, MaxBannerHeight * scale);
    }

    private void AddFormat(AdFormat format, string name)
    {
        AddAction("Enable" + name, () => _enabled.Add(format));
        AddAction("Disable" + name, () => _enabled.Remove(format));
    }

    private void ShowBanner(string position, int distance)
    {
        // Only the exact text "TOP" selects the top edge; other values give the bottom.
        if (_hasAds && _hasBanner) _panels.ShowBanner(position == "TOP", distance, BannerHeight());
    }

    /// <summary>
    /// Rewarded passes even without ads, because an errand can take its place. Interstitials also
    /// wait for enough levels and for the pause: after a close at 100 with a pause of 60, the next
    /// is refused until the clock reads 160.
    /// </summary>
    private bool IsReady(AdFormat format) => (_hasAds || format == AdFormat.Rewarded) && !_isBusy && _enabled.Contains(format)
        && (format != AdFormat.Interstitial || _levels >= _calmLevels && App.Current.Clock.RealNow >= _lastInterstitial + _pause);

    private bool Show(AdFormat format, string message, string placement)
    {
        if (!IsReady(format)) return false;
        _isBusy = true;
        bool isOver = false;
        // Queued before the panel opens, so "shown" still precedes "closed" if the panel fails or
        // closes at once.
        Tell(AdState.shown);
        try
        {
            if (_hasAds) _panels.ShowAd(format, Close);
            else _panels.PlayErrand(placement, Close);
        }
        catch (Exception e)
        {
            Log.Error($"The {format} ad could not be shown; it is treated as closed.", e);
            // "shown" is already queued, so a failure must still send "closed" and clear _isBusy;
            // Show then returns true as usual.
            Close(false);
        }
        return true;

        void Tell(AdState state) => _nativeModules.Send(message, $$"""{"state":"{{state}}"}""");

        void Close(bool watched)
        {
            // A panel can throw after it has kept the callback, so only the first call counts and
            // "closed" is sent once.
            if (isOver) return;
            isOver = true;
            _isBusy = false;
            if (format == AdFormat.Interstitial) _lastInterstitial = App.Current.Clock.RealNow;
            // The reward is reported first, so that "closed" stays the last message of the ad.
            if (watched && format == AdFormat.Rewarded) Tell(AdState.completed);
            Tell(AdState.closed);
        }
    }
}
