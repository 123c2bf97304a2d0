using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Twinsight.Engine;

/// <summary>The program's window. It runs the frames of an app, shows its pictures and passes on the player's input.</summary>
public sealed unsafe class Window : IDisposable
{
    // Background work counts as finished after this many seconds without any.
    private const double SettleSeconds = 5;

    private readonly SDL_Window* _window;
    private readonly FramePacer _pacer = new();

    // Pending calls of Show, from any thread; null once the window is closing.
    private readonly Lock _calling = new();
    private List<TaskCompletionSource<bool>>? _calls = [];

    private readonly SystemTextInput _textInput;
    private WindowSurface _surface;
    private WindowInput? _input;
    private WindowPlace? _place;
    private App? _app;
    private bool _shown;
    private bool _hasReleasedMemory;
    private bool _failing;
    private double _lastDrawn, _lastLook, _lastWork;

    /// <summary>Creates the window. It becomes visible with its first picture.</summary>
    /// <param name="id">The identifier by which the desktop assigns the window to the program.</param>
    /// <param name="size">The size of the inside in units of the desktop. It is reduced if the screen is too small.</param>
    /// <param name="least">The smallest size to which the player can resize the window.</param>
    public Window(string title, string id, Vector2 size, Vector2 least)
    {
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        // Otherwise some desktops turn off their effects while the game runs, which causes tearing.
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"u8);
        SDL_SetAppMetadata(title, null, id);
        if (!WindowSurface.Init()) throw SystemLibraries.CreateNoWindowException(SDL_GetError());

        var screen = SDL_GetPrimaryDisplay();
        // On desktops that measure windows in pixels, high-resolution screens need a larger window.
        float scale = Math.Max(1, SDL_GetDisplayContentScale(screen));
        size *= scale;
        SDL_Rect room;
        if (SDL_GetDisplayUsableBounds(screen, &room)) size = Vector2.Min(size, new Vector2(room.w, room.h));

        const SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        _window = WindowSurface.OpenWindow(title, (int)size.X, (int)size.Y, flags);
        if (_window == null) throw new PlatformNotSupportedException($"The window could not be opened: {SDL_GetError()}.");
        SDL_SetWindowMinimumSize(_window, (int)(least.X * scale), (int)(least.Y * scale));

        _surface = WindowSurface.For(_window);
        _textInput = new SystemTextInput(_window);
    }

    /// <summary>The size of the inside in pixels.</summary>
    public Vector2 Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(_window, &width, &height);
            return new Vector2(width, height);
        }
    }

    /// <summary>Pixels for each unit of the desktop.</summary>
    public float Density => SDL_GetWindowDisplayScale(_window) is var scale and > 0 ? scale : 1;

    /// <summary>Whether the program keeps running while another window has the focus.</summary>
    public bool ShouldRunInBackground { get; init; }

    /// <summary>The program's icon on the desktop; null until it is set.</summary>
    internal SDL_Surface* Icon { get; private set; }

    /// <summary>Restores the window's last position and size, unless it is already visible, and saves them from now on.</summary>
    public void PersistPlace(Preferences preferences)
    {
        _place = new WindowPlace(_window, preferences);
        if (!_shown) _place.Restore();
    }

    /// <summary>Runs the app until it ends. With <paramref name="times"/>, draws every frame and ends when the requested number has been measured.</summary>
    public void Run(App app, FrameTimes? times = null)
    {
        _app = app;
        _input = new WindowInput(app.Input, app.Screen);
        app.LastPicture = () => _surface.CopyLast();
        var self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&RedrawWhileResizing, GCHandle.ToIntPtr(self));
        // Handle the end of the desktop session, Ctrl+C and the closing of the terminal like the closing of the window.
        using var session = PosixSignalRegistration.Create(PosixSignal.SIGTERM, AskToQuit);
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, AskToQuit);
        using var terminal = PosixSignalRegistration.Create(PosixSignal.SIGHUP, AskToQuit);
        while (!app.IsQuitting)
        {
            // Answer only after all earlier events were handled, so that a closing window reports that it closes.
            CompleteShowCalls(isOpen: true);
            if (Now - _lastLook > 0.25)
            {
                _place?.SaveIfChanged();
                _lastLook = Now;
            }
            ReleaseMemoryWhenIdle(app);
            if (!app.HasFocus)
            {
                RunInBackground(app);
                continue;
            }
            double frame = 1.0 / Math.Clamp(app.Clock.FrameRateCap, 10, 1000);
            if (times != null) app.Redraw();
            if (app.ResumeAfterSleep())
            {
                _input.ReleaseAll();
                _pacer.Restart();
            }
            double began = Now;
            bool drawn = Frame(app, _pacer.Begin(began, frame));
            times?.Add(Now - began);
            if (times is { IsFull: true }) app.Quit();
            if (drawn) _lastDrawn = Now;
            bool quiet = Now - _lastDrawn > 0.5;
            WaitUntil(Now + (quiet ? _pacer.GetSecondsToWaitWhenIdle(Now, frame) : _pacer.GetSecondsToWait(Now, frame, drawn)), quiet);
        }
        if (!app.IsRestarting)
        {
            CompleteShowCalls(isOpen: false);
            // Hide the window at once, because the app may take a moment to save.
            SDL_HideWindow(_window);
        }
        SDL_RemoveEventWatch(&RedrawWhileResizing, GCHandle.ToIntPtr(self));
        self.Free();
        _app = null;
    }

    /// <summary>Sets the program's icon on the desktop.</summary>
    public void SetIcon(SKBitmap icon)
    {
        var surface = SurfaceOf(icon);
        SDL_SetWindowIcon(_window, surface);
        SDL_DestroySurface(Icon);
        Icon = SDL_DuplicateSurface(surface); // the original uses the memory of the bitmap
        SDL_DestroySurface(surface);
    }

    /// <summary>Creates an SDL surface that uses the pixels of a bitmap.</summary>
    internal static SDL_Surface* SurfaceOf(SKBitmap icon) =>
        SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, icon.GetPixels(), icon.RowBytes);

    /// <summary>Brings the window to the front. Returns false when it is closing. Can be called on any thread.</summary>
    public Task<bool> Show()
    {
        var call = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        lock (_calling)
        {
            if (_calls == null) return Task.FromResult(false);
            _calls.Add(call);
        }
        // Wakes the main loop.
        var e = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_USER };
        SDL_PushEvent(&e);
        return call.Task;
    }

    public void Dispose()
    {
        CompleteShowCalls(isOpen: false);
        _surface.Dispose();
        SDL_DestroySurface(Icon);
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }

    /// <summary>Shows an error message in a box of the operating system and waits until the player closes it.</summary>
    public static void ShowError(string title, string text)
    {
        // Some desktops don't wrap lines.
        text = text.Replace(". ", ".\n");
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);
    }

    private static void AskToQuit(PosixSignalContext signal)
    {
        signal.Cancel = true;
        var e = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_QUIT };
        SDL_PushEvent(&e);
    }

    /// <summary>
    /// Frees unused memory once when there has been no input for a long time, so that the short interruption isn't noticed. Reserves it again
    /// after the next input.
    /// </summary>
    private void ReleaseMemoryWhenIdle(App app)
    {
        bool isLeftAlone = app.Input.DecorationSpeed == 0;
        // Wait until background work has ended, because it would use the memory again.
        if (app.Workers.IsBusy || app.Http.IsBusy) _lastWork = Now;
        if (isLeftAlone == _hasReleasedMemory || (isLeftAlone && Now - _lastWork < SettleSeconds)) return;
        app.Workers.Run(isLeftAlone ? ReleaseMemory : PixelPool.Reserve);
        _hasReleasedMemory = isLeftAlone;
    }

    private static void ReleaseMemory()
    {
        // Skia's cache isn't needed for the visible graphics, which keep their own pixels.
        SKGraphics.PurgeResourceCache();
        ProcessMemory.ReleaseUnused();
        PixelPool.ReleaseUnused();
    }

    private void CompleteShowCalls(bool isOpen)
    {
        lock (_calling)
        {
            if (_calls is not { } calls || (isOpen && calls.Count == 0)) return;
            if (isOpen) WindowFront.BringToFront(_window);
            foreach (var call in calls) call.SetResult(isOpen);
            _calls = isOpen ? [] : null;
        }
    }

    internal bool IsFullScreen
    {
        get => (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set
        {
            if (value != IsFullScreen) SDL_SetWindowFullscreen(_window, value);
        }
    }

    private static double Now => SDL_GetTicksNS() / 1e9;

    /// <summary>Runs and draws a frame; with null for the seconds, only draws. Returns whether a picture was shown.</summary>
    private bool Frame(App app, double? seconds)
    {
        try
        {
            app.Screen.Resize(Size, Density);
            app.FrameWatch?.SwitchTo(FrameWork.Update);
            if (seconds is { } passed) app.Step(passed);
            app.FrameWatch?.SwitchTo(FrameWork.Painting);
            _textInput.SetInputArea(app.Input.Focus.Listener?.TextInputArea, app.Screen.Size.Y, SDL_GetWindowPixelDensity(_window));
            bool drawn = app.NeedsDrawing && Draw(app);
            app.FrameWatch?.End();
            _failing = false;
            return drawn;
        }
        catch (Exception e)
        {
            // Log repeated failures only once.
            if (!_failing) Log.Error("A frame failed; the program continues with the next one.", e);
            _failing = true;
            return false;
        }
    }

    private bool Draw(App app)
    {
        if ((SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) return false;
        var size = app.Screen.Size;
        if (_surface.Begin((int)size.X, (int)size.Y) is not { } canvas)
        {
            Log.Warn("The graphics driver was restarted; the window uses a new context.");
            _surface.Dispose();
            _surface = WindowSurface.For(_window);
            return false;
        }
        IReadOnlyList<SKRectI>? parts = null;
        if (_surface.HasLast) parts = app.DrawChanges(canvas);
        else app.Draw(canvas);
        if (!_shown)
        {
            // A picture for a hidden window is lost. Finish it, show the window, and present it then.
            canvas.Flush();
            SDL_ShowWindow(_window);
            _shown = true;
        }
        app.FrameWatch?.SwitchTo(FrameWork.Showing);
        return _surface.Present(parts);
    }

    /// <summary>Handles events in the background, where no frames run and only uncovered parts are drawn.</summary>
    private void RunInBackground(App app)
    {
        Frame(app, null);
        SDL_Event e;
        if (SDL_WaitEventTimeout(&e, 1000)) Handle(e);
        else app.Saves.Flush(); // retry changes that the disk has refused
        while (SDL_PollEvent(&e)) Handle(e);
        app.StepInBackground();
        _pacer.Restart();
    }

    /// <summary>Waits for the next frame while handling events. While nothing moves, an event ends the wait.</summary>
    private void WaitUntil(double due, bool quiet)
    {
        SDL_Event e;
        bool happened = false;
        while (!(quiet && happened) && due - Now is var rest and > 0)
        {
            // SDL waits for events in whole milliseconds, so sleep for the rest.
            if (rest < 0.001) SDL_DelayNS((ulong)(rest * 1e9));
            else if (happened = SDL_WaitEventTimeout(&e, (int)(rest * 1000))) Handle(e);
        }
        while (SDL_PollEvent(&e)) Handle(e);
    }

    private void Handle(in SDL_Event e)
    {
        var app = _app!; // only called while Run is running
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                app.SetFocus(false);
                app.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST when !ShouldRunInBackground:
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                _input?.ReleaseAll();
                app.SetFocus(false);
                // In the background, let the display turn off.
                SDL_EnableScreenSaver();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                app.SetFocus(true);
                if (app.Device.KeepAwake) SDL_DisableScreenSaver();
                if (SDL_GetMouseFocus() == _window) _input?.ReportMousePosition(SDL_GetWindowPixelDensity(_window));
                // On Wayland, a change of the window frame only shows with the next picture.
                app.Redraw();
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when e.key.key == SDL_Keycode.SDLK_F11
                || (e.key.key == SDL_Keycode.SDLK_RETURN && (e.key.mod & SDL_Keymod.SDL_KMOD_ALT) != 0):
                if (!e.key.repeat) IsFullScreen = !IsFullScreen;
                break;
            case SDL_EventType.SDL_EVENT_NOTIFICATION_ACTION_INVOKED:
                Show();
                break;
            // On macOS, links that are clicked in other programs arrive as dropped files. Ignore real files.
            case SDL_EventType.SDL_EVENT_DROP_FILE when e.drop.GetData() is { } dropped && Device.IsLink(dropped):
                Show();
                app.Device.OpenLink(dropped);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                app.Redraw();
                break;
            // Ignore mouse events in the background.
            default:
                if (app.HasFocus) _input?.Handle(e, SDL_GetWindowPixelDensity(_window));
                break;
        }
    }

    // While the player resizes the window, some systems block the main loop. Frames are then drawn from this callback.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool RedrawWhileResizing(nint self, SDL_Event* e)
    {
        const int stillDragging = 1;
        if (e->Type != SDL_EventType.SDL_EVENT_WINDOW_EXPOSED || e->window.data1 != stillDragging) return true;
        if (GCHandle.FromIntPtr(self).Target is not Window { _app: { } app } window) return true;
        app.Redraw();
        window.Frame(app, app.HasFocus ? window._pacer.Begin(Now, 1.0 / 60) : null);
        return true;
    }
}
