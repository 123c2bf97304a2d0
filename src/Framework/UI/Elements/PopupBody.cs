namespace Twinsight.Framework.UI.Elements;

/// <summary>The card of a popup, as high as what is on it: a medallion, a title, an explanation, whatever a screen adds, and buttons.</summary>
/// <remarks>
/// <code>
/// var popup = PopupBody.Put(parent, new Medallion("life-full", Tone.RoseSoft, Bonus: "+1"), "lives_title");
/// Buttons.Coin(popup.Buttons, "lives_continue", 90).Subscribe(Buy);
/// Buttons.Text(popup.Buttons, "lives_give_up").Subscribe(GiveUp);
/// </code>
/// </remarks>
public sealed class PopupBody : Component
{
    /// <summary>The room between the card's edge and what is on it.</summary>
    public const float Edge = 28;

    private Node? _content;

    private PopupBody(Node buttons) => Buttons = buttons;

    /// <summary>Null when the popup was made without.</summary>
    public Text? Title { get; private init; }

    /// <inheritdoc cref="Title"/>
    public Text? Text { get; private init; }

    /// <summary>A column between the texts and the buttons, for what else the popup shows.</summary>
    public Node Content
    {
        get
        {
            if (_content != null) return _content;
            _content = Stack(Node, "Content", 14);
            _content.Index = Buttons.Index;
            return _content;
        }
    }

    /// <summary>A column: the main button first, the declining one last.</summary>
    public Node Buttons { get; }

    /// <param name="width">400, or 327 on phones.</param>
    public static PopupBody Put(Node parent, Medallion? medallion = null, Words? title = null, Words? text = null, float? width = null)
    {
        var card = Cards.Popup(parent).Node;
        card.Name = "Popup";
        card.Size = new Vector2(width ?? Measures.Of(400, phone: 327), 0);
        card.Add(new Fitter { Height = Fit.Preferred });
        card.Add(new Column { Padding = new Padding(Edge), Spacing = 24, ExpandWidth = true });
        medallion?.Build(PutOnTop(card, new Vector2(medallion.Size)));
        var texts = title != null || text != null ? Stack(card, "Texts", 8) : card;
        return card.Add(new PopupBody(Stack(card, "Buttons", 14))
        {
            Title = title is { } heading ? Centre(Labels.H2(texts, heading)) : null,
            Text = text is { } body ? Centre(Labels.Body(texts, body)) : null,
        });
    }

    /// <summary>Shows a level where other popups have their medallion.</summary>
    public Print PutPrint(Picture? picture)
    {
        var print = Print.Put(PutOnTop(Node, new Vector2(240, 155)), picture);
        print.Node.Stretch();
        return print;
    }

    /// <summary>Makes room for something that stands half above the card's upper edge.</summary>
    private static Node PutOnTop(Node card, Vector2 size)
    {
        card.Need<Column>().Padding = new Padding(Edge, size.Y / 2 + 16, Edge, Edge);
        var top = new Node("Top", card) { Size = size, Anchor = new Vector2(0.5f, 1) };
        top.Add(new LayoutItem { Ignored = true });
        return top;
    }

    private static Text Centre(Text text)
    {
        (text.Align, text.HasEvenLines) = (new TextAlign(TextAcross.Centre), true);
        return text;
    }

    private static Node Stack(Node parent, string name, float gap)
    {
        var node = new Node(name, parent);
        node.Add(new Column { Spacing = gap, ExpandWidth = true, Align = new Vector2(0.5f, 1) });
        return node;
    }
}
