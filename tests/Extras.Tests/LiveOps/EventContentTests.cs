/*
 * Reads and changes live events through LiveOpsController and the classes around it. EventsStage
 * supplies the fake server, the game, the saved data and the list of things heard, and each test
 * starts it before using the event. Server content that the event needs while starting, or an
 * address that shall fail, is set before Start, whereas content for a later request can be added
 * afterwards. Callbacks write into a list of strings, so one comparison covers their order, number
 * and values.
 */
using System.Text;
using Twinsight.LiveOps;
using Twinsight.LiveOps.Tests;

namespace Twinsight.Extras.Tests;

/// <summary>Tests what other parts of a game can read from its live events.</summary>
public sealed class EventContentTests : IDisposable
{
    private readonly EventsStage _stage = new();

    public void Dispose() => _stage.Dispose();

    private LiveOpsController Events => _stage.Events;

    [Fact]
    public void The_packages_of_an_event_can_be_found_and_read()
    {
        _stage.Start();
        // Level numbers count from 1 while the ids count from 0, so "/ev7/l3" is level 4. A level
        // of an unknown event gives -1. Of the 10 levels 9 are locked, which leaves one open.
        Assert.Equal((4, -1, 10, 9), (Events.GetLevelNumber("/ev7/l3"), Events.GetLevelNumber("/ev8/l3"), Events.GetTotalLevelsCount(),
            Events.GetLevelsCount(LiveOpsLevelState.Locked)));
        // The answer is the whole stage that contains the given level: l9 is in the second stage,
        // which begins at l5.
        Assert.Equal(["/ev7/l5", "/ev7/l6"], Events.GetStageLevels("/ev7/l9")?.Take(2).Select(level => level.LevelId));
        // The sums run up to and including the given stage: 5 for the first, 5 + 5 = 10 for the
        // second. An index past the last stage gives the full total.
        Assert.Equal((5, 10, 10), (Events.GetLevelsSum(0), Events.GetLevelsSum(1), Events.GetLevelsSum(9)));
        Assert.Equal([LiveOpsRewardType.Hint], Events.GetAvailableReward(3)?.Select(static reward => reward.Type));
        Assert.Null(Events.GetAvailableReward(5));
        Assert.Equal(["en", "de_at, de"], Events.GetLanguageCodes());
        Assert.Equal(10, Events.GetFromLevelsPack<LiveOpsSequence>()?.Levels?.Count);
        Assert.StartsWith("""{"levels":""", Events.GetLevelString("content_main"));
        // Missing text is an empty string, but missing bytes are null.
        Assert.Equal(("", null), (Events.GetLevelString("missing"), Events.GetLevelBytes("missing")));
        Assert.Equal(8, Events.GetSpriteFromLevelsPack("preview/ev7/l0")?.Size.X);
        // The caller owns the parser and has to dispose it.
        using (var reader = Events.GetCurrentLevelPackParser()) Assert.True(reader?.IsIntact);

        // The awards package can be described before it is downloaded. Its pictures are found by the hashes of their names.
        var awards = Events.GetCustomAwardsPack(7);
        Assert.Equal((Events.GetPackFileByEventId(7, LiveOpsResourceType.CustomReward), 71, "2025-01-10T09:00:00Z"),
            (awards?.QvrFilePath, awards?.PackId, awards?.UpdatedAt));
        // The paths are keyed by number, and their values are hashes, not readable names.
        Assert.Equal((3, HashValue.Hash("silver")), (awards?.InPackPaths.Count, awards?.InPackPaths[702]));
        Assert.True(File.Exists(Events.GetPackFileByEventId(7, LiveOpsResourceType.LevelsPack)));
        Assert.Null(Events.GetCustomAwardsPack(8));
        // A banner has no package file, and asking for one is an error instead of a null path.
        Assert.Throws<ArgumentOutOfRangeException>(() => Events.GetPackFileByEventId(7, LiveOpsResourceType.Banner));

        Assert.Equal([1, 2, 3], Events.GetAllFrames()?.Select(frame => frame.FrameStyle));
        Assert.Equal(3, Events.GetCustomAwards().Count);
        Assert.Equal(typeof(LiveOpsMapScreenVc), Events.GetUiBlueprint<LiveOpsEventScreenBase>()?.Type);

        // A custom value can be saved even for an event that the player has never seen.
        foreach (int id in new[] { 7, 12 })
        {
            Assert.False(Events.GetCustomValue(id, "greeted", out _));
            // The result tells whether the stored value has changed, so saving the same text again
            // returns false.
            Assert.Equal((true, false), (Events.SetCustomValue(id, "greeted", "twice"), Events.SetCustomValue(id, "greeted", "twice")));
            Assert.Equal((true, "twice"), (Events.GetCustomValue(id, "greeted", out var mark), mark));
            // Saving a custom value also leaves a progress record that carries the id of the event
            // as text.
            Assert.Equal($"{id}", _stage.GetProgress<LiveOpsEventProgress>(id)?.EventId);
        }

        Events.SetEventFinished(7);
        // Once the event is finished, the same getters answer with their empty values instead of
        // throwing: -1, null or an empty collection.
        Assert.Equal((-1, null, null, null, 0), (Events.GetTotalLevelsCount(), Events.GetFromLevelsPack<LiveOpsSequence>(), Events.GetAllFrames(),
            Events.GetCurrentLevelPackParser(), Events.GetCustomAwards().Count));
    }

    [Fact]
    public void An_event_can_be_advanced_by_hand_for_testing()
    {
        // With this address failing, the event is still Idle after Start, so the calls below can
        // move it on by hand.
        _stage.Server.FailingAddress = "packs/75";
        _stage.Start();
        Assert.Equal(LiveOpsEventState.Idle, _stage.Event.State);
        _stage.Event.StartEvent();
        // The argument is the index of the finished stage, and the saved stage is the next one, 0
        // + 1 = 1.
        _stage.Event.StageFinished(0);
        var saved = _stage.GetProgress<LiveOpsEventProgress>(7);
        Assert.Equal((LiveOpsEventState.Started, 1), (saved?.State, saved?.EventStage));
        Events.OpenStartScreen();
        Assert.Equal("menu", _stage.Heard[^1]);
        Events.SetEventFinished(7);
        // The argument works as a lowest state. The event had reached Started, so it is counted
        // for Idle and for Started, but not for Won.
        Assert.Equal((1, 1, 0), (Events.GetFinishedEvents(LiveOpsEventState.Idle).Count(), Events.GetFinishedEvents(LiveOpsEventState.Started).Count(),
            Events.GetFinishedEvents(LiveOpsEventState.Won).Count()));
    }

    [Fact]
    public void Saved_event_progress_can_be_listed_and_deleted()
    {
        _stage.Start();
        var records = new LiveOpsProgressCollection(_stage.Data);
        // DeleteAll reports whether there was anything to delete.
        Assert.False(records.DeleteAll<MapProgress>());
        records.SetProgress(12, new MapProgress { Version = "first" });
        records.SetProgress(3, new MapProgress { Version = "second" });
        // This record has another progress type. It still takes a place in the list below, as an
        // entry without a version.
        records.SetProgress(4, new LiveOpsEventProgress());
        // The order is that in which the records were set, not that of the event ids: 12 comes
        // before 3.
        Assert.Equal(["first", "second", null], records.GetAll<MapProgress>().Select(static progress => progress?.Version));
        Assert.Equal((true, false), (records.DeleteProgress<MapProgress>(12), records.DeleteProgress<MapProgress>(12)));
        Assert.Null(records.GetProgress<MapProgress>(12));
        // The records are the same after a restart.
        Assert.Equal(["second", null], new LiveOpsProgressCollection(_stage.Data).GetAll<MapProgress>().Select(static progress => progress?.Version));
        Assert.True(records.DeleteAll<MapProgress>());
        Assert.Equal((0, null), (records.GetAll<MapProgress>().Count(), records.GetProgress<MapProgress>(3)));
    }

    [Fact]
    public async Task A_record_of_an_event_package_can_be_loaded_asynchronously()
    {
        _stage.Start();
        var heard = new List<string>();
        // The cases are a good record under the empty name, a name that the package does not have,
        // and a package without a file. Each load is awaited before the next, which fixes the
        // order of the answers.
        foreach (var (pack, name) in new[] { (73, ""), (73, "other"), (79, "") })
        {
            // A line holds the icon width, the success flag and the exception type. Failures
            // arrive through this callback and are not thrown at the caller.
            await Events.ResourceManager.LoadAssetAsync<LiveOpsBundleData>(pack, LiveOpsResourceType.ResourcePack, name,
                (data, isDone, exception) => heard.Add($"{data?.EventIcon?.Size.X} {isDone} {exception?.GetType().Name}"));
        }
        Assert.Equal(["8 True ", " False InvalidDataException", " False FileNotFoundException"], heard);
    }

    /// <summary>
    /// Only the value and the maximum are available to the text, so "{2}" cannot be filled in and
    /// the bar falls back to "3/4".
    /// </summary>
    [Theory]
    [InlineData("{0} of {1} letters", "3 of 4 letters")]
    [InlineData("{2} letters", "3/4")]
    public void A_progress_bar_uses_the_text_of_the_event(string text, string said)
    {
        // With three dollar signs, only triple braces insert a value. The single and double braces
        // of the JSON and the placeholders inside the text stay as they are. The package is
        // replaced before Start so that the event loads this text.
        _stage.Server.Packs["packs/74"] = new AssetPackageWriter().Add("LiveOpsLocalizationSettings", Encoding.UTF8.GetBytes($$$"""
            {"languages":[{"LangCode":"en","Table":{"Items":[{"Key":"liveops_postcard_progress","Value":"{{{text}}}"}]}}]}
            """)).ToArray();
        _stage.Start();
        var bar = LiveopsBannerProgressBar.Put(new Node("Bar"));
        bar.UpdateValue(3, 4);
        Assert.Equal((said, 0.75f), (bar.Node.GetBelow<Text>()?.Content, bar.Node.Get<ProgressBar>()?.Value));
        // A maximum of zero must give an empty bar, not the result of dividing by zero.
        bar.UpdateValue(9, 0);
        Assert.Equal(0, bar.Node.Get<ProgressBar>()?.Value);
    }

    [Fact]
    public void Texts_and_file_sizes_can_be_requested_from_the_event_server()
    {
        _stage.Start();
        // Only event 7 gets texts, so the requests for event 8 end in Fail with code 404. The five
        // letters are also the size of 5 bytes expected below.
        _stage.Server.Packs["7/localization"] = "texts"u8.ToArray();
        var server = LiveOpsContext.Require<LiveOpsBackendApi>();
        var heard = new List<string>();
        server.RequestLocalization("http://one.example/cdn", "", 7, Fail, (data, hash) => heard.Add($"{Encoding.UTF8.GetString(data ?? [])} {hash}"));
        server.RequestLocalization("http://one.example/cdn", "", 8, Fail, (_, _) => heard.Add("texts of an event that is not there"));
        server.RequestFileSize("http://one.example/cdn/7/localization", Fail, size => heard.Add($"{size} bytes"));
        server.RequestFileSize("http://one.example/cdn/8", Fail, size => heard.Add($"{size} bytes of nothing"));
        _stage.Game.Step(5);
        Assert.Equal(["texts some-hash", "404", "5 bytes", "404"], heard);
        Assert.Contains("http://one.example/cdn/7/localization new", _stage.Server.Requests);

        // After Dispose there are no more callbacks.
        server.RequestFileSize("http://one.example/cdn/7/localization", Fail, size => heard.Add("too late"));
        // The request above is still open here. Frames are stepped after Dispose to give a late
        // callback the chance to show up as a fifth entry.
        server.Dispose();
        _stage.Game.Step(5);
        Assert.Equal(4, heard.Count);

        // Only a ServerFallbackData has a code to write down; a failure of another type would add
        // an empty line.
        void Fail(IFallbackData failure) => heard.Add($"{(failure as ServerFallbackData)?.ServerCode}");
    }
}
