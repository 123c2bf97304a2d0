using System.Text.Json;
using Twinsight.Framework.Core;

namespace Twinsight.Framework.UI.Localization;

/// <summary>The fonts of all styles for some languages.</summary>
public sealed class RichFontFile
{
    public List<RichFont> RichFonts { get; init; } = [];

    /// <summary>Reads a font file that came with the program.</summary>
    internal static RichFontFile Load(string name) => Read(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "fonts", name + ".json")));

    internal static RichFontFile Read(ReadOnlySpan<byte> json)
    {
        var file = JsonSerializer.Deserialize<RichFontFile>(json, JsonFormat.Standard);
        return file is { RichFonts.Count: > 0 } ? file : throw new InvalidDataException("The font file names no fonts.");
    }
}
