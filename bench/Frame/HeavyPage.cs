using Twinsight.Workshop.Levels;

namespace Twinsight.Bench.Frame;

/// <summary>A test page that is about as complex as the game's fullest screen: a level's two pictures, buttons, texts and confetti.</summary>
/// <remarks><see cref="PlainPage"/> draws the same page without the engine.</remarks>
internal sealed class HeavyPage
{
    public const int Buttons = 20, Texts = 10;
    public static readonly SKColor Ink = new(0xFF3B2A4A), Top = new(0xFFFFF5E6), Bottom = new(0xFFFFDFC8);
    public static readonly SKColor Light = new(0xFFFC6E4E), Face = new(0xFFEE4C2E), Lip = new(0xFFBF361C), Rim = SKColors.White.WithAlpha(71);
    public static readonly Shadow Low = new(0, 10, 20, new(0x47BF361C)), High = new(0, 12, 30, new(0x336E3E34));
    public static readonly SKColor[] ConfettiColors = [new(0xFFDB2F59), new(0xFFFFC043), new(0xFF18A898)];

    private readonly List<Camera> _cameras = [];
    private readonly Particles _confetti;
    private float _time;

    /// <param name="times">How often each plate and picture is drawn; more than 1 simulates a slow engine, which the measurement must detect.</param>
    public HeavyPage(PaintedLevel level, int times = 1)
    {
        var world = CreateWorld(level);
        var canvas = new Node("Page");
        canvas.Add(new Canvas());
        new Node("Ground", canvas).Stretch().Add(new Plate { Fill = new(Top, Bottom) });
        for (int side = 0; side < 2; side++)
        {
            var print = AddPlates(new Node("Print", canvas).At(32 + side * 490, 60, 470, 299), times, static () => new Plate { Radius = 22, Shadows = [High] });
            var inside = new Node("Inside", print).Stretch(7, 7, 7, 7);
            inside.Add(new Mask { Radius = 15 });
            _cameras.Add(new Node("Camera", world).Add(new Camera { VisibleLayers = RenderLayers.Mask("BG", side == 0 ? "ObjectsA" : "ObjectsB") }));
            for (int i = 0; i < times; i++) new Node("View", inside).Stretch().Add(new CameraView { Camera = _cameras[side] });
        }
        for (int i = 0; i < Buttons; i++)
        {
            var button = AddPlates(new Node("Button", canvas).At(32 + i % 5 * 194, 420 + i / 5 * 64, 184, 52), times, static () => new Plate
            {
                Radius = Plate.Pill, Fill = new(Light, Face), Lip = new(4, Lip), TopLine = new(2, Rim), Shadows = [Low],
            });
            button.Add(new Button());
            new Node("Label", button).Stretch().Add(new Text($"Play {i}", 20, 800, SKColors.White) { Align = TextAlign.Centred });
        }
        for (int i = 0; i < Texts; i++)
            new Node("Text", canvas).At(32 + i % 5 * 194, 690 + i / 5 * 30, 184, 24).Add(new Text($"Level {i + 1} of 200", 18, 700, Ink));
        var top = new Node("Confetti", canvas) { Anchor = new(0.5f, 1) };
        _confetti = top.Add(new Particles(ParticleEffects.Confetti(canvas.Width, ConfettiColors)) { StartsByItself = false });
        new Sequence(top).Call(_confetti.Play).Interval(2).Loop();
    }

    /// <summary>The number of confetti pieces in the air.</summary>
    public int ConfettiCount => _confetti.Count;

    /// <summary>Returns the position and zoom of both cameras at a time. They circle over the enlarged picture once in six seconds.</summary>
    public static (Vector2 Place, float Size) GetCameraView(float time) => (new(MathF.Sin(time), MathF.Cos(time)), 3.5f);

    /// <summary>Creates the nodes of a level's background and differences, as the game does.</summary>
    public static Node CreateWorld(PaintedLevel level)
    {
        var world = new Node("World");
        Put(world, "BG", level.Background, Painter.FullArea);
        foreach (var sprite in level.Sprites) Put(world, sprite.Difference.Side == 'A' ? "ObjectsA" : "ObjectsB", sprite.Bitmap, sprite.Box);
        return world;
    }

    public void Step(float seconds)
    {
        _time += seconds;
        foreach (var camera in _cameras) (camera.Node.Position, camera.Size) = GetCameraView(_time);
    }

    private static void Put(Node world, string layer, SKBitmap picture, SKRectI place) =>
        new Node(layer, world) { Layer = layer, Position = new(place.MidX / 100f - 8, 4.5f - place.MidY / 100f) }
            .Add(new Engine.Sprite(new Texture(SKImage.FromBitmap(picture))));

    private static Node AddPlates(Node node, int count, Func<Plate> make)
    {
        for (int i = 0; i < count; i++) new Node("Plate", node).Stretch().Add(make());
        return node;
    }
}
