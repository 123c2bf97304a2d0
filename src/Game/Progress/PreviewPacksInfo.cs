namespace Twinsight.Game;

/// <summary>Lists the packages of preview pictures and the levels in each.</summary>
public sealed class PreviewPacksInfo
{
    /// <summary>The names of the packages shipped with the program.</summary>
    public List<string> NamesOfLocalPacks { get; set; } = ["preview0", "preview1"];

    public List<PreviewPack> Packs { get; set; } = [];

    /// <summary>Returns the name of the package that contains the level's preview; empty if there is none.</summary>
    public string GetPackName(string levelUrl)
    {
        foreach (var pack in Packs)
            if (pack.Levels.Contains(levelUrl)) return pack.Name;
        return "";
    }
}

/// <summary>One package of preview pictures.</summary>
public sealed class PreviewPack
{
    public string Name { get; set; } = "";

    /// <summary>The paths of the levels in this package.</summary>
    public List<string> Levels { get; set; } = [];
}
