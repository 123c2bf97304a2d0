using SDL;
using static SDL.SDL3;

namespace Twinsight.Engine;

/// <summary>Saves the window's position and size and whether it is maximized or full screen, and restores them at the next start.</summary>
internal sealed unsafe class WindowPlace(SDL_Window* window, Preferences preferences)
{
    private const int Maximized = 1, Fullscreen = 2;

    private SDL_Rect _seen;
    private bool _isReachable;

    /// <summary>Restores the position and size. Call it before the window is visible.</summary>
    public void Restore()
    {
        var place = new SDL_Rect
        {
            x = preferences.GetInt("window_x"),
            y = preferences.GetInt("window_y"),
            w = preferences.GetInt("window_width"),
            h = preferences.GetInt("window_height")
        };
        if (place.w <= 0 || place.h <= 0)
        {
            if (SDL_GetCurrentVideoDriver() == "wayland") FillSmallScreen();
            return;
        }
        bool isThere = Fit(ref place, FindScreens());
        SDL_SetWindowSize(window, place.w, place.h);
        if (isThere) SDL_SetWindowPosition(window, place.x, place.y);
        int state = preferences.GetInt("window_state");
        if ((state & Maximized) != 0) SDL_MaximizeWindow(window);
        if ((state & Fullscreen) != 0) SDL_SetWindowFullscreen(window, true);
    }

    /// <summary>Saves the current state if it has changed. Call it several times per second.</summary>
    public void SaveIfChanged()
    {
        var flags = SDL_GetWindowFlags(window);
        if ((flags & (SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN)) != 0) return;
        int state = ((flags & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0 ? Maximized : 0)
            | ((flags & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0 ? Fullscreen : 0);
        Save("window_state", state);
        SDL_Rect place = default;
        if (state == 0)
        {
            SDL_GetWindowPosition(window, &place.x, &place.y);
            SDL_GetWindowSize(window, &place.w, &place.h);
        }
        // While a window is being maximized, its size may change before its state does. So use a position only when it was the same twice.
        if (state == 0 && (place.x, place.y, place.w, place.h) == (_seen.x, _seen.y, _seen.w, _seen.h))
        {
            if (!_isReachable) PutInReach(ref place);
            Save("window_x", place.x);
            Save("window_y", place.y);
            Save("window_width", place.w);
            Save("window_height", place.h);
        }
        _seen = place;
    }

    /// <summary>
    /// Moves and shrinks a window so that it fits on the screen that contains the middle of its upper edge. Returns false when there is no such
    /// screen any more; only the size is valid then.
    /// </summary>
    /// <param name="title">The height of the title bar above the window.</param>
    public static bool Fit(ref SDL_Rect place, IReadOnlyList<SDL_Rect> screens, int title = 0)
    {
        int middle = place.x + place.w / 2;
        SDL_Rect? found = null;
        foreach (var screen in screens)
            if (middle >= screen.x && middle < screen.x + screen.w && place.y >= screen.y && place.y < screen.y + screen.h) found = screen;
        if ((found ?? (screens is [var first, ..] ? first : default)) is not { w: > 0, h: > 0 } room) return false;
        (room.y, room.h) = (room.y + title, room.h - title);
        (place.w, place.h) = (Math.Min(place.w, room.w), Math.Min(place.h, room.h));
        (place.x, place.y) = (Math.Clamp(place.x, room.x, room.x + room.w - place.w), Math.Clamp(place.y, room.y, room.y + room.h - place.h));
        return found != null;
    }

    /// <summary>Maximizes a new window that would fill most of the screen, and sets a smaller size for when the player restores it.</summary>
    /// <remarks>On Wayland, neither the position of a window nor the space for its frame and the desktop's bars is known.</remarks>
    private void FillSmallScreen()
    {
        const float most = 0.8f;
        int width, height;
        SDL_GetWindowSize(window, &width, &height);
        if (FindScreens() is not [var room, ..] || (width <= room.w * most && height <= room.h * most)) return;
        SDL_SetWindowSize(window, (int)(room.w * most), (int)(room.h * most));
        SDL_MaximizeWindow(window);
    }

    /// <summary>
    /// Moves the window down if its title bar is outside the screen, where the player couldn't drag it. The height of the title bar is known
    /// only once the window is visible.
    /// </summary>
    private void PutInReach(ref SDL_Rect place)
    {
        _isReachable = true;
        int title;
        if (!SDL_GetWindowBordersSize(window, &title, null, null, null)) return;
        var before = (place.x, place.y, place.w, place.h);
        Fit(ref place, FindScreens(), title);
        if (before == (place.x, place.y, place.w, place.h)) return;
        SDL_SetWindowSize(window, place.w, place.h);
        SDL_SetWindowPosition(window, place.x, place.y);
    }

    /// <summary>Returns the usable area of each screen, the main one first.</summary>
    private static List<SDL_Rect> FindScreens()
    {
        var screens = new List<SDL_Rect>();
        using var displays = SDL_GetDisplays();
        for (int i = 0; i < (displays?.Count ?? 0); i++)
        {
            SDL_Rect room;
            if (SDL_GetDisplayUsableBounds(displays![i], &room)) screens.Add(room); // the loop doesn't run without a list
        }
        return screens;
    }

    private void Save(string key, int value) => preferences.SetInt(key, value, canWait: true);
}
