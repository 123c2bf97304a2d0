using System.Text;
using Twinsight.Servers;
using Twinsight.TodaysGoals;

namespace Twinsight.Features.Tests.TodaysGoals;

/// <summary>The daily goals without the rest of the game, with their own server in memory. Tests can replace each file of the server.</summary>
internal sealed class GoalsStage : IDisposable
{
    public const string Address = "http://game.example", Balance = "/goals/api/v1/tdg-balance", Packs = "/goals/api/v1/tdg-content",
        Coord = "/goals/api/v1/coord";

    private static readonly RuntimeJsonProvider Json = new();

    private readonly string _folder = Directory.CreateTempSubdirectory("twinsight-").FullName;
    private readonly HttpMessageInvoker _server;
    private Headless? _game;
    private TodaysGoalsController? _goals;
    private TimeSpan _shift;

    public GoalsStage()
    {
        var host = new ServerHost();
        _ = new GoalsServer(host);
        _server = new HttpMessageInvoker(host.AsNetwork());
    }

    /// <summary>The files that replace the server's own ones, by path.</summary>
    public Dictionary<string, byte[]> Files { get; } = [];

    /// <summary>The beginnings of paths and addresses that don't answer.</summary>
    public List<string> Dead { get; } = [];

    /// <summary>The requests since the last start, each with its path and headers.</summary>
    public List<(string Path, Dictionary<string, string> Headers)> Asked { get; } = [];

    public IEnumerable<string> Downloads => Asked.Select(request => request.Path).Where(path => !path.Contains("/api/"));

    public Headless Game => _game ?? throw new InvalidOperationException("The program is not running; start it first.");

    public TodaysGoalsController Goals => _goals ?? throw new InvalidOperationException("The program is not running; start it first.");

    public TodaysGoalsUiDataProvider Ui => Goals.UiDataProvider;

    public FakeGame Player { get; private set; } = new();

    public bool IsSilent { get; set; }

    /// <summary>Returns the analytics reports with the given name as JSON, including those of earlier starts.</summary>
    public string[] Reports(string name)
    {
        string file = Path.Combine(_folder, "logs", "events.log");
        return File.Exists(file) ? [.. File.ReadLines(file).Where(line => line.Contains($" {name} ")).Select(line => line[line.IndexOf('{')..])] : [];
    }

    public T Saved<T>(string key) where T : new() => new DevicePrefsDataProvider(Json).GetValue(key, new T());

    public string PathOf(string package) => Path.Combine(Game.App.Files.DataFolder, "Quorvane", "todaysgoals", package);

    /// <summary>Starts the program some days after the last start, and waits until it has loaded its files.</summary>
    public void Start(double days = 0, double seconds = 1)
    {
        _shift += TimeSpan.FromDays(days);
        _game?.Dispose();
        Asked.Clear();
        _game = new Headless(dataFolder: _folder, network: new StandInNetwork(Answer)) { TimeShift = _shift };
        ServerSettings.Address = Address;
        // Without the player's consent nothing is reported.
        _game.App.Preferences.SetInt("device.consent", 1);
        DesktopModules.Install(new PlatformSettings(), new TestPanels());
        Player = new FakeGame { IsReachable = Player.IsReachable };
        _goals = new TodaysGoalsController(new TodaysGoalsInitializationData(
            new TodaysGoalsSettings(), new DevicePrefsDataProvider(Json), Player, Player, Json, Player, LocalizationController.Load(), new FakeDevice(),
            () => IsSilent, () => ["one", "two"]));
        _goals.Count();
        _goals.Initialize();
        _game.StepSeconds(seconds);
    }

    /// <summary>Replaces the server's level packs. Each pack has a number and a list of levels.</summary>
    public void ServePacks(params (int Number, string[] Levels)[] packs)
    {
        foreach (var (number, levels) in packs) Files[$"/goals/cdn/packs/{number}.qvr"] = Pack(("Content", Json.ToJson(new { Content = levels })));
        ServeList(packs.Select(pack => (pack.Number, $"/packs/{pack.Number}.qvr", "1")), packs.Max(pack => pack.Number));
    }

    public void ServeList(IEnumerable<(int Number, string Url, string Version)> packs, int last) =>
        Files[Packs] = Bytes(Json.ToJson(
            new { content = packs.Select(pack => new { sequence = pack.Number, url = pack.Url, updated_at = pack.Version }), max_sequence = last }));

    public void ServeBalance(string url, string version) => Files[Balance] = Bytes(Json.ToJson(new { url, updated_at = version }));

    public static byte[] Bytes(string text) => Encoding.UTF8.GetBytes(text);

    public static byte[] Pack(params (string Name, string Text)[] documents)
    {
        var package = new QVRPackageWriter(compress: true);
        foreach (var (name, text) in documents) package.AddResource(name, () => Bytes(text));
        return package.ToArray();
    }

    public void Dispose()
    {
        _game?.Dispose();
        _server.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private async Task<HttpResponseMessage> Answer(HttpRequestMessage message, CancellationToken stop)
    {
        string address = message.RequestUri!.OriginalString, path = message.RequestUri.AbsolutePath; // HttpRequest always has an address
        Asked.Add((path, message.Headers.ToDictionary(header => header.Key, header => string.Join(", ", header.Value))));
        if (Dead.Exists(dead => path.StartsWith(dead, StringComparison.Ordinal) || address.StartsWith(dead, StringComparison.Ordinal)))
            throw new HttpRequestException(HttpRequestError.ConnectionError);
        if (!Files.TryGetValue(path, out byte[]? file)) return await _server.SendAsync(message, stop).ConfigureAwait(false);
        // The list of packs is sent in pages. A page starts with the requested pack.
        string tag = Convert.ToHexString(System.Security.Cryptography.SHA256.HashData(file))[..8];
        if (message.Headers.TryGetValues("x-quor-offset", out var offset)) (file, tag) = (PageOf(file, int.Parse(offset.Single())), tag + offset.Single());
        bool isKnown = message.Headers.TryGetValues("If-None-Match", out var known) && known.Contains(tag);
        var answer = new HttpResponseMessage(isKnown ? System.Net.HttpStatusCode.NotModified : System.Net.HttpStatusCode.OK)
        {
            Content = new ByteArrayContent(isKnown ? [] : file)
        };
        answer.Headers.Add("x-quor-etag", tag);
        return answer;
    }

    private static byte[] PageOf(byte[] list, int first)
    {
        var all = Json.FromJson<TodaysGoalsBackendContentModel>(Encoding.UTF8.GetString(list));
        return Bytes(Json.ToJson(all! with { content = [.. all.content!.Where(pack => pack.sequence >= first).Take(2)] })); // written by the test
    }
}

/// <summary>A stand-in for the game, with the interfaces that the daily goals use.</summary>
internal sealed class FakeGame : ITodaysGoalsAppStateSender, ITodaysGoalsChecker, ITodaysGoalsNotificationAdapter
{
    public event Action<string, float>? LevelProgressChanged;

    public event Action<string, int, string>? LevelCompleted;

    public event Action<string, string>? LevelStarted;

    public event Action<string, int>? EventHandled;

    public event Action<int>? ActivityChanged;

    public event Action? NotificationsRequest;

    public int LevelsComplete { get; set; } = 10;

    public int SecretLevelsPerDayCount => 1;

    public int CompletedSecretLevelsCountForToday => 0;

    /// <summary>Returns whether the player can reach a goal with this number of levels; true for all goals by default.</summary>
    public Func<string, int, bool> IsReachable { get; set; } = static (_, _) => true;

    /// <summary>The requested secret levels, and the reasons why there was none.</summary>
    public List<string> Requests { get; } = [];

    public List<IReadOnlyList<TodaysGoalsNotification>> Reminders { get; } = [];

    public void Do(string goal, int amount = 1) => EventHandled?.Invoke(goal, amount);

    /// <summary>Reaches all goals of the day.</summary>
    public void DoAll(TodaysGoalsWidgetModel goals)
    {
        foreach (var goal in goals.Goals) Do(goal.Id, goal.Goal);
    }

    public void WinLevels(int count) => ActivityChanged?.Invoke(count);

    /// <summary>Plays the secret level that was requested last.</summary>
    public void PlaySecretLevel(float progress = 1)
    {
        LevelStarted?.Invoke(Requests[^1], "default");
        LevelProgressChanged?.Invoke(Requests[^1], progress);
        if (progress == 1) LevelCompleted?.Invoke(Requests[^1], 42, "default");
    }

    public void PlanNotices() => NotificationsRequest?.Invoke();

    public void RequestLevelStart(string levelId) => Requests.Add(levelId);

    public void RequestLevelStartError(TodaysGoalsPopupData popupData) => Requests.Add(popupData.Reason.ToString());

    public bool IsGoalAvailable(string id, int value) => IsReachable(id, value);

    public void AddNotifications(IReadOnlyList<TodaysGoalsNotification> data) => Reminders.Add(data);
}

internal sealed class FakeDevice : IRequestsHeadersProvider
{
    public string QAID => "device";

    public string QUID => "player";

    public int RAM => 4096;

    public string Platform => "android";

    public string AppVersion => "3.9";

    public string ScreenResolution => "1080x1920";

    public string Locale => "en";
}
