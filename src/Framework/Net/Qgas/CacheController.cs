using System.Globalization;
using System.Text;

namespace Twinsight.Framework.Net.Qgas;

/// <summary>Keeps downloaded assets as files, each with a small file beside it that says how old it may get.</summary>
/// <remarks>Large files are read and written beside the main thread; all answers come on it. Failures are logged, never thrown.</remarks>
public sealed class CacheController
{
    private const string _CachedFolderPath = "/qgas_cache/";
    private const string _QuorvaneMetaFormat = ".qvm";
    private const string _CoordCacheFileName = "coord";
    private const string TimeFormat = "MM/dd/yyyy HH:mm:ss";

    private readonly string _folder = App.Current.Files.DataFolder + _CachedFolderPath;
    private readonly IJsonProvider _jsonProvider;

    // The main thread waits for this one, so no file is touched under it.
    private readonly Lock _cachingResourcesHashSetLock = new();
    private readonly HashSet<string> _cachingResources = [];

    // Keeps one change to a meta file from undoing another.
    private readonly Lock _metaFilesLock = new();

    public CacheController(IJsonProvider jsonProvider)
    {
        _jsonProvider = jsonProvider;
        var utcNow = App.Current.Clock.UtcNow;
        App.Current.Workers.Run(() => ClearUnusedFiles(utcNow));
    }

    /// <summary>Remembers where the servers are.</summary>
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

    /// <summary>Stores an asset. A crash on the way leaves the old asset, or the new one that the server is asked about again.</summary>
    public void CacheResource(string resourceId, byte[] resourceContent, CachedResourceMeta meta)
    {
        if (!ValidateResourceId(resourceId, out string path)) return;
        lock (_cachingResourcesHashSetLock)
            if (!_cachingResources.Add(resourceId)) return;
        App.Current.Workers.Run(() =>
        {
            DoSafely(() =>
            {
                // The tag comes last: under a new tag the server would confirm an old or half file as current.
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

    /// <summary>Reads an asset; exactly one of the two callbacks comes, <paramref name="onFailed"/> at once when there is no such file.</summary>
    /// <param name="timeOutSeconds">How long the disk may take; 0 for any time.</param>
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

    /// <summary>What is known about an asset; null when it is not cached or nothing readable lies beside it.</summary>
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

    /// <summary>The present time as it is kept beside an asset.</summary>
    public static string AccessTimeNow() => App.Current.Clock.UtcNow.ToString(TimeFormat, CultureInfo.InvariantCulture);

    /// <summary>Notes that an asset was used just now, from when on its lifetime counts anew.</summary>
    public void UpdateLastAccessTime(string resourceId)
    {
        string now = AccessTimeNow();
        ChangeMeta(resourceId, meta => meta.LastAccessTimeUtc = now, new CachedResourceMeta());
    }

    /// <summary>Changes what is known about a cached asset, beside the main thread: a write takes longer than a frame may.</summary>
    /// <param name="first">What is changed and kept when nothing is known yet.</param>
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

    /// <summary>Deletes the assets that nobody has used for longer than the server lets them live.</summary>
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

    /// <summary>Whether the id may name a file of the cache; a refused one is logged.</summary>
    public bool ValidateResourceId(string resourceId) => ValidateResourceId(resourceId, out _);

    /// <summary>Whether the id may name a file of the cache, and which. Ids come from servers and must not lead out of it.</summary>
    private bool ValidateResourceId(string resourceId, out string path)
    {
        path = "";
        string? fault = null;
        if (string.IsNullOrEmpty(resourceId)) fault = "Validate resource id failed - resourceId is null or empty";
        else if (resourceId.EndsWith(_QuorvaneMetaFormat, StringComparison.Ordinal)) fault = "Resource can't have format .qvm";
        else if (resourceId == _CoordCacheFileName) fault = "Resource id cant be equal to coords filename: coord";
        else if (Files.Resolve(_folder, resourceId) is { } full) path = full;
        else fault = $"The resource id '{resourceId}' leads out of the cache folder; it is refused";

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
            Log.Error("The asset cache can't read or write one of its files; it goes on without it.", e);
        }
    }
}

/// <summary>What is known about a cached asset; a JSON file beside it.</summary>
public sealed class CachedResourceMeta
{
    /// <summary>The server's tag for this version of the asset.</summary>
    public string? ETag { get; set; }

    /// <summary>How long the asset is kept after its last use; 0 for ever.</summary>
    public int ExpirationSeconds { get; set; }

    /// <summary>When it was last downloaded or read, as MM/dd/yyyy HH:mm:ss.</summary>
    public string? LastAccessTimeUtc { get; set; }
}
