using System.Globalization;
using System.Text;

namespace Twinsight.Framework.Net.Qgas;

/// <summary>Caches downloaded assets as files. Each has a small metadata file beside it with its version and lifetime.</summary>
/// <remarks>Large files are read and written on background threads, and all callbacks run on the main thread. Errors are logged, never thrown.</remarks>
public sealed class CacheController
{
    private const string _CachedFolderPath = "/qgas_cache/";
    private const string _QuorvaneMetaFormat = ".qvm";
    private const string _CoordCacheFileName = "coord";
    private const string TimeFormat = "MM/dd/yyyy HH:mm:ss";

    private readonly string _folder = App.Current.Files.DataFolder + _CachedFolderPath;
    private readonly IJsonProvider _jsonProvider;

    // The main thread takes this lock too, so never access files while holding it.
    private readonly Lock _cachingResourcesHashSetLock = new();
    private readonly HashSet<string> _cachingResources = [];

    // Prevents two changes to the same metadata file from overwriting each other.
    private readonly Lock _metaFilesLock = new();

    public CacheController(IJsonProvider jsonProvider)
    {
        _jsonProvider = jsonProvider;
        var utcNow = App.Current.Clock.UtcNow;
        App.Current.Workers.Run(() => ClearUnusedFiles(utcNow));
    }

    /// <summary>Saves the addresses of the file servers for the next start.</summary>
    public void CacheCoord(string coordContent) =>
        App.Current.Workers.Run(() => DoSafely(() => Files.Replace(_folder + _CoordCacheFileName, Encoding.UTF8.GetBytes(coordContent))));

    public bool GetCoordsContent(out string content)
    {
        string read = "";
        DoSafely(() =>
        {
            if (File.Exists(_folder + _CoordCacheFileName)) read = File.ReadAllText(_folder + _CoordCacheFileName);
        });
        content = read;
        return content.Length > 0;
    }

    public void ClearCoordsContent() => DoSafely(() =>
    {
        if (File.Exists(_folder + _CoordCacheFileName)) File.Delete(_folder + _CoordCacheFileName);
    });

    /// <summary>Saves an asset. If the program crashes meanwhile, the old asset remains, or the new one is requested again.</summary>
    public void CacheResource(string resourceId, byte[] resourceContent, CachedResourceMeta meta)
    {
        if (!ValidateResourceId(resourceId, out string path)) return;
        lock (_cachingResourcesHashSetLock)
            if (!_cachingResources.Add(resourceId)) return;
        App.Current.Workers.Run(() =>
        {
            DoSafely(() =>
            {
                // Write the new tag last. Otherwise, after a crash, the server would confirm an old or incomplete file as current.
                Files.Replace(path, resourceContent);
                lock (_metaFilesLock) SaveResourceMeta(meta, path);
            });
            lock (_cachingResourcesHashSetLock) _cachingResources.Remove(resourceId);
        });
    }

    public bool IsCachingResource(string resourceId)
    {
        lock (_cachingResourcesHashSetLock) return _cachingResources.Contains(resourceId);
    }

    public bool IsResourceCached(string resourceId) => ProvideResourcePath(resourceId, out _);

    public bool ProvideResourcePath(string resourceId, out string path) => ValidateResourceId(resourceId, out path) && File.Exists(path);

    /// <summary>Reads an asset and calls exactly one of the two callbacks; <paramref name="onFailed"/> at once if the file doesn't exist.</summary>
    /// <param name="timeOutSeconds">The time limit for reading, in seconds; 0 for no limit.</param>
    public void ProvideResourceAsBytesArray(string resourceId, int timeOutSeconds, Action<byte[]> onSuccess, Action onFailed)
    {
        if (!ProvideResourcePath(resourceId, out string path))
        {
            onFailed();
            return;
        }

        bool callbackCalled = false;
        if (timeOutSeconds > 0) App.Current.Routines.Run(FailLater());
        App.Current.Workers.Run(() =>
        {
            byte[]? bytes = null;
            DoSafely(() => bytes = File.ReadAllBytes(path));
            LumenMainThreadDispatcher.EnqueueStatic(() => Finish(bytes));
        });

        IEnumerator<Wait> FailLater()
        {
            yield return Wait.RealSeconds(timeOutSeconds);
            if (!callbackCalled) Finish(null);
        }

        void Finish(byte[]? bytes)
        {
            if (bytes != null) UpdateLastAccessTime(resourceId);
            if (callbackCalled) return;
            callbackCalled = true;
            if (bytes != null) onSuccess(bytes);
            else onFailed();
        }
    }

    public void ClearCachedResource(string resourceId)
    {
        if (ValidateResourceId(resourceId, out string path)) DoSafely(() => Delete(path));
    }

    /// <summary>Returns the metadata of an asset; null if the asset is not cached or its metadata can't be read.</summary>
    public CachedResourceMeta? GetCachedResourceMeta(string resourceId)
    {
        if (!ValidateResourceId(resourceId, out string path) || !File.Exists(path + _QuorvaneMetaFormat)) return null;
        CachedResourceMeta? meta = null;
        bool isBroken = !File.Exists(path);
        if (!isBroken)
        {
            DoSafely(() =>
            {
                string text = File.ReadAllText(path + _QuorvaneMetaFormat);
                if (text.Length == 0) return;
                isBroken = true;
                meta = _jsonProvider.FromJson<CachedResourceMeta>(text);
                isBroken = false;
            });
        }

        if (isBroken) DoSafely(() => File.Delete(path + _QuorvaneMetaFormat));
        return meta;
    }

    public void UpdateResourceExpirationSeconds(string resourceId, int expirationSeconds) =>
        ChangeMeta(resourceId, meta => meta.ExpirationSeconds = expirationSeconds);

    /// <summary>Returns the current time in the format of the metadata files.</summary>
    public static string AccessTimeNow() => App.Current.Clock.UtcNow.ToString(TimeFormat, CultureInfo.InvariantCulture);

    /// <summary>Saves the current time as the asset's last use, which restarts its lifetime.</summary>
    public void UpdateLastAccessTime(string resourceId)
    {
        string now = AccessTimeNow();
        ChangeMeta(resourceId, meta => meta.LastAccessTimeUtc = now, new CachedResourceMeta());
    }

    /// <summary>Changes an asset's metadata file on a background thread, because writing can take longer than a frame.</summary>
    /// <param name="first">The metadata to start from if the asset has none yet; null to change nothing in that case.</param>
    private void ChangeMeta(string resourceId, Action<CachedResourceMeta> change, CachedResourceMeta? first = null) =>
        App.Current.Workers.Run(() => DoSafely(() =>
        {
            lock (_metaFilesLock)
            {
                if (!ProvideResourcePath(resourceId, out string path) || (GetCachedResourceMeta(resourceId) ?? first) is not { } meta) return;
                change(meta);
                SaveResourceMeta(meta, path);
            }
        }));

    private void SaveResourceMeta(CachedResourceMeta meta, string resourcePath) =>
        Files.Replace(resourcePath + _QuorvaneMetaFormat, Encoding.UTF8.GetBytes(_jsonProvider.ToJson(meta)));

    /// <summary>Deletes assets that have not been used for longer than the lifetime set by the server.</summary>
    private void ClearUnusedFiles(DateTime utcNow)
    {
        if (!Directory.Exists(_folder)) return;
        foreach (string file in Directory.GetFiles(_folder))
        {
            if (file.EndsWith(_CoordCacheFileName, StringComparison.Ordinal) || file.EndsWith(_QuorvaneMetaFormat, StringComparison.Ordinal)) continue;
            DoSafely(() => DeleteResourceIfExpired(file, utcNow));
        }
    }

    private void DeleteResourceIfExpired(string file, DateTime utcNow)
    {
        if (GetCachedResourceMeta(Path.GetFileName(file)) is not { ExpirationSeconds: > 0 } meta) return;
        if (!DateTime.TryParse(meta.LastAccessTimeUtc, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal,
            out var lastAccess)) return;
        if ((utcNow - lastAccess).TotalSeconds >= meta.ExpirationSeconds) Delete(file);
    }

    private static void Delete(string resourcePath)
    {
        if (!File.Exists(resourcePath)) return;
        File.Delete(resourcePath + _QuorvaneMetaFormat);
        File.Delete(resourcePath);
    }

    /// <summary>Whether the id is valid as a file name in the cache. Logs an error if not.</summary>
    public bool ValidateResourceId(string resourceId) => ValidateResourceId(resourceId, out _);

    /// <summary>Whether the id is valid as a file name; also returns the path. Ids come from servers and must not lead out of the cache's folder.</summary>
    private bool ValidateResourceId(string resourceId, out string path)
    {
        path = "";
        string? fault = null;
        if (string.IsNullOrEmpty(resourceId)) fault = "Validate resource id failed - resourceId is null or empty";
        else if (resourceId.EndsWith(_QuorvaneMetaFormat, StringComparison.Ordinal)) fault = "Resource can't have format .qvm";
        else if (resourceId == _CoordCacheFileName) fault = "Resource id cant be equal to coords filename: coord";
        else if (Files.Resolve(_folder, resourceId) is { } full) path = full;
        else fault = $"The resource id '{resourceId}' leads to a path outside the cache folder; it is not used";

        if (fault != null) Log.Error(fault);
        return fault == null;
    }

    private static void DoSafely(Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            Log.Error("The asset cache can't read or write one of its files; it continues without this file.", e);
        }
    }
}

/// <summary>The metadata of a cached asset, stored as a JSON file beside it.</summary>
public sealed class CachedResourceMeta
{
    /// <summary>The server's ETag for this version of the asset.</summary>
    public string? ETag { get; set; }

    /// <summary>How many seconds the asset is kept after its last use; 0 for no limit.</summary>
    public int ExpirationSeconds { get; set; }

    /// <summary>The time of the last download or use in UTC, as MM/dd/yyyy HH:mm:ss.</summary>
    public string? LastAccessTimeUtc { get; set; }
}
