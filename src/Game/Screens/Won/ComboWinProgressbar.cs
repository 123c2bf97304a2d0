namespace Twinsight.Game;

/// <summary>Shows in the window after a win what the combos of the level were worth.</summary>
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
/// Runs up to the points of a level and lights the tokens that it passes: bronze at its beginning, silver on the
/// way, gold at the end. The one that was won grows.
/// </summary>
public sealed class ComboWinProgressbarView : Component
{
    private const float Seconds = 0.8f, SilverMark = 0.4f, GoldMark = 0.9f;

    // In units of a tablet, from the bar's ends to its tokens.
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
        (_indicator, _indicatorText) = (indicator, indicator.GetBelow<Text>(inactive: true)!); // a bubble has words
        (_bronzeToken, _silverToken, _goldToken) = (tokens[0], tokens[1], tokens[2]);
    }

    /// <summary>How much higher the page's bar is with it. On a phone, where tokens are close together, their prices stand below them.</summary>
    public static float PricesHeight => Measures.Of(0, phone: 13);

    /// <summary>Whether the player is still being shown the result.</summary>
    public bool IsMoving => _moves is { IsActive: true };

    /// <param name="bar">The page's.</param>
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
        // A price may stand close to the token before its own.
        prices.ToFront();
        filled.Node.ToFront();
        var bubble = Bubble.Put(line, 0, style: TypeStyle.H3.At(20 * scale), tone: Tone.DarkInk).Node;
        bubble.Pivot = new Vector2(0.5f, 0);
        bubble.Need<Row>().Padding = new Padding(12 * scale, 0);
        bubble.Add(new LayoutItem { MinWidth = 48 * scale, MinHeight = 34 * scale });
        return node.Add(new ComboWinProgressbarView(progress, filled, bubble, tokens));
    }

    /// <param name="silver">The points that silver costs.</param>
    /// <param name="gold">The points that gold costs.</param>
    public void ShowProgress(int tokens, int silver, int gold, float delay, float duration)
    {
        (_tokens, _silver, _gold) = (tokens, silver, gold);
        _silverToken.SayPrice(silver);
        _goldToken.SayPrice(gold);
        _bronzeToken.Place = 0;
        // Where its points are, but never so close to another token that they touch.
        _silverToken.Place = gold > 0 ? Math.Clamp((float)silver / gold, 0.25f, 0.75f) : 0.5f;
        _goldToken.Place = 1;
        _end = CalculateCommonPercent(tokens, silver, gold);
        UpdateProgress(0);
        WidgetsAnimationSequenceResolver.SetComboAnimationDuration(delay + duration + Seconds);
        _moves = WidgetsAnimationSequenceResolver.AfterArrival(Tween.Call(delay + duration, StartAnimation, this));
    }

    /// <summary>How far the level has come: half of it is silver, all of it gold.</summary>
    internal static float CalculateCommonPercent(int tokens, int silver, int gold)
    {
        if (tokens > silver) return (Math.Min((tokens - silver) / (float)(gold - silver), 1) + 1) * 0.5f;
        return silver > 0 ? tokens / (float)silver * 0.5f : 0;
    }

    /// <summary>
    /// Where on the bar that is. Before the first token that was missed, the scale fills what is free between the tokens:
    /// the gap before that token's price is as wide as there are points missing.
    /// </summary>
    private float PlaceOf(float value)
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
        // However few pictures were drawn meanwhile, every token that was earned is lit when the bar has passed it.
        if (value >= SilverMark) _silverToken.Pass(_tokens >= _silver, isWon: _tokens < _gold);
        if (value >= GoldMark) _goldToken.Pass(_tokens >= _gold, isWon: true);
        int number = value >= _end ? _tokens
            : value <= 0.5f ? (int)MathF.Ceiling(2 * value * _silver)
            : _silver + (int)MathF.Ceiling((value - 0.5f) * 2 * (_gold - _silver));
        _indicatorText.Content = Numbers.Text(number);
        _value = value;
    }

    /// <summary>The number rides on the end of the bar, and over a token that is in its way.</summary>
    protected override void OnLateUpdate()
    {
        _progressBar.Show(PlaceOf(_value));
        _filled.Share = _progressBar.Value;
        float scale = WinPage.Scale, width = _progressBar.Node.Width, place = _progressBar.Value, top = 21 * scale;
        foreach (var token in (ReadOnlySpan<ComboWinProgressbarToken>)[_bronzeToken, _silverToken, _goldToken])
        {
            float away = MathF.Abs(token.Place - place) * width;
            // Its arrow ends in a point; the rest is wider, but higher up.
            top = Math.Max(top, Math.Max(HeightOf(token, away), HeightOf(token, Math.Max(0, away - _indicator.Width / 2)) - Bubble.ArrowHeight));
        }
        (_indicator.Anchor, _indicator.Offset) = (new Vector2(place, 1), new Vector2(0, top + Bubble.ArrowHeight));
    }

    /// <summary>How high a token reaches so far from its middle.</summary>
    private static float HeightOf(ComboWinProgressbarToken token, float away) =>
        away < token.Radius ? MathF.Sqrt(token.Radius * token.Radius - away * away) - 2 * WinPage.Scale : 0;

    /// <summary>Shows what lies on the filled part of the bar.</summary>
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

/// <summary>One of the three tokens on the bar, with the points that it costs; grey until the bar has passed it.</summary>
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

    /// <summary>How wide it is from its middle now.</summary>
    public float Radius => Node.Width / 2 * Node.Scale.X;

    /// <summary>On the bar, from 0 to 1.</summary>
    public float Place
    {
        get;
        set => (field, Node.Anchor) = (value, new Vector2(value, 0.5f));
    }

    /// <summary>Where on the bar the token begins, or the price before it, with a little room.</summary>
    public float Start => Place - (Radius + Gap * WinPage.Scale + PriceWidth) / Math.Max(1, Node.Parent?.Width ?? 1);

    private float PriceWidth => IsPriceBelow ? 0 : Gap * WinPage.Scale + _prices[0].PreferredWidth;

    private static bool IsPriceBelow => ComboWinProgressbarView.PricesHeight > 0;

    /// <param name="prices">Where its price is written as on the empty bar.</param>
    /// <param name="filled">Where it is written once more, as on the filled part, which is dark on honey in both themes.</param>
    public static ComboWinProgressbarToken Put(Node line, TokenType type, Node prices, Node filled)
    {
        float size = WonSize * WinPage.Scale;
        // As large as it can get, so that it stays sharp.
        var node = new Node("Token", line) { Size = new Vector2(size), Scale = new Vector2(Size / WonSize) };
        var shadow = new Node("Shadow", node) { Active = false, Size = new Vector2(0.8f * size) };
        shadow.Add(new Plate { Radius = Plate.Pill, Color = Tones.Honey, Shadows = [new Shadow(0, 8, 12, new SKColor(0x5A, 0x28, 0x1E, 97))] });
        return node.Add(new ComboWinProgressbarToken(
            Pictures.Icon(node, TokenIcons.Of(TokenType.None), size), shadow, [PutPrice(prices, Tone.Ink), PutPrice(filled, Tone.HoneyInk)], type));
    }

    /// <summary>Says on the bar, before the token or below it, how many points it costs.</summary>
    public void SayPrice(int points)
    {
        foreach (var price in _prices) price.Say(points);
    }

    /// <summary>The bar has come here for the first time.</summary>
    public void Pass(bool isEarned, bool isWon)
    {
        if (_isPassed) return;
        _isPassed = true;
        if (isEarned) Light(isWon);
    }

    /// <param name="isWon">Whether this is what the level was won with, and not only on the way there.</param>
    public void Light(bool isWon)
    {
        _token.ShowIcon(TokenIcons.Of(_type));
        _shadow.Active = isWon;
        // It grows over what is below it.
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
        var price = Labels.Line(parent, TypeStyle.H3.At(Math.Max(11, PriceSize * WinPage.Scale)).In(tone), Words.Plain(""));
        price.Node.Pivot = new Vector2(IsPriceBelow ? 0.5f : 1, 0.5f);
        return price;
    }

    private void Animate()
    {
        float scale = Node.Scale.X;
        new Sequence(this).Append(Node.ScaleTo(1.2f * scale, 0.15).Ease(Easing.OutQuad)).Append(Node.ScaleTo(scale, 0.1).Ease(Easing.InQuad));
    }
}
