namespace Twinsight.Framework.Net.Qvcs;

/// <summary>One download and all who wait for it.</summary>
internal sealed class QVCSContentRequestModel(string contentRelativePath, int priority, uint crc, string[]? cdnCollection)
{
    public List<QVCSAccumulatedContentRequest> Requests { get; } = [];

    /// <summary>The latest download in the request queue; 0 before the first one.</summary>
    public ulong NetworkRequestId { get; set; }

    public string ContentRelativePath { get; } = contentRelativePath;

    public int Priority { get; } = priority;

    /// <summary>The server in use.</summary>
    public int CDNIndex { get; set; }

    public uint Crc { get; } = crc;

    public string[] CdnCollection { get; } = cdnCollection ?? [];

    public bool AnyRequestUsesCache => Requests.Exists(request => request.CacheAvailable);

    /// <summary>Whether nobody wants the package opened.</summary>
    public bool IsSilent => !Requests.Exists(request => request.OnSuccess != null);
}
