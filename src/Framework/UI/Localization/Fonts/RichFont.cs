using System.Text.Json.Serialization;

namespace Twinsight.Framework.UI.Localization;

/// <summary>How one style looks in the languages of a font file.</summary>
public sealed record RichFont(
    [property: JsonConverter(typeof(JsonStringEnumConverter<ProjectFontStyle>))] ProjectFontStyle Style,
    string Family, int Weight, int FontSize, float LineSpace, float CharSpace = 0) : IRichFont;
