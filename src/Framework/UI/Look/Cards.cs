namespace Twinsight.Framework.UI.Look;

/// <summary>Creates the surfaces on which other elements are placed.</summary>
public static class Cards
{
    /// <summary>Creates a card with a small shadow.</summary>
    public static Plate Card(Node parent, float radius = 24) => Put(parent, Tone.Surface, radius).Themed(p => p.Shadows = Elevation.Low);

    /// <summary>Creates a surface for a row or group on a card.</summary>
    public static Plate Inset(Node parent, float radius = 20) => Put(parent, Tone.Inset, radius);

    /// <summary>Creates the surface of a popup or sheet, with a large shadow.</summary>
    public static Plate Popup(Node parent, float radius = 32) => Put(parent, Tone.Surface, radius).Themed(static p =>
    {
        p.Shadows = Elevation.High;
        p.TopLine = Tones.IsDark ? new Line(2, SKColors.White.WithAlpha(36)) : default;
    });

    /// <summary>Creates a vertical line between two elements in a row.</summary>
    public static Plate Divider(Node row, float height = 32)
    {
        var line = Put(row, Tone.Line, 1);
        line.Node.Add(new LayoutItem { MinWidth = 2, PreferredWidth = 2, MinHeight = height, PreferredHeight = height });
        return line;
    }

    /// <summary>Creates a flat plate.</summary>
    public static Plate Put(Node parent, ThemeColor color, float radius = Plate.Pill) => new Node("Plate", parent).Add(new Plate { Radius = radius }).In(color);
}

/// <summary>The shadows for elements at different heights, in the colours of the current theme.</summary>
public static class Elevation
{
    /// <summary>The shadow of cards and bars.</summary>
    public static Shadow[] Low => LowIn(Tones.ShadowLow);

    public static Shadow[] LowIn(SKColor shadow) => [new(0, 2, 0, Tones.ShadowEdge), new(0, 8, 22, shadow)];

    /// <summary>The shadow of pictures and toasts.</summary>
    public static Shadow[] Middle => MiddleIn(Tones.ShadowMiddle);

    public static Shadow[] MiddleIn(SKColor shadow) => [new(0, 12, 30, shadow)];

    /// <summary>The shadow of popups, and their glow on the darkened screen.</summary>
    public static Shadow[] High => [new(0, 24, 60, Tones.ShadowHigh), new(0, 0, 70, Tones.Glow, Spread: 6)];

    /// <summary>Returns the glow below a button, in the colour of the button's lower edge.</summary>
    public static Shadow[] Below(SKColor lip) => [new(0, 10, 20, lip.WithAlpha(71))];
}
