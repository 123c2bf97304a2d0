namespace Twinsight.Engine;

/// <summary>Looks at a part of the world and draws it on the screen, in a <see cref="CameraView"/> or into a picture.</summary>
/// <remarks>
/// There are three measures, all with y upwards: the world's units, the view (0, 0 to 1, 1 from the lower left of what
/// the camera sees), and the screen's pixels. Nodes turn screen points into those of an interface and back.
/// </remarks>
public sealed class Camera : Component
{
    private float _size = 5;
    private SKColor _background = SKColors.Transparent;
    private uint _sees = RenderLayers.All;
    private CameraPicture? _into;

    /// <summary>The first camera that fills the screen; null when there is none.</summary>
    public static Camera? Main => App.Current.Root.AllBelow<Camera>().Find(static c => c.FillsScreen);

    /// <summary>Half the height of what the camera sees, in units of the world.</summary>
    public float Size
    {
        get => _size;
        set
        {
            if (_size == value) return;
            _size = value;
            App.Current.RedrawChanges();
        }
    }

    public SKColor Background
    {
        get => _background;
        set => Set(ref _background, value);
    }

    /// <summary>The layers that it draws.</summary>
    public uint Sees
    {
        get => _sees;
        set => Set(ref _sees, value);
    }

    /// <summary>The picture that it draws into; null for the screen, or the view that shows it.</summary>
    public CameraPicture? Into
    {
        get => _into;
        set => Set(ref _into, value);
    }

    /// <summary>Cameras with higher numbers draw later, over the others.</summary>
    public int Turn { get; set; }

    /// <summary>The size of what it draws on, in pixels; that of a view is in units of the interface.</summary>
    public Vector2 Pixels => _into?.Size ?? (ShownBy.IsAlive() ? Vector2.Max(ShownBy.Node.Size, Vector2.One) : App.Current.Screen.Size);

    /// <summary>Width by height of what it sees.</summary>
    public float Aspect => Pixels.X / Pixels.Y;

    /// <summary>Turns the world's coordinates into pixels of a picture of the size given, y upwards.</summary>
    public Matrix3x2 View(Vector2 pixels)
    {
        float scale = pixels.Y / (_size * 2);
        return Matrix3x2.CreateTranslation(-Node.Position) * Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(pixels / 2);
    }

    /// <summary>Where a point of the world is in the view.</summary>
    public Vector2 WorldToView(Vector2 world) => (world - Node.Position) / Seen + new Vector2(0.5f);

    public Vector2 ViewToWorld(Vector2 view) => Node.Position + (view - new Vector2(0.5f)) * Seen;

    /// <summary>Where a point of the world is on the screen; for a camera with a picture of its own, in that picture.</summary>
    public Vector2 WorldToScreen(Vector2 world) => Vector2.Transform(world, ToScreen);

    /// <summary>The point of the world that is seen at a point of the screen, such as a pointer's.</summary>
    public Vector2 ScreenToWorld(Vector2 screen) => Matrix3x2.Invert(ToScreen, out var back) ? Vector2.Transform(screen, back) : Node.Position;

    /// <summary>The view that shows it, or did so last; a camera that ever had one never fills the screen.</summary>
    internal CameraView? ShownBy { get; set; }

    internal bool FillsScreen => _into == null && ShownBy == null;

    /// <summary>Turns the world's coordinates into pixels of the screen, or of the picture that it draws into.</summary>
    internal Matrix3x2 ToScreen
    {
        get
        {
            var view = View(Pixels);
            if (_into != null || !ShownBy.IsAlive()) return view;
            var panel = ShownBy.Node;
            return view * Matrix3x2.CreateTranslation(panel.Rect.Min) * panel.ToWorld * panel.View;
        }
    }

    /// <summary>The frontmost camera through which a thing of the world is seen on the screen; null when there is none.</summary>
    internal static Camera? Showing(Node node)
    {
        Camera? front = null;
        foreach (var camera in App.Current.Root.AllBelow<Camera>(inactive: true))
        {
            bool isSeen = camera.FillsScreen ? camera.IsWorking : camera is { Into: null, ShownBy.IsWorking: true };
            if (isSeen && (camera.Sees & node.LayerBit) != 0 && !(camera.Turn < front?.Turn)) front = camera;
        }
        return front;
    }

    protected override void OnEnable() => App.Current.Redraw();

    // What it has drawn stays to be seen, even if the graphics memory is lost meanwhile.
    protected override void OnDisable()
    {
        App.Current.Redraw();
        if (!IsDead) _into?.Keep();
    }

    private Vector2 Seen => new Vector2(Aspect, 1) * (_size * 2);

    private static void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        App.Current.Redraw();
    }
}
