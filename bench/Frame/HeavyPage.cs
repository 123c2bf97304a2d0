namespace Twinsight.Bench.Frame;

/// <summary>About as much as the game ever shows at once: two pictures, a full interface, a blurred backdrop and confetti.</summary>
internal static class HeavyPage
{
    private static readonly string[] Things = ["gift-color", "lantern-color", "trophy", "crown-color", "chest-color", "coin", "cup-03", "medal-gold"];

    public static void Build()
    {
        var canvas = new Node("Page");
        canvas.Add(new Canvas());
        var ground = new Node("Ground", canvas).Stretch();
        ground.Add(new Plate { Fill = new Gradient(new SKColor(0xFFFFF5E6), new SKColor(0xFFFFDFC8)) });
        var backdrop = ScreenCopy.TakeBlurred(9);
        new Node("Backdrop", canvas).Stretch().Add(new Image(backdrop));

        var textures = Things.Select(Draw).ToArray();
        for (int side = 0; side < 2; side++) BuildPicture(canvas, 32 + side * 490, textures);
        for (int i = 0; i < 20; i++) BuildButton(canvas, 32 + i % 5 * 194, 420 + i / 5 * 64, i);
        for (int i = 0; i < 10; i++)
            new Node("Text", canvas).At(32 + i % 5 * 194, 690 + i / 5 * 30, 184, 24).Add(new Text($"Level {i + 1} of 200", 18, 700, new(0xFF3B2A4A)));

        var confetti = new Node("Confetti", canvas) { Anchor = new(0.5f, 1) }.Add(new Particles(ParticleEffects.Confetti(canvas.Width, [new(0xFFDB2F59), new(0xFFFFC043), new(0xFF18A898)])));
        new Sequence(confetti).Call(confetti.Play).Interval(2).Loop();
    }

    private static void BuildPicture(Node canvas, float left, Texture[] textures)
    {
        var print = new Node("Print", canvas).At(left, 60, 470, 264);
        print.Add(new Plate { Radius = 22, Shadows = [new(0, 12, 30, new(0x336E3E34))] });
        var inside = new Node("Inside", print).Stretch(7, 7, 7, 7);
        inside.Add(new Mask { Radius = 15 });
        for (int i = 0; i < 40; i++)
        {
            var thing = new Node("Thing", inside) { Offset = new Vector2(-200 + i % 8 * 57, 90 - i / 8 * 45), Scale = new Vector2(0.4f), Rotation = i * 7 };
            thing.Add(new Sprite(textures[i % textures.Length]));
        }
    }

    private static void BuildButton(Node canvas, float left, float top, int number)
    {
        var button = new Node("Button", canvas).At(left, top, 184, 52);
        button.Add(new Plate
        {
            Radius = Plate.Pill,
            Fill = new Gradient(new SKColor(0xFFFC6E4E), new SKColor(0xFFEE4C2E)),
            Lip = new(4, new SKColor(0xFFBF361C)),
            TopLine = new(2, SKColors.White.WithAlpha(71)),
            Shadows = [new(0, 10, 20, new SKColor(0x47BF361C))],
        });
        button.Add(new Button());
        new Node("Label", button).Stretch().Add(new Text($"Play {number}", 20, 800, SKColors.White) { Align = TextAlign.Centred });
    }

    /// <summary>A picture of pixels, as levels have them.</summary>
    private static Texture Draw(string icon)
    {
        using var surface = SKSurface.Create(new SKImageInfo(160, 160));
        using var paint = new SKPaint();
        if (Icons.Get(icon) is { } picture) picture.Draw(surface.Canvas, new SKRect(0, 0, picture.Size.X, picture.Size.Y), new SKRect(0, 0, 160, 160), paint);
        return new Texture(surface.Snapshot());
    }
}
