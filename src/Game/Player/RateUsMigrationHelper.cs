namespace Twinsight.Game;

/// <summary>Tells the module that asks for ratings that the player has rated already, once.</summary>
public sealed class RateUsMigrationHelper
{
    private const string DoneKey = "rateus_migration_click", OldKey = "UserClickRateIt", NewKey = "rate_already_rated";

    public void MigrateToNewRateAsModule(IDataProvider dataProvider)
    {
        if (DevicePrefsExtensions.GetBool(DoneKey)) return;
        DevicePrefsExtensions.SetBool(DoneKey, true);
        int rated = dataProvider.GetValue(OldKey, 0);
        if (rated != 0) dataProvider.SetValue(NewKey, rated);
    }
}
