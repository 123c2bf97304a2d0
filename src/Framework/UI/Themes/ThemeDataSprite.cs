namespace Twinsight.Framework.UI.Themes;

/// <summary>A picture of a theme under its key.</summary>
public sealed record ThemeDataSprite(string Key, Picture Value) : IKeyElement;
