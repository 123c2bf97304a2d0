using System.Net;
using System.Text;

namespace Twinsight.Engine;

/// <summary>Sends requests and reads their answers on background threads.</summary>
internal sealed class HttpTransfer : IDisposable
{
    private const int ChunkSize = 64 * 1024;

    private static readonly string BuiltInServerHost = new Uri(Http.BuiltInServerAddress).Host;
    private static int _files;

    private readonly HttpMessageInvoker _network;
    private readonly bool _isStandIn;

    public HttpTransfer(HttpMessageHandler? standIn)
    {
        _isStandIn = standIn != null;
        _network = new HttpMessageInvoker(standIn ?? new SocketsHttpHandler
        {
            AutomaticDecompression = DecompressionMethods.GZip | DecompressionMethods.Deflate,
            Proxy = new ProxyForOthers(),
            UseCookies = false,
            RequestHeaderEncodingSelector = static (_, _) => Encoding.UTF8,
        });
    }

    public Func<HttpRequestMessage, CancellationToken, Task<HttpResponseMessage>>? BuiltInServers { get; set; }

    /// <summary>Runs a request. Failures are returned as an answer, never thrown.</summary>
    public Task<HttpAnswer> Run(HttpRequest request) =>
        // A replaced network answers during the call, so that tests always run in the same order.
        _isStandIn ? Transfer(request) : Task.Run(() => Transfer(request));

    public void Dispose() => _network.Dispose();

    private async Task<HttpAnswer> Transfer(HttpRequest request)
    {
        try
        {
            if (request.Url.IsFile)
            {
                var content = File.ReadAllBytes(request.Url.LocalPath);
                request.SetExpectedBytes(content.Length);
                return new HttpAnswer(200, HttpFailure.None, "", new Dictionary<string, string>(),
                    await Receive(request, new MemoryStream(content), toFile: true).ConfigureAwait(false));
            }

            using var message = MessageFor(request);
            var send = BuiltInServers != null && request.Url.Host == BuiltInServerHost ? BuiltInServers : _network.SendAsync;
            using var response = await send(message, request.Stop).ConfigureAwait(false);
            request.SetExpectedBytes(response.Content.Headers.ContentLength ?? 0);
            int status = (int)response.StatusCode;
            using var body = await response.Content.ReadAsStreamAsync(request.Stop).ConfigureAwait(false);
            // The answer "not modified" is also a success, but has no content to save.
            var bytes = await Receive(request, body, toFile: response.IsSuccessStatusCode).ConfigureAwait(false);
            return status < 400
                ? new HttpAnswer(status, HttpFailure.None, "", HeadersOf(response), bytes)
                : new HttpAnswer(status, HttpFailure.Status, $"The server answered {status}.", HeadersOf(response), bytes);
        }
        catch (Exception e)
        {
            var failure = KindOf(request, e);
            return HttpAnswer.Failed(failure, failure == HttpFailure.UnknownHost ? $"Cannot resolve destination host '{request.Url.Host}'." : e.Message);
        }
    }

    private static HttpFailure KindOf(HttpRequest request, Exception e) => e switch
    {
        HttpRequestException { HttpRequestError: HttpRequestError.NameResolutionError } => HttpFailure.UnknownHost,
        HttpRequestException { HttpRequestError: HttpRequestError.ConfigurationLimitExceeded } => HttpFailure.TooLarge,
        HttpRequestException => HttpFailure.Connection,
        FileNotFoundException or DirectoryNotFoundException when request.Url.IsFile => HttpFailure.NoSuchFile,
        IOException or UnauthorizedAccessException => HttpFailure.Disk,
        _ => HttpFailure.Other,
    };

    private static HttpRequestMessage MessageFor(HttpRequest request)
    {
        var message = new HttpRequestMessage(new HttpMethod(request.Method), request.Url);
        if (request.Body != null) message.Content = new CountedContent(request, request.Body);
        foreach (var (name, value) in request.Headers)
            if (!TryAdd(message, name, value)) Log.Warn($"The header '{name}' can't be sent to {request.Url}; the request is sent without it.");
        return message;
    }

    private static bool TryAdd(HttpRequestMessage message, string name, string value)
    {
        // A line break would start another header.
        if (value.AsSpan().ContainsAny('\r', '\n')) return false;
        if (message.Headers.TryAddWithoutValidation(name, value)) return true;
        // Some headers belong to the content, so create an empty one if needed.
        message.Content ??= new ByteArrayContent([]);
        if (message.Content.Headers.NonValidated.Contains(name)) message.Content.Headers.Remove(name);
        return message.Content.Headers.TryAddWithoutValidation(name, value);
    }

    private static Dictionary<string, string> HeadersOf(HttpResponseMessage response)
    {
        var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var (name, values) in response.Headers) headers[name] = string.Join(", ", values);
        foreach (var (name, values) in response.Content.Headers) headers[name] = string.Join(", ", values);
        return headers;
    }

    /// <summary>Reads the content into memory, or into the file that the request names.</summary>
    private static async Task<byte[]> Receive(HttpRequest request, Stream body, bool toFile)
    {
        if (request.SaveTo == null || !toFile)
        {
            var memory = new MemoryStream();
            await Copy(request, body, memory).ConfigureAwait(false);
            return memory.ToArray();
        }

        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(request.SaveTo))!); // null only for the root of a drive, which isn't a file
        // The number keeps the file apart from that of an aborted download, which may still be open.
        string unfinished = $"{request.SaveTo}.{Interlocked.Increment(ref _files)}.part";
        try
        {
            using (var file = new FileStream(unfinished, FileMode.Create, FileAccess.Write, FileShare.None))
                await Copy(request, body, file).ConfigureAwait(false);
            File.Move(unfinished, request.SaveTo, overwrite: true);
            return [];
        }
        catch
        {
            File.Delete(unfinished);
            throw;
        }
    }

    private static async Task Copy(HttpRequest request, Stream from, Stream to)
    {
        var chunk = new byte[ChunkSize];
        while (true)
        {
            int count = await Read(request, from, chunk).ConfigureAwait(false);
            if (count == 0) return;
            request.AddReceivedBytes(count);
            // A broken or malicious server may send data without end.
            if (request.ReceivedBytes > request.MaxBytes)
                throw new HttpRequestException(HttpRequestError.ConfigurationLimitExceeded, $"The answer from {request.Url} is longer than {request.MaxBytes} bytes.");
            to.Write(chunk, 0, count);
        }
    }

    private static async Task<int> Read(HttpRequest request, Stream from, byte[] chunk)
    {
        try
        {
            return await from.ReadAsync(chunk, request.Stop).ConfigureAwait(false);
        }
        // Convert network errors, because writing to a full disk throws the same types of exceptions.
        catch (Exception e) when (e is IOException or InvalidDataException)
        {
            throw new HttpRequestException(HttpRequestError.ResponseEnded, e.Message, e);
        }
    }

    /// <summary>Request content that reports how many bytes have been sent.</summary>
    private sealed class CountedContent(HttpRequest request, byte[] body) : HttpContent
    {
        protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context)
        {
            for (int i = 0; i < body.Length; i += ChunkSize)
            {
                var chunk = body.AsMemory(i, Math.Min(ChunkSize, body.Length - i));
                await stream.WriteAsync(chunk).ConfigureAwait(false);
                request.Send(chunk.Length);
            }
        }

        protected override bool TryComputeLength(out long length)
        {
            length = body.Length;
            return true;
        }
    }

    /// <summary>The system's proxy, except for servers on this computer, which a proxy can't reach.</summary>
    private sealed class ProxyForOthers : IWebProxy
    {
        public ICredentials? Credentials { get; set; }

        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }
}
