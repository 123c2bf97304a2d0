/*
 * Looks up each element's picture by key and gives it to the image before any native sizing; with
 * no image or no picture found, the element is skipped.
 */
namespace Twinsight.Framework.UI.Themes;

/// <summary>Gives many images their pictures.</summary>
public sealed class ThemedSpriteList : ThemedListBase<ThemedSpriteData>
{
    protected override void Apply(ThemedSpriteData element)
    {
        if (element.Image is not { } image || !ThemeManager.GetSpriteStatic(element.Key, out var sprite)) return;
        image.Picture = sprite;
        if (element.IsSetNativeSize) image.TakeNativeSize();
    }
}
