using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Twinsight.Engine;

/// <summary>Brings a window to the front for a player who starts the program once more, wherever the desktop has it.</summary>
public static unsafe partial class WindowFront
{
    /// <summary>Lets another program bring its window to the front: Windows gives that right only to the one that the player has just started.</summary>
    public static void HandOn()
    {
        const uint anybody = uint.MaxValue;
        if (OperatingSystem.IsWindows() && !AllowSetForegroundWindow(anybody)) Log.Warn("The program that runs already may stay behind other windows.");
    }

    internal static void Bring(SDL_Window* window)
    {
        if (SDL_GetCurrentVideoDriver() == "wayland")
        {
            // There a program can't come to the front while the player is at another one; only what opens anew does.
            if (SDL_GetKeyboardFocus() != window && SDL_HideWindow(window)) SDL_ShowWindow(window);
            return;
        }
        if (SDL_GetCurrentVideoDriver() == "x11") Activate(window);
        // It would also make a window smaller that fills the screen.
        else if ((SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) SDL_RestoreWindow(window);
        SDL_RaiseWindow(window);
        if (!OperatingSystem.IsWindows()) return;
        // Where the right to the front is not given, it lies there at least, without the focus.
        SDL_SetWindowAlwaysOnTop(window, true);
        SDL_SetWindowAlwaysOnTop(window, false);
    }

    /// <summary>Has the desktop bring the window to where the player is, and open it if it is an icon.</summary>
    /// <remarks>SDL would wait for it to be seen, which a window on another desktop never is: the game would stand still for good.</remarks>
    private static void Activate(SDL_Window* window)
    {
        const int player = 2;
        var properties = SDL_GetWindowProperties(window);
        nint display = SDL_GetPointerProperty(properties, SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        nint id = (nint)SDL_GetNumberProperty(properties, SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);
        if (FindDesktop(display) is { } desktop) Ask(display, id, "_NET_WM_DESKTOP", desktop, player);
        Ask(display, id, "_NET_ACTIVE_WINDOW", player, 0);
    }

    /// <summary>The desktop that is to be seen; null where there is only one.</summary>
    private static nint? FindDesktop(nint display)
    {
        nint type, count, rest;
        int format;
        nint* value;
        const int any = 0;
        nint name = XInternAtom(display, "_NET_CURRENT_DESKTOP", 0);
        int error = XGetWindowProperty(display, XDefaultRootWindow(display), name, 0, 1, 0, any, &type, &format, &count, &rest, &value);
        if (error != 0 || value == null) return null;
        nint? desktop = count > 0 ? *value : null;
        _ = XFree(value);
        return desktop;
    }

    private static void Ask(nint display, nint window, string what, nint first, nint second)
    {
        const int clientMessage = 33;
        const nint toDesktop = 0x180000;
        var message = new ClientMessage
        {
            Type = clientMessage, Window = window, What = XInternAtom(display, what, 0), Format = 32, First = first, Second = second,
        };
        if (XSendEvent(display, XDefaultRootWindow(display), 0, toDesktop, &message) == 0) Log.Warn($"The desktop can't be asked for {what}.");
    }

    [LibraryImport("user32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AllowSetForegroundWindow(uint process);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport("libX11.so.6")]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XSendEvent(nint display, nint window, int propagates, nint mask, ClientMessage* message);

    [LibraryImport("libX11.so.6")]
    private static partial int XGetWindowProperty(nint display, nint window, nint name, nint from, nint length, int deletes, nint wanted,
        nint* type, int* format, nint* count, nint* rest, nint** value);

    [LibraryImport("libX11.so.6")]
    private static partial int XFree(void* data);

    // As long as the longest of all events, since the library copies that much.
    [StructLayout(LayoutKind.Sequential, Size = 192)]
    private struct ClientMessage
    {
        public int Type;
        public nint Serial;
        public int IsSent;
        public nint Display;
        public nint Window;
        public nint What;
        public int Format;
        public nint First;
        public nint Second;
    }
}
