/*
 * Tests the package client against a simulated network whose servers are host names mapped to
 * files. Requests and callbacks write to one log, so each test compares a single sequence of
 * servers asked, files cached, packages opened and failures. Work moves on only while the game
 * steps frames, so a test queues its requests, steps, and then reads the log. The cache file on
 * disk outlives a client, which the tests use to tell the cache from a client's memory.
 */
using System.Net;

namespace Twinsight.Extras.Tests;

public sealed class PackageClientTests : IDisposable
{
    private const string Path = "/packs/a.qvr";

    private readonly Headless _game;
    private readonly Dictionary<string, byte[]> _files = [];
    private readonly List<string> _log = [];
    private readonly QVCSContentProvider _client;

    public PackageClientTests()
    {
        // A host without an entry in the file table answers 404, so a test makes a server fail by
        // leaving it out.
        _game = new Headless(network: new StandInNetwork((request, _) =>
        {
            _log.Add(request.RequestUri!.Host);
            bool exists = _files.TryGetValue(request.RequestUri.Host, out byte[]? file);
            return Task.FromResult(
                new HttpResponseMessage(exists ? HttpStatusCode.OK : HttpStatusCode.NotFound) { Content = new ByteArrayContent(file ?? []) });
        }));
        // The test without a network replaces this value with None, which makes requests fail.
        _game.App.Http.ReachabilityOverride = Reachability.LocalNetwork;
        _client = NewClient();
    }

    private string CachedFile => _game.App.Files.DataFolder + "/qvcs_cache" + Path;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Callers_share_a_download_and_its_package(bool cache)
    {
        _files["one"] = Package("text");
        var packages = new List<QVRPackageParser>();
        // Both requests are made before the first frame, so the second joins the running download.
        // Its own server is never asked, which is why the log names only one host.
        Ask(packages.Add, cache, CrcCalculator.GetCrc(_files["one"]), "one");
        Ask(packages.Add, cache, 0, "other list");
        _game.Step(20);
        Assert.Equal(2, packages.Count);
        Assert.Same(packages[0], packages[1]);
        Assert.Equal("text"u8.ToArray(), packages[0].ResourceBytes("asset"));
        packages[0].Dispose();
        Assert.Equal(cache ? ["one", "cached", "cached"] : ["one"], _log);
        Assert.Equal(cache, File.Exists(CachedFile));

        _log.Clear();
        // A new client shares no memory with the first. With the cache on it finds the file on
        // disk, asks no server and does not call the cached callback; with the cache off it has to
        // download again.
        NewClient().CacheContent(Path, 0, ["http://one"], 0, () => _log.Add("cached"), null);
        _game.Step(20);
        Assert.Equal(cache ? [] : ["one", "cached"], _log);
    }

    [Fact]
    public void After_a_missing_or_wrong_package_the_next_server_is_asked()
    {
        _files["changed"] = Package("other");
        _files["right"] = Package("text");
        uint crc = CrcCalculator.GetCrc(_files["right"]);
        Ask(package => _log.Add("opened"), cache: true, crc, "missing", "changed", "right");
        _game.Step(40);
        // The missing server is asked six times before the client moves on, while a package with
        // the wrong checksum is rejected after one download.
        Assert.Equal(["missing", "missing", "missing", "missing", "missing", "missing", "changed", "right", "cached", "opened"], _log);

        _log.Clear();
        // Without this the valid package of the first half could answer the next request, and the
        // changed server would not be asked.
        _client.InvalidateContent(Path);
        Ask(_ => _log.Add("opened"), cache: true, crc, "changed");
        _game.Step(20);
        Assert.Equal(["changed", "failed"], _log);
        Assert.False(File.Exists(CachedFile));
    }

    [Fact]
    public void A_hundred_thousand_servers_without_a_network_cause_one_failure()
    {
        _game.App.Http.ReachabilityOverride = Reachability.None;
        // No frame is stepped here: the failure must be reported during the call itself. The long
        // list would expose a client that nests one call per server, because the stack would run
        // out.
        Ask(_ => _log.Add("opened"), cache: false, 0, [.. Enumerable.Repeat("one", 100_000)]);
        Assert.Equal(["failed"], _log);
    }

    [Fact]
    public void A_broken_cached_package_is_downloaded_again()
    {
        _files["one"] = Package("text");
        _client.CacheContent(Path, 0, ["http://one"], 0, null, null);
        _game.Step(20);
        // The first 20 bytes keep the file in place but leave the package incomplete, so the
        // damage shows only when it is opened.
        File.WriteAllBytes(CachedFile, Package("text")[..20]);
        _log.Clear();
        Ask(_ => _log.Add("opened"), cache: true, 0, "one");
        _game.Step(20);
        Assert.Equal(["one", "cached", "opened"], _log);
    }

    [Fact]
    public void An_exception_in_one_callback_does_not_stop_the_next_caller()
    {
        _files["one"] = Package("text");
        _client.CacheContent(Path, 0, ["http://one"], 0, () => throw new InvalidOperationException("on purpose"), null);
        _game.Step(20);
        // This callback throws while the next request for the same path is waiting. The log must
        // still show that one opened, and the server asked just once.
        Ask(_ => throw new InvalidOperationException("on purpose"), cache: true, 0, "one");
        Ask(_ => _log.Add("opened"), cache: true, 0, "one");
        _game.Step(20);
        Assert.Equal(["one", "opened"], _log);
    }

    [Fact]
    public void An_aborted_request_gets_no_callback_and_a_path_outside_the_cache_is_rejected()
    {
        _files["one"] = Package("text");
        // AbortRequest is passed as the callback that receives the request id, so the request is
        // aborted as soon as its id is known.
        _client.RequestContent(Path, _client.AbortRequest, _ => _log.Add("opened"), () => _log.Add("failed"), 0, ["one"], null, 0, true);
        _game.Step(20);
        Assert.Empty(_log);
        _client.RequestContent("/../../x.qvr", null, _ => _log.Add("opened"), () => _log.Add("failed"), 0, ["one"], null, 0, true);
        // The path that climbs out of the cache folder fails without a single frame, and no server
        // appears in the log.
        Assert.Equal(["failed"], _log);
    }

    [Fact]
    public void After_all_requests_are_aborted_no_other_server_is_asked_and_no_file_remains()
    {
        foreach (string server in (string[])["one", "two", "three", "four"]) _files[server] = [1, 2, 3];
        // The abort comes after 0 to 7 frames, so it meets the request in different stages, from
        // not yet started to one of the later servers.
        for (int frames = 0; frames < 8; frames++)
        {
            ulong id = 0;
            _client.RequestContent(Path, given => id = given, null, () => _log.Add("failed"), 1, ["http://one", "http://two", "http://three", "http://four"],
                null, 0, true);
            _game.Step(frames);
            int asked = _log.Count;
            _client.AbortRequest(id);
            _game.Step(40);
            // The failure callback writes to the same log, so an unchanged count means neither
            // another server nor a late failure.
            Assert.Equal(asked, _log.Count);
            Assert.False(File.Exists(CachedFile));
        }
    }

    private static QVCSContentProvider NewClient() => new(new ENetwork(7), new DevicePrefsDataProvider(new RuntimeJsonProvider()));

    /// <summary>
    /// The scheme is added here, so tests pass bare host names, which are also the keys of the file
    /// table and the entries in the log.
    /// </summary>
    private void Ask(Action<QVRPackageParser> opened, bool cache, uint crc, params string[] servers) => _client.RequestContent(Path, null, opened,
        () => _log.Add("failed"), crc, [.. servers.Select(server => "http://" + server)], () => _log.Add("cached"), 0, cache);

    /// <summary>
    /// Builds a package in memory with one resource named asset. Different texts give packages with
    /// different checksums, which the test of the wrong package needs.
    /// </summary>
    private static byte[] Package(string text)
    {
        var writer = new QVRPackageWriter(compress: true);
        writer.AddResource("asset", () => System.Text.Encoding.UTF8.GetBytes(text));
        return writer.ToArray();
    }
}
