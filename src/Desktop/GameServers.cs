using System.Net.Sockets;
using Twinsight.Servers;
using Twinsight.Servers.Tournament;
using Twinsight.Slots;
using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Levels;

namespace Twinsight.Desktop;

/// <summary>Joins the game to its servers: to those that the settings name, else to its own, which run inside the program until it ends.</summary>
internal sealed class GameServers : Component
{
    // Nobody answers there: whoever asks fails at once, as without a network.
    private const string Nowhere = "http://127.0.0.1:0";

    // Some four hundred levels: more than a player comes back to.
    private const long MostPainted = 300_000_000;

    // Also the gallery's; what was painted for one of them serves the other.
    private readonly string _levels = Path.Combine(App.Current.Files.Folder, "levels");
    private readonly string _tournament = Path.Combine(App.Current.Files.DataFolder, "tournament.json");
    private readonly Clock _clock = App.Current.Clock;
    private readonly Workers _workers = App.Current.Workers;
    private readonly ServerAddresses _addresses;
    private readonly Func<ServerHost, LoopbackListener> _listen;
    private readonly Lock _ending = new();
    private readonly CancellationTokenSource _stop = new();
    private LoopbackListener? _listener;
    private bool _isOver;

    private GameServers(ServerAddresses addresses, Func<ServerHost, LoopbackListener> listen) => (_addresses, _listen) = (addresses, listen);

    /// <summary>Whether it is known where the servers are: a few frames after the start. Clients that are made earlier wait for it.</summary>
    public bool AreReady { get; private set; }

    /// <param name="listen">Opens the door to the program's own servers; a test may keep it shut.</param>
    public static GameServers Start(ServerAddresses addresses, Func<ServerHost, LoopbackListener>? listen = null)
    {
        var node = new Node(nameof(GameServers));
        node.KeepForever();
        return node.Add(new GameServers(addresses, listen ?? (static host => new LoopbackListener(host))));
    }

    /// <summary>Makes the client that brings fonts and pictures. Before its first request the app controller must be initialised.</summary>
    public static ResourcesProvider ConnectAssets(ILocalizationListener language)
    {
        var link = new QGASServerLink();
        QgasExtensions.UpdateLink(link);
        return new ResourcesProvider(link, new RuntimeJsonProvider(), new DefaultRequestsHeadersProvider(QuorAppControllerTws.Instance, language));
    }

    protected override void OnCreate()
    {
        if (_addresses.Assets.Length > 0 && _addresses.Content.Length > 0 && _addresses.Features.Length > 0)
        {
            Finish(Nowhere);
            return;
        }
        var app = App.Current;
        // From now on: whoever asks before they listen is to wait, also where there is no network.
        bool isAlone = _addresses is { Assets: "", Content: "", Features: "" };
        app.Http.HasOwnServers = isAlone;
        app.Workers.Run(() =>
        {
            string? own = StartOwn();
            app.MainThread.Post(() =>
            {
                app.Http.HasOwnServers = isAlone && own != null;
                Finish(own ?? Nowhere);
            });
        });
    }

    protected override void OnDestroy()
    {
        // A level that is being painted is of no use to anybody now.
        _stop.Cancel();
        lock (_ending)
        {
            _isOver = true;
            _listener?.Dispose();
        }
    }

    /// <summary>The address of the program's own servers; null when the system gives them no port.</summary>
    private string? StartOwn()
    {
        var host = new ServerHost();
        _ = new AssetServer(Path.Combine(AppContext.BaseDirectory, "assets"), host);
        _ = new GoalsServer(host);
        // Two cores stay for the game, which must not falter while a level is painted.
        var builder = new LevelBuilder(_levels, Math.Max(1, Environment.ProcessorCount - 2), new CacheLimit(MostPainted, () => _clock.UtcNow));
        if (_addresses.Content.Length == 0) _workers.RunAlone("Previews", () => PaintAhead(builder));
        _ = new ContentServer(AppContext.BaseDirectory, builder, host, _stop.Token);
        var events = new EventsServer(AppContext.BaseDirectory, () => _clock.LocalNow, host);
        _ = new AwardsServer(events.FindAward, host);
        _ = new TournamentServer(_tournament, new SlotsServerLink().Salt, () => _clock.UtcNow, host);
        try
        {
            lock (_ending)
            {
                if (!_isOver) _listener = _listen(host);
                return _listener?.Address;
            }
        }
        catch (SocketException e)
        {
            Log.Error("The game's own servers got no port on this computer; until the next start the game does without what they have.", e);
            return null;
        }
    }

    /// <summary>Paints the library's small pictures while nobody waits for them, so that a player who leafs far ahead finds them there.</summary>
    private void PaintAhead(LevelBuilder builder)
    {
        // The start and the first levels come first.
        if (_stop.Token.WaitHandle.WaitOne(TimeSpan.FromSeconds(20))) return;
        new LevelContent(Path.Combine(AppContext.BaseDirectory, "levels"), builder).PaintPreviews(TimeSpan.FromSeconds(0.2), _stop.Token);
        // Painting takes a hundred megabytes that the runtime would keep for later.
        Memory.GiveBack();
    }

    /// <param name="own">Where this program's own servers are.</param>
    private void Finish(string own)
    {
        QgasExtensions.ProductionLink = (_addresses.Assets.Length > 0 ? _addresses.Assets.TrimEnd('/') : $"{own}/{AssetServer.ApiPath}") + "/";
        UidResolver.ContentLink = _addresses.Content.Length > 0 ? _addresses.Content.TrimEnd('/') : $"{own}/{ContentServer.ContentPath}";
        ServerSettings.Address = _addresses.Features.Length > 0 ? _addresses.Features.TrimEnd('/') : own;
        AreReady = true;
    }
}
