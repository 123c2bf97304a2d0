namespace Twinsight.Framework.UI.Elements;

/// <summary>The card of a popup with a medallion, title, text, any further content, and buttons. Its height depends on its content.</summary>
/// <remarks>
/// <code>
/// var popup = PopupFrame.Put(window, new Medallion("life-full", Tone.RoseSoft, Bonus: "+1"), "lives_title");
/// Buttons.Coin(popup.Buttons, "lives_continue", 90).Subscribe(Buy);
/// Buttons.Text(popup.Buttons, "lives_start_again").Subscribe(GiveUp);
/// </code>
/// </remarks>
public sealed class PopupBody : Component
{
    /// <summary>The padding between the edge of the card and its content.</summary>
    public const float Edge = 28;

    private const float BelowTop = 16;

    // The delay until the card has finished its opening animation.
    private const double HeadlineAfter = 0.15;

    private Node? _content, _top, _behind, _screen, _lightNode;
    private Medallion? _medallion;

    private PopupBody(Plate card, Node buttons) => (Card, Buttons) = (card, buttons);

    /// <summary>The background of the card.</summary>
    public Plate Card { get; }

    /// <summary>The label; null if the popup was created without it.</summary>
    public Text? Title { get; private init; }

    /// <inheritdoc cref="Title"/>
    public Text? Text { get; private init; }

    /// <summary>A column between the text and the buttons, for further content. It is created at the first access.</summary>
    public Node Content
    {
        get
        {
            if (_content != null) return _content;
            _content = AddColumn(Node, "Content", 14);
            _content.Index = Buttons.Index;
            return _content;
        }
    }

    /// <summary>A column for the buttons. Put the main button first and the one for declining last.</summary>
    public Node Buttons { get; }

    /// <summary>The round picture at the upper edge of the card. It can be replaced at any time; null removes it.</summary>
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

    /// <summary>How far the element at the upper edge extends above the card.</summary>
    public float Above { get; private set; }

    /// <summary>The whole window behind the card, for example for confetti.</summary>
    public Node Screen
    {
        get => _screen ?? Node.Parent ?? Node;
        internal set => _screen = value;
    }

    /// <summary>The centre of the light around the popup: the prize if it has rays behind it, otherwise the card.</summary>
    public Node LightNode
    {
        get => _lightNode ?? _behind ?? Node;
        set => _lightNode = value;
    }

    /// <summary>A node behind the card, centred on the element at its upper edge; for rays.</summary>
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

    /// <param name="width">The width of the card; by default 400, or 327 on phones.</param>
    public static PopupBody Put(Node parent, Medallion? medallion = null, Words? title = null, Words? text = null, float? width = null)
    {
        var card = new Node("Popup", parent) { Size = new Vector2(width ?? Measures.Of(400, phone: 327), 0) };
        var plate = Cards.Popup(card);
        plate.Node.Stretch().Add(new LayoutItem { Ignored = true });
        card.Add(new Fitter { Height = Fit.Preferred });
        card.Add(new Column { Padding = new Padding(Edge), Spacing = 24, ExpandWidth = true });
        var texts = title != null || text != null ? AddColumn(card, "Texts", 8) : card;
        var popup = new PopupBody(plate, AddColumn(card, "Buttons", 14))
        {
            Title = title is { } heading ? Labels.H2(texts, heading).Centred() : null,
            Text = text is { } body ? Labels.Body(texts, body).Centred() : null,
        };
        card.Add(popup).Medallion = medallion;
        return popup;
    }

    /// <summary>Sets the colours of the popup.</summary>
    public PopupBody In(ThemeColor card, ThemeColor title, ThemeColor text)
    {
        Card.In(card);
        Title?.In(title);
        Text?.In(text);
        return this;
    }

    /// <summary>Shows the title in large decorated letters. Use this only for rare events that are celebrated.</summary>
    public PopupBody WithHeadline(ButtonColors colors)
    {
        if (Title == null) return this;
        var style = TypeStyle.LargeTitle;
        (Title.FontSize, Title.LineHeight) = (style.Size, style.Line / style.Size);
        Title.Node.GetOrAdd<LocalizedLabel>().ProjectFontStyle = style.Font;
        Title.AsHeadline(colors, HeadlineAfter);
        return this;
    }

    /// <summary>Sets how the screen behind the popup is darkened; use <see cref="BackdropColors.Celebration"/> for popups that give a prize.</summary>
    public PopupBody WithBackdrop(BackdropColors colors)
    {
        Screen.Parent?.Get<PopupFrame>()?.BackdropColors = colors;
        return this;
    }

    /// <summary>Shows the picture of a level at the upper edge, instead of a medallion.</summary>
    public Print PutPrint(Picture? picture = null)
    {
        var print = Print.Put(PutOnTop(new Vector2(240, 155)), picture);
        print.Node.Stretch();
        return print;
    }

    /// <summary>Returns a new node at the upper edge of the card, replacing the previous element there.</summary>
    /// <param name="above">How much of the height is above the edge; null for half of it.</param>
    public Node PutOnTop(Vector2 size, float? above = null)
    {
        _top?.DestroyNow();
        Above = above ?? size.Y / 2;
        Node.GetOrAdd<Column>().Padding = new Padding(Edge, size.Y > 0 ? size.Y - Above + BelowTop : Edge, Edge, Edge);
        _top = new Node("Top", Node) { Size = size, Anchor = new Vector2(0.5f, 1), Offset = new Vector2(0, Above - size.Y / 2) };
        _top.Add(new LayoutItem { Ignored = true });
        if (_behind != null) _behind.Offset = _top.Offset;
        return _top;
    }

    private static Node AddColumn(Node parent, string name, float gap)
    {
        var node = new Node(name, parent);
        node.Add(new Column { Spacing = gap, ExpandWidth = true, Align = new Vector2(0.5f, 1) });
        return node;
    }
}
