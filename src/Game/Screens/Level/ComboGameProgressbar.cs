namespace Twinsight.Game;

/// <summary>Shows the score of a combo: the token that its points are worth, what the next find counts, and the time until that falls back.</summary>
/// <remarks>Points count at once, but are shown one by one, as their tokens land.</remarks>
public sealed class ComboGameProgressbar : Component
{
    private const double AnimationSeconds = 0.4;
    private const float FillSeconds = 0.1f, EmptySeconds = 0.4f;
    private const float PhoneBubbleWidth = 157, PulseScale = 1.2f;
    private const string ExplainedKey = "combo_explained";

    private readonly ProgressBar _progressBar;
    private readonly Text _pointsText, _multiplierText;
    private readonly Node _disc;
    private IComboEventsReciever? _events;
    private int _landed, _launched, _shownMultiplier = 1;
    private float _timeLeft;
    private TokenType _currentTokenType;
    private Tween? _pulse;
    private Text? _explanation;

    private ComboGameProgressbar(Image token, Text points, ProgressBar bar, Node disc, Text multiplier) =>
        (Token, _pointsText, _progressBar, _disc, _multiplierText) = (token, points, bar, disc, multiplier);

    /// <summary>Where points fly to.</summary>
    public Image Token { get; }

    /// <summary>What the next find is worth.</summary>
    public int Multiplier { get; private set; } = 1;

    /// <summary>All points, also those that still fly.</summary>
    public int Points { get; private set; }

    /// <summary>A row without a surface of its own, to be put on a card.</summary>
    /// <param name="barWidth">330, or 110 on phones.</param>
    public static ComboGameProgressbar Put(Node parent, float? barWidth = null)
    {
        var node = new Node("Combo", parent).AsRow(Measures.Of(10, phone: 6));
        var token = Pictures.Icon(node, "token-none", Measures.Of(50, phone: 34));
        var points = Labels.Line(node, Measures.Of(TypeStyle.H2, phone: TypeStyle.H3), 0);
        // Two digits, so that nothing moves when the second one comes.
        points.Node.Add(new LayoutItem { MinWidth = Measures.Of(28, phone: 21) });
        var bar = ProgressBar.Put(node, 0, ButtonColors.Honey, Measures.Of(20, phone: 12));
        bar.Node.Add(new LayoutItem { PreferredWidth = barWidth ?? Measures.Of(330, phone: 110), Priority = 2 });
        float size = Measures.Of(48, phone: 32);
        var disc = Disc.Raised(node, size, ButtonColors.Coral, 3, glows: false).Node;
        return node.Add(
            new ComboGameProgressbar(token, points, bar, disc, Labels.Line(disc, TypeStyle.H3.At(size * 0.42f).In(Tone.White), Words.With("multiplier", 1))));
    }

    /// <param name="events">Tells from now on what becomes of the score.</param>
    public void Init(IComboEventsReciever events)
    {
        _events = events;
        events.UpdateCountersEvent += OnCounters;
        events.UpdateTimerEvent += OnTimer;
    }

    /// <summary>Shows a state that stands still.</summary>
    /// <param name="fill">How full the bar is, 0 to 1.</param>
    /// <param name="token">What the points are worth.</param>
    public void Show(int points, int multiplier, float fill, TokenType token)
    {
        (Points, _landed, _launched, Multiplier, _shownMultiplier, _timeLeft) = (points, points, points, multiplier, multiplier, fill);
        _progressBar.Show(fill);
        WritePoints();
        WriteMultiplier();
        ShowToken(token);
    }

    /// <summary>Shows at once what was told, as when the player comes back to a level.</summary>
    public void CatchUp()
    {
        _disc.StopTweens();
        Show(Points, Multiplier, _timeLeft, ComboHelper.GetTokenType(Points));
    }

    /// <summary>Says how many points were earned since this was last asked. Each flies here as a token.</summary>
    public int Launch()
    {
        int count = Points - _launched;
        _launched = Points;
        return count;
    }

    /// <summary>A token has landed: its point is shown.</summary>
    public void AddToken()
    {
        _landed++;
        WritePoints();
        _pulse?.Stop();
        Token.Node.Scale = new Vector2(PulseScale);
        _pulse = Token.Node.ScaleTo(1, AnimationSeconds / 2);
        var token = ComboHelper.GetTokenType(Points);
        if (token > _currentTokenType) Flights.Sparkle(Token.Node);
        ShowToken(token);
    }

    protected override void OnUpdate()
    {
        // A find does not fill the bar at a stroke, nor does the last one empty it so.
        float shown = _progressBar.Value, seconds = App.Current.Clock.Delta;
        if (shown != _timeLeft) _progressBar.Show(Math.Clamp(_timeLeft, shown - seconds / EmptySeconds, shown + seconds / FillSeconds));
        if (_shownMultiplier == Multiplier) return;
        bool isMore = Multiplier > _shownMultiplier;
        _shownMultiplier = Multiplier;
        ChangeMultiplier();
        if (isMore) Explain();
    }

    protected override void OnDestroy()
    {
        if (_events == null) return;
        _events.UpdateCountersEvent -= OnCounters;
        _events.UpdateTimerEvent -= OnTimer;
    }

    private void OnCounters(int points, int multiplier) => (Points, Multiplier) = (points, multiplier);

    private void OnTimer(float timeLeft) => _timeLeft = timeLeft;

    private void ChangeMultiplier()
    {
        _disc.StopTweens();
        // The new number is there when the disc is largest.
        new Sequence(_disc)
            .Append(_disc.ScaleTo(PulseScale, AnimationSeconds / 2)).Join(_multiplierText.AlphaTo(0, AnimationSeconds / 8))
            .Call(AnimationSeconds / 8, WriteMultiplier).Insert(AnimationSeconds / 8, _multiplierText.AlphaTo(1, AnimationSeconds / 8))
            .Insert(AnimationSeconds / 2, _disc.ScaleTo(1, AnimationSeconds / 2));
    }

    /// <summary>Says once, in passing, why the bar runs out.</summary>
    /// <remarks>The next find doesn't take it away: who finds quickly would never get to read it.</remarks>
    public void Explain()
    {
        const float fade = 0.3f, stay = 5;
        var words = Words.With("combo_hint", Multiplier);
        if (_explanation != null)
        {
            _explanation.Say(words);
            return;
        }
        if (DevicePrefsExtensions.GetBool(ExplainedKey)) return;
        var bubble = Bubble.Put(_disc, words, Measures.Of(0, phone: PhoneBubbleWidth));
        bubble.Arrow = Measures.Of(0.86f, phone: 0.9f);
        (bubble.Node.Anchor, bubble.Node.Pivot, bubble.Node.Offset) = (new Vector2(0.5f, 1), new Vector2(bubble.Arrow, 0), new Vector2(0, 14));
        _explanation = bubble.Node.GetBelow<Text>()!; // a bubble has words
        if (Measures.IsPhone)
        {
            // Above the disc are the coins. Nobody needs the title now, which is beside them.
            bubble.Node.Offset = new Vector2(-127, 2);
            bubble.Node.Need<Row>().Padding = new Padding(12, 4);
            _explanation.FontSize = TypeStyle.Caption.Size;
        }
        var group = bubble.Node.Add(new Group { Alpha = 0, CatchesInput = false });
        group.AlphaTo(1, fade).After(fade);
        group.AlphaTo(0, fade).After(stay).OnEnd(() =>
        {
            DevicePrefsExtensions.SetBool(ExplainedKey, true);
            _explanation = null;
            bubble.Node.Destroy();
        });
    }

    private void WritePoints() => _pointsText.Content = Numbers.Text(_landed);

    private void WriteMultiplier() => _multiplierText.Say(Words.With("multiplier", Multiplier));

    private void ShowToken(TokenType type)
    {
        if (type == _currentTokenType) return;
        _currentTokenType = type;
        Token.ShowIcon(TokenFlyObject.IconOf(type));
    }
}
