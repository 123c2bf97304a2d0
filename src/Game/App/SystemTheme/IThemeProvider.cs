namespace Twinsight.Game.ThemeNativeProviders;

/// <summary>Knows whether the system shows its windows dark.</summary>
public interface IThemeProvider
{
    /// <summary>Raised when the system's theme changes, on any thread.</summary>
    event Action<Theme>? OnThemeChanged;

    bool IsInDarkMode();

    void OnApplicationFocus(bool state);
}
