namespace Twinsight.Framework.UI.Look;

/// <summary>A text style: size, weight and default colour. All texts of the game use one of these.</summary>
/// <param name="Line">The height of a line.</param>
/// <param name="Color">The default colour; null if other code sets it.</param>
/// <param name="Font">The style that determines the font in each language, and its size if the language needs another one.</param>
public sealed record TypeStyle(float Size, float Line, int Weight, ThemeColor? Color, ProjectFontStyle Font)
{
    public static readonly TypeStyle Display = new(48, 58, 800, Tone.Ink, ProjectFontStyle.ExtraTitleBold);
    public static readonly TypeStyle LargeTitle = new(34, 42, 800, Tone.Ink, ProjectFontStyle.LargeTitleBold);
    public static readonly TypeStyle H1 = new(30, 38, 800, Tone.Ink, ProjectFontStyle.Title1Bold);
    public static readonly TypeStyle H2 = new(24, 30, 800, Tone.Ink, ProjectFontStyle.Title2Bold);
    public static readonly TypeStyle H3 = new(18, 24, 800, Tone.Ink, ProjectFontStyle.HeadlineBold);
    public static readonly TypeStyle Body = new(16, 23, 600, Tone.Ink2, ProjectFontStyle.BodyDefault);
    public static readonly TypeStyle Small = new(14, 19, 700, Tone.Ink2, ProjectFontStyle.SubheadlineBold);
    public static readonly TypeStyle Caption = new(12, 16, 700, Tone.Ink2, ProjectFontStyle.Caption1Default);

    /// <summary>Whether this size is kept in all languages, instead of using the size from the language's font file.</summary>
    public bool HasOwnSize { get; private init; }

    /// <summary>Returns the same style in another size.</summary>
    public TypeStyle WithSize(float size) => this with { Size = size, Line = MathF.Round(size * 1.3f), HasOwnSize = true };

    public TypeStyle In(ThemeColor? color) => this with { Color = color };
}
