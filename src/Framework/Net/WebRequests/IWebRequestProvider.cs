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
