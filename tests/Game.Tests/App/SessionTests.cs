/*
 * Checks what the game keeps from one session to the next, which covers the series of daily
 * sessions, the report of a level cut off by a kill, damaged saved values and deleted data. Time
 * passes by changing TimeShift, and a restart is another start of the same stage, which keeps the
 * preferences.
 */
namespace Twinsight.Game.Tests;

public sealed class SessionTests : IDisposable
{
    private readonly GameStage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Calendar days count, not hours. The hours 1 and 47 lie on neighbouring days and keep the
    /// series, though 46 hours apart. The hours 23 and 49 are only 26 hours apart but skip a whole
    /// day and end it. In the last case, the sessions at 50 and 72 do not bring the series back.
    /// </summary>
    [Theory]
    [InlineData(true, 23, 25, 48)]
    [InlineData(true, 1, 24 + 23)]
    [InlineData(false, 23, 48 + 1)]
    [InlineData(false, 1, 48 + 1)]
    [InlineData(false, 23, 48 + 1, 48 + 2, 72)]
    public void A_day_without_a_session_ends_the_series_of_daily_sessions(bool everyDay, params int[] hours)
    {
        _stage.Start();
        var sessions = _stage.Get<GlobalManager>();
        // Hours are counted from midnight in the player's time zone.
        var midnight = DateHelper.Now.Date.AddDays(1) - DateHelper.Now;
        foreach (int hour in hours)
        {
            _stage.Game.TimeShift = midnight + TimeSpan.FromHours(hour);
            // Forgets the session of the start, so that the first hour of the case begins the
            // series.
            if (hour == hours[0]) _stage.Game.App.Preferences.Delete("LastSessionTime");
            sessions.SessionStateChange(QuorSessionState.started);
        }
        Assert.Equal(everyDay, DevicePrefsExtensions.GetBool("SessionEveryDay"));
        // The one more is the session that the start itself began.
        Assert.Equal(hours.Length + 1, _stage.Get<EventsCounter>().GetSingle(Counters.SessionCount));
        // Counts full spans of 24 hours since the start. If the test runs at 18:00, midnight is 6
        // hours away, so hour 48 is 54 hours later and gives 2.
        Assert.Equal((int)(_stage.Game.TimeShift.TotalHours / 24), _stage.Get<AppSessionsHelper>().DaysFromFirstSession);
    }

    [Fact]
    public void A_new_day_is_reported_once_while_the_game_runs()
    {
        _stage.Start();
        int days = 0;
        _stage.Get<DateHelper>().DateChanged += () => days++;
        _stage.Game.StepSeconds(1);
        Assert.Equal(0, days);
        // Moves the clock exactly to the next midnight, the earliest moment that belongs to the
        // new day.
        _stage.Game.TimeShift += DateHelper.Now.Date.AddDays(1) - DateHelper.Now;
        _stage.Game.StepSeconds(1);
        Assert.Equal(1, days);
    }

    [Fact]
    public void A_level_that_was_open_when_the_game_was_killed_is_reported_once()
    {
        _stage.Start();
        // The first start of a new player has already opened a level, so differences can be tapped
        // right away.
        for (int i = 0; i < 3; i++) _stage.TapDifference();
        _stage.Game.StepSeconds(1);
        _stage.Kill();
        _stage.Start();
        // The start after the kill makes the report. This further one must not repeat it, which
        // Single checks.
        _stage.Start();
        var quit = Assert.Single(_stage.Events, line => line.StartsWith("g_game_quit ", StringComparison.Ordinal));
        Assert.Contains("\"reason\":\"close_app\"", quit);
        Assert.Contains("\"progress\":3,\"progress_total\":5", quit);
    }

    [Theory]
    [InlineData("rate_actual_level_fail_array", "nonsense")]
    [InlineData("rate_actual_level_fail_array", "{\"Array\":null}")]
    [InlineData("ThemeManager.Data", "[[[[")]
    [InlineData("g_lose.close_app.level", "{\"url\":")]
    public void A_damaged_saved_value_does_not_stop_the_start(string key, string value)
    {
        _stage.Expect("the default is used");
        _stage.Start();
        // Marks a level as cut off, so that the start also has a reason to read the saved level,
        // which one of the cases damages.
        _stage.Game.App.Preferences.SetInt("g_lose.close_app", 1);
        _stage.Game.App.Preferences.SetText(key, value);
        _stage.Start();
        Assert.Equal("MainScreenLibrary", _stage.Screen);
    }

    [Fact]
    public void A_saved_time_out_of_range_does_not_stop_the_start()
    {
        _stage.Start();
        foreach (string key in new[] { "LastSessionTime", "LastNotificationTime.Save" }) _stage.Game.App.Preferences.SetText(key, "9223372036854775807");
        _stage.Start();
        Assert.Equal("MainScreenLibrary", _stage.Screen);
    }

    [Fact]
    public void A_player_whose_data_is_deleted_starts_as_a_new_player()
    {
        _stage.Start();
        _stage.Panels.Choose(PanelChoice.DeleteData);
        _stage.Game.StepUntil(() => _stage.Game.App.IsQuitting);
        // Opens the game on what is left of the preferences. The consent page must come first
        // again, and nothing may be reported before it is answered.
        _stage.Open();
        Assert.Equal([PanelPage.Consent], _stage.Panels.Pages);
        Assert.Empty(_stage.Events);
        Assert.False(_stage.Game.App.Preferences.Has("SessionCount"));
    }
}
