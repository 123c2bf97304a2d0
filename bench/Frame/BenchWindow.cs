using SDL;
using static SDL.SDL3;

namespace Twinsight.Bench.Frame;

/// <summary>A real window, in which a frame ends when all its pixels are there.</summary>
internal sealed unsafe class BenchWindow : IDisposable
{
    private readonly SDL_Window* _window;
    private readonly GlSurface _surface;
    private readonly delegate* unmanaged<void> _finish;
    private readonly int _width, _height;

    public BenchWindow(int width, int height)
    {
        (_width, _height) = (width, height);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw new PlatformNotSupportedException($"There is no screen to measure on ({SDL_GetError()}); xvfb-run gives one.");
        GlSurface.ChoosePixels();
        _window = SDL_CreateWindow("Bench", width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        string? reason = SDL_GetError();
        _surface = (_window == null ? null : GlSurface.TryCreate(_window, out reason)) ?? throw new PlatformNotSupportedException($"The window has no OpenGL: {reason}.");
        // Else every frame would take as long as the screen shows one.
        SDL_GL_SetSwapInterval(0);
        _finish = (delegate* unmanaged<void>)SDL_GL_GetProcAddress("glFinish");
    }

    public void Show(Action<SKCanvas> draw)
    {
        draw(_surface.Begin(_width, _height) ?? throw new InvalidOperationException("The window lost its graphics memory; measure again."));
        _surface.Present();
        _finish();
        SDL_PumpEvents();
    }

    public void Dispose()
    {
        _surface.Dispose();
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }
}
