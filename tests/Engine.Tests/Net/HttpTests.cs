/*
 * Checks how HTTP requests are answered: when callbacks run, how failures are classified, in which
 * order answers come, and what a download leaves on disk. A test sets _server to a function that
 * plays the server, sends requests through the game, and then steps the game, because callbacks
 * run only during a step. Most servers here answer with a finished task, so one step is enough.
 * The test of a cut-off answer uses a real local socket instead and has to step until the answer
 * is there. Callbacks write to _log or _failures, which the assertions compare.
 */
using System.IO.Compression;
using System.Net;
using System.Net.Sockets;

namespace Twinsight.Engine.Tests.Net;

public sealed class HttpTests : IDisposable
{
    private Headless _game;
    private readonly List<string> _log = [];
    private readonly List<HttpFailure> _failures = [];
    private Func<HttpRequestMessage, CancellationToken, Task<HttpResponseMessage>> _server = (_, _) => Answer(HttpStatusCode.OK);

    /// <summary>
    /// The lambda reads _server anew for each request, so a test can change the server after the
    /// game was created. Passing the delegate itself would fix the first one for good.
    /// </summary>
    public HttpTests() => _game = new Headless(network: new StandInNetwork((request, stop) => _server(request, stop)));

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(HttpStatusCode.OK, true)]
    [InlineData(HttpStatusCode.NotModified, true)]
    [InlineData(HttpStatusCode.BadRequest, false)]
    [InlineData(HttpStatusCode.InternalServerError, false)]
    public void An_http_answer_is_delivered_in_the_next_frame(HttpStatusCode status, bool succeeded)
    {
        _server = (request, stop) =>
        {
            Assert.False(request.Headers.Contains("X-Two-Lines"));
            _log.Add($"{request.Method} {request.RequestUri} {request.Headers.GetValues("x-any-name").Single()} {request.Content!.Headers.ContentType} {request.Content.ReadAsStringAsync(stop).Result}");
            var answer = new HttpResponseMessage(status) { Content = new StringContent("body") };
            answer.Headers.Add("X-Tag", "one");
            return Task.FromResult(answer);
        };
        HttpAnswer? answer = null;
        var request = new HttpRequest("PUT", "http://game/a") { Body = "sent"u8.ToArray() };
        request.SetHeader("x-any-name", "value");
        request.SetHeader("Content-Type", "text/odd");
        // A header name cannot contain a space, and a line break in a value would start another
        // header line. SetHeader must accept both calls without an exception, and neither header
        // may reach the server.
        request.SetHeader("no name", "left out");
        request.SetHeader("X-Two-Lines", "left out\r\nX-Smuggled: 1");
        _game.App.Http.Send(request, a => answer = a);
        // The server has already seen the request, as the log shows, but the callback has to wait
        // for the next step.
        Assert.Null(answer);
        Assert.Equal(["PUT http://game/a value text/odd sent"], _log);

        _game.Step();
        Assert.NotNull(answer);
        // The header was added as X-Tag and is looked up as x-tag, so the names must be compared
        // without regard to case. Status 304 counts as a success.
        Assert.Equal((succeeded, (int)status, "one"), (answer.Succeeded, answer.Status, answer.Headers["x-tag"]));
        Assert.Equal("body"u8.ToArray(), answer.Body);
    }

    [Fact]
    public void A_silent_server_causes_a_timeout_and_an_aborted_request_gets_no_answer()
    {
        _server = async (_, stop) =>
        {
            // The delay ends only when the token is cancelled, and then by an exception, so the
            // next line is not reached.
            await Task.Delay(Timeout.Infinite, stop);
            throw new InvalidOperationException("never reached");
        };
        // A time-out of 0 means no limit: this request is still waiting after more than 600
        // seconds. The limit of the second one is measured in the game's time and falls between
        // the steps to 9.9 and 10.1 seconds. The aborted one must not call back, not even with an
        // error.
        Send("patient", timeOut: 0);
        Send("hasty", timeOut: 10);
        Send("unwanted", timeOut: 10).Abort();
        _game.StepSeconds(9.9);
        Assert.Empty(_log);
        _game.StepSeconds(0.2);
        Assert.Equal(["hasty: Request timeout"], _log);
        _game.StepSeconds(600);
        Assert.Single(_log);
    }

    [Fact]
    public void A_failed_request_reports_its_kind_of_failure()
    {
        // The lambda is not async, so these exceptions leave the call itself instead of arriving
        // in a faulted task. They must still become ordinary answers.
        _server = (request, _) => request.RequestUri?.Host switch
        {
            // The exception that the real network throws for an unknown host name.
            "nowhere" => throw new HttpRequestException(HttpRequestError.NameResolutionError, "Name or service not known"),
            "refuses" => throw new HttpRequestException(HttpRequestError.ConnectionError, "Connection refused"),
            "breaks" => Answer(HttpStatusCode.OK, new StreamContent(new BrokenStream())),
            "endless" => Answer(HttpStatusCode.OK, new StreamContent(new EndlessStream())),
            _ => Answer(HttpStatusCode.NotFound),
        };
        string folder = _game.App.Files.DataFolder;
        Ask("http://nowhere/");
        Ask("http://refuses/");
        // A broken or endless body is requested twice, once into memory and once into a file,
        // because both ways must report the same failure.
        Ask("http://breaks/");
        Ask("http://breaks/", Path.Combine(folder, "a"));
        Ask("http://endless/");
        Ask("http://endless/", Path.Combine(folder, "a"));
        Ask("http://game/");
        Ask(Path.Combine(folder, "missing"));
        Ask(Path.Combine(folder, "missing folder", "missing"));
        // The requests above have already reached the old server inside Send, so the change
        // applies only to the two below.
        _server = (_, _) => Answer(HttpStatusCode.OK);
        // The target is an existing folder, so the download succeeds but cannot be written, which
        // counts as a disk failure.
        Ask("http://game/", folder);
        Ask("http://game/");
        _game.Step();
        Assert.Equal(
        [
            HttpFailure.UnknownHost, HttpFailure.Connection, HttpFailure.Connection, HttpFailure.Connection, HttpFailure.TooLarge, HttpFailure.TooLarge,
            HttpFailure.Status, HttpFailure.NoSuchFile, HttpFailure.NoSuchFile, HttpFailure.Disk, HttpFailure.None,
        ], _failures);
        // The failed downloads must also remove what they had written so far.
        Assert.Empty(Directory.GetFiles(folder));

        void Ask(string url, string? saveTo = null) =>
            _game.App.Http.Send(new HttpRequest("GET", url) { SaveTo = saveTo, MaxBytes = 100_000 }, answer => _failures.Add(answer.Failure));
    }

    [Fact]
    public void A_compressed_answer_that_is_cut_off_counts_as_a_failure()
    {
        // Random bytes hardly shrink when packed, so 50,000 bytes are only about half of the
        // packed data. The fixed seed makes each run the same.
        byte[] bytes = new byte[100_000];
        new Random(1).NextBytes(bytes);
        byte[] packed = Packed(bytes);
        // Port 0 lets the system choose a free port, which LocalEndpoint then contains.
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        _ = Task.Run(async () =>
        {
            using var client = await server.AcceptTcpClientAsync();
            // Without a Content-Length the body ends where the connection ends. Only the gzip data
            // itself can show that something is missing.
            await client.Client.SendAsync("HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\n\r\n"u8.ToArray());
            await client.Client.SendAsync(packed.AsMemory(0, 50_000));
            client.Client.Shutdown(SocketShutdown.Send);
            // Wait until the client has closed its side: closing a connection with unread bytes causes a different error.
            while (await client.Client.ReceiveAsync(new byte[1000]) > 0) { }
        });
        _game.Dispose();
        _game = new Headless();
        HttpFailure? failure = null;
        _game.App.Http.Send(new HttpRequest("GET", $"http://{server.LocalEndpoint}/"), answer => failure = answer.Failure);
        // A real socket needs real time, so the game is stepped by zero seconds again and again,
        // for at most 20 seconds, until the callback has run.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            _game.App.Step(0);
            return failure != null;
        }, 20_000));
        Assert.Equal(HttpFailure.Connection, failure);
    }

    [Fact]
    public void Answers_come_in_the_order_of_their_requests_if_the_requests_ask_for_it()
    {
        var slow = new TaskCompletionSource<HttpResponseMessage>();
        _server = (request, _) => request.RequestUri?.AbsolutePath switch
        {
            "/unwanted" => new TaskCompletionSource<HttpResponseMessage>().Task,
            "/slow" => slow.Task,
            _ => Answer(HttpStatusCode.OK),
        };
        var unwanted = Ask("unwanted", inOrder: true);
        Ask("slow", inOrder: true);
        Ask("second", inOrder: true);
        Ask("any", inOrder: false);
        // The first request in the queue never gets an answer. Once aborted, it must no longer
        // hold up the ordered ones behind it.
        unwanted.Abort();
        _game.Step(3);
        // The answer to "second" is ready but has to wait for "slow"; "any" did not ask for an
        // order and passes both.
        Assert.Equal(["any"], _log);
        var context = SynchronizationContext.Current;
        // While a special synchronization context is current, code that waits for the result
        // without a context of its own is queued instead of running inside SetResult. It might
        // then not be done by the single step below.
        SynchronizationContext.SetSynchronizationContext(null);
        slow.SetResult(new HttpResponseMessage());
        SynchronizationContext.SetSynchronizationContext(context);
        _game.Step();
        Assert.Equal(["any", "slow", "second"], _log);

        HttpRequest Ask(string name, bool inOrder)
        {
            var request = new HttpRequest("GET", "http://game/" + name) { IsDeliveredInOrder = inOrder, TimeOut = 60 };
            _game.App.Http.Send(request, _ => _log.Add(name));
            return request;
        }
    }

    [Fact]
    public void An_exception_in_one_callback_does_not_stop_the_other_answers()
    {
        _game.App.Http.Send(new HttpRequest("GET", "http://game/a"), _ => throw new InvalidOperationException("on purpose"));
        // A request that is sent from a callback is answered in the next frame, not in the one
        // being delivered. That is why the log grows only with the second step.
        _game.App.Http.Send(new HttpRequest("GET", "http://game/b"), _ => Send("from a callback"));
        Send("last");
        _game.Step();
        Assert.Equal(["last: "], _log);
        _game.Step();
        Assert.Equal(["last: ", "from a callback: "], _log);
    }

    [Fact]
    public void A_download_replaces_a_file_only_when_it_is_complete()
    {
        string file = Path.Combine(_game.App.Files.DataFolder, "new folder", "a.bin");
        Save(() => Answer(HttpStatusCode.OK, new ByteArrayContent([1, 2, 3])));
        Assert.Equal([1, 2, 3], File.ReadAllBytes(file));
        // None of these three answers brings a complete new file: an error with a body, a 304
        // without one, and a body that breaks off after 4 bytes. The old content must survive them
        // all, with no partial file beside it.
        Save(() => Answer(HttpStatusCode.NotFound, new StringContent("no such file")));
        Save(() => Answer(HttpStatusCode.NotModified));
        Save(() => Answer(HttpStatusCode.OK, new StreamContent(new BrokenStream())));
        Assert.Equal([1, 2, 3], File.ReadAllBytes(file));
        Assert.Single(Directory.GetFiles(Path.GetDirectoryName(file)!));

        void Save(Func<Task<HttpResponseMessage>> answer)
        {
            _server = (_, _) => answer();
            _game.App.Http.Send(new HttpRequest("GET", "http://game/a") { SaveTo = file });
            _game.Step();
        }
    }

    [Fact]
    public void Local_files_can_be_read_by_path_and_by_url()
    {
        // These characters have a meaning in URLs: a path parsed as a URL would end at the #, and
        // the escaped form must be decoded again. Windows allows no question mark in file names,
        // so an exclamation mark takes its place there.
        string file = Path.Combine(_game.App.Files.DataFolder, "50% größer #1?.txt".Replace('?', OperatingSystem.IsWindows() ? '!' : '?'));
        File.WriteAllText(file, "text");
        foreach (string address in new[] { file, new Uri(file).AbsoluteUri, file + " missing" })
            _game.App.Http.Send(new HttpRequest("GET", address), answer => _log.Add($"{answer.Succeeded} {answer.Body.Length}"));
        _game.Step();
        Assert.Equal(["True 4", "True 4", "False 0"], _log);
    }

    /// <summary>
    /// Logs the name with the error text, which is empty after a success: "last: ". The request is
    /// returned so that the caller can abort it.
    /// </summary>
    private HttpRequest Send(string name, double timeOut = 0)
    {
        var request = new HttpRequest("GET", "http://game/") { TimeOut = timeOut };
        _game.App.Http.Send(request, answer => _log.Add($"{name}: {answer.Error}"));
        return request;
    }

    private static byte[] Packed(byte[] bytes)
    {
        var packed = new MemoryStream();
        // The packer writes its last bytes only when it is disposed, so that must happen before
        // ToArray. ToArray still works on the closed stream.
        using (var gzip = new GZipStream(packed, CompressionMode.Compress)) gzip.Write(bytes);
        return packed.ToArray();
    }

    private static Task<HttpResponseMessage> Answer(HttpStatusCode status, HttpContent? content = null) =>
        Task.FromResult(new HttpResponseMessage(status) { Content = content });

    /// <summary>A stream that fails after a few bytes, as when a connection breaks.</summary>
    private sealed class BrokenStream : MemoryStream
    {
        public BrokenStream() : base([9, 9, 9, 9]) { }

        /// <summary>
        /// Throws where a normal stream would return 0, so the reader gets the 4 bytes but never a
        /// regular end.
        /// </summary>
        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default) =>
            Position == Length ? throw new IOException("The connection was lost.") : base.ReadAsync(buffer, cancellationToken);
    }

    /// <summary>
    /// Claims to have filled the buffer on each read and never returns 0, so only the request's
    /// MaxBytes can end the download.
    /// </summary>
    private sealed class EndlessStream : MemoryStream
    {
        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default) => ValueTask.FromResult(buffer.Length);
    }
}
