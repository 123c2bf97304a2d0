/*
 * Checks Strips with soft and antialiased shapes, where results may differ slightly from drawing
 * on one canvas, and checks that areas outside the changed parts stay as they were. Paint records
 * Draw and replays it into _ground, which keeps its pixels between calls; the second test relies
 * on that.
 */
namespace Twinsight.Engine.Tests.Draw;

public sealed class StripsTests : IDisposable
{
    private static readonly SKImageInfo Info = new(300, 250, SKColorType.Bgra8888, SKAlphaType.Opaque);

    private readonly Headless _game = new(new Vector2(100));
    private readonly SKBitmap _ground = new(Info);

    public void Dispose()
    {
        _ground.Dispose();
        _game.Dispose();
    }

    [Fact]
    public void What_several_strips_paint_has_no_seams()
    {
        using var whole = new SKBitmap(Info);
        using (var canvas = new SKCanvas(whole)) Draw(canvas, SKColors.Coral);
        Paint(SKColors.Coral, null);
        // What is blurred is rounded anew in each strip.
        const int unseen = 5;
        // The largest difference of a single channel counts: (10, 20, 30) against (12, 15, 30)
        // gives 5 and still passes. Alpha is left out because the bitmaps are opaque.
        Assert.All(whole.Pixels.Zip(_ground.Pixels), static pair => Assert.InRange(Distance(pair.First, pair.Second), 0, unseen));

        static int Distance(SKColor a, SKColor b) => Math.Max(Math.Abs(a.Red - b.Red), Math.Max(Math.Abs(a.Green - b.Green), Math.Abs(a.Blue - b.Blue)));
    }

    [Fact]
    public void Where_nothing_is_new_the_last_picture_stays()
    {
        Paint(SKColors.Coral, null);
        // Rows 90 to 119 are new. Both circles, even with the blur, stay far to the right of
        // column 5, so the samples show only the ground colour.
        Paint(SKColors.Teal, [new SKRectI(0, 90, 300, 120)]);
        Assert.Equal((SKColors.Coral, SKColors.Teal, SKColors.Coral), (_ground.GetPixel(5, 80), _ground.GetPixel(5, 110), _ground.GetPixel(5, 130)));
    }

    private static void Draw(SKCanvas canvas, SKColor ground)
    {
        // A blur mixes each pixel with neighbours well beyond it, so a strip that ignored what
        // lies past its edge would show a seam.
        using var soft = new SKPaint { IsAntialias = true, Color = SKColors.Navy, ImageFilter = SKImageFilter.CreateBlur(6, 6) };
        using var sharp = new SKPaint { IsAntialias = true, Color = SKColors.Gold.WithAlpha(180) };
        canvas.Clear(ground);
        canvas.DrawCircle(150.3f, 101.7f, 60, soft);
        canvas.DrawCircle(160.3f, 125.2f, 70.5f, sharp);
    }

    /// <summary>Draws a picture of which only these parts are new, as a window does.</summary>
    private void Paint(SKColor color, SKRectI[]? parts)
    {
        using var strips = new Strips(_ground);
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(new SKRect(0, 0, Info.Width, Info.Height), useRTree: true);
        // The clip also limits Clear, so the recording holds nothing outside the first part. An
        // empty array would fail here.
        if (parts != null) canvas.ClipRect(parts[0]);
        Draw(canvas, color);
        using var picture = recorder.EndRecording();
        strips.Paint(picture, parts);
    }
}
