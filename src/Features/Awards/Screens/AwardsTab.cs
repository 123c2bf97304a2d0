namespace Twinsight.Awards;

/// <summary>A tab of the cabinet: awards grouped by year, three on each shelf. Only the visible shelves have nodes.</summary>
internal sealed class AwardsTab : Component, IListSource
{
    public const int CountInRow = 3;

    private const float YearHeight = 30, Gap = 16, End = 24;

    private static readonly Template Space = new("Space", static node => node.Add(new ListCell())), Year = new("Year", AwardsTabHeaderRow.Build);

    private readonly TabSettings _settings;
    private readonly RecyclingList _list;
    private readonly Node? _empty;
    private readonly Template _shelf;
    private readonly List<Item> _items = [];

    private AwardsTab(TabSettings settings, RecyclingList list, Node? empty)
    {
        (_settings, _list, _empty) = (settings, list, empty);
        _shelf = new Template("Shelf", node => AwardsRow.Build(node, settings));
    }

    public AwardsTabType Type => _settings.Type;

    public bool IsShowed { get; private set; }

    int IListSource.Count => _items.Count;

    /// <param name="edge">The margin on both sides.</param>
    public static AwardsTab Put(Node page, TabSettings settings, float edge)
    {
        var empty = settings.PutEmpty?.Invoke(page);
        empty?.Active = false;
        var list = new Node("List", page).Stretch().Add(new RecyclingList());
        list.Padding = new Padding(edge, 0);
        Sheet.FadeTopEdge(list.Area, AwardsThemeColorsKey.awards_inner_bg);
        var tab = page.Add(new AwardsTab(settings, list, empty));
        list.Source = tab;
        return tab;
    }

    /// <summary>Fills the tab, unless it is already filled.</summary>
    public void Show()
    {
        if (IsShowed) return;
        IsShowed = true;
        foreach (var (year, awards) in _settings.Read()) AddSection(year, awards);
        if (_items.Count > 0) _items.Add(new Item(End));
        _empty?.Active = _items.Count == 0;
        _list.Reload(0);
    }

    /// <summary>Fills the tab again if it is filled.</summary>
    public void Refresh()
    {
        if (!IsShowed) return;
        Hide();
        Show();
    }

    /// <summary>Clears the tab and releases all its pictures.</summary>
    public void Hide()
    {
        IsShowed = false;
        _items.Clear();
        _list.Reload(0);
    }

    float IListSource.SizeOf(int index) => _items[index].Height;

    ListCell IListSource.CellFor(int index, RecyclingList list)
    {
        var item = _items[index];
        var cell = list.Take(item.Awards != null ? _shelf : item.Year != 0 ? Year : Space);
        (cell as AwardsTabHeaderRow)?.Show(item.Year);
        (cell as AwardsRow)?.Show(item.Awards ?? []);
        return cell;
    }

    void IListSource.WillRecycle(ListCell cell) => (cell as AwardsRow)?.Show([]);

    private void AddSection(int year, IReadOnlyList<AwardMeta> awards)
    {
        _items.Add(new Item(_items.Count == 0 ? Gap : _settings.BetweenYears));
        _items.Add(new Item(YearHeight, year));
        _items.Add(new Item(Gap));
        for (int i = 0; i < awards.Count; i += CountInRow)
        {
            if (i > 0) _items.Add(new Item(_settings.BetweenRows));
            _items.Add(new Item(_settings.RowHeight, Awards: [.. awards.Skip(i).Take(CountInRow)]));
        }
    }

    /// <summary>The settings that differ between the tabs of the cabinet.</summary>
    /// <param name="Read">Returns the awards of each year in display order.</param>
    /// <param name="PutShelf">Creates the wooden board of a row.</param>
    /// <param name="PutEmpty">Creates the content shown while there are no awards.</param>
    public sealed record TabSettings(
        AwardsTabType Type, Func<IEnumerable<(int Year, IReadOnlyList<AwardMeta> Awards)>> Read, Action<Node> PutShelf,
        Func<Node, AwardsCellAbstract> PutCell, float RowHeight, float BetweenRows, float BetweenYears, Func<Node, Node>? PutEmpty = null);

    /// <summary>A list item: a shelf, the heading of a year, or empty space.</summary>
    private readonly record struct Item(float Height, int Year = 0, AwardMeta[]? Awards = null);

    private sealed class AwardsTabHeaderRow(Text text) : ListCell
    {
        public static void Build(Node node)
        {
            var text = Labels.H2(node, Words.Plain(""));
            text.AtStart(2);
            node.Add(new AwardsTabHeaderRow(text));
        }

        public void Show(int year) => text.SetText(AwardTexts.GetYearLocalized(year));
    }
}

/// <summary>A shelf with up to three awards. Its cells are reused.</summary>
internal sealed class AwardsRow : ListCell
{
    private readonly AwardsCellAbstract[] _cells = new AwardsCellAbstract[AwardsTab.CountInRow];

    public static void Build(Node node, AwardsTab.TabSettings settings)
    {
        settings.PutShelf(node);
        var row = node.Add(new AwardsRow());
        for (int i = 0; i < row._cells.Length; i++) row._cells[i] = settings.PutCell(CreateCellNode(node, i));
    }

    /// <summary>Creates the node for one award in a row.</summary>
    public static Node CreateCellNode(Node row, int index)
    {
        const float count = AwardsTab.CountInRow;
        return new Node($"Award {index}", row) { AnchorMin = new Vector2(index / count, 0), AnchorMax = new Vector2((index + 1) / count, 1), ExtraSize = Vector2.Zero };
    }

    public void Show(AwardMeta[] awards)
    {
        for (int i = 0; i < _cells.Length; i++) _cells[i].SetData(i < awards.Length ? awards[i] : null);
    }
}
