using System.Runtime.InteropServices;

namespace Twinsight.Engine;

/// <summary>Shows any number of entries in a scroll area with just the cells that are in view; the others are used again.</summary>
/// <remarks>
/// Its source may be set at any time: the cells are filled when the list can be seen, and anew each time that it comes
/// back, in the place where it was.
/// </remarks>
public sealed class RecyclingList : Component
{
    private readonly List<float> _starts = [];
    private readonly List<ListCell> _cells = [];
    private readonly Dictionary<Template, Stack<ListCell>> _spare = [];
    private IListSource? _source;
    private ScrollArea? _area;
    private Padding _padding;
    private float _spacing;
    private Tween? _jump;
    // The entry that was last put somewhere at once, as long as nothing has moved the list since.
    private (int Index, float InView, float Scrolled)? _put;
    private bool _filling, _renewing, _isStale;

    /// <summary>Raised after the list has moved and its cells are in place.</summary>
    public event Action? Moved;

    /// <summary>The entries; setting it loads them from the start.</summary>
    public IListSource? Source
    {
        get => _source;
        set
        {
            _source = value;
            Reload(0);
        }
    }

    /// <summary>The scroll area on the same node, which is made if there is none. The list runs the way that it scrolls.</summary>
    public ScrollArea Area => _area ??= Node.Need<ScrollArea>();

    public Padding Padding
    {
        get => _padding;
        set { _padding = value; Reload(); }
    }

    public float Spacing
    {
        get => _spacing;
        set { _spacing = value; Reload(); }
    }

    /// <summary>Whether an entry that is put into the view's middle may stand a little lower, so that the first one in view isn't cut.</summary>
    public bool StartsWhole { get; set; }

    /// <summary>The place in the whole: 0 is the start, 1 the end.</summary>
    public float Position
    {
        get => Range > 0 ? Scrolled / Range : 0;
        set => ScrollTo(value * Range);
    }

    /// <summary>The first entry of which something is in view; -1 when there is none.</summary>
    public int First => _cells.Count > 0 ? _cells[0].Index : -1;

    /// <summary>The last entry of which something is in view; -1 when there is none.</summary>
    public int Last => _cells.Count > 0 ? _cells[^1].Index : -1;

    /// <summary>What stays in its place when the window changes: the entry that was last put somewhere, else the first in view.</summary>
    public (int Index, float InView) Anchor => _put is { } put ? (put.Index, put.InView) : (IndexAt(Scrolled), 0);

    /// <summary>The cells in view, in the order of their entries.</summary>
    public IReadOnlyList<ListCell> Cells => _cells;

    /// <summary>The cell that shows an entry; null when that is out of view.</summary>
    public ListCell? CellOf(int index) => First >= 0 && index >= First && index <= Last ? _cells[index - First] : null;

    /// <summary>A cell built from a template, one that was used before if possible. It is active, so that its parts can be found.</summary>
    public ListCell Take(Template template)
    {
        if (_spare.TryGetValue(template, out var spare) && spare.TryPop(out var used))
        {
            // The list itself may have come back in this moment, and this cell's turn would be later.
            if (!used.Node.ActiveInTree) used.Node.Active = false;
            used.Node.Active = true;
            return used;
        }
        var cell = template.Create(Area.Content).Need<ListCell>();
        cell.Template = template;
        return cell;
    }

    /// <summary>Asks the source for everything again, at a place from 0 to 1 or where the list is.</summary>
    public void Reload(float? position = null)
    {
        if (Node == null) return;
        _jump?.Stop();
        while (_cells.Count > 0) Recycle(_cells.Count - 1);
        Measure();
        if (position is { } at) Position = at;
        else ScrollTo(Math.Min(Scrolled, Range));
        Fill();
    }

    /// <summary>Has the cells in view show their data anew: at once, or when the cells that are being filled are in place.</summary>
    public void Renew()
    {
        _isStale = true;
        if (_filling || _renewing) return;
        _renewing = true;
        try
        {
            // A cell that asks for it whenever it is filled gets it once more, not for ever.
            for (int time = 0; time < 2 && _isStale; time++)
            {
                _isStale = false;
                foreach (var cell in _cells) cell.Renew();
            }
        }
        finally
        {
            _renewing = _isStale = false;
        }
    }

    /// <summary>How far the list is scrolled when an entry stands at a part of the view: 0 at its start, 0.5 in its middle.</summary>
    public float PlaceOf(int index, float inView = 0)
    {
        if (_starts.Count == 0) Measure();
        if (_starts.Count < 2) return 0;
        index = Math.Clamp(index, 0, _starts.Count - 2);
        float size = _starts[index + 1] - _starts[index] - _spacing;
        // The first entry at the start of the view leaves the padding before it in sight.
        float before = inView == 0 && index == 0 ? Before : 0;
        float place = Math.Clamp(_starts[index] - before - (ViewSize - size) * inView, 0, Range);
        return StartsWhole && inView > 0 && place < Range ? WholeBefore(place) : place;
    }

    /// <summary>The last place up to this one at which the view begins with a whole entry.</summary>
    public float WholeBefore(float place) => _starts[IndexAt(place + Before)] - Before;

    /// <summary>Scrolls until an entry stands at a part of the view, at once or in so many seconds.</summary>
    /// <param name="ease">How it moves meanwhile; without one it starts and ends softly.</param>
    public void JumpTo(int index, float inView = 0, float seconds = 0, Func<float, float>? ease = null, Action? done = null)
    {
        _jump?.Stop();
        float to = PlaceOf(index, inView);
        if (seconds > 0)
        {
            _jump = Tween.Value(Scrolled, to, seconds, ScrollTo, this).Ease(ease ?? Easing.InOutCubic).InRealTime();
            if (done != null) _jump.OnEnd(done);
            return;
        }
        ScrollTo(to);
        _put = (index, inView, to);
        done?.Invoke();
    }

    protected override void OnCreate()
    {
        Area.Moved += OnMoved;
        Area.Content.Add(new Waker(this));
    }

    protected override void OnDestroy()
    {
        if (Area.IsAlive()) Area.Moved -= OnMoved;
    }

    protected override void OnResize()
    {
        foreach (var cell in _cells) Place(cell);
        if (_put is { } put) JumpTo(put.Index, put.InView);
        Fill();
    }

    protected override void OnUpdate()
    {
        if (Area.IsDragged) _jump?.Stop();
    }

    private int Axis => Area.Horizontal ? 0 : 1;

    private float Before => _padding.Before(Axis);

    private float Scrolled => Area.Scrolled[Axis];

    private float ViewSize => Node.Size[Axis];

    private float Range => Math.Max(0, Area.Content.Size[Axis] - ViewSize);

    private void ScrollTo(float distance) => Area.Scrolled = Axis == 0 ? new Vector2(distance, 0) : new Vector2(0, distance);

    private void OnMoved()
    {
        // A new size of the window may move it by a hair.
        if (_put is { } put && MathF.Abs(Scrolled - put.Scrolled) > 0.5f) _put = null;
        Fill();
        Moved?.Invoke();
    }

    private void Measure()
    {
        _starts.Clear();
        float at = Before;
        int count = _source?.Count ?? 0;
        for (int i = 0; i < count; i++)
        {
            _starts.Add(at);
            at += _source!.SizeOf(i) + _spacing; // without a source the count is 0
        }
        _starts.Add(at);
        float size = at - (count > 0 ? _spacing : 0) + _padding.Along(Axis) - Before;
        if (Axis == 0) Area.Content.Width = size;
        else Area.Content.Height = size;
    }

    /// <summary>Gives back the cells that left the view and takes cells for the entries that came into it.</summary>
    private void Fill()
    {
        if (_source == null || _filling || !Area.Content.ActiveInTree) return;
        _filling = true;
        try
        {
            float from = Scrolled, to = from + ViewSize;
            int first = IndexAt(from), last = _starts.Count > 1 ? IndexAt(to) : -1;
            for (int i = _cells.Count - 1; i >= 0; i--)
                if (_cells[i].Index < first || _cells[i].Index > last) Recycle(i);
            for (int index = first, slot = 0; index <= last; index++, slot++)
            {
                if (slot < _cells.Count && _cells[slot].Index == index) continue;
                var cell = _source.CellFor(index, this);
                // The keyboard does not stay on a cell that shows something else now.
                if (cell.Index != index && App.Current.Input.Focus.Control?.Node.IsWithin(cell.Node) == true) App.Current.Input.Focus.Set(null);
                cell.Index = index;
                cell.Node.Active = true;
                _cells.Insert(slot, cell);
                Place(cell);
            }
            Hide();
            // What reaches over a cell's edge lies on the cell before it, whichever was made first.
            for (int slot = 0; slot < _cells.Count; slot++)
                if (Area.Content.ChildList[slot] != _cells[slot].Node) _cells[slot].Node.Index = slot;
        }
        finally
        {
            _filling = false;
        }
        if (_isStale) Renew();
    }

    /// <summary>The entry at a distance from the start; where there is a gap, the one before it.</summary>
    private int IndexAt(float distance)
    {
        int found = CollectionsMarshal.AsSpan(_starts).BinarySearch(distance);
        return Math.Clamp(found >= 0 ? found : ~found - 1, 0, Math.Max(0, _starts.Count - 2));
    }

    private void Recycle(int slot)
    {
        var cell = _cells[slot];
        _cells.RemoveAt(slot);
        if (!cell.IsAlive() || cell.Template == null) return;
        _source?.WillRecycle(cell);
        CollectionsMarshal.GetValueRefOrAddDefault(_spare, cell.Template, out _) ??= new Stack<ListCell>();
        _spare[cell.Template].Push(cell);
    }

    /// <summary>Switches off what nobody took again; before that, a cell that only changes its entry stays on.</summary>
    private void Hide()
    {
        foreach (var spare in _spare.Values)
            foreach (var cell in spare) cell.Node.Active = false;
    }

    private void Place(ListCell cell)
    {
        int across = 1 - Axis;
        float room = Node.Size[across] - _padding.Along(across);
        var wish = Wish.Of(cell.Node, across);
        float size = wish.Silent || wish.Flexible > 0 ? room : Math.Min(room, wish.Preferred);
        float spare = (room - size) / 2;
        cell.Node.Inset(across == 0 ? Edge.Left : Edge.Top, _padding.Before(across) + spare, size);
        cell.Node.Inset(across == 0 ? Edge.Top : Edge.Left, _starts[cell.Index], _starts[cell.Index + 1] - _starts[cell.Index] - _spacing);
    }

    /// <summary>Fills the list when its content becomes active, which it is only after the list.</summary>
    private sealed class Waker(RecyclingList list) : Component
    {
        protected override void OnEnable() => list.Reload();
    }
}
