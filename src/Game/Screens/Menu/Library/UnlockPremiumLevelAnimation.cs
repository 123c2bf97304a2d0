/*
 * Plays a timed effect over a cell and then calls the caller's action. Put builds all shapes once,
 * inactive, and PlayAnimation runs them through one sequence: two bursts that share the same dots,
 * a streak, a rest and the callback. Stop ends the sequence and hides everything, and
 * PlayAnimation calls it first, so the effect can be restarted at any moment.
 */
namespace Twinsight.Game;

/// <summary>The animation that opens a premium level: two rings of dots, then a streak of light across the cell.</summary>
public sealed class UnlockPremiumLevelAnimation : Component
{
    private const float Seconds = 0.6f, DotSize = 14;
    private const int Dots = 10;

    // The pause between the streak and the opening of the level.
    private const float RestSeconds = 0.61f;

    private readonly Plate[] _points;
    private readonly Plate _line;
    private Sequence? _sequence;

    private UnlockPremiumLevelAnimation(Plate[] points, Plate line) => (_points, _line) = (points, line);

    /// <summary>Adds the animation to a cell. Nothing is visible until the animation plays.</summary>
    public static UnlockPremiumLevelAnimation Put(Node cell)
    {
        var node = new Node("Burst", cell) { Active = false }.Stretch();
        var points = new Plate[Dots];
        for (int i = 0; i < Dots; i++) points[i] = PutShape(node, "Dot", new Vector2(DotSize));
        var streak = new Node("Streak", node).Stretch();
        // The light is 400 long, so the mask is needed to cut it off at the cell's rounded edge.
        streak.Add(new Mask { Radius = 20 });
        var line = PutShape(streak, "Light", new Vector2(26, 400));
        line.Node.Rotation = 45;
        return node.Add(new UnlockPremiumLevelAnimation(points, line));
    }

    /// <param name="onComplete">Called at the end, unless the animation is stopped before.</param>
    public void PlayAnimation(float delay, Action onComplete)
    {
        Stop();
        Node.Active = true;
        // Content added to the cell after Put would otherwise cover the effect.
        Node.ToFront();
        // The callback comes 2.41 s after the delay: 0.6 for each burst, then 1.21 for the streak
        // and the rest. Each interval lasts as long as a burst's tweens, so the second burst can
        // reuse the dots.
        _sequence = new Sequence(this).Interval(delay)
            .Call(() => Burst(new SKColor(0xFF, 0xC2, 0x3F))).Interval(Seconds)
            .Call(() => Burst(new SKColor(0xFF, 0x6B, 0x4A))).Interval(Seconds)
            .Call(Flash).Interval(Seconds + RestSeconds)
            .Call(() =>
            {
                // Hidden before the callback, so that the action finds the effect finished and may
                // play it again.
                Node.Active = false;
                onComplete();
            });
    }

    public void Stop()
    {
        _sequence?.Stop();
        foreach (var point in _points) point.Node.Active = false;
        _line.Node.Active = false;
        Node.Active = false;
    }

    private static Plate PutShape(Node parent, string name, Vector2 size) =>
        new Node(name, parent) { Size = size, Active = false }.Add(new Plate { Radius = Plate.Pill, CatchesInput = false });

    private void Burst(SKColor color)
    {
        // Read when the burst plays, because the node stretches with its cell. In a cell 200 wide
        // the dots fly 100 from the centre.
        float radius = Node.Width / 2;
        for (int i = 0; i < Dots; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / Dots);
            var point = _points[i];
            (point.Node.Active, point.Node.Offset, point.Color) = (true, Vector2.Zero, color);
            point.Node.OffsetTo(new Vector2(cos, sin) * radius, Seconds);
            point.ColorTo(SKColors.White.WithAlpha(0), Seconds);
        }
    }

    private void Flash()
    {
        float radius = Node.Width / 2;
        (_line.Node.Active, _line.Node.Offset, _line.Color) = (true, new Vector2(-radius), SKColors.White.WithAlpha(200));
        // The light crosses the cell diagonally, from (-radius, -radius) to (radius, radius).
        _line.Node.OffsetTo(new Vector2(radius), Seconds);
        // The fade ends after 0.45 s, before the movement does at 0.6 s.
        _line.AlphaTo(0, 0.3).After(0.15);
    }
}
