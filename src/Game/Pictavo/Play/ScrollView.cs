namespace Twinsight.Game.Pictavo;

/// <summary>The deck: a strip below the picture with the pieces to place.</summary>
/// <remarks>
/// Pieces keep their positions while the player may be reaching for them: when a piece is taken, only the pieces behind it move, to close the gap. The row is
/// spaced evenly again only when pieces are added, or while a piece is on its way to the picture and the others are no longer in the middle.
/// </remarks>
public sealed class ScrollView : Component
{
    private const float Padding = 10, FadeWidth = 16, EntryDistance = 200, SlowSpeed = 80, Tolerance = 1;
    private const int MaxStaggeredPieces = 6;
    private const double StaggerSeconds = 0.2, StillSeconds = 0.1;

    private readonly List<DraggablePiece> _pieces = [];
    // The smallest distance between pieces, used when it makes the last piece visible.
    private readonly float _tightestSpace = Measures.Of(110f, phone: 102f);
    private readonly float _usualMinSpace = Measures.Of(124f, phone: 102f), _maxSpace = Measures.Of(158f, phone: 115f), _side;
    private Func<IEnumerable<DraggablePiece>> _findPieces = static () => [];
    private readonly Node? _fades;
    private DraggablePiece? _taken;
    private int _takenIndex;

    // The distance between pieces, the distance from the beginning of the row to the first place, and the number of visible places after the last spacing.
    private float _space = 1, _start, _visibleCount;
    private double _movedAt = double.NegativeInfinity;

    private ScrollView(ScrollArea area, float side, Node? fades)
    {
        (Area, _side, _fades) = (area, side, fades);
        area.Moved += () =>
        {
            _movedAt = App.Current.Clock.RealNow;
            if (area.IsDragged) Swiped?.Invoke();
        };
        area.Wheeled += () => Swiped?.Invoke();
    }

    /// <summary>Whether the first piece is on the right, for right-to-left languages. The pieces themselves are never mirrored.</summary>
    public static bool StartsAtRight => LocalizationController.Instance?.IsArabic() == true;

    /// <summary>Raised when the player scrolls the deck.</summary>
    public event Action? Swiped;

    public ScrollArea Area { get; }

    /// <summary>Whether there are more pieces than fit into the view.</summary>
    public bool CanScroll => Area.Range.X > 0;

    /// <summary>Whether the deck was scrolling a moment ago.</summary>
    public bool IsMoving => App.Current.Clock.RealNow - _movedAt < StillSeconds;

    /// <summary>The pieces in the deck or on their way to it, in reading order.</summary>
    public IReadOnlyList<DraggablePiece> Pieces => _pieces;

    /// <summary>The parent node of the pieces.</summary>
    public Node Content => Area.Content;

    /// <param name="side">The width kept free at each end for the scroll arrows; 0 without arrows.</param>
    public static ScrollView Put(Node parent, float side)
    {
        var node = new Node("Deck", parent);
        // The pieces must not be mirrored for right-to-left languages.
        node.Add(new LocalizedRectNode());
        var row = new Node("Row", node).Stretch(side, 0, side);
        // Anchored at its beginning, so that the beginning stays in place when the length changes.
        float start = StartsAtRight ? 1 : 0;
        var content = new Node("Content", row) { Pivot = new Vector2(start, 1), AnchorMin = new Vector2(start, 0), AnchorMax = new Vector2(start, 1) };
        Node? fades = null;
        if (side > 0)
        {
            fades = new Node("Fades", row).Stretch();
            AddFade(new Node("Left", fades).Stretch().Inset(Edge.Left, 0, FadeWidth), angle: 90);
            AddFade(new Node("Right", fades).Stretch().Inset(Edge.Right, 0, FadeWidth), angle: 270);
        }
        return node.Add(new ScrollView(node.Add(new ScrollArea { Content = content, Horizontal = true, Vertical = false }), side, fades));
    }

    /// <summary>Moves the pieces of a picture into the deck, in random order.</summary>
    /// <param name="findPieces">Returns the pieces that belong in the deck or will return to it.</param>
    public void OnLevelShowed(Func<IEnumerable<DraggablePiece>> findPieces)
    {
        _findPieces = findPieces;
        _pieces.Clear();
        _pieces.AddRange(findPieces());
        _pieces.ShuffleMe();
        SpaceEvenly();
    }

    /// <summary>Updates the pieces in the deck. New pieces enter from the far end, one after the other.</summary>
    public void UpdateItemsPositions()
    {
        var wanted = _findPieces().ToList();
        _pieces.RemoveAll(piece => !wanted.Contains(piece));
        var added = wanted.Where(piece => piece != _taken && !_pieces.Contains(piece)).ToList();
        _pieces.AddRange(added);
        if (added.Count > 0) SpaceEvenly();
        else PlacePieces();
    }

    /// <summary>Spaces the pieces evenly to fill the view.</summary>
    public void SpaceEvenly()
    {
        // Start with a whole piece, so that the row doesn't have to snap to one afterwards.
        float first = MathF.Round(ScrolledDistance / _space);
        float view = View.Width, count = Math.Max(1, _pieces.Count), edge = EndPadding, room = view - 2 * edge;
        _visibleCount = count;
        if (!AreAllInView)
        {
            // Without arrows, half a piece at the edge shows that there are more.
            float half = _side > 0 ? 0 : 0.5f;
            room += edge;
            _visibleCount = Math.Max(1, MathF.Floor(room / _usualMinSpace - half) + half);
        }
        _space = Math.Clamp(room / _visibleCount, _tightestSpace, _visibleCount < count ? room : _maxSpace);
        // A few pieces are placed in the middle.
        _start = Math.Max(edge, (view - count * _space) / 2);
        Area.WheelStep = _space;
        float length = Math.Max(view, End + edge);
        ScrollAndGlide(Math.Clamp(first * _space, 0, length - view), length);
        PlacePieces();
    }

    /// <summary>Scrolls by the number of whole pieces in view, minus one.</summary>
    /// <param name="way">1 to the right, -1 to the left.</param>
    public void ScrollByPage(int way)
    {
        float pieces = Math.Max(1, MathF.Round(View.Width / _space) - 1);
        GlideTo(MathF.Round(ToDistance(Area.Goal.X) / _space + (StartsAtRight ? -way : way) * pieces) * _space);
        Swiped?.Invoke();
    }

    /// <summary>Returns the piece at a screen position, or null. The free space around a small piece counts as part of it.</summary>
    public DraggablePiece? Find(Vector2 screen)
    {
        if (!View.Rect.Contains(View.FromScreen(screen))) return null;
        float at = Content.FromScreen(screen).X;
        DraggablePiece? nearest = null;
        float distance = _space / 2;
        foreach (var piece in _pieces)
        {
            float away = MathF.Abs(piece.Node.Offset.X - at);
            if (piece.State is not (PieceState.InDeck or PieceState.Gliding) || away >= distance) continue;
            (nearest, distance) = (piece, away);
        }
        return nearest;
    }

    /// <summary>Whether a screen position lies above the deck.</summary>
    public bool IsAboveDeck(Vector2 screen) => Node.FromScreen(screen).Y > Node.Rect.Top;

    /// <summary>Handles a piece taken out of the deck: the pieces behind it close the gap, and scrolling is disabled until the piece is released.</summary>
    public void OnOutOfScroll(DraggablePiece piece)
    {
        (_taken, _takenIndex) = (piece, _pieces.IndexOf(piece));
        _pieces.Remove(piece);
        // A sideways pull may have scrolled the deck before it took the piece. The deck scrolls back to where it was.
        ScrollAndGlide(ToDistance(Area.ScrolledBeforeDrag.X), Content.Width);
        Area.Enabled = false;
        UpdateItemsPositions();
        if (_pieces.Count > 0 && (AreAllInView || (End - Math.Max(ScrolledDistance, _start)) / _space < _visibleCount / 2)) SpaceEvenly();
    }

    /// <summary>Handles a released piece: it returns to its old position in the deck, unless it was placed in the picture.</summary>
    public void OnLetItGo(DraggablePiece piece)
    {
        Area.Enabled = true;
        if (_taken != piece) return;
        _taken = null;
        // The player may be reaching for the next piece, so nothing may move now.
        if (piece.State == PieceState.Matched) return;
        _pieces.Insert(Math.Clamp(_takenIndex, 0, _pieces.Count), piece);
        UpdateItemsPositions();
        if (AreAllInView) SpaceEvenly();
    }

    /// <summary>Scrolls a piece into view. If it is already visible, nothing moves, because the player may be reaching for a piece.</summary>
    public void ScrollTo(DraggablePiece piece)
    {
        if (_pieces.IndexOf(piece) is not (>= 0 and var index)) return;
        float goal = ToDistance(Area.Goal.X), from = _start + index * _space, to = Math.Min(Math.Max(goal, from + _space - View.Width), from);
        if (to != goal) GlideTo(to);
    }

    protected override void OnResize()
    {
        foreach (var piece in _pieces) piece.ScaleToDeck(Node.Height);
        SpaceEvenly();
    }

    protected override void OnUpdate()
    {
        // The gradients at the ends would be visible while the deck fades.
        _fades?.Active = CanScroll && Node.Get<Group>() is not { Alpha: < 1 };
        // The free space behind the last piece is removed once it is out of view.
        if (Area.IsDragged) return;
        if (Content.Width > Length + 1) Content.Width = Length;
        // With arrows, the deck always stops at a whole piece.
        float at = Area.Scrolled.X, speed = Area.Velocity.X, next = ToDistance(at + speed / 2), rest = MathF.Round(next / _space) * _space;
        bool isComingToRest = Area.Enabled && at > 0 && at < Area.Range.X && at == Area.Goal.X && MathF.Abs(speed) < SlowSpeed;
        if (_side > 0 && isComingToRest && MathF.Abs(rest - next) > Tolerance) GlideTo(rest);
    }

    private Node View => Area.View;

    // With arrows, the ends are already kept free.
    private float EndPadding => _side > 0 ? 0 : Padding;

    /// <summary>Whether all pieces fit into the view at once.</summary>
    private bool AreAllInView => _pieces.Count * _tightestSpace <= View.Width - 2 * EndPadding;

    /// <summary>The distance scrolled from the beginning of the row.</summary>
    private float ScrolledDistance => ToDistance(Area.Scrolled.X);

    /// <summary>The distance from the beginning of the row to the end of its last place.</summary>
    private float End => _start + _pieces.Count * _space;

    /// <summary>The length of the row, which is at least long enough for the current scroll position.</summary>
    private float Length => Math.Max(End + (_side > 0 ? 0 : Padding), Math.Max(0, ScrolledDistance) + View.Width);

    private static void AddFade(Node node, float angle) =>
        node.Add(new Plate { CatchesInput = false }).Themed(p => p.Fill = new Gradient(Tones.Surface, Tones.Surface.WithAlpha(0), Angle: angle));

    private void GlideTo(float passed) => Area.GlideTo(new Vector2(StartsAtRight ? Area.Range.X - passed : passed, 0));

    private float ToDistance(float scrolled) => StartsAtRight ? Area.Range.X - scrolled : scrolled;

    /// <summary>Moves every piece to its place.</summary>
    private void PlacePieces()
    {
        Content.Width = Length;
        Area.Ends = CanScroll ? ScrollEnds.Elastic : ScrollEnds.Clamped;
        int way = StartsAtRight ? -1 : 1;
        for (int i = 0; i < _pieces.Count; i++)
        {
            var place = new Vector2(way * (_start + (i + 0.5f) * _space), 0);
            if (_pieces[i].State != PieceState.Hidden) _pieces[i].MoveInScroll(place);
            else _pieces[i].SpawnPiece(
                Content, new Vector2(way * (ScrolledDistance + View.Width + EntryDistance), 0), place, Math.Min(i, MaxStaggeredPieces) * StaggerSeconds);
        }
    }

    /// <summary>Changes the scroll position without a jump: the pieces stay where they are on the screen, and glide from there to their next places.</summary>
    /// <param name="to">The new scroll position, from the beginning of the row.</param>
    /// <param name="length">The new length of the row.</param>
    private void ScrollAndGlide(float to, float length)
    {
        Content.Width = length;
        float moved = to - ScrolledDistance;
        if (moved == 0) return;
        Area.Scrolled = new Vector2(StartsAtRight ? Area.Range.X - to : to, 0);
        foreach (var piece in _pieces) piece.Shift(StartsAtRight ? -moved : moved);
    }
}
