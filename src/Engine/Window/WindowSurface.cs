using SDL;
using static SDL.SDL3;

namespace Twinsight.Engine;

/// <summary>The base class of surfaces on which a window's pictures are drawn.</summary>
internal abstract unsafe class WindowSurface : IDisposable
{
    private const SDL_InitFlags Video = SDL_InitFlags.SDL_INIT_VIDEO;

    /// <summary>Initializes SDL. Returns false when there is no screen.</summary>
    public static bool Init()
    {
        if (OperatingSystem.IsLinux()) ChooseVideoDriver();
        if (!SDL_Init(Video)) return false;
        // These systems can show pictures from memory directly. SDL would use OpenGL, which takes more processor time without a graphics card.
        if (SDL_GetCurrentVideoDriver() is "x11" or "windows") SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        return true;
    }

    /// <summary>Opens a window, with OpenGL if there may be a graphics card. Returns null when no window can be opened.</summary>
    public static SDL_Window* OpenWindow(string title, int width, int height, SDL_WindowFlags flags = 0)
    {
        if (GlSurface.MayHaveGraphicsCard())
        {
            GlSurface.SetPixelFormat();
            var window = SDL_CreateWindow(title, width, height, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
            if (window != null) return window;
            WarnAboutOpenGl(SDL_GetError());
        }
        return SDL_CreateWindow(title, width, height, flags);
    }

    /// <summary>Creates the surface for a window: with the graphics card, or in memory without one.</summary>
    public static WindowSurface For(SDL_Window* window)
    {
        string? reason = null;
        var card = (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_OPENGL) != 0 ? GlSurface.TryCreate(window, out reason) : null;
        if (reason != null) WarnAboutOpenGl(reason);
        Sampling.HasGraphicsCard = card != null;
        return card ?? (WindowSurface)new MemorySurface(window);
    }

    /// <summary>Starts a picture of the given size. Returns null when the graphics context was lost and a new surface is needed.</summary>
    public abstract SKCanvas? Begin(int width, int height);

    /// <summary>Whether the last picture still exists, so that only changes have to be drawn.</summary>
    public virtual bool HasLast => false;

    /// <summary>Returns a copy of the last picture, or null when it no longer exists.</summary>
    public virtual SKImage? CopyLast() => null;

    /// <summary>Shows the picture. Returns false when that failed.</summary>
    /// <param name="parts">The parts that have changed, in pixels; null for everything.</param>
    public abstract bool Present(IReadOnlyList<SKRectI>? parts);

    public abstract void Dispose();

    /// <summary>Chooses between Wayland and X11. SDL itself prefers X11 on most desktops that have both.</summary>
    private static void ChooseVideoDriver()
    {
        // Some Wayland desktops need this library to draw window frames. Without it use X11, where the desktop draws them.
        if (!SystemLibraries.Has("libdecor-0.so.0")) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11,wayland"u8);
        // Respect a driver that the player has set in the environment.
        else if (!string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY")) && SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "wayland"u8))
        {
            SDL_SetHint(SDL_HINT_VIDEO_WAYLAND_ALLOW_LIBDECOR, "0"u8); // slow to load and not needed for this check
            bool isFine = SDL_Init(Video) && HasHighResolutionScreen();
            SDL_QuitSubSystem(Video);
            SDL_ResetHint(SDL_HINT_VIDEO_WAYLAND_ALLOW_LIBDECOR);
            if (!isFine) SDL_ResetHint(SDL_HINT_VIDEO_DRIVER);
        }
    }

    /// <summary>Whether Wayland has a high-resolution screen, on which X11 programs would be enlarged and blurred.</summary>
    private static bool HasHighResolutionScreen()
    {
        using var displays = SDL_GetDisplays();
        for (int i = 0; i < (displays?.Count ?? 0); i++)
        {
            var mode = SDL_GetDesktopDisplayMode(displays![i]); // the loop doesn't run without a list
            if (mode != null && mode->pixel_density > 1) return true;
        }
        return false;
    }

    private static void WarnAboutOpenGl(string? reason) =>
        Log.Warn($"OpenGL can't be used ({reason}); everything is drawn by the processor, which is slower.");
}
