namespace Twinsight.Game;

/// <summary>Explains how keys are earned: a hand starts the game, drags a tree and a house to their places, and the picture gives its keys.</summary>
internal sealed class KeysGettingAnimation : Component
{
    private const float FadeSeconds = 0.3f, MoveSeconds = 0.9f, PressSeconds = 0.15f, ShownSeconds = 1.8f, HandLength = 132;

    // Two rounds are enough to understand it, and an endless animation would keep the computer busy.
    private const int Rounds = 2;

    // Relative to the middle of the picture.
    private static readonly Vector2 TreePlace = new(-128, -17), HousePlace = new(5, -23), Start = new(96, 22), HandStart = new(140, -60);

    // The offset of the hand from the piece that it holds.
    private static readonly Vector2 HandOffset = new(20, -19);

    private readonly Piece _tree, _house, _button;
    private readonly (Piece Piece, Vector2 Place)[] _ways;
    private readonly Node _hand, _medal;
    private readonly Group _handGroup;
    private Routine? _loop;

    private KeysGettingAnimation(Node stage, Node medal)
    {
        Put(stage, "tree-lines", 146).Offset = TreePlace;
        Put(stage, "house-lines", 150).Offset = HousePlace;
        _tree = new Piece(Put(stage, "tree", 146));
        _house = new Piece(Put(stage, "house", 150));
        _ways = [(_tree, TreePlace), (_house, HousePlace)];
        _button = new Piece(Disc.Raised(stage, 88, ButtonColors.Coral, 5).Node);
        Pictures.Icon(_button.Node, "puzzle", 48, Tone.White);
        _hand = Drawings.PutHand(stage, HandLength);
        _handGroup = _hand.GetOrAdd<Group>();
        _medal = medal;
    }

    /// <param name="stage">The node of the picture, which clips its content.</param>
    /// <param name="over">A node in the same place that doesn't clip.</param>
    /// <param name="keys">The number of keys for one picture.</param>
    /// <returns>The action that restarts the animation.</returns>
    public static Action Put(Node stage, Node over, int keys)
    {
        var medal = CountMedal.Put(over, "key-gold", 96, Words.Plain($"+{keys}"), -1);
        medal.Offset = new Vector2(188, 109);
        return stage.Add(new KeysGettingAnimation(stage, medal)).Restart;
    }

    protected override void OnEnable() => Restart();

    private static Node Put(Node stage, string drawing, float height)
    {
        var node = Drawings.Put(stage, drawing);
        node.Size *= height / node.Height;
        return node;
    }

    private void Restart()
    {
        _loop?.Stop();
        _loop = Run(PlayRounds());
    }

    private IEnumerator<Wait> PlayRounds()
    {
        for (int round = 1; ; round++)
        {
            foreach (var node in (Node[])[_hand, _tree.Node, _house.Node, _button.Node, _medal]) node.StopTweens();
            (_tree.Group.Alpha, _house.Group.Alpha, _handGroup.Alpha, _hand.Offset) = (0, 0, 0, HandStart);
            _button.Group.AlphaTo(1, FadeSeconds);
            yield return Wait.Seconds(FadeSeconds);
            _handGroup.AlphaTo(1, FadeSeconds);
            yield return MoveHand(HandOffset, 0.6f);
            _button.Node.ScaleTo(0.9f, PressSeconds);
            yield return Wait.For(_hand.ScaleTo(0.88f, PressSeconds));
            _button.Node.ScaleTo(1, PressSeconds);
            yield return Wait.For(_hand.ScaleTo(1, PressSeconds));
            _button.Group.AlphaTo(0, FadeSeconds);
            yield return MoveHand(Start + HandOffset, 0.5f);
            foreach (var (piece, place) in _ways)
            {
                (piece.Node.Offset, piece.Node.Rotation, piece.Node.Scale) = (Start, -7, new Vector2(0.8f));
                piece.Group.AlphaTo(1, FadeSeconds);
                yield return Wait.For(piece.Node.ScaleTo(1, FadeSeconds).Ease(Easing.OutBack));
                piece.Node.OffsetTo(place, MoveSeconds).Ease(Easing.InOutCubic);
                piece.Node.RotationTo(0, MoveSeconds).Ease(Easing.InOutCubic);
                yield return MoveHand(place + HandOffset, MoveSeconds);
                piece.Node.PunchScale(new Vector2(0.06f), 0.3, 4);
                yield return piece == _house ? Wait.Seconds(0.2) : MoveHand(Start + HandOffset, 0.6f);
            }
            _handGroup.AlphaTo(0, FadeSeconds);
            _medal.PunchScale(new Vector2(0.18f), 0.6, 5);
            if (round == Rounds) yield break;
            yield return Wait.Seconds(ShownSeconds);
            _tree.Group.AlphaTo(0, FadeSeconds);
            yield return Wait.For(_house.Group.AlphaTo(0, FadeSeconds));
        }
    }

    private Wait MoveHand(Vector2 place, float seconds) => Wait.For(_hand.OffsetTo(place, seconds).Ease(Easing.InOutCubic));

    /// <summary>A node that fades as a whole.</summary>
    private sealed record Piece(Node Node)
    {
        public Group Group { get; } = Node.GetOrAdd<Group>();
    }
}
