namespace Twinsight.Framework.UI.Themes;

/// <summary>A theme colour and the name of the colour property that takes it.</summary>
public sealed record ThemedColorProperty(string Key, string Name);
