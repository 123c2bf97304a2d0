namespace Twinsight.Engine;

/// <summary>Keeps the visible part of a large picture in its current size, for computers without a graphics card.</summary>
/// <remarks>
/// Copying pixels is far faster than scaling them. Two views of the same picture share the kept pixels, and when the picture is dragged only
/// the newly visible part is painted.
/// </remarks>
internal sealed class ScaledPixels : IDisposable
{
    // The largest position error in pixels that isn't visible.
    private const float Tolerance = 0.01f;

    // In pixels. Smaller pictures are scaled fast enough.
    private const int MinPixels = 60_000;

    private static readonly SKSamplingOptions NearestSampling = new(SKFilterMode.Nearest);

    private SKImage? _kept;
    private SKRectI _part;
    private SKImage? _image;
    private SKMatrix _place;

    /// <summary>Draws an opaque picture into a rectangle. Returns false when the caller has to draw it in the normal way.</summary>
    public bool Draw(SKCanvas canvas, SKImage image, in SKRect to)
    {
        var place = canvas.TotalMatrix;
        var part = canvas.DeviceClipBounds;
        // When the picture doesn't fill the area, the background would show through at its edge.
        if (canvas.Context != null || place is not { SkewX: 0, SkewY: 0, ScaleX: > 0, ScaleY: > 0 }
            || !SKRect.Inflate(place.MapRect(to), Tolerance, Tolerance).Contains(part)) return false;
        float x = place.TransX - _place.TransX, y = place.TransY - _place.TransY;
        int left = (int)MathF.Round(x), top = (int)MathF.Round(y);
        bool isKept = _kept != null && image == _image && MathF.Abs(x - left) < Tolerance && MathF.Abs(y - top) < Tolerance
            && MathF.Abs(place.ScaleX - _place.ScaleX) * to.Width < Tolerance && MathF.Abs(place.ScaleY - _place.ScaleY) * to.Height < Tolerance;
        if (isKept) part.Offset(-left, -top);
        if (!isKept || !_part.Contains(part))
        {
            if ((long)part.Width * part.Height < MinPixels) return false;
            if (!isKept) (_image, _place, left, top) = (image, place, 0, 0);
            Keep(image, to, part, isKept);
        }
        canvas.Save();
        canvas.ResetMatrix();
        canvas.DrawImage(_kept, _part.Left + left, _part.Top + top, NearestSampling); // painted above if it wasn't there
        canvas.Restore();
        return true;
    }

    public void Dispose()
    {
        _kept?.Dispose();
        (_kept, _image) = (null, null);
    }

    /// <param name="part">The area to paint, in pixels of the screen, without the picture's movement since it was first painted.</param>
    /// <param name="hasSome">Whether the pixels that are already kept can be reused.</param>
    private void Keep(SKImage image, SKRect to, SKRectI part, bool hasSome)
    {
        var kept = PixelPool.Paint(new SKImageInfo(part.Width, part.Height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque), canvas =>
        {
            canvas.Translate(-part.Left, -part.Top);
            if (hasSome)
            {
                canvas.DrawImage(_kept, _part.Left, _part.Top, NearestSampling);
                canvas.ClipRect(_part, SKClipOperation.Difference);
            }
            canvas.Concat(_place);
            var from = new SKRect(0, 0, image.Width, image.Height);
            canvas.DrawImage(image, from, to, Sampling.For(canvas, from, to));
        });
        _kept?.Dispose();
        (_kept, _part) = (kept, part);
    }
}
