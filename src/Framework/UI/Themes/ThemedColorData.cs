namespace Twinsight.Framework.UI.Themes;

/// <summary>A graphic and the theme colour that it takes.</summary>
public sealed record ThemedColorData(Graphic? Graphic, string Key, bool UseAlpha = true);
