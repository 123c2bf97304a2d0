namespace Twinsight.Game;

/// <summary>
/// The three medals on a bar that burns down like a fuse: the largest is the one that the player stands to win, and when the
/// fire has come to it, it falls off and the one before it is left.
/// </summary>
/// <remarks>The page after the win has the same medals on its bar. Where time costs nothing more, nothing burns, and nothing is drawn.</remarks>
public sealed class MedalBar : Component
{
    private const float FillSeconds = 0.2f, EmptySeconds = 0.8f, GrowSeconds = 0.3f, FallSeconds = 0.7f, PulseScale = 1.2f;

    // What a slip takes from the bar, and how long that is seen: time takes less at once.
    private const float LeastLoss = 0.03f, LossSeconds = 0.5f;

    // Its end crosses a unit in so many steps: fewer would be seen, and each more is a frame to be drawn.
    private const float StepsInUnit = 4;

    // Where on the bar the medals stand. Gold has the most room: most levels begin and end there.
    private static readonly float[] Places = [0, 0.24f, 0.5f];

    private readonly ProgressBar _bar, _lost;
    private readonly Image[] _tokens;
    private readonly Node _flame;
    private TokenType _medal;
    private float _end;
    private Tween? _pulse;

    private MedalBar(ProgressBar bar, ProgressBar lost, Image[] tokens, Node flame, Node place) =>
        (_bar, _lost, _tokens, _flame, PlaceInReach) = (bar, lost, tokens, flame, place);

    /// <summary>What the bar moves to.</summary>
    public MedalState State { get; set; }

    /// <summary>The medal that the player stands to win.</summary>
    public Image InReach => _tokens[Math.Max(0, (int)_medal - 1)];

    /// <summary>Where that stands. Unlike the medal, it never swells.</summary>
    public Node PlaceInReach { get; }

    private static float Height => Measures.Of(20, phone: 12);

    private static float Large => Measures.Of(50, phone: 30);

    private static float FlameSize => Measures.Of(44, phone: 26);

    private static float Small => Measures.Of(32, phone: 18);

    /// <summary>Puts it into a row, where it takes the room that is left.</summary>
    public static MedalBar Put(Node row)
    {
        var lost = ProgressBar.Put(row, 0, ButtonColors.Coral, Height);
        var bar = ProgressBar.Put(lost.Node, 0, ButtonColors.Honey, Height, SKColor.Empty);
        bar.Node.Stretch();
        var tokens = new Image[Places.Length];
        for (int i = 0; i < tokens.Length; i++)
        {
            tokens[i] = Pictures.Icon(lost.Node, TokenIcons.Of(TokenType.None), Large);
            tokens[i].Node.Anchor = new Vector2(0, 0.5f);
        }
        var flame = Pictures.Icon(lost.Node, "flame", FlameSize).Node;
        flame.Anchor = new Vector2(0, 0.5f);
        var place = new Node("Place", lost.Node) { Size = new Vector2(Large), Anchor = new Vector2(0, 0.5f) };
        var medals = lost.Node.Add(new MedalBar(bar, lost, tokens, flame, place));
        medals.Show(default);
        return medals;
    }

    /// <summary>Shows at once what would else come gliding.</summary>
    public void Show(MedalState state)
    {
        State = state;
        (_medal, _end) = (state.Medal, -1);
        ShowMedals();
        for (int i = 0; i < _tokens.Length; i++)
        {
            _tokens[i].Node.StopTweens();
            _tokens[i].Node.Scale = new Vector2(ScaleOf(i));
        }
    }

    /// <summary>A point has come to the medal.</summary>
    public void Beat()
    {
        _pulse?.Complete();
        InReach.Node.Scale = new Vector2(PulseScale);
        _pulse = InReach.Node.ScaleTo(1, GrowSeconds);
    }

    protected override void OnUpdate()
    {
        if (State.Medal != _medal) ChangeMedal();
    }

    // Another width is no loss and no gain.
    protected override void OnResize()
    {
        _end = -1;
        Arrange();
    }

    protected override void OnLateUpdate() => Arrange();

    private void Arrange()
    {
        float width = Math.Max(1, Node.Width), end = EndOf(State, width), seconds = App.Current.Clock.Delta;
        for (int i = 0; i < _tokens.Length; i++) _tokens[i].Node.Offset = new Vector2(MiddleOf(i, width), 0);
        PlaceInReach.Offset = InReach.Node.Offset;
        if (_end < 0) _end = end;
        if (end < _end - LeastLoss && _lost.Value == 0) ShowLoss();
        _end = Math.Clamp(end, _end - seconds / EmptySeconds, _end + seconds / FillSeconds);
        float shown = MathF.Round(_end * width * StepsInUnit) / StepsInUnit;
        _bar.Show(shown / width);
        _flame.Active = State.Burns;
        // It stands on the bar.
        _flame.Offset = new Vector2(shown - Height / 2, FlameSize / 8);
    }

    private static float MiddleOf(int token, float width) => token == 0 ? Small / 2 : Places[token] * width;

    /// <summary>Where on the bar the fire is: between the medal that is in reach and the next better one.</summary>
    private static float EndOf(MedalState state, float width)
    {
        int medal = (int)state.Medal - 1;
        if (medal < 0) return 0;
        float from = MiddleOf(medal, width) + Large / 2, to = medal + 1 < Places.Length ? MiddleOf(medal + 1, width) - Small / 2 : width;
        return float.Lerp(from, to, state.Left) / width;
    }

    private float ScaleOf(int token) => token + 1 == (int)_medal ? 1 : Small / Large;

    private void ShowMedals()
    {
        _bar.Colors = TokenIcons.ColorsOf(_medal);
        for (int i = 0; i < _tokens.Length; i++) _tokens[i].ShowIcon(TokenIcons.Of(i < (int)_medal ? (TokenType)(i + 1) : TokenType.None));
    }

    /// <summary>What a slip or a hint has cost is seen for a moment.</summary>
    private void ShowLoss()
    {
        _lost.Show(_end);
        Tween.Call(LossSeconds, () => _lost.Value = 0, this);
    }

    /// <summary>A medal that is lost falls off the bar; one that is won back shines.</summary>
    private void ChangeMedal()
    {
        var last = _medal;
        _medal = State.Medal;
        _pulse?.Complete();
        ShowMedals();
        for (int i = 0; i < _tokens.Length; i++) _tokens[i].Node.ScaleTo(ScaleOf(i), GrowSeconds).Ease(Easing.OutBack);
        if (last < _medal)
        {
            if (last != TokenType.None) Flights.Sparkle(InReach.Node);
            return;
        }
        var lost = Pictures.Icon(Node, TokenIcons.Of(last), Large);
        (lost.Node.Anchor, lost.Node.Offset) = (new Vector2(0, 0.5f), _tokens[(int)last - 1].Node.Offset);
        lost.Node.OffsetTo(lost.Node.Offset - new Vector2(0, Large), FallSeconds).Ease(Easing.InQuad);
        lost.Node.RotationTo(-24, FallSeconds).Ease(Easing.InQuad);
        lost.AlphaTo(0, FallSeconds).Ease(Easing.InQuad).OnEnd(lost.Node.Destroy);
    }
}
