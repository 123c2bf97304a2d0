using Twinsight.TodaysGoals;

namespace Twinsight.Features.Tests.TodaysGoals;

/// <summary>One secret level a day, pack after pack.</summary>
public sealed class SecretLevelTests : IDisposable
{
    private readonly GoalsStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_goals_open_a_level_that_is_won_once()
    {
        _stage.Start();
        Assert.Equal(TodaysGoalsWidgetState.Goals, _stage.Ui.State);
        _stage.Player.DoAll(_stage.Ui.Data);
        Assert.Equal(TodaysGoalsWidgetState.SecretLevel, _stage.Ui.State);
        _stage.Ui.OnPlayClick();
        _stage.Player.PlaySecretLevel(0.5f);
        Assert.Equal((TodaysGoalsWidgetState.SecretLevel, 0.5f), (_stage.Ui.State, _stage.Ui.ProgressForToday));
        _stage.Ui.OnPlayClick();
        _stage.Player.PlaySecretLevel();
        Assert.Equal(["/tdg/1/1", "/tdg/1/1"], _stage.Player.Requests);
        Assert.Equal(TodaysGoalsWidgetState.Completed, _stage.Ui.State);
        Assert.Contains("\"time_1s\":42", Assert.Single(_stage.Reports("tdg_secret_level_finish")));
        _stage.Start();
        Assert.Equal(TodaysGoalsWidgetState.Completed, _stage.Ui.State);
        _stage.Start(days: 1);
        Assert.Equal(TodaysGoalsWidgetState.Goals, _stage.Ui.State);
        Assert.Equal("/tdg/1/2", Play());
    }

    [Fact]
    public void After_a_pack_comes_the_next_one_and_at_last_they_begin_again_until_there_are_new_ones()
    {
        _stage.ServePacks((1, ["/tdg/1/1", "/tdg/1/2"]), (2, ["/tdg/2/1", "/tdg/2/2"]));
        Assert.Equal(["/tdg/1/1", "/tdg/1/2", "/tdg/2/1", "/tdg/2/2", "/tdg/2/1", "/tdg/2/2"], Days(6));
        Assert.False(File.Exists(_stage.PathOf("packs/1.qvr")));
        _stage.ServePacks((1, ["/tdg/1/1", "/tdg/1/2"]), (2, ["/tdg/2/1", "/tdg/2/2"]), (3, ["/tdg/3/1", "/tdg/3/2"]));
        // Found, fetched, played.
        Assert.Equal(["/tdg/2/1", "/tdg/3/1", "/tdg/3/2"], Days(3));
    }

    [Fact]
    public void A_pack_that_is_the_only_one_begins_again()
    {
        _stage.ServePacks((1, ["/tdg/1/1", "/tdg/1/2"]));
        Assert.Equal(["/tdg/1/1", "/tdg/1/2", "/tdg/1/1", "/tdg/1/2", "/tdg/1/1"], Days(5));
    }

    [Fact]
    public void The_program_may_run_for_days()
    {
        _stage.ServePacks((1, ["/tdg/1/1", "/tdg/1/2"]), (2, ["/tdg/2/1", "/tdg/2/2"]), (3, ["/tdg/3/1"]));
        _stage.Start();
        List<string> played = [];
        for (int day = 0; day < 10; day++)
        {
            played.Add(Play());
            _stage.Game.Shift += TimeSpan.FromDays(1);
            _stage.Game.StepSeconds(2);
        }
        Assert.Equal(["/tdg/1/1", "/tdg/1/2", "/tdg/2/1", "/tdg/2/2", "/tdg/3/1", "/tdg/3/1", "/tdg/2/1", "/tdg/2/2", "/tdg/3/1", "/tdg/3/1"], played);
    }

    [Fact]
    public void A_start_after_the_last_level_of_a_pack_brings_another_one_but_never_the_same_twice()
    {
        _stage.ServePacks((1, ["/tdg/1/1", "/tdg/1/2"]), (2, ["/tdg/2/1", "/tdg/2/2"]));
        Assert.Equal(["/tdg/1/1", "/tdg/1/2"], Days(2));
        _stage.Start();
        Assert.Equal("/tdg/2/1", Play());
        Assert.Equal(["/tdg/2/2"], Days(1));
    }

    [Fact]
    public void A_begun_level_at_the_end_of_a_pack_is_still_there_after_a_restart()
    {
        _stage.ServePacks((1, ["/tdg/1/1", "/tdg/1/2"]), (2, ["/tdg/2/1", "/tdg/2/2"]));
        Assert.Equal(["/tdg/1/1", "/tdg/1/2"], Days(2));
        _stage.Player.PlaySecretLevel(0.5f);
        _stage.Start();
        Assert.Equal(("/tdg/1/2", 0.5f), (Play(), _stage.Ui.ProgressForToday));
        _stage.Player.PlaySecretLevel();
        Assert.Equal(["/tdg/2/1", "/tdg/2/2"], Days(2));
    }

    [Fact]
    public void While_the_server_is_away_there_is_what_has_come_before_and_then_the_next_pack()
    {
        _stage.ServePacks((1, ["/tdg/1/1"]), (2, ["/tdg/2/1", "/tdg/2/2"]), (3, ["/tdg/3/1"]));
        Assert.Equal(["/tdg/1/1"], Days(1));
        _stage.Dead.Add("/goals/");
        Assert.Equal(["/tdg/2/1"], Days(1));
        _stage.Start();
        Assert.Equal((TodaysGoalsWidgetState.Goals, "/tdg/2/1"), (_stage.Ui.State, Play()));
        Assert.Equal(["/tdg/2/2", "/tdg/2/2"], Days(2));
        _stage.Dead.Clear();
        Assert.Equal(["/tdg/3/1"], Days(1));
    }

    [Theory]
    [InlineData(2)]
    // The one after it has come.
    [InlineData(3)]
    public void A_pack_that_the_server_has_told_of_and_not_given_leaves_the_last_level_until_it_comes(int packs)
    {
        _stage.ServePacks((1, ["/tdg/1/1"]));
        Assert.Equal(["/tdg/1/1"], Days(1));
        _stage.ServePacks([.. Enumerable.Range(1, packs).Select(static pack => (pack, new[] { $"/tdg/{pack}/1" }))]);
        _stage.Dead.Add("/goals/cdn/packs/2");
        Assert.Equal(["/tdg/1/1", "/tdg/1/1", "/tdg/1/1"], Days(3));
        _stage.Start();
        Assert.Equal(TodaysGoalsWidgetState.Goals, _stage.Ui.State);
        _stage.Dead.Clear();
        Assert.Equal(["/tdg/2/1"], Days(1));
    }

    [Fact]
    public void A_pack_that_the_server_has_taken_back_is_not_asked_for_without_end()
    {
        _stage.ServePacks((1, ["/tdg/1/1"]), (2, ["/tdg/2/1"]));
        _stage.Dead.Add("/goals/cdn/packs/2");
        Assert.Equal(["/tdg/1/1"], Days(1));
        _stage.ServePacks((1, ["/tdg/1/1"]));
        Assert.Equal(["/tdg/1/1"], Days(1));
        Assert.InRange(_stage.Asked.Count, 1, 9);
    }

    [Fact]
    public void A_new_pack_is_played_next_also_when_the_program_runs_over_midnight()
    {
        ServeFirst(1);
        Assert.Equal(["/tdg/1/1", "/tdg/1/2", "/tdg/1/1"], Days(3));
        ServeFirst(2);
        Assert.Equal(["/tdg/1/2"], Days(1));
        _stage.Game.Shift += TimeSpan.FromDays(1);
        _stage.Game.StepSeconds(2);
        Assert.Equal("/tdg/2/1", Play());
    }

    [Fact]
    public void Whoever_waits_for_his_next_pack_gets_it_when_there_are_still_newer_ones()
    {
        ServeFirst(1);
        Assert.Equal(["/tdg/1/1"], Days(1));
        ServeFirst(2);
        Assert.Equal(["/tdg/1/2"], Days(1));
        _stage.Dead.Add("/goals/");
        _stage.Start(days: 1);
        _stage.Dead.Clear();
        ServeFirst(3);
        _stage.Start(days: 1);
        Assert.Equal((TodaysGoalsWidgetState.Goals, "/tdg/2/1"), (_stage.Ui.State, Play()));
    }

    [Fact]
    public void Addresses_that_lead_elsewhere_are_left_out()
    {
        _stage.ServePacks((1, ["", "/", "/levels", "/../../x/y", "C:/x/y", "/tdg/1/1"]));
        _stage.Start();
        Assert.Equal("/tdg/1/1", Assert.Single(_stage.Goals.LevelsProvider.ParseLevelPackage(_stage.Goals.LevelsProvider.GetActualPackageData()) ?? []));
    }

    [Theory]
    [InlineData(true, "no_content")]
    [InlineData(false, "no_internet")]
    public void The_player_hears_why_there_is_none(bool isOnline, string reason)
    {
        _stage.Start();
        File.Delete(_stage.PathOf("packs/1.qvr"));
        _stage.Game.App.Http.Pretended = isOnline ? Reachability.LocalNetwork : Reachability.None;
        Assert.Equal(reason, Play());
        Assert.Equal($$"""{"reason":"{{reason}}","is_silent":0}""", Assert.Single(_stage.Reports("tdg_no_content")));
    }

    [Fact]
    public void Silent_goals_are_counted_but_not_shown()
    {
        _stage.IsSilent = true;
        _stage.Start();
        _stage.Ui.SendAnalyticsOnShowEvents();
        Assert.Equal(TodaysGoalsWidgetState.Hidden, _stage.Ui.State);
        Assert.Contains("\"is_silent\":1", Assert.Single(_stage.Reports("tdg_banner_show")));
    }

    /// <summary>Lets the server have so many packs, of two levels each.</summary>
    private void ServeFirst(int count) =>
        _stage.ServePacks([.. Enumerable.Range(1, count).Select(static pack => (pack, new[] { $"/tdg/{pack}/1", $"/tdg/{pack}/2" }))]);

    private string Play()
    {
        _stage.Ui.OnPlayClick();
        return _stage.Player.Requests[^1];
    }

    private List<string> Days(int count)
    {
        List<string> played = [];
        for (int day = 0; day < count; day++)
        {
            _stage.Start(days: 1);
            played.Add(Play());
        }
        return played;
    }
}
