namespace Twinsight.Framework.Platform;

/// <summary>The versions that the last run had, as they are saved.</summary>
public sealed class InternalAppInfo
{
    public List<AppInfoEntry> _entries = [];

    /// <summary>Stores a value, hands out the one that was there, and says whether they differ.</summary>
    internal bool Update(int key, string value, out string? old)
    {
        var entry = _entries.Find(e => e.Key == key);
        if (entry == null) _entries.Add(entry = new AppInfoEntry { Key = key });
        old = entry.Value;
        entry.Value = value;
        return old != value;
    }
}
