/*
 * Shows the awards screen in a WindowsManager above a plain window and works it with simulated
 * keys, taps, wheel turns and drags. Each test calls Begin first, which restarts the stage and
 * builds the windows, then adds awards and calls Open. The helper properties read the live node
 * tree at each use, so a test must step the game before it looks at the effect of an input.
 * Analytics and saved data are checked through the stage.
 */
using Twinsight.Awards;

namespace Twinsight.Features.Tests.Awards;

/// <summary>Tests the awards screen as the player sees and uses it.</summary>
public sealed class ScreenTests : IDisposable
{
    private readonly CabinetStage _stage = new();
    private WindowsManager _windows = null!; // set by Begin, which each test calls first

    public void Dispose()
    {
        // The action is static and would otherwise go on counting clicks in later tests.
        ClickSound.PlayAction = null;
        _stage.Dispose();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_awards_screen_slides_in_from_below_and_leaves_the_same_way(bool byKey)
    {
        Begin();
        // Opened directly, because the helper Open waits a second and the slide would be over.
        AwardsScreenVc.Open(_windows);
        _stage.Game.Step(2);
        Assert.True(Height < -300, $"At first the screen must be below the visible area, not at {Height}.");
        _stage.Game.StepSeconds(0.5);
        Assert.Equal(0, Height);
        // Counted only from here, so the one expected sound belongs to closing.
        int sounds = 0;
        ClickSound.PlayAction = () => sounds++;
        if (byKey) _stage.Game.Type(Key.Escape);
        else _stage.Game.Tap("Sheet/Button");
        // After a tenth of a second the screen is on its way down but still exists, which Height
        // needs.
        _stage.Game.StepSeconds(0.1);
        Assert.True(Height < -50, $"The screen must move down when it closes, but it is at {Height}.");
        _stage.Game.StepSeconds(0.5);
        Assert.Equal(("below", 1), (_windows.GetTop()?.ScreenId, sounds));
        Assert.Equal(["g_awards_open", "g_awards_action"], _stage.Noted.Select(static note => note.Split(' ')[0]));
        Assert.EndsWith("{\"action\":\"back\",\"module_ver\":\"1.6.5\"}", _stage.Noted[1]);
    }

    [Fact]
    public void Cups_are_grouped_by_year_with_three_on_a_shelf_and_the_newest_first()
    {
        Begin();
        for (int month = 1; month <= 7; month++) _stage.TellDays(2024, month, month);
        // The year starts a new shelf: 2024 fills two shelves and leaves cup 1 alone on a third,
        // and cup 12 of 2023 stands on a fourth.
        _stage.TellDays(2023, 12, 31);
        Open();
        Assert.Equal(["7 6 5", "4 3 2"], Shelves[..2]);
        _stage.Game.TurnWheel(new(512, 500), new(0, -20));
        _stage.Game.StepSeconds(1);
        Assert.Equal(["1", "12"], Shelves.TakeLast(2));
        // The shelves have no buttons, but the arrow keys scroll them.
        for (int i = 0; i < 10; i++) _stage.Game.Type(Key.Up);
        _stage.Game.StepSeconds(1);
        Assert.Equal("7 6 5", Shelves[0]);
        for (int i = 0; i < 15; i++) _stage.Game.Type(Key.Down);
        _stage.Game.StepSeconds(1);
        Assert.Equal("12", Shelves[^1]);
    }

    [Fact]
    public void The_cup_of_a_month_that_begins_while_the_screen_is_open_appears_at_once()
    {
        Begin();
        _stage.TellDays(2026, 4, 30);
        Open();
        // Zero completed days are enough for a cup to exist.
        _stage.TellDays(2026, 5, 0);
        _stage.Game.Step();
        // A cell without an award adds an empty word and thus a space, which Trim removes.
        Assert.Equal("5 4", Shelves[0].Trim());
    }

    [Fact]
    public void Without_awards_the_empty_places_are_centred_on_the_shelf()
    {
        Begin();
        Open();
        _stage.Game.Tap("Segment 1");
        _stage.Game.StepSeconds(1);
        var shelf = _stage.Game.Find("None yet/Shelf");
        // Takes the middle of each outlined place in screen coordinates, so that it can be
        // compared with the middle of the shelf. Places at 400 and 600, for example, average 500.
        var places = shelf.AllBelow<Image>().Select(static image => image.Node).Where(static node => node.Name == "Outline")
            .Select(static node => node.ToScreen(node.Rect.Middle).X).ToArray();
        Assert.True(places.Length > 1);
        Assert.Equal(shelf.ToScreen(shelf.Rect.Middle).X, places.Average(), 1f);
    }

    [Fact]
    public void Awards_no_longer_count_as_new_after_the_player_has_seen_their_tab()
    {
        Begin();
        _stage.TellDays(2024, 4, 30);
        _stage.Win(CabinetStage.Make(1, resource: "medal"), CabinetStage.Make(2, resource: "medal"));
        // Counted after the awards arrived. Of three new awards, opening the screen marks the cup
        // as seen: two remain after one change. Switching to the events tab brings the second
        // change and leaves none.
        int changes = 0;
        _stage.Awards.UnwatchedCountChanged += () => changes++;
        Open();
        // The badge of the open tab stays until the player switches to another tab.
        Assert.Equal(["1", "2"], Counts);
        Assert.Equal((2, 1), (_stage.Awards.GetTotalUnwatched(), changes));
        _stage.Game.Tap("Segment 1");
        _stage.Game.StepSeconds(0.5);
        Assert.Empty(Counts);
        Assert.Equal((0, 2), (_stage.Awards.GetTotalUnwatched(), changes));

        // The screen opens with the tab that was open last, even when another tab has new awards.
        _stage.TellDays(2024, 5, 31);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Open();
        Assert.Equal(["2 1"], Shelves);
    }

    [Theory]
    [InlineData(ActiveOptions.Challenges, "5")]
    [InlineData(ActiveOptions.Events, "1")]
    [InlineData(ActiveOptions.None, null)]
    public void Only_enabled_kinds_of_awards_have_a_tab(ActiveOptions chosen, string? shelf)
    {
        Begin();
        _stage.TellDays(2024, 5, 31);
        _stage.Win(CabinetStage.Make(1, resource: "medal"));
        OpenWith(chosen);
        // New awards still arrive.
        _stage.TellDays(2024, 5, 3);
        // Day -1 is 31 December 2023, so this award goes to the shelf of the year before and the
        // first shelf still reads "1".
        _stage.Win(CabinetStage.Make(2, day: -1, resource: "medal"));
        _stage.Game.Step(2);
        Assert.Equal((shelf, 0), (Shelves.FirstOrDefault(), Counts.Count));

        // The tab that was open last may be missing now.
        OpenWith(ActiveOptions.Challenges | ActiveOptions.Events);
        _stage.Game.Tap("Segment 1");
        OpenWith(chosen);
        Assert.Equal(shelf, Shelves.FirstOrDefault());

        void OpenWith(ActiveOptions options)
        {
            // Escape is pressed only when the awards screen is on top, so that it never reaches
            // the window below.
            if (_windows.GetTop() is AwardsScreenVc) _stage.Game.Type(Key.Escape);
            _stage.Game.StepSeconds(1);
            _stage.Awards.Options = options;
            Assert.Equal(options, _stage.Data.Options);
            Open();
        }
    }

    [Fact]
    public void Cells_show_a_loading_animation_until_their_picture_is_loaded()
    {
        // The name must match what the stage returns for April, "cup_" and the number of the
        // month.
        _stage.DrawAsset("cup_4");
        Begin();
        _stage.TellDays(2024, 4, 30);
        AwardsScreenVc.Open(_windows);
        // Checked before the first step, while the picture cannot have arrived yet.
        Assert.Equal(StubCellState.Loading, Cell.State);
        _stage.Game.StepSeconds(1);
        Assert.Equal(StubCellState.Off, Cell.State);
        Assert.Null(App.Current.Root.Find("Toast"));
    }

    [Fact]
    public void Offline_the_cells_show_it_and_one_message_appears_for_five_seconds()
    {
        Begin();
        for (int month = 1; month <= 4; month++) _stage.TellDays(2024, month, 1);
        // Must follow Begin, because the restart sets the reachability back to a local network.
        App.Current.Http.ReachabilityOverride = Reachability.None;
        Open();
        Assert.Equal(StubCellState.NoWifi, Cell.State);
        Assert.True(IsToastSeen);
        Assert.Equal("awards_toast_show {\"type\":\"offline\",\"module_ver\":\"1.6.5\"}", _stage.Noted[^1]);
        // Open has already used one second, so this is 4.5 seconds after opening and the next
        // check is at 6.
        _stage.Game.StepSeconds(3.5);
        Assert.True(IsToastSeen);
        _stage.Game.StepSeconds(1.5);
        Assert.False(IsToastSeen);
        _stage.Game.Tap("Segment 1");
        // Another award that cannot load, on another tab, must not bring the message back while
        // the screen stays open.
        _stage.Win(CabinetStage.Make(1));
        _stage.Game.StepSeconds(1);
        Assert.False(IsToastSeen);
        Assert.Single(_stage.Noted, static note => note.StartsWith("awards_toast_show"));

        // After reopening the screen, the message appears again in the same place.
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Open();
        Assert.True(IsToastSeen);
        Assert.Equal(-16, App.Current.Root.AllBelow<ToastController>()[0].Node.Offset.Y);
    }

    [Fact]
    public void A_list_of_three_hundred_awards_creates_only_the_visible_rows()
    {
        Begin();
        // The days 1 to 300 all fall in 2024, so the list has one year with 100 full shelves.
        _stage.Win(Enumerable.Range(1, 300).Select(static id => CabinetStage.Make(id, id, resource: "medal")));
        Open();
        _stage.Game.Tap("Segment 1");
        _stage.Game.StepSeconds(1);
        for (int i = 0; i < 20; i++)
        {
            Assert.InRange(Shelves.Count, 2, 4);
            _stage.Game.TurnWheel(new(512, 500), new(0, -5));
            _stage.Game.StepSeconds(0.3);
        }
        // Hidden rows are counted too. After all the scrolling there are at most five, so rows are
        // reused and do not pile up.
        Assert.InRange(App.Current.Root.AllBelow<AwardsRow>(inactive: true).Count, 2, 5);
    }

    /// <summary>
    /// The values are the language, the drag to the side, the drag upwards and the tab expected
    /// afterwards. In Arabic the pages run the other way, so a drag to the right leads to the
    /// second tab.
    /// </summary>
    [Theory]
    [InlineData("en", -60, 5, 1)]
    [InlineData("en", -60, 80, 0)]
    [InlineData("en", 60, 5, 0)]
    [InlineData("ar", 60, 5, 1)]
    [InlineData("ar", -60, 5, 0)]
    public void A_horizontal_drag_switches_the_tab_and_a_vertical_one_does_not(string language, float across, float up, int tab)
    {
        Begin(language);
        for (int month = 1; month <= 12; month++) _stage.TellDays(2024, month, 1);
        Open();
        int sounds = 0;
        ClickSound.PlayAction = () => sounds++;
        _stage.Game.Drag(new Vector2(512, 400), new Vector2(512 + across, 400 + up));
        _stage.Game.StepSeconds(1);
        var pages = App.Current.Root.GetBelow<PagesViewer>()!; // the cabinet is open
        // The second tab lies one page width along, so the position is either 0 or the full width.
        // The tab number also equals the expected clicks: one for a switch, none otherwise.
        Assert.Equal(tab * pages.Node.Width, pages.Scrolled.X, 0.5);
        Assert.Equal(tab, sounds);
        if (tab == 0 && up > 50) Assert.True(_stage.Game.Find("Challenges/List").Get<ScrollArea>()!.Scrolled.Y > 50); // every list can scroll
    }

    [Fact]
    public void A_swipe_that_ends_diagonally_still_switches_the_tab()
    {
        Begin();
        Open();
        var hand = new Vector2(512, 400);
        _stage.Game.Push(InputKind.Down, hand);
        // The drag starts level and only then turns down, ending with 80 down against 60 across.
        // The end points alone would look vertical, so the direction must be settled by the first
        // moves.
        foreach (var way in (Vector2[])[new(-30, 0), new(-60, 0), new(-60, -80)])
        {
            _stage.Game.Push(InputKind.Move, hand + way);
            _stage.Game.Step();
        }
        _stage.Game.Push(InputKind.Up, hand + new Vector2(-60, -80));
        _stage.Game.StepSeconds(1);
        Assert.True(App.Current.Root.GetBelow<PagesViewer>()?.Scrolled.X > 0);
    }

    /// <summary>
    /// Zero when the screen is in place and negative while it is below.
    /// </summary>
    private static float Height => App.Current.Root.AllBelow<AwardsScreenVc>()[0].Node.Find("Stage")!.Offset.Y; // the awards screen is open

    /// <summary>
    /// One text for each shelf, from top to bottom: cups appear as their month, other awards as
    /// their id. Only rows that exist now are listed, so a long list shows just the part around the
    /// visible area.
    /// </summary>
    private static List<string> Shelves => [.. App.Current.Root.AllBelow<AwardsRow>().OrderByDescending(static row => row.Node.Position.Y)
        .Select(static row => string.Join(' ', row.Node.AllBelow<AwardsCellAbstract>()
            .Select(static cell => cell.AwardMeta is AwardChallenge cup ? cup.Month.ToString() : cell.AwardMeta?.id)))];

    private static List<string> Counts =>
        [.. App.Current.Root.AllBelow<SegmentedControlsV2Badge>().Select(static badge => badge.Node.GetBelow<Text>()?.Content ?? "")];

    private static AwardsCellAbstract Cell => App.Current.Root.AllBelow<AwardsCellAbstract>()[0];

    private static bool IsToastSeen => App.Current.Root.AllBelow<ToastController>().Count > 0;

    /// <summary>
    /// Restarts the stage in the given language, which replaces its Game and Awards objects.
    /// Handlers and overrides set on the old ones are lost, so tests set theirs afterwards. Awards
    /// already saved remain.
    /// </summary>
    private void Begin(string language = "en")
    {
        _stage.Open(device: new Device { LanguageOverride = language });
        var listener = new LocalizationListener(LocalizationController.Load());
        listener.Initialize();
        _windows = WindowsManager.Create("Windows");
        _windows.Initialize(new UiSceneSettings().Add(static node => { node.Add(new ScreenBackground()); return new Below(); }).Add(AwardsScreenVc.Build),
            listener);
        // Gives the awards screen a window to return to, which the closing test recognises by its
        // id.
        _windows.Open<Below>();
        _stage.Game.StepSeconds(0.5);
    }

    private void Open()
    {
        AwardsScreenVc.Open(_windows);
        // Long enough for the slide, which is over after half a second, and for pictures from the
        // local server.
        _stage.Game.StepSeconds(1);
    }

    private sealed class Below : AbstractWindowViewController
    {
        public override string ScreenId => "below";
    }
}
