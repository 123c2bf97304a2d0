/*
 * Colours an entry's graphic from its theme key, skipping entries without a graphic or with a key
 * that isn't found.
 */
namespace Twinsight.Framework.UI.Themes;

/// <summary>Colours many graphics.</summary>
public sealed class ThemedColorList : ThemedListBase<ThemedColorData>
{
    protected override void Apply(ThemedColorData element)
    {
        if (element.Graphic is { } graphic && ThemeManager.GetColorStatic(element.Key, out var color))
            graphic.Color = element.UseAlpha ? color : color.WithAlpha(graphic.Color.Alpha);
    }
}
