namespace Twinsight.Framework.UI.Themes;

/// <summary>Additional queries for themes.</summary>
public static class ThemeExtensions
{
    extension(ThemeManager)
    {
        /// <summary>Returns the colour for a key that isn't a text, such as an enumeration value.</summary>
        public static bool GetColorStatic(object? key, out SKColor color)
        {
            color = SKColor.Empty;
            return key?.ToString() is { } text && ThemeManager.GetColorStatic(text, out color);
        }
    }

    /// <summary>Returns the style of the device's status bar in a theme. False if the theme doesn't exist.</summary>
    public static bool GetStatusBarStyle(this ThemesCatalog catalog, int theme, bool useDefault, out StatusBarStyle style)
    {
        var settings = At(theme) ?? (catalog.Has(theme) ? At(catalog.DefaultThemeIndex) : null);
        style = settings?.GetStatusBar(useDefault) ?? StatusBarStyle.Default;
        return settings != null;

        ThemeSettings? At(int index) => catalog.Has(index) ? catalog.Themes[index] : null;
    }

    public static StatusBarStyle GetStatusBar(this ThemeSettings theme, bool useDefault) =>
        useDefault ? theme.DefaultStatusBarStyle : theme.AlternativeStatusBarStyle;
}
