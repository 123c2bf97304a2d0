/*
 * Tests the layout components, each on a small tree of nodes with sizes that can be worked out by
 * hand. A test builds the tree, runs a frame or asks for layout on demand, and compares sizes and
 * places. Corner and Across give a child's place from the top left corner of its parent; Y points
 * up, so places further down are negative. The private components at the end stand for content
 * that fails, wraps, or depends on its own height.
 */
namespace Twinsight.Engine.Tests.Layout;

public sealed class LayoutTests : IDisposable
{
    private readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>Lays out three children in a row of 300 × 100 with padding 10 and spacing 5; the numbers are the left edge and width of each child.</summary>
    [Theory]
    [InlineData("as they are", 10, 40, 55, 40, 100, 40)]
    [InlineData("centred", 85, 40, 130, 40, 175, 40)]
    [InlineData("expanded", 10, 90, 105, 90, 200, 90)]
    [InlineData("expanded slots only", 35, 40, 130, 40, 225, 40)]
    [InlineData("one flexible", 10, 40, 55, 190, 250, 40)]
    [InlineData("too long", 10, 130, 145, 130, 280, 10)]
    [InlineData("too long, with slack", 4, 182, 191, 60, 256, 40)]
    [InlineData("one ignored", 10, 40, 100, 50, 55, 40)]
    [InlineData("one inactive", 10, 40, 0, 0, 55, 40)]
    public void A_row_distributes_its_width(string change, float x1, float w1, float x2, float w2, float x3, float w3)
    {
        // Padding leaves 280 of the width, and the children with their spacing take 3 × 40 + 2 × 5
        // = 130. The remaining 150 is what the cases share out: half of it goes before the first
        // child when centred (10 + 75 = 85), and all of it to a flexible one (40 + 150 = 190).
        var node = new Node("Row") { Size = new(300, 100) };
        var row = node.Add(new Row { Padding = new(10), Spacing = 5 });
        var items = new List<LayoutItem>();
        for (int i = 0; i < 3; i++) items.Add(new Node($"{i}", node).Add(new LayoutItem { PreferredWidth = 40, PreferredHeight = 20 }));
        switch (change)
        {
            case "centred": row.Align = new(0.5f, 0.5f); break;
            case "expanded": row.ExpandWidth = true; break;
            case "expanded slots only":
                (row.ExpandWidth, row.ControlWidth, row.Align) = (true, false, new(0.5f, 1));
                // The row doesn't set widths in this case, so the nodes need their own. Each is
                // centred in a slot of 90, which puts the first at 10 + 25 = 35.
                foreach (var item in items) item.Node.Width = 40;
                break;
            case "one flexible": items[1].FlexibleWidth = 1; break;
            case "too long":
                // Of the 270 without padding and spacing, the third child keeps its minimum of 10,
                // and the other two share 260.
                items[0].PreferredWidth = items[1].PreferredWidth = 500;
                (items[2].PreferredWidth, items[2].MinWidth) = (10, 10);
                break;
            case "too long, with slack":
                // The row may take 6 from the padding on each side, so it begins at 4 and has 292
                // - 10 = 282 for the children. Two keep their 60 and 40, which leaves 182 for the
                // first.
                row.Slack = 6;
                (items[0].PreferredWidth, items[1].PreferredWidth, items[1].KeepsPreferredSize, items[2].KeepsPreferredSize) = (500, 60, true, true);
                break;
            case "one ignored":
                items[1].Ignored = true;
                items[1].Node.At(100, 0, 50, 50);
                break;
            case "one inactive": items[1].Node.Active = false; break;
        }
        _game.Step();
        Assert.Equal((x1, w1), Across(items[0].Node));
        // An inactive child gets no place, so only the gap it would have left is checked, through
        // the third child.
        if (change != "one inactive") Assert.Equal((x2, w2), Across(items[1].Node));
        Assert.Equal((x3, w3), Across(items[2].Node));
    }

    [Theory]
    [InlineData(GridLimit.Room, 0, false, 0, 1, "0,0 50,0 100,0 0,-30 50,-30")]
    [InlineData(GridLimit.Columns, 2, false, 0, 1, "0,0 50,0 0,-30 50,-30 0,-60")]
    [InlineData(GridLimit.Rows, 2, true, 0, 1, "0,0 0,-30 50,0 50,-30 100,0")]
    [InlineData(GridLimit.Columns, 3, false, 1, 0, "100,-30 50,-30 0,-30 100,0 50,0")]
    public void A_grid_fills_its_cells_from_the_chosen_corner(GridLimit limit, int count, bool downFirst, float startX, float startY, string expected)
    {
        var node = new Node("Grid") { Size = new(150, 90) };
        // Cells repeat every 50 across and every 30 down. Three columns need 140 of the 150, so a
        // fourth doesn't fit. With the start at (1, 0), the cells fill the same block from its
        // bottom right corner: the first is at 100,-30.
        node.Add(new Grid { Cell = new(40, 20), Spacing = new(10), Limit = limit, Count = count, DownFirst = downFirst, Start = new(startX, startY) });
        for (int i = 0; i < 5; i++) _ = new Node($"{i}", node);
        _game.Step();
        // The pattern always matches; it only gives the corner a name within the expression.
        Assert.Equal(expected, string.Join(' ', node.Children.Select(c => Corner(c) is var p ? $"{p.X:0},{p.Y:0}" : "")));
    }

    /// <summary>A button has a minimum width of its own, and its window may set another one.</summary>
    [Theory]
    [InlineData(120, 300)]
    [InlineData(300, 120)]
    public void The_larger_of_two_minimum_widths_applies(float own, float wanted)
    {
        var row = new Node("Buttons") { Size = new Vector2(600, 50) };
        row.Add(new Row());
        var button = new Node("Next", row);
        button.Add(new LayoutItem { MinWidth = own });
        button.Add(new LayoutItem { MinWidth = wanted });
        _game.Step();
        // Both items are on the same node, and the two cases swap them, so their order must not
        // matter.
        Assert.Equal(300, button.Width);
    }

    [Fact]
    public void A_column_grows_with_its_text_and_moves_the_nodes_below()
    {
        var page = new Node("Page") { Size = new(200, 500) };
        page.Add(new Column { Spacing = 10 });
        var card = new Node("Card", page);
        card.Add(new Column { Padding = new(20), ExpandWidth = true });
        card.Add(new LayoutItem { FlexibleWidth = 1 });
        var text = new Node("Text", card).Add(new Wrapping { Area = 160 * 20 });
        var after = new Node("After", page) { Size = new(50, 50) };
        _game.Step();
        // The card is 200 wide, which leaves the text 160 within the padding. The text needs 160 ×
        // 20 / 160 = 20 in height, and the padding makes it 60. The next node follows after the
        // spacing, at -70.
        Assert.Equal(new Vector2(200, 60), card.Size);
        Assert.Equal(-70, Corner(after).Y);

        text.Area = 160 * 100;
        // Setting Area tells the layout nothing, so without this request the old sizes would stay.
        _game.App.Layout.Request(text.Node);
        _game.Step();
        Assert.Equal(new Vector2(160, 100), text.Node.Size);
        Assert.Equal(-150, Corner(after).Y);
    }

    [Fact]
    public void Resizing_a_parent_lays_out_its_children_again()
    {
        var parent = new Node("Parent") { Size = new(100, 40) };
        var row = new Node("Row", parent).Stretch();
        row.Add(new Row { ExpandWidth = true });
        var child = new Node("Child", row);
        _game.Step();
        Assert.Equal(100, child.Width);
        // Only the parent changes: the stretched row must pass the new width on to its child
        // without a request.
        parent.Width = 240;
        _game.Step();
        Assert.Equal(240, child.Width);
    }

    [Fact]
    public void Layout_on_demand_gives_sizes_in_the_same_frame()
    {
        var node = new Node("Badge");
        node.Add(new Row { Padding = new(8, 4) });
        node.Add(new Fitter { Width = Fit.Preferred, Height = Fit.Preferred });
        new Node("Icon", node).Add(new LayoutItem { PreferredWidth = 24, PreferredHeight = 24 });
        // No frame runs in this test. The size is the icon of 24 plus the padding on both sides:
        // 24 + 16 = 40 and 24 + 8 = 32.
        _game.App.Layout.Now(node);
        Assert.Equal(new Vector2(40, 32), node.Size);
    }

    [Fact]
    public void An_exception_in_one_layout_part_does_not_stop_the_others()
    {
        // The failing node is created first, and the other one must still get its width.
        foreach (var name in new[] { "Broken", "Whole" })
        {
            var node = new Node(name);
            node.Add(new Fitter { Width = Fit.Preferred });
            if (name == "Broken") node.Add(new Failing());
            else node.Add(new LayoutItem { PreferredWidth = 40 });
        }
        _game.Step(2);
        Assert.Equal(40, _game.Find("Whole").Width);
    }

    [Theory]
    [InlineData(AspectMode.HeightFromWidth, 100, 50)]
    [InlineData(AspectMode.WidthFromHeight, 200, 100)]
    [InlineData(AspectMode.InsideParent, 300, 150)]
    [InlineData(AspectMode.CoverParent, 800, 400)]
    public void An_aspect_ratio_is_kept(AspectMode mode, float width, float height)
    {
        var parent = new Node("Parent") { Size = new(300, 400) };
        var node = new Node("Picture", parent) { Size = new(100, 100) };
        node.Add(new AspectRatio { Ratio = 2, Mode = mode });
        _game.Step();
        // The ratio is width to height. In a parent of 300 × 400, the largest picture inside is
        // 300 × 150, while covering it takes the full height and thus a width of 800.
        Assert.Equal(new Vector2(width, height), node.Size);
    }

    [Fact]
    public void Layouts_that_depend_on_each_other_are_finished_in_one_frame()
    {
        var node = new Node("Row") { Size = new(300, 100) };
        node.Add(new Row { Spacing = 5, ExpandHeight = true });
        new Node("Square", node).Add(new Square());
        new Node("Next", node).Add(new LayoutItem { PreferredWidth = 40 });
        _game.Step();
        // The square takes its width from its height, which is known only after the row has placed it.
        foreach (float height in new[] { 100, 60 })
        {
            node.Height = height;
            // One frame must do for both steps: the row sets the square's height, and the width
            // that follows from it moves the next node, to 105 and then to 65.
            _game.Step();
            Assert.Equal((height + 5, 40), Across(_game.Find("Next")));
        }
    }

    private static Vector2 Corner(Node node)
    {
        var parent = node.Parent!; // only called for children
        // A node's place may refer to any point within its rectangle, so both top left corners are
        // included.
        return node.LocalPosition + new Vector2(node.Rect.Left, node.Rect.Top) - new Vector2(parent.Rect.Left, parent.Rect.Top);
    }

    private static (float, float) Across(Node node) => (MathF.Round(Corner(node).X, 2), MathF.Round(node.Width, 2));

    private sealed class Failing : Component, ISized
    {
        public Vector2 PreferredSize(float width) => throw new InvalidOperationException("on purpose");
    }

    private sealed class Square : Component
    {
        /// <summary>
        /// The item is added at the first resize and reused later, so that only one width applies.
        /// </summary>
        protected override void OnResize() => (Node.Get<LayoutItem>() ?? Node.Add(new LayoutItem())).PreferredWidth = Node.Height;
    }

    private sealed class Wrapping : Component, ISized
    {
        public float Area { get; set; }

        /// <summary>
        /// Without a limit the text is a single line of height 1; otherwise the height grows as the
        /// width shrinks, so that the area stays the same.
        /// </summary>
        public Vector2 PreferredSize(float width) => float.IsInfinity(width) ? new(Area, 1) : new(width, Area / width);
    }
}
