namespace Twinsight.Engine.Tests.Interface;

public sealed class ListTests : CanvasTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Ten_thousand_entries_need_no_more_cells_than_are_in_view(bool across)
    {
        var source = new Numbers(10_000);
        var list = Make(source, across);
        Assert.Equal((0, 5), (list.First, list.Last));
        for (int i = 0; i < 60; i++)
        {
            Game.Wheel(list.Node.Position, new(0, -5));
            Check();
        }
        for (int at = 0; at < 10_000; at += 777)
        {
            list.JumpTo(at);
            Check();
            Assert.Equal(at, list.First);
        }
        Assert.InRange(source.Built, 1, 16);
        Assert.True(source.Recycled > 50);

        void Check()
        {
            Assert.Equal(list.Last - list.First + 1, list.Cells.Count);
            foreach (var cell in list.Cells) Assert.Equal($"{cell.Index}", cell.Node.Name);
            Assert.Equal(list.Cells.Select(c => c.Node), list.Area.Content.Children.Where(c => c.Active));
        }
    }

    [Fact]
    public void A_reload_keeps_its_place_and_a_jump_may_take_time()
    {
        var source = new Numbers(100);
        var list = Make(source);
        list.JumpTo(40, inView: 0.5f);
        float middle = list.Node.Position.Y;
        Assert.Equal(middle, list.CellOf(40)!.Node.Position.Y, 0.01f); // it was jumped to
        float place = list.Position;
        source.Count = 200;
        list.Reload(place);
        Assert.Equal(place, list.Position, 0.0001f);
        source.Count = 3;
        list.Reload();
        Assert.Equal((0, 2, 0f), (list.First, list.Last, list.Position));
        source.Count = 0;
        list.Reload();
        Assert.Equal((-1, -1, 0), (list.First, list.Last, list.Cells.Count));

        source.Count = 100;
        list.Reload();
        bool done = false;
        list.JumpTo(50, seconds: 0.5f, done: () => done = true);
        Game.StepSeconds(0.25);
        Assert.InRange(list.First, 5, 45);
        Game.StepSeconds(0.3);
        Assert.True(done);
        Assert.Equal(50, list.First);
    }

    private RecyclingList Make(Numbers source, bool across = false)
    {
        var node = new Node("List", Canvas) { Size = new(500, 500) };
        node.Add(new ScrollArea { Horizontal = across, Vertical = !across });
        var list = node.Add(new RecyclingList { Spacing = 10, Padding = new(20), Source = source });
        Game.Step();
        return list;
    }

    private sealed class Numbers : IListSource
    {
        private readonly Template _odd, _even;

        public Numbers(int count)
        {
            Count = count;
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

        public void WillRecycle(ListCell cell) => Recycled++;
    }
}
