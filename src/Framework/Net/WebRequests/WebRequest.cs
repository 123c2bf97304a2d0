namespace Twinsight.Framework.Net.WebRequests;

/// <summary>Sends web requests for the backend modules. All timeouts are in seconds; null or 0 for no limit.</summary>
public interface IWebRequestProvider
{
    /// <param name="firstByteDownloadedTimeOutSeconds">The time limit until the first byte arrives.</param>
    /// <param name="downloadedBytesChangedTimeoutSeconds">The maximum time that the download may make no progress.</param>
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

    /// <summary>Cancels a request. Its callback is not called.</summary>
    void Abort(long requestId);

    void AbortAll();
}

/// <summary>A handle for a sent request, with its id and progress.</summary>
public sealed class WebRequest(long id, HttpRequest request)
{
    public long Id { get; } = id;

    /// <summary>The progress from 0 to 1; 0 after the request has ended.</summary>
    public float DownloadProgress => request.Answer == null ? request.DownloadProgress : 0;

    /// <summary>The progress from 0 to 1; 0 after the request has ended.</summary>
    public float UploadProgress => request.Answer == null ? request.UploadProgress : 0;
}

/// <summary>The result of a backend request.</summary>
public sealed record WebRequestResponse
{
    public bool Success { get; init; }

    /// <summary>The response headers; after an error only "responseCode" with the HTTP status code; null if the server stopped responding.</summary>
    public IReadOnlyDictionary<string, string>? Headers { get; init; }

    public byte[]? Bytes { get; init; }

    /// <summary>Whether the request exceeded its time limit, or its download stopped.</summary>
    public bool ClientTimedOut { get; init; }

    /// <summary>Whether the server sent no data within the time limit.</summary>
    public bool ServerTimedOut { get; init; }
}
