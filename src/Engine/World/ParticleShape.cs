namespace Twinsight.Engine;

/// <summary>What a particle looks like.</summary>
public enum ParticleShape
{
    Disc,

    /// <summary>Twice as long as wide.</summary>
    Bar,

    /// <summary>A curled strip of paper.</summary>
    Curl,

    /// <summary>A star with four points.</summary>
    Spark,

    /// <summary>A soft light.</summary>
    Glow,
}
