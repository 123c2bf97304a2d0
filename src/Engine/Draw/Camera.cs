namespace Twinsight.Engine;

/// <summary>Looks at a part of the world and draws it on the screen, in a <see cref="CameraView"/> or into a picture.</summary>
/// <remarks>
/// There are three coordinate systems, all with y upwards: world units, the view (0, 0 to 1, 1 from the lower left of what the camera sees) and
/// pixels of the screen. Use the methods of <see cref="Node"/> to convert between the screen and the interface.
/// </remarks>
public sealed class Camera : Component
{
    private float _size = 5;
    private SKColor _background = SKColors.Transparent;
    private uint _visibleLayers = RenderLayers.All;
    private CameraPicture? _targetPicture;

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

    /// <summary>The layers that the camera draws, as bits.</summary>
    public uint VisibleLayers
    {
        get => _visibleLayers;
        set => Set(ref _visibleLayers, value);
    }

    /// <summary>The picture that the camera draws into; null for the screen or a <see cref="CameraView"/>.</summary>
    public CameraPicture? TargetPicture
    {
        get => _targetPicture;
        set => Set(ref _targetPicture, value);
    }

    /// <summary>The drawing order of cameras: higher numbers draw later, over the others.</summary>
    public int DrawingOrder { get; set; }

    /// <summary>The size of the camera's target: pixels for the screen or a picture, units of the interface for a <see cref="CameraView"/>.</summary>
    public Vector2 TargetSize => _targetPicture?.Size ?? (ShownBy.IsAlive() ? Vector2.Max(ShownBy.Node.Size, Vector2.One) : App.Current.Screen.Size);

    /// <summary>The width of the visible area divided by its height.</summary>
    public float Aspect => TargetSize.X / TargetSize.Y;

    /// <summary>Returns the matrix from world coordinates to pixels of a picture of the given size, with y upwards.</summary>
    public Matrix3x2 View(Vector2 pixels)
    {
        float scale = pixels.Y / (_size * 2);
        return Matrix3x2.CreateTranslation(-Node.Position) * Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(pixels / 2);
    }

    /// <summary>Converts a point of the world to view coordinates.</summary>
    public Vector2 WorldToView(Vector2 world) => (world - Node.Position) / VisibleSize + new Vector2(0.5f);

    public Vector2 ViewToWorld(Vector2 view) => Node.Position + (view - new Vector2(0.5f)) * VisibleSize;

    /// <summary>Converts a point of the world to pixels of the screen, or of the picture that the camera draws into.</summary>
    public Vector2 WorldToScreen(Vector2 world) => Vector2.Transform(world, ToScreen);

    /// <summary>Converts a point on the screen, such as a pointer's position, to the world.</summary>
    public Vector2 ScreenToWorld(Vector2 screen) => Matrix3x2.Invert(ToScreen, out var back) ? Vector2.Transform(screen, back) : Node.Position;

    /// <summary>The view that shows this camera, or was the last one to do so. A camera that ever had a view never fills the screen.</summary>
    internal CameraView? ShownBy { get; set; }

    internal bool FillsScreen => _targetPicture == null && ShownBy == null;

    /// <summary>The matrix from world coordinates to pixels of the screen, or of the picture that the camera draws into.</summary>
    internal Matrix3x2 ToScreen
    {
        get
        {
            var view = View(TargetSize);
            if (_targetPicture != null || !ShownBy.IsAlive()) return view;
            var panel = ShownBy.Node;
            return view * Matrix3x2.CreateTranslation(panel.Rect.Min) * panel.ToWorld * panel.View;
        }
    }

    /// <summary>Returns the frontmost camera that shows a node of the world on the screen, or null.</summary>
    internal static Camera? FindShowing(Node node)
    {
        Camera? front = null;
        foreach (var camera in App.Current.Root.AllBelow<Camera>(inactive: true))
        {
            bool isSeen = camera.FillsScreen ? camera.IsActive : camera is { TargetPicture: null, ShownBy.IsActive: true };
            if (isSeen && (camera.VisibleLayers & node.LayerBit) != 0 && !(camera.DrawingOrder < front?.DrawingOrder)) front = camera;
        }
        return front;
    }

    protected override void OnEnable() => App.Current.Redraw();

    // The last picture stays visible, so copy it to memory in case the graphics card loses it.
    protected override void OnDisable()
    {
        App.Current.Redraw();
        if (!IsDestroyed) _targetPicture?.CopyToMemory();
    }

    private Vector2 VisibleSize => new Vector2(Aspect, 1) * (_size * 2);

    private static void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        App.Current.Redraw();
    }
}
