using Twinsight.Workshop.Pieces;

namespace Twinsight.Studio;

/// <summary>Finds the art folders of the repository that contains the current folder.</summary>
internal static class ArtFolder
{
    /// <summary>Words that select several levels where a level's name is expected.</summary>
    public const string Catalogue = "catalogue", Sample = "sample", Lot = "lot";

    /// <summary>The word that selects the live events where a level's name is expected.</summary>
    public const string Events = "events";

    private const int SampleSize = 10;

    /// <summary>The folder for pictures that the commands create for developers.</summary>
    public static string Output => Path.Combine(Root, ".cache", "art");

    /// <summary>The folder with the levels' scenes and their catalogue.</summary>
    public static string LevelsFolder => Path.Combine(Root, "art", "levels");

    /// <summary>The folder with the pictures of the picture-pieces game.</summary>
    public static string PiecesFolder => Path.Combine(Root, "art", "pieces");

    /// <summary>The folder with the interface's icons, including cups and medals.</summary>
    public static string IconsFolder => Path.Combine(Root, "art", "icons");

    /// <summary>Creates a builder that keeps its files below <see cref="Output"/>.</summary>
    public static LevelBuilder CreateBuilder() => new(Path.Combine(Output, "levels"));

    /// <summary>Returns the levels with the given names, all levels or a sample of the catalogue, or all drawn levels if no name is given.</summary>
    public static List<LevelSource> Levels(IReadOnlyList<string> names)
    {
        string folder = LevelsFolder;
        if (names.Count == 0) return LevelSource.All(folder);
        if (names is [Catalogue]) names = [.. LevelCatalogue.Read(folder).All.Select(level => level.Name)];
        // The order depends on the levels' versions, so the sample changes whenever their scenes, drawings or code change.
        if (names is [Sample]) return [.. Levels([Catalogue]).OrderBy(LevelBuilder.Version, StringComparer.Ordinal).Take(SampleSize)];
        if (names is [Lot, var count]) return GeneratedLevels.ChooseRandom(int.Parse(count), 1);
        if (names is [Lot, var many, var lot]) return GeneratedLevels.ChooseRandom(int.Parse(many), int.Parse(lot));
        return names.Select(name => LevelSource.Parse(name, folder)
            ?? throw new InvalidDataException($"there is no level '{name}'; there are {string.Join(", ", LevelSource.All(folder).Select(l => l.Name))}"))
            .ToList();
    }

    /// <summary>Returns the pictures of the picture-pieces game with the given names, or all in order if no name is given.</summary>
    public static List<LevelSource> Pieces(IReadOnlyList<string> names)
    {
        var all = PictureList.Read(PiecesFolder);
        return names.Count == 0 ? all : names.Select(name => all.Find(p => p.Name == name)
            ?? throw new InvalidDataException($"there is no picture '{name}'; there are {string.Join(", ", all.Select(p => p.Name))}")).ToList();
    }

    /// <summary>The root folder of the repository.</summary>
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
