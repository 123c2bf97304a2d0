namespace Twinsight.Framework.UI.Themes;

/// <summary>A state of a theme under its key.</summary>
public sealed record ThemeDataBool(string Key, bool Value) : IKeyElement;
