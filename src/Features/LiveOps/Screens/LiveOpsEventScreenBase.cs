using Quorvane.Extensions;

namespace Twinsight.LiveOps;

/// <summary>The base of the screens of the current event. <see cref="CheckEventLost"/> closes the screen after the end of the event.</summary>
public abstract class LiveOpsEventScreenBase(EventScreenFrame frame) : AbstractWindowViewController, IOpen<EventScreenSettings>, IClickListener
{
    private LiveOpsEvent? _event;
    private bool _isLost, _isPaused;

    public override string ScreenId => "event_screen";

    /// <summary>The next level to play; null when all are completed.</summary>
    protected abstract LiveOpsLevel? CurrentLevel { get; }

    /// <summary>The event that is shown.</summary>
    protected LiveOpsEvent Event => _event ?? throw new InvalidOperationException("The event's screen has not been opened yet.");

    protected EventScreenSettings Settings { get; private set; } = new();

    /// <summary>Whether the screen is closing and the reason was reported to analytics.</summary>
    protected bool IsAwaitHide { get; private set; }

    /// <summary>The preview at the current level; null until it is needed.</summary>
    protected LiveOpsLevelPreviewController? PreviewController { get; set; }

    protected static LiveOpsController Controller => LiveOpsContext.Require<LiveOpsController>();

    /// <summary>Whether the player still has to see the tutorial for this type of event.</summary>
    protected bool IsTutorialPending => !Controller.IsTutorialCompleted(Event.EventType) && !Event.IsCustomValue(LiveOpsEventProgress.Tutorial);

    public void Open(EventScreenSettings value)
    {
        (_event, Settings, _isLost, _isPaused, IsAwaitHide) = (Controller.CurrentEvent, value, false, false, false);
        if (value.Placement != LiveOpsAnalytics.OpenPlacement.none)
            LiveOpsAnalytics.LiveopsPopupOpen(Event, LiveOpsAnalytics.PopupType.ge_screen, value.Placement);
        Event.SetCustomValue(LiveOpsEventProgress.GeScreen, null);
        Event.ReportOnBoardingStep(OnBoardingStep.GeScreen);
        if (Event.Progress.CompletedOnBoardingSteps.Contains(OnBoardingStep.GameFinish)) Event.ReportOnBoardingStep(OnBoardingStep.GeScreenAgain);
    }

    /// <summary>A click on the background hides the preview.</summary>
    void IClickListener.OnClick(Pointer pointer)
    {
        if (IsSubscribed && PreviewController is { IsShown: true } preview) preview.HideAnimation(isAnimated: true);
    }

    public override void Subscribe()
    {
        if (!_isPaused) base.Subscribe();
        // A window above the screen has just closed. Without this, Escape would close the screen.
        else _manager.OnEscape = static () => { };
    }

    /// <summary>Creates the content of the screen.</summary>
    protected abstract void ShowEvent();

    /// <summary>Shows the preview of the current level, if the event has previews.</summary>
    protected abstract void ShowPreview();

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(null);
        if (!CheckEventLost(showMethod: true))
        {
            frame.SetColor(Controller.GetMainColors().Top);
            if (Event.State == LiveOpsEventState.Won) frame.Timer.Hide();
            else frame.Timer.StartTimer(Event.FinishDate, OnFinishTimer);
            ShowEvent();
            if (Event.Progress.NotVisitedReward == null && IsTutorialPending) Run(ShowFirstTutorial());
        }
        onComplete?.Invoke();
    }

    protected override void OnSubscribe()
    {
        frame.Info.Subscribe(() => OpenTutorial(new EventScreenSettings { CurrentPage = 0 }));
        frame.Back.Subscribe(OnBackButton);
        _manager.OnEscape = frame.Back.Button.Press;
        Controller.EventStateChanged += OnEventStateChanged;
        if (!CheckEventLost(showMethod: false) && Event.Progress.NotVisitedReward == null && !IsTutorialPending) ShowPreview();
    }

    protected override void OnUnsubscribe() => Controller.EventStateChanged -= OnEventStateChanged;

    private void OnBackButton()
    {
        AnalyticsClosePopup(LiveOpsAnalytics.CloseAction.back);
        ReturnToMenu();
    }

    protected void AnalyticsClosePopup(LiveOpsAnalytics.CloseAction action) =>
        LiveOpsAnalytics.LiveopsPopupClose(Event, LiveOpsAnalytics.PopupType.ge_screen, action);

    /// <summary>Closes the screen and opens the menu if the event ended without a win and its screen may no longer be shown; returns whether it does.</summary>
    /// <param name="showMethod">Whether the screen was just opened or a reward on it closed. If the player came from a level, it then closes immediately.</param>
    protected bool CheckEventLost(bool showMethod)
    {
        if (_isLost) return true;
        if (Event.State == LiveOpsEventState.Won || Event.FinishDate > LiveOpsTimeManager.Now) return false;
        Event.SetCustomValue(LiveOpsEventProgress.LastLevel, null);
        // After a level without a reward, the player goes to the menu. From the menu, the screen can be opened until its display time is over.
        _isLost = LiveOpsController.IsUiTimeFinished(Event.FinishDate)
            || showMethod && Event.Progress.NotVisitedReward == null && (Settings.OpenPlacement & ~LiveOpsScreenPlacement.LosePlacements) == 0;
        if (!_isLost) return false;
        // Report it now, because all windows may be closed before the next frame.
        IsAwaitHide = true;
        AnalyticsClosePopup(LiveOpsAnalytics.CloseAction.time_end);
        this.DelayFrames(ReturnToMenu, 1);
        return true;
    }

    /// <summary>Asks the game to start a level.</summary>
    protected void Play(LiveOpsLevel level)
    {
        if (!IsSubscribed || Event.State != LiveOpsEventState.Started) return;
        LiveOpsContext.Require<ILiveOpsAppStateSender>().RequestLevelStart(
            new PlayRequestData(Event.Config.level_pack?.id ?? 0, level.LevelId, level.LevelNum, level.Difficulty, level.Progress));
    }

    /// <summary>Opens the popup with the rewards that the player has not seen yet.</summary>
    /// <param name="onClosed">Called when the player has closed the popup.</param>
    protected void OpenReward(Action onClosed)
    {
        if (!IsShown || Event.Progress.NotVisitedReward is not { } rewards) return;
        _manager.Open<EventRewardPopUpVc, EventRewardPopupSettings>(new EventRewardPopupSettings(Event, rewards, onClosed), isPopup: true);
    }

    /// <summary>Blocks all input during an animation, even if a window above the screen closes in the meantime.</summary>
    protected void Pause()
    {
        _isPaused = true;
        Unsubscribe();
    }

    /// <summary>Accepts input again, unless the screen was closed or is covered by another window.</summary>
    protected void Resume()
    {
        _isPaused = false;
        if (IsShown && _manager.GetTop() == this) Subscribe();
    }

    /// <summary>
    /// Blocks all input until the tutorial opens. The tutorial waits for the screen to fade in; otherwise it would darken an empty background.
    /// </summary>
    private IEnumerator<Wait> ShowFirstTutorial()
    {
        Pause();
        // Like the fade-in, a sequence starts later if the first frame is slow. Wait.Seconds would end too early.
        yield return Wait.For(new Sequence(this).Interval(EventScreenFrame.TotalFadeInSeconds).InRealTime());
        // If an alert was opened in the meantime, the player reads it first.
        yield return Wait.Until(() => _manager.GetTop() == this);
        Resume();
        if (!_isLost) OpenTutorial(new EventScreenSettings { IsOnBoarding = true });
    }

    private void OpenTutorial(EventScreenSettings settings)
    {
        if (IsShown) _manager.Open<LiveOpsEventTutorialPopUpVc, EventTutorialSettings>(new EventTutorialSettings(Event, settings), isPopup: true);
    }

    private void OnEventStateChanged(LiveOpsEvent ev, LiveOpsEventState state) => CheckEventLost(showMethod: false);

    private void OnFinishTimer()
    {
        if (IsSubscribed) this.DelayFrames(() => Event.SetCustomValue(LiveOpsEventProgress.LastLevel, null), 1);
    }

    private void ReturnToMenu()
    {
        IsAwaitHide = true;
        Afterimage.Show();
        // Update the event first: the menu may end it immediately, and then there is no current event.
        Event.UpdateState(allowFinish: true);
        _manager.Close<LiveOpsEventScreenBase>(withOpenPrevious: false);
        LiveOpsContext.Require<ILiveOpsUiAdapter>().OpenStartScreen();
    }
}

/// <summary>The arguments for opening an event's screen or tutorial.</summary>
public sealed record EventScreenSettings
{
    /// <summary>The place to report to analytics; none if the screen was already open.</summary>
    public LiveOpsAnalytics.OpenPlacement Placement { get; init; }

    public LiveOpsScreenPlacement OpenPlacement { get; init; }

    /// <summary>The postcard to show first; -1 for the one that is being played.</summary>
    public int CurrentPage { get; init; } = -1;

    /// <summary>Whether the tutorial opens automatically on the first visit.</summary>
    public bool IsOnBoarding { get; init; }

    /// <summary>The first tutorial page to show.</summary>
    public int TargetTutorialPage { get; init; }
}
