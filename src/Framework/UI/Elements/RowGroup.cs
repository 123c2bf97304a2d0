namespace Twinsight.Framework.UI.Elements;

/// <summary>A group of rows, as in the settings. Each row has a coloured icon, a text, and a switch or an arrow. The whole row is clickable.</summary>
/// <remarks>
/// <code>
/// var group = RowGroup.Put(column);
/// group.Switch("sound", Tone.Coral, "settings_sound", isOn).Subscribe(SetSound);
/// group.Link("help", Tone.Teal, "settings_help").Subscribe(OpenHelp);
/// </code>
/// </remarks>
public sealed class RowGroup : Component
{
    private const float RowHeight = 50, Tile = 34, Side = 13;

    private RowGroup() { }

    public static RowGroup Put(Node parent)
    {
        var node = Cards.Inset(parent).AsColumn(gap: 0).Node;
        node.Name = "Group";
        return node.Add(new RowGroup());
    }

    public SimpleToggle Switch(string icon, ThemeColor tile, Words words, bool isOn)
    {
        var (row, light) = AddRow(icon, tile, words);
        return HighlightOnHover(Toggle.PutOn(row, isOn), light);
    }

    /// <summary>Adds a row that opens another screen.</summary>
    public SimpleButton Link(string icon, ThemeColor tile, Words words)
    {
        var (row, light) = AddRow(icon, tile, words);
        Pictures.Icon(row, "chevron-right", 18, Tone.Ink3);
        return AddButton(row, light);
    }

    /// <summary>Adds a row that opens a selection and shows the current choice.</summary>
    public RowValue Value(string icon, ThemeColor tile, Words words)
    {
        var (row, light) = AddRow(icon, tile, words);
        var value = Labels.Line(row, TypeStyle.Small.In(Tone.Ink2), Words.Plain(""));
        value.Node.Name = "Value";
        Pictures.Icon(row, "chevron-right", 18, Tone.Ink3);
        return row.Add(new RowValue(AddButton(row, light), value));
    }

    /// <summary>Adds a row that can be chosen. Only one in the group should be chosen at a time.</summary>
    public RowChoice Choice(string name, Words words)
    {
        var (row, light) = AddRow(name, null, words);
        return row.Add(new RowChoice(AddButton(row, light), Pictures.Icon(row, "check", 24, Tone.TealText)));
    }

    /// <summary>Adds a row that can be chosen, with a picture and a description.</summary>
    public RowChoice Choice(string name, Picture? picture, Words words, Words text)
    {
        var choice = Choice(name, words);
        var size = Measures.Of(new Vector2(190, 122), phone: new Vector2(109, 70));
        // Let the row grow if its description is long.
        var room = choice.Node.GetOrAdd<LayoutItem>();
        (room.MinHeight, room.PreferredHeight) = (size.Y + 2 * Side, -1);
        var title = choice.Node.AllBelow<Text>(inactive: true)[0].Node;
        var lines = new Node("Words", choice.Node) { Index = title.Index };
        lines.Add(new Column { Padding = new Padding(0, Side - 6), Spacing = 4, ExpandWidth = true });
        lines.Add(new LayoutItem { FlexibleWidth = 1 });
        title.MoveTo(lines, keepOnScreen: false);
        Labels.Lines(lines, TypeStyle.Small.In(Tone.Ink2), text).Align = new TextAlign(HorizontalAlign.Left, VerticalAlign.Top);
        var frame = new Node("Picture", choice.Node) { Index = lines.Index };
        frame.Add(new LayoutItem { MinWidth = size.X, PreferredWidth = size.X, MinHeight = size.Y, PreferredHeight = size.Y, KeepsPreferredSize = true });
        frame.Add(new Mask { Radius = 12 });
        new Node("Image", frame).Stretch().Add(new Image(picture) { Fit = PictureFit.Cover, CatchesInput = false }).Node.Add(new LocalizedRectNode());
        return choice;
    }

    /// <summary>Adds a badge to a row, for example with the number of new items.</summary>
    public static Badge PutBadge(SimpleButton link)
    {
        var badge = Badge.Pill(link.Node, 22, 13, Tone.Badge, 0);
        badge.Node.Index--; // before the arrow
        var place = badge.Node.GetOrAdd<LayoutItem>();
        (place.Ignored, place.KeepsPreferredSize) = (false, true);
        badge.Text = null;
        return badge;
    }

    private static SimpleButton AddButton(Node row, Plate light)
    {
        var button = row.Add(new SimpleButton());
        HighlightOnHover(button.Button, light);
        return button;
    }

    private (Node Row, Plate Light) AddRow(string icon, ThemeColor? tile, Words words)
    {
        bool isFirst = Node.Children.Count == 0;
        var row = new Node(icon, Node);
        row.Add(new InputCatcher());
        row.Add(new LayoutItem { MinHeight = RowHeight, PreferredHeight = RowHeight });
        row.Add(new Row { Padding = new Padding(Side, 6), Spacing = Side, Align = new Vector2(0, 0.5f) });
        var light = new Node("Light", row).Stretch(5, 5, 5, 5).Add(new Plate { Radius = 15, CatchesInput = false }).In(Tone.Well);
        light.Node.Add(new LayoutItem { Ignored = true });
        if (!isFirst) Cards.Put(row, Tone.Line, 0).Node.Stretch().Inset(Edge.Top, 0, 1.5f).Add(new LayoutItem { Ignored = true });
        if (tile is { } color)
        {
            var plate = new Node("Tile", row).Add(new Plate { Radius = 10 }).In(color);
            plate.Node.Add(new LayoutItem { MinWidth = Tile, MinHeight = Tile, PreferredWidth = Tile, PreferredHeight = Tile });
            Pictures.Icon(plate.Node, icon, 22, Tone.White);
        }
        var label = Labels.Lines(row, TypeStyle.Small.WithSize(16).In(Tone.Ink), words);
        label.Align = new TextAlign(HorizontalAlign.Left, VerticalAlign.Capline);
        label.Node.Add(new LayoutItem { FlexibleWidth = 1 });
        return (row, light);
    }

    /// <summary>Highlights a row while the mouse is over it.</summary>
    private static T HighlightOnHover<T>(T control, Plate light) where T : Control
    {
        var hidden = SKColors.White.WithAlpha(0);
        (control.Target, control.Colors) =
            (light, new ControlColors
            {
                Normal = hidden,
                Selected = hidden,
                Disabled = hidden,
                Hovered = SKColors.White.WithAlpha(128),
                Pressed = SKColors.White
            });
        return control;
    }
}

/// <summary>A row that can be chosen. The chosen one has a tick.</summary>
public sealed class RowChoice(SimpleButton button, Image tick) : Component
{
    public SimpleButton Button => button;

    public bool IsChosen
    {
        set => tick.Node.Active = value;
    }
}

/// <summary>A row that opens a selection and shows the current choice.</summary>
public sealed class RowValue(SimpleButton button, Text value) : Component
{
    public SimpleButton Button => button;

    /// <summary>Sets the text for the current choice.</summary>
    public void SetText(Words words) => value.SetText(words);
}
