namespace Twinsight.Game;

/// <summary>Says which package holds the small picture of which level.</summary>
public sealed class PreviewPacksInfo
{
    /// <summary>The packages that come with the program.</summary>
    public List<string> NamesOfLocalPacks { get; set; } = ["preview0", "preview1"];

    public List<PreviewPack> Packs { get; set; } = [];

    /// <summary>The package that holds a level's picture; empty when none does.</summary>
    public string PackOf(string levelUrl)
    {
        foreach (var pack in Packs)
            if (pack.Levels.Contains(levelUrl)) return pack.Name;
        return "";
    }
}

/// <summary>One package of small pictures.</summary>
public sealed class PreviewPack
{
    public string Name { get; set; } = "";

    /// <summary>The addresses of its levels.</summary>
    public List<string> Levels { get; set; } = [];
}
