using Twinsight.Workshop.Levels;

namespace Twinsight.Desktop;

/// <summary>A horizontal list of previews from which a level can be chosen. Visible levels are built first.</summary>
internal sealed class LevelStrip : Component, IListSource
{
    // The space for frames and shadows.
    private const float Above = 8, Below = 30;

    private readonly ShippedLevels _levels;
    private readonly float _width;
    private readonly Template _cell;
    private readonly Action<LevelSource> _choose;
    private LevelSource? _chosen;

    private LevelStrip(ShippedLevels levels, float width, Action<LevelSource> choose)
    {
        (_levels, _width, _choose) = (levels, width, choose);
        _cell = new Template("Level", node => node.Add(new Cell(this)));
    }

    public int Count => _levels.Levels.Count;

    /// <summary>Creates the list across the whole width of the parent, with previews of the given height at a distance from the bottom.</summary>
    public static LevelStrip Put(Node parent, ShippedLevels levels, float height, float bottom, Action<LevelSource> choose)
    {
        var node = new Node("Strip", parent).Stretch().Inset(Edge.Bottom, bottom - Below, height + Above + Below);
        node.Add(new ScrollArea { Horizontal = true, Vertical = false });
        var strip = node.Add(new LevelStrip(levels, height * 1.6f, choose));
        float side = Measures.Of(29, phone: 19);
        node.Add(new RecyclingList { Padding = new(side, Above, side, Below), Spacing = Measures.Of(20, phone: 12), Source = strip }).Moved +=
            strip.RequestVisibleLevels;
        return strip;
    }

    public void Choose(LevelSource level)
    {
        _chosen = level;
        Node.Get<RecyclingList>()?.RefreshCells();
        RequestVisibleLevels();
    }

    public float SizeOf(int index) => _width;

    public ListCell CellFor(int index, RecyclingList list)
    {
        var cell = (Cell)list.Take(_cell); // the template only creates cells of this type
        cell.Show(_levels.Levels[index]);
        return cell;
    }

    protected override void OnCreate() => _levels.BuildFinished += RefreshCells;

    protected override void OnDestroy()
    {
        _levels.BuildFinished -= RefreshCells;
        _levels.RequestLevels([]);
    }

    private void RefreshCells(LevelSource level) => Node.Get<RecyclingList>()?.RefreshCells();

    private void RequestVisibleLevels()
    {
        if (_chosen == null || Node.Get<RecyclingList>() is not { } list) return;
        _levels.RequestLevels(list.Cells.Select(c => _levels.Levels[c.Index]).Prepend(_chosen).Distinct());
    }

    private sealed class Cell(LevelStrip strip) : ListCell
    {
        private LevelCell? _cell;
        private Node? _rim;
        private LevelSource? _level;

        public void Show(LevelSource level)
        {
            _level = level;
            Node.Name = level.Name;
            RefreshContent();
        }

        public override void RefreshContent()
        {
            if (_cell == null || _rim == null || _level == null) return;
            bool arrived = strip._levels.Has(_level, out var preview);
            _cell.Picture = preview;
            if (arrived && preview == null) _cell.ShowMissing();
            _rim.Active = _level == strip._chosen;
        }

        protected override void OnCreate()
        {
            _cell = LevelCell.Put(Node);
            // The cell is designed for this size, so scale it down instead of resizing it.
            _cell.Node.Size = new(160, 100);
            _cell.Node.Scale = new(strip._width / 160);
            _cell.Button.Subscribe(() => strip._choose(_level ?? throw new InvalidOperationException("The clicked cell has no level.")));
            // A child of the picture, so that it moves with the picture when the cell is pressed.
            _rim = new Node("Rim", _cell.Node.GetBelow<Mask>()?.Node ?? Node).Stretch();
            _rim.Add(new Plate { Radius = 20, Color = SKColors.Transparent, Edge = new Line(5, Tones.Coral), CatchesInput = false });
        }
    }
}
