using Twinsight.Awards;
using Twinsight.Servers;
using Twinsight.Servers.Tournament;
using Twinsight.Slots;

namespace Twinsight.Game.Tests;

/// <summary>What a player does with the tournament: wins chips with levels, pulls the lever, and gets a medal at the end.</summary>
public sealed class TournamentTests : IDisposable
{
    private readonly GameStage _stage = new();

    public TournamentTests()
    {
        ServerSettings.Address = "http://features.example";
        var host = new ServerHost();
        _ = new TournamentServer(Path.Combine(_stage.Folder, "tournament.json"), new SlotsServerLink().Salt, () => _stage.Game.App.Clock.UtcNow, host);
        _stage.Server.Beyond = new HttpMessageInvoker(host.AsNetwork());
        // The lesson, after which the menu comes.
        _stage.Start();
    }

    private static SlotsController Slots => SlotsController.Instance;

    private static int Chips => Slots.BalanceController.ChipsCount;

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData("library")]
    [InlineData("classic")]
    [InlineData("art")]
    public void Every_menu_leads_to_it(string menu)
    {
        _stage.Win();
        _stage.Menu = menu;
        _stage.Start();
        _stage.Game.StepSeconds(1);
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
    public void A_whole_tournament_leads_from_won_levels_to_a_medal_in_the_cabinet()
    {
        Assert.Single(_stage.Server.Asked, path => path == "/slots/slot");
        _stage.Win();
        Assert.Equal(1, Chips);
        _stage.Start();
        _stage.OpenLevel();
        _stage.Win();
        Assert.Equal(2, Chips);
        Assert.Contains(_stage.Events, line => line.Contains("\"spins\":1"));
        _stage.Game.StepSeconds(5);

        // From the window after the win to the machine. Who has not been there learns there what chips are.
        Press("Tickets: 2");
        _stage.Game.StepSeconds(1);
        Assert.Equal("slots_tutorial", _stage.Screen);
        while (_stage.Screen == "slots_tutorial") _stage.Press(_stage.All<SimpleButton>()[^1]);
        Assert.Equal("slots", _stage.Screen);
        Assert.Equal("0", _stage.Game.Find("Gems/Body/Words").GetBelow<RollingNumber>()?.Node.Get<Text>()?.Content);
        Press("Spin");
        Assert.Equal(1, Chips);
        // Nothing else can be done until the reels stand still.
        _stage.Game.Type(Key.Escape);
        Assert.Equal("slots", _stage.Screen);
        _stage.Game.StepSeconds(2.5);
        Press("Spin");
        _stage.Game.StepSeconds(2.5);
        Press("Spin");
        Assert.Equal(0, Chips);

        // Luck that a test can't wait for.
        _stage.Game.StepSeconds(3);
        for (int i = 0; i < 2; i++, _stage.Game.StepSeconds(2)) Slots.SlotMachineController.SpinEventInvocation(2500);
        Press("Leaderboard");
        _stage.Game.StepSeconds(3);
        Assert.Equal(0, Slots.EventController.CurrentEvent?.GetPlayerRank());
        string first = Slots.EventController.CurrentEvent!.Id;
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Assert.Equal("WinScreen", _stage.Screen);
        Assert.Contains(_stage.All<Text>(), text => text.Content == "Tickets: 0");
        Assert.DoesNotContain(_stage.All<Text>(), static text => text.Content == "One for each win");

        _stage.Start(TimeSpan.FromDays(5));
        Assert.Equal("slots_award_pop_up", _stage.Screen);
        Press("Collect");
        _stage.Game.StepSeconds(2);
        var medal = Assert.Single(_stage.Get<AwardsManager>().GetCollectedEventAwards());
        Assert.Equal(("slots_default_gold", AwardEventType.Tournaments), (medal.resource_id, medal.EventType));
        Assert.Equal(1, Chips);
        Assert.NotEqual(first, Slots.EventController.CurrentEvent?.Id);
        Assert.Contains(_stage.All<SlotsBanner>(), banner => banner.State == BannerState.Active);
    }

    [Fact]
    public void The_menu_calls_with_a_new_place_until_the_player_has_seen_it()
    {
        _stage.Win();
        _stage.Start();
        Slots.EventController.CurrentEvent?.OnLeaderboardVisited();
        Assert.Null(News());
        for (int i = 0; i < 2; i++, _stage.Game.StepSeconds(2)) Slots.SlotMachineController.SpinEventInvocation(2500);
        _stage.Start();
        Assert.Equal("!", News());
        Slots.EventController.CurrentEvent?.OnLeaderboardVisited();
        _stage.Start();
        Assert.Null(News());

        string? News() => _stage.All<SlotsBanner>().Single().Node.GetBelow<Badge>()?.Node.GetBelow<Text>()?.Content;
    }

    [Fact]
    public void A_result_that_comes_during_a_level_waits_for_the_menu()
    {
        _stage.Win();
        Slots.EventController.CurrentEvent!.VisitedEventScreen = true;
        _stage.OpenLevel();
        // The last hours of the week pass while the player is away, but not for so long that he begins anew.
        _stage.Game.Shift += TimeSpan.FromSeconds(Slots.EventController.CurrentEvent.FinishDate - Slots.EventController.TimeNow + 5);
        Slots.BackendController.TrySendRequestToServer(RequestReason.empty);
        _stage.Game.StepSeconds(2);
        Assert.True(Slots.EventController.CurrentEvent.IsFinished);
        Assert.Equal(1, Chips);
        _stage.Win();
        _stage.Game.StepSeconds(5);
        Assert.Equal("WinScreen", _stage.Screen);
        // Something else is to be said there too, and comes first.
        _stage.Get<Trash>().LevelError = LevelError.DiskFull;
        Press("Menu");
        _stage.Game.StepUntil(() => _stage.All<AlertPopupView>().Count > 0);
        _stage.Game.StepSeconds(1);
        Assert.NotEqual("slots_next_time_pop_up", _stage.Screen);
        Press("OK");
        _stage.Game.StepUntil(() => _stage.Screen == "slots_next_time_pop_up");
        _stage.Game.StepSeconds(1);
        Press("OK");
        _stage.Game.StepSeconds(2);
        Assert.Equal(("MainScreenLibrary", SlotEventState.Active), (_stage.Screen, Slots.EventController.CurrentEvent?.State));
        // That level was won between the two.
        Assert.Equal(1, Chips);
    }

    [Fact]
    public void A_result_that_comes_when_the_player_has_just_chosen_a_level_is_seen_after_it()
    {
        _stage.Win();
        for (int i = 0; i < 2; i++, _stage.Game.StepSeconds(2)) Slots.SlotMachineController.SpinEventInvocation(2500);
        _stage.Start();
        _stage.Game.Type(Key.Enter);
        _stage.Game.Shift += TimeSpan.FromSeconds(Slots.EventController.CurrentEvent!.FinishDate - Slots.EventController.TimeNow + 5);
        Slots.BackendController.TrySendRequestToServer(RequestReason.empty);
        _stage.WaitForLevel();
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => _stage.Screen == "slots_award_pop_up");
    }

    [Fact]
    public void A_clock_that_is_set_back_to_the_week_before_leads_back_to_its_tournament_at_once()
    {
        _stage.Win();
        string? first = Slots.EventController.CurrentEvent?.Id;
        _stage.Start(TimeSpan.FromDays(3));
        Assert.NotEqual(first, Slots.EventController.CurrentEvent?.Id);
        _stage.Game.Shift -= TimeSpan.FromDays(1);
        _stage.Game.StayAway(60);
        _stage.Game.StepSeconds(2);
        Assert.Equal(first, Slots.EventController.CurrentEvent?.Id);
        Assert.Contains(_stage.All<SlotsBanner>(), banner => banner.State == BannerState.Active);
    }

    [Fact]
    public void While_nobody_knows_the_result_the_banner_waits_for_it_and_then_leads_to_the_medal_and_the_next_tournament()
    {
        _stage.Win();
        for (int i = 0; i < 2; i++, _stage.Game.StepSeconds(2)) Slots.SlotMachineController.SpinEventInvocation(2500);
        _stage.Start();
        var server = _stage.Server.Beyond;
        _stage.Server.Beyond = null;
        _stage.Game.StayAway(Slots.EventController.CurrentEvent!.FinishDate - Slots.EventController.TimeNow + 5);
        _stage.Game.StepSeconds(1);
        Assert.Contains(_stage.All<Text>(), text => text.Content == "Finished");
        Press("Result");
        Assert.Equal("slots_issue_waiting_results", _stage.Screen);
        Press("OK");
        _stage.Game.App.Http.Pretended = Reachability.None;
        Press("Result");
        Assert.Contains(_stage.All<Text>(), static text => text.Content.StartsWith("Connect to the internet", StringComparison.Ordinal));
        Press("OK");
        _stage.Game.App.Http.Pretended = null;

        _stage.Server.Beyond = server;
        Press("Result");
        Assert.Equal("slots_award_pop_up", _stage.Screen);
        Press("Collect");
        _stage.Game.StepSeconds(3);
        Assert.Equal(("MainScreenLibrary", SlotEventState.Active), (_stage.Screen, Slots.EventController.CurrentEvent?.State));
        Assert.Contains(_stage.All<SlotsBanner>(), banner => banner.State == BannerState.Active);
    }

    [Fact]
    public void Whoever_is_at_the_machine_when_the_tournament_ends_keeps_his_chip_and_is_led_to_the_result()
    {
        _stage.Win();
        Slots.EventController.OnTutorialShown();
        Slots.UiController.OpenSlots(SlotsOpenPlacement.g_slot_banner, isModal: false, sendRequest: false);
        _stage.Game.StepSeconds(1);
        var server = _stage.Server.Beyond;
        (_stage.Server.Beyond, _stage.Game.App.Http.Pretended) = (null, Reachability.None);
        _stage.Game.Shift += TimeSpan.FromSeconds(Slots.EventController.CurrentEvent!.FinishDate - Slots.EventController.TimeNow + 5);
        _stage.Game.StayAway(1);
        Press("Spin");
        Assert.Equal(("slots_no_internet_pop_up", 1), (_stage.Screen, Chips));
        Press("OK");
        (_stage.Server.Beyond, _stage.Game.App.Http.Pretended) = (server, null);
        Press("Spin");
        _stage.Game.StepUntil(() => _stage.Screen == "slots_next_time_pop_up");
    }

    [Fact]
    public void When_the_power_fails_during_a_pull_the_chip_is_spent_and_the_gems_are_won()
    {
        _stage.Win();
        Assert.True(Slots.SlotMachineController.Spin());
        Slots.SlotMachineController.SpinEventInvocation(100);
        _stage.Game.Step(5);
        _stage.Kill();
        _stage.Start();
        Assert.Equal((0, 100), (Chips, Slots.EventController.CurrentEvent?.LocalTotalScore));
    }

    [Fact]
    public void When_the_power_fails_with_the_last_find_all_that_the_win_has_brought_is_there()
    {
        _stage.Win();
        _stage.Game.StepSeconds(5);
        _stage.OpenLevel();
        var level = _stage.Get<GameModeController>().Actual;
        string begun = Path.Combine(ApplicationUtils.SaveDirectory, "levels_progress.dat");
        bool isBegunKept = false;
        _stage.Get<GameEventSystem>().WinGameEvent += (_, _) => isBegunKept = File.Exists(begun);
        int steps = Steps;
        while (_stage.Get<GameModeController>().IsPlayingLevel) _stage.TapDifference(wait: 0);
        // Until the win is on the disk the begun level stays there.
        Assert.True(isBegunKept);
        _stage.Kill();
        _stage.Start();
        Assert.Equal((steps + 1, 2), (Steps, Chips));
        Assert.NotEqual(level, _stage.Get<DefaultProgressManager>().FindActualLevel());
    }

    private int Steps => _stage.Game.App.Preferences.GetInt("winscreen_progress_levels");

    [Fact]
    public void A_result_that_nobody_has_seen_before_the_program_ended_is_shown_after_the_next_start()
    {
        _stage.Win();
        for (int i = 0; i < 2; i++, _stage.Game.StepSeconds(2)) Slots.SlotMachineController.SpinEventInvocation(2500);
        _stage.Open(TimeSpan.FromDays(7));
        _stage.Game.StepUntil(static () => SlotsController.IsEnabled && Slots.EventController.CurrentEvent is { IsFinished: true });
        Assert.Equal("SplashScreen", _stage.Screen);
        Assert.Empty(FaultsOf(() => _stage.Start()));
        Assert.Equal("slots_award_pop_up", _stage.Screen);
    }

    [Fact]
    public void The_program_ends_in_peace_while_the_reels_turn()
    {
        _stage.Win();
        _stage.Game.StepSeconds(5);
        Slots.EventController.CurrentEvent!.OnLeaderboardVisited();
        Slots.EventController.OnTutorialShown();
        Slots.UiController.OpenSlots(SlotsOpenPlacement.g_slot_banner, isModal: false, sendRequest: false);
        _stage.Game.StepSeconds(1);
        Press("Spin");
        // The pull brings the player to another place, which the screen is to say when the reels stand still.
        Slots.SlotMachineController.SpinEventInvocation(2500);
        _stage.Game.StepSeconds(0.5);
        Assert.Empty(FaultsOf(_stage.Game.Dispose));
    }

    [Theory]
    [InlineData("EventProgressSlotsProgress_WEEK", "{'CustomValues':null}")]
    [InlineData("EventProgressSlotsProgress_WEEK", "{'CustomValues':[null]}")]
    [InlineData("SlotsProgressIdsKey", "{'ids':null}")]
    [InlineData("SlotsChipsCount", "-5")]
    public void With_a_damaged_record_the_tournament_goes_on(string key, string text)
    {
        _stage.Win();
        _stage.Game.App.Preferences.SetText(key.Replace("WEEK", Slots.EventController.CurrentEvent!.Id), text.Replace('\'', '"'));
        _stage.Start();
        Assert.Contains(_stage.All<SlotsBanner>(), banner => banner.State == BannerState.Active);
        int before = Chips;
        _stage.OpenLevel();
        _stage.Win();
        Assert.Equal(before + 1, Chips);
    }

    [Fact]
    public void Switched_off_it_leaves_no_trace()
    {
        _stage.Config["slots_enabled"] = 0;
        _stage.Server.Asked.Clear();
        _stage.Start();
        Assert.Empty(_stage.All<SlotsBanner>());
        _stage.OpenLevel();
        _stage.Win();
        _stage.Game.StepSeconds(5);
        Assert.Empty(_stage.All<SlotsWidgetController>());
        Assert.DoesNotContain(_stage.Server.Asked, path => path.StartsWith("/slots"));
    }

    /// <summary>What the log says of an action, without what is only information.</summary>
    private static List<string> FaultsOf(Action action)
    {
        var faults = new List<string>();
        Log.Written += Note;
        action();
        Log.Written -= Note;
        return faults;

        void Note(LogLevel level, string text)
        {
            if (level != LogLevel.Info) faults.Add(text);
        }
    }

    /// <summary>Clicks where something is written.</summary>
    private void Press(string words)
    {
        var text = _stage.All<Text>().Last(text => text.Content == words);
        _stage.Game.TapAt(text.Node.ToScreen(text.Node.Rect.Middle));
        _stage.Game.StepSeconds(0.5);
    }
}
