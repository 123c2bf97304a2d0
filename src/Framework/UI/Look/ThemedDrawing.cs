namespace Twinsight.Framework.UI.Look;

/// <summary>A drawing whose shapes take their colours from the theme, and are drawn anew when it changes.</summary>
public abstract class ThemedDrawing : Drawing
{
    protected override void OnEnable() => ThemeManager.OnThemeChanged += Changed;

    protected override void OnDisable() => ThemeManager.OnThemeChanged -= Changed;
}
