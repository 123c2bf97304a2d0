namespace Twinsight.Game.Pictavo;

/// <summary>The player's hand over deck and picture: pulled upwards, a piece comes along; pulled sideways, the deck scrolls.</summary>
public sealed class DeckInputController(LevelPlay play, ScrollView deck, GameView table) : Component
{
    // In units of the table; the angle is that between the pull and straight up.
    private const float PickDistance = 80, ScrollDistance = 100, SteepestAngle = 65, Lift = 0.3f;

    private DraggablePiece? _piece;
    private Vector2 _start;
    private bool _wasDown, _isHolding, _isScrolling;

    protected override void OnUpdate()
    {
        var pointer = App.Current.Input.First;
        if (pointer.IsDown && !_wasDown) Press(pointer);
        else if (pointer.IsDown && _piece != null) Move(pointer);
        else if (!pointer.IsDown) Release();
        _wasDown = pointer.IsDown;
    }

    protected override void OnDisable() => Release();

    private void Press(Pointer pointer)
    {
        Release();
        // What lies over the deck, such as a popup, takes the press.
        if (pointer.Pressed?.IsWithin(deck.Node) != true) return;
        _piece = deck.Find(pointer.PressPosition);
        _start = table.FromScreen(pointer.PressPosition);
        if (_piece != null) Move(pointer);
    }

    private void Move(Pointer pointer)
    {
        if (_piece == null) return;
        var at = table.FromScreen(pointer.Position);
        // A finger must not cover the piece that it holds.
        var target = at + new Vector2(0, Lift * table.Size);
        if (!_isHolding && !_isScrolling) Decide(_piece, at - _start, target);
        if (!_isHolding) return;
        if (play.TryMatch(_piece, target)) Forget();
        else _piece.OnDrag(target);
    }

    private void Decide(DraggablePiece piece, Vector2 way, Vector2 target)
    {
        float length = way.Length(), angle = length < 0.00001f ? 0 : MathF.Acos(Math.Clamp(way.Y / length, -1, 1)) * (180 / MathF.PI);
        if (length > PickDistance && angle < SteepestAngle && piece.State is PieceState.InDeck or PieceState.Gliding)
        {
            _isHolding = true;
            piece.OnTouchDown(table, target);
            deck.OnOutOfScroll(piece);
        }
        else if (length > ScrollDistance) _isScrolling = angle >= SteepestAngle;
    }

    private void Release()
    {
        var piece = _isHolding ? _piece : null;
        Forget();
        piece?.OnTouchUp(table, deck.Content);
    }

    private void Forget() => (_piece, _isHolding, _isScrolling) = (null, false, false);
}
