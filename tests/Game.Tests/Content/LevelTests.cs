/*
 * Checks how Level reads the text in g, what the catalogue's JSON fills in, and what makes two
 * levels equal. No game is started: levels are built directly, by RuntimeJsonProvider or by Clone.
 * The expected JSON also fixes the order of the written fields.
 */
namespace Twinsight.Game.Tests;

public sealed class LevelTests
{
    /// <summary>
    /// A bad part is replaced alone: in "3,,-1" the empty part and the negative one become 5. With
    /// two, four or no parts the whole text is dropped for 5, 5, 5.
    /// </summary>
    [Theory]
    [InlineData("3,4,5", 3, 4, 5)]
    [InlineData("3, 4 ,x", 3, 4, 5)]
    [InlineData("3,,-1", 3, 5, 5)]
    [InlineData("3,4", 5, 5, 5)]
    [InlineData("3,4,5,6", 5, 5, 5)]
    [InlineData("", 5, 5, 5)]
    public void Unreadable_counts_of_differences_become_five(string text, params int[] counts) =>
        Assert.Equal(counts, new Level { g = text }.DiffCount);

    [Fact]
    public void A_level_has_the_values_of_the_catalogue_and_defaults_for_the_rest()
    {
        var level = new RuntimeJsonProvider()
            .FromJson<Levels>("""{"levels":[{"url":"/levels/forest","v":12,"d":"m","o":7,"t":110,"x":1}]}""")!.levels!.Single();
        Assert.Equal(("/levels/forest", "/levels/forest", 12, "m", 7, 110, 0), (level.ContentUrl, level.Id, level.v, level.d, level.o, level.t, level.l));
        Assert.Null(level.DiffCount);
        Assert.False(level.IsPremium || level.s || level.n);
        Assert.Equal("""{"url":"/levels/forest","l":0,"v":12,"d":"m","o":7,"s":false,"n":false,"t":110,"g":null}""", new RuntimeJsonProvider().ToJson(level));
    }

    [Fact]
    public void A_repeated_level_differs_from_the_first_one()
    {
        var level = new Level("/levels/forest", false, 1) { Index = 3, IsPremium = true };
        var again = level.Clone();
        Assert.Equal(level, again);
        Assert.Equal((level.Hash, 3, true), (again.Hash, again.Index, again.IsPremium));
        again = level.Clone();
        again.Loop = 2;
        Assert.Equal("/levels/forest_(2)", again.Id);
        Assert.NotEqual(level, again);
        Assert.NotEqual(level.Hash, again.Hash);
    }
}
