/*
 * Shows one small scene through two cameras side by side, and below it sprites mixed with
 * interface elements. Build creates the scene under a separate world node, which DestroyTogether
 * removes along with the page, and Scene fills it by means of Shape and Thing. Objects on the
 * layer "Land" are seen by both cameras, while "OnlyA" and "OnlyB" each belong to one. The second
 * camera also zooms and gets a small grey map from a third camera. The movements are endless loops
 * that start while the page is built.
 */
using static Twinsight.Framework.UI.Themes.Tones;

namespace Twinsight.Gallery;

/// <summary>One scene in two frames: each has a camera that sees a layer of its own, and one zooms.</summary>
internal static class WorldPage
{
    [GalleryPage("world", IsScreen = false)]
    public static void Build(Node page)
    {
        AddBackground(page);
        // The background went to the whole page; from here on everything is placed in the body.
        page = Body(page);
        Heading(page, "One scene, two cameras: three things differ", 40, 40);
        // The scene isn't a child of the page, so it has to be removed together with the page.
        var world = new Node("World");
        page.Add(new DestroyTogether(world));
        Scene(world);
        // The 84 units are margins of 32 on both sides and a gap of 20. A page 1084 wide gives
        // frames of 500 with a height of 281.25.
        float width = (page.Width - 84) / 2, height = width * 9 / 16;
        for (int i = 0; i < 2; i++)
        {
            var eye = new Node(i == 0 ? "CameraA" : "CameraB", world);
            var camera = eye.Add(new Camera { Size = 4.5f, VisibleLayers = RenderLayers.Mask("Land", i == 0 ? "OnlyA" : "OnlyB") });
            var frame = Put(page, new Plate { Radius = 22, Shadows = Middle }, 32 + i * (width + 20), 80, width, height + 14);
            var round = Put(frame, new InputCatcher(), 7, 7, width - 14, height);
            // The radius is the plate's 22 minus the inset of 7, so the inner and outer corners
            // run parallel.
            round.Add(new Mask { Radius = 15 });
            Put(round, new CameraView { Camera = camera }, 0, 0, width - 14, height);
            if (i == 0) continue;
            // The map ends 10 units from the right and bottom edges of the view: width - 124 + 100
            // is width - 24, and the view is width - 14 wide.
            Map(world, Put(round, new PlainColor(), width - 124, height - 68, 100, 58));
            // Zoom and movement are joined, so they run at the same time for 1.2 seconds, with
            // pauses before and after, and then the whole sequence runs backwards.
            new Sequence(eye).Interval(0.5)
                .Append(camera.SizeTo(2.5f, 1.2).Ease(Easing.InOutCubic)).Join(eye.PositionTo(new(2.6f, -1.4f), 1.2).Ease(Easing.InOutCubic))
                .Interval(1).Loop(LoopKind.ThereAndBack);
        }
        Sprites(page, 80 + height + 14 + 40);
    }

    /// <summary>Adds a small grey copy of the scene: a camera's picture can be drawn like any other.</summary>
    private static void Map(Node world, Node frame)
    {
        // The picture is sized in real pixels to stay sharp: a scale of 2.5 gives 240 × 135.
        // Without a canvas above, the scale is 1.
        float scale = frame.GetAbove<Canvas>()?.PixelScale ?? 1;
        var picture = new CameraPicture((int)(96 * scale), (int)(54 * scale));
        // This camera sees the same layers as the second one but isn't animated, so the map keeps
        // showing the wide view during the zoom.
        new Node("CameraOfMap", world).Add(new Camera { Size = 4.5f, TargetPicture = picture, VisibleLayers = RenderLayers.Mask("Land", "OnlyB") });
        Put(frame, new Image(picture) { Material = new() { Grey = 1 } }, 2, 2, 96, 54);
    }

    /// <summary>Adds sprites between interface elements, as the tray of picture pieces does.</summary>
    private static void Sprites(Node page, float top)
    {
        Heading(page, "Sprites with a material", 40, top);
        (string Name, Material Material, Action<Material, float> Set)[] looks =
        [
            ("Reveal", new(), static (m, v) => m.Reveal = v),
            ("Glow", new(), static (m, v) => m.Glow = v),
            ("Contrast", new(), static (m, v) => m.Contrast = v * 4),
            ("Alpha", new(), static (m, v) => m.Alpha = v),
        ];
        for (int i = 0; i < looks.Length; i++)
        {
            var (name, material, set) = looks[i];
            // Cards of 138 units stand 150 apart, so the fourth ends at 620, before the next
            // heading at 646.
            var card = Put(page, new Plate { Radius = 20, Color = Surface, Shadows = Low }, 32 + i * 150, top + 36, 138, 150);
            Note(card, name, 0, 126, 138);
            // Each card has a material of its own; a shared one would mix the four animations.
            Thing(card, "reel-bag", new(0, 12), 88, 0, RenderLayers.Default, SKColors.White).Get<Sprite>()?.Material = material;
            Tween.Value(0, 1, 1.6, v => set(material, v), card).Ease(Easing.InOutSine).Loop(LoopKind.ThereAndBack);
        }
        Heading(page, "Stretched in nine parts", 646, top);
        var button = new Node("Sliced", page).At(771, top + 79, 90, 64);
        button.Add(new Sprite(Ring()) { Sliced = true, Color = new(0xFF8F72EE) });
        button.SizeTo(new(340, 104), 1.6).Ease(Easing.InOutSine).Loop(LoopKind.ThereAndBack);
    }

    /// <summary>Paints a thick rounded frame of 48 × 48 units with corners of 21 units.</summary>
    private static Texture Ring()
    {
        using var surface = SKSurface.Create(new SKImageInfo(96, 96));
        using var pen = new SKPaint { IsAntialias = true, Color = SKColors.White, Style = SKPaintStyle.Stroke, StrokeWidth = 16 };
        // The line is 16 wide and centred on its path, so a path inset by 8 makes it reach exactly
        // to the edges of the picture.
        surface.Canvas.DrawRoundRect(8, 8, 80, 80, 30, 30, pen);
        // At 2 pixels per unit the border of 42 pixels is 21 units. It covers the outer corner
        // radius of 30 + 8 = 38 pixels and leaves 12 pixels in the middle to stretch.
        return new Texture(surface.Snapshot()) { Border = new(42), PixelsPerUnit = 2 };
    }

    /// <summary>
    /// A larger depth lies further back: the sky is at 9, the sun at 8.5 and the hills at 8 and 7,
    /// so the sun stands between sky and hills.
    /// </summary>
    private static void Scene(Node world)
    {
        Shape(world, "Sky", new(0, 0), new(20, 12), 9, 0, new(new(0xFF9ED8F5), new(0xFFFFF0D8)));
        Shape(world, "Hill", new(-5, -13.4f), new(22, 22), 8, Plate.Pill, new(new(0xFF9CD6A0), new(0xFF6DBB8B)));
        Shape(world, "Hill", new(5, -15.6f), new(26, 26), 7, Plate.Pill, new(new(0xFF7CCB93), new(0xFF4FA57E)));
        var sun = Thing(world, "sun", new(-5.4f, 2.4f), 2.2f, 8.5f, "Land", new(0xFFFFC043));
        // Linear easing and adding up join the turns of 20 degrees into one steady rotation.
        sun.RotationBy(-20, 1).Ease(Easing.Linear).Loop(LoopKind.AddUp);
        Thing(world, "home", new(3.4f, -1.9f), 3, 5, "Land", new(0xFFEE4C2E));
        Thing(world, "gift-color", new(-3.4f, -2.8f), 1.7f, 4, "Land", SKColors.White);
        Thing(world, "lantern-color", new(6.2f, -2.6f), 1.5f, 4, "OnlyA", SKColors.White);
        Thing(world, "heart", new(0.3f, -3.1f), 1, 4, "OnlyB", Rose);
        Thing(world, "star-on", new(2.2f, 3), 1, 4, "OnlyB", SKColors.White);

        // The moon passes behind a window and is visible only inside it.
        var window = Shape(world, "Window", new(-0.6f, 1.6f), new(2.4f, 1.6f), 6, 0.3f, new(new(0xFF44336C), new(0xFF2A1D49)));
        var mask = window.Add(new Mask { Radius = 0.3f });
        var moon = Thing(world, "moon", new(-2.4f, 1.6f), 1, 5, "Land", new(0xFFFFF3E4));
        moon.Get<Sprite>()?.OnlyInside = mask;
        // The window spans -1.8 to 0.6. The moon is 1 unit high and travels from -2.4 to 1.2, so
        // it is hidden at both ends.
        moon.PositionXTo(1.2f, 3).Ease(Easing.InOutSine).Loop(LoopKind.ThereAndBack);
    }

    private static Node Shape(Node world, string name, Vector2 place, Vector2 size, float z, float radius, Gradient fill)
    {
        var node = new Node(name, world) { Layer = "Land", Position = place, Size = size, Z = z };
        // The name matters here: "Window" gets the white edge, so renaming that shape would remove
        // it.
        node.Add(new Plate { Radius = radius, Fill = fill, Edge = name == "Window" ? new(0.12f, SKColors.White) : default });
        return node;
    }

    /// <summary>
    /// Adds an icon whose size is its wanted height in the units of its parent, so it works both in
    /// the scene and on a card.
    /// </summary>
    private static Node Thing(Node world, string icon, Vector2 place, float size, float z, string layer, SKColor tint)
    {
        var node = new Node(icon, world) { Layer = layer, LocalPosition = place, Z = z };
        var sprite = node.Add(new Sprite(Icons.Get(icon)) { Color = tint });
        // The height is read after the sprite was added, and scaling by size / height keeps the
        // proportions. Without a picture the scale stays unchanged.
        if (sprite.Picture != null) node.Scale = new Vector2(size / node.Height);
        return node;
    }

    private sealed class DestroyTogether(Node with) : Component
    {
        protected override void OnDestroy() => with.Destroy();
    }
}
