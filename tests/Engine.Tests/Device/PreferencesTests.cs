using System.Diagnostics;

namespace Twinsight.Engine.Tests.Device;

public sealed class PreferencesTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("twinsight-").FullName;

    private string Stored => Path.Combine(_folder, "preferences.json");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Values_are_on_disk_within_a_second_and_outside_the_data_folder()
    {
        using (var game = new Headless(dataFolder: _folder))
        {
            var preferences = game.App.Preferences;
            preferences.SetInt("count", int.MinValue);
            preferences.SetFloat("share", 0.1f);
            preferences.SetText("name: ä", "two\n\"#:digest\"");
            preferences.SetInt("gone", 1);
            Assert.False(File.Exists(Stored));
            game.StepSeconds(1);
            Assert.True(File.Exists(Stored));
            Assert.Empty(Directory.EnumerateFileSystemEntries(game.App.Files.DataFolder));
            preferences.Delete("gone");
        }
        using var later = new Headless(dataFolder: _folder);
        var read = later.App.Preferences;
        Assert.Equal((int.MinValue, 0.1f, "two\n\"#:digest\"", false),
            (read.GetInt("count"), read.GetFloat("share"), read.GetText("name: ä"), read.Has("gone")));
        Assert.Equal(7, read.GetInt("share", 7));
    }

    [Fact]
    public void What_can_wait_comes_with_the_next_change_or_when_the_player_turns_away()
    {
        using var game = new Headless(dataFolder: _folder);
        var preferences = game.App.Preferences;
        preferences.SetInt("seconds", 1, canWait: true);
        game.StepSeconds(2);
        Assert.False(File.Exists(Stored));
        preferences.SetInt("found", 1);
        game.StepSeconds(1);
        Assert.Contains("seconds\": 1", File.ReadAllText(Stored));
        preferences.SetInt("seconds", 2, canWait: true);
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
    public void One_damaged_file_loses_nothing(string damage)
    {
        Save(250);
        var text = File.ReadAllText(Stored);
        File.WriteAllText(Stored, damage switch
        {
            "one digit" => text.Replace("250", "950"),
            "cut short" => text[..^30],
            _ => "",
        });
        if (damage is "gone" or "a pipe" or "a link to a device") File.Delete(Stored);
        if (damage == "a pipe" && !OperatingSystem.IsWindows())
        {
            using var made = Process.Start("mkfifo", [Stored]);
            made.WaitForExit();
        }
        if (damage == "a link to a device" && !OperatingSystem.IsWindows()) File.CreateSymbolicLink(Stored, "/dev/zero");
        if (damage == "huge")
        {
            using var file = File.OpenWrite(Stored);
            file.SetLength(3_000_000_000);
        }
        Assert.Equal(250, Read());
        Save(251);
        Assert.Equal(251, Read());
    }

    [Fact]
    public void What_was_written_before_there_were_digests_or_changed_by_hand_is_read()
    {
        File.WriteAllText(Stored, """{"i:coins":7,}""");
        Assert.Equal(7, Read());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void When_nothing_can_be_read_the_start_goes_on_and_the_file_is_kept(bool canBeKept)
    {
        File.WriteAllText(Stored, "{\"i:coins\":");
        if (!canBeKept) Directory.CreateDirectory(Stored + ".broken");
        Assert.Equal(-1, Read());
        Assert.Equal(canBeKept, File.Exists(Stored + ".broken"));
    }

    [Fact]
    public void A_file_that_another_program_holds_ends_the_start_and_stays_as_it_is()
    {
        Save(250);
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
    public void What_the_disk_refuses_is_written_as_soon_as_it_takes_it()
    {
        using var game = new Headless(dataFolder: _folder);
        game.App.Preferences.SetInt("coins", 250);
        // Root may write anywhere, so a folder has to stand in the way.
        var obstacle = Directory.CreateDirectory(Stored + ".new");
        game.App.SetFocus(false);
        Assert.False(File.Exists(Stored));
        obstacle.Delete();
        game.App.SetFocus(true);
        game.StepSeconds(6);
        Assert.Contains("250", File.ReadAllText(Stored));
    }

    [Fact]
    public void What_was_written_but_not_put_in_its_place_is_the_latest()
    {
        Save(250);
        var newest = File.ReadAllBytes(Stored);
        Save(249);
        File.WriteAllBytes(Stored + ".new", newest);
        Assert.Equal(250, Read());
        File.WriteAllBytes(Stored + ".new", newest[..^9]);
        Assert.Equal(250, Read());
    }

    [Fact]
    public void A_wipe_comes_after_the_last_save_and_no_later_than_the_next_start()
    {
        var asked = Path.Combine(_folder, "wipe");
        using (var game = new Headless(dataFolder: _folder))
        {
            game.App.Preferences.SetInt("coins", 250);
            game.App.Files.WipeAtEnd();
        }
        // Nor is anything left that would delete a backup which is put back now.
        Assert.Empty(Directory.GetFiles(_folder, "*", SearchOption.AllDirectories));

        // As when the program was killed before it came to its end.
        Save(250);
        File.WriteAllText(Stored + ".broken", "250");
        File.WriteAllBytes(asked, []);
        Assert.Equal(-1, Read());
        Assert.Empty(Directory.GetFiles(_folder, "*", SearchOption.AllDirectories));
        Save(1);
        Assert.Equal(1, Read());
    }

    [Fact]
    public void A_folder_that_can_not_be_made_leaves_no_app_behind()
    {
        File.WriteAllText(Stored, "");
        Assert.ThrowsAny<IOException>(() => new Headless(dataFolder: Stored));
        Assert.Null(App.Running);
    }

    private void Save(int coins)
    {
        using var game = new Headless(dataFolder: _folder);
        game.App.Preferences.SetInt("coins", coins);
    }

    private int Read()
    {
        using var game = new Headless(dataFolder: _folder);
        return game.App.Preferences.GetInt("coins", -1);
    }
}
