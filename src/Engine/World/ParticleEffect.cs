namespace Twinsight.Engine;

/// <summary>Describes an effect of many small things: how they come, fly and go.</summary>
/// <remarks>Lengths are units of the node that shows it, times are seconds, angles are degrees against the clock from the right.</remarks>
public sealed record ParticleEffect
{
    /// <summary>How many there can be at a time; no more come while all are in use.</summary>
    public int Most { get; init; } = 200;

    /// <summary>How many come at once at the beginning.</summary>
    public int Burst { get; init; }

    /// <summary>How many come each second after that.</summary>
    public float Rate { get; init; }

    /// <summary>How long they come.</summary>
    public float Seconds { get; init; } = float.PositiveInfinity;

    /// <summary>They come from anywhere in a rectangle of this size around the node's pivot.</summary>
    public Vector2 Area { get; init; }

    /// <summary>They come only where this picture, laid over the area, is not transparent.</summary>
    public Picture? Outline { get; init; }

    /// <summary>They stay behind when the node moves on.</summary>
    public bool StaysBehind { get; init; }

    public Spread Life { get; init; } = 1;

    public Spread Speed { get; init; }

    public Spread Direction { get; init; } = new(0, 360);

    /// <summary>What is added to their speed each second.</summary>
    public Vector2 Pull { get; init; }

    /// <summary>How strongly the air slows them: at 1 they lose two thirds of their speed in a second.</summary>
    public float Drag { get; init; }

    /// <summary>How far they sway to the sides.</summary>
    public float Sway { get; init; }

    /// <summary>What they look like, each with its length.</summary>
    public IReadOnlyList<(ParticleShape Shape, float Length)> Shapes { get; init; } = [(ParticleShape.Disc, 10)];

    /// <summary>Shown instead of the shapes, with their length.</summary>
    public Picture? Picture { get; init; }

    /// <summary>Multiplied with the length.</summary>
    public Spread Scale { get; init; } = 1;

    /// <summary>Their size at the end of their life as a part of the one at its beginning.</summary>
    public float ScaleAtEnd { get; init; } = 1;

    /// <summary>Degrees a second.</summary>
    public Spread Spin { get; init; }

    /// <summary>Half turns a second around their own length, as paper does in the air.</summary>
    public Spread Tumble { get; init; }

    /// <summary>The parts of their life in which they appear and vanish.</summary>
    public (float Appear, float Vanish) Fade { get; init; } = (0, 0.3f);

    public IReadOnlyList<SKColor> Colors { get; init; } = [SKColors.White];
}
