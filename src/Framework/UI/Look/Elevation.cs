namespace Twinsight.Framework.UI.Look;

/// <summary>The shadows that say how high something lies above the ground, in the current theme.</summary>
public static class Elevation
{
    /// <summary>Cards and bars.</summary>
    public static Shadow[] Low => [new(0, 2, 0, Tones.ShadowEdge), new(0, 8, 22, Tones.ShadowLow)];

    /// <summary>Prints and toasts.</summary>
    public static Shadow[] Middle => [new(0, 12, 30, Tones.ShadowMiddle)];

    /// <summary>Popups.</summary>
    public static Shadow[] High => [new(0, 24, 60, Tones.ShadowHigh)];

    /// <summary>The glow that a button throws in the colour of its lip.</summary>
    public static Shadow[] Below(SKColor lip) => [new(0, 10, 20, lip.WithAlpha(71))];
}
