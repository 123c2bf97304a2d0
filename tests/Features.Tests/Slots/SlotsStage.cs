using System.Text;
using System.Text.Json.Nodes;
using Twinsight.Servers;
using Twinsight.Servers.Tournament;
using Twinsight.Slots;

namespace Twinsight.Features.Tests.Slots;

/// <summary>The tournament without the rest of the game, but with its real server, which can be made unavailable.</summary>
/// <remarks>The clock starts on a Friday morning. Calling <see cref="Start"/> again restarts the program for the same player.</remarks>
internal sealed class SlotsStage : IDisposable, ISlotsAdapter, ISlotsAppStateSender, ISlotsProgressCollection, IAwardPictures
{
    private readonly string _folder = Directory.CreateTempSubdirectory("twinsight-").FullName;
    private readonly ServerHost _host = new(), _door = new();
    private readonly Dictionary<string, EventProgress> _progress = [];
    private Headless? _game;
    private TimeSpan _shift;

    public SlotsStage()
    {
        _ = new TournamentServer(Path.Combine(_folder, "tournament.json"), new SlotsServerLink().Salt, () => Now + ServerAhead, _host);
        _door.Add("slots", request =>
        {
            Requests.Add(new Sent(request));
            if (!HasTime && request.Path == "timestamp") return ServerResponse.NotFound;
            return Failure is var (status, text) && status > 0
                ? new ServerResponse(status, new MemoryStream(Encoding.UTF8.GetBytes(text)))
                : Reply?.Invoke() ?? Ask(request);
        });
    }

    public event Action? OnAuthenticated;

    public event Action<int>? OnChipsReceived;

    /// <summary>The size of the screen from the next start on; null for the default.</summary>
    public Vector2? Size { get; set; }

    public Headless Game => _game ?? throw new InvalidOperationException("The program is not running; start it first.");

    public JsonObject Config { get; } = [];

    public string User { get; set; } = "user-1";

    /// <summary>The player's display name.</summary>
    public string? Name { get; set; }

    public AuthUserInfo AuthUserInfo => new(User, Name);

    public int ScoreGroup => 0;

    /// <summary>Whether the server has an address that returns only the time.</summary>
    public bool HasTime { get; set; } = true;

    /// <summary>Whether the server receives requests but never answers.</summary>
    public bool IsSilent { get; set; }

    /// <summary>How far the server's clock is ahead of the player's.</summary>
    public TimeSpan ServerAhead { get; set; }

    /// <summary>The error that the server returns instead of its real answer; status 0 for none.</summary>
    public (int Status, string Text) Failure { get; set; }

    /// <summary>Returns the answer to use instead of the real server's; null to ask the server.</summary>
    public Func<ServerResponse>? Reply { get; set; }

    public List<Sent> Requests { get; } = [];

    /// <summary>The medals that were added to the awards cabinet.</summary>
    public List<AwardEvent> Medals { get; } = [];

    /// <summary>How often the game was asked to show the end of a tournament.</summary>
    public int FinishRequests { get; private set; }

    /// <summary>The window manager for the tournament's windows. A test sets it to see the windows.</summary>
    public WindowsManager? Windows { get; set; }

    public SlotsController Slots => SlotsController.Instance;

    public SlotEvent? Event => Slots.EventController.CurrentEvent;

    public long Time => new DateTimeOffset(Now).ToUnixTimeSeconds();

    private DateTime Now => Game.App.Clock.UtcNow;

    public void Start(TimeSpan later = default)
    {
        _shift += later + (_game == null ? TimeSpan.Zero : TimeSpan.FromSeconds(_game.App.Clock.RealNow));
        _game?.Dispose();
        var server = new HttpMessageInvoker(_door.AsNetwork());
        var network = new StandInNetwork(async (message, stop) =>
        {
            var answer = await server.SendAsync(message, stop);
            if (IsSilent) await Task.Delay(Timeout.Infinite, stop);
            return answer;
        });
        _game = new Headless(Size, dataFolder: _folder, network: network) { TimeShift = _shift };
        var panels = new TestPanels();
        DesktopModules.Install(new PlatformSettings { Config = Config.DeepClone().AsObject() }, panels);
        ServerSettings.Address = "http://features.example";
        ServerSettings.Init(new ServerSettingsScrObj(new SlotsServerLink()));
        var json = new RuntimeJsonProvider();
        var app = new QuorAppController();
        app.Initialize();
        if (panels.Pages.Count > 0) panels.Choose(PanelChoice.Accept);
        var config = new QuorConfig();
        config.Initialize(json, false);
        var tests = new QuorAbController();
        tests.Initialize();
        Game.Step(5);
        Requests.Clear();
        bool isOn = SlotsController.Initialize(new SlotsInitializeData
        {
            Settings = new SlotsSettingsScriptable(),
            SlotsAdapter = this,
            AppStateSender = this,
            ProgressCollection = this,
            ConfigController = config,
            DataProvider = new DevicePrefsDataProvider(json),
            JsonProvider = json,
            RequestsProvider = new LumenWebRequestProvider(RoutineManager.Instance, useGzipCompression: true),
            AppController = app,
            AbController = tests,
            AwardsManager = this,
        });
        if (isOn) Slots.EventController.ApplyReward += Medals.Add;
        Game.Step(3);
    }

    /// <summary>Simulates a power cut: data that was not yet on disk is lost.</summary>
    public void CutPower()
    {
        string file = Path.Combine(_folder, "preferences.json");
        var saved = File.ReadAllBytes(file);
        Game.Dispose();
        File.WriteAllBytes(file, saved);
    }

    /// <summary>Lets time pass in large steps.</summary>
    public void Wait(TimeSpan time)
    {
        for (int minute = 0; minute < time.TotalMinutes; minute++)
        {
            Game.TimeShift += TimeSpan.FromMinutes(1);
            Game.App.Step(60);
        }
        Game.Step(2);
    }

    /// <summary>Reports a won level, which earns a chip.</summary>
    public void EarnChip() => OnChipsReceived?.Invoke(1);

    /// <summary>Pulls the lever and reports the given score, whatever the reels show. Returns false without chips.</summary>
    public bool Pull(int score)
    {
        // Players can't pull twice within a second.
        Game.StepSeconds(1.5);
        if (!Slots.SlotMachineController.Spin()) return false;
        Slots.SlotMachineController.SpinEventInvocation(score);
        return true;
    }

    /// <summary>Sends a request to the real server.</summary>
    public ServerResponse Ask(ServerRequest request) => _host.Answer(request with { Path = "slots/" + request.Path });

    public void ChangeUser(string user)
    {
        User = user;
        OnAuthenticated?.Invoke();
        Game.Step(3);
    }

    public string Saved(string key) => Game.App.Preferences.GetText(key);

    public void Dispose()
    {
        _game?.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    IWindowsManager? ISlotsAdapter.GetWindowsManager() => Windows ??= WindowsManager.Create("Windows");

    void ISlotsAdapter.RequestShowFinishPopUp() => FinishRequests++;

    void ISlotsAdapter.CancelRequestShowFinishPopup() { }

    EventProgress? ISlotsProgressCollection.GetProgress(string id) => _progress.GetValueOrDefault(id);

    void ISlotsProgressCollection.SetProgress(string id, EventProgress progress) => _progress[id] = progress;

    bool ISlotsProgressCollection.DeleteProgress(string id) => _progress.Remove(id);

    void IAwardPictures.ProvideCupSprite(string cupQgasResourceID, Action<Texture>? callback, Action? onFailed, bool useAssetBundle) { }

    void IAwardPictures.CacheCupSprite(string cupQgasResourceID, bool useAssetBundle) { }

    void IAwardPictures.ReleaseCupSprite(Texture? sprite, bool useAssetBundle) { }

    /// <summary>A request that has reached the server.</summary>
    public sealed record Sent(ServerRequest Request)
    {
        public string Action => Request.Header("X-Quor-Action");

        public string Json => Encoding.UTF8.GetString(GZipUtils.DecompressWeb(Request.Body) ?? []);
    }
}
