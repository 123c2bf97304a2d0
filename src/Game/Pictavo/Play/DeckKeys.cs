namespace Twinsight.Game.Pictavo;

/// <summary>Keyboard control for the deck: the arrow keys or Tab choose a piece, Enter takes it, they choose an outline, and Enter puts it there.</summary>
public sealed class DeckKeys : Control
{
    private readonly LevelPlay _play;
    private readonly ScrollView _deck;
    private readonly GameView _table;
    private readonly DeckInputController _hand;
    private readonly List<DraggablePiece> _outlines = [];

    // Covers the chosen piece or outline; the focus ring is drawn around it.
    private readonly Node _mark;
    private int _pieceIndex, _outlineIndex;

    private DeckKeys(LevelPlay play, ScrollView deck, GameView table, DeckInputController hand, Node mark)
    {
        (_play, _deck, _table, _hand, _mark) = (play, deck, table, hand, mark);
        (TakesArrows, Target, Colors) = (true, mark.Get<Plate>(), ControlColors.Unchanged);
    }

    /// <param name="window">The window that shows the table and the deck.</param>
    public static void Put(Node window, LevelPlay play, ScrollView deck, GameView table, DeckInputController hand)
    {
        var mark = new Node("Chosen", window);
        mark.Add(new LocalizedRectNode());
        mark.Add(new Plate { Color = SKColors.Transparent, Radius = 14, CatchesInput = false });
        deck.Node.Add(new DeckKeys(play, deck, table, hand, mark));
    }

    public override void Press()
    {
        if (_hand.HeldPiece != null) _hand.Put();
        else if (ChosenPiece is { } piece && TryFindOutlines())
        {
            _outlineIndex = 0;
            _hand.Hold(piece, _outlines[0].OriginalPiece.Node.Position);
        }
    }

    public override bool OnArrowKey(Vector2 direction)
    {
        if (_hand.HeldPiece == null)
        {
            // The vertical arrow keys leave the deck, for example to the hint button.
            if (direction.X == 0) return false;
            OnTabKey((int)direction.X * (ScrollView.StartsAtRight ? -1 : 1));
            return true;
        }
        if (!TryFindOutlines()) return true;
        var from = _outlines[_outlineIndex].OriginalPiece.Node.Position;
        int best = _outlineIndex;
        float least = float.MaxValue;
        for (int i = 0; i < _outlines.Count; i++)
        {
            float cost = Focus.CostOf(_outlines[i].OriginalPiece.Node.Position - from, direction);
            if (cost < least) (best, least) = (i, cost);
        }
        ChooseOutline(best);
        return true;
    }

    public override bool OnTabKey(int step)
    {
        if (_hand.HeldPiece != null)
        {
            // With a piece in hand, the keys cycle through the empty places.
            if (TryFindOutlines()) ChooseOutline((_outlineIndex + step + _outlines.Count) % _outlines.Count);
            return true;
        }
        int next = _pieceIndex + step;
        if (next < 0 || next >= _deck.Pieces.Count) return false;
        _pieceIndex = next;
        _deck.ScrollTo(_deck.Pieces[next]);
        return true;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // The chosen piece may have been placed. The next one then has its index.
        _pieceIndex = Math.Clamp(_pieceIndex, 0, Math.Max(0, _deck.Pieces.Count - 1));
        Interactable = _play.CurrentGroup != null && (_hand.HeldPiece != null || _deck.Pieces.Count > 0);
        _mark.Active = IsInFocus && Interactable;
    }

    protected override void OnLateUpdate()
    {
        // The ring is moved after the deck has scrolled, because it would lag behind its piece otherwise.
        if (!_mark.Active) return;
        if (_hand.HeldPiece == null && ChosenPiece is { } piece) MoveFocusRing(piece.Node);
        else if (_hand.HeldPiece != null && TryFindOutlines()) MoveFocusRing(_outlines[_outlineIndex]);
    }

    private DraggablePiece? ChosenPiece => _pieceIndex < _deck.Pieces.Count ? _deck.Pieces[_pieceIndex] : null;

    /// <summary>Collects the empty places of the current group, from left to right. Returns whether there are any.</summary>
    private bool TryFindOutlines()
    {
        _outlines.Clear();
        if (_play.CurrentGroup is { } group) _outlines.AddRange(group.DraggablePieces);
        _outlines.Sort(static (one, other) => one.OriginalPiece.Node.Position.X.CompareTo(other.OriginalPiece.Node.Position.X));
        _outlineIndex = Math.Clamp(_outlineIndex, 0, Math.Max(0, _outlines.Count - 1));
        return _outlines.Count > 0;
    }

    private void ChooseOutline(int outline)
    {
        _outlineIndex = outline;
        if (_hand.HeldPiece is { } piece) _hand.Hold(piece, _outlines[outline].OriginalPiece.Node.Position);
    }

    private void MoveFocusRing(Node piece) => MoveFocusRing(piece.ToScreen(piece.Rect.Min), piece.ToScreen(piece.Rect.Max));

    private void MoveFocusRing(DraggablePiece outline)
    {
        Vector2 middle = outline.OriginalPiece.Node.Position, half = outline.Node.Size / 2;
        MoveFocusRing(_table.ToScreen(middle - half), _table.ToScreen(middle + half));
    }

    private void MoveFocusRing(Vector2 from, Vector2 to)
    {
        if (_mark.Parent is not { } window) return;
        (from, to) = (window.FromScreen(from), window.FromScreen(to));
        (_mark.LocalPosition, _mark.Size) = ((from + to) / 2, Vector2.Abs(to - from));
    }
}
