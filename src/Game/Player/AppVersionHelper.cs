namespace Twinsight.Game;

/// <summary>Remembers with which version the player began, since older players keep some of what they are used to.</summary>
public sealed class AppVersionHelper(IDataService dataService, EventsCounter eventsCounter)
{
    private const string Key = "FirstInstallVersion";

    // Players from before the version was noted.
    private const string Unknown = "0.0.0";

    public string FirstInstallVersion => dataService.GetString(Key, Unknown);

    public bool IsFirstInstallVersionEqualOrHigher_2_4_0_android => IsFirstInstallVersionEqualOrHigherThan("2.4.0");

    public bool IsFirstInstallVersionEqualOrHigher_2_5_0_android => IsFirstInstallVersionEqualOrHigherThan("2.5.0");

    public bool IsFirstInstallVersionEqualOrHigher_2_7_0_android => IsFirstInstallVersionEqualOrHigherThan("2.7.0");

    public bool IsFirstInstallVersionEqualOrHigher_2_8_0_android => IsFirstInstallVersionEqualOrHigherThan("2.8.0");

    public bool IsFirstInstallVersionEqualOrHigher_3_4_0_android => IsFirstInstallVersionEqualOrHigherThan("3.4.0");

    public bool IsFirstInstallVersionEqualOrHigher_3_5_0_android => IsFirstInstallVersionEqualOrHigherThan("3.5.0");

    public bool IsFirstInstallVersionEqualOrHigher_3_6_0_android => IsFirstInstallVersionEqualOrHigherThan("3.6.0");

    /// <summary>Notes the version, once in a player's life.</summary>
    public void Initialize()
    {
        if (dataService.HasKey(Key)) return;
        dataService.SetString(Key, eventsCounter.GetSingle(Counters.SessionCount) > 1 ? Unknown : ApplicationUtils.Version);
    }

    public bool IsFirstInstallVersionEqualOrHigherThan(string targetVersion)
    {
        Initialize();
        return ApplicationUtils.CompareVersions(FirstInstallVersion, targetVersion) <= 0;
    }
}
