namespace Twinsight.Framework.Net.Qgas;

/// <summary>What is known about a cached asset; a JSON file beside it.</summary>
public sealed class CachedResourceMeta
{
    /// <summary>The server's tag for this version of the asset.</summary>
    public string? ETag { get; set; }

    /// <summary>How long the asset is kept after its last use; 0 for ever.</summary>
    public int ExpirationSeconds { get; set; }

    /// <summary>When it was last downloaded or read, as MM/dd/yyyy HH:mm:ss.</summary>
    public string? LastAccessTimeUtc { get; set; }
}
