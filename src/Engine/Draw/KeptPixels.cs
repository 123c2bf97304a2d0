namespace Twinsight.Engine;

/// <summary>The pixels of a drawing that stands still, for computers without a graphics card: to copy them takes a tenth of the time of painting them.</summary>
internal sealed class KeptPixels : IDisposable
{
    private const float Hair = 0.02f;
    private static readonly SKSamplingOptions AsTheyAre = new(SKFilterMode.Nearest);

    private SKImage? _image;
    private SKMatrix _place;
    private SKRectI _area;

    /// <summary>Shows a drawing; false when it has moved, and has to be played as long as it may be on its way.</summary>
    /// <param name="isOpaque">Whether it fills its rectangle, so that nothing has to be blended.</param>
    public bool Draw(SKCanvas canvas, Vector2 size, SKPicture drawing, bool isOpaque)
    {
        var place = canvas.TotalMatrix;
        if (place != _place)
        {
            Dispose();
            _place = place;
            return false;
        }
        _image ??= Paint(size, drawing, isOpaque);
        canvas.Save();
        canvas.ResetMatrix();
        canvas.DrawImage(_image, _area.Left, _area.Top, AsTheyAre);
        canvas.Restore();
        return true;
    }

    public void Dispose()
    {
        _image?.Dispose();
        _image = null;
        _place = default;
    }

    private SKImage Paint(Vector2 size, SKPicture drawing, bool isOpaque)
    {
        var exact = _place.MapRect(new SKRect(0, 0, size.X, size.Y));
        _area = new SKRectI((int)MathF.Floor(exact.Left + Hair), (int)MathF.Floor(exact.Top + Hair), (int)MathF.Ceiling(exact.Right - Hair), (int)MathF.Ceiling(exact.Bottom - Hair));
        // An edge between two pixels lets a little of what is behind it through.
        bool isEven = SKRect.Inflate(exact, Hair, Hair).Contains(_area);
        using var surface = SKSurface.Create(new SKImageInfo(_area.Width, _area.Height, SKImageInfo.PlatformColorType, isOpaque && isEven ? SKAlphaType.Opaque : SKAlphaType.Premul));
        surface.Canvas.Translate(-_area.Left, -_area.Top);
        surface.Canvas.Concat(_place);
        surface.Canvas.DrawPicture(drawing);
        return surface.Snapshot();
    }
}
