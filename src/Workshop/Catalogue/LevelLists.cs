using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Serialization;
using Twinsight.Framework.Core;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Catalogue;

/// <summary>The lists from which the game knows its levels and their previews, as JSON.</summary>
/// <remarks>Creating the lists requires reading every drawing, so the program comes with finished ones in the folder "lists" beside the scenes.</remarks>
/// <param name="areShipped">Whether the lists are for the program itself, which loads the first levels from its own files.</param>
public sealed class LevelLists(string levelsFolder, bool areShipped = false)
{
    public const string Folder = "lists", Premium = "LevelsPremium", Previews = "PreviewPacksInfoJsonAndroid";

    // The first package is smaller, because a new player waits for it.
    private const int FirstPack = 16, LaterPacks = 20;

    private const int All = 12;

    // In some A/B tests, players have to find more or fewer differences than the catalogue specifies.
    private static readonly Dictionary<string, Func<CatalogueLevel, int, int>> Differences = new()
    {
        ["LevelsJson10DiffAndroid"] = (level, _) => Math.Min(level.Differences, 10),
        ["LevelsJson12Diff"] = (level, _) => level.Differences,
        ["LevelsJson12DiffAbDiffcountEarlyNewOn"] = (level, place) => Math.Min(level.Differences, 5 + place / 4),
        ["LevelsJson15Diff"] = (level, _) => Math.Min(level.Differences + 3, All),
        ["LevelsJsonHard"] = (_, _) => All,
        ["LevelsJsonDynamic1"] = (level, _) => level.Differences,
        ["LevelsJsonDynamic2"] = (level, _) => Math.Min(level.Differences + 2, All),
    };

    private readonly ConcurrentDictionary<string, int> _versions = [];

    public LevelCatalogue Catalogue { get; } = LevelCatalogue.Read(levelsFolder);

    public static IEnumerable<string> Names => [.. Differences.Keys, Premium, Previews];

    /// <summary>The levels in each package of previews.</summary>
    public IReadOnlyList<CatalogueLevel[]> Packs
    {
        get
        {
            var levels = Catalogue.InOrder().ToArray();
            return [levels[..Math.Min(FirstPack, levels.Length)], .. levels.Skip(FirstPack).Chunk(LaterPacks)];
        }
    }

    /// <summary>Returns the name of the ladder's list for a folder of the content server. Each game version and each test group has its own folder.</summary>
    public static string GetLadderName(string folder) => folder[(folder.LastIndexOf('/') + 1)..] switch
    {
        "2.5.0" or "ab_diffcount2_off" or "ab_diffcount3_off" or "ab_diffcount3_10" or "ab_newcore_off_10" or "ab_dynamicdiff_off" => "LevelsJson10DiffAndroid",
        "ab_diffcount_early_new_on" => "LevelsJson12DiffAbDiffcountEarlyNewOn",
        "ab_diffcount2_15" or "ab_newcore_off_15" => "LevelsJson15Diff",
        "ab_newcore_on" => "LevelsJsonHard",
        "ab_dynamicdiff_1" => "LevelsJsonDynamic1",
        "ab_dynamicdiff_2" => "LevelsJsonDynamic2",
        _ => "LevelsJson12Diff",
    };

    public string Read(string name)
    {
        string made = Path.Combine(levelsFolder, Folder, name + ".json");
        return File.Exists(made) ? File.ReadAllText(made) : JsonSerializer.Serialize(CreateList(name), JsonFormat.Standard);
    }

    private object CreateList(string name) => name switch
    {
        Premium => new { levels = Catalogue.Premium.Select(level => RecordOf(level, level.Differences, null)) },
        Previews => new
        {
            NamesOfLocalPacks = new[] { LevelContent.PackName(0) },
            Packs = Packs.Select((pack, i) => new { Name = LevelContent.PackName(i), Levels = pack.Select(level => level.Address) }),
        },
        _ => new
        {
            levels = Catalogue.Ladder.Select((level, i) =>
            {
                int count = Differences[name](level, i);
                return RecordOf(
                    level, count, name.StartsWith("LevelsJsonDynamic", StringComparison.Ordinal) ? $"{(count + 2) / 3},{(count + 1) / 3},{count / 3}" : null);
            }),
        },
    };

    private LevelRecord RecordOf(CatalogueLevel level, int differences, string? groups) => new(
        level.Address,
        _versions.GetOrAdd(level.Name, _ => BitConverter.ToInt32(Convert.FromHexString(LevelBuilder.Version(SourceOf(level)))) & int.MaxValue),
        level.Difficulty switch { Difficulty.Easy => "e", Difficulty.Medium => "m", _ => "h" },
        differences,
        level.Seconds,
        areShipped && Catalogue.First.Contains(level) ? 1 : 0,
        groups);

    public LevelSource SourceOf(CatalogueLevel level) => LevelSource.Parse(level.Name, levelsFolder)
        ?? throw new InvalidDataException($"{LevelCatalogue.FileName} lists '{level.Name}', but there is no such level");

    /// <summary>A level in the format of the game's list.</summary>
    private sealed record LevelRecord(string url, int v, string d, int o, int t,
        [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] int l,
        [property: JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] string? g);
}
