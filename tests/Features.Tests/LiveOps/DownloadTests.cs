namespace Twinsight.LiveOps.Tests;

public sealed class DownloadTests : IDisposable
{
    private const string Event = "/api/v1/event?banner_type=standard", Cdn = "http://one.example/cdn/packs/";

    private readonly EventsStage _stage = new();

    public void Dispose() => _stage.Dispose();

    private string Folder => Path.Combine(_stage.Game.App.Files.DataFolder, "LiveOps");

    [Fact]
    public void The_first_start_downloads_all_event_packages_and_the_second_one_none()
    {
        _stage.Start();
        Assert.Equal([$"{Event} new", "/api/coord new", Cdn + "75", Cdn + "73", Cdn + "72.qvr", Cdn + "74"], _stage.Server.Requests);
        Assert.Equal(["Banner/75", "LevelsPack/72.qvr", "Localization/74", "ResourcePack/73"],
            Directory.GetFiles(Folder, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(Folder, file).Replace('\\', '/'))
                .Order(StringComparer.Ordinal));

        _stage.Server.Requests.Clear();
        _stage.Start();
        Assert.Equal([Event.Replace("?", "?cached=7&")], _stage.Server.Requests);
        Assert.Equal(["keep-alive", "100100", App.Current.Version, "2.4.13", "1280x960"],
            new[] { "connection", "x-quor-qaid", "x-quor-version", "x-quor-module-version", "x-quor-screen-resolution" }.Select(
                name => _stage.Server.Headers[name]));
        Assert.True(_stage.Event.IsInitialized);

        // The server answers that the event has not changed.
        _stage.Server.IsNotModified = true;
        _stage.Start();
        Assert.True(_stage.Event.IsInitialized);
    }

    [Fact]
    public void Another_file_server_is_used_when_one_fails()
    {
        _stage.Server.Cdn.Add("http://two.example/cdn");
        _stage.Server.FailingAddress = "one.example";
        _stage.Start();
        Assert.Equal(Cdn + "75", _stage.Server.Requests[^1]);
        Assert.Contains(_stage.Told,
            line => line.StartsWith("liveops_download_error") && line.Contains("\"reason\":\"server\",\"time_1s\":0,\"message\":\"Banner/75 500 "));

        _stage.Game.StepSeconds(29);
        Assert.Equal(Cdn + "75", _stage.Server.Requests[^1]);
        _stage.Game.StepSeconds(2);
        Assert.Contains("http://two.example/cdn/packs/75", _stage.Server.Requests);
        Assert.True(_stage.Event.IsInitialized);
    }

    [Fact]
    public void A_package_that_fails_five_times_is_requested_again_in_the_next_session()
    {
        _stage.Server.FailingAddress = "/73";
        _stage.Start();
        int Tries() => _stage.Server.Requests.Count(line => line.EndsWith("/73"));
        foreach (int delay in new[] { 30, 60, 120, 300 })
        {
            double failed = _stage.Game.App.Clock.RealNow;
            int before = Tries();
            _stage.Game.StepUntil(() => Tries() > before, most: 400);
            Assert.InRange(_stage.Game.App.Clock.RealNow - failed, delay - 1, delay + 1);
        }
        _stage.Game.StepSeconds(400);
        Assert.Equal(5, Tries());

        _stage.Server.FailingAddress = "-";
        _stage.BeginSession();
        Assert.True(_stage.Event.IsInitialized);
    }

    [Fact]
    public void The_event_list_is_requested_up_to_five_times_and_again_in_the_next_session()
    {
        _stage.Server.FailingAddress = "/event";
        _stage.Start();
        Assert.Single(_stage.Told, line => line.StartsWith("liveops_download_error") && line.Contains("config_error"));
        _stage.Game.StepSeconds(30 + 60 + 120 + 300 + 10);
        Assert.Equal(5, _stage.Server.Requests.Count);
        _stage.Game.StepSeconds(400);
        Assert.Equal(5, _stage.Server.Requests.Count);
        Assert.Single(_stage.Told, line => line.StartsWith("liveops_download_error"));
        _stage.Server.FailingAddress = "-";
        _stage.BeginSession();
        Assert.Equal(7, _stage.Event.Id);
    }

    [Fact]
    public void A_package_update_is_applied_at_the_next_start()
    {
        _stage.Start();
        _stage.Win(0);
        _stage.Server.MarkAsChanged("level_pack");
        _stage.Server.Packs["packs/72.qvr"] = EventServer.LevelsPack(12);
        _stage.BeginSession();
        string old = Path.Combine(Folder, "LevelsPack", "72.qvr"), newer = old + "_2025-02-10T09_00_00Z";
        Assert.True(File.Exists(old) && File.Exists(newer));
        Assert.Equal(10, _stage.Events.GetAllLevels()?.Count);

        _stage.Start();
        Assert.False(File.Exists(newer));
        Assert.Equal(_stage.Server.Packs["packs/72.qvr"], File.ReadAllBytes(old));
        Assert.Equal(12, _stage.Events.GetAllLevels()?.Count);
        Assert.Equal(LiveOpsLevelState.Complete, _stage.Events.GetAllLevels()?[0].State);
    }

    [Theory]
    [InlineData("Banner/75")]
    [InlineData("ResourcePack/73")]
    [InlineData("Localization/74")]
    [InlineData("LevelsPack/72.qvr")]
    public void A_damaged_event_package_is_downloaded_again(string pack)
    {
        string address = "packs/" + Path.GetFileName(pack);
        byte[] whole = _stage.Server.Packs[address];
        // The package is damaged first during the download and then on disk.
        _stage.Server.Packs[address] = whole[..(whole.Length / 2)];
        _stage.Start();
        Assert.False(_stage.Event.IsInitialized);
        _stage.Server.Packs[address] = whole;
        _stage.Game.StepSeconds(31);
        Assert.True(_stage.Event.IsInitialized);

        File.WriteAllBytes(Path.Combine(Folder, pack), whole[..40]);
        _stage.Told.Clear();
        _stage.Start();
        _stage.Game.StepSeconds(1);
        Assert.Single(_stage.Told, static line => line.StartsWith("liveops_validation_error"));
        Assert.True(_stage.Event.IsInitialized);
        Assert.Equal(whole, File.ReadAllBytes(Path.Combine(Folder, pack)));
    }

    [Fact]
    public void A_corrected_event_package_is_used_as_soon_as_it_arrives()
    {
        byte[] good = _stage.Server.Packs["packs/73"];
        _stage.Server.Packs["packs/73"] = new AssetPackageWriter().Add("Another", "{}"u8.ToArray()).ToArray();
        _stage.Server.Event["conditions"] = new System.Text.Json.Nodes.JsonObject { ["levels_need"] = "6" };
        _stage.Start();
        // The corrected package is still loading when the event's conditions are met.
        _stage.Server.MarkAsChanged("resource_pack");
        (_stage.Server.Packs["packs/73"], _stage.Server.FailingAddress) = (good, "packs/73");
        _stage.BeginSession();
        _stage.WinOther();
        _stage.Game.StepSeconds(1);
        Assert.Single(_stage.Told, static line => line.Contains("wrong_resources"));
        Assert.False(_stage.Event.IsInitialized);
        _stage.Server.FailingAddress = "-";
        _stage.Game.StepSeconds(31);
        Assert.True(_stage.Event.IsInitialized);
    }

    [Theory]
    [InlineData(30000, false)]
    [InlineData(30001, true)]
    public void A_package_is_downloaded_only_if_the_disk_has_enough_space(int freeSpace, bool isFetched)
    {
        _stage.FreeSpace = (ulong)freeSpace;
        _stage.Start();
        Assert.Equal(isFetched, _stage.Server.Requests.Contains(Cdn + "75"));
        Assert.Equal(!isFetched || freeSpace < 200000, _stage.Events.ResourceManager.IsNoDiskSpace);
        _stage.FreeSpace = 1 << 30;
        _stage.Game.StepSeconds(31);
        Assert.True(_stage.Event.IsInitialized);
    }

    [Fact]
    public void A_package_that_could_not_be_saved_is_downloaded_again()
    {
        _stage.Start();
        // A folder with the file's name makes saving fail.
        string folder = Folder;
        _stage.Game.App.Files.Wipe();
        _stage.Game.App.Preferences.DeleteAll();
        Directory.CreateDirectory(Path.Combine(folder, "ResourcePack", "73"));
        _stage.Told.Clear();
        _stage.Start();
        Assert.DoesNotContain(_stage.Told, line => line.StartsWith("liveops_package_download_success") && line.Contains("/73"));
        Assert.False(_stage.Event.IsInitialized);
        Directory.Delete(Path.Combine(folder, "ResourcePack", "73"));
        _stage.Game.StepSeconds(31);
        Assert.True(_stage.Event.IsInitialized);
    }
}
