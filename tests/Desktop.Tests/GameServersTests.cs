/*
 * Checks that a started game fetches assets from a server of its own, and that addresses in the
 * settings take the place of such servers. For every fetch a new Headless game is made,
 * GameServers.Start runs, and then Connect prepares the modules and the controller before it
 * returns the provider. Messages logged meanwhile gather in _complaints, which must still be empty
 * after both starts.
 */
namespace Twinsight.Desktop.Tests;

public sealed class GameServersTests : IDisposable
{
    private readonly List<string> _complaints = [];

    /// <summary>
    /// Log.Written is static, so without the removal in Dispose this instance would stay referenced
    /// and go on collecting the messages of later tests.
    /// </summary>
    public GameServersTests() => Log.Written += Listen;

    public void Dispose() => Log.Written -= Listen;

    [Fact]
    public void At_every_start_the_program_can_load_an_asset_from_its_own_server()
    {
        var served = Path.Combine(AppContext.BaseDirectory, "assets");
        var data = Directory.CreateTempSubdirectory("twinsight-").FullName;
        Directory.CreateDirectory(served);
        try
        {
            // The second start uses the data saved by the first one.
            foreach (var id in new[] { "servers-test-1", "servers-test-2" })
            {
                // The file contains its own id, so the text that comes back proves which file was
                // served. The second id is new, so data saved by the first start can't answer for
                // it.
                File.WriteAllText(Path.Combine(served, id + ".qvr"), id);
                Assert.Equal(id, Fetch(data, id));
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
    public void Server_addresses_in_the_settings_replace_the_programs_own_servers()
    {
        using var game = new Headless();
        GameServers.Start(new ServerAddresses("https://assets.example/api/v1", "https://levels.example/", "https://features.example/"));
        // The asset address gains a slash at its end, while the other two lose theirs.
        Assert.Equal("https://assets.example/api/v1/", QgasExtensions.ProductionLink);
        Assert.Equal("https://levels.example", UidResolver.ContentLink);
        Assert.Equal("https://features.example", ServerSettings.Address);
        Assert.False(game.App.Http.HasBuiltInServers);
    }

    private void Listen(LogLevel level, string text) => _complaints.Add(text);

    private static string Fetch(string data, string id)
    {
        using var game = new Headless(dataFolder: data);
        GameServers.Start(ShippedSettings.Read<ServerAddresses>("servers"));
        string read = "";
        // A failure also sets a text, so the wait below ends at once and the caller's comparison
        // shows "failed" instead of a timeout.
        Connect().GetResourcePath(id, path => read = File.ReadAllText(path), () => read = "failed", 0);
        // The answer comes from another thread in real time, so the game clock is stopped.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            game.App.Step(0);
            return read.Length > 0;
        }, TimeSpan.FromSeconds(20)));
        return read;
    }

    private static ResourcesProvider Connect()
    {
        DesktopModules.Install(new PlatformSettings(), new PlayerPanels());
        QuorAppControllerTws.Instance.Initialize();
        return GameServers.ConnectAssets(new LocalizationListener(GalleryLanguage.Use("de")));
    }
}
