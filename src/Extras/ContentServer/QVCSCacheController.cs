namespace Twinsight.Framework.Net.Qvcs;

/// <summary>Knows which downloaded packages lie on the disk whole. Used on the main thread only.</summary>
internal sealed class QVCSCacheController(IDataProvider dataProvider)
{
    private const string _CacheDirectoryName = "qvcs_cache";
    private const string _CachedContentsDataKey = "qvcs.cached_content";

    private readonly string _cachePath = Path.Combine(App.Current.Files.DataFolder, _CacheDirectoryName);
    private readonly HashSet<string> _cachedContents = dataProvider.GetValue<HashSet<string>?>(_CachedContentsDataKey, null) ?? [];

    /// <summary>Where a package is kept; null for a path that leads out of the cache.</summary>
    public string? GetContentAbsolutePath(string path) => Files.Resolve(_cachePath, path.TrimStart('/'));

    public bool ContentCached(string path) => _cachedContents.Contains(path) && File.Exists(GetContentAbsolutePath(path));

    public void MarkContentCached(string path)
    {
        if (File.Exists(GetContentAbsolutePath(path)) && _cachedContents.Add(path)) Save();
    }

    public void InvalidateCachedFile(string path)
    {
        if (GetContentAbsolutePath(path) is { } file) Files.TryDelete(file);
        if (_cachedContents.Remove(path)) Save();
    }

    private void Save() => dataProvider.SetValue(_CachedContentsDataKey, _cachedContents);
}
