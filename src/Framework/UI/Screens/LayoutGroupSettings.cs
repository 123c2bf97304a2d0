namespace Twinsight.Framework.UI.Screens;

/// <summary>How a row or column is laid out.</summary>
public readonly record struct LayoutGroupSettings(
    float Spacing, Padding Padding, bool ChildControlWidth, bool ChildControlHeight, bool ChildForceExpandWidth, bool ChildForceExpandHeight);
