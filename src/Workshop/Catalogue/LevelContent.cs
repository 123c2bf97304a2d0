using Twinsight.Engine;
using Twinsight.Framework.Net.ContentSystem;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Catalogue;

/// <summary>Provides all files of the content server that concern levels, by their path. Each file is created when it is requested.</summary>
/// <remarks>
/// <c>levels/NAME.zip</c> is a level, <c>dc/DAY.zip</c> one of the daily challenge, <c>tdg/PACK/NUMBER.zip</c> a secret one, and
/// <c>events/WEEK-NUMBER_1.zip</c> one of a live event. <c>levels_main.qvr</c> lists the ladder and <c>levels_prem.qvr</c> the premium levels.
/// <c>previews/color</c> and <c>previews/gray</c> contain packages with previews, and <c>preview_packs.qvr</c> tells which package contains which level. Each
/// list has a version file, whose name ends with <c>.version</c> in addition.
/// </remarks>
public sealed class LevelContent(string levelsFolder, LevelBuilder builder)
{
    private const string LevelEnding = ".zip", PackageEnding = ContentList.PackageEnding, VersionEnding = ContentList.VersionEnding;
    private const string Ladder = "levels_main", Premium = "levels_prem", PackList = "preview_packs";
    private const string ColourFolder = "previews/color/", GreyFolder = "previews/gray/";

    private readonly LevelLists _lists = new(levelsFolder);
    private readonly DayLevels _days = new(levelsFolder);
    private readonly EventLevels _events = new(levelsFolder);
    private readonly GoalLevels _goals = new(levelsFolder);

    public LevelCatalogue Catalogue => _lists.Catalogue;

    /// <summary>The paths of all files.</summary>
    public IEnumerable<string> Paths
    {
        get
        {
            string[] lists = [.. ContentList.VersionFolders.Select(folder => folder + Ladder), .. ContentList.VersionFolders.Select(folder => folder + Premium),
                ColourFolder + PackList, GreyFolder + PackList];
            foreach (string list in lists)
            {
                yield return list + PackageEnding;
                yield return list + PackageEnding + VersionEnding;
            }
            for (int i = 0; i < _lists.Packs.Count; i++)
            {
                yield return $"{ColourFolder}{PackName(i)}{PackageEnding}";
                yield return $"{GreyFolder}{PackName(i)}{PackageEnding}";
            }
            foreach (var level in Catalogue.InOrder()) yield return PathOf(level);
        }
    }

    /// <summary>The paths of the files that come with the program: a new player's first levels, and the first package of previews.</summary>
    public IEnumerable<string> FirstPaths =>
        [.. Catalogue.First.Select(PathOf), $"{ColourFolder}{PackName(0)}{PackageEnding}", $"{GreyFolder}{PackName(0)}{PackageEnding}"];

    // Players keep downloaded packages by name. If all previews change their look, the packages need a new name.
    internal static string PackName(int number) => $"prints{number}";

    /// <summary>Returns the file at a path, or null if there is none. Can be called on several threads at the same time.</summary>
    /// <param name="stop">Cancels the work.</param>
    public byte[]? Read(string path, CancellationToken stop = default)
    {
        if (path.EndsWith(LevelEnding, StringComparison.Ordinal)) return ReadLevel(path[..^LevelEnding.Length], stop);

        bool isVersion = path.EndsWith(VersionEnding, StringComparison.Ordinal);
        if (isVersion) path = path[..^VersionEnding.Length];
        if (!path.EndsWith(PackageEnding, StringComparison.Ordinal)) return null;
        int slash = path.LastIndexOf('/');
        string name = path[(slash + 1)..^PackageEnding.Length], folder = path[..Math.Max(slash, 0)];
        string? list = name switch
        {
            Ladder => _lists.Read(LevelLists.GetLadderName(folder)),
            Premium => _lists.Read(LevelLists.Premium),
            PackList => _lists.Read(LevelLists.Previews),
            _ => null,
        };
        if (list != null) return isVersion ? ContentList.Version(list) : ContentList.Pack(name, list);
        if (isVersion) return null;
        int number = Enumerable.Range(0, _lists.Packs.Count).FirstOrDefault(i => name == PackName(i), -1);
        bool isGrey = folder + '/' == GreyFolder;
        return number >= 0 && (isGrey || folder + '/' == ColourFolder) ? PackPreviews(_lists.Packs[number], isGrey, stop) : null;
    }

    /// <summary>Paints the previews of all levels in advance, with a pause before each one that leaves time for other work.</summary>
    /// <remarks>The order is that of the game, but all levels of a picture are painted together, so that its drawings are only loaded once.</remarks>
    /// <param name="stop">Cancels the work.</param>
    public void PaintPreviews(TimeSpan pause, CancellationToken stop)
    {
        foreach (var picture in _lists.Packs.SelectMany(static pack => pack).GroupBy(level => _lists.SourceOf(level).Picture))
        {
            using var drawings = new PictureDrawings();
            foreach (var level in picture)
            {
                if (stop.WaitHandle.WaitOne(pause)) return;
                Preview(level, drawings, stop);
            }
        }
    }

    /// <summary>Returns the archive of the level at a path without its extension, or null if there is none.</summary>
    private byte[]? ReadLevel(string path, CancellationToken stop)
    {
        if (!path.StartsWith(EventLevels.Folder, StringComparison.Ordinal)) return FindLevel(path) is { } level ? Build(level, stop) : null;
        return _events.Find(path[EventLevels.Folder.Length..], out int number) is { } made
            ? EventLevels.Shorten(Build(made, stop), EventLevels.DifferencesOf(number))
            : null;
    }

    private byte[] Build(LevelSource level, CancellationToken stop)
    {
        try
        {
            return builder.Build(level, stop);
        }
        catch (InvalidDataException e) when (level.Seed != 0)
        {
            Log.Warn($"The level {level.Name} can't be generated, so the drawn one is used instead: {e.Message}");
            return builder.Build(level.HandDrawn, stop);
        }
    }

    /// <summary>Finds a level whose archive is sent without changes; null if there is none at this path.</summary>
    private LevelSource? FindLevel(string path) =>
        path.StartsWith(CatalogueLevel.Folder, StringComparison.Ordinal) ? LevelSource.Parse(path[CatalogueLevel.Folder.Length..], levelsFolder)
        : path.StartsWith(DayLevels.Folder, StringComparison.Ordinal) ? _days.Find(path[DayLevels.Folder.Length..])
        : path.StartsWith(GoalLevels.Folder, StringComparison.Ordinal) ? _goals.Find(path[GoalLevels.Folder.Length..])
        : null;

    private static string PathOf(CatalogueLevel level) => CatalogueLevel.Folder + level.Name + LevelEnding;

    private byte[] PackPreviews(CatalogueLevel[] levels, bool isGrey, CancellationToken stop)
    {
        // JPEG files don't get smaller when compressed again.
        var package = new QVRPackageWriter(compress: false);
        foreach (var level in levels)
        {
            package.AddResource(CatalogueLevel.Folder + level.Name, () =>
            {
                byte[] colour = Preview(level, null, stop);
                return isGrey ? LevelPreview.ConvertToGrey(colour) : colour;
            });
        }
        return package.ToArray();
    }

    private byte[] Preview(CatalogueLevel level, PictureDrawings? drawings, CancellationToken stop) =>
        builder.Preview(_lists.SourceOf(level), drawings, stop);
}
