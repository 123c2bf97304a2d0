namespace Twinsight.Studio;

/// <summary>The intended difficulty of the ladder's levels: easy at first, then steadily harder, with every fifth level much harder (steep).</summary>
/// <remarks>Levels are counted from 0, which is the tutorial.</remarks>
internal static class LadderDifficulty
{
    /// <summary>The number of levels at the start, which were chosen by hand and never change.</summary>
    public const int FixedLevels = 7;

    /// <summary>The distance between premium levels: one is offered before every fifth level.</summary>
    public const int PremiumStep = 5;

    // The index from which most levels are of medium difficulty and steep ones are hard, and the index at which the difficulty stops rising.
    private const int Medium = 19, Hardest = 240;

    private const int SteepStep = 5;

    public static bool IsSteep(int index) => index >= FixedLevels && (index - FixedLevels) % SteepStep == 0;

    /// <summary>Returns a level's difficulty from 0 to 1. The level after a steep one is a little easier.</summary>
    public static float DifficultyOf(int index)
    {
        float usual = index < Medium ? 0.1f + 0.01f * index : 0.46f + 0.29f * Math.Min(1, (index - Medium) / (float)(Hardest - Medium));
        return IsSteep(index) ? Math.Min(1, usual + 0.3f) : IsSteep(index - 1) ? usual - 0.03f : usual;
    }

    public static Difficulty GradeOf(float difficulty) => difficulty < 0.42f ? Difficulty.Easy : difficulty < 0.65f ? Difficulty.Medium : Difficulty.Hard;

    public static int DifferencesOf(float difficulty) => Math.Clamp((int)MathF.Round(6 + 7 * difficulty), 5, 12);

    public static int SecondsFor(int differences) => 30 + 10 * (int)MathF.Round(1.2f * differences);

    /// <summary>Returns a sentence for each level that is easier than intended, and one if premium levels are missing.</summary>
    public static IEnumerable<string> Check(LevelCatalogue catalogue)
    {
        CatalogueLevel[] levels = [catalogue.Tutorial, .. catalogue.Ladder];
        for (int i = FixedLevels; i < levels.Length - 1; i++)
            if (IsSteep(i) && (IsAsHard(levels[i - 1], levels[i]) || IsAsHard(levels[i + 1], levels[i])))
                yield return $"{levels[i].Name} is not harder than the levels before and after it, but level {i + 1} should be";
        int crowned = catalogue.Ladder.Count / PremiumStep;
        if (catalogue.Premium.Count < crowned) yield return $"there are {catalogue.Premium.Count} levels for coins instead of {crowned}, one before every fifth level of the ladder";
        foreach (var level in catalogue.Premium.Where(static level => level.Differences < 12))
            yield return $"{level.Name} costs coins, but has only {level.Differences} differences";
    }

    private static bool IsAsHard(CatalogueLevel one, CatalogueLevel other) => one.Differences >= other.Differences || one.Difficulty > other.Difficulty;
}
