namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>Stores downloaded packages and their versions. A newer version can be stored as an update while the old one is still in use.</summary>
/// <remarks>All paths are relative to the cache's folder. They may come from a server, so paths that lead out of the folder are refused.</remarks>
/// <param name="save">Saves the index; called after each change.</param>
/// <param name="isUsable">Checks whether a file is a readable package; by default only whether the file exists.</param>
public sealed class CacheManager(string folder, CacheIndex index, Action<CacheIndex> save, Func<string, bool>? isUsable = null)
{
    /// <summary>Raised with the name of a package that is ready for use.</summary>
    public event Action<string>? Stored;

    /// <summary>Returns the full path of a file in the cache; null if the path leads out of the cache's folder.</summary>
    public string? GetFilePath(string path) => Files.Resolve(folder, path.StartsWith('/') ? path[1..] : path);

    /// <summary>Returns the file of the package in use, even if the file no longer exists; null if the package is unknown.</summary>
    public string? GetFileOf(string name) => index.Packages.TryGetValue(name, out var known) ? GetFilePath(known.Path) : null;

    /// <summary>Returns the package in use; null if there is none or its file is missing.</summary>
    public CachedPackage? Find(string name) => index.Packages.TryGetValue(name, out var known) && IsFileExists(known.Path) ? known : null;

    /// <summary>Returns the stored update of a package; null if there is none or its file is missing.</summary>
    public CachedPackage? FindUpdate(string name) =>
        index.Updates.TryGetValue(name, out var update) && IsFileExists(update.WaitingPath) ? update : null;

    /// <summary>Whether the package's paths are inside the cache's folder.</summary>
    public bool HasValidPaths(CachedPackage package) => GetFilePath(package.Path) != null && GetFilePath(package.WaitingPath) != null;

    /// <summary>Saves a package and puts it into use. Returns false if it can't be written; the old package then stays in use.</summary>
    public bool SaveToCache(string name, CachedPackage package, byte[] content)
    {
        if (!TryWrite(package.Path, content)) return false;
        index.Packages[name] = package;
        save(index);
        Stored?.Invoke(name);
        return true;
    }

    /// <summary>Saves a newer package until <see cref="ApplyUpdates"/> is called, replacing an earlier update. Returns false if it can't be written.</summary>
    public bool AddToUpdate(string name, CachedPackage package, byte[] content)
    {
        if (!TryWrite(package.WaitingPath, content)) return false;
        if (index.Updates.TryGetValue(name, out var older) && older.WaitingPath != package.WaitingPath) Delete(older.WaitingPath);
        index.Updates[name] = package;
        save(index);
        return true;
    }

    /// <summary>Replaces packages with their stored updates. If a file can't be moved, the old package stays in use until the next call.</summary>
    /// <param name="names">The packages that may be updated now; null for all.</param>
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

    /// <summary>Deletes the package in use.</summary>
    public void RemoveFromCache(string name)
    {
        if (!index.Packages.Remove(name, out var package)) return;
        save(index);
        Delete(package.Path);
    }

    /// <summary>Deletes the stored update of a package.</summary>
    public void RemoveUpdate(string name)
    {
        if (!index.Updates.Remove(name, out var update)) return;
        save(index);
        Delete(update.WaitingPath);
    }

    /// <summary>Deletes all packages and updates whose names are not in the list.</summary>
    public void RemoveUnusedCache(IReadOnlySet<string> used)
    {
        foreach (string name in index.Packages.Keys.Where(name => !used.Contains(name)).ToList()) RemoveFromCache(name);
        foreach (string name in index.Updates.Keys.Where(name => !used.Contains(name)).ToList()) RemoveUpdate(name);
    }

    private bool IsFileExists(string path) => GetFilePath(path) is { } file && (isUsable?.Invoke(file) ?? File.Exists(file));

    /// <summary>Returns true if the update was applied or can't be used, false if it should be tried again.</summary>
    private bool ApplyPackUpdate(string name, CachedPackage update)
    {
        if (FindUpdate(name) == null || GetFilePath(update.WaitingPath) is not { } waiting || GetFilePath(update.Path) is not { } place) return true;
        try
        {
            File.Move(waiting, place, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The old version of '{update.Path}' can't be replaced; it is used until the next attempt.", e);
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
            Log.Error($"'{path}' can't be saved; it will be downloaded again later.", e);
            return false;
        }
    }

    private void Delete(string path)
    {
        if (GetFilePath(path) is { } file) Files.TryDelete(file);
    }
}

/// <summary>The list of the packages in a cache, by name.</summary>
/// <param name="Updates">The updates that are not in use yet.</param>
public sealed record CacheIndex(Dictionary<string, CachedPackage> Packages, Dictionary<string, CachedPackage> Updates);

/// <summary>A package in the cache: its path relative to the cache's folder, and its version.</summary>
public sealed record CachedPackage(string Path, string Version)
{
    /// <summary>The path of the file while the package is an update that is not in use yet.</summary>
    public string WaitingPath => $"{Path}_{Version.Replace(':', '_')}";
}
