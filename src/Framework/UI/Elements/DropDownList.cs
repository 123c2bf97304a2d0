namespace Twinsight.Framework.UI.Elements;

/// <summary>The open list of a <see cref="DropDown"/>, drawn over everything else. It opens below the control, or above it if there is more room.</summary>
internal sealed class DropDownList : Component, IListSource, IPressListener
{
    private const float RowHeight = 40, Edge = 6, Gap = 10, Margin = 12;
    private const int MaxRows = 8;

    private readonly DropDown _owner;
    private readonly Template _row;
    private RecyclingList? _list;
    private Vector2 _room;

    private DropDownList(DropDown owner)
    {
        (_owner, HighlightedIndex) = (owner, owner.Chosen);
        _row = new Template("Row", node => node.Add(new Row(owner)));
    }

    public int Count => _owner.Entries.Count;

    /// <summary>The highlighted entry, which Enter chooses.</summary>
    public int HighlightedIndex { get; private set; }

    /// <summary>The number of visible entries.</summary>
    public int Page => _list == null ? 1 : Math.Max(1, (int)(_list.Node.Height / RowHeight));

    public static DropDownList Open(DropDown owner)
    {
        // Use the highest ancestor with the same scale. There, no scroll area clips the list, and it is mirrored like its control.
        var host = owner.Node;
        while (host.Get<Canvas>() == null && host.Parent is { } parent && IsAlike(parent.ToWorld, owner.Node.ToWorld)) host = parent;
        var cover = new Node("DropDownList", host).Stretch();
        cover.Add(new LayoutItem { Ignored = true });
        cover.Add(new InputCatcher());
        var list = cover.Add(new DropDownList(owner));
        list.Build(host);
        return list;
    }

    public float SizeOf(int index) => RowHeight;

    public ListCell CellFor(int index, RecyclingList list)
    {
        var row = (Row)list.Take(_row); // the template only creates rows
        row.Show(index, index == HighlightedIndex);
        return row;
    }

    /// <summary>Highlights an entry and scrolls to it. An index out of range selects the first or last entry.</summary>
    public void Highlight(int index)
    {
        if (_list == null) return;
        HighlightedIndex = Math.Clamp(index, 0, Count - 1);
        float y = Math.Clamp(_list.Area.Scrolled.Y, _list.PlaceOf(HighlightedIndex, 1), _list.PlaceOf(HighlightedIndex));
        _list.Area.Scrolled = new Vector2(0, y);
        foreach (var cell in _list.Cells) ((Row)cell).Show(cell.Index, cell.Index == HighlightedIndex);
    }

    // A click outside the list closes it and does not press anything else.
    public void OnPress(Pointer pointer)
    {
        if (pointer.PressedNode == Node) _owner.Close();
    }

    protected override void OnResize()
    {
        if (_room != Node.Size) _owner.Close();
    }

    private static bool IsAlike(Matrix3x2 one, Matrix3x2 other) => MathF.Abs(one.M11 - other.M11) + MathF.Abs(one.M22 - other.M22) < 0.001f;

    private void Build(Node host)
    {
        _room = Node.Size;
        var (rect, room) = (_owner.Node.Rect, host.Rect);
        Vector2 min = host.FromWorld(_owner.Node.WorldPoint(rect.Min)), max = host.FromWorld(_owner.Node.WorldPoint(rect.Max));
        float below = min.Y - room.Bottom - Gap - Margin, above = room.Top - max.Y - Gap - Margin;
        int rows = Math.Min(Count, MaxRows);
        bool opensUp = HeightOf(rows) > below && above > below;
        while (rows > 1 && HeightOf(rows) > (opensUp ? above : below)) rows--;
        float height = HeightOf(rows);
        float top = opensUp ? room.Top - max.Y - Gap - height : room.Top - min.Y + Gap;
        var card = Cards.Put(Node, Tone.Surface, 18).Themed(p => (p.Shadows, p.Edge) = (Elevation.Middle, new(1, Tones.Line)));
        card.Node.At(min.X - room.Left, top, rect.Width, height);
        var view = new Node("List", card.Node).Stretch(Edge, Edge, Edge, Edge);
        view.Add(new Mask { Radius = 12 });
        _list = view.Add(new RecyclingList { Source = this });
        _list.JumpTo(Math.Max(0, HighlightedIndex - (rows - 1) / 2));
    }

    private static float HeightOf(int rows) => rows * RowHeight + 2 * Edge;

    /// <summary>An entry of the list, with a tick if it is the chosen one.</summary>
    private sealed class Row(DropDown owner) : ListCell
    {
        private static readonly SKColor Hidden = SKColors.White.WithAlpha(0);
        private static readonly ControlColors Plain =
            new() { Normal = Hidden, Selected = Hidden, Disabled = Hidden, Hovered = SKColors.White.WithAlpha(128), Pressed = SKColors.White };

        private Button? _button;
        private Text? _label;
        private Image? _tick;

        public void Show(int index, bool isMarked)
        {
            if (_button == null) return;
            Node.Name = $"Entry {index}";
            _button.Colors = isMarked ? ControlColors.Unchanged : Plain;
            _label?.SetText(owner.Entries[index]);
            _tick!.Node.Active = index == owner.Chosen; // OnCreate sets it together with _button
        }

        protected override void OnCreate()
        {
            var light = Cards.Put(Node, Tone.Well, 12);
            light.Node.Stretch();
            _label = Fields.Line(Node, Words.Plain(""), Tone.Ink, end: 38);
            _label.Node.Stretch(Fields.Side - Edge, 0, 38);
            _tick = Pictures.Icon(Node, "check", 20, Tone.TealText);
            (_tick.Node.Anchor, _tick.Node.Offset) = (new Vector2(1, 0.5f), new Vector2(-18, 0));
            _button = Node.Add(new Button { Target = light });
            _button.Clicked += () => owner.Choose(Index);
        }
    }
}
