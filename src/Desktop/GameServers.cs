using Twinsight.Servers;
using Twinsight.Servers.Tournament;
using Twinsight.Slots;
using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Levels;

namespace Twinsight.Desktop;

/// <summary>Connects the game to its servers: to the addresses in the settings, or else to servers that run inside the program.</summary>
internal sealed class GameServers : Component
{
    // The size limit in bytes for painted levels; enough for about four hundred.
    private const long MaxPaintedBytes = 300_000_000;

    // Shared with the gallery, so that levels painted for one can be used by the other.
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
        node.KeepBetweenScenes();
        node.Add(new GameServers(addresses));
    }

    /// <summary>Creates the client that loads fonts and pictures. Initialize the app controller before its first request.</summary>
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
        http.HasBuiltInServers = _addresses is { Assets: "", Content: "", Features: "" };
        // Create the servers in the background with the first request, so that the program starts faster.
        var own = new Lazy<ServerHost>(CreateHost);
        http.BuiltInServers = (message, stop) => own.Value.Send(message, stop);
    }

    // Stop painting; the result isn't needed any more.
    protected override void OnDestroy() => _stop.Cancel();

    private static string AddressOr(string chosen, string ownPath) => (chosen.Length > 0 ? chosen : $"{Http.BuiltInServerAddress}/{ownPath}").TrimEnd('/');

    private ServerHost CreateHost()
    {
        var host = new ServerHost();
        _ = new AssetServer(Path.Combine(AppContext.BaseDirectory, "assets"), host);
        _ = new GoalsServer(host);
        // Leave two cores to the game, so that it runs smoothly while levels are painted.
        var builder = new LevelBuilder(_levels, Math.Max(1, Environment.ProcessorCount - 2), new CacheLimit(MaxPaintedBytes, () => _clock.UtcNow));
        _ = new ContentServer(AppContext.BaseDirectory, builder, host, _stop.Token);
        var events = new EventsServer(AppContext.BaseDirectory, () => _clock.LocalNow, host, _events, _version);
        _ = new AwardsServer(events.FindAward, host);
        _ = new TournamentServer(_tournament, new SlotsServerLink().Salt, () => _clock.UtcNow, host);
        _workers.RunOnOwnThread("Painting ahead", () => PaintAhead(events, builder));
        return host;
    }

    /// <summary>Paints the next events and the previews in the library in the background, so that they are ready when the player gets there.</summary>
    private void PaintAhead(EventsServer events, LevelBuilder builder)
    {
        // Give the start and the first levels time to load.
        if (_stop.Token.WaitHandle.WaitOne(TimeSpan.FromSeconds(20))) return;
        // Wait until the music is ready, because it is needed first and both at once would use twice the memory.
        while (GameSounds.Running is { IsBusy: true })
            if (_stop.Token.WaitHandle.WaitOne(TimeSpan.FromSeconds(1))) return;
        if (_addresses.Features.Length == 0) events.PaintAhead(_stop.Token);
        if (_addresses.Content.Length == 0)
            new LevelContent(Path.Combine(AppContext.BaseDirectory, "levels"), builder).PaintPreviews(TimeSpan.FromSeconds(0.2), _stop.Token);
        // Painting uses about 100 MB, which .NET would otherwise keep.
        ProcessMemory.ReleaseUnused();
    }
}
