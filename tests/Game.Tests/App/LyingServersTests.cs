/*
 * Runs the game against servers in the same process and falsifies their answers on the way.
 * Believe sets the lie, Twist changes headers or body, and FindAllSound ends the lie, starts a day
 * later and checks that levels, events and goals are all there. The tests of saved data work
 * differently: Play uses the features and returns the saved records, which are then damaged and
 * written back by StartWith while the game launches.
 */
using System.Net;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Twinsight.LiveOps;
using Twinsight.Servers;
using Twinsight.Servers.Tournament;
using Twinsight.Slots;

namespace Twinsight.Game.Tests;

/// <summary>Tests servers that send wrong data for a day: the player can go on playing, and once the servers are right again, nothing is lost.</summary>
/// <remarks>Also tests saved data with missing parts.</remarks>
public sealed class LyingServersTests : IDisposable
{
    /// <summary>
    /// Silence is recognized by Believe, which makes the server slow. The begun levels are kept by
    /// the StorageService and not in the preferences, so ReadSaved and StartWith treat them
    /// separately.
    /// </summary>
    private const string Silence = "no answer at all", BegunLevels = "levels_progress.dat";

    private readonly GameStage _stage = new();

    public LyingServersTests()
    {
        // Unreadable answers and records lead to these exceptions, so the stage is told to expect
        // them.
        _stage.Expect(nameof(JsonException));
        _stage.Expect(nameof(InvalidDataException));
        ServerSettings.Address = "http://features.example";
        var host = new ServerHost();
        _ = new GoalsServer(host);
        // The server reads the game's own clock, so a day skipped by a test passes for the
        // tournament too. It also shares the salt of the game's link.
        _ = new TournamentServer(Path.Combine(_stage.Folder, "tournament.json"), new SlotsServerLink().Salt, () => _stage.Game.App.Clock.UtcNow, host);
        _stage.Server.Fallback = new HttpMessageInvoker(host.AsNetwork());
        var events = new EventServer();
        // A JSON node can have only one parent, so the event is cloned before it goes into a new
        // array.
        _stage.Server.Files["/liveops/api/v1/event"] = Encoding.UTF8.GetBytes(
            new JsonObject { ["content"] = new JsonArray(events.Event.DeepClone()) }.ToJsonString());
        // The path of the address in this answer must match the /cdn/ prefix under which the packs
        // are stored below.
        _stage.Server.Files["/liveops/api/coord"] = """{"content":{"api":["http://one.example/cdn"]}}"""u8.ToArray();
        foreach (var (name, pack) in events.Packs) _stage.Server.Files["/cdn/" + name] = pack;
    }

    /// <summary>
    /// Each text is both the test's name and its instruction. Twist tells the kinds apart by how
    /// they begin and takes the last word as the value: "every number is 1e300" puts 1e300 in place
    /// of each number. Texts without a rule of their own, such as "{}", are sent as the body just
    /// as they are.
    /// </summary>
    public static TheoryData<string> Lies =>
    [
        Silence, "", "null", "{}", "[]", "<html>Welcome to the hotel's network</html>", "cut in the middle", "without an end", "nothing is new",
        "every value is null", "every list is empty", "every list has gaps", "every list has only gaps",
        "every number is 2147483647", "every number is -2147483648", "every number is 1e300",
        "every text is empty", "every text is the last day of all", "the time is -1", "the time is 9223372036854775807",
    ];

    /// <summary>
    /// The address of the next level stands for the player's progress; it is null when no level is
    /// found.
    /// </summary>
    private string? Next => _stage.Get<DefaultProgressManager>().FindActualLevel()?.ContentUrl;

    public void Dispose() => _stage.Dispose();

    [Theory]
    [MemberData(nameof(Lies))]
    public void After_a_day_of_wrong_answers_the_progress_and_all_events_are_back(string lie)
    {
        _stage.Start();
        _stage.Win();
        _stage.Start();
        _stage.Game.StepSeconds(3);
        // Level and tournament are noted while the servers still tell the truth, for the
        // comparison at the end.
        string? next = Next;
        string? week = SlotsController.Instance.EventController.CurrentEvent?.Id;
        Believe(lie);
        _stage.Start(TimeSpan.FromDays(1));
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        Assert.True(SlotsController.Instance.SlotMachineController.Spin());
        // These 100 points are earned on the day of wrong answers and must still belong to the
        // same tournament afterwards.
        SlotsController.Instance.SlotMachineController.SpinEventInvocation(100);
        // Whether the level opens is not checked, since a lie may prevent it; asking for it must
        // just not harm the progress.
        _stage.Get<GameModeController>().PlayRequest(GameModeType.Default, GameStartSource.Library, DifficultySelectorState.None);
        _stage.Game.StepSeconds(20);
        FindAllSound(next);
        Assert.Equal((week, 100),
            (SlotsController.Instance.EventController.CurrentEvent?.Id, SlotsController.Instance.EventController.CurrentEvent?.LocalTotalScore));
    }

    [Theory]
    [MemberData(nameof(Lies))]
    public void A_player_who_starts_on_a_day_of_wrong_answers_gets_everything_later(string lie)
    {
        Believe(lie);
        _stage.Start();
        _stage.Win();
        _stage.Start();
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        FindAllSound("/levels/level1");
    }

    [Theory]
    [InlineData("every value is null")]
    [InlineData("every list is empty")]
    [InlineData("every number is 2147483647")]
    public void A_package_that_could_not_be_read_is_downloaded_again_in_the_same_version(string lie)
    {
        // All other answers stay true, including those that name the version. The game therefore
        // sees no new version later and must still notice that it lacks a readable package.
        Believe(lie, onlyPackages: true);
        _stage.Start();
        _stage.Win();
        _stage.Start();
        FindAllSound("/levels/level1");
    }

    [Fact]
    public void A_missing_part_in_saved_data_never_blocks_the_menu_or_the_tournament()
    {
        var records = Play();
        string? next = Next;
        var damaged = records.ToDictionary(static record => record.Key, static record => WithHoles(JsonNode.Parse(record.Value)));
        // Round i damages every record at once, each with its own copy number i. With 3 copies of
        // one record and 5 of another there are 5 rounds, and the first record is whole in the
        // last two. The records are picked only while StartWith writes them, when i still has the
        // value of this round.
        for (int i = 0, most = damaged.Values.Max(static texts => texts.Count); i < most; i++)
        {
            StartWith(records.Select(record => (record.Key, damaged[record.Key].ElementAtOrDefault(i) ?? record.Value)));
            Assert.Equal(("MainScreenLibrary", SlotEventState.Active), (_stage.Screen, SlotsController.Instance.EventController.CurrentEvent?.State));
        }
        FindAllSound(next);
    }

    [Fact]
    public void Null_entries_in_saved_lists_lose_no_other_data()
    {
        var records = Play();
        // The whole records also pass through a start and a save, so that both sides of the
        // comparison have been written by the game in the same way.
        StartWith(records.Select(static record => (record.Key, record.Value)));
        var sound = ReadSaved();
        // Only lists that begin with an object or a text get a null entry; empty lists and lists
        // of numbers stay as they are.
        StartWith(records.Select(static record => (record.Key, record.Value.Replace("[{", "[null,{").Replace("[\"", "[null,\""))));
        // Records that were not written again still contain the null entries.
        var damaged = ReadSaved().ToDictionary(static record => record.Key, static record => record.Value.Replace("[null,", "["));
        // These values depend on the second: when a notification is due and when the events were requested.
        sound["device.notifications"] = damaged["device.notifications"];
        // A record that is absent after the damaged start fails too, because looking up its key
        // throws.
        Assert.All(sound, record => Assert.Equal(WithoutTime(record.Value), WithoutTime(damaged[record.Key])));

        static string WithoutTime(string record) => Regex.Replace(record, "\"ConfigTimeLong\":[0-9]+", "");
    }

    /// <summary>Plays each feature for a moment and returns all saved records.</summary>
    private Dictionary<string, string> Play()
    {
        _stage.Start();
        _stage.Win();
        _stage.Start();
        _stage.Game.StepSeconds(3);
        Assert.True(SlotsController.Instance.SlotMachineController.Spin());
        SlotsController.Instance.SlotMachineController.SpinEventInvocation(100);
        _stage.Get<IMenuDailyChallenge>().StartTodaysLevel();
        _stage.WaitForLevel();
        _stage.Win();
        // Leaves a level with one difference found, so that there is a begun level to save.
        _stage.OpenLevel();
        _stage.TapDifference();
        _stage.Start();
        return ReadSaved();
    }

    private Dictionary<string, string> ReadSaved()
    {
        // The file is read only after the save and another second, so that the latest values are
        // in it.
        _stage.Game.App.Preferences.Save();
        _stage.Game.StepSeconds(1);
        var saved = JsonNode.Parse(File.ReadAllText(Path.Combine(_stage.Folder, "preferences.json")))?.AsObject() ?? [];
        // Keeps entries whose key begins with 't' and whose text looks like a JSON object or list.
        // The first two characters of the key are cut off, which gives the name that SetText takes
        // in StartWith.
        var records = saved.Where(static entry => entry.Key[0] == 't' && (string?)entry.Value is ['{' or '[', ..])
            .ToDictionary(static entry => entry.Key[2..], static entry => (string?)entry.Value ?? "");
        Assert.True(new StorageService(new RuntimeJsonProvider()).LoadData<JsonObject>(BegunLevels, out var levels));
        records[BegunLevels] = levels.ToJsonString();
        return records;
    }

    private void StartWith(IEnumerable<(string Key, string Text)> records)
    {
        // Writes during the launch, before the game goes on to use the records. The handler is
        // removed afterwards, or later starts would put the old records back.
        _stage.Launched += Write;
        _stage.Start();
        _stage.Launched -= Write;

        void Write()
        {
            foreach (var (key, text) in records)
            {
                if (key == BegunLevels) new StorageService(new RuntimeJsonProvider()).SaveData(key, JsonNode.Parse(text));
                else App.Current.Preferences.SetText(key, text);
            }
        }
    }

    /// <summary>Returns copies of a record: in each copy another text, list or object is null, or another list begins with null.</summary>
    private static List<string> WithHoles(JsonNode? record)
    {
        var all = new List<string>();
        Walk(record);
        return all;

        // Changes the record in place, copies it as text and undoes the change, so each copy has
        // exactly one hole. {"a":["x"]} gives three copies: {"a":null}, {"a":[null,"x"]} and
        // {"a":[null]}.
        void Walk(JsonNode? part)
        {
            if (part is JsonObject members)
                foreach (var (name, value) in members.ToArray()) Try(value, hole => members[name] = hole);
            if (part is not JsonArray list) return;
            list.Insert(0, null);
            all.Add(record!.ToJsonString());
            list.RemoveAt(0);
            // Only the first entry is searched further, which keeps the number of copies, and so
            // of game starts, small.
            if (list.Count > 0) Try(list[0], hole => list[0] = hole);
        }

        void Try(JsonNode? value, Action<JsonNode?> put)
        {
            // Numbers and booleans are never replaced, and a value that is already null would give
            // a copy without a new hole.
            if (value is null || value.GetValueKind() is JsonValueKind.Number or JsonValueKind.True or JsonValueKind.False) return;
            put(null);
            all.Add(record!.ToJsonString());
            // The value has to be back in its place before the search goes deeper, or the copies
            // made there would lack it.
            put(value);
            Walk(value);
        }
    }

    private void Believe(string lie, bool onlyPackages = false)
    {
        _stage.Server.IsSlow = lie == Silence;
        // With onlyPackages, an answer whose true content is not a valid package passes unchanged.
        _stage.Server.ChangeAnswer = (answer, truth) => onlyPackages && !new QvrResourceManager().IsValidQvr(truth) ? answer : Twist(lie, answer, truth);
    }

    private void FindAllSound(string? next)
    {
        (_stage.Server.IsSlow, _stage.Server.ChangeAnswer) = (false, null);
        // Another day passes, so the game starts once more on a later date than the lie.
        _stage.Start(TimeSpan.FromDays(1));
        _stage.Game.StepSeconds(5);
        // The expected numbers belong to the test servers' content: 31 levels here, event 7 and 3
        // goals below.
        Assert.Equal(("MainScreenLibrary", next, 31), (_stage.Screen, Next, _stage.Get<LevelsContent>().TwsLevels?.levels?.Count));
        var ev = _stage.Get<LiveOpsController>().CurrentEvent;
        Assert.Equal((7, true), (ev?.Id, ev?.IsInitialized));
        Assert.Equal(SlotEventState.Active, SlotsController.Instance.EventController.CurrentEvent?.State);
        Assert.Equal(3, (_stage.Get<IMenuGoals>() as TodaysGoalsWrapper)?.Controller?.UiDataProvider.Data.Goals.Count);
        // Data that is merely present is not enough: the next level must also open and can be won.
        _stage.OpenLevel();
        _stage.Win();
    }

    private static HttpResponseMessage Twist(string lie, HttpResponseMessage answer, byte[] truth)
    {
        string end = lie[(lie.LastIndexOf(' ') + 1)..];
        // Claims that nothing has changed, even to a game that has not stored anything yet.
        if (lie == "nothing is new") return new HttpResponseMessage(HttpStatusCode.NotModified);
        // The status is OK for every false body, so the game can find the error only in the
        // content.
        if (!lie.StartsWith("the time", StringComparison.Ordinal))
            return new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(Twist(lie, truth)) };
        // Lies about the time leave the body true. The old header is removed first, because Add
        // would put a second value beside it.
        foreach (string name in (string[])["X-Quor-Time", "X-Quor-Update-Time"])
        {
            answer.Headers.Remove(name);
            answer.Headers.Add(name, end);
        }
        return answer;
    }

    private static byte[] Twist(string lie, byte[] truth)
    {
        if (lie == "without an end") return new byte[20_000_000];
        // Half the length is rounded down: 101 bytes become 50.
        if (lie == "cut in the middle") return truth[..(truth.Length / 2)];
        if (!lie.StartsWith("every", StringComparison.Ordinal)) return Encoding.UTF8.GetBytes(lie);
        // If Change gives no result, the true bytes are sent.
        return PackedJson.Change(truth, Change) ?? truth;

        // Objects and lists are matched before the lies about values, so "every value is null"
        // keeps the structure and empties only what lies inside it. With gaps, [1,2] becomes
        // [null,1,2]. Unchanged values are cloned because they still belong to the old tree.
        JsonNode? Change(JsonNode? value) => value switch
        {
            null => null,
            JsonObject record => new JsonObject(record.Select(entry => KeyValuePair.Create(entry.Key, Change(entry.Value)))),
            JsonArray list => new JsonArray(lie switch
            {
                "every list is empty" => [],
                "every list has gaps" => [null, .. list.Select(Change)],
                "every list has only gaps" => [null, null],
                _ => [.. list.Select(Change)],
            }),
            _ when lie == "every value is null" => null,
            _ when value.GetValueKind() == JsonValueKind.String => lie switch
            {
                "every text is empty" => "",
                "every text is the last day of all" => "9999-12-31T23:59:59Z",
                _ => value.DeepClone(),
            },
            _ when lie.StartsWith("every number", StringComparison.Ordinal) => JsonNode.Parse(lie[(lie.LastIndexOf(' ') + 1)..]),
            _ => value.DeepClone(),
        };
    }
}
