using System.Net;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Twinsight.LiveOps;
using Twinsight.LiveOps.Tests;
using Twinsight.Servers;
using Twinsight.Servers.Tournament;
using Twinsight.Slots;

namespace Twinsight.Game.Tests;

/// <summary>For a day all servers say anything but the truth. Whoever plays then, plays on, and when they are sound again nothing is left of it.</summary>
public sealed class LyingServersTests : IDisposable
{
    private static readonly string[] Documents = ["levels_main", "levels_prem", "preview_packs", "Balance", "Sequence", "Settings", "Content", "LiveOpsSequence", "content_main", "LiveOpsBundleData", "LiveOpsLocalizationSettings", "LiveOpsBannerData"];

    private readonly GameStage _stage = new();
    private readonly string _book = Path.GetTempFileName();

    public LyingServersTests()
    {
        File.Delete(_book);
        ServerSettings.Address = "http://features.example";
        var host = new ServerHost();
        _ = new GoalsServer(host);
        _ = new TournamentServer(_book, new SlotsServerLink().Salt, () => _stage.Game.App.Clock.UtcNow, host);
        _stage.Server.Beyond = new HttpMessageInvoker(host.AsNetwork());
        var events = new EventServer();
        _stage.Server.Files["/liveops/api/v1/event"] = Encoding.UTF8.GetBytes(new JsonObject { ["content"] = new JsonArray(events.Event.DeepClone()) }.ToJsonString());
        _stage.Server.Files["/liveops/api/coord"] = """{"content":{"api":["http://one.example/cdn"]}}"""u8.ToArray();
        foreach (var (name, pack) in events.Packs) _stage.Server.Files["/cdn/" + name] = pack;
        _stage.Config["slots_min_levels"] = 0;
    }

    public void Dispose()
    {
        _stage.Dispose();
        File.Delete(_book);
    }

    public static TheoryData<string> Lies =>
    [
        "", "null", "{}", "[]", "<html>Welcome to the hotel's network</html>", "cut in the middle", "without an end",
        "nothing is new", "the time is 9223372036854775807", "the time is -1", "the time is 253402300799", "the time is 1",
        "every value is null", "every list is empty", "every list has gaps", "every list has only gaps",
        "every number is 2147483647", "every number is -2147483648", "every number is 1e300", "every text is empty", "every text is the last day of all",
    ];

    [Theory]
    [MemberData(nameof(Lies))]
    public void Afterwards_all_is_as_before(string lie)
    {
        _stage.Start();
        _stage.Win();
        _stage.Start();
        _stage.Game.StepSeconds(3);
        string? next = Next;

        _stage.Server.Lie = (answer, truth) => Twist(lie, answer, truth);
        _stage.Start(TimeSpan.FromDays(1));
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        _stage.Get<GameModeController>().PlayRequest(GameModeType.Default, GameStartSource.Library, DifficultySelectorState.None);
        _stage.Game.StepSeconds(20);
        BelieveAgain(next);
    }

    [Theory]
    [MemberData(nameof(Lies))]
    public void Whoever_begins_on_such_a_day_misses_nothing_later(string lie)
    {
        _stage.Server.Lie = (answer, truth) => Twist(lie, answer, truth);
        _stage.Start();
        _stage.Win();
        _stage.Game.StepSeconds(20);
        _stage.Start();
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        BelieveAgain("/levels/level1");
    }

    private void BelieveAgain(string? next)
    {
        _stage.Server.Lie = null;
        _stage.Start(TimeSpan.FromDays(1));
        _stage.Game.StepSeconds(5);
        Assert.Equal(("MainScreenLibrary", next, 31), (_stage.Screen, Next, _stage.Get<LevelsContent>().TwsLevels?.levels?.Count));
        var ev = _stage.Get<LiveOpsController>().CurrentEvent;
        Assert.Equal((7, true), (ev?.Id, ev?.IsInitialized));
        Assert.Equal(SlotEventState.Active, SlotsController.Instance.EventController.CurrentEvent?.State);
        Assert.Equal(3, (_stage.Get<IMenuGoals>() as TodaysGoalsWrapper)?.Controller?.UiDataProvider.Data.Goals.Count);
        _stage.OpenLevel();
        _stage.Win();
    }

    private string? Next => _stage.Get<DefaultProgressManager>().FindActualLevel()?.ContentUrl;

    private static HttpResponseMessage Twist(string lie, HttpResponseMessage answer, byte[] truth)
    {
        if (lie == "nothing is new") return new HttpResponseMessage(HttpStatusCode.NotModified);
        if (lie.StartsWith("the time is", StringComparison.Ordinal))
        {
            string time = lie[(lie.LastIndexOf(' ') + 1)..];
            foreach (string name in (string[])["X-Quor-Time", "X-Quor-Update-Time", "x-quor-expiration-time"])
            {
                answer.Headers.Remove(name);
                answer.Headers.TryAddWithoutValidation(name, time);
            }
            return answer;
        }
        var r = new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(Twist(lie, truth)) };
        if (Environment.GetEnvironmentVariable("KEEP") != null) foreach (var h in answer.Headers) r.Headers.TryAddWithoutValidation(h.Key, h.Value); // TEMP
        return r;
    }

    private static byte[] Twist(string lie, byte[] truth)
    {
        if (lie == "without an end") return new byte[20_000_000];
        if (lie == "cut in the middle") return truth[..(truth.Length / 2)];
        if (!lie.StartsWith("every", StringComparison.Ordinal)) return Encoding.UTF8.GetBytes(lie);
        if (TwistText(lie, truth) is { } text) return text;
        var packages = new QvrResourceManager();
        if (!packages.IsValidQvr(truth)) return truth;
        var package = new QVRPackageWriter(compress: true);
        foreach (string name in Documents)
            if (packages.GetResourceString(truth, name) is { Length: > 0 } document) package.AddResource(name, () => TwistText(lie, Encoding.UTF8.GetBytes(document)) ?? []);
        return package.ToArray();
    }

    private static byte[]? TwistText(string lie, byte[] json)
    {
        try
        {
            return Encoding.UTF8.GetBytes(Change(JsonNode.Parse(json))?.ToJsonString() ?? "null");
        }
        catch (JsonException)
        {
            return null;
        }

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
