using System.Xml;
using System.Xml.Linq;

namespace Twinsight.Workshop.Levels;

/// <summary>Where a level comes from: a scene file, and one of the hours that it can be painted at.</summary>
/// <param name="Name">The folder's name, and for every hour but the first a hyphen and the hour: "forest", "forest-night".</param>
public sealed record LevelSource(string Name, string File, string Hour)
{
    /// <summary>All levels below a folder of scenes, by name.</summary>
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

    /// <summary>The levels of one scene file: one for each hour, the scene's own hour first.</summary>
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
        var levels = new List<LevelSource> { new(name, file, (string?)root.Attribute("hour") ?? "") };
        foreach (var hour in root.Elements("hour"))
            levels.Add(new LevelSource($"{name}-{(string?)hour.Attribute("name")}", file, (string?)hour.Attribute("name") ?? ""));
        return levels;
    }
}
