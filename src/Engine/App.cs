namespace Twinsight.Engine;

/// <summary>The running program: the tree of nodes and the services that drive it, one frame at a time.</summary>
/// <remarks>
/// A window calls <see cref="Step"/> and <see cref="Draw"/> for every frame; tests do the same with a stepped clock. Each frame runs in the
/// order of the calls in <see cref="Step"/>.
/// </remarks>
public sealed class App : IDisposable
{
    // After a longer time without a frame, the computer must have been asleep.
    private static readonly TimeSpan SleepThreshold = TimeSpan.FromSeconds(10);

    private static App? _current;
    private readonly List<Node> _nodesToDestroy = [];

    public App(AppOptions options)
    {
        if (_current != null) throw new InvalidOperationException("Another app is still running; dispose it first.");
        Clock = new Clock(options.UtcNow, options.Uptime);
        Random = options.Seed is { } seed ? new Random(seed) : new Random();
        Files = new Files(options.DataFolder);
        Version = options.Version;
        Workers = new Workers(options.WorkAtOnce);
        Saves = new Saves(Workers, Clock);
        Files.FinishWipe();
        Preferences = new Preferences(Files.PreferencesFile, Clock, Saves);
        // Set only now: the constructor may throw above when the data folder can't be read or written.
        _current = this;
        MainThread = new MainThread();
        Resources = new Resources(Files.PackagedFolder);
        Device = options.Device ?? new Device();
        Http = new Http(Clock, options.Network);
        Screen = new Screen(options.Size, options.Density);
        Root = new Node();
        Scenes = new Scenes(Root);
    }

    /// <summary>The app that runs in this process.</summary>
    public static App Current => _current ?? throw new InvalidOperationException("No app is running yet: create an App before any node.");

    /// <summary>The app that runs in this process, or null. For other threads, which may still run after the app has ended.</summary>
    public static App? Running => _current;

    /// <summary>The program's version, such as "3.6.0".</summary>
    public string Version { get; }

    public Clock Clock { get; }
    public Random Random { get; }
    public MainThread MainThread { get; }
    public Workers Workers { get; }
    public Files Files { get; }
    public Saves Saves { get; }
    public Preferences Preferences { get; }
    public Resources Resources { get; }
    public Device Device { get; }
    public Http Http { get; }
    public Screen Screen { get; }
    public Scenes Scenes { get; }
    public Node Root { get; }
    public Routines Routines { get; } = new();
    public Tweens Tweens { get; } = new();
    public Layout Layout { get; } = new();
    public Renderer Renderer { get; } = new();
    public Input Input { get; } = new();
    public Sound Sound { get; } = new();
    internal Loop Loop { get; } = new();

    /// <summary>
    /// A function that copies the last picture from memory. It returns null when a graphics card draws the window, or before the first frame.
    /// </summary>
    internal Func<SkiaSharp.SKImage?>? LastPicture { get; set; }

    /// <summary>Measures the frame times during development; null for players.</summary>
    public FrameWatch? FrameWatch { get; set; }

    /// <summary>Whether something changed since the last picture was drawn.</summary>
    public bool NeedsDrawing { get; private set; } = true;

    // Whether everything must be drawn again, because changes may exist that the renderer can't find by comparing.
    private bool _needsFullRedraw = true;

    // In seconds. Longer than the interval between the steps of slow background motion (20 per second), which doesn't count as standing still.
    private const double SettleSeconds = 0.08;
    private double _redrawAt = double.PositiveInfinity;

    /// <summary>A counter that increases with every visible change.</summary>
    internal int ChangeCount { get; private set; }

    /// <summary>Whether the program will end after this frame.</summary>
    public bool IsQuitting { get; private set; }

    /// <summary>Whether the program starts again in the same window after it has ended.</summary>
    public bool IsRestarting { get; private set; }

    /// <summary>The reason why the program can't continue; null for a normal end.</summary>
    public string? Failure { get; private set; }

    public bool HasFocus { get; private set; } = true;

    /// <summary>The time (UTC) of the last frame. When the computer wakes up, this is the time before its sleep.</summary>
    /// <remarks>Before the first frame it is later than any other time, so that a slow start doesn't count as a sleep.</remarks>
    public DateTime LastActive { get; private set; } = DateTime.MaxValue;

    /// <summary>Raised about once a second while the program is in the background.</summary>
    public event Action? SteppedInBackground;

    /// <summary>Returns the first component of a type on any active node, or null.</summary>
    public T? Find<T>() where T : class => Root.GetBelow<T>();

    /// <summary>Requests a new picture. Call it after any change to how something looks.</summary>
    public void Redraw()
    {
        _needsFullRedraw = true;
        RedrawChanges();
    }

    /// <summary>
    /// Requests a new picture after something moved, faded or got a new <see cref="Graphic.Version"/>; the renderer finds the changed parts
    /// itself.
    /// </summary>
    internal void RedrawChanges()
    {
        NeedsDrawing = true;
        ChangeCount++;
    }

    /// <summary>Requests a new picture once this method hasn't been called for a short time.</summary>
    internal void RedrawWhenSettled() => _redrawAt = Clock.RealNow + SettleSeconds;

    /// <summary>Ends the program after this frame.</summary>
    /// <param name="failure">The reason why the program can't continue, as a sentence for the player. Only the first reason is kept.</param>
    public void Quit(string? failure = null)
    {
        IsQuitting = true;
        Failure ??= failure;
    }

    /// <summary>Ends the program after this frame and starts it again, to apply a setting that affects all of it.</summary>
    public void Restart()
    {
        IsRestarting = true;
        Quit();
    }

    /// <summary>Runs one frame.</summary>
    public void Step(double seconds)
    {
        LastActive = Clock.UtcNow;
        Clock.Advance(seconds);
        if (Clock.RealNow >= _redrawAt)
        {
            _redrawAt = double.PositiveInfinity;
            RedrawChanges();
        }
        Sound.Step(seconds);
        MainThread.RunAll(Clock);
        Http.DeliverAnswers();
        Loop.Start();
        Input.Step();
        while (Clock.TakeFixedStep()) Loop.CallAll(Hooks.FixedUpdate);
        Loop.CallAll(Hooks.Update);
        Clock.EndDelays();
        Tweens.Step(Clock);
        Routines.Step();
        Loop.CallAll(Hooks.LateUpdate);
        // Starts the components that were added during this frame before it is drawn.
        Loop.Start();
        Arrange();
        Routines.EndFrame();
        DestroyQueuedNodes();
        Input.Focus.EnterFrontScope();
        Scenes.ApplyChanges();
        Preferences.SaveWhenDue();
        Saves.Step();
    }

    /// <summary>Treats the time while the computer was asleep as time in the background, not as one very long frame. Call this before each frame.</summary>
    /// <returns>Whether the computer was asleep since the last frame, or its clock was set to another time.</returns>
    public bool ResumeAfterSleep()
    {
        // Only the time of day is certain to advance during the sleep. All other clocks may stop.
        if (!HasFocus || LastActive == DateTime.MaxValue || (Clock.UtcNow - LastActive).Duration() < SleepThreshold) return false;
        SetFocus(false);
        SetFocus(true);
        return true;
    }

    /// <summary>Draws the current state and marks it as drawn.</summary>
    public void Draw(SkiaSharp.SKCanvas canvas)
    {
        NeedsDrawing = false;
        // The canvas may not be the window's, so the next frame can't be compared with this picture.
        _needsFullRedraw = true;
        Arrange();
        Renderer.Draw(canvas, this);
    }

    /// <summary>Draws only the parts that have changed, over the last picture.</summary>
    /// <returns>The changed parts in pixels; null when everything was drawn.</returns>
    internal IReadOnlyList<SkiaSharp.SKRectI>? DrawChanges(SkiaSharp.SKCanvas canvas)
    {
        NeedsDrawing = false;
        Arrange();
        bool all = _needsFullRedraw;
        // Reset before drawing, because drawing may request another full picture. Set again if drawing fails.
        _needsFullRedraw = false;
        try
        {
            return Renderer.DrawChanges(canvas, this, all);
        }
        catch
        {
            _needsFullRedraw = true;
            throw;
        }
    }

    /// <summary>Raises <see cref="SteppedInBackground"/>. Called in the background, where no frames run.</summary>
    public void StepInBackground() => Listeners.Notify(SteppedInBackground, this, static listener => listener());

    /// <summary>Tells all components that the window got or lost the focus. Losing the focus means going to the background.</summary>
    public void SetFocus(bool focused)
    {
        if (HasFocus == focused) return;
        HasFocus = focused;
        if (focused)
        {
            LastActive = Clock.UtcNow;
            // Otherwise, .NET keeps the time zone of the program's start, although the player may have travelled.
            TimeZoneInfo.ClearCachedData();
        }
        else Input.ReleaseAll();
        Sound.Pause(!focused);
        Loop.CallAll(Hooks.Focus, focused);
        if (focused) return;
        Preferences.Save();
        Saves.Flush();
    }

    /// <summary>Ends the program: calls the components' quit hooks, saves everything and destroys the nodes.</summary>
    public void Dispose()
    {
        if (_current != this) return;
        SetFocus(false);
        Loop.CallAll(Hooks.Quit);
        Workers.End();
        // Destroyed first, because their components may still need the services below.
        Scenes.DestroyAll();
        Root.DestroyNow();
        Sound.Dispose();
        Http.Dispose();
        Preferences.Save();
        if (!Saves.Flush(tries: 50))
            Log.Error("The last changes can't be saved at the end of the program; " + (Saves.HasDrafts ? "the next start loads them from their drafts." : "they are lost."));
        Files.WipeIfRequested();
        MainThread.Dispose();
        _current = null;
    }

    /// <summary>Runs the layout repeatedly, until no node changes its size any more.</summary>
    private void Arrange()
    {
        // The limit stops two nodes that keep resizing each other.
        const int most = 5;
        var before = FrameWatch?.SwitchTo(FrameWork.Layout) ?? default;
        for (int i = 0; i < most; i++)
        {
            Layout.Run();
            if (!Loop.ReportSizes()) break;
        }
        FrameWatch?.SwitchTo(before);
    }

    internal void DestroyLater(Node node) => _nodesToDestroy.Add(node);

    private void DestroyQueuedNodes()
    {
        // By index, because destroying a node may add more nodes to the list.
        for (int i = 0; i < _nodesToDestroy.Count; i++) _nodesToDestroy[i].DestroyNow();
        _nodesToDestroy.Clear();
    }
}
