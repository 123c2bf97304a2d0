/*
 * Paints the background in layers, back to front: gradient, two lenses, far hill, near hill. The
 * gradient shader and the hill paths depend on the size, so they are cached and rebuilt by Prepare
 * only when Draw meets a size other than the one in _drawn. The lens and hill colours are read
 * afresh at each drawing.
 */
using System.Numerics;
using SkiaSharp;
using Twinsight.Engine;

namespace Twinsight.Framework.UI;

/// <summary>What lies behind every screen: a warm gradient, the twin lenses, and two waves at the bottom.</summary>
public sealed class Ground : Graphic
{
    private readonly SKPaint _paint = new() { IsAntialias = true, IsDither = true };
    private SKPath? _farHill, _nearHill;
    private GroundColors _colors = GroundColors.Light;
    private SKShader? _gradient;
    private Vector2 _drawn;

    public GroundColors Colors
    {
        get => _colors;
        set
        {
            Set(ref _colors, value);
            // The cached gradient holds the old colours; resetting the size makes the next Draw
            // rebuild it.
            _drawn = default;
        }
    }

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        if (_drawn != size) Prepare(size);
        // The shader supplies the colours here, so only the alpha of this white counts.
        _paint.Color = Fade(SKColors.White, alpha);
        _paint.Shader = _gradient;
        canvas.DrawRect(0, 0, size.X, size.Y, _paint);
        _paint.Shader = null;

        // At 1000 by 2000 the radius is max(270, 600) = 600. The centres lie 1.24 radii apart, so
        // the lenses overlap.
        float radius = Math.Max(0.27f * size.X, 0.3f * size.Y);
        _paint.Color = Fade(_colors.Lens, alpha);
        canvas.DrawCircle(size.X / 2 - 0.62f * radius, 0.44f * size.Y, radius, _paint);
        canvas.DrawCircle(size.X / 2 + 0.62f * radius, 0.44f * size.Y, radius, _paint);
        _paint.Color = Fade(_colors.FarHill, alpha);
        canvas.DrawPath(_farHill, _paint);
        _paint.Color = Fade(_colors.NearHill, alpha);
        canvas.DrawPath(_nearHill, _paint);
    }

    protected override void OnDestroy()
    {
        _gradient?.Dispose();
        _farHill?.Dispose();
        _nearHill?.Dispose();
        _paint.Dispose();
    }

    private void Prepare(Vector2 size)
    {
        _drawn = size;
        _gradient?.Dispose();
        _gradient = SKShader.CreateLinearGradient(new SKPoint(0, 0), new SKPoint(0, size.Y), [_colors.Top, _colors.Bottom], SKShaderTileMode.Clamp);
        _farHill?.Dispose();
        _farHill = Wave(size, 0.86f * size.Y, 0.08f * size.Y, mirrored: false);
        _nearHill?.Dispose();
        _nearHill = Wave(size, 0.93f * size.Y, 0.07f * size.Y, mirrored: true);
    }

    private static SKPath Wave(Vector2 size, float y, float rise, bool mirrored)
    {
        // Y grows downwards, so a positive "up" is subtracted: with y = 860 and rise = 80, up = 1
        // gives 780.
        SKPoint At(float part, float up) => new((mirrored ? 1 - part : part) * size.X, y - up * rise);
        using var wave = new SKPathBuilder();
        wave.MoveTo(At(0, 0));
        wave.CubicTo(At(0.18f, 1), At(0.34f, 0.9f), At(0.52f, -0.2f));
        // The curve goes on smoothly: its first handle mirrors the last one.
        wave.CubicTo(At(0.7f, -1.3f), At(0.86f, 0.5f), At(1, 0.9f));
        // A mirrored curve ends at the left edge, so the bottom corner on that side comes first;
        // otherwise the outline would cross itself.
        wave.LineTo(mirrored ? 0 : size.X, size.Y);
        wave.LineTo(mirrored ? size.X : 0, size.Y);
        wave.Close();
        return wave.Detach();
    }
}
