namespace Twinsight.Framework.Net.WebRequests;

/// <summary>The handle of a request that was sent: its number and how far it is.</summary>
public sealed class WebRequest(long id, HttpRequest request)
{
    public long Id { get; } = id;

    /// <summary>From 0 to 1, and 0 again when the request is over.</summary>
    public float DownloadProgress => request.Answer == null ? request.DownloadProgress : 0;

    /// <summary>From 0 to 1, and 0 again when the request is over.</summary>
    public float UploadProgress => request.Answer == null ? request.UploadProgress : 0;
}
