using System.Globalization;

namespace Twinsight.Game.Pictavo;

/// <summary>A piece that the player takes out of the deck and carries to its place in the picture.</summary>
/// <remarks>In the deck it stands on the window, everywhere else on the table, over the picture. A unit of its own size is a pixel of the picture.</remarks>
public sealed class DraggablePiece : Component
{
    private const float HeldScale = 1.06f, WidestInDeck = 100, HighestInDeck = 0.7f;

    // How fast a piece rises into the hand, how far it swings when the hand moves, and how soon it hangs still.
    private const float RiseSpeed = 16, Swing = 0.004f, WidestSwing = 7, CalmSpeed = 10;

    private const double GlideSeconds = 0.5, GrowSeconds = 0.25, SnapSeconds = 0.12, SettleSeconds = 0.3, PutSeconds = 1;

    // Over the picture's own things, and over all pieces that are still coming to rest.
    private const int InFront = 1001;

    private readonly PieceEvents _events;
    private readonly PieceBody _body;
    private Vector2 _place, _grip, _hand;
    private float _deckScale = 1;

    private DraggablePiece(OriginalPiece place, string id, int layer, PieceBody body, PieceEvents events) =>
        (OriginalPiece, Id, LayerOrder, _body, _events) = (place, id, layer, body, events);

    /// <summary>Where it belongs.</summary>
    public OriginalPiece OriginalPiece { get; }

    /// <summary>Under this it is saved.</summary>
    public string Id { get; }

    /// <summary>The higher, the further in front its place lies.</summary>
    public int LayerOrder { get; }

    public PieceState State { get; private set; }

    /// <summary>Makes the piece for a place of the picture; nobody sees it before it comes into the deck.</summary>
    public static DraggablePiece Create(Node place, OriginalPiece original, Picture picture, string id, PieceEvents events)
    {
        var node = new Node(place.Name, original.Node) { Active = false, Size = picture.Size / picture.PixelsPerUnit };
        return node.Add(new DraggablePiece(original, id, ReadLayer(place.Name), PieceBody.Put(node, picture), events));
    }

    protected override void OnCreate() => _body.CastShadow();

    /// <summary>Lets it glide into the deck for the first time.</summary>
    public void SpawnPiece(Node deck, Vector2 from, Vector2 to, double delay)
    {
        Node.MoveTo(deck, keepOnScreen: false);
        (Node.Anchor, Node.Offset, Node.Rotation) = (new Vector2(deck.Pivot.X, 0.5f), from, 0);
        Node.Active = true;
        Fit(deck.Height);
        MoveInScroll(to, delay);
    }

    /// <summary>Makes it as large as it may be in a deck of this height.</summary>
    public void Fit(float deckHeight)
    {
        _deckScale = Math.Min(1, Math.Min(WidestInDeck / Node.Width, HighestInDeck * deckHeight / Node.Height));
        if (State is PieceState.Hidden or PieceState.Gliding or PieceState.InDeck) Node.Scale = new Vector2(_deckScale);
    }

    /// <summary>Gives it a place in the deck. If it is away, it goes there when it comes back.</summary>
    public void MoveInScroll(Vector2 place, double delay = 0)
    {
        bool isOnItsWay = State == PieceState.Gliding && _place == place;
        _place = place;
        if (isOnItsWay || State is PieceState.Held or PieceState.Returning or PieceState.Matched) return;
        if (State == PieceState.InDeck && Node.Offset == place) return;
        Node.StopTweens();
        State = PieceState.Gliding;
        Node.OffsetTo(place, GlideSeconds).After(delay).OnEnd(Rest);
    }

    /// <summary>The deck was scrolled or has another size: what glides there goes on from where it is seen.</summary>
    public void Shift(float distance)
    {
        if (State is not (PieceState.Gliding or PieceState.InDeck)) return;
        Node.StopTweens();
        Node.Offset += new Vector2(distance, 0);
        // It is given a place anew.
        _place = new Vector2(float.NaN);
    }

    /// <summary>The player takes it.</summary>
    /// <param name="target">Where the hand is, on the table.</param>
    public void OnTouchDown(GameView table, Vector2 target)
    {
        Node.StopTweens();
        State = PieceState.Held;
        Node.MoveTo(table.Node);
        Node.Order = InFront;
        Grip(target);
        Node.ScaleTo(HeldScale, GrowSeconds);
        _body.Lift(GrowSeconds);
        _events.GetPiece?.Invoke(this);
    }

    /// <summary>The hand is at another place now; the piece rises to it from where it is.</summary>
    public void Grip(Vector2 target) => (_hand, _grip) = (target, Node.LocalPosition - target);

    /// <summary>Follows the player's hand without delay, and hangs from it like something that has a weight.</summary>
    /// <param name="target">A point of the table.</param>
    public void OnDrag(Vector2 target)
    {
        float seconds = App.Current.Clock.RealDelta;
        if (seconds <= 0) return;
        float speed = (target.X - _hand.X) / seconds, wanted = Math.Clamp(speed * Swing, -WidestSwing, WidestSwing);
        float swing = float.Lerp(Node.Rotation, wanted, 1 - MathF.Exp(-CalmSpeed * seconds));
        Node.Rotation = MathF.Abs(swing) < 0.02f ? 0 : swing;
        _hand = target;
        _grip = _grip.LengthSquared() < 1 ? Vector2.Zero : _grip * MathF.Exp(-RiseSpeed * seconds);
        Node.LocalPosition = target + _grip;
    }

    /// <summary>The player lets it go where it does not belong: it flies back to its place in the deck, wherever that is by then.</summary>
    public void OnTouchUp(GameView table, Node deck)
    {
        Node.StopTweens();
        State = PieceState.Returning;
        _body.Lower(GlideSeconds);
        Node.RotationTo(0, GlideSeconds);
        _events.LetGoPiece?.Invoke(this);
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
            Rest();
            _events.PieceReturnToDeck?.Invoke(this);
        });
    }

    /// <summary>It has come near enough to its place, and clicks into it.</summary>
    public void DoMatch()
    {
        Node.StopTweens();
        State = PieceState.Matched;
        _events.LetGoPiece?.Invoke(this);
        _events.MatchPiece?.Invoke(this);
        Node.RotationTo(0, SnapSeconds);
        Node.PositionTo(OriginalPiece.Node.Position, SnapSeconds).Ease(Easing.OutQuad);
        // Pressed down a little, and up again.
        Node.ScaleTo(0.97f, SnapSeconds).Ease(Easing.OutQuad);
        Node.ScaleTo(1, SettleSeconds).After(SnapSeconds).Ease(Easing.OutBack);
        _body.Settle(SnapSeconds, SettleSeconds, () =>
        {
            // From here on its place shows it, behind whatever lies in front of that.
            OriginalPiece.ShowNow();
            _body.FadeOut(SettleSeconds, () => Node.Active = false);
        });
        Tween.Call(PutSeconds, () => _events.PutPieceAnimated?.Invoke(this), OriginalPiece);
    }

    private void Rest()
    {
        State = PieceState.InDeck;
        _events.PieceOccupyInDeck?.Invoke(this);
    }

    /// <summary>The number at the beginning of a name such as "12_sky".</summary>
    private static int ReadLayer(string name)
    {
        string text = Before(Before(name, '_'), '(');
        if (int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int layer)) return layer;
        Log.Warn($"Number of layer {text} can't parse to int");
        return 0;

        static string Before(string text, char mark) => text.IndexOf(mark) is var index and > 0 ? text[..index] : text;
    }
}

/// <summary>Where a piece is on its way.</summary>
public enum PieceState
{
    /// <summary>It has not come into the deck yet, or its place was filled in an earlier visit.</summary>
    Hidden,
    /// <summary>On its way to a place in the deck.</summary>
    Gliding,
    InDeck,
    /// <summary>In the player's hand.</summary>
    Held,
    /// <summary>On its way back after a try.</summary>
    Returning,
    /// <summary>In its place in the picture.</summary>
    Matched,
}
