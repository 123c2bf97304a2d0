namespace Twinsight.Game;

/// <summary>Saves the remote values that apply until the next start.</summary>
public sealed class ConfigControllerTws(
    IDataService dataService, IConfigController config, MerchantInventory inventory, AppVersionHelper appVersion, AppSessionsHelper appSessions,
    PreloadSettings preload, PaintpairHelper paintpair)
{
    private const string PaintpairBeforeKey = "paintpair_enabled_before", PaintpairCheckedKey = "paintpair_enabled_before_checked";

    /// <summary>Call this after all A/B tests have started. Values that arrive later are saved at the next start.</summary>
    public void InitDataFromConfig(IQuorAbController abController)
    {
        SavePaintpairEnabledBefore();
        var player = new PlayerOrigin(appVersion, appSessions.DaysFromFirstSession, abController);
        foreach (var value in RemoteValues.All.OfType<SavedValue>()) value.SetValueFromConfig(config, player);
        paintpair.Init();
        if (paintpair.IsEnabled)
        {
            // The art mode repeats won levels, so they have to be preloaded too.
            preload.PreloadCompletedLevel = true;
            SetParametersForPaintpair();
        }
        LevelsContent.TwsLevelsLooping = paintpair.IsEnabled;
    }

    /// <summary>Gives the player the initial coins, unless the player has ever had coins.</summary>
    public void AddStartingCoinsCount()
    {
        if (!inventory.Had(ProductsHelper.Coins)) inventory.Set(ProductsHelper.Coins, Math.Max(0, RemoteValues.CoinsStart.Get(config)));
    }

    /// <summary>Saves, once, whether the art mode was already on before it became configurable. Such players are not migrated to it.</summary>
    private void SavePaintpairEnabledBefore()
    {
        if (dataService.GetInt(PaintpairCheckedKey) != 0) return;
        dataService.SetInt(PaintpairCheckedKey, 1);
        dataService.SetInt(PaintpairBeforeKey, RemoteValues.PaintpairEnabled.Value);
    }

    /// <summary>Sets the values that the art mode requires, whatever the servers have sent.</summary>
    private static void SetParametersForPaintpair()
    {
        RemoteValues.CoinsMode.Override(0);
        RemoteValues.LibraryMode.Override(0);
        RemoteValues.PremiumLevelsEnabled.Override(0);
        RemoteValues.TodaysGoalEnabled.Override(0);
        RemoteValues.LevelProgressEnabled.Override(0);
        RemoteValues.ComboEnabled.Override(1);
    }
}
