namespace Twinsight.Game;

/// <summary>Shows a combo: the medal reached, the points, the time until the multiplier resets, and the multiplier.</summary>
/// <remarks>Points count at once, but the number only rises when their medals arrive, one by one.</remarks>
public sealed class ComboGameProgressbar : Component
{
    private const float FillSeconds = 0.1f, EmptySeconds = 0.4f, PulseScale = 1.2f;
    private const double FadeSeconds = 0.2, PulseSeconds = 0.4 / 3, DelayPerToken = 0.15;

    private readonly Image _token;
    private readonly ProgressBar _progressBar;
    private readonly Text _pointsText, _multiplierText;
    private IComboEventsReciever? _events;
    private int _sent, _landed;
    private float _timeLeft;
    private bool _isFilling;
    private Tween? _pulse, _change;

    private ComboGameProgressbar(Image token, Text points, ProgressBar bar, Text multiplier) =>
        (_token, _pointsText, _progressBar, _multiplierText) = (token, points, bar, multiplier);

    /// <summary>The number of points for the next find.</summary>
    public int Multiplier { get; private set; } = 1;

    /// <summary>All points, including those whose medals are still flying.</summary>
    public int Points { get; private set; }

    /// <summary>Creates a row without a background of its own, to be put on a card.</summary>
    /// <param name="barWidth">The width of the bar; null for 330, or 110 on phones.</param>
    public static ComboGameProgressbar Put(Node parent, float? barWidth = null)
    {
        var node = new Node("Combo", parent).AsRow(Measures.Of(10, phone: 6));
        var token = Pictures.Icon(node, TokenIcons.Of(TokenType.None), Measures.Of(50, phone: 34));
        var points = Labels.Line(node, Measures.Of(TypeStyle.H2, phone: TypeStyle.H3), 0);
        // Wide enough for two digits, so that nothing moves when the second one appears.
        points.Node.Add(new LayoutItem { MinWidth = Measures.Of(28, phone: 21) });
        var bar = ProgressBar.Put(node, 0, ButtonColors.Honey, Measures.Of(20, phone: 12));
        bar.Node.Add(new LayoutItem { PreferredWidth = barWidth ?? Measures.Of(330, phone: 110), Priority = 2 });
        float size = Measures.Of(48, phone: 32);
        var disc = Disc.Raised(node, size, Measures.Of(ButtonColors.Coral, phone: ButtonColors.DeepCoral), 3, glows: false).Node;
        return node.Add(new ComboGameProgressbar(token, points, bar, Labels.Line(disc, TypeStyle.H3.WithSize(size * 0.42f).In(Tone.White), Words.Format("multiplier", 1))));
    }

    /// <param name="events">The source of the score from now on.</param>
    public void Init(IComboEventsReciever events)
    {
        _events = events;
        events.UpdateCountersEvent += OnCounters;
        events.UpdateTimerEvent += OnTimer;
    }

    /// <summary>Shows a fixed state without animation.</summary>
    /// <param name="timeLeft">How full the bar is, from 0 to 1.</param>
    /// <param name="token">The medal that the points are worth.</param>
    public void Show(int points, int multiplier, float timeLeft, TokenType token)
    {
        _pulse?.Complete();
        _change?.Complete();
        (Points, _sent, _landed, Multiplier, _timeLeft, _isFilling) = (points, points, points, multiplier, timeLeft, false);
        _progressBar.Show(timeLeft);
        _token.ShowIcon(TokenIcons.Of(token));
        WritePoints();
        WriteMultiplier();
    }

    /// <summary>Shows the current score without animation, for example when the player returns to a level.</summary>
    public void ShowCurrentScore() => Show(Points, Multiplier, _timeLeft, ComboHelper.GetTokenType(Points));

    /// <summary>Lets a medal fly here for each new point.</summary>
    public void FlyNewPoints(FlyingStars flyingStars, Vector2 from)
    {
        for (int i = 0; _sent < Points; i++, _sent++) flyingStars.FlyToken(from, _token.Node, i * DelayPerToken, AddPoint);
    }

    protected override void OnUpdate()
    {
        // A find fills the bar completely before the time runs down again. After the last find the bar empties quickly.
        float shown = _progressBar.Value, seconds = App.Current.Clock.Delta;
        _progressBar.Show(Math.Clamp(_isFilling ? 1 : _timeLeft, shown - seconds / EmptySeconds, shown + seconds / FillSeconds));
        _isFilling &= _progressBar.Value < 1;
    }

    protected override void OnDestroy()
    {
        if (_events == null) return;
        _events.UpdateCountersEvent -= OnCounters;
        _events.UpdateTimerEvent -= OnTimer;
    }

    private void OnCounters(int points, int multiplier)
    {
        _isFilling |= points > Points;
        bool isOther = multiplier != Multiplier;
        (Points, Multiplier) = (points, multiplier);
        if (!isOther) return;
        _change?.Stop();
        _change = new Sequence(this).Append(_multiplierText.AlphaTo(0, FadeSeconds)).Call(WriteMultiplier).Append(_multiplierText.AlphaTo(1, FadeSeconds));
    }

    private void OnTimer(float timeLeft) => _timeLeft = timeLeft;

    /// <summary>Counts a point when its medal arrives. If the previous animation is still running, the number changes at once.</summary>
    private void AddPoint()
    {
        _landed++;
        var (there, back) = _pulse is { IsActive: true } ? (0, FadeSeconds) : (PulseSeconds, PulseSeconds);
        _pulse?.Stop();
        _pulse = new Sequence(this)
            .Append(_token.Node.ScaleTo(PulseScale, there)).Join(_pointsText.AlphaTo(0, there)).Call(WritePoints)
            .Append(_token.Node.ScaleTo(1, back)).Join(_pointsText.AlphaTo(1, back));
        _token.ShowIcon(TokenIcons.Of(ComboHelper.GetTokenType(Points)));
    }

    private void WritePoints() => _pointsText.Content = Numbers.Text(_landed);

    private void WriteMultiplier() => _multiplierText.SetText(Words.Format("multiplier", Multiplier));
}
