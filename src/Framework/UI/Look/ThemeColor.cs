namespace Twinsight.Framework.UI.Themes;

/// <summary>
/// A colour of the theme: either a <see cref="Tone"/>, or a feature's own key with a colour in art/themes/keys. Both
/// are converted automatically: <c>label.In(Tone.Ink)</c>, <c>label.In(AwardsThemeColorsKey.awards_toast_title)</c>.
/// </summary>
public readonly record struct ThemeColor
{
    private readonly Tone? _tone;
    private readonly string? _key;
    private readonly SKColor? _fixed;
    private readonly (Tone From, Tone To) _shift;

    private ThemeColor(Tone? tone, string? key, SKColor? same = null, (Tone, Tone) way = default) => (_tone, _key, _fixed, _shift) = (tone, key, same, way);

    /// <summary>Creates a colour from a key that may be unknown, such as that of an event. If it is, the tone is used instead.</summary>
    public ThemeColor(string key, Tone otherwise) : this(otherwise, key, null) { }

    /// <summary>The colour in the current theme, or in the default theme if there is no theme manager.</summary>
    internal SKColor Current
    {
        get
        {
            var color = _shift.From == _shift.To ? Plain : Plain.ShiftLike(Tones.Of(_shift.From), Tones.Of(_shift.To));
            return color.WithAlpha((byte)(color.Alpha * (1 - Transparency)));
        }
    }

    /// <summary>The transparency from 0 to 1.</summary>
    internal float Transparency { get; init; }

    private SKColor Plain
    {
        get
        {
            if (_fixed is { } color) return color;
            if (_key != null && (ThemeManager.GetColorStatic(_key, out color) || ThemeFiles.Shipped.GetColor(0, _key, out color))) return color;
            if (_tone is { } tone) return Tones.Of(tone);
            Log.Error($"[ThemeManager] No theme file has the colour '{_key}'; the colour of normal text is used instead.");
            return Tones.Ink;
        }
    }

    public static implicit operator ThemeColor(Tone tone) => new(tone, null);

    public static implicit operator ThemeColor(Enum key) => new(null, key.ToString());

    /// <summary>Converts a colour that is the same in all themes, such as that of an event.</summary>
    public static implicit operator ThemeColor(SKColor color) => new(null, null, color);

    /// <summary>Returns a colour that differs from this one as <paramref name="to"/> differs from <paramref name="from"/>.</summary>
    internal ThemeColor ShiftBy(ThemeColor from, ThemeColor to) =>
        from == to || from._tone is not { } first || to._tone is not { } last ? this : new(_tone, _key, _fixed, (first, last));
}
