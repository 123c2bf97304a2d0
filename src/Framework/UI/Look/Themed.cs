namespace Twinsight.Framework.UI.Themes;

/// <summary>Runs an action now and after each change of theme: <c>node.Add(new Themed(() => plate.Color = Tones.Surface))</c>.</summary>
public sealed class Themed(Action apply) : ThemedComponent
{
    protected override void OnApply() => apply();

    // Without a theme manager there is no theme to wait for: the default theme's tones hold.
    protected override void OnInitialize()
    {
        if (ThemeManager.Instance == null) apply();
    }
}

/// <summary>The base of everything that takes its look from the theme: it applies once for each theme, while it works.</summary>
public abstract class ThemedComponent : Component, IThemeListener
{
    private bool _isInitialized;
    private int _theme = -1;

    /// <summary>Before the first application, whether now or by the engine.</summary>
    public void Initialize()
    {
        if (_isInitialized) return;
        _isInitialized = true;
        OnInitialize();
    }

    /// <summary>Lets the next application happen although the theme is the same, because there is something new to theme.</summary>
    protected void ForgetTheme() => _theme = -1;

    protected abstract void OnApply();

    protected virtual void OnInitialize() { }

    void IThemeListener.OnThemeChanged() => Apply();

    protected override void OnEnable() => Apply();

    private void Apply()
    {
        Initialize();
        if (_theme == ThemeManager.ThemeStatic) return;
        OnApply();
        _theme = ThemeManager.ThemeStatic;
    }
}

/// <summary>The base of what paints itself in the theme's colours: when it begins to work, and after each change of theme.</summary>
public abstract class ThemePainter : Component, IThemeListener
{
    void IThemeListener.OnThemeChanged() => Paint();

    protected override void OnEnable() => Paint();

    protected abstract void Paint();
}
