namespace Twinsight.Engine;

/// <summary>One request to a server, or for a plain file; <see cref="Http.Send"/> starts it.</summary>
public sealed class HttpRequest
{
    private readonly CancellationTokenSource _stop = new();
    private long _received;
    private long _expected;
    private long _sent;

    /// <param name="method">GET, HEAD, POST, PUT or DELETE.</param>
    /// <param name="url">A web address, a file URL or a file's full path.</param>
    /// <exception cref="UriFormatException">The address is none of these.</exception>
    public HttpRequest(string method, string url) => (Method, Url) = (method, new Uri(url, UriKind.Absolute));

    public string Method { get; }

    public Uri Url { get; }

    /// <summary>What is sent to the server.</summary>
    public byte[]? Body { get; init; }

    /// <summary>The file that receives the answer's body; it appears or is replaced when all of it has come.</summary>
    public string? SaveTo { get; init; }

    /// <summary>The most real seconds that it may take; 0 for any time.</summary>
    public double TimeOut { get; init; }

    /// <summary>The most bytes that the answer's body may have once it is unpacked; a longer one is a failure.</summary>
    public long MostBytes { get; init; } = 50_000_000;

    /// <summary>Whether its answer waits for those of earlier requests that say the same, however fast each is.</summary>
    public bool InOrder { get; init; }

    /// <summary>How it ended; null until then.</summary>
    public HttpAnswer? Answer { get; private set; }

    public long ReceivedBytes => Interlocked.Read(ref _received);

    /// <summary>From 0 to 1; stays 0 while the server does not say how much will come.</summary>
    public float DownloadProgress => Answer != null ? 1 : Share(ReceivedBytes, Interlocked.Read(ref _expected));

    /// <summary>From 0 to 1.</summary>
    public float UploadProgress => Answer != null ? 1 : Share(Interlocked.Read(ref _sent), Body?.Length ?? 0);

    internal List<KeyValuePair<string, string>> Headers { get; } = [];

    internal CancellationToken Stop => _stop.Token;

    public void SetHeader(string name, string value) => Headers.Add(new(name, value));

    /// <summary>Ends the request without an answer to its caller; one that is over stays as it is.</summary>
    public void Abort() => End(HttpAnswer.Failed(HttpFailure.Other, "Aborted"));

    /// <summary>Takes the first answer and stops the transfer; false when there was an answer already.</summary>
    internal bool End(HttpAnswer answer)
    {
        if (Answer != null) return false;
        Answer = answer;
        _stop.Cancel();
        return true;
    }

    internal void Expect(long bytes) => Interlocked.Exchange(ref _expected, bytes);

    internal void Receive(int bytes) => Interlocked.Add(ref _received, bytes);

    internal void Send(int bytes) => Interlocked.Add(ref _sent, bytes);

    private static float Share(long part, long whole) => whole > 0 ? Math.Min(1, part / (float)whole) : 0;
}
