namespace Twinsight.Framework.UI.Elements;

/// <summary>Creates switches: <c>Toggle.Put(card, isOn).Subscribe(SetSound);</c></summary>
/// <remarks>For a switch with a text beside it, use a row of a <see cref="RowGroup"/>.</remarks>
public static class Toggle
{
    private const float Width = 56, Height = 32, Knob = 26;

    public static SimpleToggle Put(Node parent, bool isOn)
    {
        var (plate, on, knob) = Draw(parent);
        return CreateToggle(plate.Node, on, knob, isOn);
    }

    /// <summary>Adds a switch to a larger element that is clickable as a whole.</summary>
    internal static SimpleToggle PutOn(Node host, bool isOn)
    {
        var (_, on, knob) = Draw(host);
        return CreateToggle(host, on, knob, isOn);
    }

    private static (Plate Plate, Plate On, Node Knob) Draw(Node parent)
    {
        var off = Cards.Put(parent, Tone.ToggleOff);
        off.Node.Name = "Toggle";
        off.Node.Size = new Vector2(Width, Height);
        off.Node.Add(new LayoutItem { MinWidth = Width, MinHeight = Height, PreferredWidth = Width, PreferredHeight = Height });
        // Use a fixed colour: a change of theme would otherwise reset the transparency.
        var on = new Node("On", off.Node).Stretch().Add(new Plate { Radius = Plate.Pill, Color = Tones.TealLight });
        var knob = new Node("Knob", off.Node) { Size = new Vector2(Knob), Offset = new Vector2((Width - Height) / 2, 0) };
        knob.Add(new Plate { Radius = Plate.Pill, Color = Tones.White, Shadows = [new(0, 2, 5, Tones.Shade)] });
        return (off, on, knob);
    }

    private static SimpleToggle CreateToggle(Node node, Plate on, Node knob, bool isOn)
    {
        var toggle = node.Add(new SimpleToggle(on, knob) { Colors = ControlColors.Unchanged });
        toggle.SetStartValue(isOn);
        return toggle;
    }
}
