using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Framework.UI.Themes;

/// <summary>Sets an image's picture from a theme key.</summary>
public abstract class ThemedSpriteBase : ThemedComponent
{
    public required string Key { get; set; }

    /// <summary>The image to change; by default the nearest one on this node or below it.</summary>
    public Image? Image { get; set; }

    protected override void OnApply()
    {
        if (Image == null) Log.Error("[ThemeManager] ThemedSprite. Try Apply without image");
        else if (ThemeManager.GetSpriteStatic(Key, out var sprite)) Image.Picture = sprite;
    }

    protected override void OnInitialize() => SelectItem();

    protected virtual void SelectItem() => Image ??= Node.GetBelow<Image>(inactive: true);
}

/// <summary>Sets an image's picture to one of the common theme pictures.</summary>
public sealed class ThemedSpriteCommon : ThemedSpriteBase
{
    [SetsRequiredMembers]
    public ThemedSpriteCommon(CommonThemeSprite key) => Key = key.ToString();
}
