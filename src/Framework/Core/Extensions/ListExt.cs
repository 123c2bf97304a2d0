namespace Twinsight;

/// <summary>Walks round lists and mixes them.</summary>
public static class ListExt
{
    /// <summary>The element after the given one; after the last, and for one that is not there, the first.</summary>
    public static T? NextElement<T>(this IList<T> list, T element) => After(list, list.IndexOf(element));

    /// <summary>The element after the first that matches.</summary>
    public static T? NextElement<T>(this IList<T> list, Predicate<T>? match)
    {
        if (match == null) return default;
        int index = 0;
        while (index < list.Count && !match(list[index])) index++;
        return After(list, index);
    }

    /// <summary>Mixes the list; two elements keep their order.</summary>
    public static void ShuffleMe<T>(this IList<T> list)
    {
        for (int i = list.Count - 1; i > 1; i--)
        {
            int other = App.Current.Random.Next(i + 1);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }

    private static T? After<T>(IList<T> list, int index)
    {
        if (list.Count == 0) return default;
        return index + 1 < list.Count ? list[index + 1] : list[0];
    }
}

/// <summary>Reads maps.</summary>
public static class DictionaryExt
{
    public static TValue? GetValueOrDefault<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key) =>
        dictionary.TryGetValue(key, out var value) ? value : default;
}
