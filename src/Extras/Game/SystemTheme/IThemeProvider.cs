namespace Twinsight.Game.ThemeNativeProviders;

/// <summary>Reports whether the system uses dark mode.</summary>
public interface IThemeProvider
{
    /// <summary>Raised when the system's theme changes; may be called on any thread.</summary>
    event Action<Theme>? OnThemeChanged;

    bool IsInDarkMode();

    void OnApplicationFocus(bool state);
}

/// <summary>Reads the desktop's theme, and checks it again whenever the game's window gets the focus.</summary>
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

/// <summary>Receives theme changes from a device that reports each change but can't be queried.</summary>
public sealed class ThemeProviderIOs : IThemeProvider
{
    public ThemeProviderIOs() => MessageHandler.OnThemeChanged += isDark => OnThemeChanged?.Invoke(isDark ? Theme.Dark : Theme.Light);

    public event Action<Theme>? OnThemeChanged;

    public bool IsInDarkMode() => false;

    public void OnApplicationFocus(bool state) { }

    /// <summary>Receives the device's reports.</summary>
    public static class MessageHandler
    {
        /// <summary>Raised with whether the system now uses dark mode.</summary>
        public static event Action<bool>? OnThemeChanged;

        public static void OnThemeChangedCallback(bool isInDarkMode) => OnThemeChanged?.Invoke(isInDarkMode);
    }
}
