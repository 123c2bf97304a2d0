using Quorvane.Extensions;

namespace Twinsight.LiveOps;

/// <summary>
/// The banner of the current event in a main menu. A click opens the event's screen.
/// When the event is over, the banner says so; without an event, it takes no room.
/// </summary>
public sealed class LiveOpsBanner : Component
{
    // By then, the animations of the menu have ended.
    private const double PrepareDelay = 1.5;

    private readonly LiveOpsController _liveOps;
    private readonly Node _place;
    private readonly IBannerAnimation _animation;
    private readonly LiveOpsStartScreenPopupProvider _popups;
    private LiveOpsBannerView? _view;
    private bool _isShown, _isSubscribed, _isFinishPopupShown;

    private LiveOpsBanner(Node place, LiveOpsController liveOps, IBannerAnimation animation)
    {
        (_place, _liveOps, _animation) = (place, liveOps, animation);
        _popups = new LiveOpsStartScreenPopupProvider(liveOps, OnFinishPopupOpened);
    }

    /// <summary>Raised when an event is over and the player has not seen its result yet.</summary>
    public event Action? RequestToShowPopup;

    public LiveOpsBannerState State { get; private set; }

    /// <param name="place">The node that the banner fills. It is inactive while there is no banner.</param>
    /// <param name="around">Wraps the animation that shows and hides the banner; null uses it unchanged.</param>
    public static LiveOpsBanner Put(Node place, LiveOpsController liveOps, Func<IBannerAnimation, IBannerAnimation>? around = null)
    {
        place.Active = false;
        var animation = new BannerAnimation(place, place.GetOrAdd<Group>());
        return place.Add(new LiveOpsBanner(place, liveOps, around == null ? animation : around(animation)));
    }

    /// <summary>Called when the menu opens: selects an event if there is none, shows or ends it, and prepares its screen a little later.</summary>
    public void Show()
    {
        (_isShown, _isFinishPopupShown) = (true, false);
        Tween.Call(PrepareDelay, _liveOps.PrepareScreen, this).InRealTime();
        // There is no next event yet if the player left the menu while the last banner was fading out.
        if (_liveOps is { IsEnabled: true, CurrentEvent: null }) _liveOps.UpdateState(allowFinish: true);
        ShowOrEndEvent();
    }

    public void Hide()
    {
        _isShown = false;
        SetBannerState(LiveOpsBannerState.Hidden);
    }

    /// <summary>Starts to react to clicks and to changes of the event.</summary>
    public void Subscribe()
    {
        if (_isFinishPopupShown || _isSubscribed) return;
        _isSubscribed = true;
        _liveOps.EventChanged += ShowOrEndEvent;
        _liveOps.EventInitializationStateChanged += OnInitialized;
        _liveOps.EventStateChanged += OnStateChanged;
        _view?.Button.Subscribe(OnBannerClick);
        ShowOrEndEvent();
    }

    public void Unsubscribe()
    {
        if (!_isSubscribed) return;
        _isSubscribed = false;
        _liveOps.EventChanged -= ShowOrEndEvent;
        _liveOps.EventInitializationStateChanged -= OnInitialized;
        _liveOps.EventStateChanged -= OnStateChanged;
        _view?.Button.Unsubscribe(OnBannerClick);
    }

    /// <summary>Opens a popup with the result of the event, if the player has not seen it yet.</summary>
    /// <returns>Whether the popup was opened.</returns>
    public bool ShowPopup() => _popups.ShowPopup(OnFinishPopupClosed);

    protected override void OnDestroy() => Unsubscribe();

    protected override void OnFocus(bool focused)
    {
        if (focused && _isSubscribed) this.DelayFrames(ShowOrEndEvent, 1);
    }

    private void OnInitialized(LiveOpsEvent ev) => ShowOrEndEvent();

    private void OnStateChanged(LiveOpsEvent ev, LiveOpsEventState state) => ShowOrEndEvent();

    /// <summary>Ends an event whose time is over, removes a missed event that has no result to show, and shows all others.</summary>
    private void ShowOrEndEvent()
    {
        if (!_isShown || _isFinishPopupShown) return;
        if (!_liveOps.IsEnabled || _liveOps.CurrentEvent is not { Banner: { } look } ev || !ev.Has(InitState.validate_banner))
            SetBannerState(LiveOpsBannerState.Hidden);
        else if (ev.State == LiveOpsEventState.Missed && !ev.IsCustomValue(LiveOpsEventProgress.WasInitialized))
        {
            _liveOps.SetEventFinished(ev.Id);
            _liveOps.UpdateState(allowFinish: true);
        }
        else if (ev.State == LiveOpsEventState.Started && ev.FinishDate < LiveOpsTimeManager.Now) _liveOps.UpdateState(allowFinish: true);
        else if (!_popups.RemoveOldEvent()) UpdateBannerState(ev, look);
    }

    /// <summary>Shows the event with its remaining time. If it is over, requests the popup with its result.</summary>
    private void UpdateBannerState(LiveOpsEvent ev, LiveOpsBannerData look)
    {
        if (_view?.EventId != ev.Id) CreateView(ev, look);
        bool wasShown = ev.IsCustomValue(LiveOpsEventProgress.BannerShown);
        if (ev.State == LiveOpsEventState.Started)
        {
            ReportSeen(ev);
            _view?.ShowActiveState(ev.IsInitialized, ev.FinishDate, OnFinishTimer);
            SetBannerState(LiveOpsBannerState.Active, animated: !wasShown);
        }
        else if (_popups.IsNeedToShowPopup())
        {
            _view?.ShowActiveStateStub(isWon: ev.State == LiveOpsEventState.Won);
            SetBannerState(LiveOpsBannerState.ActiveStub);
            RequestToShowPopup?.Invoke();
        }
        else if (ev.State == LiveOpsEventState.Idle || ev.State == LiveOpsEventState.Missed && !wasShown) SetBannerState(LiveOpsBannerState.Hidden);
    }

    /// <summary>Saves and reports that the player has seen the banner. Reports it again if the event becomes ready only later.</summary>
    private static void ReportSeen(LiveOpsEvent ev)
    {
        if (ev.GetCustomValue(LiveOpsEventProgress.BannerShown, out string? ready) && (!string.IsNullOrEmpty(ready) || !ev.IsInitialized)) return;
        LiveOpsAnalytics.LiveOpsShowBanner(ev, isReady: ev.Has(InitState.download_banner | InitState.download_packs));
        ev.SetCustomValue(LiveOpsEventProgress.BannerShown, ev.IsInitialized ? "1" : null);
    }

    private void CreateView(LiveOpsEvent ev, LiveOpsBannerData look)
    {
        _view?.Node.DestroyNow();
        _view = LiveOpsBannerView.Put(_place, look, ev.Id);
        if (_isSubscribed) _view.Button.Subscribe(OnBannerClick);
    }

    private void SetBannerState(LiveOpsBannerState state, bool animated = false, Action? callback = null)
    {
        if (state == State)
        {
            callback?.Invoke();
            return;
        }
        State = state;
        if (state == LiveOpsBannerState.Hidden) _animation.Hide(animated, callback);
        else _animation.Show(animated, callback);
    }

    private void OnBannerClick()
    {
        if (State != LiveOpsBannerState.Active || _liveOps.CurrentEvent is not { } ev) return;
        _liveOps.OnBannerClicked();
        var game = LiveOpsContext.Require<ILiveOpsUiAdapter>();
        if (ev.IsInitialized)
        {
            game.CloseStartScreen();
            _liveOps.OpenLiveOpsEventScreen(LiveOpsScreenPlacement.Banner);
        }
        else if (!LiveOpsContext.Require<LiveOpsBackendApi>().IsInternetConnection)
            Alert(LiveOpsAnalytics.PopupType.g_event_no_connection, LiveOpsAlertPopupType.NoInternet);
        else if (_liveOps.ResourceManager.IsNoDiskSpace) Alert(LiveOpsAnalytics.PopupType.g_event_full_storage, LiveOpsAlertPopupType.NoDiskSpace);
        else if (!ev.IsReadingPacks && ev.Has(InitState.download_banner | InitState.download_packs)
            && !ev.Has(InitState.validate_banner | InitState.validate_res | InitState.validate_local | InitState.validate_levels))
            Alert(LiveOpsAnalytics.PopupType.g_event_smth_wrong, LiveOpsAlertPopupType.SomethingWrong);
        else
        {
            LiveOpsAnalytics.LiveOpsShowLoading(ev);
            game.OpenLoadingScreen();
            // Also retry packs that were given up, or the player would wait in vain.
            _liveOps.ResourceManager.StartDownloadOnNewSession();
        }

        void Alert(LiveOpsAnalytics.PopupType type, LiveOpsAlertPopupType alert)
        {
            LiveOpsAnalytics.LiveopsPopupOpen(ev, type, LiveOpsAnalytics.OpenPlacement.g_startscreen);
            game.OpenAlertPopup(alert);
        }
    }

    private void OnFinishTimer()
    {
        if (!_isShown) return;
        if (_liveOps.CurrentEvent is { State: LiveOpsEventState.Started } ev)
        {
            ev.SetCustomValue(LiveOpsEventProgress.LastLevel, null);
            _liveOps.UpdateState(allowFinish: true);
        }
        else ShowOrEndEvent();
    }

    private void OnFinishPopupOpened()
    {
        _isFinishPopupShown = true;
        Unsubscribe();
        _view?.ShowActiveStateStub(isWon: _liveOps.CurrentEvent?.State == LiveOpsEventState.Won);
        SetBannerState(LiveOpsBannerState.ActiveStub);
    }

    private void OnFinishPopupClosed() => SetBannerState(LiveOpsBannerState.Hidden, animated: true, () =>
    {
        _isFinishPopupShown = false;
        _liveOps.UpdateState(allowFinish: true);
        Subscribe();
    });

    /// <summary>Scales the banner up when it appears, and fades it out.</summary>
    private sealed class BannerAnimation(Node banner, Group group) : IBannerAnimation
    {
        private const float Seconds = 0.3f, FirstScale = 0.5f, FirstAlpha = 0.15f, MaxScale = 1.05f;

        private Tween? _running;

        public void Show(bool animated, Action? callback)
        {
            _running?.Complete();
            bool isNew = !banner.Active;
            (banner.Active, banner.Scale, group.Alpha, group.CatchesInput) = (true, Vector2.One, 1, true);
            if (!isNew || !animated)
            {
                callback?.Invoke();
                return;
            }
            (banner.Scale, group.Alpha) = (new Vector2(FirstScale), FirstAlpha);
            var growing = new Sequence(banner).Append(group.AlphaTo(1, Seconds).Ease(Easing.Linear));
            growing.Insert(0, banner.ScaleTo(MaxScale, 0.7 * Seconds).Ease(Easing.Linear));
            growing.Insert(0.7 * Seconds, banner.ScaleTo(1, 0.3 * Seconds).Ease(Easing.Linear));
            _running = growing.InRealTime().OnEnd(() => callback?.Invoke());
        }

        public void Hide(bool animated, Action? callback)
        {
            if (!banner.Active || !animated)
            {
                // Stop instead of complete, so that the callback of Show is not called.
                _running?.Stop();
                End();
                return;
            }
            _running?.Complete();
            group.CatchesInput = false;
            _running = group.AlphaTo(0, Seconds).Ease(Easing.InOutQuad).InRealTime().OnEnd(End);

            void End()
            {
                banner.Active = false;
                callback?.Invoke();
            }
        }

        public void DoFinalize() => _running?.Complete();
    }
}

/// <summary>What the menu shows: nothing, the event with its remaining time, or that the event is over.</summary>
public enum LiveOpsBannerState { None = 0, Hidden = 1, Active = 4, ActiveStub = 6 }
