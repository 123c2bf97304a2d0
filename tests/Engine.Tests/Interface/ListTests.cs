/*
 * Tests how RecyclingList creates, fills, reuses and places the cells for the entries of an
 * IListSource. Make puts a list of 500 × 500 on the canvas with a Numbers source, whose cells
 * carry their index as node name, so a test can compare what a cell shows with the entry it stands
 * for. The tests scroll with wheel turns or JumpTo and then check First, Last, Cells and Position.
 * Parts and Late serve one test each: Parts depends on a cell being active while it is filled, and
 * Late asks for a refresh in the middle of filling.
 */
namespace Twinsight.Engine.Tests.Interface;

public sealed class ListTests : CanvasTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_list_of_ten_thousand_entries_creates_only_the_visible_cells(bool across)
    {
        var source = new Numbers(10_000);
        var list = Make(source, across);
        // Entry 0 begins after the padding of 20, and entry 5 at 20 + 3 × 80 + 2 × 90 + 5 × 10 =
        // 490, just inside the view of 500. Entry 6 would begin at 590.
        Assert.Equal((0, 5), (list.First, list.Last));
        for (int i = 0; i < 60; i++)
        {
            Game.TurnWheel(list.Node.Position, new(0, -5));
            Check();
        }
        // The last jump goes to 9,324, which is far enough from the end for that entry to become
        // the first one in view.
        for (int at = 0; at < 10_000; at += 777)
        {
            list.JumpTo(at);
            Check();
            Assert.Equal(at, list.First);
        }
        // Both templates count into Built, so this limits odd and even cells together, however
        // many entries have passed through the view.
        Assert.InRange(source.Built, 1, 16);
        Assert.True(source.Recycled > 50);

        void Check()
        {
            Assert.Equal(list.Last - list.First + 1, list.Cells.Count);
            foreach (var cell in list.Cells) Assert.Equal($"{cell.Index}", cell.Node.Name);
            // This compares the order as well, and it fails if a cell that waits for reuse is
            // still an active child of the content.
            Assert.Equal(list.Cells.Select(c => c.Node), list.Area.Content.Children.Where(c => c.Active));
        }
    }

    [Fact]
    public void Reloading_a_list_keeps_its_position_and_a_jump_can_be_animated()
    {
        var source = new Numbers(100);
        var list = Make(source);
        list.JumpTo(40, inView: 0.5f);
        float middle = list.Node.Position.Y;
        Assert.Equal(middle, list.CellOf(40)!.Node.Position.Y, 0.01f); // JumpTo has created the cell
        float place = list.Position;
        source.Count = 200;
        // The position is a fraction of the scroll range, not an entry: with twice as many
        // entries, the same value shows others than before.
        list.Reload(place);
        Assert.Equal(place, list.Position, 0.0001f);
        source.Count = 3;
        list.Reload();
        // Three entries need 20 + 80 + 10 + 90 + 10 + 80 + 20 = 310 of 500, so nothing can scroll
        // and the position must fall back to 0.
        Assert.Equal((0, 2, 0f), (list.First, list.Last, list.Position));
        source.Count = 0;
        list.Reload();
        Assert.Equal((-1, -1, 0), (list.First, list.Last, list.Cells.Count));

        source.Count = 100;
        list.Reload();
        bool done = false;
        list.JumpTo(50, seconds: 0.5f, done: () => done = true);
        Game.StepSeconds(0.25);
        // Halfway through the animation the list must be on its way, neither still at the start
        // nor already at entry 50.
        Assert.InRange(list.First, 5, 45);
        Game.StepSeconds(0.3);
        Assert.True(done);
        Assert.Equal(50, list.First);
    }

    [Fact]
    public void Centring_an_entry_never_cuts_off_the_first_visible_one_nor_hides_the_end_of_the_list()
    {
        var list = Make(new Numbers(100));
        list.IsAlignedToEntries = true;
        // The middle of entry 40 is 20 + 40 × 95 + 40 = 3860 below the start of the content, so
        // centring it scrolls by 3610. Entry 38 begins at 3630 and thus lies exactly one padding
        // below the top edge.
        list.JumpTo(40, inView: 0.5f);
        float top = TopOf(list.Node) - 20; // the list's padding
        Assert.Contains(list.Cells, cell => MathF.Abs(TopOf(cell.Node) - top) < 0.01f);
        var middle = list.CellOf(40)!.Node;
        Assert.InRange(list.Node.Position.Y - middle.Position.Y, 0, middle.Height);
        list.JumpTo(99, inView: 0.5f);
        // At the end, alignment has to give way: the content is 9530 high and scrolls by up to
        // 9030, but entry 95 would align at 9020 and entry 96 at 9120.
        Assert.Equal(1, list.Position);

        static float TopOf(Node node) => node.ToScreen(new(0, node.Rect.Top)).Y;
    }

    [Fact]
    public void A_list_is_filled_when_it_is_first_shown_and_keeps_its_position_when_hidden()
    {
        var page = new Node("Page", Canvas) { Active = false }.Stretch();
        var list = new Node("List", page) { Size = new(500, 500) }.Add(new RecyclingList { Source = new Parts() });
        // The page is still inactive here, so the list must remember the jump until it is shown.
        list.JumpTo(50, inView: 0.5f);
        page.Active = true;
        Check(50);

        // A recycled cell must be active before it is filled.
        Game.TurnWheel(list.Node.Position, new(0, -40));
        Game.StepSeconds(1);
        int seen = list.First + 1;
        Check(seen);
        page.Active = false;
        page.Active = true;
        Check(seen);

        void Check(int index)
        {
            Assert.NotEmpty(list.Cells);
            foreach (var cell in list.Cells) Assert.Equal($"{cell.Index}", cell.Node.GetBelow<Text>()?.Content);
            Assert.NotNull(list.CellOf(index));
        }
    }

    [Fact]
    public void A_centred_entry_stays_centred_when_the_window_is_resized()
    {
        var list = new Node("List", Canvas).Stretch().Add(new RecyclingList { Source = new Numbers(100) });
        list.JumpTo(50, inView: 0.5f);
        foreach (var size in (Vector2[])[new(800, 500), new(1200, 1100)])
        {
            Game.App.Screen.Resize(size, 1);
            // No new jump follows the resize, so the list itself must keep entry 50 in the middle.
            Game.Step(2);
            Assert.Equal(list.Node.Position.Y, list.CellOf(50)!.Node.Position.Y, 0.1f); // JumpTo has created the cell
        }
    }

    [Fact]
    public void A_cell_that_requests_a_refresh_while_it_is_filled_gets_one()
    {
        var source = new Late();
        var list = new Node("List", Canvas) { Size = new(500, 500) }.Add(new RecyclingList { Source = source });
        // The first cell is filled as "waiting" before the source has its word. It can only be
        // called "here" if the refresh requested during filling is carried out afterwards, and no
        // frame has passed since the list was added.
        Assert.All(list.Cells, static cell => Assert.Equal("here", cell.Node.Name));
        source.Word = "new";
        // RefreshCells must refresh the existing cells without asking the source for them again,
        // because CellFor would set the word back to "here".
        list.RefreshCells();
        Assert.All(list.Cells, static cell => Assert.Equal("new", cell.Node.Name));
    }

    private RecyclingList Make(Numbers source, bool across = false)
    {
        var node = new Node("List", Canvas) { Size = new(500, 500) };
        // The scroll area comes first, so its direction is already set when the list is added to
        // the same node.
        node.Add(new ScrollArea { Horizontal = across, Vertical = !across });
        var list = node.Add(new RecyclingList { Spacing = 10, Padding = new(20), Source = source });
        Game.Step();
        return list;
    }

    /// <summary>A list source that looks for a cell's child nodes only when it fills the cell.</summary>
    private sealed class Parts : IListSource
    {
        private readonly Template _cell = new("Cell", static node => new Node("Label", node).Stretch().Add(new Text()));

        public int Count => 200;

        public float SizeOf(int index) => 80;

        public ListCell CellFor(int index, RecyclingList list)
        {
            // The lookup below finds the text only if Take returns the cell with its node already
            // active; otherwise the exception fails the test.
            var cell = list.Take(_cell);
            (cell.Node.GetBelow<Text>() ?? throw new InvalidOperationException("The cell's text can't be found.")).Content = $"{index}";
            return cell;
        }
    }

    /// <summary>A list source that gets its data only while the first cell is filled.</summary>
    private sealed class Late : IListSource
    {
        private readonly Template _cell;

        /// <summary>
        /// The template needs the source itself for its cells, which a field initializer couldn't
        /// pass on.
        /// </summary>
        public Late() => _cell = new Template("Cell", node => node.Add(new LateCell(this)));

        public string? Word { get; set; }

        public int Count => 20;

        public float SizeOf(int index) => 80;

        public ListCell CellFor(int index, RecyclingList list)
        {
            var cell = list.Take(_cell);
            cell.RefreshContent();
            Word = "here";
            list.RefreshCells();
            return cell;
        }

        private sealed class LateCell(Late source) : ListCell
        {
            public override void RefreshContent()
            {
                Node.Name = source.Word ?? "waiting";
                // This asks for another refresh from within a refresh, so the list must not answer
                // each request at once, or the calls would never end.
                Node.GetAbove<RecyclingList>()?.RefreshCells();
            }
        }
    }

    private sealed class Numbers : IListSource
    {
        private readonly Template _odd, _even;

        public Numbers(int count)
        {
            Count = count;
            // A builder runs when a template makes a new node, not when a node is reused, so Built
            // counts real creations.
            _odd = new Template("Odd", _ => Built++);
            _even = new Template("Even", _ => Built++);
        }

        public int Count { get; set; }
        public int Built { get; private set; }
        public int Recycled { get; private set; }

        public float SizeOf(int index) => index % 2 == 0 ? 80 : 90;

        public ListCell CellFor(int index, RecyclingList list)
        {
            var cell = list.Take(index % 2 == 0 ? _even : _odd);
            cell.Node.Name = $"{index}";
            return cell;
        }

        /// <summary>
        /// The list calls this when a cell leaves the view for reuse; the other sources here do
        /// without it.
        /// </summary>
        public void WillRecycle(ListCell cell) => Recycled++;
    }
}
