/*
 * Changes are painted into one bitmap that is kept from frame to frame, through App.DrawChanges,
 * and the result is compared with Picture(), which paints the same scene afresh. The bitmap must
 * outlive the frames, because the pixels outside the changed parts are still those of earlier
 * frames. In both tests a local Draw first steps the game, so that changes take effect, and then
 * paints. DrawChanges returns the repainted rectangles, or null if it painted the whole frame.
 */
namespace Twinsight.Engine.Tests.Draw;

/// <summary>Tests that painting only the changed parts of a frame gives the same picture as painting all of it.</summary>
public sealed class ChangedPartsTests : DrawTest
{
    [Theory]
    [InlineData("moves")]
    [InlineData("turns and grows")]
    [InlineData("gets another colour")]
    [InlineData("fades with its group")]
    [InlineData("says something longer")]
    [InlineData("leaves the screen")]
    [InlineData("stands under a mask that moves")]
    [InlineData("goes")]
    [InlineData("comes to the front")]
    public void A_change_repaints_only_its_part_and_leaves_no_traces(string what)
    {
        // The gradient differs from row to row, so a background that is restored wrongly behind a
        // moved graphic shows up in the comparison.
        Put(new Plate { Fill = new Gradient(SKColors.Red, SKColors.Blue) });
        Put(new Plate { Color = SKColors.Lime, Radius = 6 }, 4, 4, 30, 30);
        var group = new Node("Group", Screen).At(20, 20, 24, 16);
        var plate = group.Add(new Plate { Radius = 4, Shadows = [new Shadow(0, 3, 4, SKColors.Black)] });
        var text = new Node("Text", group).Stretch().Add(new Text { Content = "ab", FontSize = 10, Color = SKColors.Black });
        var mask = new Node("Mask", Screen).At(70, 70, 20, 20);
        mask.Add(new Mask());
        // The child is larger than its mask and begins outside it, so a repaint that ignores the
        // mask would leave traces around it.
        new Node("Inside", mask).At(-10, -10, 25, 25).Add(new PlainColor());
        using var screen = new SKBitmap(new SKImageInfo(100, 100, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(screen);
        // The first two frames are painted as a whole: all is new in the first, and graphics come to rest in the second.
        Assert.Null(Draw());
        plate.Color = SKColors.White.WithAlpha(200);
        Assert.Null(Draw());
        plate.Color = SKColors.Yellow;
        // A null result becomes an empty list, so Single also fails if the whole frame was
        // painted. The part must hold the plate, which is 24 wide, and has room for its shadow,
        // but stays well below the 100 of the screen.
        Assert.InRange(Assert.Single(Draw() ?? []).Width, 24, 60);

        switch (what)
        {
            // The fractions put the edges between pixels, so the repainted part has to include
            // pixels that are only partly covered.
            case "moves": group.Offset += new Vector2(7.5f, -3.25f); break;
            case "turns and grows": (group.Rotation, group.Scale) = (30, new Vector2(1.4f)); break;
            case "gets another colour": plate.Color = SKColors.Aqua; break;
            case "fades with its group": group.Add(new Group { Alpha = 1 }).Alpha = 0.4f; break;
            case "says something longer": text.Content = "abcdefgh"; break;
            case "leaves the screen": group.Offset += new Vector2(500, 0); break;
            case "stands under a mask that moves": mask.Offset -= new Vector2(9, -4); break;
            case "goes": group.Active = false; break;
            case "comes to the front": group.ToBack(); break;
        }
        // A graphic is drawn sharply again some frames after it has stopped moving.
        for (int i = 0; i < 12; i++) Draw();
        using var whole = Picture();
        // Blending may round up or down.
        Assert.InRange(whole.Bytes.Zip(screen.Bytes, static (a, b) => Math.Abs(a - b)).Max(), 0, 2);

        IReadOnlyList<SKRectI>? Draw()
        {
            Step();
            // An empty list means that nothing had to be painted, unlike null, which stands for
            // the whole frame.
            return App.NeedsDrawing ? App.DrawChanges(canvas) : [];
        }
    }

    [Fact]
    public void The_focus_ring_moves_with_the_focus_and_repaints_only_a_small_part()
    {
        Put(new Plate { Fill = new Gradient(SKColors.Red, SKColors.Blue) });
        var buttons = new[] { 20, 60 }.Select(left =>
        {
            var node = new Node("Button", Screen).At(left, 20, 20, 14);
            node.Add(new Plate { Radius = 4, Lip = new Line(3, SKColors.Black) });
            return node.Add(new Button());
        }).ToArray();
        using var screen = new SKBitmap(new SKImageInfo(100, 100, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(screen);
        for (int i = 0; i < 3; i++) Draw();
        App.Input.Focus.Set(buttons[0]);
        // The lower bound of 280 is the area of one button, and the upper bound of 6,000 is below
        // the 10,000 pixels of the screen.
        Assert.InRange(Draw(), 20 * 14, 100 * 60);
        Compare();
        // Both places must be repainted now: if the old one were forgotten, Compare would find the
        // first ring still there.
        App.Input.Focus.Set(buttons[1]);
        Draw();
        Compare();
        App.Input.Focus.Set(null);
        Draw();
        Compare();

        int Draw()
        {
            Step();
            // A frame painted as a whole counts as int.MaxValue, which breaks the upper bound of
            // the first check.
            return App.DrawChanges(canvas)?.Sum(static part => part.Width * part.Height) ?? int.MaxValue;
        }

        void Compare()
        {
            using var whole = Picture();
            Assert.InRange(whole.Bytes.Zip(screen.Bytes, static (a, b) => Math.Abs(a - b)).Max(), 0, 2);
        }
    }
}
