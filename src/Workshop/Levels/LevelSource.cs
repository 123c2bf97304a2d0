using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Twinsight.Workshop.Levels;

/// <summary>Identifies a level: its scene file, the hour that it shows, and how its differences were chosen.</summary>
/// <param name="Picture">The folder's name, with a hyphen and the hour for every hour but the first: "forest", "forest-night".</param>
public sealed partial record LevelSource(string Picture, string File, string Hour)
{
    /// <summary>The name of the picture's folder, which is the same at all hours.</summary>
    public string Place => Path.GetFileName(Path.GetDirectoryName(File)) ?? "";

    /// <summary>The seasons that the picture shows, such as "spring summer"; empty if it fits at any time.</summary>
    public string Seasons { get; init; } = "";

    /// <summary>The live event for which the place is reserved; empty for other places.</summary>
    public string Event { get; init; } = "";

    /// <summary>Whether the finished picture is mirrored.</summary>
    public bool IsMirrored { get; init; }

    /// <summary>Selects the differences: 0 for those drawn by hand, any other number for generated ones. Equal seeds give equal levels.</summary>
    public int Seed { get; init; }

    /// <summary>
    /// The kind of differences that a generated level prefers: 0 for large and noticeable, 1 for small and inconspicuous ones. Rounded to hundredths.
    /// </summary>
    public float Difficulty
    {
        get;
        init => field = MathF.Round(Math.Clamp(value, 0, 1) * 100) / 100;
    }

    /// <summary>The same picture with the differences that were drawn by hand.</summary>
    public LevelSource HandDrawn => this with { Seed = 0, Difficulty = 0 };

    /// <summary>The unique name of the level, such as "forest-night-mirrored-m17-d50". <see cref="Parse"/> converts it back.</summary>
    public string Name => Picture + (IsMirrored ? "-mirrored" : "")
        + (Seed == 0 ? "" : string.Create(CultureInfo.InvariantCulture, $"-m{(uint)Seed}-d{MathF.Round(Difficulty * 100)}"));

    // The default text of a record contains all properties. It would never end, because HandDrawn is a level with a HandDrawn of its own.
    public override string ToString() => Name;

    /// <summary>Returns the level with a name, or null if there is none. The name may be any text from outside.</summary>
    public static LevelSource? Parse(string name, string levelsFolder)
    {
        var parts = NameParts().Match(name);
        if (!parts.Success) return null;
        int seed = 0;
        if (parts.Groups["seed"].Success)
        {
            if (!uint.TryParse(parts.Groups["seed"].Value, CultureInfo.InvariantCulture, out uint number) || number == 0) return null;
            seed = (int)number;
        }
        string picture = parts.Groups["picture"].Value;
        foreach (string folder in Directory.GetDirectories(levelsFolder))
        {
            string file = Path.Combine(folder, "scene.xml");
            if (!picture.StartsWith(Path.GetFileName(folder), StringComparison.Ordinal) || !System.IO.File.Exists(file)) continue;
            if (ReadScene(file).Find(l => l.Picture == picture) is not { } drawn) continue;
            var level = drawn with
            {
                IsMirrored = parts.Groups["mirrored"].Success,
                Seed = seed,
                Difficulty = seed == 0 ? 0 : int.Parse(parts.Groups["difficulty"].Value, CultureInfo.InvariantCulture) / 100f,
            };
            // Each level has only one name, so "m007" is invalid.
            return level.Name == name ? level : null;
        }
        return null;
    }

    /// <summary>Returns the name of the picture in a level's name, whether or not the picture exists.</summary>
    public static string PictureOf(string name) => NameParts().Match(name).Groups["picture"].Value;

    /// <summary>Returns all drawn levels in a folder of scenes, sorted by name.</summary>
    public static List<LevelSource> All(string levelsFolder)
    {
        var levels = new List<LevelSource>();
        foreach (string folder in Directory.GetDirectories(levelsFolder).Order(StringComparer.Ordinal))
        {
            string file = Path.Combine(folder, "scene.xml");
            if (System.IO.File.Exists(file)) levels.AddRange(ReadScene(file));
        }
        return levels;
    }

    /// <summary>Returns the drawn levels of a scene file: one for each hour, the scene's own hour first.</summary>
    public static List<LevelSource> ReadScene(string file)
    {
        string name = Path.GetFileName(Path.GetDirectoryName(Path.GetFullPath(file))) ?? "";
        XElement root;
        try
        {
            root = XElement.Load(file);
        }
        catch (XmlException e)
        {
            throw new InvalidDataException($"{name}/{Path.GetFileName(file)} is not well-formed: {e.Message}", e);
        }
        string ofEvent = (string?)root.Attribute("event") ?? "";
        return [new(name, file, (string?)root.Attribute("hour") ?? "") { Seasons = SeasonsOf(root), Event = ofEvent }, .. root.Elements("hour").Select(OfHour)];

        LevelSource OfHour(XElement hour)
        {
            string of = (string?)hour.Attribute("name") ?? "";
            return new LevelSource($"{name}-{of}", file, of) { Seasons = SeasonsOf(hour), Event = ofEvent };
        }

        string SeasonsOf(XElement at) => (string?)at.Attribute("season") ?? (string?)root.Attribute("season") ?? "";
    }

    [GeneratedRegex(@"^(?<picture>[a-z0-9-]+?)(?<mirrored>-mirrored)?(-m(?<seed>[0-9]{1,10})-d(?<difficulty>[0-9]{1,3}))?\z")]
    private static partial Regex NameParts();
}
