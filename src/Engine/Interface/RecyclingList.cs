using System.Runtime.InteropServices;

namespace Twinsight.Engine;

/// <summary>Shows any number of entries in a scroll area, but creates cells only for those in view and reuses them.</summary>
/// <remarks>
/// The source may be set at any time. The cells are filled when the list becomes visible, and again each time that it reappears, at the same
/// position.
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
    private int _goal;
    // The entry that the list last jumped to; null once the list has moved since.
    private (int Index, float InView, float Scrolled)? _lastJump;
    private bool _filling, _renewing, _isStale;

    /// <summary>Raised after the list has scrolled and its cells are in place, and after it was shown again.</summary>
    public event Action? Moved;

    /// <summary>The source of the entries. Setting it reloads the list from the start.</summary>
    public IListSource? Source
    {
        get => _source;
        set
        {
            _source = value;
            Reload(0);
        }
    }

    /// <summary>The scroll area on the same node, added if there is none. Its direction is that of the list.</summary>
    public ScrollArea Area => _area ??= Node.GetOrAdd<ScrollArea>();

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

    /// <summary>Whether <see cref="PlaceOf"/> avoids cutting off the first entry in view, by placing the requested entry slightly lower.</summary>
    public bool IsAlignedToEntries { get; set; }

    /// <summary>The scroll position: 0 is the start, 1 the end.</summary>
    public float Position
    {
        get => Range > 0 ? Scrolled / Range : 0;
        set => ScrollTo(value * Range);
    }

    /// <summary>The index of the first entry that is at least partly in view; -1 for none.</summary>
    public int First => _cells.Count > 0 ? _cells[0].Index : -1;

    /// <summary>The index of the last entry that is at least partly in view; -1 for none.</summary>
    public int Last => _cells.Count > 0 ? _cells[^1].Index : -1;

    /// <summary>The entry that keeps its place when the window is resized: the one that the list last jumped to, else the first in view.</summary>
    public (int Index, float InView) Anchor => _lastJump is { } put ? (put.Index, put.InView) : (IndexAt(Scrolled), 0);

    /// <summary>The index of the entry that the list is scrolling to after <see cref="JumpTo"/>; null when it isn't.</summary>
    public int? Goal => _jump is { IsActive: true } ? _goal : null;

    /// <summary>The cells in view, in the order of the entries.</summary>
    public IReadOnlyList<ListCell> Cells => _cells;

    /// <summary>Returns the cell that shows an entry, or null when the entry is out of view.</summary>
    public ListCell? CellOf(int index) => First >= 0 && index >= First && index <= Last ? _cells[index - First] : null;

    /// <summary>Returns an active cell for a template, reusing an old one if possible.</summary>
    public ListCell Take(Template template)
    {
        if (_spare.TryGetValue(template, out var spare) && spare.TryPop(out var used))
        {
            // If the list itself is just being activated, the cell would only be activated later. Toggling it does so now.
            if (!used.Node.ActiveInTree) used.Node.Active = false;
            used.Node.Active = true;
            return used;
        }
        var cell = template.Create(Area.Content).GetOrAdd<ListCell>();
        cell.Template = template;
        return cell;
    }

    /// <summary>Reloads all entries from the source, at a position from 0 to 1, or at the current one.</summary>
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

    /// <summary>Updates all cells in view with current data. While cells are being filled, this waits until that is done.</summary>
    public void RefreshCells()
    {
        _isStale = true;
        if (_filling || _renewing) return;
        _renewing = true;
        try
        {
            // A cell may call this method from its own update; the limit of two rounds prevents an endless loop.
            for (int time = 0; time < 2 && _isStale; time++)
            {
                _isStale = false;
                foreach (var cell in _cells) cell.RefreshContent();
            }
        }
        finally
        {
            _renewing = _isStale = false;
        }
    }

    /// <summary>Returns the scroll distance at which an entry is at the given part of the view: 0 is its start, 0.5 its middle.</summary>
    public float PlaceOf(int index, float inView = 0)
    {
        if (_starts.Count == 0) Measure();
        if (_starts.Count < 2) return 0;
        index = Math.Clamp(index, 0, _starts.Count - 2);
        float size = _starts[index + 1] - _starts[index] - _spacing;
        // The first entry at the start of the view also shows the padding before it.
        float before = inView == 0 && index == 0 ? StartPadding : 0;
        float place = Math.Clamp(_starts[index] - before - (ViewSize - size) * inView, 0, Range);
        return IsAlignedToEntries && inView > 0 && place < Range ? SnapToEntry(place) : place;
    }

    /// <summary>Returns the nearest scroll distance at or before the given one at which no entry is cut off at the start of the view.</summary>
    public float SnapToEntry(float place) => _starts[IndexAt(place + StartPadding)] - StartPadding;

    /// <summary>Scrolls an entry to the given part of the view, at once or over some seconds.</summary>
    /// <param name="ease">The easing of the movement; null for a soft start and end.</param>
    public void JumpTo(int index, float inView = 0, float seconds = 0, Func<float, float>? ease = null, Action? done = null)
    {
        _jump?.Stop();
        float to = PlaceOf(index, inView);
        if (seconds > 0)
        {
            _goal = index;
            _jump = Tween.Value(Scrolled, to, seconds, ScrollTo, this).Ease(ease ?? Easing.InOutCubic).InRealTime();
            if (done != null) _jump.OnEnd(done);
            return;
        }
        ScrollTo(to);
        _lastJump = (index, inView, to);
        done?.Invoke();
    }

    protected override void OnCreate()
    {
        Area.Moved += OnMoved;
        Area.Wheeled += StopJump;
        Area.Content.Add(new ReloadOnEnable(this));
    }

    protected override void OnDestroy()
    {
        if (!Area.IsAlive()) return;
        Area.Moved -= OnMoved;
        Area.Wheeled -= StopJump;
    }

    protected override void OnResize()
    {
        foreach (var cell in _cells) Place(cell);
        if (_lastJump is { } put) JumpTo(put.Index, put.InView);
        Fill();
    }

    protected override void OnUpdate()
    {
        if (Area.IsDragged) StopJump();
    }

    private int Axis => Area.Horizontal ? 0 : 1;

    private float StartPadding => _padding.GetStart(Axis);

    private float Scrolled => Area.Scrolled[Axis];

    private float ViewSize => Node.Size[Axis];

    private float Range => Math.Max(0, Area.Content.Size[Axis] - ViewSize);

    private void StopJump() => _jump?.Stop();

    private void ScrollTo(float distance) => Area.Scrolled = Axis == 0 ? new Vector2(distance, 0) : new Vector2(0, distance);

    private void OnMoved()
    {
        // Rounding after a resize may move the list slightly; that doesn't count as scrolling.
        if (_lastJump is { } put && MathF.Abs(Scrolled - put.Scrolled) > 0.5f) _lastJump = null;
        Fill();
        Moved?.Invoke();
    }

    private void Measure()
    {
        _starts.Clear();
        float at = StartPadding;
        int count = _source?.Count ?? 0;
        for (int i = 0; i < count; i++)
        {
            _starts.Add(at);
            at += _source!.SizeOf(i) + _spacing; // without a source the count is 0
        }
        _starts.Add(at);
        float size = at - (count > 0 ? _spacing : 0) + _padding.GetTotal(Axis) - StartPadding;
        if (Axis == 0) Area.Content.Width = size;
        else Area.Content.Height = size;
    }

    /// <summary>Recycles the cells that have left the view and adds cells for the entries that came into view.</summary>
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
                // A reused cell must not keep the keyboard focus, because it shows another entry now.
                if (cell.Index != index && App.Current.Input.Focus.Control?.Node.IsWithin(cell.Node) == true) App.Current.Input.Focus.Set(null);
                cell.Index = index;
                cell.Node.Active = true;
                _cells.Insert(slot, cell);
                Place(cell);
            }
            Hide();
            // Sort the nodes like the entries, so that a later cell is drawn over the one before it where they overlap.
            for (int slot = 0; slot < _cells.Count; slot++)
                if (Area.Content.ChildList[slot] != _cells[slot].Node) _cells[slot].Node.Index = slot;
        }
        finally
        {
            _filling = false;
        }
        if (_isStale) RefreshCells();
    }

    /// <summary>Returns the index of the entry at a distance from the start; within a gap, the entry before it.</summary>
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

    /// <summary>Deactivates the unused cells. This comes after filling, so that a cell that is reused at once stays active.</summary>
    private void Hide()
    {
        foreach (var spare in _spare.Values)
            foreach (var cell in spare) cell.Node.Active = false;
    }

    private void Place(ListCell cell)
    {
        int across = 1 - Axis;
        float room = Node.Size[across] - _padding.GetTotal(across);
        var wish = SizeRequest.Of(cell.Node, across);
        float size = wish.Silent || wish.Flexible > 0 ? room : Math.Min(room, wish.Preferred);
        float spare = (room - size) / 2;
        cell.Node.Inset(across == 0 ? Edge.Left : Edge.Top, _padding.GetStart(across) + spare, size);
        cell.Node.Inset(across == 0 ? Edge.Top : Edge.Left, _starts[cell.Index], _starts[cell.Index + 1] - _starts[cell.Index] - _spacing);
    }

    /// <summary>Reloads the list when its content node becomes active, which happens after the list itself does.</summary>
    private sealed class ReloadOnEnable(RecyclingList list) : Component
    {
        protected override void OnEnable()
        {
            list.Reload();
            // The list may have scrolled while it was hidden, and a hidden list fills no cells.
            list.Moved?.Invoke();
        }
    }
}
