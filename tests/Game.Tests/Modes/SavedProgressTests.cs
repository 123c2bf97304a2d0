/*
 * Checks the managers of saved progress directly on the data of a new player, without playing a
 * level. Most tests write a raw key as it lies in the save and read it through a manager, or write
 * through a manager and read the raw key. The literal keys are therefore the contract: changing
 * how a manager builds one makes these tests fail, as it would lose the progress of existing
 * players. Tests share no data, because xUnit creates a new instance of the class for each case.
 */
namespace Twinsight.Game.Tests;

/// <summary>Tests the saved progress, whose keys must stay the same as in older versions.</summary>
public sealed class SavedProgressTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly NewPlayer _player = new();
    private readonly LevelsProgressManager _levels;

    /// <summary>
    /// Built here because a field initializer cannot use other instance fields; those initializers
    /// have already run at this point.
    /// </summary>
    public SavedProgressTests() => _levels = new LevelsProgressManager(_player.Data, _player.Version);

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("2.3.0", "/lc/x/abc_7_8", "/levels/abc_7", 3)]
    [InlineData("2.3.0", "/lc/x/abc_7_8", "/lc/148_140421/abc_7_9", 3)]
    [InlineData("2.4.0", "/lc/x/abc_7_8", "/levels/abc_7", 0)]
    [InlineData("2.4.0", "/lc/x/5_140421", "/lc/148_140421/5_10", 3)]
    [InlineData("2.5.0", "/lc/x/5_140421", "/lc/148_140421/5_10", 0)]
    [InlineData("2.3.0", "/lc/x/abc_7_v2", "/levels/abc_7_v2", 3)]
    public void Wins_saved_by_an_older_version_still_count(string firstVersion, string url, string oldUrl, int count)
    {
        // The first installed version decides which old addresses are searched. For /lc/x/abc_7_8,
        // wins under /levels/abc_7 count for 2.3.0 but not for 2.4.0. For /lc/x/5_140421, wins
        // under another folder and ending count for 2.4.0 but not for 2.5.0. An ending that is no
        // number, as in abc_7_v2, stays part of the name.
        _player.Data.SetString("FirstInstallVersion", firstVersion);
        _player.Data.SetInt("Twinsight.Save" + oldUrl, 3);
        // Old wins count only up to position 499; from 500 on the same saved data gives 0.
        Assert.Equal(0, _levels.GetLevelCompleteCount(url, 500));
        Assert.Equal(count, _levels.GetLevelCompleteCount(url, 499));
        _levels.SetComplete(new Level(url, false, 1));
        // Completing the level carries the old wins over to the new key: 3 old wins become 4
        // there, and with none found it starts at 1.
        Assert.Equal(count + 1, _player.Data.GetInt("Twinsight.Save" + url));
    }

    [Fact]
    public void Every_day_of_the_year_has_its_own_progress()
    {
        var daily = new DailyProgressManager(new DailyContent(), _player.Data, _levels);
        var first = new DateTime(2027, 1, 1);
        // All days are written before any is read, so two days sharing a key would show the later
        // number. Day, month and year without separators would do that: 11 January and 1 November
        // both give 1112027.
        for (int day = 0; day < 365; day++) daily.SetProgress(first.AddDays(day), new DailyLevelProgress(4, day, true));
        for (int day = 0; day < 365; day++) Assert.Equal(day, daily.GetProgress(first.AddDays(day)).CompleteCount);
        // The same day a year later still has the values of an untouched day, so the year belongs
        // to the key.
        Assert.Equal((1, 0, false), Read(daily, new DateTime(2028, 1, 1)));
    }

    [Fact]
    public void The_progress_of_a_day_saved_by_an_older_version_can_be_read()
    {
        var daily = new DailyProgressManager(new DailyContent(), _player.Data, _levels);
        // The old key is day, month and year run together: 12 February 2027 gives 1222027 and 5
        // March gives 532027. The second value is broken JSON and must read as an untouched day
        // instead of throwing.
        _player.Data.SetString("dc_progress_1222027", """{"isComplete":false,"actual":2,"completeCount":1,"progress":40}""");
        _player.Data.SetString("dc_progress_532027", "{");
        Assert.Equal(((2, 1, false), (1, 0, false)), (Read(daily, new DateTime(2027, 2, 12)), Read(daily, new DateTime(2027, 3, 5))));
    }

    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(0.5f, 2, 1)]
    [InlineData(2 / 3f, 3, 2)]
    [InlineData(1, 4, 3)]
    public void Two_days_that_an_older_version_saved_under_one_key_get_their_progress_from_the_calendar(float done, int actual, int count)
    {
        DateTime january = new(2027, 1, 11), november = new(2027, 11, 1);
        // The saved text says complete, but its key fits both days, so the calendar decides. A
        // share of 0.5 gives 1 completed level of 3 and makes level 2 the current one; November
        // has a share of 0 and reads as untouched.
        var daily = new DailyProgressManager(new DailyContent(), _player.Data, _levels) { GetCalendarProgress = date => date == january ? done : 0 };
        _player.Data.SetString("dc_progress_1112027", """{"isComplete":true,"actual":4,"completeCount":3,"progress":0}""");
        Assert.Equal(((actual, count, count == 3), (1, 0, false)), (Read(daily, january), Read(daily, november)));
        Assert.Equal(done, daily.GetProgress(january).Progress, 5);
    }

    [Fact]
    public void A_day_has_the_same_levels_every_year()
    {
        // Addresses without a valid date must not affect the other levels.
        string[] urls = ["/dc/2024_03_05_1", "/dc/2024_03_05_2", "/dc/2024_04_05_1", "/dc/2024_02_29_1", "/dc/2024_02_30_1", "/dc/2024_13_01_1",
            "/dc/2024_x_01_1", "/dc"];
        // Nine entries go in, one of them without an address. Four have a real date: two on 5
        // March, one on 5 April and one on 29 February, which exists in 2024.
        var content = new DailyContent
        {
            DailyLevels = DailyLevels.Parse($$"""{"levels":[{"s":1},{{string.Join(',', urls.Select(url => $$"""{"url":"{{url}}","s":1}"""))}}]}"""),
        };
        var daily = new DailyProgressManager(content, _player.Data, _levels);
        // Before ManualInitialize no day has a level, not even one that is in the content.
        Assert.Null(daily.GetLevel(new DateTime(2030, 3, 5), 0));
        daily.ManualInitialize();
        Assert.Equal(4, content.DailyLevels.Levels.Count);
        Assert.Equal(["/dc/2024_03_05_1", "/dc/2024_03_05_2"], daily.GetLevels(new DateTime(2030, 3, 5))?.Select(l => l.Id));
        Assert.NotNull(daily.GetLevel(new DateTime(2028, 2, 29), 0));
        // The day has two levels, so index 2 is just past the end and gives null.
        Assert.Null(daily.GetLevel(new DateTime(2030, 3, 5), 2));
        Assert.Null(daily.GetLevel(new DateTime(2030, 3, 6), 0));
    }

    [Theory]
    [InlineData(0, "/ev1_0")]
    [InlineData(0.3f, "/ev1_3")]
    [InlineData(0.95f, "/ev1_9")]
    [InlineData(1, "/ev1_9")]
    public void The_progress_in_an_event_decides_its_current_level(float progress, string id)
    {
        var events = new LiveOpsProgressManager(_levels);
        events.Init(new Levels { levels = [new Level("ev0_0", false, 1)] }, 1);
        events.Init(new Levels { levels = [.. Enumerable.Range(0, 10).Select(i => new Level($"/ev1_{i}", false, 1))] }, 2);
        // The share is scaled to the ten levels and rounded down: 0.95 gives 9.5 and so level 9. A
        // share of 1 would give 10, which is held at the last level.
        events.CalculateActualLevel("/ev1", progress);
        Assert.Equal((id, 10), (events.Actual?.Id, events.CurrentTotal));
        events.CalculateActualLevel("ev0", progress);
        // A request that finds no level clears the result of the one before instead of leaving it
        // in place.
        Assert.Equal((null, 0), (events.Actual, events.CurrentTotal));
    }

    [Fact]
    public void Secret_levels_are_counted_for_each_day()
    {
        var goals = new TodaysGoalsProgressManager(_player.Data);
        goals.SetProgress(new DateTime(2027, 3, 5));
        // The time of day plays no part: both calls raise the same counter, and the next day stays
        // at 0.
        goals.SetProgress(new DateTime(2027, 3, 5, 23, 59, 0));
        Assert.Equal((2, 0), (_player.Data.GetInt("tdg_progress_5_3_2027"), goals.GetLevelCompleteCount(new DateTime(2027, 3, 6))));
    }

    /// <summary>
    /// The var pattern always matches; it only names the result, so that GetProgress is called once
    /// for the three values.
    /// </summary>
    private static (int Actual, int Count, bool IsComplete) Read(DailyProgressManager daily, DateTime date) =>
        daily.GetProgress(date) is var progress ? (progress.Actual, progress.CompleteCount, progress.IsComplete) : default;
}
