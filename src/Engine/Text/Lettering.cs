namespace Twinsight.Engine;

/// <summary>Paints a text as the title of a picture book has it: soft, thick letters on a rim like a sticker's, each a little askew, on a slight arc.</summary>
/// <param name="Light">The upper end of the letters' gradient.</param>
/// <param name="Lip">Their lower edge.</param>
/// <param name="RimLip">The lower edge of the rim.</param>
public sealed record Lettering(SKColor Light, SKColor Face, SKColor Lip, SKColor Rim, SKColor RimLip, SKColor Shadow)
{
    /// <summary>The letters are thin ones with a thick line around them, which makes their ends round.</summary>
    internal const int Weight = 400;

    /// <summary>What that line needs between two letters, in parts of the font size.</summary>
    internal const float Spacing = 0.075f;

    /// <summary>What the rim and the arc need above and below the lines.</summary>
    internal const float Room = 0.25f;
}
