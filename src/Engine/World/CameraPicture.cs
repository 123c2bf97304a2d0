using System.Numerics;
using SkiaSharp;

namespace Twinsight.Engine;

/// <summary>The picture that a camera draws into instead of the screen, to be shown like any other.</summary>
/// <remarks>It keeps the last look when the camera is switched off. Whoever made it disposes it.</remarks>
public sealed class CameraPicture(int width, int height) : Picture, IDisposable
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private SKSurface? _surface;
    private GRContext? _madeOn;
    private SKImage? _kept;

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
        if (_surface == null || _madeOn is { IsAbandoned: true }) return;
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
        (_surface, _kept) = (null, null);
    }

    /// <summary>The canvas for a new look, in graphics memory if there is any.</summary>
    internal SKCanvas Begin(GRContext? context)
    {
        if (_surface == null || _madeOn != context)
        {
            Dispose();
            var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
            _surface = (context == null ? null : SKSurface.Create(context, false, info)) ?? SKSurface.Create(info)
                ?? throw new InvalidOperationException($"There is no memory for a camera's picture of {width} x {height} pixels.");
            _madeOn = context;
        }
        return _surface.Canvas;
    }

    /// <summary>Moves the look out of graphics memory, which may be lost before the camera draws again.</summary>
    internal void Keep()
    {
        if (_surface == null || _madeOn is null or { IsAbandoned: true }) return;
        using var shown = _surface.Snapshot();
        var kept = shown.ToRasterImage(true);
        Dispose();
        _kept = kept;
    }
}
