/*
 * Runs the tournament's screen: it builds the parts, switches tabs, follows the event and reports
 * the player's steps. Open stores the settings, and ShowLogic then builds or reuses the parts and
 * starts on the slot machine. Events of the server are followed from ShowLogic to HideLogic, while
 * the input of tabs and segments follows OnSubscribe and OnUnsubscribe. A tab can block the screen
 * through BlockChanged, and until it lifts the block, changing tabs, going back and opening the
 * tutorial do nothing.
 */
using static Twinsight.Slots.SlotsAnalytics;

namespace Twinsight.Slots;

/// <summary>The arguments for opening the tournament's screen.</summary>
/// <param name="IsModal">Whether the screen opens above the current window and returns to it. Except on phones, it is then a panel in the centre.</param>
/// <param name="Placement">The place from which the screen is opened.</param>
public sealed record SlotsScreenVcSettings(bool IsModal, SlotsOpenPlacement Placement);

/// <summary>The screen of the tournament, with one tab for the slot machine and one for the leaderboard.</summary>
public sealed class SlotsScreenVc : AbstractWindowViewController, IOpen<SlotsScreenVcSettings>, IAnimatedTransitionWindow
{
    private const int MachineTab = 0, LeaderboardTab = 1;
    private const float SlideSeconds = 0.3f;

    private SlotsScreenVcSettings _settings = new(false, default);
    private SlotsScreenParts? _parts;
    /// <summary>
    /// The second flag is set when the player changes tabs and used up by OnLeaderboardOpened,
    /// which then asks the server for the current state.
    /// </summary>
    private bool _isBlocked, _sendRequest;

    public override string ScreenId => "slots";

    private static SlotsController Slots => SlotsController.Instance;

    private static SlotEvent? Current => Slots.EventController.CurrentEvent;

    // Created when the window is first shown, before any other use.
    private SlotsScreenParts Parts => _parts ?? throw new InvalidOperationException("The tournament's screen can't be used before it is shown.");

    public static SlotsScreenVc Build(Node window) => new();

    public void Open(SlotsScreenVcSettings value) => _settings = value;

    /// <summary>Called when the tournament ends while its screen is open. Shows the player's final place, then the result.</summary>
    public void ProceedEventFinished(Action<SlotsOpenPlacement> action)
    {
        // Input stops first, so that the player can't leave the tab while it shows the final
        // state.
        Unsubscribe();
        Parts.Tabs.Selected.ProceedEventFinished(() => action(_settings.Placement));
    }

    /// <summary>
    /// Reads the field, because Parts would throw before the first ShowLogic.
    /// </summary>
    Node IAnimatedTransitionWindow.GetContent() => _parts?.Panel ?? Node;

    /// <summary>
    /// Empty, because ShowLogic and GoBack fade the backdrop themselves.
    /// </summary>
    void IAnimatedTransitionWindow.PlayContentBlackoutFade(QuorTransitionType type, float duration, Func<float, float> curve) { }

    void IAnimatedTransitionWindow.DisableBlackout() { }

    protected override void ShowLogic(Action? onComplete)
    {
        // The callback is held back and invoked below, once the tabs and the server events are set
        // up.
        base.ShowLogic(null);
        // Also true on the first show, because null differs from both true and false. Later, the
        // parts are rebuilt only if the screen changes between modal and not modal.
        if (_parts?.IsModal != _settings.IsModal) BuildParts();
        Parts.Tabs.Open(_settings);
        Parts.Backdrop?.AlphaTo(1, SlideSeconds).From(0).InRealTime();
        Parts.Segments.Init(new SegmentedControlsSetupV2(["um_slots_title_machine", "um_slots_title_leaderboard"], index => TrySelectSegmented(index),
            MachineTab, subscribed: false));
        Parts.Tabs.ShowLogic(MachineTab);
        // Reset before ShowEvent, because a block left over from the last visit would suppress the
        // badge.
        _isBlocked = _sendRequest = false;
        Current?.VisitedEventScreen = true;
        ShowEvent();
        Slots.EventController.SlotsEventUpdated += OnEventUpdated;
        Slots.BackendController.OnRequestFailed += OnRequestFailed;
        onComplete?.Invoke();
        ReportTab(MachineTab);
    }

    protected override void HideLogic(Action? onComplete)
    {
        UnsubscribeFromServer();
        base.HideLogic(onComplete);
        Parts.Tabs.HideLogic();
        Parts.Timer.StopTimer();
    }

    protected override void OnSubscribe()
    {
        Parts.Tutorial.Subscribe(ShowTutorial);
        Parts.Back.Subscribe(GoBack);
        // Escape presses the button itself, so it passes the same check for a block in GoBack.
        _manager.OnEscape = Parts.Back.Button.Press;
        Parts.Tabs.Subscribe();
        Parts.Segments.Subscribe();
        // The tutorial opens by itself until it has been shown. The call is deferred, so the
        // screen may have lost its input by then, which the inner check covers.
        if (!Slots.EventController.IsTutorialShown) Tween.Call(0, () =>
        {
            if (IsSubscribed) ShowTutorial();
        }, this);
    }

    protected override void OnUnsubscribe()
    {
        Parts.Tabs.Unsubscribe();
        Parts.Segments.Unsubscribe();
    }

    protected override void OnDestroy()
    {
        // Covers a window that is destroyed while it is still shown; after HideLogic, there is
        // nothing left to remove.
        if (SlotsController.IsEnabled) UnsubscribeFromServer();
        base.OnDestroy();
    }

    private void BuildParts()
    {
        // The old elements go together with the handlers attached to them, so the handlers below
        // are added once for each set of parts.
        _parts?.Root.DestroyNow();
        _parts = SlotsScreenParts.Put(Node, _settings.IsModal);
        _parts.Tabs.Initialize(Slots);
        _parts.Tabs.BlockChanged += OnBlockChanged;
        _parts.Leaderboard.OnTabOpened += OnLeaderboardOpened;
        if (_parts.OutsideClick != null) _parts.OutsideClick.Clicked += _parts.Back.Button.Press;
    }

    private void UnsubscribeFromServer()
    {
        Slots.EventController.SlotsEventUpdated -= OnEventUpdated;
        Slots.BackendController.OnRequestFailed -= OnRequestFailed;
    }

    private void ShowEvent()
    {
        if (Current is not { } current) return;
        Parts.Timer.StartTimer(current.FinishDate);
        ShowBadge();
    }

    private void ShowBadge()
    {
        // While a tab blocks the screen, the badge stays as it is; OnBlockChanged calls this again
        // when the block ends.
        if (Current is { } current && !_isBlocked && Parts.Segments.Selected == MachineTab)
            Parts.Segments.SetControlBadge(LeaderboardTab, current.LeaderboardProgressDiffers() ? Words.Plain("!") : default(Words?), animated: true);
    }

    private void TrySelectSegmented(int index, bool playSound = true)
    {
        if (_isBlocked) return;
        if (playSound) ClickSound.Play();
        if (index == Parts.Segments.Selected) return;
        if (index == LeaderboardTab && !Parts.Leaderboard.CanOpenTab)
        {
            // Without data, the loading window comes first and this method then runs again. The
            // click has already sounded, so the second run is silent.
            Slots.UiController.OnFailedOpenTab(_settings.Placement, () => TrySelectSegmented(index, playSound: false));
            return;
        }
        // Set before the tabs change, so that OnLeaderboardOpened finds it.
        _sendRequest = true;
        Parts.Segments.SelectControl(index, animated: true);
        Parts.Tabs.Select(index);
        ReportTab(index);
    }

    private void ReportTab(int index) => Slots.UiController.ReportScreen(WindowOf(index), Current, _settings.Placement);

    private static AnalyticsWindowType WindowOf(int index) => index == LeaderboardTab ? AnalyticsWindowType.sl_leaderboard : AnalyticsWindowType.sl_slots;

    private void GoBack()
    {
        if (_isBlocked) return;
        // Reports the score known to the server, without the points that exist only locally.
        Slots.UiController.ReportAction(WindowOf(Parts.Segments.Selected), Current, AnalyticsAction.back, isLocalScore: false);
        Parts.Backdrop?.AlphaTo(0, SlideSeconds).InRealTime();
        if (!_settings.IsModal) Afterimage.Show();
        // A modal screen leaves downwards, the reverse of the way in which OpenSlots brings it in.
        _manager.Back(_settings.IsModal ? new QuorTransition(QuorTransitionType.Back, QuorTransitionDirection.UpToDown) : null);
    }

    private void ShowTutorial()
    {
        if (_isBlocked) return;
        // Reported before the window opens, because OnSubscribe checks IsTutorialShown whenever
        // the screen gets its input back.
        Slots.EventController.OnTutorialShown();
        _manager.Open<SlotsTutorialVc, SlotsTutorialVcSettings>(SlotsUiController.GetTutorialSettings(_settings.Placement), isPopup: true);
    }

    private void OnBlockChanged(bool isBlocked)
    {
        _isBlocked = isBlocked;
        // If the program ends during a spin, the elements of the screen are destroyed one after the other.
        if (Parts.Segments.IsAlive()) ShowBadge();
    }

    private void OnEventUpdated()
    {
        // Without an event there is nothing to show, so the screen closes. Otherwise the timer
        // restarts, as the end date may differ.
        if (Current == null) _manager.Close<SlotsScreenVc>();
        else ShowEvent();
    }

    private void OnRequestFailed()
    {
        // A failure matters here only on the leaderboard; closing the popup leads back to the slot
        // machine.
        if (Parts.Segments.Selected == LeaderboardTab)
            Slots.UiController.ShowPopup(SlotsPopupType.LeaderboardUpdateFail, _settings.Placement, () => TrySelectSegmented(MachineTab, playSound: false));
    }

    private void OnLeaderboardOpened()
    {
        if (_sendRequest) Slots.BackendController.TrySendRequestToServer(RequestReason.click);
        // Cleared so that one choice of a tab leads to at most one request.
        _sendRequest = false;
        Parts.Segments.SetControlBadge(LeaderboardTab, null);
    }
}
