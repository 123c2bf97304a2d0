namespace Twinsight.Game.Pictavo;

/// <summary>The table on which a picture is put together: a separate world with its own camera, which a window shows at full width.</summary>
/// <remarks>One unit of this world is a pixel of the picture, and the origin is the centre of the picture.</remarks>
public sealed class GameView : Component
{
    private const string OwnLayer = "Pieces";
    private const float Margin = 50, Step = 10, PictureBottomLimit = 0.21f, PictureTopLimit = 0.95f, CameraOffsetDown = 0.16f;

    private readonly Camera _camera;
    private readonly Plate _frame;
    private Vector2 _size;
    private float _thickness;

    private GameView(Camera camera, Plate frame, Node inside, Mask mask)
    {
        (_camera, _frame, PictureContent, Mask) = (camera, frame, inside, mask);
        frame.Themed(_ => UpdateFrame());
    }

    /// <summary>The node of the picture with its frame.</summary>
    public Node Picture => _frame.Node;

    /// <summary>The parent of the picture's own nodes.</summary>
    public Node PictureContent { get; }

    /// <summary>Clips the picture's own nodes to the inside of the frame.</summary>
    public Mask Mask { get; }

    /// <summary>Half the height of the visible part of the table.</summary>
    public float Size => _camera.Size;

    /// <summary>The colours of the picture, used by the screens that show it; null until they are known.</summary>
    public PictureEdgeColors? EdgeColors { get; set; }

    /// <summary>Creates an empty table in the scene.</summary>
    public static GameView Put()
    {
        var world = new Node("Table") { Layer = OwnLayer };
        var camera = new Node("Camera", world).Add(new Camera { VisibleLayers = RenderLayers.Mask(OwnLayer) });
        // Lowest order: the frame stays behind the picture's sprites, whatever order they have.
        var frame = new Node("Frame", world) { Order = int.MinValue }.Add(new Plate { CatchesInput = false }).In(Tone.Print);
        return world.Add(new GameView(camera, frame, new Node("Inside", frame.Node) { Order = 0 }, new Node("Mask", frame.Node).Add(new Mask())));
    }

    /// <summary>Shows the table in a window, in front of everything that was added to the window before.</summary>
    public Node ShowIn(Node window)
    {
        var view = new Node("Table", window).Stretch();
        // The picture must not be mirrored for right-to-left languages.
        view.Add(new LocalizedRectNode());
        view.Add(new CameraView { Camera = _camera, CatchesInput = false });
        return view;
    }

    /// <summary>Zooms in on a picture as far as possible while it stays above the deck and its whole width is visible.</summary>
    /// <param name="window">The size of the window, in interface units.</param>
    /// <param name="bar">The height of the bar at the upper edge of the window.</param>
    public void ZoomToPicture(Vector2 picture, Vector2 window, float bar)
    {
        if (picture.X <= 0 || window.Y <= 0) return;
        var half = picture / 2 + new Vector2(Margin);
        float middle = -CameraOffsetDown * picture.X, size = picture.X, above = Math.Min(PictureTopLimit, 1 - bar / window.Y);
        do size += Step;
        while (ViewOf(half.Y) >= above || ViewOf(-half.Y) <= PictureBottomLimit || half.X >= size * window.X / window.Y);
        _camera.Size = size;
        _camera.Node.LocalPosition = new Vector2(0, middle);
        (_size, _thickness) = (picture, Measures.Of(12f, phone: 5f) * 2 * size / window.Y);
        UpdateFrame();

        float ViewOf(float y) => 0.5f + (y - middle) / (2 * size);
    }

    /// <summary>Moves the picture to a node of the window that shows the table, and scales it to the node's width.</summary>
    public void AttachLevelToRectNode(Node place, double seconds)
    {
        var rect = place.Rect;
        Vector2 left = FromScreen(place.ToScreen(rect.Min)), right = FromScreen(place.ToScreen(rect.Max));
        Picture.StopTweens();
        Picture.LocalPositionTo((left + right) / 2, seconds).Ease(Easing.OutCubic);
        Picture.ScaleTo(MathF.Abs(right.X - left.X) / _size.X, seconds).Ease(Easing.OutCubic);
    }

    /// <summary>Converts a screen position into a position on the table.</summary>
    public Vector2 FromScreen(Vector2 point) => _camera.ScreenToWorld(point);

    /// <summary>Converts a position on the table into a screen position.</summary>
    public Vector2 ToScreen(Vector2 point) => _camera.WorldToScreen(point);

    private void UpdateFrame()
    {
        Mask.Node.Size = _size;
        _frame.Node.Size = _size + new Vector2(2 * _thickness);
        (Mask.Radius, _frame.Radius) = (_thickness * 1.7f, _thickness * 2.7f);
        _frame.Shadows = [new(0, _thickness, _thickness * 2.5f, Tones.ShadowMiddle)];
    }
}
