namespace Twinsight.Game;

/// <summary>Shows in the window after a win what the combos of the level were worth.</summary>
public sealed class ComboWinProgressbarController(EventsCounter eventsCounter)
{
    public void ShowProgress(ComboWinProgressbarView view, Level? level)
    {
        if (level == null || !view.Node.Active) return;
        var (duration, delay) = WidgetsAnimationSequenceResolver.GetAnimationConfig(WidgetsAnimationSequenceResolver.WidgetType.ComboProgress);
        view.ShowProgress(eventsCounter.Get(Counters.LevelComboPoints, level), ComboHelper.TokenPoints(TokenType.Silver),
            ComboHelper.TokenPoints(TokenType.Gold), delay, duration);
    }
}

/// <summary>
/// A bar that runs up to the points of a level and lights the tokens that it passes:
/// bronze at its beginning, silver in the middle, gold at the end.
/// </summary>
public sealed class ComboWinProgressbarView : Component
{
    /// <summary>With the room for the moving number.</summary>
    public static float WholeHeight => LowBanner.Height + Above;

    private const float Offset = 0.1f, Speed = 1.2f, BackSpeed = 0.12f, BubbleSize = 32, SilverMark = 0.4f, GoldMark = 0.9f;

    private readonly ProgressBar _progressBar;
    private readonly Node _indicator;
    private readonly Text _indicatorText;
    private readonly ComboWinProgressbarToken _bronzeToken, _silverToken, _goldToken;
    private readonly Image _prize;
    private int _tokens, _silver, _gold;
    private Tween? _moves;

    private ComboWinProgressbarView(ProgressBar bar, Node indicator, Text text, ComboWinProgressbarToken[] tokens, Image prize)
    {
        (_progressBar, _indicator, _indicatorText, _prize) = (bar, indicator, text, prize);
        (_bronzeToken, _silverToken, _goldToken) = (tokens[0], tokens[1], tokens[2]);
    }

    private static float Above => Measures.Of(37, phone: 28);

    /// <summary>Whether the player is still being shown the result.</summary>
    public bool IsMoving => _moves is { IsActive: true };

    /// <param name="print">On whose corner the token is pinned that the level was worth.</param>
    public static ComboWinProgressbarView Put(Node column, Print print)
    {
        var node = new Node("Combo", column);
        node.Add(new LayoutItem { MinHeight = WholeHeight });
        node.Add(new Group());
        var card = Cards.Card(node).Fill(Measures.Of(10, phone: 0), Above, Measures.Of(10, phone: 0)).Node;
        float edge = Measures.Of(40, phone: 32);
        var line = new Node("Line", card).Stretch(edge, 0, edge);
        var bar = ProgressBar.Put(line, 0, ButtonColors.Honey, 16);
        (bar.Node.AnchorMin, bar.Node.AnchorMax, bar.Node.Extra) = (new Vector2(0, 0.5f), new Vector2(1, 0.5f), new Vector2(0, 16));
        ComboWinProgressbarToken[] tokens =
            [ComboWinProgressbarToken.Put(line, TokenType.Bronze, 0), ComboWinProgressbarToken.Put(line, TokenType.Silver, 0.5f),
                ComboWinProgressbarToken.Put(line, TokenType.Gold, 1)];
        var bubble = Cards.Put(line, Tone.Bubble).Node;
        (bubble.Anchor, bubble.Offset) = (new Vector2(0, 1), new Vector2(0, 8));
        bubble.Add(new LayoutItem { MinWidth = 46, MinHeight = BubbleSize, PreferredHeight = BubbleSize });
        bubble.Add(new Row { Padding = new Padding(12, 0), Align = new Vector2(0.5f) });
        bubble.FitContent();
        float size = Measures.Of(92, phone: 76);
        var prize = Pictures.Icon(print.Node, "token-bronze", size);
        // On a phone the title ends right above the picture.
        (prize.Node.Anchor, prize.Node.Offset) = (Vector2.One, new Vector2(Measures.Of(30, phone: 8) - size / 2, Measures.Of(30, phone: 10) - size / 2));
        prize.Node.Active = false;
        return node.Add(new ComboWinProgressbarView(bar, bubble, Labels.Line(bubble, TypeStyle.H3.In(Tone.White), 0), tokens, prize));
    }

    /// <param name="silver">The points that silver costs.</param>
    /// <param name="gold">The points that gold costs.</param>
    public void ShowProgress(int tokens, int silver, int gold, float delay, float duration)
    {
        (_tokens, _silver, _gold) = (tokens, silver, gold);
        _silverToken.SayPrice(silver);
        _goldToken.SayPrice(gold);
        float end = CalculateCommonPercent(tokens, _silver, _gold);
        UpdateProgress(0, end);
        WidgetsAnimationSequenceResolver.SetComboAnimationDuration((Speed + BackSpeed) * end + delay + duration);
        var group = Node.Need<Group>();
        group.Alpha = 0;
        _moves = group.AlphaTo(1, duration).After(delay).OnEnd(() => StartAnimation(end));
    }

    /// <summary>Stamps the token on the corner of the picture, also where there is no bar.</summary>
    public void PinToken(TokenType token)
    {
        _prize.ShowIcon(TokenFlyObject.IconOf(token));
        _prize.Node.Active = true;
        _prize.Node.Scale = new Vector2(2);
        _prize.Color = SKColors.White.WithAlpha(0);
        _prize.AlphaTo(1, 0.12);
        _prize.Node.ScaleTo(1, 0.35).Ease(Easing.OutBack);
    }

    /// <summary>Where the bar ends: silver stands in its middle, gold at its end.</summary>
    internal static float CalculateCommonPercent(int tokens, int silver, int gold)
    {
        if (tokens > silver) return (Math.Min((tokens - silver) / (float)(gold - silver), 1) + 1) * 0.5f;
        return silver > 0 ? tokens / (float)silver * 0.5f : 0;
    }

    private void StartAnimation(float end)
    {
        _bronzeToken.Animate();
        _moves = new Sequence(this)
            .Append(Tween.Value(0, end + Offset, Speed * end, value => UpdateProgress(value, end), this).Ease(Easing.InSine))
            .Append(Tween.Value(end + Offset, end, BackSpeed * end, value => UpdateProgress(value, end), this).Ease(Easing.OutSine))
            .OnEnd(() =>
            {
                UpdateProgress(end, end);
                PinToken();
            });
    }

    private void UpdateProgress(float value, float end)
    {
        // However few pictures were drawn meanwhile, every token that was earned is lit when the bar has passed it.
        if (value >= SilverMark) _silverToken.Pass(_tokens >= _silver);
        if (value >= GoldMark) _goldToken.Pass(_tokens >= _gold);
        _silverToken.SetPriceTone(value >= SilverMark);
        _goldToken.SetPriceTone(value >= GoldMark);
        int number = value >= end ? _tokens
            : value <= 0.5f ? (int)MathF.Ceiling(2 * value * _silver)
            : _silver + (int)MathF.Ceiling((value - 0.5f) * 2 * (_gold - _silver));
        _indicatorText.Content = Numbers.Text(number);
        _indicator.Anchor = new Vector2(value, 1);
        _progressBar.Show(value);
    }

    private void PinToken()
    {
        if (_tokens > 0) PinToken(_tokens >= _gold ? TokenType.Gold : _tokens >= _silver ? TokenType.Silver : TokenType.Bronze);
    }
}

/// <summary>One of the three tokens on the bar, with the points that it costs; grey until the bar has passed it.</summary>
public sealed class ComboWinProgressbarToken : Component
{
    private const float PriceSize = 11, Gap = 5;

    private readonly Image _token;
    private readonly TokenType _type;
    private Text? _price;
    private bool _isPassed;

    private ComboWinProgressbarToken(Image token, TokenType type) => (_token, _type) = (token, type);

    public static ComboWinProgressbarToken Put(Node line, TokenType type, float place)
    {
        var token = Pictures.Icon(line, TokenFlyObject.IconOf(TokenType.None), Measures.Of(54, phone: 44));
        token.Node.Anchor = new Vector2(place, 0.5f);
        return token.Node.Add(new ComboWinProgressbarToken(token, type));
    }

    /// <summary>Says on the bar, before the token, how many points it costs.</summary>
    public void SayPrice(int points)
    {
        _price ??= PutPrice();
        _price.Say(points);
    }

    /// <summary>On the filled part of the bar it is dark in both themes.</summary>
    public void SetPriceTone(bool isOnBar) => _price?.In(isOnBar ? Tone.HoneyInk : Tone.Ink);

    /// <summary>The bar has come here for the first time.</summary>
    public void Pass(bool isEarned)
    {
        if (_isPassed) return;
        _isPassed = true;
        if (isEarned) Animate();
    }

    /// <summary>Lights it.</summary>
    public void Animate()
    {
        _token.ShowIcon(TokenFlyObject.IconOf(_type));
        new Sequence(this).Append(Node.ScaleTo(1.2f, 0.2).Ease(Easing.OutQuad)).Append(Node.ScaleTo(1, 0.1).Ease(Easing.InQuad));
    }

    private Text PutPrice()
    {
        var price = Labels.Line(Node, TypeStyle.Caption.At(PriceSize), 0);
        (price.Node.Anchor, price.Node.Pivot, price.Node.Offset) = (new Vector2(0, 0.5f), new Vector2(1, 0.5f), new Vector2(-Gap, 0));
        return price;
    }
}
