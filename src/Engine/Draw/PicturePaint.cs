using SkiaSharp;

namespace Twinsight.Engine;

/// <summary>Paints pictures with a tint, a fading and a material, and builds nothing while these stay the same.</summary>
public sealed class PicturePaint : IDisposable
{
    private readonly SKPaint _paint = new() { IsAntialias = true };
    private readonly SKPaint _blur = new();
    private SKColor _tint = SKColors.White;
    private Material? _material;
    private SKColorFilter? _filter;
    private int _version;
    private float _sigma;

    /// <summary>Off: the edges keep to whole pixels, so that parts side by side show no seam.</summary>
    public bool SmoothEdges
    {
        set => _paint.IsAntialias = value;
    }

    /// <summary>Draws a part of a picture into a rectangle.</summary>
    public void Draw(SKCanvas canvas, Picture picture, SKRect from, SKRect to, SKColor tint, float alpha, Material? material)
    {
        Fit(tint.WithAlpha(255), material);
        _paint.Color = SKColors.White.WithAlpha((byte)(tint.Alpha * alpha + 0.5f));
        float blur = material?.MotionBlur * to.Height ?? 0;
        if (blur < 0.1f)
        {
            picture.Draw(canvas, from, to, _paint);
            return;
        }
        Smear(blur);
        canvas.SaveLayer(SKRect.Inflate(to, 0, blur * 3), _blur);
        picture.Draw(canvas, from, to, _paint);
        canvas.Restore();
    }

    public void Dispose()
    {
        _paint.Dispose();
        _blur.Dispose();
        _filter?.Dispose();
    }

    private void Fit(SKColor tint, Material? material)
    {
        int version = material?.Version ?? 0;
        if (tint == _tint && material == _material && version == _version) return;
        (_tint, _material, _version) = (tint, material, version);
        _filter?.Dispose();
        _filter = null;
        var effect = material?.Filter;
        if (tint == SKColors.White)
        {
            _paint.ColorFilter = effect;
            return;
        }
        _filter = SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate);
        if (effect != null)
        {
            using var tinted = _filter;
            _filter = SKColorFilter.CreateCompose(effect, tinted);
        }
        _paint.ColorFilter = _filter;
    }

    private void Smear(float blur)
    {
        if (blur == _sigma) return;
        _sigma = blur;
        using var filter = SKImageFilter.CreateBlur(0, blur);
        _blur.ImageFilter = filter;
    }
}
