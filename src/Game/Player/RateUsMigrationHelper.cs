namespace Twinsight.Game;

/// <summary>Tells the module that asks for ratings that the player has rated already, once.</summary>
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
