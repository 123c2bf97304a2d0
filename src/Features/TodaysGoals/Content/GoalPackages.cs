using System.Globalization;

namespace Twinsight.TodaysGoals;

/// <summary>The saved versions of the goals' packages: the balance, which defines the goals, and the packs of levels by number.</summary>
internal sealed class GoalPackages
{
    /// <summary>The name of the balance package in the cache.</summary>
    public const string Balance = "balance";

    private const string Key = "TodaysGoalsCacheManager.Data";

    public PackVersion BalancePackageVersion { get; set; } = new();

    /// <summary>The downloaded update of the balance package; empty when there is none.</summary>
    public WaitingPack BalancePackageToUpdate { get; set; } = new();

    public Dictionary<int, PackVersion> ContentPackagesVersions { get; set; } = [];

    public Dictionary<int, WaitingPack> ContentPackagesToUpdates { get; set; } = [];

    /// <summary>Returns the name of a level pack in the cache.</summary>
    public static string NameOf(int sequence) => sequence.ToString(CultureInfo.InvariantCulture);

    /// <summary>Returns the number of a level pack by its name in the cache; null for the balance package.</summary>
    public static int? NumberOf(string name) => int.TryParse(name, CultureInfo.InvariantCulture, out int sequence) ? sequence : null;

    /// <summary>Opens the cache with the packages of the last run. Damaged packages count as missing.</summary>
    public static CacheManager Open(string folder, IDataProvider data)
    {
        var saved = data.GetValue(Key, new GoalPackages());
        var index = new CacheIndex([], []);
        AddPack(Balance, saved.BalancePackageVersion);
        AddUpdate(Balance, saved.BalancePackageToUpdate);
        foreach (var (sequence, pack) in saved.ContentPackagesVersions) AddPack(NameOf(sequence), pack);
        foreach (var (sequence, update) in saved.ContentPackagesToUpdates) AddUpdate(NameOf(sequence), update);
        return new CacheManager(folder, index, changed => data.SetValue(Key, Of(changed)), new QvrResourceManager().IsIntact);

        void AddPack(string name, PackVersion pack)
        {
            if (pack.Key.Length > 0) index.Packages[name] = new CachedPackage(pack.Key, pack.Value);
        }

        void AddUpdate(string name, WaitingPack update)
        {
            if (update.NewPackPath.Length > 0) index.Updates[name] = new CachedPackage(update.NewPackPath, update.NewPackVersion);
        }
    }

    private static GoalPackages Of(CacheIndex index)
    {
        return new GoalPackages
        {
            BalancePackageVersion = VersionOf(Balance),
            BalancePackageToUpdate = UpdateOf(Balance),
            ContentPackagesVersions = NumbersOf(index.Packages).ToDictionary(static number => number, number => VersionOf(NameOf(number))),
            ContentPackagesToUpdates = NumbersOf(index.Updates).ToDictionary(static number => number, number => UpdateOf(NameOf(number))),
        };

        static IEnumerable<int> NumbersOf(Dictionary<string, CachedPackage> packages) =>
            packages.Keys.Select(NumberOf).OfType<int>();

        PackVersion VersionOf(string name) =>
            index.Packages.TryGetValue(name, out var pack) ? new PackVersion { Key = pack.Path, Value = pack.Version } : new PackVersion();

        WaitingPack UpdateOf(string name) => !index.Updates.TryGetValue(name, out var update) ? new WaitingPack() : new WaitingPack
        {
            OldPackPath = VersionOf(name).Key, NewPackPath = update.Path, NewPackPathWithVersion = update.WaitingPath, NewPackVersion = update.Version,
        };
    }
}

/// <summary>A package's path on the servers, and its version.</summary>
internal sealed record PackVersion
{
    public string Key { get; init; } = "";

    public string Value { get; init; } = "";
}

/// <summary>The downloaded update of a package, which replaces the old version later. All paths are those on the servers.</summary>
internal sealed record WaitingPack
{
    public string OldPackPath { get; init; } = "";

    public string NewPackPath { get; init; } = "";

    /// <summary>The path of the update until it replaces the old version.</summary>
    public string NewPackPathWithVersion { get; init; } = "";

    public string NewPackVersion { get; init; } = "";
}
