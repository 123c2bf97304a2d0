namespace Twinsight.Framework.UI.Look;

/// <summary>A kind of text: its size, its weight and its usual colour. All texts of the game are one of these.</summary>
/// <param name="Line">From line to line.</param>
/// <param name="Color">Null when other code colours the text.</param>
/// <param name="Font">Gives it the font, and where a script needs it another size, in every language.</param>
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

    /// <summary>Whether the size is this element's own, and not the style's in the current language.</summary>
    public bool HasOwnSize { get; private init; }

    /// <summary>The same letters in another size, as buttons and counters have them.</summary>
    public TypeStyle At(float size) => this with { Size = size, Line = MathF.Round(size * 1.3f), HasOwnSize = true };

    public TypeStyle In(ThemeColor? color) => this with { Color = color };
}
