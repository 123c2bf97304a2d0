namespace Twinsight.LiveOps;

/// <summary>Shows falling snow in the visible part of the map, behind the levels so that their numbers stay readable.</summary>
/// <remarks>Each flake is a separate node, so that only the small areas around the flakes are redrawn.</remarks>
internal sealed class MapSnow : Component
{
    private const int Flakes = 60;
    private const float Sway = 20, Above = 12, SlowSpeed = 42;

    private readonly List<(Node Node, float X, float Y, float Speed)> _flakes = [];
    private bool _skipsSlowFlakes;

    public static MapSnow Put(Node parent, SKColor color)
    {
        var node = new Node("Snow", parent).Stretch();
        var snow = node.Add(new MapSnow());
        var random = new Random(Flakes);
        for (int i = 0; i < Flakes; i++)
        {
            float near = random.NextSingle(), x = random.NextSingle(), y = random.NextSingle();
            var flake = new Node("Flake", node) { Anchor = new Vector2(0, 1), Size = new Vector2(5 + 6 * near) };
            flake.Add(new Plate { Radius = Plate.Pill, Color = color.WithAlpha((byte)(color.Alpha * (random.Next(2) == 0 ? 1 : 0.6f))), CatchesInput = false });
            snow._flakes.Add((flake, x, y, 24 + 36 * near));
        }
        node.Add(new IdleMotion(snow.Fall));
        return snow;
    }

    private void Fall(float time)
    {
        float height = Node.Height + 2 * Above;
        // Distant, slow flakes are updated only every second time.
        _skipsSlowFlakes = time > 0 && !_skipsSlowFlakes;
        foreach (var (flake, x, y, speed) in _flakes)
        {
            if (_skipsSlowFlakes && speed < SlowSpeed) continue;
            flake.Offset = new Vector2(x * Node.Width + Sway * MathF.Sin(time * speed / 40 + y * 9), Above - (y * height + time * speed) % height);
        }
    }
}
