namespace Twinsight.Framework.UI.Look;

/// <summary>Puts surfaces on a screen, on which everything else lies; what stands on one is added to its node.</summary>
public static class Cards
{
    /// <summary>White, a little above the ground.</summary>
    public static Plate Card(Node parent, float radius = 24) => Put(parent, Tone.Surface, radius).Themed(p => p.Shadows = Elevation.Low);

    /// <summary>A row or group on a card.</summary>
    public static Plate Inset(Node parent, float radius = 20) => Put(parent, Tone.Inset, radius);

    /// <summary>High above everything, as popups and sheets are.</summary>
    public static Plate Popup(Node parent, float radius = 32) => Put(parent, Tone.Surface, radius).Themed(static p =>
    {
        p.Shadows = Elevation.High;
        p.TopLine = Tones.IsDark ? new Line(2, SKColors.White.WithAlpha(36)) : default;
    });

    /// <summary>A line between two things in a row.</summary>
    public static Plate Divider(Node row, float height = 32)
    {
        var line = Put(row, Tone.Line, 1);
        line.Node.Add(new LayoutItem { MinWidth = 2, PreferredWidth = 2, MinHeight = height, PreferredHeight = height });
        return line;
    }

    /// <summary>A flat plate in a colour of the theme.</summary>
    public static Plate Put(Node parent, ThemeColor color, float radius = Plate.Pill) => new Node("Plate", parent).Add(new Plate { Radius = radius }).In(color);
}

/// <summary>The shadows that say how high something lies above the ground, in the current theme.</summary>
public static class Elevation
{
    /// <summary>Cards and bars.</summary>
    public static Shadow[] Low => LowIn(Tones.ShadowLow);

    public static Shadow[] LowIn(SKColor shadow) => [new(0, 2, 0, Tones.ShadowEdge), new(0, 8, 22, shadow)];

    /// <summary>Prints and toasts.</summary>
    public static Shadow[] Middle => MiddleIn(Tones.ShadowMiddle);

    public static Shadow[] MiddleIn(SKColor shadow) => [new(0, 12, 30, shadow)];

    /// <summary>Popups, which shine in the dusk around them.</summary>
    public static Shadow[] High => [new(0, 24, 60, Tones.ShadowHigh), new(0, 0, 70, Tones.Glow, Spread: 6)];

    /// <summary>The glow that a button throws in the colour of its lip.</summary>
    public static Shadow[] Below(SKColor lip) => [new(0, 10, 20, lip.WithAlpha(71))];
}
