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
        _cache = new CacheManager(_folder, _data);
        _cache.SaveToCache(Pack, [0], "old");
    }

    public void Dispose() => _game.Dispose();

    private IEnumerable<string> AllFiles =>
        Directory.GetFiles(_folder, "*", SearchOption.AllDirectories).Select(file => Path.GetFileName(file)).Order(StringComparer.Ordinal);

    [Fact]
    public void Of_two_newer_copies_the_last_one_counts()
    {
        Assert.True(_cache.AddToUpdate(Pack, [1], First) && _cache.AddToUpdate(Pack, [2], Second));
        Assert.Equal(["7.qvr", "7.qvr_2021-05-02T10_00_00Z"], AllFiles);
        _cache.ApplyUpdates(["LevelsPack/8.qvr"]);
        Assert.Equal("old", _cache.GetVersion(Pack));

        // What waits is still known after a restart.
        var next = new CacheManager(_folder, _data);
        next.ApplyUpdates();
        Assert.Equal((Second, 2), (next.GetVersion(Pack), File.ReadAllBytes(next.GetFilePath(Pack))[0]));
        Assert.Equal(["7.qvr"], AllFiles);
    }

    [Fact]
    public void What_nobody_uses_goes_with_all_that_waits_for_it()
    {
        _cache.AddToUpdate(Pack, [1], First);
        _cache.SaveToCache("Banner/3", [3], First);
        _cache.RemoveUnusedCache(new HashSet<string> { "Banner/3" });
        Assert.Equal(["3"], AllFiles);
        File.Delete(_cache.GetFilePath("Banner/3"));
        Assert.Equal((null, null), (_cache.GetVersion("Banner/3"), _cache.GetVersion(Pack)));
    }
}
