namespace Twinsight.Game;

/// <summary>Asks the player to rate the game, in a window that survives changes of scene or in the device's own.</summary>
public sealed class RateUsController(RateUsConfig defaults, IDataProvider data, ILocalizationListener localization, IConfigController config, IQuorUtils utils)
{
    // Over the windows of a scene and over an offer.
    private const int Above = 200;

    private WindowsManager? _windows;

    public RateUsLogicController Controller { get; } = new(data, config, utils, defaults);

    /// <summary>Asks if it is time; true when it was.</summary>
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

    /// <summary>Asks whatever was planned, unless the player has rated already; false when nothing is shown.</summary>
    public bool ShowRateDialogForced(RateUsAnalytics.Placement placement)
    {
        if (Controller.AlreadyRated || Controller.GetConfigFromNative() is not { IsEnabled: true } rules) return false;
        Show(rules.CustomUiForAndroid ? RateUsAnalytics.Type.custom : RateUsAnalytics.Type.standart, placement, RateUsAnalytics.Reason.extended);
        return true;
    }

    private void Show(RateUsAnalytics.Type type, RateUsAnalytics.Placement placement, RateUsAnalytics.Reason reason)
    {
        // A device without a dialog of its own, as every desktop is, leaves the question to the game.
        if (type == RateUsAnalytics.Type.standart && !utils.ShowRateDialog(0)) type = RateUsAnalytics.Type.custom;
        RateUsAnalytics.SendDisplayEvent(Controller.SuccessCounter, type, placement, reason);
        if (type == RateUsAnalytics.Type.standart) return;
        if (_windows == null)
        {
            _windows = WindowsManager.Create("Rate us", App.Current.Scenes.Lasting.Root, Above);
            _windows.Initialize(new UiSceneSettings().Add(RateUsWindowController.Build), localization);
        }
        _windows.Open<RateUsWindowController, RateUsWindowSettings>(new RateUsWindowSettings(OnYesAction, OnNoAction, placement));
    }

    private void OnYesAction(RateUsAnalytics.Placement placement)
    {
        // Whatever becomes of the page, the player has done what was asked.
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
