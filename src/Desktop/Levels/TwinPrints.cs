namespace Twinsight.Desktop.Levels;

/// <summary>A level's two pictures in their prints. Whoever moves or enlarges one with mouse, wheel or fingers does it to both.</summary>
/// <remarks>
/// Both are one world, in which a unit is 100 pixels and (0, 0) the middle. A camera for each print leaves out what only
/// the other picture shows.
/// </remarks>
internal sealed class TwinPrints : Component, IDragListener, IWheelListener
{
    private const float NotchZoom = 1.15f, MarksApart = 0.05f;
    private const string Both = "BG";

    private static readonly string[] OnlyOne = ["ObjectsA", "ObjectsB"];
    private static readonly Vector2 Seen = new(16, 10);

    private readonly Node _world = new("Level");
    private readonly List<(Print Print, Camera Camera)> _sides = [];
    private readonly float _mostZoom = Measures.Of(2f, phone: 3f);
    private LevelPictures? _level;
    private float _zoom = 1;

    /// <summary>How many things differ in the level that is shown.</summary>
    public int Differences => _level?.Differences.Count() ?? 0;

    /// <summary>Whether the differences are ringed.</summary>
    public bool IsMarked { get; private set; }

    /// <summary>The height of a print of some width.</summary>
    public static float HeightOf(float width) => (width - 2 * Rim) * Seen.Y / Seen.X + 2 * Rim;

    /// <summary>The width of a print of some height.</summary>
    public static float WidthOf(float height) => (height - 2 * Rim) * Seen.X / Seen.Y + 2 * Rim;

    /// <summary>Puts two prints, one below the other or side by side.</summary>
    public static TwinPrints Put(Node parent, float width, float gap, bool isColumn)
    {
        float height = HeightOf(width);
        var twins = new Node("Prints", parent).Add(new TwinPrints());
        twins.Node.Size = isColumn ? new Vector2(width, 2 * height + gap) : new Vector2(2 * width + gap, height);
        for (int i = 0; i < 2; i++)
        {
            var print = Print.Put(twins.Node).At(isColumn ? 0 : i * (width + gap), isColumn ? i * (height + gap) : 0, width, height);
            Cards.Put(print.Content, Tone.Well, 0).Node.Stretch();
            var camera = new Node("Camera", twins._world).Add(new Camera { Sees = RenderLayers.Mask(Both, OnlyOne[i]) });
            new Node("View", print.Content).Stretch().Add(new CameraView { Camera = camera });
            twins._sides.Add((print, camera));
        }
        return twins;
    }

    /// <summary>Shows a level from now on, without rings, and disposes it in the end.</summary>
    /// <param name="level">Null while there are no pictures.</param>
    /// <param name="isComing">Whether they are on their way.</param>
    public void Show(LevelPictures? level, bool isComing = true)
    {
        _level?.Dispose();
        _level = level;
        IsMarked = false;
        _world.Find("Pieces")?.DestroyNow();
        var pieces = new Node("Pieces", _world) { Layer = Both };
        foreach (var (place, piece) in level?.Pieces ?? [])
        {
            var node = new Node(place.name, pieces) { Position = PlaceOf(place) };
            node.Add(new Sprite(piece));
            for (int i = 0; i < 2; i++)
                if (!LevelPictures.IsOf(place, 1 - i)) node.Layer = OnlyOne[i];
        }
        foreach (var (print, _) in _sides)
        {
            print.Content.Find("Empty")?.DestroyNow();
            if (level == null) ShowEmpty(print.Content, isComing);
        }
        Look(Vector2.Zero, 1);
    }

    /// <summary>Rings the differences one after the other, or takes the rings off.</summary>
    public void Mark(bool marked)
    {
        IsMarked = marked && _level != null;
        foreach (var mark in _world.AllBelow<ClickItem>()) mark.Node.Destroy();
        if (!IsMarked || _level == null) return;
        int count = 0;
        foreach (var place in _level.Differences.OrderBy(d => d.x)) PutMark(PlaceOf(place), count++ * MarksApart);
    }

    public void OnDragBegin(Pointer pointer) { }

    public void OnDrag(Pointer pointer)
    {
        if (Under(pointer.Pressed) is not { } camera) return;
        Vector2 now = camera.ScreenToWorld(pointer.Position), before = camera.ScreenToWorld(pointer.Position - pointer.Movement);
        foreach (var other in App.Current.Input.Touches)
        {
            if (other == pointer || Under(other.Pressed) != camera) continue;
            // The finger that rests is the point around which the other one stretches the picture.
            var rest = camera.ScreenToWorld(other.Position);
            ZoomAround(rest, Vector2.Distance(now, rest) / Math.Max(0.01f, Vector2.Distance(before, rest)));
            return;
        }
        Look(camera.Node.Position + before - now, _zoom);
    }

    public void OnDragEnd(Pointer pointer) { }

    public bool OnWheel(Pointer pointer, Vector2 notches)
    {
        if (Under(App.Current.Input.NodeAt(pointer.Position)) is { } camera) ZoomAround(camera.ScreenToWorld(pointer.Position), MathF.Pow(NotchZoom, notches.Y));
        return true;
    }

    protected override void OnResize() => Look(_sides[0].Camera.Node.Position, _zoom);

    protected override void OnDestroy()
    {
        _world.Destroy();
        _level?.Dispose();
    }

    private static float Rim => Measures.Of(7, phone: 5);

    // The canvas on which the pieces lie is 1600 x 900, measured from its upper left corner.
    private static Vector2 PlaceOf(Slot piece) => new(piece.x / 100 - 8, 4.5f - Math.Abs(piece.y) / 100);

    private static void ShowEmpty(Node view, bool isComing)
    {
        var icon = Pictures.Icon(new Node("Empty", view).Stretch(), isComing ? "search" : "close", Measures.Of(56, phone: 40), Tone.Ink3);
        if (isComing) icon.Node.Add(new LoaderRotationAnimation());
    }

    private void PutMark(Vector2 place, double after)
    {
        var mark = ClickItem.Blueprint.Create(_world.Find("Pieces") ?? _world);
        mark.Position = place;
        Tween.Call(after, () => mark.Get<ClickItem>()?.CreateMark(state: true, useAnimation: true), mark);
    }

    /// <summary>The camera whose print a node is part of.</summary>
    private Camera? Under(Node? node) => node == null ? null : _sides.Find(s => node.IsWithin(s.Print.Node)).Camera;

    private void ZoomAround(Vector2 point, float factor)
    {
        float zoom = Math.Clamp(_zoom * factor, 1, _mostZoom);
        Look(point + (_sides[0].Camera.Node.Position - point) * (_zoom / zoom), zoom);
    }

    /// <summary>Turns both cameras to a place, as far as the picture's edges allow.</summary>
    private void Look(Vector2 place, float zoom)
    {
        _zoom = zoom;
        string? label = zoom > 1 ? $"{zoom * 100:0}%" : null;
        foreach (var (print, camera) in _sides)
        {
            camera.Size = Math.Min(Seen.Y, Seen.X / camera.Aspect) / 2 / zoom;
            var most = Vector2.Max(Vector2.Zero, Seen / 2 - new Vector2(camera.Aspect, 1) * camera.Size);
            camera.Node.Position = Vector2.Clamp(place, -most, most);
            print.Zoom = label;
        }
    }
}
