namespace Twinsight.Engine.Tests.Device;

public sealed class SavesTests
{
    [Fact]
    public void What_was_never_saved_can_be_deleted()
    {
        using var game = new Headless();
        game.App.Saves.Delete(Path.Combine(game.App.Files.DataFolder, "save", "level"));
        Assert.True(game.App.Saves.Finish());
    }

    [Fact]
    public void The_player_is_told_once_that_nothing_can_be_saved_and_it_is_tried_again()
    {
        using var game = new Headless();
        string file = Path.Combine(game.App.Files.DataFolder, "record");
        int told = 0;
        game.App.Saves.Refused.Then(() => told++);
        // The writer needs this name.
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
    public void Only_what_is_lost_is_called_lost()
    {
        var told = new List<string>();
        void Hear(LogLevel level, string text)
        {
            if (text.Contains("to the end")) told.Add(text);
        }
        Log.Written += Hear;
        string folder = Directory.CreateTempSubdirectory("saves-").FullName, file = Path.Combine(folder, "record");
        // The writer needs the first name, and the second whoever writes the draft.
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
    public void What_was_asked_for_later_never_reaches_the_disk_first()
    {
        using var game = new Headless();
        string folder = game.App.Files.DataFolder, begun = Path.Combine(folder, "begun"), win = Path.Combine(folder, "win"), other = Path.Combine(folder, "other");
        game.App.Saves.Write(begun, [1]);
        // Another program holds the win's record for a while.
        Directory.CreateDirectory(win + ".new");
        game.App.Saves.Write(win, [1]);
        game.App.Saves.Write(other, [1]);
        game.App.Saves.Delete(begun);
        // After a power cut there would be the begun level or the win; whoever kills the program has both.
        Assert.Equal((true, false, false), (File.Exists(begun), File.Exists(win), File.Exists(other)));
        Assert.All(new[] { win, other }, static file => Assert.Equal([1], File.ReadAllBytes(file + ".draft")));

        Directory.Delete(win + ".new");
        Assert.True(game.App.Saves.Finish());
        Assert.Equal((false, true, true), (File.Exists(begun), File.Exists(win), File.Exists(other)));
        Assert.Empty(Directory.GetFiles(folder, "*.draft"));
    }

    [Theory]
    [InlineData(0, 0, 2)]
    // One that could not be taken away, and is older than the file.
    [InlineData(-60, 0, 1)]
    // The disk had just come to what was asked for after it.
    [InlineData(1, 2, 3)]
    [InlineData(2, 1, 2)]
    public void What_was_drafted_while_the_disk_was_busy_is_there_after_the_next_start(int drafted, int begun, byte found)
    {
        using var game = new Headless();
        string file = Path.Combine(game.App.Files.DataFolder, "record");
        game.App.Saves.Write(file, [1]);
        File.WriteAllBytes(file + ".draft", [2]);
        File.SetLastWriteTimeUtc(file + ".draft", File.GetLastWriteTimeUtc(file).AddSeconds(drafted));
        if (begun > 0)
        {
            File.WriteAllBytes(file + ".new", [3]);
            File.SetLastWriteTimeUtc(file + ".new", File.GetLastWriteTimeUtc(file).AddSeconds(begun));
        }
        // The program may be killed again before it has saved anything.
        for (int start = 0; start < 2; start++) Assert.Equal(found, game.App.Saves.Read(file, static content => content)?[0]);
        game.App.Saves.Write(file, [4]);
        Assert.Equal((false, 4), (File.Exists(file + ".draft"), File.ReadAllBytes(file)[0]));
    }
}
