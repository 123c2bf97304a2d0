/*
 * Checks how ResourcesProvider downloads, caches, checks and retries assets. The client's requests
 * pass through Answer, which records them in _requests and then takes the reply from _instead or,
 * if that gives null, from an AssetServer in the same process that serves the files in _root. The
 * callbacks Note and Failed record results in _answers. Work goes on only while a test steps the
 * game, so a test sets up files and replies, steps, and then compares both lists.
 */
using System.Net;
using Twinsight.Servers;

namespace Twinsight.Framework.Tests.Net;

/// <summary>Tests the asset client with the game's own asset server, and records all requests.</summary>
public sealed class AssetClientTests : IDisposable
{
    private readonly string _root = Directory.CreateTempSubdirectory("assets-").FullName;
    private readonly QGASServerLink _link = new();
    private readonly HttpMessageInvoker _server;
    private readonly Headless _game;
    /// <summary>
    /// Each entry is the path, followed by the asset id and the ETag if the request carries them,
    /// as in "api/v1/content a".
    /// </summary>
    private readonly List<string> _requests = [];
    private readonly List<string> _answers = [];

    /// <summary>Returns the answer to use instead of the server's own; null to ask the server.</summary>
    private Func<string, Task<HttpResponseMessage>?> _instead = _ => null;

    public AssetClientTests()
    {
        var host = new ServerHost();
        _ = new AssetServer(_root, host);
        _server = new HttpMessageInvoker(host.AsNetwork());
        _game = new Headless(network: new StandInNetwork(Answer));
        // The real network state of the test machine must not matter; tests set None here to go
        // offline.
        _game.App.Http.ReachabilityOverride = Reachability.LocalNetwork;
        _link.SetLink("http://server/api/v1/");
    }

    private string Cache => Path.Combine(_game.App.Files.DataFolder, "qgas_cache");

    public void Dispose()
    {
        // The game goes first, because its client may still send requests to the server.
        _game.Dispose();
        _server.Dispose();
        Directory.Delete(_root, recursive: true);
    }

    [Fact]
    public void An_asset_is_downloaded_once_and_then_only_checked_for_changes()
    {
        File.WriteAllText(Path.Combine(_root, "cup gold.qvr"), "gold");
        var client = NewClient();
        var progress = new List<int>();
        var handle = client.GetResourcePath("cup gold", Note, Failed, 0);
        handle.OnProgressChanged += progress.Add;
        _game.Step(10);
        string file = Path.Combine(Cache, "cup gold");
        // The client asks for the file servers, then for the asset's details, and only then for
        // the file itself. The id has no extension; the server finds the file with .qvr.
        Assert.Equal(["api/v1/coord", "api/v1/content cup gold", "assets/cup%20gold.qvr"], _requests);
        Assert.Equal([file], _answers);
        Assert.Equal("gold", File.ReadAllText(file));
        Assert.Equal([6, 100], progress);
        string tag = Meta("cup gold").ETag!;

        _requests.Clear();
        Assert.Equal(100, client.GetResourcePath("cup gold", Note, Failed, 0).Progress);
        // The cached path is reported before the call returns, without a game step. The check for
        // changes follows in the background and sends the known ETag.
        Assert.Equal([file, file], _answers);
        _game.Step(10);
        Assert.Equal([$"api/v1/content cup gold {tag}"], _requests);

        File.WriteAllText(Path.Combine(_root, "cup gold.qvr"), "better gold");
        // This call has no callbacks. The changed content gives another ETag, so the file is
        // downloaded again.
        client.RequestResource("cup gold", 0);
        _game.Step(10);
        Assert.Equal("better gold", File.ReadAllText(file));
        Assert.NotEqual(tag, Meta("cup gold").ETag);
    }

    [Fact]
    public void At_most_four_requests_run_at_once_and_the_one_with_the_highest_priority_is_next()
    {
        var held = new Dictionary<string, TaskCompletionSource<HttpResponseMessage>>();
        var client = ReadyClient();
        // Each request stays open until the test completes it, so a started request keeps its
        // place.
        _instead = path => (held[path] = new TaskCompletionSource<HttpResponseMessage>()).Task;
        foreach (char id in "abcd") client.GetResourcePath(id.ToString(), Note, Failed, 0);
        client.GetResourcePath("later", Note, Failed, 0);
        client.GetResourcePath("urgent", Note, Failed, 5);
        _game.Step(10);
        Assert.Equal(4, _requests.Count);

        Release(held["api/v1/content b"], new HttpResponseMessage(HttpStatusCode.NotFound));
        _game.Step(2);
        // One finished request, even with an error, frees one place. "urgent" gets it although
        // "later" was queued first.
        Assert.Equal(["api/v1/content urgent"], _requests[4..]);
    }

    [Fact]
    public void A_request_without_network_fails_at_once_and_is_retried_in_the_background()
    {
        File.WriteAllText(Path.Combine(_root, "a"), "text");
        var client = ReadyClient();
        _game.App.Http.ReachabilityOverride = Reachability.None;
        double start = _game.App.Clock.RealNow;
        // The last callback, Note, is for a success after the first failure; the failure itself is
        // reported before the call returns.
        client.GetResourcePath("a", _ => Assert.Fail("The first attempt must fail."), Failed, Note, 0);
        Assert.Equal(["failed"], _answers);

        _game.App.Http.ReachabilityOverride = Reachability.LocalNetwork;
        var tries = new List<double>();
        _instead = path =>
        {
            tries.Add(Math.Round(_game.App.Clock.RealNow - start));
            // The first four tries get a server error. The fifth and the download after it reach
            // the server.
            return tries.Count < 5 ? Task.FromResult(new HttpResponseMessage(HttpStatusCode.InternalServerError)) : null;
        };
        _game.StepSeconds(1200);
        // The pauses double from 30 seconds: 30, 60, 120, 240. The next would be 480 but is
        // limited to 300, so the fifth try comes at 750. The second 750 is the file's download.
        Assert.Equal([30, 90, 210, 450, 750, 750], tries);
        Assert.Equal(["failed", Path.Combine(Cache, "a")], _answers);
    }

    [Fact]
    public void An_asset_that_could_not_be_checked_while_offline_is_checked_later()
    {
        File.WriteAllText(Path.Combine(_root, "a"), "text");
        var client = ReadyClient();
        client.RequestResource("a", 0);
        _game.Step(10);
        _requests.Clear();
        _game.App.Http.ReachabilityOverride = Reachability.None;
        // The asset is cached but can't be checked now, so the check must be remembered. One
        // request with the ETag is enough later, because the file hasn't changed.
        client.RequestResource("a", 0);
        _game.App.Http.ReachabilityOverride = Reachability.LocalNetwork;
        _game.StepSeconds(1200);
        Assert.Equal([$"api/v1/content a {Meta("a").ETag}"], _requests);
    }

    [Fact]
    public void The_second_file_server_is_used_when_the_first_one_does_not_answer()
    {
        File.WriteAllText(Path.Combine(_root, "a"), "text");
        var client = ReadyClient("http://silent/assets", "http://server/assets");
        _instead = path => path.StartsWith("http://silent") ? new TaskCompletionSource<HttpResponseMessage>().Task : null;
        client.GetResourceAsBytesArray("a", bytes => _answers.Add($"{bytes.Length} bytes"), Failed, 0);
        // The client gives up on the silent server after about 5 seconds: there is no answer at
        // 4.9, but at 5.2 the second server has delivered.
        _game.StepSeconds(4.9);
        Assert.Empty(_answers);
        _game.StepSeconds(0.3);
        Assert.Equal(["4 bytes"], _answers);
    }

    [Fact]
    public void Requests_continue_after_a_time_without_file_servers()
    {
        foreach (char id in "abcdef") File.WriteAllText(Path.Combine(_root, id.ToString()), "text");
        var coordination = new TaskCompletionSource<HttpResponseMessage>();
        // The remembered list gives the client a server from the start, while the request for the
        // new list is held open.
        Remember("http://server/assets");
        _instead = path => path == "api/v1/coord" ? coordination.Task : null;
        var client = NewClient();
        foreach (char id in "abcdef") client.GetResourcePath(id.ToString(), Note, Failed, Note, 0);

        // Six requests are waiting when the server list turns out to be empty. The next request loads the list again, now with a server.
        Release(coordination, Json("""{"content":{"cdn":[]}}"""));
        _game.Step(2);
        _instead = _ => null;
        File.WriteAllText(Path.Combine(_root, "late"), "text");
        client.GetResourcePath("late", Note, Failed, 0);
        _game.StepSeconds(1);
        Assert.Equal(Path.Combine(Cache, "late"), _answers[^1]);
        Assert.Equal(2, _requests.Count(static path => path == "api/v1/coord"));
        _game.StepSeconds(100);
        // The six early assets must arrive as well as "late". Failures reported on the way don't
        // count.
        Assert.Equal(7, _answers.Count(answer => answer != "failed"));
    }

    /// <summary>
    /// The first two ids climb out of the cache folder, "coord" is the client's own server list,
    /// "a.qvm" would be the metadata of asset a, and the empty id names no file.
    /// </summary>
    [Theory]
    [InlineData("../save/levels_progress.dat")]
    [InlineData("a/../../save/levels_progress.dat")]
    [InlineData("coord")]
    [InlineData("a.qvm")]
    [InlineData("")]
    public void An_asset_id_that_names_another_file_is_rejected(string id)
    {
        var client = ReadyClient();
        string save = Path.Combine(_game.App.Files.DataFolder, "save", "levels_progress.dat");
        Files.Replace(save, "progress"u8);
        client.GetResourceAsBytesArray(id, _ => Assert.Fail("An invalid id must not return an asset."), Failed, 0);
        client.GetResourcePath(id, Note, Failed, 0);
        // Invalidating removes cached files, so it must refuse such ids too; otherwise the
        // player's save would be gone.
        client.InvalidateResource(id);
        _game.Step(10);
        Assert.Equal(["failed", "failed"], _answers);
        Assert.Empty(_requests);
        Assert.Equal("progress", File.ReadAllText(save));
    }

    [Fact]
    public void An_exception_in_a_progress_callback_does_not_stop_other_assets()
    {
        foreach (char id in "abcde") File.WriteAllText(Path.Combine(_root, id.ToString()), "text");
        var client = ReadyClient();
        // Four assets fill the four places. If an exception kept a place occupied, "e" could never
        // start.
        foreach (char id in "abcd")
            client.GetResourcePath(id.ToString(), Note, Failed, 0).OnProgressChanged += _ => throw new InvalidOperationException("on purpose");
        _game.Step(10);
        client.GetResourcePath("e", Note, Failed, 0);
        _game.Step(10);
        Assert.Equal("abcde".Select(id => Path.Combine(Cache, id.ToString())), _answers);
    }

    [Fact]
    public void A_not_modified_answer_for_a_missing_asset_causes_one_retry()
    {
        var client = ReadyClient();
        // Not modified makes no sense without a cached file. The client may ask once more, but
        // must not go on forever when the answer stays the same.
        _instead = _ => Task.FromResult(new HttpResponseMessage(HttpStatusCode.NotModified));
        client.GetResourcePath("a", Note, Failed, 0);
        _game.StepSeconds(60);
        Assert.Equal(2, _requests.Count);
        Assert.Equal(["failed"], _answers);
    }

    [Fact]
    public void The_metadata_of_an_asset_is_written_only_after_its_file()
    {
        File.WriteAllText(Path.Combine(_root, "a"), "text");
        var client = ReadyClient();
        Directory.CreateDirectory(Path.Combine(Cache, "a")); // a folder with the file's name makes the download fail
        client.GetResourcePath("a", Note, Failed, 0);
        _game.StepSeconds(10);
        Assert.Equal(["failed"], _answers);
        // Metadata without its file would describe an asset that isn't there.
        Assert.False(File.Exists(Path.Combine(Cache, "a.qvm")));
    }

    /// <summary>
    /// The lifetime ends exactly when it is reached: 3599 of 3600 seconds keeps the asset, 3600
    /// deletes it. A lifetime of 0 means no end.
    /// </summary>
    [Theory]
    [InlineData(3599, 3600, true)]
    [InlineData(3600, 3600, false)]
    [InlineData(1000000, 0, true)]
    public void An_asset_is_deleted_when_it_was_not_used_during_its_lifetime(int unusedSeconds, int lifetime, bool stays)
    {
        string lastUse = _game.App.Clock.UtcNow.AddSeconds(-unusedSeconds).ToString("MM/dd/yyyy HH:mm:ss");
        Files.Replace(Path.Combine(Cache, "a"), "text"u8);
        File.WriteAllText(Path.Combine(Cache, "a.qvm"), $$"""{"ETag":"x","ExpirationSeconds":{{lifetime}},"LastAccessTimeUtc":"{{lastUse}}"}""");
        Assert.Equal(stays, NewClient().IsResourceCached("a"));
        Assert.Equal(stays, File.Exists(Path.Combine(Cache, "a.qvm")));
    }

    [Fact]
    public void Using_an_asset_by_its_path_renews_its_lifetime()
    {
        File.WriteAllText(Path.Combine(_root, "a"), "text");
        ReadyClient().GetResourcePath("a", Note, Failed, 0);
        _game.Step(10);
        // Offline, a deleted asset can't be downloaded again, which would hide the loss.
        _game.App.Http.ReachabilityOverride = Reachability.None;
        for (int days = 20; days <= 60; days += 20)
        {
            _game.TimeShift = TimeSpan.FromDays(days);
            // Each use comes 20 days after the one before. A new client each time must find the
            // renewed time on disk, not in memory.
            Assert.True(NewClient().GetResourcePath("a", out _), $"The asset was deleted after {days} days.");
        }
    }

    private ResourcesProvider NewClient() => new(_link, new RuntimeJsonProvider(), new SomePlayer());

    /// <summary>Creates a client that already knows the file servers.</summary>
    private ResourcesProvider ReadyClient(params string[] cdns)
    {
        if (cdns.Length > 0)
            _instead = path => path == "api/v1/coord" ? Task.FromResult(Json($$$"""{"content":{"cdn":["{{{string.Join("\",\"", cdns)}}}"]}}""")) : null;
        var client = NewClient();
        // Two steps let the client receive the server list. Clearing the requests afterwards lets
        // a test count only its own.
        _game.Step(2);
        _requests.Clear();
        return client;
    }

    /// <summary>
    /// Writes the file in which the client keeps its server list, so it must be called before the
    /// client is created.
    /// </summary>
    private void Remember(string cdn) => Files.Replace(Path.Combine(Cache, "coord"), System.Text.Encoding.UTF8.GetBytes($$"""{"cdn":["{{cdn}}"]}"""));

    private void Note(string path) => _answers.Add(path);

    private void Failed() => _answers.Add("failed");

    private CachedResourceMeta Meta(string id) => new RuntimeJsonProvider().FromJson<CachedResourceMeta>(File.ReadAllText(Path.Combine(Cache, id + ".qvm")))!;

    /// <summary>Completes a waiting request within this call. With the app's own synchronization context, its callbacks would run on another thread.</summary>
    private static void Release(TaskCompletionSource<HttpResponseMessage> held, HttpResponseMessage answer)
    {
        var context = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(null);
        held.SetResult(answer);
        SynchronizationContext.SetSynchronizationContext(context);
    }

    private static HttpResponseMessage Json(string text) => new(HttpStatusCode.OK) { Content = new StringContent(text) };

    private Task<HttpResponseMessage> Answer(HttpRequestMessage request, CancellationToken stop)
    {
        string Value(string name) => request.Headers.TryGetValues(name, out var values) ? " " + string.Join(",", values) : "";
        // Requests to the host "server" are shortened to their path; other hosts keep the full
        // address, so a test can tell file servers apart.
        string path = (request.RequestUri!.Host == "server" ? request.RequestUri.AbsolutePath[1..] : request.RequestUri.AbsoluteUri)
            + Value("x-quor-resource-id") + Value("If-None-Match");
        // Recorded before the reply, so a request that is never answered is listed too.
        _requests.Add(path);
        return _instead(path) ?? _server.SendAsync(request, stop);
    }
}
