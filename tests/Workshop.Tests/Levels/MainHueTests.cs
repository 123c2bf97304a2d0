using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Tests.Levels;

/// <summary>Tests finding the hue by which players remember a picture.</summary>
public sealed class MainHueTests
{
    private static readonly SKColor Wood = new(0xB0, 0x70, 0x40), Sky = new(0xA8, 0xD4, 0xF0), Ball = new(0xE0, 0x20, 0x30), Wall = new(0xC8, 0xC6, 0xC4);

    [Theory]
    [InlineData(60, 40, 0, 0, 203)] // most pictures have wood, so the sky counts
    [InlineData(85, 15, 0, 0, 26)]
    [InlineData(0, 70, 30, 0, 203)] // a large pale area counts more than a small bright one
    [InlineData(0, 0, 10, 90, 355)] // grey has no hue
    public void The_main_hue_is_the_one_that_distinguishes_a_picture_from_others(int wood, int sky, int ball, int wall, float hue)
    {
        SKColor[] pixels = [.. Many(Wood, wood), .. Many(Sky, sky), .. Many(Ball, ball), .. Many(Wall, wall)];
        Assert.Equal(hue, MainHue.Of(pixels), 3f);

        static IEnumerable<SKColor> Many(SKColor colour, int percent) => Enumerable.Repeat(colour, percent * 70);
    }
}
