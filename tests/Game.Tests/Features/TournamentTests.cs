/*
 * Runs the tournament server in the same process as a headless game and follows chips, gems, ranks
 * and medals through spins, restarts and lost connections. The constructor starts the game once,
 * which opens the tutorial, so most tests begin with a win that gives the first chip and then
 * start again for the menu. The server reads the game's clock, so shifting that clock ends a
 * tournament for both sides. Since real spins are random, tests report fixed results through
 * SpinEventInvocation. Setting the server's Fallback to null keeps results from arriving.
 */
using Twinsight.Awards;
using Twinsight.Servers;
using Twinsight.Servers.Tournament;
using Twinsight.Slots;

namespace Twinsight.Game.Tests;

/// <summary>Tests the tournament: winning chips with levels, spinning the machine, and the medal at the end.</summary>
public sealed class TournamentTests : IDisposable
{
    private readonly GameStage _stage = new();

    public TournamentTests()
    {
        ServerSettings.Address = "http://features.example";
        var host = new ServerHost();
        // The server takes its salt from the client's own link, so both use the same one, and
        // keeps its record in the stage's folder. The clock is a lambda, so it is read from the
        // current game at each call, also after a restart.
        _ = new TournamentServer(Path.Combine(_stage.Folder, "tournament.json"), new SlotsServerLink().Salt, () => _stage.Game.App.Clock.UtcNow, host);
        // Has to be connected before the start below, which already sends the first request.
        _stage.Server.Fallback = new HttpMessageInvoker(host.AsNetwork());
        // The first start opens the tutorial. The menu follows after it.
        _stage.Start();
    }

    /// <summary>
    /// Read from the static instance at each use, so that nothing is kept from before a restart.
    /// </summary>
    private static SlotsController Slots => SlotsController.Instance;

    private static int Chips => Slots.BalanceController.ChipsCount;

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData("library")]
    [InlineData("classic")]
    [InlineData("art")]
    public void Every_menu_has_a_way_to_the_tournament(string menu)
    {
        _stage.Win();
        // Set between the two starts: the tutorial is over and the next start builds the chosen
        // menu.
        _stage.Menu = menu;
        _stage.Start();
        _stage.Game.StepSeconds(1);
        // Closes welcome windows for as long as one is on top. With a menu that shows none, the
        // loop doesn't run.
        while (_stage.Screen == "PaintpairWelcome")
        {
            _stage.Game.Tap("Popup/Buttons/Button");
            _stage.Game.StepSeconds(1);
        }
        Press("Gem Tournament");
        _stage.Game.StepSeconds(1);
        Assert.Equal("slots_tutorial", _stage.Screen);
    }

    [Fact]
    public void A_player_wins_chips_with_levels_and_gems_with_chips_and_gets_a_medal_at_the_end()
    {
        // The start in the constructor has asked the server exactly once.
        Assert.Single(_stage.Server.Requests, path => path == "/slots/slot");
        _stage.Win();
        // The tutorial counts as a won level and gives a chip.
        Assert.Equal(1, Chips);
        _stage.Start();
        _stage.OpenLevel();
        _stage.Win();
        Assert.Equal(2, Chips);
        Assert.Contains(_stage.Events, line => line.Contains("\"spins\":1"));
        _stage.Game.StepSeconds(5);

        // The result window leads to the machine, whose tutorial opens on the first visit.
        Press("Tickets: 2");
        _stage.Game.StepSeconds(1);
        Assert.Equal("slots_tutorial", _stage.Screen);
        while (_stage.Screen == "slots_tutorial") _stage.Press(_stage.All<SimpleButton>()[^1]);
        Assert.Equal("slots", _stage.Screen);
        // No gems yet, although two levels are won: levels give chips, and gems come from spins.
        Assert.Equal("0", _stage.Game.Find("Gems/Body/Words").GetBelow<RollingNumber>()?.Node.Get<Text>()?.Content);
        Press("Spin");
        // The chip is taken when the spin begins, not when the reels stop.
        Assert.Equal(1, Chips);
        // The player can't leave while the reels are spinning.
        _stage.Game.Type(Key.Escape);
        Assert.Equal("slots", _stage.Screen);
        // Lets the reels come to rest, because a press during a spin would have no effect on the
        // count.
        _stage.Game.StepSeconds(2.5);
        Press("Spin");
        _stage.Game.StepSeconds(2.5);
        // The two chips went with the first two spins. This third press finds none, and the
        // balance stays at 0 instead of becoming negative.
        Press("Spin");
        Assert.Equal(0, Chips);

        // Report these results directly, because real spins are random.
        _stage.Game.StepSeconds(3);
        // The wait stands in the loop's increment, so two seconds follow each result. Two results
        // of 2500 add 5000 gems, enough for the first place.
        for (int i = 0; i < 2; i++, _stage.Game.StepSeconds(2)) Slots.SlotMachineController.SpinEventInvocation(2500);
        Press("Leaderboard");
        _stage.Game.StepSeconds(3);
        // Ranks count from zero, so 0 is the first place and leads to the gold medal below.
        Assert.Equal(0, Slots.EventController.CurrentEvent?.GetPlayerRank());
        string first = Slots.EventController.CurrentEvent!.Id;
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        // One Escape from the leaderboard leads back to the result window, from which the machine
        // was opened.
        Assert.Equal("WinScreen", _stage.Screen);
        Assert.Contains(_stage.All<Text>(), text => text.Content == "Tickets: 0");
        Assert.DoesNotContain(_stage.All<Text>(), static text => text.Content == "One for each win");

        // Five days are enough to end this tournament, so the start opens with its award.
        _stage.Start(TimeSpan.FromDays(5));
        Assert.Equal("slots_award_pop_up", _stage.Screen);
        Press("Collect");
        _stage.Game.StepSeconds(2);
        var medal = Assert.Single(_stage.Get<AwardsManager>().GetCollectedEventAwards());
        Assert.Equal(("slots_default_gold", AwardEventType.Tournaments), (medal.resource_id, medal.EventType));
        // The balance was 0 when the tournament was left, and no level has been won since. The
        // chip thus came with the change to the new tournament.
        Assert.Equal(1, Chips);
        Assert.NotEqual(first, Slots.EventController.CurrentEvent?.Id);
        Assert.Contains(_stage.All<SlotsBanner>(), banner => banner.State == BannerState.Active);
    }

    [Fact]
    public void The_menu_shows_a_badge_for_a_new_rank_until_the_player_has_seen_it()
    {
        _stage.Win();
        _stage.Start();
        // Marks the present rank as seen, so that the badge below can only come from the results
        // that follow.
        Slots.EventController.CurrentEvent?.OnLeaderboardVisited();
        Assert.Null(News());
        for (int i = 0; i < 2; i++, _stage.Game.StepSeconds(2)) Slots.SlotMachineController.SpinEventInvocation(2500);
        // The banner is read after a new start, which builds the menu again with the changed rank.
        _stage.Start();
        Assert.Equal("!", News());
        Slots.EventController.CurrentEvent?.OnLeaderboardVisited();
        _stage.Start();
        Assert.Null(News());

        // Null means that the banner has no badge. Single also demands that there is exactly one
        // banner, so a missing one can't pass as "no news".
        string? News() => _stage.All<SlotsBanner>().Single().Node.GetBelow<Badge>()?.Node.GetBelow<Text>()?.Content;
    }

    [Fact]
    public void The_result_of_a_tournament_that_ended_while_the_computer_slept_is_shown_afterwards()
    {
        _stage.Win();
        _stage.Start();
        Slots.SlotMachineController.SpinEventInvocation(5000);
        _stage.Game.StepSeconds(2);
        // The game keeps the focus, and all clocks but the time of day stand still.
        _stage.Game.TimeShift += TimeSpan.FromDays(5);
        // No restart, focus change or request helps here: the running game has to notice the end
        // by itself.
        _stage.Game.StepSeconds(5);
        Assert.Equal("slots_award_pop_up", _stage.Screen);
    }

    [Fact]
    public void A_result_that_arrives_during_a_level_is_shown_in_the_menu()
    {
        _stage.Win();
        Slots.EventController.CurrentEvent!.VisitedEventScreen = true;
        _stage.OpenLevel();
        // Move only the clock to the end of the tournament, because a long absence would close the level.
        _stage.Game.TimeShift += TimeSpan.FromSeconds(Slots.EventController.CurrentEvent.FinishDate - Slots.EventController.TimeNow + 5);
        // Fetches the result while the level is open. Without the request, the end might be
        // noticed only later, in the menu.
        Slots.BackendController.TrySendRequestToServer(RequestReason.empty);
        _stage.Game.StepSeconds(2);
        Assert.True(Slots.EventController.CurrentEvent.IsFinished);
        // The chip from the tutorial. It is compared again at the end, to show that the win in
        // between added none.
        Assert.Equal(1, Chips);
        _stage.Win();
        _stage.Game.StepSeconds(5);
        Assert.Equal("WinScreen", _stage.Screen);
        // An alert is due in the menu too, and comes first.
        _stage.Get<Trash>().LevelError = LevelError.DiskFull;
        Press("Menu");
        _stage.Game.StepUntil(() => _stage.All<AlertPopupView>().Count > 0);
        _stage.Game.StepSeconds(1);
        // The alert is on top, so the result has to wait until it is closed.
        Assert.NotEqual("slots_next_time_pop_up", _stage.Screen);
        Press("OK");
        // No gems were won in this test, so the result is the window without a medal.
        _stage.Game.StepUntil(() => _stage.Screen == "slots_next_time_pop_up");
        _stage.Game.StepSeconds(1);
        Press("OK");
        _stage.Game.StepSeconds(2);
        Assert.Equal(("MainScreenLibrary", SlotEventState.Active), (_stage.Screen, Slots.EventController.CurrentEvent?.State));
        // The level was won between the two tournaments and gave no chip.
        Assert.Equal(1, Chips);
    }

    [Fact]
    public void A_result_that_arrives_right_after_a_level_was_chosen_is_shown_after_the_level()
    {
        _stage.Win();
        // These gems bring a medal, which is why the award window is expected at the end.
        for (int i = 0; i < 2; i++, _stage.Game.StepSeconds(2)) Slots.SlotMachineController.SpinEventInvocation(2500);
        _stage.Start();
        // Chooses the level without waiting for it. The clock and the request follow in the same
        // moment, so the result falls between the choice and the opening of the level.
        _stage.Game.Type(Key.Enter);
        // The shift is the time left in seconds plus 5: with 3600 seconds left, the clock moves by
        // 3605, just past the end.
        _stage.Game.TimeShift += TimeSpan.FromSeconds(Slots.EventController.CurrentEvent!.FinishDate - Slots.EventController.TimeNow + 5);
        Slots.BackendController.TrySendRequestToServer(RequestReason.empty);
        _stage.WaitForLevel();
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => _stage.Screen == "slots_award_pop_up");
    }

    [Fact]
    public void A_clock_set_back_to_the_previous_tournament_restores_it_at_once()
    {
        _stage.Win();
        string? first = Slots.EventController.CurrentEvent?.Id;
        _stage.Start(TimeSpan.FromDays(3));
        Assert.NotEqual(first, Slots.EventController.CurrentEvent?.Id);
        // Three days forward and one back make two days after the beginning, which still belong to
        // the first tournament.
        _stage.Game.TimeShift -= TimeSpan.FromDays(1);
        // The game looks at the clock again when it returns from the background.
        _stage.Game.StayInBackground(60);
        _stage.Game.StepSeconds(2);
        Assert.Equal(first, Slots.EventController.CurrentEvent?.Id);
        Assert.Contains(_stage.All<SlotsBanner>(), banner => banner.State == BannerState.Active);
    }

    [Fact]
    public void The_banner_waits_for_a_late_result_and_then_leads_to_the_medal_and_the_next_tournament()
    {
        _stage.Win();
        for (int i = 0; i < 2; i++, _stage.Game.StepSeconds(2)) Slots.SlotMachineController.SpinEventInvocation(2500);
        _stage.Start();
        var server = _stage.Server.Fallback;
        // Cuts off the tournament server but not the network, so the game is online and still gets
        // no result.
        _stage.Server.Fallback = null;
        // The absence lasts until five seconds after the end, so the tournament is over when the
        // player returns.
        _stage.Game.StayInBackground(Slots.EventController.CurrentEvent!.FinishDate - Slots.EventController.TimeNow + 5);
        _stage.Game.StepSeconds(1);
        Assert.Contains(_stage.All<Text>(), text => text.Content == "Finished");
        Press("Result");
        Assert.Equal("slots_issue_waiting_results", _stage.Screen);
        Press("OK");
        // Now the computer itself is offline, which has to give another message than a silent
        // server.
        _stage.Game.App.Http.ReachabilityOverride = Reachability.None;
        Press("Result");
        Assert.Contains(_stage.All<Text>(), static text => text.Content.StartsWith("Connect to the internet", StringComparison.Ordinal));
        Press("OK");
        _stage.Game.App.Http.ReachabilityOverride = null;

        _stage.Server.Fallback = server;
        // The same button asks again, and this time the answer leads straight to the medal.
        Press("Result");
        Assert.Equal("slots_award_pop_up", _stage.Screen);
        Press("Collect");
        _stage.Game.StepSeconds(3);
        Assert.Equal(("MainScreenLibrary", SlotEventState.Active), (_stage.Screen, Slots.EventController.CurrentEvent?.State));
        Assert.Contains(_stage.All<SlotsBanner>(), banner => banner.State == BannerState.Active);
    }

    [Fact]
    public void A_player_at_the_machine_when_the_tournament_ends_keeps_the_chip_and_sees_the_result()
    {
        _stage.Win();
        // Marks the tutorial as shown, so that the machine opens directly.
        Slots.EventController.OnTutorialShown();
        Slots.UiController.OpenSlots(SlotsOpenPlacement.g_slot_banner, isModal: false, sendRequest: false);
        _stage.Game.StepSeconds(1);
        var server = _stage.Server.Fallback;
        (_stage.Server.Fallback, _stage.Game.App.Http.ReachabilityOverride) = (null, Reachability.None);
        // The connection is already cut, so the tournament ends without the game learning its
        // result.
        _stage.Game.TimeShift += TimeSpan.FromSeconds(Slots.EventController.CurrentEvent!.FinishDate - Slots.EventController.TimeNow + 5);
        _stage.Game.StayInBackground(1);
        Press("Spin");
        // The spin is refused before it costs anything: the chip won in the tutorial is still
        // there.
        Assert.Equal(("slots_no_internet_pop_up", 1), (_stage.Screen, Chips));
        Press("OK");
        (_stage.Server.Fallback, _stage.Game.App.Http.ReachabilityOverride) = (server, null);
        // With the connection back, the same press brings the result instead of a spin. No gems
        // were won, so there is no medal.
        Press("Spin");
        _stage.Game.StepUntil(() => _stage.Screen == "slots_next_time_pop_up");
    }

    [Fact]
    public void After_a_power_cut_during_a_spin_the_chip_is_spent_and_the_gems_are_won()
    {
        _stage.Win();
        // True means that the spin was accepted, which takes the chip.
        Assert.True(Slots.SlotMachineController.Spin());
        Slots.SlotMachineController.SpinEventInvocation(100);
        // Just five frames, far less than the reels need, so the result has to be stored before
        // they stop.
        _stage.Game.Step(5);
        _stage.Kill();
        _stage.Start();
        Assert.Equal((0, 100), (Chips, Slots.EventController.CurrentEvent?.LocalTotalScore));
    }

    [Fact]
    public void After_a_power_cut_right_after_the_last_find_everything_that_the_win_gave_is_saved()
    {
        _stage.Win();
        _stage.Game.StepSeconds(5);
        _stage.OpenLevel();
        var level = _stage.Get<GameModeController>().Actual;
        string begun = Path.Combine(ApplicationUtils.SaveDirectory, "levels_progress.dat");
        bool isBegunKept = false;
        // Runs at the moment of the win and notes whether the file of the level in progress still
        // exists. If it were deleted first, a power cut in between would lose both the level and
        // the win.
        _stage.Get<GameEventSystem>().WinGameEvent += (_, _) => isBegunKept = File.Exists(begun);
        int steps = Steps;
        while (_stage.Get<GameModeController>().IsPlayingLevel) _stage.TapDifference(wait: 0);
        // The level in progress is deleted only after the win has been saved.
        Assert.True(isBegunKept);
        // No further frames are run between the last find and the kill, so whatever is checked
        // below was saved with the win itself.
        _stage.Kill();
        _stage.Start();
        // One step more than before the level, and two chips: one from the tutorial and one from
        // this level.
        Assert.Equal((steps + 1, 2), (Steps, Chips));
        Assert.NotEqual(level, _stage.Get<DefaultProgressManager>().FindActualLevel());
    }

    /// <summary>
    /// Reads the stored preference and not a value in memory, so after a kill it shows what was
    /// really saved.
    /// </summary>
    private int Steps => _stage.Game.App.Preferences.GetInt("winscreen_progress_levels");

    [Fact]
    public void A_result_that_was_not_shown_before_the_game_ended_is_shown_after_the_next_start()
    {
        _stage.Win();
        for (int i = 0; i < 2; i++, _stage.Game.StepSeconds(2)) Slots.SlotMachineController.SpinEventInvocation(2500);
        // Open doesn't wait for the menu as Start does, so the result can arrive while the splash
        // screen is still shown.
        _stage.Open(TimeSpan.FromDays(7));
        _stage.Game.StepUntil(static () => SlotsController.IsEnabled && Slots.EventController.CurrentEvent is { IsFinished: true });
        Assert.Equal("SplashScreen", _stage.Screen);
        // Finishes the start under observation: the early result must cause neither a warning nor
        // an error.
        Assert.Empty(FaultsOf(() => _stage.Start()));
        Assert.Equal("slots_award_pop_up", _stage.Screen);
    }

    [Fact]
    public void Closing_the_game_while_the_reels_spin_causes_no_errors()
    {
        _stage.Win();
        _stage.Game.StepSeconds(5);
        Slots.EventController.CurrentEvent!.OnLeaderboardVisited();
        Slots.EventController.OnTutorialShown();
        Slots.UiController.OpenSlots(SlotsOpenPlacement.g_slot_banner, isModal: false, sendRequest: false);
        _stage.Game.StepSeconds(1);
        Press("Spin");
        // This result changes the player's rank, which the screen would show when the reels have stopped.
        Slots.SlotMachineController.SpinEventInvocation(2500);
        // Half a second, while the reels need about 2.5, so the game closes in the middle of the
        // spin.
        _stage.Game.StepSeconds(0.5);
        // Closes the game itself. The stage is disposed after the test as usual, then with its
        // game already closed.
        Assert.Empty(FaultsOf(_stage.Game.Dispose));
    }

    [Theory]
    [InlineData("EventProgressSlotsProgress_WEEK", "{'CustomValues':null}")]
    [InlineData("EventProgressSlotsProgress_WEEK", "{'CustomValues':[null]}")]
    [InlineData("SlotsProgressIdsKey", "{'ids':null}")]
    [InlineData("SlotsChipsCount", "-5")]
    public void The_tournament_goes_on_with_a_damaged_record(string key, string text)
    {
        _stage.Win();
        // WEEK becomes the id of the current tournament, and apostrophes become quotation marks,
        // which keeps the JSON in the attributes readable. The record is written after the win and
        // read at the next start.
        _stage.Game.App.Preferences.SetText(key.Replace("WEEK", Slots.EventController.CurrentEvent!.Id), text.Replace('\'', '"'));
        _stage.Start();
        Assert.Contains(_stage.All<SlotsBanner>(), banner => banner.State == BannerState.Active);
        int before = Chips;
        _stage.OpenLevel();
        _stage.Win();
        // Compared with the balance after the restart, because the damaged record may have changed
        // it. What counts is that a win still adds one.
        Assert.Equal(before + 1, Chips);
    }

    [Fact]
    public void With_the_tournament_turned_off_nothing_is_shown_or_requested_for_it()
    {
        _stage.Config["slots_enabled"] = 0;
        // The constructor has already started the game with the tournament on, so its requests are
        // removed before the start that is tested.
        _stage.Server.Requests.Clear();
        _stage.Start();
        Assert.Empty(_stage.All<SlotsBanner>());
        _stage.OpenLevel();
        _stage.Win();
        _stage.Game.StepSeconds(5);
        Assert.Empty(_stage.All<SlotsWidgetController>());
        Assert.DoesNotContain(_stage.Server.Requests, path => path.StartsWith("/slots"));
    }

    /// <summary>Returns the warnings and errors that an action logs.</summary>
    private static List<string> FaultsOf(Action action)
    {
        var faults = new List<string>();
        // The event is static, so the handler is taken off again after the action. Otherwise later
        // messages would still reach this list.
        Log.Written += Note;
        action();
        Log.Written -= Note;
        return faults;

        void Note(LogLevel level, string text)
        {
            if (level != LogLevel.Info) faults.Add(text);
        }
    }

    /// <summary>Clicks the last text with this content.</summary>
    private void Press(string words)
    {
        // Last throws if no text matches, so a missing button ends the test here. Where several
        // texts match, it takes the last one listed.
        var text = _stage.All<Text>().Last(text => text.Content == words);
        _stage.Game.TapAt(text.Node.ToScreen(text.Node.Rect.Middle));
        // Gives the tap time to take effect, so that a caller can check the screen right away.
        _stage.Game.StepSeconds(0.5);
    }
}
