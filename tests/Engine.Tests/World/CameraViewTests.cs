namespace Twinsight.Engine.Tests.World;

/// <summary>Two cameras look at one world of 16 x 10 units, each through a panel of its own, as in a level.</summary>
public sealed class CameraViewTests : IDisposable
{
    private static readonly SKColor Red = SKColors.Red, Green = SKColors.Lime, Blue = SKColors.Blue;

    private readonly Headless _game = new(new Vector2(500, 300));
    private readonly Node _canvas = new("Canvas"), _world = new("World") { Layer = "BG" };

    public CameraViewTests()
    {
        // One unit of the canvas is 1.25 pixels.
        _canvas.Add(new Canvas { Reference = new(400, 240) });
        Put("Ground", null, Blue, Vector2.Zero, new(16, 10));
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Each_panel_shows_its_own_layer_inside_its_round_corners()
    {
        var (a, b) = (AddPanel("ObjectsA", 20), AddPanel("ObjectsB", 220.3f));
        // What hangs on a layered node is on the same layer.
        new Node("Part", Put("Hat", "ObjectsA", Red, new(-4, 0), new(2, 2))) { Size = new(2, 2), Offset = new(4, 0) }.Add(new PlainColor { Color = Red });
        Put("Cap", "ObjectsB", Green, new(4, 0), new(2, 2));
        a.Camera!.Node.Active = false; // the panel is the switch, not the camera

        Assert.Equal((Red, Red, Blue), (At(a, new(-4, 0)), At(a, Vector2.Zero), At(a, new(4, 0))));
        Assert.Equal((Blue, Blue, Green), (At(b, new(-4, 0)), At(b, Vector2.Zero), At(b, new(4, 0))));
        // Nothing of a larger world gets out of the panel, and its corners stay free.
        a.Camera.Size = 2;
        Assert.Equal((SKColors.Black, SKColors.Black, Blue), (Pixel(23, 150), Pixel(27, 210), Pixel(100, 210)));

        a.Node.Get<CameraView>()!.Color = SKColors.White.WithAlpha(128); // AddPanel adds it
        Assert.InRange(At(a, new(-2, 0)).Blue, 127, 129);
        a.Node.DestroyNow();
        Assert.Equal(SKColors.Black, Pixel(100, 150)); // and the camera does not fill the screen in its place
    }

    [Fact]
    public void Both_panels_show_the_same_thing_to_the_pixel_wherever_they_stand()
    {
        var (a, b) = (AddPanel("ObjectsA", 20), AddPanel("ObjectsB", 220.3f));
        for (int i = 0; i < 20; i++) Put("Stripe", null, Red, new(-7.5f + i * 0.77f, 0), new(0.3f, 8));
        using var picture = _game.Picture();
        Vector2 left = a.Node.ToScreen(a.Node.Rect.Min), right = b.Node.ToScreen(b.Node.Rect.Min);
        for (int x = 3; x < 197; x++)
            Assert.Equal(picture.GetPixel((int)MathF.Round(left.X) + x, 150), picture.GetPixel((int)MathF.Round(right.X) + x, 150));
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(-1, 0)]
    [InlineData(1, 90)]
    public void A_pointer_finds_the_place_in_the_world_and_back(float mirrored, float turned)
    {
        var panel = AddPanel("ObjectsA", 120);
        var camera = panel.Camera!; // AddPanel gives it one
        (panel.Node.Scale, panel.Node.Rotation) = (new(mirrored, 1), turned);
        (camera.Size, camera.Node.Position) = (2.5f, new(3, 1));
        var thing = Put("Thing", "ObjectsA", Red, new(4, 2), new(0.5f, 0.5f));

        var point = camera.WorldToScreen(new(4, 2));
        using (var picture = _game.Picture()) Assert.Equal(Red, picture.GetPixel((int)point.X, 300 - (int)point.Y));
        var back = camera.ScreenToWorld(point);
        Assert.Equal((4, 2), (MathF.Round(back.X, 3), MathF.Round(back.Y, 3)));
        Assert.Equal(point, thing.ToScreen(Vector2.Zero));
        // The panel takes the pointer, not what is seen in it.
        Assert.Equal(panel.Node, _game.App.Input.NodeAt(point));
    }

    [Fact]
    public void A_star_flies_from_the_picture_into_the_interface_without_a_jump()
    {
        var panel = AddPanel("ObjectsA", 100);
        panel.Camera!.Size = 2.5f; // AddPanel gives it one
        var star = Put("Star", "ObjectsA", Red, new(1, -1), new(1, 2));
        star.Rotation = 30;
        Span<Vector2> before = stackalloc Vector2[2], after = stackalloc Vector2[2];
        Corners(star, before);

        star.MoveTo(_canvas);
        Corners(star, after);
        for (int i = 0; i < 2; i++) Assert.True(Vector2.Distance(before[i], after[i]) < 0.01f, $"{before[i]} became {after[i]}.");
        Assert.Equal(new Vector2(20, 20), Vector2.Round(star.Scale)); // five units of the world fill 100 of the interface
        star.MoveTo(_world);
        Corners(star, after);
        for (int i = 0; i < 2; i++) Assert.True(Vector2.Distance(before[i], after[i]) < 0.01f, $"{before[i]} became {after[i]} on its way back.");

        static void Corners(Node node, Span<Vector2> corners) => (corners[0], corners[1]) = (node.ToScreen(node.Rect.Min), node.ToScreen(node.Rect.Max));
    }

    [Fact]
    public void A_camera_that_sees_its_own_view_ends_there()
    {
        var node = new Node("Mirror", _world) { Size = new(8, 5) };
        node.Add(new CameraView { Camera = new Node("Camera").Add(new Camera()) });
        new Node("Eye").Add(new Camera());
        Assert.Equal(Blue, Pixel(250, 150));
    }

    private Node Put(string name, string? layer, SKColor color, Vector2 place, Vector2 size)
    {
        var node = new Node(name, _world) { Position = place, Size = size };
        if (layer != null) node.Layer = layer;
        node.Add(new PlainColor { Color = color });
        return node;
    }

    /// <summary>A panel of 160 x 100 units.</summary>
    private CameraView AddPanel(string layer, float left)
    {
        var frame = new Node("Frame", _canvas).At(left, 70, 160, 100);
        frame.Add(new Mask { Radius = 12 });
        return new Node("View", frame).Stretch().Add(new CameraView { Camera = new Node("Camera").Add(new Camera { Sees = RenderLayers.Mask("BG", layer) }) });
    }

    private SKColor At(CameraView view, Vector2 world)
    {
        var point = view.Camera!.WorldToScreen(world); // AddPanel gives it one
        return Pixel((int)point.X, 300 - (int)point.Y);
    }

    private SKColor Pixel(int x, int y)
    {
        using var picture = _game.Picture();
        return picture.GetPixel(x, y);
    }
}
