using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Twinsight.Framework.Core;
using Twinsight.Framework.Net.ContentSystem;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Catalogue;

/// <summary>Everything that the content server gives out about levels, by the path below its address. Each file is made when somebody asks for it.</summary>
/// <remarks>
/// <c>levels/NAME.zip</c> is a level. <c>levels_main.qvr</c> lists the ladder and <c>levels_prem.qvr</c> the premium levels.
/// <c>previews/color</c> and <c>previews/gray</c> hold the small pictures for menus in packages, and say in
/// <c>preview_packs.qvr</c> which level is in which. A list's version lies beside it, with <c>.version</c> added to its name.
/// </remarks>
public sealed class LevelContent
{
    private const string LevelEnding = ".zip", PackageEnding = ".qvr", VersionEnding = ".version";
    private const string Ladder = "levels_main", Premium = "levels_prem", PackList = "preview_packs", Pack = "preview";
    private const string ColourFolder = "previews/color/", GreyFolder = "previews/gray/";

    // The first package is smaller, because a new player waits for it.
    private const int FirstPack = 16, LaterPacks = 20;

    // Players look for the lists of levels below the version that they began with, or the group that they are in; all find the same.
    private static readonly string[] VersionFolders = ["versions/2.5.0/", "versions/2.7.0/"];

    private readonly string _levelsFolder;
    private readonly LevelBuilder _builder;
    private readonly List<CatalogueLevel[]> _packs = [];
    private readonly Dictionary<string, Lazy<byte[]>> _lists;

    public LevelContent(string levelsFolder, LevelBuilder builder)
    {
        (_levelsFolder, _builder, Catalogue) = (levelsFolder, builder, LevelCatalogue.Read(levelsFolder));
        var levels = Catalogue.InOrder().ToArray();
        _packs.Add(levels[..Math.Min(FirstPack, levels.Length)]);
        _packs.AddRange(levels.Skip(FirstPack).Chunk(LaterPacks));
        _lists = new()
        {
            [Ladder] = new(() => List(Ladder, new { levels = Catalogue.Ladder.Select(Record) })),
            [Premium] = new(() => List(Premium, new { levels = Catalogue.Premium.Select(Record) })),
            [PackList] = new(() => List(PackList, new
            {
                NamesOfLocalPacks = Array.Empty<string>(),
                Packs = _packs.Select((pack, i) => new { Name = $"{Pack}{i}", Levels = pack.Select(level => level.Address) }),
            })),
        };
    }

    public LevelCatalogue Catalogue { get; }

    /// <summary>The paths of all files.</summary>
    public IEnumerable<string> Paths
    {
        get
        {
            string[] lists = [.. VersionFolders.Select(folder => folder + Ladder), .. VersionFolders.Select(folder => folder + Premium), ColourFolder + PackList, GreyFolder + PackList];
            foreach (string list in lists)
            {
                yield return list + PackageEnding;
                yield return list + PackageEnding + VersionEnding;
            }
            for (int i = 0; i < _packs.Count; i++)
            {
                yield return $"{ColourFolder}{Pack}{i}{PackageEnding}";
                yield return $"{GreyFolder}{Pack}{i}{PackageEnding}";
            }
            foreach (var level in Catalogue.InOrder()) yield return CatalogueLevel.Folder + level.Name + LevelEnding;
        }
    }

    /// <summary>The file at a path, or null when there is none. Any number of threads may ask at the same time.</summary>
    /// <param name="stop">Ends the work within a moment.</param>
    public byte[]? Read(string path, CancellationToken stop = default)
    {
        if (path.StartsWith(CatalogueLevel.Folder, StringComparison.Ordinal) && path.EndsWith(LevelEnding, StringComparison.Ordinal))
            return LevelSource.Parse(path[CatalogueLevel.Folder.Length..^LevelEnding.Length], _levelsFolder) is { } level ? _builder.Build(level, stop) : null;

        bool isVersion = path.EndsWith(VersionEnding, StringComparison.Ordinal);
        if (isVersion) path = path[..^VersionEnding.Length];
        if (!path.EndsWith(PackageEnding, StringComparison.Ordinal)) return null;
        string name = path[(path.LastIndexOf('/') + 1)..^PackageEnding.Length];
        if (_lists.TryGetValue(name, out var list)) return isVersion ? Encoding.ASCII.GetBytes(Number(SHA256.HashData(list.Value)).ToString(CultureInfo.InvariantCulture)) : list.Value;
        for (int i = 0; i < _packs.Count; i++)
        {
            if (name != $"{Pack}{i}" || isVersion) continue;
            bool isGrey = path.StartsWith(GreyFolder, StringComparison.Ordinal);
            return isGrey || path.StartsWith(ColourFolder, StringComparison.Ordinal) ? Previews(_packs[i], isGrey, stop) : null;
        }
        return null;
    }

    private LevelSource SourceOf(CatalogueLevel level) => LevelSource.Parse(level.Name, _levelsFolder)
        ?? throw new InvalidDataException($"{LevelCatalogue.FileName} lists '{level.Name}', but there is no such level");

    /// <summary>A level as the game's own list of levels has it.</summary>
    private object Record(CatalogueLevel level) => new
    {
        url = level.Address,
        v = Number(Convert.FromHexString(LevelBuilder.Version(SourceOf(level)))),
        d = level.Difficulty switch { Difficulty.Easy => "e", Difficulty.Medium => "m", _ => "h" },
        o = level.Differences,
        t = level.Seconds,
    };

    // What has changed gets another number; whether a larger one, nobody asks.
    private static int Number(byte[] hash) => BitConverter.ToInt32(hash) & int.MaxValue;

    private static byte[] List(string name, object list)
    {
        var package = new QVRPackageWriter(compress: true);
        package.AddResource(name, () => JsonSerializer.SerializeToUtf8Bytes(list, JsonFormat.Standard));
        return Write(package);
    }

    private byte[] Previews(CatalogueLevel[] levels, bool isGrey, CancellationToken stop)
    {
        // Pictures do not get smaller by packing them twice.
        var package = new QVRPackageWriter(compress: false);
        foreach (var level in levels)
        {
            package.AddResource(CatalogueLevel.Folder + level.Name, () =>
            {
                byte[] colour = _builder.Preview(SourceOf(level), stop);
                return isGrey ? LevelPreview.Grey(colour) : colour;
            });
        }
        return Write(package);
    }

    private static byte[] Write(QVRPackageWriter package)
    {
        using var stream = new MemoryStream();
        package.Write(stream);
        return stream.ToArray();
    }
}
