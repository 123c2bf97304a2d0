namespace Quorvane.Extensions;

/// <summary>Picks elements out of a sequence.</summary>
public static class SystemCollectionsGenericIEnumerableExt
{
    /// <summary>The first element for each key, in the order of the source.</summary>
    /// <remarks>No extension method, because the language's own of this name would make every call ambiguous.</remarks>
    public static IEnumerable<T> DistinctBy<T, TKey>(IEnumerable<T> source, Func<T, TKey> keySelector) =>
        Enumerable.DistinctBy(source, keySelector);

    /// <summary>The element with the greatest key, the first of equals; an empty sequence is an error.</summary>
    public static T MaxElement<T, TKey>(this IEnumerable<T> source, Func<T, TKey> predicate) where TKey : IComparable<TKey>
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(predicate);
        return source.SelectByCondition((best, next) => predicate(next).CompareTo(predicate(best)) > 0);
    }

    /// <summary>The element with the smallest key, the first of equals; an empty sequence is an error.</summary>
    public static T MinElement<T, TKey>(this IEnumerable<T> source, Func<T, TKey> predicate) where TKey : IComparable<TKey>
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(predicate);
        return source.SelectByCondition((best, next) => predicate(next).CompareTo(predicate(best)) < 0);
    }

    /// <summary>The element that is left when each one may replace the chosen one before it.</summary>
    /// <param name="condition">Given the chosen element and the next one, whether the next one is chosen instead.</param>
    public static T SelectByCondition<T>(this IEnumerable<T> source, Func<T, T, bool> condition)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(condition);
        using var elements = source.GetEnumerator();
        if (!elements.MoveNext()) throw new ArgumentException("no elements");
        var chosen = elements.Current;
        while (elements.MoveNext())
            if (condition(chosen, elements.Current)) chosen = elements.Current;
        return chosen;
    }
}
