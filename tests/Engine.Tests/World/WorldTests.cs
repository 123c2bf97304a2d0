/*
 * Checks positions, taps, hit boxes and particles in a world shown on a screen of 1600 × 900
 * pixels. With a camera of size 4.5 the screen is 9 units high, so a unit is 100 pixels and pixel
 * (800, 450) is the camera's own position; many of the expected numbers follow from that. Time
 * passes only through Step and StepSeconds, so a test starts an effect, steps, and then counts
 * particles or looks at pixels.
 */
namespace Twinsight.Engine.Tests.World;

public sealed class WorldTests : IDisposable
{
    private readonly Headless _game = new(new Vector2(1600, 900));

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Points_convert_between_world_view_screen_and_interface()
    {
        // The view is 16 × 9 units around x = -20 and so starts at -28. The point at -16 is 12
        // units further right, at pixel 1200, and -2.25 is 2.25 above the lower edge, at 225.
        var camera = new Node("Camera") { Position = new(-20, 0) }.Add(new Camera { Size = 4.5f });
        Assert.Equal(new Vector2(-28, -4.5f), camera.ViewToWorld(Vector2.Zero));
        Assert.Equal(new Vector2(-12, 4.5f), camera.ViewToWorld(Vector2.One));
        Assert.Equal(new Vector2(1200, 225), camera.WorldToScreen(new(-16, -2.25f)));
        Assert.Equal(new Vector2(-16, -2.25f), camera.ScreenToWorld(new(1200, 225)));

        var canvas = new Node("Canvas");
        canvas.Add(new Canvas { ReferenceSize = new(800, 450) });
        // A unit of this canvas is 2 pixels, counted from the middle: (1200 - 800) / 2 = 200 and
        // (225 - 450) / 2 = -112.5.
        Assert.Equal(new Vector2(200, -112.5f), canvas.FromScreen(camera.WorldToScreen(new(-16, -2.25f))));
        Assert.Equal(new Vector2(1200, 225), canvas.ToScreen(new(200, -112.5f)));

        // The square picture makes the view 9 units wide as well, so its right edge is -20 + 4.5.
        // Positions on the screen now count in pixels of the picture.
        camera.TargetPicture = new CameraPicture(300, 300);
        Assert.Equal(new Vector2(-15.5f, 4.5f), camera.ViewToWorld(Vector2.One));
        Assert.Equal(new Vector2(300, 300), camera.WorldToScreen(new(-15.5f, 4.5f)));
    }

    [Fact]
    public void A_tap_hits_an_object_of_the_world_where_it_is_drawn()
    {
        // This camera draws later but does not show the thing's layer, so the other one decides
        // where the thing is.
        var hidden = new Node("Other camera").Add(new Camera { VisibleLayers = RenderLayers.Mask("Elsewhere"), DrawingOrder = 1 });
        new Node("Camera") { Position = new(3, 1) }.Add(new Camera { Size = 4.5f });
        var thing = new Node("Thing") { Position = new(2, 2), Size = new(1) };
        thing.Add(new PlainColor());
        // The thing is 1 unit left of the camera and 1 above it: 800 - 100 and 450 + 100.
        Assert.Equal(new Vector2(700, 550), thing.ToScreen(Vector2.Zero));
        Assert.Equal(new Vector2(0.5f, 0), thing.FromScreen(new(750, 550)));
        _game.Tap("Thing");
        // Now the later camera sees the thing too and decides its place. It stands at the origin
        // with the default size, 90 pixels per unit, which gives 800 + 180 and 450 + 180.
        hidden.VisibleLayers = RenderLayers.All;
        Assert.Equal(new Vector2(980, 630), thing.ToScreen(Vector2.Zero));
    }

    [Fact]
    public void A_canvas_is_still_drawn_after_its_camera_is_destroyed()
    {
        var camera = new Node("Camera").Add(new Camera());
        var canvas = new Node("Canvas");
        canvas.Add(new Canvas { Camera = camera });
        new Node("Wall", canvas).Stretch().Add(new PlainColor { Color = SKColors.Red });
        _game.Step();
        camera.Node.Destroy();
        // The steps after Destroy let the canvas go on without its camera; the wall must still
        // reach the corner of the screen.
        _game.Step(2);
        using var picture = _game.TakePicture();
        Assert.Equal(SKColors.Red, picture.GetPixel(5, 5));
    }

    // A box of 2 × 1 whose centre is 1 to the right of its node, tapped with a radius of 0.375.
    [Theory]
    [InlineData(0, 1, 1, 1, 0, true)]
    [InlineData(0, 1, 1, 2.37, 0, true)]
    [InlineData(0, 1, 1, 2.38, 0, false)]
    [InlineData(0, 1, 1, 2.26, 0.76, true)]
    [InlineData(0, 1, 1, 2.27, 0.77, false)]
    [InlineData(90, 1, 1, 0, 2.37, true)]
    [InlineData(90, 1, 1, 1, 0, false)]
    [InlineData(0, -1, 1, -2.37, 0, true)]
    [InlineData(0, -1, 1, 1, 0, false)]
    [InlineData(0, 3, 1, 6.3, 0, true)]
    [InlineData(45, 1, 1, 1, 1, true)]
    public void A_tap_with_a_radius_hits_a_box_at_the_right_distance(float turn, float scaleX, float scaleY, float x, float y, bool hit)
    {
        // Unturned, the box covers x from 0 to 2 and y from -0.5 to 0.5. A tap at 2.37 is 0.37
        // from its edge and hits; 2.38 misses. Near the corner the straight distance counts:
        // (2.26, 0.76) is about 0.368 away and hits, while (2.27, 0.77) is about 0.382 away. A
        // scale of -1 turns the box to the left side, and a scale of 3 stretches it to x = 6.
        var node = new Node("Thing") { Rotation = turn, Scale = new(scaleX, scaleY), Layer = "ObjectsA" };
        node.Add(new HitBox { Size = new(2, 1), Offset = new(1, 0) });
        Assert.Equal(hit, HitBox.Find(new(x, y), 0.375f, "ObjectsA").Count == 1);
        Assert.Empty(HitBox.Find(new(x, y), 0.375f, "ObjectsB"));
        // An inactive node must not be found, even on the right layer.
        node.Active = false;
        Assert.Empty(HitBox.Find(new(x, y), 0.375f, "ObjectsA"));
    }

    [Fact]
    public void Hits_are_sorted_from_front_to_back()
    {
        // A higher order wins over any depth here, then the smaller Z is in front, and among
        // equals the later node. That is why "high" comes first despite Z = 5, and "second" before
        // "first".
        foreach (var (name, z, order) in new[] { ("far", 1f, 0), ("first", 0f, 0), ("second", 0f, 0), ("near", -1f, 0), ("high", 5f, 3) })
            new Node(name) { Z = z, Order = order == 0 ? null : order }.Add(new HitBox());
        Assert.Equal(["high", "near", "second", "first", "far"], HitBox.Find(Vector2.Zero, 0, RenderLayers.Default).Select(n => n.Name));
    }

    [Fact]
    public void Particles_appear_and_end_after_their_lifetime()
    {
        // The burst gives 10 particles and the rate adds 20 × 0.5 = 10 more, which stays below the
        // maximum of 30.
        var effect = new ParticleEffect { MaxCount = 30, Burst = 10, Rate = 20, Seconds = 0.5f, Life = 1 };
        var particles = new Node("Effect").Add(new Particles(effect) { StartsByItself = false });
        _game.StepSeconds(0.2);
        Assert.Equal(0, particles.Count);

        particles.Play();
        _game.Step();
        Assert.Equal(10, particles.Count);
        _game.StepSeconds(0.6);
        // Playing ended after 0.5 seconds, but the oldest particles are only about 0.6 seconds
        // old, so all 20 are left.
        Assert.Equal((20, false), (particles.Count, particles.IsPlaying));
        // At about 1.6 seconds even the last ones, born near 0.5, are past their lifetime of 1.
        _game.StepSeconds(1);
        Assert.Equal(0, particles.Count);

        particles.Play();
        _game.StepSeconds(0.1);
        particles.Clear();
        Assert.Equal((0, false), (particles.Count, particles.IsPlaying));
    }

    [Fact]
    public void The_area_of_a_particle_effect_can_change_while_it_plays()
    {
        new Node("Camera").Add(new Camera { Size = 4.5f });
        // About 600 × 0.1 = 60 particles are alive at a time, enough to fill the area almost to
        // its ends. An area of 2 units is 200 pixels, and the disc adds up to 20.
        var particles = new Node("Effect")
            .Add(new Particles(new() { Rate = 600, Life = 0.1f, Fade = (0, 0), Area = new(2, 0), Shapes = [(ParticleShape.Disc, 0.2f)] }));
        _game.StepSeconds(0.5);
        Assert.InRange(Width(), 180, 220);
        particles.Area = new(10, 0);
        // Half a second is five lifetimes, so no particle from the narrow area is left.
        _game.StepSeconds(0.5);
        Assert.InRange(Width(), 900, 1020);

        // Measures from the first to the last lit pixel in the middle row, where the flat area
        // lies. At least one pixel must be lit, or the index fails.
        int Width()
        {
            using var picture = _game.TakePicture();
            var lit = Enumerable.Range(0, 1600).Where(x => picture.GetPixel(x, 450).Red > 0).ToList();
            return lit[^1] - lit[0];
        }
    }

    [Fact]
    public void Particles_stay_away_from_spared_nodes()
    {
        new Node("Camera").Add(new Camera { Size = 4.5f });
        // The words cover x from 1 to 3, which is 900 to 1100 in pixels. The check below keeps 10
        // pixels away from both ends, where discs beside the words may reach in.
        var words = new Node("Words") { Position = new(2, 0), Size = new(2, 1) };
        new Node("Effect").Add(
            new Particles(new() { Rate = 600, Life = 0.1f, Fade = (0, 0), Area = new(10, 0),
                Shapes = [(ParticleShape.Disc, 0.2f)] }) { AvoidedNodes = [words] });
        _game.StepSeconds(0.5);
        Assert.Equal((true, false), (IsAnyLit(400, 800), IsAnyLit(910, 1090)));
        // An inactive node is no longer avoided, so the gap must fill up.
        words.Active = false;
        _game.StepSeconds(0.5);
        Assert.True(IsAnyLit(910, 1090));

        bool IsAnyLit(int from, int to)
        {
            using var picture = _game.TakePicture();
            return Enumerable.Range(from, to - from).Any(x => picture.GetPixel(x, 450).Red > 0);
        }
    }

    [Fact]
    public void Particles_fade_out_together_and_are_opaque_when_played_again()
    {
        new Node("Camera").Add(new Camera());
        // One lasting disc in the middle of the screen; its red value there shows the opacity
        // directly.
        var still = new ParticleEffect { Burst = 1, Life = 99, Fade = (0, 0), Shapes = [(ParticleShape.Disc, 5)] };
        var particles = new Node("Effect").Add(new Particles(still));
        _game.Step();
        particles.FadeOut(0.5);
        _game.StepSeconds(0.25);
        // Halfway through the fade, about half of 255 is left. At its end the particle is removed
        // as well, not just invisible.
        Assert.InRange(Middle(), 125, 130);
        _game.StepSeconds(0.25);
        Assert.Equal((0, 0), (Middle(), particles.Count));
        // The fade must not carry over: the new particle has to be fully opaque.
        particles.Play();
        _game.Step();
        Assert.Equal(255, Middle());

        int Middle()
        {
            using var picture = _game.TakePicture();
            return picture.GetPixel(800, 450).Red;
        }
    }

    [Fact]
    public void A_particle_trail_has_no_gaps()
    {
        new Node("Camera").Add(new Camera { Size = 4.5f });
        // The node flies 12 units in 0.1 seconds, in which 60 particles are born: one per 0.2
        // units, so discs of 0.5 overlap. This works only if those born in the same frame are
        // spread along the path instead of starting at one spot.
        var effect = new ParticleEffect { Rate = 600, StaysBehind = true, Life = 9, Shapes = [(ParticleShape.Disc, 0.5f)] };
        var node = new Node("Flying") { Position = new(-6, 0) };
        node.Add(new Particles(effect));
        _game.Step();
        node.PositionTo(new(6, 0), 0.1).Ease(Easing.Linear);
        _game.StepSeconds(0.2);
        using var picture = _game.TakePicture();
        // The flight runs from pixel 200 to 1400; the first and last 20 pixels are left out.
        for (int x = 220; x <= 1380; x += 10) Assert.Equal(SKColors.White, picture.GetPixel(x, 450));
    }
}
