namespace Twinsight.Game;

/// <summary>Passes the wins and losses in regular levels to the rating module. Nothing is shown before the remote values are loaded.</summary>
public sealed class RateUsProjectController(
    IConfigController config, IDataProvider data, ILocalizationListener localization, IQuorUtils utils)
{
    private RateUsController? _module;

    public void Initialize()
    {
        if (config.IsInitialized) CreateModule();
        else config.ConfigUpdated += CreateModule;
    }

    public void RegisterEvent(RateEventType type, GameModeType mode)
    {
        if (IsGameModeForRateUs(mode)) _module?.Controller.RegisterEvent(type);
    }

    public bool NeedShowRateUs(GameModeType mode) => IsGameModeForRateUs(mode) && _module?.Controller.NeedShowRateUs().Result == true;

    /// <summary>Asks the player if a request is due; returns whether it was.</summary>
    public bool ShowRateDialog(RateUsAnalytics.Placement placement) => _module?.ShowRateDialog(placement) == true;

    private static bool IsGameModeForRateUs(GameModeType mode) => GameMode.Of(mode).HasTokens;

    private void CreateModule()
    {
        config.ConfigUpdated -= CreateModule;
        new RateUsMigrationHelper().MigrateToNewRateAsModule(data);
        _module = new RateUsController(data, localization, config, utils);
    }
}
