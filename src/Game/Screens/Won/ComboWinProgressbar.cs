namespace Twinsight.Game;

/// <summary>Shows the combo points of a level in the window after a win.</summary>
public sealed class ComboWinProgressbarController(EventsCounter eventsCounter)
{
    public void ShowProgress(ComboWinProgressbarView view, Level? level)
    {
        if (level == null || !view.Node.Active) return;
        var (duration, delay) = WidgetsAnimationSequenceResolver.GetAnimationConfig(WidgetsAnimationSequenceResolver.WidgetType.ComboProgress);
        view.ShowProgress(PointsOf(level), ComboHelper.TokenPoints(TokenType.Silver), ComboHelper.TokenPoints(TokenType.Gold), delay, duration);
    }

    public int PointsOf(Level level) => eventsCounter.Get(Counters.LevelComboPoints, level);
}

/// <summary>
/// Fills a bar up to the points of a level, and lights the medals on the way: bronze at the beginning, then silver, and gold at the end. The medal that was won
/// grows.
/// </summary>
public sealed class ComboWinProgressbarView : Component
{
    private const float Seconds = 0.8f, SilverMark = 0.4f, GoldMark = 0.9f;

    // The distance from the bar's ends to its first and last medal, on a tablet.
    private const float Edge = 36;

    private readonly ProgressBar _progressBar;
    private readonly FilledPart _filled;
    private readonly Node _indicator;
    private readonly Text _indicatorText;
    private readonly ComboWinProgressbarToken _bronzeToken, _silverToken, _goldToken;
    private int _tokens, _silver = 1, _gold = 2;
    private float _value, _end;
    private Tween? _moves;

    private ComboWinProgressbarView(ProgressBar bar, FilledPart filled, Node indicator, ComboWinProgressbarToken[] tokens)
    {
        (_progressBar, _filled) = (bar, filled);
        (_indicator, _indicatorText) = (indicator, indicator.GetBelow<Text>(inactive: true)!); // a bubble always has a text
        (_bronzeToken, _silverToken, _goldToken) = (tokens[0], tokens[1], tokens[2]);
    }

    /// <summary>The additional height of the page's bar on phones, where the points for each medal are below the medals.</summary>
    public static float PricesHeight => Measures.Of(0, phone: 13);

    /// <summary>Whether the result is still being animated.</summary>
    public bool IsMoving => _moves is { IsActive: true };

    /// <param name="bar">The bar of the page.</param>
    public static ComboWinProgressbarView Put(Node bar)
    {
        float scale = WinPage.Scale;
        var node = new Node("Combo", bar).Stretch();
        var line = new Node("Line", node).Stretch(Edge * scale, 20 * scale, Edge * scale, 20 * scale + PricesHeight);
        var progress = ProgressBar.Put(line, 0, ButtonColors.Honey, 20 * scale);
        progress.Node.Stretch();
        var prices = new Node("Prices", line).Stretch();
        var filled = new Node("Filled", line).Stretch().Add(new FilledPart());
        ComboWinProgressbarToken[] tokens =
        [
            ComboWinProgressbarToken.Put(line, TokenType.Bronze, prices, filled.Node),
            ComboWinProgressbarToken.Put(line, TokenType.Silver, prices, filled.Node),
            ComboWinProgressbarToken.Put(line, TokenType.Gold, prices, filled.Node),
        ];
        // The points for a medal may be close to the medal before it.
        prices.ToFront();
        filled.Node.ToFront();
        var bubble = Bubble.Put(line, 0, style: TypeStyle.H3.WithSize(20 * scale), tone: Tone.DarkInk).Node;
        bubble.Pivot = new Vector2(0.5f, 0);
        bubble.GetOrAdd<Row>().Padding = new Padding(12 * scale, 0);
        bubble.Add(new LayoutItem { MinWidth = 48 * scale, MinHeight = 34 * scale });
        return node.Add(new ComboWinProgressbarView(progress, filled, bubble, tokens));
    }

    /// <param name="silver">The points needed for silver.</param>
    /// <param name="gold">The points needed for gold.</param>
    public void ShowProgress(int tokens, int silver, int gold, float delay, float duration)
    {
        (_tokens, _silver, _gold) = (tokens, silver, gold);
        _silverToken.ShowPointsNeeded(silver);
        _goldToken.ShowPointsNeeded(gold);
        _bronzeToken.Place = 0;
        // At the position of its points, but not so close to another medal that they touch.
        _silverToken.Place = gold > 0 ? Math.Clamp((float)silver / gold, 0.25f, 0.75f) : 0.5f;
        _goldToken.Place = 1;
        _end = CalculateCommonPercent(tokens, silver, gold);
        UpdateProgress(0);
        WidgetsAnimationSequenceResolver.SetComboAnimationDuration(delay + duration + Seconds);
        _moves = WidgetsAnimationSequenceResolver.PauseUntilArrival(Tween.Call(delay + duration, StartAnimation, this));
    }

    /// <summary>Returns the progress of the level: 0.5 at silver, 1 at gold.</summary>
    internal static float CalculateCommonPercent(int tokens, int silver, int gold)
    {
        if (tokens > silver) return (Math.Min((tokens - silver) / (float)(gold - silver), 1) + 1) * 0.5f;
        return silver > 0 ? tokens / (float)silver * 0.5f : 0;
    }

    /// <summary>
    /// Returns the position of a progress value on the bar. The bar ends before the first medal that was missed, at a distance that shows how many points are
    /// missing.
    /// </summary>
    private float GetBarPosition(float value)
    {
        var (from, missed, begin) = _end < 0.5f ? (_bronzeToken, _silverToken, 0f) : (_silverToken, _goldToken, 0.5f);
        if (value <= begin) return 2 * value * _silverToken.Place;
        if (_end >= 1) return from.Place + 2 * (value - begin) * (missed.Place - from.Place);
        float first = from.Place + from.Radius / Math.Max(1, _progressBar.Node.Width);
        float end = first + 2 * (_end - begin) * Math.Max(0, missed.Start - first);
        return from.Place + (value - begin) / (_end - begin) * (end - from.Place);
    }

    private void StartAnimation()
    {
        _bronzeToken.Light(isWon: _tokens > 0 && _tokens < _silver);
        _moves = Tween.Value(0, _end, Seconds, UpdateProgress, this).Ease(Easing.OutCubic);
    }

    private void UpdateProgress(float value)
    {
        // Every earned medal is lit when the bar has passed it, even if only few frames were drawn.
        if (value >= SilverMark) _silverToken.LightIfEarned(_tokens >= _silver, isWon: _tokens < _gold);
        if (value >= GoldMark) _goldToken.LightIfEarned(_tokens >= _gold, isWon: true);
        int number = value >= _end ? _tokens
            : value <= 0.5f ? (int)MathF.Ceiling(2 * value * _silver)
            : _silver + (int)MathF.Ceiling((value - 0.5f) * 2 * (_gold - _silver));
        _indicatorText.Content = Numbers.Text(number);
        _value = value;
    }

    /// <summary>Moves the number with the end of the bar, and above any medal in its way.</summary>
    protected override void OnLateUpdate()
    {
        _progressBar.Show(GetBarPosition(_value));
        _filled.Share = _progressBar.Value;
        float scale = WinPage.Scale, width = _progressBar.Node.Width, place = _progressBar.Value, top = 21 * scale;
        foreach (var token in (ReadOnlySpan<ComboWinProgressbarToken>)[_bronzeToken, _silverToken, _goldToken])
        {
            float away = MathF.Abs(token.Place - place) * width;
            // The bubble ends in a narrow arrow. Its wide part is higher up.
            top = Math.Max(top, Math.Max(HeightOf(token, away), HeightOf(token, Math.Max(0, away - _indicator.Width / 2)) - Bubble.ArrowHeight));
        }
        (_indicator.Anchor, _indicator.Offset) = (new Vector2(place, 1), new Vector2(0, top + Bubble.ArrowHeight));
    }

    /// <summary>Returns how high a medal reaches at a distance from its middle.</summary>
    private static float HeightOf(ComboWinProgressbarToken token, float away) =>
        away < token.Radius ? MathF.Sqrt(token.Radius * token.Radius - away * away) - 2 * WinPage.Scale : 0;

    /// <summary>Clips to the filled part of the bar.</summary>
    private sealed class FilledPart : Mask
    {
        private float _share;

        public float Share
        {
            set => Set(ref _share, value);
        }

        protected override void Clip(SKCanvas canvas, Vector2 size) => canvas.ClipRect(new SKRect(0, 0, size.X * _share, size.Y));
    }
}

/// <summary>One of the three medals on the bar, with the points needed for it. The medal is grey until the bar has passed it.</summary>
public sealed class ComboWinProgressbarToken : Component
{
    private const float Size = 46, WonSize = 78, PriceSize = 13, Gap = 5;

    private readonly Image _token;
    private readonly Node _shadow;
    private readonly Text[] _prices;
    private readonly TokenType _type;
    private bool _isPassed;

    private ComboWinProgressbarToken(Image token, Node shadow, Text[] prices, TokenType type) =>
        (_token, _shadow, _prices, _type) = (token, shadow, prices, type);

    /// <summary>The current radius.</summary>
    public float Radius => Node.Width / 2 * Node.Scale.X;

    /// <summary>The position on the bar, from 0 to 1.</summary>
    public float Place
    {
        get;
        set => (field, Node.Anchor) = (value, new Vector2(value, 0.5f));
    }

    /// <summary>The position on the bar where the medal or the text before it begins, with a small gap.</summary>
    public float Start => Place - (Radius + Gap * WinPage.Scale + PriceWidth) / Math.Max(1, Node.Parent?.Width ?? 1);

    private float PriceWidth => IsPriceBelow ? 0 : Gap * WinPage.Scale + _prices[0].PreferredWidth;

    private static bool IsPriceBelow => ComboWinProgressbarView.PricesHeight > 0;

    /// <param name="prices">The parent node for the points as shown on the empty bar.</param>
    /// <param name="filled">The parent node for the points as shown on the filled part, in a colour that is readable there in both themes.</param>
    public static ComboWinProgressbarToken Put(Node line, TokenType type, Node prices, Node filled)
    {
        float size = WonSize * WinPage.Scale;
        // Created at its largest size, so that the medal stays sharp when it grows.
        var node = new Node("Token", line) { Size = new Vector2(size), Scale = new Vector2(Size / WonSize) };
        var shadow = new Node("Shadow", node) { Active = false, Size = new Vector2(0.8f * size) };
        shadow.Add(new Plate { Radius = Plate.Pill, Color = Tones.Honey, Shadows = [new Shadow(0, 8, 12, new SKColor(0x5A, 0x28, 0x1E, 97))] });
        return node.Add(new ComboWinProgressbarToken(
            Pictures.Icon(node, TokenIcons.Of(TokenType.None), size), shadow, [PutPrice(prices, Tone.Ink), PutPrice(filled, Tone.HoneyInk)], type));
    }

    /// <summary>Shows the points needed for the medal, before the medal or below it.</summary>
    public void ShowPointsNeeded(int points)
    {
        foreach (var price in _prices) price.SetText(points);
    }

    /// <summary>Lights the medal if it was earned. Only the first call has an effect.</summary>
    public void LightIfEarned(bool isEarned, bool isWon)
    {
        if (_isPassed) return;
        _isPassed = true;
        if (isEarned) Light(isWon);
    }

    /// <param name="isWon">Whether the level was won with this medal, not with a better one.</param>
    public void Light(bool isWon)
    {
        _token.ShowIcon(TokenIcons.Of(_type));
        _shadow.Active = isWon;
        // The medal grows over the text below it.
        if (isWon && IsPriceBelow) foreach (var price in _prices) price.Node.Active = false;
        if (isWon) Node.ScaleTo(1, 0.35).Ease(Easing.OutBack);
        else Animate();
    }

    protected override void OnLateUpdate()
    {
        var offset = IsPriceBelow ? new Vector2(0, -(Size / 2 + Gap + 3) * WinPage.Scale) : new Vector2(-Radius - Gap * WinPage.Scale, 0);
        foreach (var price in _prices) (price.Node.Anchor, price.Node.Offset) = (new Vector2(Place, 0.5f), offset);
    }

    private static Text PutPrice(Node parent, Tone tone)
    {
        var price = Labels.Line(parent, TypeStyle.H3.WithSize(Math.Max(11, PriceSize * WinPage.Scale)).In(tone), Words.Plain(""));
        price.Node.Pivot = new Vector2(IsPriceBelow ? 0.5f : 1, 0.5f);
        return price;
    }

    private void Animate()
    {
        float scale = Node.Scale.X;
        new Sequence(this).Append(Node.ScaleTo(1.2f * scale, 0.15).Ease(Easing.OutQuad)).Append(Node.ScaleTo(scale, 0.1).Ease(Easing.InQuad));
    }
}
