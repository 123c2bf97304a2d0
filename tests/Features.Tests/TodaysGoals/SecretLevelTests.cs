/*
 * Checks which secret level the player gets on each day, across restarts, day changes, new packs
 * and server failures. ServePacks sets what the server offers, Days starts the program once per
 * day and collects the result of Play, and Play clicks the button and reads the last request from
 * the fake game. Levels are only requested this way, not played; the next day brings the next
 * level all the same. Tests that need progress or a win call PlaySecretLevel afterwards.
 */
using Twinsight.TodaysGoals;

namespace Twinsight.Features.Tests.TodaysGoals;

/// <summary>Tests the secret levels: one per day, from one pack after the other.</summary>
public sealed class SecretLevelTests : IDisposable
{
    private readonly GoalsStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Completing_the_goals_unlocks_a_secret_level_that_can_be_won_once()
    {
        _stage.Start();
        Assert.Equal(TodaysGoalsWidgetState.Goals, _stage.Ui.State);
        _stage.Player.DoAll(_stage.Ui.Data);
        Assert.Equal(TodaysGoalsWidgetState.SecretLevel, _stage.Ui.State);
        _stage.Ui.OnPlayClick();
        // Progress below 1 raises no LevelCompleted, so the level stays open and the next click
        // requests it again.
        _stage.Player.PlaySecretLevel(0.5f);
        Assert.Equal((TodaysGoalsWidgetState.SecretLevel, 0.5f), (_stage.Ui.State, _stage.Ui.ProgressForToday));
        _stage.Ui.OnPlayClick();
        _stage.Player.PlaySecretLevel();
        Assert.Equal(["/tdg/1/1", "/tdg/1/1"], _stage.Player.Requests);
        Assert.Equal(TodaysGoalsWidgetState.Completed, _stage.Ui.State);
        // The 42 comes from PlaySecretLevel. Only the second, completed try is reported as
        // finished.
        Assert.Contains("\"time_1s\":42", Assert.Single(_stage.Reports("tdg_secret_level_finish")));
        // A restart on the same day must not bring back the goals or the level.
        _stage.Start();
        Assert.Equal(TodaysGoalsWidgetState.Completed, _stage.Ui.State);
        _stage.Start(days: 1);
        Assert.Equal(TodaysGoalsWidgetState.Goals, _stage.Ui.State);
        Assert.Equal("/tdg/1/2", Play());
    }

    [Fact]
    public void Packs_are_played_in_order_and_repeat_until_there_are_new_ones()
    {
        _stage.ServePacks((1, ["/tdg/1/1", "/tdg/1/2"]), (2, ["/tdg/2/1", "/tdg/2/2"]));
        // After the last pack only that pack repeats. Pack 1 doesn't return, and its file is
        // deleted.
        Assert.Equal(["/tdg/1/1", "/tdg/1/2", "/tdg/2/1", "/tdg/2/2", "/tdg/2/1", "/tdg/2/2"], Days(6));
        Assert.False(File.Exists(_stage.PathOf("packs/1.qvr")));
        _stage.ServePacks((1, ["/tdg/1/1", "/tdg/1/2"]), (2, ["/tdg/2/1", "/tdg/2/2"]), (3, ["/tdg/3/1", "/tdg/3/2"]));
        // On the first day the game finds and downloads the new pack. It is played from the second day on.
        Assert.Equal(["/tdg/2/1", "/tdg/3/1", "/tdg/3/2"], Days(3));
    }

    [Fact]
    public void A_single_pack_starts_again_after_its_last_level()
    {
        _stage.ServePacks((1, ["/tdg/1/1", "/tdg/1/2"]));
        Assert.Equal(["/tdg/1/1", "/tdg/1/2", "/tdg/1/1", "/tdg/1/2", "/tdg/1/1"], Days(5));
    }

    [Fact]
    public void New_levels_come_each_day_while_the_program_keeps_running()
    {
        _stage.ServePacks((1, ["/tdg/1/1", "/tdg/1/2"]), (2, ["/tdg/2/1", "/tdg/2/2"]), (3, ["/tdg/3/1"]));
        _stage.Start();
        List<string> played = [];
        for (int day = 0; day < 10; day++)
        {
            played.Add(Play());
            // Moves the clock without a restart, so the running program has to notice the new day
            // within the next two seconds.
            _stage.Game.TimeShift += TimeSpan.FromDays(1);
            _stage.Game.StepSeconds(2);
        }
        // Without restarts the order after the last pack is different: the only level of pack 3
        // comes twice, then pack 2 returns, but not pack 1.
        Assert.Equal(["/tdg/1/1", "/tdg/1/2", "/tdg/2/1", "/tdg/2/2", "/tdg/3/1", "/tdg/3/1", "/tdg/2/1", "/tdg/2/2", "/tdg/3/1", "/tdg/3/1"], played);
    }

    [Fact]
    public void Restarting_after_the_last_level_of_a_pack_starts_the_next_pack_without_repeating_a_level()
    {
        _stage.ServePacks((1, ["/tdg/1/1", "/tdg/1/2"]), (2, ["/tdg/2/1", "/tdg/2/2"]));
        Assert.Equal(["/tdg/1/1", "/tdg/1/2"], Days(2));
        // Still the same day. Level 1/2 was requested but has no progress, so the restart may go
        // on to pack 2. The next day must then give 2/2 and not 2/1 again.
        _stage.Start();
        Assert.Equal("/tdg/2/1", Play());
        Assert.Equal(["/tdg/2/2"], Days(1));
    }

    [Fact]
    public void A_started_level_at_the_end_of_a_pack_is_kept_after_a_restart()
    {
        _stage.ServePacks((1, ["/tdg/1/1", "/tdg/1/2"]), (2, ["/tdg/2/1", "/tdg/2/2"]));
        Assert.Equal(["/tdg/1/1", "/tdg/1/2"], Days(2));
        // Progress is what makes the difference to the test above: a level that was begun survives
        // the restart, together with its progress.
        _stage.Player.PlaySecretLevel(0.5f);
        _stage.Start();
        Assert.Equal(("/tdg/1/2", 0.5f), (Play(), _stage.Ui.ProgressForToday));
        _stage.Player.PlaySecretLevel();
        Assert.Equal(["/tdg/2/1", "/tdg/2/2"], Days(2));
    }

    [Fact]
    public void Without_the_server_the_downloaded_packs_are_played_and_later_the_next_one()
    {
        // The list is sent in pages of two, so the first start learns of packs 1 and 2 and can
        // save both. Pack 3 is not among them.
        _stage.ServePacks((1, ["/tdg/1/1"]), (2, ["/tdg/2/1", "/tdg/2/2"]), (3, ["/tdg/3/1"]));
        Assert.Equal(["/tdg/1/1"], Days(1));
        _stage.Dead.Add("/goals/");
        Assert.Equal(["/tdg/2/1"], Days(1));
        _stage.Start();
        Assert.Equal((TodaysGoalsWidgetState.Goals, "/tdg/2/1"), (_stage.Ui.State, Play()));
        // The list has given 3 as the last pack, so the game stays at 2/2 and waits, instead of
        // starting pack 2 again.
        Assert.Equal(["/tdg/2/2", "/tdg/2/2"], Days(2));
        _stage.Dead.Clear();
        Assert.Equal(["/tdg/3/1"], Days(1));
    }

    [Theory]
    [InlineData(2)]
    // Pack 3 is available, and only pack 2 is missing.
    [InlineData(3)]
    public void A_listed_pack_that_cannot_be_downloaded_leaves_the_last_level_until_it_arrives(int packs)
    {
        _stage.ServePacks((1, ["/tdg/1/1"]));
        Assert.Equal(["/tdg/1/1"], Days(1));
        _stage.ServePacks([.. Enumerable.Range(1, packs).Select(static pack => (pack, new[] { $"/tdg/{pack}/1" }))]);
        // Blocks only the file of pack 2; the list still names it.
        _stage.Dead.Add("/goals/cdn/packs/2");
        // The level stays the same even if pack 3 can be had, since packs are not skipped.
        Assert.Equal(["/tdg/1/1", "/tdg/1/1", "/tdg/1/1"], Days(3));
        _stage.Start();
        Assert.Equal(TodaysGoalsWidgetState.Goals, _stage.Ui.State);
        _stage.Dead.Clear();
        Assert.Equal(["/tdg/2/1"], Days(1));
    }

    [Fact]
    public void A_pack_removed_from_the_server_is_not_requested_endlessly()
    {
        _stage.ServePacks((1, ["/tdg/1/1"]), (2, ["/tdg/2/1"]));
        _stage.Dead.Add("/goals/cdn/packs/2");
        Assert.Equal(["/tdg/1/1"], Days(1));
        _stage.ServePacks((1, ["/tdg/1/1"]));
        Assert.Equal(["/tdg/1/1"], Days(1));
        // Start clears Asked, so this counts the second day only. The upper limit leaves room for
        // some repeats but not for an endless loop.
        Assert.InRange(_stage.Asked.Count, 1, 9);
    }

    [Fact]
    public void A_new_pack_is_played_next_even_when_the_program_runs_past_midnight()
    {
        ServeFirst(1);
        // With one pack the third day is back at its first level, so the new pack arrives in the
        // middle of a repeat.
        Assert.Equal(["/tdg/1/1", "/tdg/1/2", "/tdg/1/1"], Days(3));
        ServeFirst(2);
        Assert.Equal(["/tdg/1/2"], Days(1));
        // The day changes without a restart. Pack 2 was found on the day before and goes ahead of
        // another round of pack 1.
        _stage.Game.TimeShift += TimeSpan.FromDays(1);
        _stage.Game.StepSeconds(2);
        Assert.Equal("/tdg/2/1", Play());
    }

    [Fact]
    public void A_player_waiting_for_the_next_pack_gets_it_even_when_newer_ones_exist()
    {
        ServeFirst(1);
        Assert.Equal(["/tdg/1/1"], Days(1));
        ServeFirst(2);
        Assert.Equal(["/tdg/1/2"], Days(1));
        // The player has finished pack 1 and spends a day without the server. When it returns,
        // pack 3 exists too, but pack 2 must still come first.
        _stage.Dead.Add("/goals/");
        _stage.Start(days: 1);
        _stage.Dead.Clear();
        ServeFirst(3);
        _stage.Start(days: 1);
        Assert.Equal((TodaysGoalsWidgetState.Goals, "/tdg/2/1"), (_stage.Ui.State, Play()));
    }

    [Fact]
    public void Invalid_level_addresses_are_ignored()
    {
        _stage.ServePacks((1, ["", "/", "/levels", "/../../x/y", "C:/x/y", "/tdg/1/1"]));
        _stage.Start();
        // ParseLevelPackage can return null; the empty list then makes Assert.Single fail with a
        // clear message.
        Assert.Equal("/tdg/1/1", Assert.Single(_stage.Goals.LevelsProvider.ParseLevelPackage(_stage.Goals.LevelsProvider.GetActualPackageData()) ?? []));
    }

    [Theory]
    [InlineData(true, "no_content")]
    [InlineData(false, "no_internet")]
    public void The_player_is_told_why_there_is_no_secret_level(bool isOnline, string reason)
    {
        _stage.Start();
        // Deleted after loading, so the click finds no level file. The connection alone then
        // decides which reason is given.
        File.Delete(_stage.PathOf("packs/1.qvr"));
        _stage.Game.App.Http.ReachabilityOverride = isOnline ? Reachability.LocalNetwork : Reachability.None;
        // The fake game adds the reason to the same list as the levels, so Play returns it in
        // place of a level.
        Assert.Equal(reason, Play());
        Assert.Equal($$"""{"reason":"{{reason}}","is_silent":0}""", Assert.Single(_stage.Reports("tdg_no_content")));
    }

    [Fact]
    public void Silent_goals_are_counted_but_not_shown()
    {
        // Must be set before Start here, so that the goals are silent from the beginning.
        _stage.IsSilent = true;
        _stage.Start();
        _stage.Ui.SendAnalyticsOnShowEvents();
        Assert.Equal(TodaysGoalsWidgetState.Hidden, _stage.Ui.State);
        // The banner is reported as if it were shown, and only the is_silent mark tells the two
        // apart.
        Assert.Contains("\"is_silent\":1", Assert.Single(_stage.Reports("tdg_banner_show")));
    }

    /// <summary>Gives the server the first packs, with two levels each.</summary>
    private void ServeFirst(int count) =>
        _stage.ServePacks([.. Enumerable.Range(1, count).Select(static pack => (pack, new[] { $"/tdg/{pack}/1", $"/tdg/{pack}/2" }))]);

    /// <summary>
    /// Returns the last request, which is a level or the reason why there is none. Each start
    /// brings a new fake game with an empty list, so the first click after a start has to request
    /// something, or the index fails.
    /// </summary>
    private string Play()
    {
        _stage.Ui.OnPlayClick();
        return _stage.Player.Requests[^1];
    }

    /// <summary>
    /// Moves on by a day before each click, the first one included. The program of the last day
    /// keeps running, so a test can go on with that day.
    /// </summary>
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
