namespace Twinsight.Game;

/// <summary>Asks the player to rate the game, in a popup that stays open during scene changes or in the device's own dialog.</summary>
public sealed class RateUsController(IDataProvider data, ILocalizationListener localization, IConfigController config, IQuorUtils utils)
{
    // Above the windows of a scene and the reward popup.
    private const int WindowsOrder = 200;

    private WindowsManager? _windows;

    public RateUsLogicController Controller { get; } = new(data, config, utils);

    /// <summary>Asks the player if a request is due; returns whether it was.</summary>
    public bool ShowRateDialog(RateUsAnalytics.Placement placement)
    {
        var (rules, isDue) = Controller.NeedShowRateUs();
        var type = rules.CustomUiForAndroid ? RateUsAnalytics.Type.custom : RateUsAnalytics.Type.standart;
        if (!isDue)
        {
            if (Controller.LastFailedReasons.Count > 0)
                RateUsAnalytics.SendFailedEvent(Controller.SuccessCounter, type, placement, Controller.LastFailedReasons);
            return false;
        }
        Show(type, placement, RateUsAnalytics.Reason.planned);
        Controller.RegisterEvent(RateEventType.ShowingRateUs);
        return true;
    }

    /// <summary>Asks the player even if no request is due. Returns false if the player has already rated the game or requests are disabled.</summary>
    public bool ShowRateDialogForced(RateUsAnalytics.Placement placement)
    {
        if (Controller.AlreadyRated || Controller.GetConfigFromNative() is not { IsEnabled: true } rules) return false;
        Show(rules.CustomUiForAndroid ? RateUsAnalytics.Type.custom : RateUsAnalytics.Type.standart, placement, RateUsAnalytics.Reason.extended);
        return true;
    }

    private void Show(RateUsAnalytics.Type type, RateUsAnalytics.Placement placement, RateUsAnalytics.Reason reason)
    {
        // Devices without a rating dialog, such as all desktops, use the game's popup.
        if (type == RateUsAnalytics.Type.standart && !utils.ShowRateDialog(0)) type = RateUsAnalytics.Type.custom;
        RateUsAnalytics.SendDisplayEvent(Controller.SuccessCounter, type, placement, reason);
        if (type == RateUsAnalytics.Type.standart) return;
        if (_windows == null)
        {
            _windows = WindowsManager.Create("Rate us", App.Current.Scenes.Persistent.Root, WindowsOrder);
            _windows.Initialize(new UiSceneSettings().Add(RateUsWindowController.Build), localization);
        }
        _windows.Open<RateUsWindowController, RateUsWindowSettings>(new RateUsWindowSettings(OnYesAction, OnNoAction, placement));
    }

    private void OnYesAction(RateUsAnalytics.Placement placement)
    {
        // Don't ask again. The game can't check whether the player really rates it in the store.
        Controller.AlreadyRated = true;
        Close(placement, RateUsAnalytics.Action.yes);
        QuorNativeAndroid.CallStatic(AndroidModule.Rate, "openAppInPlayStore", nameof(Twinsight));
    }

    private void OnNoAction(RateUsAnalytics.Placement placement) => Close(placement, RateUsAnalytics.Action.no);

    private void Close(RateUsAnalytics.Placement placement, RateUsAnalytics.Action action)
    {
        RateUsAnalytics.SendActionEvent(Controller.SuccessCounter, RateUsAnalytics.Type.custom, placement, action);
        _windows?.Close<RateUsWindowController>();
    }
}
