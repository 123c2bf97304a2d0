using System.Globalization;
using System.Text.Json;
using Twinsight;

namespace Quorvane.Extensions;

/// <summary>Converts objects to JSON and rich text, and copies them.</summary>
public static class SystemObjectExt
{
    /// <summary>Returns the object's public fields as JSON.</summary>
    public static string ToLumenJson(this object obj) => JsonSerializer.Serialize(obj, JsonFormat.FieldsOnly);

    /// <summary>Returns a deep copy of the object's public fields.</summary>
    public static T? CopyByLumenJson<T>(this T obj) where T : notnull => obj.ToLumenJson().ParseLumenJson<T>();

    /// <summary>Returns the object's public fields and properties as JSON.</summary>
    public static string ToRuntimeJson(this object obj) => JsonSerializer.Serialize(obj, JsonFormat.Standard);

    /// <summary>Returns a deep copy of the object's public fields and properties.</summary>
    public static T? CopyByRuntimeJson<T>(this T obj) where T : notnull => obj.ToRuntimeJson().ParseJsonRuntime<T>();

    /// <summary>Returns the object's text in a colour tag, for views that support rich text.</summary>
    public static string ToStringColorize(this object obj, SKColor color) =>
        $"<color=#{color.Red:X2}{color.Green:X2}{color.Blue:X2}{color.Alpha:X2}>{obj}</color>";

    public static string ToStringColorize(this object obj, SKColorF color) =>
        obj.ToStringColorize(new SKColor(ImageExt.ToByte(color.Red), ImageExt.ToByte(color.Green), ImageExt.ToByte(color.Blue), ImageExt.ToByte(color.Alpha)));

    public static string ToStringSized(this string str, float size) => $"<size={size}>{str}</size>";
}

/// <summary>Parses objects and enumeration values from text.</summary>
public static class SystemStringExt
{
    /// <summary>Parses an object from JSON; an empty text gives the type's default.</summary>
    public static T? ParseJsonRuntime<T>(this string? str) =>
        string.IsNullOrEmpty(str) ? default : JsonSerializer.Deserialize<T>(str, JsonFormat.Standard);

    /// <summary>Parses an object's public fields from JSON; an empty text throws.</summary>
    public static T? ParseLumenJson<T>(this string str) => JsonSerializer.Deserialize<T>(str, JsonFormat.FieldsOnly);

    /// <summary>Parses an enumeration value from its name or number; an unknown name throws.</summary>
    public static T ParseToEnum<T>(this string enumStr) where T : struct, Enum => Enum.Parse<T>(enumStr);
}

/// <summary>Helpers for the bits of flags.</summary>
public static class SystemEnumExt
{
    /// <summary>Whether two values share any bit. The built-in method of the same name requires all bits of the flag.</summary>
    public static bool HasFlag(Enum e, Enum flag) => (Convert.ToInt64(e) & Convert.ToInt64(flag)) != 0;

    /// <summary>Counts the set bits among the lowest <paramref name="significantBytes"/> bits (bits, despite the parameter's name).</summary>
    public static byte CountBits(this long value, byte significantBytes)
    {
        ulong counted = significantBytes < 64 ? (1UL << significantBytes) - 1 : ulong.MaxValue;
        return (byte)BitOperations.PopCount((ulong)value & counted);
    }

    public static byte CountBits(this int value, byte significantBytes) => CountBits((long)(uint)value, significantBytes);

    public static byte CountBits(this byte value, byte significantBytes) => CountBits((long)value, significantBytes);
}

/// <summary>Helpers for dictionaries, including those whose values are lists.</summary>
public static class SystemCollectionsGenericIDictionaryExt
{
    /// <summary>Sets the value of a key, whether or not the key exists.</summary>
    public static void AddSafely<TKey, TValue>(this IDictionary<TKey, TValue> dictionary, TKey key, TValue value) =>
        dictionary[key] = value;

    public static void AddSafelyToList<TKey, TValue>(this IDictionary<TKey, List<TValue>> dictionary, TKey key, TValue value) =>
        dictionary.GetOrAddList(key).Add(value);

    /// <summary>Returns the key's list; adds a new one if there is none.</summary>
    public static List<TValue> GetOrAddList<TKey, TValue>(this IDictionary<TKey, List<TValue>> dictionary, TKey key)
    {
        // Dictionaries loaded from a file may contain null values.
        if (!dictionary.TryGetValue(key, out var list) || list == null) dictionary[key] = list = [];
        return list;
    }

    public static bool RemoveSafelyFromList<TKey, TValue>(this IDictionary<TKey, List<TValue>> dictionary, TKey key, TValue value) =>
        dictionary.TryGetValue(key, out var list) && list != null && list.Remove(value);
}

/// <summary>Selects elements of a sequence.</summary>
public static class SystemCollectionsGenericIEnumerableExt
{
    /// <summary>Returns the first element for each key, in the order of the source.</summary>
    /// <remarks>Not an extension method, because calls would be ambiguous with the built-in method of the same name.</remarks>
    public static IEnumerable<T> DistinctBy<T, TKey>(IEnumerable<T> source, Func<T, TKey> keySelector) =>
        Enumerable.DistinctBy(source, keySelector);

    /// <summary>Returns the element with the largest key, the first of several equal ones. Throws for an empty sequence.</summary>
    public static T MaxElement<T, TKey>(this IEnumerable<T> source, Func<T, TKey> predicate) where TKey : IComparable<TKey>
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(predicate);
        return source.SelectByCondition((best, next) => predicate(next).CompareTo(predicate(best)) > 0);
    }

    /// <summary>Returns the element with the smallest key, the first of several equal ones. Throws for an empty sequence.</summary>
    public static T MinElement<T, TKey>(this IEnumerable<T> source, Func<T, TKey> predicate) where TKey : IComparable<TKey>
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(predicate);
        return source.SelectByCondition((best, next) => predicate(next).CompareTo(predicate(best)) < 0);
    }

    /// <summary>Returns one element of the sequence: starts with the first and replaces it with each later one that meets the condition.</summary>
    /// <param name="condition">Receives the element selected so far and the next one; returns whether to select the next one instead.</param>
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

/// <summary>Adds, picks and removes list elements without prior checks.</summary>
public static class SystemCollectionsGenericIListExt
{
    /// <summary>Adds an element unless it is null or already in the list. Returns whether it was added.</summary>
    public static bool AddOnce<T>(this IList<T> list, T obj)
    {
        if (obj == null || list.Contains(obj)) return false;
        list.Add(obj);
        return true;
    }

    /// <summary>Returns a random element, or the default value for an empty list.</summary>
    public static T? Random<T>(this IList<T> list, T? defaultValue = default) =>
        list.Count == 0 ? defaultValue : list[App.Current.Random.Next(list.Count)];

    /// <summary>Returns a random element among those that match the predicate.</summary>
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

/// <summary>Helpers that require a <see cref="List{T}"/>.</summary>
public static class SystemCollectionsGenericListExt
{
    /// <summary>Adds an element that isn't null if all existing elements satisfy the predicate. Returns whether it was added.</summary>
    public static bool AddOnce<T>(this List<T> list, T obj, Predicate<T> predicate)
    {
        if (obj == null || !list.TrueForAll(predicate)) return false;
        list.Add(obj);
        return true;
    }

    /// <summary>Splits the list into parts of the given size; the last part may be shorter.</summary>
    public static IEnumerable<List<T>> SplitList<T>(this List<T> list, int partSize)
    {
        for (int start = 0; start < list.Count; start += partSize)
            yield return list.GetRange(start, Math.Min(partSize, list.Count - start));
    }
}

/// <summary>Converts dates to text that contains a Windows file time, and back.</summary>
public static class SystemFileTimeExt
{
    /// <summary>Returns the date as file time. Dates that aren't marked as local count as UTC.</summary>
    public static string ToFileTimeUtcString(this DateTime dateTime) =>
        dateTime.ToFileTimeUtc().ToString(CultureInfo.InvariantCulture);

    /// <summary>Returns the date as file time. Dates that aren't marked as UTC count as local.</summary>
    public static string ToFileTimeString(this DateTime dateTime) =>
        dateTime.ToFileTime().ToString(CultureInfo.InvariantCulture);

    /// <summary>Parses a file time as a UTC date. A text that isn't a number counts as 0, which is in the year 1601.</summary>
    public static DateTime GetDateTimeFromFileUtc(this string? dateTimeString, DateTime defaultValue) =>
        Read(dateTimeString, defaultValue, DateTime.FromFileTimeUtc);

    /// <summary>Parses a file time as a local date. A text that isn't a number counts as 0, which is in the year 1601.</summary>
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
