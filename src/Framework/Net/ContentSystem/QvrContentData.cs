namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>The description of a data folder for the packing tool, stored as a JSON file in the folder.</summary>
public sealed class QvrContentData
{
    public string package_name { get; set; } = "";
    public bool compress { get; set; }
    public List<QvrContentCategory> categories { get; set; } = [];
    public List<QvrContentResource> resources { get; set; } = [];
}

/// <summary>A folder in the data, and the number of files directly in it.</summary>
public sealed class QvrContentCategory
{
    /// <summary>The folder's path relative to the data folder; empty for the data folder itself.</summary>
    public string category { get; set; } = "";

    public int count { get; set; }
}

/// <summary>A file in the data: the name of the asset and its path.</summary>
public sealed class QvrContentResource
{
    /// <summary>The path relative to the data folder, without the file extension and always with "/" as the separator.</summary>
    public string name { get; set; } = "";

    /// <summary>The path relative to the data folder, starting with "/".</summary>
    public string path { get; set; } = "";
}
