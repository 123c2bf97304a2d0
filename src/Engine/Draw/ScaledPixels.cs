namespace Twinsight.Engine;

/// <summary>The part of a large picture that is seen, in the size in which it is seen: for computers without a graphics card.</summary>
/// <remarks>
/// These copy pixels far quicker than they scale them. Two views of the same picture share what is kept, and of one that is
/// dragged no more is painted than what comes into sight.
/// </remarks>
internal sealed class ScaledPixels : IDisposable
{
    // In pixels: nobody sees that something lies so much beside its place.
    private const float Hair = 0.01f;

    // Less is scaled quickly enough.
    private const int Large = 60_000;

    private static readonly SKSamplingOptions AsTheyAre = new(SKFilterMode.Nearest);

    private SKImage? _kept;
    private SKRectI _part;
    private SKImage? _image;
    private SKMatrix _place;

    /// <summary>Shows an opaque picture in a rectangle; false when it has to be drawn as usual.</summary>
    public bool Draw(SKCanvas canvas, SKImage image, in SKRect to)
    {
        var place = canvas.TotalMatrix;
        var part = canvas.DeviceClipBounds;
        // An edge of the picture would let something of what is behind it through.
        if (canvas.Context != null || place is not { SkewX: 0, SkewY: 0, ScaleX: > 0, ScaleY: > 0 }
            || !SKRect.Inflate(place.MapRect(to), Hair, Hair).Contains(part)) return false;
        float x = place.TransX - _place.TransX, y = place.TransY - _place.TransY;
        int left = (int)MathF.Round(x), top = (int)MathF.Round(y);
        bool isKept = _kept != null && image == _image && MathF.Abs(x - left) < Hair && MathF.Abs(y - top) < Hair
            && MathF.Abs(place.ScaleX - _place.ScaleX) * to.Width < Hair && MathF.Abs(place.ScaleY - _place.ScaleY) * to.Height < Hair;
        if (isKept) part.Offset(-left, -top);
        if (!isKept || !_part.Contains(part))
        {
            if ((long)part.Width * part.Height < Large) return false;
            if (!isKept) (_image, _place, left, top) = (image, place, 0, 0);
            Keep(image, to, part, isKept);
        }
        canvas.Save();
        canvas.ResetMatrix();
        canvas.DrawImage(_kept, _part.Left + left, _part.Top + top, AsTheyAre); // just painted, if it was not there
        canvas.Restore();
        return true;
    }

    public void Dispose()
    {
        _kept?.Dispose();
        (_kept, _image) = (null, null);
    }

    /// <param name="part">What is wanted, in pixels of a screen on which the picture never moved.</param>
    /// <param name="hasSome">Whether what is there already belongs to it.</param>
    private void Keep(SKImage image, SKRect to, SKRectI part, bool hasSome)
    {
        var kept = PixelStore.Paint(new SKImageInfo(part.Width, part.Height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque), canvas =>
        {
            canvas.Translate(-part.Left, -part.Top);
            if (hasSome)
            {
                canvas.DrawImage(_kept, _part.Left, _part.Top, AsTheyAre);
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
