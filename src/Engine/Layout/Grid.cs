namespace Twinsight.Engine;

/// <summary>Arranges its node's children in cells of equal size.</summary>
public sealed class Grid : Arranger
{
    private Vector2 _cell = new(100), _spacing, _start = new(0, 1);
    private bool _downFirst;
    private GridLimit _limit;
    private int _count = 1;

    public Vector2 Cell { get => _cell; set => Set(ref _cell, value); }

    public Vector2 Spacing { get => _spacing; set => Set(ref _spacing, value); }

    /// <summary>The corner of the first cell as an anchor: (0, 1) is the upper left.</summary>
    public Vector2 Start { get => _start; set => Set(ref _start, value); }

    /// <summary>Whether to fill column by column instead of row by row.</summary>
    public bool DownFirst { get => _downFirst; set => Set(ref _downFirst, value); }

    public GridLimit Limit { get => _limit; set => Set(ref _limit, value); }

    /// <summary>The number of columns or rows, if <see cref="Limit"/> fixes one of them.</summary>
    public int Count { get => _count; set => Set(ref _count, Math.Max(1, value)); }

    internal override SizeRequest Measure(int axis)
    {
        int children = CountChildren();
        if (_limit != GridLimit.Room || axis == 1)
        {
            var (columns, rows) = Shape(children);
            float size = Length(axis, axis == 0 ? columns : rows);
            return new SizeRequest(size, size, 0);
        }
        return new SizeRequest(Length(0, Math.Min(1, children)), Length(0, (int)Math.Ceiling(Math.Sqrt(children))), 0);
    }

    internal override void Place(int axis)
    {
        if (axis == 0)
        {
            // The positions may depend on the height, which isn't known yet, but the children need their width now.
            foreach (var child in Node.ChildList)
                if (IsIncluded(child)) child.Size = _cell;
            return;
        }
        var (columns, rows) = Shape(CountChildren());
        var size = Node.Size;
        float left = Padding.Left + GetLeadingSpace(0, size.X - Length(0, columns)), top = Padding.Top + GetLeadingSpace(1, size.Y - Length(1, rows));
        int index = 0;
        foreach (var child in Node.ChildList)
        {
            if (!IsIncluded(child)) continue;
            var (column, row) = _downFirst ? (index / rows, index % rows) : (index % columns, index / columns);
            if (_start.X > 0.5f) column = columns - 1 - column;
            if (_start.Y < 0.5f) row = rows - 1 - row;
            PutAt(child, 0, left + column * (_cell.X + _spacing.X), _cell.X);
            PutAt(child, 1, top + row * (_cell.Y + _spacing.Y), _cell.Y);
            index++;
        }
    }

    private int CountChildren()
    {
        int count = 0;
        foreach (var child in Node.ChildList)
            if (IsIncluded(child)) count++;
        return count;
    }

    /// <summary>Returns the number of used columns and rows.</summary>
    private (int Columns, int Rows) Shape(int children)
    {
        if (children == 0) return (0, 0);
        bool byRows = _limit == GridLimit.Rows || _limit == GridLimit.Room && _downFirst;
        int fixedCount = Math.Min(children, _limit == GridLimit.Room ? Fitting(_downFirst ? 1 : 0) : _count);
        int other = (children + fixedCount - 1) / fixedCount;
        return byRows ? (other, fixedCount) : (fixedCount, other);
    }

    private int Fitting(int axis)
    {
        float step = _cell[axis] + _spacing[axis];
        // The tolerance prevents a grid that exactly fits its content from losing a column by rounding.
        return step <= 0 ? 1 : Math.Max(1, (int)((Node.Size[axis] - Padding.GetTotal(axis) + _spacing[axis]) / step + 0.001f));
    }

    private float Length(int axis, int cells) =>
        Padding.GetTotal(axis) + cells * _cell[axis] + Math.Max(0, cells - 1) * _spacing[axis];
}
