/*
 * Runs the slot tournament against a simulated server and checks what the player ends up with:
 * chips, points, medals and the requests that were sent. The tests share one pattern: start the
 * game on the stage, play or disturb something (server failure, clock change, break, power cut),
 * start again and compare the state. TotalScore is the sum the server has confirmed, while
 * LocalTotalScore also includes pulls still waiting to be sent. The stage keeps saved data and
 * time shifts between starts, but its list of requests begins anew with each start, so the order
 * of steps inside a test matters.
 */
using Twinsight.Servers;
using Twinsight.Slots;

namespace Twinsight.Features.Tests.Slots;

/// <summary>Tests the tournament over several weeks.</summary>
public sealed class TournamentTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so no saved data, clock shift
    /// or server state passes from one test to another.
    /// </summary>
    private readonly SlotsStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_first_start_sends_one_request_and_finds_a_running_tournament()
    {
        _stage.Start();
        var sent = Assert.Single(_stage.Requests);
        Assert.Equal(("POST", "slot", "session"), (sent.Request.Method, sent.Request.Path, sent.Action));
        // The cast cuts the offset to whole hours, so a zone at +5:30 is expected as 5.
        Assert.Equal($$"""{"timezone":{{(int)TimeZoneInfo.Local.GetUtcOffset(_stage.Game.App.Clock.UtcNow).TotalHours}}}""", sent.Json);
        Assert.Equal("", sent.Request.Header("X-Quor-State"));
        Assert.Equal(SlotEventState.Active, _stage.Event?.State);
        Assert.Equal(101, _stage.Event?.Leaderboard?.data.Count);
        Assert.Equal((TrophyType.Gold, 1), _stage.Event?.AvailableTrophies[0]);
    }

    [Fact]
    public void A_pull_costs_a_chip_and_its_points_appear_on_the_leaderboard()
    {
        _stage.Start();
        // A new player has one chip. The first pull uses it up, so the second one is refused and
        // adds no points.
        Assert.True(_stage.Pull(300));
        Assert.False(_stage.Pull(300));
        // Subtracting 300 makes the last value 0 when the local score is 300 too, so both scores
        // are checked and a missing event fails the comparison.
        Assert.Equal((0, 300, 0), (_stage.Slots.BalanceController.ChipsCount, _stage.Event?.TotalScore, _stage.Event?.LocalTotalScore - 300));
        var sent = _stage.Requests[^1];
        Assert.Equal("game", sent.Action);
        Assert.Matches("""^{"games":\[{"time":\d{10},"score":300}]}$""", sent.Json);

        _stage.EarnChip();
        _stage.EarnChip();
        Assert.Equal("2", _stage.Saved("SlotsChipsCount"));
        // The second pull is sent only after the answer to the first one. Until then the score must not decrease.
        _stage.Slots.SlotMachineController.Spin();
        // These calls report points directly. 300 + 20 = 320 is what the first answer can confirm,
        // and the 50 of the second call exist only locally until a later request, which gives 370.
        _stage.Slots.SlotMachineController.SpinEventInvocation(20);
        _stage.Slots.SlotMachineController.SpinEventInvocation(50);
        _stage.Game.Step(3);
        Assert.Equal((320, 370), (_stage.Event?.TotalScore, _stage.Event?.LocalTotalScore));
        // The wait is long enough for the second pull to be sent and answered, after which both
        // scores agree.
        _stage.Wait(TimeSpan.FromMinutes(11));
        Assert.Equal((370, 370), (_stage.Event?.TotalScore, _stage.Event?.LocalTotalScore));
    }

    [Fact]
    public void Several_pulls_within_one_second_all_count_even_if_the_server_already_knows_the_first()
    {
        _stage.Start();
        // The machine is slower than that, but correcting the clock by a second can give two pulls the same time.
        foreach (int score in (ReadOnlySpan<int>)[100, 200, 500])
        {
            _stage.Slots.SlotMachineController.SpinEventInvocation(score);
            // Stepping between the pulls lets the server answer each one before the next is made.
            // A pull that was dropped as a duplicate because of its time would make the sum less
            // than 800.
            _stage.Game.Step(3);
        }
        Assert.Equal(800, _stage.Event?.TotalScore);
    }

    [Fact]
    public void Without_the_server_a_pull_is_saved_and_sent_once_after_a_restart()
    {
        _stage.Start();
        _stage.Failure = (502, "");
        _stage.Pull(100);
        _stage.Game.Step(3);
        _stage.Start();
        Assert.Contains("\"score\":100", _stage.Saved("SlotsSavedGameResults"));
        // The restart has read the pull from the saved results: the server still knows nothing of
        // it, but the player already sees the 100 points.
        Assert.Equal((0, 100), (_stage.Event?.TotalScore, _stage.Event?.LocalTotalScore));

        _stage.Failure = default;
        _stage.Start();
        // The saved pull travels with the session request of this start, so there is no second
        // request. The saved list is emptied once the server has answered.
        Assert.Contains("\"score\":100", Assert.Single(_stage.Requests).Json);
        Assert.Equal("[]", _stage.Saved("SlotsSavedGameResults"));
        Assert.Equal((100, 100), (_stage.Event?.TotalScore, _stage.Event?.LocalTotalScore));
        _stage.Start();
        // Another start must not send the pull again, or the server could count it twice.
        Assert.DoesNotContain("score", Assert.Single(_stage.Requests).Json);
        Assert.Equal(100, _stage.Event?.TotalScore);
    }

    [Fact]
    public void A_pull_counts_once_even_if_the_power_fails_before_the_server_has_answered()
    {
        _stage.Start();
        _stage.EarnChip();
        (_stage.HasTime, _stage.Failure) = (false, (502, ""));
        // This start gets no time from the server, so the following pull is made without knowing
        // how far the computer's clock is off.
        _stage.Start();
        Assert.True(_stage.Pull(100));
        (_stage.HasTime, _stage.Failure) = (true, default);
        _stage.Reply = () =>
        {
            // The simulated server handles the request first and so books the points. Only then is
            // its answer replaced by an error, which leaves the game believing that the pull was
            // not received.
            var answer = _stage.Ask(_stage.Requests[^1].Request);
            return _stage.Requests[^1].Json.Contains("score") ? new ServerResponse(502, Stream.Null) : answer;
        };
        _stage.Start();
        _stage.CutPower();
        // The clocks are compared in whole seconds, so their measured difference may change by one between two starts.
        (_stage.Reply, _stage.ServerAhead) = (null, TimeSpan.FromSeconds(1));
        // The pull is sent a second time here. If its time were worked out anew from the changed
        // clock difference, it would look like a different pull and the total would be 200.
        _stage.Start();
        Assert.Equal((100, 100), (_stage.Event?.TotalScore, _stage.Event?.LocalTotalScore));
    }

    [Fact]
    public void Points_won_without_the_server_count_even_after_the_week_has_ended()
    {
        _stage.Start();
        _stage.EarnChip();
        _stage.Failure = (502, "");
        _stage.Start();
        // Two pulls need two chips: the starting one and the one earned above. Both results stay
        // on the computer because the server fails.
        Assert.True(_stage.Pull(2500) && _stage.Pull(2500));
        _stage.Failure = default;
        // The week is over by now, so the saved pulls must reach the server before the final score
        // of 5000 is taken from it.
        _stage.Start(TimeSpan.FromDays(7));
        Assert.Equal((true, 5000), (_stage.Event?.IsFinished, _stage.Event?.TotalScore));
    }

    [Fact]
    public void A_late_answer_after_a_break_does_not_set_the_tournament_clock_back()
    {
        _stage.Start();
        Assert.True(_stage.Pull(100));
        // The answer to the pull is still on its way, and all later requests fail.
        _stage.Failure = (502, "");
        // The answer was made before the break and carries a time eight hours old. Taking it for
        // the present time would put the tournament clock eight hours behind.
        _stage.Game.StayInBackground(8 * 3600);
        _stage.Game.Step(5);
        Assert.Equal(_stage.Time, _stage.Slots.EventController.TimeNow);
    }

    [Fact]
    public void A_late_answer_after_a_break_does_not_hide_the_end_of_the_tournament()
    {
        _stage.Start();
        // Start ten minutes before the tournament ends.
        _stage.Start(TimeSpan.FromSeconds(_stage.Event!.FinishDate - _stage.Time - 600));
        Assert.True(_stage.Pull(500));
        // Twenty minutes in the background pass the end, which was ten minutes away. The answer to
        // the pull still describes a running tournament and must not overwrite that.
        _stage.Game.StayInBackground(20 * 60);
        _stage.Game.Step(10);
        Assert.Equal((true, 500), (_stage.Event?.IsFinished, _stage.Event?.TotalScore));
    }

    [Theory]
    [InlineData(3)]
    [InlineData(-5 * 24)]
    public void Changing_the_computers_clock_while_the_game_runs_loses_no_points(int hours)
    {
        _stage.Start();
        _stage.Game.TimeShift += TimeSpan.FromHours(hours);
        // ServerAhead is the server's time minus the computer's. Moving it the opposite way keeps
        // the server's real time unchanged: a clock set back by 120 hours leaves the server 120
        // hours ahead.
        _stage.ServerAhead -= TimeSpan.FromHours(hours);
        Assert.True(_stage.Pull(500));
        _stage.Game.Step(10);
        Assert.Equal(500, _stage.Event?.TotalScore);
    }

    /// <summary>The present error of the clock doesn't tell how wrong the clock was when the points were won.</summary>
    [Theory]
    [InlineData(-40)]
    [InlineData(40)]
    public void Points_won_offline_with_a_correct_clock_count_even_if_the_clock_is_wrong_later(int days)
    {
        _stage.Start();
        _stage.EarnChip();
        _stage.Failure = (502, "");
        _stage.Start();
        Assert.True(_stage.Pull(100) && _stage.Pull(500));
        _stage.Game.Step(3);
        _stage.Failure = default;
        // The start below moves the computer's clock by the given days, and this cancels the move
        // for the server. For 40 days the server is then 40 days behind the computer, and no real
        // time has passed.
        _stage.ServerAhead = TimeSpan.FromDays(-days);
        _stage.Start(TimeSpan.FromDays(days));
        Assert.Equal(600, _stage.Event?.TotalScore);
    }

    [Theory]
    [InlineData(-60, 0, 7 * 24)]
    [InlineData(30, 29, 5)]
    public void Points_won_offline_with_a_wrong_clock_are_kept(int hoursAhead, int hoursBefore, int hoursAfter)
    {
        _stage.ServerAhead = TimeSpan.FromHours(hoursAhead);
        _stage.Start();
        _stage.EarnChip();
        _stage.Start(TimeSpan.FromHours(hoursBefore));
        _stage.Failure = (502, "");
        Assert.True(_stage.Pull(100));
        // After a break the game no longer knows the server's time.
        _stage.Game.StayInBackground(60);
        // The first pull was made while the server's time was known, this one without it. Both
        // must end up in the same tournament, 100 + 500 = 600.
        Assert.True(_stage.Pull(500));
        _stage.Game.Step(3);
        _stage.Failure = default;
        _stage.Start(TimeSpan.FromHours(hoursAfter));
        Assert.Equal((true, 600), (_stage.Event?.IsFinished, _stage.Event?.TotalScore));
    }

    [Fact]
    public void All_pulls_are_sent_before_the_result_even_if_the_server_tells_its_time_only_in_answers()
    {
        _stage.Start();
        _stage.EarnChip();
        _stage.Failure = (502, "");
        _stage.Start();
        Assert.True(_stage.Pull(500));
        _stage.Game.Step(3);
        _stage.Failure = default;
        _stage.HasTime = false;
        // The game learns that the week is over from an answer. The result must still be requested
        // after the saved pull, or the 500 points would be missing from it.
        _stage.Start(TimeSpan.FromDays(7));
        Assert.Equal((true, 500), (_stage.Event?.IsFinished, _stage.Event?.TotalScore));
    }

    [Fact]
    public void Setting_the_clock_wrong_and_right_again_loses_no_points()
    {
        _stage.Start();
        _stage.Pull(300);
        _stage.Game.Step(3);
        string? week = _stage.Event?.Id;
        _stage.Start(TimeSpan.FromDays(7));
        // The player has points, so the ended tournament has to be finished before the next start
        // can show the following one.
        _stage.Slots.EventController.FinishEvent();
        _stage.Start();
        Assert.NotEqual(week, _stage.Event?.Id);
        _stage.EarnChip();
        _stage.Failure = (502, "");
        _stage.Pull(50);
        _stage.Game.Step(3);

        _stage.Failure = default;
        _stage.Start(TimeSpan.FromDays(-7));
        // The 50 points were won while the clock was a week ahead. After the return they join the
        // 300 of the first week instead of being lost with the wrong one.
        Assert.Equal((week, 350, 350), (_stage.Event?.Id, _stage.Event?.TotalScore, _stage.Event?.LocalTotalScore));
        _stage.Start();
        Assert.Equal((350, 350), (_stage.Event?.TotalScore, _stage.Event?.LocalTotalScore));
    }

    [Theory]
    [InlineData(7)]
    [InlineData(-7)]
    [InlineData(7, 28)]
    [InlineData(35, -14, 7)]
    [InlineData(-7, 28)]
    [InlineData(-21, 42, -42, -7)]
    public void Setting_the_clock_wrong_and_right_again_loses_no_chips(params int[] days)
    {
        _stage.Start();
        // With the starting chip this makes five.
        for (int i = 0; i < 4; i++) _stage.EarnChip();
        string? week = _stage.Event?.Id;
        foreach (int wrong in days)
        {
            // The shifts add up. The row 35, -14, 7 visits the weeks 35, 21 and 28 days ahead, so
            // 28 days must be taken back at the end.
            _stage.Start(TimeSpan.FromDays(wrong));
            Assert.NotEqual(week, _stage.Event?.Id);
            _stage.EarnChip();
        }
        _stage.Start(TimeSpan.FromDays(-days.Sum()));
        // The five chips of the first week are still there, and so is the one earned in each wrong
        // week: the row with four shifts expects 5 + 4 = 9.
        Assert.Equal((week, 5 + days.Length), (_stage.Event?.Id, _stage.Slots.BalanceController.ChipsCount));
        // The real end of a week still removes the chips.
        _stage.Start(TimeSpan.FromDays(14));
        Assert.Equal(1, _stage.Slots.BalanceController.ChipsCount);
    }

    [Fact]
    public void Setting_the_clock_back_to_an_earlier_week_loses_no_chips()
    {
        _stage.Start();
        for (int i = 0; i < 4; i++) _stage.EarnChip();
        _stage.Start(TimeSpan.FromDays(7));
        for (int i = 0; i < 6; i++) _stage.EarnChip();
        for (int i = 0; i < 2; i++)
        {
            _stage.Start(TimeSpan.FromDays(-7));
            _stage.Start(TimeSpan.FromDays(7));
            // Seven is the starting chip of the later week plus the six earned in it. The four
            // earned in the first week are not added, and going back and forth changes nothing.
            Assert.Equal(7, _stage.Slots.BalanceController.ChipsCount);
        }
    }

    [Fact]
    public void A_tournament_that_ended_while_the_clock_was_wrong_still_gives_its_medal()
    {
        _stage.Start();
        string week = _stage.Event!.Id;
        _stage.EarnChip();
        for (int i = 0; i < 2; i++) _stage.Pull(2500);
        _stage.Game.Step(3);
        _stage.Start(TimeSpan.FromDays(-14));
        Assert.NotEqual(week, _stage.Event?.Id);
        // From 14 days back, 21 days forward lead to one week after the beginning, when the first
        // tournament has really ended.
        _stage.Start(TimeSpan.FromDays(21));
        Assert.StartsWith(week, Assert.Single(_stage.Medals).id);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(0, true)]
    [InlineData(500, false)]
    public void A_tournament_first_ended_by_a_wrong_clock_gives_its_final_medal_at_its_real_end(int before, bool isSeen)
    {
        _stage.Start();
        string week = _stage.Event!.Id;
        // Without points a tournament is skipped after its end unless its screen was visited. This
        // keeps it for the rows that start with 0 points.
        _stage.Event.VisitedEventScreen = true;
        _stage.EarnChip();
        _stage.EarnChip();
        // Three chips are available here. The row with 500 points spends one now and still has two
        // for the later pulls.
        if (before > 0) _stage.Pull(before);
        _stage.Game.Step(3);
        _stage.Start(TimeSpan.FromDays(7));
        Assert.Equal(week, _stage.Event.Id);
        _stage.Slots.EventController.OnEventEndedPopUpShown();
        // Closing the result leaves this tournament for good as far as the player is concerned.
        // Even then it must come back when the clock is corrected.
        if (isSeen) _stage.Slots.EventController.OnFinishPopUpClosed(_stage.Event);

        _stage.Start(TimeSpan.FromDays(-7));
        Assert.Equal(week, _stage.Event?.Id);
        for (int i = 0; i < 2; i++) _stage.Pull(2500);
        _stage.Game.Step(3);
        _stage.Start(TimeSpan.FromDays(7));
        _stage.Slots.EventController.OnEventEndedPopUpShown();
        // The wrong end may already have left a medal, so the last one is checked and not the
        // number of medals.
        Assert.Equal("slots_default_gold", _stage.Medals[^1].resource_id);
    }

    [Fact]
    public void A_failing_server_is_asked_less_and_less_often()
    {
        _stage.Start();
        _stage.Failure = (502, "<html>\r\nBad gateway ü</html>");
        _stage.Slots.BackendController.TrySendRequestToServer(RequestReason.click);
        _stage.Game.Step(3);
        foreach (var (least, most) in new[] { (3, 5), (10, 15), (300, 359) })
        {
            int before = _stage.Requests.Count;
            // For 3 and 5 the test waits 2 minutes without a request and then 4 more, in which
            // exactly one must come. The later rounds expect longer pauses.
            _stage.Wait(TimeSpan.FromMinutes(least - 1));
            Assert.Equal(before, _stage.Requests.Count);
            _stage.Wait(TimeSpan.FromMinutes(most - least + 2));
            Assert.Equal(before + 1, _stage.Requests.Count);
            // A header can't hold line breaks, so the carriage return, the line feed and the
            // letter outside ASCII each appear as a space.
            Assert.Equal("502,<html>  Bad gateway  </html>", _stage.Requests[^1].Request.Header("X-Quor-Last-Error"));
        }
        int last = _stage.Requests.Count;
        _stage.Wait(TimeSpan.FromHours(8));
        Assert.Equal(last, _stage.Requests.Count);
    }

    [Fact]
    public void A_server_that_does_not_answer_is_asked_again_after_six_hours()
    {
        _stage.Start();
        _stage.IsSilent = true;
        _stage.Slots.BackendController.TrySendRequestToServer(RequestReason.click);
        // The count already includes the request that gets no answer. It blocks further ones until
        // the six hours are over: none after 5.9 hours, one after 6.1.
        int before = _stage.Requests.Count;
        _stage.Wait(TimeSpan.FromHours(5.9));
        Assert.Equal(before, _stage.Requests.Count);
        _stage.Wait(TimeSpan.FromHours(0.2));
        Assert.Equal(before + 1, _stage.Requests.Count);
    }

    [Fact]
    public void After_the_last_day_the_medal_comes_once_and_the_next_tournament_starts_with_one_chip()
    {
        _stage.Start();
        string first = _stage.Event!.Id;
        for (int i = 0; i < 3; i++) _stage.EarnChip();
        _stage.Pull(2500);
        _stage.Pull(2500);
        // One starting chip and three earned ones minus two pulls leave two. They expire with the
        // tournament, and the next one begins with a single chip.
        Assert.Equal(2, _stage.Slots.BalanceController.ChipsCount);

        _stage.Wait(TimeSpan.FromSeconds(_stage.Event.FinishDate - _stage.Time) + TimeSpan.FromMinutes(1));
        Assert.Equal((SlotEventState.Finished, true, TrophyType.Gold), (_stage.Event.State, _stage.Event.IsFinished, _stage.Event.Achievement?.medal));
        Assert.Equal(1, _stage.Slots.BalanceController.ChipsCount);
        Assert.Equal(1, _stage.FinishRequests);

        // The player sees the result only after a restart.
        _stage.Start();
        Assert.Equal(first, _stage.Event.Id);
        _stage.Slots.EventController.OnEventEndedPopUpShown();
        // The second call is deliberate: showing the result twice must not give a second medal.
        _stage.Slots.EventController.OnEventEndedPopUpShown();
        var medal = Assert.Single(_stage.Medals);
        Assert.Equal(("slots_default_gold", "um_slots_title", AwardState.Accepted), (medal.resource_id, medal.localization_key, medal.state));
        // The finished tournament stays current until its result is closed, and only this call
        // moves on to the next one.
        _stage.Slots.EventController.OnFinishPopUpClosed(_stage.Event);
        Assert.NotEqual(first, _stage.Event.Id);
        Assert.Equal((SlotEventState.Active, 0), (_stage.Event.State, _stage.Event.LocalTotalScore));
        _stage.Game.Step(3);
        _stage.Start();
        Assert.Single(_stage.Medals);
    }

    [Fact]
    public void A_player_without_points_goes_straight_to_the_current_tournament()
    {
        _stage.Start();
        string first = _stage.Event!.Id;
        _stage.Start(TimeSpan.FromDays(30));
        _stage.Game.Step(5);
        Assert.NotEqual(first, _stage.Event.Id);
        // With no points and no visit there is no result to show, so the game doesn't ask the
        // server for one.
        Assert.Equal((SlotEventState.Active, 0), (_stage.Event.State, _stage.FinishRequests));
        // The computer's clock is set back.
        _stage.Start(TimeSpan.FromDays(-30));
        _stage.Game.Step(5);
        Assert.Equal((first, SlotEventState.Active), (_stage.Event.Id, _stage.Event.State));
    }

    [Fact]
    public void A_result_seen_after_the_next_tournament_has_ended_leads_to_the_current_one()
    {
        _stage.Start();
        string first = _stage.Event!.Id;
        _stage.Event.VisitedEventScreen = true;
        _stage.Start(TimeSpan.FromDays(7));
        Assert.Equal((first, true), (_stage.Event.Id, _stage.Event.IsFinished));
        _stage.Slots.EventController.OnEventEndedPopUpShown();
        // The clock moves on while the result is still open, so the tournament that followed the
        // first one has ended as well. Closing must not lead to that one.
        _stage.Game.TimeShift += TimeSpan.FromDays(7);
        _stage.Slots.EventController.OnFinishPopUpClosed(_stage.Event);
        _stage.Game.Step(5);
        Assert.Equal(SlotEventState.Active, _stage.Event?.State);
    }

    [Fact]
    public void A_tournament_that_has_not_started_gives_no_chips_and_starts_on_time()
    {
        const string answer = """{"username":"Ann","slot_active":{"uuid":"e1","info":{"name":"spring","start_time":START,"end_time":END,"trophies":[]}}}""";
        // The times are worked out anew for each answer: the start is always one hour and the end
        // two hours after the answer.
        _stage.Reply = () => ServerResponse.Json(answer.Replace("START", $"{_stage.Time + 3600}").Replace("END", $"{_stage.Time + 7200}"));
        _stage.Start();
        Assert.Equal(SlotEventState.Pending, _stage.Event?.State);
        _stage.EarnChip();
        _stage.Slots.SlotMachineController.SpinEventInvocation(10);
        Assert.Equal((1, 0), (_stage.Slots.BalanceController.ChipsCount, _stage.Event?.LocalTotalScore));
        // Another successful answer would move the start an hour further away. From here on the
        // game has to switch states by its own clock.
        _stage.Failure = (502, "");
        _stage.Wait(TimeSpan.FromMinutes(61));
        Assert.Equal(SlotEventState.Active, _stage.Event?.State);
        _stage.EarnChip();
        Assert.Equal(2, _stage.Slots.BalanceController.ChipsCount);
        _stage.Wait(TimeSpan.FromMinutes(60));
        // After 121 minutes the end at 120 minutes has passed, so the state is Finished.
        // IsFinished is still false because the server has not delivered a result.
        Assert.Equal((SlotEventState.Finished, false), (_stage.Event?.State, _stage.Event?.IsFinished));
    }

    [Fact]
    public void After_a_break_the_overdue_update_is_requested()
    {
        _stage.Start();
        int before = _stage.Requests.Count;
        _stage.Game.StayInBackground(20 * 60);
        _stage.Game.Step(5);
        // The long break makes exactly one update due, not one for each interval that was missed.
        Assert.Equal(["POST"], _stage.Requests[before..].Select(sent => sent.Request.Method));
        _stage.Game.StayInBackground(60);
        _stage.Game.Step(5);
        Assert.Equal("GET", _stage.Requests[^1].Request.Method);
    }

    [Fact]
    public void A_new_user_starts_without_points_and_the_pulls_of_the_old_one_are_still_sent()
    {
        _stage.Start();
        _stage.Failure = (500, "");
        _stage.Pull(100);
        _stage.Game.Step(3);
        _stage.Failure = default;
        _stage.ChangeUser("user-2");
        // The waiting pull of user-1 must go out under that user's own id before user-2 starts, or
        // the points would go to the wrong player.
        Assert.Equal(["user-1", "user-2"], _stage.Requests[^2..].Select(sent => sent.Request.Header("X-Quor-Quid")));
        Assert.Equal((0, 0), (_stage.Event?.TotalScore, _stage.Event?.LocalTotalScore));
        _stage.ChangeUser("");
        Assert.Null(_stage.Event);
        Assert.Equal("", _stage.Saved("SlotsUserToken"));
        _stage.ChangeUser("user-1");
        Assert.Equal(100, _stage.Event?.TotalScore);
    }

    [Fact]
    public void The_display_name_is_sent_once_and_again_after_a_change()
    {
        _stage.Start();
        foreach (string name in new[] { "Ann", "Ann", "Anna" })
        {
            _stage.Name = name;
            // Changing to the same user opens a new session, which is when the name is compared
            // with the one sent before.
            _stage.ChangeUser(_stage.User);
        }
        Assert.Equal(["{\"username\":\"Ann\"}", "", "{\"username\":\"Anna\"}"], _stage.Requests[1..].Select(static sent => sent.Json));
    }

    [Fact]
    public void Until_the_first_answer_each_session_asks_again_and_each_answer_counts_once()
    {
        _stage.Failure = (500, "");
        _stage.Start();
        _stage.ChangeUser("user-1");
        _stage.Failure = default;
        _stage.ChangeUser("user-1");
        Assert.Equal(["session", "session", "session"], _stage.Requests.Select(sent => sent.Action));
        int updates = 0;
        _stage.Slots.BackendController.OnResponseUpdated += _ => updates++;
        _stage.Slots.BackendController.TrySendRequestToServer(RequestReason.click);
        _stage.Game.Step(3);
        // Three sessions have been opened by now. The fourth request must still raise a single
        // update, not one for each session.
        Assert.Equal((4, 1), (_stage.Requests.Count, updates));
    }

    [Fact]
    public void A_disabled_tournament_sends_no_requests()
    {
        // The setting has to be in place before the start, when the game decides whether to run
        // the tournament.
        _stage.Config["slots_enabled"] = 0;
        _stage.Start();
        _stage.EarnChip();
        _stage.Game.StepSeconds(5);
        Assert.False(SlotsController.IsEnabled);
        Assert.Empty(_stage.Requests);
        Assert.Equal("", _stage.Saved("SlotsChipsCount"));
    }
}
