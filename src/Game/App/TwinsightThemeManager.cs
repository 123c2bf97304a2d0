/*
 * Turns the settings' dark-mode flag into a Theme and hands it on, once at start and again
 * whenever the settings report a change. Init has to run before OnStart, which otherwise returns
 * without listening to the settings. Subscribing doesn't replay the present theme, so a late
 * subscriber reads CurrentTheme.
 */
using Twinsight.Framework.Core;
using Twinsight.Framework.UI;
using Twinsight.Framework.UI.Themes;

namespace Twinsight.Game;

/// <summary>Makes the player's dark-mode setting the theme of everything: the game's parts first, then the features', then the status bar.</summary>
public sealed class TwinsightThemeManager : ScriptletSingleton<TwinsightThemeManager>
{
    private SettingsManager? _settingsManager;
    private Action<StatusBarStyle>? _setStatusBar;

    public TwinsightThemeManager() => IsDontDestroy = true;

    public event Action<Theme>? OnThemeChange;

    /// <summary>
    /// Computed from the settings at each read; Light until Init has supplied them.
    /// </summary>
    public Theme CurrentTheme => _settingsManager?.DarkMode == true ? Theme.Dark : Theme.Light;

    public void Init(SettingsManager settingsManager, Action<StatusBarStyle> setStatusBar) =>
        (_settingsManager, _setStatusBar) = (settingsManager, setStatusBar);

    public void Subscribe(Action<Theme> handler) => OnThemeChange += handler;

    public void Unsubscribe(Action<Theme> handler) => OnThemeChange -= handler;

    public void ChangeTheme(bool isDarkMode)
    {
        var theme = isDarkMode ? Theme.Dark : Theme.Light;
        // Handlers run before ThemeStatic is assigned, so one that reads it here gets the value
        // from before this call.
        OnThemeChange?.Invoke(theme);
        ThemeManager.ThemeStatic = (int)theme;
        // The bar's letters stand out from the screen below it.
        _setStatusBar?.Invoke(isDarkMode ? StatusBarStyle.Light : StatusBarStyle.Dark);
    }

    protected override void OnStart()
    {
        if (_settingsManager == null) return;
        _settingsManager.OnChangeTheme += ChangeTheme;
        ChangeTheme(_settingsManager.DarkMode);
    }

    protected override void OnDestroy()
    {
        // Otherwise the settings manager would keep calling this object after its destruction.
        if (_settingsManager != null) _settingsManager.OnChangeTheme -= ChangeTheme;
    }
}
