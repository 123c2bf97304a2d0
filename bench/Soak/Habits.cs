namespace Twinsight.Bench.Soak;

/// <summary>The habits of a simulated player.</summary>
/// <param name="Skill">The probability that a tap on the pictures finds a difference, from 0 to 1.</param>
/// <param name="Pause">The seconds between two actions.</param>
/// <param name="Restlessness">The weight of actions other than playing, such as resizing the window, cutting the network or pressing random keys.</param>
internal sealed record Habits(double Skill, double Pause, int Restlessness)
{
    /// <summary>The longest time that the player stays to see something end, in seconds.</summary>
    public double Patience { get; init; } = TimeSpan.FromDays(8).TotalSeconds;

    public static Habits Choose(Random random) => new(1 - Math.Pow(random.NextDouble(), 3), Math.Pow(random.NextDouble(), 2) * 3 + 0.05, random.Next(1, 5));
}
