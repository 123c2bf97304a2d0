namespace Twinsight.Game;

/// <summary>What all main menus do: lead to the settings, the awards and the features, and begin a level after an ad.</summary>
public abstract class MainMenuControllerBase : AbstractWindowController<MainMenuViewBase>
{
    private const string MusicMuteReason = "mainmenu.ad";

    // Until then the back key is still meant for what was there before, such as the settings.
    private const double StaysFullSeconds = 1;

    private static readonly TabBarButtonType[] TabButtons = [TabBarButtonType.Main, TabBarButtonType.DailyChallenge];

    private readonly AdvertiseManager _ads = ProjectContext.Require<AdvertiseManager>();
    private readonly MainMenuSceneHelper _menuScene = ProjectContext.Require<MainMenuSceneHelper>();
    private readonly PrivacyNotificationManager _privacyNotice = ProjectContext.Require<PrivacyNotificationManager>();
    private readonly EventsCounter _counter = ProjectContext.Require<EventsCounter>();
    private readonly LevelProgressProvider _levelProgress = ProjectContext.Require<LevelProgressProvider>();
    private readonly QuorvaneUtils _utils = ProjectContext.Require<QuorvaneUtils>();
    private readonly ZendeskHelper _support = ProjectContext.Require<ZendeskHelper>();

    private Action? _privacyNotificationCloseAction;
    private int _lastSession;
    private double _leavesFullScreenFrom;

    /// <summary>A level is about to begin; other clicks come too late.</summary>
    public bool IsGameOpening { get; protected set; }

    /// <summary>Whether the player has chosen in a popup what to play, and only comes past here.</summary>
    public virtual bool IsPassing => false;

    protected GameModeController Modes { get; } = ProjectContext.Require<GameModeController>();

    protected TwinsightAnalytics Analytics { get; } = ProjectContext.Require<TwinsightAnalytics>();

    /// <summary>The ladder that the player climbs.</summary>
    protected ProgressManager GameManager { get; } = DevicePrefsManager.IsAbDifficultSelector
        ? ProjectContext.Require<DifficultySelectorProgressManager>()
        : ProjectContext.Require<DefaultProgressManager>();

    /// <summary>The mode of the level that is to begin.</summary>
    protected GameModeType RequestedMode { get; private set; }

    /// <summary>The level that the menu starts.</summary>
    protected Level? CurrentLevel { get; set; }

    /// <summary>What levels are begun from here, for the statistics.</summary>
    protected abstract string StartSource { get; }

    /// <summary>What the menu's play button does.</summary>
    protected abstract void ClickStartGame();

    /// <summary>Asks for the level; the menu has vanished by now, and no ad is left.</summary>
    protected abstract void StartGame();

    /// <summary>The player has pressed the tab of this menu, which is open already.</summary>
    protected virtual void ReturnToCurrentLevel() { }

    protected override void OnInit() => _menuScene.Init();

    protected override void Fill()
    {
        int session = _counter.GetSingle(Counters.SessionCount);
        if (session != _lastSession) Analytics.StartScreen();
        _lastSession = session;
        if (_view.Features.Daily != null) Analytics.SendScreenShow("daily_banner", "start");
        _view.Tabs?.SetButtons(TabButtons, TabBarButtonType.Main);
    }

    protected override void Refresh() => _view.SetZendeskUnreadMessageCount(_support.CountUnreadMessages);

    protected override void AfterShow() => _view.Features.Tournament?.ShowPendingPopUp();

    protected override void OnSubscribe()
    {
        _manager.OnEscape = Back;
        _leavesFullScreenFrom = App.Current.Clock.RealNow + StaysFullSeconds;
        _menuScene.NeedCrossPromo = true;
        _utils.SetStatusBarTheme();
        _support.ObserveUnreadMessages(_view.SetZendeskUnreadMessageCount);
        _view.Settings.Subscribe(OpenSettings);
        _privacyNotice.PrivacyPendingChange += OnPrivacyPendingChange;
        CheckPrivacyNotifications();
        ProjectContext.Require<MainMenuUIResolver>().CheckAndShowAlerts(ScreenId ?? "");
        SubscribeFeatures(_view.Features);
    }

    protected override void OnUnsubscribe()
    {
        _menuScene.NeedCrossPromo = false;
        _support.Reset();
        _view.Features.Awards?.UnwatchedCountChanged -= ShowUnwatchedAwards;
        _view.Features.Events?.RequestToShowPopup -= RequestToShowLiveOpsPopup;
        _view.Tabs?.Unsubscribe();
        _privacyNotice.PrivacyPendingChange -= OnPrivacyPendingChange;
        _privacyNotice.StartScreenLeft();
    }

    /// <summary>Begins a level: the menu vanishes, and an ad may come first.</summary>
    protected void LoadGameWithAds(GameModeType mode)
    {
        Unsubscribe();
        RequestedMode = mode;
        bool isBegun = _levelProgress.Service.LevelProgress(CurrentLevel) > 0;
        _view.PlayHide(() => StartAfterAd(isBegun ? AdsPlacements.game_continue : AdsPlacements.game_start, StartGame));
    }

    /// <summary>Does something as soon as the ad is over that may come now.</summary>
    protected void StartAfterAd(AdsPlacements placement, Action start) => _ads.ShowInterstitial(placement, RequestedMode, MusicMuteReason, start);

    protected void ShowAlert(AlertMessageType type) => ProjectContext.Require<MainMenuUIResolver>().ShowAlert(type, ScreenId ?? "");

    /// <summary>Does something as soon as no notice about privacy lies over the menu.</summary>
    protected void DoAfterPrivacyNotice(Action action) => _privacyNotificationCloseAction = action;

    private void SubscribeFeatures(MenuFeatures features)
    {
        if (features.Awards is { } awards)
        {
            awards.UnwatchedCountChanged += ShowUnwatchedAwards;
            ShowUnwatchedAwards();
            _view.Awards?.Subscribe(() => awards.Open(_manager));
        }
        features.Events?.RequestToShowPopup += RequestToShowLiveOpsPopup;
        if (features.Daily is not { } daily) return;
        _view.Tabs?.Subscribe(tab =>
        {
            if (tab == TabBarButtonType.DailyChallenge) daily.OpenCalendar();
            else ReturnToCurrentLevel();
        }, ClickSound.Play);
    }

    private void ShowUnwatchedAwards() => _view.SetAwardsUnreadMessageCount(_view.Features.Awards?.GetTotalUnwatched() ?? 0);

    /// <summary>Lets the events say over the menu what they have to, which takes no input meanwhile.</summary>
    private void RequestToShowLiveOpsPopup()
    {
        // What else lies over the menu speaks first; when that is gone, it is the events' turn.
        // Whoever goes on to a level, perhaps after an ad, hears of them when he comes back.
        if (_manager.GetTop() != this || IsPassing || _ads.IsInterstitialShown || _view.Features.Events is not { } events) return;
        events.ShowPopup();
        if (events.IsShowingPopup) _view.Run(WaitingForPopup(events));
    }

    /// <summary>
    /// The events' windows have a manager of their own, so this one doesn't know that something lies over the
    /// menu, and a click before the popup stands there would begin a level under it.
    /// </summary>
    private IEnumerator<Wait> WaitingForPopup(IMenuEvents events)
    {
        if (_view.Node.Get<InputGate>() is not { } gate) yield break;
        gate.Enabled = false;
        yield return Wait.Until(() => !events.IsShowingPopup);
        if (IsSubscribed) gate.Enabled = true;
    }

    private void OpenSettings()
    {
        Analytics.SendScreenShow("more_screen", "start");
        _utils.AppController.AppSettingsPressed();
        var settings = new SettingsWindowSettings(WindowSource.Menu);
        if (Measures.IsPhone)
            _manager.Open<SettingsWindowController, SettingsWindowSettings>(settings, new WindowSwipeTransitionForward(ESwipeAnimationType.Down, 0.5f));
        else _manager.Open<SettingsWindowController, SettingsWindowSettings>(settings, isPopup: true);
    }

    private void OnPrivacyPendingChange(EPrivacyState state) => CheckPrivacyNotifications();

    /// <summary>Shows the notice about privacy that is due, if any, when the events have nothing more to say.</summary>
    private void CheckPrivacyNotifications() => _view.Run(ShowingPrivacyNotice());

    private IEnumerator<Wait> ShowingPrivacyNotice()
    {
        yield return Wait.Frames(2);
        // It would lie below.
        while (_view.Features.Events?.IsShowingPopup == true) yield return Wait.Frames(1);
        if (!IsSubscribed || _privacyNotice.IsOpeningPrivacyNotification) yield break;
        if (_privacyNotice.TryToShowPrivacyNotification(_manager, _view.Node, OnPrivacyNotificationClosed) == EPrivacyState.None) OnPrivacyNotificationClosed();
    }

    private void OnPrivacyNotificationClosed()
    {
        var action = _privacyNotificationCloseAction;
        _privacyNotificationCloseAction = null;
        action?.Invoke();
    }

    /// <summary>Closes what lies open over the menu first, if only a bubble with some words.</summary>
    private bool CloseBubble()
    {
        if (_view.Node.GetBelow<TooltipView>() is not { } bubble) return _view.Node.AllBelow<HoverTip>().Exists(static tip => tip.Hide());
        bubble.Hide();
        return true;
    }

    private void Back()
    {
        if (CloseBubble()) return;
        _privacyNotice.StartScreenLeft();
        if (App.Current.Clock.RealNow >= _leavesFullScreenFrom) App.Current.Device.LeaveFullScreen();
    }
}
