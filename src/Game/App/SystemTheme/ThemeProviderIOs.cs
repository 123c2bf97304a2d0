namespace Twinsight.Game.ThemeNativeProviders;

/// <summary>Hears of the system's theme from a device that reports each change but can't be asked.</summary>
public sealed class ThemeProviderIOs : IThemeProvider
{
    public ThemeProviderIOs() => MessageHandler.OnThemeChanged += isDark => OnThemeChanged?.Invoke(isDark ? Theme.Dark : Theme.Light);

    public event Action<Theme>? OnThemeChanged;

    public bool IsInDarkMode() => false;

    public void OnApplicationFocus(bool state) { }

    /// <summary>Where the device reports.</summary>
    public static class MessageHandler
    {
        /// <summary>Raised with whether the system is dark now.</summary>
        public static event Action<bool>? OnThemeChanged;

        public static void OnThemeChangedCallback(bool isInDarkMode) => OnThemeChanged?.Invoke(isInDarkMode);
    }
}
