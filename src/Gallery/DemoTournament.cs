/*
 * Runs the tournament controller against an event that exists only in memory. Start creates one
 * DemoTournament and hands it to SlotsController in several roles, so that adapter, progress and
 * key-value data share one object. The other services are Silent proxies that answer with default
 * values; the one for requests also passes the response from CreateResponse to the caller's
 * callback. DemoTournamentFeature calls Start before it puts a banner or a widget, since those
 * receive only a node.
 */
using System.Reflection;
using System.Text;
using Twinsight.Slots;

namespace Twinsight.Gallery;

/// <summary>A playable tournament with made-up players and a server that answers at once.</summary>
internal sealed class DemoTournament : ISlotsAdapter, ISlotsAppStateSender, ISlotsProgressCollection, IAwardPictures, IDataProvider
{
    private const string Id = "demo";

    /// <summary>
    /// The entries at 0 and 2 must work with a number behind them, because CreateEvent reuses them
    /// for the rows after the end of this list.
    /// </summary>
    private static readonly string[] Names =
    [
        "Marigold", "slots_player_captain_waffle", "Juniper", "slots_player_otto_the_second", "slots_player_sir_hops_a_lot", "Paula", "slots_player_snail_mail",
        "Balthazar", "Theo", "slots_player_lady_marmalade",
    ];

    private readonly WindowsManager? _windows;
    private readonly Dictionary<string, object?> _data = [];
    private readonly RuntimeJsonProvider _json = new();
    private readonly int _place;
    private readonly bool _isOver;
    private readonly EventProgress _progress;

    private DemoTournament(WindowsManager? windows, int place, int oldPlace, bool isOver)
    {
        (_windows, _place, _isOver) = (windows, place, isOver);
        _progress = new EventProgress { SeenPlayerRank = oldPlace, VisitedEventScreen = isOver };
        // Marks the banner as already shown, so that it doesn't fade in.
        _progress.SetCustomValue("BannerShowed", "");
        _data["SlotsTutorialShown"] = true;
        _data["SlotsChipsCount"] = 12;
    }

    public event Action? OnAuthenticated { add { } remove { } }

    public event Action<int>? OnChipsReceived { add { } remove { } }

    public AuthUserInfo AuthUserInfo { get; } = new("demo-player");

    public int ScoreGroup => 0;

    private static long Now => new DateTimeOffset(App.Current.Clock.UtcNow).ToUnixTimeSeconds();

    /// <param name="windows">Opens the tournament's windows; null if the page opens none.</param>
    /// <param name="place">The player's current place, counted from 0.</param>
    /// <param name="oldPlace">The player's place when the leaderboard was last open; -1 if it never was.</param>
    public static SlotsController Start(WindowsManager? windows = null, int place = 4, int oldPlace = 4, bool isOver = false)
    {
        ServerSettings.Init(new ServerSettingsScrObj(new SlotsServerLink()));
        var demo = new DemoTournament(windows, place, oldPlace, isOver);
        SlotsController.Initialize(new SlotsInitializeData
        {
            Settings = new SlotsSettingsScriptable(),
            SlotsAdapter = demo,
            AppStateSender = demo,
            ProgressCollection = demo,
            DataProvider = demo,
            AwardsManager = demo,
            JsonProvider = demo._json,
            ConfigController = Silent.CreateService<IConfigController>(),
            AppController = Silent.CreateService<IQuorAppControllerImpl>(),
            AbController = Silent.CreateService<IQuorAbController>(),
            RequestsProvider = Silent.CreateService<IWebRequestProvider>(demo.CreateResponse),
        });
        return SlotsController.Instance;
    }

    public IWindowsManager? GetWindowsManager() => _windows;

    public void RequestShowFinishPopUp() { }

    public void CancelRequestShowFinishPopup() { }

    /// <summary>
    /// Returns the same object for every id. SetProgress ignores its argument, so only changes made
    /// to this object itself last.
    /// </summary>
    public EventProgress? GetProgress(string id) => _progress;

    public void SetProgress(string id, EventProgress progress) { }

    public bool DeleteProgress(string id) => false;

    /// <summary>
    /// Answers after a delay of 0.5 and never calls onFailed. The part after the last underscore
    /// picks the icon: an id ending in "_gold" gives "medal-gold". Each call draws a new texture,
    /// which ReleaseCupSprite disposes.
    /// </summary>
    public void ProvideCupSprite(string cupQgasResourceID, Action<Texture>? callback, Action? onFailed = null, bool useAssetBundle = false) =>
        Tween.Call(0.5, () => callback?.Invoke(DemoPictures.DrawIcon("medal-" + cupQgasResourceID.Split('_')[^1])));

    public void CacheCupSprite(string cupQgasResourceID, bool useAssetBundle = false) { }

    public void ReleaseCupSprite(Texture? sprite, bool useAssetBundle = false) => sprite?.Dispose();

    public void SetValue<T>(string key, T value) => _data[key] = value;

    /// <summary>
    /// The stored value must have exactly the type asked for: the chips count is stored as an int,
    /// so asking for a long returns the default. HasKey ignores the type and can be true even then.
    /// </summary>
    public T GetValue<T>(string key, T defaultValue) => _data.GetValueOrDefault(key) is T value ? value : defaultValue;

    public void Delete<T>(string key) => _data.Remove(key);

    public void DeleteAll() => _data.Clear();

    public bool HasKey<T>(string key) => _data.ContainsKey(key);

    public void ForceSave() { }

    /// <summary>
    /// Built anew for each request, so the event's start and end move along with the app's clock.
    /// </summary>
    private WebRequestResponse CreateResponse() => new()
    {
        Success = true,
        Headers = new Dictionary<string, string>(),
        Bytes = Encoding.UTF8.GetBytes(_json.ToJson(new BackendSingleResponse { username = "Player 4711", slot_active = CreateEvent() })),
    };

    private EventResponse CreateEvent()
    {
        var rows = new List<EventLeaderboardResponse>();
        for (int i = 0; i < 100; i++)
        {
            // The player's row goes in before the other row with the same index, and the others
            // from there on take the points of one place further down. With place 4, the player
            // gets PointsAt(4) and the next row PointsAt(5), so the points never rise down the
            // list. A place outside 0 to 99 adds no row for the player.
            if (i == _place) rows.Add(new EventLeaderboardResponse("Player 4711", true, PointsAt(i), i));
            // After the ten names, i % 2 * 2 alternates between entries 0 and 2: row 10 is
            // "Marigold 10", row 11 is "Juniper 11".
            rows.Add(new EventLeaderboardResponse(i < Names.Length ? Names[i] : $"{Names[i % 2 * 2]} {i}", false, PointsAt(i < _place ? i : i + 1), i));
        }
        // A finished event keeps the status "active"; only its end time, 60 seconds in the past,
        // differs from that of a running one, which has 30 hours and 59 seconds left.
        return new EventResponse
        {
            uuid = Id,
            status = "active",
            info = new EventInfoResponse
            {
                name = "spring",
                start_time = Now - 5 * 86400,
                end_time = _isOver ? Now - 60 : Now + 30 * 3600 + 59,
                trophies = [new("", "gold", 1), new("", "silver", 3), new("", "bronze", 10)],
            },
            scores = [.. rows],
        };

        // The points fall quickly at first and then slowly, and the integer division rounds them
        // down to tens: place 0 has 12400, place 1 has 8550 and place 4 has 4420.
        static int PointsAt(int place) => (int)(12400 / (1 + place * 0.45)) / 10 * 10;
    }
}

/// <summary>Adds the made-up tournament to a menu and to the screen after a won level.</summary>
internal sealed class DemoTournamentFeature : IMenuTournament, IWinTournament, IMenuBanner
{
    public IMenuBanner PutBanner(Node place)
    {
        DemoTournament.Start();
        SlotsBanner.Put(place).Show();
        return this;
    }

    public AbstractWidgetController PutWidget(Node row)
    {
        DemoTournament.Start();
        return SlotsWidgetController.Put(row);
    }

    public void ShowPendingPopUp() { }

    public void Show() { }

    public void Hide() { }

    public void Subscribe() { }

    public void Unsubscribe() { }
}

/// <summary>A stand-in for any service interface: its methods do nothing and return default values.</summary>
internal class Silent : DispatchProxy
{
    private Func<WebRequestResponse>? _answer;

    /// <param name="answer">Creates the response that is passed to the callback of each request; null never answers.</param>
    public static T CreateService<T>(Func<WebRequestResponse>? answer = null) where T : class
    {
        // The created object derives from Silent and implements T, which is why the cast below
        // works and why Silent can't be sealed. T has to be an interface, or Create throws.
        var service = Create<T, Silent>();
        if (service is Silent silent) silent._answer = answer;
        return service;
    }

    protected override object? Invoke(MethodInfo? method, object?[]? values)
    {
        // The callback runs before the requesting method returns, so callers get their answer
        // synchronously.
        if (values?.OfType<Action<WebRequestResponse>>().FirstOrDefault() is { } callback && _answer != null) callback(_answer());
        // Remote values return the default that the caller passed.
        if (method?.Name == nameof(IConfigController.GetConfigValue)) return values?[1];
        var type = method?.ReturnType ?? typeof(void);
        // Value types need a boxed default, because the proxy can't unbox null. Void counts as a
        // value type too but can't be instantiated, so it is excluded and gives null, as do the
        // remaining reference types.
        return type == typeof(string)
            ? ""
            : type.IsArray ? Array.CreateInstance(type.GetElementType()!, 0) : type.IsValueType && type != typeof(void) ? Activator.CreateInstance(type) : null;
    }
}
