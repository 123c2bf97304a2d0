using System.Globalization;
using System.Text.Json;
using Twinsight;

namespace Quorvane.Extensions;

/// <summary>Objects as JSON, as copies and as rich text.</summary>
public static class SystemObjectExt
{
    /// <summary>The object's public fields as JSON.</summary>
    public static string ToLumenJson(this object obj) => JsonSerializer.Serialize(obj, JsonFormat.FieldsOnly);

    /// <summary>A deep copy by way of the public fields.</summary>
    public static T? CopyByLumenJson<T>(this T obj) where T : notnull => obj.ToLumenJson().ParseLumenJson<T>();

    /// <summary>The object's public fields and properties as JSON.</summary>
    public static string ToRuntimeJson(this object obj) => JsonSerializer.Serialize(obj, JsonFormat.Standard);

    /// <summary>A deep copy by way of the public fields and properties.</summary>
    public static T? CopyByRuntimeJson<T>(this T obj) where T : notnull => obj.ToRuntimeJson().ParseJsonRuntime<T>();

    /// <summary>The object's text in a colour, for views that show rich text.</summary>
    public static string ToStringColorize(this object obj, SKColor color) =>
        $"<color=#{color.Red:X2}{color.Green:X2}{color.Blue:X2}{color.Alpha:X2}>{obj}</color>";

    public static string ToStringColorize(this object obj, SKColorF color) =>
        obj.ToStringColorize(new SKColor(ImageExt.ToByte(color.Red), ImageExt.ToByte(color.Green), ImageExt.ToByte(color.Blue), ImageExt.ToByte(color.Alpha)));

    public static string ToStringSized(this string str, float size) => $"<size={size}>{str}</size>";
}

/// <summary>Reads objects and enumeration values out of texts.</summary>
public static class SystemStringExt
{
    /// <summary>The object of a JSON text; an empty text gives none.</summary>
    public static T? ParseJsonRuntime<T>(this string? str) =>
        string.IsNullOrEmpty(str) ? default : JsonSerializer.Deserialize<T>(str, JsonFormat.Standard);

    /// <summary>The object of a JSON text that holds public fields; an empty text is an error.</summary>
    public static T? ParseLumenJson<T>(this string str) => JsonSerializer.Deserialize<T>(str, JsonFormat.FieldsOnly);

    /// <summary>The value of that name or number; an unknown name is an error.</summary>
    public static T ParseToEnum<T>(this string enumStr) where T : struct, Enum => Enum.Parse<T>(enumStr);
}

/// <summary>Looks at the bits of flags.</summary>
public static class SystemEnumExt
{
    /// <summary>Whether two values have any bit in common; the language's own method asks for all of them.</summary>
    public static bool HasFlag(Enum e, Enum flag) => (Convert.ToInt64(e) & Convert.ToInt64(flag)) != 0;

    /// <summary>How many of the lowest <paramref name="significantBytes"/> bits (bits, not bytes) are set.</summary>
    public static byte CountBits(this long value, byte significantBytes)
    {
        ulong counted = significantBytes < 64 ? (1UL << significantBytes) - 1 : ulong.MaxValue;
        return (byte)BitOperations.PopCount((ulong)value & counted);
    }

    public static byte CountBits(this int value, byte significantBytes) => CountBits((long)(uint)value, significantBytes);

    public static byte CountBits(this byte value, byte significantBytes) => CountBits((long)value, significantBytes);
}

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

/// <summary>Dates as texts that hold file time.</summary>
public static class SystemFileTimeExt
{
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
