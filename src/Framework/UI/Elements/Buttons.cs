namespace Twinsight.Framework.UI.Elements;

/// <summary>Creates the game's buttons: <c>Buttons.Primary(popup.Buttons, "common_ok").Subscribe(Close);</c></summary>
/// <remarks>
/// A button is as wide as its text, unless it has a fixed width or is stretched by a column. Text that is too long is
/// shrunk or wrapped. Coloured buttons are for the main action: Enter presses the first one on a screen or popup.
/// </remarks>
public static class Buttons
{
    private const float Depth = 4, MinLargeSize = 19;

    // How many seconds a coin button ignores clicks after it appears, so that fast clicking doesn't buy anything by accident.
    private const double CoinButtonDelay = 0.8;

    /// <summary>Creates a coral button for the main action. Use only one per screen.</summary>
    public static SimpleButton Primary(Node parent, Words words, string? icon = null, ButtonSize? size = null) =>
        Main(Put(parent, size?.Height <= ButtonSize.Small.Height ? ButtonColors.DeepCoral : ButtonColors.Coral, words, icon, size));

    /// <summary>Creates a white button for all other actions.</summary>
    public static SimpleButton Secondary(Node parent, Words words, string? icon = null, ButtonSize? size = null) =>
        Put(parent, ButtonColors.Surface, words, icon, size);

    /// <summary>Creates a yellow button with a price in coins.</summary>
    public static SimpleButton Coin(Node parent, Words words, int price, ButtonSize? size = null)
    {
        size ??= ButtonSize.Normal;
        var button = Main(Put(parent, ButtonColors.Honey, words, null, size));
        button.Button.ActivationDelay = CoinButtonDelay;
        button.Button.IsCostly = true;
        var body = BodyOf(button);
        float scale = size.Text / ButtonSize.Normal.Text;
        if (body.Node.Get<Row>() is { } row)
            (row.Spacing, row.Padding) = (16 * scale, new Padding(size.Padding, size.Above, size.Padding - 12 * scale, size.Above));
        var chip = new Node("Price", body.Node);
        body.AddLightArea(chip.Add(new Plate { Radius = Plate.Pill }));
        chip.Add(new LayoutItem { MinHeight = 36 * scale, PreferredHeight = 36 * scale, KeepsPreferredSize = true });
        chip.Add(new Row { Padding = new Padding(6, 0, 12, 0), Spacing = 4, Align = new Vector2(0.5f) });
        body.Icon(chip, "coin", 28 * scale);
        body.Color(Labels.Line(chip, TypeStyle.H3.WithSize(size.Text), price));
        return button;
    }

    /// <summary>Creates a violet button that starts an errand or a rewarded video.</summary>
    public static SimpleButton Reward(Node parent, Words words, ButtonSize? size = null) =>
        Main(Put(parent, ButtonColors.Violet, words, "paw", size));

    /// <summary>Creates a button with text only, for leaving a popup. The back key presses it too.</summary>
    public static SimpleButton Text(Node parent, Words words)
    {
        var button = Put(parent, null, words, null, new ButtonSize(40, 17, 16));
        button.Button.IsCancel = true;
        return button;
    }

    /// <summary>Changes the text of a button, even if the button is not visible.</summary>
    public static void SetText(this SimpleButton button, Words words) =>
        (button.Node.GetBelow<Text>(inactive: true) ?? throw new InvalidOperationException($"'{button.Node.Path}' has no text that could be changed.")).SetText(words);

    /// <summary>Sets the price of a coin button; null hides the button.</summary>
    public static void SetPrice(this SimpleButton button, int? price)
    {
        button.Node.Active = price != null;
        if (price is { } coins) button.Node.Find("Body/Price")?.GetBelow<Text>(inactive: true)?.SetText(coins);
    }

    /// <summary>Gives a button the colours of a feature instead of the default ones.</summary>
    public static SimpleButton In(this SimpleButton button, ThemeColor face, ThemeColor? lip = null, ThemeColor? ink = null)
    {
        var body = BodyOf(button);
        body.Colors = body.Colors?.In(face, lip, ink);
        return button;
    }

    /// <inheritdoc cref="In(SimpleButton, ThemeColor, ThemeColor?, ThemeColor?)"/>
    public static SimpleButton In(this SimpleButton button, ButtonColors colors)
    {
        BodyOf(button).Colors = colors;
        return button;
    }

    /// <summary>Sets the text colours of a button without a background.</summary>
    public static SimpleButton WithTextColors(this SimpleButton button, ThemeColor usual, ThemeColor hovered)
    {
        BodyOf(button).PlainInk = (usual, hovered);
        return button;
    }

    /// <summary>Adds a second, smaller line of text to a large button.</summary>
    public static Text AddSecondLine(SimpleButton button, Words words)
    {
        var body = BodyOf(button);
        var first = body.Node.GetBelow<Text>(inactive: true)
            ?? throw new ArgumentException($"'{button.Node.Path}' has no text to which a second line could be added.", nameof(button));
        if (body.Node.Get<Row>() is { } row) row.Padding = row.Padding with { Top = 4, Bottom = 4 };
        var lines = new Node("Lines", body.Node) { Index = first.Node.Index };
        lines.Add(new Column { Align = new Vector2(0.5f) });
        first.Node.MoveTo(lines, keepOnScreen: false);
        var second = Labels.Line(lines, TypeStyle.Small.WithSize(MathF.Round(first.FontSize * 0.6f)), words);
        body.Color(second);
        SetSecondLine(button, second, words);
        return second;
    }

    /// <summary>Changes the text of the second line; null hides the line.</summary>
    public static void SetSecondLine(SimpleButton button, Text line, Words? words)
    {
        line.Node.Active = words != null;
        if (words is { } known) line.SetText(known);
        var body = BodyOf(button);
        // Small white text needs a darker background to be readable.
        if (line.FontSize < MinLargeSize && (body.Colors == ButtonColors.Coral || body.Colors == ButtonColors.DeepCoral))
            body.Colors = words == null ? ButtonColors.Coral : ButtonColors.DeepCoral;
    }

    /// <summary>Creates a round white button with an icon, for settings, back, help and the like.</summary>
    /// <param name="hover">The background colour under the mouse.</param>
    public static SimpleButton Round(Node parent, string icon, ThemeColor? ink = null, ThemeColor? hover = null)
    {
        float size = Measures.Of(48, phone: 40);
        var colors = ButtonColors.Card with { Ink = ink ?? Tone.Ink, Hover = hover ?? ButtonColors.Card.Hover };
        var (button, body) = CreateEmpty(parent, icon, colors, new Vector2(size), 3);
        body.Icon(body.Node, icon, size / 2);
        return button;
    }

    public static SimpleButton Put(Node parent, ButtonColors? colors, Words words, string? icon = null, ButtonSize? size = null)
    {
        size ??= ButtonSize.Normal;
        var (button, body) = CreateEmpty(parent, "Button", colors, new Vector2(0, size.Height), Depth);
        button.Node.FitContent(height: false);
        var row = body.Node.Add(
            new Row { Padding = new Padding(size.Padding, size.Above), Slack = size.Padding / 2, Spacing = size.Gap, Align = new Vector2(0.5f) });
        button.Node.Add(new ContentSize(row));
        var picture = icon == null ? null : body.Icon(body.Node, icon, size.Icon);
        body.Color(Labels.Lines(body.Node, (colors == null ? TypeStyle.Small : TypeStyle.H3).WithSize(size.Text), words));
        // An arrow to the next page comes after the text.
        if (icon == "chevron-right") picture?.Node.ToFront();
        return button;
    }

    private static SimpleButton Main(SimpleButton button)
    {
        button.Button.IsMain = true;
        return button;
    }

    private static ButtonBody BodyOf(SimpleButton button) =>
        button.Node.GetBelow<ButtonBody>(inactive: true) ?? throw new ArgumentException($"'{button.Node.Path}' was not created by {nameof(Buttons)}.", nameof(button));

    /// <summary>Creates a button without content.</summary>
    public static (SimpleButton Button, ButtonBody Body) CreateEmpty(Node parent, string name, ButtonColors? colors, Vector2 size, float depth)
    {
        var node = new Node(name, parent) { Size = size };
        node.Add(new LayoutItem
        {
            MinWidth = size.X > 0 ? size.X : -1,
            PreferredWidth = size.X > 0 ? size.X : -1,
            MinHeight = size.Y,
            PreferredHeight = size.Y
        });
        // The body moves when the button is pressed, so a separate node that doesn't move catches the input.
        node.Add(new InputCatcher());
        var button = node.Add(new SimpleButton());
        return (button, ButtonBody.Give(button.Button, colors, depth));
    }
}
