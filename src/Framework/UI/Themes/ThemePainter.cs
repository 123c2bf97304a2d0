namespace Twinsight.Framework.UI.Themes;

/// <summary>The base of what paints itself in the theme's colours: when it begins to work, and after each change of theme.</summary>
public abstract class ThemePainter : Component
{
    protected override void OnEnable()
    {
        ThemeManager.OnThemeChanged += Paint;
        Paint();
    }

    protected override void OnDisable() => ThemeManager.OnThemeChanged -= Paint;

    protected abstract void Paint();
}
