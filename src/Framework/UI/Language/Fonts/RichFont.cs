using System.Text.Json;
using System.Text.Json.Serialization;

namespace Twinsight.Framework.UI.Localization;

/// <summary>The font of one text style in the current language.</summary>
public interface IRichFont
{
    ProjectFontStyle Style { get; }

    /// <summary>The font family; either installed with the program or part of the same package.</summary>
    string Family { get; }

    /// <summary>The weight: 400 is normal, 700 bold, 800 extra bold.</summary>
    int Weight { get; }

    int FontSize { get; }

    /// <summary>The distance between two lines, in the same unit as the font size.</summary>
    float LineSpace { get; }

    /// <summary>The additional space between letters, as a fraction of the font size.</summary>
    float CharSpace { get; }
}

/// <summary>The font of one text style in a font file.</summary>
public sealed record RichFont(
    [property: JsonConverter(typeof(JsonStringEnumConverter<ProjectFontStyle>))] ProjectFontStyle Style,
    string Family, int Weight, int FontSize, float LineSpace, float CharSpace = 0) : IRichFont;

/// <summary>The base of font files, which define the fonts of all text styles for some languages.</summary>
public abstract class RichFontFileAbstract
{
    public abstract IReadOnlyList<IRichFont> Fonts { get; }
}

/// <summary>A font file in its JSON format: {"RichFonts": [{"Style": "BodyBold", "Family": "Open Sans", …}]}.</summary>
public sealed class RichFontFile : RichFontFileAbstract
{
    public List<RichFont> RichFonts { get; init; } = [];

    [JsonIgnore]
    public override IReadOnlyList<IRichFont> Fonts => RichFonts;

    /// <summary>Reads a font file that is installed with the program.</summary>
    internal static RichFontFile Load(string name) => Read(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "fonts", name + ".json")));

    internal static RichFontFile Read(ReadOnlySpan<byte> json)
    {
        var file = JsonSerializer.Deserialize<RichFontFile>(json, JsonFormat.Standard);
        if (file is not { RichFonts.Count: > 0 }) throw new InvalidDataException("The font file lists no fonts.");
        if (file.RichFonts.Exists(f => f is not { Family.Length: > 0, FontSize: > 0, LineSpace: > 0 }))
            throw new InvalidDataException("A style in the font file has no family, size or line spacing.");
        return file;
    }
}

/// <summary>A font file and the languages that use it.</summary>
public sealed class RichFontFileMeta
{
    private RichFontFile? _builtIn;

    public required string[] Languages { get; init; }

    /// <summary>The name of the font file that is installed with the program.</summary>
    public required string FontFileReference { get; init; }

    /// <summary>The id of a package with better fonts on the asset server; empty if there is none.</summary>
    public string QgasLink { get; init; } = "";

    internal RichFontFile BuiltIn => _builtIn ??= RichFontFile.Load(FontFileReference);
}

/// <summary>The styles of texts. Each language defines a font for every style.</summary>
public enum ProjectFontStyle
{
    BodyDefault, BodyBold, BodyItalic, BodyBoldItalic, BodyBlack,
    CalloutDefault, CalloutBold, CalloutItalic, CalloutBoldItalic, CalloutBlack,
    Caption1Default, Caption1Bold, Caption1Italic, Caption1BoldItalic,
    Caption2Default, Caption2Bold, Caption2Italic, Caption2BoldItalic,
    Caption3Medium,
    FootnoteDefault, FootnoteBold, FootnoteItalic, FootnoteBoldItalic, FootnoteMedium,
    LargeTitleDefault, LargeTitleBold, ExtraTitleBold,
    HeadlineBold, HeadlineBoldItalic,
    SubheadlineDefault, SubheadlineBold, SubheadlineItalic, SubheadlineBoldItalic,
    Title1Default, Title1Bold,
    Title2Default, Title2Bold,
    Title3Default, Title3Bold,
}
