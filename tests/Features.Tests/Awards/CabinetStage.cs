using Quorvane.Extensions;
using Twinsight.Awards;
using Twinsight.Servers;
using Twinsight.Workshop;

namespace Twinsight.Features.Tests.Awards;

/// <summary>A running awards cabinet with its servers. Tests add awards as the daily challenge and the events would, and can restart it with the same
/// files.</summary>
internal sealed class CabinetStage : IAwardsAdapterChallenges, IAwardsAdapterEvents, IRequestsHeadersProvider, IDisposable
{
    private const string Picture = "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 8 8\"><path fill=\"#f00\" d=\"M0 0H8V8H0Z\"/></svg>";

    private readonly string _folder = Directory.CreateTempSubdirectory("cabinet-").FullName;
    private readonly HttpMessageInvoker _server;
    private TestApp _app = null!; // set by Open, which the constructor calls

    public CabinetStage(AwardsManagerData? saved = null)
    {
        var host = new ServerHost();
        _ = new AssetServer(Path.Combine(_folder, "assets"), host);
        _ = new AwardsServer(id => Path.Combine(_folder, "drawings", $"{id}.svg") is var file && File.Exists(file)
            ? new AwardPicture(File.GetLastWriteTimeUtc(file), size => PicturePackage.Draw(file, size))
            : null, host);
        _server = new HttpMessageInvoker(host.AsNetwork());
        Directory.CreateDirectory(Path.Combine(_folder, "drawings"));
        Open(saved);
    }

    public event OnAwardsDcProgressChanged? OnProgressChanged;
    public event Action? OnContentUpdated;
    public event Action<AwardEvent>? OnEventAwardChanged;
    public event Action<List<AwardEvent>>? OnEventAwardsChanged;

    public Headless Game { get; private set; } = null!; // set by Open

    public AwardsManager Awards { get; private set; } = null!;

    public QgasSprites Sprites { get; private set; } = null!;

    public AwardsManagerData Data => App.Current.Preferences.GetText(AwardsManager.DataKey) is { Length: > 0 } text
        ? new RuntimeJsonProvider().FromJson<AwardsManagerData>(text)!
        : new();

    public AwardsManagerSettings Settings { get; set; } = new()
    {
        Options = ActiveOptions.Challenges | ActiveOptions.Events,
        ShowNewAwardsBadges = true,
        EnabledSwipes = true
    };

    /// <summary>The completed days of each month that the calendar reports at every start.</summary>
    public List<(int Year, int Month, int Days)> Calendar { get; } = [];

    /// <summary>The event awards that were won before the cabinet existed.</summary>
    public List<AwardEvent> Earlier { get; } = [];

    /// <summary>The requests to the servers: path and query.</summary>
    public List<string> Asked { get; } = [];

    /// <summary>Returns the response to use instead of the server's own for a request; null to ask the server.</summary>
    public Func<string, HttpResponseMessage?> Instead { get; set; } = static _ => null;

    /// <summary>The analytics events: a name and its JSON.</summary>
    public List<string> Noted { get; } = [];

    /// <summary>The awards whose pictures were loaded. Those that failed have a minus.</summary>
    public List<string> Pictures { get; } = [];

    public string PackagesFolder => Path.Combine(Game.App.Files.DataFolder, "Awards", "Graphics");

    string IRequestsHeadersProvider.QAID => "";
    string IRequestsHeadersProvider.QUID => "";
    int IRequestsHeadersProvider.RAM => 1;
    string IRequestsHeadersProvider.Platform => "";
    string IRequestsHeadersProvider.AppVersion => "";
    string IRequestsHeadersProvider.ScreenResolution => "";
    string IRequestsHeadersProvider.Locale => "";

    /// <summary>Starts the program, or restarts it.</summary>
    public void Open(AwardsManagerData? saved = null, Device? device = null)
    {
        Game?.Dispose();
        Game = new Headless(dataFolder: Path.Combine(_folder, "player"), device: device, network: new StandInNetwork(Answer));
        Game.App.Http.ReachabilityOverride = Reachability.LocalNetwork;
        ServerSettings.Address = "http://server";
        var nativeModules = NativeModules.Install();
        var analytics = new NativeModule();
        analytics.AddAction<string, string>("AnalyticsSendEvent", (name, json) => Noted.Add($"{name} {json}"));
        nativeModules.Add(nameof(AndroidModule.Analytics), analytics);
        var stability = new NativeModule();
        stability.AddFunction("GetAvailableDiskMemoryBytes", static () => 5_000_000L);
        nativeModules.Add(nameof(AndroidModule.Stability), stability);

        var json = new RuntimeJsonProvider();
        var dataProvider = new DevicePrefsDataProvider(json);
        new ThemeManager().Init(dataProvider, ThemeFiles.Load());
        if (saved != null) dataProvider.SetValue(AwardsManager.DataKey, saved);
        var link = new QGASServerLink();
        link.SetLink("http://server/api/v1/");
        Sprites = new QgasSprites(new ResourcesProvider(link, json, this));
        _app = new TestApp();
        Awards = new AwardsManager();
        Awards.AwardLoaded += Pictures.Add;
        Awards.AwardLoadFail += (_, id) => Pictures.Add("-" + id);
        Awards.Init(new AwardsManagerSetup(dataProvider, json, _app, new Node("Device").Add(new QuorUtilsAndroid()), this, this, Sprites), Settings);
    }

    /// <summary>Creates pictures for awards of live events.</summary>
    public void Draw(params IEnumerable<int> awards)
    {
        foreach (int award in awards) File.WriteAllText(Path.Combine(_folder, "drawings", award + ".svg"), Picture);
    }

    /// <summary>Adds a picture to the asset server.</summary>
    public void DrawAsset(string id)
    {
        string drawing = Path.Combine(_folder, id + ".svg");
        File.WriteAllText(drawing, Picture);
        Files.Replace(Path.Combine(_folder, "assets", id + ".qvr"), Workshop.PicturePackage.Create([(Workshop.PicturePackage.OnlyName, drawing, 8)]));
    }

    public void TellDays(int year, int month, int days) => OnProgressChanged?.Invoke(year, month, days);

    public void TellNewPictures() => OnContentUpdated?.Invoke();

    public void Win(AwardEvent award) => OnEventAwardChanged?.Invoke(award);

    public void Win(params IEnumerable<AwardEvent> awards) => OnEventAwardsChanged?.Invoke([.. awards]);

    /// <summary>Reports the start or the end of a session.</summary>
    public void Tell(QuorSessionState state) => _app.Tell(state);

    /// <summary>Creates an award of a tournament if a picture is given, otherwise one of a live event.</summary>
    public static AwardEvent Make(int id, int day = 1, string? resource = null, AwardState state = AwardState.Accepted) => new()
    {
        id = id.ToString(), award_type = AwardType.Event, state = state, received_timestamp = new DateTime(2024, 1, 1).AddDays(day).ToSecondsPrecision(),
        EventType = resource == null ? AwardEventType.LiveOps : AwardEventType.Tournaments, resource_id = resource ?? "", localization_key = "um_slots_title",
    };

    public void Dispose()
    {
        Game.Dispose();
        _server.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    IReadOnlyList<(int Year, int Month, int CompletedDays)>? IAwardsAdapterChallenges.Migrate() => null;

    void IAwardsAdapterChallenges.ReadyToListen()
    {
        foreach (var (year, month, days) in Calendar) TellDays(year, month, days);
    }

    bool IAwardsAdapterChallenges.OpenCalendar(int year, int month) => false;

    bool IAwardsAdapterChallenges.UseAssetBundlesForCupsImage() => false;

    string IAwardsAdapterChallenges.GetCupAssetIdForMonth(DateTime date) => $"cup_{date.Month}";

    IReadOnlyList<AwardEvent>? IAwardsAdapterEvents.Migrate() => Earlier;

    void IAwardsAdapterEvents.ReadyToListen() { }

    IReadOnlyList<(string Id, AwardEventType Type, string ResourceId)>? IAwardsAdapterEvents.MigrateLocalAwards() =>
        [("7", AwardEventType.Tournaments, "medal")];

    private Task<HttpResponseMessage> Answer(HttpRequestMessage message, CancellationToken stop)
    {
        string question = message.RequestUri!.PathAndQuery; // a request always has an address
        Asked.Add(question);
        return Instead(question) is { } other ? Task.FromResult(other) : _server.SendAsync(message, stop);
    }

    private sealed class TestApp : QuorAppController
    {
        public void Tell(QuorSessionState state) => OnSessionStateChanged(state);
    }
}
