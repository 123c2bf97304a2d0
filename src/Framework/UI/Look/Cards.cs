namespace Twinsight.Framework.UI.Look;

/// <summary>Puts surfaces on a screen, on which everything else lies; what stands on one is added to its node.</summary>
public static class Cards
{
    /// <summary>White, a little above the ground.</summary>
    public static Plate Card(Node parent, float radius = 24) => Put(parent, Tone.Surface, radius).Themed(p => p.Shadows = Elevation.Low);

    /// <summary>A row or group on a card.</summary>
    public static Plate Inset(Node parent, float radius = 20) => Put(parent, Tone.Inset, radius);

    /// <summary>High above everything, as popups and sheets are.</summary>
    public static Plate Popup(Node parent, float radius = 32) => Put(parent, Tone.Surface, radius).Themed(p => p.Shadows = Elevation.High);

    /// <summary>A line between two things in a row.</summary>
    public static Plate Divider(Node row, float height = 32)
    {
        var line = Put(row, Tone.Line, 1);
        line.Node.Add(new LayoutItem { MinWidth = 2, PreferredWidth = 2, MinHeight = height, PreferredHeight = height });
        return line;
    }

    /// <summary>A flat plate in a tone of the theme.</summary>
    public static Plate Put(Node parent, Tone tone, float radius = Plate.Pill) => new Node("Plate", parent).Add(new Plate { Radius = radius }).In(tone);
}
