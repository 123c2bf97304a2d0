/*
 * Tests whether two plain pictures can be told apart by colour-blind players, and if not, by whom.
 */
namespace Twinsight.Workshop.Tests.Levels;

public sealed class ColourBlindEyesTests
{
    /// <summary>
    /// The last two pairs must pass: red and blue differ in hue for everyone here, and the light
    /// colour differs in brightness even where the hue is lost.
    /// </summary>
    [Theory]
    [InlineData("#c8423a", "#5c5a34", "protanopia")] // red, dark olive
    [InlineData("#d24a3c", "#6f8a4c", "deuteranopia")] // red, green
    [InlineData("#f2b53c", "#f4a3b8", "tritanopia")] // yellow, pink
    [InlineData("#d24a3c", "#3a7fa8", null)] // red, blue
    [InlineData("#d24a3c", "#f4c2a0", null)] // red, and a much lighter colour
    public void Colours_that_look_the_same_to_colour_blind_players_are_found(string one, string other, string? losing)
    {
        using SKBitmap a = Plain(one), b = Plain(other);
        // FindBlindTo gives null if no kind of colour blindness hides the difference, and that
        // matches the null in the data.
        Assert.Equal(losing, ColourBlindness.FindBlindTo(a, b)?.Name);
    }

    private static SKBitmap Plain(string colour)
    {
        var bitmap = new SKBitmap(4, 4);
        bitmap.Erase(Colours.Parse(colour));
        return bitmap;
    }
}
