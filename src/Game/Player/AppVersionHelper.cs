namespace Twinsight.Game;

/// <summary>Remembers with which version the player began, since older players keep some of what they are used to.</summary>
public sealed class AppVersionHelper(IDataService dataService, EventsCounter eventsCounter)
{
    /// <summary>The version of the first start; 0.0.0 for players from before it was noted.</summary>
    public string FirstInstallVersion => throw new NotImplementedException();

    public bool IsFirstInstallVersionEqualOrHigher_2_4_0_android => throw new NotImplementedException();

    public bool IsFirstInstallVersionEqualOrHigher_2_5_0_android => throw new NotImplementedException();

    public bool IsFirstInstallVersionEqualOrHigher_2_7_0_android => throw new NotImplementedException();

    public bool IsFirstInstallVersionEqualOrHigher_2_8_0_android => throw new NotImplementedException();

    public bool IsFirstInstallVersionEqualOrHigher_3_4_0_android => throw new NotImplementedException();

    public bool IsFirstInstallVersionEqualOrHigher_3_5_0_android => throw new NotImplementedException();

    public bool IsFirstInstallVersionEqualOrHigher_3_6_0_android => throw new NotImplementedException();

    /// <summary>Notes the version, once in a player's life.</summary>
    public void Initialize() => throw new NotImplementedException();

    public bool IsFirstInstallVersionEqualOrHigherThan(string targetVersion) => throw new NotImplementedException();
}
