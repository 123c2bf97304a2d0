namespace Twinsight.Engine;

/// <summary>Runs an app without a window: a clock stepped by hand, chance that repeats itself, a scripted player, pictures in memory.</summary>
/// <remarks>Points are pixels of the screen, y upwards. A node is named by its name or by the end of its path: "Settings/Close".</remarks>
public sealed class Headless : IDisposable
{
    /// <summary>The usual length of a frame.</summary>
    public const double Frame = 1.0 / 60;

    /// <summary>The time of day (UTC) at which an app starts, unless it is shifted.</summary>
    public static readonly DateTime Start = new(2026, 5, 15, 9, 0, 0, DateTimeKind.Utc);

    private readonly string? _ownFolder;
    private double _passed;
    private int _looks;

    /// <summary>Starts an app; without a data folder it gets one of its own, which goes when this is disposed.</summary>
    /// <param name="version">Pretends another version of the program.</param>
    public Headless(
        Vector2? size = null, float density = 1, string? dataFolder = null, Device? device = null, HttpMessageHandler? network = null, string? version = null)
    {
        SystemLibraries.Check();
        if (dataFolder == null) dataFolder = _ownFolder = Directory.CreateTempSubdirectory("twinsight-").FullName;
        var options = new AppOptions
        {
            DataFolder = dataFolder,
            Size = size ?? new Vector2(1280, 960),
            Density = density,
            Wall = () => Start.AddSeconds(_passed) + Shift,
            // Whoever looks how long a frame has taken sees more each time.
            Uptime = () => _passed + (IsSlow || Hitches?.Next(2) == 0 ? ++_looks : _looks) * Frame,
            Seed = 1,
            Device = device,
            Network = network,
            WorkAtOnce = true,
        };
        App = new App(version == null ? options : options with { Version = version });
        App.Scenes.KeepsMemory = true;
    }

    public App App { get; }

    /// <summary>Moves the time of day, for what happens tomorrow or next month.</summary>
    public TimeSpan Shift { get; set; }

    /// <summary>The seconds from one frame to the next; on a slow computer there are more.</summary>
    public double FrameSeconds { get; set; } = Frame;

    /// <summary>Whether work takes so long that no frame has room for more than one piece of it.</summary>
    public bool IsSlow { get; set; }

    /// <summary>Lets it take as long by chance, for a test whose player has any computer.</summary>
    public Random? Hitches { get; set; }

    public void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            _passed += FrameSeconds;
            App.Step(FrameSeconds);
        }
    }

    public void StepSeconds(double seconds) => Step((int)Math.Ceiling(seconds / FrameSeconds - 1e-6));

    /// <summary>Lets the player be busy elsewhere for a while: nothing steps until he is back.</summary>
    public void StayAway(double seconds)
    {
        App.SetFocus(false);
        _passed += seconds;
        App.SetFocus(true);
        Step();
    }

    /// <summary>Steps until something is so; fails after the game seconds given.</summary>
    public void StepUntil(Func<bool> condition, double most = 30)
    {
        for (double waited = 0; !condition(); waited += FrameSeconds)
        {
            if (waited > most) throw new TimeoutException($"What was waited for did not happen within {most} s of the stepped clock.");
            Step();
        }
    }

    /// <summary>Draws the current frame.</summary>
    public SKBitmap Picture()
    {
        var size = App.Screen.Size;
        var bitmap = new SKBitmap(new SKImageInfo((int)size.X, (int)size.Y, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        App.Draw(canvas);
        return bitmap;
    }

    /// <summary>Draws over an earlier picture what differs from it, as a window does where no graphics card helps.</summary>
    public void DrawOver(SKCanvas last) => App.DrawChanges(last);

    /// <summary>Draws the current frame into a PNG file.</summary>
    public void SavePicture(string file)
    {
        using var picture = Picture();
        using var stream = File.Create(file);
        picture.Encode(stream, SKEncodedImageFormat.Png, 100);
    }

    /// <summary>The active node of a name; fails if there is none.</summary>
    public Node Find(string name) =>
        FindAll(App.Root, name).FirstOrDefault() ?? throw new InvalidOperationException($"There is no active node '{name}'.");

    /// <summary>Taps the middle of a node; fails if there is none, or if something covers it.</summary>
    public void Tap(string name) => TapAt(Reach(name));

    public void TapAt(Vector2 point)
    {
        Push(InputKind.Down, point);
        Push(InputKind.Up, point);
    }

    /// <summary>Presses at a point, moves to another over some frames, and lets go there.</summary>
    public void Drag(Vector2 from, Vector2 to, int frames = 10, int finger = 0)
    {
        Push(InputKind.Down, from, finger);
        for (int i = 1; i <= frames; i++) Push(InputKind.Move, Vector2.Lerp(from, to, (float)i / frames), finger);
        Push(InputKind.Up, to, finger);
    }

    /// <summary>Drags from the middle of a node by so many pixels.</summary>
    public void Drag(string name, Vector2 by, int frames = 10)
    {
        var from = Reach(name);
        Drag(from, from + by, frames);
    }

    /// <summary>Moves the mouse over a point without pressing.</summary>
    public void Hover(Vector2 point) => Push(InputKind.Move, point);

    /// <summary>Turns the wheel over a point; up and right are positive.</summary>
    public void Wheel(Vector2 point, Vector2 notches)
    {
        App.Input.Push(new InputEvent(InputKind.Wheel, Position: point, Wheel: notches));
        Step();
    }

    /// <summary>Presses a key and lets it go.</summary>
    public void Type(Key key, bool shift = false)
    {
        App.Input.Push(new InputEvent(InputKind.KeyDown, Key: key, Shift: shift));
        Step();
        App.Input.Push(new InputEvent(InputKind.KeyUp, Key: key, Shift: shift));
        Step();
    }

    /// <summary>Types letters, as a keyboard or an input method hands them over.</summary>
    public void Type(string text)
    {
        App.Input.Push(new InputEvent(InputKind.Text, Text: text));
        Step();
    }

    /// <summary>Reports one thing that a pointer did, and lets a frame pass.</summary>
    public void Push(InputKind kind, Vector2 point, int finger = 0)
    {
        App.Input.Push(new InputEvent(kind, finger, point));
        Step();
    }

    /// <summary>The middle of a node on the screen, where a pointer really meets it.</summary>
    private Vector2 Reach(string name)
    {
        // Among several of a name, such as the cells of a list, the first that can be reached is meant.
        foreach (var node in FindAll(App.Root, name))
            if (App.Input.NodeAt(Middle(node))?.IsWithin(node) == true) return Middle(node);
        var wanted = Find(name);
        var point = Middle(wanted);
        throw new InvalidOperationException(App.Input.NodeAt(point) is { } cover
            ? $"'{wanted.Path}' can't be reached at {point}: '{cover.Path}' covers it."
            : $"'{wanted.Path}' can't be reached at {point}: nothing there takes input.");

        static Vector2 Middle(Node node) => node.ToScreen(node.Rect.Middle);
    }

    private static IEnumerable<Node> FindAll(Node top, string name)
    {
        if (!top.ActiveInTree) yield break;
        if (top.Name == name || top.Path.EndsWith('/' + name, StringComparison.Ordinal)) yield return top;
        foreach (var child in top.Children)
            foreach (var found in FindAll(child, name)) yield return found;
    }

    public void Dispose()
    {
        App.Dispose();
        if (_ownFolder != null) Directory.Delete(_ownFolder, recursive: true);
    }
}
