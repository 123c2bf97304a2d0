namespace Twinsight.Game.Pictavo;

/// <summary>The table on which a picture is put together: a small world of its own, which a window shows from side to side.</summary>
/// <remarks>A unit of this world is a pixel of the picture. Its middle is the picture's.</remarks>
public sealed class GameView : Component
{
    private const string OwnLayer = "Pieces";
    private const float Margin = 50, Step = 10, Below = 0.21f, Above = 0.95f, LookDown = 0.16f;

    private readonly Camera _camera;
    private readonly Plate _frame;
    private Vector2 _size;
    private float _thickness;

    private GameView(Camera camera, Plate frame, Node inside, Mask mask)
    {
        (_camera, _frame, Inside, Mask) = (camera, frame, inside, mask);
        frame.Themed(_ => PaintFrame());
    }

    /// <summary>The picture in its frame.</summary>
    public Node Picture => _frame.Node;

    /// <summary>Where the picture's own things stand.</summary>
    public Node Inside { get; }

    /// <summary>What of them is seen.</summary>
    public Mask Mask { get; }

    /// <summary>Half the height of what the player sees of the table.</summary>
    public float Size => _camera.Size;

    /// <summary>The colours of the picture, which the screens take up that show it; null until they are known.</summary>
    public PictureLight? Light { get; set; }

    /// <summary>Puts an empty table into the scene.</summary>
    public static GameView Put()
    {
        var world = new Node("Table") { Layer = OwnLayer };
        var camera = new Node("Camera", world).Add(new Camera { Sees = RenderLayers.Mask(OwnLayer) });
        // Whatever order a picture gives to its things, they lie in the frame.
        var frame = new Node("Frame", world) { Order = int.MinValue }.Add(new Plate { CatchesInput = false }).In(Tone.Print);
        return world.Add(new GameView(camera, frame, new Node("Inside", frame.Node) { Order = 0 }, new Node("Mask", frame.Node).Add(new Mask())));
    }

    /// <summary>Lets a window show the table, over everything that the window has until now.</summary>
    public Node ShowIn(Node window)
    {
        var view = new Node("Table", window).Stretch();
        // A picture looks the same to those who read from right to left.
        view.Add(new LocalizedRectNode());
        view.Add(new CameraView { Camera = _camera, CatchesInput = false });
        return view;
    }

    /// <summary>Comes as near to a picture as its size allows: it stands over the deck, and all of its width is seen.</summary>
    /// <param name="window">The window's size, in whose units the frame is measured.</param>
    /// <param name="bar">How much of it is taken at the upper edge.</param>
    public void Fit(Vector2 picture, Vector2 window, float bar)
    {
        if (picture.X <= 0 || window.Y <= 0) return;
        var half = picture / 2 + new Vector2(Margin);
        float middle = -LookDown * picture.X, size = picture.X, above = Math.Min(Above, 1 - bar / window.Y);
        do size += Step;
        while (ViewOf(half.Y) >= above || ViewOf(-half.Y) <= Below || half.X >= size * window.X / window.Y);
        _camera.Size = size;
        _camera.Node.LocalPosition = new Vector2(0, middle);
        (_size, _thickness) = (picture, Measures.Of(12f, phone: 5f) * 2 * size / window.Y);
        PaintFrame();

        float ViewOf(float y) => 0.5f + (y - middle) / (2 * size);
    }

    /// <summary>Moves the picture into a place of the window that shows the table: it becomes as wide as that.</summary>
    public void AttachLevelToRectNode(Node place, double seconds)
    {
        var rect = place.Rect;
        Vector2 left = FromScreen(place.ToScreen(rect.Min)), right = FromScreen(place.ToScreen(rect.Max));
        Picture.StopTweens();
        Picture.LocalPositionTo((left + right) / 2, seconds).Ease(Easing.OutCubic);
        Picture.ScaleTo(MathF.Abs(right.X - left.X) / _size.X, seconds).Ease(Easing.OutCubic);
    }

    /// <summary>The point of the table that is seen at a point of the screen.</summary>
    public Vector2 FromScreen(Vector2 point) => _camera.ScreenToWorld(point);

    /// <summary>Where a point of the table is on the screen.</summary>
    public Vector2 ToScreen(Vector2 point) => _camera.WorldToScreen(point);

    private void PaintFrame()
    {
        Mask.Node.Size = _size;
        _frame.Node.Size = _size + new Vector2(2 * _thickness);
        (Mask.Radius, _frame.Radius) = (_thickness * 1.7f, _thickness * 2.7f);
        _frame.Shadows = [new(0, _thickness, _thickness * 2.5f, Tones.ShadowMiddle)];
    }
}
