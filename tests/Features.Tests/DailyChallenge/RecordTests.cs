using Twinsight.DailyChallenge;

namespace Twinsight.Features.Tests.DailyChallenge;

public sealed class RecordTests : IDisposable
{
    private Headless _game = new(); // the date is 15 May 2026
    private readonly DevicePrefsDataProvider _store = new(new RuntimeJsonProvider());
    private readonly DailyChallengeSettings _settings = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_days_progress_never_decreases_and_the_last_day_completes_the_month()
    {
        var data = Open();
        var told = new List<float>();
        var months = new List<DateTime>();
        data.LevelComplete += (_, progress) => told.Add(progress);
        data.CompletedMonth += months.Add;
        foreach (float progress in (float[])[-0.3f, 0.5f, 0.5f, 1.2f, 0.5f]) data.UpdateProgressForDay(new DateTime(2026, 4, 1), progress);
        data.UpdateProgressForDay(new DateTime(2026, 5, 16), 1);
        Assert.Equal([0.5f, 1], told);

        for (int day = 2; day <= 29; day++) data.UpdateProgressForDay(new DateTime(2026, 4, day), 1);
        Assert.False(data.GetProgressForMonth(new DateTime(2026, 4, 1)).IsCompletedMonth);
        Assert.Empty(months);
        data.UpdateProgressForDay(new DateTime(2026, 4, 30), 1);
        data.UpdateProgressForDay(new DateTime(2026, 4, 30), 1);
        Assert.Equal([new DateTime(2026, 4, 30)], months);
        Assert.True(Open().GetProgressForMonth(new DateTime(2026, 4, 1)).IsCompletedMonth);
        Assert.Equal(30, Open().GetAllMonthProgress()[new DateTime(2026, 4, 1)]);
        Assert.Equal([new DateTime(2026, 4, 1)], Open().GetCompletedMonthsDates());
    }

    [Fact]
    public void A_saved_month_with_the_wrong_number_of_days_is_reset_once()
    {
        _store.SetValue("DailyChallenge_Data",
            new { FirstMonthRaw = "0", Months = new Dictionary<string, object> { ["4_2026"] = new { Key = "4_2026", _days = new[] { 1, 1, 1 } } } });
        Open().UpdateProgressForDay(new DateTime(2026, 4, 30), 1);
        var month = Open().GetProgressForMonth(new DateTime(2026, 4, 1));
        Assert.Equal((30, 1, 1f), (month.Count, month.CompletedDays, month[30]));
    }

    [Fact]
    public void Available_levels_are_the_unfinished_ones_up_to_today()
    {
        var data = Open();
        for (int day = 1; day <= 15; day++) data.UpdateProgressForDay(new DateTime(2026, 5, day), day switch { 14 => 1 / 3f, 15 => 0, _ => 1 });
        Assert.Equal(5, data.GetAvailableLevels());
    }

    [Fact]
    public void The_calendar_opens_at_the_latest_month_with_an_unfinished_day()
    {
        var data = Open();
        var calendar = new DailyChallengeCalendarDataController(data);
        Assert.Equal([2, 3, 4, 5], calendar.Months.Select(static month => month.Month.Month));
        for (int day = 1; day <= 15; day++) data.UpdateProgressForDay(new DateTime(2026, 5, day), 1);
        Assert.Equal((true, false), (calendar.Months[3].IsCompletedAllAvailableDays, calendar.Months[3].IsCompletedMonth));
        calendar.ResetSelectedMonthForBanner();
        Assert.Equal(2, calendar.OpeningMonthIndex);
    }

    [Theory]
    [InlineData("en-US", 5)]
    [InlineData("en-GB", 4)]
    [InlineData("de", 4)]
    [InlineData("ar", 6)]
    public void Weeks_start_with_the_usual_day_of_the_players_region(string language, int blanks)
    {
        _game.Dispose();
        _game = new Headless(device: new Device { LanguageOverride = language });
        // 1 May 2026 is a Friday.
        Assert.Equal(blanks,
            new DailyChallengeCalendarDataController(Open()).Months[3].Days.TakeWhile(static day => day.State == DailyChallengeDayState.Empty).Count());
    }

    [Fact]
    public void Daily_progress_of_earlier_versions_is_taken_over_once()
    {
        var prefs = _game.App.Preferences;
        prefs.SetText("dc_progress", """
            {"_installDate":"2025-07-20T10:00:00","isTutorialShown":true,"_completedMonths":[],"_assignedLevels":{
              "2026-03-03T00:00:00":{"_isComplete":true,"_progress":1.0,"_clientLevel":{"_id":"null","_metaData":null} },
              "2026-03-04T00:00:00+14:00":{"_isStarted":true,"_progress":0.5},"2026-03-05T00:00:00":null}}
            """);
        Migrate();
        var data = Open();
        Assert.Equal((new DateTime(2025, 4, 1), true), (data.FirstMonthData, data.IsTutorialShown));
        Assert.Equal([1, 0.5f, 0], Enumerable.Range(3, 3).Select(day => data.GetProgressForDay(new DateTime(2026, 3, day))));
        data.UpdateProgressForDay(new DateTime(2026, 3, 5), 1);
        Migrate();
        Assert.Equal(1, Open().GetProgressForDay(new DateTime(2026, 3, 5)));
    }

    [Fact]
    public void Months_before_the_first_start_stay_in_the_calendar_if_a_level_was_won_there()
    {
        _game.App.Preferences.SetText("dc_progress", """
            {"_installDate":"2026-04-20T10:00:00","_assignedLevels":{"2026-01-03T00:00:00":{"_progress":0},"2026-02-03T00:00:00":{"_progress":1} } }
            """);
        var settings = _settings with { MonthBeforeInstallDate = 0 };
        DailyChallengeMigration.Migrate(settings, _store);
        var calendar = new DailyChallengeCalendarDataController(new DailyChallengeDataController(settings, _store));
        Assert.Equal([2, 3, 4, 5], calendar.Months.Select(static page => page.Month.Month));
    }

    [Fact]
    public void In_the_oldest_save_format_days_without_a_level_count_as_completed()
    {
        string february = string.Join(',', Enumerable.Range(1, 28).Select(static day => $"\"2026-02-{day:00}T00:00:00\":null"));
        _game.App.Preferences.SetText("DAILY_PROGRESS", $$"""
            {"_installDate":"2026-01-20T00:00:00","_assignedLevels":{"2026-02-01T00:00:00":{"url":"/annulled/null","s":1} },
             "_openedLevels":{ {{february}}, "2026-03-01T00:00:00":{"isComplete":false,"IsComplete":false,"IsStarted":true} },"isTutorialShown":false}
            """);
        Migrate();
        var february2026 = Open().GetProgressForMonth(new DateTime(2026, 2, 1));
        Assert.Equal((28, true, true), (february2026.CompletedDays, february2026.IsCompletedMonth, february2026.IsAwardReceived));
        Assert.Equal(0, Open().GetProgressForDay(new DateTime(2026, 3, 1)));

        // One old version lost completed days, and saved a marker that they must be restored.
        _game.App.Preferences.SetInt("DcOldUserRestoreProgressKey", 1);
        Migrate();
        Assert.Equal((30, 31), (Open().GetCompletedDaysForMonth(new DateTime(2019, 9, 1)), Open().GetCompletedDaysForMonth(new DateTime(2021, 10, 1))));
        Assert.Equal(27, Open().GetCompletedCupsCount());
        Assert.False(_game.App.Preferences.Has("DcOldUserRestoreProgressKey"));
    }

    [Theory]
    [InlineData("dc_progress")]
    [InlineData("DAILY_PROGRESS")]
    public void An_old_record_that_cannot_be_read_is_kept_and_the_player_can_still_play(string key)
    {
        _game.App.Preferences.SetText(key, "{\"_installDate\":");
        Migrate();
        Open().UpdateProgressForDay(new DateTime(2026, 5, 15), 1);
        Migrate();
        Assert.Equal(("{\"_installDate\":", 1), (_game.App.Preferences.GetText(key), Open().GetProgressForDay(new DateTime(2026, 5, 15))));
    }

    private DailyChallengeDataController Open() => new(_settings, _store);

    private void Migrate() => DailyChallengeMigration.Migrate(_settings, _store);
}
