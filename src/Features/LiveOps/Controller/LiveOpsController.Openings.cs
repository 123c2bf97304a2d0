namespace Twinsight.LiveOps;

public sealed partial class LiveOpsController
{
    /// <summary>Opens the current event's screen; false when it can't be shown yet, or there is no event.</summary>
    public bool OpenLiveOpsEventScreen(LiveOpsScreenPlacement placement)
    {
        if (_currentEvent is not { IsInitialized: true }) return false;
        var settings = new EventScreenSettings { Placement = LiveOpsUtils.GetAnalytics(placement), OpenPlacement = placement };
        WindowsManager.Open<LiveOpsEventScreenBase, EventScreenSettings>(settings);
        return true;
    }

    /// <summary>Makes the event's screen and the picture that it shows first, if they aren't there yet: its first frame would take too long.</summary>
    internal void PrepareScreen()
    {
        if (_currentEvent is not { IsInitialized: true } ev) return;
        WindowsManager.GetController<LiveOpsEventScreenBase>();
        if (GetCustomAward(ev.Progress.EventStage + 1) is Texture picture) App.Current.Workers.Run(picture.PrepareSmaller);
    }

    /// <summary>Follows a link; false when it leads to no event that can be shown now.</summary>
    public bool OpenLiveOpsScreenFromDeeplink(string text)
    {
        if (LiveOpsDeeplink.Parse(text) is not { IsLiveOpsLink: true } link || _currentEvent is not { State: LiveOpsEventState.Started } ev) return false;
        bool isMeant = link.IsEventTypeParameter(out var type)
            ? !ev.Config.start_event && (type == LiveOpsDeeplinkType.any || ev.Config.is_universal == (type == LiveOpsDeeplinkType.universal))
            : !link.IsEventIdParameter(out int id) || id == ev.Id;
        return isMeant && OpenLiveOpsEventScreen(LiveOpsScreenPlacement.Deeplink);
    }

    /// <summary>Takes part in the event that the program's first link names, if it was begun and no other one is.</summary>
    private void TakeLink(string text)
    {
        if (_commonProgress.CurrentEventId != -1 || LiveOpsDeeplink.Parse(text) is not { IsLiveOpsLink: true } link) return;
        if (link.IsEventIdParameter(out int id) && !_commonProgress.IsEventFinished(id)) _commonProgress.CurrentEventId = id;
    }
}
