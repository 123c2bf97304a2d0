namespace Twinsight.Game.ThemeNativeProviders;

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
