namespace Twinsight.Bench.Soak;

/// <summary>Extensions for random choices.</summary>
internal static class RandomExtensions
{
    public static T Any<T>(this Random random, params IReadOnlyList<T> all) => all[random.Next(all.Count)];

    /// <param name="likelihood">The probability, from 0 to 1.</param>
    public static bool Happens(this Random random, double likelihood) => random.NextDouble() < likelihood;
}
