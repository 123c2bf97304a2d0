namespace Twinsight.Game.Pictavo;

/// <summary>Handles mouse and touch input on the deck and the picture: a pull upwards takes a piece, a pull sideways scrolls a long deck.</summary>
/// <remarks>A click takes a piece too, and the next click puts it down. <see cref="DeckKeys"/> handles the keyboard.</remarks>
public sealed class DeckInputController(LevelPlay play, ScrollView deck, GameView table) : Component
{
    // Distances are in units of the table, the angle in degrees from straight up, and the lift as a fraction of half the table's visible height.
    private const float PickDistance = 80, ScrollDistance = 100, SteepestAngle = 65, ClickDistance = 25, Lift = 0.3f;

    private DraggablePiece? _piece;
    private Vector2 _start;
    private Vector2? _keyTarget;
    private float _lift;
    private bool _wasDown, _isHolding, _isScrolling, _canClick;

    /// <summary>The piece that the player holds; null for none.</summary>
    public DraggablePiece? HeldPiece => _isHolding ? _piece : null;

    /// <summary>Holds a piece over a place of the table, for keyboard input.</summary>
    public void Hold(DraggablePiece piece, Vector2 place)
    {
        if (HeldPiece != piece) ReturnToDeck();
        // The piece hangs above or below the outline, where there is more room, so that it doesn't cover the outline.
        (_piece, _keyTarget, _lift) = (piece, place, place.Y > 0 ? -Lift : Lift);
        if (_isHolding) piece.GlideToPointer(TargetOf(place));
        else Take(piece, place);
        if (!_isHolding) ResetGesture();
    }

    /// <summary>Puts down a piece held by keyboard. It flies back to the deck if it doesn't belong there.</summary>
    public void Put()
    {
        if (HeldPiece is not { } piece) return;
        if (_keyTarget is { } place && play.TryMatch(piece, place)) ResetGesture();
        else ReturnToDeck();
    }

    /// <summary>Returns the held piece to the deck.</summary>
    /// <returns>Whether a piece was held.</returns>
    public bool ReturnToDeck()
    {
        var piece = _isHolding ? _piece : null;
        ResetGesture();
        piece?.OnTouchUp(table, deck.Content);
        return piece != null;
    }

    protected override void OnUpdate()
    {
        var input = App.Current.Input;
        var pointer = input.First;
        // A quick click can begin and end within one frame.
        bool isPress = !_wasDown && (pointer.IsDown || input.HasTouchStarted), isRelease = !pointer.IsDown && (_wasDown || isPress);
        if (isPress) Press(pointer);
        if (_keyTarget is { } place) _piece?.OnDrag(TargetOf(place));
        else if (_piece != null) Move(_piece, table.FromScreen(pointer.Position), pointer);
        if (isRelease && _piece != null) Release(_piece, table.FromScreen(pointer.Position));
        _wasDown = pointer.IsDown;
    }

    protected override void OnDisable() => ReturnToDeck();

    private void Press(Pointer pointer)
    {
        var at = table.FromScreen(pointer.PressPosition);
        // A popup in front of the deck receives the press instead of the deck.
        bool isInDeck = pointer.PressedNode?.IsWithin(deck.Node) == true;
        if (_isHolding && !isInDeck)
        {
            // A piece taken by a click or a key now follows the pointer.
            (_keyTarget, _lift) = (null, 0);
            _piece?.GlideToPointer(at);
            return;
        }
        // A click that returns the held piece or stops a scrolling deck must not take another piece.
        _canClick = !ReturnToDeck() && !deck.IsMoving;
        if (!isInDeck) return;
        (_piece, _start) = (deck.Find(pointer.PressPosition), at);
    }

    private void Move(DraggablePiece piece, Vector2 at, Pointer pointer)
    {
        if (!_isHolding) DetectGesture(piece, at, pointer);
        if (!_isHolding) return;
        var target = TargetOf(at);
        if (play.TryMatch(piece, target)) ResetGesture();
        else piece.OnDrag(target);
    }

    private void DetectGesture(DraggablePiece piece, Vector2 at, Pointer pointer)
    {
        var way = at - _start;
        float length = way.Length(), angle = length < 0.00001f ? 0 : MathF.Acos(Math.Clamp(way.Y / length, -1, 1)) * (180 / MathF.PI);
        bool comesAlong = !deck.CanScroll || deck.IsAboveDeck(pointer.Position) || !_isScrolling && angle < SteepestAngle;
        if (length > PickDistance && comesAlong) Take(piece, at);
        else if (length > ScrollDistance && angle >= SteepestAngle) _isScrolling = true;
    }

    private void Take(DraggablePiece piece, Vector2 at)
    {
        if (piece.State is not (PieceState.InDeck or PieceState.Gliding)) return;
        _isHolding = true;
        // A finger would cover the piece, so the piece is held above it.
        if (_keyTarget == null) _lift = App.Current.Input.IsUsingTouch ? Lift : 0;
        piece.OnTouchDown(table, TargetOf(at));
        deck.OnOutOfScroll(piece);
    }

    private void Release(DraggablePiece piece, Vector2 at)
    {
        if (_isHolding) ReturnToDeck();
        else if (_canClick && Vector2.Distance(at, _start) < ClickDistance) Take(piece, at);
        if (!_isHolding) ResetGesture();
    }

    private Vector2 TargetOf(Vector2 at) => at + new Vector2(0, _lift * table.Size);

    private void ResetGesture() => (_piece, _keyTarget, _isHolding, _isScrolling) = (null, null, false, false);
}
