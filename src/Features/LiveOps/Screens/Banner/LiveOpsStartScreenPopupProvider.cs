namespace Twinsight.LiveOps;

/// <summary>Knows whether a player in the menu still has to hear how the last event ended, and says it once.</summary>
/// <param name="onOpenPopup">Called just before it is said.</param>
public sealed class LiveOpsStartScreenPopupProvider(LiveOpsController controller, Action onOpenPopup)
{
    private int _shownFor = -1;

    public bool IsNeedToShowPopup()
    {
        if (!controller.IsEnabled || controller.CurrentEvent is not { } ev || ev.Id == _shownFor) return false;
        if (!ev.IsInitialized || ev.IsCustomValue(LiveOpsEventProgress.Finished))
        {
            controller.UpdateState(allowFinish: true);
            return false;
        }
        if (ev.State <= LiveOpsEventState.Started) return false;
        // Who never could play has nothing to hear, nor has one who never saw the event.
        bool couldPlay = ev.State != LiveOpsEventState.Missed || ev.IsCustomValue(LiveOpsEventProgress.WasInitialized);
        if (couldPlay && ev.State == LiveOpsEventState.Missed && !ev.IsCustomValue(LiveOpsEventProgress.BannerShown)) return false;
        if (couldPlay && !LiveOpsController.IsUiTimeFinished(ev.FinishDate)) return true;
        controller.SetEventFinished(ev.Id);
        controller.UpdateState(allowFinish: true);
        return false;
    }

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
