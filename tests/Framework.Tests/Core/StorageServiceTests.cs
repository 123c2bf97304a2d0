/*
 * Checks the save files of StorageService on a real disk: their form, their protection by a hash
 * and a copy, and what happens when the disk or the caller misbehaves. Most tests save _record,
 * change or block the files behind the service's back, and load again. A damaged file is replaced
 * by its copy or discarded, whereas a file that can't be read is kept and ends the game. The files
 * are examined directly after SaveData, with no game step between.
 */
using System.Text;

namespace Twinsight.Framework.Tests.Core;

public sealed class StorageServiceTests : IDisposable
{
    private const string Name = "levels_progress.dat";

    private readonly Headless _game = new();
    private readonly StorageService _storage = new(new RuntimeJsonProvider());
    private readonly Dictionary<string, int> _record = new() { ["Größe 🐈"] = 3 };

    private string FilePath => Path.Combine(_game.App.Files.DataFolder, "save", Name);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_save_file_holds_a_hash_and_a_record_on_two_lines()
    {
        _storage.SaveData(Name, _record);
        var bytes = File.ReadAllBytes(FilePath);
        var lines = Encoding.UTF8.GetString(bytes).Split('\n');

        // The third piece is the empty text after the final line end.
        Assert.Equal(3, lines.Length);
        Assert.Equal("", lines[2]);
        Assert.Equal(lines[0], int.Parse(lines[0]).ToString());
        // 0xEF would be the first byte of a UTF-8 byte order mark.
        Assert.NotEqual(0xEF, bytes[0]);
        Assert.True(_storage.LoadData(Name, out Dictionary<string, int>? loaded));
        Assert.Equal(_record, loaded);
        // A full path is accepted too, as long as it lies in the save folder.
        Assert.True(_storage.LoadData(FilePath, out loaded));
    }

    [Theory]
    [InlineData("one character of the record", false)]
    [InlineData("one character of the hash", false)]
    [InlineData("a third line", false)]
    [InlineData("the record alone", false)]
    [InlineData("cut short", false)]
    [InlineData("other line ends", true)]
    public void A_changed_save_file_is_restored_from_its_copy_and_discarded_when_both_are_changed(string change, bool isAccepted)
    {
        _storage.SaveData(Name, _record);
        var text = File.ReadAllText(FilePath);
        var changed = change switch
        {
            "one character of the record" => text.Replace('3', '4'),
            "one character of the hash" => (text[0] == '-' ? "" : "-") + text,
            "a third line" => text + "\n",
            "the record alone" => text.Split('\n')[1],
            "cut short" => text[..^4],
            _ => text.Replace("\n", "\r\n"),
        };
        File.WriteAllText(FilePath, changed);
        // Only the main file is changed so far, so the intact copy must supply the record.
        Assert.True(_storage.LoadData(Name, out Dictionary<string, int>? loaded));
        Assert.Equal(_record, loaded);

        // With both files changed there is nothing to fall back on, and only the change of line
        // ends may still load. A rejected main file is also deleted.
        foreach (var file in new[] { FilePath, FilePath + ".copy" }) File.WriteAllText(file, changed);
        Assert.Equal(isAccepted, _storage.LoadData(Name, out loaded));
        Assert.Equal(isAccepted, loaded != null);
        Assert.Equal(isAccepted, File.Exists(FilePath));
    }

    [Fact]
    public void A_save_file_locked_by_another_program_quits_the_game_and_is_not_overwritten()
    {
        _storage.SaveData(Name, _record);
        // Without the copy, the load depends on the locked file alone.
        File.Delete(FilePath + ".copy");
        using (new FileStream(FilePath, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            Assert.False(_storage.LoadData(Name, out Dictionary<string, int>? _));
        Assert.True(_game.App.IsQuitting);
        Assert.Contains(Name, _game.App.Failure);
        // The game saves once more while it quits, and must not replace the locked file with an empty record.
        _storage.SaveData(Name, new Dictionary<string, int>());
        // The lock is gone by now, so this shows that the file still holds the old record.
        Assert.True(_storage.LoadData(Name, out Dictionary<string, int>? loaded));
        Assert.Equal(_record, loaded);
    }

    [Fact]
    public void A_record_of_another_type_or_with_another_signature_is_rejected()
    {
        _storage.SaveData(Name, _record);
        // The file is intact, but a JSON object can't become a list; it is discarded like a
        // damaged one.
        Assert.False(_storage.LoadData(Name, out List<int>? _));
        Assert.False(File.Exists(FilePath));

        // Type and content match this time; only the settings of the service that wrote the file
        // differ.
        new StorageService(new RuntimeJsonProvider(), new StorageSettings("another one.")).SaveData(Name, _record);
        Assert.False(_storage.LoadData(Name, out Dictionary<string, int>? _));
    }

    [Fact]
    public void When_the_disk_refuses_a_save_the_old_file_stays_and_nothing_is_thrown()
    {
        _storage.SaveData(Name, _record);
        var saved = File.ReadAllText(FilePath);
        // The root user may write to any file, so a folder with the new file's name blocks the save.
        var obstacle = Directory.CreateDirectory(FilePath + ".new");
        using var log = new LogLines();
        _storage.SaveData(Name, new Dictionary<string, int>());
        Assert.Contains(Name, Assert.Single(log.Errors));
        Assert.Equal(saved, File.ReadAllText(FilePath));
        Assert.True(_storage.LoadData(Name, out Dictionary<string, int>? loaded));
        // The running game gets its newest record, the empty one, although the main file still
        // holds the older one.
        Assert.Empty(loaded);

        obstacle.Delete();
        // The next save must create the missing folder again.
        Directory.Delete(Path.GetDirectoryName(FilePath)!, recursive: true); // the folder "save"
        _storage.SaveData(Name, _record);
        Assert.True(File.Exists(FilePath));
    }

    [Theory]
    [InlineData("../outside.dat")]
    [InlineData("/etc/hostname")]
    public void Paths_outside_the_save_folder_are_rejected(string name)
    {
        Assert.Throws<ArgumentException>(() => _storage.SaveData(name, _record));
        // Deleting is checked as well, since such a name could otherwise remove a file that isn't
        // a save.
        Assert.Throws<ArgumentException>(() => _storage.DeleteData(name));
    }
}
