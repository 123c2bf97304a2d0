namespace Twinsight.Game;

/// <summary>Shows the number of differences found and the total number.</summary>
public sealed class ComboDifferencesCounter : Component
{
    private const double SwellSeconds = 0.2;

    private readonly Text _found, _total;
    private Tween? _swell;

    private ComboDifferencesCounter(Image icon, Text found, Text total) => (Icon, _found, _total) = (icon, found, total);

    /// <summary>The icon to which the stars of finds fly.</summary>
    public Image Icon { get; }

    public static ComboDifferencesCounter Put(Node parent)
    {
        var node = new Node("Found", parent).AsRow(gap: Measures.Of(10, phone: 6));
        var icon = Pictures.Icon(node, "search", Measures.Of(30, phone: 20));
        var numbers = new Node("Numbers", node).AsRow(gap: 0);
        var found = Labels.Line(numbers, ComboLivesCounter.Style, 0);
        var total = Labels.Line(numbers, TypeStyle.H3.WithSize(Measures.Of(19, phone: 15)).In(Measures.Of(Tone.Ink3, phone: Tone.Ink2)), Words.Plain(""));
        return node.Add(new ComboDifferencesCounter(icon, found, total));
    }

    public void Set(int count, int total, bool withAnimation)
    {
        _found.Content = Numbers.Text(count);
        _total.Content = "/" + Numbers.Text(total);
        if (withAnimation) Pulse();
    }

    protected override void OnCreate()
    {
        if (LocalizationController.Instance is not { } localization) return;
        localization.OnLanguageChange += UpdateOrder;
        UpdateOrder();
    }

    protected override void OnDestroy()
    {
        if (LocalizationController.Instance is { } localization) localization.OnLanguageChange -= UpdateOrder;
    }

    /// <summary>Keeps the found number to the left of the total when the screen is mirrored for right-to-left languages.</summary>
    private void UpdateOrder()
    {
        if (LocalizationController.Instance?.IsArabic() == true) _total.Node.ToBack();
        else _total.Node.ToFront();
    }

    /// <summary>Plays a short animation for a find.</summary>
    public void Pulse()
    {
        _swell?.Stop();
        Icon.In(Tone.Honey);
        _swell = new Sequence(this)
            .Append(Icon.Node.ScaleTo(1.3f, SwellSeconds)).Append(Icon.Node.ScaleTo(1, SwellSeconds))
            .OnEnd(() => Icon.In(Tone.Ink));
    }
}

/// <summary>Shows the number of lives left.</summary>
public sealed class ComboLivesCounter : Component
{
    private const double ShakeSeconds = 0.7;

    private readonly Node _heart;
    private readonly Text _text;
    private Tween? _shake;
    private int _count;

    private ComboLivesCounter(Node heart, Text text) => (_heart, _text) = (heart, text);

    internal static TypeStyle Style => Measures.Of(TypeStyle.H2, phone: TypeStyle.H3);

    public static ComboLivesCounter Put(Node parent)
    {
        var node = new Node("Lives", parent).AsRow(gap: Measures.Of(10, phone: 6));
        var heart = Pictures.Icon(node, "life-full", Measures.Of(32, phone: 22)).Node;
        return node.Add(new ComboLivesCounter(heart, Labels.Line(node, Style, 0)));
    }

    /// <summary>Sets the number of lives. A lost life is shown by a breaking heart, an additional one appears at once.</summary>
    public void Set(int count, bool withAnimation)
    {
        bool isLoss = count < _count;
        _count = count;
        _shake?.Complete();
        _text.Content = Numbers.Text(count);
        var heart = _heart.GetOrAdd<Image>();
        heart.ShowIcon(count > 0 ? "life-full" : "life-lost");
        if (!isLoss || !withAnimation) return;
        _text.In(Tone.Rose);
        // The next heart, or an empty one after the last life, appears when the lost heart has fallen apart.
        BrokenHeart.Put(_heart);
        heart.Color = SKColors.White.WithAlpha(0);
        _shake = heart.AlphaTo(1, ShakeSeconds / 2).After(ShakeSeconds / 2).OnEnd(() => _text.In(Tone.Ink));
    }
}
