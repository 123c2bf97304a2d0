using Quorvane.Extensions;

namespace Twinsight.LiveOps;

/// <summary>The screen of the current event. It closes when the event is over, as soon as that takes nothing from the player.</summary>
public abstract class LiveOpsEventScreenBase(EventScreenFrame frame) : AbstractWindowViewController, IOpen<EventScreenSettings>, IClickListener
{
    private LiveOpsEvent? _event;
    private bool _isLost, _isPaused;

    public override string ScreenId => "event_screen";

    /// <summary>The level that the player is about to play; null when all are done.</summary>
    protected abstract LiveOpsLevel? CurrentLevel { get; }

    /// <summary>The event that is shown.</summary>
    protected LiveOpsEvent Event => _event ?? throw new InvalidOperationException("The event's screen has not been opened.");

    protected EventScreenSettings Settings { get; private set; } = new();

    /// <summary>Whether the player is on the way to the menu, and the statistics know why.</summary>
    protected bool IsAwaitHide { get; private set; }

    /// <summary>The bubble at the current level; null until it is needed.</summary>
    protected LiveOpsLevelPreviewController? PreviewController { get; set; }

    protected static LiveOpsController Controller => LiveOpsContext.Require<LiveOpsController>();

    /// <summary>Whether the player still has to be told how such events go.</summary>
    protected bool IsTutorialPending => !Controller.IsTutorialCompleted(Event.EventType) && !Event.IsCustomValue(LiveOpsEventProgress.Tutorial);

    public void Open(EventScreenSettings value)
    {
        (_event, Settings, _isLost, _isPaused, IsAwaitHide) = (Controller.CurrentEvent, value, false, false, false);
        if (value.Placement != LiveOpsAnalytics.OpenPlacement.none)
            LiveOpsAnalytics.LiveopsPopupOpen(Event, LiveOpsAnalytics.PopupType.ge_screen, value.Placement);
        Event.SetCustomValue(LiveOpsEventProgress.GeScreen, null);
        Event.ReportFirstStep(OnBoardingStep.GeScreen);
        if (Event.Progress.CompletedOnBoardingSteps.Contains(OnBoardingStep.GameFinish)) Event.ReportFirstStep(OnBoardingStep.GeScreenAgain);
    }

    /// <summary>A click beside everything that can be pressed frees the view.</summary>
    void IClickListener.OnClick(Pointer pointer)
    {
        if (IsSubscribed && PreviewController is { IsShown: true } preview) preview.HideAnimation(isAnimated: true);
    }

    public override void Subscribe()
    {
        if (!_isPaused) base.Subscribe();
        // What was over it has gone, and the key would close it.
        else _manager.OnEscape = static () => { };
    }

    /// <summary>Builds what is to be seen of the event.</summary>
    protected abstract void ShowEvent();

    /// <summary>Shows what waits at the current level, in events that have pictures of their levels.</summary>
    protected abstract void ShowPreview();

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(null);
        if (!CheckEventLost(showMethod: true))
        {
            frame.Paint(Controller.GetMainColors().Top);
            if (Event.State == LiveOpsEventState.Won) frame.Timer.Hide();
            else frame.Timer.StartTimer(Event.FinishDate, OnFinishTimer);
            ShowEvent();
            if (Event.Progress.NotVisitedReward == null && IsTutorialPending) Run(ExplainingFirst());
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
        Leave();
    }

    protected void AnalyticsClosePopup(LiveOpsAnalytics.CloseAction action) =>
        LiveOpsAnalytics.LiveopsPopupClose(Event, LiveOpsAnalytics.PopupType.ge_screen, action);

    /// <summary>Leads the player to the menu when the time is over; true when it does.</summary>
    /// <param name="showMethod">Whether the player has just come to the screen: the last chance to finish a level is over then.</param>
    protected bool CheckEventLost(bool showMethod)
    {
        if (_isLost) return true;
        if (Event.State == LiveOpsEventState.Won || Event.FinishDate > LiveOpsTimeManager.Now) return false;
        Event.SetCustomValue(LiveOpsEventProgress.LastLevel, null);
        // Who comes back from a level with nothing to be given is done. Who comes from the menu may look around until the screens go as well.
        _isLost = LiveOpsController.IsUiTimeFinished(Event.FinishDate)
            || showMethod && Event.Progress.NotVisitedReward == null && (Settings.OpenPlacement & ~LiveOpsScreenPlacement.LosePlacements) == 0;
        if (!_isLost) return false;
        // All windows may close before the next frame.
        IsAwaitHide = true;
        AnalyticsClosePopup(LiveOpsAnalytics.CloseAction.time_end);
        this.DelayFrames(Leave, 1);
        return true;
    }

    /// <summary>Asks the game to begin a level.</summary>
    protected void Play(LiveOpsLevel level)
    {
        if (!IsSubscribed || Event.State != LiveOpsEventState.Started) return;
        LiveOpsContext.Require<ILiveOpsAppStateSender>().RequestLevelStart(
            new PlayRequestData(Event.Config.level_pack?.id ?? 0, level.LevelId, level.LevelNum, level.Difficulty, level.Progress));
    }

    /// <summary>Hands over what the player was given and has not seen yet.</summary>
    /// <param name="onClosed">Called when the player has taken it.</param>
    protected void OpenReward(Action onClosed)
    {
        if (!IsShown || Event.Progress.NotVisitedReward is not { } rewards) return;
        _manager.Open<EventRewardPopUpVc, EventRewardPopupSettings>(new EventRewardPopupSettings(Event, rewards, onClosed), isPopup: true);
    }

    /// <summary>Takes no input while something runs by itself, whatever closes over the screen meanwhile.</summary>
    protected void Pause()
    {
        _isPaused = true;
        Unsubscribe();
    }

    /// <summary>Takes input again, unless the player has left or something lies above.</summary>
    protected void GoOn()
    {
        _isPaused = false;
        if (IsShown && _manager.GetTop() == this) Subscribe();
    }

    /// <summary>Nothing can be begun before it is explained. That begins when the screen is there: else dusk would fall over bare ground.</summary>
    private IEnumerator<Wait> ExplainingFirst()
    {
        Pause();
        // As the parts do, a tween begins late where the first frame takes long; seconds would be over before they are there.
        yield return Wait.For(new Sequence(this).Interval(EventScreenFrame.LongestWay).InRealTime());
        // An alert may have come meanwhile, and is read first.
        yield return Wait.Until(() => _manager.GetTop() == this);
        GoOn();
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

    private void Leave()
    {
        IsAwaitHide = true;
        Afterimage.Leave();
        // The menu may ask for the event's end at once, and then there is no event any more.
        Event.UpdateState(allowFinish: true);
        _manager.Close<LiveOpsEventScreenBase>(withOpenPrevious: false);
        LiveOpsContext.Require<ILiveOpsUiAdapter>().OpenStartScreen();
    }
}

/// <summary>How the event's screen, or what explains it, is opened.</summary>
public sealed record EventScreenSettings
{
    /// <summary>The place that the statistics are told; none for a screen that was open before.</summary>
    public LiveOpsAnalytics.OpenPlacement Placement { get; init; }

    public LiveOpsScreenPlacement OpenPlacement { get; init; }

    /// <summary>The postcard to begin with; -1 for the one that is being played.</summary>
    public int CurrentPage { get; init; } = -1;

    /// <summary>Whether the explanation comes by itself, on the first visit.</summary>
    public bool IsOnBoarding { get; init; }

    /// <summary>The page of the explanation to begin with.</summary>
    public int TargetTutorialPage { get; init; }
}
