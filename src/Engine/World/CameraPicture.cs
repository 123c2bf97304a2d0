namespace Twinsight.Engine;

/// <summary>The picture that a camera draws into instead of the screen, to be shown like any other.</summary>
/// <remarks>
/// It keeps the last look when the camera is switched off. Whoever made it disposes it. To show only what a camera sees,
/// a <see cref="CameraView"/> is sharper and costs half as much.
/// </remarks>
public sealed class CameraPicture(int width, int height) : Picture, IDisposable
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private SKSurface? _surface;
    private SKCanvas? _canvas;
    private SKImage? _kept;
    private IntPtr _madeOn;

    /// <summary>In pixels.</summary>
    public override Vector2 Size => new(width, height);

    /// <summary>Takes another size, best that in which it is shown; the old look is gone until the camera draws again.</summary>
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
        // A new graphics context knows nothing of what an old one held.
        if (_surface == null || (_madeOn != IntPtr.Zero && _madeOn != ContextOf(canvas))) return;
        // The surface itself is drawn: an image of it would have to be made anew in every frame.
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

    /// <summary>The canvas for a new look, which is kept where the screen's is: in graphics memory, or in the common one.</summary>
    internal SKCanvas Begin(SKCanvas screen)
    {
        if (_canvas == null || _madeOn != ContextOf(screen))
        {
            Dispose();
            var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
            _surface = (screen.Context is { } context ? SKSurface.Create(context, false, info) : SKSurface.Create(info))
                ?? throw new InvalidOperationException($"There is no memory for a camera's picture of {width} x {height} pixels.");
            _canvas = _surface.Canvas;
            _madeOn = ContextOf(screen);
        }
        return _canvas;
    }

    /// <summary>Moves the look out of graphics memory, which may be lost before the camera draws again.</summary>
    internal void Keep()
    {
        if (_surface == null || _madeOn == IntPtr.Zero) return;
        // Both are null if the graphics memory is lost already.
        using SKImage? shown = _surface.Snapshot();
        var kept = shown?.ToRasterImage(true);
        Dispose();
        _kept = kept;
    }

    private static IntPtr ContextOf(SKCanvas canvas) => canvas.Context?.Handle ?? IntPtr.Zero;
}
