/*
 * Draws flying pictures without a graphics card and judges them by the pixels of screenshots. The
 * tests build prints, which are nodes with a child called Picture, start a FlyingPrint from one of
 * them, step the game to a moment within the flight and take a picture. The source pictures
 * consist of plain colours, so that a position can be found by looking for a colour. Node
 * positions count upwards from the bottom and picture rows downwards from the top, which is why
 * some heights are subtracted.
 */
namespace Twinsight.Framework.Tests.UI.Screens;

public sealed class FlyingPrintEdgeTests
{
    /// <summary>Without a graphics card, the game's own code draws tilted pictures, and must smooth their edges.</summary>
    [Fact]
    public void A_tilted_flying_picture_has_smooth_edges_and_smooth_lines_inside()
    {
        using var stage = new ElementStage();
        new Node("Ground", stage.Screen).Stretch().Add(new Plate { Color = SKColors.Black });
        Node from = Print(100), to = Print(400);
        using var surface = SKSurface.Create(new SKImageInfo(480, 300));
        surface.Canvas.Clear(SKColors.Blue);
        using (var lime = new SKPaint { Color = SKColors.Lime }) surface.Canvas.DrawRect(0, 150, 480, 150, lime);
        using var picture = new Texture(surface.Snapshot());
        FlyingPrint.StartFrom(from, picture).Land(to, 1, tilt: 4);
        // The flight takes one second, so after 0.3 seconds the picture is still on its way and
        // tilted.
        stage.Game.StepSeconds(0.3);
        using var seen = stage.Game.TakePicture();

        // Only the frame contains red, and only its upper edge is measured.
        CheckLine(static color => color.Red, 0, seen.Height / 2);
        // The green half starts in the middle of the picture.
        CheckLine(static color => color.Green, 260, 440);

        void CheckLine(Func<SKColor, byte> light, int top, int bottom)
        {
            // The height of the line in each column, in fractions of a pixel.
            var heights = new List<float>();
            // These columns lie within both the start, 100 to 600, and the target, 400 to 900.
            for (int x = 400; x < 600; x++)
            {
                // The height is the average row, weighted by light. Rows 10 and 11 at 255 give
                // 10.5, and a faint row 12 at 51 moves that only to about 10.64. A smooth edge
                // therefore shifts the result by small fractions from column to column. A column
                // without light gives NaN, which fails the range check below.
                float sum = 0, all = 0;
                for (int y = top; y < bottom; y++) (sum, all) = (sum + y * light(seen.GetPixel(x, y)), all + light(seen.GetPixel(x, y)));
                heights.Add(sum / all);
            }
            Assert.True(Math.Abs(heights[^1] - heights[0]) > 2, "The line is horizontal, but the picture should be tilted.");
            // If green fills the rows from 360 to 439, the average is 399.5, and from 361 it is
            // 400. A jagged step of one pixel thus changes it by 0.5, which is over the limit of
            // 0.3.
            Assert.All(heights.Zip(heights.Skip(1)), static pair => Assert.InRange(Math.Abs(pair.First - pair.Second), 0, 0.3f));
        }

        Node Print(float left)
        {
            var print = new Node("Print", stage.Screen).At(left, 200, 500, 320);
            print.Add(new Plate { Color = SKColors.White, Radius = 20 });
            new Node("Picture", print).Stretch(7);
            return print;
        }
    }

    [Fact]
    public void The_whole_picture_is_visible_while_it_flies()
    {
        using var stage = new ElementStage();
        // A margin of 7 on all sides leaves 480 by 300 for the picture, exactly its own size, so
        // its pixels can be counted without scaling.
        var print = new Node("Print", stage.Screen).At(100, 200, 494, 314);
        new Node("Picture", print).Stretch(7);
        SKColor[] colors = [SKColors.Red, SKColors.Lime, SKColors.Blue, SKColors.Cyan];
        using var surface = SKSurface.Create(new SKImageInfo(480, 300));
        for (int i = 0; i < colors.Length; i++)
        {
            using var paint = new SKPaint { Color = colors[i] };
            // The remainder picks the column and the quotient the row: the fourth colour, with i =
            // 3, is drawn at (240, 150).
            surface.Canvas.DrawRect(i % 2 * 240, i / 2 * 150, 240, 150, paint);
        }
        using var picture = new Texture(surface.Snapshot());
        FlyingPrint.StartFrom(print, picture);
        stage.Game.Step(2);
        using var seen = stage.Game.TakePicture();
        var pixels = seen.Pixels;
        // Each colour fills 240 * 150 = 36000 pixels. The range from 32400 to 39600 leaves room
        // for blended borders, but not for a cropped picture.
        foreach (var color in colors) Assert.InRange(pixels.Count(pixel => pixel == color), 0.9 * 240 * 150, 1.1 * 240 * 150);
    }

    /// <summary>A square preview from the menu waits in the middle until the level's picture is loaded.</summary>
    [Fact]
    public void A_late_picture_replaces_its_preview_and_splits_into_two_without_a_jump()
    {
        using var stage = new ElementStage();
        Node cell = Print(20, 200), left = Print(40, 400), right = Print(520, 400);
        using var surface = SKSurface.Create(new SKImageInfo(480, 300));
        surface.Canvas.Clear(SKColors.Blue);
        using (var lime = new SKPaint { Color = SKColors.Lime }) surface.Canvas.DrawRect(160, 0, 320, 300, lime);
        using var whole = new Texture(surface.Snapshot());
        // Green starts at 160 in the whole picture, a third of its width, but 20 pixels into this
        // 200 pixel cut-out, a tenth of its width. Widening the preview must therefore move the
        // line to the right.
        using var small = new Texture(surface.Snapshot(new SKRectI(140, 50, 340, 250)));
        // The same cut-out in fractions of the whole picture, which tells the print where the
        // preview belongs.
        var square = new SKRect(140 / 480f, 50 / 300f, 340 / 480f, 250 / 300f);
        var print = FlyingPrint.StartFrom(cell, small);
        print.FlyToMiddle(0.1);
        // The flight to the middle takes 0.1 seconds, so the preview is already waiting there when
        // the whole picture arrives.
        stage.Game.StepSeconds(0.5);

        float last = FindLine(), first = last;
        print.ShowWhole(new Texture(surface.Snapshot()), square);
        Watch(4);
        print.Split(left, whole, right, whole, square, 0.25);
        Watch(4);
        Assert.True(last > first + 40, "The picture was not widened.");

        void Watch(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                stage.Game.Step();
                float now = FindLine();
                // The line is compared with that of the previous frame, not the first one: it may
                // travel far in total, but not more than 50 pixels at once.
                Assert.InRange(Math.Abs(now - last), 0, 50);
                last = now;
            }
        }

        // Returns where green starts, measured from the left edge of the flying picture.
        float FindLine()
        {
            using var seen = stage.Game.TakePicture();
            // The search starts ten pixels inside the left edge, and the result is measured from
            // there. This offset is the same in all frames and cancels out when two results are
            // compared.
            int y = seen.Height - (int)print.Node.Position.Y, from = (int)(print.Node.Position.X - print.Node.Width / 2) + 10;
            return Enumerable.Range(from, seen.Width - from).First(x => seen.GetPixel(x, y).Green > 128) - from;
        }

        Node Print(float left, float width)
        {
            var print = new Node("Print", stage.Screen).At(left, 100, width, width > 300 ? 250 : 200);
            new Node("Picture", print).Stretch(7);
            return print;
        }
    }

    [Fact]
    public void Two_flying_pictures_that_have_merged_leave_no_traces_on_the_next_screen()
    {
        using var stage = new ElementStage();
        // The target lies 50 higher than the two prints, so the merged picture moves up and
        // uncovers the place below it, where traces would be seen.
        Node left = Print(40, 60), right = Print(500, 60), next = Print(270, 10);
        using var picture = new Texture(Blue());
        bool isOne = false;
        FlyingPrint.StartFrom(left, picture).MergeWith(right, picture, 0.3, () =>
        {
            // The afterimage lasts 0.25 seconds and is still active when the screenshot is taken,
            // 0.1 seconds after the merge.
            Afterimage.Show(0.25);
            FlyingPrint.Current?.Land(next, 0.3);
            isOne = true;
        });
        stage.Game.StepUntil(() => isOne);
        stage.Game.StepSeconds(0.1);
        var print = FlyingPrint.Current!.Node; // still flying: only 0.1 of 0.3 seconds have passed
        float bottom = stage.Game.App.Screen.Size.Y - print.ToScreen(print.Rect.Min).Y;
        using var seen = stage.Game.TakePicture();
        var below = Enumerable.Range((int)bottom + 2, seen.Height - (int)bottom - 2);
        // The column in the middle is searched from two pixels below the print. Blue with little
        // red counts as a trace, while white does not, because its red is 255.
        Assert.DoesNotContain(below, y => seen.GetPixel(seen.Width / 2, y) is { Blue: > 60, Red: < 200 });

        Node Print(float left, float top)
        {
            var print = new Node("Print", stage.Screen).At(left, top, 400, 250);
            new Node("Picture", print).Stretch(7);
            return print;
        }
    }

    private static SKImage Blue()
    {
        // A snapshot stays valid after its surface has been disposed, so it can be returned.
        using var surface = SKSurface.Create(new SKImageInfo(480, 300));
        surface.Canvas.Clear(SKColors.Blue);
        return surface.Snapshot();
    }
}
