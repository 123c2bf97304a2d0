/*
 * Builds the slot machine's node tree in fixed design coordinates, which MachineLayout then scales
 * as a whole. Put creates the lever, case, reels, glass and bulbs, then hands the reels and the
 * lever to the component. A reel draws nothing until its Initialize has connected it to a
 * controller. Bulbs paints over the sockets that MachineCase draws, so both must keep the same
 * coordinates.
 */
namespace Twinsight.Slots;

/// <summary>The slot machine: its case with reels, bulbs and lever.</summary>
public sealed class SlotsMachine : Component
{
    /// <summary>The size for which the machine is drawn.</summary>
    public static readonly Vector2 DesignSize = new(366, 306);

    /// <summary>
    /// Three reels would span x from 51 to 51 + 3 * 88 = 315, inside the bronze opening that
    /// MachineCase draws from 48 to 318. Change these values together with that box.
    /// </summary>
    private const float ReelWidth = 88, ReelHeight = 150, FirstReel = 51, ReelTop = 92;

    private SlotsMachine(SlotsMachineColumn[] columns, SlotsMachineLever lever) => (Columns, Lever) = (columns, lever);

    /// <summary>The reels from left to right.</summary>
    public IReadOnlyList<SlotsMachineColumn> Columns { get; }

    public SlotsMachineLever Lever { get; }

    internal static SlotsMachine Put(Node parent)
    {
        var node = new Node("Machine", parent) { Size = DesignSize };
        var lever = SlotsMachineLever.Put(node);
        // The lever already exists, so index 0 puts the case before it among the children and
        // keeps the lever in front.
        new Node("Case", node) { Index = 0 }.Stretch().Add(new MachineCase());
        Pictures.Icon(node, "gem", 34).At(166, 2, 34, 34);
        var columns = new SlotsMachineColumn[SlotsSlotMachineController.ReelsCount];
        for (int i = 0; i < columns.Length; i++) columns[i] = PutReel(node, FirstReel + i * ReelWidth);
        new Node("Glass", node).At(FirstReel, ReelTop, ReelWidth * columns.Length, ReelHeight).Add(new MachineGlass());
        new Node("Bulbs", node).Stretch().Add(new Bulbs());
        return node.Add(new SlotsMachine(columns, lever));
    }

    /// <summary>Shakes the machine briefly.</summary>
    internal void Jolt(float strength) => Node.PunchOffset(new Vector2(0, -strength), 0.25, vibrations: 8, elasticity: 0.5f);

    private static SlotsMachineColumn PutReel(Node machine, float left)
    {
        SKColor paper = new(0xFF, 0xFD, 0xF8), shade = new(0xE9, 0xD2, 0xC4);
        var reel = new Node("Reel", machine).At(left, ReelTop, ReelWidth, ReelHeight);
        // Cuts off symbols that roll past the edge of the reel. MachineGlass rounds its corners by
        // the same 14.
        reel.Add(new Mask { Radius = 14 });
        new Node("Paper", reel).Stretch().Add(new PlainColor { Color = paper, CatchesInput = false });
        var column = new Node("Symbols", reel).Stretch().Add(new SlotsMachineColumn());
        // The upper and lower part of a reel are in the shade.
        new Node("Above", reel).Stretch().Inset(Edge.Top, 0, 52)
            .Add(new Plate { Fill = new Gradient(shade.WithAlpha(235), shade.WithAlpha(0), shade.WithAlpha(120)), CatchesInput = false });
        new Node("Below", reel).Stretch().Inset(Edge.Bottom, 0, 52)
            .Add(new Plate { Fill = new Gradient(shade.WithAlpha(0), shade.WithAlpha(235), shade.WithAlpha(120)), CatchesInput = false });
        return column;
    }
}

/// <summary>The bulbs around the reels. Every second one is lit.</summary>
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
        // The tween is created once and only paused on disable, so blinking continues from the
        // same phase. Each way takes 0.5 seconds, a full cycle one second.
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
            // The index is shifted by one, so bulbs at the same height on the left and right blink
            // in turn.
            Draw(canvas, 28, 92 + i * 37, i + 1, alpha);
            Draw(canvas, 338, 92 + i * 37, i, alpha);
        }
    }

    protected override void OnDisable() => _blinking?.Pause();

    protected override void OnDestroy() => _paint.Dispose();

    private void Draw(SKCanvas canvas, float x, float y, int index, float alpha)
    {
        // Even bulbs are fully lit at phase 0, odd ones at 1. At phase 0.25 an even bulb gets
        // 0.75, and its halo an alpha of 70 * 0.75, cut to 52.
        float lit = index % 2 == 0 ? 1 - _phase : _phase;
        _paint.Color = Fade(Cold.WithAlpha((byte)(70 * lit)), alpha);
        canvas.DrawCircle(x, y, Size * 1.8f, _paint);
        _paint.Color = Fade(Warm.Mix(Cold, lit), alpha);
        canvas.DrawCircle(x, y, Size, _paint);
        _paint.Color = Fade(SKColors.White, alpha);
        canvas.DrawCircle(x - 2, y - 2, 2, _paint);
    }
}
