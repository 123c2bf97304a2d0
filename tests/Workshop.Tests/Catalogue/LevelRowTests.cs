using Twinsight.Workshop.Catalogue;

namespace Twinsight.Workshop.Tests.Catalogue;

public sealed class LevelRowTests
{
    [Fact]
    public void No_picture_comes_twice_in_a_row_and_no_level_twice()
    {
        LevelSource[] pictures = [.. "forest harbour hut polar toys".Split(' ').Select(static name => new LevelSource(name, name, ""))];
        var row = Enumerable.Range(0, 60).Select(i => new LevelRow("days", pictures).Level(i, 0.5f)).ToArray();
        var other = Enumerable.Range(0, 60).Select(i => new LevelRow("goals", pictures).Level(i, 0.5f)).ToArray();

        Assert.All(row.Zip(row.Skip(1)), static pair => Assert.NotEqual(pair.First.Picture, pair.Second.Picture));
        Assert.Equal(120, row.Concat(other).DistinctBy(static level => (level.Picture, level.Seed)).Count());
        Assert.All(row.Chunk(5), static round => Assert.Equal(5, round.DistinctBy(static level => level.Picture).Count()));
        // Players have begun levels that a new version must find again.
        Assert.Equal("forest-m2331612751-d50", row[7].Name);
    }
}
