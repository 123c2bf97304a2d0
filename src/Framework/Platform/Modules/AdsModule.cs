namespace Twinsight.Framework.Platform;

/// <summary>Shows ads: the game's own panels, which download and report nothing. If ads are off, errands replace the rewarded videos.</summary>
/// <remarks>Every accepted ad must end with the state closed, because the game mutes its music until then.</remarks>
internal sealed class AdsModule : NativeModule
{
    // The aspect ratio of a usual phone banner, and a height limit for large screens.
    private const float BannerShape = 6.4f, HighestBanner = 60;

    private readonly NativeSide _side;
    private readonly IPlayerPanels _panels;
    private readonly HashSet<AdFormat> _enabled = [];
    private readonly bool _hasAds;
    private readonly double _pause;
    private readonly int _calmLevels;
    private double _lastInterstitial;
    private int _levels;
    private bool _hasBanner, _isBusy;

    public AdsModule(NativeSide side, PlatformSettings settings, IPlayerPanels panels, CrashWatch crashes)
    {
        (_side, _panels, _hasAds, _pause, _calmLevels) = (side, panels, settings.HasAds, settings.InterstitialPause, settings.CalmLevels);
        Answer("GetModuleVersion", () => "4.18");
        Do<string>("AdsInit", _ => side.Send("EASdkInitialized", "{}"));

        Do("EnableBanner", () => _hasBanner = true);
        Do("DisableBanner", () =>
        {
            _hasBanner = false;
            panels.HideBanner();
        });
        Do<string, string>("ShowBanner", (_, position) => ShowBanner(position, 0));
        Do<string, string, int>("ShowBanner", (_, position, distance) => ShowBanner(position, distance));
        Do("HideBanner", panels.HideBanner);
        Answer("GetBannerHeight", BannerHeight);
        Answer<int, int>("GetBannerHeight", most => Math.Min(most, BannerHeight()));

        AddFormat(AdFormat.Interstitial, "Interstitial");
        AddFormat(AdFormat.Rewarded, "Rewarded");
        AddFormat(AdFormat.OpenAd, "OpenAd");
        Answer<string, bool>("IsInterstitialReady", _ => IsReady(AdFormat.Interstitial));
        Answer<string, bool>("IsInterstitialCached", _ => IsReady(AdFormat.Interstitial));
        Answer<string, bool>("IsRewardedCached", _ => IsReady(AdFormat.Rewarded));
        Answer("IsOpenAdCached", () => IsReady(AdFormat.OpenAd));
        Answer<string, bool>("ShowInterstitial", placement => Show(AdFormat.Interstitial, "EAInterstitialStateChanged", placement));
        Answer<string, bool>("ShowRewarded", placement => Show(AdFormat.Rewarded, "EARewardedStateChanged", placement));
        Answer("ShowOpenAd", () => Show(AdFormat.OpenAd, "EAOpenAdStateChanged", ""));

        Do<int>("SetLevelAttempt", count => _levels = count);
        // The game's own ads don't depend on the player's actions, and there is no ad network to debug.
        Do("TrackUserAction", () => { });
        Do("ShowMaxMediationDebugger", () => { });
        Do<string>("SetAppScreen", screen => crashes.Screen = screen);
        Answer("GetLastCrashTimeInterval", () => crashes.SecondsSinceLast);
        Answer("GetLastAnrTimeInterval", () => -1L);
    }

    private int BannerHeight()
    {
        if (!_hasAds) return 0;
        var screen = App.Current.Screen.Size;
        var canvas = ScreenUtils.SmallestCanvas;
        float scale = Math.Min(screen.X / canvas.X, screen.Y / canvas.Y);
        return (int)Math.Min(screen.X / BannerShape, HighestBanner * scale);
    }

    private void AddFormat(AdFormat format, string name)
    {
        Do("Enable" + name, () => _enabled.Add(format));
        Do("Disable" + name, () => _enabled.Remove(format));
    }

    private void ShowBanner(string position, int distance)
    {
        if (_hasAds && _hasBanner) _panels.ShowBanner(position == "TOP", distance, BannerHeight());
    }

    private bool IsReady(AdFormat format) => (_hasAds || format == AdFormat.Rewarded) && !_isBusy && _enabled.Contains(format)
        && (format != AdFormat.Interstitial || _levels >= _calmLevels && App.Current.Clock.RealNow >= _lastInterstitial + _pause);

    private bool Show(AdFormat format, string message, string placement)
    {
        if (!IsReady(format)) return false;
        _isBusy = true;
        bool isOver = false;
        Tell(AdState.shown);
        try
        {
            if (_hasAds) _panels.ShowAd(format, Close);
            else _panels.Bring(placement, Close);
        }
        catch (Exception e)
        {
            Log.Error($"The {format} ad could not be shown; it is treated as closed.", e);
            Close(false);
        }
        return true;

        void Tell(AdState state) => _side.Send(message, $$"""{"state":"{{state}}"}""");

        void Close(bool watched)
        {
            if (isOver) return;
            isOver = true;
            _isBusy = false;
            if (format == AdFormat.Interstitial) _lastInterstitial = App.Current.Clock.RealNow;
            if (watched && format == AdFormat.Rewarded) Tell(AdState.completed);
            Tell(AdState.closed);
        }
    }
}
