/*
 * Builds a small scene and checks the pixels and positions that its camera views give. The
 * constructor makes a canvas for the interface and a separate world with a blue ground; AddPanel
 * puts a masked view with its own camera on the canvas, and Put adds coloured objects to the
 * world. Tests then read colours through At or Pixel, which draw a new picture on each call, so a
 * change made between two calls shows up in the second.
 */
namespace Twinsight.Engine.Tests.World;

/// <summary>Tests two cameras that show one world of 16 × 10 units in a panel each, as in a level.</summary>
public sealed class CameraViewTests : IDisposable
{
    private static readonly SKColor Red = SKColors.Red, Green = SKColors.Lime, Blue = SKColors.Blue;

    private readonly Headless _game = new(new Vector2(500, 300));
    private readonly Node _canvas = new("Canvas"), _world = new("World") { Layer = "BG" };

    public CameraViewTests()
    {
        // One canvas unit is 1.25 pixels.
        _canvas.Add(new Canvas { ReferenceSize = new(400, 240) });
        // The ground gets no layer of its own and so keeps "BG" from the world, which both panels
        // show.
        Put("Ground", null, Blue, Vector2.Zero, new(16, 10));
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Each_panel_shows_only_its_own_layer_and_stays_inside_its_rounded_corners()
    {
        // The odd 220.3 puts the second panel at 275.375 pixels, between two whole ones.
        var (a, b) = (AddPanel("ObjectsA", 20), AddPanel("ObjectsB", 220.3f));
        // Children inherit the layer of their parent.
        new Node("Part", Put("Hat", "ObjectsA", Red, new(-4, 0), new(2, 2))) { Size = new(2, 2), Offset = new(4, 0) }.Add(new PlainColor { Color = Red });
        Put("Cap", "ObjectsB", Green, new(4, 0), new(2, 2));
        a.Camera!.Node.Active = false; // the view draws even when the camera's own node is inactive

        // The hat covers x from -5 to -3 and its part from -1 to 1, both red in the first panel
        // only. At x = 4 that panel shows bare ground, because the cap is on the other layer.
        Assert.Equal((Red, Red, Blue), (At(a, new(-4, 0)), At(a, Vector2.Zero), At(a, new(4, 0))));
        Assert.Equal((Blue, Blue, Green), (At(b, new(-4, 0)), At(b, Vector2.Zero), At(b, new(4, 0))));
        // The enlarged world is clipped to the panel and its rounded corners.
        a.Camera.Size = 2;
        // The first panel covers x from 25 to 225 and y from 87.5 to 212.5, with corners of 15
        // pixels. So 23 lies beside it, (27, 210) in the cut-off corner, and (100, 210) inside.
        Assert.Equal((SKColors.Black, SKColors.Black, Blue), (Pixel(23, 150), Pixel(27, 210), Pixel(100, 210)));

        a.Node.Get<CameraView>()!.Color = SKColors.White.WithAlpha(128); // added by AddPanel
        // At x = -2 there is only ground. Half-transparent white over black leaves about 128 of
        // its 255 blue.
        Assert.InRange(At(a, new(-2, 0)).Blue, 127, 129);
        a.Node.DestroyNow();
        Assert.Equal(SKColors.Black, Pixel(100, 150)); // without its panel, the camera must not fill the screen
    }

    [Fact]
    public void Both_panels_show_identical_pixels_at_any_position()
    {
        var (a, b) = (AddPanel("ObjectsA", 20), AddPanel("ObjectsB", 220.3f));
        for (int i = 0; i < 20; i++) Put("Stripe", null, Red, new(-7.5f + i * 0.77f, 0), new(0.3f, 8));
        using var picture = _game.TakePicture();
        Vector2 left = a.Node.ToScreen(a.Node.Rect.Min), right = b.Node.ToScreen(b.Node.Rect.Min);
        // Compares the middle row, with each panel's left edge rounded to a whole pixel. A panel
        // is 200 pixels wide, and 3 at either end are skipped.
        for (int x = 3; x < 197; x++)
            Assert.Equal(picture.GetPixel((int)MathF.Round(left.X) + x, 150), picture.GetPixel((int)MathF.Round(right.X) + x, 150));
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(-1, 0)]
    [InlineData(1, 90)]
    public void Screen_and_world_positions_convert_both_ways(float mirrored, float turned)
    {
        // A left edge of 120 centres the panel on the canvas of 400, so it stays on the screen
        // when it is turned by 90 degrees.
        var panel = AddPanel("ObjectsA", 120);
        var camera = panel.Camera!; // set by AddPanel
        (panel.Node.Scale, panel.Node.Rotation) = (new(mirrored, 1), turned);
        (camera.Size, camera.Node.Position) = (2.5f, new(3, 1));
        var thing = Put("Thing", "ObjectsA", Red, new(4, 2), new(0.5f, 0.5f));

        var point = camera.WorldToScreen(new(4, 2));
        // Screen positions count y upwards from the bottom, but rows of the picture count
        // downwards from the top, hence 300 minus y.
        using (var picture = _game.TakePicture()) Assert.Equal(Red, picture.GetPixel((int)point.X, 300 - (int)point.Y));
        var back = camera.ScreenToWorld(point);
        Assert.Equal((4, 2), (MathF.Round(back.X, 3), MathF.Round(back.Y, 3)));
        Assert.Equal(point, thing.ToScreen(Vector2.Zero));
        // The panel gets the pointer, not the objects in it.
        Assert.Equal(panel.Node, _game.App.Input.NodeAt(point));
    }

    [Fact]
    public void A_node_keeps_its_place_and_size_when_it_moves_from_the_world_to_the_interface()
    {
        var panel = AddPanel("ObjectsA", 100);
        panel.Camera!.Size = 2.5f; // set by AddPanel
        var star = Put("Star", "ObjectsA", Red, new(1, -1), new(1, 2));
        star.Rotation = 30;
        // Two opposite corners of a turned node with unequal sides reveal a wrong place, size or
        // rotation.
        Span<Vector2> before = stackalloc Vector2[2], after = stackalloc Vector2[2];
        Corners(star, before);

        star.MoveTo(_canvas);
        Corners(star, after);
        for (int i = 0; i < 2; i++) Assert.True(Vector2.Distance(before[i], after[i]) < 0.01f, $"{before[i]} became {after[i]}.");
        Assert.Equal(new Vector2(20, 20), Vector2.Round(star.Scale)); // 5 units of the world are as high as 100 units of the interface
        star.MoveTo(_world);
        Corners(star, after);
        for (int i = 0; i < 2; i++) Assert.True(Vector2.Distance(before[i], after[i]) < 0.01f, $"{before[i]} was converted back to {after[i]}.");

        static void Corners(Node node, Span<Vector2> corners) => (corners[0], corners[1]) = (node.ToScreen(node.Rect.Min), node.ToScreen(node.Rect.Max));
    }

    [Fact]
    public void A_camera_view_that_shows_itself_does_not_recurse()
    {
        // The mirror hangs in the world that its own camera looks at, so drawing it leads back to
        // itself. The second camera draws the world to the screen, where the middle must still
        // show the ground.
        var node = new Node("Mirror", _world) { Size = new(8, 5) };
        node.Add(new CameraView { Camera = new Node("Camera").Add(new Camera()) });
        new Node("Eye").Add(new Camera());
        Assert.Equal(Blue, Pixel(250, 150));
    }

    /// <summary>
    /// Adds a coloured rectangle to the world. With a null layer the node keeps the one it
    /// inherits.
    /// </summary>
    private Node Put(string name, string? layer, SKColor color, Vector2 place, Vector2 size)
    {
        var node = new Node(name, _world) { Position = place, Size = size };
        if (layer != null) node.Layer = layer;
        node.Add(new PlainColor { Color = color });
        return node;
    }

    /// <summary>Adds a panel of 160 × 100 units with a camera of its own.</summary>
    private CameraView AddPanel(string layer, float left)
    {
        // The mask sits on the frame and the view fills the frame, so the corners cut off what the
        // camera shows. The camera's node is separate from the panel and sees "BG" plus the given
        // layer.
        var frame = new Node("Frame", _canvas).At(left, 70, 160, 100);
        frame.Add(new Mask { Radius = 12 });
        return new Node("View", frame).Stretch().Add(new CameraView { Camera = new Node("Camera").Add(new Camera { VisibleLayers = RenderLayers.Mask("BG", layer) }) });
    }

    /// <summary>
    /// Converts a world position through the view's camera and returns the colour drawn there, with
    /// y turned over for the picture.
    /// </summary>
    private SKColor At(CameraView view, Vector2 world)
    {
        var point = view.Camera!.WorldToScreen(world); // set by AddPanel
        return Pixel((int)point.X, 300 - (int)point.Y);
    }

    private SKColor Pixel(int x, int y)
    {
        using var picture = _game.TakePicture();
        return picture.GetPixel(x, y);
    }
}
