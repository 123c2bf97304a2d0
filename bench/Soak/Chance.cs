namespace Twinsight.Bench.Soak;

/// <summary>More ways to leave something to chance.</summary>
internal static class Chance
{
    public static T Any<T>(this Random random, params IReadOnlyList<T> all) => all[random.Next(all.Count)];

    /// <param name="likelihood">From 0 to 1.</param>
    public static bool Happens(this Random random, double likelihood) => random.NextDouble() < likelihood;
}
