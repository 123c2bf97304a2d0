using System.Globalization;

namespace Twinsight.Game.Pictavo;

/// <summary>A piece that the player drags from the deck to its place in the picture.</summary>
/// <remarks>In the deck the piece belongs to the window, elsewhere to the table. One unit of its size is a pixel of the picture.</remarks>
public sealed class DraggablePiece : Component
{
    private const float HeldScale = 1.06f, MaxWidthInDeck = 100, MaxHeightInDeck = 0.7f;

    // How fast a taken piece moves to the pointer, how far it tilts when it is dragged, and how fast the tilt changes.
    private const float RiseSpeed = 16, TiltPerSpeed = 0.004f, MaxTilt = 7, TiltChangeSpeed = 10;

    private const double GlideSeconds = 0.5, GrowSeconds = 0.25, SnapSeconds = 0.12, SettleSeconds = 0.3, PutSeconds = 1;

    // In front of the picture's own sprites and of all pieces that are still being placed.
    private const int InFront = 1001;

    private readonly PieceEvents _events;
    private readonly PieceBody _body;
    private Vector2 _place, _gripOffset, _hand;
    private float _deckScale = 1;

    private DraggablePiece(OriginalPiece place, string id, int layer, PieceBody body, PieceEvents events) =>
        (OriginalPiece, Id, LayerOrder, _body, _events) = (place, id, layer, body, events);

    /// <summary>The place in the picture where the piece belongs.</summary>
    public OriginalPiece OriginalPiece { get; }

    /// <summary>The id under which the placed piece is saved.</summary>
    public string Id { get; }

    /// <summary>The layer of the piece's place; higher layers are further in front.</summary>
    public int LayerOrder { get; }

    public PieceState State { get; private set; }

    /// <summary>Creates the piece for a place of the picture. It stays hidden until it enters the deck.</summary>
    public static DraggablePiece Create(Node place, OriginalPiece original, Picture picture, string id, PieceEvents events)
    {
        var node = new Node(place.Name, original.Node) { Active = false, Size = picture.Size / picture.PixelsPerUnit };
        return node.Add(new DraggablePiece(original, id, ParseLayer(place.Name), PieceBody.Put(node, picture), events));
    }

    protected override void OnCreate() => _body.CastShadow();

    /// <summary>Moves the piece into the deck for the first time.</summary>
    public void SpawnPiece(Node deck, Vector2 from, Vector2 to, double delay)
    {
        Node.MoveTo(deck, keepOnScreen: false);
        (Node.Anchor, Node.Offset, Node.Rotation) = (new Vector2(deck.Pivot.X, 0.5f), from, 0);
        Node.Active = true;
        ScaleToDeck(deck.Height);
        MoveInScroll(to, delay);
    }

    /// <summary>Scales the piece to a deck of this height.</summary>
    public void ScaleToDeck(float deckHeight)
    {
        _deckScale = Math.Min(1, Math.Min(MaxWidthInDeck / Node.Width, MaxHeightInDeck * deckHeight / Node.Height));
        if (State is PieceState.Hidden or PieceState.Gliding or PieceState.InDeck) Node.Scale = new Vector2(_deckScale);
    }

    /// <summary>Sets the piece's place in the deck and moves it there. A piece outside the deck goes there when it returns.</summary>
    public void MoveInScroll(Vector2 place, double delay = 0)
    {
        bool isOnItsWay = State == PieceState.Gliding && _place == place;
        _place = place;
        if (isOnItsWay || State is PieceState.Held or PieceState.Returning or PieceState.Matched) return;
        if (State == PieceState.InDeck && Node.Offset == place) return;
        Node.StopTweens();
        State = PieceState.Gliding;
        Node.OffsetTo(place, GlideSeconds).After(delay).OnEnd(ArriveInDeck);
    }

    /// <summary>Moves the piece by a distance after the deck was scrolled or resized. It needs a new place afterwards.</summary>
    public void Shift(float distance)
    {
        if (State is not (PieceState.Gliding or PieceState.InDeck)) return;
        Node.StopTweens();
        Node.Offset += new Vector2(distance, 0);
        // No place equals NaN, so the next call of MoveInScroll starts a new movement.
        _place = new Vector2(float.NaN);
    }

    /// <summary>Takes the piece out of the deck.</summary>
    /// <param name="target">The pointer's position on the table.</param>
    public void OnTouchDown(GameView table, Vector2 target)
    {
        Node.StopTweens();
        State = PieceState.Held;
        Node.MoveTo(table.Node);
        Node.Order = InFront;
        GlideToPointer(target);
        Node.ScaleTo(HeldScale, GrowSeconds);
        _body.Lift(GrowSeconds);
        _events.PieceTaken?.Invoke(this);
    }

    /// <summary>Sets a new position of the pointer, to which the piece then moves smoothly.</summary>
    public void GlideToPointer(Vector2 target) => (_hand, _gripOffset) = (target, Node.LocalPosition - target);

    /// <summary>Moves the piece with the pointer, and tilts it like a hanging weight.</summary>
    /// <param name="target">The pointer's position on the table.</param>
    public void OnDrag(Vector2 target)
    {
        float seconds = App.Current.Clock.RealDelta;
        if (seconds <= 0) return;
        float speed = (target.X - _hand.X) / seconds, wanted = Math.Clamp(speed * TiltPerSpeed, -MaxTilt, MaxTilt);
        float swing = float.Lerp(Node.Rotation, wanted, 1 - MathF.Exp(-TiltChangeSpeed * seconds));
        Node.Rotation = MathF.Abs(swing) < 0.02f ? 0 : swing;
        _hand = target;
        _gripOffset = _gripOffset.LengthSquared() < 1 ? Vector2.Zero : _gripOffset * MathF.Exp(-RiseSpeed * seconds);
        Node.LocalPosition = target + _gripOffset;
    }

    /// <summary>Releases the piece where it doesn't belong. It flies back to its place in the deck, even if that place moves meanwhile.</summary>
    public void OnTouchUp(GameView table, Node deck)
    {
        Node.StopTweens();
        State = PieceState.Returning;
        _body.Lower(GlideSeconds);
        Node.RotationTo(0, GlideSeconds);
        _events.PieceReleased?.Invoke(this);
        var (from, scale) = (Node.LocalPosition, Node.Scale.X);
        Tween.Value(0, 1, GlideSeconds, part =>
        {
            var anchor = new Vector2(0, (0.5f - deck.Pivot.Y) * deck.Height);
            Vector2 place = table.FromScreen(deck.ToScreen(anchor + _place)), beside = table.FromScreen(deck.ToScreen(anchor + _place + Vector2.UnitX));
            Node.LocalPosition = Vector2.Lerp(from, place, part);
            Node.Scale = new Vector2(float.Lerp(scale, _deckScale * (beside - place).Length(), part));
        }, Node).OnEnd(() =>
        {
            Node.Order = null;
            Node.MoveTo(deck, keepOnScreen: false);
            (Node.Offset, Node.Scale) = (_place, new Vector2(_deckScale));
            ArriveInDeck();
            _events.PieceReturnedToDeck?.Invoke(this);
        });
    }

    /// <summary>Snaps the piece into its place in the picture.</summary>
    public void DoMatch()
    {
        Node.StopTweens();
        State = PieceState.Matched;
        _events.PieceReleased?.Invoke(this);
        _events.MatchPiece?.Invoke(this);
        Node.RotationTo(0, SnapSeconds);
        Node.PositionTo(OriginalPiece.Node.Position, SnapSeconds).Ease(Easing.OutQuad);
        // The piece shrinks a little, as if pressed down, and grows back.
        Node.ScaleTo(0.97f, SnapSeconds).Ease(Easing.OutQuad);
        Node.ScaleTo(1, SettleSeconds).After(SnapSeconds).Ease(Easing.OutBack);
        _body.Settle(SnapSeconds, SettleSeconds, () =>
        {
            // From now on the picture's own sprite is shown, which may be partly covered by the sprites in front of it.
            OriginalPiece.ShowNow();
            _body.FadeOut(SettleSeconds, () => Node.Active = false);
        });
        Tween.Call(PutSeconds, () => _events.PieceSettled?.Invoke(this), OriginalPiece);
    }

    private void ArriveInDeck()
    {
        State = PieceState.InDeck;
        _events.PieceEnteredDeck?.Invoke(this);
    }

    /// <summary>Returns the number at the beginning of a name such as "12_sky".</summary>
    private static int ParseLayer(string name)
    {
        string text = Before(Before(name, '_'), '(');
        if (int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int layer)) return layer;
        Log.Warn($"The layer number '{text}' isn't an integer.");
        return 0;

        static string Before(string text, char mark) => text.IndexOf(mark) is var index and > 0 ? text[..index] : text;
    }
}

/// <summary>The state of a piece.</summary>
public enum PieceState
{
    /// <summary>Not in the deck yet, or placed when the picture was played before.</summary>
    Hidden,
    /// <summary>Moving to a place in the deck.</summary>
    Gliding,
    InDeck,
    /// <summary>Held by the player.</summary>
    Held,
    /// <summary>Flying back to the deck after it was released.</summary>
    Returning,
    /// <summary>In its place in the picture.</summary>
    Matched,
}
