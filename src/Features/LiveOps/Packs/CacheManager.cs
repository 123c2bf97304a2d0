namespace Twinsight.LiveOps;

/// <summary>Keeps downloaded files with their versions. A newer one can wait beside the file that it is to replace, which stays in use until then.</summary>
/// <remarks>All names are those of files below its folder.</remarks>
public sealed class CacheManager
{
    private const string Key = "Quorvane.ResourceManagers.CacheManager";

    private readonly string _folder;
    private readonly IDataProvider _data;
    private readonly CacheManagerData _index;

    public CacheManager(string folder, IDataProvider data)
    {
        (_folder, _data) = (folder, data);
        _index = data.GetValue(Key, new CacheManagerData());
    }

    public string GetFilePath(string name) => Path.Combine(_folder, name);

    /// <summary>Null when the file or its version is not there.</summary>
    public string? GetVersion(string name) => _index.Versions.TryGetValue(name, out var version) && File.Exists(GetFilePath(name)) ? version : null;

    /// <summary>False when the file can't be written; what was there before stays.</summary>
    public bool SaveToCache(string name, byte[] bytes, string version)
    {
        if (!Write(name, bytes)) return false;
        _index.Versions[name] = version;
        Save();
        return true;
    }

    /// <summary>Keeps a newer file until <see cref="ApplyUpdates"/>; one that waits already is dropped. False when it can't be written.</summary>
    public bool AddToUpdate(string name, byte[] bytes, string version)
    {
        string copy = $"{name}_{version.Replace(':', '_')}";
        if (!Write(copy, bytes)) return false;
        foreach (var older in _index.PackToUpdates)
            if (older.OriginalPackPath == name && older.UpdatedPackPath != copy) Delete(older.UpdatedPackPath);
        _index.PackToUpdates.RemoveAll(older => older.OriginalPackPath == name);
        _index.PackToUpdates.Add(new PackToUpdate { OriginalPackPath = name, UpdatedPackPath = copy, PackVersion = version });
        Save();
        return true;
    }

    /// <summary>Puts the newer files in their places; one that can't be moved goes on waiting.</summary>
    /// <param name="names">The files that may change now; null for all.</param>
    public void ApplyUpdates(IReadOnlyCollection<string>? names = null)
    {
        int count = _index.PackToUpdates.RemoveAll(update => names?.Contains(update.OriginalPackPath) != false && ApplyPackUpdate(update));
        if (count > 0) Save();
    }

    /// <summary>Deletes a file that is in use.</summary>
    public void RemoveFromCache(string name)
    {
        if (_index.Versions.Remove(name)) Save();
        Delete(name);
    }

    /// <summary>Deletes every file, waiting or in use, that is not in the list.</summary>
    public void RemoveUnusedCache(IReadOnlySet<string> used)
    {
        foreach (string name in _index.Versions.Keys.Where(name => !used.Contains(name)).ToList())
        {
            _index.Versions.Remove(name);
            Delete(name);
        }
        foreach (var update in _index.PackToUpdates)
            if (!used.Contains(update.OriginalPackPath)) Delete(update.UpdatedPackPath);
        _index.PackToUpdates.RemoveAll(update => !used.Contains(update.OriginalPackPath));
        Save();
    }

    private bool ApplyPackUpdate(PackToUpdate update)
    {
        string copy = GetFilePath(update.UpdatedPackPath);
        if (!File.Exists(copy)) return false;
        try
        {
            File.Move(copy, GetFilePath(update.OriginalPackPath), overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The newer '{update.OriginalPackPath}' can't take its place; the old one stays in use.", e);
            return false;
        }
        _index.Versions[update.OriginalPackPath] = update.PackVersion;
        return true;
    }

    private bool Write(string name, byte[] bytes)
    {
        try
        {
            Files.Replace(GetFilePath(name), bytes);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"'{name}' can't be stored.", e);
            return false;
        }
    }

    private void Delete(string name) => Files.TryDelete(GetFilePath(name));

    private void Save() => _data.SetValue(Key, _index);
}

/// <summary>What is saved about the downloaded files.</summary>
public sealed class CacheManagerData
{
    public Dictionary<string, string> Versions { get; set; } = [];

    public List<PackToUpdate> PackToUpdates { get; set; } = [];
}

/// <summary>A newer file that waits.</summary>
public sealed class PackToUpdate
{
    public string OriginalPackPath { get; set; } = "";

    public string UpdatedPackPath { get; set; } = "";

    public string PackVersion { get; set; } = "";
}
