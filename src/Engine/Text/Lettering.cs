namespace Twinsight.Engine;

/// <summary>Paints a text as the title of a picture book has it: soft, thick letters on a rim like a sticker's, each a little askew, on a slight arc.</summary>
/// <param name="Light">The upper end of the letters' gradient.</param>
/// <param name="Lip">Their lower edge.</param>
/// <param name="RimLip">The lower edge of the rim.</param>
public sealed record Lettering(SKColor Light, SKColor Face, SKColor Lip, SKColor Rim, SKColor RimLip, SKColor Shadow)
{
    /// <summary>What is added between two letters, in parts of the font size: the thick line around them needs it.</summary>
    internal const float Spacing = 0.09f;

    /// <summary>What the rim and the arc need above and below the lines.</summary>
    internal const float Room = 0.25f;

    /// <summary>The letters are thin ones with a thick line around them, which makes their ends round.</summary>
    internal static readonly (int Weight, float Line) Thin = (300, 0.105f);

    /// <summary>In Arabic or Japanese that line would fill the letters; so they are thick themselves.</summary>
    internal static readonly (int Weight, float Line) Dense = (700, 0.04f);

    internal static (int Weight, float Line) For(string text)
    {
        foreach (char c in text)
            if (c is > '\u058F' and not (> '\u1FFF' and < '\u2C00')) return Dense;
        return Thin;
    }
}
