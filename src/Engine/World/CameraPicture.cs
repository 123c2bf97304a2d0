namespace Twinsight.Engine;

/// <summary>A picture that a camera draws into instead of the screen. It can be shown like any other picture.</summary>
/// <remarks>
/// The last picture stays visible when the camera is disabled. Dispose the object when it isn't needed any more. To only show what a camera
/// sees, use a <see cref="CameraView"/>, which is sharper and takes half the time.
/// </remarks>
public sealed class CameraPicture(int width, int height) : Picture, IDisposable
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private SKSurface? _surface;
    private SKCanvas? _canvas;
    private SKImage? _kept;
    private IntPtr _madeOn;

    /// <summary>The size in pixels.</summary>
    public override Vector2 Size => new(width, height);

    /// <summary>Changes the size, ideally to that in which it is shown. The picture is empty until the camera draws again.</summary>
    public void Resize(int newWidth, int newHeight)
    {
        if ((newWidth, newHeight) == (width, height)) return;
        (width, height) = (newWidth, newHeight);
        Dispose();
        App.Current.Redraw();
    }

    public override void Draw(SKCanvas canvas, SKRect from, SKRect to, SKPaint paint)
    {
        if (_kept != null)
        {
            canvas.DrawImage(_kept, from, to, Smooth, paint);
            return;
        }
        // After the graphics card was reset, the old surface isn't valid any more.
        if (_surface == null || (_madeOn != IntPtr.Zero && _madeOn != ContextOf(canvas))) return;
        // Draw the surface directly, because an image of it would have to be created in every frame.
        float x = to.Width / from.Width, y = to.Height / from.Height;
        canvas.Save();
        if (from.Width < width || from.Height < height) canvas.ClipRect(to, antialias: true);
        canvas.Concat(SKMatrix.CreateScaleTranslation(x, y, to.Left - from.Left * x, to.Top - from.Top * y));
        _surface.Draw(canvas, 0, 0, Smooth, paint);
        canvas.Restore();
    }

    public void Dispose()
    {
        _surface?.Dispose();
        _kept?.Dispose();
        (_surface, _canvas, _kept) = (null, null, null);
    }

    /// <summary>Returns the canvas for a new picture. It uses graphics memory if the screen does.</summary>
    internal SKCanvas Begin(SKCanvas screen)
    {
        if (_canvas == null || _madeOn != ContextOf(screen))
        {
            Dispose();
            var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
            _surface = (screen.Context is { } context ? SKSurface.Create(context, false, info) : SKSurface.Create(info))
                ?? throw new InvalidOperationException($"There isn't enough memory for a camera's picture of {width} x {height} pixels.");
            _canvas = _surface.Canvas;
            _madeOn = ContextOf(screen);
        }
        return _canvas;
    }

    /// <summary>Copies the picture to normal memory, because graphics memory may be lost before the camera draws again.</summary>
    internal void CopyToMemory()
    {
        if (_surface == null || _madeOn == IntPtr.Zero) return;
        // Both are null when the graphics memory is already lost.
        using SKImage? shown = _surface.Snapshot();
        var kept = shown?.ToRasterImage(true);
        Dispose();
        _kept = kept;
    }

    private static IntPtr ContextOf(SKCanvas canvas) => canvas.Context?.Handle ?? IntPtr.Zero;
}
