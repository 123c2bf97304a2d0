namespace Twinsight.LiveOps;

/// <summary>Opens a popup in the menu with the result of the last event, once.</summary>
/// <param name="onOpenPopup">Called just before the popup opens.</param>
public sealed class LiveOpsStartScreenPopupProvider(LiveOpsController liveOps, Action onOpenPopup)
{
    private int _lastShownEventId = -1;

    /// <summary>The current event, if it is over and the player has seen its banner but not its result; otherwise null.</summary>
    private LiveOpsEvent? EndedEvent =>
        liveOps is { IsEnabled: true, CurrentEvent: { IsInitialized: true, State: > LiveOpsEventState.Started } ev }
        && ev.Id != _lastShownEventId && !ev.IsCustomValue(LiveOpsEventProgress.Finished)
        && (ev.State != LiveOpsEventState.Missed || ev.IsCustomValue(LiveOpsEventProgress.BannerShown)) ? ev : null;

    /// <summary>Whether the result of the event still has to be shown.</summary>
    public bool IsNeedToShowPopup() => EndedEvent is { } ev && !LiveOpsController.IsUiTimeFinished(ev.FinishDate);

    /// <summary>Removes an event whose result is too old to be shown, and selects the next one. Returns false if there was nothing to remove.</summary>
    public bool RemoveOldEvent()
    {
        if (EndedEvent is not { } ev || !LiveOpsController.IsUiTimeFinished(ev.FinishDate)) return false;
        liveOps.SetEventFinished(ev.Id);
        liveOps.UpdateState(allowFinish: true);
        return true;
    }

    /// <summary>Opens the popup with the result of the event; returns false when there is nothing to show.</summary>
    /// <param name="closeCallback">Called when the player has closed the popup.</param>
    public bool ShowPopup(Action closeCallback)
    {
        if (!IsNeedToShowPopup() || liveOps.CurrentEvent is not { } ev) return false;
        var status = ev.State switch
        {
            LiveOpsEventState.Won => EventFinishStatus.All,
            LiveOpsEventState.Lost => EventFinishStatus.Partially,
            _ => EventFinishStatus.Nothing,
        };
        _lastShownEventId = ev.Id;
        onOpenPopup();
        liveOps.WindowsManager.Open<EventFinishedPopUpVc, EventFinishedPopUpSettings>(new EventFinishedPopUpSettings(status, closeCallback), isPopup: true);
        return true;
    }
}
