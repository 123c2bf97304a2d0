namespace Twinsight.Game;

/// <summary>The points of a combo game: the token that they are worth, how far the next one is, and what a find counts now.</summary>
public sealed class ComboBar : Component
{
    private readonly Text _points, _factor;

    private ComboBar(Image token, Text points, ProgressBar bar, Text factor) => (Token, _points, Bar, _factor) = (token, points, bar, factor);

    /// <summary>Shows "token-none" to "token-gold"; points that are won fly here.</summary>
    public Image Token { get; }

    public ProgressBar Bar { get; }

    public int Points
    {
        set => _points.Content = Numbers.Text(value);
    }

    /// <summary>What every find is multiplied with.</summary>
    public int Factor
    {
        set => _factor.Content = $"×{value}";
    }

    /// <summary>A row without a surface of its own, to be put on a card.</summary>
    /// <param name="barWidth">330, or 110 on phones.</param>
    public static ComboBar Put(Node parent, float? barWidth = null)
    {
        var node = new Node("Combo", parent).AsRow(Measures.Of(10, phone: 6));
        var token = Pictures.Icon(node, "token-none", Measures.Of(50, phone: 34));
        var points = Labels.Line(node, Measures.Of(TypeStyle.H2, phone: TypeStyle.H3), 0);
        var bar = ProgressBar.Put(node, 0, ButtonColors.Honey, Measures.Of(20, phone: 12));
        bar.Node.Add(new LayoutItem { PreferredWidth = barWidth ?? Measures.Of(330, phone: 110), Priority = 2 });
        float size = Measures.Of(48, phone: 32);
        var disc = Disc.Raised(node, size, ButtonColors.Coral, 3, glows: false);
        var factor = Labels.Line(disc.Node, TypeStyle.H3.At(size * 0.42f).In(Tone.White), Words.Plain("×1"));
        return node.Add(new ComboBar(token, points, bar, factor));
    }
}
