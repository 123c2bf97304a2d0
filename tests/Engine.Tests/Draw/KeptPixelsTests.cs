/*
 * Pixels of a graphic are kept so that it need not be painted again in each frame; the tests check
 * that this can't be seen. The first one looks at a growing card through a whole game. The others
 * use PixelCache directly: Prepare returns an action that paints the missing pixels, or null if
 * there is nothing to paint, and Draw then shows them on a canvas. Caches with the same likeness
 * share pixels, which live until the last of these caches is disposed.
 */
namespace Twinsight.Engine.Tests.Draw;

public sealed class KeptPixelsTests
{
    [Fact]
    public void A_growing_graphic_has_the_right_size_in_each_frame_and_is_sharp_at_the_end()
    {
        const int size = 400;
        using var game = new Headless(new Vector2(600));
        var canvas = new Node("Canvas");
        canvas.Add(new Canvas { ReferenceSize = new(600, 600) });
        var card = new Node("Card", canvas) { Size = new(size) };
        card.Add(new Plate { Radius = 20, Color = SKColors.Red });
        foreach (float scale in (ReadOnlySpan<float>)[0.9f, 0.92f, 0.95f, 1])
        {
            card.Scale = new(scale);
            game.Step();
            // Two pixels of tolerance allow for soft edges while the card grows, but not for the
            // size of an earlier step: from 0.95 to 1 the width grows by 20.
            Assert.InRange(Measure().Width, size * scale - 2, size * scale + 2);
        }
        // At rest the edges must lie on whole pixels. A picture stretched from a smaller scale
        // would leave soft ones.
        Assert.Equal((size, 0), Measure());

        // Returns the width of the card in the middle row, and how many of its pixels are neither red nor black.
        (int Width, int Soft) Measure()
        {
            using var picture = game.TakePicture();
            // The middle row avoids the round corners, so it has the full width and straight
            // edges.
            var row = Enumerable.Range(0, picture.Width).Select(x => picture.GetPixel(x, picture.Height / 2).Red).ToList();
            return (row.Count(static red => red > 0), row.Count(static red => red is > 0 and < 255));
        }
    }

    [Fact]
    public void Pixels_prepared_on_other_threads_match_those_painted_when_drawn()
    {
        // The fractions put the edges between pixels, so a difference in rounding between the two
        // ways of painting would show.
        var place = SKMatrix.CreateScaleTranslation(1.5f, 1.5f, 10.3f, 20.7f);
        var size = new Vector2(60, 40);
        using var recorder = new SKPictureRecorder();
        using (var paint = new SKPaint { IsAntialias = true, Color = SKColors.Red })
            recorder.BeginRecording(new SKRect(0, 0, size.X, size.Y)).DrawRoundRect(0, 0, size.X, size.Y, 9, 9, paint);
        using var drawing = recorder.EndRecording();
        var prepared = Enumerable.Range(0, 20).Select(_ => new PixelCache()).ToList();
        var workers = new Workers(atOnce: false);
        // All jobs paint the same recorded drawing. The caches are new, so Prepare can't return
        // null here.
        workers.DoAll([.. prepared.Select(pixels => pixels.Prepare(place, size, 0, drawing, isOpaque: false)!)]);
        // Nothing has changed since, so a second request finds the pixels ready.
        Assert.All(prepared, pixels => Assert.Null(pixels.Prepare(place, size, 0, drawing, isOpaque: false)));
        // This cache was never prepared, so Draw has to paint the pixels itself.
        var expected = Show(new PixelCache());
        // Without this check the test would also pass if every picture were empty.
        Assert.Contains(expected, static value => value != 0);
        Assert.All(prepared, pixels => Assert.Equal(expected, Show(pixels)));
        workers.End();

        byte[] Show(PixelCache pixels)
        {
            using var shown = new SKBitmap(120, 100);
            using var canvas = new SKCanvas(shown);
            canvas.SetMatrix(place);
            Assert.True(pixels.Draw(canvas, size, 0, drawing, isOpaque: false));
            // The cache is disposed here, so Show may be called only once for each.
            pixels.Dispose();
            return shown.Bytes;
        }
    }

    [Fact]
    public void Graphics_with_the_same_key_share_their_pixels_until_the_last_one_is_disposed()
    {
        var size = new Vector2(40, 30);
        int painted = 0;
        PixelCache first = new(), second = new(), third = new(), other = new();
        // The tuple is evaluated from left to right, so the count already includes the painting
        // done by Show.
        Assert.Equal((SKColors.Red, 1), (Show(first, "one", SKColors.Red), painted));
        // The colours differ only to show whose pixels are used: the second cache asks for blue
        // but gets the red ones kept under the same key.
        Assert.Equal((SKColors.Red, 1), (Show(second, "one", SKColors.Blue), painted));
        Assert.Equal((SKColors.Lime, 2), (Show(other, "another", SKColors.Lime), painted));
        first.Dispose();
        // The second cache still uses the pixels, so they must survive the end of the first.
        Assert.Equal((SKColors.Red, 2), (Show(second, "one", SKColors.Blue), painted));
        second.Dispose();
        // Nobody holds the key any more, so the pixels are painted anew, this time in blue.
        Assert.Equal((SKColors.Blue, 3), (Show(third, "one", SKColors.Blue), painted));
        third.Dispose();
        other.Dispose();

        SKColor Show(PixelCache pixels, string likeness, SKColor color)
        {
            using var recorder = new SKPictureRecorder();
            recorder.BeginRecording(new SKRect(0, 0, size.X, size.Y)).DrawColor(color);
            using var drawing = recorder.EndRecording();
            if (pixels.Prepare(SKMatrix.Identity, size, 0, drawing, isOpaque: true, likeness) is { } paint)
            {
                paint();
                painted++;
            }
            using var shown = new SKBitmap(40, 30);
            using var canvas = new SKCanvas(shown);
            Assert.True(pixels.Draw(canvas, size, 0, drawing, isOpaque: true, likeness: likeness));
            return shown.GetPixel(20, 15);
        }
    }
}
