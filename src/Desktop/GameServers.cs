using Twinsight.Servers;
using Twinsight.Servers.Tournament;
using Twinsight.Slots;
using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Levels;

namespace Twinsight.Desktop;

/// <summary>Joins the game to its servers: to those that the settings name, else to its own, which run inside the program until it ends.</summary>
internal sealed class GameServers : Component
{
    // Some four hundred levels: more than a player comes back to.
    private const long MostPainted = 300_000_000;

    // Also the gallery's; what was painted for one of them serves the other.
    private readonly string _levels = Path.Combine(App.Current.Files.Folder, "levels");
    private readonly string _events = Path.Combine(App.Current.Files.Folder, "events");
    private readonly string _version = App.Current.Version;
    private readonly string _tournament = Path.Combine(App.Current.Files.DataFolder, "tournament.json");
    private readonly Clock _clock = App.Current.Clock;
    private readonly Workers _workers = App.Current.Workers;
    private readonly ServerAddresses _addresses;
    private readonly CancellationTokenSource _stop = new();

    private GameServers(ServerAddresses addresses) => _addresses = addresses;

    public static void Start(ServerAddresses addresses)
    {
        var node = new Node(nameof(GameServers));
        node.KeepForever();
        node.Add(new GameServers(addresses));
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
        QgasExtensions.ProductionLink = AddressOr(_addresses.Assets, AssetServer.ApiPath) + "/";
        UidResolver.ContentLink = AddressOr(_addresses.Content, ContentServer.ContentPath);
        ServerSettings.Address = AddressOr(_addresses.Features, "");
        var http = App.Current.Http;
        http.HasOwnServers = _addresses is { Assets: "", Content: "", Features: "" };
        // The program is sooner on the screen when they are made for the first who asks, beside it.
        var own = new Lazy<ServerHost>(Make);
        http.OwnServers = (message, stop) => own.Value.Send(message, stop);
    }

    // A level that is being painted is of no use to anybody now.
    protected override void OnDestroy() => _stop.Cancel();

    private static string AddressOr(string chosen, string ownPath) => (chosen.Length > 0 ? chosen : $"{Http.OwnAddress}/{ownPath}").TrimEnd('/');

    private ServerHost Make()
    {
        var host = new ServerHost();
        _ = new AssetServer(Path.Combine(AppContext.BaseDirectory, "assets"), host);
        _ = new GoalsServer(host);
        // Two cores stay for the game, which must not falter while a level is painted.
        var builder = new LevelBuilder(_levels, Math.Max(1, Environment.ProcessorCount - 2), new CacheLimit(MostPainted, () => _clock.UtcNow));
        _ = new ContentServer(AppContext.BaseDirectory, builder, host, _stop.Token);
        var events = new EventsServer(AppContext.BaseDirectory, () => _clock.LocalNow, host, _events, _version);
        _ = new AwardsServer(events.FindAward, host);
        _ = new TournamentServer(_tournament, new SlotsServerLink().Salt, () => _clock.UtcNow, host);
        _workers.RunAlone("Painting ahead", () => PaintAhead(events, builder));
        return host;
    }

    /// <summary>Paints the next events, and then the library's small pictures, so that a player who leafs far ahead finds them there.</summary>
    private void PaintAhead(EventsServer events, LevelBuilder builder)
    {
        // The start and the first levels come first.
        if (_stop.Token.WaitHandle.WaitOne(TimeSpan.FromSeconds(20))) return;
        // The music is heard before any of this is seen, and both at once would take twice the memory.
        while (GameSounds.Running is { IsBusy: true })
            if (_stop.Token.WaitHandle.WaitOne(TimeSpan.FromSeconds(1))) return;
        if (_addresses.Features.Length == 0) events.PaintAhead(_stop.Token);
        if (_addresses.Content.Length == 0)
            new LevelContent(Path.Combine(AppContext.BaseDirectory, "levels"), builder).PaintPreviews(TimeSpan.FromSeconds(0.2), _stop.Token);
        // Painting takes a hundred megabytes that the runtime would keep for later.
        Memory.GiveBack();
    }
}
