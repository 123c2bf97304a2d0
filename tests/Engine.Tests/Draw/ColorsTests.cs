/*
 * Checks the contrast between two colours against known ratios, and that DarkenForWhiteText brings
 * a background to a ratio of at least 4.5 with white.
 */
namespace Twinsight.Engine.Tests.Draw;

public sealed class ColorsTests
{
    [Theory]
    [InlineData(0xFF000000, 21)]
    [InlineData(0xFF767676, 4.54)]
    [InlineData(0xFFFFFFFF, 1)]
    public void Contrast_is_calculated_as_in_the_accessibility_guidelines(uint color, double ratio) =>
        Assert.Equal(ratio, SKColors.White.Contrast(color), 0.01);

    /// <summary>Tests colours as servers may send them. A colour that is dark enough stays unchanged.</summary>
    [Theory]
    [InlineData(0xFFFFFFFF)]
    [InlineData(0xFFFFFF00)]
    [InlineData(0xFFBDEBDD)]
    [InlineData(0xFF24407F)]
    public void White_text_is_readable_on_every_background(uint color)
    {
        var ground = new SKColor(color).DarkenForWhiteText();
        Assert.InRange(ground.Contrast(SKColors.White), 4.5, 21);
        // Compares two truths: a colour whose ratio is already above 7 must come back unchanged,
        // and the others must really change.
        Assert.Equal(new SKColor(color).Contrast(SKColors.White) > 7, ground == color);
    }
}
