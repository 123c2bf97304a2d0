using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Framework.UI.Themes;

/// <summary>Gives an image the theme's picture for a key.</summary>
public abstract class ThemedSpriteBase : ThemedComponent
{
    public required string Key { get; set; }

    /// <summary>The image to change; the nearest on this node or below it unless set.</summary>
    public Image? Image { get; set; }

    protected override void OnApply()
    {
        if (Image == null) Log.Error("[ThemeManager] ThemedSprite. Try Apply without image");
        else if (ThemeManager.GetSpriteStatic(Key, out var sprite)) Image.Picture = sprite;
    }

    protected override void OnInitialize() => SelectItem();

    protected virtual void SelectItem() => Image ??= Node.GetBelow<Image>(inactive: true);
}

/// <summary>Gives an image one of the common pictures.</summary>
public sealed class ThemedSpriteCommon : ThemedSpriteBase
{
    [SetsRequiredMembers]
    public ThemedSpriteCommon(CommonThemeSprite key) => Key = key.ToString();
}
