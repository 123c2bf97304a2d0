/*
 * Writes small scenes into a SceneFolder, reads them with Scene.Read and checks the resulting
 * puts, palette, light and differences. The tests cover the split of one file into times of day,
 * nested differences, error messages with line numbers, and colours. Balls reduces a scene to
 * short tuples, so that one comparison covers which balls exist, in which order and on which side
 * of a difference. Each test owns its folder, so the tests share no state.
 */
namespace Twinsight.Workshop.Tests.Levels;

public sealed class SceneTests
{
    [Fact]
    public void Each_time_of_day_is_a_level_with_its_own_objects_and_differences()
    {
        using var folder = new SceneFolder($"""
            <scene hour="day" light="#fff0c4" shade="#47386b" palette="rust:#cf6a35;teal:#4d8c8a">
              <hour name="night" light="#ffdc96" palette="rust:#b0627a"/>
              {SceneFolder.Ground}
              <put o="ball" x="1" at="day"/>
              <group at="night"><diff name="guest_1" side="A" kind="missing"><put o="ball" x="2"/></diff></group>
              <diff name="ball_1" side="A" kind="missing"><put o="ball" x="3"/></diff>
              <diff name="ball_2" side="B" kind="colour" cast="0.1"><was><put o="ball" x="4"/></was><put o="ball" x="5"/></diff>
            </scene>
            """);
        // The scene's own hour keeps the folder's name; the additional hour appends its name to
        // it.
        Assert.Equal(["meadow", "meadow-night"], LevelSource.All(folder.Root).Select(l => l.Name));

        var day = Scene.Read(folder.Level());
        Assert.Equal(["ball_1", "ball_2"], day.Differences.Select(d => d.Name));
        // Each tuple holds x, the index of the difference or -1, and whether the ball belongs to
        // the changed state. By day the group for night is skipped, so ball_1 has index 0 and
        // ball_2 has index 1. The second difference gives two balls: x=4 from its <was>, and x=5
        // as the new look.
        Assert.Equal([(1, -1, false), (3, 0, true), (4, 1, false), (5, 1, true)], Balls(day));
        Assert.Equal("#cf6a35", day.Palette["rust"]);

        // The day's differences don't exist at night: both sides have the ball, and the changed ball looks as before.
        var night = Scene.Read(folder.Level("meadow-night"));
        // Indexes count within one hour: guest_1 comes third in the file's life of differences by
        // neither day nor night, but gets index 0 here because it is the sole difference at night.
        Assert.Equal(["guest_1"], night.Differences.Select(d => d.Name));
        Assert.Equal([(2, 0, true), (3, -1, false), (4, -1, false)], Balls(night));
        // The last put is the ball at x=4 from the <was> of ball_2. The cast of 0.1 belongs to the
        // difference, which doesn't exist at night, so it must not reach this ball.
        Assert.Equal(0, night.Puts[^1].Look.Cast);
        Assert.Equal(Colours.Parse("#ffdc96"), night.Light.Light);
        // The night sets a light but no shade, so it inherits the shade of the scene.
        Assert.Equal(day.Light.Shade, night.Light.Shade);
        // Palettes are merged name by name: the night replaces rust and inherits teal.
        Assert.Equal(("#b0627a", "#4d8c8a"), (night.Palette["rust"], night.Palette["teal"]));
    }

    [Fact]
    public void An_object_can_be_a_difference_at_both_times_of_day()
    {
        // Nesting is allowed here because the two differences never exist at the same hour: ball_1
        // has no "at" and so belongs to the day, while ball_2 belongs to the night.
        using var folder = new SceneFolder("""
            <scene hour="day"><hour name="night"/>
              <diff name="ball_1" side="A" kind="colour">
                <was><diff name="ball_2" at="night" side="B" kind="bigger"><was><put o="ball" x="1"/></was><put o="ball" x="2"/></diff></was>
                <put o="ball" x="3"/>
              </diff>
            </scene>
            """);
        // By day ball_2 falls back to its <was>, x=1, which thereby becomes the old look of
        // ball_1. At night ball_1 falls back to its own <was>, in which ball_2 is active with x=1
        // and x=2.
        Assert.Equal([(1, 0, false), (3, 0, true)], Balls(Scene.Read(folder.Level())));
        Assert.Equal([(1, 0, false), (2, 0, true)], Balls(Scene.Read(folder.Level("meadow-night"))));
    }

    [Theory]
    [InlineData("""<put o="bal" x="1"/>""", "neither the scene's folder nor shared/ has bal.svg")]
    [InlineData("""<put o="ball" flop="1"/>""", "unknown attribute 'flop'")]
    [InlineData("""<put o="ball" x="1,5"/>""", "'1,5' instead of a number")]
    [InlineData("""<put o="ball" at="noon"/>""", "only the hours day, night")]
    [InlineData("""<diff name="../ball_1" side="A" kind="x"><put o="ball"/></diff>""", "small letters and a number")]
    [InlineData("""<diff name="ball_1" side="C" kind="x"><put o="ball"/></diff>""", "side=\"A\" or side=\"B\"")]
    [InlineData("""<diff name="a_1" side="A" kind="x"><diff name="a_2" side="B" kind="x"/></diff>""", "inside another difference")]
    [InlineData("""<was><put o="ball"/></was>""", "must be inside a difference")]
    public void A_mistake_in_a_scene_is_reported_with_its_line(string element, string message)
    {
        using var folder = new SceneFolder($"""
            <scene hour="day">
              <hour name="night"/>
              {element}
            </scene>
            """);
        var fault = Assert.Throws<InvalidDataException>(() => Scene.Read(folder.Level()));
        Assert.Contains("meadow: scene.xml, line 3", fault.Message);
        Assert.Contains(message, fault.Message);
    }

    /// <summary>
    /// The first case has too few numbers. Read as left, top and side, the second has a side of
    /// 300, which is too small, and the third ends at 1000 + 700 = 1700, beyond the 1600 units of
    /// the ground's width.
    /// </summary>
    [Theory]
    [InlineData("700 100")]
    [InlineData("700 100 300")]
    [InlineData("1000 100 700")]
    public void The_preview_square_must_be_inside_the_picture_and_large_enough(string square)
    {
        using var folder = new SceneFolder($"""<scene preview="{square}"/>""");
        Assert.Contains($"preview=\"{square}\"", Assert.Throws<InvalidDataException>(() => Scene.Read(folder.Level())).Message);
    }

    /// <summary>
    /// Without a change the loaf uses the palette's dough-d. If dough alone becomes teal, the brown
    /// shade no longer suits it and must not appear. A shade that the put names itself is used,
    /// even if it equals the palette's.
    /// </summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("dough:teal", false)]
    [InlineData("dough:teal;dough-d:#a8583e", true)]
    public void Another_colour_gets_a_matching_shade(string colours, bool hasShadeOfPalette)
    {
        using var folder = new SceneFolder($"""
            <scene palette="teal:#4d8c8a;dough:#e0984c;dough-d:#a8583e"><put o="loaf" c="{colours}"/></scene>
            """);
        // The path uses dough-d and not dough, so the painted text shows which shade was chosen.
        // The fallback colour differs from the palette's, so it can't be mistaken for it.
        folder.WriteDrawing("loaf", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><path d="M0 0H9V9Z" fill="var(--dough-d,#c4acd4)"/></svg>""");
        var scene = Scene.Read(folder.Level());
        Assert.Equal(hasShadeOfPalette, new Painter(scene).Text(scene.Puts[0]).Contains("#a8583e"));
    }

    /// <summary>
    /// The numbers have alpha in the highest byte, whereas the text has it last: #b5483a80 becomes
    /// 0x80b5483a. Three digits are doubled, so #fa8 is #ffaa88, and a missing alpha means opaque.
    /// </summary>
    [Theory]
    [InlineData("#fa8", 0xffffaa88)]
    [InlineData("#b5483a", 0xffb5483a)]
    [InlineData("#b5483a80", 0x80b5483a)]
    [InlineData("tomato", null)]
    [InlineData("#12345", null)]
    public void Colours_have_the_same_format_as_in_drawings(string text, uint? colour)
    {
        Assert.Equal(colour is not null, Colours.TryParse(text, out var read));
        if (colour is not null) Assert.Equal(colour, (uint)read);
    }

    /// <summary>
    /// Keeps the order of Puts and leaves out other drawings, such as the ground. X is the
    /// translation of the put's matrix, cut to a whole number.
    /// </summary>
    private static IEnumerable<(int X, int Difference, bool New)> Balls(Scene scene) =>
        scene.Puts.Where(p => p.File.EndsWith("ball.svg")).Select(p => ((int)p.Matrix.TransX, p.Difference, p.New));
}
