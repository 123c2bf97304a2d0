using System.Text.Json;
using System.Text.Json.Serialization;

namespace Twinsight.Framework.UI.Localization;

/// <summary>The font of one style in the current language.</summary>
public interface IRichFont
{
    ProjectFontStyle Style { get; }

    /// <summary>A font family, known to the program or part of the same package.</summary>
    string Family { get; }

    /// <summary>400 is normal, 700 bold, 800 extra bold.</summary>
    int Weight { get; }

    int FontSize { get; }

    /// <summary>From line to line, in the units of the font size.</summary>
    float LineSpace { get; }

    /// <summary>Added between letters, in parts of the font size.</summary>
    float CharSpace { get; }
}

/// <summary>How one style looks in the languages of a font file.</summary>
public sealed record RichFont(
    [property: JsonConverter(typeof(JsonStringEnumConverter<ProjectFontStyle>))] ProjectFontStyle Style,
    string Family, int Weight, int FontSize, float LineSpace, float CharSpace = 0) : IRichFont;

/// <summary>The base of font files, which hold the fonts of all styles for some languages.</summary>
public abstract class RichFontFileAbstract
{
    public abstract IReadOnlyList<IRichFont> Fonts { get; }
}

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

/// <summary>A font file and the languages that it serves.</summary>
public sealed class RichFontFileMeta
{
    private RichFontFile? _builtIn;

    public required string[] Languages { get; init; }

    /// <summary>The name of the font file that came with the program.</summary>
    public required string FontFileReference { get; init; }

    /// <summary>The package on the asset server that holds better fonts; empty when there is none.</summary>
    public string QgasLink { get; init; } = "";

    internal RichFontFile BuiltIn => _builtIn ??= RichFontFile.Load(FontFileReference);
}

/// <summary>What a text is, by which it gets its font in every language.</summary>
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
