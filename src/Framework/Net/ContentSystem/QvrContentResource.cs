namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>One file of the data: the name by which readers ask for it, and where it lies.</summary>
public sealed class QvrContentResource
{
    /// <summary>The path below the data folder without the file's extension, always with "/".</summary>
    public string name { get; set; } = "";

    /// <summary>"/" and the path below the data folder.</summary>
    public string path { get; set; } = "";
}
