/*
 * Checks the differences that are generated for a level from its seed and difficulty. Toys and
 * Folder build a scene with many objects, ChangeList.EvaluateAndWrite saves the judged changes
 * beside it, and LevelMaker then generates levels that are compared with each other by seed and by
 * deck. Further tests use ChangeEvaluator directly on small scenes to see which changes are
 * proposed and which fault each one gets. Levels are compared through sets of short texts or
 * positions that describe their puts, where a Difference below 0 marks a put that belongs to no
 * difference.
 */
using System.Text;
using Twinsight.Workshop.Levels.Maker;

namespace Twinsight.Workshop.Tests.Levels;

public sealed class MadeLevelTests
{
    // An asymmetric drawing with a coat in changeable colours and an optional hat.
    private const string Toy = """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="-50 -100 100 104"><path d="M-40 0V-96H0L44 -20V0Z" fill="var(--coat,#d24a3c)"/><circle cx="-20" cy="-70" r="14" fill="#fffaf0"/><circle cx="-20" cy="-70" r="5" fill="#2c2230"/><path display="var(--hat,none)" d="M-44 -60H44V0H-44Z" fill="#fffaf0"/></svg>
        """;

    // The number of different toys. A level changes only a few objects of the same kind.
    private const int Kinds = 10;

    // Returns a scene with four rows of toys and one hand-made difference.
    private static string Toys(int things = 20, int columns = 5)
    {
        var scene = new StringBuilder(
            $"""<scene heroes="king" palette="blue:#3f6fc0">{SceneFolder.Ground}<put o="hedgehog" x="1560" y="500"/><put o="king" x="1480" y="880"/>""");
        // The hand-made difference is the only put at x = 60, and a test finds it by that number.
        scene.Append("""<diff name="toy_1" side="A" kind="missing"><put o="toy" x="60" y="500"/></diff>""");
        // With 5 columns, i = 7 gives toy7 with a blue coat at x = 200 + 2 * 1400 / 5 = 760 and y
        // = 180 + 220 = 400. Both sizes in use, 20 in 5 columns and 40 in 10, fill four rows.
        // Since Kinds is even, toys with the same drawing also have the same coat colour.
        for (int i = 0; i < things; i++)
            scene.Append($"""<put o="toy{i % Kinds}" x="{200 + i % columns * 1400 / columns}" y="{180 + i / columns * 220}" s="0.7"{(i % 2 == 0 ? "" : """ c="coat:blue" """)}/>""");
        return scene.Append("</scene>").ToString();
    }

    private static SceneFolder Folder(string scene)
    {
        var folder = new SceneFolder(scene);
        // The drawings have the same content but different names, so objects are told apart here
        // by drawing name and not by looks.
        foreach (string drawing in new[] { "toy", "king", "hedgehog" }.Concat(Enumerable.Range(0, Kinds).Select(i => $"toy{i}")))
            folder.WriteDrawing(drawing, Toy);
        return folder;
    }

    [Fact]
    public void A_seed_always_gives_the_same_twelve_valid_differences()
    {
        using var folder = Folder(Toys());
        var level = folder.Level() with { Seed = 17, Difficulty = 0.5f };
        // This has to be read before the list of changes is written, or the comparison below would
        // no longer set direct judging against the saved list.
        var judged = PaintedLevel.Paint(Scene.Read(level));
        Assert.Empty(LevelRules.Check(judged));
        // The king is listed in the scene's heroes, so no generated difference may touch it.
        Assert.All(judged.Scene.Puts.Where(p => p.Drawing == "king"), p => Assert.Equal(-1, p.Difference));

        // Groups the differences by the part of the name before the underscore, so toy3_1 and
        // toy3_2 would count as two of toy3. A name without an underscore would make the range
        // throw.
        Assert.All(judged.Scene.Differences.GroupBy(d => d.Name[..d.Name.IndexOf('_')]), alike => Assert.InRange(alike.Count(), 1, 2));

        // The saved list of changes gives the same differences as judging the scene directly, and another seed gives others.
        ChangeList.EvaluateAndWrite(folder.SceneFile);
        Assert.True(ChangeList.IsCurrent(level));
        Assert.Equal(Differences(level), Differences(level));
        Assert.Equal(judged.Scene.Differences, Scene.Read(level).Differences);
        Assert.NotEqual(Differences(level), Differences(level with { Seed = 18 }));
        Assert.Empty(LevelRules.Check(PaintedLevel.Paint(Scene.Read(level with { IsMirrored = true, Difficulty = 1 }))));

        // Changing only a fill colour in one drawing must be enough to make the saved list out of
        // date, although the scene itself is the same.
        folder.WriteDrawing("toy1", Toy.Replace("#fffaf0", "#f6cf7a"));
        Assert.False(ChangeList.IsCurrent(level));
    }

    [Fact]
    public void An_object_with_a_hand_made_difference_may_only_differ_in_another_way()
    {
        using var folder = Folder(Toys());
        var scene = Scene.ReadWithGuests(folder.Level());
        // Change.Thing is an index into scene.Puts, which leads from a verdict back to the
        // object's position. The toy at x = 60 is already "missing" by hand, so that kind must not
        // be proposed again, but "bigger" must be.
        var kinds = new ChangeEvaluator(scene).All().Where(v => scene.Puts[v.Change.Thing].Matrix.TransX == 60).Select(v => v.Change.Kind).ToHashSet();
        Assert.DoesNotContain("missing", kinds);
        Assert.Contains("bigger", kinds);
    }

    [Fact]
    public void Consecutive_levels_share_at_most_two_places_at_any_difficulty()
    {
        using var folder = Folder(Toys(things: 40, columns: 10));
        ChangeList.EvaluateAndWrite(folder.SceneFile);
        var maker = new LevelMaker(folder.Level());
        // Seeds 3 to 10 run through the difficulties 0, 0.4 and 0.8 in turn, so neighbours always
        // differ in difficulty too. Puts marked New are left out, so a place is taken from the old
        // state of a difference and not from the spot where a changed object ends up.
        var spots = Enumerable.Range(3, 8).Select(seed => maker.Generate(seed, seed % 3 * 0.4f).Puts.Where(p => p is { Difference: >= 0, New: false })
            .Select(p => (p.Matrix.TransX, p.Matrix.TransY)).ToHashSet()).ToList();
        // Zipping the list with itself shifted by one compares each level with the next one.
        Assert.All(spots.Zip(spots.Skip(1)), static pair => Assert.InRange(pair.First.Intersect(pair.Second).Count(), 0, 2));
    }

    [Theory]
    // In a picture with few objects, some differences appear in more than a quarter of the levels.
    [InlineData(20, 5, 9)]
    [InlineData(40, 10, 6)]
    public void Consecutive_levels_share_at_most_a_third_of_their_differences_and_none_is_in_most_levels(int things, int columns, int most)
    {
        using var folder = Folder(Toys(things, columns));
        ChangeList.EvaluateAndWrite(folder.SceneFile);
        var maker = new LevelMaker(folder.Level());
        // Levels from the middle of one deck to the middle of the next, with changing difficulty.
        var levels = Enumerable.Range(62, 26).Select(seed => DifferencesOf(maker.Generate(seed, seed % 3 * 0.4f))).ToList();
        // Four is a third of the twelve differences in a level.
        Assert.All(levels.Zip(levels.Skip(1)), static pair => Assert.InRange(pair.First.Intersect(pair.Second).Count(), 0, 4));

        // DifferencesOf returns a set, so a difference counts once per level and the highest count
        // is the number of levels in the deck that contain it.
        var deck = maker.GenerateDeck(1, 0.5f).SelectMany(static level => DifferencesOf(level.Scene));
        Assert.InRange(deck.CountBy(static difference => difference).Max(static difference => difference.Value), 1, most);
    }

    [Fact]
    public void Each_deck_starts_with_another_selection_of_differences()
    {
        using var folder = Folder(Toys(things: 40, columns: 10));
        ChangeList.EvaluateAndWrite(folder.SceneFile);
        var maker = new LevelMaker(folder.Level());
        // Every hundredth seed is the first level of a new deck.
        var levels = Enumerable.Range(1, 6).Select(deck => maker.Generate(100 * deck, 0.5f).Puts.Where(p => p.Difference >= 0)
            .Select(p => $"{p.Drawing} {p.Matrix.TransX} {p.Matrix.ScaleX} {p.Colours} {p.New}").ToHashSet()).ToList();
        // The limit is three quarters in integer arithmetic, so 13 entries allow 13 * 3 / 4 = 9
        // shared ones. A difference with an old and a new put gives an entry for each.
        Assert.All(levels.Zip(levels.Skip(1)), static pair => Assert.InRange(pair.First.Intersect(pair.Second).Count(), 0, pair.First.Count * 3 / 4));
    }

    [Fact]
    public void Some_objects_differ_from_the_drawn_level_in_both_pictures()
    {
        using var folder = Folder(Toys(things: 40, columns: 10));
        ChangeList.EvaluateAndWrite(folder.SceneFile);
        var maker = new LevelMaker(folder.Level());
        // Describes the puts that belong to no difference and so look the same in both pictures.
        HashSet<string> Common(Scene scene) => [.. scene.Puts.Where(put => put.Difference < 0).Select(put => $"{put.Drawing} {put.Matrix.TransX} {put.Colours}")];
        HashSet<string> drawn = Common(Scene.ReadWithGuests(folder.Level())), one = Common(maker.Generate(1, 0.5f)), other = Common(maker.Generate(2, 0.5f));
        // What is left after Except are objects whose drawing, place or colours don't occur in the
        // drawn level. Objects that are merely gone from both pictures don't count.
        Assert.InRange(one.Except(drawn).Count(), 3, 9);
        // At least two of them must also be absent from the level with seed 2, so the variation
        // depends on the seed.
        Assert.InRange(one.Except(drawn).Except(other).Count(), 2, 9);
    }

    [Fact]
    public void Objects_that_belong_to_the_place_are_preferred_and_none_seems_to_have_moved_away()
    {
        // Two rows of seven alternate teddies and cacti between the rows of toys. For example, i =
        // 9 is a cactus at x = 130 + 2 * 200 = 530 and y = 290 + 440 = 730.
        string strays = string.Concat(Enumerable.Range(0, 14).Select(i => $"""<put o="{(i % 2 == 0 ? "teddy" : "cactus")}" x="{130 + i % 7 * 200}" y="{290 + i / 7 * 440}" s="0.7"/>"""));
        using var folder = Folder(Toys(things: 40, columns: 10).Replace("</scene>", strays + "</scene>"));
        Directory.CreateDirectory(Path.Combine(folder.Root, "shared"));
        // These drawings go to the shared folder and not through WriteDrawing like the toys.
        foreach (string stray in new[] { "teddy", "cactus" }) File.WriteAllText(Path.Combine(folder.Root, "shared", stray + ".svg"), Toy);
        ChangeList.EvaluateAndWrite(folder.SceneFile);
        var levels = new LevelMaker(folder.Level()).GenerateDeck(1, 0.5f).Select(level => level.Scene).ToList();
        // Makes sure that the scene has strays at all. Without any, the upper limit below would
        // hold for every level and prove nothing.
        Assert.Contains(Scene.ReadWithGuests(folder.Level()).Puts, put => DrawingFamilies.IsStray(put, "meadow"));
        Assert.All(levels, level =>
        {
            // A difference can have several puts, such as its old and new state, so they are
            // reduced to one per difference before counting.
            var strays = level.Puts.Where(put => put.Difference >= 0 && DrawingFamilies.IsStray(put, "meadow")).DistinctBy(put => put.Difference);
            Assert.InRange(strays.Count(), 0, ChangeSelection.MaxStrays);
            foreach (string kind in new[] { "bigger", "mirrored" }) Assert.InRange(level.Differences.Count(difference => difference.Kind == kind), 0, 1);
            // If two objects with the same drawing were missing, a player could take them for one
            // object that has moved. Each drawing may therefore occur only once among the missing
            // ones.
            Assert.All(level.Puts.Where(put => put.Difference >= 0 && level.Differences[put.Difference].Kind == "missing").CountBy(put => put.Drawing),
                gone => Assert.Equal(1, gone.Value));
        });
    }

    [Fact]
    public void A_picture_with_too_few_objects_is_an_error()
    {
        // Five things fill a single row with toy0 to toy4, too few for a generated level. The seed
        // matters, because it asks for generated differences.
        using var folder = Folder(Toys(things: 5));
        var fault = Assert.Throws<InvalidDataException>(() => Scene.Read(folder.Level() with { Seed = 1 }));
        Assert.Contains("add guests", fault.Message);
    }

    /// <summary>
    /// A null fault means that the change must be accepted, and many rows come in pairs on both
    /// sides of a limit. The left edge of a guest toy at scale 0.9 is 36 from its x, so at 894 it
    /// stands at 858 and still touches the ball, while at 906 it stands at 870 and passes. In the
    /// row with "moved 0,-118" the toy goes from y = 560 to 442, which sets it on the board, whose
    /// top edge is at 440.
    /// </summary>
    [Theory]
    [InlineData("""<put o="toy" x="800" y="500" s="0.7"/>""", "missing", null)]
    [InlineData("""<put o="toy" x="300" y="500" s="0.5"/><put o="toy" x="500" y="500" s="0.5"/><put o="toy" x="800" y="500" s="0.5"/>""", "missing", null)]
    [InlineData("""<put o="toy" x="300" y="500" s="0.5"/><put o="toy" x="500" y="500" s="0.5"/><put o="toy" x="800" y="500" s="0.5"/><put o="toy" x="999" y="500" s="0.5"/>""", "missing", "one of many similar things")]
    [InlineData("""<put o="board" x="800" y="480"/><put o="toy" x="800" y="560" s="0.6" may="moved"/>""", "moved 0,-118", null)]
    [InlineData("""<put o="toy" x="800" y="500" s="1.4"/>""", "missing", "changes too much")]
    [InlineData("""<put o="toy" x="800" y="500" s="0.4"/>""", "missing", "smaller than 45 px")]
    [InlineData("""<put o="ball" x="800" y="500" c="ball:#a4b262"/>""", "missing", "too faint")]
    [InlineData("""<put o="ball" x="800" y="500" s="0.7" may="mirrored"/>""", "mirrored", "changes nothing")]
    [InlineData("""<put o="ball" x="800" y="500" s="0.7"/><guest o="toy" x="800" y="510" s="0.7"/>""", "missing", "covers the ball")]
    [InlineData("""<put o="ball" x="800" y="500"/><guest o="toy" x="876" y="500" s="0.9"/>""", "missing", "touches the ball")]
    [InlineData("""<put o="ball" x="800" y="500"/><guest o="toy" x="894" y="500" s="0.9"/>""", "missing", "touches the ball")]
    [InlineData("""<put o="ball" x="800" y="500"/><guest o="toy" x="906" y="500" s="0.9"/>""", "missing", null)]
    [InlineData("""<guest o="lamp" x="800" y="400"/>""", "missing", "has nothing to hang from")]
    [InlineData("""<put o="shaded" x="800" y="500" may="mirrored"/>""", "mirrored", "too similar when mirrored")]
    [InlineData("""<put o="boat" x="800" y="500" s="1.2" may="mirrored"/>""", "mirrored", "too similar when mirrored")]
    [InlineData("""<put o="toy" x="800" y="500" s="0.7"/>""", "mirrored", "changes too little when mirrored")]
    [InlineData("""<put o="swan" x="800" y="500" s="1.3" may="mirrored"/>""", "mirrored", null)]
    [InlineData("""<put o="toy" x="800" y="500" s="0.7"/><put o="shadow" x="775" y="502"/>""", "missing", "leaves its shadow")]
    [InlineData("""<put o="toy" x="800" y="500" may="missing"/><put o="board" x="800" y="468"/>""", "missing", "mostly hidden")]
    [InlineData("""<put o="toy" x="800" y="500" may="missing"/><put o="board" x="800" y="458" sy="0.1"/>""", "missing", null)]
    [InlineData("""<put o="ball" x="800" y="500" s="0.5" c="ball:#8a9858"/>""", "missing", "hardly stands out")]
    [InlineData("""<put o="ball" x="800" y="500" s="1.1" c="ball:#8a9858"/>""", "missing", null)]
    [InlineData("""<put o="dotted" x="800" y="500"/>""", "detail dots:inline", "small pieces")]
    [InlineData("""<put o="halves" x="800" y="500" s="0.6"/>""", "colour left:#3f9fa8;right:#d24a3c", "nearly the same colours")]
    [InlineData("""<put o="beachball" x="800" y="500" s="0.7"/>""", "colour left:#3f9fa8;right:#d24a3c", "only swaps its own colours")]
    [InlineData("""<put o="window" x="800" y="500"/><put o="ball" x="300" y="500" c="ball:#3f9fa8"/>""", "colour bars:#3f9fa8", "only thin lines")]
    [InlineData("""<put o="window" x="800" y="500"/>""", "shape fish:none;kettle:inline", null)]
    public void The_judge_reports_what_is_wrong_with_a_change(string things, string change, string? fault)
    {
        using var folder = Folder($"<scene>{SceneFolder.Ground}{things}</scene>");
        // The lamp hangs down from its origin: its viewBox starts at y = 0, while the standing
        // drawings end there.
        folder.WriteDrawing(
            "lamp", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="-40 0 80 80"><path d="M-30 0H30V60L0 80L-30 60Z" fill="#d24a3c"/></svg>""");
        // The outline is symmetric and only the shading differs between the halves, so mirroring
        // keeps the silhouette.
        folder.WriteDrawing("shaded", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="-50 -100 100 100"><path d="M-50 -100H50V0H-50Z" fill="#d24a3c"/><path d="M0 -100H50V0H0Z" fill="#7a2030"/></svg>""");
        // Both halves have the same area, so swapping their colours leaves the object with equal
        // amounts of each colour.
        folder.WriteDrawing("halves", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="-50 -100 100 100"><path d="M-50 -100H0V0H-50Z" fill="var(--left,#d24a3c)"/><path d="M0 -100H50V0H0Z" fill="var(--right,#3f9fa8)"/></svg>""");
        // The outer stripes take 60 of the width and the middle one 40, so a swap does change the
        // amounts, unlike with the halves, and another fault is expected.
        folder.WriteDrawing("beachball", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="-50 -100 100 100"><path d="M-50 -100H-20V0H-50ZM20 -100H50V0H20Z" fill="var(--left,#d24a3c)"/><path d="M-20 -100H20V0H-20Z" fill="var(--right,#3f9fa8)"/></svg>""");
        // The bars are strokes only 4 wide, so recolouring them changes little of the picture. The
        // fish is shown and the kettle hidden until a change turns both around.
        folder.WriteDrawing("window", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="-60 -120 120 120"><path d="M-60 -120H60V0H-60Z" fill="#2c2a60"/><path d="M-54 -114H54V-6H-54ZM0 -114V-6M-54 -60H54" stroke="var(--bars,#d24a3c)" stroke-width="4" fill="none"/><g stroke="#fff" stroke-width="6" fill="none"><ellipse cy="-60" rx="44" ry="20" display="var(--fish,inline)"/><ellipse cy="-60" rx="20" ry="44" display="var(--kettle,none)"/></g></svg>""");
        folder.WriteDrawing("boat", Toy);
        // The tall part stands on the left and the low part reaches to the right, so mirroring
        // visibly changes the outline.
        folder.WriteDrawing("swan", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="-50 -100 100 100"><path d="M-48 0V-96H-20V-36H48V0Z" fill="#d24a3c"/></svg>""");
        folder.WriteDrawing("board", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="-160 -40 320 40"><path d="M-160 -40H160V0H-160Z" fill="#4a4474"/></svg>""");
        // The four hidden dots are 16 wide and lie far apart near the corners, so showing them
        // changes only small separate spots.
        folder.WriteDrawing("dotted", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="-50 -100 100 100"><path d="M-50 -100H50V0H-50Z" fill="#fffaf0"/><path display="var(--dots,none)" d="M-40 -90H-24V-74H-40ZM24 -90H40V-74H24ZM-40 -26H-24V-10H-40ZM24 -26H40V-10H24Z" fill="#2c2230"/></svg>""");
        folder.WriteDrawing("shadow", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="-50 -10 100 20"><ellipse rx="50" ry="10" fill="#4a4474"/></svg>""");
        // Changes are found by the end of their text, and the last match is taken when several
        // objects offer the same kind. Last throws if there is none, so a row also fails when its
        // change isn't proposed at all.
        var verdict = new ChangeEvaluator(Scene.ReadWithGuests(folder.Level())).All().Last(v => v.Change.ToString().EndsWith(change));
        if (fault is null) Assert.Null(verdict.Fault);
        else Assert.Contains(fault, verdict.Fault);
    }

    [Theory]
    [InlineData("""<put o="toy" x="800" y="500" maynot="missing"/>""", "missing")]
    [InlineData("""<group maynot="change"><put o="toy" x="800" y="500"/></group>""", "")]
    [InlineData("""<put o="toy" x="800" y="500"/><put o="ball" x="790" y="450"/>""", "0 missing")]
    [InlineData("""<put o="sound" x="800" y="500"/>""", "moved")]
    [InlineData("""<put o="ground" x="800" y="480" s="0.2"/><put o="toy" x="800" y="560" s="0.6"/>""", "1 moved")]
    [InlineData("""<put o="awake" x="800" y="500"/>""", "mirrored")]
    [InlineData("""<put o="asleep" x="800" y="500"/>""", "mirrored")]
    public void No_change_is_proposed_that_the_scene_forbids_or_that_leaves_an_object_in_the_air(string things, string change)
    {
        // No ground is added here, unlike in the test of the judge, so a row that needs something
        // to stand on brings it along.
        using var folder = Folder($"<scene>{things}</scene>");
        folder.WriteDrawing("sound", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="-50 -50 100 100"><path d="M-40 -40V40M0 -45V45M40 -48V48" stroke="#d24a3c" stroke-width="7"/></svg>""");
        // These drawings are asymmetric, but their faces look to the front.
        folder.WriteDrawing("awake", Toy.Replace("</svg>", """<circle cx="10" cy="-70" r="5" fill="#2c2230"/></svg>"""));
        folder.WriteDrawing("asleep", Toy.Replace("</svg>", """<path d="M-26 -40q6 -6 12 0M4 -40q6 -6 12 0" stroke="#2c2230" stroke-width="3"/></svg>"""));
        // Looks at all proposed changes whatever their verdict, so a forbidden change must not
        // even appear with a fault.
        Assert.DoesNotContain(new ChangeEvaluator(Scene.ReadWithGuests(folder.Level())).All(), v => v.Change.ToString().Contains(change));
    }

    [Fact]
    public void A_reflection_changes_together_with_its_object()
    {
        // The ground comes first, so the reflection at x = 800 has index 1 and its toy index 2,
        // while the guest reflection has index 3 and its toy index 4. A negative sy turns the
        // drawing upside down below the object.
        using var folder = Folder($"""<scene>{SceneFolder.Ground}<put o="toy" x="800" y="502" sy="-0.6" opacity="0.2"/><put o="toy" x="800" y="500"/><guest o="toy" x="300" y="502" sy="-0.6"/><put o="toy" x="300" y="500"/></scene>""");
        var scene = Scene.ReadWithGuests(folder.Level());
        // Removing or recolouring the toy has to include its reflection, so both lists hold two
        // puts.
        Assert.Equal(2, Change.Create(scene, 2, "missing", "").Before.Count);
        Assert.Equal(2, Change.Create(scene, 2, "colour", "coat:#3f6fc0").After.Count);
        // A reflection that appears only as a guest doesn't belong to a permanent object.
        Assert.Single(Change.Create(scene, 4, "missing", "").Before);
    }

    /// <summary>
    /// Joins all puts of a difference into one text, so two levels share a difference only if its
    /// places, scale, colours and old and new states agree. The number of the difference is left
    /// out, because the same change can have another number in another level.
    /// </summary>
    private static HashSet<string> DifferencesOf(Scene scene) => [.. scene.Puts.Where(static put => put.Difference >= 0).GroupBy(static put => put.Difference)
        .Select(static its => string.Join(' ', its.Select(static put => $"{put.Drawing} {put.Position} {put.Matrix.ScaleX} {put.Colours} {put.New}")))];

    /// <summary>
    /// Stricter than DifferencesOf: it keeps the number of each difference, the whole matrix and
    /// the order of the puts, as the same seed must repeat all of them.
    /// </summary>
    private static IEnumerable<string> Differences(LevelSource level) =>
        Scene.Read(level).Puts.Where(p => p.Difference >= 0).Select(p => $"{p.Difference} {p.New} {p.Drawing} {string.Join(' ', p.Matrix.Values)} {p.Colours}");
}
