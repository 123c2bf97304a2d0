namespace Twinsight.Framework.UI.Themes;

/// <summary>A node and the theme state that shows or hides it.</summary>
public sealed record ThemedStateData(Node? Object, string Key);
