namespace Twinsight.Framework.Net.Queue;

/// <summary>Receives the body of a queued request: into a file, or into memory.</summary>
public sealed class DownloadHandler(string? file = null)
{
    /// <summary>The file that appears or is replaced when the whole body has come; null to keep it in memory.</summary>
    public string? File { get; } = file;

    /// <summary>The body, once the request has succeeded; empty when it went into the file.</summary>
    public byte[] Data { get; internal set; } = [];
}
