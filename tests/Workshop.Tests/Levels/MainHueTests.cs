using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Tests.Levels;

/// <summary>The hue by which a picture is remembered.</summary>
public sealed class MainHueTests
{
    private static readonly SKColor Wood = new(0xB0, 0x70, 0x40), Sky = new(0xA8, 0xD4, 0xF0), Ball = new(0xE0, 0x20, 0x30), Wall = new(0xC8, 0xC6, 0xC4);

    [Theory]
    [InlineData(60, 40, 0, 0, 203)] // wood is everywhere, a sky is not
    [InlineData(85, 15, 0, 0, 26)]
    [InlineData(0, 70, 30, 0, 203)] // much that is pale against something loud
    [InlineData(0, 0, 10, 90, 355)] // grey says nothing
    public void It_is_that_of_what_tells_a_picture_from_others(int wood, int sky, int ball, int wall, float hue)
    {
        SKColor[] pixels = [.. Many(Wood, wood), .. Many(Sky, sky), .. Many(Ball, ball), .. Many(Wall, wall)];
        Assert.Equal(hue, MainHue.Of(pixels), 3f);

        static IEnumerable<SKColor> Many(SKColor colour, int percent) => Enumerable.Repeat(colour, percent * 70);
    }
}
