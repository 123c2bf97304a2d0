using static Twinsight.Game.AdsPlacements;

namespace Twinsight.Game;

/// <summary>Decides when the game shows ads, and stops the music while an interstitial is open.</summary>
/// <remarks>If <c>ShowInterstitial</c> returns true, the caller has to wait for <see cref="AdState.closed"/> before it continues.</remarks>
public sealed class AdvertiseManager(AdvertiseSettings settings, EventsCounter eventsCounter) : AdsManager
{
    private const string BannerPlacement = "bottom";

    private DateTime _timeRewardedShow;
    private int _interstitialShowCount;
    private bool _isBannerWanted, _isConsentWithdrawn, _isShowBanner, _hasState;

    /// <summary>Raised before the banner appears, so that the screen can make room for it.</summary>
    public event Action? BannerShowing;

    /// <summary>Never raised, because the banner of this version can't be clicked.</summary>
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

    /// <summary>Enables the ad formats that the settings allow. Only the first call has an effect.</summary>
    public void UpdateState()
    {
        if (_hasState) return;
        _hasState = true;
        IsBannerEnable = settings.IsBanner;
        IsRewardedEnable = settings.IsRewarded;
        IsInterstitialEnable = settings.IsInterstitial;
        IsCrossPromoEnable = settings.IsCrossPromo;
    }

    /// <summary>Shows the banner. If the player has withdrawn consent, the banner appears when consent is given again.</summary>
    public void ShowBanner() => SetBanner(isWanted: true);

    public override void HideBanner() => SetBanner(isWanted: false);

    public override bool ShowCrossPromo()
    {
        UpdateState();
        return Provider.ShowCrossPromo();
    }

    /// <summary>Whether an interstitial may be shown now.</summary>
    public bool CanShowInter(GameModeType mode)
    {
        UpdateState();
        return !GameMode.Of(mode).IsTutorial && IsRewardedLongAgo() && !IsLimitReached();
    }

    /// <summary>Shows an interstitial if one is available and allowed now; returns whether it is shown.</summary>
    public bool ShowInterstitial(AdsPlacements placement, GameModeType mode)
    {
        // There are no ads on the way from a won level to the menu.
        if (placement == win_main) return false;
        UpdateState();
        if (IsLimitReached())
        {
            OnInterstitialStateChanged(AdState.completed);
            OnInterstitialStateChanged(AdState.closed);
            return false;
        }
        if (GameMode.Of(mode).IsTutorial || !IsRewardedLongAgo()) return false;
        // If a level follows the ad, count that level too.
        int coming = placement is game_start or game_restart or lose_crowns or game_continue ? 1 : 0;
        SetLevelAttempt(coming + eventsCounter.GetLevelAttemptsForAds());
        if (!Provider.ShowInterstitial(placement.ToString())) return false;
        _interstitialShowCount++;
        if (placement != gamescreen_progress) PlaybackController.StopCurrentMusicPlaylist();
        OnInterstitialStateChanged(AdState.showing);
        return true;
    }

    /// <summary>Shows an interstitial and mutes the music. Calls <paramref name="next"/> when the ad is closed, or immediately if there is none.</summary>
    /// <param name="muteReason">The key that identifies the caller when muting the music.</param>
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

    /// <summary>Sets when the player last watched a rewarded video. No interstitials are shown for a while after that.</summary>
    public void SetLastRewardedTime(DateTime date) => _timeRewardedShow = date;

    private bool IsRewardedLongAgo() => (DateHelper.Now - _timeRewardedShow).TotalSeconds >= RemoteValues.InterstitialPauseAfterReward.Value;

    private bool IsLimitReached() => RemoteValues.InterstitialLimit.Value is var limit and not 0 && _interstitialShowCount >= limit;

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

/// <summary>The placements of interstitials. Their names are passed to the device.</summary>
public enum AdsPlacements
{
    /// <summary>Before a level started from a menu.</summary>
    game_start,
    win_game,
    win_continue,
    /// <summary>Before a lost level is played again.</summary>
    game_restart,
    /// <summary>Between a won level and the menu. There is never an ad here.</summary>
    win_main,
    /// <summary>Like <see cref="game_restart"/>, if the player has lost medal progress.</summary>
    lose_crowns,
    /// <summary>During a level.</summary>
    gamescreen_progress,
    /// <summary>After leaving the picture-pieces game.</summary>
    gamescreen_exit,
    /// <summary>Like <see cref="game_start"/>, for a level that is already in progress.</summary>
    game_continue,
}
