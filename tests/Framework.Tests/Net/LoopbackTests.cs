/*
 * Puts a ServerHost behind a LoopbackListener and reaches it over TCP, once with request text
 * written straight to a socket and otherwise through the game's Http. The constructor prepares a
 * served root with a secret beside it, registers the asset service and then opens the listener.
 * Tests take the address from the listener, and those that go through the game step it in a loop
 * until their callbacks have run.
 */
using System.Net.Sockets;
using System.Text;
using Twinsight.Servers;

namespace Twinsight.Framework.Tests.Net;

/// <summary>The game's own servers over real sockets.</summary>
public sealed class LoopbackTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("loopback-").FullName;
    private readonly ServerHost _host = new();
    private readonly LoopbackListener _listener;

    public LoopbackTests()
    {
        Directory.CreateDirectory(Path.Combine(_folder, "root", "fonts"));
        File.WriteAllText(Path.Combine(_folder, "secret"), "secret");
        File.WriteAllText(Path.Combine(_folder, "root", "fonts", "größe 1.qvr"), "font");
        _ = new AssetServer(Path.Combine(_folder, "root"), _host);
        _listener = new LoopbackListener(_host);
    }

    public void Dispose()
    {
        // The listener stops first, because the requests it serves read from the folder that is
        // deleted next.
        _listener.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// Raw text is used because the Uri class would resolve ".." before sending. "%2e%2e" decodes
    /// to "..", "%5c" to a backslash and "%C3%B6" to "ö". The three bad lengths are one that is too
    /// large, one beyond 32 bits and one that is no number. No body is sent with them, so the
    /// server has to answer 400 without waiting for one.
    /// </summary>
    [Theory]
    [InlineData("GET /assets/fonts/gr%C3%B6%C3%9Fe%201.qvr HTTP/1.1", "200")]
    [InlineData("GET /assets/fonts HTTP/1.1", "404")]
    [InlineData("GET /assets/../secret HTTP/1.1", "404")]
    [InlineData("GET /assets/%2e%2e/secret HTTP/1.1", "404")]
    [InlineData("GET /assets/..%5csecret HTTP/1.1", "404")]
    [InlineData("GET /assets//etc/hostname HTTP/1.1", "404")]
    [InlineData("GET /elsewhere HTTP/1.1", "404")]
    [InlineData("GET /api/v1/coord HTTP/1.1\r\nContent-Length: 99999999", "400")]
    [InlineData("GET /api/v1/coord HTTP/1.1\r\nContent-Length: 99999999999", "400")]
    [InlineData("GET /api/v1/coord HTTP/1.1\r\nContent-Length: many", "400")]
    [InlineData("nonsense", "400")]
    public void Only_files_of_the_folder_are_served(string request, string status)
    {
        using var client = new TcpClient("127.0.0.1", new Uri(_listener.Address).Port) { ReceiveTimeout = 20_000 };
        using var stream = client.GetStream();
        // The blank line ends the headers, so a test case may carry a header line of its own after
        // the request line.
        stream.Write(Encoding.ASCII.GetBytes(request + "\r\n\r\n"));
        // The status is the second word of a line such as "HTTP/1.1 404 Not Found". If the
        // connection closes without an answer, ReadLine gives null and the assertion fails.
        Assert.Equal(status, new StreamReader(stream).ReadLine()?.Split(' ')[1]);
    }

    [Fact]
    public void The_games_door_reaches_them()
    {
        byte[] sent = new byte[3_000_000];
        new Random(1).NextBytes(sent);
        // The body goes back compressed and labelled as gzip, so finding the sent bytes in the
        // answer shows that the client unpacked them.
        _host.Add("echo", request => new ServerResponse(200, new MemoryStream(GZipUtils.Compress(request.Body)))
        {
            Headers = { ["Content-Encoding"] = "gzip", ["X-Said"] = request.Header("x-said") },
        });
        using var game = new Headless();
        game.App.Http.HasOwnServers = true;
        // Having servers of its own must be enough for the game to count as connected, with no
        // override set.
        Assert.Equal(Reachability.LocalNetwork, game.App.Http.Reachability);

        HttpAnswer? echo = null, saved = null;
        string file = Path.Combine(_folder, "saved");
        var upload = new HttpRequest("POST", _listener.Address + "/echo/") { Body = sent };
        upload.SetHeader("X-Said", "größer");
        game.App.Http.Send(upload, answer => echo = answer);
        game.App.Http.Send(new HttpRequest("GET", _listener.Address + "/assets/fonts/größe 1.qvr") { SaveTo = file }, answer => saved = answer);
        Assert.True(SpinWait.SpinUntil(() =>
        {
            // A step of zero adds no game time, so a slow machine does not use up time-outs that
            // follow the game clock.
            game.App.Step(0);
            return echo != null && saved != null;
        }, 20_000));
        Assert.Equal("", echo!.Error + saved!.Error);
        Assert.Equal(sent, echo.Body);
        Assert.Equal("font", File.ReadAllText(file));
    }

    [Fact]
    public void A_slow_answer_holds_up_no_other()
    {
        using var isFast = new ManualResetEventSlim();
        // The three slow handlers can answer 200 only if the fast one runs while they wait, so
        // four requests must be in progress at once. Otherwise they give up after 10 seconds and
        // answer 500, still within the 20 seconds allowed below.
        _host.Add("slow", _ => new ServerResponse(isFast.Wait(10_000) ? 200 : 500, Stream.Null));
        _host.Add("fast", _ =>
        {
            isFast.Set();
            return new ServerResponse(200, Stream.Null);
        });
        using var game = new Headless();
        var answers = new List<int>();
        foreach (string service in new[] { "slow", "slow", "slow", "fast" })
            game.App.Http.Send(new HttpRequest("GET", $"{_listener.Address}/{service}/"), answer => answers.Add(answer.Status));
        Assert.True(SpinWait.SpinUntil(() =>
        {
            game.App.Step(0);
            return answers.Count == 4;
        }, 20_000));
        Assert.Equal([200, 200, 200, 200], answers);
    }

    [Fact]
    public void The_asset_client_works_over_them_with_real_threads()
    {
        // This game keeps its data inside the test folder. It is disposed when the method ends,
        // before Dispose deletes that folder.
        using var game = new App(new AppOptions { DataFolder = Path.Combine(_folder, "game") });
        game.Http.HasOwnServers = true;
        // The link must be updated after this address is set, and the port comes from the
        // listener.
        QgasExtensions.ProductionLink = $"{_listener.Address}/{AssetServer.ApiPath}/";
        var link = new QGASServerLink();
        QgasExtensions.UpdateLink(link);
        var client = new ResourcesProvider(link, new RuntimeJsonProvider(), new SomePlayer());
        string read = "";
        // Success and failure both fill read, so the loop below ends either way.
        client.GetResourcePath("fonts/größe 1", path => read = File.ReadAllText(path), () => read = "failed", 0);
        Assert.True(SpinWait.SpinUntil(() =>
        {
            game.Step(0);
            return read.Length > 0;
        }, 20_000));
        Assert.Equal("font", read);
    }
}
