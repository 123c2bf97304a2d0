namespace Twinsight.Game;

/// <summary>A scrollable row with the pictures of all levels. The next level is in the middle at first.</summary>
public sealed class PaintpairScrollController : Component, IListSource
{
    private const float GlideSeconds = 0.7f, Gap = 24, RevealSeconds = 0.3f, TipRoom = 35, TipMargin = 16;

    // Space for the shadows, and below also for the hand.
    private const float ShadowMargin = 48, BottomMargin = 76;

    // The number of pictures on each side to load in advance.
    private const int PreloadedBeside = 4;

    private readonly ILevelPreviews _previews;
    private readonly Template _template;
    private readonly RecyclingList _list;
    private IReadOnlyList<CellDataLevelPreview> _cells = [];
    private Tween? _reveal;
    private float _cellWidth;
    private int _disableCounter;

    private PaintpairScrollController(ILevelPreviews previews, Action<ScrollItemLevelPreview> onClick, RecyclingList list)
    {
        (_previews, _list) = (previews, list);
        _template = new Template("Picture", node => node.Add(new PaintpairCellView(ScrollItemLevelPreview.Put(node, previews, onClick))));
    }

    /// <summary>The position to which a key flies when its picture is out of view.</summary>
    public Vector2 InvisiblePreviewKeyPosition => Node.WorldPoint(new Vector2(Node.Rect.Right, Node.Rect.Middle.Y));

    int IListSource.Count => _cellWidth > 0 ? _cells.Count : 0;

    // The list is empty until the size of the cells is known.
    private int Middle => _cellWidth > 0 ? (int)MathF.Round(_list.Area.Scrolled.X / (_cellWidth + Gap)) : 0;

    public static PaintpairScrollController Put(Node parent, ILevelPreviews previews, Action<ScrollItemLevelPreview> onClick)
    {
        var node = new Node("Pictures", parent);
        node.Add(new Mask());
        node.Add(new InputCatcher());
        node.Add(new ScrollArea { Horizontal = true, Vertical = false, Margin = Gap + 80 });
        var list = node.Add(new RecyclingList { Spacing = Gap });
        var row = node.Add(new PaintpairScrollController(previews, onClick, list));
        list.Source = row;
        return row;
    }

    /// <summary>Returns a size at which the last visible picture is cut off, so that the player can see that there are more.</summary>
    public static float GetSizeWithPeek(float width, float size)
    {
        float beside = (width - size) / 2 / (size + Gap), last = beside - MathF.Floor(beside);
        return last is < 0.15f or > 0.85f ? size * 0.93f : size;
    }

    public void SetData(IReadOnlyList<CellDataLevelPreview> cells)
    {
        _cells = cells;
        _list.Reload();
    }

    /// <summary>Positions the row over the whole width of its window.</summary>
    /// <param name="top">The upper edge of the pictures.</param>
    /// <param name="size">The width and height of a picture.</param>
    public void Place(float top, float width, float size)
    {
        int middle = _list.Goal ?? Middle;
        _cellWidth = size;
        Node.At(0, top - ShadowMargin, width, size + ShadowMargin + BottomMargin);
        float beside = Math.Max(0, (width - size) / 2);
        _list.Padding = new Padding(beside, ShadowMargin, beside, BottomMargin);
        _list.JumpTo(middle, 0.5f);
    }

    /// <summary>Scrolls to a level, so that it is in the middle.</summary>
    public void JumpTo(Level? level, bool glides = false)
    {
        int place = 0;
        while (place < _cells.Count && !_cells[place].Level.Equals(level)) place++;
        if (place < _cells.Count) _list.JumpTo(place, 0.5f, glides ? GlideSeconds : 0);
    }

    /// <summary>Scrolls the row, if necessary, until there is space for a tooltip at a picture, then calls back.</summary>
    public void MakeRoomForTooltip(ScrollItemLevelPreview item, Action then)
    {
        StopMakingRoom();
        float place = Node.FromWorld(item.TooltipPlace.Position).X, scrolled = _list.Area.Scrolled.X;
        float left = place - Node.Rect.Left, right = Node.Rect.Right - place;
        float way = left < TipRoom ? left - TipRoom - TipMargin : right < TipRoom ? TipRoom + TipMargin - right : 0;
        if (way == 0)
        {
            then();
            return;
        }
        Disable();
        _reveal = Tween.Value(scrolled, scrolled + way, RevealSeconds, x => _list.Area.Scrolled = new Vector2(x, 0), this).OnEnd(() =>
        {
            Enable();
            then();
        });
    }

    /// <summary>Stops the scrolling to a picture, without calling back.</summary>
    public void StopMakingRoom()
    {
        if (_reveal is not { IsActive: true }) return;
        _reveal.Stop();
        Enable();
    }

    /// <summary>Returns the cell that shows a level; null if it is out of view.</summary>
    public PaintpairCellView? GetKeysPosition(Level level)
    {
        foreach (var cell in _list.Cells)
            if (cell is PaintpairCellView view && level.Equals(view.Level)) return view;
        return null;
    }

    /// <summary>Allows scrolling again. Each call cancels one call of <see cref="Disable"/>.</summary>
    public void Enable()
    {
        _disableCounter = Math.Max(0, _disableCounter - 1);
        _list.Area.Enabled = _disableCounter == 0;
    }

    public void Disable()
    {
        _disableCounter++;
        _list.Area.Enabled = false;
    }

    float IListSource.SizeOf(int index) => _cellWidth;

    ListCell IListSource.CellFor(int index, RecyclingList list)
    {
        for (int i = Math.Max(0, index - PreloadedBeside); i <= Math.Min(_cells.Count - 1, index + PreloadedBeside); i++)
        {
            var cell = _cells[i];
            _previews.Prepare(cell.Level.ContentUrl, cell.IsColored);
            // The last missing key may arrive at any moment.
            if (cell is { IsActiveLevel: true, IsColored: false }) _previews.Prepare(cell.Level.ContentUrl, color: true);
        }
        var view = (PaintpairCellView)list.Take(_template); // the template only creates this type
        view.SetData(_cells[index]);
        return view;
    }

    void IListSource.WillRecycle(ListCell cell) => (cell as PaintpairCellView)?.Preview.Reset();
}

/// <summary>A level's picture in the row, with a hand that points at it if needed.</summary>
public sealed class PaintpairCellView : ListCell
{
    // The hand comes from the side on which no other picture covers it.
    private const float FingerLength = 104, FingerTilt = -16;

    // On the lower edge of the play icon, so that both are visible.
    private static readonly Vector2 FingerTip = new(-6, -25);

    private FingerTutorial? _finger;

    internal PaintpairCellView(ScrollItemLevelPreview preview)
    {
        Preview = preview;
        preview.Node.Stretch();
    }

    public ScrollItemLevelPreview Preview { get; }

    public Level? Level => Preview.Level;

    /// <summary>The position to which keys fly.</summary>
    public Vector2 KeyPosition => Node.WorldPoint(Node.Rect.Middle);

    public void SetData(CellDataLevelPreview cell)
    {
        Preview.SetData(cell);
        if (cell.ShowTutorialFinger) _finger ??= FingerTutorial.Put(Preview.Play ?? Node, FingerTip, FingerLength, FingerTilt);
        _finger?.Node.Active = cell.ShowTutorialFinger;
    }
}
