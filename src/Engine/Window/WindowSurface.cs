using SDL;
using static SDL.SDL3;

namespace Twinsight.Engine;

/// <summary>What a window's pictures are drawn on and shown from.</summary>
internal abstract unsafe class WindowSurface : IDisposable
{
    private const SDL_InitFlags Video = SDL_InitFlags.SDL_INIT_VIDEO;

    /// <summary>Starts SDL; false, with its reason, where there is no screen.</summary>
    public static bool Init()
    {
        if (OperatingSystem.IsLinux()) ChooseDesktop();
        if (!SDL_Init(Video)) return false;
        // These show what is in memory by themselves, others only by OpenGL's way. That would be more work for the processor here.
        if (SDL_GetCurrentVideoDriver() is "x11" or "windows") SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        return true;
    }

    /// <summary>Makes a window for a graphics card to draw on, or a plain one where there is none; null, with SDL's reason, where none can be made.</summary>
    public static SDL_Window* OpenWindow(string title, int width, int height, SDL_WindowFlags flags = 0)
    {
        if (GlSurface.MayHaveCard())
        {
            GlSurface.ChoosePixels();
            var window = SDL_CreateWindow(title, width, height, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
            if (window != null) return window;
            Warn(SDL_GetError());
        }
        return SDL_CreateWindow(title, width, height, flags);
    }

    /// <summary>Chooses how a window is drawn: by the graphics card, or without one in memory.</summary>
    public static WindowSurface For(SDL_Window* window)
    {
        string? reason = null;
        var card = (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_OPENGL) != 0 ? GlSurface.TryCreate(window, out reason) : null;
        if (reason != null) Warn(reason);
        Sampling.HasCard = card != null;
        return card ?? (WindowSurface)new MemorySurface(window);
    }

    /// <summary>Something to draw the whole window on; null when the system took it away and a new one is needed.</summary>
    public abstract SKCanvas? Begin(int width, int height);

    /// <summary>Whether the last picture is still there, to be drawn over.</summary>
    public virtual bool HasLast => false;

    /// <summary>Copies the last picture; null when it is not there.</summary>
    public virtual SKImage? CopyLast() => null;

    /// <summary>Shows what was drawn; false when that failed.</summary>
    /// <param name="parts">What is new of it, in pixels; null for all.</param>
    public abstract bool Present(IReadOnlyList<SKRectI>? parts);

    public abstract void Dispose();

    /// <summary>Chooses for SDL where the desktop has both Wayland and X11. By itself it takes X11 there, unless the desktop is new.</summary>
    private static void ChooseDesktop()
    {
        // Some desktops leave the frames of Wayland's windows to this library. X11's have one there.
        if (!SystemLibraries.Has("libdecor-0.so.0")) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11,wayland"u8);
        // A player may have chosen, too.
        else if (!string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY")) && SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "wayland"u8))
        {
            SDL_SetHint(SDL_HINT_VIDEO_WAYLAND_ALLOW_LIBDECOR, "0"u8); // takes long to start, and is not needed to look
            bool isFine = SDL_Init(Video) && HasFineScreen();
            SDL_QuitSubSystem(Video);
            SDL_ResetHint(SDL_HINT_VIDEO_WAYLAND_ALLOW_LIBDECOR);
            if (!isFine) SDL_ResetHint(SDL_HINT_VIDEO_DRIVER);
        }
    }

    /// <summary>Whether Wayland has a screen on which the desktop shows X11's pictures enlarged, and so blurred.</summary>
    private static bool HasFineScreen()
    {
        using var displays = SDL_GetDisplays();
        for (int i = 0; i < (displays?.Count ?? 0); i++)
        {
            var mode = SDL_GetDesktopDisplayMode(displays![i]); // the loop ends at once without a list
            if (mode != null && mode->pixel_density > 1) return true;
        }
        return false;
    }

    private static void Warn(string? reason) =>
        Log.Warn($"There is no OpenGL that can be used ({reason}); pictures are drawn in memory, which takes more of the processor.");
}
