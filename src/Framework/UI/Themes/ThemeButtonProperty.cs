namespace Twinsight.Framework.UI.Themes;

/// <summary>The theme colour that a button takes in one state.</summary>
/// <param name="UseAlpha">Off: the state keeps its own transparency.</param>
public sealed record ThemeButtonProperty(ButtonState State, string Key, bool UseAlpha = true);
