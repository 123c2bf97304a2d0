/*
 * Runs an endless demonstration drag as a routine: each round fades in at the piece, moves to its
 * place on the table and fades out, which takes 0.5 + 2 + 0.5 = 3 seconds. The hand and the pale
 * copy are children of one node, so a single movement and a single fade carry both. The loop has
 * no end of its own; it runs until Stop is called or Show starts it for another piece.
 */
namespace Twinsight.Game.Pictavo;

/// <summary>A hand that drags a pale copy of a piece to its place, again and again.</summary>
public sealed class GuidingHand : Component
{
    private const float PressedScale = 0.88f;
    private const byte PieceAlpha = 190;
    private const double FadeSeconds = 0.5, MoveSeconds = 2, PressSeconds = 0.12;

    private readonly Group _group;
    private readonly Image _hand;
    private readonly Sprite _piece;
    private readonly GameView _table;

    private GuidingHand(Group group, Image hand, Sprite piece, GameView table) => (_group, _hand, _piece, _table) = (group, hand, piece, table);

    public static GuidingHand Put(Node window, GameView table)
    {
        var node = new Node("Hand", window);
        node.Add(new LocalizedRectNode());
        var piece = new Node("Piece", node).Add(new Sprite { Color = SKColors.White.WithAlpha(PieceAlpha) });
        var hand = Drawings.PutHand(node, Measures.Of(132f, phone: 92f), tilt: 24);
        return node.Add(new GuidingHand(node.Add(new Group { Alpha = 0, CatchesInput = false }), hand.GetOrAdd<Image>(), piece, table));
    }

    /// <param name="delay">The seconds before the hand appears.</param>
    public void Show(DraggablePiece piece, double delay)
    {
        Stop();
        Run(RepeatDrag(piece, delay));
    }

    /// <summary>
    /// Hides the hand at once instead of fading it. The routine ends first, so it can't start new
    /// tweens after the running ones are stopped.
    /// </summary>
    public void Stop()
    {
        StopRoutines();
        Node.StopTweens();
        _piece.Node.StopTweens();
        _group.Alpha = 0;
    }

    private IEnumerator<Wait> RepeatDrag(DraggablePiece piece, double delay)
    {
        yield return Wait.Seconds(delay);
        _piece.Picture = piece.OriginalPiece.Picture;
        while (true)
        {
            // The deck may have been scrolled since the last round.
            (Node.LocalPosition, _hand.Node.Scale) = (PlaceOf(piece.Node.ToScreen(Vector2.Zero)), Vector2.One);
            _piece.Node.Scale = piece.Node.Scale;
            _group.AlphaTo(1, FadeSeconds);
            yield return Wait.Seconds(FadeSeconds);
            _hand.Node.ScaleTo(PressedScale, PressSeconds);
            var place = piece.OriginalPiece.Node.Position;
            // The distance between two points one table unit apart gives the copy's final scale:
            // if they are 0.4 window units apart, it shrinks or grows to 0.4, matching the table's
            // zoom.
            Vector2 to = PlaceOf(_table.ToScreen(place)), beside = PlaceOf(_table.ToScreen(place + Vector2.UnitX));
            Node.LocalPositionTo(to, MoveSeconds).Ease(Easing.InOutQuad);
            _piece.Node.ScaleTo((beside - to).Length(), MoveSeconds).Ease(Easing.InOutQuad);
            // Tweens run beside the routine, so without this wait the fade-out would start
            // together with the movement.
            yield return Wait.Seconds(MoveSeconds);
            _hand.Node.ScaleTo(1, PressSeconds);
            _group.AlphaTo(0, FadeSeconds);
            yield return Wait.Seconds(FadeSeconds);
        }
    }

    private Vector2 PlaceOf(Vector2 screen) => Node.Parent?.FromScreen(screen) ?? default;
}
