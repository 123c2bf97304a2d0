namespace Twinsight.Game.Scripts;

/// <summary>
/// Switches the theme with the system's dark mode. For screens outside the game, which has its own setting (<see cref="TwinsightThemeManager"/>): the two must
/// not be used in one scene.
/// </summary>
public sealed class ThemeManager : ScriptletSingleton<ThemeManager>
{
    private const string CurrentThemeKey = "QuorvaneThemeManager.CurrentTheme";
    private const string IsThemeLockedKey = "QuorvaneThemeManager.IsThemeLocked";

    private readonly ThemeNativeProviders.IThemeProvider _provider;

    public ThemeManager(ThemeNativeProviders.IThemeProvider provider)
    {
        _provider = provider;
        IsDontDestroy = true;
    }

    public event Action<Theme>? OnThemeChange;

    public Theme CurrentTheme
    {
        get => (Theme)App.Current.Preferences.GetInt(CurrentThemeKey);
        set
        {
            Framework.UI.Themes.ThemeManager.ThemeStatic = (int)value;
            App.Current.Preferences.SetInt(CurrentThemeKey, (int)value);
        }
    }

    /// <summary>Whether the theme ignores changes of the system's theme.</summary>
    public bool IsThemeLocked
    {
        get => App.Current.Preferences.GetInt(IsThemeLockedKey) == 1;
        set => App.Current.Preferences.SetInt(IsThemeLockedKey, value ? 1 : 0);
    }

    public void Subscribe(Action<Theme> handler) => OnThemeChange += handler;

    public void Unsubscribe(Action<Theme> handler) => OnThemeChange -= handler;

    /// <summary>Raises <see cref="OnThemeChange"/>, even if the theme is the same as before.</summary>
    public void OnThemeChanged(Theme theme) => OnThemeChange?.Invoke(theme);

    public void ChangeTheme(Theme theme)
    {
        if (IsThemeLocked || theme == CurrentTheme) return;
        CurrentTheme = theme;
        OnThemeChanged(theme);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (IsDestroyed) return;
        CurrentTheme = _provider.IsInDarkMode() ? Theme.Dark : Theme.Light;
        _provider.OnThemeChanged += OnThemeChangedFromProvider;
    }

    protected override void OnFocus(bool focused) => _provider.OnApplicationFocus(focused);

    protected override void OnDestroy() => _provider.OnThemeChanged -= OnThemeChangedFromProvider;

    private void OnThemeChangedFromProvider(Theme theme) => App.Current.MainThread.Post(() => ChangeTheme(theme));
}
