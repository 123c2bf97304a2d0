/*
 * Checks that a page of 400 buttons, once it has settled, runs and draws frames without allocating
 * managed memory on the test's thread. Pass does the work of each frame, first to warm up and then
 * between two readings of the thread's allocation counter.
 */
namespace Twinsight.Engine.Tests.Interface;

public sealed class QuietTests : CanvasTest
{
    [Theory]
    [InlineData("rests")]
    [InlineData("pointer moves")]
    [InlineData("list swings")]
    public void A_full_page_allocates_no_memory_while_no_elements_are_added(string what)
    {
        var node = new Node("Page", Canvas).Stretch();
        var area = node.Add(new ScrollArea());
        area.Content.Add(new Column { Spacing = 10 });
        area.Content.Add(new Fitter { Height = Fit.Preferred });
        for (int i = 0; i < 100; i++)
        {
            var row = new Node("Row", area.Content);
            row.Add(new Row { Spacing = 10, ExpandWidth = true });
            for (int k = 0; k < 4; k++)
            {
                var cell = new Node("Cell", row);
                cell.Add(new PlainColor());
                cell.Add(new LayoutItem { PreferredHeight = 50 });
                cell.Add(new Button { Colors = ControlColors.Unchanged with { Seconds = 0 } });
            }
        }
        using var bitmap = new SKBitmap(64, 64);
        using var picture = new SKCanvas(bitmap);
        // What is created once, on first layout or first drawing, must be allocated before the
        // measurement starts.
        Pass(20);
        if (what == "list swings") Game.Drag(new Vector2(500, 200), new Vector2(500, 700), frames: 4);
        Pass(20);
        // Any value above 0 will do, so that the loop runs at least once.
        long allocated = 1;
        // The runtime itself may allocate a little now and then, but not in three runs in a row.
        for (int tries = 0; tries < 3 && allocated > 0; tries++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            Pass(50);
            allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Assert.Equal(0, allocated);
        // This proves that the list was still moving during the measurement, and that in the other
        // two cases nothing was left to draw.
        if (what == "list swings") Assert.NotEqual(Vector2.Zero, area.Velocity);
        else Assert.False(Game.App.NeedsDrawing);

        // It is only called directly and never becomes a delegate, so its captured variables need
        // no object on the heap.
        void Pass(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                if (what == "pointer moves") Game.App.Input.Push(new InputEvent(InputKind.Move, Position: new(100 + i, 100 + i * 7)));
                Game.Step();
                if (Game.App.NeedsDrawing) Game.App.Draw(picture);
            }
        }
    }
}
