/*
 * Runs the path of a level's archive through the whole game: preloading, downloading, unpacking,
 * reading, repair after failures, and clearing the disk. The constructor brings a simulated game
 * to its menu with the next levels already saved. A test then spoils one condition, such as the
 * server's answers, a file on the disk or the saved progress, and asks for a level. Time passes
 * only when a test steps the game, so the order of steps and checks decides which moment is seen.
 * Most results are read from the data folder, the server's list of requests and the active scene.
 */
using System.IO.Compression;
using System.Text;

namespace Twinsight.Game.Tests;

public sealed class LoadingTests : IDisposable
{
    /// <summary>
    /// The test class owns the stage, and xUnit creates a new instance for each case, so files,
    /// progress and server settings changed in one case don't reach another.
    /// </summary>
    private readonly GameStage _stage = new();

    public LoadingTests()
    {
        // The first start opens the tutorial, which needs no download, and the second one the menu.
        _stage.Start();
        _stage.Win();
        _stage.Start();
    }

    private string Data => _stage.Game.App.Files.DataFolder;

    private PreloadController Preloader => _stage.Get<PreloadController>();

    /// <summary>
    /// Looked up anew at each use, so it moves on once a level is won or skipped. Tests that
    /// compare before and after keep the first result in a variable.
    /// </summary>
    private Level Next => _stage.Get<DefaultProgressManager>().FindActualLevel()!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_next_levels_are_downloaded_before_the_player_reaches_them()
    {
        int at = Next.Index;
        var ladder = _stage.Get<LevelsContent>().TwsLevels!.levels!;
        _stage.Game.StepSeconds(1);
        // Six levels starting with the next one are on the disk and the seventh is not. If the
        // next level is number 1, these are 1 to 6, and completing it must fetch number 7 alone.
        Assert.Equal([true, true, true, true, true, true, false], Enumerable.Range(at, 7).Select(i => Preloader.Exist(ladder[i])));
        // Clearing the list first makes the check after OpenLevel prove that the level came from
        // the disk.
        _stage.Server.Requests.Clear();
        _stage.OpenLevel();
        Assert.Empty(_stage.Server.Requests);
        _stage.Get<GameEventSystem>().CompleteLevel(ladder[at], false);
        _stage.Game.StepSeconds(1);
        Assert.Equal([ladder[at + 6].ContentUrl + ".zip"], _stage.Server.Requests);
    }

    [Fact]
    public void A_downloaded_level_is_unpacked_while_the_scene_changes()
    {
        string unpacked = Data + Next.ContentUrl + "/images";
        Assert.False(Directory.Exists(unpacked));
        Play();
        // Play steps no frame, so the menu is still the active scene here. The folder must
        // nevertheless exist already, which shows that unpacking doesn't wait for the game scene.
        Assert.Equal((Scenes.Menu, true), ((Scenes)_stage.Game.App.Scenes.Active.Number, Directory.Exists(unpacked)));
        _stage.Game.StepUntil(() => (Scenes)_stage.Game.App.Scenes.Active.Number == Scenes.Game);
        // The level's own picture flies in, so no loading animation is shown.
        Assert.Equal((0, true), (_stage.All<MagnifierAnimation>().Count, FlyingPrint.Current != null));
        _stage.Game.StepUntil(() => _stage.Screen == "GameScreen", 0.3);
    }

    [Fact]
    public void Pictures_that_were_read_in_advance_are_released_when_the_player_goes_elsewhere()
    {
        var reader = _stage.Get<LevelReader>();
        List<Slot> slots = [];
        reader.Prepare(Next);
        // The task isn't awaited, because its result arrives while the game is stepped. Slots is
        // still empty until then, so indexing it before the two steps would throw.
        _ = Read();
        _stage.Game.Step(2);
        using var taken = reader.TakePicture(slots[0]);
        Assert.NotNull(taken);
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        // The second picture was never taken, so the reader still held it when the scene changed.
        // Null shows that it let go of it; the first one belongs to the test, which disposes it.
        Assert.Null(reader.TakePicture(slots[1]));

        async Task Read() => slots = (await reader.Read(Next)).skins.slots;
    }

    [Fact]
    public void A_level_that_arrives_during_another_one_is_saved_but_not_unpacked()
    {
        // Far beyond the six levels saved in advance, so playing it needs a download.
        var late = _stage.Get<LevelsContent>().TwsLevels!.levels![20];
        // A slow server holds requests back until AnswerNext is called. This lets the test leave
        // the level while its download is certainly unfinished.
        _stage.Server.IsSlow = true;
        _stage.Get<ReplayProgressManager>().SetCurrentLevel(late);
        Play(GameModeType.Replay);
        _stage.Game.StepUntil(() => _stage.Server.WaitingCount > 0);
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Game.StepSeconds(1);
        _stage.OpenLevel();
        while (_stage.Server.WaitingCount > 0) _stage.Server.AnswerNext();
        _stage.Game.StepSeconds(1);
        // The late answer is still worth keeping, so the archive is saved. Its folder is missing
        // because the player is in another level by then.
        Assert.Equal((true, false), (Preloader.Exist(late), Directory.Exists(Data + late.ContentUrl)));
    }

    [Fact]
    public void A_level_that_is_not_on_the_disk_is_downloaded_and_kept()
    {
        var level = Next;
        // The next level was preloaded in the constructor. Without this deletion the game would
        // read it from the disk and download nothing.
        Preloader.DeleteLevelContent(level, true);
        _stage.OpenLevel();
        // The preference is checked along with the archive and an unpacked picture, so the
        // download must be recorded, saved and unpacked. The second OpenLevel then shows that the
        // unfinished level is still the one offered.
        Assert.Equal(level.ContentUrl, _stage.Game.App.Preferences.GetText("last_downloaded_level"));
        Assert.True(File.Exists(Data + level.ContentUrl + ".zip"));
        Assert.True(File.Exists(Data + level.ContentUrl + "/images/ground.jpg"));
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Game.StepSeconds(1);
        _stage.OpenLevel();
        Assert.Equal(level, _stage.Get<GameModeController>().Actual);
    }

    [Fact]
    public void The_status_bar_of_a_level_appears_only_when_its_pictures_are_in_place()
    {
        Play();
        _stage.Game.StepUntil(() => _stage.Screen == "GameScreen" && FlyingPrint.Current != null);
        _stage.Game.Step(2);
        var bar = _stage.All<StatusBarFrame>()[0].Node.GetOrAdd<Group>();
        // The condition runs again as the game is stepped, so the bar is checked throughout the
        // flight and not just at its end. An opacity up to 0.1 still counts as hidden.
        _stage.Game.StepUntil(() =>
        {
            bool isFlying = _stage.All<FlyingPrint>().Count > 0;
            if (isFlying) Assert.InRange(bar.Alpha, 0, 0.1f);
            return !isFlying;
        });
        _stage.Game.StepSeconds(0.3);
        Assert.Equal(1, bar.Alpha);
    }

    [Fact]
    public void The_loading_screen_shows_the_progress_of_the_preloader()
    {
        var level = Next;
        Preloader.DeleteLevelContent(level, true);
        _stage.Server.IsSlow = true;
        // Starts the preloader again after the deletion. Its download then hangs on the slow
        // server, so nothing but the test changes the progress that the bar shows.
        Preloader.OnUpdateJsonContent(_stage.Get<LevelsContent>());
        var download = Preloader.GetPreloadState(level);
        _stage.Game.StepSeconds(0.5);
        Play();
        _stage.Game.StepUntil(() => _stage.Screen == "LoadLevel");
        _stage.Game.StepSeconds(0.5);
        // Set by hand on the same state object that the preloader gave out, so the bar's value of
        // 0.6 proves that the loading screen follows the preloader.
        download.Progress = 0.6f;
        Assert.Equal(0.6f, _stage.All<LoadLevelView>().Single().Bar.Value, 0.01f);
        _stage.Server.IsSlow = false;
        while (_stage.Server.WaitingCount > 0) _stage.Server.AnswerNext();
        _stage.WaitForLevel();
    }

    [Fact]
    public void A_missing_level_without_a_network_leads_back_to_the_menu_and_is_not_skipped()
    {
        var level = Next;
        Preloader.DeleteLevelContent(level, true);
        _stage.Server.Failure = new HttpRequestException(HttpRequestError.ConnectionError);
        Play();
        _stage.Game.StepSeconds(3);
        Assert.Equal(Scenes.Menu, (Scenes)_stage.Game.App.Scenes.Active.Number);
        // A connection error says nothing about the level itself, so progress must stay where it
        // is. Compare the damaged levels below, which are passed over.
        Assert.Equal(level, Next);
        _stage.Server.Failure = null;
        _stage.OpenLevel();
        Assert.Equal(level, _stage.Get<GameModeController>().Actual);
    }

    [Theory]
    [InlineData("../../../escaped.txt")]
    [InlineData(null)]
    public void A_damaged_level_is_deleted_and_skipped(string? escaping)
    {
        _stage.Expect(nameof(DamagedLevelException));
        var level = Next;
        string archive = Data + level.ContentUrl + ".zip";
        if (escaping == null) File.WriteAllBytes(archive, File.ReadAllBytes(archive)[..200]);
        else
        {
            using var zip = ZipFile.Open(archive, ZipArchiveMode.Update);
            zip.CreateEntry(escaping);
        }
        // The server offers the same damaged archive, so downloading it again can't help and the
        // level has to be skipped. In the next test the server keeps a good copy, and the level is
        // played.
        _stage.Server.Files[level.ContentUrl + ".zip"] = File.ReadAllBytes(archive);
        Play();
        // Waits until some other level is being played; right after Play there may be none yet, or
        // still the damaged one.
        _stage.Game.StepUntil(() => _stage.Get<GameModeController>().Actual is { } actual && actual != level);
        Assert.False(File.Exists(archive));
        Assert.False(Directory.Exists(Data + level.ContentUrl));
        // The search covers the whole folder of the game's files, not just the level's own,
        // because the entry's path leads upwards.
        Assert.Empty(Directory.GetFiles(_stage.Game.App.Files.Folder, "escaped.txt", SearchOption.AllDirectories));
    }

    [Fact]
    public void A_truncated_level_file_is_downloaded_again_and_played()
    {
        _stage.Expect(nameof(DamagedLevelException));
        var level = Next;
        string archive = Data + level.ContentUrl + ".zip";
        File.WriteAllBytes(archive, File.ReadAllBytes(archive)[..200]);
        _stage.OpenLevel();
        Assert.Equal(level, _stage.Get<GameModeController>().Actual);
    }

    /// <summary>The file is locked: for a moment, as by a virus scanner, or for longer, as by another program.</summary>
    [Theory]
    [InlineData(0.6, true)]
    [InlineData(20, false)]
    public void A_locked_level_file_is_tried_again_and_then_reported_to_the_player(double seconds, bool isPlayed)
    {
        var level = Next;
        string archive = Data + level.ContentUrl + ".zip";
        // Finding one difference before the restart gives the level saved progress. The final
        // check expects this 1 again, so neither a short nor a long lock may cost the player
        // progress.
        _stage.OpenLevel();
        _stage.TapDifference();
        _stage.Start();
        // FileShare.None refuses other attempts to open the archive until the block ends. After
        // 0.6 seconds the game's later attempts succeed; after 20 seconds it has given up,
        // returned to the menu and reported one error.
        using (new FileStream(archive, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Play();
            _stage.Game.StepSeconds(seconds);
        }
        // Gives the game time to try again after the lock is gone. The level that comes next must
        // be unchanged in both cases, because a locked file isn't a damaged one.
        _stage.Game.StepSeconds(3);
        Assert.Equal((isPlayed ? Scenes.Game : Scenes.Menu, level), ((Scenes)_stage.Game.App.Scenes.Active.Number, Next));
        Assert.Equal(isPlayed ? 0 : 1, _stage.Events.Count(line => line.Contains("something_wrong")));
        _stage.OpenLevel();
        Assert.Equal((level, 1), (_stage.Get<GameModeController>().Actual, _stage.Get<GameModeController>().FindedObj));
    }

    [Fact]
    public void A_level_file_that_may_not_be_read_is_deleted()
    {
        string file = Path.Combine(Data, "another.zip");
        File.WriteAllText(file, "");
        // The callback stands for the work on the file, and its exception for a refused access.
        // Read turns this into a DownloadException, which the task wraps in an AggregateException,
        // hence InnerException below.
        var reading = LevelFile.Read<int>(file, static () => throw new UnauthorizedAccessException());
        _stage.Game.StepUntil(() => reading.IsCompleted);
        Assert.IsType<DownloadException>(reading.Exception?.InnerException);
        Assert.False(File.Exists(file));
    }

    [Fact]
    public void Missing_levels_with_a_playable_one_between_them_are_all_skipped()
    {
        var ladder = _stage.Get<LevelsContent>().TwsLevels!.levels!;
        int at = Next.Index;
        // With at = 1, level 1 is missing and 2 is played and won; then 3 is missing and 4 is
        // played. The second gap comes only after a win, so skipping must work again from new
        // progress.
        for (int gap = at; gap <= at + 2; gap += 2)
        {
            Preloader.DeleteLevelContent(ladder[gap], true);
            _stage.Server.Files.Remove(ladder[gap].ContentUrl + ".zip");
            _stage.OpenLevel();
            Assert.Equal(ladder[gap + 1], _stage.Get<GameModeController>().Actual);
            _stage.Win();
        }
    }

    [Fact]
    public void An_error_in_the_game_itself_deletes_no_level_file()
    {
        _stage.Expect("A bug in the game itself.");
        var level = Next;
        _stage.Server.Requests.Clear();
        _stage.Get<GameEventSystem>().StartLevelEvent += begun =>
        {
            // Throws for this one level, so that the level after it can start and the game has
            // somewhere to go.
            if (begun.Equals(level)) throw new InvalidOperationException("A bug in the game itself.");
        };
        _stage.OpenLevel();
        Assert.NotEqual(level, _stage.Get<GameModeController>().Actual);
        Assert.True(File.Exists(Data + level.ContentUrl + ".zip"));
        // The level is passed over, yet its archive stays and isn't requested again: an error
        // outside the file must not be treated as damage to it.
        Assert.DoesNotContain(level.ContentUrl + ".zip", _stage.Server.Requests);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("<html>Welcome to our hotel</html>")]
    public void When_no_level_can_be_played_each_attempt_skips_one_and_tells_the_player(string? answer)
    {
        _stage.Expect(nameof(DamagedLevelException));
        int at = Next.Index;
        foreach (var level in _stage.Get<LevelsContent>().TwsLevels!.levels!)
        {
            Preloader.DeleteLevelContent(level, true);
            if (answer == null) _stage.Server.Files.Remove(level.ContentUrl + ".zip");
            else _stage.Server.Files[level.ContentUrl + ".zip"] = Encoding.UTF8.GetBytes(answer);
        }
        // Each attempt skips one level, so that a damaged one never blocks the player.
        for (int tries = 1; tries <= 2; tries++)
        {
            Play();
            _stage.Game.StepSeconds(10);
            // With at = 1 the next level is 2 after the first attempt and 3 after the second. The
            // number of reported errors grows by one each time, so a single attempt doesn't run
            // through the whole ladder.
            Assert.Equal((Scenes.Menu, at + tries), ((Scenes)_stage.Game.App.Scenes.Active.Number, Next.Index));
            Assert.Equal(tries, _stage.Events.Count(line => line.Contains("something_wrong")));
        }
    }

    [Theory]
    [InlineData("no_disk_space")]
    [InlineData("something_wrong")] // a folder blocks the file's name
    public void A_level_that_the_disk_refuses_is_played_once_it_can_be_written(string told)
    {
        bool isFull = told == "no_disk_space";
        Assert.SkipWhen(isFull && !OperatingSystem.IsLinux(), "Only Linux has a file that is always full.");
        _stage.Expect("can't be written");
        var level = Next;
        Preloader.DeleteLevelContent(level, true);
        // The game writes a download under this name first, so whatever occupies it makes saving
        // fail. A link to /dev/full reports a full disk on writing, and a folder can't be opened
        // as a file.
        string obstacle = Data + level.ContentUrl + ".zip.new";
        if (isFull) File.CreateSymbolicLink(obstacle, "/dev/full");
        else Directory.CreateDirectory(obstacle);
        Play();
        _stage.Game.StepSeconds(10);
        Assert.Equal((Scenes.Menu, level), ((Scenes)_stage.Game.App.Scenes.Active.Number, Next));
        Assert.Contains(_stage.Events, line => line.Contains(told));
        // Only the folder is removed by hand. The link is left in place, and the level must still
        // be playable afterwards.
        if (!isFull) Directory.Delete(obstacle);
        _stage.OpenLevel();
        Assert.Equal(level, _stage.Get<GameModeController>().Actual);
    }

    [Fact]
    public void A_level_that_the_server_does_not_have_is_requested_only_once()
    {
        var level = _stage.Get<LevelsContent>().TwsLevels!.levels![20];
        _stage.Server.Files.Remove(level.ContentUrl + ".zip");
        _stage.Server.Requests.Clear();
        int told = 0;
        // A failure adds 1 and a success 100, so the expected total of 1 means one reported
        // failure and no success, over three attempts.
        _stage.Get<GameEventSystem>().CompleteLevelEvent += (_, withError) => told += withError ? 1 : 100;
        for (int i = 0; i < 3; i++)
        {
            Preloader.PreloadLevel(level);
            // Twenty seconds pass between the attempts, long enough for a repeated request to show
            // up. A file that the server lacks is remembered as such, unlike a lost connection,
            // which is tried again.
            _stage.Game.StepSeconds(20);
        }
        Assert.Equal(1, told);
        Assert.Single(_stage.Server.Requests, level.ContentUrl + ".zip");
    }

    [Fact]
    public void When_the_preloader_fails_the_game_downloads_the_level_itself()
    {
        var level = Next;
        Preloader.DeleteLevelContent(level, true);
        _stage.Get<DownloadContentController>().ProgressManager.OnUpdateLevelContent(_stage.Get<LevelsContent>());
        _stage.Server.IsSlow = true;
        Preloader.OnUpdateJsonContent(_stage.Get<LevelsContent>());
        _stage.Game.Step(3);
        Assert.Equal(LevelState.Download, Preloader.GetLevelState(level));
        Play();
        _stage.Game.StepSeconds(1);
        // Play must wait for the preloader's running download and not send a second request for
        // the same archive.
        Assert.Equal(1, _stage.Server.WaitingCount);
        // The failure is set for this single answer and removed right after it, so the preloader's
        // request fails and the game's own later request can succeed.
        _stage.Server.Failure = new HttpRequestException(HttpRequestError.ResponseEnded);
        _stage.Server.AnswerNext();
        _stage.Server.Failure = null;
        // The frame in which the game sends its own request depends on its other work.
        _stage.Game.StepUntil(() => _stage.Server.WaitingCount == 1);
        _stage.Server.AnswerNext();
        _stage.Game.StepUntil(() => ProjectContext.GetInstance<GameController>() is { ImageStatuses.Count: > 0 });
    }

    [Fact]
    public void A_level_in_the_preload_queue_is_downloaded_at_once_when_it_is_played()
    {
        var ladder = _stage.Get<LevelsContent>().TwsLevels!.levels!;
        // Emptying the disk puts the whole ladder back into the preloader's work. The server
        // answers nothing in this test, so no finished download can move the queue on.
        foreach (var level in ladder) Preloader.DeleteLevelContent(level, true);
        _stage.Server.IsSlow = true;
        Preloader.OnUpdateJsonContent(_stage.Get<LevelsContent>());
        _stage.Game.Step(3);
        _stage.Get<ReplayProgressManager>().SetCurrentLevel(ladder[Next.Index + 4]);
        Play(GameModeType.Replay);
        _stage.Game.StepSeconds(1);
        // The fifth level counted from Next must be the latest request, although levels before it
        // are still waiting.
        Assert.Equal(ladder[Next.Index + 4].ContentUrl + ".zip", _stage.Server.Requests[^1]);
    }

    [Fact]
    public void Premium_levels_are_preloaded_and_report_success_or_failure()
    {
        var told = new List<(string, LevelState)>();
        _stage.Get<GameEventSystem>().ChangeLevelDownloadStateEvent += (level, state) => told.Add((level.ContentUrl, state));
        var premium = _stage.Get<LevelsContent>().PremiumLevels!.levels!;
        // One of the two levels is missing on the server, so a single run covers both outcomes:
        // Available for the third premium level and Null for the fourth.
        _stage.Server.Files.Remove(premium[3].ContentUrl + ".zip");
        foreach (int i in new[] { 2, 3 }) Preloader.PreloadLevel(premium[i]);
        _stage.Game.StepSeconds(1);
        // Sorted by address, because the two downloads may end in either order.
        Assert.Equal([(premium[2].ContentUrl, LevelState.Available), (premium[3].ContentUrl, LevelState.Null)], told.Order());
        Assert.Equal(0, Preloader.GetActualTaskCount());
    }

    [Fact]
    public void A_failed_preload_is_tried_again_after_a_while()
    {
        var level = Next;
        Preloader.DeleteLevelContent(level, true);
        _stage.Server.Failure = new HttpRequestException(HttpRequestError.ConnectionError);
        Preloader.OnUpdateJsonContent(_stage.Get<LevelsContent>());
        // After 9 seconds without a connection the level is still missing, and 2 seconds after the
        // connection returns it is there. So an attempt has to fall between about 9 and 11 seconds
        // after the start.
        _stage.Game.StepSeconds(9);
        Assert.Equal(LevelState.Null, Preloader.GetLevelState(level));
        _stage.Server.Failure = null;
        _stage.Game.StepSeconds(2);
        Assert.Equal(LevelState.Available, Preloader.GetLevelState(level));
    }

    [Fact]
    public void A_new_version_replaces_downloaded_levels_except_those_in_progress()
    {
        string begun = Next.ContentUrl + ".zip";
        _stage.OpenLevel();
        _stage.TapDifference();
        // The archives on the disk now belong to an older version than the catalogue names, so the
        // next start has to replace them.
        SmallLevels.Serve(_stage.Server, version: 2);
        // If a download fails, the player keeps the old version of the level.
        _stage.Server.Files.Remove("/levels/level3.zip");
        _stage.Server.Requests.Clear();
        _stage.Start();
        // Level 1 is absent because a difference was found in it; new pictures would no longer
        // match the saved progress. Levels 2 to 6 are requested, and 3 fails.
        Assert.Equal(["/levels/level2.zip", "/levels/level3.zip", "/levels/level4.zip", "/levels/level5.zip", "/levels/level6.zip"], Ladder());
        Assert.All(_stage.Get<LevelsContent>().TwsLevels!.levels!.GetRange(1, 6), level => Assert.Equal(LevelState.Available, Preloader.GetLevelState(level)));
        Assert.Equal("/levels/level1.zip", begun);

        _stage.Server.Requests.Clear();
        _stage.Start();
        // The second start asks for level 3 alone: the others have the new version, and the failed
        // one is still marked as old.
        Assert.Equal(["/levels/level3.zip"], Ladder());

        IEnumerable<string> Ladder() => _stage.Server.Requests.Where(address => address.StartsWith("/levels/level")).Order();
    }

    [Fact]
    public void A_new_version_that_could_not_be_saved_is_downloaded_at_a_later_start()
    {
        _stage.Expect("can't be written");
        string archive = Next.ContentUrl + ".zip", obstacle = Data + archive + ".new";
        SmallLevels.Serve(_stage.Server, version: 2);
        Directory.CreateDirectory(obstacle);
        _stage.Start();
        _stage.Game.StepSeconds(1);
        // Saving failed, but the old archive is kept, so the level stays playable without its new
        // version.
        Assert.Equal(LevelState.Available, Preloader.GetLevelState(Next));
        Directory.Delete(obstacle);
        _stage.Server.Requests.Clear();
        _stage.Start();
        Assert.Contains(archive, _stage.Server.Requests);
    }

    [Theory]
    [InlineData("dc/2024_01_15_1", true)]
    [InlineData("lc/other", false)]
    public void With_too_many_levels_on_the_disk_past_daily_levels_go_first_and_begun_levels_never(string name, bool areOthersKept)
    {
        string begun = Next.ContentUrl + ".zip";
        byte[] archive = File.ReadAllBytes(Data + begun);
        _stage.OpenLevel();
        _stage.TapDifference();
        _stage.Game.StepSeconds(1);
        // Sixty copies of a real archive push the number of saved levels over the limit.
        for (int i = 0; i < 60; i++) Files.Replace($"{Data}/{name}{i}.zip", archive);
        Files.Replace($"{Data}/lc/kept.zip", archive);
        _stage.Server.Requests.Clear();
        _stage.Start();
        Assert.Empty(Directory.GetFiles(Data, Path.GetFileName(name) + "*.zip", SearchOption.AllDirectories));
        // The begun level survives in both cases, and the next check makes sure that it wasn't
        // deleted and then downloaded again.
        Assert.Equal((true, areOthersKept), (File.Exists(Data + begun), File.Exists($"{Data}/lc/kept.zip")));
        Assert.DoesNotContain(begun, _stage.Server.Requests);
    }

    [Fact]
    public void With_too_many_levels_on_the_disk_only_won_ones_are_deleted()
    {
        byte[] archive = File.ReadAllBytes(Data + Next.ContentUrl + ".zip");
        for (int i = 0; i < 50; i++) Files.Replace($"{Data}/lc/kept{i}.zip", archive);
        for (int i = 0; i < 10; i++)
        {
            Files.Replace($"{Data}/lc/won{i}.zip", archive);
            // Marks these ten levels as won in the saved progress. The fifty others have no such
            // entry and must survive even though they are many.
            _stage.Game.App.Preferences.SetInt($"Twinsight.Save/lc/won{i}", 1);
        }
        // A high place on the ladder doesn't mean that all levels on the disk are won.
        _stage.Get<EventsCounter>().SetSingle(Counters.MainProgress, 5);
        _stage.Start();
        Assert.Equal(50, Directory.GetFiles(Data + "/lc").Length);
        Assert.Empty(Directory.GetFiles(Data + "/lc", "won*"));
    }

    [Fact]
    public void A_folder_without_read_permission_does_not_block_the_menu()
    {
        // Windows has no such permission bits, and a privileged process can read the folder
        // despite them, so the test would prove nothing there.
        if (OperatingSystem.IsWindows() || Environment.IsPrivilegedProcess)
        {
            Assert.Skip("This user can read all folders.");
            return;
        }
        var closed = Directory.CreateDirectory(Data + "/levels/closed", UnixFileMode.None);
        _stage.Start();
        // Restored before the check, so that a failing test doesn't leave a folder behind that
        // can't be opened.
        closed.UnixFileMode = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
        Assert.Equal("MainScreenLibrary", _stage.Screen);
    }

    /// <summary>
    /// Only asks for the level and steps no frame, so the caller chooses how far loading gets
    /// before it looks or interferes.
    /// </summary>
    private void Play(GameModeType mode = GameModeType.Default) =>
        _stage.Get<GameModeController>().PlayRequest(mode, GameStartSource.Library, DifficultySelectorState.None);
}
