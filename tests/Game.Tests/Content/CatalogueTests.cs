/*
 * Tests how the list of levels is put together, repeated, downloaded and replaced by the one that
 * comes with the game. A fake server offers a package and a small version file beside it, and the
 * version saved in the preferences shows which package the game has accepted. Starting the stage
 * again keeps the files and preferences, so a test can change the server between two starts and
 * compare.
 */
using System.Text;

namespace Twinsight.Game.Tests;

public sealed class CatalogueTests : IDisposable
{
    private const string Package = "/versions/2.7.0/levels_main.qvr", Version = Package + ".version", VersionKey = "Downloader.ContentVersion.ContentQvr";

    private readonly GameStage _stage = new();

    private LevelsContent Content => _stage.Get<LevelsContent>();

    private int SavedVersion => _stage.Game.App.Preferences.GetInt(VersionKey);

    private string LocalPackage => _stage.Game.App.Files.DataFolder + Package;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_ladder_begins_with_the_tutorial_and_has_a_premium_level_every_five_places()
    {
        _stage.Start();
        Assert.Equal([SmallLevels.First, "/levels/level1", "/levels/level2"], Content.TwsLevels!.levels!.Take(3).Select(level => level.ContentUrl));
        // Thirty levels follow the tutorial at index 0. The premium levels have a list of their
        // own, with indexes that refer to places in the ladder.
        Assert.Equal(Enumerable.Range(0, 31), Content.TwsLevels.levels!.Select(level => level.Index));
        Assert.Equal([5, 10, 15, 20, 25], Content.PremiumLevels!.levels!.Select(level => level.Index));
        Assert.All(Content.PremiumLevels.levels!, level => Assert.True(level.IsPremium && Content.GetPremiumLevelWithIndex(level.Index) == level));
        Assert.False(Content.HasPremiumLevelWithIndex(6));
    }

    /// <summary>
    /// With 30 levels, progress 23 leaves 7 ahead and one copy is enough; 24 leaves 6 and a second
    /// copy is added; 60 needs a third. An empty list must stay empty and not be repeated forever.
    /// </summary>
    [Theory]
    [InlineData(30, 23, 1)]
    [InlineData(30, 24, 2)]
    [InlineData(30, 60, 3)]
    [InlineData(0, 60, 1)]
    public void The_ladder_is_repeated_when_the_player_gets_near_its_end(int count, int progress, int times)
    {
        _stage.Start();
        _stage.Get<EventsCounter>().SetSingle(Counters.MainProgress, progress);
        // The levels are repeated when the list is assigned, so progress and this flag have to be
        // set before. The flag is static and is reset in the finally block, or it would change the
        // ladders of other tests.
        LevelsContent.TwsLevelsLooping = true;
        try
        {
            Content.TwsLevels = new Levels { levels = [.. Enumerable.Range(1, count).Select(i => new Level($"/levels/{i}", false, 1))] };
        }
        finally
        {
            LevelsContent.TwsLevelsLooping = false;
        }
        var levels = Content.TwsLevels.levels!;
        // The one extra level is the tutorial in front of the copies.
        Assert.Equal(count * times + 1, levels.Count);
        Assert.Equal(levels.Count, levels.DistinctBy(level => level.Id).Count());
        // With 30 levels this is index 31, after the tutorial at 0 and the first copy at 1 to 30.
        // Copies get a suffix because each Id has to be unique.
        if (times > 1) Assert.Equal("/levels/1_(1)", levels[count + 1].Id);
    }

    [Fact]
    public void A_catalogue_is_downloaded_once_for_each_version()
    {
        _stage.Expect(nameof(InvalidDataException));
        _stage.Expect("can't be written");
        // The space at the end checks that the version is still read as 12.
        _stage.Server.Files[Version] = "12 "u8.ToArray();
        _stage.Start();
        Assert.Equal(12, SavedVersion);
        Assert.DoesNotContain(Package, Restart());
        Assert.Equal(31, Content.TwsLevels!.levels!.Count);

        // A package with one wrong byte, and a file that is no package at all.
        byte[] whole = _stage.Server.Files[Package], broken = [.. whole];
        // Flips one bit in a copy, so the length stays right and the intact package remains
        // available for later.
        broken[^40] ^= 1;
        foreach (byte[] next in new[] { broken, Encoding.UTF8.GetBytes("<html>Welcome to the hotel's network</html>") })
        {
            _stage.Server.Files[Version] = "13"u8.ToArray();
            _stage.Server.Files[Package] = next;
            Restart();
            // A rejected package changes neither the saved version nor the ladder, so the next
            // start can try version 13 again.
            Assert.Equal((12, 31), (SavedVersion, Content.TwsLevels!.levels!.Count));
        }

        // A package that can't be written to the disk.
        SmallLevels.Serve(_stage.Server, ladder: 40);
        // A folder with the name of the temporary file makes writing fail. A ladder of 40 would
        // show up in the count if the package were used all the same.
        Directory.CreateDirectory(LocalPackage + ".new");
        Restart();
        Assert.Equal((12, 31), (SavedVersion, Content.TwsLevels!.levels!.Count));
        Directory.Delete(LocalPackage + ".new");

        _stage.Server.Files[Version] = "12"u8.ToArray();
        _stage.Server.Files[Package] = whole;
        // The saved version now equals the server's, but the file on the disk is damaged. The
        // version alone must not prevent the download that repairs it.
        File.WriteAllBytes(LocalPackage, broken);
        Assert.Contains(Package, Restart());
        Assert.Equal((12, 31), (SavedVersion, Content.TwsLevels!.levels!.Count));
        Assert.Equal(whole, File.ReadAllBytes(LocalPackage));

        // Returns the requests of the next start.
        List<string> Restart()
        {
            _stage.Server.Requests.Clear();
            _stage.Start();
            return _stage.Server.Requests;
        }
    }

    [Theory]
    [InlineData(true, "LevelsJson12Diff")]
    [InlineData(false, "LevelsJson12Diff")]
    [InlineData(false, "LevelsJsonHard", "ab_newcore_on")]
    [InlineData(false, "LevelsJson12DiffAbDiffcountEarlyNewOn", "ab_diffcount2_15", "ab_diffcount_early_new_on")]
    public void Without_a_server_the_game_uses_the_level_list_that_comes_with_it(bool hangs, string name, params string[] groups)
    {
        // The part before the last underscore is the name of the test: "ab_diffcount2_15" is
        // stored under "ab_diffcount2".
        foreach (string group in groups) _stage.Groups[group[..group.LastIndexOf('_')]] = group;
        string list = Path.Combine(AppContext.BaseDirectory, "levels", "lists", name + ".json");
        // The list is written to the program's own folder, which other tests use too, so the
        // finally block deletes it.
        Files.Replace(list, """{"levels":[{"url":"/levels/shipped","o":7}]}"""u8);
        try
        {
            _stage.Server.IsSlow = hangs;
            _stage.Server.Failure = new HttpRequestException(HttpRequestError.ConnectionError);
            _stage.Open();
            _stage.Panels.Choose(PanelChoice.Accept);
            // A server that hangs has to be given up first, so that case gets 9 seconds instead of
            // 4.
            _stage.Game.StepUntil(() => ProjectContext.GetInstance<DownloadContentController>() is { AllLoaded.HasHappened: true }, hangs ? 9 : 4);
            Assert.Equal([SmallLevels.First, "/levels/shipped"], Content.TwsLevels!.levels!.Select(level => level.ContentUrl));
            _stage.Game.StepUntil(() => _stage.Screen is not ("" or "SplashScreen"), 5);
        }
        finally
        {
            File.Delete(list);
        }
    }
}
