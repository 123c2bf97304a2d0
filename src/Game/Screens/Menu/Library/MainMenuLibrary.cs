namespace Twinsight.Game;

/// <summary>The library: a scrollable list of all levels in stages, below the features' banners, which scroll out of view.</summary>
/// <remarks>The header of the current stage stays below the banners until the next one replaces it.</remarks>
public sealed class MainMenuLibrary : Component, IListSource
{
    // At this height, a landscape screen shows two whole rows below the banners and three without them, so that no level number is cut off.
    internal const float CellSize = 164;

    private const float RowGap = 24, BelowStage = 16, AboveStage = 10, StageHeight = LevelsStage.Height + BelowStage;

    // ExtraBottom lets a stage's header scroll to the top that would otherwise end up right below another one.
    private const float Bottom = 32, ExtraBottom = LevelsStage.Height + RowGap + AboveStage;

    private const float GlideSeconds = 0.6f;

    // On phones the column fills the screen, and the cells' frames need this space.
    private static float SideMargin => Measures.Of(0, phone: 5);

    private static float Gap => Measures.Of(16, phone: 18);

    // The number of rows above and below the view whose pictures are loaded in advance.
    private const int PreloadedRows = 3;

    private readonly Template _stageRow = new("Stage", ScrollRowStage.Build);
    private readonly Template _previewRow;
    private readonly ILevelPreviews _previews;
    private readonly ScreenBackground _background;
    private readonly MenuCarousel _carousel;
    private readonly LibraryHeader _header;
    private readonly RecyclingList _list;
    private readonly AttentionPulse _pulse;

    private IReadOnlyList<RowDataStage> _stages = [];
    private LibraryRows _rows = new([], 1);
    private float[] _tops = [0];
    private (Level? Level, bool HasRowBefore, float Scrolled) _lastShown;
    private Tween? _glide;
    private float _lastWidth, _left, _size, _hiddenHeight;

    // The position to which the player was scrolled last. From there on the banners scroll with the list. Above it they stay in place, over the rows, so that
    // they never move against the pictures or disappear suddenly.
    private float _headerStart;

    private MainMenuLibrary(
        ILevelPreviews previews, Action<ScrollItemLevelPreview> onClick, ScreenBackground background, MenuCarousel carousel, LibraryHeader header,
        RecyclingList list)
    {
        (_previews, _background, _carousel, _header, _list) = (previews, background, carousel, header, list);
        _pulse = list.Node.Add(new AttentionPulse(PulsePlayIcons) { Enabled = false });
        _previewRow = new Template("Levels", node => node.Add(new ScrollRowLevelPreview(previews, onClick)));
    }

    /// <summary>Raised when another stage becomes the current one, and when its header scrolls out of view or returns.</summary>
    public event Action? StageChanged;

    public RowDataStage? StageInView { get; private set; }

    /// <summary>Whether the header of the current stage is out of view together with the banners, so that another element has to show it.</summary>
    public bool IsHeaderHidden { get; private set; }

    /// <summary>Whether the play icon on the next level pulses.</summary>
    public bool IsPlayIconPulsing
    {
        set => _pulse.Enabled = value;
    }

    /// <summary>Whether the player has scrolled away from the level that was last put into view; false while the list still scrolls there.</summary>
    private bool HasScrolledAway => _glide is not { IsActive: true } && Math.Abs(_list.Area.Scrolled.Y - Math.Min(_lastShown.Scrolled, _list.Area.Range.Y)) > 1;

    int IListSource.Count => _size > 0 ? _rows.Count : 0;

    /// <param name="place">A node over the whole width, below the screen's bar.</param>
    /// <param name="background">The background of the screen, into which the rows fade.</param>
    public static MainMenuLibrary Put(Node place, ILevelPreviews previews, Action<ScrollItemLevelPreview> onClick, ScreenBackground background)
    {
        var node = new Node("Library", place).Stretch();
        node.Add(new WindowMask { Top = -LibraryHeader.UnderBar });
        var rows = new Node("Rows", node).Stretch();
        var window = rows.Add(new WindowMask());
        node.Add(new ScrollArea
        {
            // The keyboard can only reach rows that are partly within this margin, and the next row may come after a header.
            Margin = LevelsStage.Height + RowGap + AboveStage + StageHeight + Gap,
            Content = new Node("Content", rows) { Pivot = new Vector2(0, 1), AnchorMin = new Vector2(0, 1), AnchorMax = Vector2.One },
        });
        var carousel = MenuCarousel.Put(node, background);
        var header = LibraryHeader.Put(node, window, background);
        var library = node.Add(new MainMenuLibrary(previews, onClick, background, carousel, header, node.Add(new RecyclingList())));
        library.ConnectList();
        return library;
    }

    /// <summary>Adds a node in which a feature shows its banner.</summary>
    public Node AddSlide() => _carousel.AddSlide();

    public void SetScrollData(IReadOnlyList<RowDataStage> stages)
    {
        _stages = stages;
        UpdateLayout();
    }

    /// <summary>Shows a level below the banners, and the row before it if there is space for both.</summary>
    public void JumpTo(Level? level) => Put(level, hasRowBefore: true);

    /// <summary>Scrolls to a level after a delay, unless it is already visible or the player has scrolled meanwhile. The banners stay visible.</summary>
    public void GlideTo(Level level, float delay) => Tween.Call(delay, () =>
    {
        float hidden = TopOf(_rows.GetRowIndex(level)) + _size + RowGap - Node.Height;
        if (hidden > 0 && !_list.Area.IsDragged && !HasScrolledAway) ReturnTo(level);
    }, this);

    /// <summary>Scrolls back to a level from any position.</summary>
    public void ReturnTo(Level level)
    {
        _headerStart = GetScrollPosition(level, hasRowBefore: true);
        _lastShown = (level, true, _headerStart);
        Glide(_list.Area.Scrolled.Y, _headerStart);
    }

    /// <summary>Updates the visible levels after one of them has changed.</summary>
    public void ReloadLevels() => _list.Reload();

    float IListSource.SizeOf(int index) => _tops[index + 1] - _tops[index];

    ListCell IListSource.CellFor(int index, RecyclingList list)
    {
        if (list.Cells.Count == 0) PrepareView(index);
        Prepare(index);
        if (_rows[index] is RowDataLevelPreview levels)
        {
            var row = (ScrollRowLevelPreview)list.Take(_previewRow); // the template only creates this type
            row.SetData(levels, _left, _size, Gap);
            return row;
        }
        var header = (ScrollRowStage)list.Take(_stageRow); // the template only creates this type
        header.SetData((RowDataStage)_rows[index], _left - SideMargin, BelowStage);
        return header;
    }

    void IListSource.WillRecycle(ListCell cell) => (cell as ScrollRowLevelPreview)?.WillRecycle();

    protected override void OnEnable() => UpdateLayout();

    protected override void OnResize()
    {
        if (Node.Width != _lastWidth) UpdateLayout();
        else if (HasScrolledAway) MoveHeaderWithList();
        else Put(_lastShown.Level, _lastShown.HasRowBefore);
    }

    private void Glide(float from, float to)
    {
        _glide?.Stop();
        _list.Area.Scrolled = new Vector2(0, from);
        _glide = Tween.Value(from, to, GlideSeconds, y =>
        {
            if (_list.Area.IsDragged) _glide?.Stop();
            else _list.Area.Scrolled = new Vector2(0, y);
        }, this).Ease(Easing.InOutCubic);
    }

    private void ConnectList()
    {
        _list.Source = this;
        _list.Moved += MoveHeaderWithList;
        _list.Area.Wheeled += () => _glide?.Stop();
        _carousel.HeightChanged += UpdateLayout;
    }

    /// <summary>Computes the number of cells per row. The levels in view stay in view.</summary>
    private void UpdateLayout()
    {
        float room = Node.Width;
        if (room <= 0) return;
        bool isMoved = HasScrolledAway;
        var first = isMoved ? FindFirstInView() : null;
        var (tops, banners) = (_tops, _list.Padding.Top);
        _lastWidth = room;
        float column = Measures.GetPicturesColumnWidth(room, CellSize + Gap, Gap);
        int perRow = Math.Max(1, (int)MathF.Round((column + Gap) / (CellSize + Gap)));
        _size = MathF.Floor((column - 2 * SideMargin - Gap * (perRow - 1)) / perRow);
        _left = (room - perRow * (_size + Gap) + Gap) / 2;
        _background.ContentWidth = column;
        _header.SetSideMargin(_left - SideMargin);
        _carousel.SetSideMargin(_left - SideMargin);
        _rows = new LibraryRows(_stages, perRow);
        _tops = new float[_rows.Count + 1];
        for (int i = 0; i < _rows.Count; i++) _tops[i + 1] = _tops[i] + HeightOf(i);
        _list.Padding = new Padding(0, _carousel.Height, 0, Bottom + ExtraBottom);
        // After a return from another tab, the list and the banners are where they were before.
        if (isMoved && banners == _carousel.Height && _tops.AsSpan().SequenceEqual(tops))
        {
            MoveHeaderWithList();
            return;
        }
        if (isMoved) _lastShown = (first ?? _lastShown.Level, false, 0);
        Put(_lastShown.Level, _lastShown.HasRowBefore);
    }

    private float HeightOf(int row) => _rows[row] is RowDataStage ? StageHeight + SpaceAbove(row) : _size + RowGap;

    private static float SpaceAbove(int row) => row > 0 ? AboveStage : 0;

    private void Put(Level? level, bool hasRowBefore)
    {
        // A running movement would end at the wrong place, because the window's size has changed.
        _glide?.Stop();
        float scrolled = GetScrollPosition(level, hasRowBefore);
        (_headerStart, _hiddenHeight) = (scrolled, 0);
        _list.Area.Scrolled = new Vector2(0, scrolled);
        _lastShown = (level, hasRowBefore, scrolled);
        MoveHeaderWithList();
    }

    /// <summary>Returns the scroll position at which a level is below the banners.</summary>
    private float GetScrollPosition(Level? level, bool hasRowBefore)
    {
        int row = _rows.GetRowIndex(level);
        // The first row of a stage has the header above it. With less space, only a useless strip of the row before would be visible.
        bool hasRoom = Node.Height - _carousel.Height - StageHeight >= 2 * (_size + RowGap);
        float before = hasRowBefore && hasRoom && row > 0 && _rows[row - 1] is RowDataLevelPreview ? _size + RowGap : 0;
        float scrolled = Math.Clamp(_tops[row] - StageHeight - before, 0, Math.Max(0, _list.Area.Content.Height - ExtraBottom - Node.Height));
        for (int i = 1; i < _rows.Count; i++)
            if (_rows[i] is RowDataStage && _tops[i] + AboveStage - scrolled is > 0 and <= ExtraBottom) scrolled = _tops[i] + AboveStage;
        return scrolled;
    }

    /// <summary>Returns the first level of which more than half is visible.</summary>
    private Level? FindFirstInView()
    {
        for (int i = 0; i < _rows.Count; i++)
            if (_rows[i] is RowDataLevelPreview row && TopOf(i) > _header.Bottom - _size / 2) return row[0].Level;
        return null;
    }

    /// <summary>Loads the pictures that become visible when the player scrolls up or down.</summary>
    private void Prepare(int index)
    {
        for (int i = Math.Max(0, index - PreloadedRows); i <= Math.Min(_rows.Count - 1, index + PreloadedRows); i++)
        {
            if (_rows[i] is not RowDataLevelPreview row) continue;
            for (int place = 0; place < row.Count; place++)
                _previews.Prepare(row[place].Level.ContentUrl, row[place].IsColored);
        }
    }

    /// <summary>Loads all pictures that are visible first.</summary>
    private void PrepareView(int first)
    {
        var seen = new List<(string LevelUrl, bool Color)>();
        for (int i = first; i < _rows.Count && TopOf(i) < Node.Height; i++)
        {
            if (_rows[i] is not RowDataLevelPreview row) continue;
            for (int place = 0; place < row.Count; place++) seen.Add((row[place].Level.ContentUrl, row[place].IsColoredAtFirst));
        }
        _previews.PrepareNow(seen);
    }

    /// <summary>Whether the player moves through the levels by keyboard.</summary>
    private bool IsKeyboardUsed => App.Current.Input.Focus is { IsVisible: true, Control: { } marked } && marked.Node.IsWithin(_list.Area.Content);

    private void PulsePlayIcons(float scale)
    {
        for (int i = 0; i < _list.Cells.Count; i++)
        {
            if (_list.Cells[i] is not ScrollRowLevelPreview row) continue;
            for (int place = 0; place < row.Items.Count; place++) row.Items[place].PlayIconScale = scale;
        }
    }

    /// <summary>Returns the current distance of a row from the upper edge of the library.</summary>
    private float TopOf(int row) => _carousel.Height + _tops[row] - _list.Area.Scrolled.Y;

    /// <summary>Moves the banners and the header of the current stage with the list.</summary>
    private void MoveHeaderWithList()
    {
        float scrolled = _list.Area.Scrolled.Y, inside = Math.Clamp(scrolled, 0, _list.Area.Range.Y), banners = _carousel.Height;
        // With the keyboard, the banners must not return over the selected picture.
        if (inside - _headerStart < _hiddenHeight && IsKeyboardUsed) _headerStart = float.NegativeInfinity;
        _hiddenHeight = Math.Clamp(inside - _headerStart, 0, Math.Min(banners > 0 ? banners + StageHeight : 0, inside));
        // When the list is pulled down beyond its beginning, everything moves along.
        float top = banners - _hiddenHeight + Math.Max(0, -scrolled);
        _carousel.MoveTo(top - banners);

        bool isFolded = top + LevelsStage.Height <= 0;
        // Without a header above the rows, a stage is the current one until its last row starts to leave the view.
        float limit = isFolded ? _size : Math.Max(0, top) + 0.5f;
        RowDataStage? stage = null;
        float next = float.PositiveInfinity;
        for (int i = 0; i < _rows.Count; i++)
        {
            if (_rows[i] is not RowDataStage header) continue;
            float at = TopOf(i) + SpaceAbove(i);
            if (at > limit && stage != null)
            {
                next = at;
                break;
            }
            stage = header;
        }
        // The header leaves together with the last row of its stage.
        _header.Show(stage, top, next - RowGap - AboveStage, _hiddenHeight);
        _header.SoftenEdge(0, 0);
        _list.Area.CoveredHeight = Math.Max(0, _header.Bottom);
        for (int i = 0; i < _list.Cells.Count; i++)
        {
            var cell = _list.Cells[i];
            if (cell is ScrollRowStage row) row.IsCovered = !isFolded && ReferenceEquals(_rows[row.Index], stage);
            else if (cell is ScrollRowLevelPreview levels)
            {
                float begin = TopOf(cell.Index), end = begin + _size;
                levels.VisibleHeight = isFolded ? _size : end - _header.Bottom;
                if (!isFolded && begin < _header.Bottom + LibraryHeader.Softness && end > _header.Bottom) _header.SoftenEdge(begin, end);
            }
        }
        if (stage == StageInView && isFolded == IsHeaderHidden) return;
        (StageInView, IsHeaderHidden) = (stage, isFolded);
        StageChanged?.Invoke();
    }
}
