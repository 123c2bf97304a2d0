/*
 * Checks where nodes end up: relative to the parent's rectangle, at an edge, after a change of
 * parent, and on a canvas when the screen is resized. Positions are computed from anchor, pivot,
 * offset and size, with y pointing up, so the expected numbers can be worked out by hand.
 */
namespace Twinsight.Engine.Tests.Tree;

public sealed class PlaceTests : IDisposable
{
    private readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_child_is_placed_relative_to_its_parents_rectangle()
    {
        var parent = new Node("Parent") { Size = new(200, 100), Position = new(50, 20) };
        var corner = new Node("Corner", parent) { Anchor = new(1, 1), Pivot = new(1, 1), Size = new(20, 10), Offset = new(-5, -5) };
        var filling = new Node("Filling", parent).Stretch(left: 10, top: 20, right: 30, bottom: 40);

        // The parent's centre is at (50, 20), so its top right corner is at (150, 70); the offset
        // of -5 leads to (145, 65).
        Assert.Equal(new Vector2(145, 65), corner.Position);
        // Left is -100 + 10 and bottom is -50 + 40; the size is 200 - 10 - 30 by 100 - 20 - 40.
        Assert.Equal(new Box(-90, -10, 160, 40), new Box(filling.WorldPoint(filling.Rect.Min) - parent.Position, filling.Size));

        parent.Size = new(400, 300);
        Assert.Equal(new Vector2(245, 165), corner.Position);
        Assert.Equal(new Vector2(360, 240), filling.Size);
    }

    [Theory]
    [InlineData(Edge.Left, 12, 0)]
    [InlineData(Edge.Right, 158, 0)]
    [InlineData(Edge.Top, 0, 58)]
    [InlineData(Edge.Bottom, 0, 12)]
    public void An_inset_node_keeps_its_distance_from_the_edge(Edge edge, float left, float bottom)
    {
        var parent = new Node("Parent") { Size = new(200, 100) };
        // The uneven pivot shows that the distance is measured to the node's edge. From the right,
        // the left side is at 200 - 12 - 30 = 158.
        var child = new Node("Child", parent) { Pivot = new(0.3f, 0.8f) }.Inset(edge, 12, 30);
        var min = child.WorldPoint(child.Rect.Min) - parent.WorldPoint(parent.Rect.Min);
        if (edge is Edge.Left or Edge.Right) Assert.Equal(left, min.X, 0.001f);
        else Assert.Equal(bottom, min.Y, 0.001f);
    }

    [Fact]
    public void A_node_keeps_its_place_on_the_screen_when_its_parent_changes_even_when_mirrored()
    {
        var mirrored = new Node("Mirrored") { Position = new(10, 0), Scale = new(-2, 2), Rotation = 30, Z = 3 };
        var child = new Node("Child", mirrored) { Offset = new(4, 5), Rotation = 10, Scale = new(-1, 1) };
        var before = child.ToWorld;

        child.MoveTo(App.Current.Scenes.Active.Root);
        for (int i = 0; i < 3; i++)
            for (int k = 0; k < 2; k++) Assert.Equal(before[i, k], child.ToWorld[i, k], 0.001f);
        Assert.Equal(3, child.Depth);

        child.MoveTo(mirrored, keepOnScreen: false);
        // The first move rewrote the local values to fit the root, so under the mirrored parent
        // they give another place.
        Assert.NotEqual(before, child.ToWorld);
    }

    [Fact]
    public void A_canvas_keeps_its_height_and_gets_wider_on_a_wide_screen()
    {
        var canvas = new Node("Canvas");
        canvas.Add(new Canvas());
        Assert.Equal(new Vector2(1024, 768), canvas.Size);

        _game.App.Screen.Resize(new(1920, 1080), 1);
        Assert.Equal(768, canvas.Height, 0.01f);
        // The scale is 1080 / 768 = 1.40625, which makes the canvas about 1365 wide.
        Assert.Equal(1920 / (1080 / 768f), canvas.Width, 0.01f);
    }
}
