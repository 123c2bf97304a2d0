using Twinsight.Servers;
using Twinsight.Slots;

namespace Twinsight.Features.Tests.Slots;

/// <summary>Tests the tournament's windows as the player sees them. Each test chooses the answers of the server.</summary>
public sealed class ScreenTests : IDisposable
{
    private readonly SlotsStage _stage = new();
    private int _place = 4, _players = 500;
    private string _leader = "Player 0";
    private bool _hasResult;
    private long? _begun;

    public ScreenTests() => _stage.Reply = Answer;

    private string? Screen => _stage.Windows?.GetTop()?.ScreenId;

    private Headless Game => _stage.Game;

    private SlotsController Slots => _stage.Slots;

    public void Dispose()
    {
        ClickSound.PlayAction = null;
        _stage.Dispose();
    }

    [Fact]
    public void The_first_visit_shows_the_tutorial_and_a_pull_shows_its_points()
    {
        Open();
        // The tutorial opens a second later, so that the player sees the machine first.
        Game.StepSeconds(1);
        for (int page = 0; page < 3; page++)
        {
            Assert.Equal("slots_tutorial", Screen);
            if (page == 1) Assert.False(IsPulled(Assert.IsType<SlotsTutorialVc>(_stage.Windows?.GetTop()).Node.AllBelow<SlotsMachineLever>().Single()));
            Tap("Popup/Buttons/Button", 0.6);
        }
        for (int i = 0; i < 20; i++) _stage.EarnChip();
        var machine = Game.App.Root.AllBelow<SlotsTabSlotMachine>().Single();
        int reward = -1;
        Slots.SlotMachineController.OnSpin += points => reward = points;
        var seen = new HashSet<bool>();
        while (seen.Count < 2)
        {
            int chips = Slots.BalanceController.ChipsCount;
            Tap("Buttons/Button", 0);
            double pulled = Game.App.Clock.RealNow;
            // The machine stores five rows; the middle one counts.
            var rows = Slots.SlotMachineController.ColumnValues!;
            Assert.Equal(reward, Slots.SlotMachineController.GetSpinResult([rows[0, 2], rows[1, 2], rows[2, 2]]));
            foreach (string name in new[] { "back", "help", "Segment 1", "Buttons/Button" }) Tap(name, 0);
            Game.Type(Key.Escape);
            Assert.Equal(("slots", chips - 1), (Screen, Slots.BalanceController.ChipsCount));
            Game.StepUntil(() => !machine.IsSpinning);
            Assert.Equal(reward > 0 ? 1.9 : 1.6, Game.App.Clock.RealNow - pulled, 0.1);
            seen.Add(reward > 0);
            Game.StepSeconds(1.5);
            Assert.Equal(Numbers.Text(Slots.EventController.CurrentEvent!.LocalTotalScore),
                Game.Find("Gems/Body/Words").GetBelow<RollingNumber>()?.Node.Get<Text>()?.Content);
        }
    }

#if DEBUG
    [Fact]
    public void The_developer_log_explains_the_points_of_a_pull()
    {
        Open(knowsTutorial: true);
        Slots.SlotMachineController.DebugWheelValue = [51, 47, 45];
        using var log = new LogLines();
        ELog.SetLog("[slots]", true);
        Tap("Buttons/Button", 0);
        ELog.SetLog("[slots]", false);
        Assert.Equal("[slots] steps: 51, 47, 45. item:Chest, match:2, pays:100; item:Diamond3, match:1, pays:0.", Assert.Single(log.All));
    }
#endif

    /// <summary>Clicks a lever and returns whether that pulled it.</summary>
    private bool IsPulled(SlotsMachineLever lever)
    {
        bool isPulled = false;
        lever.Button.Clicked += () => isPulled = true;
        Game.TapAt(lever.Button.Node.ToScreen(lever.Button.Node.Rect.Middle));
        return isPulled;
    }

    [Theory]
    [InlineData(-4, 0)]
    [InlineData(-12, 1)]
    public void A_page_dragged_almost_back_is_not_turned(float way, int page)
    {
        Open();
        Game.StepSeconds(1);
        Vector2 from = Game.App.Screen.Size / 2;
        foreach (var (kind, x) in new[] { (InputKind.Down, 0f), (InputKind.Move, -60), (InputKind.Move, way), (InputKind.Up, way) }) Game.Push(
            kind, from + new Vector2(x, 0));
        Game.StepSeconds(0.5);
        var tutorial = Assert.IsType<SlotsTutorialVc>(_stage.Windows?.GetTop());
        Assert.Equal((page, page == 0), (tutorial.Parts.Dots.CurrentIndex, tutorial.Parts.Strip.Offset.X == 0));
    }

    [Theory]
    [InlineData(1024, 768)]
    [InlineData(768, 1024)]
    public void The_cards_are_on_the_screen_and_cover_neither_reels_nor_buttons(int width, int height)
    {
        Open(knowsTutorial: true);
        Game.App.Screen.Resize(new Vector2(width, height), 1);
        Game.StepSeconds(1);
        Assert.NotEmpty(Game.Find("Cards/Gems").AllBelow<Image>());
        var others = Game.App.Root.AllBelow<SlotsMachineColumn>().Select(static reel => reel.Node).Concat(Game.Find("Buttons").Children).Select(PlaceOf).ToList();
        foreach (var card in Game.Find("Cards").Children.Select(PlaceOf))
        {
            Assert.True(card.Min is { X: >= 0, Y: >= 0 } && card.Max.X <= width && card.Max.Y <= height, $"A part of the card is off the screen: {card}.");
            Assert.DoesNotContain(others, other =>
                other.Min.X < card.Max.X && card.Min.X < other.Max.X && other.Min.Y < card.Max.Y && card.Min.Y < other.Max.Y);
        }

        static (Vector2 Min, Vector2 Max) PlaceOf(Node node) => (node.ToScreen(node.Rect.Min), node.ToScreen(node.Rect.Max));
    }

    [Fact]
    public void Even_on_a_slow_computer_the_reels_stop_before_the_next_pull()
    {
        Open(knowsTutorial: true);
        for (int i = 0; i < 20; i++) _stage.EarnChip();
        // Drawing once prepares the pictures that later frames reuse.
        Game.TakePicture().Dispose();
        int reward = -1;
        Slots.SlotMachineController.OnSpin += points => reward = points;
        // After a pull without points, no flying gems change the picture.
        while (reward != 0)
        {
            Game.StepSeconds(4);
            Tap("Buttons/Button", 0);
        }
        for (int frame = 0; frame < 3; frame++) Game.App.Step(1);
        Assert.False(Game.App.Root.AllBelow<SlotsTabSlotMachine>().Single().IsSpinning);
        // The machine shakes for a moment.
        Game.StepSeconds(0.3);
        var shown = Reels();
        Game.StepSeconds(2);
        Assert.Equal(Reels(), shown);

        SKColor[] Reels()
        {
            using var picture = Game.TakePicture();
            return [.. Game.App.Root.AllBelow<SlotsMachineColumn>().SelectMany(reel => Enumerable.Range(-25, 50).Select(y =>
            {
                var middle = reel.Node.ToScreen(reel.Node.Rect.Middle);
                return picture.GetPixel((int)middle.X, (int)middle.Y + y);
            }))];
        }
    }

    [Fact]
    public void Turning_the_screen_during_a_pull_does_not_reveal_its_result()
    {
        Open(knowsTutorial: true);
        for (int i = 0; i < 20; i++) _stage.EarnChip();
        int reward = 0;
        string before = "";
        Slots.SlotMachineController.OnSpin += points => reward = points;
        while (reward == 0)
        {
            Game.StepSeconds(4);
            before = Gems();
            Tap("Buttons/Button", 0.5);
        }
        Game.App.Screen.Resize(new Vector2(768, 1024), 1);
        Game.StepSeconds(0.5);
        Assert.Equal(before, Gems());
        Game.StepSeconds(3);
        Assert.NotEqual(before, Gems());

        string Gems() => Game.Find("Gems/Body/Words").GetBelow<RollingNumber>()!.Node.Get<Text>()!.Content;
    }

    [Fact]
    public void The_leader_has_the_same_score_on_both_cards_while_the_server_is_unavailable()
    {
        _place = 0;
        Open(knowsTutorial: true);
        _stage.Failure = (502, "");
        while (Slots.BalanceController.ChipsCount < 20) _stage.EarnChip();
        var current = Slots.EventController.CurrentEvent!;
        while (current.LocalTotalScore == current.TotalScore && Slots.BalanceController.CanSpin) Tap("Buttons/Button", 5);
        Assert.NotEqual(current.TotalScore, current.LocalTotalScore);
        Assert.Equal(Numbers.Text(current.LocalTotalScore), Game.Find("Leader/Body/Words/Score").GetBelow<Text>()?.Content);
    }

    [Fact]
    public void The_lever_can_be_clicked_and_pulled()
    {
        Open(knowsTutorial: true);
        _stage.EarnChip();
        Tap("Grip", 4);
        Assert.Equal(1, Slots.BalanceController.ChipsCount);
        Game.Drag("Grip", new Vector2(0, 60));
        Game.StepSeconds(4);
        Assert.Equal(1, Slots.BalanceController.ChipsCount);
        Game.Drag("Grip", new Vector2(0, -300));
        Assert.Equal(0, Slots.BalanceController.ChipsCount);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void After_a_level_the_tournament_is_a_panel_that_closes_with_a_click_outside_or_escape(bool byKey)
    {
        _stage.Size = new Vector2(1024, 1280);
        Open(knowsTutorial: true, isModal: true);
        Assert.Equal((true, 1f), (Find("Backdrop")?.ActiveInTree, Find("Backdrop")?.Get<Group>()?.Alpha));
        int sounds = 0;
        ClickSound.PlayAction = () => sounds++;
        Game.TapAt(new Vector2(512, 250));
        Game.StepSeconds(0.5);
        Assert.Equal(("slots", 0), (Screen, sounds));
        if (byKey) Game.Type(Key.Escape);
        else Game.TapAt(new Vector2(40, 250));
        Game.StepSeconds(0.5);
        Assert.Equal(("menu", 1), (Screen, sounds));
        Assert.Null(Find("Panel"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_longest_name_fits_on_the_leaders_card(bool isModal)
    {
        _leader = new string('W', 1000);
        Open(knowsTutorial: true, isModal);
        var card = Game.Find("Leader");
        Assert.InRange(card.AllBelow<Text>().Single(text => text.Content == _leader).Node.Width, 1, card.Width);
    }

    [Fact]
    public void Without_chips_a_note_explains_how_to_get_them()
    {
        Open(knowsTutorial: true);
        Slots.BalanceController.Spin();
        int requests = _stage.Requests.Count;
        var note = Game.Find("Note").Children[0];
        Tap("Buttons/Button", 0.2);
        // Resizes the window while the counter is shaking.
        Game.App.Screen.Resize(new Vector2(768, 1024), 1);
        Game.StepSeconds(0.8);
        Assert.True(note.Active);
        Box counter = Game.Find("Counter").GetScreenArea(), button = Game.Find("Buttons/Button").GetScreenArea();
        Assert.InRange(counter.Right, counter.Width, button.Left);
        Assert.Equal(counter.Left, note.GetScreenArea().Left, 1f);
        Assert.InRange(note.GetScreenArea().Bottom - counter.Top, 0, 30);
        Game.StepSeconds(2.2);
        Assert.False(note.Active);
        Assert.Equal(requests, _stage.Requests.Count);
    }

    [Fact]
    public void The_leaderboard_shows_the_players_climb_once()
    {
        _place = 120;
        Open(knowsTutorial: true);
        Tap("Segment 1", 1.6);
        // Of five hundred rows, only the visible ones are created.
        Assert.InRange(Rows().Length, 8, 12);
        Assert.Contains("121", Rows());

        Tap("back", 0.5);
        (_place, _players) = (3, 100);
        OpenSlots(isModal: false);
        Tap("Segment 1", 0.6);
        // The list has fewer rows now, so the player's row starts at the last place.
        Assert.Equal("100", PlaceOn(Find("Traveller")!));
        Assert.DoesNotContain("100", Rows());
        Game.StepSeconds(3);
        Assert.Equal(["1", "2", "3", "4", "5"], Rows()[..5]);
        Assert.Null(Find("Traveller"));

        Tap("Segment 0", 0.5);
        Tap("Segment 1", 0.5);
        Assert.Null(Find("Traveller"));
        Assert.Equal(["1", "2", "3", "4", "5"], Rows()[..5]);
    }

    [Fact]
    public void After_resizing_the_window_the_other_tab_fills_it_too()
    {
        Open(knowsTutorial: true);
        Game.App.Screen.Resize(new Vector2(1300, 700), 1);
        Game.StepSeconds(0.5);
        Tap("Segment 1", 1);
        var tab = Game.Find("Strip/Tab 1");
        Assert.Equal((0, 1300), (MathF.Round(tab.ToScreen(tab.Rect.Min).X), MathF.Round(tab.ToScreen(tab.Rect.Max).X)));
    }

    [Fact]
    public void When_the_server_fails_the_leaderboard_returns_to_the_machine()
    {
        Open(knowsTutorial: true);
        _stage.Failure = (502, "");
        Tap("Segment 1", 1);
        Assert.Equal("slots_no_internet_pop_up", Screen);
        Tap("Popup/Buttons/Button", 1);
        Assert.Equal(0, Find("Segments")?.Get<SegmentedControlsV2>()?.Selected);
    }

    [Theory]
    [InlineData(true, "slots_award_pop_up")]
    [InlineData(false, "slots_next_time_pop_up")]
    public void When_the_tournament_ends_the_open_leaderboard_shows_the_final_place_and_then_the_prize(bool isWinner, string popup)
    {
        _place = isWinner ? 2 : 300;
        Open(knowsTutorial: true, isModal: true);
        Tap("Segment 1", 3);
        (_place, _hasResult) = (isWinner ? 9 : 320, true);
        Slots.BackendController.TrySendRequestToServer(RequestReason.click);
        // The player's row moves for two seconds, and then stays visible for one.
        Game.StepSeconds(2.8);
        int sounds = 0;
        ClickSound.PlayAction = () => sounds++;
        // Escape must do nothing while the row moves.
        Game.Type(Key.Escape);
        Assert.Equal(("slots", 0), (Screen, sounds));
        Game.StepSeconds(0.7);
        Assert.Equal(popup, Screen);
        Tap("Popup/Buttons/Button", 1);
        Assert.Equal("menu", Screen);
        Assert.Equal(isWinner ? 1 : 0, _stage.Medals.Count);
    }

    [Fact]
    public void A_result_that_arrives_while_the_leaderboard_moves_still_shows_the_final_place()
    {
        _place = 120;
        Open(knowsTutorial: true);
        (_place, _hasResult) = (2, true);
        // The old place is in view after one second, the final one after two.
        Tap("Segment 1", 3);
        Assert.Equal("slots", Screen);
        Assert.Equal(["1", "2", "3"], Rows()[..3]);
    }

    [Fact]
    public void Without_a_result_the_player_is_told_the_reason()
    {
        Open(knowsTutorial: true);
        Tap("back", 0.5);
        Game.TimeShift += TimeSpan.FromDays(2);
        Game.Step(5);
        Assert.Equal(SlotEventState.Finished, Slots.EventController.CurrentEvent?.State);

        Game.App.Http.ReachabilityOverride = Reachability.None;
        int requests = _stage.Requests.Count;
        OpenSlots(isModal: false);
        Assert.Equal(("slots_no_internet_pop_up", requests), (Screen, _stage.Requests.Count));
        Tap("Popup/Buttons/Button", 0.5);

        Game.App.Http.ReachabilityOverride = null;
        _stage.Failure = (502, "");
        OpenSlots(isModal: false);
        Assert.Equal("slots_issue_waiting_results", Screen);
        Tap("Popup/Buttons/Button", 0.5);

        // The server answers without a result, so the game asks only once.
        _stage.Failure = default;
        requests = _stage.Requests.Count;
        OpenSlots(isModal: false);
        Assert.Equal(("slots_issue_waiting_results", requests + 1), (Screen, _stage.Requests.Count));
        Tap("Popup/Buttons/Button", 0.5);
        _hasResult = true;
        OpenSlots(isModal: false);
        Assert.Equal("slots_award_pop_up", Screen);
    }

    private void Open(bool knowsTutorial = false, bool isModal = false)
    {
        _stage.Start();
        if (knowsTutorial) Slots.EventController.OnTutorialShown();
        _stage.Windows = WindowsManager.Create("Windows");
        _stage.Windows.Initialize(new UiSceneSettings().Add(static _ => new Menu()).AddSlots(), null);
        _stage.Windows.Open<Menu>();
        Game.Step(2);
        OpenSlots(isModal);
    }

    private void OpenSlots(bool isModal)
    {
        Slots.UiController.OpenSlots(isModal ? SlotsOpenPlacement.g_winscreen : SlotsOpenPlacement.g_slot_banner, isModal, sendRequest: true);
        Game.StepSeconds(0.6);
    }

    private void Tap(string name, double wait)
    {
        Game.Tap(name);
        Game.StepSeconds(wait);
    }

    private Node? Find(string name) => _stage.Windows?.Node.AllBelow<Component>().Find(part => part.Node.Name == name)?.Node;

    /// <summary>Returns the visible places from top to bottom.</summary>
    private string[] Rows() =>
        [.. Find("List")?.AllBelow<LeaderboardPlayerEntryView>().Select(row => PlaceOn(row.Node)) ?? []];

    private static string PlaceOn(Node row) => row.Find("Row/Place")?.GetBelow<Text>()?.Content ?? "";

    private ServerResponse Answer()
    {
        long now = _begun ??= _stage.Time;
        var scores = Enumerable.Range(0, _players)
            .Select(place => new EventLeaderboardResponse(place == 0 ? _leader : $"Player {place}", place == _place, 10 * (_players - place), 0));
        var tournament = new EventResponse
        {
            uuid = "e1",
            status = "active",
            info = new EventInfoResponse { name = "spring", start_time = now - 3600, end_time = now + 86400, trophies = [new("", "gold", 1), new("", "silver", 10)] },
            scores = [.. scores],
        };
        var medal = new AchievementResponse("e1-1", "", "silver", false, now);
        return ServerResponse.Json(new RuntimeJsonProvider().ToJson(_hasResult
            ? new BackendSingleResponse { username = "Ann", slot_result = tournament with { achievements = _place < 10 ? [medal] : null } }
            : new BackendSingleResponse { username = "Ann", slot_active = tournament }));
    }

    private sealed class Menu : AbstractWindowViewController
    {
        public override string ScreenId => "menu";
    }
}
