/*
 * Demonstrates the layout components in two columns: rows and cards on the left, grids and aspect
 * ratios on the right. Stack makes a column, Title labels an example, and Frame makes the box
 * whose arranger is on show. Line combines a title and a frame with four numbered tiles. Frame
 * adds a LayoutItem to its node, which Line and the grid examples fetch again to set a minimum
 * height.
 */
using static Twinsight.Framework.UI.Themes.Tones;

namespace Twinsight.Gallery;

/// <summary>Rows, columns and grids with their alignment and stretching, and cards that grow with their text.</summary>
internal static class LayoutPage
{
    private static readonly SKColor[] Colors = [new(0xFFEE4C2E), new(0xFF0D8F81), new(0xFFFFC043), new(0xFF7757DB), new(0xFF5BBCF0), new(0xFFDB2F59)];

    [GalleryPage("layout", IsScreen = false)]
    public static void Build(Node page)
    {
        AddBackground(page);
        page = Body(page);
        page.Add(new Row { Padding = new(40, 32), Spacing = 32, ExpandHeight = true });
        var left = Stack(page, 448);
        Line(left, "A row, centred", new Row { Align = new(0.5f) });
        Line(left, "Expanded", new Row { ExpandWidth = true });
        Line(left, "The middle one is flexible", new Row(), flexible: 1);
        // Four tiles of 240 and three gaps of 8 ask for 984, far more than the preferred 448 of
        // the stack, so the row has to shrink them.
        Line(left, "Too narrow: all shrink towards their minimum", new Row(), wide: 240);
        // With both controls off, the row leaves the tiles at the sizes of their nodes, 20 to 35
        // high, instead of using their preferred sizes.
        Line(left, "Own sizes, at the right and below", new Row { ControlWidth = false, ControlHeight = false, Align = new(1, 0) });
        Title(left, "Cards as high as their text");
        var cards = Frame(left, new Row { Spacing = 12, ExpandWidth = true });
        string[] texts = ["Short.", "Two pictures look the same, but they are not.", "Tap what differs before the time runs out."];
        foreach (var text in texts)
        {
            var card = new Node("Card", cards);
            card.Add(new Plate { Radius = 20, Color = Surface, Shadows = Low });
            card.Add(new Column { Padding = new(16), Spacing = 6 });
            // The same small preferred width for each card keeps a long text from claiming more
            // room; the row then shares out the width.
            card.Add(new LayoutItem { PreferredWidth = 1 });
            new Node("Icon", card).Add(new Image(Icons.Get("hint")) { Color = TealText });
            new Node("Text", card).Add(new Text(text, 14, 700, Ink2) { LineHeight = 1.35f });
        }

        var right = Stack(page, 448);
        Title(right, "Grids: by room, three columns, two rows from the lower right");
        Grid[] grids =
        [
            new() { Cell = new(52), Spacing = new(8) },
            new() { Cell = new(52), Spacing = new(8), Limit = GridLimit.Columns, Count = 3, Align = new(0.5f) },
            new() { Cell = new(52), Spacing = new(8), Limit = GridLimit.Rows, Count = 2, DownFirst = true, Start = new(1, 0), Align = new(1, 0) },
        ];
        foreach (var grid in grids)
        {
            var frame = Frame(right, grid);
            frame.Get<LayoutItem>()!.MinHeight = 136; // Frame adds it
            // The grid limited by room gets 10 tiles to fill its rows. The other two get 6, which
            // makes three columns by two rows in both.
            for (int i = 0; i < (grid.Limit == GridLimit.Room ? 10 : 6); i++) Tile(frame, i, 52, 52);
        }
        Title(right, "Proportions kept: inside, and by width");
        var pictures = Frame(right, new Row { Spacing = 12, ControlHeight = false });
        AspectMode[] modes = [AspectMode.InsideParent, AspectMode.HeightFromWidth];
        for (int i = 0; i < modes.Length; i++)
        {
            var field = new Node("Field", pictures) { Size = new(150, 96) };
            field.Add(new Plate { Radius = 8, Color = Track });
            // The starting size of 90 by 10 doesn't have the ratio of 1.2, so the effect of each
            // mode is visible.
            var picture = new Node("Picture", field) { Size = new(90, 10) };
            picture.Add(new Plate { Radius = 8, Color = Colors[i + 1] });
            picture.Add(new AspectRatio { Ratio = 1.2f, Mode = modes[i] });
        }
    }

    private static Node Stack(Node page, float width)
    {
        var node = new Node("Stack", page);
        node.Add(new Column { Spacing = 8 });
        node.Add(new LayoutItem { PreferredWidth = width, FlexibleWidth = 1 });
        return node;
    }

    private static void Title(Node stack, string text) => new Node("Title", stack).Add(new Text(text, 14, 700, Ink2) { Wraps = false });

    /// <summary>
    /// Takes over the given arranger and sets its padding to 12, replacing any earlier value; its
    /// other settings stay as the caller made them.
    /// </summary>
    private static Node Frame(Node stack, Arranger arranger)
    {
        var node = new Node("Frame", stack);
        // The colour needs its class name here, because Line alone would mean the method below.
        node.Add(new Plate { Radius = 16, Color = Inset, Edge = new(2, Tones.Line) });
        arranger.Padding = new(12);
        node.Add(arranger);
        node.Add(new LayoutItem { FlexibleWidth = 1 });
        return node;
    }

    /// <summary>
    /// Shows a row with four tiles. The given flexible width goes to the second tile only, and the
    /// spacing of the row is set to 8 whatever the caller chose.
    /// </summary>
    private static void Line(Node stack, string title, Row row, float flexible = -1, float wide = 60)
    {
        Title(stack, title);
        row.Spacing = 8;
        var frame = Frame(stack, row);
        frame.Get<LayoutItem>()!.MinHeight = 60; // Frame adds it
        for (int i = 0; i < 4; i++)
        {
            // The minimum widths are 20, 40, 60 and 80, so tiles forced to shrink end up with
            // different limits. The height of 20 + i * 5 belongs to the node and shows only when
            // the row doesn't control heights.
            var item = Tile(frame, i, wide, 20 + i * 5).Add(new LayoutItem { PreferredWidth = wide, PreferredHeight = 36, MinWidth = 20 + i * 20 });
            if (i == 1) item.FlexibleWidth = flexible;
        }
    }

    private static Node Tile(Node parent, int index, float width, float height)
    {
        var node = new Node($"Tile {index}", parent) { Size = new Vector2(width, height) };
        // The colours repeat after six tiles, so the seventh looks like the first.
        node.Add(new Plate { Radius = 10, Color = Colors[index % Colors.Length] });
        var label = new Node("Number", node).Stretch();
        label.Add(new Text($"{index + 1}", 20, 800, SKColors.White) { Align = TextAlign.Centred });
        // Takes the stretched label out of the layout, so that the number has no say in the size
        // of the tile.
        label.Add(new LayoutItem { Ignored = true });
        return node;
    }
}
