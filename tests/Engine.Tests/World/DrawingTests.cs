/*
 * Checks what is drawn, in which order, and what is left out, on a screen of 100 × 100 pixels. The
 * default camera shows 10 units in that height, so a unit is 10 pixels and the world's origin lies
 * in the middle, at (50, 50). Most tests build a scene from Square and AddCamera and read colours
 * with At, which draws a new picture each time. Where the question is whether something was drawn
 * at all, a Counter takes the place of a visible graphic.
 */
namespace Twinsight.Engine.Tests.World;

public sealed class DrawingTests : IDisposable
{
    private static readonly SKColor Red = new(0xFFFF0000), Green = new(0xFF00FF00), Blue = new(0xFF0000FF), White = SKColors.White;

    private readonly Headless _game = new(new Vector2(100, 100));

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("nearer over farther", 0.0, -1.0, null, null, true)]
    [InlineData("farther under nearer", -1.0, 0.0, null, null, false)]
    [InlineData("later in the tree over earlier", 0.0, 0.0, null, null, true)]
    [InlineData("higher order over nearer", -5.0, 0.0, 1, 2, true)]
    [InlineData("no order is order 0", 0.0, -5.0, 1, null, false)]
    public void Sprites_particles_and_canvases_are_sorted_by_the_same_rules(string rule, double z1, double z2, int? order1, int? order2, bool secondOnTop)
    {
        var camera = AddCamera();
        // Each function makes a node that covers the middle of the screen in one colour, so the
        // colour there tells which node is on top.
        Func<string, SKColor, Node>[] kinds = [Square, Particle, Element];
        foreach (var first in kinds)
        {
            // Tries all nine pairs, a kind with itself included. In the fourth case the first node
            // is nearer, at -5, but order 2 beats order 1; in the last, order 1 beats a nearer
            // node without an order.
            foreach (var second in kinds)
            {
                var one = first("First", Red);
                var two = second("Second", Green);
                (one.Z, one.Order, two.Z, two.Order) = ((float)z1, order1, (float)z2, order2);
                // The particle is only there once a step has let its burst happen.
                _game.Step();
                Assert.True(At(50, 50) == (secondOnTop ? Green : Red), $"{rule}: {first.Method.Name}, then {second.Method.Name}");
                // Both nodes must be gone at once, or they would cover the next pair.
                one.DestroyNow();
                two.DestroyNow();
            }
        }

        Node Particle(string name, SKColor color)
        {
            var node = new Node(name);
            // A single disc that lives 99 seconds and does not fade acts as a still shape.
            node.Add(new Particles(new() { Burst = 1, Life = 99, Fade = (0, 0), Colors = [color], Shapes = [(ParticleShape.Disc, 6)] }));
            return node;
        }

        Node Element(string name, SKColor color)
        {
            var canvas = new Node(name);
            // The canvas is tied to the camera, so it is sorted among the objects of the world.
            canvas.Add(new Canvas { Camera = camera });
            new Node("Element", canvas) { Size = new(400) }.Add(new PlainColor { Color = color });
            return canvas;
        }
    }

    [Fact]
    public void A_camera_draws_only_its_layers_and_its_picture_stays_when_it_is_off()
    {
        Square("A", Red).Layer = "OnlyA";
        var b = Square("B", Green);
        b.Layer = "OnlyB";
        // The picture shows 10 units in 40 pixels, and the frame enlarges it to the 80 pixels from
        // 10 to 90. The square of 6 units then reaches from 26 to 74, so x = 50 is green, 15 is
        // background, and 5 is outside the frame.
        var picture = new CameraPicture(40, 40);
        var camera = new Node("Camera").Add(new Camera { TargetPicture = picture, VisibleLayers = RenderLayers.Mask("OnlyB"), Background = Blue });
        var canvas = new Node("Canvas");
        canvas.Add(new Canvas { ReferenceSize = new(100) });
        new Node("Frame", canvas) { Size = new(80) }.Add(new Image(picture));

        Assert.Equal((Green, Blue, SKColors.Black), (At(50, 50), At(15, 50), At(5, 50)));
        camera.Node.Active = false;
        // The square is gone, but the camera is off and does not draw again, so its last picture
        // must stay. Once it is on, only the background is left.
        b.DestroyNow();
        Assert.Equal((Green, Blue), (At(50, 50), At(15, 50)));
        camera.Node.Active = true;
        Assert.Equal(Blue, At(50, 50));
    }

    [Fact]
    public void A_sprite_shows_only_inside_its_mask_even_in_another_branch_of_the_tree()
    {
        AddCamera();
        // The mask is 2 units wide around x = -2, which is 20 to 40 in pixels, while the sprite
        // covers 20 to 80. Moving the mask to the middle shows 40 to 60 instead.
        var window = new Node("Window", new Node("Elsewhere")) { Size = new(2, 10), Position = new(-2, 0) }.Add(new Mask());
        Square("Sprite", Red).Get<Sprite>()!.OnlyInside = window; // added by Square
        Assert.Equal((Red, SKColors.Black), (At(35, 50), At(50, 50)));
        window.Node.Position = Vector2.Zero;
        Assert.Equal((SKColors.Black, Red), (At(35, 50), At(50, 50)));
    }

    [Fact]
    public void A_sliced_sprite_keeps_its_corners()
    {
        AddCamera();
        // A red square with a green middle third. Its border of 10 pixels is 1 unit at 10 pixels
        // per unit.
        using var surface = SKSurface.Create(new SKImageInfo(30, 30));
        surface.Canvas.Clear(Red);
        using var green = new SKPaint { Color = Green };
        surface.Canvas.DrawRect(10, 10, 10, 10, green);
        var sprite = new Sprite(new Texture(surface.Snapshot()) { Border = new(10), PixelsPerUnit = 10 }) { Sliced = true };
        // Without slicing, the red edge would grow with the sprite to nearly 27 pixels, and x = 25
        // would be red.
        new Node("Sliced") { Size = new(8, 8) }.Add(sprite);
        // Eight units are 80 screen pixels; the border takes 10 on each side.
        Assert.Equal((Red, Green, Green, Red), (At(15, 50), At(25, 50), At(75, 50), At(85, 50)));
    }

    [Fact]
    public void Graphics_outside_the_view_or_their_mask_are_not_drawn()
    {
        AddCamera();
        var list = new Node("List") { Size = new(4, 4) };
        list.Add(new Mask());
        var counters = new List<Counter>();
        // The list's mask reaches from -2 to 2, and cell i is 1 high around i - 5. Cells 3 and 7
        // are half inside and still drawn; cells 8 to 10 are in the camera's view but outside the
        // mask.
        for (int i = 0; i < 20; i++) counters.Add(new Node("Cell", list) { Offset = new(0, i - 5), Size = Vector2.One }.Add(new Counter()));
        _game.TakePicture().Dispose();
        Assert.Equal([3, 4, 5, 6, 7], Enumerable.Range(0, 20).Where(i => counters[i].Drawn == 1));
    }

    [Fact]
    public void Graphics_behind_an_opaque_full_screen_one_are_not_drawn()
    {
        AddCamera();
        // From back to front: an object of the world, a graphic on the canvas, the opaque cover,
        // and a graphic in front of it.
        var far = new Node("Far") { Size = Vector2.One }.Add(new Counter());
        var canvas = new Node("Canvas");
        canvas.Add(new Canvas());
        var behind = new Node("Behind", canvas).Stretch().Add(new Counter());
        var cover = new Node("Cover", canvas).Stretch().Add(new PlainColor { Color = Blue });
        var before = new Node("Before", canvas).Stretch().Add(new Counter());
        _game.TakePicture().Dispose();
        Assert.Equal((0, 0, 1), (far.Drawn, behind.Drawn, before.Drawn));
        // Each action gives the cover one reason not to hide what is behind it: some transparency,
        // a gap at the right, a slight turn, or a group that fades it. The group comes last
        // because the reset in the loop does not remove it.
        foreach (Action open in (Action[])[() => cover.Color = Blue.WithAlpha(250), () => cover.Node.Stretch(right: 1), () => cover.Node.Rotation = 1,
            () => cover.Node.Add(new Group { Alpha = 0.9f })])
        {
            (cover.Color, cover.Node.Rotation, behind.Drawn) = (Blue, 0, 0);
            // Undoes the gap at the right, as the line above undoes the colour and the turn and
            // sets the count back to 0.
            cover.Node.Stretch();
            open();
            _game.TakePicture().Dispose();
            Assert.Equal(1, behind.Drawn);
        }
    }

    [Fact]
    public void Redrawing_a_busy_scene_allocates_no_memory()
    {
        // The scene combines a camera's picture, a view, a rounded mask, a transparent group,
        // sprites, plates and particles, so that many ways of drawing are measured together.
        AddCamera();
        var picture = new CameraPicture(60, 60);
        new Node("Other").Add(new Camera { TargetPicture = picture });
        var canvas = new Node("Canvas");
        canvas.Add(new Canvas());
        canvas.Add(new Mask { Radius = 20 });
        canvas.Add(new Group { Alpha = 0.9f });
        new Node("Frame", canvas) { Size = new(80) }.Add(new Image(picture));
        new Node("View", canvas) { Size = new(70) }.Add(new CameraView { Camera = new Node("Third").Add(new Camera()) });
        for (int i = 0; i < 40; i++)
        {
            var node = Square("Sprite", Red);
            (node.Offset, node.Z, node.Rotation) = (new(i % 7 - 3, i % 5 - 2), i % 3, i);
            new Node("Plate", canvas) { Size = new(90, 40), Offset = new(i, i) }.Add(new Plate { Radius = 9 });
        }
        canvas.Add(new Particles(ParticleEffects.Confetti(100, Red, Blue)));
        // Made once outside Frame, so that the target itself does not count as memory used for
        // drawing.
        using var bitmap = new SKBitmap(100, 100);
        using var target = new SKCanvas(bitmap);
        // The first 60 frames may allocate, for example to fill caches and lists; only the next 60
        // are measured. The counter covers this thread alone.
        for (int i = 0; i < 60; i++) Frame();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 60; i++) Frame();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Frame()
        {
            _game.Step();
            _game.App.Draw(target);
        }
    }

    private static Camera AddCamera() => new Node("Camera").Add(new Camera());

    /// <summary>Adds a sprite of 6 × 6 units in the middle of the world.</summary>
    private static Node Square(string name, SKColor color)
    {
        // Six white pixels at one pixel per unit make 6 units. The texture is white so that the
        // sprite's colour comes out unchanged.
        using var surface = SKSurface.Create(new SKImageInfo(6, 6));
        surface.Canvas.Clear(White);
        var node = new Node(name);
        node.Add(new Sprite(new Texture(surface.Snapshot()) { PixelsPerUnit = 1 }) { Color = color });
        return node;
    }

    private SKColor At(int x, int y)
    {
        using var picture = _game.TakePicture();
        return picture.GetPixel(x, y);
    }

    /// <summary>
    /// Draws nothing and counts how often it is asked to, which shows whether a graphic was
    /// skipped.
    /// </summary>
    private sealed class Counter : Graphic
    {
        public int Drawn { get; set; }

        protected internal override float Overhang => 0;

        protected internal override void Draw(SKCanvas canvas, Vector2 size, float alpha) => Drawn++;
    }
}
