namespace Twinsight.Engine;

/// <summary>Keeps the painted pixels of a drawing, for computers without a graphics card. Copying them takes a tenth of the time of painting.</summary>
/// <remarks>The pixels move with the drawing. When it stands still, they are painted again for its exact position.</remarks>
internal sealed class PixelCache : IDisposable
{
    private const float Tolerance = 0.02f;

    // In pixels per frame. Above this speed, an error of half a pixel isn't visible, and copying without interpolation takes a fifth of the time.
    private const float FastSpeed = 2;

    // A drawing with more pixels than this that changes its size slightly, such as a window that opens, is stretched instead of painted again.
    // That takes a fifth of the time.
    private const int MinStretchedPixels = 60_000;
    private const float MaxStretch = 0.2f;

    // The largest number of pixels to keep, enough for two large screens. Anything larger is never visible as a whole.
    private const int MaxPixels = 8_000_000;

    private static readonly SKSamplingOptions NearestSampling = new(SKFilterMode.Nearest), LinearSampling = new(SKFilterMode.Linear);
    private static readonly SKPaint Soft = new() { IsAntialias = true };

    // Pixels shared by drawings that look the same at the same place, and the number of drawings that use them.
    private static readonly Dictionary<(object Likeness, SKMatrix Place, SKRectI Area), (SKImage Image, int Users)> Shared = [];

    private SKImage? _image;
    private (object, SKMatrix, SKRectI)? _shared;
    private SKMatrix _place, _last;
    private bool _isNew = true;
    private SKRectI _area;

    /// <summary>
    /// Returns the work that has to be done before a drawing can be shown at a place, or null. It may run on any thread, but not at the same
    /// time as <see cref="Draw"/>.
    /// </summary>
    /// <remarks>The parameters are those of <see cref="Draw"/>, which also works without this preparation.</remarks>
    public Action? Prepare(in SKMatrix place, Vector2 size, float overhang, SKPicture drawing, bool isOpaque, object? likeness = null)
    {
        if (_image != null || !(_isNew || HasSameScale(place, _place)) || !float.IsFinite(overhang)
            || !ChooseArea(place, size, overhang, out bool isEven)) return null;
        if (_isNew) (_isNew, _last) = (false, place);
        if (FindShared(likeness)) return null;
        return CreatePaintAction(drawing, isOpaque && isEven && overhang == 0);
    }

    /// <summary>Draws the kept pixels. Returns false when the caller has to draw directly, because the size is changing or too large.</summary>
    /// <param name="overhang">How far the drawing reaches beyond its rectangle.</param>
    /// <param name="isOpaque">Whether the drawing fills its rectangle without transparency, so that no blending is needed.</param>
    /// <param name="alpha">The opacity of the drawing as a whole.</param>
    /// <param name="likeness">A value that is equal for all drawings that look the same in the same size; null for no sharing.</param>
    public bool Draw(SKCanvas canvas, Vector2 size, float overhang, SKPicture drawing, bool isOpaque, float alpha = 1, object? likeness = null)
    {
        var place = canvas.TotalMatrix;
        if (_isNew) _place = _last = place;
        _isNew = false;
        if (!HasSameScale(place, _place) || !float.IsFinite(overhang))
        {
            if (_image != null && place != _last && CanStretch(place))
            {
                _last = place;
                Stretch(canvas, _image, alpha);
                return true;
            }
            Dispose();
            _place = _last = place;
            return false;
        }
        float x = place.TransX - _place.TransX, y = place.TransY - _place.TransY;
        bool isExact = MathF.Abs(x - MathF.Round(x)) < Tolerance && MathF.Abs(y - MathF.Round(y)) < Tolerance;
        if (_image == null || (!isExact && place == _last))
        {
            Release();
            (x, y) = (0, 0);
            if (!ChooseArea(place, size, overhang, out bool isEven)) return false;
            if (!FindShared(likeness)) _image = Paint(drawing, isOpaque && isEven && overhang == 0);
        }
        if (likeness != null && _shared == null) Share(likeness);
        bool isFast = MathF.Abs(place.TransX - _last.TransX) + MathF.Abs(place.TransY - _last.TransY) >= FastSpeed;
        _last = place;
        canvas.Save();
        canvas.ResetMatrix();
        // Interpolate between pixels otherwise, so that slow movement looks smooth.
        Soft.Color = SKColors.White.WithAlpha((byte)(alpha * 255 + 0.5f));
        if (isExact || isFast) canvas.DrawImage(_image, _area.Left + MathF.Round(x), _area.Top + MathF.Round(y), NearestSampling, alpha < 1 ? Soft : null);
        else canvas.DrawImage(_image, _area.Left + x, _area.Top + y, LinearSampling, Soft);
        canvas.Restore();
        return true;
    }

    public void Dispose()
    {
        Release();
        _place = default;
    }

    private bool FindShared(object? likeness)
    {
        if (likeness == null || !Shared.TryGetValue((likeness, _place, _area), out var found)) return false;
        _shared = (likeness, _place, _area);
        Shared[_shared.Value] = found with { Users = found.Users + 1 };
        _image = found.Image;
        return true;
    }

    /// <summary>Shares these pixels with other drawings. If another thread has painted the same ones meanwhile, uses those instead.</summary>
    private void Share(object likeness)
    {
        var own = _image!; // painted just before the call
        if (FindShared(likeness))
        {
            own.Dispose();
            return;
        }
        _shared = (likeness, _place, _area);
        Shared[_shared.Value] = (own, 1);
    }

    private void Release()
    {
        if (_shared is { } key && Shared[key] is { Users: > 1 } others) Shared[key] = others with { Users = others.Users - 1 };
        else
        {
            if (_shared is { } last) Shared.Remove(last);
            _image?.Dispose();
        }
        (_image, _shared) = (null, null);
    }

    private static bool HasSameScale(in SKMatrix a, in SKMatrix b) => a.ScaleX == b.ScaleX && a.ScaleY == b.ScaleY && a.SkewX == b.SkewX && a.SkewY == b.SkewY;

    private bool CanStretch(in SKMatrix place) =>
        place is { SkewX: 0, SkewY: 0 } && _place is { SkewX: 0, SkewY: 0 } && (long)_area.Width * _area.Height > MinStretchedPixels
        && MathF.Abs(place.ScaleX / _place.ScaleX - 1) < MaxStretch && MathF.Abs(place.ScaleY / _place.ScaleY - 1) < MaxStretch;

    /// <summary>Draws the pixels stretched to the drawing's current size.</summary>
    private void Stretch(SKCanvas canvas, SKImage image, float alpha)
    {
        canvas.Save();
        // Converts from the current canvas to the place for which the pixels were painted.
        canvas.Translate(-_place.TransX / _place.ScaleX, -_place.TransY / _place.ScaleY);
        canvas.Scale(1 / _place.ScaleX, 1 / _place.ScaleY);
        Soft.Color = SKColors.White.WithAlpha((byte)(alpha * 255 + 0.5f));
        canvas.DrawImage(image, _area.Left, _area.Top, LinearSampling, Soft);
        canvas.Restore();
    }

    /// <summary>Chooses the pixels to keep for a place. Returns false when there are none or too many.</summary>
    private bool ChooseArea(in SKMatrix place, Vector2 size, float overhang, out bool isEven)
    {
        _place = place;
        _area = GetPixelArea(size, overhang, out isEven);
        return _area.Width > 0 && _area.Height > 0 && (long)_area.Width * _area.Height <= MaxPixels;
    }

    private SKRectI GetPixelArea(Vector2 size, float overhang, out bool isEven)
    {
        var exact = _place.MapRect(SKRect.Inflate(new SKRect(0, 0, size.X, size.Y), overhang, overhang));
        var area = new SKRectI((int)MathF.Floor(exact.Left + Tolerance), (int)MathF.Floor(exact.Top + Tolerance), (int)MathF.Ceiling(exact.Right - Tolerance),
            (int)MathF.Ceiling(exact.Bottom - Tolerance));
        // An edge between two pixels would let the background show through.
        isEven = SKRect.Inflate(exact, Tolerance, Tolerance).Contains(area);
        return area;
    }

    // A separate method, because the lambda's captured variables would be allocated on every call.
    private Action CreatePaintAction(SKPicture drawing, bool isOpaque) => () => _image = Paint(drawing, isOpaque);

    private SKImage Paint(SKPicture drawing, bool isOpaque) => PixelPool.Paint(
        new SKImageInfo(_area.Width, _area.Height, SKImageInfo.PlatformColorType, isOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul),
        canvas =>
        {
            canvas.Translate(-_area.Left, -_area.Top);
            canvas.Concat(_place);
            canvas.DrawPicture(drawing);
        });
}
