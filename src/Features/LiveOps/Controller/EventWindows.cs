namespace Twinsight.LiveOps;

/// <summary>Makes the windows of the current event, and opens and closes them.</summary>
internal sealed class EventWindows(LiveOpsInitializationData data, EventSelection selection)
{
    private readonly WindowsManager _windows = data.WindowsManager;

    public void Subscribe() => data.UiAdapter.HideLiveOpsUi += OnHideLiveOpsUi;

    public void Unsubscribe() => data.UiAdapter.HideLiveOpsUi -= OnHideLiveOpsUi;

    /// <summary>Makes the event's own texts and its windows known, so that they can be opened.</summary>
    public void Register(LiveOpsEvent ev)
    {
        LiveOpsLocalization.RegisterSettings(ev.LocalizationSettings);
        var windows = LiveOpsWindows.Of(ev.EventType);
        windows.CopyFrom(data.GameWindows);
        _windows.Initialize(windows, data.DeviceTypeProvider, data.LocalizationListener);
    }

    /// <summary>Opens the event's screen; false when it can't be shown yet, or there is no event.</summary>
    public bool OpenLiveOpsEventScreen(LiveOpsScreenPlacement placement)
    {
        if (selection.Current is not { IsInitialized: true }) return false;
        var settings = new EventScreenSettings { Placement = LiveOpsUtils.GetAnalytics(placement), OpenPlacement = placement };
        _windows.Open<LiveOpsEventScreenBase, EventScreenSettings>(settings);
        return true;
    }

    /// <summary>Makes the event's screen and the picture that it shows first, if they aren't there yet: its first frame would take too long.</summary>
    public void PrepareScreen()
    {
        if (selection.Current is not { IsInitialized: true } ev) return;
        _windows.GetController<LiveOpsEventScreenBase>();
        if (ev.BundleData?.FindAward(ev.Progress.EventStage + 1)?.Sprite is Texture picture) App.Current.Workers.Run(picture.PrepareSmaller);
    }

    /// <summary>Follows a link; false when it leads to no event that can be shown now.</summary>
    public bool OpenLiveOpsScreenFromDeeplink(string text)
    {
        if (LiveOpsDeeplink.Parse(text) is not { IsLiveOpsLink: true } link || selection.Current is not { State: LiveOpsEventState.Started } ev) return false;
        bool isMeant = link.IsEventTypeParameter(out var type)
            ? !ev.Config.start_event && (type == LiveOpsDeeplinkType.any || ev.Config.is_universal == (type == LiveOpsDeeplinkType.universal))
            : !link.IsEventIdParameter(out int id) || id == ev.Id;
        return isMeant && OpenLiveOpsEventScreen(LiveOpsScreenPlacement.Deeplink);
    }

    /// <summary>The time is over in which they are shown: whoever is at one of them comes to the menu.</summary>
    public void Leave()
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
