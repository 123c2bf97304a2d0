namespace Quorvane.Extensions;

/// <summary>Helpers that need a real list.</summary>
public static class SystemCollectionsGenericListExt
{
    /// <summary>Appends what is not null, when every element that is there satisfies the predicate.</summary>
    public static bool AddOnce<T>(this List<T> list, T obj, Predicate<T> predicate)
    {
        if (obj == null || !list.TrueForAll(predicate)) return false;
        list.Add(obj);
        return true;
    }

    /// <summary>Cuts the list into lists of one size, the last of which may be shorter.</summary>
    public static IEnumerable<List<T>> SplitList<T>(this List<T> list, int partSize)
    {
        for (int start = 0; start < list.Count; start += partSize)
            yield return list.GetRange(start, Math.Min(partSize, list.Count - start));
    }
}
