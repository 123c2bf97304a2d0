/*
 * Drives ServerHost and its services in two ways: by calling Answer with a hand-made
 * ServerRequest, and by sending an HttpRequest through the game's Http, whose BuiltInServers
 * delegate is _host.Send. The constructor builds a temporary folder with a served root and a
 * secret beside it, and xUnit creates a new instance for each test case. Handlers run on other
 * threads, so these tests send first, then let StepUntil step the game until the callback has left
 * its mark, and only then assert.
 */
using Twinsight.Servers;

namespace Twinsight.Framework.Tests.Net;

/// <summary>Tests the game's own servers with real worker threads and without a network connection.</summary>
public sealed class BuiltInServersTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("servers-").FullName;
    private readonly ServerHost _host = new();
    private readonly App _game;

    public BuiltInServersTests()
    {
        Directory.CreateDirectory(Path.Combine(_folder, "root", "fonts"));
        // The secret lies beside root, so a path reaches it only by climbing out of the served
        // folder.
        File.WriteAllText(Path.Combine(_folder, "secret"), "secret");
        File.WriteAllText(Path.Combine(_folder, "root", "fonts", "größe 1.qvr"), "font");
        // The object need not be kept, because the tests reach it through _host under paths that
        // begin with "assets".
        _ = new AssetServer(Path.Combine(_folder, "root"), _host);
        _game = new App(new AppOptions { DataFolder = Path.Combine(_folder, "game") });
        _game.Http.BuiltInServers = _host.Send;
        _game.Http.HasBuiltInServers = true;
    }

    public void Dispose()
    {
        // The game goes first, since its data folder lies inside the folder that is deleted next.
        _game.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// Joined to root, "../secret" names the file beside it, and the backslash form does the same
    /// on Windows. The doubled slash leaves "/etc/hostname", a rooted path that makes Path.Combine
    /// drop the base folder. A folder and an unknown service get the same 404, so the status does
    /// not tell these cases apart.
    /// </summary>
    [Theory]
    [InlineData("assets/fonts/größe 1.qvr", 200)]
    [InlineData("assets/fonts", 404)]
    [InlineData("assets/../secret", 404)]
    [InlineData("assets/..\\secret", 404)]
    [InlineData("assets//etc/hostname", 404)]
    [InlineData("elsewhere", 404)]
    public void Only_files_inside_the_served_folder_can_be_requested(string path, int status)
    {
        // Answer returns its result directly, so this test needs no game step. The body is
        // disposed here because a served file that is still open could block deleting the folder.
        var answer = _host.Answer(new ServerRequest("GET", "", path, new Dictionary<string, string>(), []));
        answer.Body.Dispose();
        Assert.Equal(status, answer.Status);
    }

    [Fact]
    public void Uploads_and_downloads_arrive_complete()
    {
        // Three million bytes do not fit into one usual stream buffer, so the transfer takes
        // several reads. The fixed seed gives the same bytes on each run.
        byte[] sent = new byte[3_000_000];
        new Random(1).NextBytes(sent);
        // The handler sends body and header back, so one round trip checks both directions. The
        // lower-case lookup of a header set as "X-Said" also requires names to match regardless of
        // case.
        _host.Add("echo", request => new ServerResponse(200, new MemoryStream(request.Body)) { Headers = { ["X-Said"] = request.Header("x-said") } });
        HttpAnswer? echo = null, saved = null;
        string file = Path.Combine(_folder, "saved");
        var upload = new HttpRequest("POST", Http.BuiltInServerAddress + "/echo/") { Body = sent };
        upload.SetHeader("X-Said", "größer");
        _game.Http.Send(upload, answer => echo = answer);
        _game.Http.Send(new HttpRequest("GET", Http.BuiltInServerAddress + "/assets/fonts/größe 1.qvr") { SaveTo = file }, answer => saved = answer);
        StepUntil(() => echo != null && saved != null);
        // Joining both errors lets one assertion cover both requests and show the message if one
        // fails.
        Assert.Equal("", echo!.Error + saved!.Error);
        Assert.Equal(sent, echo.Body);
        Assert.Equal("größer", echo.Headers["x-said"]);
        Assert.Equal("font", File.ReadAllText(file));
    }

    [Fact]
    public void A_slow_answer_does_not_delay_other_requests()
    {
        using var isFast = new ManualResetEventSlim();
        // Each slow handler waits until the fast one has run. If three waiting handlers held up
        // the fourth request, the event would stay unset for 10 seconds and they would answer 500.
        _host.Add("slow", _ => new ServerResponse(isFast.Wait(10_000) ? 200 : 500, Stream.Null));
        _host.Add("fast", _ =>
        {
            isFast.Set();
            return new ServerResponse(200, Stream.Null);
        });
        var answers = new List<int>();
        foreach (string service in new[] { "slow", "slow", "slow", "fast" })
            _game.Http.Send(new HttpRequest("GET", $"{Http.BuiltInServerAddress}/{service}/"), answer => answers.Add(answer.Status));
        StepUntil(() => answers.Count == 4);
        Assert.Equal([200, 200, 200, 200], answers);
    }

    [Fact]
    public void A_download_reports_its_progress_and_stops_when_it_is_aborted()
    {
        using var body = new HalfStream();
        _host.Add("slow", _ => new ServerResponse(200, body));
        string file = Path.Combine(_folder, "saved");
        var request = new HttpRequest("GET", Http.BuiltInServerAddress + "/slow/") { SaveTo = file };
        _game.Http.Send(request, _ => Assert.Fail("An aborted request must not be answered."));
        // The stream hands out 100 of its 200 bytes, and 100 / 200 is exactly 0.5 as a float, so
        // comparing with == works.
        StepUntil(() => request.DownloadProgress == 0.5f);
        request.Abort();
        // The body is closed on another thread, so the folder is listed only after that. The
        // listing must hold neither "saved" nor a partial download under some other name.
        StepUntil(() => body.IsClosed);
        Assert.Equal(["game", "root", "secret"], Directory.EnumerateFileSystemEntries(_folder).Select(Path.GetFileName).Order());
    }

    [Fact]
    public void A_timed_out_request_ends_at_once_and_its_late_answer_is_closed()
    {
        using var goOn = new ManualResetEventSlim();
        using var body = new HalfStream();
        _host.Add("painting", _ =>
        {
            goOn.Wait(10_000);
            return new ServerResponse(200, body);
        });
        HttpFailure? failure = null;
        // Ten steps of 0.0001 use up this time-out, while the handler still waits for goOn in real
        // time.
        _game.Http.Send(new HttpRequest("GET", Http.BuiltInServerAddress + "/painting/") { TimeOut = 0.001 }, answer => failure = answer.Failure);
        StepUntil(() => failure != null);
        // The handler has not yet returned the body, so it must still be open here. Once goOn is
        // set the answer arrives too late for its request, and its body must be closed all the
        // same.
        Assert.Equal((HttpFailure.TimedOut, false), (failure, body.IsClosed));
        goOn.Set();
        StepUntil(() => body.IsClosed);
    }

    [Fact]
    public void The_asset_client_works_with_the_games_own_servers_on_real_threads()
    {
        // The address is static and must be set before UpdateLink is called on the link that the
        // client uses.
        QgasExtensions.ProductionLink = $"{Http.BuiltInServerAddress}/{AssetServer.ApiPath}/";
        var link = new QGASServerLink();
        QgasExtensions.UpdateLink(link);
        var client = new ResourcesProvider(link, new RuntimeJsonProvider(), new SomePlayer());
        string read = "";
        // Both callbacks put text into read, so a failure ends the wait at once and shows up as
        // "failed". The name is given without ".qvr", although the file on disk has it.
        client.GetResourcePath("fonts/größe 1", path => read = File.ReadAllText(path), () => read = "failed", 0);
        StepUntil(() => read.Length > 0);
        Assert.Equal("font", read);
    }

    // The answers come from other threads in real time, so the game clock advances only by tiny steps.
    private void StepUntil(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(() =>
    {
        // The game steps once before each check. The limit of 20,000 ms is longer than the
        // handlers' waits of 10,000 ms, so a handler that gives up is seen by its status and not
        // by this limit.
        _game.Step(0.0001);
        return condition();
    }, 20_000));

    /// <summary>A stream that returns half of its bytes and then blocks until it is cancelled.</summary>
    private sealed class HalfStream : MemoryStream
    {
        public HalfStream() : base(new byte[200]) { }

        /// <summary>
        /// Volatile, because one thread closes the stream while the test thread polls this field.
        /// </summary>
        public volatile bool IsClosed;

        public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default)
        {
            // The first read starts at position 0 and returns 100 bytes. The next one finds
            // position 100 and ends only when the token is cancelled, which throws. The slice
            // below needs a buffer of at least 100 bytes.
            if (Position > 0) await Task.Delay(Timeout.Infinite, cancellationToken);
            return Read(buffer.Span[..100]);
        }

        protected override void Dispose(bool disposing)
        {
            IsClosed = true;
            base.Dispose(disposing);
        }
    }
}
