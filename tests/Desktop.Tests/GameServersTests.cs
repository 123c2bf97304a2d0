using System.Net.Sockets;

namespace Twinsight.Desktop.Tests;

public sealed class GameServersTests : IDisposable
{
    private readonly List<string> _complaints = [];

    public GameServersTests() => Log.Written += Listen;

    public void Dispose() => Log.Written -= Listen;

    [Fact]
    public void The_program_brings_an_asset_from_its_own_server_at_every_start()
    {
        var served = Path.Combine(AppContext.BaseDirectory, "assets");
        var data = Directory.CreateTempSubdirectory("twinsight-").FullName;
        Directory.CreateDirectory(served);
        try
        {
            // The second start finds what the first one remembered, and another port.
            foreach (var id in new[] { "servers-test-1", "servers-test-2" })
            {
                File.WriteAllText(Path.Combine(served, id + ".qvr"), id);
                Assert.Equal(id, Fetch(data, id, out int port));
                Assert.Throws<SocketException>(() => new TcpClient("127.0.0.1", port));
            }
            Assert.Empty(_complaints);
        }
        finally
        {
            foreach (var file in Directory.GetFiles(served, "servers-test-*")) File.Delete(file);
            Directory.Delete(data, recursive: true);
        }
    }

    [Fact]
    public void Without_a_port_the_game_goes_on_and_says_so_once()
    {
        using var game = new Headless();
        var servers = GameServers.Start(new ServerAddresses(), _ => throw new SocketException((int)SocketError.AddressNotAvailable));
        game.StepUntil(() => servers.AreReady, 1);
        Assert.False(game.App.Http.HasOwnServers);
        bool failed = false;
        Connect().GetResourcePath("font", _ => { }, () => failed = true, 0);
        // No answer can come here, so the clock may run ahead of the network.
        game.StepUntil(() => failed, 100);
        Assert.Contains("no port", Assert.Single(_complaints));
    }

    [Fact]
    public void An_address_in_the_settings_comes_before_the_own_servers()
    {
        using var game = new Headless();
        Assert.True(GameServers.Start(new ServerAddresses("https://assets.example/api/v1", "https://levels.example/", "https://features.example/")).AreReady);
        Assert.Equal("https://assets.example/api/v1/", QgasExtensions.ProductionLink);
        Assert.Equal("https://levels.example", UidResolver.ContentLink);
        Assert.Equal("https://features.example", ServerSettings.Address);
        game.Step();
        Assert.False(game.App.Http.HasOwnServers);
    }

    private void Listen(LogLevel level, string text) => _complaints.Add(text);

    private static string Fetch(string data, string id, out int port)
    {
        using var game = new Headless(dataFolder: data);
        var servers = GameServers.Start(ShippedSettings.Read<ServerAddresses>("servers"));
        // The client is made first: the game does not wait for its servers.
        string read = "";
        Connect().GetResourcePath(id, path => read = File.ReadAllText(path), () => read = "failed", 0);
        Assert.False(servers.AreReady);
        // The network is a real one, so the game's clock stands still for it.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            game.App.Step(0);
            return read.Length > 0;
        }, TimeSpan.FromSeconds(20)));
        port = new Uri(QgasExtensions.ProductionLink).Port;
        return read;
    }

    private static ResourcesProvider Connect()
    {
        DesktopModules.Install(new PlatformSettings(), new PlayerPanels());
        QuorAppControllerTws.Instance.Initialize();
        return GameServers.ConnectAssets(new LocalizationListener(GalleryLanguage.Use("de")));
    }
}
