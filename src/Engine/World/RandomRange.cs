namespace Twinsight.Engine;

/// <summary>The range of a random number.</summary>
public readonly record struct RandomRange(float From, float To)
{
    /// <summary>Creates a range with a single value.</summary>
    public static implicit operator RandomRange(float only) => new(only, only);

    internal float Pick(Random random) => From == To ? From : From + (To - From) * random.NextSingle();
}
