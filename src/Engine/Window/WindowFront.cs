using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Twinsight.Engine;

/// <summary>Brings the window to the front when the player starts the program a second time.</summary>
public static unsafe partial class WindowFront
{
    /// <summary>
    /// Allows the already running program to bring its window to the front. Windows gives this right only to the program that was started last.
    /// </summary>
    public static void AllowRunningProgram()
    {
        const uint anybody = uint.MaxValue;
        if (OperatingSystem.IsWindows() && !AllowSetForegroundWindow(anybody)) Log.Warn("Windows does not let the running program come to the front; it may stay behind other windows.");
    }

    internal static void BringToFront(SDL_Window* window)
    {
        if (SDL_GetCurrentVideoDriver() == "wayland")
        {
            // On Wayland a program can't raise its window over another one that has the focus, but a newly opened window comes to the front.
            if (SDL_GetKeyboardFocus() != window && SDL_HideWindow(window)) SDL_ShowWindow(window);
            return;
        }
        if (SDL_GetCurrentVideoDriver() == "x11") Activate(window);
        // Only restore a minimized window, because restoring also ends full screen.
        else if ((SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) SDL_RestoreWindow(window);
        SDL_RaiseWindow(window);
        if (!OperatingSystem.IsWindows()) return;
        // If Windows doesn't allow the focus, this at least puts the window over the others.
        SDL_SetWindowAlwaysOnTop(window, true);
        SDL_SetWindowAlwaysOnTop(window, false);
    }

    /// <summary>Asks the X11 desktop to move the window to the current workspace, restore it and raise it.</summary>
    /// <remarks>SDL's own function waits until the window is visible. On another workspace that never happens, and the game would hang.</remarks>
    private static void Activate(SDL_Window* window)
    {
        const int player = 2;
        var properties = SDL_GetWindowProperties(window);
        nint display = SDL_GetPointerProperty(properties, SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        nint id = (nint)SDL_GetNumberProperty(properties, SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);
        if (FindDesktop(display) is { } desktop) SendRequest(display, id, "_NET_WM_DESKTOP", desktop, player);
        SendRequest(display, id, "_NET_ACTIVE_WINDOW", player, 0);
    }

    /// <summary>Returns the number of the current workspace; null when there is only one.</summary>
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

    private static void SendRequest(nint display, nint window, string what, nint first, nint second)
    {
        const int clientMessage = 33;
        const nint toDesktop = 0x180000;
        var message = new ClientMessage
        {
            Type = clientMessage, Window = window, What = XInternAtom(display, what, 0), Format = 32, First = first, Second = second,
        };
        if (XSendEvent(display, XDefaultRootWindow(display), 0, toDesktop, &message) == 0) Log.Warn($"The request {what} can't be sent to the desktop.");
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

    // X11 always copies an event of the largest size.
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
