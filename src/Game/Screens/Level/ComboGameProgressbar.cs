namespace Twinsight.Game;

/// <summary>The points of a combo: the token that they are worth, what the next find counts, and the time until that falls back.</summary>
/// <remarks>Points count at once, but are shown one by one, as their tokens land.</remarks>
public sealed class ComboGameProgressbar : Component
{
    private const double AnimationSeconds = 0.4, FillSeconds = 0.1;
    private const float PhoneBubbleWidth = 157, PulseScale = 1.2f, ReportSeconds = 1;
    private const string ExplainedKey = "combo_explained";

    private readonly ProgressBar _progressBar;
    private readonly Text _pointsText, _multiplierText;
    private readonly Node _disc;
    private IComboEventsDispatcher? _events;
    private int _points, _pointsTotal, _bestMultiplier;
    private float _reported = float.MaxValue, _nextReport = float.PositiveInfinity;
    private TokenType _currentTokenType;
    private Tween? _run, _pulse;
    private Text? _explanation;
    private bool _isPaused;

    private ComboGameProgressbar(Image token, Text points, ProgressBar bar, Node disc, Text multiplier) =>
        (Token, _pointsText, _progressBar, _disc, _multiplierText) = (token, points, bar, disc, multiplier);

    /// <summary>Where points fly to.</summary>
    public Image Token { get; }

    /// <summary>What the next find is worth.</summary>
    public int Multiplier { get; private set; } = 1;

    /// <summary>All points, also those that still fly.</summary>
    public int Points => _pointsTotal;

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
        return node.Add(new ComboGameProgressbar(token, points, bar, disc, Labels.Line(disc, TypeStyle.H3.At(size * 0.42f).In(Tone.White), Words.With("multiplier", 1))));
    }

    /// <summary>Begins with what the level had when it was left. The time stands still until the player can play.</summary>
    /// <param name="events">Hears what becomes of the combo.</param>
    public void Init(IComboEventsDispatcher events)
    {
        _events = events;
        _isPaused = true;
        ComboHelper.RequestInitData((points, multiplier, timer) =>
        {
            // The player may have left meanwhile.
            if (IsDead) return;
            points = Math.Min(points, ComboHelper.GetMaxPointsForLevel());
            Show(points, Math.Max(ComboHelper.MultiplierMin, Math.Min(multiplier, ComboHelper.MultiplierMax)), timer / 100f, ComboHelper.GetTokenType(points));
            ComboHelper.LastBestMultiplier = Multiplier;
            if (timer > 0) Drain(timer / 100f * DrainSeconds, ResetMultiplier);
            _nextReport = 0;
        });
    }

    /// <summary>Shows a state that stands still.</summary>
    /// <param name="fill">How full the bar is, 0 to 1.</param>
    /// <param name="token">What the points are worth.</param>
    public void Show(int points, int multiplier, float fill, TokenType token)
    {
        (_points, _pointsTotal, Multiplier) = (points, points, multiplier);
        _progressBar.Show(fill);
        WritePoints();
        WriteMultiplier();
        ShowToken(token);
    }

    /// <param name="count">What a find is worth, or the points that have landed.</param>
    /// <param name="isTotalCount">Whether it is a find; if not, it was counted before and is only shown now.</param>
    /// <param name="isLast">Whether nothing is left to be found.</param>
    public void AddToken(int count, bool isTotalCount, bool isLast)
    {
        if (!isTotalCount)
        {
            _points++;
            WritePoints();
            _pulse?.Stop();
            Token.Node.Scale = new Vector2(PulseScale);
            _pulse = Token.Node.ScaleTo(1, AnimationSeconds / 2);
            var token = ComboHelper.GetTokenType(_pointsTotal);
            if (token > _currentTokenType) Flights.Sparkle(Token.Node);
            ShowToken(token);
            return;
        }
        _pointsTotal += count;
        // The time is that of the old multiplier.
        double seconds = DrainSeconds;
        Glide(1, FillSeconds, () => Drain(isLast ? AnimationSeconds : seconds, isLast ? null : ResetMultiplier));
        if (!isLast)
        {
            Multiplier = Math.Min(Multiplier + ComboHelper.MultiplierStep, ComboHelper.MultiplierMax);
            _bestMultiplier = Math.Max(_bestMultiplier, Multiplier);
            ComboHelper.LastBestMultiplier = _bestMultiplier;
            ChangeMultiplier();
            Explain();
        }
        _events?.UpdateCounters(_pointsTotal, Multiplier);
    }

    public void Pause(bool pauseState)
    {
        _isPaused = pauseState;
        if (pauseState) _run?.Pause();
        else _run?.Resume();
    }

    /// <summary>Tells the rules every second how full the bar is, if that has changed.</summary>
    protected override void OnUpdate()
    {
        if ((_nextReport -= App.Current.Clock.Delta) > 0) return;
        _nextReport = ReportSeconds;
        if (_reported == _progressBar.Value) return;
        _reported = _progressBar.Value;
        _events?.UpdateTimer(_reported);
    }

    private double DrainSeconds => ComboHelper.CounterDuration - ComboHelper.CounterStep * (Multiplier - ComboHelper.MultiplierStep);

    private void ResetMultiplier()
    {
        Multiplier = ComboHelper.MultiplierMin;
        _events?.UpdateCounters(_pointsTotal, Multiplier);
        ChangeMultiplier();
    }

    private void Drain(double seconds, Action? then) => Glide(0, seconds, then);

    /// <summary>Moves the bar, in place of what moved it before.</summary>
    private void Glide(float to, double seconds, Action? then)
    {
        _run?.Stop();
        if (seconds <= 0)
        {
            _progressBar.Show(to);
            then?.Invoke();
            return;
        }
        _run = Tween.Value(_progressBar.Value, to, seconds, _progressBar.Show, this).Ease(Easing.Linear);
        if (then != null) _run.OnEnd(then);
        if (_isPaused) _run.Pause();
    }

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

    private void WritePoints() => _pointsText.Content = Numbers.Text(_points);

    private void WriteMultiplier() => _multiplierText.Say(Words.With("multiplier", Multiplier));

    private void ShowToken(TokenType type)
    {
        if (type == _currentTokenType) return;
        _currentTokenType = type;
        Token.ShowIcon(TokenFlyObject.IconOf(type));
    }
}
