/*
 * Accepts connections on a local port and translates between HTTP and ServerHost. The constructor
 * starts Listen, which gives each connection its own Serve task. Serve repeats three steps until
 * the client closes: ReadRequest finds the head and has ReadBody complete the request, the host
 * answers, and Send writes the response. The shared token _stop ends the waits for clients when
 * the listener is disposed.
 */
using System.Buffers;
using System.IO.Pipelines;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Twinsight.Servers;

/// <summary>Makes the game's own servers reachable over HTTP, from this computer only.</summary>
public sealed class LoopbackListener : IDisposable
{
    private const int LongestHead = 64 * 1024;
    private const int LongestBody = 16 * 1024 * 1024;

    private readonly ServerHost _host;
    /// <summary>
    /// Port 0 lets the system choose a free port.
    /// </summary>
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly CancellationTokenSource _stop = new();

    /// <summary>Listens from now on, on a port that nobody else uses.</summary>
    public LoopbackListener(ServerHost host)
    {
        _host = host;
        _listener.Start();
        // Must follow Start, because the chosen port isn't known before.
        Address = $"http://{_listener.LocalEndpoint}";
        _ = Task.Run(Listen);
    }

    /// <summary>Such as "http://127.0.0.1:5000".</summary>
    public string Address { get; }

    /// <summary>
    /// Cancels first, so that Listen finds its loop condition false when the accept fails. It
    /// doesn't wait for open connections: an answer in progress runs on, and its connection ends at
    /// the next read or write.
    /// </summary>
    public void Dispose()
    {
        _stop.Cancel();
        _listener.Dispose();
    }

    private async Task Listen()
    {
        while (!_stop.IsCancellationRequested)
        {
            try
            {
                var client = await _listener.AcceptTcpClientAsync(_stop.Token);
                // Not awaited, so that a slow client doesn't keep others from being accepted.
                _ = Task.Run(() => Serve(client));
            }
            catch (Exception e) when (e is SocketException or OperationCanceledException or ObjectDisposedException)
            {
                // A client that left before it was let in, or the end of this listener.
            }
        }
    }

    private async Task Serve(TcpClient client)
    {
        using (client)
        {
            try
            {
                // Head and body are written separately; without this, a small body could wait
                // until the head is acknowledged.
                client.NoDelay = true;
                var stream = client.GetStream();
                // One reader serves the whole connection, because it may already hold the start of
                // the next request.
                var input = PipeReader.Create(stream);
                while (await ReadRequest(input) is { } request)
                {
                    // Painting a level takes seconds. On the shared threads it would hold up the very client that waits for it.
                    var response = await Task.Factory.StartNew(() => _host.Answer(request), TaskCreationOptions.LongRunning);
                    // Finished before the next request is read, so responses keep the order of the
                    // requests.
                    await Send(stream, response);
                }
            }
            catch (Exception e) when (e is IOException or OperationCanceledException)
            {
                // The client has gone; nobody is left to tell.
            }
            catch (Exception e) when (e is FormatException or InvalidDataException)
            {
                // After a malformed request it is unclear where the next one starts, so the
                // connection is closed.
                await client.Client.SendAsync("HTTP/1.1 400 Bad Request\r\nContent-Length: 0\r\nConnection: close\r\n\r\n"u8.ToArray());
            }
        }
    }

    /// <summary>The next request of a connection; null when the client has closed it.</summary>
    private async Task<ServerRequest?> ReadRequest(PipeReader input)
    {
        while (true)
        {
            var read = await input.ReadAsync(_stop.Token);
            if (EndOfHead(read.Buffer) is { } end)
            {
                // The text is copied out before AdvanceTo gives up the buffer. Splitting drops the
                // empty line at the end.
                string[] lines = Encoding.UTF8.GetString(read.Buffer.Slice(0, end)).Split("\r\n", StringSplitOptions.RemoveEmptyEntries);
                input.AdvanceTo(end);
                return await ReadBody(input, lines);
            }

            // Checked only while the end is missing, to keep an endless head from filling the
            // memory.
            if (read.Buffer.Length > LongestHead) throw new InvalidDataException("The request's head does not end.");
            // Nothing is consumed, but everything is marked as examined. Otherwise the next read
            // would return the same bytes at once instead of waiting for more.
            input.AdvanceTo(read.Buffer.Start, read.Buffer.End);
            if (read.IsCompleted) return null;
        }
    }

    /// <summary>
    /// Searches from the start each time, so an empty line split between two reads is still found.
    /// The position returned is behind it.
    /// </summary>
    private static SequencePosition? EndOfHead(ReadOnlySequence<byte> buffer)
    {
        var reader = new SequenceReader<byte>(buffer);
        return reader.TryReadTo(out ReadOnlySequence<byte> _, "\r\n\r\n"u8) ? reader.Position : null;
    }

    private async Task<ServerRequest> ReadBody(PipeReader input, string[] head)
    {
        // A head of only empty lines has no entries. It is rejected here, before AsSpan(1) would
        // fail on the empty array.
        string[] first = head.Length > 0 ? head[0].Split(' ') : [];
        if (first.Length != 3) throw new FormatException("The request does not begin with a method, a path and a version.");
        var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (string line in head.AsSpan(1))
        {
            int colon = line.IndexOf(':');
            if (colon > 0) headers[line[..colon]] = line[(colon + 1)..].Trim();
        }

        bool hasLength = int.TryParse(headers.GetValueOrDefault("Content-Length") ?? "0", out int length);
        // Without a known length, the rest of the body would be read as the next request.
        if (!hasLength || length is < 0 or > LongestBody || headers.ContainsKey("Transfer-Encoding")) throw new InvalidDataException("The request's body is too long or of no stated length.");
        byte[] body = length == 0 ? [] : await ReadExactly(input, length);
        // Split before decoding, so that an encoded "%3F" stays in the path: "/a%3Fb?c=1" gives
        // the path "a?b" and the query "c=1", which stays encoded.
        string[] address = first[1].Split('?', 2);
        string path = Uri.UnescapeDataString(address[0].TrimStart('/'));
        return new ServerRequest(first[0], headers.GetValueOrDefault("Host") ?? "", path, headers, body) { Query = address.Length > 1 ? address[1] : "" };
    }

    private async Task<byte[]> ReadExactly(PipeReader input, int length)
    {
        // May return more than was asked for; only the body is consumed below, and the rest stays
        // for the next request. Less means that the connection has ended.
        var read = await input.ReadAtLeastAsync(length, _stop.Token);
        if (read.Buffer.Length < length) throw new IOException("The client broke off.");
        var bytes = read.Buffer.Slice(0, length);
        byte[] body = bytes.ToArray();
        input.AdvanceTo(bytes.End);
        return body;
    }

    private async Task Send(Stream stream, ServerResponse response)
    {
        // Takes over the body and closes it, even if writing fails.
        using var body = response.Body;
        var head = new StringBuilder($"HTTP/1.1 {response.Status} {(HttpStatusCode)response.Status}\r\n");
        foreach (var (name, value) in response.Headers) head.Append($"{name}: {value}\r\n");
        // In a 304, a length would describe the content that the client already has, not this
        // empty body. Other bodies must know their length.
        if (response.Status != 304) head.Append($"Content-Length: {body.Length}\r\n");
        await stream.WriteAsync(Encoding.UTF8.GetBytes(head.Append("\r\n").ToString()), _stop.Token);
        await body.CopyToAsync(stream, _stop.Token);
    }
}
