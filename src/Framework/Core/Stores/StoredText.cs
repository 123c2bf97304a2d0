using System.Globalization;

namespace Twinsight.Framework.Core;

/// <summary>
/// The text form of a saved value: numbers, truth values and texts as they read in every language alike,
/// anything else as JSON.
/// </summary>
internal static class StoredText
{
    public static string Write<T>(T value, IJsonProvider jsonProvider) =>
        IsSimple(typeof(T))
            ? string.Format(CultureInfo.InvariantCulture, "{0}", value)
            : jsonProvider.ToJson(value);

    /// <summary>The value of a text; an empty text, and a JSON null, are <paramref name="defaultValue"/>.</summary>
    public static T Read<T>(string text, T defaultValue, IJsonProvider jsonProvider)
    {
        if (text.Length == 0) return defaultValue;
        if (!IsSimple(typeof(T))) return jsonProvider.FromJson<T>(text) ?? defaultValue;
        if (typeof(T) == typeof(nint)) return (T)(object)nint.Parse(text, CultureInfo.InvariantCulture);
        if (typeof(T) == typeof(nuint)) return (T)(object)nuint.Parse(text, CultureInfo.InvariantCulture);
        return (T)Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture);
    }

    private static bool IsSimple(Type type) => type.IsPrimitive || type == typeof(string);
}
