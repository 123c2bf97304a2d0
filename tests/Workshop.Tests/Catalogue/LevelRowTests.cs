/*
 * Tests the endless row of levels that a LevelSeries makes from a few pictures.
 */
using Twinsight.Workshop.Catalogue;

namespace Twinsight.Workshop.Tests.Catalogue;

public sealed class LevelRowTests
{
    [Fact]
    public void The_picture_unused_for_the_longest_time_comes_next_and_no_level_repeats()
    {
        LevelSource[] pictures = [.. "forest harbour hut polar toys".Split(' ').Select(static name => new LevelSource(name, name, ""))];
        // A new series for every index shows that a level depends only on the name of the series,
        // the pictures and the index, not on earlier calls.
        var row = Enumerable.Range(0, 60).Select(i => new LevelSeries("days", pictures).Level(i, 0.5f)).ToArray();
        var other = Enumerable.Range(0, 60).Select(i => new LevelSeries("goals", pictures).Level(i, 0.5f)).ToArray();

        // Two series of 60 levels share five pictures, so the seeds must keep all 120 apart.
        Assert.Equal(120, row.Concat(other).DistinctBy(static level => (level.Picture, level.Seed)).Count());
        Assert.All(row.Chunk(5), round => Assert.Equal(pictures.Select(static picture => picture.Picture), round.Select(static level => level.Picture)));
        // Five places later the same picture returns, and it must then be mirrored the other way.
        Assert.All(row.Zip(row.Skip(5)), static visits => Assert.NotEqual(visits.First.IsMirrored, visits.Second.IsMirrored));
    }
}
