using Twinsight.Game;
using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Levels;

namespace Twinsight.Bench.Medals;

/// <summary>Simulates how an attentive player finds the differences of all levels on the ladder, and counts the medals.</summary>
/// <remarks>The first half of the differences takes 4 to 10 seconds each. The time then rises to 20 to 60 seconds for the last one.</remarks>
internal static class MedalBench
{
    private const int Rounds = 200, Seed = 1;

    // The target is gold in a third of all levels, give or take the error, and bronze in fewer than MaxBronze.
    private const double Gold = 1 / 3.0, Error = 0.04, MaxBronze = 0.1;

    /// <param name="artFolder">The folder with the level catalogue, such as art/levels.</param>
    public static bool Run(string artFolder)
    {
        // Start the game to load its settings, which contain the scoring rules.
        using var stage = new GameStage();
        stage.Start();
        var steps = new ComboSettings(
            ComboHelper.MultiplierMin, ComboHelper.MultiplierMax, ComboHelper.MultiplierStep, ComboHelper.CounterDuration, ComboHelper.CounterStep);
        var random = new Random(Seed);
        var all = new int[4];
        Console.WriteLine("              levels  bronze  silver    gold");
        foreach (var levels in LevelCatalogue.Read(artFolder).Ladder.GroupBy(static level => level.Difficulty))
        {
            var medals = new int[4];
            foreach (var level in levels)
                for (int round = 0; round < Rounds; round++) medals[(int)Play(steps, SimulatePauses(level, random))]++;
            PrintMedals($"{levels.Key}", levels.Count(), medals);
            for (int i = 0; i < all.Length; i++) all[i] += medals[i];
        }
        double played = all.Sum();
        PrintMedals("all", (int)played / Rounds, all);
        return Math.Abs(all[(int)TokenType.Gold] / played - Gold) < Error && all[(int)TokenType.Bronze] < MaxBronze * played;
    }

    /// <summary>Returns the simulated time before each find, in seconds.</summary>
    private static float[] SimulatePauses(CatalogueLevel level, Random random)
    {
        float hard = level.Difficulty switch { Difficulty.Easy => 0.85f, Difficulty.Medium => 1, _ => 1.2f };
        // The player is faster in some levels than in others.
        float form = MathF.Exp(0.4f * (random.NextSingle() + random.NextSingle() - 1)) * hard;
        var pauses = new float[level.Differences];
        for (int i = 0; i < pauses.Length; i++)
        {
            float late = Math.Max(0, i / (pauses.Length - 1f) * 2 - 1);
            pauses[i] = form * float.Lerp(4 * MathF.Pow(5, late), 10 * MathF.Pow(6, late), random.NextSingle());
        }
        return pauses;
    }

    private static TokenType Play(ComboSettings steps, float[] pauses)
    {
        var score = new ComboScore(steps);
        for (int i = 0; i < pauses.Length; i++)
        {
            score.AdvanceTime(pauses[i]);
            score.Find(isLast: i == pauses.Length - 1);
        }
        var (silver, gold) = ComboHelper.GetTokenThresholds(pauses.Length);
        return score.Points >= gold ? TokenType.Gold : score.Points >= silver ? TokenType.Silver : TokenType.Bronze;
    }

    private static void PrintMedals(string name, int levels, int[] medals)
    {
        double sum = medals.Sum();
        Console.WriteLine($"  {name,-10}{levels,8}{medals[1] / sum,8:0 %}{medals[2] / sum,8:0 %}{medals[3] / sum,8:0 %}");
    }
}
