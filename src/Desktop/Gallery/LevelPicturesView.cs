namespace Twinsight.Desktop;

/// <summary>The two pictures of a level, shown as in the game.</summary>
internal sealed class LevelPicturesView : Component, IPictureListener
{
    private const float MarksApart = 0.05f, Aspect = 1.6f;

    private readonly Node _world = new("Level");
    private readonly GeneratorSettings _places = new();
    private readonly CameraController _cameras = new(new CameraControllerSettings());
    private readonly GameImagesController _images;
    private LevelPictures? _level;

    private LevelPicturesView(GameImagesController images)
    {
        _images = images;
        images.ShowCameras(_cameras);
        images.AddListener(this, _cameras);
    }

    /// <summary>The number of differences in the current level.</summary>
    public int Differences => _level?.Differences.Count() ?? 0;

    /// <summary>Whether the differences are marked with rings.</summary>
    public bool IsMarked { get; private set; }

    /// <summary>Returns the height of a picture with its frame for a width.</summary>
    public static float HeightOf(float width) => (width - 2 * Rim) / Aspect + 2 * Rim;

    /// <summary>Returns the width of a picture with its frame for a height.</summary>
    public static float WidthOf(float height) => (height - 2 * Rim) * Aspect + 2 * Rim;

    /// <summary>Creates the two pictures, one above the other or side by side.</summary>
    public static LevelPicturesView Put(Node parent, float width, float gap, bool isColumn)
    {
        float height = HeightOf(width);
        var node = new Node("Prints", parent) { Size = isColumn ? new Vector2(width, 2 * height + gap) : new Vector2(2 * width + gap, height) };
        var images = GameImagesController.Put(node);
        for (int i = 0; i < 2; i++)
        {
            var print = images.Prints[i].At(isColumn ? 0 : i * (width + gap), isColumn ? i * (height + gap) : 0, width, height);
            Cards.Put(print.Content, Tone.Well, 0).Node.Stretch().ToBack();
        }
        return node.Add(new LevelPicturesView(images));
    }

    /// <summary>Shows a level without marks. This component disposes the pictures.</summary>
    /// <param name="level">The pictures; null for none.</param>
    /// <param name="isComing">Whether to show a loading icon while there are no pictures.</param>
    public void Show(LevelPictures? level, bool isComing = true)
    {
        _level?.Dispose();
        _level = level;
        IsMarked = false;
        while (_world.Children.Count > 0) _world.Children[^1].DestroyNow();
        foreach (var (place, piece) in level?.Pieces ?? []) _places.CreateSprite(place, piece, _world);
        foreach (var print in _images.Prints)
        {
            print.Content.Find("Empty")?.DestroyNow();
            if (level == null) ShowEmpty(print.Content, isComing);
        }
        _cameras.ZoomOut(null, 0);
        _images.SetZoomPercents(1);
    }

    /// <summary>Marks the differences with rings one after another, or removes the marks.</summary>
    public void ShowMarks(bool marked)
    {
        IsMarked = marked && _level != null;
        foreach (var mark in _world.AllBelow<ClickItem>()) mark.Node.Destroy();
        if (!IsMarked || _level == null) return;
        int count = 0;
        foreach (var place in _level.Differences.OrderBy(d => d.x)) AddMark(place, count++ * MarksApart);
    }

    public void ImageClick(Vector2 viewPos, Vector2 screenPosition) { }

    public void ImageZoom(float value) => _images.SetZoomPercents(value);

    public void ImageZoomEnd() { }

    protected override void OnDestroy()
    {
        _world.Destroy();
        for (int i = 0; i < 2; i++) _cameras.GetCameraByIndex(i).Node.Destroy();
        _level?.Dispose();
    }

    private static float Rim => Measures.Of(7, phone: 5);

    private static void ShowEmpty(Node view, bool isComing)
    {
        var icon = Pictures.Icon(new Node("Empty", view).Stretch(), isComing ? "search" : "close", Measures.Of(56, phone: 40), Tone.Ink3);
        if (isComing) icon.Node.Add(new LoaderRotationAnimation());
    }

    private void AddMark(Slot place, double after)
    {
        var mark = ClickItem.Blueprint.Create(_world);
        (mark.Layer, mark.Position, mark.Z) = (Layers.SortLayerMarks, _places.PsdCoordinatesToWorld(place.x, place.y), _places.ZMarks);
        Tween.Call(after, () => mark.Get<ClickItem>()?.CreateMark(state: true, useAnimation: true), mark);
    }
}
