namespace Twinsight.Framework.UI.Elements;

/// <summary>A tile for another part of the game, in a row of up to three: a picture, a title, and a line of text or a step bar.</summary>
/// <remarks>The whole tile is clickable. A tile without a button or with a disabled one is flat.</remarks>
public sealed class Tile : Component
{
    // Below this width, the text is placed under the picture.
    private const float NarrowestRow = 170, Lip = 4;

    private readonly Node _words, _room;
    private readonly Row _head, _line;

    private Tile(SimpleButton? button, Image icon, Node words, Row head, Node room, Row line, Text title, Text note, StepBar steps)
    {
        (Button, Icon, Title, Note, Steps) = (button, icon, title, note, steps);
        (_words, _head, _room, _line) = (words, head, room, line);
    }

    /// <summary>The button; null if the tile is not clickable.</summary>
    public SimpleButton? Button { get; }

    public Image Icon { get; }

    public Text Title { get; }

    /// <summary>The small text below the title.</summary>
    public Text Note { get; }

    /// <summary>The step bar, shown instead of the small text if <see cref="HasSteps"/> is true.</summary>
    public StepBar Steps { get; }

    /// <summary>The row with the title, for elements after the title.</summary>
    public Node Head => _head.Node;

    public bool HasSteps
    {
        get => Steps.Node.Active;
        set
        {
            (Steps.Node.Active, _line.Node.Active) = (value, !value);
            Place();
        }
    }

    /// <param name="steps">The colours of the step bar.</param>
    /// <param name="track">The colour of steps that are not reached yet.</param>
    /// <param name="face">The colours of the button; null for those of a card.</param>
    public static Tile Put(
        Node row, string name, string icon, ButtonColors steps, bool isButton = true, ThemeColor? track = null, ButtonColors? face = null)
    {
        var node = new Node(name, row);
        SimpleButton? button = null;
        var body = node;
        if (isButton)
        {
            node.Add(new InputCatcher());
            button = node.Add(new SimpleButton());
            var colors = face ?? ButtonColors.Card;
            colors = colors with { Disabled = (Flat(colors.Face), colors.Ink) };
            body = ButtonBody.Give(button.Button, colors, Lip, Radius).Node;
        }
        else node.Add(new Plate { Radius = Radius }).In(Flat(Tone.Surface));
        var picture = Pictures.Icon(body, icon, Measures.Of(46, phone: 42));
        var words = new Node("Words", body);
        words.Add(new Column { ExpandWidth = true, Align = new Vector2(0, 0.5f) });
        var head = new Node("Head", words).Add(new Row());
        var title = Labels.Line(head.Node, TypeStyle.H3.WithSize(16.5f), Words.Plain(""));
        var room = new Node("Room", head.Node);
        room.Add(new LayoutItem { FlexibleWidth = 1 });
        var line = new Node("Line", words).Add(new Row());
        var note = Labels.Line(line.Node, TypeStyle.Small, Words.Plain(""));
        var bar = StepBar.Put(words, steps, Measures.Of(9, phone: 7), 4, track);
        var tile = node.Add(new Tile(button, picture, words, head, room, line, title, note, bar));
        tile.HasSteps = false;
        return tile;
    }

    private static float Radius => Measures.Of(24, phone: 20);

    protected override void OnResize() => Place();

    private static ThemeColor Flat(ThemeColor face) => face with { Transparency = 0.2f };

    private void Place()
    {
        bool isRow = Node.Width >= NarrowestRow;
        float icon = Icon.Node.Width, title = isRow ? 22 : 17, below = HasSteps ? Steps.Node.Height + (isRow ? 6 : 5) : isRow ? 19 : 16;
        float top = (Node.Height - title - below - (isRow ? 0 : icon + 5)) / 2;
        if (isRow) Icon.Node.At(12, (Node.Height - icon) / 2, icon, icon);
        else Icon.Node.At((Node.Width - icon) / 2, top, icon, icon);
        if (isRow) _words.Stretch(22 + icon, top, 14, top);
        else _words.Stretch(9, top + icon + 5, 9, top);
        _words.GetOrAdd<Column>().Spacing = HasSteps ? isRow ? 6 : 5 : 0;
        (_head.Spacing, _head.Align) = (isRow ? 4 : 5, _line.Align = new Vector2(isRow ? 0 : 0.5f, 0.5f));
        _room.Active = isRow;
        (Title.FontSize, Note.FontSize) = (isRow ? 16.5f : 13, isRow ? 14 : 12);
    }
}
