namespace Twinsight.Game;

/// <summary>The two prints in which a level's pictures are seen, dragged, enlarged and tapped.</summary>
public sealed class GameImagesController : Component
{
    private readonly List<Print> _prints = [];
    private readonly List<ImageToCameraController> _panels = [];

    private GameImagesController() { }

    /// <summary>The prints of pictures A and B. Whoever puts them on a screen gives their nodes places and sizes, with 16 to 10 inside the frames.</summary>
    public IReadOnlyList<Print> Prints => _prints;

    /// <summary>Whether the prints answer the player.</summary>
    public bool IsInit => _panels.TrueForAll(static panel => panel.IsInit);

    /// <summary>The print that the player holds; the other one does not answer meanwhile.</summary>
    internal ImageToCameraController? Busy { get; set; }

    /// <summary>Where the keyboard taps, on whichever print has its focus, from (0, 0) to (1, 1).</summary>
    internal Vector2 KeyPlace { get; set; } = new(0.5f);

    /// <summary>Whether the keyboard has led there since its last tap. A key that is pressed once too often means no place.</summary>
    internal bool IsKeyPlaceMeant { get; set; }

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

    /// <summary>Shows what a level's cameras see.</summary>
    public void ShowCameras(CameraController cameraController)
    {
        for (int i = 0; i < _panels.Count; i++) _panels[i].View.Camera = cameraController.GetCameraByIndex(i);
        cameraController.Fit();
    }

    /// <summary>Takes a picture of what a print shows now.</summary>
    /// <param name="hasMarks">Off: without what was found.</param>
    /// <param name="scale">Below 1 for a smaller one.</param>
    public Texture TakePicture(int print, bool hasMarks, float scale = 1)
    {
        var view = _panels[print].View;
        var camera = view.Camera ?? throw new InvalidOperationException("The prints show no level yet.");
        return ScreenCopy.Take(camera, view.Node.OnScreen().Size * scale, hasMarks ? camera.Sees : camera.Sees & ~RenderLayers.Mask(Layers.SortLayerMarks));
    }

    /// <summary>The pictures answer the player from now on.</summary>
    public void AddListener(IPictureListener listener, CameraController cameraController)
    {
        Busy = null;
        foreach (var panel in _panels) panel.AddListener(listener, cameraController);
    }

    /// <summary>The pictures stay to be seen, but answer no more.</summary>
    public void RemoveListeners()
    {
        foreach (var panel in _panels) panel.RemoveListener();
    }

    public void SetActiveImages(bool state)
    {
        foreach (var print in _prints) print.Node.Active = state;
    }

    /// <summary>Says on both prints how much they are enlarged; 1 takes the labels away.</summary>
    public void SetZoomPercents(float value)
    {
        // A hair over a whole number is that number.
        int percent = (int)MathF.Ceiling(value * 100 - 0.01f);
        for (int i = 0; i < _prints.Count; i++) _prints[i].Zoom = percent;
    }

    /// <summary>Where a place of the pictures is on the screen, once for each print, from (0, 0) to (1, 1).</summary>
    public Vector2[] ObjectPositionToScreenViewPositions(Vector2 position)
    {
        var places = new Vector2[_panels.Count];
        FindOnScreen(position, places);
        return places;
    }

    /// <summary>The print on which the player has missed shakes its head.</summary>
    public void Shake(Vector2 place)
    {
        foreach (var print in _prints)
            if (print.Node.Rect.Contains(print.Node.FromScreen(place))) print.Node.PunchOffset(new Vector2(6, 0), 0.3);
    }

    /// <summary>The place on the screen where the other picture shows the same.</summary>
    internal Vector2 FindTwin(Vector2 place)
    {
        Node first = _prints[0].Node, second = _prints[1].Node;
        var way = second.Position - first.Position;
        return first.Rect.Contains(first.FromScreen(place)) ? place + way : place - way;
    }

    /// <inheritdoc cref="ObjectPositionToScreenViewPositions"/>
    internal void FindOnScreen(Vector2 position, Span<Vector2> places)
    {
        for (int i = 0; i < places.Length; i++) places[i] = _panels[i].ViewToScreen(position) / App.Current.Screen.Size;
    }

    /// <summary>Makes a node that stays over a place of picture A, in front of its frame.</summary>
    internal Node PutOver(Vector2 place)
    {
        var node = new Node("Sign", _prints[0].Node);
        node.Add(new OverPicture(_panels[0].View, place));
        return node;
    }
}

/// <summary>Hears what the player does with the pictures of a level.</summary>
public interface IPictureListener
{
    /// <param name="viewPos">Where in the picture, from (0, 0) to (1, 1).</param>
    /// <param name="screenPosition">Where on the screen.</param>
    void ImageClick(Vector2 viewPos, Vector2 screenPosition);

    /// <param name="value">How much the picture is enlarged, 1 being the whole one.</param>
    void ImageZoom(float value);

    /// <summary>The player has stopped doing that.</summary>
    void ImageZoomEnd();
}
