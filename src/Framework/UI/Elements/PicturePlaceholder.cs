namespace Twinsight.Framework.UI.Elements;

/// <summary>A placeholder for a picture that is still loading: a sun over two hills, slightly darker than the background.</summary>
public sealed class PicturePlaceholder : ThemedDrawing
{
    /// <summary>Returns the placeholder as a texture, for the picture of a level.</summary>
    public static Texture Paint()
    {
        const int width = 800, height = 500;
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.Clear(Tones.Of(Tone.Well));
        Draw(surface.Canvas, new Vector2(width, height));
        return new Texture(surface.Snapshot());
    }

    protected override void Record(SKCanvas canvas, Vector2 size) => Draw(canvas, size);

    private static void Draw(SKCanvas canvas, Vector2 size)
    {
        var (w, h) = (size.X, size.Y);
        using var paint = new SKPaint { IsAntialias = true };
        paint.Color = Tones.Ink.WithAlpha(13);
        canvas.DrawCircle(0.72f * w, 0.25f * h, 0.1f * w, paint);
        DrawHill(canvas, size, 0.3f, 0.62f, paint);
        paint.Color = Tones.Ink.WithAlpha(20);
        DrawHill(canvas, size, 0.78f, 0.7f, paint);
    }

    /// <param name="middle">The horizontal position of the top, as a fraction of the width.</param>
    /// <param name="top">The vertical position of the top, as a fraction of the height, measured from the top.</param>
    private static void DrawHill(SKCanvas canvas, Vector2 size, float middle, float top, SKPaint paint)
    {
        const float reach = 0.75f;
        var (w, h) = (size.X, size.Y);
        using var path = new SKPathBuilder();
        path.MoveTo((middle - reach) * w, h);
        path.CubicTo((middle - 0.4f * reach) * w, h, (middle - 0.35f * reach) * w, top * h, middle * w, top * h);
        path.CubicTo((middle + 0.35f * reach) * w, top * h, (middle + 0.4f * reach) * w, h, (middle + reach) * w, h);
        path.Close();
        using var hill = path.Detach();
        canvas.DrawPath(hill, paint);
    }
}
