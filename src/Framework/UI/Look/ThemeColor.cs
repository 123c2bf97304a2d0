namespace Twinsight.Framework.UI.Themes;

/// <summary>
/// What something is painted in: a tone of the house, or a feature's own key, to which its file in art/themes/keys gives a colour.
/// Wherever one is taken, both can be said: <c>label.In(Tone.Ink)</c>, <c>label.In(AwardsThemeColorsKey.awards_toast_title)</c>.
/// </summary>
public readonly record struct ThemeColor
{
    private readonly Tone? _tone;
    private readonly string? _key;
    private readonly SKColor? _fixed;
    private readonly (Tone From, Tone To) _way;

    private ThemeColor(Tone? tone, string? key, SKColor? same = null, (Tone, Tone) way = default) => (_tone, _key, _fixed, _way) = (tone, key, same, way);

    /// <summary>A key that nobody has to know, such as those of events: without a colour for it there is a tone.</summary>
    public ThemeColor(string key, Tone otherwise) : this(otherwise, key, null) { }

    /// <summary>Its colour in the current theme; that of the default theme while there is no theme manager.</summary>
    internal SKColor Current
    {
        get
        {
            var color = _way.From == _way.To ? Plain : Plain.Moved(Tones.Of(_way.From), Tones.Of(_way.To));
            return color.WithAlpha((byte)(color.Alpha * (1 - Sheerness)));
        }
    }

    /// <summary>How much of what lies behind is seen through it, from 0 to 1.</summary>
    internal float Sheerness { get; init; }

    private SKColor Plain
    {
        get
        {
            if (_fixed is { } color) return color;
            if (_key != null && (ThemeManager.GetColorStatic(_key, out color) || ThemeFiles.Shipped.GetColor(0, _key, out color))) return color;
            if (_tone is { } tone) return Tones.Of(tone);
            Log.Error($"[ThemeManager] No theme file has the colour '{_key}'; what uses it is painted in ink.");
            return Tones.Ink;
        }
    }

    public static implicit operator ThemeColor(Tone tone) => new(tone, null);

    public static implicit operator ThemeColor(Enum key) => new(null, key.ToString());

    /// <summary>The same colour in every theme, such as an event brings it.</summary>
    public static implicit operator ThemeColor(SKColor color) => new(null, null, color);

    /// <summary>What lies as far from this colour as one tone of the house from another, such as the upper edge of a button with its own face.</summary>
    internal ThemeColor Beside(ThemeColor from, ThemeColor to) =>
        from == to || from._tone is not { } first || to._tone is not { } last ? this : new(_tone, _key, _fixed, (first, last));
}
