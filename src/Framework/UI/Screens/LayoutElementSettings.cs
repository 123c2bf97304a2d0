namespace Twinsight.Framework.UI.Screens;

/// <summary>The room that an element wants; -1 leaves a size to its content.</summary>
public sealed record LayoutElementSettings
{
    public float MinWidth { get; init; } = -1;

    public float PreferredWidth { get; init; } = -1;

    public float FlexibleWidth { get; init; } = -1;

    public float MinHeight { get; init; } = -1;

    public float PreferredHeight { get; init; } = -1;

    public float FlexibleHeight { get; init; } = -1;

    public int LayoutPriority { get; init; }
}
