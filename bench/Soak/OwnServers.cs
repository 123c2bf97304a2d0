using System.Collections.Concurrent;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Twinsight.Game;
using Twinsight.Servers;
using Twinsight.Servers.Tournament;
using Twinsight.Slots;

namespace Twinsight.Bench.Soak;

/// <summary>The game's own servers as players have them, but inside this process, and with small levels in place of painted ones.</summary>
internal sealed class OwnServers
{
    private const string Address = "http://features.example";

    // Nobody wins more in a month.
    private const int Ladder = 500, Premium = 100;

    // What is packed for one player serves all others.
    private static readonly ConcurrentDictionary<string, byte[]> Packed = new();

    private readonly ServerHost _host = new();

    /// <param name="differences">Of each level.</param>
    public OwnServers(GameStage stage, int differences)
    {
        SmallLevels.Serve(stage.Server, Ladder, Premium);
        SmallPictures.Serve(stage.Server);
        byte[] level = SmallLevels.Pack(eachSide: differences / 2);
        foreach (string address in stage.Server.Files.Keys.Where(static address => address.EndsWith(".zip", StringComparison.Ordinal)).ToArray())
            stage.Server.Files[address] = level;

        _ = new AssetServer(Path.Combine(AppContext.BaseDirectory, "assets"), _host);
        _ = new GoalsServer(_host);
        // Like the real ones they go by the player's own clock, right or wrong.
        var events = new EventsServer(AppContext.BaseDirectory, () => stage.Game.App.Clock.LocalNow, _host);
        _ = new AwardsServer(events.FindAward, _host);
        _ = new TournamentServer(Path.Combine(stage.Folder, "tournament.json"), new SlotsServerLink().Salt, () => stage.Game.App.Clock.UtcNow, _host);
        foreach (string folder in (ReadOnlySpan<string>)["events", "tdg"]) _host.Add(folder, _ => new ServerResponse(200, new MemoryStream(level)));

        var network = new HttpMessageInvoker(_host.AsNetwork());
        stage.Server.Beyond = new HttpMessageInvoker(new StandInNetwork(async (request, stop) =>
        {
            string path = request.RequestUri?.AbsolutePath ?? "";
            bool isPack = path.Contains("/packs/", StringComparison.Ordinal);
            if (isPack && Packed.TryGetValue(path, out byte[]? known))
                return new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(known) };
            var answer = await network.SendAsync(request, stop).ConfigureAwait(false);
            if (isPack && answer.IsSuccessStatusCode) Packed[path] = await answer.Content.ReadAsByteArrayAsync(stop).ConfigureAwait(false);
            return answer;
        }));
    }

    /// <summary>What the player running now has won in a tournament that is over: the trophy's id, or null.</summary>
    public string? TrophyOf(string tournament)
    {
        var app = QuorAppControllerTws.Instance;
        string hash = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(tournament + app.Quid + new SlotsServerLink().Salt)));
        var headers = new Dictionary<string, string> { ["X-Quor-Quid"] = app.Quid, ["X-Quor-State"] = tournament, ["X-Quor-Hash"] = hash };
        using var answer = new StreamReader(_host.Answer(new ServerRequest("POST", "features.example", "slots/slot", headers, [])).Body);
        return JsonNode.Parse(answer.ReadToEnd())?["slot_result"]?["achievements"]?[0]?["trophy"]?.ToString();
    }

    /// <summary>Tells the program that has just been started where they are.</summary>
    public static void Announce()
    {
        ServerSettings.Address = Address;
        QgasExtensions.ProductionLink = $"{Address}/{AssetServer.ApiPath}/";
    }
}
