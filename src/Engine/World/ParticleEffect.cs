namespace Twinsight.Engine;

/// <summary>The settings of a particle effect.</summary>
/// <remarks>Lengths are in units of the node that shows the effect, times in seconds, and angles in degrees, counterclockwise from the right.</remarks>
public sealed record ParticleEffect
{
    /// <summary>The maximum number of particles at a time.</summary>
    public int MaxCount { get; init; } = 200;

    /// <summary>The number of particles at the start.</summary>
    public int Burst { get; init; }

    /// <summary>The number of new particles per second after the start.</summary>
    public float Rate { get; init; }

    /// <summary>For how long new particles are created.</summary>
    public float Seconds { get; init; } = float.PositiveInfinity;

    /// <summary>The size of the rectangle around the node's pivot in which particles start.</summary>
    public Vector2 Area { get; init; }

    /// <summary>A picture that is stretched over the area; particles only start where it isn't transparent. Null for the whole area.</summary>
    public Picture? Outline { get; init; }

    /// <summary>Whether particles stay in place when the node moves.</summary>
    public bool StaysBehind { get; init; }

    public RandomRange Life { get; init; } = 1;

    public RandomRange Speed { get; init; }

    public RandomRange Direction { get; init; } = new(0, 360);

    /// <summary>The acceleration: what is added to the speed per second.</summary>
    public Vector2 Acceleration { get; init; }

    /// <summary>The air resistance; at 1, particles lose two thirds of their speed in a second.</summary>
    public float Drag { get; init; }

    /// <summary>How far particles sway to the sides.</summary>
    public float Sway { get; init; }

    /// <summary>The shapes with their lengths, chosen at random.</summary>
    public IReadOnlyList<(ParticleShape Shape, float Length)> Shapes { get; init; } = [(ParticleShape.Disc, 10)];

    /// <summary>The picture to show instead of a shape, in that shape's length; null for shapes.</summary>
    public Picture? Picture { get; init; }

    /// <summary>A random factor for the length.</summary>
    public RandomRange Scale { get; init; } = 1;

    /// <summary>The size at the end of a particle's life, as a part of the initial size.</summary>
    public float ScaleAtEnd { get; init; } = 1;

    /// <summary>The rotation in degrees per second.</summary>
    public RandomRange Spin { get; init; }

    /// <summary>The number of half turns per second around the long axis, like paper in the air.</summary>
    public RandomRange Tumble { get; init; }

    /// <summary>The parts of a particle's life in which it fades in and out.</summary>
    public (float Appear, float Vanish) Fade { get; init; } = (0, 0.3f);

    public IReadOnlyList<SKColor> Colors { get; init; } = [SKColors.White];
}
