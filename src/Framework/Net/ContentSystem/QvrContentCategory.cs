namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>One folder of the data, and how many files lie directly in it.</summary>
public sealed class QvrContentCategory
{
    /// <summary>The folder's path below the data folder; empty for the data folder itself.</summary>
    public string category { get; set; } = "";

    public int count { get; set; }
}
