/*
 * Sets Enabled on each listed component from the theme state under its key; a null component or a
 * failed lookup leaves it as it was.
 */
namespace Twinsight.Framework.UI.Themes;

/// <summary>Switches many components on or off.</summary>
public sealed class ThemedComponentStateList : ThemedListBase<ThemedComponentStateData>
{
    protected override void Apply(ThemedComponentStateData element)
    {
        if (element.Component is { } component && ThemeManager.GetStateStatic(element.Key, out bool state)) component.Enabled = state;
    }
}
