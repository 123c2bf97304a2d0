namespace Twinsight.Game;

/// <summary>The two prints that show a level's pictures and handle dragging, zooming and tapping.</summary>
public sealed class GameImagesController : Component
{
    private readonly List<Print> _prints = [];
    private readonly List<ImageToCameraController> _panels = [];

    private GameImagesController() { }

    /// <summary>The prints of pictures A and B. The caller sets the position and size of their nodes; the area inside each frame must be 16:10.</summary>
    public IReadOnlyList<Print> Prints => _prints;

    /// <summary>Whether the prints react to input.</summary>
    public bool IsInit => _panels.TrueForAll(static panel => panel.IsInit);

    /// <summary>The print that is being dragged; the other print ignores input meanwhile.</summary>
    internal ImageToCameraController? DraggedPanel { get; set; }

    /// <summary>The position that a key press taps, on the print that has the focus, from (0, 0) to (1, 1).</summary>
    internal Vector2 KeyPlace { get; set; } = new(0.5f);

    /// <summary>Whether the arrow keys were used since the last tap by key. Without that a key press is ignored, so that pressing twice is no miss.</summary>
    internal bool HasMovedByKeys { get; set; }

    public static GameImagesController Put(Node parent)
    {
        var node = new Node("Pictures", parent).Stretch();
        var images = node.Add(new GameImagesController());
        for (int i = 0; i < 2; i++)
        {
            var print = Print.Put(node);
            print.Node.Name = i == 0 ? "Picture A" : "Picture B";
            var view = new Node("View", print.Content).Stretch().Add(new CameraView());
            images._prints.Add(print);
            images._panels.Add(view.Node.Add(new ImageToCameraController(images, view)
            {
                TakesArrows = true, Target = print.Node.Get<Plate>(), Colors = ControlColors.Unchanged with { Seconds = 0 }, Interactable = false,
            }));
        }
        return images;
    }

    /// <summary>Shows the views of a level's cameras in the prints.</summary>
    public void ShowCameras(CameraController cameras)
    {
        for (int i = 0; i < _panels.Count; i++) _panels[i].View.Camera = cameras.GetCameraByIndex(i);
        cameras.FitToPanels();
    }

    /// <summary>Returns a copy of what a print currently shows.</summary>
    /// <param name="hasMarks">Whether the copy includes the marks.</param>
    /// <param name="scale">The scale of the copy; 1 for its size on the screen.</param>
    public Texture CapturePrint(int print, bool hasMarks, float scale = 1)
    {
        var view = _panels[print].View;
        var camera = view.Camera ?? throw new InvalidOperationException("The pictures of the level are not shown yet.");
        return ScreenCopy.Take(
            camera, view.Node.GetScreenArea().Size * scale, hasMarks ? camera.VisibleLayers : camera.VisibleLayers & ~RenderLayers.Mask(Layers.SortLayerMarks));
    }

    /// <summary>Makes the prints react to input.</summary>
    public void AddListener(IPictureListener listener, CameraController cameras)
    {
        DraggedPanel = null;
        foreach (var panel in _panels) panel.AddListener(listener, cameras);
    }

    /// <summary>Makes the prints ignore input. The pictures stay visible.</summary>
    public void RemoveListeners()
    {
        foreach (var panel in _panels) panel.RemoveListener();
    }

    public void SetActiveImages(bool state)
    {
        foreach (var print in _prints) print.Node.Active = state;
    }

    /// <summary>Shows the zoom in percent on both prints; a value of 1 hides the labels.</summary>
    public void SetZoomPercents(float value)
    {
        // The tolerance keeps a rounding error from raising a whole number by one.
        int percent = (int)MathF.Ceiling(value * 100 - 0.01f);
        for (int i = 0; i < _prints.Count; i++) _prints[i].Zoom = percent;
    }

    /// <summary>Returns the screen positions of a view position, one for each print, from (0, 0) to (1, 1).</summary>
    public Vector2[] ObjectPositionToScreenViewPositions(Vector2 position)
    {
        var places = new Vector2[_panels.Count];
        GetScreenPositions(position, places);
        return places;
    }

    /// <summary>Shakes the print at a screen position to signal a miss.</summary>
    public void Shake(Vector2 place)
    {
        foreach (var print in _prints)
            if (print.Node.Rect.Contains(print.Node.FromScreen(place))) print.Node.PunchOffset(new Vector2(6, 0), 0.3);
    }

    /// <summary>Returns the screen position that shows the same place on the other picture.</summary>
    internal Vector2 GetTwinPosition(Vector2 place)
    {
        Node first = _prints[0].Node, second = _prints[1].Node;
        var way = second.Position - first.Position;
        return first.Rect.Contains(first.FromScreen(place)) ? place + way : place - way;
    }

    /// <summary>Writes the screen positions of a view position into a span, one for each print, from (0, 0) to (1, 1).</summary>
    internal void GetScreenPositions(Vector2 position, Span<Vector2> places)
    {
        for (int i = 0; i < places.Length; i++) places[i] = _panels[i].ViewToScreen(position) / App.Current.Screen.Size;
    }

    /// <summary>Creates a node that stays over a world position in picture A, in front of the picture's frame.</summary>
    internal Node CreateNodeOver(Vector2 place)
    {
        var node = new Node("Sign", _prints[0].Node);
        node.Add(new PictureAnchor(_panels[0].View, place));
        return node;
    }
}

/// <summary>Receives the player's taps and zooming on a level's pictures.</summary>
public interface IPictureListener
{
    /// <param name="viewPos">The tapped position in the picture, from (0, 0) to (1, 1).</param>
    /// <param name="screenPosition">The tapped position on the screen, in pixels.</param>
    void ImageClick(Vector2 viewPos, Vector2 screenPosition);

    /// <param name="value">The zoom factor; 1 for the whole picture.</param>
    void ImageZoom(float value);

    /// <summary>Called when the player stops zooming.</summary>
    void ImageZoomEnd();
}
