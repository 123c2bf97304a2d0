/*
 * Tests the download queue with the classes that find paths, load files and save them, against a
 * fake server and a headless game. Requests go into the queue, Run ticks it and steps the game,
 * and the callbacks Heard and Failed write one line per answer to a shared list, so both the
 * results and their order can be compared. Drain serves the tests about order: it holds the
 * answers of a slow server back and releases them one by one.
 */
using System.Net.Sockets;
using System.Text;

namespace Twinsight.Game.Tests;

public sealed class DownloadTests : IDisposable
{
    private readonly FakeServer _server = new();
    private readonly Headless _game;
    private readonly UidResolver _paths;
    private readonly FileSaverManager _fileSaver;
    private readonly PriorityLoadManager _downloadQueue;
    private readonly List<string> _heard = [];

    public DownloadTests()
    {
        _game = new Headless(network: _server.Network);
        // The link is static, so it is set for each test before a path is asked for.
        UidResolver.ContentLink = "http://content.example";
        var data = new DevicePrefsService();
        _paths = new UidResolver(null, null);
        _fileSaver = new FileSaverManager(_paths);
        _downloadQueue = new PriorityLoadManager(_fileSaver, _paths, new FileLoaderManager(new Providers.LumenWebRequestProvider(), _fileSaver));
    }

    private string Data => _game.App.Files.DataFolder;

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Of these types only the level package has another path among the files that come with the
    /// game, where it lies below "/android". The name "owl_1" matters only for the image.
    /// </summary>
    [Theory]
    [InlineData(DataTypes.ContentQvr, "/versions/2.7.0/levels_main.qvr", "/versions/2.7.0/levels_main.qvr")]
    [InlineData(DataTypes.LevelZip, "/levels/forest.zip", "/android/levels/forest.zip")]
    [InlineData(DataTypes.LevelImage, "/levels/forest/images/owl_1.png", "/levels/forest/images/owl_1.png")]
    [InlineData(DataTypes.LevelJson, "/levels/forest/level.json", "/levels/forest/level.json")]
    [InlineData(DataTypes.GrayPreviewPacksInfoQvr, "/previews/gray/preview_packs.qvr", "/previews/gray/preview_packs.qvr")]
    public void Every_file_has_one_address_on_the_server_and_two_paths_on_the_disk(DataTypes type, string place, string packaged)
    {
        var uid = new Uid("owl_1", "/levels/forest", type);
        Assert.Equal("http://content.example" + place, _paths.GetPath(uid, DownloadSource.WebData));
        Assert.Equal("http://content.example" + place + ".version", _paths.GetPath(uid, DownloadSource.WebDataVersionFile));
        Assert.Equal(Path.GetFullPath(Data + place), _paths.GetPath(uid, DownloadSource.LocalData));
        Assert.Equal(Path.GetFullPath(AppContext.BaseDirectory + packaged), _paths.GetPath(uid, DownloadSource.StreamingAssetData));
    }

    [Fact]
    public void An_endless_answer_is_cancelled_before_it_fills_the_memory()
    {
        // The size is 16,000,001 bytes. The download has to end as an error and leave no file
        // behind.
        _server.Files["/levels/forest.zip"] = new byte[16_000_001];
        var uid = new Uid("forest", "/levels/forest", DataTypes.LevelZip);
        _downloadQueue.AddForce(uid, true, null, null, Heard, Failed, DownloadSource.WebData, 5);
        _game.Step(5);
        Assert.Equal(["/levels/forest: Other"], _heard);
        Assert.False(_fileSaver.Exists(uid));
    }

    /// <summary>
    /// The rows climb out with "..", with backslashes or through the name, begin like an absolute
    /// path, or point into the folder of the saved games. With "@" directly after the host, a URL
    /// would treat "content.example" as a user name and go to the other server.
    /// </summary>
    [Theory]
    [InlineData("/../../saved", "x")]
    [InlineData("/levels/../../saved", "x")]
    [InlineData("//saved", "x")]
    [InlineData("/levels\\..\\..\\saved", "x")]
    [InlineData("/levels/forest", "../../../saved")]
    [InlineData("/save", "x")]
    [InlineData("@elsewhere.example/saved", "x")]
    public void No_name_from_a_server_reaches_a_file_outside_the_data_folder(string url, string name)
    {
        var uid = new Uid(name, url, DataTypes.LevelImage);
        string outside = Path.Combine(_game.App.Files.Folder, "saved"), saves = Path.Combine(ApplicationUtils.SaveDirectory, "images", "x.png");
        Directory.CreateDirectory(outside);
        Files.Replace(saves, [1]);
        Assert.False(_fileSaver.Exists(uid));
        // Saving, deleting, deleting the folder and loading are tried in turn, since each of them
        // works out a path from the same names.
        _fileSaver.Save(uid, [2], static _ => { });
        _fileSaver.Delete(uid);
        _fileSaver.DeleteDirectory(uid with { Type = DataTypes.LevelPath });
        _downloadQueue.AddForce(uid, true, null, null, Heard, Failed, DownloadSource.LocalDataLumenWebRequest, 5);
        // Even a refused name is not reported within the call; the error arrives with a later
        // frame.
        Assert.Empty(_heard);
        _game.Step(5);
        Assert.Equal([$"{url}: Other"], _heard);
        Assert.Equal([1], File.ReadAllBytes(saves));
        // Listing a missing folder would throw, so this also proves that the folder was not
        // deleted.
        Assert.Empty(Directory.GetFileSystemEntries(outside));
        Assert.Empty(_server.Requests);
    }

    [Fact]
    public void Two_downloads_run_at_a_time_and_the_most_urgent_come_first()
    {
        _server.IsSlow = true;
        // Priorities run from 0 to 4 twice, so /levels/4 and /levels/9 share the highest one.
        // Equal priorities keep the order in which they were added.
        for (int i = 0; i < 10; i++) Add($"/levels/{i}", priority: i % 5);
        Add("/levels/7", priority: 9);
        // Adding /levels/7 again raises it from 2 to 9 instead of queueing it twice, so it comes
        // first and appears once. Nothing is sent before Drain ticks the queue, so all requests
        // are sorted by then.
        Assert.Equal(["/levels/7", "/levels/4", "/levels/9", "/levels/3", "/levels/8", "/levels/2", "/levels/1", "/levels/6", "/levels/0",
            "/levels/5"], Drain(2));
    }

    [Fact]
    public void A_forced_download_skips_the_queue_but_counts_as_one_of_the_two()
    {
        _server.IsSlow = true;
        _downloadQueue.AddForce(Zip("/levels/now"), true, null, null, Heard, Failed, DownloadSource.WebData, 60);
        Add("/levels/1");
        Add("/levels/2");
        // Drain checks that no more than two requests wait at once, and the forced one is included
        // in that count.
        Assert.Equal(["/levels/now", "/levels/1", "/levels/2"], Drain(2));
    }

    [Fact]
    public void Every_request_for_the_same_file_gets_an_answer_from_one_download()
    {
        Serve("/levels/forest");
        Add("/levels/forest");
        // The failing callback stands between two good ones, so both the earlier and the later one
        // must still be answered.
        _downloadQueue.Add(Zip("/levels/forest"), 5, true, null, null, (_, _) => throw new InvalidOperationException("on purpose"), null, DownloadSource.WebData, 5);
        Add("/levels/forest");
        Run(10);
        Assert.Equal(["/levels/forest: 3", "/levels/forest: 3"], _heard);
        Assert.Equal("zip", File.ReadAllText(Path.Combine(Data, "levels", "forest.zip")));
        Assert.Single(_server.Requests);
        // The callback that threw an exception has not blocked the queue.
        for (int i = 0; i < 3; i++) Add("/levels/forest");
        Run(10);
        // The three later requests share one new download, which makes two in all: requests are
        // merged only while a download is pending.
        Assert.Equal(2, _server.Requests.Count);
    }

    [Fact]
    public void Failed_downloads_report_the_kind_of_error()
    {
        Add("/levels/missing-404");
        Run(5);
        _server.Failure = new HttpRequestException(HttpRequestError.NameResolutionError);
        Add("/levels/404-nameless");
        Run(5);
        // Names and messages here contain "404" although no server has answered with it, so the
        // kind of error must not be taken from the text.
        _server.Failure = new HttpRequestException(HttpRequestError.ConnectionError, "404 times refused", new SocketException());
        Add("/levels/refused");
        Run(5);
        _server.IsSlow = true;
        Add("/levels/slow");
        // These are 3660 frames, or 61 seconds at 60 frames a second, just past the 60 seconds
        // that Add allows.
        Run(60 * 61);
        _server.IsSlow = false;
        _server.Failure = null;
        // An answer without content counts as a failure and must not be saved as an empty file.
        Serve("/levels/empty", "");
        Add("/levels/empty");
        Run(5);
        // The file can't be written, because a folder has the name of its temporary file.
        Directory.CreateDirectory(Path.Combine(Data, "levels", "blocked.zip.new"));
        Serve("/levels/blocked");
        Add("/levels/blocked");
        Run(5);
        _downloadQueue.AddForce(Zip("/levels/no-file"), false, null, null, Heard, Failed, DownloadSource.StreamingAssetData, 5);
        Run(5);
        Assert.Equal(
            ["/levels/missing-404: FileNotFound", "/levels/404-nameless: CannotResolveDestinationHost", "/levels/refused: NoInternet",
                "/levels/slow: TimeoutError", "/levels/empty: Other", "/levels/blocked: Held", "/levels/no-file: FileNotFound"], _heard);
        // No failure may leave a file behind, not even a temporary one. The blocking folder does
        // not count, as only files are listed.
        Assert.Empty(Directory.GetFiles(Data, "*", SearchOption.AllDirectories));
    }

    [Fact]
    public void Local_files_are_returned_in_order_and_never_within_the_call()
    {
        for (int i = 0; i < 20; i++)
        {
            string url = UrlOf(i);
            // Large and tiny files alternate, so a tiny one could be read sooner than the large
            // one before it, and the order still has to hold. The leading slash is cut off because
            // Path.Combine would otherwise drop the data folder.
            Files.Replace(Path.Combine(Data, url[1..], "images", "owl.png"), new byte[i % 2 == 0 ? 3_000_000 : 1]);
            _downloadQueue.AddForce(new Uid("owl", url, DataTypes.LevelImage), false, null, null, (uid, _) => _heard.Add(uid.Url), Failed,
                DownloadSource.LocalDataLumenWebRequest, 5);
        }
        Assert.Empty(_heard);
        Run(5);
        Assert.Equal(Enumerable.Range(0, 20).Select(UrlOf), _heard);

        // Spaces, "%" and "#" have a meaning in URLs. If a path were decoded as one, "%41" would
        // turn into "A" and the file would not be found.
        static string UrlOf(int i) => $"/levels/{i} {(i % 2 == 0 ? "50%" : "%41")} #";
    }

    [Fact]
    public void Deleting_a_file_removes_only_the_file_and_its_empty_folder()
    {
        foreach (string file in new[] { "dc_10.json", "levels/forest.zip", "levels/forest/level.json", "levels/deep/one.zip" })
            Files.Replace(Path.Combine(Data, file), [1]);
        _fileSaver.Delete(new Uid("", "", DataTypes.DcJson));
        // The package and the folder of its level share a name, but only the package may go.
        _fileSaver.Delete(Zip("/levels/forest"));
        Assert.True(File.Exists(Path.Combine(Data, "levels/forest/level.json")));
        // This was the only file in "deep", so the folder goes with it.
        _fileSaver.Delete(Zip("/levels/deep/one"));
        Assert.Equal(["forest"], Directory.GetDirectories(Path.Combine(Data, "levels")).Select(Path.GetFileName));
        // Removes the last folder in the data folder, which itself has to stay even when it is
        // empty.
        _fileSaver.DeleteDirectory(new Uid("", "/levels/", DataTypes.LevelsFolder));
        Assert.True(Directory.Exists(Data));
    }

    private static Uid Zip(string url) => new(url, url, DataTypes.LevelZip);

    private void Serve(string url, string content = "zip") => _server.Files[url + ".zip"] = Encoding.UTF8.GetBytes(content);

    private void Add(string url, int priority = 0) => _downloadQueue.Add(Zip(url), priority, true, null, null, Heard, Failed, DownloadSource.WebData, 60);

    /// <summary>
    /// Records the length of the body, so the default content "zip" appears as 3.
    /// </summary>
    private void Heard(Uid uid, HttpAnswer answer) => _heard.Add($"{uid.Url}: {answer.Body.Length}");

    private void Failed(Uid uid, Exception exception) => _heard.Add($"{uid.Url}: {WebRequestErrorHandler.GetErrorType(exception)}");

    private void Run(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            // The game does not drive this queue by itself, so it is ticked before each frame.
            _downloadQueue.Tick();
            _game.Step();
        }
    }

    /// <summary>Answers one request after another and returns their paths in the order of the requests.</summary>
    private List<string> Drain(int most)
    {
        // Five frames after each answer give the queue time to send the next request; the loop
        // ends when none is waiting.
        for (Run(5); _server.WaitingCount > 0; Run(5))
        {
            Assert.InRange(_server.WaitingCount, 1, most);
            _server.AnswerNext();
        }
        // Cuts off ".zip", so the result can be compared with the names given to Add.
        return [.. _server.Requests.Select(path => Path.ChangeExtension(path, null))];
    }
}
