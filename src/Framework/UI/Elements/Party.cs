namespace Twinsight.Framework.UI.Elements;

/// <summary>Confetti in the game's colours.</summary>
public static class Party
{
    private static readonly SKColor Sky = new(0x5B, 0xBC, 0xF0);

    public static SKColor[] Colors => [Tones.Rose, Tones.Honey, Tones.Teal, Tones.VioletLight, Tones.Coral, Sky];

    /// <summary>Lets confetti fall over a whole screen, behind what is added later.</summary>
    public static Particles Put(Node screen)
    {
        var top = new Node("Confetti", screen) { Anchor = new Vector2(0.5f, 1), Offset = new Vector2(0, 20) };
        return top.Add(new Particles(ParticleEffects.Confetti(screen.Width, Colors)));
    }
}

/// <summary>Rays that turn slowly behind something that was won; they fade out towards their ends.</summary>
public sealed class Rays : Drawing
{
    private const int Count = 17, Rings = 20;
    private const float DegreesPerSecond = -9;

    private static readonly SKColor Gold = new(0xFF, 0xC7, 0x6B), Light = new(0xFF, 0xB0, 0x57, 128);

    private readonly SKBlendMode _blend;

    private Rays(SKBlendMode blend) => (_blend, CatchesInput) = (blend, false);

    /// <summary>Puts rays around the middle of the parent, behind what is added later; golden ones if no colour is named.</summary>
    public static Rays Put(Node parent, float radius = 560, SKColor? color = null) =>
        // On a dark ground the same light would be brown stripes.
        Put(parent, radius, SKBlendMode.SrcOver).Themed(rays => rays.Color = (color ?? Gold).WithAlpha((byte)(Tones.IsDark ? 78 : 140)));

    /// <summary>Puts rays into the dusk around a popup, which they make brighter.</summary>
    public static Rays PutLight(Node parent, float radius = 660)
    {
        var rays = Put(parent, radius, SKBlendMode.Screen);
        rays.Color = Light;
        return rays;
    }

    private static Rays Put(Node parent, float radius, SKBlendMode blend)
    {
        var node = new Node("Rays", parent) { Size = new Vector2(radius * 2) };
        node.Add(new LayoutItem { Ignored = true });
        return node.Add(new Rays(blend));
    }

    protected override void OnUpdate() => Node.Rotation += DegreesPerSecond * App.Current.Clock.Delta;

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        float radius = size.X / 2, half = MathF.PI / Count / 2;
        canvas.Translate(radius, radius);
        using var paint = new SKPaint { IsAntialias = true, BlendMode = _blend };
        // Without a graphics card rings of one colour each are filled ten times as quickly as a gradient.
        for (int ring = 0; ring < Rings; ring++)
        {
            float inner = radius * ring / Rings, outer = radius * (ring + 1) / Rings;
            using var path = new SKPathBuilder();
            for (int i = 0; i < Count; i++)
            {
                // The first one points up.
                float angle = MathF.Tau * i / Count - MathF.PI / 2;
                Vector2 one = new(MathF.Cos(angle - half), MathF.Sin(angle - half)), other = new(MathF.Cos(angle + half), MathF.Sin(angle + half));
                path.MoveTo(one.X * inner, one.Y * inner);
                path.LineTo(one.X * outer, one.Y * outer);
                path.LineTo(other.X * outer, other.Y * outer);
                path.LineTo(other.X * inner, other.Y * inner);
                path.Close();
            }
            using var rays = path.Detach();
            paint.Color = Color.WithAlpha((byte)(Color.Alpha * (1 - (ring + 0.5f) / Rings)));
            canvas.DrawPath(rays, paint);
        }
    }
}
