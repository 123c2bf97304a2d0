namespace Twinsight.Game;

/// <summary>How many differences are found, and how many there are.</summary>
public sealed class ComboDifferencesCounter : Component
{
    private const double Swell = 0.2, Step = 0.4 / 3;

    private readonly Text _found, _total;
    private Tween? _change;
    private int _count;

    private ComboDifferencesCounter(Image icon, Text found, Text total) => (Icon, _found, _total) = (icon, found, total);

    /// <summary>Where finds fly to.</summary>
    public Image Icon { get; }

    public static ComboDifferencesCounter Put(Node parent)
    {
        var node = new Node("Found", parent).AsRow(gap: Measures.Of(10, phone: 6));
        var icon = Pictures.Icon(node, "search", Measures.Of(30, phone: 20));
        var numbers = new Node("Numbers", node).AsRow(gap: 0);
        var found = Labels.Line(numbers, ComboLivesCounter.Style, 0);
        var total = Labels.Line(numbers, TypeStyle.H3.At(Measures.Of(19, phone: 15)).In(Tone.Ink3), Words.Plain(""));
        // Numbers are read from the left in every language, also where the screen is turned around.
        if (LocalizationController.Instance?.IsArabic() == true) total.Node.ToBack();
        return node.Add(new ComboDifferencesCounter(icon, found, total));
    }

    public void Set(int count, int total, bool withAnimation)
    {
        _count = count;
        _total.Content = "/" + Numbers.Text(total);
        _change?.Stop();
        if (!withAnimation)
        {
            Write();
            return;
        }
        _change = new Sequence(this)
            .Append(_found.AlphaTo(0, Step)).Join(Icon.Node.ScaleTo(1.2f, Swell)).Join(Icon.ColorTo(Tones.Honey, Swell))
            .Call(Step, Write)
            .Insert(Step, _found.AlphaTo(1, Step))
            .Insert(Swell, Icon.Node.ScaleTo(1, Swell)).Join(Icon.ColorTo(Tones.Ink, Swell));
    }

    /// <summary>Celebrates one of the finds.</summary>
    public void Beat()
    {
        _change?.Complete();
        Icon.Node.Scale = new Vector2(1.3f);
        _change = Icon.Node.ScaleTo(1, Swell);
    }

    private void Write() => _found.Content = Numbers.Text(_count);
}

/// <summary>How many lives are left.</summary>
public sealed class ComboLivesCounter : Component
{
    private const double ShakeSeconds = 0.7;

    private readonly Node _heart;
    private readonly Text _text;
    private Tween? _change;
    private int _count;

    private ComboLivesCounter(Node heart, Text text) => (_heart, _text) = (heart, text);

    internal static TypeStyle Style => Measures.Of(TypeStyle.H2, phone: TypeStyle.H3);

    public static ComboLivesCounter Put(Node parent)
    {
        var node = new Node("Lives", parent).AsRow(gap: Measures.Of(10, phone: 6));
        return node.Add(new ComboLivesCounter(Pictures.Icon(node, "life-full", Measures.Of(32, phone: 22)).Node, Labels.Line(node, Style, 0)));
    }

    /// <summary>A life that is lost shakes the heart; one that is given does not.</summary>
    public void Set(int count, bool withAnimation)
    {
        bool isLoss = count < _count;
        _count = count;
        _change?.Complete();
        if (!withAnimation || !isLoss)
        {
            Write();
            return;
        }
        _text.In(Tone.Rose);
        _change = new Sequence(this)
            .Append(_heart.PunchOffset(new Vector2(5, 0), ShakeSeconds)).Join(_text.AlphaTo(0, ShakeSeconds / 2))
            .Call(ShakeSeconds / 2, Write)
            .Insert(ShakeSeconds / 2, _text.AlphaTo(1, ShakeSeconds / 2))
            .OnEnd(() => _text.In(Tone.Ink)) as Sequence;
    }

    private void Write() => _text.Content = Numbers.Text(_count);
}
