using System.Text.RegularExpressions;
using Twinsight.Servers;
using Twinsight.TodaysGoals;

namespace Twinsight.Features.Tests.TodaysGoals;

/// <summary>Tests the daily goals, and what counts for them.</summary>
public sealed class DayTests : IDisposable
{
    private const string Days = "TodaysGoalsDataController.Data";

    private readonly GoalsStage _stage = new();

    public void Dispose() => _stage.Dispose();

    private uint Today => TodaysGoalsTimeController.ToUnixTimestamp(_stage.Game.App.Clock.LocalNow.Date);

    private IEnumerable<string> Goals => _stage.Ui.Data.Goals.Select(goal => $"{goal.Id} {goal.Goal}");

    [Fact]
    public void The_first_day_of_a_new_player_is_today()
    {
        _stage.Start();
        var days = _stage.Saved<TodaysGoalsData>(Days);
        Assert.Equal((Today, Today, 0), (days.ModuleInstallDate, days.ActualDate, Assert.Single(days.ActivityDictionary).Value));
    }

    [Fact]
    public void Goals_stay_the_same_for_the_whole_day()
    {
        _stage.Player.IsReachable = static (_, _) => true;
        _stage.Start();
        string[] first = [.. Goals];
        // This goal becomes unreachable below, and only a new day may replace it.
        Assert.Contains(first, static goal => goal.StartsWith("tg_dc_lvls", StringComparison.Ordinal));
        _stage.Player.IsReachable = static (id, _) => id != "tg_dc_lvls";
        _stage.Start();
        Assert.Equal(first, Goals);
        _stage.Start(days: 1);
        Assert.NotEqual(first, Goals);
    }

    [Fact]
    public void Reached_goals_stay_reached_after_a_restart()
    {
        _stage.Start();
        for (int day = 0; day < 3; day++)
        {
            _stage.Player.WinLevels(6);
            _stage.Start(days: 1);
        }
        string[] goals = [.. Goals];
        _stage.Player.WinLevels(20);
        _stage.Player.DoAll(_stage.Ui.Data);
        _stage.Start();
        Assert.Equal(goals, Goals);
        Assert.Equal(TodaysGoalsWidgetState.SecretLevel, _stage.Ui.State);
    }

    [Fact]
    public void Reached_goals_stay_reached_when_the_server_has_new_numbers()
    {
        _stage.Start();
        _stage.Start(days: 1);
        string[] goals = [.. Goals];
        _stage.Player.DoAll(_stage.Ui.Data);
        _stage.ServeBalance("/balance/2.qvr", "2");
        _stage.Files["/goals/cdn/balance/2.qvr"] = GoalsStage.Pack([.. GoalsBalance.JsonDocuments.Select(static document => (document.Name,
            document.Name == "Balance" ? Regex.Replace(document.Text, "(\"tg_\\w+\"):(\\d+)", "$1:2$2") : document.Text))]);
        // The first start only downloads the new file.
        _stage.Start();
        _stage.Start();
        Assert.Equal(goals, Goals);
        Assert.Equal(TodaysGoalsWidgetState.SecretLevel, _stage.Ui.State);
        _stage.Start(days: 1);
        Assert.All(_stage.Ui.Data.Goals, static goal => Assert.True(goal.Goal > 20));
    }

    [Fact]
    public void Goal_progress_adds_up_until_midnight()
    {
        _stage.Start();
        var goal = _stage.Ui.Data.Goals[0];
        _stage.Player.Do(goal.Id, 2);
        _stage.Player.Do(goal.Id, 3);
        _stage.Player.Do(goal.Id, 0);
        Assert.Equal(5, _stage.Saved<TodaysGoalsData>(Days).ActualModel.EventsData[goal.Id]);
        Assert.Equal((goal.Goal, true), (goal.Value, goal.IsComplete));

        string[] before = [.. Goals];
        _stage.Game.TimeShift += TimeSpan.FromDays(1);
        _stage.Game.StepSeconds(2);
        Assert.NotEqual(before, Goals);
        Assert.All(_stage.Ui.Data.Goals, next => Assert.Equal(0, next.Value));
        Assert.Empty(_stage.Saved<TodaysGoalsData>(Days).ActualModel.EventsData);
    }

    [Fact]
    public void Goals_are_available_at_once_after_the_clock_was_set_back()
    {
        _stage.Start();
        Assert.Equal(TodaysGoalsWidgetState.Goals, _stage.Ui.State);
        _stage.Game.TimeShift -= TimeSpan.FromDays(365);
        _stage.Game.StayInBackground(60);
        Assert.Equal(TodaysGoalsWidgetState.Goals, _stage.Ui.State);
    }

    [Fact]
    public void Progress_made_before_the_goals_are_loaded_counts_too()
    {
        _stage.Dead.Add(GoalsStage.Balance);
        _stage.Start();
        _stage.Player.Do("tg_any_lvls", 2);
        _stage.Dead.Clear();
        _stage.Game.StepSeconds(60);
        Assert.Equal(2, _stage.Ui.Data.Goals.First(static goal => goal.Id == "tg_any_lvls").Value);
    }

    [Theory]
    [InlineData("tg_dc_lvls", "tg_liveops_lvls")]
    // After the last level of the ladder, when the player has also won the event.
    [InlineData("tg_regular_lvls", "tg_liveops_lvls")]
    public void An_unreachable_goal_is_replaced_by_another(params string[] unreachable)
    {
        // The goals change daily, so within a week the unreachable ones would appear too.
        _stage.Player.IsReachable = (id, _) => !unreachable.Contains(id);
        bool hasChanged = false;
        for (int day = 0; day < 7; day++)
        {
            _stage.Start(days: 1);
            var goals = _stage.Ui.Data.Goals;
            Assert.DoesNotContain(goals, goal => unreachable.Contains(goal.Id));
            Assert.Equal(3, goals.DistinctBy(goal => goal.Id).Count());
            hasChanged |= goals.Any(goal => goal.IsAlt);
        }
        Assert.True(hasChanged);
    }

    [Fact]
    public void The_levels_that_are_left_after_the_last_new_one_are_enough_for_all_goals()
    {
        _stage.Player.IsReachable = static (id, count) => CountLevels(id) >= count;
        for (int day = 0; day < 14; day++)
        {
            _stage.Start(days: 1);
            Assert.All(_stage.Ui.Data.Goals, static goal => Assert.InRange(goal.Goal, 1, CountLevels(goal.Id)));
            _stage.Player.WinLevels(6);
        }

        // Any other goal can be reached in levels of both kinds.
        static int CountLevels(string id) => id switch { "tg_regular_lvls" => 0, "tg_dc_lvls" => 3, "tg_liveops_lvls" => 4, _ => 7 };
    }

    [Theory]
    // In the first week the player's segment depends on the last day, later on the whole week. It rises at once, but falls one step at a time.
    [InlineData(1, 3, 1)]
    [InlineData(1, 30, 5)]
    [InlineData(20, 9, 3)]
    [InlineData(20, 0, 1)]
    public void Active_players_get_harder_goals(int daysAfter, int levelsADay, int expected)
    {
        _stage.Start();
        for (int day = 0; day < daysAfter; day++)
        {
            _stage.Player.WinLevels(levelsADay);
            _stage.Start(days: 1);
        }
        Assert.Equal(expected, _stage.Saved<TodaysGoalsData>(Days).ActualSegmentIndex + 1);
    }

    [Fact]
    public void Activity_is_saved_for_a_week()
    {
        _stage.Start();
        for (int day = 0; day < 10; day++) _stage.Start(days: 1);
        Assert.Equal(7, _stage.Saved<TodaysGoalsData>(Days).ActivityDictionary.Count);
    }

    [Fact]
    public void Goals_are_available_during_the_hours_set_by_the_server()
    {
        ServeHours(10, 6);
        _stage.Start();
        Assert.Equal([false, true, true, false], new[] { 9.99, 10, 15.99, 16 }.Select(IsOpenAt));
        IsOpenAt(14.5);
        Assert.Equal(1.5, _stage.Ui.TimeLeft.TotalHours, 0.001);
        _stage.Player.LevelsComplete = 9;
        Assert.Equal(TodaysGoalsWidgetState.Hidden, _stage.Ui.State);

        bool IsOpenAt(double hour)
        {
            _stage.Game.TimeShift += _stage.Game.App.Clock.LocalNow.Date.AddHours(hour) - _stage.Game.App.Clock.LocalNow;
            return _stage.Ui.State == TodaysGoalsWidgetState.Goals;
        }
    }

    [Fact]
    public void The_time_for_goals_never_exceeds_a_day()
    {
        ServeHours(0, int.MaxValue);
        _stage.Start();
        Assert.Equal(TodaysGoalsWidgetState.Goals, _stage.Ui.State);
        Assert.InRange(_stage.Ui.TimeLeft.TotalHours, 0, 24);
    }

    [Fact]
    public void Goals_are_available_after_the_clock_was_ahead()
    {
        _stage.Start(days: 400);
        _stage.Player.WinLevels(99);
        _stage.Start(days: -400);
        Assert.Equal(TodaysGoalsWidgetState.Goals, _stage.Ui.State);
        Assert.Equal([Today], _stage.Saved<TodaysGoalsData>(Days).ActivityDictionary.Keys);
    }

    [Fact]
    public void Each_day_is_reported_once()
    {
        _stage.Start();
        _stage.Ui.SendAnalyticsOnShowEvents();
        _stage.Ui.SendAnalyticsOnShowEvents();
        Assert.Single(_stage.Reports("tdg_banner_show"));
        Assert.Equal(3, _stage.Reports("tdg_task_get").Length);
        _stage.Game.StepSeconds(7.5);
        _stage.Player.DoAll(_stage.Ui.Data);
        _stage.Player.DoAll(_stage.Ui.Data);
        Assert.Equal(3, _stage.Reports("tdg_task_done").Length);
        Assert.Equal("""{"segment":1,"time_1s":7,"is_silent":0}""", Assert.Single(_stage.Reports("tdg_task_done_all")));
    }

#if DEBUG
    [Fact]
    public void Progress_of_the_day_is_written_to_the_developer_log()
    {
        using var log = new LogLines();
        ELog.SetLog("[todaysgoals]", true);
        _stage.ServePacks((7, ["/tdg/makers"]));
        _stage.Start();
        _stage.Player.Do("tg_makers", 2);
        _stage.Ui.OnPlayClick();
        ELog.SetLog("[todaysgoals]", false);
        Assert.Equal(["[todaysgoals] tg_makers: 2 today", "[todaysgoals] secret level: /tdg/makers, 1 of 1 in pack 7"],
            log.All.Where(static line => line.Contains("makers", StringComparison.Ordinal)));
    }
#endif

    [Theory]
    [InlineData(8.5, false, "um_tg_push_goals_title", 11)]
    [InlineData(14.25, true, "um_tg_push_level_title", 15.25)]
    [InlineData(21, false, null, 0)]
    public void A_player_who_leaves_gets_a_reminder_during_the_day(double hour, bool isDone, string? title, double due)
    {
        _stage.Start();
        var midnight = _stage.Game.App.Clock.LocalNow.Date;
        _stage.Game.TimeShift += midnight.AddHours(hour) - _stage.Game.App.Clock.LocalNow;
        if (isDone) _stage.Player.DoAll(_stage.Ui.Data);
        _stage.Player.PlanNotices();
        var reminders = Assert.Single(_stage.Player.Reminders);
        if (title == null) Assert.Empty(reminders);
        else Assert.Equal((LocalizationController.Instance?.GetValueByKey(title), midnight.AddHours(due)), (reminders[0].Title, reminders[0].TimeToShow));
    }

    [Theory]
    [InlineData("TodaysGoalsSegmentController.Data", """{"Date":TODAY,"Tasks":[null,{},{}]}""")]
    [InlineData("TodaysGoalsCacheManager.Data", """{"ContentPackagesVersions":{"1":null},"BalancePackageVersion":{"Key":null}}""")]
    [InlineData("TodaysGoalsCacheManager.Data", """{"BalancePackageToUpdate":{"NewPackPathWithVersion":null}}""")]
    [InlineData("TodaysGoalsResourceManager.Data", """{"BalanceHash":null}""")]
    [InlineData("TodaysGoalsResourceManager.Data", """{"Packages":{"content":[null]}}""")]
    public void A_damaged_record_does_not_disable_the_goals(string key, string text)
    {
        _stage.Start();
        _stage.Game.App.Preferences.SetText(key, text.Replace("TODAY", $"{Today}"));
        _stage.Start();
        Assert.Equal(TodaysGoalsWidgetState.Goals, _stage.Ui.State);
        _stage.Start(days: 1);
        Assert.Equal(TodaysGoalsWidgetState.Goals, _stage.Ui.State);
    }

    private void ServeHours(int start, int count) => _stage.Files["/goals/cdn/balance/1.qvr"] = GoalsStage.Pack(
        ("Balance", """{"Segments":[{"Tasks":{"tg_any_lvls":1},"IsDefault":true,"MinActivity":0}]}"""),
        ("Sequence", $$"""{"Tasks":[{{string.Join(',', Enumerable.Repeat("""{"Id":"tg_any_lvls"}""", 93))}}]}"""),
        ("Settings", $$$"""{"Content":{"tdg_min_levels":"10","tdg_min_days":"0","tdg_allotted_time":"{{{count}}}","tdg_start_time":"{{{start}}}"}}"""));
}
