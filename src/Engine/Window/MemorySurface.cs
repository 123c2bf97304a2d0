using SDL;
using static SDL.SDL3;

namespace Twinsight.Engine;

/// <summary>Draws in plain memory and copies the result to the window, for computers without OpenGL.</summary>
internal sealed unsafe class MemorySurface(SDL_Window* window) : WindowSurface
{
    private readonly SDL_Window* _window = window;
    private SKBitmap? _pixels;
    private SKCanvas? _canvas;

    public override SKCanvas? Begin(int width, int height)
    {
        if (_canvas == null || _pixels == null || _pixels.Width != width || _pixels.Height != height)
        {
            Dispose();
            _pixels = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
            _canvas = new SKCanvas(_pixels);
        }
        return _canvas;
    }

    public override bool Present()
    {
        if (_pixels == null) return false;
        var shown = SDL_GetWindowSurface(_window);
        if (shown == null) return false;
        var drawn = SDL_CreateSurfaceFrom(_pixels.Width, _pixels.Height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888, _pixels.GetPixels(), _pixels.RowBytes);
        bool copied = drawn != null && SDL_BlitSurface(drawn, null, shown, null);
        SDL_DestroySurface(drawn);
        return copied && SDL_UpdateWindowSurface(_window);
    }

    public override void Dispose()
    {
        _canvas?.Dispose();
        _pixels?.Dispose();
        (_canvas, _pixels) = (null, null);
    }
}
