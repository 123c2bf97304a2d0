namespace Twinsight.Game;

/// <summary>Switches an existing player to the art mode, once: gives keys to start with, and hints in exchange for coins.</summary>
public sealed class MigrationToPaintpairHelper(
    MerchantInventory inventory,
    IDataService dataService,
    PaintpairHelper paintpair,
    AppVersionHelper appVersion)
{
    private const string MigratedKey = "has_migrated_to_paintpair2";

    public bool HasMigrated
    {
        get => dataService.GetBool(MigratedKey);
        set => dataService.SetBool(MigratedKey, value);
    }

    public bool ShouldMigrate => paintpair.IsEnabled && !HasMigrated;

    /// <summary>Skips the migration for players who have always had the art mode.</summary>
    public void Initialize()
    {
        if (!appVersion.IsFirstInstallVersionEqualOrHigher_3_5_0_android && dataService.GetInt("paintpair_enabled_before") != 1) return;
        HasMigrated = true;
        paintpair.SetPaintpairWelcomePopupShown();
    }

    public void MigrateIfNeed()
    {
        if (!ShouldMigrate) return;
        OpenLevels();
        ConvertCoins();
        SetMigrationCompleted();
        dataService.Save();
    }

    /// <summary>Gives the player the keys of the migration. Can be called again.</summary>
    public void OpenLevels() => paintpair.ReceiveKeysForMigration();

    /// <summary>Marks the migration as done.</summary>
    public void SetMigrationCompleted() => HasMigrated = true;

    private void ConvertCoins()
    {
        int taken = 0, given = 0;
        int cost = RemoteValues.HintCoinsCost.Value;
        if (DevicePrefsManager.CanConvertCoinsIntoHints)
        {
            DevicePrefsManager.CanConvertCoinsIntoHints = false;
            // Without a price for hints there is no exchange rate, so the player keeps the coins.
            if (cost > 0) taken = inventory.Count(ProductsHelper.Coins);
        }
        if (taken > 0)
        {
            given = (int)MathF.Ceiling((float)taken / cost);
            inventory.Give(ProductsHelper.Hint, given);
            inventory.Set(ProductsHelper.Coins, 0);
        }
        paintpair.SetMigrationInfo(taken, given);
    }
}
