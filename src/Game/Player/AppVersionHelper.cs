namespace Twinsight.Game;

/// <summary>Stores the version with which the player started, because some features differ for older players.</summary>
public sealed class AppVersionHelper(IDataService dataService, EventsCounter eventsCounter)
{
    private const string Key = "FirstInstallVersion";

    // The version of players who started before it was stored.
    private const string Unknown = "0.0.0";

    public string FirstInstallVersion => dataService.GetString(Key, Unknown);

    public bool IsFirstInstallVersionEqualOrHigher_2_4_0_android => IsFirstInstallVersionEqualOrHigherThan("2.4.0");

    public bool IsFirstInstallVersionEqualOrHigher_2_5_0_android => IsFirstInstallVersionEqualOrHigherThan("2.5.0");

    public bool IsFirstInstallVersionEqualOrHigher_2_7_0_android => IsFirstInstallVersionEqualOrHigherThan("2.7.0");

    public bool IsFirstInstallVersionEqualOrHigher_2_8_0_android => IsFirstInstallVersionEqualOrHigherThan("2.8.0");

    public bool IsFirstInstallVersionEqualOrHigher_3_4_0_android => IsFirstInstallVersionEqualOrHigherThan("3.4.0");

    public bool IsFirstInstallVersionEqualOrHigher_3_5_0_android => IsFirstInstallVersionEqualOrHigherThan("3.5.0");

    public bool IsFirstInstallVersionEqualOrHigher_3_6_0_android => IsFirstInstallVersionEqualOrHigherThan("3.6.0");

    /// <summary>Stores the current version on the first start.</summary>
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
