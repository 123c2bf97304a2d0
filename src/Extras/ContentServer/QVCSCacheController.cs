namespace Twinsight.Framework.Net.Qvcs;

/// <summary>Tracks which downloaded packages are completely stored on the disk. Main thread only.</summary>
internal sealed class QVCSCacheController(IDataProvider dataProvider)
{
    private const string _CacheDirectoryName = "qvcs_cache";
    private const string _CachedContentsDataKey = "qvcs.cached_content";

    private readonly string _cachePath = Path.Combine(App.Current.Files.DataFolder, _CacheDirectoryName);
    private readonly HashSet<string> _cachedContents = dataProvider.GetValue<HashSet<string>?>(_CachedContentsDataKey, null) ?? [];

    /// <summary>Returns the full path of a package in the cache; null if the path would lead out of the cache folder.</summary>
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
