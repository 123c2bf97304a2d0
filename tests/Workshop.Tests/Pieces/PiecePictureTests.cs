/*
 * Paints a small scene as a picture made of pieces and checks the resulting tree of nodes, its
 * images and the rules of PieceRules. Most of the work goes through Paint, which reads the scene
 * file again at each call, so a test that needs another scene calls WriteScene first. The tests of
 * the rules change a painted tree and look for the matching complaint. Nodes are found by
 * generated names such as "5_ball", so a change in naming or numbering affects many tests here.
 */
using Twinsight.Framework.Net.ContentSystem;
using Twinsight.Workshop.Pieces;
using Twinsight.Workshop.Tests.Levels;

namespace Twinsight.Workshop.Tests.Pieces;

public sealed class PiecePictureTests : IDisposable
{
    /// <summary>
    /// The test framework creates an instance for each test case, so a test may overwrite this
    /// scene without affecting others. The scene has one piece with a shadow, one made of two balls
    /// that moves, an effect and a reward.
    /// </summary>
    private readonly SceneFolder _folder = new("""
        <scene number="1" sun="0.5 0.2">
          <put o="ground" x="0" y="0" sy="1.5" form="0"/>
          <piece step="2" o="ball" x="500" y="900" cast="0.3"/>
          <piece step="1" name="second" move="0 -40" seconds="2"><put o="ball" x="540" y="930" c="ball:#4d8c8a"/><put o="ball" x="600" y="930"/></piece>
          <fx step="1" name="spark" x="200" y="300" o="ball"/>
          <reward name="guest" o="ball" x="990" y="1000" fade="2"/>
        </scene>
        """);

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void The_nodes_have_the_names_that_the_game_expects()
    {
        var picture = Paint();
        // Drawn nodes follow the order of the scene, not of the steps: the ball of step 2 comes
        // before "second" of step 1, and a shadow comes before its piece. The children of the top
        // node, checked next, are sorted by step instead.
        Assert.Equal(
            ["Background/background", "Group 2/3_ball-shadow_fx", "Line Group 2/ball-lines", "Group 2/5_ball", "Line Group 1/second-lines", "Group 1/7_second",
                "Group 1/8_spark_fx", "Additional/guest"],
            picture.DrawnNodes().Select(d => $"{d.Parent.name}/{d.Node.name}"));
        Assert.Equal(["Background", "Lines", "Group 1", "Group 2", "Additional"], picture.Top.children.Select(n => n.name));

        var ball = picture.DrawnNodes().Single(d => d.Node.name == "5_ball");
        // The ball stands in the middle, 500 above the lower edge, and its own centre is 50 higher.
        Assert.Equal(0, ball.Node.x, 1f);
        // Nodes measure y upwards from the lower edge, at 1400 in the scene: 1400 - 900 = 500,
        // plus 50 for the ball's centre. They measure x from the middle, so 500 in the scene
        // becomes 0.
        Assert.Equal(550, ball.Node.y, 1f);
        // The 1 is the number of the scene; the step of this piece is 2.
        Assert.Equal("1-ball", $"{ball.Node.piece!.number}{ball.Node.piece.idByTime}");
        var alive = picture.DrawnNodes().Single(d => d.Node.name == "7_second").Node.effect!;
        // The scene's y points down and the node's y points up, so move="0 -40" becomes moveY 40.
        Assert.Equal((0, 40, 2, true), (alive.moveX, alive.moveY, alive.seconds, alive.loop));
    }

    [Fact]
    public void An_object_that_disappears_when_the_picture_comes_alive_takes_its_shadow_with_it()
    {
        _folder.WriteScene("""<scene number="1" sun="0.5 0.2"><piece step="1" o="ball" x="500" y="900" cast="0.3" gone="1"/></scene>""");
        // The pattern also skips nodes without an effect. The shadow is a node of its own, so it
        // needs the same flag or it would stay behind without its ball.
        Assert.Equal(["3_ball-shadow_fx", "5_ball"], Paint().DrawnNodes().Where(d => d.Node.effect is { gone: true }).Select(d => d.Node.name));
    }

    [Fact]
    public void The_pieces_together_give_the_same_picture_as_painting_the_whole_scene()
    {
        // Line drawings and separate shadows are left out, because they aren't part of the
        // finished objects. The other side sets Cast to 0 for the same reason.
        using var together = Paint().Compose((node, parent) => !PiecePicture.IsLines(parent) && !node.name.Contains("shadow", StringComparison.Ordinal));
        var scene = Scene.Read(_folder.Level());
        using var atOnce = new Painter(scene).Paint(PiecePicture.Canvas, scene.Puts.Select(put => put with { Look = put.Look with { Cast = 0 } }));
        // A pixel counts as different if its red, green and blue together are off by more than 30.
        // Fewer than 50 such pixels are accepted, since cutting out and placing pieces can change
        // their soft edges slightly.
        int unlike = together.Pixels.Zip(atOnce.Pixels)
            .Count(p => Math.Abs(p.First.Red - p.Second.Red) + Math.Abs(p.First.Green - p.Second.Green) + Math.Abs(p.First.Blue - p.Second.Blue) > 30);
        Assert.True(unlike < 50, $"{unlike} pixels differ");
    }

    [Fact]
    public void A_line_drawing_has_the_outline_of_its_piece_without_its_colours()
    {
        var picture = Paint();
        SKBitmap piece = picture.Images["ball"], lines = picture.Images["ball-lines"];
        Assert.Equal(piece.Info.Size, lines.Info.Size);
        // The ball touches the upper edge of its image in the middle column, so a point 2 pixels
        // down lies on its outline. The centre shows that the colour is gone: the ball's own red,
        // #d24a3c, has a green of 74, far below the 240 required.
        SKColor middle = lines.GetPixel(lines.Width / 2, lines.Height / 2), edge = lines.GetPixel(lines.Width / 2, 2);
        Assert.True(middle is { Red: > 240, Green: > 240, Blue: > 230, Alpha: 255 }, $"the inside must have the colour of paper, not {middle}");
        Assert.True(edge is { Alpha: > 200, Green: < 170 }, $"the edge must have a dark line, not {edge}");
    }

    /// <summary>
    /// A part without a name takes that of its object, so two pieces with o="ball" clash. In the
    /// last case x=2000 lies far beyond the picture's width of 1000.
    /// </summary>
    [Theory]
    [InlineData("<piece o=\"ball\"/>", "needs step")]
    [InlineData("<piece step=\"1\" o=\"ball\"/><piece step=\"2\" o=\"ball\"/>", "second part named 'ball'")]
    [InlineData("<piece step=\"1\" name=\"fx-ball\" o=\"ball\"/>", "'fx' is reserved for effects")]
    [InlineData("<piece step=\"1\" name=\"a\"><fx step=\"1\" o=\"ball\"/></piece>", "inside another part")]
    [InlineData("<reward o=\"ball\" gone=\"1\"/>", "can't disappear with it")]
    [InlineData("<piece step=\"1\" o=\"ball\" x=\"2000\"/>", "it is completely outside the picture")]
    public void A_fault_in_a_scene_is_named_in_the_error(string parts, string fault)
    {
        _folder.WriteScene($"<scene number=\"1\">{parts}</scene>");
        Assert.Contains(fault, Assert.Throws<InvalidDataException>(() => Paint()).Message);
    }

    [Fact]
    public void A_picture_that_could_not_be_played_is_rejected_with_the_reason()
    {
        // The unchanged picture must pass, so that the complaints below can be put down to the
        // changes.
        Assert.Empty(PieceRules.Check(Paint()));
        Refused("have the same id '1-ball'", top => Slot(top, "7_second").piece = Slot(top, "5_ball").piece);
        // The effect "8_spark_fx" stays in the group, which shows that an effect doesn't count as
        // a piece.
        Refused("Group 1 has no piece", top => Group(top, 1).children.RemoveAll(PiecePicture.IsPiece));
        // The scene has 2 pieces, and 99 copies make 101.
        Refused("101 pieces", top => Group(top, 1).children.AddRange(Enumerable.Range(0, 99).Select(i => Copy(Slot(top, "5_ball"), $"{i}_more"))));
        // Because y points up, subtracting 10 moves the background down, from 0..1400 to 10..1410.
        Refused("the background covers 0,10 to 1000,1410", top => top.children[0].children[0].y -= 10);
        // The middle is at 0 and the left edge at -500, so the ball's centre is 20 inside the edge
        // and its radius of 50 reaches about 30 beyond it.
        Refused("5_ball is partly outside the picture", top => Slot(top, "5_ball").x = -480);
        // Child 3 is Group 2, after Background, Lines and Group 1. The copy has the same place and
        // image and a higher order, so it covers the ball completely.
        Refused("5_ball is mostly hidden behind others: only 0 %", top => top.children[3].children.Add(Copy(Slot(top, "5_ball"), "9_same")));
        Refused("needs 60", top => Slot(top, "5_ball").picture = "tiny");
        Refused("so pale", top => Slot(top, "5_ball").picture = "pale");
        Refused("px thin in the deck", top => Slot(top, "5_ball").picture = "long");
    }

    /// <summary>
    /// Paints afresh for each change, so changes don't add up. One change can break several rules,
    /// for example 99 copies on the same spot, so it is enough that one complaint contains the
    /// text.
    /// </summary>
    private void Refused(string complaint, Action<BundleNode> change)
    {
        var picture = Paint();
        change(picture.Top);
        // The extra images go into a copy of the dictionary, under names to which a changed node
        // can point.
        var images = new Dictionary<string, SKBitmap>(picture.Images) { ["tiny"] = new(40, 40), ["long"] = new(600, 40), ["pale"] = new(100, 100) };
        Assert.Contains(PieceRules.Check(picture with { Images = images }), c => c.Contains(complaint, StringComparison.Ordinal));
    }

    private static BundleNode Group(BundleNode top, int number) => top.children.Single(n => n.name == $"Group {number}");

    private static BundleNode Slot(BundleNode top, string name) => top.children.SelectMany(n => n.children).Single(n => n.name == name);

    /// <summary>
    /// Gives the copy an id of its own, since sharing the slot's piece would break the rule about
    /// equal ids as well. Order 100 places it above the nodes of the small scene.
    /// </summary>
    private static BundleNode Copy(BundleNode slot, string name) =>
        new() { name = name, picture = slot.picture, x = slot.x, y = slot.y, order = 100, piece = new BundlePiece { number = 1, idByTime = "-" + name } };

    private PiecePicture Paint() => PiecePicture.Paint(Scene.Read(_folder.Level()));
}
