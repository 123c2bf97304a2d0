/*
 * Sets Active on each listed node from the theme state under its key; a null node or a failed
 * lookup changes nothing.
 */
namespace Twinsight.Framework.UI.Themes;

/// <summary>Shows or hides many nodes.</summary>
public sealed class ThemedStateList : ThemedListBase<ThemedStateData>
{
    protected override void Apply(ThemedStateData element)
    {
        if (element.Object is { } node && ThemeManager.GetStateStatic(element.Key, out bool state)) node.Active = state;
    }
}
