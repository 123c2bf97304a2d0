namespace Twinsight.LiveOps.Tests;

public sealed class CacheTests : IDisposable
{
    private const string Pack = "LevelsPack/7.qvr", First = "2021-05-01T10:00:00Z", Second = "2021-05-02T10:00:00Z";

    private readonly Headless _game = new();
    private readonly IDataProvider _data = new DevicePrefsDataProvider(new RuntimeJsonProvider());
    private readonly string _folder;
    private readonly CacheManager _cache;

    public CacheTests()
    {
        _folder = Path.Combine(_game.App.Files.DataFolder, "Packs");
        _cache = CacheManagerData.Open(_folder, _data);
        _cache.SaveToCache(Pack, new CachedPackage(Pack, "old"), [0]);
    }

    public void Dispose() => _game.Dispose();

    private IEnumerable<string> AllFiles =>
        Directory.GetFiles(_folder, "*", SearchOption.AllDirectories).Select(file => Path.GetFileName(file)).Order(StringComparer.Ordinal);

    [Fact]
    public void Of_two_updates_for_a_package_the_later_one_is_used()
    {
        Assert.True(_cache.AddToUpdate(Pack, new CachedPackage(Pack, First), [1]) && _cache.AddToUpdate(Pack, new CachedPackage(Pack, Second), [2]));
        Assert.Equal(["7.qvr", "7.qvr_2021-05-02T10_00_00Z"], AllFiles);
        _cache.ApplyUpdates(["LevelsPack/8.qvr"]);
        Assert.Equal("old", _cache.Find(Pack)?.Version);

        // Waiting updates are still known after a restart.
        var next = CacheManagerData.Open(_folder, _data);
        next.ApplyUpdates();
        Assert.Equal((Second, 2), (next.Find(Pack)?.Version, File.ReadAllBytes(next.GetFileOf(Pack)!)[0]));
        Assert.Equal(["7.qvr"], AllFiles);
    }

    /// <summary>Existing players have saved the index in this format.</summary>
    [Fact]
    public void The_index_of_the_package_cache_keeps_its_saved_format()
    {
        _cache.AddToUpdate(Pack, new CachedPackage(Pack, First), [1]);
        Assert.Equal($$"""
            {"Versions":{"{{Pack}}":"old"},"PackToUpdates":[{"OriginalPackPath":"{{Pack}}","UpdatedPackPath":"{{Pack}}_2021-05-01T10_00_00Z","PackVersion":"{{First}}"}]}
            """, _game.App.Preferences.GetText("Quorvane.ResourceManagers.CacheManager"));
    }

    [Fact]
    public void Removing_unused_packages_also_removes_their_waiting_updates()
    {
        _cache.AddToUpdate(Pack, new CachedPackage(Pack, First), [1]);
        _cache.SaveToCache("Banner/3", new CachedPackage("Banner/3", First), [3]);
        _cache.RemoveUnusedCache(new HashSet<string> { "Banner/3" });
        Assert.Equal(["3"], AllFiles);
        File.Delete(_cache.GetFileOf("Banner/3")!);
        Assert.Equal((null, null), (_cache.Find("Banner/3"), _cache.Find(Pack)?.Version));
    }
}
