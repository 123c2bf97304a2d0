/*
 * Tests how versions are compared, which version the headless game runs with, and how all stored
 * data is wiped.
 */
namespace Twinsight.Framework.Tests.Core;

public sealed class ApplicationTests
{
    /// <summary>
    /// The result is 1 when the second version is newer and -1 when the first is. Missing parts
    /// count as zero, so "2.7" equals "2.7.0". Text without numbers ranks below a number and equals
    /// other such text, and null equals the empty string.
    /// </summary>
    [Theory]
    [InlineData("2.7", "2.7.0", 0)]
    [InlineData("2.5.9", "2.7.0", 1)]
    [InlineData("2.7.1", "2.7", -1)]
    [InlineData("a", "1", 1)]
    [InlineData("1", "a", -1)]
    [InlineData("a.1", "b.2", 0)]
    [InlineData("", "1", 1)]
    [InlineData("1", null, -1)]
    [InlineData(null, "", 0)]
    public void Versions_are_compared_number_by_number(string? v1, string? v2, int order) =>
        Assert.Equal(order, ApplicationUtils.CompareVersions(v1, v2));

    [Fact]
    public void Tests_run_with_the_current_version_unless_they_set_another_one()
    {
        // At most 0 means that the current version is 3.6.0 or newer.
        using (new Headless()) Assert.True(ApplicationUtils.CompareVersions(ApplicationUtils.Version, "3.6.0") <= 0, "The tests would run with the rules for players of an older version.");
        using (new Headless(version: "3.7.0")) Assert.Equal("3.7.0", ApplicationUtils.Version);
    }

    [Fact]
    public void After_wiping_all_data_the_folder_is_empty_and_saving_works()
    {
        using var game = new Headless();
        var storage = new StorageService(new RuntimeJsonProvider());
        storage.SaveData("levels_progress.dat", 5);
        File.WriteAllText(Path.Combine(game.App.Files.DataFolder, "file"), "");
        game.App.Preferences.SetInt("coins", 7);
        WipeDataHelper.WipeAllData();
        Assert.Empty(Directory.GetFileSystemEntries(game.App.Files.DataFolder));
        Assert.Equal(-1, game.App.Preferences.GetInt("coins", -1));

        // The storage service was created before the wipe and must still be able to write
        // afterwards.
        storage.SaveData("levels_progress.dat", 6);
        Assert.True(storage.LoadData("levels_progress.dat", out int saved));
        Assert.Equal(6, saved);
    }
}
