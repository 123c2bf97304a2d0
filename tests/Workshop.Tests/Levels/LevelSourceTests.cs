/*
 * Checks that LevelSource.Parse turns a level name into its picture, hour, mirroring, seed and
 * difficulty, and that the parsed level gives the same name again. Names that it must reject give
 * null instead of an exception.
 */
namespace Twinsight.Workshop.Tests.Levels;

public sealed class LevelSourceTests
{
    /// <summary>
    /// The last row shows the limits: the seed is written as an unsigned number, so 4294967295 is
    /// -1 as an int, and d100 is difficulty 1.
    /// </summary>
    [Theory]
    [InlineData("meadow", false, 0, 0)]
    [InlineData("meadow-night", false, 0, 0)]
    [InlineData("meadow-night-mirrored", true, 0, 0)]
    [InlineData("meadow-m17-d0", false, 17, 0)]
    [InlineData("meadow-night-mirrored-m4294967295-d100", true, -1, 1)]
    public void A_level_name_can_be_parsed_back_into_its_level(string name, bool isMirrored, int seed, float difficulty)
    {
        using var folder = new SceneFolder("""<scene hour="day"><hour name="night"/></scene>""");
        var level = LevelSource.Parse(name, folder.Root);
        Assert.Equal(name, level?.Name);
        Assert.Equal((isMirrored, seed, difficulty), (level!.IsMirrored, level.Seed, level.Difficulty));
        Assert.Equal(name.Contains("night") ? "night" : "day", level.Hour);
        Assert.Equal(level, folder.Level(level.Picture) with { IsMirrored = isMirrored, Seed = seed, Difficulty = difficulty });
    }

    /// <summary>
    /// A seed must not be 0, start with a zero or lack its difficulty, and the difficulty ends at
    /// 100.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("wood")]
    [InlineData("meadow-noon")]
    [InlineData("../meadow")]
    [InlineData("meadow-m0-d50")]
    [InlineData("meadow-m017-d50")]
    [InlineData("meadow-m17-d101")]
    [InlineData("meadow-m17")]
    [InlineData("meadow\n")]
    public void An_invalid_level_name_gives_no_level(string name)
    {
        using var folder = new SceneFolder("""<scene hour="day"><hour name="night"/></scene>""");
        Assert.Null(LevelSource.Parse(name, folder.Root));
    }
}
