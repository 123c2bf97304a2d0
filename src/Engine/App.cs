namespace Twinsight.Engine;

/// <summary>The running program: the tree of nodes and the services that drive it, one frame at a time.</summary>
/// <remarks>
/// A window calls <see cref="Step"/> and <see cref="Draw"/> for every frame; a test does the same with a clock of its own.
/// The order of a frame is the order of the lines in <see cref="Step"/>.
/// </remarks>
public sealed class App : IDisposable
{
    private static App? _current;
    private readonly List<Node> _doomed = [];

    public App(AppOptions options)
    {
        if (_current != null) throw new InvalidOperationException("Another app is still running; dispose it first.");
        Clock = new Clock(options.Wall, options.Uptime);
        Random = options.Seed is { } seed ? new Random(seed) : new Random();
        Files = new Files(options.DataFolder);
        Version = options.Version;
        Workers = new Workers(options.WorkAtOnce);
        Saves = new Saves(Workers, Clock);
        Files.FinishWipe();
        Preferences = new Preferences(Files.PreferencesFile, Clock, Saves);
        // Not before: a folder that can't be read and written ends the start, and the app never was.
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

    /// <summary>The same, or null when none runs; for other threads, which may outlive it.</summary>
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

    /// <summary>Copies what was drawn last, where that is in memory; null where a graphics card has it, and before there is any.</summary>
    internal Func<SkiaSharp.SKImage?>? LastPicture { get; set; }

    /// <summary>Who writes down what each frame takes; null for players.</summary>
    public FrameWatch? Watch { get; set; }

    /// <summary>Whether something changed since the last picture was drawn.</summary>
    public bool NeedsDrawing { get; private set; } = true;

    // Whether more may have changed than the renderer finds by comparing.
    private bool _isAllNew = true;

    // What moves slowly all the time does so twenty times a second.
    private const double RestSeconds = 0.08;
    private double _restsAt = double.PositiveInfinity;

    /// <summary>Grows with everything that changes what is to be seen.</summary>
    internal int Changes { get; private set; }

    /// <summary>Whether the program was asked to end.</summary>
    public bool IsQuitting { get; private set; }

    /// <summary>Whether the program begins anew, in the same window, when it has ended.</summary>
    public bool StartsAnew { get; private set; }

    /// <summary>Why the program can't go on; null when it ends as it should.</summary>
    public string? Failure { get; private set; }

    public bool HasFocus { get; private set; } = true;

    /// <summary>Raised every second or so while the program is in the background.</summary>
    public event Action? Rested;

    /// <summary>The first component of a type on any active node.</summary>
    public T? Find<T>() where T : class => Root.GetBelow<T>();

    /// <summary>Asks for a new picture; whatever changes how something looks calls this.</summary>
    public void Redraw()
    {
        _isAllNew = true;
        RedrawChanges();
    }

    /// <summary>Asks for a new picture after something moved, faded or got another <see cref="Graphic.Version"/>: the renderer finds out what.</summary>
    internal void RedrawChanges()
    {
        NeedsDrawing = true;
        Changes++;
    }

    /// <summary>Asks for a new picture as soon as nobody has asked for this for a moment.</summary>
    internal void RedrawAtRest() => _restsAt = Clock.RealNow + RestSeconds;

    /// <summary>Ends the program after this frame.</summary>
    /// <param name="failure">What keeps it from going on, as a sentence for the player. The first one counts.</param>
    public void Quit(string? failure = null)
    {
        IsQuitting = true;
        Failure ??= failure;
    }

    /// <summary>Ends the program after this frame and begins it anew, for a choice that all of it depends on.</summary>
    public void Restart()
    {
        StartsAnew = true;
        Quit();
    }

    /// <summary>Lets one frame pass.</summary>
    public void Step(double seconds)
    {
        Clock.Advance(seconds);
        if (Clock.RealNow >= _restsAt)
        {
            _restsAt = double.PositiveInfinity;
            RedrawChanges();
        }
        Sound.Step(seconds);
        MainThread.RunAll(Clock);
        Http.Poll();
        Loop.Start();
        Input.Step();
        while (Clock.TakeFixedStep()) Loop.CallAll(Hooks.FixedUpdate);
        Loop.CallAll(Hooks.Update);
        Clock.EndDelays();
        Tweens.Step(Clock);
        Routines.Step();
        Loop.CallAll(Hooks.LateUpdate);
        // What came during this frame is drawn in it, so it has to be ready.
        Loop.Start();
        Arrange();
        Routines.EndFrame();
        DestroyDoomed();
        Input.Focus.Follow();
        Scenes.Switch();
        Preferences.SaveWhenDue();
        Saves.Step();
    }

    /// <summary>Draws the current state and marks it as drawn.</summary>
    public void Draw(SkiaSharp.SKCanvas canvas)
    {
        NeedsDrawing = false;
        // Wherever this is drawn, it is not what the next picture is compared with.
        _isAllNew = true;
        Arrange();
        Renderer.Draw(canvas, this);
    }

    /// <summary>Draws over the last picture what differs from it.</summary>
    /// <returns>The parts that are new, in pixels; null when all is.</returns>
    internal IReadOnlyList<SkiaSharp.SKRectI>? DrawChanges(SkiaSharp.SKCanvas canvas)
    {
        NeedsDrawing = false;
        Arrange();
        bool all = _isAllNew;
        // A picture that fails halfway is no ground for the next one; and what is drawn may already ask for another.
        _isAllNew = false;
        try
        {
            return Renderer.DrawChanges(canvas, this, all);
        }
        catch
        {
            _isAllNew = true;
            throw;
        }
    }

    /// <summary>Lets some time pass in the background, where there are no frames.</summary>
    public void Rest() => Listeners.Tell(Rested, this, static listener => listener());

    /// <summary>Tells everybody that the window got or lost the focus; losing it is going to the background.</summary>
    public void SetFocus(bool focused)
    {
        if (HasFocus == focused) return;
        HasFocus = focused;
        if (!focused) Input.LetGo();
        Sound.Pause(!focused);
        Loop.CallAll(Hooks.Focus, focused);
        if (focused) return;
        Preferences.Save();
        Saves.Finish();
    }

    /// <summary>Ends the program: everything is told, saved and destroyed.</summary>
    public void Dispose()
    {
        if (_current != this) return;
        SetFocus(false);
        Loop.CallAll(Hooks.Quit);
        Workers.End();
        // First, since their components may still need the services that last.
        Scenes.DestroyAll();
        Root.DestroyNow();
        Sound.Dispose();
        Http.Dispose();
        Preferences.Save();
        if (!Saves.Finish(tries: 50))
            Log.Error("The disk refuses the last changes to the end; " + (Saves.HasDrafts ? "the next start takes them from their drafts." : "they are lost."));
        Files.WipeIfAsked();
        MainThread.Dispose();
        _current = null;
    }

    /// <summary>Gives everything its place, until nobody has learned of a new size that may want its parts elsewhere.</summary>
    private void Arrange()
    {
        // Two that never agree don't stop the program.
        const int most = 5;
        var before = Watch?.GoOn(FrameWork.Layout) ?? default;
        for (int i = 0; i < most; i++)
        {
            Layout.Run();
            if (!Loop.ReportSizes()) break;
        }
        Watch?.GoOn(before);
    }

    internal void Bury(Node node) => _doomed.Add(node);

    private void DestroyDoomed()
    {
        // What a dying node dooms in turn still dies in this frame.
        for (int i = 0; i < _doomed.Count; i++) _doomed[i].DestroyNow();
        _doomed.Clear();
    }
}
