namespace Twinsight.Engine;

/// <summary>Particle effects that are used on several screens. Lengths are in units of the interface.</summary>
public static class ParticleEffects
{
    private static readonly (ParticleShape, float)[] Paper =
        [(ParticleShape.Disc, 10), (ParticleShape.Bar, 16), (ParticleShape.Bar, 16), (ParticleShape.Curl, 20)];

    /// <summary>Creates confetti that falls for some seconds from a line of the given width.</summary>
    public static ParticleEffect Confetti(float width, params IReadOnlyList<SKColor> colors) => new()
    {
        MaxCount = 320,
        Burst = 60,
        Rate = 55,
        Seconds = 3,
        Area = new Vector2(width, 0),
        Life = new(4, 5.5f),
        Speed = new(60, 620),
        Direction = new(-115, -65),
        Acceleration = new Vector2(0, -230),
        Drag = 1.3f,
        Sway = 16,
        Shapes = Paper,
        Scale = new(0.8f, 1.15f),
        Spin = new(-140, 140),
        Tumble = new(0.8f, 2.6f),
        Fade = (0, 0.15f),
        Colors = colors,
    };

    /// <summary>Creates confetti that is shot into the air and flutters down. The node's rotation sets the direction.</summary>
    public static ParticleEffect Popper(params IReadOnlyList<SKColor> colors) => new()
    {
        MaxCount = 90,
        Burst = 90,
        Life = new(3, 4.5f),
        Speed = new(500, 1900),
        Direction = new(72, 108),
        Acceleration = new Vector2(0, -420),
        Drag = 2.2f,
        Sway = 14,
        Shapes = Paper,
        Scale = new(0.8f, 1.15f),
        Spin = new(-200, 200),
        Tumble = new(1, 3.2f),
        Fade = (0, 0.15f),
        Colors = colors,
    };

    /// <summary>Creates soft lights that appear and fade in a rectangle.</summary>
    public static ParticleEffect Flares(Vector2 area, params IReadOnlyList<SKColor> colors) => new()
    {
        MaxCount = 40,
        Rate = 9,
        Area = area,
        Life = new(1.2f, 2.4f),
        Speed = new(4, 16),
        Shapes = [(ParticleShape.Glow, 120), (ParticleShape.Glow, 70), (ParticleShape.Spark, 26)],
        Scale = new(0.6f, 1.3f),
        ScaleAtEnd = 1.3f,
        Fade = (0.45f, 0.55f),
        Colors = colors,
    };

    /// <summary>Creates the sparks behind a flying object.</summary>
    public static ParticleEffect Trail(params IReadOnlyList<SKColor> colors) => new()
    {
        MaxCount = 160,
        Rate = 130,
        StaysBehind = true,
        Area = new Vector2(10),
        Life = new(0.35f, 0.9f),
        Speed = new(6, 50),
        Acceleration = new Vector2(0, -60),
        Shapes = [(ParticleShape.Glow, 30), (ParticleShape.Spark, 18), (ParticleShape.Spark, 12)],
        Scale = new(0.6f, 1.2f),
        ScaleAtEnd = 0.15f,
        Spin = new(-180, 180),
        Fade = (0, 0.6f),
        Colors = colors,
    };

    /// <summary>Creates sparks that fly apart from a point.</summary>
    public static ParticleEffect Burst(params IReadOnlyList<SKColor> colors) => new()
    {
        MaxCount = 28,
        Burst = 28,
        Life = new(0.45f, 0.85f),
        Speed = new(160, 620),
        Drag = 4,
        Shapes = [(ParticleShape.Spark, 26), (ParticleShape.Disc, 9), (ParticleShape.Disc, 6)],
        Scale = new(0.7f, 1.2f),
        ScaleAtEnd = 0.2f,
        Spin = new(-120, 120),
        Fade = (0, 0.4f),
        Colors = colors,
    };

    /// <summary>Creates sparks that rise from the shape of a picture of the given size.</summary>
    public static ParticleEffect Glitter(Picture shape, Vector2 size, params IReadOnlyList<SKColor> colors) => new()
    {
        MaxCount = 80,
        Burst = 16,
        Rate = 60,
        Seconds = 0.7f,
        Area = size,
        Outline = shape,
        Life = new(0.4f, 1),
        Speed = new(size.Y * 0.05f, size.Y * 0.25f),
        Direction = new(60, 120),
        Shapes = [(ParticleShape.Spark, size.Y * 0.16f), (ParticleShape.Glow, size.Y * 0.2f)],
        Scale = new(0.5f, 1.2f),
        Spin = new(-90, 90),
        Fade = (0.3f, 0.6f),
        Colors = colors,
    };
}
