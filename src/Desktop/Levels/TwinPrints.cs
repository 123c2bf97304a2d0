namespace Twinsight.Desktop.Levels;

/// <summary>A level's two pictures in their prints. Whoever moves or enlarges one with mouse, wheel or fingers does it to both.</summary>
internal sealed class TwinPrints : Component, IDragListener, IWheelListener
{
    private const float NotchZoom = 1.15f, MarksApart = 0.05f;

    // The canvas on which the pieces lie, and the background, which is a little higher.
    private static readonly Vector2 Canvas = new(1600, 900), Seen = new(1600, 1000);

    private readonly List<(Print Print, Node Picture)> _sides = [];
    private readonly float _mostZoom = Measures.Of(2f, phone: 3f);
    private LevelPictures? _level;
    private float _zoom = 1;
    private Vector2 _place;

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
            twins._sides.Add((print, new Node("Level", print.Content) { Size = Canvas }));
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
        for (int i = 0; i < _sides.Count; i++)
        {
            var (print, picture) = _sides[i];
            while (picture.Children.Count > 0) picture.Children[^1].DestroyNow();
            print.Content.Find("Empty")?.DestroyNow();
            if (level == null) ShowEmpty(print.Content, isComing);
            else
                foreach (var (place, piece) in level.Pieces)
                    if (LevelPictures.IsOf(place, i)) Lay(picture, place, piece);
        }
        MoveTo(Vector2.Zero, 1);
    }

    /// <summary>Rings the differences one after the other, or takes the rings off.</summary>
    public void Mark(bool marked)
    {
        IsMarked = marked && _level != null;
        foreach (var (_, picture) in _sides)
        {
            foreach (var mark in picture.AllBelow<ClickItem>()) mark.Node.Destroy();
            if (!IsMarked || _level == null) continue;
            int count = 0;
            foreach (var place in _level.Differences.OrderBy(d => d.x)) PutMark(picture, MiddleOf(place), count++ * MarksApart);
        }
    }

    public void OnDragBegin(Pointer pointer) { }

    public void OnDrag(Pointer pointer)
    {
        if (ViewAt(pointer) is not { } view) return;
        Vector2 now = pointer.In(view), before = view.FromScreen(pointer.Position - pointer.Movement);
        foreach (var other in App.Current.Input.Touches)
        {
            if (other == pointer || ViewAt(other) != view) continue;
            // The finger that rests is the point around which the other one stretches the picture.
            var rest = other.In(view);
            ZoomAround(rest, Vector2.Distance(now, rest) / Math.Max(1, Vector2.Distance(before, rest)));
            return;
        }
        MoveTo(_place + now - before, _zoom);
    }

    public void OnDragEnd(Pointer pointer) { }

    public bool OnWheel(Pointer pointer, Vector2 notches)
    {
        foreach (var (print, _) in _sides)
            if (print.Content.Rect.Contains(pointer.In(print.Content))) ZoomAround(pointer.In(print.Content), MathF.Pow(NotchZoom, notches.Y));
        return true;
    }

    protected override void OnResize() => MoveTo(_place, _zoom);

    protected override void OnDestroy() => _level?.Dispose();

    private static float Rim => Measures.Of(7, phone: 5);

    private static Vector2 MiddleOf(Slot place) => new(place.x, Math.Abs(place.y));

    private static void Lay(Node picture, Slot place, Texture piece)
    {
        var corner = MiddleOf(place) - piece.Size / 2;
        new Node(place.name, picture).At(corner.X, corner.Y, piece.Width, piece.Height).Add(new Image(piece) { CatchesInput = false });
    }

    private static void PutMark(Node picture, Vector2 middle, double after)
    {
        var mark = ClickItem.Blueprint.Create(picture).At(middle.X, middle.Y, 0, 0);
        mark.Scale = new Vector2(100); // a mark's unit is 100 pixels
        Tween.Call(after, () => mark.Get<ClickItem>()?.CreateMark(state: true, useAnimation: true), mark);
    }

    private static void ShowEmpty(Node view, bool isComing)
    {
        var icon = Pictures.Icon(new Node("Empty", view).Stretch(), isComing ? "search" : "close", Measures.Of(56, phone: 40), Tone.Ink3);
        if (isComing) icon.Node.Add(new LoaderRotationAnimation());
    }

    private Node? ViewAt(Pointer pointer)
    {
        foreach (var (print, _) in _sides)
            if (pointer.Pressed?.IsWithin(print.Node) == true) return print.Content;
        return null;
    }

    private void ZoomAround(Vector2 point, float factor)
    {
        float zoom = Math.Clamp(_zoom * factor, 1, _mostZoom);
        MoveTo(point + (_place - point) * (zoom / _zoom), zoom);
    }

    /// <summary>Moves the middle of both pictures to a place in their prints, as far as their edges allow.</summary>
    private void MoveTo(Vector2 place, float zoom)
    {
        var size = _sides[0].Print.Content.Size;
        float scale = Math.Max(size.X / Seen.X, size.Y / Seen.Y) * zoom;
        var most = Vector2.Max(Vector2.Zero, (Seen * scale - size) / 2);
        (_place, _zoom) = (Vector2.Clamp(place, -most, most), zoom);
        string? label = zoom > 1 ? $"{zoom * 100:0}%" : null;
        foreach (var (print, picture) in _sides)
        {
            (picture.Offset, picture.Scale) = (_place, new Vector2(scale));
            print.Zoom = label;
        }
    }
}
