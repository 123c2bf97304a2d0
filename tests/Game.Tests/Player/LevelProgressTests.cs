/*
 * Drives a LevelProgressService against a real save file, to check which finds survive when the
 * app is closed, killed or started at another time. The constructor starts an app in a temporary
 * folder and then a first service; Play begins a level and marks differences as found. After a
 * restart a test calls Start for a new service, since the old one still holds its finds in memory
 * and would prove nothing about the file.
 */
namespace Twinsight.Game.Tests;

public sealed class LevelProgressTests : IDisposable
{
    private const string FileName = "levels_progress.dat";

    /// <summary>
    /// Seven names, matching the 7 that Play passes as the count, so progress is measured in
    /// sevenths.
    /// </summary>
    private static readonly string[] Differences = ["cat", "cup", "hat", "key", "map", "owl", "sun"];

    private readonly RestartableApp _starts = new();
    private readonly Level _level = new("/levels/kitchen", false, 1);
    private readonly Level _other = new("/levels/beach", false, 1);
    private ILevelProgressService _service;

    public LevelProgressTests() => _service = Start();

    private string FilePath => _starts.SaveFile(FileName);

    public void Dispose() => _starts.Dispose();

    [Fact]
    public void A_level_in_progress_is_restored_after_a_restart()
    {
        Play(_level, "cat", "key", "sun");
        _service.UpdateLives(2);
        _service.UpdateComboCounters(6, 4);
        // Saved in hundredths and rounded up: 0.501 becomes 51, which ComboData returns after the
        // restart.
        _service.UpdateComboTimer(0.501f);
        _service.QuitLevel();
        _service.Reset();
        Assert.Equal(2, File.ReadAllLines(FilePath).Length);
        // Players have files in this format, so it must not change.
        Assert.Contains("""{"311600159":{"l":2,"t":51,"p":6,"m":4,"f":7,"o":{"cat":1,"cup":0,"hat":0,"key":1,"map":0,"owl":0,"sun":1},"x":"14062026"}}""",
            File.ReadAllText(FilePath));

        _starts.Restart();
        _service = Start();
        Assert.Equal(3 / 7f, _service.LevelProgress(_level));
        Assert.Equal(["cat", "key", "sun"], _service.AllObjects(_level).Where(o => o.Value).Select(o => o.Key));
        Assert.False(_service.IsInit);
        // The level now has other differences. Those that still exist stay found.
        _service.SetLevel(_level, 4, ["cat", "cup", "dog", "sun"], GameModeType.Default);
        Assert.Equal((2, (6, 4, 51)), (_service.Lives, _service.ComboData));
        // Of the saved finds, cat and sun are in the new list and key is not, which leaves 2 of 4.
        Assert.Equal(0.5f, _service.LevelProgress(_level));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void No_find_is_lost_when_the_game_is_closed_or_killed_during_a_level(bool isKilled)
    {
        _service.SetLevel(_level, 7, Differences, GameModeType.Default);
        // The player switches to another window and back before the first find.
        _starts.Game.App.SetFocus(false);
        _starts.Game.App.SetFocus(true);
        _service.FindNewObject("cat");
        _service.FindNewObject("hat");
        _service.UpdateComboCounters(3, 2);
        // A killed app saves nothing on closing, so this one step must be enough to get both finds
        // and the combo onto the disk.
        _starts.Game.Step();
        if (isKilled) _starts.KillAndRestart();
        else _starts.Restart();
        _service = Start();
        Assert.Equal(2 / 7f, _service.LevelProgress(_level));
        _service.SetLevel(_level, 7, Differences, GameModeType.Default);
        Assert.Equal(3, _service.ComboData.Points);
    }

    [Fact]
    public void The_finds_of_a_lost_level_are_deleted_unless_the_player_takes_a_second_chance()
    {
        Play(_level, "cat");
        _service.WinOrLose();
        // Losing focus must not write the level back after WinOrLose has removed it.
        _starts.Game.App.SetFocus(false);
        Assert.False(File.Exists(FilePath));
        _starts.Game.App.SetFocus(true);
        // The player took the second chance.
        _service.ResumeSaving();
        _service.FindNewObject("cup");
        _starts.Game.Step();
        _starts.KillAndRestart();
        // The cat counts again although its file was deleted: the service kept it in memory until
        // saving resumed.
        Assert.Equal(2 / 7f, Start().LevelProgress(_level));
    }

    [Fact]
    public void The_file_is_deleted_together_with_its_last_level()
    {
        Play(_level, "cat");
        _service.QuitLevel();
        Play(_other, "cup");
        _service.QuitLevel();
        // Even after QuitLevel this removes the level that was set last, _other, and leaves the
        // entry of _level.
        _service.WinOrLose();
        Assert.Equal((1 / 7f, 0), (_service.LevelProgress(_level), _service.LevelProgress(_other)));
        Assert.True(File.Exists(FilePath));
        // The player leaves the level again without finding anything.
        _service.ResetLevelProgress(_level);
        Play(_level);
        _service.QuitLevel();
        Assert.False(File.Exists(FilePath));
    }

    /// <summary>
    /// Days count, not hours: a Default level begun on 1 January lasts through the 30th, even when
    /// begun at 23:50, and a TodaysGoals level ends with its day.
    /// </summary>
    [Theory]
    [InlineData(GameModeType.Default, "2027-01-01 23:50", "2027-01-30 23:59", true)]
    [InlineData(GameModeType.Default, "2027-01-01 23:50", "2027-01-31 00:01", false)]
    [InlineData(GameModeType.TodaysGoals, "2027-01-01 08:00", "2027-01-01 23:59", true)]
    [InlineData(GameModeType.TodaysGoals, "2027-01-01 08:00", "2027-01-02 00:01", false)]
    [InlineData(GameModeType.Daily, "2027-01-01 08:00", "2027-12-31 23:00", true)]
    [InlineData(GameModeType.Daily, "2027-01-01 08:00", "2028-01-01 00:01", false)]
    public void A_level_in_progress_is_kept_until_its_time_is_over(GameModeType mode, string begun, string started, bool isThere)
    {
        SetTime(begun);
        _service.SetLevel(_level, 7, Differences, mode);
        _service.FindNewObject("cat");
        _service.QuitLevel();
        _starts.Restart();
        // The shift belongs to the Headless that Restart has replaced, so the time is set again,
        // before Start reads the file.
        SetTime(started);
        Assert.Equal(isThere, Start().LevelProgress(_level) > 0);
    }

    [Fact]
    public void A_clock_that_is_wrong_for_a_while_deletes_no_finds()
    {
        Play(_level, "cat");
        _service.QuitLevel();
        _starts.Restart();
        SetTime("2037-01-01 08:00");
        _service = Start();
        Assert.Equal(0, _service.LevelProgress(_level));
        // Saving while the clock is wrong must keep the entry of _level in the file, although it
        // counts as expired then.
        Play(_other, "cup");
        _service.QuitLevel();
        _starts.Restart();
        Assert.Equal(1 / 7f, Start().LevelProgress(_level));
    }

    [Fact]
    public void A_completed_tutorial_starts_again_without_finds()
    {
        var tutorial = new Level(new TutorialSettings().LevelUrl, true, 4);
        Play(tutorial, "cat");
        _service.QuitLevel();
        Assert.True(_service.LevelProgress(tutorial) > 0);
        // From here on the tutorial counts as completed, so the cat found below is not kept on
        // quitting.
        new NewPlayer().Counter.SetSingle(Counters.TutorialLevelCompleteCount, 1);
        Play(tutorial, "cat");
        Assert.Equal(0, _service.Lives);
        _service.QuitLevel();
        Assert.Equal(0, _service.LevelProgress(tutorial));
    }

    private void Play(Level level, params string[] found)
    {
        _service.SetLevel(level, 7, Differences, GameModeType.Default);
        foreach (var name in found) _service.FindNewObject(name);
    }

    /// <summary>
    /// Moves the shift by the distance from the present game time: at 10:00, a target of 08:00 on
    /// the same day changes it by -2 hours.
    /// </summary>
    private void SetTime(string time) => _starts.Game.TimeShift += DateTime.Parse(time) - _starts.Game.App.Clock.LocalNow;

    private static ILevelProgressService Start()
    {
        var service = new LevelProgressService(new StorageService(new RuntimeJsonProvider()), new TutorialSettings(), new NewPlayer().Counter);
        service.Initialize();
        return service;
    }
}
