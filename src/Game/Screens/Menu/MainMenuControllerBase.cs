namespace Twinsight.Game;

/// <summary>The base of all main menus: opens the settings, the awards and the features, and starts a level after an ad.</summary>
public abstract class MainMenuControllerBase : AbstractWindowController<MainMenuViewBase>
{
    private const string MusicMuteReason = "mainmenu.ad";

    // For this long the back key doesn't leave full screen, because it may be meant for the previous window, such as the settings.
    private const double StaysFullSeconds = 1;

    private static readonly TabBarButtonType[] TabButtons = [TabBarButtonType.Main, TabBarButtonType.DailyChallenge];

    private readonly AdvertiseManager _ads = ProjectContext.Require<AdvertiseManager>();
    private readonly MainMenuSceneHelper _menuScene = ProjectContext.Require<MainMenuSceneHelper>();
    private readonly PrivacyNotificationManager _privacyNotice = ProjectContext.Require<PrivacyNotificationManager>();
    private readonly EventsCounter _eventsCounter = ProjectContext.Require<EventsCounter>();
    private readonly LevelProgressProvider _levelProgress = ProjectContext.Require<LevelProgressProvider>();
    private readonly QuorvaneUtils _utils = ProjectContext.Require<QuorvaneUtils>();
    private readonly ZendeskHelper _support = ProjectContext.Require<ZendeskHelper>();

    private Action? _privacyNotificationCloseAction;
    private int _lastSession;
    private double _leavesFullScreenFrom;

    /// <summary>Whether a level is about to begin, so that further clicks are ignored.</summary>
    public bool IsGameOpening { get; protected set; }

    /// <summary>Whether the player has chosen a level in a popup, so that the menu is only visible for a moment.</summary>
    public virtual bool IsLeavingForLevel => false;

    protected GameModeController Modes { get; } = ProjectContext.Require<GameModeController>();

    protected TwinsightAnalytics Analytics { get; } = ProjectContext.Require<TwinsightAnalytics>();

    /// <summary>The ladder of levels on which the player progresses.</summary>
    protected ProgressManager GameManager { get; } = ProjectContext.Require<Ladders>().Current;

    /// <summary>The mode of the level that is to begin.</summary>
    protected GameModeType RequestedMode { get; private set; }

    /// <summary>The level that the menu starts.</summary>
    protected Level? CurrentLevel { get; set; }

    /// <summary>The source that analytics record for levels started from this menu.</summary>
    protected abstract string StartSource { get; }

    /// <summary>Called when the player presses the play button.</summary>
    protected abstract void ClickStartGame();

    /// <summary>Requests the level. The menu has faded out by now, and the ad is over.</summary>
    protected abstract void StartGame();

    /// <summary>Called when the player presses the tab of this menu while it is open.</summary>
    protected virtual void ReturnToCurrentLevel() { }

    protected override void OnInit() => _menuScene.Init();

    protected override void Fill()
    {
        int session = _eventsCounter.GetSingle(Counters.SessionCount);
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

    /// <summary>Starts a level: the menu fades out, and an ad may be shown first.</summary>
    protected void LoadGameWithAds(GameModeType mode)
    {
        Unsubscribe();
        RequestedMode = mode;
        bool isBegun = _levelProgress.Service.LevelProgress(CurrentLevel) > 0;
        _view.PlayHide(() => StartAfterAd(isBegun ? AdsPlacements.game_continue : AdsPlacements.game_start, StartGame));
    }

    /// <summary>Calls an action after the ad, or at once if no ad is due.</summary>
    protected void StartAfterAd(AdsPlacements placement, Action start) => _ads.ShowInterstitial(placement, RequestedMode, MusicMuteReason, start);

    protected void ShowAlert(AlertMessageType type) => ProjectContext.Require<MainMenuUIResolver>().ShowAlert(type, ScreenId ?? "");

    /// <summary>Calls an action as soon as no privacy notice covers the menu.</summary>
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

    /// <summary>Lets the events show a pending popup over the menu, and blocks the menu's input meanwhile.</summary>
    private void RequestToShowLiveOpsPopup()
    {
        // Other windows over the menu come first; the events try again when those are closed. A player who goes on to a level, perhaps after an ad, sees the
        // popup on return.
        if (_manager.GetTop() != this || IsLeavingForLevel || _ads.IsInterstitialShown || _view.Features.Events is not { } events) return;
        events.ShowPopup();
        if (events.IsShowingPopup) _view.Run(BlockInputDuringPopup(events));
    }

    /// <summary>Blocks the menu's input while the events show a popup, because a click before the popup appears could start a level under it.</summary>
    private IEnumerator<Wait> BlockInputDuringPopup(IMenuEvents events)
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

    /// <summary>Shows a pending privacy notice when the events have no more popups to show.</summary>
    private void CheckPrivacyNotifications() => _view.Run(ShowPrivacyNotice());

    private IEnumerator<Wait> ShowPrivacyNotice()
    {
        yield return Wait.Frames(2);
        // The notice would be hidden behind the events' popup.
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

    /// <summary>Closes an open tooltip. Returns whether there was one.</summary>
    private bool CloseTooltip()
    {
        if (_view.Node.GetBelow<TooltipView>() is not { } bubble) return _view.Node.AllBelow<Tooltip>().Exists(static tip => tip.Hide());
        bubble.Hide();
        return true;
    }

    private void Back()
    {
        if (CloseTooltip()) return;
        _privacyNotice.StartScreenLeft();
        if (App.Current.Clock.RealNow >= _leavesFullScreenFrom) App.Current.Device.LeaveFullScreen();
    }
}
