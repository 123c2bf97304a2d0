namespace Twinsight;

/// <summary>Shuffles lists.</summary>
public static class ListExt
{
    /// <summary>Shuffles the list in place. A list of two elements keeps its order.</summary>
    public static void ShuffleMe<T>(this IList<T> list)
    {
        for (int i = list.Count - 1; i > 1; i--)
        {
            int other = App.Current.Random.Next(i + 1);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }
}

/// <summary>Extensions for dictionaries.</summary>
public static class DictionaryExt
{
    public static TValue? GetValueOrDefault<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key) =>
        dictionary.TryGetValue(key, out var value) ? value : default;
}
