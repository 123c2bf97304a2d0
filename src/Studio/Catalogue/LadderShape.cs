namespace Twinsight.Studio;

/// <summary>How hard each level of the ladder is meant to be: kind at first, then steadily harder, and every fifth one is steep.</summary>
/// <remarks>Levels are counted from 0, the tutorial.</remarks>
internal static class LadderShape
{
    /// <summary>So many levels welcome a new player. They were chosen by hand, and stay.</summary>
    public const int Welcome = 7;

    /// <summary>Before every level with such a number comes one for coins.</summary>
    public const int CrownStep = 5;

    // From here on a level is usually of medium difficulty, and the steep ones are hard. The last one is where it stops getting harder.
    private const int Medium = 19, Hardest = 240;

    private const int SteepStep = 5;

    public static bool IsSteep(int index) => index >= Welcome && (index - Welcome) % SteepStep == 0;

    /// <summary>From 0 to 1. After a steep level one can rest a little.</summary>
    public static float DifficultyOf(int index)
    {
        float usual = index < Medium ? 0.1f + 0.01f * index : 0.46f + 0.29f * Math.Min(1, (index - Medium) / (float)(Hardest - Medium));
        return IsSteep(index) ? Math.Min(1, usual + 0.3f) : IsSteep(index - 1) ? usual - 0.03f : usual;
    }

    public static Difficulty GradeOf(float difficulty) => difficulty < 0.42f ? Difficulty.Easy : difficulty < 0.65f ? Difficulty.Medium : Difficulty.Hard;

    public static int DifferencesOf(float difficulty) => Math.Clamp((int)MathF.Round(6 + 7 * difficulty), 5, 12);

    public static int SecondsFor(int differences) => 30 + 10 * (int)MathF.Round(1.2f * differences);

    /// <summary>Everything that makes the ladder flatter than it is meant to be.</summary>
    public static IEnumerable<string> Check(LevelCatalogue catalogue)
    {
        CatalogueLevel[] levels = [catalogue.Tutorial, .. catalogue.Ladder];
        for (int i = Welcome; i < levels.Length - 1; i++)
            if (IsSteep(i) && (IsAsHard(levels[i - 1], levels[i]) || IsAsHard(levels[i + 1], levels[i])))
                yield return $"{levels[i].Name} is no harder than the levels beside it; level {i + 1} is meant to be";
        int crowned = catalogue.Ladder.Count / CrownStep;
        if (catalogue.Premium.Count < crowned) yield return $"there are {catalogue.Premium.Count} levels for coins; one before every fifth of the others makes {crowned}";
        foreach (var level in catalogue.Premium.Where(static level => level.Differences < 12))
            yield return $"{level.Name} costs coins, and has only {level.Differences} differences";
    }

    private static bool IsAsHard(CatalogueLevel one, CatalogueLevel other) => one.Differences >= other.Differences || one.Difficulty > other.Difficulty;
}
