using System.Globalization;
using System.Text.Json;

namespace Twinsight.Framework.Platform;

/// <summary>Converts the text answers of the device's modules to values.</summary>
public static class DispatcherExtensions
{
    public static bool IsSimpleType(Type type) => type.IsPrimitive || type == typeof(string);

    /// <summary>Converts text to a number, a bool or a string; any other type is parsed as JSON. An empty text gives the type's default.</summary>
    public static T? ConvertValue<T>(string? text)
    {
        if (string.IsNullOrEmpty(text)) return default;
        return IsSimpleType(typeof(T))
            ? (T)Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture)
            : JsonSerializer.Deserialize<T>(text, JsonFormat.Standard);
    }
}
