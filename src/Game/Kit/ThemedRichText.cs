namespace Twinsight.Game;

/// <summary>Gives the text on its node a font and a colour for each theme.</summary>
public class ThemedRichText : ThemedGraphic<Text>
{
    public ThemedRichText(params SKColor[] textColors) : base(textColors)
    {
        TextColors = textColors;
        ThemeChangedColorBehaviour = ThemeChangedColorBehaviour.DifferentColors;
    }

    /// <summary>For the light and the dark theme; who recolours the text for a moment finds its usual colour here.</summary>
    public IReadOnlyList<SKColor> TextColors { get; }

    public ThemeChangedFontBehaviour ThemeChangedFontBehaviour { get; init; }

    /// <summary>Font families for the light and the dark theme; with none the text keeps its own.</summary>
    public string[] TextFonts { get; init; } = [];

    protected override void ApplyLook(Text target, Theme theme)
    {
        if (TextFonts.Length == 0 || ThemeChangedFontBehaviour == ThemeChangedFontBehaviour.NoChangeFont) return;
        target.Family = TextFonts[ThemeChangedFontBehaviour == ThemeChangedFontBehaviour.SameFont ? 0 : (int)theme];
    }
}
