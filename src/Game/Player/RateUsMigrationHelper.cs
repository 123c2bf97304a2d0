namespace Twinsight.Game;

/// <summary>Copies the information that the player has already rated the game to the key used by the current rating module, once.</summary>
public sealed class RateUsMigrationHelper
{
    private const string RateUsMigrationClickKey = "rateus_migration_click", RateUsClickOldKey = "UserClickRateIt", RateUsClickNewKey = "rate_already_rated";

    public void MigrateToNewRateAsModule(IDataProvider dataProvider)
    {
        if (DevicePrefsExtensions.GetBool(RateUsMigrationClickKey)) return;
        DevicePrefsExtensions.SetBool(RateUsMigrationClickKey, true);
        int rated = dataProvider.GetValue(RateUsClickOldKey, 0);
        if (rated != 0) dataProvider.SetValue(RateUsClickNewKey, rated);
    }
}
