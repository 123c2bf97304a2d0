namespace Twinsight.Framework.UI.Screens;

/// <summary>How a grid is laid out.</summary>
public sealed record GridSettings
{
    public Padding Padding { get; init; }

    public Vector2 CellSize { get; init; }

    public Vector2 Spacing { get; init; }

    /// <summary>The corner of the first cell, as an anchor.</summary>
    public Vector2 StartCorner { get; init; } = new(0, 1);

    /// <summary>Fills one column after the other instead of one row after the other.</summary>
    public bool DownFirst { get; init; }

    public Vector2 ChildAlignment { get; init; } = new(0, 1);

    public GridLimit Constraint { get; init; }

    public int ConstraintCount { get; init; } = 1;
}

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

/// <summary>How a row or column is laid out.</summary>
public readonly record struct LayoutGroupSettings(
    float Spacing, Padding Padding, bool ChildControlWidth, bool ChildControlHeight, bool ChildForceExpandWidth, bool ChildForceExpandHeight);

/// <summary>Where a node is and how large.</summary>
public sealed record RectNodeSettings
{
    public Vector2 AnchorMin { get; init; } = new(0.5f);

    public Vector2 AnchorMax { get; init; } = new(0.5f);

    public Vector2 Pivot { get; init; } = new(0.5f);

    public Vector2 SizeDelta { get; init; }

    public Vector2 AnchoredPosition { get; init; }
}
