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
