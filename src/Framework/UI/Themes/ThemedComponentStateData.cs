namespace Twinsight.Framework.UI.Themes;

/// <summary>A component and the theme state that switches it.</summary>
public sealed record ThemedComponentStateData(Component? Component, string Key);
