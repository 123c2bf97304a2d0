using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Framework.UI.Themes;

/// <summary>Gives an image one of the common pictures.</summary>
public sealed class ThemedSpriteCommon : ThemedSpriteBase
{
    [SetsRequiredMembers]
    public ThemedSpriteCommon(CommonThemeSprite key) => Key = key.ToString();
}
