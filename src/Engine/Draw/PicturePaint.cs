namespace Twinsight.Engine;

/// <summary>Paints pictures with a tint, an opacity and a material. Its filters are only rebuilt when one of these changes.</summary>
public sealed class PicturePaint : IDisposable
{
    private readonly SKPaint _paint = new() { IsAntialias = true };
    private readonly SKPaint _blur = new();
    private SKColor _tint = SKColors.White;
    private Material? _material;
    private SKColorFilter? _filter;
    private int _version;
    private float _sigma;

    /// <summary>Draws a part of a picture into a rectangle.</summary>
    public void Draw(SKCanvas canvas, Picture picture, SKRect from, SKRect to, SKColor tint, float alpha, Material? material)
    {
        UpdateFilters(tint.WithAlpha(255), material);
        _paint.Color = SKColors.White.WithAlpha((byte)(tint.Alpha * alpha + 0.5f));
        float blur = material?.MotionBlur * to.Height ?? 0;
        if (blur < 0.1f)
        {
            picture.Draw(canvas, from, to, _paint);
            return;
        }
        SetBlur(blur);
        canvas.SaveLayer(SKRect.Inflate(to, 0, blur * 3), _blur);
        picture.Draw(canvas, from, to, _paint);
        canvas.Restore();
    }

    /// <summary>Draws a whole picture in nine parts: the corners keep their size, the edges stretch in one direction, the middle in both.</summary>
    /// <param name="borderScale">Units of the canvas for each unit of the picture's border.</param>
    public void DrawNineSlice(SKCanvas canvas, Picture picture, SKRect to, float borderScale, SKColor tint, float alpha, Material? material)
    {
        var border = picture.Border;
        // Scale the borders down when the rectangle is too small for them.
        float scale = Math.Min(borderScale, Math.Min(to.Width / (border.X + border.Z), to.Height / (border.Y + border.W)));
        Span<float> fromX = [0, border.X, picture.Size.X - border.Z, picture.Size.X];
        Span<float> fromY = [0, border.Y, picture.Size.Y - border.W, picture.Size.Y];
        Span<float> toX = [to.Left, to.Left + border.X * scale, to.Right - border.Z * scale, to.Right];
        Span<float> toY = [to.Top, to.Top + border.Y * scale, to.Bottom - border.W * scale, to.Bottom];
        // Without antialiasing, no seams show between the parts.
        _paint.IsAntialias = false;
        for (int y = 0; y < 3; y++)
        {
            for (int x = 0; x < 3; x++)
            {
                var source = new SKRect(fromX[x], fromY[y], fromX[x + 1], fromY[y + 1]);
                var target = new SKRect(toX[x], toY[y], toX[x + 1], toY[y + 1]);
                if (source.Width > 0 && source.Height > 0 && target.Width > 0 && target.Height > 0)
                    Draw(canvas, picture, source, target, tint, alpha, material);
            }
        }
        _paint.IsAntialias = true;
    }

    public void Dispose()
    {
        _paint.Dispose();
        _blur.Dispose();
        _filter?.Dispose();
    }

    private void UpdateFilters(SKColor tint, Material? material)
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

    private void SetBlur(float blur)
    {
        if (blur == _sigma) return;
        _sigma = blur;
        using var filter = SKImageFilter.CreateBlur(0, blur);
        _blur.ImageFilter = filter;
    }
}
