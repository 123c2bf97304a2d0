/*
 * Checks that a recorded picture painted through StripPainter matches the same drawing made
 * directly on one canvas, pixel for pixel, and that areas outside the changed parts keep their
 * earlier pixels. Both tests go through Paint, which records Draw and replays the recording into
 * _ground. The bitmap carries its pixels from one Paint call to the next, so the order of the
 * calls matters.
 */
namespace Twinsight.Engine.Tests.Draw;

public sealed class StripPainterTests : IDisposable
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
    public void A_picture_painted_in_parallel_strips_has_no_seams()
    {
        using var whole = new SKBitmap(Info);
        using (var canvas = new SKCanvas(whole)) Draw(canvas, SKColors.Coral);
        Paint(SKColors.Coral, null);
        Assert.Equal(whole.Pixels, _ground.Pixels);
    }

    [Fact]
    public void Parts_without_changes_keep_the_last_picture()
    {
        Paint(SKColors.Coral, null);
        // The rectangle covers rows 90 to 119, since its bottom edge is exclusive. Column 5 lies
        // left of all that Draw adds from x = 30 on, so the samples see plain ground colour.
        Paint(SKColors.Teal, [new SKRectI(0, 90, 300, 120)]);
        Assert.Equal((SKColors.Coral, SKColors.Teal, SKColors.Coral), (_ground.GetPixel(5, 80), _ground.GetPixel(5, 110), _ground.GetPixel(5, 130)));
    }

    // Draws only straight edges: curves are rounded differently where a strip cuts them.
    private static void Draw(SKCanvas canvas, SKColor ground)
    {
        using var shades = SKShader.CreateLinearGradient(new SKPoint(20, 30), new SKPoint(60, 240), [SKColors.Navy, SKColors.Gold], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shades };
        using var veil = new SKPaint { Color = SKColors.White.WithAlpha(120) };
        canvas.Clear(ground);
        canvas.DrawRect(30, 20, 200, 210, paint);
        // This spans x from 100 to 250 and so sticks out 20 pixels beyond the gradient, blending
        // over both gradient and ground.
        canvas.DrawRect(100, 90, 150, 115, veil);
    }

    /// <summary>Paints the picture into the bitmap as a window does; only the given parts have changed, or all for null.</summary>
    private void Paint(SKColor color, SKRectI[]? parts)
    {
        using var strips = new StripPainter(_ground);
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(new SKRect(0, 0, Info.Width, Info.Height), useRTree: true);
        // Without the clip, Clear would colour the whole recording. Only the first part is used,
        // so pass exactly one.
        if (parts != null) canvas.ClipRect(parts[0]);
        Draw(canvas, color);
        using var picture = recorder.EndRecording();
        strips.Paint(picture, parts);
    }
}
