using System.Text.Json;

namespace Twinsight.Framework.Core;

/// <summary>Writes a text into the JSON form of a failure record.</summary>
internal static class FallbackText
{
    /// <summary>The text in quotes, with whatever would break the JSON escaped.</summary>
    public static string Quote(string? text) => JsonSerializer.Serialize(text ?? "", JsonFormat.Standard);
}
