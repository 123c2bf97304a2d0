/*
 * Paints the backdrop from back to front with one shared paint: gradient, two circles, two waves.
 * Positions and sizes are fractions of the given size, so the picture follows it.
 */
using System.Numerics;
using SkiaSharp;
using Twinsight.Engine;
using Twinsight.Framework.UI.Themes;

namespace Twinsight.Desktop.Gallery;

/// <summary>The ground of every screen: two large lenses and two waves on a warm gradient.</summary>
internal sealed class Ground : Drawing
{
    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        var (w, h) = (size.X, size.Y);
        using var paint = new SKPaint { IsAntialias = true };
        using (var sky = SKShader.CreateLinearGradient(new(0, 0), new(0, h), [Tones.GroundTop, Tones.GroundBottom], null, SKShaderTileMode.Clamp))
        {
            paint.Shader = sky;
            canvas.DrawRect(0, 0, w, h, paint);
            // A shader would override the colors set below, and this one is disposed here.
            paint.Shader = null;
        }
        // The larger share wins: 1024 by 768 gives 276 from the width, 375 by 667 gives 200 from
        // the height.
        float radius = Math.Max(0.27f * w, 0.3f * h);
        paint.Color = Tones.Lens;
        canvas.DrawCircle(w / 2 - 0.62f * radius, 0.44f * h, radius, paint);
        canvas.DrawCircle(w / 2 + 0.62f * radius, 0.44f * h, radius, paint);
        paint.Color = Tones.FarHill;
        DrawWave(canvas, size, 0.86f * h, 0.08f * h, paint);
        // Mirrors around the vertical middle, so the nearer wave is higher on the left.
        canvas.Scale(-1, 1, w / 2, 0);
        paint.Color = Tones.NearHill;
        DrawWave(canvas, size, 0.93f * h, 0.07f * h, paint);
    }

    private static void DrawWave(SKCanvas canvas, Vector2 size, float y, float a, SKPaint paint)
    {
        var (w, h) = (size.X, size.Y);
        using var path = new SKPathBuilder();
        path.MoveTo(0, y);
        path.CubicTo(0.18f * w, y - a, 0.34f * w, y - 0.9f * a, 0.52f * w, y + 0.2f * a);
        // The first control point continues the previous curve's end slope, which keeps the joint
        // smooth.
        path.CubicTo(0.7f * w, y + 1.3f * a, 0.86f * w, y - 0.5f * a, w, y - 0.9f * a);
        path.LineTo(w, h);
        path.LineTo(0, h);
        path.Close();
        using var wave = path.Detach();
        canvas.DrawPath(wave, paint);
    }
}
