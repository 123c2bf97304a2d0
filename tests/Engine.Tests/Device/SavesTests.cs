namespace Twinsight.Engine.Tests.Device;

public sealed class SavesTests
{
    [Fact]
    public void Deleting_a_file_that_was_never_saved_does_no_harm()
    {
        using var game = new Headless();
        game.App.Saves.Delete(Path.Combine(game.App.Files.DataFolder, "save", "level"));
        Assert.True(game.App.Saves.Flush());
    }

    [Fact]
    public void The_player_is_told_once_that_saving_fails_and_the_save_is_retried()
    {
        using var game = new Headless();
        string file = Path.Combine(game.App.Files.DataFolder, "record");
        int told = 0;
        game.App.Saves.WriteFailed.Then(() => told++);
        // The writer saves to this name first, so a folder there makes every save fail.
        Directory.CreateDirectory(file + ".new");
        game.App.Saves.Write(file, [1]);
        game.StepSeconds(1);
        Assert.Equal(0, told);
        game.StepSeconds(20);
        Assert.Equal(1, told);
        Assert.False(File.Exists(file));

        Directory.Delete(file + ".new");
        game.StepSeconds(10);
        Assert.Equal([1], File.ReadAllBytes(file));
        Assert.Equal(1, told);
    }

    [Fact]
    public void The_log_calls_a_save_lost_only_when_its_draft_failed_too()
    {
        var told = new List<string>();
        void Hear(LogLevel level, string text)
        {
            if (text.Contains("at the end of the program")) told.Add(text);
        }
        Log.Written += Hear;
        string folder = Directory.CreateTempSubdirectory("saves-").FullName, file = Path.Combine(folder, "record");
        // A folder with the first name blocks the save, a folder with the second one blocks the draft.
        foreach (var taken in (string[])[file + ".new", file + ".draft.new"])
        {
            Directory.CreateDirectory(taken);
            using var game = new Headless(dataFolder: folder);
            game.App.Saves.Write(file, [1]);
        }
        Log.Written -= Hear;
        Assert.Equal([false, true], told.Select(static line => line.Contains("lost")));
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_change_survives_a_kill_even_after_the_clock_was_set_back()
    {
        string folder = Directory.CreateTempSubdirectory("saves-").FullName, file = Path.Combine(folder, "record");
        // The file can't be replaced, so there are only drafts of the changes.
        Directory.CreateDirectory(file + ".new");
        for (byte run = 1; run <= 3; run++)
        {
            using var game = new Headless(dataFolder: folder) { TimeShift = TimeSpan.FromDays(-run) };
            Assert.Equal(run - 1, game.App.Saves.Read(file, static content => content)?[0] ?? 0);
            game.App.Saves.Write(file, [run]);
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_draft_counts_even_if_a_slow_disk_has_written_an_earlier_change_after_it()
    {
        using var game = new Headless();
        string file = Path.Combine(game.App.Files.DataFolder, "record");
        // The first change has no draft that could tell its time.
        Directory.CreateDirectory(file + ".draft.new");
        game.App.Saves.Write(file, [1]);
        // The stepped clock is behind the computer's, so this draft is older than the time at which the disk has written the file.
        File.WriteAllBytes(file + ".draft", [2]);
        File.SetLastWriteTimeUtc(file + ".draft", game.App.Clock.UtcNow.AddSeconds(1));
        Assert.Equal([2], game.App.Saves.Read(file, static content => content));
    }

    [Fact]
    public void Progress_is_saved_on_a_drive_that_refuses_to_set_the_time_of_a_file()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows() || Environment.IsPrivilegedProcess, "Here the program may set the time of every file.");
        using var game = new Headless();
        string file = Path.Combine(game.App.Files.DataFolder, "record");
        // Everybody may write to this device, but only its owner may set its time.
        File.CreateSymbolicLink(file + ".new", "/dev/null");
        game.App.Saves.Write(file, [1]);
        Assert.True(game.App.Saves.HasWrittenAll);
    }

    [Fact]
    public void Files_reach_the_disk_in_the_order_of_their_requests()
    {
        using var game = new Headless();
        string folder = game.App.Files.DataFolder, begun = Path.Combine(folder, "begun"), win = Path.Combine(folder, "win"), other = Path.Combine(folder, "other");
        game.App.Saves.Write(begun, [1]);
        // The win can't be saved for a while, as when another program locks its file.
        Directory.CreateDirectory(win + ".new");
        game.App.Saves.Write(win, [1]);
        game.App.Saves.Write(other, [1]);
        game.App.Saves.Delete(begun);
        // The begun level must not be deleted before the win is saved. Drafts keep the later saves if the program is killed now.
        Assert.Equal((true, false, false), (File.Exists(begun), File.Exists(win), File.Exists(other)));
        Assert.All(new[] { win, other }, static file => Assert.Equal([1], File.ReadAllBytes(file + ".draft")));

        Directory.Delete(win + ".new");
        Assert.True(game.App.Saves.Flush());
        Assert.Equal((false, true, true), (File.Exists(begun), File.Exists(win), File.Exists(other)));
        Assert.Empty(Directory.GetFiles(folder, "*.draft"));
    }

    [Theory]
    [InlineData(0, 0, 2)]
    // An old draft that could not be deleted; the saved file is newer.
    [InlineData(-60, 0, 1)]
    // The program was killed while the slow disk was still writing an earlier change.
    [InlineData(1, 2, 2)]
    [InlineData(2, 1, 2)]
    // The program was killed before it could rename the draft.
    [InlineData(2, 1, 2, ".draft.new")]
    public void The_newest_version_is_read_after_a_kill(int drafted, int begun, byte found, string draft = ".draft")
    {
        using var game = new Headless();
        string file = Path.Combine(game.App.Files.DataFolder, "record");
        game.App.Saves.Write(file, [1]);
        File.WriteAllBytes(file + draft, [2]);
        File.SetLastWriteTimeUtc(file + draft, File.GetLastWriteTimeUtc(file).AddSeconds(drafted));
        if (begun > 0)
        {
            File.WriteAllBytes(file + ".new", [3]);
            File.SetLastWriteTimeUtc(file + ".new", File.GetLastWriteTimeUtc(file).AddSeconds(begun));
        }
        // Reading twice must give the same result: the program may be killed again before it saves.
        for (int start = 0; start < 2; start++) Assert.Equal(found, game.App.Saves.Read(file, static content => content)?[0]);
        game.App.Saves.Write(file, [4]);
        Assert.Equal((false, 4), (File.Exists(file + draft), File.ReadAllBytes(file)[0]));
    }
}
