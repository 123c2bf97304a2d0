namespace Twinsight.Framework.UI.Themes;

/// <summary>The base of everything that takes its look from the theme: it applies once for each theme, while it works.</summary>
public abstract class ThemedComponent : Component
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

    protected override void OnEnable()
    {
        ThemeManager.OnThemeChanged += Apply;
        Apply();
    }

    protected override void OnDisable() => ThemeManager.OnThemeChanged -= Apply;

    private void Apply()
    {
        Initialize();
        if (_theme == ThemeManager.ThemeStatic) return;
        OnApply();
        _theme = ThemeManager.ThemeStatic;
    }
}
