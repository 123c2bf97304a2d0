namespace Twinsight.Framework.UI.Elements;

/// <summary>Puts switches on a screen: <c>Toggle.Put(row, isOn).Subscribe(SetSound);</c></summary>
public static class Toggle
{
    private const float Width = 56, Height = 32, Knob = 26;

    public static SimpleToggle Put(Node parent, bool isOn)
    {
        var off = Cards.Put(parent, Tone.ToggleOff);
        off.Node.Name = "Toggle";
        off.Node.Size = new Vector2(Width, Height);
        off.Node.Add(new LayoutItem { MinWidth = Width, MinHeight = Height, PreferredWidth = Width, PreferredHeight = Height });
        // Its colour is the same in every theme, so that a change of theme leaves it as transparent as it is.
        var on = new Node("On", off.Node).Stretch().Add(new Plate { Radius = Plate.Pill, Color = Tones.TealLight });
        var knob = new Node("Knob", off.Node) { Size = new Vector2(Knob), Offset = new Vector2((Width - Height) / 2, 0) };
        knob.Add(new Plate { Radius = Plate.Pill, Color = Tones.White, Shadows = [new(0, 2, 5, Tones.Shade)] });
        var toggle = off.Node.Add(new SimpleToggle(on, knob) { Colors = ControlColors.Unchanged });
        toggle.SetStartValue(isOn);
        return toggle;
    }
}

/// <summary>Rows that belong together, as in the settings: each has a coloured icon, its words, and a switch or a way on.</summary>
/// <remarks>
/// <code>
/// var group = RowGroup.Put(column);
/// group.Switch("sound", Tones.Coral, "settings_sound", isOn).Subscribe(SetSound);
/// group.Link("help", Tones.Teal, "settings_help").Subscribe(OpenHelp);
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

    public SimpleToggle Switch(string icon, SKColor tile, Words words, bool isOn)
    {
        var row = AddRow(icon, tile, words);
        return Toggle.Put(row, isOn).AtEnd(Side);
    }

    /// <summary>A row that leads somewhere; a badge put on its node shows beside the arrow.</summary>
    public SimpleButton Link(string icon, SKColor tile, Words words)
    {
        var row = AddRow(icon, tile, words);
        Pictures.Icon(row, "chevron-right", 18, Tone.Ink3).AtEnd(Side);
        var button = row.Add(new SimpleButton());
        var light = new Node("Light", row).Stretch(3, 3, 3, 3).Add(new Plate { Radius = 17, CatchesInput = false }).In(Tone.Well);
        light.Node.ToBack();
        var hidden = SKColors.White.WithAlpha(0);
        (button.Button.Target, button.Button.Colors) =
            (light, new ControlColors { Normal = hidden, Selected = hidden, Disabled = hidden, Hovered = SKColors.White.WithAlpha(128), Pressed = SKColors.White });
        return button;
    }

    /// <summary>Shows how many things wait behind a row.</summary>
    public static Badge PutBadge(SimpleButton link)
    {
        var badge = Badge.Pill(link.Node, 22, 13, Tone.Rose, 0).AtEnd(44);
        badge.Text = null;
        return badge;
    }

    private Node AddRow(string icon, SKColor tile, Words words)
    {
        bool isFirst = Node.Children.Count == 0;
        var row = new Node(icon, Node);
        if (!isFirst) Cards.Put(row, Tone.Line, 0).Node.Stretch().Inset(Edge.Top, 0, 1.5f);
        row.Add(new InputCatcher());
        row.Add(new LayoutItem { MinHeight = RowHeight, PreferredHeight = RowHeight });
        var plate = new Node("Tile", row) { Size = new Vector2(Tile) }.Add(new Plate { Radius = 10, Color = tile }).AtStart(Side);
        Pictures.Icon(plate.Node, icon, 22, Tone.White);
        Labels.Line(row, TypeStyle.Small.At(16).In(Tone.Ink), words).AtStart(Side + Tile + 13);
        return row;
    }
}
