using Twinsight.Workshop.Pieces;

namespace Twinsight.Studio;

/// <summary>Finds the levels of the repository that the current folder belongs to.</summary>
internal static class ArtFolder
{
    /// <summary>Stand for many levels where a name is asked for.</summary>
    public const string Catalogue = "catalogue", Sample = "sample", Lot = "lot";

    /// <summary>Stands for the live events where a level's name is asked for.</summary>
    public const string Events = "events";

    private const int SampleSize = 10;

    /// <summary>Where pictures for the makers are written.</summary>
    public static string Output => Path.Combine(Root, ".cache", "art");

    /// <summary>The folder of the scenes and their catalogue.</summary>
    public static string LevelsFolder => Path.Combine(Root, "art", "levels");

    /// <summary>The folder of the picture-pieces game's pictures.</summary>
    public static string PiecesFolder => Path.Combine(Root, "art", "pieces");

    /// <summary>The folder of the interface's icons, cups and medals among them.</summary>
    public static string IconsFolder => Path.Combine(Root, "art", "icons");

    /// <summary>Keeps what it makes below <see cref="Output"/>.</summary>
    public static LevelBuilder Builder() => new(Path.Combine(Output, "levels"));

    /// <summary>The levels with the given names, all of the catalogue or a few of them, or all drawn ones when no name is given.</summary>
    public static List<LevelSource> Levels(IReadOnlyList<string> names)
    {
        string folder = LevelsFolder;
        if (names.Count == 0) return LevelSource.All(folder);
        if (names is [Catalogue]) names = [.. LevelCatalogue.Read(folder).All.Select(level => level.Name)];
        // A change of anything that levels are made from draws others.
        if (names is [Sample]) return [.. Levels([Catalogue]).OrderBy(LevelBuilder.Version, StringComparer.Ordinal).Take(SampleSize)];
        if (names is [Lot, var count]) return MadeLevels.ByLot(int.Parse(count), 1);
        if (names is [Lot, var many, var lot]) return MadeLevels.ByLot(int.Parse(many), int.Parse(lot));
        return names.Select(name => LevelSource.Parse(name, folder)
            ?? throw new InvalidDataException($"there is no level '{name}'; there are {string.Join(", ", LevelSource.All(folder).Select(l => l.Name))}"))
            .ToList();
    }

    /// <summary>The pictures of the picture-pieces game with the given names, or all in their order when no name is given.</summary>
    public static List<LevelSource> Pieces(IReadOnlyList<string> names)
    {
        var all = PictureList.Read(PiecesFolder);
        return names.Count == 0 ? all : names.Select(name => all.Find(p => p.Name == name)
            ?? throw new InvalidDataException($"there is no picture '{name}'; there are {string.Join(", ", all.Select(p => p.Name))}")).ToList();
    }

    /// <summary>The top folder of the repository.</summary>
    public static string Root
    {
        get
        {
            string start = Directory.GetCurrentDirectory();
            for (string? folder = start; folder is not null; folder = Path.GetDirectoryName(folder))
                if (Directory.Exists(Path.Combine(folder, "art", "levels"))) return folder;
            throw new DirectoryNotFoundException($"no art/levels in {start} or above it: run this inside the repository");
        }
    }
}
