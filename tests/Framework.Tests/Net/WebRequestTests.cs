/*
 * Tests LumenWebRequestProvider against a server that is a replaceable function, so no real
 * network is used. Tests set _server, send a request, advance the game clock and look at the
 * answers collected in _responses. SilentStream plays a server that stops sending, and one test
 * also compares the provider with ServerRequests.
 */
using System.IO.Compression;
using System.Net;

namespace Twinsight.Framework.Tests.Net;

public sealed class WebRequestTests : IDisposable
{
    private readonly Headless _game;
    private readonly LumenWebRequestProvider _provider;
    private readonly List<WebRequestResponse> _responses = [];
    /// <summary>
    /// The network reads this field anew for each request, so a test can replace it after the
    /// constructor has run. The default answer is an empty 200.
    /// </summary>
    private Func<HttpRequestMessage, HttpResponseMessage> _server = _ => new HttpResponseMessage();

    public WebRequestTests()
    {
        _game = new Headless(network: new StandInNetwork((request, _) => Task.FromResult(_server(request))));
        _provider = new LumenWebRequestProvider(new Node("Host").Add(new RequestHelper()));
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// With no bytes at all, the limit of 5 seconds ends the request and counts as a server
    /// timeout. Once 3 bytes have arrived, the limit of 10 seconds applies instead and counts as a
    /// client timeout.
    /// </summary>
    [Theory]
    [InlineData(0, 4.9, 5.1, false, true)]
    [InlineData(3, 9.9, 10.2, true, false)]
    public void A_server_that_stops_sending_causes_a_timeout(int bytesAtOnce, double stillWaiting, double over, bool clientTimedOut, bool serverTimedOut)
    {
        _server = _ => new HttpResponseMessage { Content = new StreamContent(new SilentStream(bytesAtOnce)) };
        _provider.Get("http://game/", 60, _responses.Add, 5, 10);
        _game.StepSeconds(stillWaiting);
        Assert.Empty(_responses);
        _game.StepSeconds(over - stillWaiting);
        // The comparison is by value, so members not named here must have their defaults.
        Assert.Equal(new WebRequestResponse { ClientTimedOut = clientTimedOut, ServerTimedOut = serverTimedOut }, Assert.Single(_responses));
        // This goes past the overall limit of 60 seconds as well, which must not cause a second
        // answer.
        _game.StepSeconds(100);
        Assert.Single(_responses);
    }

    [Fact]
    public void The_overall_timeout_is_reported_as_a_client_timeout()
    {
        _server = _ => new HttpResponseMessage { Content = new StreamContent(new SilentStream(0)) };
        _provider.Get("http://game/", 3, _responses.Add);
        _game.StepSeconds(3.1);
        Assert.True(Assert.Single(_responses) is { Success: false, ClientTimedOut: true });
    }

    [Fact]
    public void An_error_response_contains_only_the_status_code()
    {
        _server = _ => new HttpResponseMessage(HttpStatusCode.NotFound) { Headers = { { "X-Other", "1" } } };
        _provider.Delete("http://game/", 0, _responses.Add);
        _game.Step();
        // Headers has a single entry, the status code, so "X-Other" was not passed on.
        Assert.Equal("404", Assert.Single(Assert.Single(_responses).Headers!).Value);
        Assert.False(_responses[0].Success);
    }

    [Fact]
    public void Request_bodies_are_compressed_if_the_caller_asks_for_it()
    {
        var seen = new List<string>();
        _server = request =>
        {
            string encoding = request.Content == null ? "no body" : string.Join(",", request.Content.Headers.ContentEncoding);
            var stream = new MemoryStream(request.Content?.ReadAsByteArrayAsync().Result ?? []);
            string body = new StreamReader(encoding == "gzip" ? new GZipStream(stream, CompressionMode.Decompress) : stream).ReadToEnd();
            // Missing values leave only their spaces, which is why "PUT   0 plain" shows neither
            // an encoding nor a content type.
            seen.Add($"{request.Method} {encoding} {request.Content?.Headers.ContentType} {request.Headers.AcceptEncoding.Count} {body}");
            return new HttpResponseMessage();
        };
        var packing = new LumenWebRequestProvider(new Node("Host").Add(new RequestHelper()), useGzipCompression: true);
        // The entry without a name must not prevent sending.
        var headers = new Dictionary<string, string> { ["Content-Type"] = "application/json", [""] = "nameless" };
        packing.Post("http://game/", 0, headers, "spin"u8.ToArray(), _responses.Add);
        // The false argument turns compression off for this call, although the provider was
        // created with it.
        packing.Put("http://game/", 0, null, "plain"u8.ToArray(), false, _responses.Add);
        packing.Get("http://game/", 0, _responses.Add);
        _provider.Post("http://game/", 0, null, "form"u8.ToArray(), _responses.Add);
        // No step is needed, because each request reaches the server during the call. Accepted
        // encodings appear only on the compressed request, and a Post without headers gets the
        // form type while a Put gets none.
        Assert.Equal(["POST gzip application/json 2 spin", "PUT   0 plain", "GET no body  0 ", "POST  application/x-www-form-urlencoded 0 form"], seen);
    }

    [Fact]
    public void Requests_sent_at_the_same_time_have_different_ids()
    {
        var first = _provider.Get("http://game/", 0, _ => Assert.Fail("An aborted request must not be answered."));
        var second = _provider.Get("http://game/", 0, _responses.Add);
        Assert.NotNull(first);
        _provider.Abort(first.Id);
        Assert.NotEqual(first.Id, second?.Id);
        // An invalid address returns null and is answered within the call, so its failure comes
        // before the success of the second request.
        Assert.Null(_provider.Get("no address", 0, _responses.Add));
        Assert.Single(_responses);
        _game.Step();
        Assert.Equal([false, true], _responses.Select(response => response.Success));
    }

    [Theory]
    [InlineData("/etc/hostname")]
    [InlineData("file:///etc/hostname")]
    [InlineData("file://other-computer/share")]
    public void A_file_url_is_rejected_as_a_server_address(string url)
    {
        // On Unix "/etc/hostname" parses as an absolute file address, so checking for an absolute
        // address is not enough to refuse it.
        Assert.Null(_provider.Get(url, 0, _responses.Add));
        Assert.Equal(new WebRequestResponse(), Assert.Single(_responses));

        var answers = new List<HttpAnswer>();
        // Unlike the provider, ServerRequests gives the failure only in the next step and not
        // during the call.
        Assert.Null(ServerRequests.Send(url, 0, [], answers.Add));
        Assert.Empty(answers);
        _game.Step();
        Assert.False(Assert.Single(answers).Succeeded);
    }

    /// <summary>A stream that returns some bytes at once and then blocks until it is cancelled.</summary>
    private sealed class SilentStream(int bytes) : MemoryStream(new byte[bytes])
    {
        public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default)
        {
            // With 0 bytes the first read already waits. With 3 bytes the first read returns them
            // and the second waits until it is cancelled.
            if (Position == Length) await Task.Delay(Timeout.Infinite, cancellationToken);
            return Read(buffer.Span);
        }
    }
}
