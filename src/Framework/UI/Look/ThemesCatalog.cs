/*
 * Sends colour, picture and state lookups through one search, Find, which asks the requested theme
 * and then the default one; the callers differ only in the ThemeSettings method they pass.
 */
namespace Twinsight.Framework.UI.Themes;

/// <summary>All themes. Keys that are missing in a theme are read from the default theme.</summary>
public sealed class ThemesCatalog
{
    /// <summary>
    /// Declared because Func cannot have an out parameter.
    /// </summary>
    private delegate bool Lookup<T>(ThemeSettings settings, string key, out T? value);

    /// <summary>The themes by index; null stands for the default theme.</summary>
    public List<ThemeSettings?> Themes { get; init; } = [];

    public int DefaultThemeIndex { get; init; }

    public bool GetColor(int theme, string key, out SKColor color) =>
        Find(theme, key, static (ThemeSettings settings, string k, out SKColor v) => settings.GetColor(k, out v), out color);

    public bool GetSprite(int theme, string key, out Picture? sprite) =>
        Find(theme, key, static (ThemeSettings settings, string k, out Picture? v) => settings.GetSprite(k, out v), out sprite);

    public bool GetState(int theme, string key, out bool state) =>
        Find(theme, key, static (ThemeSettings settings, string k, out bool v) => settings.GetState(k, out v), out state);

    internal bool Has(int theme) => theme >= 0 && theme < Themes.Count;

    /// <summary>
    /// Null if the index is outside the list, which leaves lookups without a fallback.
    /// </summary>
    private ThemeSettings? Default => Has(DefaultThemeIndex) ? Themes[DefaultThemeIndex] : null;

    private bool Find<T>(int theme, string key, Lookup<T> lookup, out T? value)
    {
        value = default;
        // With two themes and default 0, a key missing in theme 1 is sought in theme 0, but theme
        // 2 or -1 fails here at once.
        if (!Has(theme)) return false;
        var settings = Themes[theme] ?? Default;
        if (settings == null) return false;
        if (lookup(settings, key, out value)) return true;
        // The first test keeps the default theme from being searched twice.
        return settings != Default && Default != null && lookup(Default, key, out value);
    }
}
