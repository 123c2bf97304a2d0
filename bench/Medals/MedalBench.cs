using Twinsight.Game;
using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Levels;

namespace Twinsight.Bench.Medals;

/// <summary>Lets an attentive player, who is a model of how people find differences, play the ladder many times, and counts the medals.</summary>
/// <remarks>
/// Half of the differences are seen within 4 to 10 seconds each; then it takes longer and longer, up to 20 to 60 for the
/// last one. The player clicks on each at once, and now and then where nothing is. Another one, with the same eyes and without a
/// mistake, collects them all first, and is to win nothing by that.
/// </remarks>
internal static class MedalBench
{
    private const int Rounds = 200, Seed = 1;

    // Mistakes for each difference: two in three levels of nine.
    private const double Misses = 0.65 / 9;

    // A third of all levels is to bring gold, and a sixth bronze: of more, players who were asked called some unfair.
    private const double Gold = 1 / 3.0, Bronze = 1 / 6.0, Error = 0.04;

    // Whoever finds everything without a mistake is hardly ever to get bronze, however slowly.
    private const double FlawlessBronze = 0.03;

    /// <param name="artFolder">The folder "levels" with the catalogue.</param>
    public static bool Run(string artFolder)
    {
        // The rules in force come from the game's own settings.
        using var stage = new GameStage();
        stage.Start();
        var steps = new ComboSteps(
            ComboHelper.MultiplierMin, ComboHelper.MultiplierMax, ComboHelper.MultiplierStep, ComboHelper.CounterDuration, ComboHelper.CounterStep);
        var random = new Random(Seed);
        var all = new int[4];
        int collected = 0, flawless = 0, flawlessBronze = 0, lives = stage.Get<GameplaySettingsProvider>().LivesAtFirst;
        Console.WriteLine("              levels  bronze  silver    gold");
        foreach (var levels in LevelCatalogue.Read(artFolder).Ladder.GroupBy(static level => level.Difficulty))
        {
            var medals = new int[4];
            foreach (var level in levels)
            {
                for (int round = 0; round < Rounds; round++)
                {
                    var pauses = Search(level, random);
                    int misses = Poisson(Misses * level.Differences, random);
                    int honest = Play(steps, pauses, Math.Max(0, lives - misses));
                    int collector = Play(steps, [pauses.Sum(), .. Enumerable.Repeat(0.5f, pauses.Length - 1)], lives);
                    var medal = MedalFor(honest, level.Differences);
                    medals[(int)medal]++;
                    if (misses == 0)
                    {
                        flawless++;
                        if (medal == TokenType.Bronze) flawlessBronze++;
                    }
                    if (MedalFor(collector, level.Differences) == TokenType.Gold) collected++;
                }
            }
            Tell($"{levels.Key}", levels.Count(), medals);
            for (int i = 0; i < all.Length; i++) all[i] += medals[i];
        }
        double played = all.Sum();
        Tell("all", (int)played / Rounds, all);
        Console.WriteLine($"Without a mistake {(double)flawlessBronze / flawless:0.0 %} were bronze.");
        Console.WriteLine($"Who collects first got gold in {collected / played:0 %} of all levels.");
        return collected < Error * played && flawlessBronze < FlawlessBronze * flawless && Math.Abs(all[(int)TokenType.Gold] / played - Gold) < Error
            && Math.Abs(all[(int)TokenType.Bronze] / played - Bronze) < Error;
    }

    /// <summary>The seconds before each find.</summary>
    private static float[] Search(CatalogueLevel level, Random random)
    {
        float hard = level.Difficulty switch { Difficulty.Easy => 0.85f, Difficulty.Medium => 1, _ => 1.2f };
        // Good days and bad ones.
        float form = MathF.Exp(0.4f * (random.NextSingle() + random.NextSingle() - 1)) * hard;
        var pauses = new float[level.Differences];
        for (int i = 0; i < pauses.Length; i++)
        {
            float late = Math.Max(0, i / (pauses.Length - 1f) * 2 - 1);
            pauses[i] = form * float.Lerp(4 * MathF.Pow(5, late), 10 * MathF.Pow(6, late), random.NextSingle());
        }
        return pauses;
    }

    /// <summary>How often something happens that happens so often on average.</summary>
    private static int Poisson(double mean, Random random)
    {
        int count = 0;
        for (double chance = Math.Exp(-mean), rest = random.NextDouble() - chance; rest > 0; rest -= chance) chance *= mean / ++count;
        return count;
    }

    /// <param name="lives">Those that are left at the end.</param>
    private static int Play(ComboSteps steps, float[] pauses, int lives)
    {
        var score = new ComboScore(steps);
        for (int i = 0; i < pauses.Length; i++)
        {
            score.Pass(pauses[i]);
            score.Find(isLast: i == pauses.Length - 1);
        }
        score.KeepLives(ComboHelper.PointsForLives(pauses.Length, lives));
        return score.Points;
    }

    private static TokenType MedalFor(int points, int differences)
    {
        var (silver, gold) = ComboHelper.PointsFor(differences);
        return points >= gold ? TokenType.Gold : points >= silver ? TokenType.Silver : TokenType.Bronze;
    }

    private static void Tell(string name, int levels, int[] medals)
    {
        double sum = medals.Sum();
        Console.WriteLine($"  {name,-10}{levels,8}{medals[1] / sum,8:0 %}{medals[2] / sum,8:0 %}{medals[3] / sum,8:0 %}");
    }
}
