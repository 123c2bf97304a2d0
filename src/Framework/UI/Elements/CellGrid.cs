namespace Twinsight.Framework.UI.Elements;

/// <summary>Creates scrolling grids for any number of cells of the same size.</summary>
/// <remarks>
/// <code>
/// var grid = CellGrid.Put(screen.Body, cell => LevelCell.Put(cell));
/// grid.Show(levels.Count, (cell, index) => cell.Picture = levels[index].Preview);
/// grid.Subscribe(index => Play(levels[index]));
/// </code>
/// </remarks>
public static class CellGrid
{
    /// <summary>Creates a grid that fills the parent. The cells are in the middle column of the screen.</summary>
    /// <param name="build">Creates the content of a cell. It is stretched to the size of the cell.</param>
    /// <param name="width">The approximate width of a cell; it is adjusted so that the cells
    /// fill each row. With 184, a row has 5, 4 or 2 cells, depending on the screen.</param>
    /// <param name="ratio">The height of a cell divided by its width.</param>
    public static CellGrid<T> Put<T>(Node parent, Func<Node, T> build, float width = 184, float ratio = 1) where T : Component
    {
        var grid = new Node("Grid", parent).Stretch().Add(new CellGrid<T>(build, width, ratio));
        grid.Initialize();
        return grid;
    }
}

/// <summary>A grid that only creates the visible cells. When it appears again, it keeps its scroll position and fills the cells again.</summary>
public sealed class CellGrid<T>(Func<Node, T> build, float width, float ratio) : Component, IListSource where T : Component
{
    private const float Gap = 16, RowGap = 22, Top = 12, Bottom = 32;

    private readonly Template _row = new("Row", static node => node.Add(new Row()));
    private Action<T, int>? _fill;
    private Action<int>? _onClick;
    private float _availableWidth, _left;
    private int _count, _perRow = 1, _anchorIndex;
    private bool _lacksButtons;
    private Vector2 _cell;

    // The number of cells per row is unknown until the grid has a width.
    int IListSource.Count => _cell.Y > 0 ? (_count + _perRow - 1) / _perRow : 0;

    private Func<Node, T> Build => build;

    /// <summary>The scrolling list that contains the rows.</summary>
    public RecyclingList List => Node.GetOrAdd<RecyclingList>();

    /// <summary>Shows the given number of cells. Calling this again keeps the scroll position and the keyboard focus.</summary>
    /// <param name="fill">Fills a cell for an index. Cells are reused, so it must overwrite everything from the previous index.</param>
    public void Show(int count, Action<T, int> fill)
    {
        bool isAsLong = count == _count;
        (_count, _fill) = (count, fill);
        Measure();
        if (isAsLong) List.RefreshCells();
        else List.Reload();
    }

    /// <summary>Sets the action for clicks, which receives the index of the cell. There is only one; a new one replaces it.</summary>
    public void Subscribe(Action<int> onClick)
    {
        _onClick = onClick;
        CheckButtons();
    }

    /// <summary>Scrolls to a cell, at once or with an animation. <paramref name="inView"/> is the cell's position in the visible area, from 0 to 1.</summary>
    public void JumpTo(int index, float inView = 0.5f, float seconds = 0, Func<float, float>? ease = null)
    {
        Measure();
        _anchorIndex = index;
        List.JumpTo(index / _perRow, inView, seconds, ease);
    }

    /// <summary>Returns the content of the cell at an index; null if the cell is not visible.</summary>
    public T? Find(int index) => (List.CellOf(index / _perRow) as Row)?.Find(index % _perRow);

    float IListSource.SizeOf(int index) => _cell.Y;

    ListCell IListSource.CellFor(int index, RecyclingList list)
    {
        var row = (Row)list.Take(_row); // the template only creates rows
        row.Show(this, index);
        return row;
    }

    internal void Initialize()
    {
        List.Source = this;
        (List.Spacing, List.Padding) = (RowGap, new Padding(0, Top, 0, Bottom));
        Measure();
    }

    protected override void OnEnable() => Measure();

    protected override void OnResize() => Measure();

    private void CheckButtons()
    {
        if (_lacksButtons && _onClick != null) throw new InvalidOperationException($"The cells of '{Node.Path}' can't be clicked: each needs a SimpleButton.");
    }

    /// <summary>Updates the number and size of the cells per row for the grid's width. The same cells stay visible.</summary>
    private void Measure()
    {
        float room = Node.Width;
        if (room == _availableWidth || room <= 0) return;
        _availableWidth = room;
        float column = Measures.GetColumnWidth(room);
        int perRow = Math.Max(1, (int)MathF.Round((column + Gap) / (width + Gap)));
        // Use multiples of 4, so that the frames of the cells have enough room on phones.
        float size = MathF.Floor((column - Gap * (perRow - 1)) / perRow / 4) * 4;
        _left = (room - perRow * (size + Gap) + Gap) / 2;
        if (perRow == _perRow && size == _cell.X)
        {
            List.RefreshCells();
            return;
        }
        var (row, inView) = List.Anchor;
        if (_anchorIndex / _perRow != row) _anchorIndex = row * _perRow;
        (_perRow, _cell) = (perRow, new Vector2(size, MathF.Round(size * ratio)));
        List.Reload();
        List.JumpTo(_anchorIndex / perRow, inView);
    }

    /// <summary>A row of the grid. Its cells are created when they are first needed, and then reused.</summary>
    private sealed class Row : ListCell
    {
        private readonly List<(Node Node, T Part)> _cells = [];
        private CellGrid<T>? _grid;
        private int _first;

        public void Show(CellGrid<T> grid, int row)
        {
            (_grid, _first) = (grid, row * grid._perRow);
            RefreshContent();
        }

        public T? Find(int place) => place < _cells.Count ? _cells[place].Part : null;

        public override void RefreshContent()
        {
            if (_grid == null) return;
            for (int i = 0; i < Math.Max(_grid._perRow, _cells.Count); i++)
            {
                bool isSeen = i < _grid._perRow && _first + i < _grid._count;
                if (i == _cells.Count)
                {
                    if (!isSeen) return;
                    _cells.Add(CreateCell(_grid, i));
                }
                var (node, part) = _cells[i];
                node.Active = isSeen;
                if (!isSeen) continue;
                node.Name = $"Cell {_first + i}";
                node.At(_grid._left + i * (_grid._cell.X + Gap), 0, _grid._cell.X, _grid._cell.Y);
                _grid._fill?.Invoke(part, _first + i);
            }
        }

        private (Node, T) CreateCell(CellGrid<T> grid, int place)
        {
            var node = new Node("Cell", Node);
            var part = grid.Build(node);
            if (part.Node != node) part.Node.Stretch();
            if (node.GetBelow<Button>(inactive: true) is { } button) button.Clicked += () => grid._onClick?.Invoke(_first + place);
            else
            {
                grid._lacksButtons = true;
                grid.CheckButtons();
            }
            return (node, part);
        }
    }
}
