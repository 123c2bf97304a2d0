/*
 * Draws shapes of unit length at the canvas origin, so the caller's matrix sets place, size and
 * angle. Disc and bar are drawn directly, while curl, spark and glow are rendered once into static
 * images when the class is initialized and then reused. Stamps for pictures go through the same
 * rendering step, but the caller keeps the image and passes it back to the matching Draw overload.
 */
namespace Twinsight.Engine;

/// <summary>Draws the shapes of particles, each with a length of 1 around (0, 0).</summary>
internal static class ParticleBrush
{
    private const int GlowPixels = 64, StampPixels = 96;

    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Nearest);
    private static readonly SKRect Whole = new(0, 0, GlowPixels, GlowPixels), Unit = new(-0.5f, -0.5f, 0.5f, 0.5f);
    /// <summary>
    /// Wider spans -0.6 to 0.6, which leaves room for round ends and soft edges beyond Unit. Keep
    /// these fields above the images: static initializers run in textual order, and MakeStamp reads
    /// Wider.
    /// </summary>
    private static readonly SKRect Stamp = new(0, 0, StampPixels, StampPixels), Wider = SKRect.Inflate(Unit, 0.1f, 0.1f);

    // Stored as images of transparency only, because hundreds of images can be drawn in one batch with the paint's colour, but paths can't.
    private static readonly SKImage Curl = MakeStamp(MakeCurl()), Spark = MakeStamp(MakeSpark()), Glow = MakeGlow();

    public static void Draw(SKCanvas canvas, ParticleShape shape, SKPaint paint)
    {
        switch (shape)
        {
            case ParticleShape.Disc: canvas.DrawCircle(0, 0, 0.5f, paint); break;
            case ParticleShape.Bar: canvas.DrawRoundRect(-0.5f, -0.25f, 1, 0.5f, 0.08f, 0.08f, paint); break;
            case ParticleShape.Curl: canvas.DrawImage(Curl, Stamp, Wider, Smooth, paint); break;
            case ParticleShape.Spark: canvas.DrawImage(Spark, Stamp, Wider, Smooth, paint); break;
            // The glow has already faded to nothing at its border, so it needs no margin and fills
            // Unit.
            case ParticleShape.Glow: canvas.DrawImage(Glow, Whole, Unit, Smooth, paint); break;
        }
    }

    /// <summary>Draws an image created by <see cref="MakeStamp(Picture)"/>.</summary>
    public static void Draw(SKCanvas canvas, SKImage stamp, SKPaint paint) => canvas.DrawImage(stamp, Stamp, Wider, Smooth, paint);

    /// <summary>Paints a picture once, so that it can be drawn for hundreds of particles.</summary>
    public static SKImage MakeStamp(Picture picture)
    {
        // The longer side becomes 1 and the proportions stay: 200 x 100 gives half = (0.5, 0.25).
        var half = picture.Size / Math.Max(picture.Size.X, picture.Size.Y) / 2;
        return MakeStamp(SKImageInfo.PlatformColorType, (canvas, paint) =>
            picture.Draw(canvas, new SKRect(0, 0, picture.Size.X, picture.Size.Y), new SKRect(-half.X, -half.Y, half.X, half.Y), paint));
    }

    private static SKImage MakeStamp(SKPath shape)
    {
        // Takes ownership of the path and disposes it after drawing.
        using (shape) return MakeStamp(SKColorType.Alpha8, (canvas, paint) => canvas.DrawPath(shape, paint));
    }

    private static SKImage MakeStamp(SKColorType colors, Action<SKCanvas, SKPaint> draw)
    {
        using var surface = SKSurface.Create(new SKImageInfo(StampPixels, StampPixels, colors, SKAlphaType.Premul));
        using var paint = new SKPaint { IsAntialias = true };
        // 96 pixels / 1.2 units = 80 pixels per unit. The translation is therefore in units, and x
        // = -0.5 lands on pixel 8.
        surface.Canvas.Scale(StampPixels / Wider.Width);
        surface.Canvas.Translate(-Wider.Left, -Wider.Top);
        draw(surface.Canvas, paint);
        return surface.Snapshot();
    }

    private static SKPath MakeCurl()
    {
        using var line = new SKPathBuilder();
        line.MoveTo(-0.42f, -0.1f);
        line.CubicTo(-0.3f, 0.3f, -0.05f, 0.3f, 0, 0);
        line.CubicTo(0.05f, -0.3f, 0.3f, -0.3f, 0.42f, 0.1f);
        using var path = line.Detach();
        using var pen = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = 0.2f, StrokeCap = SKStrokeCap.Round };
        // Turns the stroke into a filled outline. With its round caps it reaches x = ±0.52, just
        // outside Unit.
        return pen.GetFillPath(path) ?? throw new InvalidOperationException("The curl of the confetti has no outline.");
    }

    private static SKPath MakeSpark()
    {
        using var path = new SKPathBuilder();
        path.MoveTo(0.5f, 0);
        for (int i = 1; i <= 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2);
            // Each curve ends at the next tip and bends towards the middle; for i = 1 the control
            // point is (0.07, 0.07) and the tip (0, 0.5).
            path.QuadTo(0.07f * (cos + sin), 0.07f * (sin - cos), cos / 2, sin / 2);
        }
        path.Close();
        return path.Detach();
    }

    private static SKImage MakeGlow()
    {
        var pixels = new byte[GlowPixels * GlowPixels];
        for (int i = 0; i < pixels.Length; i++)
        {
            float x = (i % GlowPixels + 0.5f) / GlowPixels * 2 - 1, y = (i / GlowPixels + 0.5f) / GlowPixels * 2 - 1;
            // Without the lower limit of 0, the corners, which are farther than 1 from the middle,
            // would light up again.
            float light = Math.Max(0, 1 - MathF.Sqrt(x * x + y * y));
            // Smooths the falloff at both ends; halfway out, 0.5 gives 127.
            pixels[i] = (byte)(light * light * (3 - 2 * light) * 255);
        }
        using var data = SKData.CreateCopy(pixels);
        return SKImage.FromPixels(new SKImageInfo(GlowPixels, GlowPixels, SKColorType.Alpha8, SKAlphaType.Premul), data, GlowPixels);
    }
}
