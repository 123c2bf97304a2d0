/*
 * Checks the catalogue's rules and the classes that extend, repair and fill it, using scenes that
 * the constructor writes to a temporary folder. Make and Level build small catalogues from level
 * names, whose first part names a picture folder, and DrawToys gives a picture enough objects for
 * tests that need many differences. xUnit constructs the class anew for each test case, so a test
 * may redraw or delete pictures without affecting the next. Several tests pass a callback that
 * accepts or refuses each proposed level, which steers the search and records its order.
 */
using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Levels;

namespace Twinsight.Studio.Tests.Catalogue;

/// <summary>Tests the level catalogue with forty plain pictures, each at day and at night.</summary>
public sealed class CatalogueTests : IDisposable
{
    private const int Pictures = 40;

    private readonly string _root = Directory.CreateTempSubdirectory("catalogue").FullName;

    public CatalogueTests()
    {
        for (int i = 0; i < Pictures; i++)
        {
            string folder = Directory.CreateDirectory(Path.Combine(_root, Picture(i))).FullName;
            // Each plain scene has just two differences, cup_1 before pot_2, so a tutorial that
            // shows only one can't point at pot_2. The second hour makes names such as a-night
            // valid.
            File.WriteAllText(Path.Combine(folder, "scene.xml"), """
                <scene hour="day" preview="0 0 400"><hour name="night"/><put o="wall"/>
                  <diff name="cup_1" side="A" kind="missing"/><diff name="pot_2" side="A" kind="missing"/>
                </scene>
                """);
            // The fill differs for each picture: i * 6 runs from 00 to ea (39 * 6 = 234), which
            // still fits the two hex digits.
            File.WriteAllText(Path.Combine(folder, "wall.svg"),
                $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 400"><rect width="400" height="400" fill="#{i * 6:x2}8080"/></svg>""");
        }
    }

    public void Dispose() => Directory.Delete(_root, recursive: true);

    /// <summary>
    /// The number in "comes 1 levels after" counts the levels in between: in "a b a-night" only b
    /// separates the two. The x-night case fails because Make already lists x-night among the
    /// premium levels.
    /// </summary>
    [Theory]
    [InlineData("a b c", "cup_1", 9, null)]
    [InlineData("a b a-night", "cup_1", 9, "a-night comes 1 levels after a")]
    [InlineData("b c b-mirrored", "cup_1", 9, "b-mirrored comes 1 levels after b")]
    [InlineData("b c b-mirrored", "cup_1", 9, "b-mirrored repeats a picture")]
    [InlineData("a b moon", "cup_1", 9, "there is no level 'moon'")]
    [InlineData("a b x-night", "cup_1", 9, "x-night is listed 2 times")]
    [InlineData("a b c", "cup_1", 13, "has 13 differences to find")]
    [InlineData("a b c", "tea_1", 9, "points at tea_1, which doesn't exist in x")]
    [InlineData("a b c", "pot_2", 1, "points at pot_2, but shows only 1")]
    public void A_broken_catalogue_rule_is_reported(string ladder, string first, int differences, string? complaint)
    {
        // The differences go to the tutorial level only; the ladder's levels keep the 8 that Level
        // sets. So 13 breaks the rule for the tutorial alone.
        var complaints = CatalogueRules.Check(Make(ladder, first, differences), _root);
        // A catalogue may break several rules at once, as b-mirrored does in two of the cases, so
        // other complaints beside the expected one are allowed.
        if (complaint is null) Assert.Empty(complaints);
        else Assert.Contains(complaints, c => c.Contains(complaint));
    }

    [Fact]
    public void Every_picture_is_used_before_one_repeats_and_easy_ones_come_first()
    {
        var start = Make("a b c", "cup_1", 9);
        // The higher score stands for the easier picture: zm, the only one with 95, has to be the
        // first that is added, although its folder is the last but one by number.
        var maker = new LadderExtender(start, _root, new LevelBuilder(Path.Combine(_root, "cache")),
            static picture => picture.Picture.StartsWith("zm", StringComparison.Ordinal) ? 95 : 60);
        CatalogueLevel[] added = [.. Enumerable.Range(0, 2 * Pictures - 4).Select(_ => maker.Next(static _ => true))];

        // The premium level is left out on purpose, so exactly one complaint is expected. The
        // ladder has 3 + 76 = 79 levels, and 79 / 5 gives the 15 levels for coins that it asks
        // for.
        var complaints = CatalogueRules.Check(new LevelCatalogue { Tutorial = start.Tutorial, Premium = [], Ladder = [.. start.Ladder, .. added] }, _root);
        Assert.Equal(["there are 0 levels for coins instead of 15, one before every fifth level of the ladder"], complaints);
        Assert.Equal("zm", added[0].Name);
        Assert.Equal(added.Length, added.DistinctBy(static level => level.Name).Count());
        Assert.True(added[^1].Differences > added[0].Differences);
        // All possible differences of these pictures are used now.
        Assert.Throws<InvalidDataException>(() => maker.Next(static _ => true));
    }

    [Fact]
    public void After_an_easy_start_every_fifth_level_is_harder_than_its_neighbours()
    {
        // The index counts from 0 with the tutorial as level 1, so grades[7] belongs to level 8.
        var grades = Enumerable.Range(0, 240).Select(static i => LadderDifficulty.GradeOf(LadderDifficulty.DifficultyOf(i))).ToList();
        Assert.All(grades[..LadderDifficulty.FixedLevels], static grade => Assert.Equal(Difficulty.Easy, grade));
        // Level 8 is the first one that is not easy, and the first hard level comes before level 30.
        Assert.Equal(7, grades.FindIndex(static grade => grade != Difficulty.Easy));
        Assert.InRange(grades.IndexOf(Difficulty.Hard), 15, 28);
        // The range covers levels 20 to 60, 41 in all, of which about three quarters or more must
        // be medium.
        Assert.InRange(grades[19..60].Count(static grade => grade == Difficulty.Medium), 30, 36);

        // The numbers start at 1 because index 0 is the tutorial. So l1 is level 2, and l12 is
        // level 13.
        var ladder = Enumerable.Range(1, 30)
            .Select(static i => Level("l" + i) with { Differences = LadderDifficulty.DifferencesOf(LadderDifficulty.DifficultyOf(i)) }).ToList();
        // Six premium levels fit a ladder of thirty, at one for every five.
        LevelCatalogue catalogue = new()
        {
            Tutorial = Make("a", "cup_1", 5).Tutorial, Premium = [.. Enumerable.Repeat(Level("crown") with { Differences = 12 }, 6)], Ladder = ladder,
        };
        IEnumerable<string> Check() => LadderDifficulty.Check(catalogue);
        Assert.Empty(Check());
        // The catalogue reads this same list, so the change shows in the next Check. Entry 12 is
        // l13, the level after l12; with 12 differences it takes away the lead that l12 must have
        // over both neighbours, which is why the complaint names l12.
        ladder[12] = ladder[12] with { Differences = 12 };
        Assert.Equal(["l12 is not harder than the levels before and after it, but level 13 should be"], Check());
    }

    [Fact]
    public void Levels_for_coins_use_pictures_that_the_ladder_shows_much_earlier_or_later()
    {
        // Only m and n get enough objects for a level with 12 differences; the other pictures have
        // two each. In the ladder below, m stands second, close to the fifth level, and n stands
        // last, at 23.
        foreach (string name in (string[])["m", "n"]) DrawToys(name);
        var catalogue = Make("a m b c d e f g h i j k l o p q r s t u v w n", "cup_1", 5);
        // Removes y, z and za to zn. What remains is a to w, which are in the ladder, and x, which
        // the tutorial and the premium level use.
        foreach (string unlisted in Directory.GetDirectories(_root).Where(static folder => Path.GetFileName(folder)[0] > 'x'))
            Directory.Delete(unlisted, recursive: true);
        string asked = "";
        // The callback accepts the first proposal, since a name is never empty here, and keeps the
        // name so that it can be compared with the result.
        var level = new PremiumLevelChooser(catalogue, _root).ChooseLevelBefore(5, source => (asked = source.Name).Length > 0);
        Assert.Equal((asked, 12), (level.Name, level.Differences));
        Assert.StartsWith("n-", level.Name);
    }

    [Fact]
    public void After_a_picture_changes_only_levels_that_break_a_rule_are_chosen_again()
    {
        DrawToys("m");
        var catalogue = Make("a b m-m25-d50 c", "cup_1", 9);
        var maker = new LadderExtender(catalogue, _root, new LevelBuilder(Path.Combine(_root, "cache")), static _ => 80);

        // When everything is accepted, the level that already holds the place is returned, so a
        // level that breaks no rule stays.
        Assert.Equal("m-m25-d50", maker.ReplaceLevel(3, 9, [], static _ => true)?.Name);
        var asked = new List<string>();
        // Refuses two proposals and takes the third. The current level must be proposed first,
        // then two other names, and the replacement must keep the picture and the difficulty of
        // 0.5.
        var level = maker.ReplaceLevel(3, 9, [], level =>
        {
            asked.Add(level.Name);
            return asked.Count == 3;
        });
        Assert.Equal((asked[^1], "m", 0.5f), (level?.Name, level?.Picture, level?.Difficulty));
        Assert.Equal("m-m25-d50", asked[0]);
        Assert.Equal(3, asked.Distinct().Count());
        // Refusing every proposal yields null, not a level that was refused.
        Assert.Null(maker.ReplaceLevel(1, 9, [], static _ => false));
    }

    [Fact]
    public void Levels_that_repeat_differences_are_replaced_without_changing_earlier_ones()
    {
        DrawToys("m");
        const string complaint = "differences of the last levels of its place";
        // The mirrored level has the same differences.
        var catalogue = Make("a m-m25-d50 b m-mirrored-m25-d50", "cup_1", 9);
        Assert.Contains(CatalogueRules.Check(catalogue, _root), c => c.Contains(complaint));
        int last = catalogue.Ladder.Count;

        var asked = new List<string>();
        // The first proposal is refused to show that the repairer goes on to another one and
        // returns the accepted level, not the first it thought of.
        var chosen = new LadderRepairer(catalogue, _root, last).Repair(level =>
        {
            asked.Add(level.Name);
            return asked.Count > 1;
        });

        // The only change may be at place 4, the later of the two levels that clash; the earlier
        // m-m25-d50 keeps its place.
        var (index, mended) = Assert.Single(chosen!);
        Assert.Equal((last, asked[1], 0.5f), (index, mended.Name, mended.Difficulty));
        Assert.NotEqual(asked[0], asked[1]);
        // Builds a new catalogue from the name alone, which is enough to recreate the mended
        // level, and checks that the complaint is gone.
        Assert.DoesNotContain(CatalogueRules.Check(Make($"a m-m25-d50 b {mended.Name}", "cup_1", 9), _root), c => c.Contains(complaint));
    }

    [Theory]
    [InlineData(5, false)]
    [InlineData(6, true)]
    public void An_object_that_differs_in_more_than_a_quarter_of_the_levels_is_reported(int times, bool isWorn)
    {
        // The kite is in the first levels of the window, and each other level has a cup of its
        // own, so nothing but the kite can be overused. Five being allowed and six not fits a
        // window of 20 to 23 levels.
        var levels = Enumerable.Range(0, CatalogueRules.PropsWindow).Select(i =>
            new LevelSummary("a", new LevelSource("a", "a", ""), i < times ? ["kite"] : ["cup" + i], 0, [], default)).ToList();
        Assert.Equal(isWorn ? ["kite"] : [], CatalogueRules.FindOverusedProps(levels));
    }

    /// <summary>
    /// The cases change one thing at a time: the same things in the same row as the latest visit
    /// are a repetition, but not in another row, not when only the oldest visit had them, and not
    /// when other things stand at the same points.
    /// </summary>
    [Theory]
    [InlineData(3, 3, "hat book lamp door moon harp rake", 0, "repeats 7 differences")]
    [InlineData(3, 9, "hat book lamp door moon harp rake", 0, null)]
    [InlineData(1, 1, "hat book lamp door moon harp rake", 0, null)]
    [InlineData(3, 3, "star nail rope wing fork boat yarn", 0, null)]
    [InlineData(0, 9, "", 9, "9 differences in things that weren't drawn for its place")]
    public void Repeated_or_unrelated_differences_of_a_returning_place_are_reported(int visit, int row, string things, int strays, string? complaint)
    {
        // Thing number i stands at x = 100 * i in the given row, so equal lists in equal rows give
        // equal points. The rectangles are 400 wide and 500 apart and therefore never overlap.
        static LevelSummary Level(int number, int row, string things, int strays = 0) => new("a", new LevelSource("a", "a", "") { Seed = number }, [], strays,
            [.. things.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select((thing, i) => (thing, new SKPoint(100 * i, 100 * row)))],
            SKRectI.Create(500 * number, 0, 400, 400));
        // Visit i uses row i. Only the chosen visit has the seven things; the others have one
        // thing with a unique name, so they can't match. With visit 0, none has them.
        LevelSummary[] visits = [.. Enumerable.Range(1, 3).Select(i => Level(i, i, i == visit ? "hat book lamp door moon harp rake" : $"x{i}"))];
        var complaints = CatalogueRules.FindRepetitions(Level(4, row, things, strays), visits);
        if (complaint is null) Assert.Empty(complaints);
        else Assert.Contains(complaint, Assert.Single(complaints));
    }

    // Writes a scene with forty objects that may differ. Results are cached by the scene's text, so the text contains this test's folder.
    private void DrawToys(string name)
    {
        // Ten kinds stand in ten columns and four rows: i = 39 gives toy9 at x = 1460, y = 840. As
        // i % 10 is odd exactly when i is, all four copies of a kind have the same colour.
        var toys = Enumerable.Range(0, 40).Select(i => $"""<put o="toy{i % 10}" x="{200 + i % 10 * 140}" y="{180 + i / 10 * 220}" s="0.8" c="coat:{(i % 2 == 0 ? "red" : "blue")}"/>""");
        string folder = Path.Combine(_root, name);
        // Overwrites the plain scene of a picture that the constructor made, and still uses its
        // wall.svg, so the name must be one of the forty.
        File.WriteAllText(Path.Combine(folder, "scene.xml"), $"""<scene hour="day" preview="0 0 400" palette="blue:#3f6fc0;red:#d24a3c"><put o="wall" y="-50" sx="4" sy="2.5" form="0"/>{string.Concat(toys)}<!-- {_root} --></scene>""");
        for (int i = 0; i < 10; i++)
            File.WriteAllText(Path.Combine(folder, $"toy{i}.svg"), """
                <svg xmlns="http://www.w3.org/2000/svg" viewBox="-50 -100 100 104"><path d="M-40 0V-96H0L44 -20V0Z" fill="var(--coat,#d24a3c)"/><circle cx="-20" cy="-70" r="14" fill="#fffaf0"/><circle cx="-20" cy="-70" r="5" fill="#2c2230"/><path display="var(--hat,none)" d="M-44 -60H44V0H-44Z" fill="#fffaf0"/></svg>
                """);
    }

    /// <summary>
    /// Gives a to z for 0 to 25 and za to zn for 26 to 39; 38, for example, becomes zm.
    /// </summary>
    private static string Picture(int i) => (i < 26 ? "" : "z") + (char)('a' + i % 26);

    /// <summary>
    /// The tutorial x and the premium level x-night are in each catalogue made here, so a ladder
    /// that names x-night lists it twice.
    /// </summary>
    private static LevelCatalogue Make(string ladder, string first, int differences) => new()
    {
        Tutorial = new TutorialLevel { Name = "x", Difficulty = Difficulty.Easy, Differences = differences, Seconds = 200, First = first, Zoomed = "cup_1" },
        Premium = [Level("x-night") with { Differences = 12, Seconds = 170 }],
        Ladder = [.. ladder.Split(' ').Select(Level)],
    };

    private static CatalogueLevel Level(string name) => new() { Name = name, Difficulty = Difficulty.Easy, Differences = 8, Seconds = 100 };
}
