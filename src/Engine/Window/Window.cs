using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Twinsight.Engine;

/// <summary>The program's window: shows an app's pictures, hands it what the player does, and gives it its frames.</summary>
public sealed unsafe class Window : IDisposable
{
    // So many seconds without a frame are no hitch: the computer slept.
    private const double Asleep = 10;

    // So many seconds without any work beside the game are its end.
    private const double Settled = 5;

    private readonly SDL_Window* _window;
    private readonly FramePacer _pacer = new();

    // Who wants to see the window, from any thread; null once it closes.
    private readonly Lock _calling = new();
    private List<TaskCompletionSource<bool>>? _calls = [];

    private readonly Typing _typing;
    private WindowSurface _surface;
    private WindowInput? _input;
    private WindowPlace? _place;
    private App? _app;
    private bool _shown;
    private bool _hasGivenBack;
    private bool _failing;
    private double _lastDrawn, _lastLook, _lastWork, _lastFrame = double.MaxValue;

    /// <summary>Makes the window, which shows itself with its first picture.</summary>
    /// <param name="size">The inside, in the desktop's own measure; made smaller when the screen has no room for it.</param>
    /// <param name="least">How small the player can make it.</param>
    public Window(string title, Vector2 size, Vector2 least)
    {
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        // Some desktops would go without their shadows, and tear what moves, as long as the game runs.
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"u8);
        SDL_SetAppMetadata(title, null, null);
        if (!WindowSurface.Init()) throw SystemLibraries.NoWindow(SDL_GetError());

        var screen = SDL_GetPrimaryDisplay();
        // Where the desktop's measure is the pixel, fine screens ask for larger windows.
        float scale = Math.Max(1, SDL_GetDisplayContentScale(screen));
        size *= scale;
        SDL_Rect room;
        if (SDL_GetDisplayUsableBounds(screen, &room)) size = Vector2.Min(size, new Vector2(room.w, room.h));

        const SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        _window = WindowSurface.OpenWindow(title, (int)size.X, (int)size.Y, flags);
        if (_window == null) throw new PlatformNotSupportedException($"The window could not be opened: {SDL_GetError()}.");
        SDL_SetWindowMinimumSize(_window, (int)(least.X * scale), (int)(least.Y * scale));

        _surface = WindowSurface.For(_window);
        _typing = new Typing(_window);
    }

    /// <summary>The inside in pixels.</summary>
    public Vector2 Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(_window, &width, &height);
            return new Vector2(width, height);
        }
    }

    /// <summary>Pixels for each unit of the desktop's own measure.</summary>
    public float Density => SDL_GetWindowDisplayScale(_window) is var scale and > 0 ? scale : 1;

    /// <summary>Whether the program goes on while another window has the focus.</summary>
    public bool StaysAwake { get; init; }

    /// <summary>The picture that the desktop shows for the program; null before it has one.</summary>
    internal SDL_Surface* Icon { get; private set; }

    /// <summary>Lets the window come back as the player left it, this time and from now on. One that is shown already stays as it is.</summary>
    public void Remember(Preferences preferences)
    {
        _place = new WindowPlace(_window, preferences);
        if (!_shown) _place.Restore();
    }

    /// <summary>Runs the app until it ends; with <paramref name="times"/>, until those are full, drawing every frame.</summary>
    public void Run(App app, FrameTimes? times = null)
    {
        _app = app;
        _input = new WindowInput(app.Input, app.Screen);
        app.LastPicture = () => _surface.CopyLast();
        var self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&Watch, GCHandle.ToIntPtr(self));
        // The end of the desktop's session, Ctrl+C in a terminal and the terminal's end are like closing the window.
        using var session = PosixSignalRegistration.Create(PosixSignal.SIGTERM, AskToQuit);
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, AskToQuit);
        using var terminal = PosixSignalRegistration.Create(PosixSignal.SIGHUP, AskToQuit);
        while (!app.IsQuitting)
        {
            // All that happened before has been handled: who calls a window that is about to close is told so.
            AnswerCalls(isOpen: true);
            if (Now - _lastLook > 0.25)
            {
                _place?.Look();
                _lastLook = Now;
            }
            GiveBackOnce(app);
            if (!app.HasFocus)
            {
                Rest(app);
                _lastFrame = Now;
                continue;
            }
            double frame = 1.0 / Math.Clamp(app.Clock.FrameRateCap, 10, 1000);
            if (times != null) app.Redraw();
            if (Now - _lastFrame > Asleep) SleepAndWake(app);
            double began = Now;
            bool drawn = Frame(app, _pacer.Begin(began, frame));
            times?.Add(Now - began);
            if (times is { IsFull: true }) app.Quit();
            if (drawn) _lastDrawn = Now;
            bool quiet = Now - _lastDrawn > 0.5;
            WaitUntil(Now + (quiet ? _pacer.RestQuietly(Now, frame) : _pacer.Rest(Now, frame, drawn)), quiet);
        }
        if (!app.StartsAnew)
        {
            AnswerCalls(isOpen: false);
            // What the app still has to finish is none of the player's business.
            SDL_HideWindow(_window);
        }
        SDL_RemoveEventWatch(&Watch, GCHandle.ToIntPtr(self));
        self.Free();
        _app = null;
    }

    /// <summary>Chooses the picture that the desktop shows for the program.</summary>
    public void SetIcon(SKBitmap icon)
    {
        var surface = SurfaceOf(icon);
        SDL_SetWindowIcon(_window, surface);
        SDL_DestroySurface(Icon);
        Icon = SDL_DuplicateSurface(surface); // the bitmap's own pixels go with it
        SDL_DestroySurface(surface);
    }

    /// <summary>A bitmap as the desktop takes it; its pixels stay the bitmap's.</summary>
    internal static SDL_Surface* SurfaceOf(SKBitmap icon) =>
        SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, icon.GetPixels(), icon.RowBytes);

    /// <summary>Brings the window to the front, wherever it is; false when it closes instead. Any thread may ask.</summary>
    public Task<bool> Show()
    {
        var call = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        lock (_calling)
        {
            if (_calls == null) return Task.FromResult(false);
            _calls.Add(call);
        }
        // Ends the wait for the next frame.
        var e = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_USER };
        SDL_PushEvent(&e);
        return call.Task;
    }

    public void Dispose()
    {
        AnswerCalls(isOpen: false);
        _surface.Dispose();
        SDL_DestroySurface(Icon);
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }

    /// <summary>Shows a message by itself, without a window of the program, until the player closes it.</summary>
    public static void Tell(string title, string text)
    {
        // Some desktops break no lines.
        text = text.Replace(". ", ".\n");
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);
    }

    private static void AskToQuit(PosixSignalContext signal)
    {
        signal.Cancel = true;
        var e = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_QUIT };
        SDL_PushEvent(&e);
    }

    /// <summary>Lets what the computer slept through count as an absence, not as one frame in which hours pass.</summary>
    private void SleepAndWake(App app)
    {
        app.SetFocus(false);
        app.SetFocus(true);
        _input?.Forget();
        _pacer.Restart();
    }

    /// <summary>Frees what the last minutes have left behind, when nobody has touched anything for long: by then nothing moves that could falter.</summary>
    private void GiveBackOnce(App app)
    {
        bool isLeftAlone = app.Input.Liveliness == 0;
        // What is still being made beside the game would leave as much behind again. It comes one by one.
        if (app.Workers.IsBusy || app.Http.IsBusy) _lastWork = Now;
        if (isLeftAlone == _hasGivenBack || (isLeftAlone && Now - _lastWork < Settled)) return;
        app.Workers.Run(isLeftAlone ? GiveBack : PixelStore.GetReady);
        _hasGivenBack = isLeftAlone;
    }

    private static void GiveBack()
    {
        // What is seen has its own pixels.
        SKGraphics.PurgeResourceCache();
        Memory.GiveBack();
        PixelStore.GiveBack();
    }

    private void AnswerCalls(bool isOpen)
    {
        lock (_calling)
        {
            if (_calls is not { } calls || (isOpen && calls.Count == 0)) return;
            if (isOpen) WindowFront.Bring(_window);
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

    /// <summary>Lets a frame pass, or only draws what the desktop uncovered when no time is to pass; tells whether a picture was shown.</summary>
    private bool Frame(App app, double? seconds)
    {
        try
        {
            app.Screen.Resize(Size, Density);
            app.Watch?.GoOn(FrameWork.Update);
            if (seconds is { } passed) app.Step(passed);
            app.Watch?.GoOn(FrameWork.Painting);
            _typing.Follow(app.Input.Focus.Listener?.WritingPlace, app.Screen.Size.Y, SDL_GetWindowPixelDensity(_window));
            bool drawn = app.NeedsDrawing && Draw(app);
            app.Watch?.End();
            _failing = false;
            return drawn;
        }
        catch (Exception e)
        {
            // What fails in every frame is told once.
            if (!_failing) Log.Error("A frame failed; the program goes on with the next one.", e);
            _failing = true;
            return false;
        }
        finally
        {
            _lastFrame = Now;
        }
    }

    private bool Draw(App app)
    {
        if ((SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) return false;
        var size = app.Screen.Size;
        if (_surface.Begin((int)size.X, (int)size.Y) is not { } canvas)
        {
            Log.Warn("The graphics driver started afresh; the window goes on with a new context.");
            _surface.Dispose();
            _surface = WindowSurface.For(_window);
            return false;
        }
        IReadOnlyList<SKRectI>? parts = null;
        if (_surface.HasLast) parts = app.DrawChanges(canvas);
        else app.Draw(canvas);
        if (!_shown)
        {
            // What is presented to a hidden window is lost, and a shown one is empty until its picture is ready.
            canvas.Flush();
            SDL_ShowWindow(_window);
            _shown = true;
        }
        app.Watch?.GoOn(FrameWork.Showing);
        return _surface.Present(parts);
    }

    /// <summary>In the background the program stands still; only what the desktop uncovers is drawn again.</summary>
    private void Rest(App app)
    {
        Frame(app, null);
        SDL_Event e;
        if (SDL_WaitEventTimeout(&e, 1000)) Handle(e);
        else app.Saves.Finish(); // what the disk has refused until now
        while (SDL_PollEvent(&e)) Handle(e);
        app.Rest();
        _pacer.Restart();
    }

    /// <summary>Waits for the next frame. While nothing moves, every second frame is left out, and the player's hand ends the wait.</summary>
    private void WaitUntil(double due, bool quiet)
    {
        SDL_Event e;
        bool happened = false;
        while (!(quiet && happened) && due - Now is var rest and > 0)
        {
            // SDL waits for an event in whole milliseconds; the last bit is slept through.
            if (rest < 0.001) SDL_DelayNS((ulong)(rest * 1e9));
            else if (happened = SDL_WaitEventTimeout(&e, (int)(rest * 1000))) Handle(e);
        }
        while (SDL_PollEvent(&e)) Handle(e);
    }

    private void Handle(in SDL_Event e)
    {
        var app = _app!; // events are read only while Run runs
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                app.SetFocus(false);
                app.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST when !StaysAwake:
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                _input?.Forget();
                app.SetFocus(false);
                // The display may go dark over a game that nobody looks at.
                SDL_EnableScreenSaver();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                app.SetFocus(true);
                if (app.Device.KeepAwake) SDL_DisableScreenSaver();
                if (SDL_GetMouseFocus() == _window) _input?.FindMouse(SDL_GetWindowPixelDensity(_window));
                // With Wayland a new look of the window's frame comes with the next picture.
                app.Redraw();
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when e.key.key == SDL_Keycode.SDLK_F11
                || (e.key.key == SDL_Keycode.SDLK_RETURN && (e.key.mod & SDL_Keymod.SDL_KMOD_ALT) != 0):
                if (!e.key.repeat) IsFullScreen = !IsFullScreen;
                break;
            case SDL_EventType.SDL_EVENT_NOTIFICATION_ACTION_INVOKED:
                Show();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                app.Redraw();
                break;
            // In the background nobody takes what the mouse reports while it crosses the window.
            default:
                if (app.HasFocus) _input?.Handle(e, SDL_GetWindowPixelDensity(_window));
                break;
        }
    }

    // While the player drags the window's edge, some systems keep the program inside its event queue: frames come from here.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Watch(nint self, SDL_Event* e)
    {
        const int stillDragging = 1;
        if (e->Type != SDL_EventType.SDL_EVENT_WINDOW_EXPOSED || e->window.data1 != stillDragging) return true;
        if (GCHandle.FromIntPtr(self).Target is not Window { _app: { } app } window) return true;
        app.Redraw();
        window.Frame(app, app.HasFocus ? window._pacer.Begin(Now, 1.0 / 60) : null);
        return true;
    }
}
