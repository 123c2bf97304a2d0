/*
 * Checks that preferences survive restarts, damaged files, a full stop of saving and a requested
 * wipe. They are stored in preferences.json, with a second file ending in ".copy", a new version
 * that is written as ".new" before it is renamed, and unreadable content kept as ".broken". Save
 * and Read each start and end a whole headless game on the same folder, so every call goes through
 * loading and the last save. A test changes the files between these calls, while no game is
 * running.
 */
using System.Diagnostics;

namespace Twinsight.Engine.Tests.Device;

public sealed class PreferencesTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("twinsight-").FullName;

    private string Stored => Path.Combine(_folder, "preferences.json");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Preferences_are_saved_within_a_second_and_outside_the_data_folder()
    {
        using (var game = new Headless(dataFolder: _folder))
        {
            var preferences = game.App.Preferences;
            preferences.SetInt("count", int.MinValue);
            preferences.SetFloat("share", 0.1f);
            // The quotes, the line break and the letter outside ASCII must come back unchanged
            // from the JSON file.
            preferences.SetText("name: ä", "two\n\"#:digest\"");
            preferences.SetInt("gone", 1);
            Assert.False(File.Exists(Stored));
            game.StepSeconds(1);
            Assert.True(File.Exists(Stored));
            Assert.Empty(Directory.EnumerateFileSystemEntries(game.App.Files.DataFolder));
            // No step follows, so only the save at the end of the game can record this deletion.
            preferences.Delete("gone");
        }
        using var later = new Headless(dataFolder: _folder);
        var read = later.App.Preferences;
        Assert.Equal((int.MinValue, 0.1f, "two\n\"#:digest\"", false),
            (read.GetInt("count"), read.GetFloat("share"), read.GetText("name: ä"), read.Has("gone")));
        // A number stored as a float is not converted when it is read as an int; the default is
        // returned.
        Assert.Equal(7, read.GetInt("share", 7));
    }

    [Fact]
    public void Preferences_that_can_wait_are_saved_with_the_next_change_or_when_the_window_loses_focus()
    {
        using var game = new Headless(dataFolder: _folder);
        var preferences = game.App.Preferences;
        preferences.SetInt("seconds", 1, canWait: true);
        game.StepSeconds(2);
        Assert.False(File.Exists(Stored));
        // An ordinary change writes the whole file, including the value that was waiting.
        preferences.SetInt("found", 1);
        game.StepSeconds(1);
        Assert.Contains("seconds\": 1", File.ReadAllText(Stored));
        preferences.SetInt("seconds", 2, canWait: true);
        // Losing the focus saves at once, without a step of the game.
        game.App.SetFocus(false);
        Assert.Contains("seconds\": 2", File.ReadAllText(Stored));
    }

    [Theory]
    [InlineData("one digit")]
    [InlineData("cut short")]
    [InlineData("empty")]
    [InlineData("gone")]
    [InlineData("huge")]
    [InlineData("a pipe")]
    [InlineData("a link to a device")]
    public void No_preference_is_lost_when_one_of_the_two_files_is_damaged(string damage)
    {
        // Ending this game leaves both files with 250. Only the main file is damaged below, so the
        // value has to come from the copy.
        Save(250);
        var text = File.ReadAllText(Stored);
        // "950" is still valid JSON, so only the checksum can reveal that change. The cases
        // without a text of their own start from an empty file.
        File.WriteAllText(Stored, damage switch
        {
            "one digit" => text.Replace("250", "950"),
            "cut short" => text[..^30],
            _ => "",
        });
        if (damage is "gone" or "a pipe" or "a link to a device") File.Delete(Stored);
        if (damage == "a pipe" && !OperatingSystem.IsWindows())
        {
            // Opening a pipe that nobody writes to would block the start forever.
            using var made = Process.Start("mkfifo", [Stored]);
            made.WaitForExit();
        }
        // This device never reaches an end, so reading until the end of the file would not stop.
        if (damage == "a link to a device" && !OperatingSystem.IsWindows()) File.CreateSymbolicLink(Stored, "/dev/zero");
        if (damage == "huge")
        {
            using var file = File.OpenWrite(Stored);
            // Three billion bytes are more than one array can hold, as its length is limited to
            // about 2.1 billion.
            file.SetLength(3_000_000_000);
        }
        Assert.Equal(250, Read());
        // The next save must also replace whatever now stands in the place of the main file.
        Save(251);
        Assert.Equal(251, Read());
    }

    [Fact]
    public void Preferences_without_a_checksum_are_read()
    {
        // An int is stored under its key with "i:" in front. The comma at the end must be accepted
        // too.
        File.WriteAllText(Stored, """{"i:coins":7,}""");
        Assert.Equal(7, Read());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_game_starts_and_keeps_the_broken_file_when_no_preferences_can_be_read(bool canBeKept)
    {
        File.WriteAllText(Stored, "{\"i:coins\":");
        // A folder with this name prevents the broken file from being kept, and the game must
        // start all the same. File.Exists is false for a folder, so the last assertion fits both
        // cases.
        if (!canBeKept) Directory.CreateDirectory(Stored + ".broken");
        Assert.Equal(-1, Read());
        Assert.Equal(canBeKept, File.Exists(Stored + ".broken"));
    }

    [Fact]
    public void A_preferences_file_locked_by_another_program_stops_the_start_and_stays_unchanged()
    {
        Save(250);
        // Without the copy, the locked file is the only source. A start with default values could
        // later overwrite the 250 coins, so the start must fail instead.
        File.Delete(Stored + ".copy");
        var saved = File.ReadAllText(Stored);
        using (new FileStream(Stored, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Assert.Contains(Stored, Assert.Throws<IOException>(() => new Headless(dataFolder: _folder)).Message);
            Assert.Null(App.Running);
        }
        Assert.Equal(saved, File.ReadAllText(Stored));
        Assert.Equal(250, Read());
    }

    [Fact]
    public void Preferences_are_written_again_after_the_disk_has_refused_them()
    {
        using var game = new Headless(dataFolder: _folder);
        game.App.Preferences.SetInt("coins", 250);
        // The root user may write to any file, so a folder with the file's name blocks the save.
        var obstacle = Directory.CreateDirectory(Stored + ".new");
        // This tries to save at once, and the folder in place of the new file makes it fail.
        game.App.SetFocus(false);
        Assert.False(File.Exists(Stored));
        obstacle.Delete();
        game.App.SetFocus(true);
        // No preference changes after the failure, so the save must be repeated by the game itself
        // within these six seconds.
        game.StepSeconds(6);
        Assert.Contains("250", File.ReadAllText(Stored));
    }

    [Fact]
    public void A_complete_new_file_that_was_not_yet_renamed_holds_the_latest_preferences()
    {
        Save(250);
        var newest = File.ReadAllBytes(Stored);
        // The main file now holds 249, so a result of 250 can only come from the complete ".new"
        // file.
        Save(249);
        File.WriteAllBytes(Stored + ".new", newest);
        Assert.Equal(250, Read());
        // The cut file is useless, but the Read before has already taken over the 250, so 249 must
        // not return.
        File.WriteAllBytes(Stored + ".new", newest[..^9]);
        Assert.Equal(250, Read());
    }

    [Fact]
    public void A_requested_wipe_happens_after_the_last_save_or_at_the_next_start()
    {
        var asked = Path.Combine(_folder, "wipe");
        using (var game = new Headless(dataFolder: _folder))
        {
            // This change is still unsaved when the game ends. If the wipe came before the last
            // save, the file would reappear.
            game.App.Preferences.SetInt("coins", 250);
            game.App.Files.WipeAtEnd();
        }
        // The request itself is gone too; otherwise the next start would delete a backup that the player restores now.
        Assert.Empty(Directory.GetFiles(_folder, "*", SearchOption.AllDirectories));

        // The same state as after a crash before the wipe.
        Save(250);
        File.WriteAllText(Stored + ".broken", "250");
        // The request is a file named "wipe", and its existence is enough. The next start must
        // obey it before it loads preferences, hence the -1 below.
        File.WriteAllBytes(asked, []);
        Assert.Equal(-1, Read());
        Assert.Empty(Directory.GetFiles(_folder, "*", SearchOption.AllDirectories));
        Save(1);
        Assert.Equal(1, Read());
    }

    [Fact]
    public void After_a_wipe_the_next_start_deletes_only_what_could_not_be_deleted()
    {
        if (OperatingSystem.IsWindows() || Environment.IsPrivilegedProcess)
        {
            Assert.Skip("This user may delete files even in a read-only folder.");
            return;
        }
        Save(250);
        var backup = File.ReadAllBytes(Stored);
        var locked = Directory.CreateDirectory(Path.Combine(_folder, "data", "events"));
        var held = Path.Combine(locked.FullName, "held");
        File.WriteAllText(held, "7");
        // On Unix, deleting a file needs write permission for its folder. "held" therefore
        // survives the wipe, and the execute permission still lets the test see it.
        locked.UnixFileMode = UnixFileMode.UserRead | UnixFileMode.UserExecute;
        using (var game = new Headless(dataFolder: _folder)) game.App.Files.WipeAtEnd();
        locked.UnixFileMode |= UnixFileMode.UserWrite;
        Assert.Equal((true, false), (File.Exists(held), File.Exists(Stored)));
        // This stands for a backup restored after the wipe. The next start may delete the leftover
        // "held" but must keep this file.
        File.WriteAllBytes(Stored, backup);
        Assert.Equal(250, Read());
        Assert.False(File.Exists(held));
    }

    [Fact]
    public void No_app_is_left_running_when_its_folder_cannot_be_created()
    {
        // A file stands where the data folder should be created, so the start fails early and must
        // not leave itself registered as App.Running.
        File.WriteAllText(Stored, "");
        Assert.ThrowsAny<IOException>(() => new Headless(dataFolder: Stored));
        Assert.Null(App.Running);
    }

    /// <summary>
    /// Relies on the end of the game to write the value, since no step is made.
    /// </summary>
    private void Save(int coins)
    {
        using var game = new Headless(dataFolder: _folder);
        game.App.Preferences.SetInt("coins", coins);
    }

    /// <summary>
    /// Returns -1 if no coins are stored. The start may also change the folder, for example by
    /// carrying out a wipe or moving a broken file.
    /// </summary>
    private int Read()
    {
        using var game = new Headless(dataFolder: _folder);
        return game.App.Preferences.GetInt("coins", -1);
    }
}
