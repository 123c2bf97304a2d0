/*
 * Starts GET, DELETE, POST and PUT requests and passes each result to its callback as a
 * WebRequestResponse. The public methods for these lead to Send, which records the request in
 * _running under a new id and may start a watchdog routine. The answer and the watchdogs both end
 * in Finish, and whichever comes first removes the entry, so the callback runs at most once.
 * Finish removes it through Abort, which also stops the watchdog; a direct Abort does the same
 * without calling back.
 */
namespace Twinsight.Framework.Net.WebRequests;

/// <summary>Sends the requests of the backend modules and cancels them if the server stops responding.</summary>
/// <param name="zentHelper">The component that runs the timeout routines; it must exist as long as there are requests.</param>
/// <param name="useGzipCompression">Whether to compress request bodies if a call doesn't specify it.</param>
public sealed class LumenWebRequestProvider(Component zentHelper, bool useGzipCompression = false) : IWebRequestProvider
{
    /// <summary>
    /// An entry exists from just before sending until Finish or Abort; its presence means that the
    /// callback is still due.
    /// </summary>
    private readonly Dictionary<long, Running> _running = [];
    private long _lastId;

    public WebRequest? Get(string url, int timeOut, Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null, float? downloadedBytesChangedTimeoutSeconds = null) =>
        Get(url, timeOut, null, callback, firstByteDownloadedTimeOutSeconds, downloadedBytesChangedTimeoutSeconds);

    public WebRequest? Get(string url, int timeOut, Dictionary<string, string>? headers, Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds = null, float? downloadedBytesChangedTimeoutSeconds = null) =>
        Send("GET", url, timeOut, headers, null, false, callback, firstByteDownloadedTimeOutSeconds ?? 0, downloadedBytesChangedTimeoutSeconds ?? 0);

    public WebRequest? Delete(string url, int timeOut, Dictionary<string, string>? headers, Action<WebRequestResponse> callback) =>
        Send("DELETE", url, timeOut, headers, null, false, callback);

    public WebRequest? Delete(string url, int timeOut, Action<WebRequestResponse> callback) =>
        Delete(url, timeOut, null, callback);

    /// <summary>
    /// Passes on the constructor's compression setting; in the overload below, the parameter of the
    /// same name hides it.
    /// </summary>
    public WebRequest? Post(string url, int timeOut, Dictionary<string, string>? headers, byte[]? data, Action<WebRequestResponse> callback) =>
        Post(url, timeOut, headers, data, useGzipCompression, callback);

    public WebRequest? Post(
        string url, int timeOut, Dictionary<string, string>? headers, byte[]? data, bool useGzipCompression, Action<WebRequestResponse> callback) =>
        Send("POST", url, timeOut, headers, data, useGzipCompression, callback);

    public WebRequest? Put(string url, int timeOut, Dictionary<string, string>? headers, byte[]? data, Action<WebRequestResponse> callback) =>
        Put(url, timeOut, headers, data, useGzipCompression, callback);

    public WebRequest? Put(
        string url, int timeOut, Dictionary<string, string>? headers, byte[]? data, bool useGzipCompression, Action<WebRequestResponse> callback) =>
        Send("PUT", url, timeOut, headers, data, useGzipCompression, callback);

    /// <summary>
    /// Removing the entry first makes a later Finish for this id do nothing. An unknown or finished
    /// id is ignored.
    /// </summary>
    public void Abort(long requestId)
    {
        if (!_running.Remove(requestId, out var running)) return;
        running.Watchdog?.Stop();
        running.Request.Abort();
    }

    public void AbortAll()
    {
        foreach (long id in _running.Keys.ToArray()) Abort(id);
    }

    /// <summary>
    /// Returns null after an address error; the callback has then already run, with a response
    /// whose Success is false.
    /// </summary>
    private WebRequest? Send(string method, string url, int timeOut, Dictionary<string, string>? headers, byte[]? data,
        bool compress, Action<WebRequestResponse> callback, float firstByteLimit = 0, float stallLimit = 0)
    {
        HttpRequest request;
        try
        {
            // Null when compression is off or there is no body; this also decides whether the gzip
            // headers are set.
            byte[]? packed = compress && data != null ? GZipUtils.Compress(data) : null;
            request = new HttpRequest(method, url) { Body = packed ?? data, TimeOut = timeOut };
            // The address may come from another server. It must not make the program read local or network files.
            if (request.Url.IsFile) throw new UriFormatException("The address is a file, not a server.");
            if (method == "POST") request.SetHeader("Content-Type", "application/x-www-form-urlencoded");
            foreach (var (name, value) in headers ?? [])
                if (name.Length > 0 && value != null) request.SetHeader(name, value);
            if (packed != null)
            {
                request.SetHeader("Content-Encoding", "gzip");
                request.SetHeader("Accept-Encoding", "gzip, deflate");
            }
        }
        catch (UriFormatException e)
        {
            Log.Error($"No request can be sent to '{url}'.", e);
            callback(new WebRequestResponse());
            return null;
        }

        long id = ++_lastId;
        var running = new Running(request, callback);
        // Registered before sending, because Finish ignores an id without an entry.
        _running.Add(id, running);
        App.Current.Http.Send(request, answer => Finish(id, ResponseTo(answer)));
        // At most one watchdog starts here: with both limits set, the stall check begins only
        // after the first byte.
        if (firstByteLimit > 0) running.Watchdog = zentHelper.Run(WatchFirstByte(id, request, firstByteLimit, stallLimit));
        else if (stallLimit > 0) running.Watchdog = zentHelper.Run(WatchStall(id, request, stallLimit));
        return new WebRequest(id, request);
    }

    private static WebRequestResponse ResponseTo(HttpAnswer answer) => answer.Succeeded
        ? new WebRequestResponse { Success = true, Headers = answer.Headers, Bytes = answer.Body }
        : new WebRequestResponse
        {
            ClientTimedOut = answer.Failure == HttpFailure.TimedOut,
            Headers = new Dictionary<string, string> { ["responseCode"] = answer.Status.ToString() },
            Bytes = answer.Body,
        };

    /// <summary>
    /// The entry is removed before the callback runs, so the callback can send new requests or call
    /// AbortAll without affecting this one.
    /// </summary>
    private void Finish(long id, WebRequestResponse response)
    {
        if (!_running.TryGetValue(id, out var running)) return;
        Abort(id);
        running.Callback(response);
    }

    /// <summary>
    /// Time is added after each frame's check: with a limit of 1 and frames of 0.4 seconds, the sum
    /// reaches 1.2 after the third frame and the request ends.
    /// </summary>
    private IEnumerator<Wait> WatchFirstByte(long id, HttpRequest request, float limit, float stallLimit)
    {
        for (double waited = 0; waited < limit; waited += App.Current.Clock.RealDelta)
        {
            yield return Wait.NextFrame;
            if (request.ReceivedBytes == 0) continue;
            // The entry must exist here, which holds because Abort stops this routine when it
            // removes the entry. The stall routine replaces this one as Watchdog, so that Abort
            // stops the one still running.
            if (stallLimit > 0) _running[id].Watchdog = zentHelper.Run(WatchStall(id, request, stallLimit));
            yield break;
        }

        Finish(id, new WebRequestResponse { ServerTimedOut = true });
    }

    /// <summary>
    /// Compares the byte count once per limit. With 10 seconds and a last byte at second 1, the
    /// check at 10 sees a change and the one at 20 ends the request. Without a first-byte limit,
    /// the wait for the first byte counts as a stall too.
    /// </summary>
    private IEnumerator<Wait> WatchStall(long id, HttpRequest request, float limit)
    {
        long before;
        do
        {
            before = request.ReceivedBytes;
            yield return Wait.RealSeconds(limit);
        }
        while (request.ReceivedBytes != before);

        Finish(id, new WebRequestResponse { ClientTimedOut = true });
    }

    private sealed class Running(HttpRequest request, Action<WebRequestResponse> callback)
    {
        public HttpRequest Request { get; } = request;

        public Action<WebRequestResponse> Callback { get; } = callback;

        /// <summary>The routine that ends the request if the server stops responding.</summary>
        public Routine? Watchdog { get; set; }
    }
}
