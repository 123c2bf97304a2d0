using System.Collections.Concurrent;
using System.Net;
using Twinsight.Framework.Net.Qgas;
using Twinsight.Game.Tests;
using Twinsight.Game.Tests.Pictavo;
using Twinsight.Servers;
using Twinsight.Servers.Tournament;
using Twinsight.Slots;

namespace Twinsight.Bench.Soak.Month;

/// <summary>The game's own servers as players have them, but inside this process, and with small levels in place of painted ones.</summary>
internal static class OwnServers
{
    private const string Address = "http://features.example";

    // Nobody wins more in a month.
    private const int Ladder = 500, Premium = 100;

    // What is packed for one player serves all others.
    private static readonly ConcurrentDictionary<string, byte[]> Packed = new();

    /// <param name="book">The file in which the tournament keeps the player's points.</param>
    public static void Connect(GameStage stage, string book)
    {
        SmallLevels.Serve(stage.Server, Ladder, Premium);
        SmallPictures.Serve(stage.Server);
        // A month has hundreds of levels: few differences are enough.
        byte[] level = SmallLevels.Pack(eachSide: 2);
        foreach (string address in stage.Server.Files.Keys.Where(static address => address.EndsWith(".zip", StringComparison.Ordinal)).ToArray()) stage.Server.Files[address] = level;

        var host = new ServerHost();
        _ = new AssetServer(Path.Combine(AppContext.BaseDirectory, "assets"), host);
        _ = new GoalsServer(host);
        // Like the real ones they go by the player's own clock, right or wrong.
        var events = new EventsServer(AppContext.BaseDirectory, () => stage.Game.App.Clock.LocalNow, host);
        _ = new AwardsServer(events.FindAward, host);
        _ = new TournamentServer(book, new SlotsServerLink().Salt, () => stage.Game.App.Clock.UtcNow, host);
        foreach (string folder in (ReadOnlySpan<string>)["events", "tdg"]) host.Add(folder, _ => new ServerResponse(200, new MemoryStream(level)));

        var network = new HttpMessageInvoker(host.AsNetwork());
        stage.Server.Beyond = new HttpMessageInvoker(new StandInNetwork(async (request, stop) =>
        {
            string path = request.RequestUri?.AbsolutePath ?? "";
            bool isPack = path.Contains("/packs/", StringComparison.Ordinal);
            if (isPack && Packed.TryGetValue(path, out byte[]? known)) return new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(known) };
            var answer = await network.SendAsync(request, stop).ConfigureAwait(false);
            if (isPack && answer.IsSuccessStatusCode) Packed[path] = await answer.Content.ReadAsByteArrayAsync(stop).ConfigureAwait(false);
            return answer;
        }));
    }

    /// <summary>Tells the program that has just been started where they are.</summary>
    public static void Announce()
    {
        ServerSettings.Address = Address;
        QgasExtensions.ProductionLink = $"{Address}/{AssetServer.ApiPath}/";
    }
}
