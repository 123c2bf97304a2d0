/*
 * Sends damaged, late or altered data through both sides of the tournament and checks that neither
 * loses its state. Client tests either call SingleResponseBuilder and LeaderboardData directly, or
 * start a SlotsStage, replace its Reply and count the entries in Requests. Server tests take a
 * request that the started client has really sent, change parts of it and pass it to the stage's
 * server or to a second TournamentServer with its own score file. A stage must be started before
 * its game, events or requests are used.
 */
using System.Text;
using Twinsight.Servers;
using Twinsight.Servers.Tournament;
using Twinsight.Slots;

namespace Twinsight.Features.Tests.Slots;

/// <summary>Tests how the client handles unexpected answers, and the server unexpected requests.</summary>
public sealed class ServerAnswerTests
{
    /// <summary>
    /// Replaces the word INFO in the answers below. It includes the key, so it stands where a whole
    /// property would.
    /// </summary>
    private const string Info = "\"info\":{\"name\":\"spring\",\"start_time\":1,\"end_time\":2,\"trophies\":[{\"medal\":\"gold\",\"max_place\":1}]}";

    // The last answer that the client has saved: the tournament e1.
    private static readonly BackendSingleResponse Known = new() { username = "Ann", slot_active = new EventResponse { uuid = "e1" } };

    /// <summary>
    /// The first flag tells whether the answer is accepted with no earlier answer, the second
    /// whether it is accepted after Known. For example, e1 without a description fails as a first
    /// answer but passes later, because Known already names e1. A new tournament e2 passes later
    /// only together with a result for e1.
    /// </summary>
    [Theory]
    [InlineData("", false, false)]
    [InlineData("<html>", false, false)]
    [InlineData("{}", false, true)]
    [InlineData("{'username':'Ann'}", true, true)]
    [InlineData("{'username':'Ann','slot_active':{'uuid':'e1',INFO}}", true, true)]
    // The description may be missing only for a known tournament.
    [InlineData("{'username':'Ann','slot_active':{'uuid':'e1'}}", false, true)]
    [InlineData("{'username':'Ann','slot_active':{'uuid':'e2',INFO}}", true, false)]
    [InlineData("{'slot_result':{'uuid':'e1'},'slot_active':{'uuid':'e2',INFO}}", false, true)]
    [InlineData("{'slot_result':{'uuid':'e1'},'slot_active':{'uuid':'e2'}}", false, false)]
    [InlineData("{'slot_result':{'uuid':'e2'}}", false, false)]
    [InlineData("{'slot_result':{'uuid':'e2','status':'not.found'}}", false, true)]
    [InlineData("{'username':'Ann','slot_active':{'uuid':'e1',INFO,'scores':[]}}", false, false)]
    [InlineData("{'username':'Ann','slot_active':{'uuid':'e1',INFO,'scores':[{'u':'Bob','p':false,'ts':1,'tt':1}]}}", false, false)]
    [InlineData("{'username':'Ann','slot_active':{'uuid':'e1',INFO,'scores':[{'u':'Ann','p':true,'ts':1,'tt':1}]}}", true, true)]
    [InlineData("{'username':'Ann','slot_active':{'uuid':'e1','timezone':13,INFO}}", false, false)]
    [InlineData("{'username':'Ann','achievements':[{'trophy':'t','medal':'gold','claimed_at':1}]}", true, true)]
    [InlineData("{'username':'Ann','achievements':[{'trophy':'t','medal':'wood','claimed_at':1}]}", false, false)]
    [InlineData("{'username':'Ann','achievements':[null]}", false, false)]
    // Timestamps beyond the range of dates.
    [InlineData("{'username':'Ann','achievements':[{'trophy':'t','medal':'gold','claimed_at':900000000000000000}]}", false, false)]
    [InlineData("{'username':'Ann','slot_active':{'uuid':'e1','info':{'name':'spring','start_time':1,'end_time':900000000000000000,'trophies':[]}}}",
        false, false)]
    public void An_answer_is_accepted_only_if_it_fits_the_last_known_state(string answer, bool asFirst, bool asLater)
    {
        var builder = new SingleResponseBuilder(new RuntimeJsonProvider());
        string json = answer.Replace("INFO", Info).Replace('\'', '"');
        // BuildResponseData returns null for an answer that it rejects.
        Assert.Equal((asFirst, asLater), (builder.BuildResponseData(json, null) != null, builder.BuildResponseData(json, Known) != null));
    }

    [Fact]
    public void An_invalid_answer_is_ignored_and_the_server_is_not_asked_again_at_once()
    {
        using var stage = new SlotsStage();
        stage.Start();
        string known = stage.Saved("SlotsSingleRequest");
        // This is valid JSON, but a list instead of an object.
        stage.Reply = () => ServerResponse.Json("[]");
        int failures = 0;
        stage.Slots.BackendController.OnRequestFailed += () => failures++;
        stage.Slots.BackendController.TrySendRequestToServer(RequestReason.click);
        stage.Wait(TimeSpan.FromHours(5));
        // The two requests are the one from the start and the one from the click. The saved answer
        // must be unchanged, and the third request may follow only during the next wait.
        Assert.Equal((known, 1, 2), (stage.Saved("SlotsSingleRequest"), failures, stage.Requests.Count));
        stage.Wait(TimeSpan.FromHours(2));
        Assert.Equal(3, stage.Requests.Count);
    }

    [Theory]
    [InlineData(200)]
    [InlineData(503)]
    public void A_server_that_asks_for_an_update_in_the_past_is_not_asked_continuously(int status)
    {
        using var stage = new SlotsStage();
        stage.Start();
        // Each call needs a new stream, because reading one moves it to its end.
        stage.Reply = () => new ServerResponse(status, new MemoryStream("{}"u8.ToArray())) { Headers = { ["X-Quor-Update-Time"] = "1" } };
        stage.Slots.BackendController.TrySendRequestToServer(RequestReason.click);
        stage.Wait(TimeSpan.FromMinutes(30));
        Assert.Equal(2, stage.Requests.Count);
    }

    [Theory]
    [InlineData("SlotsSingleRequestInfo", "")]
    [InlineData("SlotsSingleRequest", "{'username':'Ann','slot_active':{'uuid':'e9'}}")]
    [InlineData("SlotsSingleRequest", "{'username':'Ann','slot_result':{'uuid':null},'slot_active':{'uuid':'e9'}}")]
    [InlineData("SlotsSavedGameResults", "[null,{'ResultId':1,'Token':'user-1','Result':{'GameInfo':null,'hasServerTimeStamp':true}}]")]
    public void A_damaged_record_does_not_exclude_the_player_from_later_tournaments(string key, string text)
    {
        using var stage = new SlotsStage();
        stage.Start();
        string? first = stage.Event?.Id;
        // The record is changed while the program runs; the next start opens the same data folder
        // and reads it. The jump of seven days brings a new tournament, which the player must be
        // able to join.
        stage.Game.App.Preferences.SetText(key, text.Replace('\'', '"'));
        stage.Start(TimeSpan.FromDays(7));
        Assert.Equal(SlotEventState.Active, stage.Event?.State);
        Assert.NotEqual(first, stage.Event?.Id);
    }

    [Fact]
    public void Equal_points_are_ranked_by_the_time_when_they_were_won()
    {
        var board = new LeaderboardData(
            [new("late", false, 50, 9), new("none", false, 0, 5), new("early", true, 50, 3), new("nothing", false, 0, 1), new("best", false, 70, 8)]);
        // More points come first, and among equal points the earlier time: early (3) is before
        // late (9). Rows with 0 points don't follow this rule, as none (5) stays before nothing
        // (1).
        Assert.Equal(["best", "early", "late", "none", "nothing"], board.data.Select(row => row.Name));
        // Both numbers count from 0 in the sorted list, not in the order received: the row at
        // index 4 was passed in at index 3.
        Assert.Equal((1, 4), (board.PlayerRank, board.data[4].ServerPosition));
        Assert.Equal(-1, new LeaderboardData([new("Bob", false, 1, 1)]).PlayerRank);
    }

    [Fact]
    public void Tags_and_line_breaks_in_a_player_name_have_no_effect()
    {
        // A size of 90 or a second line would exceed the upper limit of 40, and a name that was
        // removed entirely would miss the lower one.
        using var game = new Headless();
        string name = new LeaderboardData([new("<size=90>Ann</size>\nBob", false, 1, 1)]).data[0].Name;
        // The name takes one line of text in the usual size.
        Assert.InRange(new Node("Name", game.App.Root).Add(new Text(name, 20, 700, SKColors.Black)).PreferredSize(1000).Y, 15, 40);
    }

    [Fact]
    public void A_medal_for_millions_of_places_takes_no_extra_memory()
    {
        // Counts only this thread, so tests that run in parallel don't disturb the measurement.
        long before = GC.GetAllocatedBytesForCurrentThread();
        var places = new PlayerEntryConfig([(TrophyType.Gold, 1), (TrophyType.Copper, 1_000_000)]);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 10_000);
        // Places count from 0, while each limit is the last place counted from 1. Copper therefore
        // covers 1 to 999,999, and 1,000,000 gets nothing.
        Assert.Equal([TrophyType.Gold, TrophyType.Copper, TrophyType.Copper, TrophyType.None], new[] { 0, 1, 999_999, 1_000_000 }.Select(places.MedalFor));
    }

    [Fact]
    public void The_server_rejects_requests_without_a_valid_signature()
    {
        // The parts are joined without a separator, so the result is the SHA-256 hash of abc.
        Assert.Equal("ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad", BackendControllerBase.GetHash("a", "", "b", "", "c"));
        using var stage = new SlotsStage();
        stage.Start();
        var request = stage.Requests[0].Request;
        Assert.Equal(200, stage.Ask(request).Status);
        // The headers still carry the signature of the old body, so the server refuses the new
        // one. A body that can't be unpacked gives 400 instead.
        Assert.Equal(403, stage.Ask(request with { Body = GZipUtils.Compress(Encoding.UTF8.GetBytes("""{"games":[{"time":1,"score":1000000}]}""")) }).Status);
        Assert.Equal(400, stage.Ask(request with { Body = "no gzip"u8.ToArray() }).Status);
        var time = stage.Ask(request with { Method = "GET", Path = "timestamp", Body = [] });
        Assert.Equal((200, stage.Time.ToString()), (time.Status, time.Headers["X-Quor-Time"]));
    }

    /// <summary>
    /// A score is lowered to the nearest one that the machine pays: 999 becomes 500, and 9 becomes
    /// 0 because no payout is that small.
    /// </summary>
    [Theory]
    [InlineData(2500, 2500)]
    [InlineData(int.MaxValue, 2500)]
    [InlineData(999, 500)]
    [InlineData(9, 0)]
    public void The_server_reduces_a_score_to_one_that_the_machine_can_give(int told, int counted)
    {
        using var stage = new SlotsStage();
        stage.Start();
        // A new player owns one chip, which is enough for this pull.
        stage.Pull(told);
        stage.Game.Step(3);
        Assert.Equal(counted, stage.Event?.LocalTotalScore);
    }

    [Theory]
    [InlineData("{'user-1':null}")]
    [InlineData("{'user-1':[null,{'time':1,'score':5}]}")]
    [InlineData("null")]
    [InlineData("{'user-1':[{")]
    public void The_server_works_with_a_damaged_score_file(string content)
    {
        using var stage = new SlotsStage();
        stage.Start();
        string book = Path.Combine(stage.Game.App.Files.Folder, "damaged.json");
        File.WriteAllText(book, content.Replace('\'', '"'));
        var host = new ServerHost();
        // The server registers itself with the host, so the object needn't be kept. It needs the
        // same salt, or the signature of the recorded request would not match.
        _ = new TournamentServer(book, new SlotsServerLink().Salt, () => stage.Game.App.Clock.UtcNow, host);
        Assert.Equal(200, host.Answer(stage.Requests[0].Request with { Path = "slots/slot" }).Status);
    }

    [Fact]
    public void A_score_file_locked_by_another_program_loses_no_points()
    {
        using var stage = new SlotsStage();
        stage.Start();
        stage.EarnChip();
        stage.Pull(50);
        stage.Game.Step(3);
        var asked = stage.Requests[^1].Request with { Path = "slots/slot" };
        string book = Directory.GetFiles(Path.GetDirectoryName(stage.Game.App.Files.DataFolder) ?? "", "tournament.json").Single();
        // Writes pending data to disk, so that the second server finds the points in the file.
        stage.Game.App.Saves.Flush();

        var host = new ServerHost();
        _ = new TournamentServer(book, new SlotsServerLink().Salt, () => stage.Game.App.Clock.UtcNow, host);
        // The score file and its copy are both locked, so the server can read neither. It must
        // report an error instead of continuing with an empty list, which would lose the 50
        // points.
        using (var held = new FileStream(book, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        using (new FileStream(book + ".copy", FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            Assert.Equal(500, host.Answer(asked).Status);
        // The same server gets the same request again after the locks are released, which shows
        // that the failure left no wrong state behind.
        using var answer = new StreamReader(host.Answer(asked).Body);
        Assert.Contains("\"ts\":50", answer.ReadToEnd());
    }
}
