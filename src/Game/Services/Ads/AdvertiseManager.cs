using static Twinsight.Game.AdsPlacements;

namespace Twinsight.Game;

/// <summary>Decides when the game shows ads, and keeps it quiet around them.</summary>
/// <remarks>Whoever gets true for an interstitial goes on when its state is closed, everybody else at once.</remarks>
public sealed class AdvertiseManager(AdvertiseSettings settings, IDataService dataService, EventsCounter eventsCounter) : AdsManager
{
    private const string BannerPlacement = "bottom";

    private DateTime _timeRewardedShow;
    private int _interstitialShowCount;
    private bool _isBannerWanted, _isConsentWithdrawn, _isShowBanner, _hasState;

    /// <summary>Raised when the banner comes, so that the screen makes room for it.</summary>
    public event Action? BannerShowing;

    /// <summary>Never raised: a banner here is a picture that leads nowhere.</summary>
    public event Action<string>? BannerClick
    {
        add { }
        remove { }
    }

    public void Initialize()
    {
        Initialize(isLog: false);
        var app = QuorAppControllerTws.Instance;
        app.SessionStateChanged += state =>
        {
            if (state == QuorSessionState.started) _interstitialShowCount = 0;
        };
        app.ConsentAccepted += OnConsentAccepted;
    }

    /// <summary>Switches the formats on that the settings allow, once.</summary>
    public void UpdateState()
    {
        if (_hasState) return;
        _hasState = true;
        IsBannerEnable = settings.IsBanner;
        IsRewardedEnable = settings.IsRewarded;
        IsInterstitialEnable = settings.IsInterstitial;
        IsCrossPromoEnable = settings.IsCrossPromo;
    }

    /// <summary>Shows the banner; without the player's consent it waits for that.</summary>
    public void ShowBanner() => SetBanner(isWanted: true);

    public override void HideBanner() => SetBanner(isWanted: false);

    public override bool ShowCrossPromo()
    {
        UpdateState();
        return Provider.ShowCrossPromo();
    }

    /// <summary>Whether the player may be shown an interstitial now.</summary>
    public bool CanShowInter(GameModeType mode)
    {
        UpdateState();
        return !GameMode.Of(mode).IsLesson && IsRewardedLongAgo() && !IsLimitReached();
    }

    /// <summary>Shows an interstitial if there is one and the player may be shown it.</summary>
    public bool ShowInterstitial(AdsPlacements placement, GameModeType mode)
    {
        // The player's way out stays free.
        if (placement == win_main) return false;
        UpdateState();
        if (IsLimitReached())
        {
            OnInterstitialStateChanged(AdState.completed);
            OnInterstitialStateChanged(AdState.closed);
            return false;
        }
        if (GameMode.Of(mode).IsLesson || !IsRewardedLongAgo()) return false;
        // Where a level comes next, that one counts already.
        int coming = placement is game_start or game_restart or lose_crowns or game_continue ? 1 : 0;
        SetLevelAttempt(coming + eventsCounter.GetLevelAttemptsForAds());
        if (!Provider.ShowInterstitial(placement.ToString())) return false;
        _interstitialShowCount++;
        if (placement != gamescreen_progress) PlaybackController.StopCurrentMusicPlaylist();
        OnInterstitialStateChanged(AdState.showing);
        return true;
    }

    /// <summary>Shows an interstitial without the game's music, and goes on when the player has closed it; at once when there is none.</summary>
    /// <param name="muteReason">Names the caller to the music.</param>
    public void ShowInterstitial(AdsPlacements placement, GameModeType mode, string muteReason, Action next)
    {
        if (!ShowInterstitial(placement, mode))
        {
            next();
            return;
        }
        PlaybackController.AddMusicMuteReason(muteReason);
        InterstitialStateChanged += OnChange;

        void OnChange(AdState state)
        {
            if (state != AdState.closed) return;
            InterstitialStateChanged -= OnChange;
            PlaybackController.RemoveMusicMuteReason(muteReason);
            next();
        }
    }

    /// <summary>Notes when a rewarded video was watched to its end; after that the player is left alone for a while.</summary>
    public void SetLastRewardedTime(DateTime date) => _timeRewardedShow = date;

    private bool IsRewardedLongAgo() => (DateHelper.Now - _timeRewardedShow).TotalSeconds >= dataService.GetInt("intertimeout_reward", 60);

    private bool IsLimitReached() => dataService.GetInt("ep_inter_limit") is var limit and not 0 && _interstitialShowCount >= limit;

    private void OnConsentAccepted(bool accepted)
    {
        _isConsentWithdrawn = !accepted;
        SetBanner(_isBannerWanted);
    }

    private void SetBanner(bool isWanted)
    {
        UpdateState();
        _isBannerWanted = isWanted;
        bool isShown = isWanted && !_isConsentWithdrawn;
        if (_isShowBanner == isShown) return;
        _isShowBanner = isShown;
        if (isShown)
        {
            BannerShowing?.Invoke();
            Provider.ShowBanner(BannerPlacement, BannerAlignment.bottom);
        }
        else Provider.HideBanner();
    }
}

/// <summary>Where the game shows interstitials; the device is told these names.</summary>
public enum AdsPlacements
{
    /// <summary>Before a level from a menu.</summary>
    game_start,
    win_game,
    win_continue,
    /// <summary>After a lost level that is played again.</summary>
    game_restart,
    /// <summary>The way from a won level to the menu, where there is never an ad.</summary>
    win_main,
    /// <summary>As game_restart, when tokens of the combo were lost.</summary>
    lose_crowns,
    /// <summary>Within a level.</summary>
    gamescreen_progress,
    /// <summary>After leaving the picture pieces.</summary>
    gamescreen_exit,
    /// <summary>As game_start, when the level was begun before.</summary>
    game_continue,
}
