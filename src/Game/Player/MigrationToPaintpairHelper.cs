namespace Twinsight.Game;

/// <summary>Brings a player who had played before to the art mode, once: with keys for the start, and hints for the coins.</summary>
public sealed class MigrationToPaintpairHelper(
    MerchantInventory merchantInventory,
    GameplaySettingsProvider gameplaySettingsProvider,
    IDataService dataService,
    PaintpairHelper paintpairHelper,
    AppVersionHelper appVersionHelper)
{
    public bool HasMigrated { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public bool ShouldMigrate => throw new NotImplementedException();

    public void Initialize() => throw new NotImplementedException();

    public void MigrateIfNeed() => throw new NotImplementedException();
}
