namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>What the packing tool is told about a data folder; a JSON file beside the data.</summary>
public sealed class QvrContentData
{
    public string package_name { get; set; } = "";
    public bool compress { get; set; }
    public List<QvrContentCategory> categories { get; set; } = [];
    public List<QvrContentResource> resources { get; set; } = [];
}
