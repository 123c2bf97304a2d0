namespace Twinsight.Framework.UI.Themes;

/// <summary>Runs an action now and after each change of the theme: <c>node.Add(new Themed(() => plate.Color = Tones.Surface))</c>.</summary>
public sealed class Themed(Action apply) : ThemedComponent
{
    protected override void OnApply() => apply();

    // Without a theme manager the theme never changes, so apply the default theme now.
    protected override void OnInitialize()
    {
        if (ThemeManager.Instance == null) apply();
    }
}

/// <summary>The base of components that depend on the theme. While active, they apply each theme once.</summary>
public abstract class ThemedComponent : Component, IThemeListener
{
    private bool _isInitialized;
    private int _theme = -1;

    /// <summary>Initializes the component. This happens at the latest before the theme is first applied.</summary>
    public void Initialize()
    {
        if (_isInitialized) return;
        _isInitialized = true;
        OnInitialize();
    }

    /// <summary>Makes the component apply the theme again next time, even if the theme has not changed.</summary>
    protected void InvalidateTheme() => _theme = -1;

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

/// <summary>The base of components that use the theme's colours. They paint when they are activated and after each change of the theme.</summary>
public abstract class ThemePainter : Component, IThemeListener
{
    void IThemeListener.OnThemeChanged() => Paint();

    protected override void OnEnable() => Paint();

    protected abstract void Paint();
}
