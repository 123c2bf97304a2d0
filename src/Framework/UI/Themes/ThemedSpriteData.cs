namespace Twinsight.Framework.UI.Themes;

/// <summary>An image and the theme picture that it shows.</summary>
public sealed record ThemedSpriteData(Image? Image, string Key, bool IsSetNativeSize = false);
