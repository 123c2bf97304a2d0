using System.Globalization;

namespace Quorvane.Extensions;

/// <summary>The two forms in which saved records keep a date: its digits as one number, and file time as a text.</summary>
public static class SystemDateTimeExt
{
    /// <summary>2023-07-04 09:05:30 becomes 20230704090530.</summary>
    public static long ToSecondsPrecision(this DateTime dateTime)
    {
        long day = (dateTime.Year * 100L + dateTime.Month) * 100 + dateTime.Day;
        return ((day * 100 + dateTime.Hour) * 100 + dateTime.Minute) * 100 + dateTime.Second;
    }

    /// <summary>The date of such a number, or <paramref name="defaultTime"/> when its digits are no date.</summary>
    public static DateTime FromSecondsPrecision(this long id, DateTime defaultTime)
    {
        int TwoDigitsAt(long place) => (int)(id / place % 100);
        try
        {
            return new DateTime(
                (int)(id / 10_000_000_000), TwoDigitsAt(100_000_000), TwoDigitsAt(1_000_000),
                TwoDigitsAt(10_000), TwoDigitsAt(100), TwoDigitsAt(1));
        }
        catch (ArgumentOutOfRangeException e)
        {
            Log.Info($"[GE] Can't create DateTime from {id}: {e}");
            return defaultTime;
        }
    }

    /// <summary>File time of a date; one that is not marked as local counts as UTC.</summary>
    public static string ToFileTimeUtcString(this DateTime dateTime) =>
        dateTime.ToFileTimeUtc().ToString(CultureInfo.InvariantCulture);

    /// <summary>File time of a date that counts as local unless it is marked as UTC.</summary>
    public static string ToFileTimeString(this DateTime dateTime) =>
        dateTime.ToFileTime().ToString(CultureInfo.InvariantCulture);

    /// <summary>The UTC date of a file time; a text that is no number counts as 0, the year 1601.</summary>
    public static DateTime GetDateTimeFromFileUtc(this string? dateTimeString, DateTime defaultValue) =>
        Read(dateTimeString, defaultValue, DateTime.FromFileTimeUtc);

    /// <summary>The local date of a file time; a text that is no number counts as 0, the year 1601.</summary>
    public static DateTime FromFileTimeString(this string? dateTimeString, DateTime defaultValue) =>
        Read(dateTimeString, defaultValue, DateTime.FromFileTime);

    private static DateTime Read(string? text, DateTime defaultValue, Func<long, DateTime> fromFileTime)
    {
        if (string.IsNullOrEmpty(text)) return defaultValue;
        _ = long.TryParse(text, CultureInfo.InvariantCulture, out long fileTime);
        try
        {
            return fromFileTime(fileTime);
        }
        catch (ArgumentOutOfRangeException e)
        {
            Log.Error($"DateTime parsing error! Value: {text} Error: {e.Message}");
            return defaultValue;
        }
    }
}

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
