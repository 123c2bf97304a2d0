namespace Twinsight.Game.Pictavo;

/// <summary>The deck: a strip under the picture, in which the pieces wait for the player.</summary>
/// <remarks>
/// A player reaches for a piece where he has seen it. So the gap of one that is taken closes from behind and nothing else moves. The row is
/// spread anew only when nobody reaches for it: when pieces come, or while one is on its way to the picture and the others are in the middle no more.
/// </remarks>
public sealed class ScrollView : Component
{
    private const float Padding = 10, Veil = 16, ComesFrom = 200, Slow = 80, Hair = 1;
    private const int Staggered = 6;
    private const double StaggerSeconds = 0.2, StillSeconds = 0.1;

    private readonly List<DraggablePiece> _order = [];
    // They stand closest if that brings the last one into view.
    private readonly float _closest = Measures.Of(110f, phone: 102f);
    private readonly float _leastSpace = Measures.Of(124f, phone: 102f), _widestSpace = Measures.Of(158f, phone: 115f), _side;
    private Func<IEnumerable<DraggablePiece>> _findPieces = static () => [];
    private readonly Node? _veils;
    private DraggablePiece? _taken;
    private int _takenFrom;

    // How far apart the pieces are, how far the first place begins from the end of the strip, and how many places were filled in view.
    private float _space = 1, _start, _seen;
    private double _movedAt = double.NegativeInfinity;

    private ScrollView(ScrollArea area, float side, Node? veils)
    {
        (Area, _side, _veils) = (area, side, veils);
        area.Moved += () =>
        {
            _movedAt = App.Current.Clock.RealNow;
            if (area.IsDragged) Swiped?.Invoke();
        };
        area.Wheeled += () => Swiped?.Invoke();
    }

    /// <summary>Whether the first piece is the rightmost. The pieces themselves are never mirrored.</summary>
    public static bool BeginsRight => LocalizationController.Instance?.IsArabic() == true;

    /// <summary>Raised when the player looks through the pieces.</summary>
    public event Action? Swiped;

    public ScrollArea Area { get; }

    /// <summary>Whether there are more pieces than fit in.</summary>
    public bool CanScroll => Area.Range.X > 0;

    /// <summary>Whether it was scrolling a moment ago.</summary>
    public bool IsMoving => App.Current.Clock.RealNow - _movedAt < StillSeconds;

    /// <summary>What lies in it or is on its way there, in the order in which it is read.</summary>
    public IReadOnlyList<DraggablePiece> Pieces => _order;

    /// <summary>What the pieces stand on.</summary>
    public Node Content => Area.Content;

    /// <param name="side">So much at both ends is kept free of pieces, for what leads to more of them.</param>
    public static ScrollView Put(Node parent, float side)
    {
        var node = new Node("Deck", parent);
        // Pieces look the same to those who read from right to left.
        node.Add(new LocalizedRectNode());
        var row = new Node("Row", node).Stretch(side, 0, side);
        // Whatever its length is, it stays where it begins.
        float start = BeginsRight ? 1 : 0;
        var content = new Node("Content", row) { Pivot = new Vector2(start, 1), AnchorMin = new Vector2(start, 0), AnchorMax = new Vector2(start, 1) };
        Node? veils = null;
        if (side > 0)
        {
            veils = new Node("Veils", row).Stretch();
            PutVeil(new Node("Left", veils).Stretch().Inset(Edge.Left, 0, Veil), angle: 90);
            PutVeil(new Node("Right", veils).Stretch().Inset(Edge.Right, 0, Veil), angle: 270);
        }
        return node.Add(new ScrollView(node.Add(new ScrollArea { Content = content, Horizontal = true, Vertical = false }), side, veils));
    }

    /// <summary>Lets the pieces of a picture come in, each time in another order.</summary>
    /// <param name="findPieces">Finds those that are to lie in the deck, or to come back to it.</param>
    public void OnLevelShowed(Func<IEnumerable<DraggablePiece>> findPieces)
    {
        _findPieces = findPieces;
        _order.Clear();
        _order.AddRange(findPieces());
        _order.ShuffleMe();
        Spread();
    }

    /// <summary>Takes in what belongs into the deck now; those that are new come from the far end, one after the other.</summary>
    public void UpdateItemsPositions()
    {
        var wanted = _findPieces().ToList();
        _order.RemoveAll(piece => !wanted.Contains(piece));
        var added = wanted.Where(piece => piece != _taken && !_order.Contains(piece)).ToList();
        _order.AddRange(added);
        if (added.Count > 0) Spread();
        else Lay();
    }

    /// <summary>Gives the pieces as much room as there is, and fills the view.</summary>
    public void Spread()
    {
        float view = View.Width, count = Math.Max(1, _order.Count), edge = Rim, room = view - 2 * edge;
        _seen = count;
        if (!AreAllInView)
        {
            // Where no arrow tells of more, half a piece at the edge does.
            float half = _side > 0 ? 0 : 0.5f;
            room += edge;
            _seen = Math.Max(1, MathF.Floor(room / _leastSpace - half) + half);
        }
        _space = Math.Clamp(room / _seen, _closest, _seen < count ? room : _widestSpace);
        // A few stand in the middle.
        _start = Math.Max(edge, (view - count * _space) / 2);
        Area.WheelStep = _space;
        float length = Math.Max(view, End + edge);
        // With a whole piece first, so that it does not have to come to rest.
        ScrollAndGlide(Math.Clamp(MathF.Round(Passed / _space) * _space, 0, length - view), length);
        Lay();
    }

    /// <summary>Scrolls on by as many whole pieces as are in view, but for one.</summary>
    /// <param name="way">1 to the right, -1 to the left.</param>
    public void Turn(int way)
    {
        float pieces = Math.Max(1, MathF.Round(View.Width / _space) - 1);
        GlideTo(MathF.Round(PassedAt(Area.Goal.X) / _space + (BeginsRight ? -way : way) * pieces) * _space);
        Swiped?.Invoke();
    }

    /// <summary>The piece at a point of the screen; the room around a small one belongs to it.</summary>
    public DraggablePiece? Find(Vector2 screen)
    {
        if (!View.Rect.Contains(View.FromScreen(screen))) return null;
        float at = Content.FromScreen(screen).X;
        DraggablePiece? nearest = null;
        float distance = _space / 2;
        foreach (var piece in _order)
        {
            float away = MathF.Abs(piece.Node.Offset.X - at);
            if (piece.State is not (PieceState.InDeck or PieceState.Gliding) || away >= distance) continue;
            (nearest, distance) = (piece, away);
        }
        return nearest;
    }

    /// <summary>Whether a point of the screen lies higher than the deck.</summary>
    public bool IsBelow(Vector2 screen) => Node.FromScreen(screen).Y > Node.Rect.Top;

    /// <summary>The player takes a piece out: those behind it close the gap, and nothing scrolls meanwhile.</summary>
    public void OnOutOfScroll(DraggablePiece piece)
    {
        (_taken, _takenFrom) = (piece, _order.IndexOf(piece));
        _order.Remove(piece);
        // A pull to the side has moved the others too, until it led out of the deck. They go back to where the player knows them.
        ScrollAndGlide(PassedAt(Area.ScrolledBeforeDrag.X), Content.Width);
        Area.Enabled = false;
        UpdateItemsPositions();
        if (_order.Count > 0 && (AreAllInView || (End - Math.Max(Passed, _start)) / _space < _seen / 2)) Spread();
    }

    /// <summary>The piece comes back to where it was taken from, if it is still missing in the picture.</summary>
    public void OnLetItGo(DraggablePiece piece)
    {
        Area.Enabled = true;
        if (_taken != piece) return;
        _taken = null;
        // The hand comes back for the next one: nothing moves now.
        if (piece.State == PieceState.Matched) return;
        _order.Insert(Math.Clamp(_takenFrom, 0, _order.Count), piece);
        UpdateItemsPositions();
        if (AreAllInView) Spread();
    }

    /// <summary>Brings a piece into view. What is seen already stays where it is, since the player may be reaching for it.</summary>
    public void ScrollTo(DraggablePiece piece)
    {
        if (_order.IndexOf(piece) is not (>= 0 and var index)) return;
        float goal = PassedAt(Area.Goal.X), from = _start + index * _space, to = Math.Min(Math.Max(goal, from + _space - View.Width), from);
        if (to != goal) GlideTo(to);
    }

    protected override void OnResize()
    {
        foreach (var piece in _order) piece.Fit(Node.Height);
        Spread();
    }

    protected override void OnUpdate()
    {
        // While the strip fades they would be seen on it.
        _veils?.Active = CanScroll && Node.Get<Group>() is not { Alpha: < 1 };
        // The room that pieces have left behind the last one goes when it is out of sight.
        if (Area.IsDragged) return;
        if (Content.Width > Length + 1) Content.Width = Length;
        // Between arrows it comes to rest with whole pieces.
        float at = Area.Scrolled.X, speed = Area.Velocity.X, next = PassedAt(at + speed / 2), rest = MathF.Round(next / _space) * _space;
        bool isComingToRest = Area.Enabled && at > 0 && at < Area.Range.X && at == Area.Goal.X && MathF.Abs(speed) < Slow;
        if (_side > 0 && isComingToRest && MathF.Abs(rest - next) > Hair) GlideTo(rest);
    }

    private Node View => Area.View;

    // Beside arrows nothing more is kept free.
    private float Rim => _side > 0 ? 0 : Padding;

    /// <summary>Whether there is room for all pieces at once.</summary>
    private bool AreAllInView => _order.Count * _closest <= View.Width - 2 * Rim;

    /// <summary>How far it is scrolled from where the row begins.</summary>
    private float Passed => PassedAt(Area.Scrolled.X);

    /// <summary>How far the row's last place ends from where the row begins.</summary>
    private float End => _start + _order.Count * _space;

    /// <summary>So long that it can stay scrolled as far as it is.</summary>
    private float Length => Math.Max(End + (_side > 0 ? 0 : Padding), Math.Max(0, Passed) + View.Width);

    private static void PutVeil(Node node, float angle) =>
        node.Add(new Plate { CatchesInput = false }).Themed(p => p.Fill = new Gradient(Tones.Surface, Tones.Surface.WithAlpha(0), Angle: angle));

    private void GlideTo(float passed) => Area.GlideTo(new Vector2(BeginsRight ? Area.Range.X - passed : passed, 0));

    private float PassedAt(float scrolled) => BeginsRight ? Area.Range.X - scrolled : scrolled;

    /// <summary>Gives every piece its place.</summary>
    private void Lay()
    {
        Content.Width = Length;
        Area.Ends = CanScroll ? ScrollEnds.Elastic : ScrollEnds.Clamped;
        int way = BeginsRight ? -1 : 1;
        for (int i = 0; i < _order.Count; i++)
        {
            var place = new Vector2(way * (_start + (i + 0.5f) * _space), 0);
            if (_order[i].State != PieceState.Hidden) _order[i].MoveInScroll(place);
            else _order[i].SpawnPiece(Content, new Vector2(way * (Passed + View.Width + ComesFrom), 0), place, Math.Min(i, Staggered) * StaggerSeconds);
        }
    }

    /// <summary>Scrolls without a jump: the pieces stay where they are seen, and glide from there to the places that they are given next.</summary>
    /// <param name="to">From where the row begins.</param>
    /// <param name="length">What the row will have.</param>
    private void ScrollAndGlide(float to, float length)
    {
        Content.Width = length;
        float moved = to - Passed;
        if (moved == 0) return;
        Area.Scrolled = new Vector2(BeginsRight ? Area.Range.X - to : to, 0);
        foreach (var piece in _order) piece.Shift(BeginsRight ? -moved : moved);
    }
}
