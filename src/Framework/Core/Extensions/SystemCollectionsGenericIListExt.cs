namespace Quorvane.Extensions;

/// <summary>Adds to lists and takes out of them without a check beforehand.</summary>
public static class SystemCollectionsGenericIListExt
{
    /// <summary>Appends what is neither null nor in the list yet.</summary>
    public static bool AddOnce<T>(this IList<T> list, T obj)
    {
        if (obj == null || list.Contains(obj)) return false;
        list.Add(obj);
        return true;
    }

    /// <summary>Any element, each as likely as the others.</summary>
    public static T? Random<T>(this IList<T> list, T? defaultValue = default) =>
        list.Count == 0 ? defaultValue : list[App.Current.Random.Next(list.Count)];

    /// <summary>Any of the elements that the predicate accepts.</summary>
    public static T? Random<T>(this IList<T> collection, Func<T, bool> predicate, T? defaultValue = default) =>
        collection.Where(predicate).ToList().Random(defaultValue);

    public static T? GetFirstAndRemove<T>(this IList<T> collection, T? defaultValue = default) =>
        collection.GetValueAndRemove(0, defaultValue);

    public static T? GetLastAndRemove<T>(this IList<T> collection, T? defaultValue = default) =>
        collection.GetValueAndRemove(collection.Count - 1, defaultValue);

    public static T? GetValueAndRemove<T>(this IList<T> collection, int index, T? defaultValue = default)
    {
        if (index < 0 || index >= collection.Count) return defaultValue;
        var value = collection[index];
        collection.RemoveAt(index);
        return value;
    }
}
