namespace Twinsight.Framework.Net.WebRequests;

/// <summary>What the backend modules send their requests through. Time-outs are in seconds; none when absent or 0.</summary>
public interface IWebRequestProvider
{
    /// <param name="firstByteDownloadedTimeOutSeconds">How long the server may take until the first byte comes.</param>
    /// <param name="downloadedBytesChangedTimeoutSeconds">How long the download may stand still.</param>
    WebRequest? Get(string url, int timeOut, Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null, float? downloadedBytesChangedTimeoutSeconds = null);

    WebRequest? Get(string url, int timeOut, Dictionary<string, string>? headers, Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null, float? downloadedBytesChangedTimeoutSeconds = null);

    WebRequest? Delete(string url, int timeOut, Dictionary<string, string>? headers, Action<WebRequestResponse> callback);

    WebRequest? Delete(string url, int timeOut, Action<WebRequestResponse> callback);

    WebRequest? Post(string url, int timeOut, Dictionary<string, string>? headers, byte[]? data, Action<WebRequestResponse> callback);

    WebRequest? Post(string url, int timeOut, Dictionary<string, string>? headers, byte[]? data, bool useGzipCompression, Action<WebRequestResponse> callback);

    WebRequest? Put(string url, int timeOut, Dictionary<string, string>? headers, byte[]? data, Action<WebRequestResponse> callback);

    WebRequest? Put(string url, int timeOut, Dictionary<string, string>? headers, byte[]? data, bool useGzipCompression, Action<WebRequestResponse> callback);

    /// <summary>Ends a request; its callback never comes.</summary>
    void Abort(long requestId);

    void AbortAll();
}

/// <summary>The handle of a request that was sent: its number and how far it is.</summary>
public sealed class WebRequest(long id, HttpRequest request)
{
    public long Id { get; } = id;

    /// <summary>From 0 to 1, and 0 again when the request is over.</summary>
    public float DownloadProgress => request.Answer == null ? request.DownloadProgress : 0;

    /// <summary>From 0 to 1, and 0 again when the request is over.</summary>
    public float UploadProgress => request.Answer == null ? request.UploadProgress : 0;
}

/// <summary>How a backend request ended.</summary>
public sealed record WebRequestResponse
{
    public bool Success { get; init; }

    /// <summary>The response's headers; after an error only "responseCode" with the server's code; none after a time-out.</summary>
    public IReadOnlyDictionary<string, string>? Headers { get; init; }

    public byte[]? Bytes { get; init; }

    /// <summary>The request took longer than it may, or its download stood still.</summary>
    public bool ClientTimedOut { get; init; }

    /// <summary>The server sent nothing in time.</summary>
    public bool ServerTimedOut { get; init; }
}
