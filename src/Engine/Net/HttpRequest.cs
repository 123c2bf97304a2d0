namespace Twinsight.Engine;

/// <summary>A request to a server or for a local file. Start it with <see cref="Http.Send"/>.</summary>
public sealed class HttpRequest
{
    private readonly CancellationTokenSource _stop = new();
    private long _received;
    private long _expected;
    private long _sent;

    /// <param name="method">The HTTP method: GET, HEAD, POST, PUT or DELETE.</param>
    /// <param name="url">A web address, a file URL or the full path of a file.</param>
    /// <exception cref="UriFormatException">The URL is invalid.</exception>
    public HttpRequest(string method, string url) => (Method, Url) = (method, new Uri(url, UriKind.Absolute));

    public string Method { get; }

    public Uri Url { get; }

    /// <summary>The content to send; null for none.</summary>
    public byte[]? Body { get; init; }

    /// <summary>The file in which the answer is saved; null to keep it in memory. The file is created or replaced only when the download is complete.</summary>
    public string? SaveTo { get; init; }

    /// <summary>The timeout in real seconds; 0 for none.</summary>
    public double TimeOut { get; init; }

    /// <summary>The size limit for the uncompressed answer in bytes. A larger answer counts as a failure.</summary>
    public long MaxBytes { get; init; } = 50_000_000;

    /// <summary>Whether the answer is delivered only after those of all earlier requests that have this set too.</summary>
    public bool IsDeliveredInOrder { get; init; }

    /// <summary>The result; null while the request is running.</summary>
    public HttpAnswer? Answer { get; private set; }

    public long ReceivedBytes => Interlocked.Read(ref _received);

    /// <summary>The progress from 0 to 1; stays 0 when the server doesn't send the size.</summary>
    public float DownloadProgress => Answer != null ? 1 : Share(ReceivedBytes, Interlocked.Read(ref _expected));

    /// <summary>The progress from 0 to 1.</summary>
    public float UploadProgress => Answer != null ? 1 : Share(Interlocked.Read(ref _sent), Body?.Length ?? 0);

    internal List<KeyValuePair<string, string>> Headers { get; } = [];

    internal CancellationToken Stop => _stop.Token;

    public void SetHeader(string name, string value) => Headers.Add(new(name, value));

    /// <summary>Cancels the request; its callback won't be called. Does nothing when the request has ended.</summary>
    public void Abort() => End(HttpAnswer.Failed(HttpFailure.Other, "Aborted"));

    /// <summary>Sets the answer and stops the transfer. Returns false when the request had already ended.</summary>
    internal bool End(HttpAnswer answer)
    {
        if (Answer != null) return false;
        Answer = answer;
        _stop.Cancel();
        return true;
    }

    internal void SetExpectedBytes(long bytes) => Interlocked.Exchange(ref _expected, bytes);

    internal void AddReceivedBytes(int bytes) => Interlocked.Add(ref _received, bytes);

    internal void Send(int bytes) => Interlocked.Add(ref _sent, bytes);

    private static float Share(long part, long whole) => whole > 0 ? Math.Min(1, part / (float)whole) : 0;
}
