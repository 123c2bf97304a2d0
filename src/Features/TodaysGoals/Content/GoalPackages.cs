using System.Globalization;

namespace Twinsight.TodaysGoals;

/// <summary>What is saved about the packages of the goals: the balance, and packs of levels by their numbers.</summary>
internal sealed class GoalPackages
{
    /// <summary>The balance's name in the cache.</summary>
    public const string Balance = "balance";

    private const string Key = "TodaysGoalsCacheManager.Data";

    public PackVersion? BalancePackageVersion { get; set; }

    /// <summary>Empty when none waits.</summary>
    public WaitingPack? BalancePackageToUpdate { get; set; }

    public Dictionary<int, PackVersion?>? ContentPackagesVersions { get; set; }

    public Dictionary<int, WaitingPack?>? ContentPackagesToUpdates { get; set; }

    /// <summary>A pack's name in the cache.</summary>
    public static string NameOf(int sequence) => sequence.ToString(CultureInfo.InvariantCulture);

    /// <summary>The other way round; null for the balance.</summary>
    public static int? NumberOf(string name) => int.TryParse(name, CultureInfo.InvariantCulture, out int sequence) ? sequence : null;

    /// <summary>The cache with the packages of the last run. What is damaged counts as lost.</summary>
    public static CacheManager Open(string folder, IDataProvider data)
    {
        var saved = data.GetValue(Key, new GoalPackages());
        var index = new CacheIndex([], []);
        Add(Balance, saved.BalancePackageVersion, saved.BalancePackageToUpdate);
        foreach (var (sequence, pack) in saved.ContentPackagesVersions ?? []) Add(NameOf(sequence), pack, null);
        foreach (var (sequence, update) in saved.ContentPackagesToUpdates ?? []) Add(NameOf(sequence), null, update);
        return new CacheManager(folder, index, changed => data.SetValue(Key, Of(changed)), new QvrResourceManager().IsWhole);

        void Add(string name, PackVersion? pack, WaitingPack? update)
        {
            if (pack is { Key.Length: > 0 }) index.Packages[name] = new CachedPackage(pack.Key, pack.Value ?? "");
            if (update is { NewPackPath.Length: > 0 }) index.Updates[name] = new CachedPackage(update.NewPackPath, update.NewPackVersion ?? "");
        }
    }

    private static GoalPackages Of(CacheIndex index)
    {
        return new GoalPackages
        {
            BalancePackageVersion = VersionOf(Balance) ?? new PackVersion("", ""),
            BalancePackageToUpdate = UpdateOf(Balance) ?? new WaitingPack(),
            ContentPackagesVersions = NumbersOf(index.Packages).ToDictionary(static number => number, number => VersionOf(NameOf(number))),
            ContentPackagesToUpdates = NumbersOf(index.Updates).ToDictionary(static number => number, number => UpdateOf(NameOf(number))),
        };

        static IEnumerable<int> NumbersOf(Dictionary<string, CachedPackage> packages) =>
            packages.Keys.Select(NumberOf).OfType<int>();

        PackVersion? VersionOf(string name) => index.Packages.TryGetValue(name, out var pack) ? new PackVersion(pack.Path, pack.Version) : null;

        WaitingPack? UpdateOf(string name) => !index.Updates.TryGetValue(name, out var update) ? null : new WaitingPack
        {
            OldPackPath = VersionOf(name)?.Key, NewPackPath = update.Path, NewPackPathWithVersion = update.WaitingPath, NewPackVersion = update.Version,
        };
    }
}

/// <summary>A package's path on the servers, and its version.</summary>
internal sealed record PackVersion(string? Key, string? Value);

/// <summary>A package that waits to take the place of an older one. All paths are those on the servers.</summary>
internal sealed record WaitingPack
{
    public string? OldPackPath { get; init; } = "";

    public string? NewPackPath { get; init; } = "";

    /// <summary>Where it waits.</summary>
    public string? NewPackPathWithVersion { get; init; } = "";

    public string? NewPackVersion { get; init; } = "";
}
