namespace Twinsight.Engine;

/// <summary>The pixels of a drawing, for computers without a graphics card: to copy them takes a tenth of the time of painting them.</summary>
/// <remarks>They follow a drawing that moves; once it stands still they are painted for its exact place.</remarks>
internal sealed class KeptPixels : IDisposable
{
    private const float Hair = 0.02f;

    // Pixels a frame. At that speed nobody sees that something lies half a pixel beside its place, and it takes a fifth of the time.
    private const float Fast = 2;

    // What is large and grows or shrinks a little, as a window's card does when it opens, is stretched on its way: that takes a fifth of the time too.
    private const int Large = 60_000;
    private const float MostStretched = 0.2f;

    // Two large screens; what is larger is only ever seen in part.
    private const int Most = 8_000_000;

    private static readonly SKSamplingOptions AsTheyAre = new(SKFilterMode.Nearest), Between = new(SKFilterMode.Linear);
    private static readonly SKPaint Soft = new() { IsAntialias = true };

    // Those of drawings that look the same at the same place, and how many of them show them.
    private static readonly Dictionary<(object Likeness, SKMatrix Place, SKRectI Area), (SKImage Image, int Users)> Shared = [];

    private SKImage? _image;
    private (object, SKMatrix, SKRectI)? _shared;
    private SKMatrix _place, _last;
    private bool _isNew = true;
    private SKRectI _area;

    /// <summary>What is to be painted before a drawing can be shown at a place: on any thread, while nobody shows it. Null when it is there.</summary>
    /// <remarks>The arguments are those of <see cref="Draw"/>, which paints by itself what nobody has prepared.</remarks>
    public Action? Prepare(in SKMatrix place, Vector2 size, float overhang, SKPicture drawing, bool isOpaque, object? likeness = null)
    {
        if (_image != null || !(_isNew || IsAlike(place, _place)) || !float.IsFinite(overhang) || !Settle(place, size, overhang, out bool isEven)) return null;
        if (_isNew) (_isNew, _last) = (false, place);
        if (FindShared(likeness)) return null;
        return Later(drawing, isOpaque && isEven && overhang == 0);
    }

    /// <summary>Shows a drawing; false when it has changed, and has to be played as long as it may go on doing so.</summary>
    /// <param name="overhang">How far it reaches beyond its rectangle.</param>
    /// <param name="isOpaque">Whether it fills its rectangle, so that nothing has to be blended.</param>
    /// <param name="alpha">All of it fades as one.</param>
    /// <param name="likeness">Equal to that of all drawings that look the same in the same size; null when there are no others.</param>
    public bool Draw(SKCanvas canvas, Vector2 size, float overhang, SKPicture drawing, bool isOpaque, float alpha = 1, object? likeness = null)
    {
        var place = canvas.TotalMatrix;
        if (_isNew) _place = _last = place;
        _isNew = false;
        if (!IsAlike(place, _place) || !float.IsFinite(overhang))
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
        bool isExact = MathF.Abs(x - MathF.Round(x)) < Hair && MathF.Abs(y - MathF.Round(y)) < Hair;
        if (_image == null || (!isExact && place == _last))
        {
            Release();
            (x, y) = (0, 0);
            if (!Settle(place, size, overhang, out bool isEven)) return false;
            if (!FindShared(likeness)) _image = Paint(drawing, isOpaque && isEven && overhang == 0);
        }
        if (likeness != null && _shared == null) Share(likeness);
        bool isFast = MathF.Abs(place.TransX - _last.TransX) + MathF.Abs(place.TransY - _last.TransY) >= Fast;
        _last = place;
        canvas.Save();
        canvas.ResetMatrix();
        // Else between two pixels, so that what moves slowly glides.
        Soft.Color = SKColors.White.WithAlpha((byte)(alpha * 255 + 0.5f));
        if (isExact || isFast) canvas.DrawImage(_image, _area.Left + MathF.Round(x), _area.Top + MathF.Round(y), AsTheyAre, alpha < 1 ? Soft : null);
        else canvas.DrawImage(_image, _area.Left + x, _area.Top + y, Between, Soft);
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

    /// <summary>Lets others show these pixels too; where another thread has painted the same ones meanwhile, one of both goes.</summary>
    private void Share(object likeness)
    {
        var own = _image!; // painted just now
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

    private static bool IsAlike(in SKMatrix a, in SKMatrix b) => a.ScaleX == b.ScaleX && a.ScaleY == b.ScaleY && a.SkewX == b.SkewX && a.SkewY == b.SkewY;

    private bool CanStretch(in SKMatrix place) =>
        place is { SkewX: 0, SkewY: 0 } && _place is { SkewX: 0, SkewY: 0 } && (long)_area.Width * _area.Height > Large
        && MathF.Abs(place.ScaleX / _place.ScaleX - 1) < MostStretched && MathF.Abs(place.ScaleY / _place.ScaleY - 1) < MostStretched;

    /// <summary>Shows the pixels as large as the drawing is now.</summary>
    private void Stretch(SKCanvas canvas, SKImage image, float alpha)
    {
        canvas.Save();
        // From the canvas as it is now back to the pixels that were painted for another place.
        canvas.Translate(-_place.TransX / _place.ScaleX, -_place.TransY / _place.ScaleY);
        canvas.Scale(1 / _place.ScaleX, 1 / _place.ScaleY);
        Soft.Color = SKColors.White.WithAlpha((byte)(alpha * 255 + 0.5f));
        canvas.DrawImage(image, _area.Left, _area.Top, Between, Soft);
        canvas.Restore();
    }

    /// <summary>Chooses the pixels for a place; false when there are none, or too many.</summary>
    private bool Settle(in SKMatrix place, Vector2 size, float overhang, out bool isEven)
    {
        _place = place;
        _area = Cover(size, overhang, out isEven);
        return _area.Width > 0 && _area.Height > 0 && (long)_area.Width * _area.Height <= Most;
    }

    private SKRectI Cover(Vector2 size, float overhang, out bool isEven)
    {
        var exact = _place.MapRect(SKRect.Inflate(new SKRect(0, 0, size.X, size.Y), overhang, overhang));
        var area = new SKRectI((int)MathF.Floor(exact.Left + Hair), (int)MathF.Floor(exact.Top + Hair), (int)MathF.Ceiling(exact.Right - Hair),
            (int)MathF.Ceiling(exact.Bottom - Hair));
        // An edge between two pixels lets a little of what is behind it through.
        isEven = SKRect.Inflate(exact, Hair, Hair).Contains(area);
        return area;
    }

    // By itself, because what it holds on to is allocated whenever its method is called.
    private Action Later(SKPicture drawing, bool isOpaque) => () => _image = Paint(drawing, isOpaque);

    private SKImage Paint(SKPicture drawing, bool isOpaque) => PixelStore.Paint(
        new SKImageInfo(_area.Width, _area.Height, SKImageInfo.PlatformColorType, isOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul),
        canvas =>
        {
            canvas.Translate(-_area.Left, -_area.Top);
            canvas.Concat(_place);
            canvas.DrawPicture(drawing);
        });
}
