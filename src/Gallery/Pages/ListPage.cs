/*
 * Shows 12,000 rows through a recycling list that asks its source for the row count, the size of a
 * row by index, and a cell when one is needed. Rows come in groups of six, a stage header followed
 * by five levels. The size and the content of a row are both worked out from its index alone, so
 * the source keeps no list of rows.
 */
using static Twinsight.Framework.UI.Themes.Tones;

namespace Twinsight.Gallery;

/// <summary>A list of ten thousand levels that only creates cells for the visible rows.</summary>
internal sealed class ListPage : IListSource
{
    private const int RowsInStage = 5;

    /// <summary>
    /// The two templates keep headers and levels apart when cells are reused, because the parts of
    /// a row are fixed when it is created.
    /// </summary>
    private readonly Template _header = new("Header", static node => node.Add(new LevelRow(isHeader: true)));
    private readonly Template _level = new("Level", static node => node.Add(new LevelRow(isHeader: false)));

    /// <summary>
    /// Six rows a stage make 2,000 stages, and so 10,000 levels.
    /// </summary>
    public int Count => 12_000;

    [GalleryPage("list", IsScreen = false)]
    public static void Build(Node page, PageSteps steps)
    {
        AddBackground(page);
        var node = new Node("List", page).Stretch(left: 40, top: 32, right: 40, bottom: 32);
        node.Add(new Plate { Radius = 24, Color = Surface, Shadows = Low });
        node.Add(new Mask { Radius = 24 });
        var list = node.Add(new RecyclingList { Padding = new(24), Spacing = 12, Source = new ListPage() });
        list.JumpTo(6000, inView: 0.5f);
        steps.Do("Jump to the end", () => list.JumpTo(12_000))
            .Check("The last level is visible", () => list.Node.AllBelow<Text>().Exists(text => text.Content == "Level 10000"));
    }

    /// <summary>
    /// Has to pick the same rows as headers as CellFor does, or cells would get the wrong height.
    /// </summary>
    public float SizeOf(int index) => index % (RowsInStage + 1) == 0 ? 44 : 64;

    public ListCell CellFor(int index, RecyclingList list)
    {
        // Index 0 is "Stage 1", index 1 is "Level 1", index 6 is "Stage 2" and index 7 is "Level
        // 6". The last index, 11,999, gives stage 1999 and row 5, so "Level 10000".
        int stage = index / (RowsInStage + 1), row = index % (RowsInStage + 1);
        var cell = (LevelRow)list.Take(row == 0 ? _header : _level); // the templates above make nothing else
        // A reused cell still has the text of its former row, so the text is set on each request.
        cell.Show(row == 0 ? $"Stage {stage + 1}" : $"Level {stage * RowsInStage + row}");
        return cell;
    }

    private sealed class LevelRow(bool isHeader) : ListCell
    {
        private readonly Text _text = isHeader ? new("", 24, 800, Ink) : new("", 18, 800, Ink);

        public void Show(string text) => _text.Content = text;

        protected override void OnCreate()
        {
            _text.Wraps = false;
            _text.Align = new(HorizontalAlign.Left, VerticalAlign.Middle);
            new Node("Text", Node).Stretch(left: isHeader ? 0 : 64).Add(_text);
            // A header is only text; the plate, the button and the play icon belong to levels,
            // whose text starts 64 units in to leave room for the icon.
            if (isHeader) return;
            Node.Add(new Plate { Radius = 20, Color = Inset });
            Node.Add(new Button());
            var disc = new Node("Disc", Node).Inset(Edge.Left, 14, 36);
            disc.Height = 36;
            disc.Add(new Plate { Radius = Plate.Pill, Color = TealSoft });
            new Node("Icon", disc).Stretch(8, 8, 8, 8).Add(new Image(Icons.Get("play")) { Color = TealText });
        }
    }
}
