using System.Globalization;
using System.Text.Json;

namespace Twinsight.Framework.Platform;

/// <summary>Turns the texts that modules answer with into values.</summary>
public static class DispatcherExtensions
{
    public static bool IsSimpleType(Type type) => type.IsPrimitive || type == typeof(string);

    /// <summary>Reads a number, a yes or no, or a text as it stands, anything else as JSON; an empty text is the type's default.</summary>
    public static T? ConvertValue<T>(string? text)
    {
        if (string.IsNullOrEmpty(text)) return default;
        return IsSimpleType(typeof(T))
            ? (T)Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture)
            : JsonSerializer.Deserialize<T>(text, JsonFormat.Standard);
    }
}
