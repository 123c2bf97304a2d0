/*
 * Tests the calendar that gives three levels to each day of 2024. The constructor writes a
 * catalogue and 15 small scenes, three for each season and three for any season, and then creates
 * the DayLevels that the tests share. One test walks the whole published list and looks up each of
 * its addresses; the others check the change of seasons and names that must give nothing.
 */
using System.Text.Json;
using Twinsight.Workshop.Catalogue;

namespace Twinsight.Workshop.Tests.Catalogue;

public sealed class DayLevelsTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("twinsight-days").FullName;
    private readonly DayLevels _days;

    public DayLevelsTests()
    {
        string[] kinds = ["any", "spring", "summer", "autumn", "winter"];
        static CatalogueLevel Line(string name) => new() { Name = name, Difficulty = Difficulty.Easy, Differences = 1, Seconds = 10 };
        // The ladder begins with the five scenes numbered 0, at day and at night. These are the
        // ones that the calendar must leave out.
        File.WriteAllText(Path.Combine(_folder, LevelCatalogue.FileName), JsonSerializer.Serialize(new
        {
            Tutorial = new TutorialLevel { Name = "any0", Difficulty = Difficulty.Easy, Differences = 1, Seconds = 10, First = "cup_1", Zoomed = "cup_1" },
            Premium = Array.Empty<CatalogueLevel>(),
            // any1 and any2 are listed without their night versions, so that the two versions of a place are not neighbours.
            Ladder = kinds.SelectMany(static kind => (CatalogueLevel[])[Line(kind + "0"), Line(kind + "0-night")]).Append(Line("any1")).Append(Line("any2")),
        }));
        foreach (string kind in kinds)
        {
            for (int i = 0; i < 3; i++)
            {
                string scene = Directory.CreateDirectory(Path.Combine(_folder, kind + i)).FullName;
                // The scenes called "any" get an empty season, and all scenes also have a night
                // version.
                File.WriteAllText(Path.Combine(scene, "scene.xml"), $"""<scene hour="day" season="{(kind == "any" ? "" : kind)}"><hour name="night"/></scene>""");
            }
        }
        // Created last, when the catalogue and all scenes are on disk.
        _days = new DayLevels(_folder);
    }

    public void Dispose() => Directory.Delete(_folder, true);

    [Fact]
    public void Each_day_of_the_year_has_three_levels_of_its_own()
    {
        using var list = JsonDocument.Parse(DayLevels.List);
        var levels = list.RootElement.GetProperty("levels").EnumerateArray()
            .Select(level => (Url: level.GetProperty("url").GetString()!, Place: level.GetProperty("s").GetInt32())).ToArray();
        // 2024 is a leap year: 366 days with 3 levels each make 1098.
        Assert.Equal(1098, levels.Length);
        Assert.Equal([("/dc/2024_01_01_1", 1), ("/dc/2024_01_01_2", 2), ("/dc/2024_01_01_3", 3), ("/dc/2024_01_02_1", 1)], levels[..4]);
        Assert.Contains(("/dc/2024_02_29_3", 3), levels);

        // Find takes the name without the "/dc/" of the address.
        var sources = levels.Select(level => _days.Find(level.Url["/dc/".Length..])!).ToArray();
        // Only 15 scenes serve 1098 levels, so a scene has to return under a different name each
        // time.
        Assert.Equal(1098, sources.DistinctBy(static source => source.Name).Count());
        // The first pictures of the ladder are not used in the calendar.
        Assert.DoesNotContain(sources.Select(static source => source.Picture).Distinct(), static picture => picture.Contains('0'));
        // The list has the three levels of a day next to each other, so every chunk is one day.
        // They must come from three different scenes and get strictly harder.
        Assert.All(sources.Chunk(3), static day =>
        {
            Assert.Equal(3, day.DistinctBy(static source => source.File).Count());
            Assert.True(day[0].Difficulty < day[1].Difficulty && day[1].Difficulty < day[2].Difficulty);
        });
    }

    /// <summary>
    /// The dates lie on the borders of the seasons: winter runs from 1 December to the end of
    /// February, and 1 March is spring. Only the first level of a day follows the season; levels 2
    /// and 3 use pictures for any time of the year.
    /// </summary>
    [Theory]
    [InlineData("2024_12_01_1", "winter")]
    [InlineData("2024_02_29_1", "winter")]
    [InlineData("2024_03_01_1", "spring")]
    [InlineData("2024_08_31_1", "summer")]
    [InlineData("2024_11_30_1", "autumn")]
    [InlineData("2024_11_30_2", "any")]
    [InlineData("2024_11_30_3", "any")]
    public void The_first_level_of_a_day_matches_its_season(string name, string picture) => Assert.StartsWith(picture, _days.Find(name)?.Picture);

    /// <summary>
    /// The cases are an empty name, a day that does not exist, another year, a fourth level,
    /// numbers without leading zeros and a missing level number. All give null and no exception.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("2024_02_30_1")]
    [InlineData("2023_05_03_1")]
    [InlineData("2024_05_03_4")]
    [InlineData("2024_5_3_1")]
    [InlineData("2024_05_03")]
    public void An_invalid_name_gives_no_level(string name) => Assert.Null(_days.Find(name));
}
