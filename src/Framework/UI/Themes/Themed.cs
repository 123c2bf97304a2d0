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
