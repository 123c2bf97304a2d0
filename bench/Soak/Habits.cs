namespace Twinsight.Bench.Soak;

/// <summary>What kind of player a seed is.</summary>
/// <param name="Skill">How often a tap on the pictures finds something, from 0 to 1.</param>
/// <param name="Pause">Seconds between two things that he does.</param>
/// <param name="Restlessness">How likely he is to fiddle with the window, the network and the keys instead of playing.</param>
internal sealed record Habits(double Skill, double Pause, int Restlessness)
{
    /// <summary>For how many seconds he waits until something ends that he looks at.</summary>
    public double Patience { get; init; } = TimeSpan.FromDays(8).TotalSeconds;

    public static Habits Choose(Random random) => new(1 - Math.Pow(random.NextDouble(), 3), Math.Pow(random.NextDouble(), 2) * 3 + 0.05, random.Next(1, 5));
}
