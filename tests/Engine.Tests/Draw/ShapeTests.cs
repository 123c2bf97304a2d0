/*
 * Plates, masks, spotlights, fades and copies of the screen are checked by single pixels of
 * Picture(), with numbers that follow from their geometry. Further tests cover the drawing itself:
 * when a redraw is due, what happens if a graphic throws, that an unchanged frame allocates no
 * memory, and that cached pixels look like freshly painted ones. Two small graphics at the end
 * serve these tests: Wall asks for its pixels to be cached, and Failing throws while it is drawn.
 */
namespace Twinsight.Engine.Tests.Draw;

public sealed class ShapeTests : DrawTest
{
    [Fact]
    public void A_plate_has_a_lip_below_it_and_a_shadow()
    {
        var plate = Put(new Plate { Radius = 10, Color = SKColors.Red, Lip = new(4, SKColors.Blue), Shadows = [new(0, 20, 0, SKColors.Lime)] }, 20, 20, 60, 40);
        using (var picture = Picture())
        {
            // The face ends at y = 60 and the lip at 64, and below it only the shadow is left,
            // which is moved down by 20.
            Assert.Equal((SKColors.Red, SKColors.Blue, SKColors.Lime), (picture.GetPixel(50, 58), picture.GetPixel(50, 62), picture.GetPixel(50, 70)));
            // This point lies in the rectangle of the plate but outside its round corner, and the
            // shadow begins further down.
            Assert.Equal(SKColors.Black, picture.GetPixel(21, 21));
        }
        // The plate fades as a whole, so the lip doesn't shine through its face.
        plate.Node.Add(new Group { Alpha = 0.5f });
        using var faded = Picture();
        // Half of 255 is 127.5, which may be rounded either way.
        Assert.InRange(faded.GetPixel(50, 50).Red, 127, 128);
        Assert.Equal(0, faded.GetPixel(50, 50).Blue);
    }

    [Theory]
    [InlineData(180f, 50, 2, 50, 97)]
    [InlineData(90f, 2, 50, 97, 50)]
    [InlineData(135f, 2, 2, 97, 97)]
    public void A_gradient_reaches_from_edge_to_edge(float angle, int firstX, int firstY, int lastX, int lastY)
    {
        // The third colour is the one in the middle. At 2 pixels from the start about 5 percent of
        // the way to it is done, which leaves a red of about 242. At 135 degrees the gradient has
        // to be as long as the diagonal, or its end colours would be reached before the corners.
        Put(new Plate { Fill = new Gradient(SKColors.Red, SKColors.Blue, SKColors.Lime, angle) });
        using var picture = Picture();
        Assert.InRange(picture.GetPixel(firstX, firstY).Red, 235, 255);
        Assert.InRange(picture.GetPixel(50, 50).Green, 245, 255);
        Assert.InRange(picture.GetPixel(lastX, lastY).Blue, 235, 255);
    }

    [Fact]
    public void Masks_show_children_only_inside_their_shape()
    {
        // Coordinates count from the middle of the screen with y upwards, so the circle sits on
        // the upper left corner. The pixel (15, 15) is about 22 away from it and inside the radius
        // of 30.
        var mask = Screen.Add(new CircleMask { Middle = new(-50, 50), CircleRadius = 30 });
        Put(new PlainColor());
        using (var corner = Picture()) Assert.Equal((SKColors.White, SKColors.Black), (corner.GetPixel(15, 15), corner.GetPixel(50, 50)));
        // The first point is about 14 away from the middle of the circle, the second about 71.
        Assert.Equal((true, false), (mask.Contains(new(-40, 40)), mask.Contains(Vector2.Zero)));

        // Now the radius exceeds the 71 to the middle of the screen, but not the 135 to the pixel
        // (95, 95), which therefore shows only when the circle is a hole.
        mask.CircleRadius = 90;
        using (var grown = Picture()) Assert.Equal(SKColors.White, grown.GetPixel(50, 50));
        mask.IsHole = true;
        using (var hole = Picture()) Assert.Equal((SKColors.Black, SKColors.White), (hole.GetPixel(50, 50), hole.GetPixel(95, 95)));

        // The circle has to go first, or it would still cut its hole. A radius of 50 then makes a
        // circle of the square: (5, 5) is about 64 from its middle and (50, 5) about 45.
        mask.Remove();
        Screen.Add(new Mask { Radius = 50 });
        using var round = Picture();
        Assert.Equal((SKColors.Black, SKColors.White), (round.GetPixel(5, 5), round.GetPixel(50, 5)));
    }

    [Fact]
    public void A_spotlight_darkens_everything_except_its_holes()
    {
        Put(new PlainColor());
        // The holes are placed by fractions of the rectangle, with their middles at (30, 50) and
        // (45, 50). Their size is a fraction of the width: 0.3 gives a diameter of 30, so y = 37
        // is inside the first hole and y = 33 is not.
        Put(new Spotlight { Color = SKColors.Black, Holes = [new(0.3f, 0.5f), new(0.45f, 0.5f)], HoleSize = 0.3f }, 0, 25, 100, 50);
        using var picture = Picture();
        // The holes overlap at (37, 50), and are round although the rectangle is not square.
        Assert.Equal((SKColors.White, SKColors.White, SKColors.White), (picture.GetPixel(17, 50), picture.GetPixel(37, 50), picture.GetPixel(58, 50)));
        Assert.Equal((SKColors.Black, SKColors.White, SKColors.Black), (picture.GetPixel(70, 50), picture.GetPixel(30, 37), picture.GetPixel(30, 33)));
    }

    [Fact]
    public void A_new_colour_fade_replaces_the_running_one()
    {
        var color = Put(new PlainColor { Color = SKColors.Red });
        // The fade must go on although the clock of the game stands still.
        App.Clock.Scale = 0;
        color.FadeTo(new SKColor(0, 0, 0, 0), 0.2f);
        Step(6);
        Assert.InRange(color.Shade.Alpha, 120, 135);
        // The alpha has to stay where the first fade was stopped, at about half. If that fade
        // still ran, it would sink further during the next frames.
        color.FadeTo(SKColors.Gray, 0.1f, withAlpha: false);
        Step(7);
        Assert.InRange(color.Shade.Alpha, 120, 135);
        Assert.Equal(SKColors.Gray.Red, color.Shade.Red);
        color.FadeTo(SKColors.White, 0);
        using var picture = Picture();
        // A duration of 0 takes effect at once. The shade is multiplied with the colour, so white
        // shows the red unchanged.
        Assert.Equal(SKColors.Red, picture.GetPixel(50, 50));
    }

    [Fact]
    public void A_copy_of_the_screen_has_its_pixels_and_a_blurred_copy_mixes_them()
    {
        Put(new PlainColor(), 0, 0, 50);
        using var copy = ScreenCopy.Take();
        using (var pixels = SKBitmap.FromImage(copy.Image))
            Assert.Equal((100, SKColors.White, SKColors.Black), (pixels.Width, pixels.GetPixel(48, 50), pixels.GetPixel(51, 50)));

        // The copy is taken before the new image is on the screen, so it holds only the white half
        // and the black half.
        Put(new Image(ScreenCopy.TakeBlurred(9)));
        using var blurred = Picture();
        Assert.InRange(blurred.GetPixel(50, 50).Red, 100, 155);
        // Far from the border between the halves the colours must stay pure. A blur that mixed in
        // emptiness from beyond the screen would darken this edge.
        Assert.InRange(blurred.GetPixel(0, 50).Red, 250, 255);
        Assert.InRange(blurred.GetPixel(99, 50).Red, 0, 5);
    }

    [Fact]
    public void A_graphic_that_throws_is_skipped_and_the_others_are_drawn()
    {
        var failing = Put(new Failing());
        Put(new PlainColor(), 0, 0, 50);
        using (var picture = Picture()) Assert.Equal((SKColors.White, SKColors.Black), (picture.GetPixel(20, 50), picture.GetPixel(70, 50)));
        // The graphic is switched off after its error, so it doesn't fail again in each frame.
        Assert.False(failing.IsActive);
    }

    [Fact]
    public void Disabling_a_graphic_redraws_the_screen()
    {
        var wall = Put(new PlainColor());
        // Taking a picture draws the frame, so after it no drawing is due.
        Picture().Dispose();
        Assert.False(App.NeedsDrawing);
        // Nothing looks different after this call, so it must not cause a redraw.
        Screen.ToFront();
        Assert.False(App.NeedsDrawing);
        wall.Enabled = false;
        Assert.True(App.NeedsDrawing);
        using var picture = Picture();
        Assert.True(Ink(picture).IsEmpty);
    }

    [Fact]
    public void A_frame_in_which_nothing_changed_allocates_nothing()
    {
        Put(new Plate { Radius = 10, Fill = new(SKColors.Red, SKColors.Blue), Lip = new(4, SKColors.Blue), Shadows = [new(0, 4, 8, SKColors.Lime)] });
        Put(new Image(Paint(4, 4, (_, _) => SKColors.Red))
        {
            Color = SKColors.Lime,
            Material = new Material { Grey = 0.5f },
            Shape = ImageShape.Ring,
            Fill = 0.3f
        });
        Put(new Text("Some <color=red>words</color> in several lines", 16, 700, SKColors.White) { Align = TextAlign.Centred });
        Put(new Spotlight { Holes = [new(0.5f)] });
        Screen.Add(new Mask { Radius = 20 });
        using var bitmap = new SKBitmap(100, 100);
        using var canvas = new SKCanvas(bitmap);
        // The first frames may allocate, since caches are filled and things are created on first
        // use.
        for (int i = 0; i < 3; i++) App.Draw(canvas);

        // Only memory allocated by this thread is counted, so other tests that run at the same
        // time don't disturb the result.
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++) App.Draw(canvas);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void A_graphic_that_fills_the_screen_looks_the_same_when_drawn_from_its_cached_pixels()
    {
        var wall = Put(new Wall { Color = SKColors.Red }, 0, 0, 100, 100);
        using var first = Picture();
        for (int i = 0; i < 3; i++) Same(first);
        wall.Color = SKColors.Blue;
        using var blue = Picture();
        Assert.Equal(SKColors.Blue, blue.GetPixel(10, 10));
        Same(blue);
        // The graphic moves slowly and then stops.
        for (int i = 1; i <= 3; i++)
        {
            // The steps are 0.75, 1.5 and 1.5, so the graphic ends at 3.75, and its left edge lies
            // between two pixels.
            wall.Node.Offset += new Vector2(Math.Min(i, 2) * 0.75f, 0);
            using var moved = Picture();
            Same(moved);
            Same(moved);
        }
        // A fast graphic is drawn at whole pixels: here it moves from 3.75 to 10.15. At rest it is drawn at its exact place.
        wall.Node.Offset += new Vector2(6.4f, 0);
        using (var fast = Picture()) Assert.Equal((SKColors.Black, SKColors.Blue), (fast.GetPixel(8, 5), fast.GetPixel(10, 5)));
        using var rested = Picture();
        // At 10.15 the graphic covers 85 percent of column 10, which gives a blue of about 217.
        Assert.InRange(rested.GetPixel(10, 5).Blue, 210, 223);
        Same(rested);

        // Compares with a small tolerance, because soft edges may differ slightly.
        void Same(SKBitmap expected)
        {
            using var picture = Picture();
            // The differences of red and blue are added up for each pixel, and the sum may be 32
            // at most.
            Assert.All(expected.Pixels.Zip(picture.Pixels),
                pair => Assert.InRange(Math.Abs(pair.First.Red - pair.Second.Red) + Math.Abs(pair.First.Blue - pair.Second.Blue), 0, 32));
        }
    }

    private sealed class Wall : Drawing
    {
        protected override bool ShouldCachePixels => true;

        /// <summary>
        /// This holds as long as Color is opaque: the rectangle fills the whole area, and the half
        /// transparent circle lies on top of it.
        /// </summary>
        protected internal override bool IsOpaque => true;

        protected override void Record(SKCanvas canvas, Vector2 size)
        {
            using var paint = new SKPaint { Color = Color, IsAntialias = true };
            canvas.DrawRect(0, 0, size.X, size.Y, paint);
            paint.Color = SKColors.Lime.WithAlpha(100);
            canvas.DrawCircle(50, 50, 30, paint);
        }
    }

    private sealed class Failing : Graphic
    {
        protected internal override void Draw(SKCanvas canvas, Vector2 size, float alpha)
        {
            // The empty clip would hide the graphics drawn afterwards if the state of the canvas
            // were not restored after the exception.
            canvas.ClipRect(SKRect.Empty);
            throw new InvalidOperationException("on purpose");
        }
    }
}
