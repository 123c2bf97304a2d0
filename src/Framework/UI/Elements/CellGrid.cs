namespace Twinsight.Framework.UI.Elements;

/// <summary>Puts grids of any number of equal cells.</summary>
/// <remarks>
/// <code>
/// var grid = CellGrid.Put(screen.Body, cell => LevelCell.Put(cell));
/// grid.Show(levels.Count, (cell, index) => cell.Picture = levels[index].Preview);
/// grid.Subscribe(index => Play(levels[index]));
/// </code>
/// </remarks>
public static class CellGrid
{
    /// <summary>Puts a grid over the whole parent. Its cells stand in the column that screens have in their middle, and it scrolls.</summary>
    /// <param name="build">Builds the content of a cell, which becomes as large as the cell.</param>
    /// <param name="width">Of a cell, roughly: each row is filled. 184 makes 5, 4 or 2 cells, depending on the screen.</param>
    /// <param name="ratio">How much higher than wide a cell is.</param>
    public static CellGrid<T> Put<T>(Node parent, Func<Node, T> build, float width = 184, float ratio = 1) where T : Component
    {
        var grid = new Node("Grid", parent).Stretch().Add(new CellGrid<T>(build, width, ratio));
        grid.Begin();
        return grid;
    }
}

/// <summary>A grid that only has the cells in view. Each time that it appears it fills them anew, in the place where it was.</summary>
public sealed class CellGrid<T>(Func<Node, T> build, float width, float ratio) : Component, IListSource where T : Component
{
    private const float Gap = 16, RowGap = 22, Top = 12, Bottom = 32;

    private readonly Template _row = new("Row", static node => node.Add(new Row()));
    private Action<T, int>? _fill;
    private Action<int>? _onClick;
    private float _room, _left;
    private int _count, _perRow = 1, _put;
    private bool _lacksButtons;
    private Vector2 _cell;

    // Before the grid has a width, nobody knows what a row is.
    int IListSource.Count => _cell.Y > 0 ? (_count + _perRow - 1) / _perRow : 0;

    private Func<Node, T> Build => build;

    /// <summary>The list of the rows.</summary>
    public RecyclingList List => Node.Need<RecyclingList>();

    /// <summary>Shows so many cells. Called again it stays where it was, and the keyboard too.</summary>
    /// <param name="fill">Puts an entry into a cell, which may have shown another one before.</param>
    public void Show(int count, Action<T, int> fill)
    {
        bool isAsLong = count == _count;
        (_count, _fill) = (count, fill);
        Measure();
        if (isAsLong) List.Renew();
        else List.Reload();
    }

    /// <summary>The one action that hears of clicks, with the index of the cell.</summary>
    public void Subscribe(Action<int> onClick)
    {
        _onClick = onClick;
        CheckButtons();
    }

    /// <summary>Scrolls until a cell stands at a part of the view, at once or in so many seconds.</summary>
    public void JumpTo(int index, float inView = 0.5f, float seconds = 0, Func<float, float>? ease = null)
    {
        Measure();
        _put = index;
        List.JumpTo(index / _perRow, inView, seconds, ease);
    }

    /// <summary>What shows an entry; null while that is out of view.</summary>
    public T? Find(int index) => (List.CellOf(index / _perRow) as Row)?.Find(index % _perRow);

    float IListSource.SizeOf(int index) => _cell.Y;

    ListCell IListSource.CellFor(int index, RecyclingList list)
    {
        var row = (Row)list.Take(_row); // the template makes nothing else
        row.Show(this, index);
        return row;
    }

    internal void Begin()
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

    /// <summary>Decides how many cells a row has. What was in view stays there when that changes.</summary>
    private void Measure()
    {
        float room = Node.Width;
        if (room == _room || room <= 0) return;
        _room = room;
        float column = Measures.Column(room);
        int perRow = Math.Max(1, (int)MathF.Round((column + Gap) / (width + Gap)));
        // Whole steps, so that the cells' frames have room within the column of a phone.
        float size = MathF.Floor((column - Gap * (perRow - 1)) / perRow / 4) * 4;
        _left = (room - perRow * (size + Gap) + Gap) / 2;
        if (perRow == _perRow && size == _cell.X)
        {
            List.Renew();
            return;
        }
        var (row, inView) = List.Anchor;
        if (_put / _perRow != row) _put = row * _perRow;
        (_perRow, _cell) = (perRow, new Vector2(size, MathF.Round(size * ratio)));
        List.Reload();
        List.JumpTo(_put / perRow, inView);
    }

    /// <summary>A row, with as many cells as it ever had to show.</summary>
    private sealed class Row : ListCell
    {
        private readonly List<(Node Node, T Part)> _cells = [];
        private CellGrid<T>? _grid;
        private int _first;

        public void Show(CellGrid<T> grid, int row)
        {
            (_grid, _first) = (grid, row * grid._perRow);
            Renew();
        }

        public T? Find(int place) => place < _cells.Count ? _cells[place].Part : null;

        public override void Renew()
        {
            if (_grid == null) return;
            for (int i = 0; i < Math.Max(_grid._perRow, _cells.Count); i++)
            {
                bool isSeen = i < _grid._perRow && _first + i < _grid._count;
                if (i == _cells.Count)
                {
                    if (!isSeen) return;
                    _cells.Add(Make(_grid, i));
                }
                var (node, part) = _cells[i];
                node.Active = isSeen;
                if (!isSeen) continue;
                node.Name = $"Cell {_first + i}";
                node.At(_grid._left + i * (_grid._cell.X + Gap), 0, _grid._cell.X, _grid._cell.Y);
                _grid._fill?.Invoke(part, _first + i);
            }
        }

        private (Node, T) Make(CellGrid<T> grid, int place)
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
