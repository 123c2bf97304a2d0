/*
 * Renders the background of a screen and compares pixels before and after a change. One test tints
 * it with the edge colours of a picture and expects another colour of nearly the same brightness.
 * The other test resizes the window, with a moment of almost no size in between, and expects the
 * landscape in both lower corners to stay the same, pixel by pixel.
 */
using Twinsight.Framework.UI.Look;

namespace Twinsight.Framework.Tests.UI.Elements;

public sealed class ScreenBackgroundTests : IDisposable
{
    // The largest difference in brightness that players don't notice and that doesn't make text harder to read.
    private const double Hardly = 0.025;

    private readonly ElementStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(0, 0xFF000000, 0xFFFFFFFF)]
    [InlineData(0, 0xFF1C58E0, 0xFF2E9A30)]
    [InlineData(0, 0xFFE02020, 0xFF101050)]
    [InlineData(1, 0xFFFFFFFF, 0xFF000000)]
    [InlineData(1, 0xFF70D0FF, 0xFFFFD040)]
    public void A_picture_tints_the_background_without_changing_its_brightness(int theme, uint above, uint below)
    {
        // The theme is set first, so the background is built in it and the first picture already
        // shows its colours.
        ThemeManager.ThemeStatic = theme;
        var background = new Node("Ground", _stage.Screen).Stretch().Add(new ScreenBackground());
        _stage.Game.Step();
        using var before = _stage.Game.TakePicture();
        background.Tint(new PictureEdgeColors(new SKColor(above), new SKColor(below)), 0.4);
        _stage.Game.StepSeconds(0.5);
        using var after = _stage.Game.TakePicture();
        // One row near the top and one near the bottom, where the colours from above and below
        // have the most effect.
        foreach (int y in (ReadOnlySpan<int>)[1, before.Height - 2])
        {
            Assert.NotEqual(before.GetPixel(1, y), after.GetPixel(1, y));
            Assert.Equal(Light(before.GetPixel(1, y)), Light(after.GetPixel(1, y)), Hardly);
        }
    }

    [Theory]
    [InlineData(1366)]
    [InlineData(2700)]
    public void The_landscape_in_the_corners_keeps_its_shape_at_any_window_width(int width)
    {
        new Node("Ground", _stage.Screen).Stretch().Add(new ScreenBackground());
        _stage.Game.Step();
        using var before = _stage.Game.TakePicture();
        // While it is being resized, a window may have almost no size for a moment.
        _stage.Game.App.Screen.Resize(Vector2.One, 1);
        _stage.Game.Step(2);
        // The picture is thrown away; it only makes the background draw itself at this tiny size.
        _stage.Game.TakePicture().Dispose();
        _stage.Game.App.Screen.Resize(new Vector2(width, before.Height), 1);
        _stage.Game.Step(2);
        using var after = _stage.Game.TakePicture();
        Assert.Equal(width, after.Width);
        // The two corners differ, so a landscape that was mirrored or drawn twice would be
        // noticed.
        Assert.NotEqual(before.GetPixel(50, before.Height - 2), before.GetPixel(before.Width - 50, before.Height - 2));
        // A block of 150 by 70 pixels in each lower corner. The right one is counted from the
        // right edge: in a window 2700 wide, x = 0 compares column 2699.
        var places = from x in Enumerable.Range(0, 150) from y in Enumerable.Range(before.Height - 70, 70) select (x, y);
        Assert.All(places, place => Assert.Equal((before.GetPixel(place.x, place.y), before.GetPixel(before.Width - 1 - place.x, place.y)),
            (after.GetPixel(place.x, place.y), after.GetPixel(width - 1 - place.x, place.y))));
    }

    /// <summary>Returns the relative luminance of a colour, from 0 to 1.</summary>
    private static double Light(SKColor color) =>
        0.2126 * Math.Pow(color.Red / 255.0, 2.2) + 0.7152 * Math.Pow(color.Green / 255.0, 2.2) + 0.0722 * Math.Pow(color.Blue / 255.0, 2.2);
}
