using System.Text.Json.Serialization;

namespace Twinsight.Framework.UI.Localization;

/// <summary>How one style looks in the languages of a font file.</summary>
/// <param name="Family">A font family, known to the program or part of the same package.</param>
/// <param name="Weight">400 is normal, 700 bold, 800 extra bold.</param>
/// <param name="LineSpace">From line to line, in the units of the font size.</param>
/// <param name="CharSpace">Added between letters, in parts of the font size.</param>
public sealed record RichFont(
    [property: JsonConverter(typeof(JsonStringEnumConverter<ProjectFontStyle>))] ProjectFontStyle Style,
    string Family, int Weight, int FontSize, float LineSpace, float CharSpace = 0);
