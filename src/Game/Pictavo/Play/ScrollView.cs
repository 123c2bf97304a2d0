namespace Twinsight.Game.Pictavo;

/// <summary>The deck: a strip under the picture, in which the pieces wait for the player.</summary>
public sealed class ScrollView : Component
{
    private const float Padding = 10, ComesFrom = 200;
    private const int Staggered = 6;
    private const double StaggerSeconds = 0.2, StillSeconds = 0.1;

    private readonly List<DraggablePiece> _order = [];
    private readonly float _leastSpace = Measures.Of(125f, phone: 115f), _widestSpace = Measures.Of(158f, phone: 115f);
    private Func<IEnumerable<DraggablePiece>> _findPieces = static () => [];
    private DraggablePiece? _taken;
    private int _takenFrom;
    private float _space;
    private double _movedAt = double.NegativeInfinity;

    private ScrollView(ScrollArea area)
    {
        Area = area;
        area.Moved += () =>
        {
            _movedAt = App.Current.Clock.RealNow;
            if (area.IsDragged) Swiped?.Invoke();
        };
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

    public static ScrollView Put(Node parent)
    {
        var node = new Node("Deck", parent);
        // Pieces look the same to those who read from right to left.
        node.Add(new LocalizedRectNode());
        // The strip reaches from side to side, and a piece may be higher than it.
        node.Add(new OpenMask());
        var area = node.Add(new ScrollArea { Horizontal = true, Vertical = false });
        return node.Add(new ScrollView(area));
    }

    /// <summary>Lets the pieces of a picture come in, in any order.</summary>
    /// <param name="findPieces">Finds those that are to lie in the deck, or to come back to it.</param>
    public void OnLevelShowed(Func<IEnumerable<DraggablePiece>> findPieces)
    {
        _findPieces = findPieces;
        _order.Clear();
        UpdateItemsPositions(shuffle: true);
    }

    /// <summary>Gives every piece its place; those that are new come in from the far end, one after the other.</summary>
    public void UpdateItemsPositions(bool shuffle = false)
    {
        var wanted = _findPieces().ToList();
        _order.RemoveAll(piece => !wanted.Contains(piece));
        foreach (var piece in wanted)
            if (piece != _taken && !_order.Contains(piece)) _order.Add(piece);
        if (shuffle) _order.ShuffleMe();
        float start = Resize();
        for (int i = 0; i < _order.Count; i++)
        {
            var place = new Vector2(BeginsRight ? Content.Width - start - i * _space : start + i * _space, 0);
            if (_order[i].State != PieceState.Hidden) _order[i].MoveInScroll(place);
            else _order[i].SpawnPiece(Content, new Vector2(Area.Scrolled.X + (BeginsRight ? -ComesFrom : Node.Width + ComesFrom), 0), place,
                i < Staggered ? i * StaggerSeconds : 0);
        }
    }

    /// <summary>The piece at a point of the screen; the room around a small one belongs to it.</summary>
    public DraggablePiece? Find(Vector2 screen)
    {
        float at = Content.FromScreen(screen).X - Content.Rect.Left;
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
        ScrollAndGlide(Area.ScrolledBeforeDrag.X);
        Area.Enabled = false;
        UpdateItemsPositions();
    }

    /// <summary>The piece comes back to where it was taken from, if it is still missing in the picture.</summary>
    public void OnLetItGo(DraggablePiece piece)
    {
        Area.Enabled = true;
        if (_taken != piece) return;
        _taken = null;
        if (piece.State == PieceState.Matched) return;
        _order.Insert(Math.Clamp(_takenFrom, 0, _order.Count), piece);
        UpdateItemsPositions();
    }

    /// <summary>Brings a piece into view. What is seen already stays where it is, since the player may be reaching for it.</summary>
    public void ScrollTo(DraggablePiece piece)
    {
        if (_order.Contains(piece)) Area.Reveal(piece.Node);
    }

    protected override void OnResize()
    {
        foreach (var piece in _order) piece.Fit(Node.Height);
        UpdateItemsPositions();
    }

    /// <summary>How far from its end of the strip the first piece stands: a few pieces stand in the middle.</summary>
    private float Start => _space / 2 + Math.Max(Padding, (Node.Width - _order.Count * _space) / 2);

    /// <summary>Makes the strip as wide as its pieces need it, without a jump: what that moves glides on from where it was.</summary>
    private float Resize()
    {
        float before = Area.Scrolled.X, left = Area.Range.X - before;
        // Pieces rather stand closer together than that a few of them are out of sight; if some are, half a piece at the edge tells of them.
        float seen = Math.Max(1, _order.Count), room = Node.Width - 2 * Padding;
        if (room / seen < _leastSpace) (seen, room) = (MathF.Floor((room + Padding) / _leastSpace - 0.5f) + 0.5f, room + Padding);
        _space = Math.Clamp(room / seen, _leastSpace, _widestSpace);
        Content.Size = new Vector2(Math.Max(Node.Width, _space * _order.Count + 2 * Padding), Node.Height);
        Area.Ends = CanScroll ? ScrollEnds.Elastic : ScrollEnds.Clamped;
        ScrollAndGlide(Math.Clamp(BeginsRight ? Area.Range.X - left : before, 0, Area.Range.X));
        return Start;
    }

    /// <summary>Scrolls without a jump: the pieces stay where they are seen, and glide from there to the places that they are given next.</summary>
    private void ScrollAndGlide(float to)
    {
        float before = Area.Scrolled.X;
        Area.Scrolled = new Vector2(to, 0);
        float moved = Area.Scrolled.X - before;
        if (moved == 0) return;
        foreach (var piece in _order) piece.Shift(moved);
    }

    /// <summary>Hides nothing, but tells where the deck takes input.</summary>
    private sealed class OpenMask : Mask
    {
        protected override void Clip(SKCanvas canvas, Vector2 size) { }
    }
}
