namespace Twinsight.LiveOps;

/// <summary>The saved versions of the events' packs, by file name.</summary>
public sealed class CacheManagerData
{
    private const string Key = "Quorvane.ResourceManagers.CacheManager";

    public Dictionary<string, string> Versions { get; set; } = [];

    public List<PackToUpdate> PackToUpdates { get; set; } = [];

    /// <summary>Opens the cache with the packs of the previous runs.</summary>
    public static CacheManager Open(string folder, IDataProvider data)
    {
        var saved = data.GetValue(Key, new CacheManagerData());
        var index = new CacheIndex([], []);
        foreach (var (name, version) in saved.Versions) index.Packages[name] = new CachedPackage(name, version);
        foreach (var update in saved.PackToUpdates) index.Updates[update.OriginalPackPath] = new CachedPackage(update.OriginalPackPath, update.PackVersion);
        return new CacheManager(folder, index, changed => data.SetValue(Key, Of(changed)));
    }

    private static CacheManagerData Of(CacheIndex index) => new()
    {
        Versions = index.Packages.ToDictionary(static pack => pack.Key, static pack => pack.Value.Version),
        PackToUpdates = [.. index.Updates.Select(static update => new PackToUpdate
        {
            OriginalPackPath = update.Key, UpdatedPackPath = update.Value.WaitingPath, PackVersion = update.Value.Version,
        })],
    };
}

/// <summary>A newer version of a pack that has been downloaded but is not in use yet.</summary>
public sealed class PackToUpdate
{
    public string OriginalPackPath { get; set; } = "";

    public string UpdatedPackPath { get; set; } = "";

    public string PackVersion { get; set; } = "";
}
