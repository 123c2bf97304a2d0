/*
 * Checks the rules that a hand-made level must keep. Good builds one scene with twelve differences
 * that breaks no rule, and each test swaps a piece of its text so that a chosen rule is broken or
 * only just kept. The changed scene goes through Folder, Scene.Read, PaintedLevel.Paint and
 * LevelRules.Check, and the test looks at the complaints that come back. The replacements search
 * for exact markup, so the text that Good writes and the rows of the tests have to change
 * together.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Twinsight.Workshop.Tests.Levels;

public sealed class LevelRulesTests
{
    /// <summary>
    /// Put six times in front of ball_1, this makes ball_1 one of 7 similar things. It has to be a
    /// constant, because an attribute argument can only interpolate constant strings.
    /// </summary>
    private const string Ball = """<put o="ball" x="400" y="350" s="0.3"/>""";

    /// <summary>
    /// Good hands these out in turn, so twelve differences give three "missing", three "colour" and
    /// two of each other kind. The row that turns "missing" into "bigger" relies on that count of
    /// three.
    /// </summary>
    private static readonly string[] Kinds = ["missing", "colour", "shape", "mirrored", "moved"];

    // Returns a valid scene: four columns and three rows of balls and of similar discs, far enough apart.
    private static string Good()
    {
        var scene = new StringBuilder($"""<scene>{SceneFolder.Ground}<put o="hedgehog" x="800" y="500"/>""");
        // With i = 4 this writes ball_5 on side A, kind "moved", as a ball at x = 200, y = 500.
        // Even i give balls on side A and odd i give discs on side B. The numbers must stay in
        // step with the test rows: if a searched text no longer occurs, Replace changes nothing
        // and the row tests the valid scene.
        for (int i = 0; i < 12; i++)
            scene.Append($"""<diff name="ball_{i + 1}" side="{"AB"[i % 2]}" kind="{Kinds[i % 5]}"><put o="{(i % 2 == 0 ? "ball" : "disc")}" x="{200 + i % 4 * 400}" y="{200 + i / 4 * 300}"/></diff>""");
        return scene.Append("</scene>").ToString();
    }

    /// <summary>
    /// The caller owns the folder and disposes it. The drawings must be written before the level is
    /// painted, since the scene refers to them by name.
    /// </summary>
    private static SceneFolder Folder(string scene)
    {
        var folder = new SceneFolder(scene);
        folder.WriteDrawing(
            "hedgehog", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="-20 -40 40 40"><path d="M-20 0L0 -40L20 0Z" fill="#7a5148"/></svg>""");
        folder.WriteDrawing("disc",
            """<svg xmlns="http://www.w3.org/2000/svg" viewBox="-50 -100 100 100"><circle cy="-50" r="50" fill="var(--ball,#d24a3c)"/></svg>""");
        // By default the kettle is shown and the fish is hidden. A put with c="fish:inline"
        // therefore shows both ellipses at once, which is the overlap that one row provokes.
        folder.WriteDrawing("sign", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="-50 -100 100 100"><path d="M-50 -100H50V0H-50Z" fill="#2c2a60"/><g stroke="#fff" stroke-width="4" fill="none"><ellipse cy="-50" rx="40" ry="18" display="var(--fish,none)"/><ellipse cy="-50" rx="18" ry="40" display="var(--kettle,inline)"/></g></svg>
            """);
        return folder;
    }

    /// <summary>
    /// A null complaint means that the level must pass, which pins the allowed side of a limit. For
    /// example, the disc of ball_2 is 100 high and stands on its y: at y = 120 it spans 20 to 120
    /// and passes, at y = 70 it spans -30 to 20 and is too close to the edge. Moving ball_2 (side
    /// B) or ball_3 (side A) to x = 260 puts either next to ball_1 (side A), but the expected
    /// complaints differ.
    /// </summary>
    [Theory]
    [InlineData("", "", null)]
    [InlineData("ball_12", "ball_11", "2 differences are named ball_11")]
    [InlineData("ball_12", "ball_13", "not exactly one difference ends in _12")]
    [InlineData("""<put o="hedgehog" x="800" y="500"/>""", "", "the hedgehog is missing")]
    [InlineData("""x="200" y="200"/>""", """x="200" y="200" s="0.4"/>""", "ball_1 is smaller than 45 px")]
    [InlineData("""x="200" y="200"/>""", """x="200" y="200" c="ball:#a4b262"/>""", "ball_1 is too faint")]
    [InlineData("""x="200" y="200"/>""", """x="200" y="200" s="0.44" c="ball:#ccc497"/>""", "ball_1 is too faint for its size")]
    [InlineData("""x="200" y="200"/>""", """x="200" y="200" c="ball:#e0a070"/>""", "ball_1 is invisible to players with deuteranopia")]
    [InlineData("""<put o="ball" x="200" y="500"/>""", """<was><put o="ball" x="80" y="500"/></was><put o="ball" x="200" y="500"/>""", "ball_5 moves too far")]
    [InlineData("""<put o="ball" x="200" y="500"/>""", """<was><put o="ball" x="90" y="500" s="0.6"/></was><put o="ball" x="200" y="500" s="0.6"/>""", "ball_5 moves by only 0 px up or down")]
    [InlineData("""<put o="ball" x="200" y="500"/>""", """<was><put o="ball" x="200" y="420" s="0.6"/></was><put o="ball" x="200" y="500" s="0.6"/>""", null)]
    [InlineData("""<put o="ball" x="200" y="500"/>""", """<was><put o="ball" x="150" y="500"/></was><put o="ball" x="200" y="500"/>""", "ball_5 moves by less than its own size")]
    [InlineData("missing", "bigger", "3 things are only bigger or smaller")]
    [InlineData("""kind="missing"><put o="ball" x="200" y="200"/>""", """kind="bigger"><was><put o="ball" x="200" y="200"/></was><put o="ball" x="200" y="200" s="1.3"/>""", "ball_1 is 1.30 times as big")]
    [InlineData("""<diff name="ball_1" side="A" kind="missing">""", $"""{Ball}{Ball}{Ball}{Ball}{Ball}{Ball}<diff name="ball_1" side="A" kind="bigger">""", "ball_1 is one of 7 similar things")]
    [InlineData("""x="600" y="200"/>""", """x="260" y="200"/>""", "ball_2 and ball_1 overlap")]
    [InlineData("""x="1000" y="200"/>""", """x="260" y="200"/>""", "picture A looks different")]
    [InlineData("""x="600" y="200"/>""", """x="315" y="200"/>""", "ball_2 is so close to ball_1 that")]
    [InlineData("""x="600" y="200"/>""", """x="335" y="200"/>""", null)]
    [InlineData("""x="600" y="200"/>""", """x="600" y="120"/>""", null)]
    [InlineData("""x="600" y="200"/>""", """x="600" y="70"/>""", "ball_2 is too close to the edge")]
    [InlineData("""<put o="disc" x="1400" y="500"/>""", """<put o="ball" x="1400" y="500"/>""", "ball_5 and ball_8 look like one ball that has moved")]
    [InlineData("""<put o="disc" x="1400" y="500"/>""", """<put o="ball" x="1400" y="500" c="ball:#3f6fc0"/>""", null)]
    [InlineData("""<put o="disc" x="1400" y="500"/>""", """<put o="sign" x="1400" y="500" c="fish:inline"/>""", "sign.svg shows 'fish' and 'kettle' on top of each other")]
    public void A_broken_level_rule_is_reported(string good, string bad, string? complaint)
    {
        // Replace throws on an empty search text, so such a row uses the scene unchanged.
        // Otherwise it changes all occurrences, not just the first.
        string scene = good.Length == 0 ? Good() : Good().Replace(good, bad);
        using var folder = Folder(scene);
        var complaints = LevelRules.Check(PaintedLevel.Paint(Scene.Read(folder.Level())));
        // A valid level must give no complaint at all, while a broken one may give others besides
        // the expected one.
        if (complaint is null) Assert.Empty(complaints);
        else Assert.Contains(complaints, c => c.Contains(complaint));
    }

    [Theory]
    [InlineData(3, null)]
    [InlineData(4, "ball_1, ball_2, ball_7, ball_12 all swap blue and red")]
    public void At_most_three_differences_may_swap_the_same_colours(int times, string? complaint)
    {
        // Good has three "colour" differences: ball_2, ball_7 and ball_12. Turning ball_1 into a
        // fourth lets the regex give the same red and blue pair to the first three or to all four,
        // depending on its replacement count. With 3, ball_12 keeps its plain put and the limit is
        // just met.
        using var folder = Folder(new Regex("""kind="colour">(<put o="\w+" x="\d+" y="\d+")""").Replace(
            Good().Replace("""ball_1" side="A" kind="missing""", """ball_1" side="A" kind="colour"""),
            """kind="colour"><was>$1 c="ball:#d24a3c"/></was>$1 c="ball:#3f6fc0" """, times));
        var complaints = LevelRules.Check(PaintedLevel.Paint(Scene.Read(folder.Level())));
        if (complaint is null) Assert.Empty(complaints);
        else Assert.Contains(complaints, c => c.StartsWith(complaint));
    }

    [Fact]
    public void A_moved_object_is_also_valid_in_a_mirrored_level()
    {
        // The ball moves 70 to the right and 70 down, because a purely sideways move is reported
        // by another rule.
        using var folder = Folder(
            Good().Replace("""<put o="ball" x="200" y="500"/>""", """<was><put o="ball" x="130" y="430" s="0.6"/></was><put o="ball" x="200" y="500" s="0.6"/>"""));
        Assert.Empty(LevelRules.Check(PaintedLevel.Paint(Scene.Read(folder.Level() with { IsMirrored = true }))));
    }

    [Fact]
    public void A_drawing_outside_its_viewBox_is_reported_with_the_right_one()
    {
        using var folder = Folder(Good());
        folder.WriteDrawing(
            "hedgehog", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="-20 -40 40 40"><path d="M-20 -40H30V0H-20Z" fill="#7a5148"/></svg>""");
        var complaints = LevelRules.Check(PaintedLevel.Paint(Scene.Read(folder.Level())));
        // The path runs from x = -20 to 30 and from y = -40 to 0, so the suggested box is 50 wide
        // and 40 high. The whole message is compared, so its wording matters here.
        Assert.Contains(complaints, c => c == "hedgehog.svg reaches outside its viewBox: use viewBox=\"-20 -40 50 40\"");
    }
}
