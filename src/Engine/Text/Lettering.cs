namespace Twinsight.Engine;

/// <summary>The colours for a text in the style of a picture book's title: soft, thick letters on a sticker-like rim, slightly tilted and on an arc.</summary>
/// <param name="Light">The upper colour of the letters' gradient.</param>
/// <param name="Lip">The lower edge of the letters.</param>
/// <param name="RimLip">The lower edge of the rim.</param>
public sealed record Lettering(SKColor Light, SKColor Face, SKColor Lip, SKColor Rim, SKColor RimLip, SKColor Shadow)
{
    /// <summary>The extra space between letters for their thick outline, as a part of the font size.</summary>
    internal const float Spacing = 0.09f;

    /// <summary>The extra height for the rim and the arc, as a part of the font size.</summary>
    internal const float Room = 0.25f;

    /// <summary>The font weight and outline width for most scripts. A thick outline around thin letters makes their ends round.</summary>
    internal static readonly (int Weight, float Line) Thin = (300, 0.105f);

    /// <summary>The font weight and outline width for scripts such as Arabic or Japanese, whose letters a thick outline would fill.</summary>
    internal static readonly (int Weight, float Line) Dense = (700, 0.04f);

    internal static (int Weight, float Line) For(string text)
    {
        foreach (char c in text)
            if (c is > '\u058F' and not (> '\u1FFF' and < '\u2C00')) return Dense;
        return Thin;
    }
}
