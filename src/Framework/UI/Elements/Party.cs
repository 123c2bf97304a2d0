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
    private const int Count = 17, Rings = 40;
    private const float DegreesPerSecond = -9;

    private static readonly ThemeColor Gold = new SKColor(0xFF, 0xC7, 0x6B);
    private static readonly SKColor Light = new(0xFF, 0xB0, 0x57, 128);

    private readonly SKBlendMode _blend;

    private Rays(SKBlendMode blend) => (_blend, CatchesInput) = (blend, false);

    /// <summary>Puts rays around the middle of the parent, behind what is added later; golden ones if no colour is named.</summary>
    public static Rays Put(Node parent, float radius = 560, ThemeColor? color = null) => Put(parent, radius, SKBlendMode.SrcOver).Dye(color ?? Gold);

    /// <summary>Gives rays on a bright ground another colour.</summary>
    // On a dark ground the same light would be brown stripes.
    public Rays Dye(ThemeColor color) => this.Themed(rays => rays.Color = Tones.Of(color).WithAlpha((byte)(Tones.IsDark ? 78 : 140)));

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

    /// <summary>Their shape around (0, 0), between two distances from there; the first one points up.</summary>
    public static SKPath Outline(float from, float to)
    {
        const float half = MathF.PI / Count / 2;
        using var path = new SKPathBuilder();
        for (int i = 0; i < Count; i++)
        {
            float angle = MathF.Tau * i / Count - MathF.PI / 2;
            Vector2 one = new(MathF.Cos(angle - half), MathF.Sin(angle - half)), other = new(MathF.Cos(angle + half), MathF.Sin(angle + half));
            path.MoveTo(one.X * from, one.Y * from);
            path.LineTo(one.X * to, one.Y * to);
            path.LineTo(other.X * to, other.Y * to);
            path.LineTo(other.X * from, other.Y * from);
            path.Close();
        }
        return path.Detach();
    }

    protected override void OnUpdate() => Node.Rotation += DegreesPerSecond * App.Current.Clock.Delta;

    protected override void Record(SKCanvas canvas, Vector2 size)
    {
        float radius = size.X / 2;
        canvas.Translate(radius, radius);
        using var paint = new SKPaint { IsAntialias = true, BlendMode = _blend };
        // Without a graphics card rings of one colour each are filled ten times as quickly as a gradient.
        for (int ring = 0; ring < Rings; ring++)
        {
            using var rays = Outline(radius * ring / Rings, radius * (ring + 1) / Rings);
            paint.Color = Color.WithAlpha((byte)(Color.Alpha * (1 - (ring + 0.5f) / Rings)));
            canvas.DrawPath(rays, paint);
        }
    }
}
