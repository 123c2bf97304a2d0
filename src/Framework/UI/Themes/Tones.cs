/*
 * Gives each tone a short static name that resolves to a colour at the moment of the call. Each
 * colour property passes its enum member to Of, which combines it with the current theme index and
 * asks the loaded tone table. Nothing is cached here, so two reads around a theme change can
 * differ, while a colour already stored keeps its old value. A new tone needs its enum member and
 * an entry in tones.json before a property here can return it, because the table throws on load
 * when a name is missing.
 */
namespace Twinsight.Framework.UI.Themes;

/// <summary>The colours of the current theme by name: <c>Tones.Ink</c>.</summary>
/// <remarks>A colour is read once; what must follow a change of theme reads it inside a <see cref="Themed"/>.</remarks>
public static class Tones
{
    public static SKColor GroundTop => Of(Tone.GroundTop);
    public static SKColor GroundBottom => Of(Tone.GroundBottom);
    public static SKColor Lens => Of(Tone.Lens);
    public static SKColor FarHill => Of(Tone.FarHill);
    public static SKColor NearHill => Of(Tone.NearHill);

    public static SKColor Surface => Of(Tone.Surface);
    public static SKColor Inset => Of(Tone.Inset);
    public static SKColor Well => Of(Tone.Well);
    public static SKColor Track => Of(Tone.Track);
    public static SKColor Line => Of(Tone.Line);
    public static SKColor Lip => Of(Tone.Lip);

    public static SKColor Ink => Of(Tone.Ink);
    public static SKColor Ink2 => Of(Tone.Ink2);
    public static SKColor Ink3 => Of(Tone.Ink3);

    public static SKColor CoralText => Of(Tone.CoralText);
    public static SKColor TealText => Of(Tone.TealText);
    public static SKColor VioletText => Of(Tone.VioletText);

    public static SKColor TealSoft => Of(Tone.TealSoft);
    public static SKColor HoneySoft => Of(Tone.HoneySoft);
    public static SKColor VioletSoft => Of(Tone.VioletSoft);
    public static SKColor RoseSoft => Of(Tone.RoseSoft);

    public static SKColor Rose => Of(Tone.Rose);
    public static SKColor ToggleOff => Of(Tone.ToggleOff);
    /// <summary>
    /// A tone can be partly transparent: an entry written "2A1838 60 %" arrives with alpha 153,
    /// from 60 * 2.55. Calling WithAlpha on such a colour replaces that alpha instead of scaling
    /// it.
    /// </summary>
    public static SKColor Scrim => Of(Tone.Scrim);
    public static SKColor Print => Of(Tone.Print);
    public static SKColor White => Of(Tone.White);
    public static SKColor Shade => Of(Tone.Shade);
    public static SKColor DarkInk => Of(Tone.DarkInk);
    public static SKColor Bubble => Of(Tone.Bubble);
    public static SKColor Glass => Of(Tone.Glass);
    public static SKColor Gear => Of(Tone.Gear);

    public static SKColor ShadowEdge => Of(Tone.ShadowEdge);
    public static SKColor ShadowLow => Of(Tone.ShadowLow);
    public static SKColor ShadowMiddle => Of(Tone.ShadowMiddle);
    public static SKColor ShadowHigh => Of(Tone.ShadowHigh);

    public static SKColor CoralLight => Of(Tone.CoralLight);
    public static SKColor Coral => Of(Tone.Coral);
    public static SKColor CoralLip => Of(Tone.CoralLip);

    public static SKColor TealLight => Of(Tone.TealLight);
    public static SKColor Teal => Of(Tone.Teal);
    public static SKColor TealLip => Of(Tone.TealLip);

    public static SKColor HoneyLight => Of(Tone.HoneyLight);
    public static SKColor Honey => Of(Tone.Honey);
    public static SKColor HoneyLip => Of(Tone.HoneyLip);
    public static SKColor HoneyInk => Of(Tone.HoneyInk);

    public static SKColor VioletLight => Of(Tone.VioletLight);
    public static SKColor Violet => Of(Tone.Violet);
    public static SKColor VioletLip => Of(Tone.VioletLip);

    /// <summary>
    /// Index 1 picks the second colour of a pair in tones.json. Every other index counts as light,
    /// which agrees with the table's fall back to theme 0 for an index out of range.
    /// </summary>
    public static bool IsDark => ThemeManager.ThemeStatic == 1;

    /// <summary>A colour of the current theme; of the default theme while there is no theme manager.</summary>
    public static SKColor Of(Tone tone) => ThemeFiles.Tones.Of(tone, ThemeManager.ThemeStatic);
}
