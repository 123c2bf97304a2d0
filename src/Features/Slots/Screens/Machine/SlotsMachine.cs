namespace Twinsight.Slots;

/// <summary>What stands in the middle of the tournament: the machine's case with its reels, bulbs and lever.</summary>
public sealed class SlotsMachine : Component
{
    /// <summary>The size in which it is drawn.</summary>
    public static readonly Vector2 DesignSize = new(366, 306);

    private const float ReelWidth = 88, ReelHeight = 150, FirstReel = 51, ReelTop = 92;

    private SlotsMachine(SlotsMachineColumn[] columns, SlotsMachineLever lever) => (Columns, Lever) = (columns, lever);

    /// <summary>The reels from left to right.</summary>
    public IReadOnlyList<SlotsMachineColumn> Columns { get; }

    public SlotsMachineLever Lever { get; }

    internal static SlotsMachine Put(Node parent)
    {
        var node = new Node("Machine", parent) { Size = DesignSize };
        var lever = SlotsMachineLever.Put(node);
        new Node("Case", node) { Index = 0 }.Stretch().Add(new MachineCase());
        Pictures.Icon(node, "gem", 34).At(166, 2, 34, 34);
        var columns = new SlotsMachineColumn[SlotsSlotMachineController.ReelsCount];
        for (int i = 0; i < columns.Length; i++) columns[i] = PutReel(node, FirstReel + i * ReelWidth);
        new Node("Bulbs", node).Stretch().Add(new Bulbs());
        return node.Add(new SlotsMachine(columns, lever));
    }

    /// <summary>Something heavy has moved in it.</summary>
    internal void Jolt(float strength) => Node.PunchOffset(new Vector2(0, -strength), 0.25, vibrations: 8, elasticity: 0.5f);

    private static SlotsMachineColumn PutReel(Node machine, float left)
    {
        SKColor paper = new(0xFF, 0xFD, 0xF8), shade = new(0xE9, 0xD2, 0xC4);
        var reel = new Node("Reel", machine).At(left, ReelTop, ReelWidth, ReelHeight);
        reel.Add(new Mask { Radius = 14 });
        new Node("Paper", reel).Stretch().Add(new PlainColor { Color = paper, CatchesInput = false });
        var column = new Node("Symbols", reel).Stretch().Add(new SlotsMachineColumn());
        // What turns away from the player lies in the shade.
        new Node("Above", reel).Stretch().Inset(Edge.Top, 0, 52)
            .Add(new Plate { Fill = new Gradient(shade.WithAlpha(235), shade.WithAlpha(0), shade.WithAlpha(120)), CatchesInput = false });
        new Node("Below", reel).Stretch().Inset(Edge.Bottom, 0, 52)
            .Add(new Plate { Fill = new Gradient(shade.WithAlpha(0), shade.WithAlpha(235), shade.WithAlpha(120)), CatchesInput = false });
        return column;
    }
}

/// <summary>The case without anything that moves.</summary>
internal sealed class MachineCase : ThemedDrawing
{
    private static readonly SKColor Gold = new(0xFF, 0xC0, 0x43), Red = new(0xC9, 0x3C, 0x21);

    // Its roof is higher than the machine, and the lever's bearing stands out at its side.
    protected override float Overhang => 32;

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { IsAntialias = true };
        void Box(float x, float y, float width, float height, float radius, SKColor color)
        {
            paint.Color = color;
            canvas.DrawRoundRect(x, y, width, height, radius, radius, paint);
        }
        void Shape(string outline, SKColor color)
        {
            using var path = SKPath.ParseSvgPathData(outline);
            paint.Color = color;
            canvas.DrawPath(path, paint);
        }
        SKColor side = SlotsLook.InsteadOf(new(0xA5, 0x2A, 0x4C)), foot = SlotsLook.InsteadOf(new(0x8E, 0x21, 0x40));
        Box(356, 196, 34, 58, 10, side);
        Box(356, 190, 34, 56, 10, Gold);
        Box(22, 284, 322, 30, 15, foot);
        Box(8, 38, 350, 262, 38, side);
        SKColor[] faces = [SlotsLook.InsteadOf(new(0xFF, 0x7F, 0x92)), SlotsLook.InsteadOf(new(0xE0, 0x3F, 0x66))];
        using (var front = SKShader.CreateLinearGradient(new(0, 32), new(0, 292), faces, SKShaderTileMode.Clamp))
        {
            paint.Shader = front;
            Box(8, 32, 350, 260, 38, SKColors.White);
            paint.Shader = null;
        }
        Shape("M78 40Q84 -4 183 -4T288 40Z", side);
        Shape("M78 34Q84 -10 183 -10T288 34Z", Gold);
        Shape("M96 34Q102 4 183 4T270 34Z", new(0xFF, 0xE0, 0x8A));
        Box(40, 80, 286, 174, 22, Gold);
        Box(40, 80, 286, 6, 3, new(0xFF, 0xE8, 0xA8));
        // They point at the row that counts.
        Shape("M44 156l14 11-14 11ZM322 156l-14 11 14 11Z", Red);
    }
}

/// <summary>The bulbs around the reels, every other one of which is lit.</summary>
internal sealed class Bulbs : Graphic
{
    private const float FadeDuration = 0.5f, Size = 6.5f;

    private static readonly SKColor Cold = new(0xFF, 0xF3, 0xB8), Warm = new(0xFF, 0xB0, 0x4A);

    private readonly SKPaint _paint = new() { IsAntialias = true };
    private float _phase;
    private Tween? _blinking;

    public Bulbs() => CatchesInput = false;

    protected override void OnEnable()
    {
        if (_blinking == null)
            _blinking = Tween.Value(0, 1, FadeDuration, phase => Set(ref _phase, phase), this).Ease(Easing.InOutCubic).Loop(LoopKind.ThereAndBack);
        else _blinking.Resume();
    }

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        for (int i = 0; i < 9; i++)
        {
            Draw(canvas, 47 + i * 34, 66, i, alpha);
            Draw(canvas, 47 + i * 34, 262, i, alpha);
        }
        for (int i = 0; i < 5; i++)
        {
            Draw(canvas, 28, 92 + i * 37, i + 1, alpha);
            Draw(canvas, 338, 92 + i * 37, i, alpha);
        }
    }

    protected override void OnDisable() => _blinking?.Pause();

    protected override void OnDestroy() => _paint.Dispose();

    private void Draw(SKCanvas canvas, float x, float y, int index, float alpha)
    {
        _paint.Color = Fade(Cold.Towards(Warm, index % 2 == 0 ? _phase : 1 - _phase), alpha);
        canvas.DrawCircle(x, y, Size, _paint);
        _paint.Color = Fade(SKColors.White, alpha);
        canvas.DrawCircle(x - 2, y - 2, 2, _paint);
    }
}
