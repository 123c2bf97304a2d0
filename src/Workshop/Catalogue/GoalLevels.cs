using System.Globalization;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Catalogue;

/// <summary>The secret levels that players unlock with today's goals, in numbered packages for one month each.</summary>
/// <remarks>Their order of pictures stays half a ladder away from new players, who therefore don't get a picture that they have just seen.</remarks>
public sealed class GoalLevels(string levelsFolder)
{
    /// <summary>The levels' folder on the content server, as in "tdg/2/17".</summary>
    public const string Folder = "tdg/";

    /// <summary>The number of packages, enough for ten years. After that, they repeat.</summary>
    public const int Packs = 120;

    private const int LevelsPerPack = 30;
    private const float Easiest = 0.25f, Harder = 0.15f;

    private readonly Lazy<LevelSeries> _series = new(() => new LevelSeries("goals", LevelCatalogue.Interleave(LevelCatalogue.PicturesInOrder(levelsFolder))));

    /// <summary>Returns the addresses of a package's levels, in the order in which they are played.</summary>
    public static IEnumerable<string> AddressesOf(int pack) =>
        Enumerable.Range(1, LevelsPerPack).Select(level => string.Create(CultureInfo.InvariantCulture, $"/{Folder}{pack}/{level}"));

    /// <summary>Returns the level with a name such as "2/17", or null if there is none. The name may be any text from outside.</summary>
    public LevelSource? Find(string name)
    {
        string[] parts = name.Split('/');
        if (parts.Length != 2 || !IsNumber(parts[0], Packs, out int pack) || !IsNumber(parts[1], LevelsPerPack, out int level)) return null;
        // The difficulty alternates between three values.
        return _series.Value.Level((pack - 1) * LevelsPerPack + level - 1, Easiest + level % 3 * Harder);
    }

    private static bool IsNumber(string text, int last, out int number) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out number) && number >= 1 && number <= last;
}
