/*
 * Runs LevelsParser in a headless game against a FakeServer and compares the problems it writes to
 * problems.txt. Check starts a new game on each call but keeps the same folder, so a second call
 * in one test acts as a later run that can build on the first. The server's list of requests shows
 * which levels were downloaded again.
 */
using System.Collections.Concurrent;
using Twinsight.Game;
using static Twinsight.Studio.Tests.Content.PublishedLevel;

namespace Twinsight.Studio.Tests.Content;

public sealed class LevelsParserTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("levels-").FullName;
    private readonly FakeServer _server = new();

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Problems_are_listed_and_the_next_run_downloads_only_the_faulty_levels()
    {
        // The level "missing" has no file on the server and gets status 404, and "good" is asked
        // for twice, which makes three different levels out of four.
        _server.Files["/lc/good.zip"] = Pack(Background(), Difference("hat_1"));
        _server.Files["/lc/blank.zip"] = Pack(Background(), Difference("a hat"));
        // Other threads write to the log too.
        var log = new ConcurrentQueue<string>();
        void Listen(LogLevel level, string text) => log.Enqueue(text);
        Log.Written += Listen;
        string[] problems = Check("/lc/good", "/lc/blank", "/lc/missing", "/lc/good");
        Assert.Equal(["/lc/blank: space in layer name (a hat)", "/lc/missing: can't download"], problems.Order());
        Assert.Contains(log, line => line.Contains("checked: 3/4, duplicate: 1,"));

        // Forgets the first run's requests, so that the list below holds only what the second run
        // downloads: the level that passed is not among them.
        _server.Requests.Clear();
        _server.Files["/lc/missing.zip"] = _server.Files["/lc/good.zip"];
        Assert.Equal(["/lc/blank: space in layer name (a hat)"], Check("/lc/good", "/lc/blank", "/lc/missing"));
        Assert.Equal(["/lc/blank.zip", "/lc/missing.zip"], _server.Requests.Order());

        _server.Files["/lc/blank.zip"] = _server.Files["/lc/good.zip"];
        Assert.Empty(Check("/lc/good", "/lc/blank", "/lc/missing"));
        Log.Written -= Listen;
    }

    [Fact]
    public void Every_fault_of_a_level_archive_has_its_own_message()
    {
        byte[] layout = """{"skins":{"slots":[{"name":"Layer_0","layer":"standart"},{"name":"../../secret","layer":"LayerTop"}]}}"""u8.ToArray();
        // The archives are numbered so that each message can be traced to its cause. Number 7 is
        // never added, so its download fails.
        _server.Files["/1.zip"] = PackFiles(("../../../escaped.txt", [1]), ("level.json", layout));
        _server.Files["/2.zip"] = "no archive"u8.ToArray();
        _server.Files["/3.zip"] = PackFiles(("readme.txt", [1]));
        _server.Files["/4.zip"] = PackFiles(("level.json", "{"u8.ToArray()));
        // One archive may have several problems: here one image is missing and the other has bytes
        // that are no picture, which gives two lines.
        _server.Files["/5.zip"] = PackFiles(("level.json", layout), ("images/Layer_0.jpg", [1, 2, 3]));
        _server.Files["/6.zip"] = Pack(Background("bg"));
        _server.Files["/8.zip"] = PackFiles(("level.json", """{"skins":{"slots":[null]}}"""u8.ToArray()));
        string[] problems = Check("/1", "/2", "/3", "/4", "/5", "/6", "/../7", "/8");
        // The wrong background name is written last although its level is sixth in the list. The
        // other lines are sorted before they are compared, so their order doesn't matter.
        Assert.Equal("/6: Background name isn't 'Layer_0' (bg)", problems[^1]);
        Assert.Equal(
            [
                "/../7: can't download", "/1: can't unzip level", "/2: can't unzip level", "/3: can't load level json", "/4: can't create psd for level",
                "/5: can't load image ../../secret", "/5: can't load image Layer_0", "/8: can't create psd for level",
            ],
            problems[..^1].Order(StringComparer.Ordinal));
        // Looks only at the top level of the folder above, which is the system's shared temporary
        // folder; the test's own folder is searched in full below.
        Assert.Empty(Directory.GetFiles(Path.GetDirectoryName(_folder)!, "escaped.txt", SearchOption.TopDirectoryOnly));
        Assert.Empty(Directory.GetFiles(_folder, "escaped.txt", SearchOption.AllDirectories));
    }

    /// <summary>Checks a list of levels and returns the lines of the file with the problems.</summary>
    private string[] Check(params string[] urls)
    {
        using var game = new Headless(dataFolder: _folder, network: _server.Network);
        // The server looks at the path of a request only, so the host may be any name.
        UidResolver.ContentLink = "http://content.example";
        string list = $$"""{"levels":[{{string.Join(',', urls.Select(url => $$"""{"url":"{{url}}"}"""))}}]}""";
        var parser = new Node("Levels").Add(new LevelsParser([list], _folder));
        // The file with the problems is read only after the parser is over, since it may be
        // incomplete before.
        game.StepUntil(() => parser.IsOver);
        Assert.True(parser.HasReadAll);
        return File.ReadAllLines(Path.Combine(_folder, "problems.txt"));
    }
}
