namespace Twinsight.Game;

/// <summary>The album of all levels: stages with their rows of pictures, under the features' banners, which give way as the player scrolls on.</summary>
/// <remarks>The header of the stage in view stays below the banners until the next one takes its place.</remarks>
public sealed class MainMenuLibrary : Component, IListSource
{
    // Below the banners a landscape screen shows two whole rows of this height, and without them three: no number is cut off at its lower edge.
    internal const float Cell = 164;

    private const float RowGap = 24, BelowStage = 16, AboveStage = 10, StageHeight = LevelsStage.Height + BelowStage;

    // Enough for a stage's header to stand at the top that would else stand right below another one.
    private const float Bottom = 32, MoreBottom = LevelsStage.Height + RowGap + AboveStage;

    private const float GlideSeconds = 0.6f;

    // Where the column fills the screen, the cells' frames stay within it.
    private static float Rim => Measures.Of(0, phone: 5);

    private static float Gap => Measures.Of(16, phone: 18);

    // Rows above and below the view whose pictures are made ready.
    private const int Ahead = 3;

    private readonly Template _stageRow = new("Stage", ScrollRowStage.Build);
    private readonly Template _previewRow;
    private readonly ILevelPreviews _previews;
    private readonly Ground _ground;
    private readonly MenuCarousel _carousel;
    private readonly LibraryHead _head;
    private readonly RecyclingList _list;
    private readonly Breath _breath;

    private IReadOnlyList<RowDataStage> _stages = [];
    private LibraryRows _rows = new([], 1);
    private float[] _tops = [0];
    private (Level? Level, bool HasRowBefore, float Scrolled) _put;
    private Tween? _glide;
    private float _room, _left, _size, _fold;

    // Where the player was led to: from there on the banners go along with the list, and above they stay where they are,
    // over the rows that go by below them. So nothing moves against the pictures, and nothing vanishes.
    private float _home;

    private MainMenuLibrary(
        ILevelPreviews previews, Action<ScrollItemLevelPreview> onClick, Ground ground, MenuCarousel carousel, LibraryHead head, RecyclingList list)
    {
        (_previews, _ground, _carousel, _head, _list) = (previews, ground, carousel, head, list);
        _breath = list.Node.Add(new Breath(Breathe) { Enabled = false });
        _previewRow = new Template("Levels", node => node.Add(new ScrollRowLevelPreview(previews, onClick)));
    }

    /// <summary>Raised when another stage comes into view, and when its header goes with the banners or comes back.</summary>
    public event Action? StageChanged;

    public RowDataStage? StageInView { get; private set; }

    /// <summary>Whether the header of the stage in view has gone with the banners, so that somebody else should name it.</summary>
    public bool IsFolded { get; private set; }

    /// <summary>Whether the level that can be played waits for the player with a play sign that breathes.</summary>
    public bool IsWaiting
    {
        set => _breath.Enabled = value;
    }

    int IListSource.Count => _size > 0 ? _rows.Count : 0;

    /// <param name="place">From side to side, below the screen's bar.</param>
    /// <param name="ground">Of the screen, into which the rows fade.</param>
    public static MainMenuLibrary Put(Node place, ILevelPreviews previews, Action<ScrollItemLevelPreview> onClick, Ground ground)
    {
        var node = new Node("Library", place).Stretch();
        node.Add(new WindowMask { Top = -LibraryHead.UnderBar });
        var rows = new Node("Rows", node).Stretch();
        var window = rows.Add(new WindowMask());
        node.Add(new ScrollArea
        {
            // The keyboard only finds rows of which something is in view: the next one may have a header before it.
            Margin = LevelsStage.Height + RowGap + AboveStage + StageHeight + Gap,
            Content = new Node("Content", rows) { Pivot = new Vector2(0, 1), AnchorMin = new Vector2(0, 1), AnchorMax = Vector2.One },
        });
        var carousel = MenuCarousel.Put(node, ground);
        var head = LibraryHead.Put(node, window, ground);
        var library = node.Add(new MainMenuLibrary(previews, onClick, ground, carousel, head, node.Add(new RecyclingList())));
        library.Begin();
        return library;
    }

    /// <summary>A place in which a feature shows its banner.</summary>
    public Node AddSlide() => _carousel.AddSlide();

    public void SetScrollData(IReadOnlyList<RowDataStage> stages)
    {
        _stages = stages;
        Arrange();
    }

    /// <summary>Shows a level below the banners, after a row of those before it if there is room for both.</summary>
    public void JumpTo(Level? level) => Put(level, hasRowBefore: true);

    /// <summary>Scrolls on after a while to a level that is not in view as a whole, unless the player has gone elsewhere by then. The banners stay.</summary>
    public void GlideTo(Level level, float delay)
    {
        float from = _list.Area.Scrolled.Y;
        Tween.Call(delay, () =>
        {
            float hidden = TopOf(_rows.GetRowIndex(level)) + _size + RowGap - Node.Height;
            if (hidden > 0 && !_list.Area.IsDragged && Math.Abs(_list.Area.Scrolled.Y - from) <= 1) ReturnTo(level);
        }, this);
    }

    /// <summary>Leads the player back to a level from wherever he has scrolled to.</summary>
    public void ReturnTo(Level level)
    {
        _home = PlaceOf(level, hasRowBefore: true);
        _put = (level, true, _home);
        Glide(_list.Area.Scrolled.Y, _home);
    }

    /// <summary>Shows the levels in view anew, after one of them has changed.</summary>
    public void Renew() => _list.Reload();

    float IListSource.SizeOf(int index) => _tops[index + 1] - _tops[index];

    ListCell IListSource.CellFor(int index, RecyclingList list)
    {
        if (list.Cells.Count == 0) PrepareView(index);
        Prepare(index);
        if (_rows[index] is RowDataLevelPreview levels)
        {
            var row = (ScrollRowLevelPreview)list.Take(_previewRow); // the template makes nothing else
            row.SetData(levels, _left, _size, Gap);
            return row;
        }
        var header = (ScrollRowStage)list.Take(_stageRow); // likewise
        header.SetData((RowDataStage)_rows[index], _left - Rim, BelowStage);
        return header;
    }

    void IListSource.WillRecycle(ListCell cell) => (cell as ScrollRowLevelPreview)?.WillRecycle();

    protected override void OnEnable() => Arrange();

    protected override void OnResize()
    {
        if (Node.Width != _room) Arrange();
        else Put(_put.Level, _put.HasRowBefore);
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

    private void Begin()
    {
        _list.Source = this;
        _list.Moved += Follow;
        _carousel.Resized += Arrange;
    }

    /// <summary>Decides how many cells a row has. What was in view stays there.</summary>
    private void Arrange()
    {
        float room = Node.Width;
        if (room <= 0) return;
        bool isMoved = Math.Abs(_list.Area.Scrolled.Y - _put.Scrolled) > 1;
        var first = isMoved ? FirstInView() : null;
        var (tops, banners) = (_tops, _list.Padding.Top);
        _room = room;
        float column = Measures.PicturesColumn(room, Cell + Gap, Gap);
        int perRow = Math.Max(1, (int)MathF.Round((column + Gap) / (Cell + Gap)));
        _size = MathF.Floor((column - 2 * Rim - Gap * (perRow - 1)) / perRow);
        _left = (room - perRow * (_size + Gap) + Gap) / 2;
        _ground.Column = column;
        _head.SetSides(_left - Rim);
        _carousel.SetSides(_left - Rim);
        _rows = new LibraryRows(_stages, perRow);
        _tops = new float[_rows.Count + 1];
        for (int i = 0; i < _rows.Count; i++) _tops[i + 1] = _tops[i] + HeightOf(i);
        _list.Padding = new Padding(0, _carousel.Height, 0, Bottom + MoreBottom);
        // Who comes back from another tab finds everything as it was, the banners too.
        if (isMoved && banners == _carousel.Height && _tops.AsSpan().SequenceEqual(tops))
        {
            Follow();
            return;
        }
        if (isMoved) _put = (first ?? _put.Level, false, 0);
        Put(_put.Level, _put.HasRowBefore);
    }

    private float HeightOf(int row) => _rows[row] is RowDataStage ? StageHeight + AirAbove(row) : _size + RowGap;

    private static float AirAbove(int row) => row > 0 ? AboveStage : 0;

    private void Put(Level? level, bool hasRowBefore)
    {
        float scrolled = PlaceOf(level, hasRowBefore);
        (_home, _fold) = (scrolled, 0);
        _list.Area.Scrolled = new Vector2(0, scrolled);
        _put = (level, hasRowBefore, scrolled);
        Follow();
    }

    /// <summary>How far the list is scrolled when a level stands below the banners.</summary>
    private float PlaceOf(Level? level, bool hasRowBefore)
    {
        int row = _rows.GetRowIndex(level);
        // The first row of a stage has the header above it. A row of which only a strip is seen tells nobody anything.
        bool hasRoom = Node.Height - _carousel.Height - StageHeight >= 2 * (_size + RowGap);
        float before = hasRowBefore && hasRoom && row > 0 && _rows[row - 1] is RowDataLevelPreview ? _size + RowGap : 0;
        float scrolled = Math.Clamp(_tops[row] - StageHeight - before, 0, Math.Max(0, _list.Area.Content.Height - MoreBottom - Node.Height));
        for (int i = 1; i < _rows.Count; i++)
            if (_rows[i] is RowDataStage && _tops[i] + AboveStage - scrolled is > 0 and <= MoreBottom) scrolled = _tops[i] + AboveStage;
        return scrolled;
    }

    /// <summary>The first level of which more than the half is in view.</summary>
    private Level? FirstInView()
    {
        for (int i = 0; i < _rows.Count; i++)
            if (_rows[i] is RowDataLevelPreview row && TopOf(i) > _head.Bottom - _size / 2) return row[0].Level;
        return null;
    }

    /// <summary>Has the pictures at hand that come into view when the player scrolls on, either way.</summary>
    private void Prepare(int index)
    {
        for (int i = Math.Max(0, index - Ahead); i <= Math.Min(_rows.Count - 1, index + Ahead); i++)
        {
            if (_rows[i] is not RowDataLevelPreview row) continue;
            for (int place = 0; place < row.Count; place++)
                _previews.Prepare(row[place].Level.ContentUrl, row[place].IsColored);
        }
    }

    /// <summary>Has all pictures ready that are seen first.</summary>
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

    /// <summary>Whether the player goes through the levels by key.</summary>
    private bool IsWalked => App.Current.Input.Focus is { IsVisible: true, Control: { } marked } && marked.Node.IsWithin(_list.Area.Content);

    private void Breathe(float scale)
    {
        for (int i = 0; i < _list.Cells.Count; i++)
        {
            if (_list.Cells[i] is not ScrollRowLevelPreview row) continue;
            for (int place = 0; place < row.Items.Count; place++) row.Items[place].Breath = scale;
        }
    }

    /// <summary>Where a row begins now, from the upper edge of the library.</summary>
    private float TopOf(int row) => _carousel.Height + _tops[row] - _list.Area.Scrolled.Y;

    /// <summary>Moves the banners and the header of the stage in view with the list.</summary>
    private void Follow()
    {
        float scrolled = _list.Area.Scrolled.Y, inside = Math.Clamp(scrolled, 0, _list.Area.Range.Y), banners = _carousel.Height;
        // Who goes by key looks at the picture that is marked, which they would come back over.
        if (inside - _home < _fold && IsWalked) _home = float.NegativeInfinity;
        _fold = Math.Clamp(inside - _home, 0, Math.Min(banners > 0 ? banners + StageHeight : 0, inside));
        // What is pulled down beyond the beginning takes everything along.
        float top = banners - _fold + Math.Max(0, -scrolled);
        _carousel.MoveTo(top - banners);

        bool isFolded = top + LevelsStage.Height <= 0;
        // Where no header stays above the rows, a stage is the one in view until its last row begins to go.
        float limit = isFolded ? _size : Math.Max(0, top) + 0.5f;
        RowDataStage? stage = null;
        float next = float.PositiveInfinity;
        for (int i = 0; i < _rows.Count; i++)
        {
            if (_rows[i] is not RowDataStage header) continue;
            float at = TopOf(i) + AirAbove(i);
            if (at > limit && stage != null)
            {
                next = at;
                break;
            }
            stage = header;
        }
        // It has gone before there is nothing left below it.
        _head.Show(stage, top, next - RowGap - AboveStage, _fold);
        _head.Soften(0, 0);
        _list.Area.Covered = Math.Max(0, _head.Bottom);
        for (int i = 0; i < _list.Cells.Count; i++)
        {
            var cell = _list.Cells[i];
            if (cell is ScrollRowStage row) row.IsCovered = !isFolded && ReferenceEquals(_rows[row.Index], stage);
            else if (cell is ScrollRowLevelPreview levels)
            {
                float begin = TopOf(cell.Index), end = begin + _size;
                levels.Visible = isFolded ? _size : end - _head.Bottom;
                if (!isFolded && begin < _head.Bottom + LibraryHead.Softness && end > _head.Bottom) _head.Soften(begin, end);
            }
        }
        if (stage == StageInView && isFolded == IsFolded) return;
        (StageInView, IsFolded) = (stage, isFolded);
        StageChanged?.Invoke();
    }
}
