using System.Globalization;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Catalogue;

/// <summary>The secret levels behind the goals of a day, in numbered packs of a month each.</summary>
/// <remarks>They go through the ladder as quickly as its players, half a ladder away from them: nobody wins what he has just seen.</remarks>
public sealed class GoalLevels(string levelsFolder)
{
    /// <summary>Where they lie on the content server, such as "tdg/2/17".</summary>
    public const string Folder = "tdg/";

    /// <summary>Enough for ten years; then they come again.</summary>
    public const int Packs = 120;

    private const int LevelsPerPack = 30;
    private const float Easiest = 0.25f, Harder = 0.15f;

    private readonly Lazy<LevelRow> _row = new(() => new LevelRow("goals", LevelCatalogue.Spread(LevelCatalogue.PicturesInOrder(levelsFolder))));

    /// <summary>By which the game knows the levels of a pack, in the order in which they are played.</summary>
    public static IEnumerable<string> AddressesOf(int pack) =>
        Enumerable.Range(1, LevelsPerPack).Select(level => string.Create(CultureInfo.InvariantCulture, $"/{Folder}{pack}/{level}"));

    /// <summary>The level with a name such as "2/17", or null when there is none. The name may come from outside.</summary>
    public LevelSource? Find(string name)
    {
        string[] parts = name.Split('/');
        if (parts.Length != 2 || !IsNumber(parts[0], Packs, out int pack) || !IsNumber(parts[1], LevelsPerPack, out int level)) return null;
        // Now and then one that is harder to crack.
        return _row.Value.Level((pack - 1) * LevelsPerPack + level - 1, Easiest + level % 3 * Harder);
    }

    private static bool IsNumber(string text, int last, out int number) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out number) && number >= 1 && number <= last;
}
