/*
 * Turns the dark mode setting into a theme and passes it to the subscribers, to the static value
 * in ThemeManager and to the status bar. Init has to run before OnStart, which otherwise returns
 * without listening to the setting. From then until OnDestroy, changes of the setting arrive in
 * ChangeTheme.
 */
namespace Twinsight.Game;

/// <summary>Applies the player's dark mode setting to all colours and to the status bar.</summary>
public sealed class TwinsightThemeManager : ScriptletSingleton<TwinsightThemeManager>
{
    private SettingsManager? _settingsManager;
    private QuorvaneUtils? _utils;

    public TwinsightThemeManager() => IsDontDestroy = true;

    public event Action<Theme>? OnThemeChange;

    /// <summary>
    /// Read from the setting and not from ThemeManager; before Init the result is Light.
    /// </summary>
    public Theme CurrentTheme => _settingsManager?.DarkMode == true ? Theme.Dark : Theme.Light;

    public void Init(SettingsManager settingsManager, QuorvaneUtils utils) => (_settingsManager, _utils) = (settingsManager, utils);

    public void Subscribe(Action<Theme> handler) => OnThemeChange += handler;

    public void Unsubscribe(Action<Theme> handler) => OnThemeChange -= handler;

    public void ChangeTheme(bool isDarkMode)
    {
        var theme = isDarkMode ? Theme.Dark : Theme.Light;
        // Has to come before the assignment to ThemeStatic below, which would make the two values
        // equal. Setting the same theme again shows no afterimage but still calls the handlers.
        if (ThemeManager.ThemeStatic != (int)theme) Afterimage.Show(0.3);
        // Handlers run while ThemeStatic still holds the previous theme, so they must rely on
        // their argument.
        OnThemeChange?.Invoke(theme);
        ThemeManager.ThemeStatic = (int)theme;
        if (_utils != null) _utils.Utils.StatusBar = isDarkMode ? StatusBarStyle.Light : StatusBarStyle.Dark;
    }

    protected override void OnStart()
    {
        if (_settingsManager == null) return;
        _settingsManager.OnChangeTheme += ChangeTheme;
        // The event reports only later changes, so the current setting is applied here once.
        ChangeTheme(_settingsManager.DarkMode);
    }

    protected override void OnDestroy()
    {
        if (_settingsManager != null) _settingsManager.OnChangeTheme -= ChangeTheme;
    }
}
