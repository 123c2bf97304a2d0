using System.Collections.Concurrent;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Twinsight.Framework.Net.ContentSystem;
using Twinsight.Game;
using Twinsight.Servers;
using Twinsight.Servers.Tournament;
using Twinsight.Slots;

namespace Twinsight.Bench.Soak;

/// <summary>The game's own servers, which run in the test's process and give out small levels instead of painted ones.</summary>
/// <remarks>They can also simulate remote servers: with the correct time, new content every few days, and outages.</remarks>
internal sealed partial class TestServers
{
    /// <summary>The URL paths of the features' servers.</summary>
    public static readonly string[] Services = [EventsServer.Path, GoalsServer.ServerPath, "slots", "awards", AssetServer.ApiPath];

    // More levels than any player wins in a month.
    public const int Ladder = 500;

    private const string Address = "http://features.example", List = "/versions/2.7.0/levels_main.qvr";
    private const int Premium = 100, Pictures = 8;

    // Few enough that some players finish several packs in a month.
    private const int LevelsOfGoalPack = 2;

    // The packages are the same for all players, so each one is built only once.
    private static readonly ConcurrentDictionary<string, byte[]> Packed = new();

    private static readonly Lazy<byte[]> Picture = new(static () => SmallPictures.Pack(MovingPicture()));

    private readonly GameStage _stage;
    private readonly PlayerClock _clock;
    private readonly Random _random;
    private readonly byte[] _level;
    private readonly ServerHost _host = new();
    private readonly Dictionary<string, int> _answersLeft = [];
    private string? _renewed;
    private int _ladder;

    /// <param name="differences">The number of differences in each level.</param>
    /// <param name="ladder">The number of levels on the ladder at the start.</param>
    public TestServers(GameStage stage, PlayerClock clock, Random random, int differences, int ladder = Ladder)
    {
        (_stage, _clock, _random, _level) = (stage, clock, random, SmallLevels.Pack(eachSide: differences / 2));
        KnowsTime = random.Next(2) == 0;
        stage.Launched += SetAddresses;
        RestorePictures();
        // The game plays these built-in levels when it can't load the lists.
        var lists = new GameGlobalSettings();
        foreach (string list in (ReadOnlySpan<string>)[lists.LevelsJson12Diff, lists.LevelsPremium])
            foreach (var level in new RuntimeJsonProvider().FromJson<Game.Levels>(list)?.levels ?? []) SmallLevels.Add(stage.Server, level.ContentUrl);
        AddLevels(ladder);

        _ = new AssetServer(Path.Combine(AppContext.BaseDirectory, "assets"), _host);
        _ = new GoalsServer(_host, () => GoalPacks, LevelsOfGoalPack);
        var events = new EventsServer(AppContext.BaseDirectory, () => stage.Game.App.Clock.LocalNow - PlayerAhead, _host);
        _ = new AwardsServer(events.FindAward, _host);
        _ = new TournamentServer(
            Path.Combine(stage.Folder, "tournament.json"), new SlotsServerLink().Salt, () => stage.Game.App.Clock.UtcNow - PlayerAhead, _host);
        foreach (string folder in (ReadOnlySpan<string>)["events", "tdg"]) _host.Add(folder, _ => new ServerResponse(200, new MemoryStream(_level)));

        var network = new HttpMessageInvoker(_host.AsNetwork());
        stage.Server.Fallback = new HttpMessageInvoker(new StandInNetwork(async (request, stop) =>
        {
            string path = request.RequestUri?.AbsolutePath ?? "";
            if (IsAway(path)) throw new HttpRequestException("The server is away.");
            bool isPack = path.Contains("/packs/", StringComparison.Ordinal);
            if (isPack && Packed.TryGetValue(path, out byte[]? known))
                return new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(Other?.Change(path, known) ?? known) };
            var answer = await network.SendAsync(request, stop).ConfigureAwait(false);
            if (isPack && answer.IsSuccessStatusCode) Packed[path] = await answer.Content.ReadAsByteArrayAsync(stop).ConfigureAwait(false);
            if (_renewed != null && path == $"/{EventsServer.Path}/api/v1/event")
                answer.Content = new StringContent(Version.Replace(await answer.Content.ReadAsStringAsync(stop).ConfigureAwait(false), _renewed));
            if (Other != null && path.StartsWith($"/{EventsServer.Path}/", StringComparison.Ordinal))
                answer.Content = new ByteArrayContent(Other.Change(path, await answer.Content.ReadAsByteArrayAsync(stop).ConfigureAwait(false)));
            return answer;
        }));
    }

    /// <summary>Whether the servers know the correct time, like remote ones. Servers inside the game use the player's clock, which may be wrong.</summary>
    public bool KnowsTime { get; }

    /// <summary>Random changes to the game's events; null for none.</summary>
    public RandomEvents? Other { get; init; }

    /// <summary>The number of packs with secret levels.</summary>
    public int GoalPacks { get; set; } = 1;

    /// <summary>Whether no server has been told to stop answering.</summary>
    public bool AllAnswer => _answersLeft.Count == 0;

    private TimeSpan PlayerAhead => KnowsTime ? _clock.Ahead : TimeSpan.Zero;

    /// <summary>Adds new levels at the end of the ladder.</summary>
    public void AddLevels(int count)
    {
        var files = _stage.Server.Files;
        SmallLevels.Serve(_stage.Server, _ladder += count, Premium);
        files[List + ".version"] = Encoding.UTF8.GetBytes($"{_ladder}");
        // Each group of an A/B test has its own list of levels.
        foreach (var test in typeof(AbTests).GetNestedTypes())
            foreach (string group in test.GetEnumNames())
                foreach (string end in (ReadOnlySpan<string>)["", ".version"]) files[$"/ab_tests/{test.Name}/{group}/levels_main.qvr{end}"] = files[List + end];
        foreach (string address in files.Keys.Where(static address => address.EndsWith(".zip", StringComparison.Ordinal)).ToArray()) files[address] = _level;
    }

    /// <summary>Makes all pictures in pieces available.</summary>
    public void RestorePictures() => SmallPictures.Serve(_stage.Server, [.. Enumerable.Repeat(Picture.Value, Pictures)]);

    /// <summary>Removes or damages one of the pictures in pieces. Returns its path.</summary>
    public string DamagePicture()
    {
        // Only odd numbers, because after two missing pictures in a row the game concludes that there are no more.
        string picture = SmallPictures.PathOf(_random.Next(1, Pictures / 2) * 2 + 1);
        if (_random.Next(2) == 0) _stage.Server.Files[picture + ".bundle"] = [1, 2, 3];
        else _stage.Server.Files.Remove(picture + ".bundle");
        return picture;
    }

    /// <summary>Marks the packages of all events as changed on the given day, so that the game loads them again.</summary>
    public void RenewEvents(DateTime day) => _renewed = $"\"updated_at\":\"{day:yyyy-MM-dd'T'HH:mm:ss'Z'}\"";

    /// <summary>Lets a server answer a few more requests, and then none until <see cref="ResumeAnswering"/>.</summary>
    public void StopAnswering(string service, int answersLeft) => _answersLeft[service] = answersLeft;

    public void ResumeAnswering() => _answersLeft.Clear();

    /// <summary>Returns the current player's points in a tournament, and the id of the trophy; null while the tournament runs or if there is none.</summary>
    public (int Points, string? Trophy) ResultOf(string tournament)
    {
        var app = QuorAppControllerTws.Instance;
        string hash = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(tournament + app.Quid + new SlotsServerLink().Salt)));
        var headers = new Dictionary<string, string> { ["X-Quor-Quid"] = app.Quid, ["X-Quor-State"] = tournament, ["X-Quor-Hash"] = hash };
        using var text = new StreamReader(_host.Answer(new ServerRequest("POST", "features.example", "slots/slot", headers, [])).Body);
        var answer = JsonNode.Parse(text.ReadToEnd());
        var result = answer?["slot_result"] ?? answer?["slot_active"];
        var own = result?["scores"]?.AsArray().FirstOrDefault(static row => row?["p"]?.GetValue<bool>() == true);
        return (own?["ts"]?.GetValue<int>() ?? 0, result?["achievements"]?[0]?["trophy"]?.ToString());
    }

    /// <summary>Sets the addresses of the servers in a game that is starting.</summary>
    private static void SetAddresses()
    {
        ServerSettings.Address = Address;
        QgasExtensions.ProductionLink = $"{Address}/{AssetServer.ApiPath}/";
    }

    private bool IsAway(string path)
    {
        string service = Services.FirstOrDefault(service => path.StartsWith($"/{service}/", StringComparison.Ordinal)) ?? "";
        if (!_answersLeft.TryGetValue(service, out int left)) return false;
        _answersLeft[service] = Math.Max(0, left - 1);
        return left == 0;
    }

    /// <summary>Creates a picture in pieces with two animations that run when it is finished.</summary>
    private static BundleNode MovingPicture()
    {
        var picture = SmallPictures.CreatePicture();
        foreach (bool isSmooth in (ReadOnlySpan<bool>)[false, true])
            picture.children.Add(new BundleNode
            {
                name = $"Flag {isSmooth}", y = 200, order = 200, picture = "small",
                effect = new BundleEffect { frames = ["small", "small"], smooth = isSmooth, fade = isSmooth },
            });
        return picture;
    }

    [GeneratedRegex("\"updated_at\":\"[^\"]*\"")]
    private static partial Regex Version { get; }
}
