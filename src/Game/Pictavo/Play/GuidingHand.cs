namespace Twinsight.Game.Pictavo;

/// <summary>A hand that shows again and again which way a piece goes.</summary>
public sealed class GuidingHand : Component
{
    private const float PressedScale = 0.88f;
    private const double FadeSeconds = 0.5, MoveSeconds = 2, PressSeconds = 0.12;

    private readonly Group _group;
    private readonly GameView _table;

    private GuidingHand(Group group, GameView table) => (_group, _table) = (group, table);

    public static GuidingHand Put(Node window, GameView table)
    {
        const float drawnLength = 190;
        var picture = App.Current.Resources.Load<SvgPicture>("drawings/hand") ?? throw new FileNotFoundException("The drawing 'hand' did not come with the program.");
        var size = picture.Size * (Measures.Of(132f, phone: 92f) / drawnLength);
        // It turns and is pressed down around its fingertip.
        var node = new Node("Hand", window) { Size = size, Pivot = new Vector2(60 / picture.Size.X, 1 - 6 / picture.Size.Y), Rotation = 24 };
        node.Add(new Image(picture) { CatchesInput = false });
        return node.Add(new GuidingHand(node.Add(new Group { Alpha = 0, CatchesInput = false }), table));
    }

    /// <param name="delay">Seconds until it begins.</param>
    public void Show(DraggablePiece piece, double delay)
    {
        Stop();
        Run(Lead(piece, delay));
    }

    public void Stop()
    {
        StopRoutines();
        Node.StopTweens();
        _group.Alpha = 0;
    }

    private IEnumerator<Wait> Lead(DraggablePiece piece, double delay)
    {
        yield return Wait.Seconds(delay);
        while (true)
        {
            // The deck may have been scrolled since the last time.
            (Node.LocalPosition, Node.Scale) = (PlaceOf(piece.Node.ToScreen(Vector2.Zero)), Vector2.One);
            _group.AlphaTo(1, FadeSeconds);
            yield return Wait.Seconds(FadeSeconds);
            Node.ScaleTo(PressedScale, PressSeconds);
            Node.LocalPositionTo(PlaceOf(_table.ToScreen(piece.OriginalPiece.Node.Position)), MoveSeconds).Ease(Easing.InOutQuad);
            yield return Wait.Seconds(MoveSeconds);
            Node.ScaleTo(1, PressSeconds);
            _group.AlphaTo(0, FadeSeconds);
            yield return Wait.Seconds(FadeSeconds);
        }
    }

    private Vector2 PlaceOf(Vector2 screen) => Node.Parent?.FromScreen(screen) ?? default;
}
