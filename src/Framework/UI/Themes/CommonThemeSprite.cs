namespace Twinsight.Framework.UI.Themes;

/// <summary>The picture keys that every screen and every feature may use.</summary>
public enum CommonThemeSprite { None = 0, Background = 30, Background2 = 31 }
