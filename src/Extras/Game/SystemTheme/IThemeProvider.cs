namespace Twinsight.Game.ThemeNativeProviders;

/// <summary>Knows whether the system shows its windows dark.</summary>
public interface IThemeProvider
{
    /// <summary>Raised when the system's theme changes, on any thread.</summary>
    event Action<Theme>? OnThemeChanged;

    bool IsInDarkMode();

    void OnApplicationFocus(bool state);
}

/// <summary>Asks the desktop for its theme, and again whenever the player comes back to the game.</summary>
public sealed class ThemeProviderDesktop(Device device) : IThemeProvider
{
    private bool _wasDark = device.IsDark;

    public event Action<Theme>? OnThemeChanged;

    public bool IsInDarkMode() => device.IsDark;

    public void OnApplicationFocus(bool state)
    {
        if (!state || device.IsDark == _wasDark) return;
        _wasDark = !_wasDark;
        OnThemeChanged?.Invoke(_wasDark ? Theme.Dark : Theme.Light);
    }
}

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
