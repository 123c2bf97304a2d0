/*
 * Checks how level data and player data reach the disk, through LevelDataProvider and PlayerData
 * in a headless game. The tests save through one object, then look at the raw bytes or create a
 * second object to see what was kept. Saves have to be flushed before a file is read directly,
 * which Read does for its callers.
 */
using Twinsight.Game.Pictavo;

namespace Twinsight.Game.Tests.Pictavo;

public sealed class SavedPiecesTests : IDisposable
{
    private readonly Headless _game = new();

    private string Folder => Path.Combine(_game.App.Files.DataFolder, "BinaryData");

    private string Levels => Path.Combine(Folder, "levels_data");

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Both_files_have_the_same_format_as_in_older_versions()
    {
        // Creating the provider must not write anything; the first file may appear only with a
        // save.
        var levels = new LevelDataProvider();
        Assert.False(Directory.Exists(Folder) && Directory.EnumerateFiles(Folder).Any());
        levels.SaveLevelData(new LevelDataModel { Id = 12, MatchedPiecesIds = ["1ab"], PiecesCount = 9, WasUsedHint = true });
        new PlayerData().HintsCount = 3;
        // The bytes are compared as a whole, so any change in the order, width or default of a
        // stored value fails here. Players' existing files depend on this layout.
        Assert.Equal(
            "01" + "0100" + "0100" + "13000000" + "1500" + "28000000" + "1B000000" + "010101D3CC02" + "020601CC02D2D003CC04C805C806CC" + "01"
            + "0100" + "0C000000" + "0C000000" + "0100" + "0300" + "316162" + "09000000" + "00" + "01" + "00000000",
            Convert.ToHexString(Read(Levels)));
        Assert.Equal(
            "01" + "0300" + "0100" + "13000000" + "1400" + "27000000" + "16000000" + "05010106" + "060701CC02CC03CC04CC05C806C807CC" + "05"
            + "03000000" + new string('0', 36),
            Convert.ToHexString(Read(Path.Combine(Folder, "player_data"))));
    }

    [Fact]
    public void A_damaged_file_counts_as_empty_and_the_next_save_replaces_it()
    {
        Directory.CreateDirectory(Folder);
        // The damaged file has to be in place before the provider is created, so that the provider
        // meets it when loading.
        File.WriteAllBytes(Levels, [1, 1, 0, 99]);
        var levels = new LevelDataProvider();
        Assert.Equal(0, levels.GetLevelData(1).PiecesCount);
        levels.SaveLevelData(new LevelDataModel { Id = 1, PiecesCount = 4 });
        _game.App.Saves.Flush();
        // A second provider must get the 4 from what was saved, not from the first one's memory.
        Assert.Equal(4, new LevelDataProvider().GetLevelData(1).PiecesCount);
        levels.Clear(1);
        Assert.Equal(43, Read(Levels).Length);
    }

    [Fact]
    public void The_first_hints_are_given_only_once()
    {
        var player = new PlayerData { HintsCount = 5 };
        // The first call sets the count to 3 instead of adding to the 5, the decrement makes it 2,
        // and the second call changes nothing. Adding would have ended at 7 or more.
        player.AddStartHints(3);
        player.HintsCount--;
        player.AddStartHints(3);
        Assert.Equal(2, new PlayerData().HintsCount);
    }

    private byte[] Read(string file)
    {
        _game.App.Saves.Flush();
        return File.ReadAllBytes(file);
    }
}
