namespace Twinsight.Framework.UI.Elements;

/// <summary>The card of a popup, as high as what is on it: a medallion, a title, an explanation, whatever a screen adds, and buttons.</summary>
/// <remarks>
/// <code>
/// var popup = PopupFrame.Put(window, new Medallion("life-full", Tone.RoseSoft, Bonus: "+1"), "lives_title");
/// Buttons.Coin(popup.Buttons, "lives_continue", 90).Subscribe(Buy);
/// Buttons.Text(popup.Buttons, "lives_start_again").Subscribe(GiveUp);
/// </code>
/// </remarks>
public sealed class PopupBody : Component
{
    /// <summary>The room between the card's edge and what is on it.</summary>
    public const float Edge = 28;

    private const float BelowTop = 16;

    // When the card stands there.
    private const double HeadlineAfter = 0.15;

    private Node? _content, _top, _behind, _screen, _lamp;
    private Medallion? _medallion;

    private PopupBody(Plate card, Node buttons) => (Card, Buttons) = (card, buttons);

    /// <summary>What all of it lies on.</summary>
    public Plate Card { get; }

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

    /// <summary>What stands half above the upper edge; another one may take its place at any time.</summary>
    public Medallion? Medallion
    {
        get => _medallion;
        set
        {
            if (_medallion == value) return;
            _medallion = value;
            if (value == null) PutOnTop(Vector2.Zero, 0);
            else value.Build(PutOnTop(new Vector2(value.Size), value.Above));
        }
    }

    /// <summary>How far something stands above the card's upper edge.</summary>
    public float Above { get; private set; }

    /// <summary>The whole window behind the card, over the darkened screen: for confetti.</summary>
    public Node Screen
    {
        get => _screen ?? Node.Parent ?? Node;
        internal set => _screen = value;
    }

    /// <summary>What the light in the dusk around the popup comes from: the prize with rays behind it, or else the card.</summary>
    public Node Lamp
    {
        get => _lamp ?? _behind ?? Node;
        set => _lamp = value;
    }

    /// <summary>A point behind the card and behind the middle of what stands on its upper edge: for rays.</summary>
    public Node Behind
    {
        get
        {
            if (_behind != null) return _behind;
            _behind = new Node("Around", Node) { Anchor = new Vector2(0.5f, 1), Index = 0 };
            _behind.Add(new LayoutItem { Ignored = true });
            _behind.Offset = _top?.Offset ?? Vector2.Zero;
            return _behind;
        }
    }

    /// <param name="width">400, or 327 on phones.</param>
    public static PopupBody Put(Node parent, Medallion? medallion = null, Words? title = null, Words? text = null, float? width = null)
    {
        var card = new Node("Popup", parent) { Size = new Vector2(width ?? Measures.Of(400, phone: 327), 0) };
        var plate = Cards.Popup(card);
        plate.Node.Stretch().Add(new LayoutItem { Ignored = true });
        card.Add(new Fitter { Height = Fit.Preferred });
        card.Add(new Column { Padding = new Padding(Edge), Spacing = 24, ExpandWidth = true });
        var texts = title != null || text != null ? Stack(card, "Texts", 8) : card;
        var popup = new PopupBody(plate, Stack(card, "Buttons", 14))
        {
            Title = title is { } heading ? Labels.H2(texts, heading).Centred() : null,
            Text = text is { } body ? Labels.Body(texts, body).Centred() : null,
        };
        card.Add(popup).Medallion = medallion;
        return popup;
    }

    /// <summary>Gives a popup a feature's own colours.</summary>
    public PopupBody In(ThemeColor card, ThemeColor title, ThemeColor text)
    {
        Card.In(card);
        Title?.In(title);
        Text?.In(text);
        return this;
    }

    /// <summary>Says something that is celebrated, and so happens only now and then, in a large title with the game's own lettering.</summary>
    public PopupBody WithHeadline(ButtonColors colors)
    {
        if (Title == null) return this;
        var style = TypeStyle.LargeTitle;
        (Title.FontSize, Title.LineHeight) = (style.Size, style.Line / style.Size);
        Title.Node.Need<LabelWords>().ProjectFontStyle = style.Font;
        Title.AsHeadline(colors, HeadlineAfter);
        return this;
    }

    /// <summary>Lets another dusk fall over the screen behind it: <see cref="Dusk.Night"/> if it hands over a prize.</summary>
    public PopupBody Before(Dusk dusk)
    {
        Screen.Parent?.Get<PopupFrame>()?.Dusk = dusk;
        return this;
    }

    /// <summary>Shows a level where other popups have their medallion.</summary>
    public Print PutPrint(Picture? picture = null)
    {
        var print = Print.Put(PutOnTop(new Vector2(240, 155)), picture);
        print.Node.Stretch();
        return print;
    }

    /// <summary>Makes room for something that stands on the card's upper edge, in place of what stood there.</summary>
    /// <param name="above">How much of its height is above the edge; half of it unless said.</param>
    public Node PutOnTop(Vector2 size, float? above = null)
    {
        _top?.DestroyNow();
        Above = above ?? size.Y / 2;
        Node.Need<Column>().Padding = new Padding(Edge, size.Y > 0 ? size.Y - Above + BelowTop : Edge, Edge, Edge);
        _top = new Node("Top", Node) { Size = size, Anchor = new Vector2(0.5f, 1), Offset = new Vector2(0, Above - size.Y / 2) };
        _top.Add(new LayoutItem { Ignored = true });
        if (_behind != null) _behind.Offset = _top.Offset;
        return _top;
    }

    private static Node Stack(Node parent, string name, float gap)
    {
        var node = new Node(name, parent);
        node.Add(new Column { Spacing = gap, ExpandWidth = true, Align = new Vector2(0.5f, 1) });
        return node;
    }
}
