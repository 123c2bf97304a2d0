namespace Twinsight;

/// <summary>Reads maps.</summary>
public static class DictionaryExt
{
    public static TValue? GetValueOrDefault<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key) =>
        dictionary.TryGetValue(key, out var value) ? value : default;
}
