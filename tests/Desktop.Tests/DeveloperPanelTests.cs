/*
 * Drives the developer panel by keyboard, wheel and taps in a simulated game, then checks both the
 * message it shows and the state of the game's own managers. The constructor connects goal, event
 * and tournament servers to the stage without a real network. A test calls Begin to start the game
 * and the panel, Open to choose a page, and Press to tap a button in a row of that page. The
 * helpers also let game time pass, so a check can directly follow a press. All of them work on the
 * one stage that the test object owns and disposes of.
 */
using Twinsight.Awards;
using Twinsight.DailyChallenge;
using Twinsight.LiveOps;
using Twinsight.Servers;
using Twinsight.Servers.Tournament;
using Twinsight.Slots;
using Twinsight.TodaysGoals;

namespace Twinsight.Desktop.Tests;

/// <summary>Tests the developer panel over the running game.</summary>
public sealed class DeveloperPanelTests : IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor body, which already uses the stage.
    /// </summary>
    private readonly GameStage _stage = new();

    public DeveloperPanelTests()
    {
        ServerSettings.Address = "http://features.example";
        var host = new ServerHost();
        // The server objects themselves are not kept, since each is given the host, and the host
        // is what the stage talks to.
        _ = new GoalsServer(host);
        // The clock is read through a lambda because the constructor doesn't start a game. The
        // game is only looked up when the server asks for the time.
        _ = new EventsServer(AppContext.BaseDirectory, () => _stage.Game.App.Clock.LocalNow, host);
        _ = new TournamentServer(Path.Combine(_stage.Folder, "tournament.json"), new SlotsServerLink().Salt, () => _stage.Game.App.Clock.UtcNow, host);
        _stage.Server.Fallback = new HttpMessageInvoker(host.AsNetwork());
    }

    /// <summary>
    /// The panel's latest message, looked up anew at each use. Without a text it is empty, so a
    /// comparison fails with a readable difference.
    /// </summary>
    private string Said => _stage.Game.Find("Said").GetBelow<Text>()?.Content ?? "";

    /// <summary>
    /// Judged by whether the stage holds any panel rows, so it needs no access to the panel's
    /// internal state.
    /// </summary>
    private bool IsOpen => _stage.All<DeveloperRows>().Count > 0;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_panel_opens_while_the_game_runs_and_escape_closes_only_the_panel()
    {
        _stage.Open();
        DeveloperPanel.Start();
        // At this point the key has no effect. After Begin, the same key opens the panel.
        _stage.Game.Type(Key.F12);
        Assert.False(IsOpen);
        Begin();
        string screen = _stage.Screen;
        _stage.Game.Type(Key.F12);
        Assert.True(IsOpen);
        // The tap is made while the panel is open and must still count as a found difference in
        // the level.
        _stage.TapDifference();
        Assert.Equal(1, _stage.Get<GameModeController>().FindedObj);
        _stage.Game.Type(Key.Escape);
        Assert.False(IsOpen);
        // The wait gives the game time to react if the Escape key had reached it too. An unchanged
        // screen shows that only the panel took the key.
        _stage.Game.StepSeconds(1);
        Assert.Equal(screen, _stage.Screen);
    }

    [Fact]
    public void Levels_can_be_won_and_lost_and_the_position_on_the_ladder_is_saved()
    {
        Begin();
        Open("Levels");
        Press("Level id in the status bar/Show");
        Assert.Contains(_stage.All<StatusBarFrame>().Single().Node.AllBelow<Text>(), static text => text.Content == SmallLevels.First);
        Press("Lose the last life/Lose");
        Assert.Equal("The level is lost.", Said);
        // After the loss, the button answers with a message instead of winning. The test therefore
        // starts the game again and opens a level before it expects the win screen.
        Press("Find all differences/Win");
        Assert.Contains("keep playing", Said);
        _stage.Start();
        DeveloperPanel.Start();
        _stage.OpenLevel();
        Open("Levels");
        Press("Find all differences/Win");
        _stage.Game.StepUntil(() => _stage.Screen == "WinScreen");

        Press("Go to a level/Go");
        _stage.Game.StepSeconds(1);
        // Leaving the level by Escape brings up an alert, and its main button leads back to the
        // menu.
        _stage.Game.Type(Key.Escape);
        _stage.Press(_stage.All<AlertPopupView>().Single().Main);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        Open("Levels");
        Press("Win next levels with gold/Win");
        // Ending the game and starting it again makes the following checks read saved progress,
        // not values left in memory.
        _stage.Kill();
        _stage.Start();
        Assert.Equal(24, _stage.Get<DefaultProgressManager>().GetActualLevelIndex());
        var ladder = _stage.Get<LevelsContent>().TwsLevels!.levels!; // not null: the game has started
        // Positions count from zero: with 24 as the current level, 23 is the last one won with
        // gold and 24 has no token yet.
        Assert.Equal((TokenType.Gold, TokenType.None), (ComboHelper.GetLevelToken(ladder[23]), ComboHelper.GetLevelToken(ladder[24])));
        var premiumProgress = _stage.Get<PremiumProgressManager>();
        var crowned = premiumProgress.Levels!.levels!; // not null: the game has started
        // Checking the whole list covers both sides of the limit: levels up to index 23 must be
        // completed, and later ones must not.
        Assert.All(crowned, level => Assert.Equal(level.Index <= 23, premiumProgress.IsCompleted(level)));
    }

    [Fact]
    public void Days_of_the_calendar_can_be_won_and_reset()
    {
        Begin();
        Open("Daily");
        Press("Win days/30");
        var daily = _stage.Get<DailyChallengeController>().Data;
        Assert.Equal(30, daily.GetCompletedDaysForMonth(DailyChallengeTimeManager.Today));
        Press("Reset the month/Reset");
        Assert.Equal(0, daily.GetCompletedDaysForMonth(DailyChallengeTimeManager.Today));
        // The same button is pressed twice, since it switches between all cups accepted and all
        // cups locked.
        Press("All cups are won/Toggle");
        Assert.All(Cups, static cup => Assert.Equal(AwardState.Accepted, cup.state));
        Press("All cups are won/Toggle");
        Assert.All(Cups, static cup => Assert.Equal(AwardState.Locked, cup.state));
    }

    [Fact]
    public void An_award_can_be_added_to_the_cabinet_without_winning_it()
    {
        Begin();
        Open("Awards");
        Press("Add it to the cabinet/Create");
        // The second press must add another award instead of replacing the first, hence the count
        // of 2.
        Press("Add it to the cabinet/Create");
        Assert.Equal(2, AwardsManager.Instance.GetCollectedEventAwards().Count);
        Scroll(-20);
        Press("Events/Toggle");
        // The two event awards are still in the cabinet, so the missing tab is the work of the
        // toggle alone.
        Assert.Equal([AwardsTabType.Challenges], AwardsManager.Instance.GetAllTabs());
    }

    [Fact]
    public void Goals_events_and_the_tournament_can_be_advanced_without_playing()
    {
        Begin();
        Open("Levels");
        // Goals are available only after some won levels.
        Press("Win next levels with gold/Win");
        Press("Win next levels with gold/Win");
        Begin();
        Open("Today");
        Scroll(-20);
        // The player begins in segment 1, so the first press reports 2 and the fourth reports 5.
        for (int kind = 2; kind <= 5; kind++)
        {
            Press("How much the player plays/More");
            Assert.Equal($"The player is in segment {kind}.", Said);
        }
        Press("How much the player plays/More");
        Assert.Equal("There is no segment above 5.", Said);
        // Going down to 4 proves that the refused press before it left the player in segment 5.
        Press("How much the player plays/Less");
        Assert.Equal("The player is in segment 4.", Said);
        Press("No secret level: offline/Show");
        // Pressed while the first alert is still open. The panel must refuse it, and after closing
        // one alert none may remain, so the second wasn't queued either.
        Press("No secret level: something is wrong/Show");
        Assert.StartsWith("An alert is already open", Said);
        _stage.Press(_stage.All<AlertPopupView>().Single().Main);
        Assert.Empty(_stage.All<AlertPopupView>());
        Scroll(20);
        Press("All goals/Complete");
        // If the goals are of another type or have no controller, the left side is null and the
        // check fails instead of throwing.
        Assert.Equal(TodaysGoalsWidgetState.SecretLevel, (_stage.Get<IMenuGoals>() as TodaysGoalsWrapper)?.Controller?.UiDataProvider.State);

        Open("Events");
        Press("Win the next levels/Win");
        Press("Next level: progress in %/Set");
        var levels = _stage.Get<LiveOpsController>().CurrentEvent!.GetAllLevels()!; // not null: the event is running
        // The panel takes a percentage, but the level stores a fraction, so half is 0.5.
        Assert.Equal((LiveOpsLevelState.Complete, 0.5f), (levels[0].State, levels[1].Progress));
        // The event's screen closes for the menu, which shows the changes.
        _stage.Get<LiveOpsController>().OpenLiveOpsEventScreen(LiveOpsScreenPlacement.Banner);
        Open("Levels");
        Press("Go to a level/Go");
        _stage.Press(_stage.All<AlertPopupView>().Single().Main);
        Assert.Null(_stage.Get<LiveOpsController>().TopWindow);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");

        Open("Tournament");
        // Read before the press, so that the check doesn't depend on the balance at the start.
        int chips = SlotsController.Instance.BalanceController.ChipsCount;
        Press("Only during a tournament/+ 5");
        Assert.Equal(chips + 5, SlotsController.Instance.BalanceController.ChipsCount);
        Press("Stop at these positions/Apply");
        Assert.Equal("Current value is 51,47,44", Said);
        Press("Slot machine/Open");
        while (_stage.Screen != "slots") _stage.Press(_stage.All<SimpleButton>()[^1]);
        _stage.Game.Type(Key.F12);
        _stage.Press(_stage.All<SimpleButton>().Find(static button => button.Node.GetBelow<Text>()?.Content == "Spin")!); // the page has this button
        // The positions applied above, 51,47,44, take the chance out of the spin, which is why an
        // exact score can be expected.
        Assert.Equal(1000, SlotsController.Instance.EventController.CurrentEvent?.LocalTotalScore);
    }

    [Fact]
    public void Remote_values_apply_at_once_and_test_groups_after_the_next_start()
    {
        _stage.Menu = "classic";
        Begin();
        Open("Remote");
        _stage.Game.Tap("Name/DropDown");
        _stage.Game.Type("lives_count");
        _stage.Game.Type(Key.Enter);
        _stage.Game.Tap("Value/Field");
        // Selecting the old value first makes the typed 7 replace it instead of being added to it.
        _stage.Game.Type(Key.SelectAll);
        _stage.Game.Type("7");
        Press("For the next level or menu/Set");
        Assert.Equal((7, "lives_count is 7."), (RemoteValues.Lives.Value, Said));

        Open("A/B");
        _stage.Game.Tap("levels_chain/DropDown");
        _stage.Game.Type("selector");
        _stage.Game.Type(Key.Enter);
        // The chosen test group takes effect only with this start. The same start discards the 7
        // set above, so the lives are back at 3.
        Begin();
        Assert.True(DevicePrefsManager.IsAbDifficultSelector);
        Assert.Equal(3, RemoteValues.Lives.Value);
    }

    [Fact]
    public void Art_pictures_can_get_hints_keys_and_progress()
    {
        _stage.Menu = "art";
        Begin();
        Open("Picture");
        // Hints and keys are compared with their values before the presses, whereas the completed
        // pictures are expected to be exactly 10.
        int hints = _stage.Get<PlayerData>().HintsCount, keys = _stage.Get<PaintpairHelper>().NotDistributedKeys;
        Press("For picture pieces/+ 10");
        Press("Number of pictures/Unlock");
        Press("Gift for changing to the art mode/Give");
        Assert.Equal((hints + 10, 10, keys + 35),
            (_stage.Get<PlayerData>().HintsCount, _stage.Get<PictavoProgressManager>().CompletedLevelsCount, _stage.Get<PaintpairHelper>().NotDistributedKeys));
    }

    /// <summary>
    /// Asks the manager at each use, so a check after a press sees the current states.
    /// </summary>
    private static IEnumerable<AwardMeta> Cups => AwardsManager.Instance.GetAwards(AwardsTabType.Challenges);

    /// <summary>
    /// Starts the game, or starts it again within a test. The panel has to be started after every
    /// start of the game, in this order.
    /// </summary>
    private void Begin()
    {
        _stage.Start();
        DeveloperPanel.Start();
    }

    /// <summary>Opens a page of the panel with the keyboard, by the start of its name.</summary>
    private void Open(string page)
    {
        // A panel that is still open is closed first, so that the next F12 always opens it and the
        // keys that follow meet the same starting state. Enter then opens the choice of pages, the
        // typed text narrows it, and the second Enter accepts.
        if (IsOpen) _stage.Game.Type(Key.F12);
        _stage.Game.Type(Key.F12);
        _stage.Game.Type(Key.Enter);
        _stage.Game.Type(page);
        _stage.Game.Type(Key.Enter);
        _stage.Game.StepSeconds(0.5);
    }

    /// <summary>
    /// Turns the wheel over the panel's rows. Negative notches move towards the later rows,
    /// positive ones back. The wait lets the scrolling come to rest before the next tap.
    /// </summary>
    private void Scroll(int notches)
    {
        _stage.Game.TurnWheel(_stage.Game.Find("Sheet/Rows").ToScreen(Vector2.Zero), new Vector2(0, notches));
        _stage.Game.StepSeconds(1);
    }

    /// <summary>
    /// Taps a button given as the title of its row, a slash and its label, because labels such as
    /// "Win" or "Toggle" occur in several rows.
    /// </summary>
    private void Press(string button)
    {
        // The game ignores input during some of its animations.
        _stage.Game.StepUntil(() => _stage.Game.App.Input.Enabled);
        _stage.Game.Tap(button);
        _stage.Game.StepSeconds(0.5);
    }
}
