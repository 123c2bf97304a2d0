namespace Twinsight.Engine.Tests.Draw;

public sealed class ColorsTests
{
    [Theory]
    [InlineData(0xFF000000, 21)]
    [InlineData(0xFF767676, 4.54)]
    [InlineData(0xFFFFFFFF, 1)]
    public void Contrast_is_that_of_the_rules_for_readable_words(uint color, double ratio) =>
        Assert.Equal(ratio, SKColors.White.Contrast(color), 0.01);

    /// <summary>Whatever colour comes from outside; one that is dark enough stays.</summary>
    [Theory]
    [InlineData(0xFFFFFFFF)]
    [InlineData(0xFFFFFF00)]
    [InlineData(0xFFBDEBDD)]
    [InlineData(0xFF24407F)]
    public void White_words_can_be_read_on_any_colour(uint color)
    {
        var ground = new SKColor(color).UnderWhite();
        Assert.InRange(ground.Contrast(SKColors.White), 4.5, 21);
        Assert.Equal(new SKColor(color).Contrast(SKColors.White) > 7, ground == color);
    }
}
