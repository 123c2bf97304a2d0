using System.Text.Json;

namespace Quorvane.Extensions;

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
