/*
 * Finds the target's colour properties by reflection and writes theme colours into them, doing
 * nothing without a target.
 */
namespace Twinsight.Framework.UI.Themes;

/// <summary>Sets colour properties of any component by their names.</summary>
public sealed class ThemedColorPropertyList(Component? target, params ThemedColorProperty[] properties) : ThemedComponent
{
    protected override void OnApply()
    {
        if (target == null) return;
        foreach (var (key, name) in properties)
        {
            if (name.Length == 0 || !ThemeManager.GetColorStatic(key, out var color)) continue;
            // Finds only public properties of type SKColor; a misspelt name gives null and is
            // skipped silently.
            var property = target.GetType().GetProperty(name, typeof(SKColor));
            if (property is { CanWrite: true }) property.SetValue(target, color);
        }
    }
}
