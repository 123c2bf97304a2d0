/*
 * Takes the current event from preparation through its running time to its end, and keeps the
 * record of what the player has behind them. An event's steps of preparation arrive in
 * EventInitializationChanged, which carries the current event further or, when there is none, has
 * one chosen; its changes of state arrive in OnEventStateChanged. The end is written by the
 * private SetEventFinished, which the selection code calls too. The methods share _currentEvent
 * and _commonProgress, and each change made here to the latter is followed by SaveCommonProgress.
 */
namespace Twinsight.LiveOps;

public sealed partial class LiveOpsController
{
    /// <summary>Whether events of a type were explained to the player.</summary>
    public bool IsTutorialCompleted(LiveOpsEventType eventType) => _commonProgress.FinishedTutorials.Contains(eventType);

    public void CompleteTutorial(LiveOpsEventType eventType)
    {
        if (!IsTutorialCompleted(eventType)) _commonProgress.FinishedTutorials.Add(eventType);
        SaveCommonProgress();
    }

    /// <summary>Looks whether the current event is over by now, or chooses one when there is none.</summary>
    /// <inheritdoc cref="LiveOpsEvent.UpdateState"/>
    public void UpdateState(bool allowFinish)
    {
        if (_currentEvent != null) _currentEvent.UpdateState(allowFinish);
        else TryToSelectEvent();
    }

    /// <summary>The player is done with the current event; others are left alone.</summary>
    public void SetEventFinished(int eventId)
    {
        if (_currentEvent is not { } ev || ev.Id != eventId) return;
        bool isShown = ev.IsCustomValue(LiveOpsEventProgress.BannerShown);
        LiveOpsAnalytics.LiveOpsState(ev, LiveOpsAnalytics.AnalyticsEventState.state_finished, isShown ? "hidden" : "skipped");
        // Recorded before CurrentEvent is cleared: GetPriorityEvent passes over events by
        // IsEventFinished, so a choice made without this entry could take the same event again.
        SetEventFinished(eventId, ev.Progress, ev.Config.start_event);
        CurrentEvent = null;
    }

    /// <summary>The ids of the events that the player is done with.</summary>
    public IEnumerable<int> GetFinishedEvents() => _commonProgress.FinishedEvents.Select(static ev => ev.Id);

    /// <summary>The menu's banner was clicked.</summary>
    public void OnBannerClicked() => _currentEvent?.ReportFirstStep(OnBoardingStep.Banner);

    /// <summary>Closes all windows of the events.</summary>
    public void HideAllLiveOpsUi() => WindowsManager.CloseAll();

    /// <summary>
    /// For an event that isn't current, pass_conditions counts only when it is new. If previous
    /// held download_packs alone and state holds both flags, state &amp; ~previous leaves
    /// pass_conditions and a choice is made; if previous held it already, the result is 0 and
    /// nothing happens.
    /// </summary>
    internal void EventInitializationChanged(LiveOpsEvent ev, InitState state, InitState previous)
    {
        if (ev == _currentEvent)
        {
            EventInitializationStateChanged?.Invoke(ev);
            if (state == InitState.Initialized) Data.UiAdapter.ReadyToShowEvent();
            TryToInitializeSelected();
        }
        else if (_currentEvent == null && (state & ~previous & InitState.pass_conditions) != 0) TryToSelectEvent();
    }

    /// <summary>The event's texts and look are known: from now on its windows can be made.</summary>
    internal void InitializeEventData(LiveOpsEvent ev)
    {
        // The game's own windows are copied into the set for this event type before the manager
        // receives it.
        LiveOpsLocalization.RegisterSettings(ev.LocalizationSettings);
        var windows = LiveOpsWindows.Of(ev.EventType);
        windows.CopyFrom(Data.GameWindows);
        WindowsManager.Initialize(windows, Data.DeviceTypeProvider, Data.LocalizationListener);
    }

    internal void OnEventStateChanged(LiveOpsEvent ev, LiveOpsEventState state)
    {
        if (state == LiveOpsEventState.Started) StartTimers(ev);
        else LiveOpsAnalytics.LiveOpsState(ev, LiveOpsAnalytics.AnalyticsEventState.state_completed, state == LiveOpsEventState.Won ? "progress" : "time");
        if (ev.Config.start_event) SetStartEventState(state);
        EventStateChanged?.Invoke(ev, state);
    }

    internal void OnApplyEventReward(int eventId, IReadOnlyList<LiveOpsRewardItem> reward) => ApplyReward?.Invoke(eventId, reward);

    internal void TryToInitializeSelected()
    {
        // An initialized event is left alone, so repeated calls do no harm. Updates of the packs
        // are applied first, because InitializeData comes right after them.
        if (_currentEvent is not { IsInitialized: false } ev || !ev.Has(InitState.download_packs | InitState.pass_conditions)) return;
        ResourceManager.ApplyUpdates(ev.GetAllowedToUpdatePacks());
        ev.InitializeData();
    }

    private void SetEventFinished(int eventId, LiveOpsEventProgress progress, bool isStartEvent)
    {
        if (progress.SetCustomValue(LiveOpsEventProgress.Finished, null)) ProgressCollection.SetProgress(eventId, progress);
        // An event whose banner was seen makes the player an old one: IsStartEventPossible then
        // turns down a start event not yet marked as theirs, and duration_min no longer shortens
        // the time to join.
        if (progress.IsCustomValue(LiveOpsEventProgress.BannerShown)) _commonProgress.IsOldUser = true;
        // A Missed entry with time 0 is what ExpectAgain looks for when it gives an event back.
        _commonProgress.FinishedEvents.Add(new LiveOpsFinishedEvent { Id = eventId, FinishedTimeLong = progress.FinishTimeLong, State = progress.State });
        if (isStartEvent) SetStartEventState(progress.State);
        SaveCommonProgress();
        // Raised after saving, so that listeners find the event already recorded.
        EventFinished?.Invoke(eventId, progress.State);
    }

    private void SetStartEventState(LiveOpsEventState state)
    {
        // The state only rises, and once it is above Started it is final. Reporting Started twice
        // changes and saves nothing the second time.
        if (_commonProgress.StartEventState > LiveOpsEventState.Started || _commonProgress.StartEventState >= state) return;
        _commonProgress.StartEventState = state;
        SaveCommonProgress();
    }

    private void OnUiTimeFinished()
    {
        // Nobody is in the middle of a level any more.
        UpdateState(allowFinish: true);
        // With no event window open, the player isn't sent to the start screen.
        if (WindowsManager.GetTop() == null) return;
        HideAllLiveOpsUi();
        Data.UiAdapter.OpenStartScreen();
    }

    private void OnHideLiveOpsUi()
    {
        if (WindowsManager.GetTop() != null) WindowsManager.CloseTopmost(withOpenPrevious: false);
    }
}
