using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Twinsight.Workshop.Levels;

/// <summary>Where a level comes from: a scene file, one of its hours, and who chose the differences.</summary>
/// <param name="Picture">The folder's name, and for every hour but the first a hyphen and the hour: "forest", "forest-night".</param>
public sealed partial record LevelSource(string Picture, string File, string Hour)
{
    /// <summary>The folder of the picture, which its hours share.</summary>
    public string Place => Path.GetFileName(Path.GetDirectoryName(File)) ?? "";

    /// <summary>The seasons that the picture belongs to, such as "spring summer"; empty for one that fits at any time.</summary>
    public string Seasons { get; init; } = "";

    /// <summary>The live event that alone shows the place; empty for one that players meet everywhere.</summary>
    public string Event { get; init; } = "";

    /// <summary>Whether the finished picture is shown as in a mirror.</summary>
    public bool IsMirrored { get; init; }

    /// <summary>0 for the differences that were drawn by hand; any other number gives a choice of its own, always the same one.</summary>
    public int Seed { get; init; }

    /// <summary>What kind of differences a made level prefers: 0 large and loud, 1 small and quiet. It is kept in hundredths.</summary>
    public float Difficulty
    {
        get;
        init => field = MathF.Round(Math.Clamp(value, 0, 1) * 100) / 100;
    }

    /// <summary>The same picture with the differences that were drawn by hand.</summary>
    public LevelSource Drawn => this with { Seed = 0, Difficulty = 0 };

    /// <summary>Tells this level from all others, and gives it back through <see cref="Parse"/>: "forest-night-mirrored-m17-d50".</summary>
    public string Name => Picture + (IsMirrored ? "-mirrored" : "")
        + (Seed == 0 ? "" : string.Create(CultureInfo.InvariantCulture, $"-m{(uint)Seed}-d{MathF.Round(Difficulty * 100)}"));

    // A record would tell its drawn one too, which has one of its own, and so on.
    public override string ToString() => Name;

    /// <summary>The level that a name means, or null when there is none. The name may come from outside.</summary>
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
            if (OfScene(file).Find(l => l.Picture == picture) is not { } drawn) continue;
            var level = drawn with
            {
                IsMirrored = parts.Groups["mirrored"].Success,
                Seed = seed,
                Difficulty = seed == 0 ? 0 : int.Parse(parts.Groups["difficulty"].Value, CultureInfo.InvariantCulture) / 100f,
            };
            // One level has one name: "m007" is none.
            return level.Name == name ? level : null;
        }
        return null;
    }

    /// <summary>The picture in a level's name, whether there is such a one or not.</summary>
    public static string PictureOf(string name) => NameParts().Match(name).Groups["picture"].Value;

    /// <summary>All drawn levels below a folder of scenes, by name.</summary>
    public static List<LevelSource> All(string levelsFolder)
    {
        var levels = new List<LevelSource>();
        foreach (string folder in Directory.GetDirectories(levelsFolder).Order(StringComparer.Ordinal))
        {
            string file = Path.Combine(folder, "scene.xml");
            if (System.IO.File.Exists(file)) levels.AddRange(OfScene(file));
        }
        return levels;
    }

    /// <summary>The drawn levels of one scene file: one for each hour, the scene's own hour first.</summary>
    public static List<LevelSource> OfScene(string file)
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
