namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>What the packing tool is told about a data folder; a JSON file beside the data.</summary>
public sealed class QvrContentData
{
    public string package_name { get; set; } = "";
    public bool compress { get; set; }
    public List<QvrContentCategory> categories { get; set; } = [];
    public List<QvrContentResource> resources { get; set; } = [];
}

/// <summary>One folder of the data, and how many files lie directly in it.</summary>
public sealed class QvrContentCategory
{
    /// <summary>The folder's path below the data folder; empty for the data folder itself.</summary>
    public string category { get; set; } = "";

    public int count { get; set; }
}

/// <summary>One file of the data: the name by which readers ask for it, and where it lies.</summary>
public sealed class QvrContentResource
{
    /// <summary>The path below the data folder without the file's extension, always with "/".</summary>
    public string name { get; set; } = "";

    /// <summary>"/" and the path below the data folder.</summary>
    public string path { get; set; } = "";
}
