namespace Twinsight.Game;

/// <summary>Tells the module that asks for ratings that the player has rated already, once.</summary>
public sealed class RateUsMigrationHelper
{
    public void MigrateToNewRateAsModule(IDataProvider dataProvider) => throw new NotImplementedException();
}
