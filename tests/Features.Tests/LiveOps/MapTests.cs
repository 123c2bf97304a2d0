/*
 * Plays through the event's map screen in a game without a window: the tutorial, level buttons,
 * reward popups, the bridge between stages, the end of the event and changes of window size.
 * Packages are replaced before the event starts, then Begin skips the tutorial, Win records wins,
 * and Open shows the map. Opening it from the win screen lets the map play what the win has
 * changed, while the banner is the normal way in. Time passes only when the game is stepped, so
 * Open and Press step it for a second, and the results are read from the nodes, the top window's
 * id and the words in Heard.
 */
namespace Twinsight.LiveOps.Tests;

public sealed class MapTests : IDisposable
{
    private readonly EventsStage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Null means that no event window is open, which the tests expect after a return to the menu.
    /// </summary>
    private string? Screen => _stage.Events.WindowsManager.GetTop()?.ScreenId;

    private Headless Game => _stage.Game;

    /// <summary>
    /// Found anew at each use, because a test may open the map again and an area kept from before
    /// would belong to the old screen.
    /// </summary>
    private ScrollArea Area => Game.Find("Map/Area").GetOrAdd<ScrollArea>();

    [Theory]
    [InlineData(DeviceForm.Tablet, 1280, 960)]
    [InlineData(DeviceForm.Phone, 800, 450)]
    public void The_first_visit_shows_the_tutorial_and_then_the_first_level(DeviceForm form, int width, int height)
    {
        _stage.Start();
        ChosenDevice.Use(form);
        // The canvas checks the kind of device only when the window's orientation changes.
        foreach (var size in (ReadOnlySpan<Vector2>)[new(height, width), new(width, height)])
        {
            // The first size has width and height swapped, such as 960 x 1280 before 1280 x 960,
            // so the second one is a change of orientation and the chosen device takes effect.
            Game.App.Screen.Resize(size, 1);
            Game.Step(2);
        }
        Open();
        // The tutorial opens a second later, so that the player sees the map first.
        Game.StepSeconds(1);
        Assert.Equal("event_tutorial_popup", Screen);
        for (int i = 0; i < 3; i++) Press("Popup/Buttons/Button");
        Assert.Equal("event_screen", Screen);
        // The recorded steps are what keeps the tutorial closed when the map is opened for the
        // second time below.
        Assert.Equal(["2", "3", "3.1", "3.2", "3.3"], _stage.Event.Progress.CompletedOnBoardingSteps);

        _stage.Heard.Clear();
        Press("Level 1/Current/Pulsing/Ring/Face/Play");
        // Comparing the whole list, cleared just before, also proves that one press starts the
        // level only once.
        Assert.Equal(["play /ev7/l0"], _stage.Heard);
        Game.Type(Key.Escape);
        Game.StepSeconds(1);
        Assert.Equal((null, "menu"), (Screen, _stage.Heard[^1]));
        Open();
        Assert.Equal("event_screen", Screen);
        Assert.Equal("Stage 2/2", TextBelow("Sky 2"));
        // The preview picture starts the level too, even after a popup has covered the map.
        Press("info");
        for (int i = 0; i < 3; i++) Press("Popup/Buttons/Button");
        Press("Preview");
        Assert.Equal("play /ev7/l0", _stage.Heard[^1]);
    }

    [Theory]
    [InlineData(LiveOpsEventType.map)]
    [InlineData(LiveOpsEventType.postcard)]
    public void The_event_tutorial_can_be_opened_again_and_the_back_button_leads_to_the_menu(LiveOpsEventType type)
    {
        // The event's type on the server and the completed tutorial must be the same type.
        // Otherwise the tutorial would open by itself and the info button would prove nothing.
        _stage.Server.Event["seasonal_type"] = (int)type;
        _stage.Start();
        _stage.Events.CompleteTutorial(type);
        Open();
        Press("info");
        Assert.Equal("event_tutorial_popup", Screen);
        for (int i = 0; i < 3; i++) Press("Popup/Buttons/Button");
        Assert.Equal("event_screen", Screen);
        Press("back");
        Assert.Equal((null, "menu"), (Screen, _stage.Heard[^1]));
    }

    [Fact]
    public void A_medal_is_shown_before_the_next_level_is_unlocked()
    {
        Begin();
        // Win counts levels from 0, while the names on the map and StateOf count from 1. These two
        // wins finish levels 1 and 2, so level 3 is the one to unlock.
        _stage.Win(0);
        _stage.Win(1);
        Open(LiveOpsScreenPlacement.WinScreen);
        Assert.Equal("event_reward_popup", Screen);
        // The map below the popup still shows the state before the win.
        Assert.Equal((MapLevelStateType.Current, MapLevelStateType.Locked), (StateOf(2), StateOf(3)));
        Game.StepSeconds(2);
        Press("Popup/Buttons/Button");
        // Escape is ignored while the map plays its animation.
        Game.Type(Key.Escape);
        Game.StepSeconds(3);
        Assert.Equal("event_screen", Screen);
        Assert.Equal((MapLevelStateType.Done, MapLevelStateType.Current), (StateOf(2), StateOf(3)));
        // Assert.False also fails on null, so the badge must exist and be hidden. A renamed node
        // can't make this pass.
        Assert.False(Game.Find("Level 2").Find("Badge")?.Active);
        Assert.Null(_stage.Event.Progress.NotVisitedReward);
        _stage.Heard.Clear();
        Press("Level 3/Current/Pulsing/Ring/Face/Play");
        Assert.Equal(["play /ev7/l2"], _stage.Heard);
    }

    [Fact]
    public void A_medal_without_an_award_in_the_event_does_not_block_the_next_level()
    {
        // The medal comes with the very first level, and no package here supplies an award for it.
        // The popup must still have a button that closes it, and level 2 must open afterwards.
        _stage.Server.Packs["packs/72.qvr"] = EventServer.Write(new()
        {
            ["LiveOpsSequence"] = """{"Levels":[{"Id":"/ev7/l0"},{"Id":"/ev7/l1"}],"Rewards":[{"type":"medal","level":1,"value":1}]}""",
        });
        Begin();
        _stage.Win(0);
        Open(LiveOpsScreenPlacement.WinScreen);
        Press("Popup/Buttons/Button");
        Game.StepSeconds(3);
        Assert.Equal(("event_screen", MapLevelStateType.Current), (Screen, StateOf(2)));
    }

    [Fact]
    public void Levels_are_sorted_by_stage_whatever_their_order_in_the_package()
    {
        // The level with S 1 is listed first. Sorted by S, "/ev7/l0" becomes level 1, whereas the
        // order in the package would start "/ev7/l5".
        _stage.Server.Packs["packs/72.qvr"] = EventServer.Write(new()
        {
            ["LiveOpsSequence"] = """{"Levels":[{"S":1,"Id":"/ev7/l5"},{"S":0,"Id":"/ev7/l0"}],"Rewards":[{"type":"Hint","level":2,"value":1}]}""",
        });
        Begin();
        Open();
        _stage.Heard.Clear();
        Press("Level 1/Current/Pulsing/Ring/Face/Play");
        Assert.Equal(["play /ev7/l0"], _stage.Heard);
    }

    [Fact]
    public void The_bridge_to_the_next_stage_opens_after_the_last_level_of_the_stage()
    {
        // The fifth level wins the bronze medal.
        _stage.Server.Packs["packs/72.qvr"] = EventServer.LevelsPack(10, medals: [5, 8, 10]);
        Begin();
        for (int i = 0; i < 5; i++) _stage.Win(i);
        Open(LiveOpsScreenPlacement.WinScreen);
        Assert.True(Game.Find("Sky 2").Find("Lock")?.Active);
        Press("Popup/Buttons/Button");
        // Read after Press has already stepped one second, so the comparison below covers only the
        // scrolling that follows. The scrolled distance gets smaller on the way to the next stage.
        float before = Area.Scrolled.Y;
        Game.StepSeconds(5);
        Assert.False(Game.Find("Sky 2").Find("Lock")?.Active);
        Assert.True(Area.Scrolled.Y < before);
        // The player must be able to scroll again once the animation is over.
        Assert.True(Area.Enabled);
        Assert.Equal(MapLevelStateType.Current, StateOf(6));

        // After a new start the map is opened from the banner, so the open bridge and the current
        // level have to come from saved progress and not from the animation of a win.
        _stage.Start();
        Open();
        Assert.False(Game.Find("Sky 2").Find("Lock")?.Active);
        Assert.Equal(MapLevelStateType.Current, StateOf(6));
    }

    [Fact]
    public void On_a_phone_the_clouds_close_shortly_before_their_bridge_leaves_the_view()
    {
        // The pack has ten levels, so medals at 11 to 13 can't be reached and no medal popup gets
        // in the way. Other rewards of the pack are not affected by this.
        _stage.Server.Packs["packs/72.qvr"] = EventServer.LevelsPack(10, medals: [11, 12, 13]);
        Begin();
        ChosenDevice.Use(DeviceForm.Phone);
        Game.App.Screen.Resize(new Vector2(450, 800), 1);
        for (int i = 0; i < 6; i++) _stage.Win(i);
        Open();
        float edge = Game.App.Root.AllBelow<MapStageBridge>()[0].Top;
        // Six wins open the second stage. Single also checks that exactly one set of clouds is
        // unlocked.
        var clouds = Game.App.Root.AllBelow<CloudsController>().Single(static clouds => clouds.IsUnlocked).Node;
        // Select calls the function in order while the lists are compared, so the view is first at
        // 0.08 and then at 0.05, and the clouds are seen closing rather than opening.
        Assert.Equal([true, false], new[] { 0.08f, 0.05f }.Select(IsOpenAt));

        // Scrolls until the bridge's top is the given part of the view's height away from the
        // scroll position: in a view 1000 high, 0.08 means 80 and 0.05 means 50. Two seconds let
        // the clouds finish moving. They are open if the left one is shifted to the left, and a
        // missing one counts as closed.
        bool IsOpenAt(float place)
        {
            Area.Scrolled = new Vector2(0, edge - place * Area.Node.Height);
            Game.StepSeconds(2);
            return clouds.Find("Left")?.Offset.X < 0;
        }
    }

    /// <summary>
    /// One hour after the seven days the event is still started and its screen stays open until the
    /// player leaves. After 50 hours it is lost and the screen has closed by itself.
    /// </summary>
    [Theory]
    [InlineData(1, "event_screen", LiveOpsEventState.Started)]
    [InlineData(50, null, LiveOpsEventState.Lost)]
    public void A_player_who_looks_at_an_ended_event_returns_to_the_menu(int hours, string? screen, LiveOpsEventState state)
    {
        Begin();
        _stage.Win(0);
        Open();
        _stage.StayAway(TimeSpan.FromDays(7) + TimeSpan.FromHours(hours));
        Game.StepSeconds(1);
        Assert.Equal((screen, state), (Screen, _stage.Event.State));
        Game.Type(Key.Escape);
        Game.StepSeconds(1);
        // In the 50-hour case the menu is already shown when Escape is typed, so the count of 1
        // proves that the key doesn't lead there a second time. The closing of the screen is
        // likewise reported once in both cases.
        Assert.Equal((null, LiveOpsEventState.Lost, 1), (Screen, _stage.Event.State, _stage.Heard.Count(static word => word == "menu")));
        Assert.Single(_stage.Told, static line => line.StartsWith("liveops_popup_close"));
    }

    [Theory]
    [InlineData(1280, 800)]
    [InlineData(1280, 960)]
    [InlineData(768, 1024)]
    public void The_title_does_not_cover_a_part_of_the_next_goal(int width, int height)
    {
        _stage.Server.Packs["packs/72.qvr"] = EventServer.LevelsPack(10, medals: [11, 12, 13]);
        Begin();
        Game.App.Screen.Resize(new Vector2(width, height), 1);
        Game.Step(2);
        for (int won = 0; won < 9; won++)
        {
            Open();
            // With fewer than five wins the next goal is the lock of the second stage, and from
            // the fifth on it is the flag at the end.
            var ahead = Game.Find(won < 5 ? "Sky 2/Lock" : "Flag");
            float title = HeightOf(Game.Find("Frame/Title"), Game.Find("Frame/Title").Rect.Bottom);
            // Screen heights grow upwards. The goal passes if its top is at or below the title's
            // lower edge, or if it lies wholly above the screen. Being partly hidden is what
            // fails.
            Assert.True(HeightOf(ahead, ahead.Rect.Top) <= title || HeightOf(ahead, ahead.Rect.Bottom) >= height,
                $"After {won} levels the title hides a part of '{ahead.Name}'.");
            Assert.True(Game.Find($"Level {won + 1}").ActiveInTree);
            // The screen is closed before the next win, so that each round opens a map built for
            // the new number of wins.
            _stage.Events.HideAllLiveOpsUi();
            _stage.Win(won);
        }

        static float HeightOf(Node node, float edge) => node.ToScreen(new Vector2(0, edge)).Y;
    }

    [Theory]
    [InlineData(DeviceForm.Tablet, 1280, 960)]
    [InlineData(DeviceForm.Upright, 768, 1024)]
    [InlineData(DeviceForm.Phone, 450, 800)]
    public void The_preview_of_the_next_level_covers_neither_the_walking_figure_nor_later_levels(DeviceForm form, int width, int height)
    {
        _stage.Server.Packs["packs/73"] = EventServer.LookPack(hasWalker: true);
        _stage.Server.Packs["packs/72.qvr"] = EventServer.LevelsPack(10, medals: [11, 12, 13]);
        Begin();
        ChosenDevice.Use(form);
        Game.App.Screen.Resize(new Vector2(width, height), 1);
        Game.Step(2);
        for (int won = 0; won < 10; won++)
        {
            Open();
            // Medals are out of reach, but the pack's other rewards can still open a popup over
            // the map. It is closed first, with time for the map to play its animation.
            if (Screen == "event_reward_popup")
            {
                Press("Popup/Buttons/Button");
                Game.StepSeconds(4);
            }
            // The walking figure needs half a second to reach the next level.
            Game.StepSeconds(0.5);
            var preview = OnScreen(Game.Find("Preview"), Game.Find("Preview").Size);
            Assert.True(preview is { Left: >= 0, Bottom: >= 0 } && preview.Right <= width && preview.Top <= height,
                $"After {won} levels a part of the preview is off the screen: {preview}.");
            var (arrow, next) = (Game.Find("Preview/Arrow"), Game.Find($"Level {won + 1}"));
            // The middle of the arrow's lower edge is taken to the screen and from there into the
            // level's own coordinates. Its length is then the distance from the level's middle, in
            // the map's units whatever the window's size.
            var tip = next.FromScreen(arrow.ToScreen(new Vector2(arrow.Rect.Middle.X, arrow.Rect.Bottom)));
            Assert.True(tip.Length() is > 40 and < 80, $"After {won} levels the preview's arrow points to {tip} from the level's middle.");
            var walker = Game.Find("Walker/Body");
            Assert.True(AreApart(OnScreen(walker, walker.Size), preview), $"After {won} levels the preview covers the walker.");
            // Levels after the next one are checked up to the tenth. With nine wins the loop would
            // start at 11, so it does nothing.
            for (int number = won + 2; number <= 10; number++)
                Assert.True(AreApart(OnScreen(Game.Find($"Level {number}"), new Vector2(MapLevel.Size)), preview), $"After {won} levels the preview covers level {number}.");
            _stage.Events.HideAllLiveOpsUi();
            _stage.Win(won);
        }

        // Two boxes are apart if one lies wholly to a side of, above or below the other. Boxes
        // that only touch count as apart.
        static bool AreApart(Box a, Box b) => a.Left >= b.Right || a.Right <= b.Left || a.Bottom >= b.Top || a.Top <= b.Bottom;

        // The size is given by the caller and centred on the node, so a level is measured as a
        // square of MapLevel.Size, whatever the size of its node.
        static Box OnScreen(Node node, Vector2 size)
        {
            var from = node.ToScreen(node.Rect.Middle - size / 2);
            return new Box(from, node.ToScreen(node.Rect.Middle + size / 2) - from);
        }
    }

    [Fact]
    public void The_next_level_stays_in_view_when_the_window_becomes_lower()
    {
        _stage.Server.Packs["packs/72.qvr"] = EventServer.LevelsPack(10, medals: [11, 12, 13]);
        Begin();
        for (int i = 0; i < 5; i++) _stage.Win(i);
        // Marks the waiting reward as seen, so that the map opens without a popup over it.
        _stage.Event.VisitReward();
        Game.App.Screen.Resize(new Vector2(768, 1366), 1);
        Open();
        Game.App.Screen.Resize(new Vector2(1280, 800), 1);
        Game.StepSeconds(0.5);
        Assert.InRange(Game.Find("Level 6").ToScreen(Vector2.Zero).Y, 100, 700);
    }

    [Theory]
    // The next level is in view, so that the map doesn't scroll.
    [InlineData(4, 1.1)]
    // The bridge to the next stage is opening.
    [InlineData(5, 2)]
    public void The_next_level_is_unlocked_and_in_view_even_if_the_window_is_resized_meanwhile(int won, double seconds)
    {
        // The medal is placed on the last level won, so the popup appears in both cases and
        // closing it starts the animation under test.
        _stage.Server.Packs["packs/72.qvr"] = EventServer.LevelsPack(10, medals: [won, 12, 13]);
        Begin();
        for (int i = 0; i < won; i++) _stage.Win(i);
        Game.App.Screen.Resize(new Vector2(768, 1366), 1);
        Open(LiveOpsScreenPlacement.WinScreen);
        // Tap is used instead of Press, which would step another second: the given seconds must
        // count from the moment the popup is closed.
        Game.Tap("Popup/Buttons/Button");
        Game.StepSeconds(seconds);
        // Proves that the resize below comes before the unlocking. If the animation becomes
        // faster, this fails and the times in the data have to be changed.
        Assert.Equal(MapLevelStateType.Locked, StateOf(won + 1));
        Game.App.Screen.Resize(new Vector2(1280, 800), 1);
        Game.StepSeconds(3);
        Assert.Equal(MapLevelStateType.Current, StateOf(won + 1));
        Assert.InRange(Game.Find($"Level {won + 1}").ToScreen(Vector2.Zero).Y, 100, 700);
    }

    [Fact]
    public void Resizing_the_window_keeps_the_position_to_which_the_player_has_scrolled()
    {
        Begin();
        Open();
        Game.TurnWheel(Game.App.Screen.Size / 2, new Vector2(0, 2));
        Game.StepSeconds(1);
        float place = Area.Position.Y;
        // At either end the position would be kept by the limits of scrolling alone, so the wheel
        // must have stopped somewhere between.
        Assert.InRange(place, 0.01f, 0.99f);
        Game.App.Screen.Resize(new Vector2(800, 1000), 1);
        Game.StepSeconds(0.5);
        Assert.Equal(place, Area.Position.Y, 0.01f);
        // A window this high leaves the map nothing to scroll, so the old position can't be kept
        // and must become 0.
        Game.App.Screen.Resize(new Vector2(1024, 4000), 1);
        Game.StepSeconds(0.5);
        Assert.Equal(0, Area.Scrolled.Y, 0.01f);
        Assert.True(Game.Find("Level 1").ActiveInTree);
    }

    /// <summary>Starts the event for a player who has already seen its tutorial.</summary>
    private void Begin()
    {
        // Packages must be on the server by now, and the tutorial is marked as seen before the map
        // is first opened.
        _stage.Start();
        _stage.Events.CompleteTutorial(LiveOpsEventType.map);
    }

    private void Open(LiveOpsScreenPlacement from = LiveOpsScreenPlacement.Banner)
    {
        _stage.Events.OpenLiveOpsEventScreen(from);
        Game.StepSeconds(1);
    }

    private void Press(string name)
    {
        Game.Tap(name);
        Game.StepSeconds(1);
    }

    /// <summary>
    /// A level without a MapLevel component counts as Hidden, so a comparison with another state
    /// fails instead of throwing here.
    /// </summary>
    private MapLevelStateType StateOf(int number) => Game.Find($"Level {number}").Get<MapLevel>()?.State ?? MapLevelStateType.Hidden;

    /// <summary>
    /// Inactive labels are searched too, as the text may belong to a part that is switched off at
    /// the moment.
    /// </summary>
    private string? TextBelow(string name) => Game.Find(name).GetBelow<Text>(inactive: true)?.Content;
}
