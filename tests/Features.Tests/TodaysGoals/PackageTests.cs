/*
 * Drives the daily goals through a GoalsStage and checks what is requested, saved and reported
 * when files are new, changed, missing, damaged or out of reach. A test first sets the stage's
 * Files and Dead, then calls Start, which ends the running program, clears Asked and starts again
 * on the same folder. Saved packages and the index therefore carry over from one start to the
 * next, and the days passed to Start add up. PathOf reads the running game, so it needs an earlier
 * Start.
 */
using Twinsight.TodaysGoals;

namespace Twinsight.Features.Tests.TodaysGoals;

/// <summary>Tests the downloads of the daily goals, and how errors are handled.</summary>
public sealed class PackageTests : IDisposable
{
    private readonly GoalsStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_first_start_downloads_everything_and_the_second_one_only_checks_for_changes()
    {
        _stage.Start();
        // The order matters as well: the two lists come before the packages, because they name the
        // files to download.
        Assert.Equal([GoalsStage.Coord, GoalsStage.Balance, GoalsStage.Packs, "/goals/cdn/balance/1.qvr", "/goals/cdn/packs/1.qvr", "/goals/cdn/packs/2.qvr"],
            _stage.Asked.Select(request => request.Path));
        Assert.Equal("timeout=10, max=1000", Assert.Single(_stage.Asked[0].Headers).Value);
        // The request for the pack list is the third one. It asks for two packs from number 1 on,
        // and on the first start it has no If-None-Match, since no tag is known yet.
        Assert.Equal(
            ["x-quor-qaid: 100345", "x-quor-quid: player", "x-quor-ram: 4096", "x-quor-platform: android", "x-quor-app-version: 3.9",
                "x-quor-module-version: 1.2.2", "x-quor-screen-resolution: 1080x1920", "x-quor-offset: 1", "x-quor-limit: 2", "x-quor-status: published",
                "x-quor-ab: one,two"],
            _stage.Asked[2].Headers.Select(header => $"{header.Key}: {header.Value}"));
        Assert.True(File.Exists(_stage.PathOf("balance/1.qvr")) && File.Exists(_stage.PathOf("packs/1.qvr")) && File.Exists(_stage.PathOf("packs/2.qvr")));
        Assert.Equal(3, _stage.Ui.Data.Goals.Count);

        _stage.Start();
        Assert.Equal([GoalsStage.Coord, GoalsStage.Balance, GoalsStage.Packs], _stage.Asked.Select(request => request.Path));
        // The Coord request is left out, as only the two lists have to send back the tag of their
        // last answer.
        Assert.All(_stage.Asked.Skip(1), request => Assert.Contains("If-None-Match", request.Headers));
        Assert.True(_stage.Ui.Initialized.HasHappened);
    }

    [Fact]
    public void A_new_balance_file_is_used_from_the_next_day_on()
    {
        _stage.Start();
        _stage.ServeBalance("/balance/2.qvr", "12:30");
        // The new file is a copy of the old one, so only its address and version differ.
        _stage.Files["/goals/cdn/balance/2.qvr"] = File.ReadAllBytes(_stage.PathOf("balance/1.qvr"));
        _stage.Start();
        // The update waits beside the file in use, with its version in the name: "12:30" becomes
        // the ending "_12_30".
        Assert.Equal(["1.qvr", "2.qvr_12_30"], Balances());
        // Existing players have saved the index in this format.
        Assert.Matches("""
            ^{"BalancePackageVersion":{"Key":"/balance/1.qvr","Value":"[^"]+"},
            "BalancePackageToUpdate":{"OldPackPath":"/balance/1.qvr","NewPackPath":"/balance/2.qvr",
            "NewPackPathWithVersion":"/balance/2.qvr_12_30","NewPackVersion":"12:30"},
            "ContentPackagesVersions":{"1":{"Key":"/packs/1.qvr","Value":"[^"]+"},"2":{"Key":"/packs/2.qvr","Value":"[^"]+"}},
            "ContentPackagesToUpdates":{}}$
            """.ReplaceLineEndings(""), _stage.Game.App.Preferences.GetText("TodaysGoalsCacheManager.Data"));
        // Another start on the same day must neither download the waiting file again nor put it in
        // use.
        _stage.Start();
        Assert.Empty(_stage.Downloads);
        Assert.Equal(["1.qvr", "2.qvr_12_30"], Balances());
        // A day later the old file is gone and the new one has lost its version ending.
        _stage.Start(days: 1);
        Assert.Equal(["2.qvr"], Balances());
        Assert.True(_stage.Ui.Initialized.HasHappened);
    }

    [Fact]
    public void A_new_balance_file_that_cannot_replace_the_old_one_is_kept_for_later()
    {
        _stage.Start();
        _stage.ServeBalance("/balance/2.qvr", "2");
        _stage.Files["/goals/cdn/balance/2.qvr"] = File.ReadAllBytes(_stage.PathOf("balance/1.qvr"));
        _stage.Start();
        // The server goes dead only after the update has been downloaded, so both later starts
        // depend on the saved files.
        _stage.Dead.Add("/goals/");
        string place = _stage.PathOf("balance/2.qvr");
        // A folder with the final name of the update keeps the waiting file from being renamed.
        // Balances lists only files, so this folder doesn't appear in its result.
        Directory.CreateDirectory(place);
        _stage.Start(days: 1);
        Assert.Equal(["1.qvr", "2.qvr_2"], Balances());
        Assert.True(_stage.Ui.Initialized.HasHappened);
        Directory.Delete(place);
        _stage.Start(days: 1);
        Assert.Equal(["2.qvr"], Balances());
        Assert.True(_stage.Ui.Initialized.HasHappened);
    }

    [Theory]
    [InlineData("balance/1.qvr")]
    [InlineData("packs/1.qvr")]
    public void A_missing_file_is_replaced_on_the_same_day_even_if_its_update_waits_for_the_next(string file)
    {
        _stage.Start();
        _stage.Start(days: 1);
        // The addresses stay the same and only the versions change, so each update has the same
        // final name as the file in use.
        _stage.ServeBalance("/balance/1.qvr", "new");
        _stage.ServeList([(1, "/packs/1.qvr", "new")], last: 1);
        _stage.Start();
        // The file in use disappears while its update is waiting. The next start must get a usable
        // file without a change of day.
        File.Delete(_stage.PathOf(file));
        _stage.Start();
        Assert.True(_stage.Ui.Initialized.HasHappened);
    }

    [Fact]
    public void An_update_that_was_not_downloaded_does_not_replace_the_old_files()
    {
        _stage.ServePacks((1, ["/tdg/1/1", "/tdg/1/2", "/tdg/1/3"]));
        _stage.Start();
        // Neither new address has an entry in Files, so the lists announce updates that the stage
        // itself doesn't supply.
        _stage.ServeBalance("/balance/2.qvr", "2");
        _stage.ServeList([(1, "/packs/new.qvr", "2")], 1);
        _stage.Start();
        _stage.Start(days: 1);
        Assert.True(_stage.Ui.Initialized.HasHappened);
        _stage.Ui.OnPlayClick();
        Assert.Equal(["/tdg/1/1"], _stage.Player.Requests);
        Assert.Empty(_stage.Reports("tdg_content_error"));
    }

    [Fact]
    public void An_unavailable_file_server_is_skipped()
    {
        // The first address is dead, the second is not an address, and only the third one works.
        _stage.Files[GoalsStage.Coord] = GoalsStage.Bytes(
            $$"""{"success":true,"content":{"cdn":["http://away.example/","no address","{{GoalsStage.Address}}/goals/cdn/"]},"errors":[]}""");
        _stage.Dead.Add("http://away.example");
        _stage.Start();
        Assert.True(_stage.Ui.Initialized.HasHappened);
        // There is one report for each of the three files, not one for each address that was
        // tried.
        Assert.Equal(3, _stage.Reports("tdg_download_pack_finish").Length);
        Assert.All(_stage.Reports("tdg_download_pack_finish"), report => Assert.Contains("\"success\":1", report));
    }

    [Fact]
    public void An_unavailable_server_is_asked_four_times()
    {
        _stage.Dead.Add("/goals/");
        // Only three requests go out in the first 29 seconds; the repeats come later. Other tests
        // step 31 seconds to get past this wait.
        _stage.Start(seconds: 29);
        Assert.Equal(3, _stage.Asked.Count);
        _stage.Game.StepSeconds(600);
        Assert.Equal([4, 4, 4], _stage.Asked.GroupBy(request => request.Path).Select(path => path.Count()));
        Assert.Contains("\"error\":\"no_internet\"", _stage.Reports("tdg_request_finish")[0]);
        Assert.Equal(TodaysGoalsWidgetState.Hidden, _stage.Ui.State);

        _stage.Dead.Clear();
        // Giving up lasts only until the next start, which asks again.
        _stage.Start();
        Assert.True(_stage.Ui.Initialized.HasHappened);
    }

    [Fact]
    public void A_missing_file_is_downloaded_again()
    {
        _stage.Start();
        // An empty name makes PathOf return the folder that holds all packages.
        Directory.Delete(_stage.PathOf(""), recursive: true);
        _stage.Start();
        Assert.Equal(3, _stage.Downloads.Count());
        Assert.True(_stage.Ui.Initialized.HasHappened);
    }

    [Fact]
    public void An_incomplete_package_is_downloaded_again()
    {
        // The stage answers with status OK, so only the content shows that this is no package. It
        // counts as a failed download, not as a content error.
        _stage.Files["/goals/cdn/balance/1.qvr"] = GoalsStage.Bytes("<html>Welcome to our hotel! Please log in.</html>");
        _stage.Start();
        Assert.False(_stage.Ui.Initialized.HasHappened);
        Assert.Empty(_stage.Reports("tdg_content_error"));
        _stage.Files.Clear();
        _stage.Game.StepSeconds(31);
        Assert.True(_stage.Ui.Initialized.HasHappened);

        string package = _stage.PathOf("balance/1.qvr");
        // This time the saved file is cut off, so the damage has to be noticed when the file is
        // loaded at the start.
        File.WriteAllBytes(package, File.ReadAllBytes(package)[..200]);
        _stage.Start();
        Assert.True(_stage.Ui.Initialized.HasHappened);
    }

    [Fact]
    public void A_package_that_never_arrived_does_not_block_later_ones()
    {
        _stage.ServeBalance("/balance/old.qvr", "1");
        // The list has no packs but gives 2 as the last number, and the balance file it goes with
        // has no entry in Files.
        _stage.ServeList([], 2);
        _stage.Start();
        Assert.False(_stage.Ui.Initialized.HasHappened);
        _stage.Files.Remove(GoalsStage.Balance);
        _stage.ServePacks((1, ["/tdg/1/1"]), (2, ["/tdg/2/1"]));
        _stage.Start();
        Assert.Equal(TodaysGoalsWidgetState.Goals, _stage.Ui.State);
    }

    [Fact]
    public void A_file_that_could_not_be_saved_is_downloaded_again()
    {
        // With zero seconds the program exists, which PathOf needs, but it has not had its second
        // to load files. The folder can so take the place of the package before it is saved.
        _stage.Start(seconds: 0);
        Directory.CreateDirectory(_stage.PathOf("balance/1.qvr"));
        _stage.Game.StepSeconds(1);
        Assert.False(_stage.Ui.Initialized.HasHappened);
        Directory.Delete(_stage.PathOf("balance/1.qvr"));
        _stage.Game.StepSeconds(31);
        Assert.True(_stage.Ui.Initialized.HasHappened);
    }

    /// <summary>
    /// Both the address and the version become part of a file name, so each of them is tried with
    /// steps to parent folders.
    /// </summary>
    [Theory]
    [InlineData("/../../x", "1")]
    [InlineData("/balance/../../../x", "1")]
    [InlineData("/balance/1.qvr", "/../../../../x")]
    public void No_file_is_written_outside_the_goals_folder(string url, string version)
    {
        _stage.Start();
        string[] before = AllFiles();
        _stage.ServeBalance(url, version);
        // Uri resolves the dots before the request is sent: "/goals/cdn/../../x" is asked for as
        // "/x". Serving these paths too makes sure that a missing download isn't the reason why no
        // file appears.
        _stage.Files["/goals/cdn/balance/1.qvr"] = _stage.Files["/x"] = _stage.Files["/goals/x"] = GoalsStage.Pack(("Balance", "{}"));
        _stage.Start();
        Assert.Equal(before, AllFiles());

        // Compares names, not contents. Logs and preferences are left out because they can change
        // with each start.
        string[] AllFiles() => [.. Directory.GetFiles(_stage.Game.App.Files.Folder, "*", SearchOption.AllDirectories)
            .Where(file => !file.Contains("logs") && !file.Contains("preferences")).Order()];
    }

    [Theory]
    [InlineData("{oh")]
    [InlineData("""{"Segments":[null,{"Tasks":{},"IsDefault":true,"MinActivity":0}]}""")]
    public void A_damaged_balance_file_is_reported_once_and_there_are_no_goals(string balance)
    {
        // The package itself is intact, so the error appears only when its balance text is read.
        _stage.Files["/goals/cdn/balance/1.qvr"] = GoalsStage.Pack(("Balance", balance),
            ("Sequence", $$"""{"Tasks":[{{string.Join(',', Enumerable.Repeat("""{"Id":"tg_any_lvls"}""", 93))}}]}"""), ("Settings", "{}"));
        // Five seconds leave time for a second report, which must not come.
        _stage.Start(seconds: 5);
        Assert.Equal("""{"id":"","content":"balance","is_silent":0}""", Assert.Single(_stage.Reports("tdg_content_error")));
        Assert.Equal(TodaysGoalsWidgetState.Hidden, _stage.Ui.State);
    }

    /// <summary>
    /// Sorted, because the order of Directory.GetFiles is not guaranteed.
    /// </summary>
    private IEnumerable<string?> Balances() => Directory.GetFiles(_stage.PathOf("balance")).Select(Path.GetFileName).Order();
}
