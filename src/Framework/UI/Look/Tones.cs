using System.Text.Json;

namespace Twinsight.Framework.UI.Themes;

/// <summary>The colours of the game's design, named by their purpose. Their light and dark values are in art/themes/tones.json.</summary>
public enum Tone
{
    GroundTop, GroundBottom, Lens,
    Surface, Inset, Well, Track, Line, Outline, Lip,
    Ink, Ink2, Ink3,
    CoralText, TealText, VioletText,
    TealSoft, HoneySoft, VioletSoft, RoseSoft,
    Rose, Badge, ToggleOff, Scrim, Print, White, Shade, DarkInk, Bubble, Glass,
    PrintPaper, PrintRose, PrintCoral, PrintHoney, PrintLeaf, PrintMint, PrintSky, PrintBlue, PrintViolet, PrintOrchid,
    ShadowEdge, ShadowLow, ShadowMiddle, ShadowHigh,
    DuskTop, DuskBottom, Lamp, NightTop, NightBottom, NightLamp, SharpDuskTop, SharpDuskBottom, Glow,
    CoralLight, Coral, CoralLip,
    DeepCoralLight, DeepCoral, DeepCoralLip,
    TealLight, Teal, TealLip,
    HoneyLight, Honey, HoneyLip, HoneyInk,
    AmberLight, Amber, AmberLip,
    VioletLight, Violet, VioletLip,
}

/// <summary>Returns colours of the current theme by name: <c>Tones.Ink</c>.</summary>
/// <remarks>The returned colour doesn't change with the theme. Use <see cref="Themed"/> to update it.</remarks>
public static class Tones
{
    public static SKColor GroundTop => Of(Tone.GroundTop);
    public static SKColor GroundBottom => Of(Tone.GroundBottom);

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

    public static SKColor TealSoft => Of(Tone.TealSoft);
    public static SKColor HoneySoft => Of(Tone.HoneySoft);
    public static SKColor VioletSoft => Of(Tone.VioletSoft);

    public static SKColor Rose => Of(Tone.Rose);
    public static SKColor Scrim => Of(Tone.Scrim);
    public static SKColor White => Of(Tone.White);
    public static SKColor Shade => Of(Tone.Shade);
    public static SKColor DarkInk => Of(Tone.DarkInk);
    public static SKColor Bubble => Of(Tone.Bubble);

    public static SKColor ShadowEdge => Of(Tone.ShadowEdge);
    public static SKColor ShadowLow => Of(Tone.ShadowLow);
    public static SKColor ShadowMiddle => Of(Tone.ShadowMiddle);
    public static SKColor ShadowHigh => Of(Tone.ShadowHigh);

    public static SKColor DuskTop => Of(Tone.DuskTop);
    public static SKColor SharpDuskTop => Of(Tone.SharpDuskTop);
    public static SKColor SharpDuskBottom => Of(Tone.SharpDuskBottom);
    public static SKColor Glow => Of(Tone.Glow);

    public static SKColor CoralLight => Of(Tone.CoralLight);
    public static SKColor Coral => Of(Tone.Coral);
    public static SKColor CoralLip => Of(Tone.CoralLip);

    public static SKColor DeepCoralLight => Of(Tone.DeepCoralLight);
    public static SKColor DeepCoral => Of(Tone.DeepCoral);
    public static SKColor DeepCoralLip => Of(Tone.DeepCoralLip);

    public static SKColor TealLight => Of(Tone.TealLight);
    public static SKColor Teal => Of(Tone.Teal);

    public static SKColor HoneyLight => Of(Tone.HoneyLight);
    public static SKColor Honey => Of(Tone.Honey);
    public static SKColor HoneyLip => Of(Tone.HoneyLip);

    public static SKColor VioletLight => Of(Tone.VioletLight);
    public static SKColor Violet => Of(Tone.Violet);

    public static bool IsDark => ThemeManager.ThemeStatic == 1;

    /// <summary>Returns a colour of the current theme, or of the default theme if there is no theme manager.</summary>
    public static SKColor Of(Tone tone) => ThemeFiles.Tones.Of(tone, ThemeManager.ThemeStatic);

    /// <summary>Returns a colour of the given theme, for drawings that are created on background threads.</summary>
    public static SKColor Of(Tone tone, bool isDark) => ThemeFiles.Tones.Of(tone, isDark ? 1 : 0);

    /// <summary>Returns the colour of a theme key.</summary>
    public static SKColor Of(ThemeColor color) => color.Current;
}

/// <summary>The colours of all tones in each theme.</summary>
internal sealed class ToneTable
{
    private readonly SKColor[][] _themes;

    /// <summary>Reads the colours from JSON such as {"Ink": ["3B2A4A", "FFF3E4"], …}, with one colour per theme or one for all.</summary>
    public ToneTable(JsonElement tones, int themes)
    {
        var names = Enum.GetNames<Tone>();
        _themes = new SKColor[themes][];
        for (int theme = 0; theme < themes; theme++)
        {
            var colors = _themes[theme] = new SKColor[names.Length];
            for (int i = 0; i < names.Length; i++)
            {
                if (!tones.TryGetProperty(names[i], out var value))
                    throw new InvalidDataException($"The themes have no colour for the tone {names[i]}; add it to tones.json.");
                colors[i] = Read(value, theme);
            }
        }
    }

    public SKColor Of(Tone tone, int theme) => _themes[(uint)theme < (uint)_themes.Length ? theme : 0][(int)tone];

    /// <summary>Reads a colour: a tone's name or "RRGGBB", optionally with its opacity, as in "2A1838 60 %". An array has one for each theme.</summary>
    public SKColor Read(JsonElement value, int theme)
    {
        string text = (value.ValueKind == JsonValueKind.Array ? value[theme] : value).GetString() ?? "";
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        float covers = 100;
        if (parts.Length == 0 || !TryFind(parts[0], theme, out var color) || parts.Length > 1 && !float.TryParse(parts[1].TrimEnd('%'), out covers))
            throw new InvalidDataException($"'{text}' isn't a colour of the themes; write the name of a tone or RRGGBB, and an opacity such as 60 % after it if needed.");
        return color.WithAlpha((byte)MathF.Round(color.Alpha * covers / 100));
    }

    private bool TryFind(string name, int theme, out SKColor color)
    {
        if (name.Length == 6 && SKColor.TryParse(name, out color)) return true;
        bool isTone = Enum.TryParse<Tone>(name, out var tone) && Enum.IsDefined(tone);
        color = isTone ? Of(tone, theme) : SKColor.Empty;
        return isTone;
    }
}
