using Twinsight.Workshop.Levels;

namespace Twinsight.Desktop;

/// <summary>A strip of small pictures, one for each level, to choose one from. Those in view are built first.</summary>
internal sealed class LevelStrip : Component, IListSource
{
    // Room for the frames and their shadows.
    private const float Above = 8, Below = 30;

    private readonly LevelShelf _shelf;
    private readonly float _width;
    private readonly Template _cell;
    private readonly Action<LevelSource> _choose;
    private LevelSource? _chosen;

    private LevelStrip(LevelShelf shelf, float width, Action<LevelSource> choose)
    {
        (_shelf, _width, _choose) = (shelf, width, choose);
        _cell = new Template("Level", node => node.Add(new Cell(this)));
    }

    public int Count => _shelf.Levels.Count;

    /// <summary>Puts the strip from edge to edge, with pictures of some height whose lower edge is so far from the parent's.</summary>
    public static LevelStrip Put(Node parent, LevelShelf shelf, float height, float bottom, Action<LevelSource> choose)
    {
        var node = new Node("Strip", parent).Stretch().Inset(Edge.Bottom, bottom - Below, height + Above + Below);
        node.Add(new ScrollArea { Horizontal = true, Vertical = false });
        var strip = node.Add(new LevelStrip(shelf, height * 1.6f, choose));
        float side = Measures.Of(29, phone: 19);
        node.Add(new RecyclingList { Padding = new(side, Above, side, Below), Spacing = Measures.Of(20, phone: 12), Source = strip }).Moved +=
            strip.AskForLevels;
        return strip;
    }

    public void Choose(LevelSource level)
    {
        _chosen = level;
        Node.Get<RecyclingList>()?.Renew();
        AskForLevels();
    }

    public float SizeOf(int index) => _width;

    public ListCell CellFor(int index, RecyclingList list)
    {
        var cell = (Cell)list.Take(_cell); // the template makes nothing else
        cell.Show(_shelf.Levels[index]);
        return cell;
    }

    protected override void OnCreate() => _shelf.Arrived += ShowArrived;

    protected override void OnDestroy()
    {
        _shelf.Arrived -= ShowArrived;
        _shelf.Want([]);
    }

    private void ShowArrived(LevelSource level) => Node.Get<RecyclingList>()?.Renew();

    private void AskForLevels()
    {
        if (_chosen == null || Node.Get<RecyclingList>() is not { } list) return;
        _shelf.Want(list.Cells.Select(c => _shelf.Levels[c.Index]).Prepend(_chosen).Distinct());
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
            Renew();
        }

        public override void Renew()
        {
            if (_cell == null || _rim == null || _level == null) return;
            bool arrived = strip._shelf.Has(_level, out var preview);
            _cell.Picture = preview;
            if (arrived && preview == null) _cell.ShowMissing();
            _rim.Active = _level == strip._chosen;
        }

        protected override void OnCreate()
        {
            _cell = LevelCell.Put(Node);
            // The look is made for large cells; small ones are the same, only smaller.
            _cell.Node.Size = new(160, 100);
            _cell.Node.Scale = new(strip._width / 160);
            _cell.Button.Subscribe(() => strip._choose(_level ?? throw new InvalidOperationException("An empty cell was clicked.")));
            // On the picture, so that it sinks with it.
            _rim = new Node("Rim", _cell.Node.GetBelow<Mask>()?.Node ?? Node).Stretch();
            _rim.Add(new Plate { Radius = 20, Color = SKColors.Transparent, Edge = new Line(5, Tones.Coral), CatchesInput = false });
        }
    }
}
