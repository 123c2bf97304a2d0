namespace Twinsight.Framework.UI.Themes;

/// <summary>What falls over the screen behind a popup, from its upper edge to its lower one, and the light that the popup throws into it.</summary>
public sealed record Dusk(ThemeColor Top, ThemeColor Bottom, ThemeColor Lamp)
{
    /// <summary>Behind what belongs to every day: in the light theme the sun is only setting, and the screen stays a bright one.</summary>
    public static readonly Dusk Evening = new(Tone.DuskTop, Tone.DuskBottom, Tone.Lamp);

    /// <summary>Around the great moments, whose rays and confetti want it dark in both themes.</summary>
    public static readonly Dusk Night = new(Tone.NightTop, Tone.NightBottom, Tone.NightLamp) { Mist = 0.75f };

    /// <summary>How much of the screen vanishes in its ground, 0 to 1: in deep dusk the things on it would be stains.</summary>
    public float Mist { get; init; }

    /// <summary>The evening in a feature's own colour.</summary>
    public static Dusk Of(ThemeColor top) => Evening with { Top = top, Bottom = top.Beside(Tone.DuskTop, Tone.DuskBottom) };
}
