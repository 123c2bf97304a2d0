namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>Keeps downloaded packages with their versions. A newer one can wait beside the one that it is to replace, which stays in use until then.</summary>
/// <remarks>Paths are those below its folder, and may come from a server: nothing is written where one leads out of it.</remarks>
/// <param name="save">Keeps the index after each change.</param>
/// <param name="isUsable">Whether a file is a package that can be read; whether it exists, unless given.</param>
public sealed class CacheManager(string folder, CacheIndex index, Action<CacheIndex> save, Func<string, bool>? isUsable = null)
{
    /// <summary>Raised with the name of a package that has come to its place.</summary>
    public event Action<string>? Stored;

    /// <summary>The file at a path; null for a path that leads elsewhere.</summary>
    public string? GetFilePath(string path) => Files.Resolve(folder, path.StartsWith('/') ? path[1..] : path);

    /// <summary>The file of the package in use, whether it is still there or not; null when there was none.</summary>
    public string? GetFileOf(string name) => index.Packages.TryGetValue(name, out var known) ? GetFilePath(known.Path) : null;

    /// <summary>The package in use; null when there is none, or its file is lost.</summary>
    public CachedPackage? Find(string name) => index.Packages.TryGetValue(name, out var known) && IsFileExists(known.Path) ? known : null;

    /// <summary>The newer one that waits; null when there is none, or its file is lost.</summary>
    public CachedPackage? FindUpdate(string name) =>
        index.Updates.TryGetValue(name, out var update) && IsFileExists(update.WaitingPath) ? update : null;

    /// <summary>Whether a package has a place below the folder, and one to wait.</summary>
    public bool CanKeep(CachedPackage package) => GetFilePath(package.Path) != null && GetFilePath(package.WaitingPath) != null;

    /// <summary>Puts a package into its place. False when it can't be written; what was there before stays.</summary>
    public bool SaveToCache(string name, CachedPackage package, byte[] content)
    {
        if (!TryWrite(package.Path, content)) return false;
        index.Packages[name] = package;
        save(index);
        Stored?.Invoke(name);
        return true;
    }

    /// <summary>Keeps a newer package until <see cref="ApplyUpdates"/>; one that waits already is dropped. False when it can't be written.</summary>
    public bool AddToUpdate(string name, CachedPackage package, byte[] content)
    {
        if (!TryWrite(package.WaitingPath, content)) return false;
        if (index.Updates.TryGetValue(name, out var older) && older.WaitingPath != package.WaitingPath) Delete(older.WaitingPath);
        index.Updates[name] = package;
        save(index);
        return true;
    }

    /// <summary>Puts the newer packages into their places; one that can't be moved goes on waiting, and its old one stays in use.</summary>
    /// <param name="names">Those that may change now; null for all.</param>
    public void ApplyUpdates(IReadOnlyCollection<string>? names = null)
    {
        bool isChanged = false;
        foreach (var (name, update) in index.Updates.ToArray())
        {
            if (names?.Contains(name) == false || !ApplyPackUpdate(name, update)) continue;
            index.Updates.Remove(name);
            isChanged = true;
        }
        if (isChanged) save(index);
    }

    /// <summary>Deletes a package that is in use.</summary>
    public void RemoveFromCache(string name)
    {
        if (!index.Packages.Remove(name, out var package)) return;
        save(index);
        Delete(package.Path);
    }

    /// <summary>Deletes a newer package that waits.</summary>
    public void RemoveUpdate(string name)
    {
        if (!index.Updates.Remove(name, out var update)) return;
        save(index);
        Delete(update.WaitingPath);
    }

    /// <summary>Deletes every package, waiting or in use, that is not in the list.</summary>
    public void RemoveUnusedCache(IReadOnlySet<string> used)
    {
        foreach (string name in index.Packages.Keys.Where(name => !used.Contains(name)).ToList()) RemoveFromCache(name);
        foreach (string name in index.Updates.Keys.Where(name => !used.Contains(name)).ToList()) RemoveUpdate(name);
    }

    private bool IsFileExists(string path) => GetFilePath(path) is { } file && (isUsable?.Invoke(file) ?? File.Exists(file));

    /// <summary>Whether nothing is left to do.</summary>
    private bool ApplyPackUpdate(string name, CachedPackage update)
    {
        if (FindUpdate(name) == null || GetFilePath(update.WaitingPath) is not { } waiting || GetFilePath(update.Path) is not { } place) return true;
        try
        {
            File.Move(waiting, place, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The newer '{update.Path}' can't take its place; the old one stays in use until the next try.", e);
            return false;
        }
        if (GetFileOf(name) is { } old && old != place) Files.TryDelete(old);
        index.Packages[name] = update;
        Stored?.Invoke(name);
        return true;
    }

    private bool TryWrite(string path, byte[] content)
    {
        if (GetFilePath(path) is not { } file) return false;
        try
        {
            Files.Replace(file, content);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"'{path}' can't be kept; it is fetched again later.", e);
            return false;
        }
    }

    private void Delete(string path)
    {
        if (GetFilePath(path) is { } file) Files.TryDelete(file);
    }
}

/// <summary>Which packages a cache has, by the names that its owner gives them.</summary>
/// <param name="Updates">Those that wait to take the place of an older one.</param>
public sealed record CacheIndex(Dictionary<string, CachedPackage> Packages, Dictionary<string, CachedPackage> Updates);

/// <summary>A package's place below the cache's folder, and its version.</summary>
public sealed record CachedPackage(string Path, string Version)
{
    /// <summary>Where it lies as long as it waits.</summary>
    public string WaitingPath => $"{Path}_{Version.Replace(':', '_')}";
}
