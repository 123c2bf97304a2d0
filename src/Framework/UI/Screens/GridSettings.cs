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
