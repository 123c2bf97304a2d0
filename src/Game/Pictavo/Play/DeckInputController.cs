namespace Twinsight.Game.Pictavo;

/// <summary>The player's hand over deck and picture: pulled out of the deck, a piece comes along; pulled sideways, a long deck scrolls.</summary>
/// <remarks>A click takes a piece as well, and the next one puts it down. <see cref="DeckKeys"/> does so by keys.</remarks>
public sealed class DeckInputController(LevelPlay play, ScrollView deck, GameView table) : Component
{
    // In units of the table; the angle is that between the pull and straight up.
    private const float PickDistance = 80, ScrollDistance = 100, SteepestAngle = 65, ClickDistance = 25, Lift = 0.3f;

    private DraggablePiece? _piece;
    private Vector2 _start;
    private Vector2? _aim;
    private float _lift;
    private bool _wasDown, _isHolding, _isScrolling, _canClick;

    /// <summary>The piece that the player holds.</summary>
    public DraggablePiece? Held => _isHolding ? _piece : null;

    /// <summary>Holds a piece over a place of the table, without a pointer.</summary>
    public void Hold(DraggablePiece piece, Vector2 place)
    {
        if (Held != piece) PutBack();
        // It hangs on that side of the outline on which there is more room, and does not cover it.
        (_piece, _aim, _lift) = (piece, place, place.Y > 0 ? -Lift : Lift);
        if (_isHolding) piece.Grip(TargetOf(place));
        else Take(piece, place);
        if (!_isHolding) Forget();
    }

    /// <summary>Puts down what is held without a pointer; where it does not belong, it flies back.</summary>
    public void Put()
    {
        if (Held is not { } piece) return;
        if (_aim is { } place && play.TryMatch(piece, place)) Forget();
        else PutBack();
    }

    /// <summary>Lets a held piece fly back into the deck.</summary>
    /// <returns>Whether there was one.</returns>
    public bool PutBack()
    {
        var piece = _isHolding ? _piece : null;
        Forget();
        piece?.OnTouchUp(table, deck.Content);
        return piece != null;
    }

    protected override void OnUpdate()
    {
        var input = App.Current.Input;
        var pointer = input.First;
        // A quick click begins and ends within a frame.
        bool isPress = !_wasDown && (pointer.IsDown || input.WentDown), isRelease = !pointer.IsDown && (_wasDown || isPress);
        if (isPress) Press(pointer);
        if (_aim is { } place) _piece?.OnDrag(TargetOf(place));
        else if (_piece != null) Move(_piece, table.FromScreen(pointer.Position), pointer);
        if (isRelease && _piece != null) Release(_piece, table.FromScreen(pointer.Position));
        _wasDown = pointer.IsDown;
    }

    protected override void OnDisable() => PutBack();

    private void Press(Pointer pointer)
    {
        var at = table.FromScreen(pointer.PressPosition);
        // What lies over the deck, such as a popup, takes the press.
        bool isInDeck = pointer.Pressed?.IsWithin(deck.Node) == true;
        if (_isHolding && !isInDeck)
        {
            // Taken by a click or a key, it now comes to where the player points.
            (_aim, _lift) = (null, 0);
            _piece?.Grip(at);
            return;
        }
        // A second click on the deck gives the piece back, and takes no other that has moved there.
        // Nor does one that stops a deck which swings on.
        _canClick = !PutBack() && !deck.IsMoving;
        if (!isInDeck) return;
        (_piece, _start) = (deck.Find(pointer.PressPosition), at);
    }

    private void Move(DraggablePiece piece, Vector2 at, Pointer pointer)
    {
        if (!_isHolding) Decide(piece, at, pointer);
        if (!_isHolding) return;
        var target = TargetOf(at);
        if (play.TryMatch(piece, target)) Forget();
        else piece.OnDrag(target);
    }

    private void Decide(DraggablePiece piece, Vector2 at, Pointer pointer)
    {
        var way = at - _start;
        float length = way.Length(), angle = length < 0.00001f ? 0 : MathF.Acos(Math.Clamp(way.Y / length, -1, 1)) * (180 / MathF.PI);
        bool comesAlong = !deck.CanScroll || deck.IsBelow(pointer.Position) || !_isScrolling && angle < SteepestAngle;
        if (length > PickDistance && comesAlong) Take(piece, at);
        else if (length > ScrollDistance && angle >= SteepestAngle) _isScrolling = true;
    }

    private void Take(DraggablePiece piece, Vector2 at)
    {
        if (piece.State is not (PieceState.InDeck or PieceState.Gliding)) return;
        _isHolding = true;
        // A finger must not cover the piece that it holds.
        if (_aim == null) _lift = App.Current.Input.IsByFinger ? Lift : 0;
        piece.OnTouchDown(table, TargetOf(at));
        deck.OnOutOfScroll(piece);
    }

    private void Release(DraggablePiece piece, Vector2 at)
    {
        if (_isHolding) PutBack();
        else if (_canClick && Vector2.Distance(at, _start) < ClickDistance) Take(piece, at);
        if (!_isHolding) Forget();
    }

    private Vector2 TargetOf(Vector2 at) => at + new Vector2(0, _lift * table.Size);

    private void Forget() => (_piece, _aim, _isHolding, _isScrolling) = (null, null, false, false);
}
