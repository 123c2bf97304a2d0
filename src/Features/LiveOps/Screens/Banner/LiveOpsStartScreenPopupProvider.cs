namespace Twinsight.LiveOps;

/// <summary>Says in the menu how the last event ended, once.</summary>
/// <param name="onOpenPopup">Called just before it is said.</param>
public sealed class LiveOpsStartScreenPopupProvider(LiveOpsController controller, Action onOpenPopup)
{
    private int _shownFor = -1;

    /// <summary>The current event if it is over and the player, who has seen it, does not know how it ended; else null.</summary>
    private LiveOpsEvent? Ended =>
        controller is { IsEnabled: true, CurrentEvent: { IsInitialized: true, State: > LiveOpsEventState.Started } ev }
        && ev.Id != _shownFor && !ev.IsCustomValue(LiveOpsEventProgress.Finished)
        && (ev.State != LiveOpsEventState.Missed || ev.IsCustomValue(LiveOpsEventProgress.BannerShown)) ? ev : null;

    /// <summary>Whether the player still has to hear how the event ended.</summary>
    public bool IsNeedToShowPopup() => Ended is { } ev && !LiveOpsController.IsUiTimeFinished(ev.FinishDate);

    /// <summary>Lets the next event come if this one was over for so long that nobody has to hear of it; false if not.</summary>
    public bool LeaveOldEvent()
    {
        if (Ended is not { } ev || !LiveOpsController.IsUiTimeFinished(ev.FinishDate)) return false;
        controller.SetEventFinished(ev.Id);
        controller.UpdateState(allowFinish: true);
        return true;
    }

    /// <summary>Says how the event ended; false when the player does not have to hear it.</summary>
    /// <param name="closeCallback">Called when the player has closed the popup.</param>
    public bool ShowPopup(Action closeCallback)
    {
        if (!IsNeedToShowPopup() || controller.CurrentEvent is not { } ev) return false;
        var status = ev.State switch
        {
            LiveOpsEventState.Won => EventFinishStatus.All,
            LiveOpsEventState.Lost => EventFinishStatus.Partially,
            _ => EventFinishStatus.Nothing,
        };
        _shownFor = ev.Id;
        onOpenPopup();
        controller.WindowsManager.Open<EventFinishedPopUpVc, EventFinishedPopUpSettings>(new EventFinishedPopUpSettings(status, closeCallback), isPopup: true);
        return true;
    }
}
