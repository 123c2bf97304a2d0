using SDL;
using static SDL.SDL3;
using WindowSurface = Twinsight.Engine.WindowSurface;

namespace Twinsight.Bench.Frame;

/// <summary>A real window with the same drawing surface as the game's. Showing a frame waits until all its pixels are drawn.</summary>
internal sealed unsafe class BenchWindow : IDisposable
{
    private readonly SDL_Window* _window;
    private readonly WindowSurface _surface;
    private readonly delegate* unmanaged<void> _finish;
    private readonly int _width, _height;

    public BenchWindow(int width, int height)
    {
        (_width, _height) = (width, height);
        ProcessMemory.LimitUnused();
        if (!WindowSurface.Init()) throw new PlatformNotSupportedException($"There is no screen to measure on ({SDL_GetError()}); xvfb-run gives one.");
        _window = WindowSurface.OpenWindow("Bench", width, height);
        if (_window == null) throw new PlatformNotSupportedException($"The window could not be opened: {SDL_GetError()}.");
        _surface = WindowSurface.For(_window);
        if (_surface is not GlSurface) return;
        // Turn off vertical sync, which would limit every frame to the screen's refresh rate.
        SDL_GL_SetSwapInterval(0);
        _finish = (delegate* unmanaged<void>)SDL_GL_GetProcAddress("glFinish");
    }

    public bool HasGraphicsCard => _surface is GlSurface;

    public void Show(Action<SKCanvas> draw)
    {
        draw(_surface.Begin(_width, _height) ?? throw new InvalidOperationException("The window lost its graphics memory; measure again."));
        _surface.Present(null);
        if (_finish != null) _finish();
        SDL_PumpEvents();
    }

    public void Dispose()
    {
        _surface.Dispose();
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }
}
