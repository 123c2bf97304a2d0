namespace Twinsight.Framework.UI.Screens;

/// <summary>The layout of a grid.</summary>
public sealed record GridSettings
{
    public Padding Padding { get; init; }

    public Vector2 CellSize { get; init; }

    public Vector2 Spacing { get; init; }

    /// <summary>The corner in which the first cell is placed, as an anchor.</summary>
    public Vector2 StartCorner { get; init; } = new(0, 1);

    /// <summary>Whether the cells fill the grid column by column instead of row by row.</summary>
    public bool DownFirst { get; init; }

    public Vector2 ChildAlignment { get; init; } = new(0, 1);

    public GridLimit Constraint { get; init; }

    public int ConstraintCount { get; init; } = 1;
}

/// <summary>The size that an element requests from its layout; -1 uses the content's size.</summary>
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

/// <summary>The layout of a row or column.</summary>
public readonly record struct LayoutGroupSettings(
    float Spacing, Padding Padding, bool ChildControlWidth, bool ChildControlHeight, bool ChildForceExpandWidth, bool ChildForceExpandHeight);

/// <summary>The position and size of a node.</summary>
public sealed record RectNodeSettings
{
    public Vector2 AnchorMin { get; init; } = new(0.5f);

    public Vector2 AnchorMax { get; init; } = new(0.5f);

    public Vector2 Pivot { get; init; } = new(0.5f);

    public Vector2 SizeDelta { get; init; }

    public Vector2 AnchoredPosition { get; init; }
}
