namespace Twinsight.Engine;

/// <summary>Runs an app without a window: with a stepped clock, repeatable random numbers, scripted input and pictures in memory.</summary>
/// <remarks>Points are in pixels of the screen, with y upwards. Nodes are found by name or by the end of their path, such as "Settings/Close".</remarks>
public sealed class Headless : IDisposable
{
    /// <summary>The default length of a frame in seconds.</summary>
    public const double Frame = 1.0 / 60;

    /// <summary>The time of day (UTC) at which the app starts.</summary>
    public static readonly DateTime Start = new(2026, 5, 15, 9, 0, 0, DateTimeKind.Utc);

    private readonly string? _ownFolder;
    private double _passed;
    private int _extraFrames;

    /// <summary>Starts an app. Without a data folder it uses a temporary one, which is deleted on dispose.</summary>
    /// <param name="version">The program version to report; null for the real one.</param>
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
            UtcNow = () => Start.AddSeconds(_passed) + TimeShift,
            // On a simulated slow computer, time passes each time that the clock is read.
            Uptime = () => _passed + (IsSlow || Hitches?.Next(2) == 0 ? ++_extraFrames : _extraFrames) * Frame,
            Seed = 1,
            Device = device,
            Network = network,
            WorkAtOnce = true,
        };
        App = new App(version == null ? options : options with { Version = version });
        App.Scenes.KeepsMemory = true;
    }

    public App App { get; }

    /// <summary>
    /// Added to the time of day, to test what happens tomorrow or next month. For a running app, a change of some seconds counts as a sleep of the computer.
    /// </summary>
    public TimeSpan TimeShift { get; set; }

    /// <summary>The seconds from one frame to the next. Larger values simulate a slow computer.</summary>
    public double FrameSeconds { get; set; } = Frame;

    /// <summary>Whether to simulate a computer so slow that each frame has time for only one piece of work.</summary>
    public bool IsSlow { get; set; }

    /// <summary>The random numbers that decide which frames are slow; null for no slow frames.</summary>
    public Random? Hitches { get; set; }

    public void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            _passed += FrameSeconds;
            App.ResumeAfterSleep();
            App.Step(FrameSeconds);
        }
    }

    public void StepSeconds(double seconds) => Step((int)Math.Ceiling(seconds / FrameSeconds - 1e-6));

    /// <summary>Simulates a player who leaves the program in the background for some seconds.</summary>
    public void StayInBackground(double seconds)
    {
        App.SetFocus(false);
        _passed += seconds;
        App.SetFocus(true);
        Step();
    }

    /// <summary>Steps until the condition is true. Throws when that takes longer than the given seconds of the stepped clock.</summary>
    public void StepUntil(Func<bool> condition, double most = 30)
    {
        for (double waited = 0; !condition(); waited += FrameSeconds)
        {
            if (waited > most) throw new TimeoutException($"The condition did not become true within {most} s of the stepped clock.");
            Step();
        }
    }

    /// <summary>Draws the current frame.</summary>
    public SKBitmap TakePicture()
    {
        var size = App.Screen.Size;
        var bitmap = new SKBitmap(new SKImageInfo((int)size.X, (int)size.Y, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        App.Draw(canvas);
        return bitmap;
    }

    /// <summary>Draws only the changed parts over an earlier picture, as a window does without a graphics card.</summary>
    public void DrawOver(SKCanvas last) => App.DrawChanges(last);

    /// <summary>Draws the current frame into a PNG file.</summary>
    public void SavePicture(string file)
    {
        using var picture = TakePicture();
        using var stream = File.Create(file);
        picture.Encode(stream, SKEncodedImageFormat.Png, 100);
    }

    /// <summary>Returns the active node of this name; throws when there is none.</summary>
    public Node Find(string name) =>
        FindAll(App.Root, name).FirstOrDefault() ?? throw new InvalidOperationException($"There is no active node '{name}'.");

    /// <summary>Taps the middle of a node; throws when there is none or another node covers it.</summary>
    public void Tap(string name) => TapAt(GetTapPoint(name));

    public void TapAt(Vector2 point)
    {
        Push(InputKind.Down, point);
        Push(InputKind.Up, point);
    }

    /// <summary>Presses at a point, moves to another one over several frames, and releases there.</summary>
    public void Drag(Vector2 from, Vector2 to, int frames = 10, int finger = 0)
    {
        Push(InputKind.Down, from, finger);
        for (int i = 1; i <= frames; i++) Push(InputKind.Move, Vector2.Lerp(from, to, (float)i / frames), finger);
        Push(InputKind.Up, to, finger);
    }

    /// <summary>Drags from the middle of a node by a distance in pixels.</summary>
    public void Drag(string name, Vector2 by, int frames = 10)
    {
        var from = GetTapPoint(name);
        Drag(from, from + by, frames);
    }

    /// <summary>Moves the mouse over a point without pressing.</summary>
    public void Hover(Vector2 point) => Push(InputKind.Move, point);

    /// <summary>Turns the mouse wheel over a point; up and right are positive.</summary>
    public void TurnWheel(Vector2 point, Vector2 notches)
    {
        App.Input.Push(new InputEvent(InputKind.Wheel, Position: point, Wheel: notches));
        Step();
    }

    /// <summary>Presses and releases a key.</summary>
    public void Type(Key key, bool shift = false)
    {
        App.Input.Push(new InputEvent(InputKind.KeyDown, Key: key, Shift: shift));
        Step();
        App.Input.Push(new InputEvent(InputKind.KeyUp, Key: key, Shift: shift));
        Step();
    }

    /// <summary>Enters text, as a keyboard or an input method does.</summary>
    public void Type(string text)
    {
        App.Input.Push(new InputEvent(InputKind.Text, Text: text));
        Step();
    }

    /// <summary>Sends one pointer event and runs a frame.</summary>
    public void Push(InputKind kind, Vector2 point, int finger = 0)
    {
        App.Input.Push(new InputEvent(kind, finger, point));
        Step();
    }

    /// <summary>Returns the middle of a node in pixels of the screen. Throws when a pointer can't reach it.</summary>
    private Vector2 GetTapPoint(string name)
    {
        // Of several nodes with this name, such as cells of a list, use the first one that a pointer can reach.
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
