namespace Twinsight.LiveOps;

/// <summary>Creates, opens and closes the windows of the current event.</summary>
internal sealed class EventWindows(LiveOpsInitializationData data, EventSelection selection)
{
    private readonly WindowsManager _windows = data.WindowsManager;

    public void Subscribe() => data.UiAdapter.HideLiveOpsUi += OnHideLiveOpsUi;

    public void Unsubscribe() => data.UiAdapter.HideLiveOpsUi -= OnHideLiveOpsUi;

    /// <summary>Registers the texts and windows of an event, so that they can be opened.</summary>
    public void Register(LiveOpsEvent ev)
    {
        LiveOpsLocalization.RegisterSettings(ev.LocalizationSettings);
        var windows = LiveOpsWindows.CreateSettings(ev.EventType);
        windows.CopyFrom(data.GameWindows);
        _windows.Initialize(windows, data.DeviceTypeProvider, data.LocalizationListener);
    }

    /// <summary>Opens the event's screen; returns false when there is no event or it can't be shown yet.</summary>
    public bool OpenLiveOpsEventScreen(LiveOpsScreenPlacement placement)
    {
        if (selection.Current is not { IsInitialized: true }) return false;
        var settings = new EventScreenSettings { Placement = LiveOpsUtils.GetAnalytics(placement), OpenPlacement = placement };
        _windows.Open<LiveOpsEventScreenBase, EventScreenSettings>(settings);
        return true;
    }

    /// <summary>Creates the event's screen and scales the picture of the next award in advance. Otherwise the first frame would take too long.</summary>
    public void PrepareScreen()
    {
        if (selection.Current is not { IsInitialized: true } ev) return;
        _windows.GetController<LiveOpsEventScreenBase>();
        if (ev.BundleData?.FindAward(ev.Progress.EventStage + 1)?.Sprite is Texture picture) App.Current.Workers.Run(picture.CreateMipmaps);
    }

    /// <summary>Opens the event's screen for a link; returns false when the link leads to no event that can be shown now.</summary>
    public bool OpenLiveOpsScreenFromDeeplink(string text)
    {
        if (LiveOpsDeeplink.Parse(text) is not { IsLiveOpsLink: true } link || selection.Current is not { State: LiveOpsEventState.Started } ev) return false;
        bool isMeant = link.IsEventTypeParameter(out var type)
            ? !ev.Config.start_event && (type == LiveOpsDeeplinkType.any || ev.Config.is_universal == (type == LiveOpsDeeplinkType.universal))
            : !link.IsEventIdParameter(out int id) || id == ev.Id;
        return isMeant && OpenLiveOpsEventScreen(LiveOpsScreenPlacement.Deeplink);
    }

    /// <summary>Closes the event's windows and opens the main menu, if any window is open. Called when the event's screens can no longer be shown.</summary>
    public void CloseAndOpenMenu()
    {
        if (_windows.GetTop() == null) return;
        _windows.CloseAll();
        data.UiAdapter.OpenStartScreen();
    }

    private void OnHideLiveOpsUi()
    {
        if (_windows.GetTop() != null) _windows.CloseTopmost(withOpenPrevious: false);
    }
}
