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
            preferences.SetText("name: ä", "two\nlines");
            preferences.SetInt("gone", 1);
            Assert.False(File.Exists(Stored));
            game.StepSeconds(1);
            Assert.True(File.Exists(Stored));
            Assert.Empty(Directory.EnumerateFileSystemEntries(game.App.Files.DataFolder));
            preferences.Delete("gone");
        }
        using var later = new Headless(dataFolder: _folder);
        var read = later.App.Preferences;
        Assert.Equal((int.MinValue, 0.1f, "two\nlines", false), (read.GetInt("count"), read.GetFloat("share"), read.GetText("name: ä"), read.Has("gone")));
        Assert.Equal(7, read.GetInt("share", 7));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_broken_file_stops_no_start(bool canBeKept)
    {
        File.WriteAllText(Stored, "{\"i:count\":");
        if (!canBeKept) Directory.CreateDirectory(Stored + ".broken");
        using var game = new Headless(dataFolder: _folder);
        Assert.False(game.App.Preferences.Has("count"));
        Assert.Equal(canBeKept, File.Exists(Stored + ".broken"));
    }

    [Fact]
    public void A_folder_that_can_not_be_made_leaves_no_app_behind()
    {
        File.WriteAllText(Stored, "");
        Assert.ThrowsAny<IOException>(() => new Headless(dataFolder: Stored));
        Assert.Null(App.Running);
    }
}
