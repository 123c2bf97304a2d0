namespace Twinsight.Engine;

/// <summary>The shape of a particle.</summary>
public enum ParticleShape
{
    Disc,

    /// <summary>A bar, twice as long as wide.</summary>
    Bar,

    /// <summary>A curled strip of paper.</summary>
    Curl,

    /// <summary>A star with four points.</summary>
    Spark,

    /// <summary>A soft light.</summary>
    Glow,
}
