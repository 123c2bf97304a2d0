namespace Twinsight.LiveOps;

/// <summary>Lets it snow over the whole map.</summary>
internal sealed class MapSnow : Graphic
{
    private const int Flakes = 80;
    private const float Sway = 20, Above = 12;

    private readonly SKPaint _paint = new() { IsAntialias = true };
    private readonly (float X, float Y, float Speed, float Radius, float Alpha)[] _flakes = new (float, float, float, float, float)[Flakes];
    private float _time;

    private MapSnow()
    {
        CatchesInput = false;
        var random = new Random(Flakes);
        for (int i = 0; i < Flakes; i++)
        {
            float near = random.NextSingle();
            _flakes[i] = (random.NextSingle(), random.NextSingle(), 24 + 36 * near, 2.5f + 3 * near, random.Next(2) == 0 ? 1 : 0.6f);
        }
    }

    public static MapSnow Put(Node parent, SKColor color)
    {
        var snow = new Node("Snow", parent).Stretch().Add(new MapSnow { Color = color });
        snow.Node.Add(new IdleMotion(snow.Fall));
        return snow;
    }

    protected override void Draw(SKCanvas canvas, Vector2 size, float alpha)
    {
        var color = Shown(alpha);
        foreach (var (x, y, speed, radius, strength) in _flakes)
        {
            _paint.Color = color.WithAlpha((byte)(color.Alpha * strength));
            float height = size.Y + 2 * Above;
            canvas.DrawCircle(x * size.X + Sway * MathF.Sin(_time * speed / 40 + y * 9), (y * height + _time * speed) % height - Above, radius, _paint);
        }
    }

    protected override void OnDestroy() => _paint.Dispose();

    private void Fall(float time)
    {
        _time = time;
        Changed();
    }
}
