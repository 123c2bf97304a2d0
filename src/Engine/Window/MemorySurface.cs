/*
 * Records a frame's drawing commands, then paints them into a bitmap that lasts from frame to
 * frame, so a later frame can repaint only its changed parts. The bitmap uses the window surface's
 * own pixels when format and size fit, otherwise private memory that is copied to the window.
 * Begin chooses this target and returns the recording canvas; Present must follow it to paint and
 * show the result.
 */
using SDL;
using static SDL.SDL3;

namespace Twinsight.Engine;

/// <summary>Draws in memory, for computers without a graphics card; if possible directly in the memory of the window.</summary>
/// <remarks>Drawing is recorded first, so that several threads can paint it.</remarks>
internal sealed unsafe class MemorySurface(SDL_Window* window) : WindowSurface
{
    private readonly SDL_Window* _window = window;
    private SKBitmap? _drawn;
    private StripPainter? _strips;
    private SKPictureRecorder? _recorder;
    private (nint Pixels, int Width, int Height) _place;
    private bool _hasLast;

    public override bool HasLast => _hasLast;

    public override SKCanvas? Begin(int width, int height)
    {
        var shown = SDL_GetWindowSurface(_window);
        // Some screens use another pixel format, and during a resize the window may already have a different size.
        bool fits = shown != null && shown->format == SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888 && shown->w == width && shown->h == height;
        // Address 0 stands for private memory, so a surface that keeps not fitting doesn't cause a
        // new bitmap each frame.
        var place = (fits ? shown->pixels : 0, width, height);
        if (_drawn == null || place != _place)
        {
            // Also clears _hasLast, because the new bitmap lacks the last picture and must be
            // painted whole.
            Dispose();
            _place = place;
            var info = new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque);
            _drawn = fits ? new SKBitmap() : new SKBitmap(info);
            // The pixels still belong to SDL; the bitmap only points to them.
            if (fits) _drawn.InstallPixels(info, shown->pixels, shown->pitch);
            _strips = new StripPainter(_drawn);
            PixelPool.SetCapacity(info.BytesSize64);
        }
        // If the last frame failed, its recording is still open.
        _recorder?.Dispose();
        _recorder = new SKPictureRecorder();
        return _recorder.BeginRecording(new SKRect(0, 0, width, height), useRTree: true);
    }

    public override SKImage? CopyLast()
    {
        if (!_hasLast || _drawn == null) return null;
        // This image shares the bitmap's pixels, which the next frame overwrites, so it is painted
        // into a separate one.
        using var last = SKImage.FromPixels(_drawn.PeekPixels());
        return PixelPool.Paint(_drawn.Info, canvas => canvas.DrawImage(last, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest)));
    }

    public override bool Present(IReadOnlyList<SKRectI>? parts)
    {
        if (_drawn == null || _strips == null || _recorder == null) return false;
        using (var picture = _recorder.EndRecording()) _strips.Paint(picture, parts);
        if (!_hasLast) App.Running?.Workers.Run(PixelPool.Reserve);
        _hasLast = true;
        // Null parts mean the whole window. Private memory is instead copied whole below, whatever
        // the parts.
        if (_place.Pixels != 0) return parts == null ? SDL_UpdateWindowSurface(_window) : Update(parts);
        var shown = SDL_GetWindowSurface(_window);
        if (shown == null) return false;
        // Borrows the bitmap's pixels, so destroying this surface leaves them intact. The blit
        // converts to the window's format and clips differing sizes without scaling.
        var copy = SDL_CreateSurfaceFrom(_drawn.Width, _drawn.Height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888, _drawn.GetPixels(), _drawn.RowBytes);
        bool copied = copy != null && SDL_BlitSurface(copy, null, shown, null);
        SDL_DestroySurface(copy);
        return copied && SDL_UpdateWindowSurface(_window);
    }

    /// <summary>
    /// Begin can follow, since a null _drawn makes it rebuild everything.
    /// </summary>
    public override void Dispose()
    {
        _recorder?.Dispose();
        _strips?.Dispose();
        _drawn?.Dispose();
        (_recorder, _strips, _drawn, _hasLast) = (null, null, null, false);
    }

    private bool Update(IReadOnlyList<SKRectI> parts)
    {
        // Nothing changed, which counts as shown.
        if (parts.Count == 0) return true;
        var rects = stackalloc SDL_Rect[parts.Count];
        for (int i = 0; i < parts.Count; i++) rects[i] = new SDL_Rect { x = parts[i].Left, y = parts[i].Top, w = parts[i].Width, h = parts[i].Height };
        return SDL_UpdateWindowSurfaceRects(_window, rects, parts.Count);
    }
}
