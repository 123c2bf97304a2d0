namespace Quorvane.Extensions;

/// <summary>Helpers for maps, and for maps whose values are lists.</summary>
public static class SystemCollectionsGenericIDictionaryExt
{
    /// <summary>Sets an entry, whether or not the key was there.</summary>
    public static void AddSafely<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key, TValue value) =>
        dictionary[key] = value;

    public static void AddSafelyToList<TKey, TValue>(this IDictionary<TKey, List<TValue>> dictionary, TKey key, TValue value) =>
        dictionary.GetOrAddList(key).Add(value);

    /// <summary>The key's list; a new one is stored where there is none.</summary>
    public static List<TValue> GetOrAddList<TKey, TValue>(this IDictionary<TKey, List<TValue>> dictionary, TKey key)
    {
        // Maps that were read from a file may hold a null.
        if (!dictionary.TryGetValue(key, out var list) || list == null) dictionary[key] = list = [];
        return list;
    }

    public static bool RemoveSafelyFromList<TKey, TValue>(this IDictionary<TKey, List<TValue>> dictionary, TKey key, TValue value) =>
        dictionary.TryGetValue(key, out var list) && list != null && list.Remove(value);
}
