using System.Text.Json;
using System.Text.Json.Serialization;

namespace Twinsight.Framework.UI.Localization;

/// <summary>A font file as it is stored: {"RichFonts": [{"Style": "BodyBold", "Family": "Open Sans", …}]}.</summary>
public sealed class RichFontFile : RichFontFileAbstract
{
    public List<RichFont> RichFonts { get; init; } = [];

    [JsonIgnore]
    public override IReadOnlyList<IRichFont> Fonts => RichFonts;

    /// <summary>Reads a font file that came with the program.</summary>
    internal static RichFontFile Load(string name) => Read(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "fonts", name + ".json")));

    internal static RichFontFile Read(ReadOnlySpan<byte> json)
    {
        var file = JsonSerializer.Deserialize<RichFontFile>(json, JsonFormat.Standard);
        if (file is not { RichFonts.Count: > 0 }) throw new InvalidDataException("The font file names no fonts.");
        if (file.RichFonts.Exists(f => f is not { Family.Length: > 0, FontSize: > 0, LineSpace: > 0 }))
            throw new InvalidDataException("The font file has a style without a family, a size or a space between lines.");
        return file;
    }
}
