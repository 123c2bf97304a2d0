namespace Twinsight.Engine;

/// <summary>The limits between which chance chooses a number.</summary>
public readonly record struct Spread(float From, float To)
{
    /// <summary>Always the same number.</summary>
    public static implicit operator Spread(float only) => new(only, only);

    internal float Pick(Random random) => From == To ? From : From + (To - From) * random.NextSingle();
}
