namespace Twinsight.Framework.UI.Themes;

/// <summary>A colour of a theme under its key.</summary>
public sealed record ThemeDataColor(string Key, SKColor Value) : IKeyElement;
