namespace Twinsight.Framework.UI.Themes;

/// <summary>The colours for darkening the screen behind a popup, at the top and at the bottom, and the colour of the light around the popup.</summary>
public sealed record BackdropColors(ThemeColor Top, ThemeColor Bottom, ThemeColor Light)
{
    /// <summary>The colours for ordinary popups. In the light theme, the screen stays rather bright.</summary>
    public static readonly BackdropColors Ordinary = new(Tone.DuskTop, Tone.DuskBottom, Tone.Lamp);

    /// <summary>The colours for popups with rays and confetti, which need a dark screen in both themes.</summary>
    public static readonly BackdropColors Celebration = new(Tone.NightTop, Tone.NightBottom, Tone.NightLamp) { ContentFade = 0.75f };

    /// <summary>How much the content of the screen fades into its background, from 0 to 1. On a very dark screen, it would look like stains.</summary>
    public float ContentFade { get; init; }

    /// <summary>Returns the colours for ordinary popups in the colour of a feature.</summary>
    public static BackdropColors Of(ThemeColor top) => Ordinary with { Top = top, Bottom = top.ShiftBy(Tone.DuskTop, Tone.DuskBottom) };
}
