/*
 * Uses the library menu, the scrolling list of pictures from which levels are started, and checks
 * it after wins, purchases, restarts, scrolling and resizing. ShowLibrary starts the game with a
 * given progress and number of coins, and WinLevel adds a real win and the way back. Click finds a
 * picture through ItemOf and taps it, and WaitForLevel runs the game until that level can be
 * played. UpperEdge and LowerEdge give positions on the screen, where y grows upwards. Level
 * indexes begin at 0, so after seven wins, 7 is the next level.
 */
using Twinsight.DailyChallenge;

namespace Twinsight.Game.Tests.Screens;

/// <summary>Tests how a player uses the library menu.</summary>
public sealed class LibraryTests : IDisposable
{
    private readonly GameStage _stage = new();

    private int Coins => _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins);

    // Set only while the popup is open.
    private BuyPremiumLevelPopupView Popup => _stage.Game.App.Root.GetBelow<BuyPremiumLevelPopupView>()!;

    /// <summary>
    /// The flag is needed because an ordinary level has the index 5 too.
    /// </summary>
    private LevelCell Premium => ItemOf(5, isPremium: true).Node.GetBelow<LevelCell>()!; // each item has a cell

    private Node Library => _stage.All<MainMenuLibrary>()[0].Node;

    private Node Head => _stage.All<LibraryHeader>()[0].Node;

    /// <summary>The number of pixels per unit of the layout.</summary>
    private float Scale => (Library.ToScreen(Vector2.UnitY) - Library.ToScreen(Vector2.Zero)).Length();

    /// <summary>
    /// Measured in units of the layout and growing towards later levels. A difference must be
    /// multiplied by Scale before it is compared with screen positions.
    /// </summary>
    private float Scrolled => Library.GetBelow<RecyclingList>()!.Area.Scrolled.Y;

    private Node Banners => _stage.All<MenuCarousel>()[0].Node;

    private GameModeController Modes => _stage.Get<GameModeController>();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_click_starts_the_next_level_and_its_win_opens_the_one_after_it()
    {
        ShowLibrary(won: 7);
        // Level 8 is still locked after seven wins, so this click opens a tooltip instead of the
        // level.
        Click(8);
        Assert.True(_stage.Game.App.Root.GetBelow<TooltipView>()?.Node.ActiveInTree);
        _stage.Game.StepSeconds(1);
        Click(7);
        WaitForLevel(GameModeType.Default, 7);
        _stage.Win();
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        var (won, next) = (CellOf(7), CellOf(8));
        // The medal is there as soon as the menu opens, but the mark of the next level is still
        // missing, as it comes later in the animation.
        Assert.Equal((true, null), (won.Token?.ActiveInTree, next.Next));
        // By now the medal must have its full size and the picture its place; one more second must
        // be enough for the mark of the next level.
        _stage.Game.StepSeconds(2.5);
        Assert.Equal((Vector2.One, Vector2.Zero), (won.Token?.Scale, won.Node.Offset));
        _stage.Game.StepSeconds(1);
        Assert.Equal(1, next.Next?.Alpha);
        // The animation is shown only once.
        Scroll(-9);
        // Scrolling away and back makes the list fill its items again, and the mark must then be
        // there at once.
        Scroll(9);
        Assert.Equal(1, CellOf(8).Next?.Alpha);
    }

    [Fact]
    public void Each_picture_shows_whether_its_level_is_won_or_next_or_locked()
    {
        ShowLibrary(won: 7);
        foreach (var item in _stage.All<ScrollItemLevelPreview>())
        {
            // Premium levels and items without a level don't belong to the sequence of won, next
            // and locked levels.
            if (item.Level is not { IsPremium: false } level) continue;
            var cell = CellOf(level.Index);
            bool isWon = cell.Tick?.ActiveInTree == true || cell.Token?.ActiveInTree == true;
            // The index stands on both sides so that a failure names the level. After seven wins,
            // 0 to 6 need a tick or a medal, and 7 alone has a play sign.
            Assert.Equal((level.Index, level.Index < 7, level.Index == 7), (level.Index, isWon, cell.Play != null));
        }
    }

    [Fact]
    public void The_reason_why_a_picture_is_locked_is_shown_beside_it_until_it_is_scrolled_away()
    {
        ShowLibrary(won: 7);
        Click(9);
        _stage.Game.StepSeconds(0.5);
        var words = Assert.Single(_stage.All<TooltipView>()).Node.GetBelow<Bubble>()!.Node; // each tooltip has a bubble
        var cell = CellOf(9).Node;
        // Going through screen coordinates gives the bubble's position in the cell's own units,
        // although it belongs to another node. It may be less than 2 units beside the middle and
        // must lie in the upper half.
        Vector2 tip = cell.FromScreen(words.ToScreen(Vector2.Zero)) - cell.Rect.Middle;
        Assert.True(Math.Abs(tip.X) < 2 && tip.Y > 0 && tip.Y < cell.Height / 2, $"The tooltip points to {tip} from the picture's middle.");
        _stage.Game.TurnWheel(_stage.Game.App.Screen.Size / 2, new Vector2(0, -1));
        _stage.Game.Step(5);
        Assert.Empty(_stage.All<TooltipView>());
    }

    [Fact]
    public void The_tooltip_of_a_half_hidden_picture_points_to_its_visible_half()
    {
        ShowLibrary(won: 7);
        // Picks the last ordinary level that has an item at this moment.
        var cell = _stage.All<ScrollItemLevelPreview>().Where(static item => item.Level is { IsPremium: false }).MaxBy(static item => item.Level!.Index)!.Node;
        float seen = cell.Height * Scale / 4;
        // Scrolls so that just a quarter of the picture shows. If the list's lower edge is at 0,
        // the quarter measures 50 and the picture's upper edge is at 20, the picture must rise by
        // 30 pixels, which Scale turns into units.
        Library.GetBelow<RecyclingList>()!.Area.Scrolled += new Vector2(0, (LowerEdge(Library) + seen - UpperEdge(cell)) / Scale);
        _stage.Game.Step(2);
        Assert.Equal(LowerEdge(Library) + seen, UpperEdge(cell), 1f);
        // A quarter of the height is visible, so the middle of that strip lies an eighth below the
        // top edge. The middle of the whole picture would be outside the list.
        _stage.Game.TapAt(cell.ToScreen(new Vector2(cell.Rect.Middle.X, cell.Rect.Top - cell.Height / 8)));
        _stage.Game.StepSeconds(0.5);
        var words = Assert.Single(_stage.All<TooltipView>()).Node.GetBelow<Bubble>()!.Node; // each tooltip has a bubble
        Assert.InRange(words.ToScreen(Vector2.Zero).Y, LowerEdge(Library), UpperEdge(cell));
    }

    [Fact]
    public void A_new_medal_that_is_scrolled_out_of_view_appears_on_no_other_level()
    {
        ShowLibrary(won: 7);
        var level = ItemOf(6, isPremium: false).Level!; // the item shows a level
        // Bronze followed by an update to gold leaves level 6 with a new medal, which the menu
        // presents when it opens.
        ComboHelper.SetLevelToken(level, TokenType.Bronze);
        ComboHelper.UpdateLevelToken(level, TokenType.Gold);
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        // From now on, the menu takes input.
        _stage.Game.StepSeconds(0.4);
        _stage.Game.TurnWheel(_stage.Game.App.Screen.Size / 2, new Vector2(0, -12));
        _stage.Game.StepSeconds(4);
        var ahead = _stage.All<ScrollItemLevelPreview>().Where(static item => item.Level is { IsPremium: false, Index: > 8 }).ToList();
        // Without this, the check below would also pass if no later level were in the tree.
        Assert.NotEmpty(ahead);
        Assert.All(ahead, static item => Assert.NotEqual(true, item.Node.GetBelow<LevelCell>()?.Token?.ActiveInTree));
    }

    [Fact]
    public void A_premium_level_that_was_just_reached_shows_its_price_after_the_win()
    {
        WinLevel(4);
        // Level 4 is the fifth win, with which premium level 5 is reached. Its price is not there
        // at first and has to appear within the next 6 seconds.
        Assert.Null(Premium.Next);
        _stage.Game.StepSeconds(6);
        Assert.Equal(1, Premium.Next?.Alpha);
        Assert.Contains(Premium.Node.AllBelow<Text>(), static text => text.Content == "9");
        // The animation is shown only once.
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        Assert.Equal(1, Premium.Next?.Alpha);
    }

    [Fact]
    public void The_keyboard_focus_does_not_pass_to_a_picture_that_has_replaced_the_focused_one()
    {
        ShowLibrary(won: 15);
        var focus = _stage.Game.App.Input.Focus;
        var marked = ItemOf(13, isPremium: false);
        focus.Set(marked.Node.GetBelow<Control>());
        _stage.Game.StepSeconds(1);
        for (int i = 0; i < 12; i++) Scroll(-1);
        // The alert takes the focus, and closing it gives the focus back. By then the item that
        // showed level 13 shows another one, so returning to the same node would mark the wrong
        // picture.
        Alert.Show(AlertMessageType.NoDiskSpace);
        _stage.Game.StepSeconds(1);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        // Confirms that the item was reused, without which the last check would prove nothing.
        Assert.NotEqual(13, marked.Level?.Index);
        Assert.NotSame(marked, focus.Control?.Node.GetAbove<ScrollItemLevelPreview>());
    }

    /// <summary>The coin counter is moved in front of the popup and must not keep the focus from it.</summary>
    [Fact]
    public void The_keyboard_focus_moves_to_the_offer_of_a_premium_level()
    {
        ShowLibrary(won: 7);
        var focus = _stage.Game.App.Input.Focus;
        focus.Set(ItemOf(5, isPremium: true).Node.GetBelow<Control>());
        _stage.Game.Type(Key.Enter);
        _stage.Game.StepSeconds(1);
        Assert.True(focus.Control?.Node.IsWithin(Popup.Node));
    }

    [Fact]
    public void A_premium_level_opens_only_when_its_animation_has_ended()
    {
        ShowLibrary(won: 1);
        bool isOpen = false;
        UnlockPremiumLevelAnimation.Put(Library).PlayAnimation(0, () => isOpen = true);
        // The callback must not come within 2.35 seconds, but must have come after 2.45.
        _stage.Game.StepSeconds(2.35);
        Assert.False(isOpen);
        _stage.Game.StepSeconds(0.1);
        Assert.True(isOpen);
    }

    [Fact]
    public void After_a_stage_the_next_picture_scrolls_into_full_view()
    {
        WinLevel(12);
        // At first, the next picture is cut off.
        Assert.True(LowerEdge(CellOf(13).Node) < LowerEdge(Library));
        float banners = LowerEdge(Banners);
        _stage.Game.StepSeconds(4);
        Assert.True(LowerEdge(CellOf(13).Node) >= LowerEdge(Library));
        // The banners stay in their place, although one of them is new with this stage.
        Assert.Equal(banners, LowerEdge(Banners));

        // A visit to the calendar must not change the scroll position, with and without visible banners.
        for (int i = 0; i < 2; i++)
        {
            var places = Places();
            LookAtCalendar();
            Assert.Equal(places, Places());
            // Moves the page up, so the second round compares the places from another scroll
            // position.
            Scroll(1);
        }

        (float, float, float) Places() =>
            (LowerEdge(CellOf(13).Node), LowerEdge(Head), LowerEdge(Banners));
    }

    [Fact]
    public void A_row_scrolled_into_view_while_the_calendar_was_open_is_visible_afterwards()
    {
        WinLevel(12);
        float before = Scrolled;
        // Leaves the menu in the middle of the automatic scroll, when the next row may still be
        // fading in. If the interruption ended the fading for good, the row's alpha would stay
        // below 1.
        _stage.Game.StepUntil(() => Scrolled > before + 50);
        LookAtCalendar();
        Assert.Equal(1, CellOf(13).Node.GetAbove<ScrollRowLevelPreview>()?.Node.Get<Group>()?.Alpha);
    }

    [Theory]
    [InlineData(7)]
    [InlineData(11)]
    [InlineData(20)]
    public void The_next_picture_and_those_before_it_can_be_seen_completely(int won)
    {
        ShowLibrary(won);
        _stage.Game.App.Screen.Resize(new Vector2(1024, 768), 1);
        _stage.Game.StepSeconds(1);
        float home = LowerEdge(CellOf(won).Node), banners = LowerEdge(Banners);
        Assert.True(IsFree(won));
        Assert.True(LowerEdge(CellOf(won - 1).Node) < LowerEdge(Head) - 50, "The last won picture and its medal are not visible.");
        // With whole notches, the list would stop at its end, and the same number of notches would lead back too far.
        const float notch = 0.9f;
        // Counts the notches so that the same number leads back. After 11 wins, for example, the
        // loop scrolls until level 6 is free, and it gives up when a fifth notch would be needed.
        int notches = 0;
        while (!IsFree(won - 5)) // a row has no more than five levels
        {
            Assert.True(++notches < 5, "The banners still cover earlier pictures after scrolling.");
            Scroll(notch);
        }
        Scroll(-notches * notch);
        // The expected values are not rounded, so the page must have rested on whole pixels at the
        // start. Rounding the new ones forgives small errors that scrolling adds up.
        Assert.Equal((home, banners), (MathF.Round(LowerEdge(CellOf(won).Node)), MathF.Round(LowerEdge(Banners))));

        bool IsFree(int level) => UpperEdge(CellOf(level).Node) <= LowerEdge(Head) && LowerEdge(CellOf(level).Node) >= LowerEdge(Library);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(11)]
    [InlineData(20)]
    public void The_library_scrolls_as_one_page_and_its_tab_scrolls_back(int won)
    {
        ShowLibrary(won);
        float home = LowerEdge(CellOf(won).Node), banners = LowerEdge(Banners);
        // Mixes single notches with fast turns in both directions. The last turn goes up by 12,
        // after which the banners must be back in their first place.
        foreach (int notch in (ReadOnlySpan<int>)[1, 1, 1, 9, -1, -1, -12, 1, 1, 12])
        {
            _stage.Game.TurnWheel(_stage.Game.App.Screen.Size / 2, new Vector2(0, notch));
            for (int i = 0; i < 60; i++)
            {
                float before = LowerEdge(Banners), scrolled = Scrolled;
                _stage.Game.Step();
                // Both distances are in pixels here. If the page moves up by 8, the banners may
                // move up by anything from 0 to 8, apart from half a pixel of rounding; a negative
                // product would mean opposite directions.
                float way = LowerEdge(Banners) - before, page = (Scrolled - scrolled) * Scale;
                // The banners either stay or move with the pictures: never farther, and never in the other direction.
                Assert.True(Math.Abs(way) <= Math.Abs(page) + 0.5f && way * page >= 0, $"The banners moved by {way}, but the page by {page}.");
            }
        }
        Assert.Equal(banners, MathF.Round(LowerEdge(Banners)));

        _stage.Game.Tap("Main");
        _stage.Game.StepSeconds(1.5);
        Assert.Equal((home, banners), (MathF.Round(LowerEdge(CellOf(won).Node)), MathF.Round(LowerEdge(Banners))));
    }

    [Theory]
    [InlineData(1280, 960, 900)]
    [InlineData(768, 1024, 1150)] // in portrait, where the levels keep their size
    public void Levels_that_the_player_has_scrolled_to_stay_in_view_when_the_window_height_changes(int width, int height, int newHeight)
    {
        _stage.Size = new Vector2(width, height);
        ShowLibrary(won: 1);
        Scroll(-9);
        // The first item in the tree stands for the scroll position. It must not be level 0, or a
        // list that jumped back to its start on resizing would go unnoticed.
        int? first = FirstLevel();
        Assert.NotEqual(0, first);
        _stage.Game.App.Screen.Resize(new Vector2(width, newHeight), 1);
        _stage.Game.StepSeconds(1);
        Assert.Equal(first, FirstLevel());

        int? FirstLevel() => _stage.All<ScrollItemLevelPreview>()[0].Level?.Index;
    }

    [Fact]
    public void After_a_win_the_next_picture_scrolls_into_view_even_if_the_window_is_resized()
    {
        WinLevel(12);
        _stage.Game.StepSeconds(0.2);
        // The menu is still presenting the win at this moment, so the scroll must reach a picture
        // whose place the new width may have changed.
        _stage.Game.App.Screen.Resize(new Vector2(1200, 960), 1);
        _stage.Game.StepSeconds(4);
        Assert.True(LowerEdge(CellOf(13).Node) >= LowerEdge(Library));
    }

    [Fact]
    public void Turning_the_wheel_stops_the_automatic_scroll_to_the_next_level()
    {
        ShowLibrary(won: 20);
        float home = Scrolled;
        Scroll(30);
        _stage.Game.Tap("Main");
        _stage.Game.StepSeconds(0.2);
        // Read on the way: the tab has started to scroll down, but has not reached level 20, as
        // place < home confirms. If its scroll went on after the notch, the position would grow
        // beyond place instead of falling below it.
        float place = Scrolled;
        Scroll(1);
        Assert.True(Scrolled < place && place < home);
    }

    [Fact]
    public void The_tab_scrolls_to_the_next_level_even_if_the_window_is_resized_meanwhile()
    {
        ShowLibrary(won: 11);
        Scroll(12);
        _stage.Game.Tap("Main");
        _stage.Game.StepSeconds(0.3);
        _stage.Game.App.Screen.Resize(new Vector2(768, 1024), 1);
        _stage.Game.StepSeconds(1);
        // The second tap is the measure. If the first one had stopped short because of the resize,
        // the page would now move again.
        var places = (LowerEdge(CellOf(11).Node), LowerEdge(Banners));
        _stage.Game.Tap("Main");
        _stage.Game.StepSeconds(1.5);
        Assert.Equal(places, (LowerEdge(CellOf(11).Node), LowerEdge(Banners)));
    }

    [Fact]
    public void After_fast_scrolling_the_name_of_the_stage_is_fully_visible()
    {
        ShowLibrary(won: 7);
        // Turning the wheel again after three steps leaves an animation of the name little time to
        // finish. One second of rest must then be enough to make it opaque.
        for (int i = 0; i < 20; i++)
        {
            _stage.Game.TurnWheel(_stage.Game.App.Screen.Size / 2, new Vector2(0, -2));
            _stage.Game.Step(3);
        }
        _stage.Game.StepSeconds(1);
        Assert.Equal(1, _stage.All<TopPanel>().Single().Node.Get<Group>()?.Alpha);
    }

    [Fact]
    public void Levels_won_one_after_another_have_their_medals_at_once()
    {
        ShowLibrary(won: 6);
        for (int i = 0; i < 2; i++)
        {
            // Levels 6 and 7 are played without the menu in between. When the menu opens, level 6
            // is no longer the latest win, but must still show its medal and not a tick.
            _stage.OpenLevel();
            _stage.Win();
        }
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        Assert.Equal((true, false), (CellOf(6).Token?.ActiveInTree, CellOf(6).Tick?.ActiveInTree));
    }

    [Fact]
    public void After_a_video_the_premium_level_is_open_and_no_popup_is_left_over_the_menu()
    {
        // Eight coins are one too few for the premium level, so the popup offers a video.
        ShowLibrary(won: 7, coins: 8);
        Watch(toItsEnd: false);
        Assert.True(Popup.Node.ActiveInTree, "The popup must stay open when the player closes the video early.");
        _stage.Get<WindowsManager>().GoBack();
        _stage.Game.StepSeconds(1);

        // The level can't start without a network: an alert opens, with only the menu below it.
        GoOffline();
        // The reward is given although the level can't start. The popup must have closed by then,
        // or it would remain under the alert.
        Watch(toItsEnd: true);
        Assert.True(_stage.Get<WindowsManager>().IsOpened<AlertPopupController>());
        Assert.False(_stage.Get<WindowsManager>().IsOpened<BuyPremiumLevelPopupController>());
        _stage.Get<WindowsManager>().GoBack();
        _stage.Game.App.Http.ReachabilityOverride = null;
        _stage.Game.StepSeconds(5);
        Assert.Equal(("MainScreenLibrary", 8), (_stage.Screen, Coins));

        // The player owns the level now, and a click starts it.
        Click(5, isPremium: true);
        WaitForLevel(GameModeType.Premium, 5);

        void Watch(bool toItsEnd)
        {
            Click(5, isPremium: true);
            _stage.Game.StepSeconds(1);
            TapOn(Popup.Ad.Node);
            _stage.Game.StepSeconds(1);
            _stage.Panels.CloseAd(toItsEnd);
            _stage.Game.StepSeconds(2);
        }
    }

    [Fact]
    public void A_premium_level_earned_with_an_errand_is_kept_when_the_game_is_killed_at_once()
    {
        ShowLibrary(won: 7, coins: 8);
        Click(5, isPremium: true);
        _stage.Game.StepSeconds(1);
        TapOn(Popup.Ad.Node);
        _stage.Game.StepSeconds(1);
        // The game ends in the moment of the reward. After the restart, one click must start the
        // level without the popup, which works only if the level was saved as open.
        _stage.KillDuringReward();
        _stage.Start();
        Click(5, isPremium: true);
        WaitForLevel(GameModeType.Premium, 5);
    }

    [Fact]
    public void A_level_in_progress_shows_how_much_of_it_is_done()
    {
        // With six differences, one find is 1 / 6 = 16.7 percent, which the cell shows as 17%.
        _stage.Config["second_level_diff_count"] = 6;
        _stage.Start();
        _stage.Win();
        _stage.OpenLevel();
        _stage.TapDifference();
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        Assert.Contains(CellOf(1).Node.AllBelow<Text>(), static text => text.Content == "17%");
    }

    [Fact]
    public void Opening_a_popup_ends_the_flight_of_the_won_picture()
    {
        ShowLibrary(won: 7);
        Click(7);
        WaitForLevel(GameModeType.Default, 7);
        _stage.Win();
        _stage.Game.StepSeconds(8);
        _stage.Game.Tap("Buttons/Menu");
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        // Short enough for the won picture to be still in flight when the settings are opened.
        _stage.Game.StepSeconds(0.35);
        Assert.NotNull(FlyingPrint.Current);
        _stage.Game.Tap("gear");
        _stage.Game.StepUntil(() => _stage.Screen == "Settings");
        Assert.Null(FlyingPrint.Current);
        // Ending the flight early must also bring the cell to its final state, or its picture
        // could stay hidden and its tick too small.
        Assert.Equal((1, Vector2.One), (CellOf(7).Print.Get<Group>()?.Alpha, CellOf(7).Tick?.Scale));
    }

    [Fact]
    public void After_the_last_level_every_level_can_be_played_again()
    {
        // Must come before ShowLibrary, which starts the game that uses these levels.
        SmallLevels.Serve(_stage.Server, ladder: 3);
        _stage.Config["combo_enabled"] = 0;
        ShowLibrary(won: 50);
        Click(1);
        // With nothing left to win, the click starts the replay directly, without the popup that
        // otherwise comes first.
        WaitForLevel(GameModeType.Replay, 1);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        _stage.Game.StepSeconds(1);
        Assert.Equal(CellOf(1).Button.Button, _stage.Game.App.Input.Focus.Control);
    }

    [Theory]
    [InlineData(9, true)]
    [InlineData(8, false)]
    public void A_premium_level_costs_coins_or_a_video(int coins, bool canPay)
    {
        ShowLibrary(won: 7, coins);
        Click(5, isPremium: true);
        _stage.Game.StepSeconds(1);
        // Kept in a variable because Popup looks in the tree each time and may find nothing after
        // the first tap, while the second tap still needs the button's place.
        var popup = Popup;
        Assert.Equal((canPay, !canPay), (popup.Coin.Node.Active, popup.Ad.Node.Active));
        if (!canPay)
        {
            _stage.Get<WindowsManager>().GoBack();
            _stage.Game.StepSeconds(1);
            Assert.Equal(("MainScreenLibrary", coins), (_stage.Screen, Coins));
            return;
        }
        // A power cut may come as soon as the coins are taken, so the level must be saved as open by then.
        bool isOpen = false;
        // The handler runs while the coins change and reads the file on the disk, not the state in
        // memory. It thereby demands an order: save the level as open first, then take the coins.
        _stage.Get<MerchantInventory>().Changed += _ => isOpen = File.ReadAllText(Path.Combine(_stage.Game.App.Files.Folder, "preferences.json"))
            .Contains("PremuimProgressManager_progress_/levels/premium1\": 2");
        TapOn(popup.Coin.Node);
        // A second click must not pay again.
        TapOn(popup.Coin.Node);
        WaitForLevel(GameModeType.Premium, 5);
        Assert.Equal((0, true), (Coins, isOpen));
    }

    [Fact]
    public void The_row_of_the_next_level_is_directly_below_the_stage_and_no_row_is_cut_off_before_it()
    {
        ShowLibrary(won: 10);
        // The highest lower edge of a stage is the limit: a picture that reaches below it has to
        // lie below it completely.
        float header = _stage.All<LevelsStage>().Max(static stage => LowerEdge(stage.Node));
        var seen = _stage.All<ScrollItemLevelPreview>().FindAll(item => LowerEdge(item.Node) < header);
        Assert.All(seen, item => Assert.True(UpperEdge(item.Node) <= header));
        Assert.True(LowerEdge(CellOf(10).Node) >= LowerEdge(Library));
    }

    [Fact]
    public void A_stage_is_completed_even_without_its_premium_level()
    {
        // Only the progress of the ordinary levels is set here, so the stage is finished while its
        // premium level is still closed.
        ShowLibrary(won: 13);
        Scroll(3);
        Assert.Contains(_stage.All<Text>(), static text => text.Content == "Completed!");
    }

    [Fact]
    public void A_premium_level_is_offered_as_soon_as_the_player_reaches_it()
    {
        // Four wins are one too few for premium level 5, so nothing is offered before the fifth.
        ShowLibrary(won: 4);
        Assert.Null(Offer);
        ShowLibrary(won: 5);
        Assert.True(Offer?.ActiveInTree);
    }

    private Node? Offer => ItemOf(5, isPremium: true).Node.GetBelow<LevelCell>()?.Next?.Node;

    [Fact]
    public void An_alert_that_comes_while_a_level_is_chosen_is_shown_before_the_level_starts()
    {
        ShowLibrary(won: 7);
        Click(5, isPremium: true);
        _stage.Game.StepSeconds(1);
        TapOn(Popup.Coin.Node);
        // The alert waits for a window that takes input, which is the menu.
        _stage.Game.App.Saves.WriteFailed.Raise();
        _stage.Game.StepSeconds(5);
        // The alert is still open 5 seconds after the purchase, so the level has waited. Closing
        // the alert must start it without another click.
        Assert.Equal("Alert", _stage.Screen);
        _stage.Game.Type(Key.Escape);
        WaitForLevel(GameModeType.Premium, 5);
    }

    [Fact]
    public void A_paid_level_stays_open_when_it_cannot_be_started()
    {
        ShowLibrary(won: 7, coins: 20);
        GoOffline();
        Click(5, isPremium: true);
        _stage.Game.StepSeconds(1);
        // Takes 9 of the 20 coins although the level can't start. The later click must not pay
        // again, so 11 remain until the end.
        TapOn(Popup.Coin.Node);
        _stage.Game.StepSeconds(2);
        Assert.True(_stage.Get<WindowsManager>().IsOpened<AlertPopupController>());
        Assert.False(_stage.Get<WindowsManager>().IsOpened<BuyPremiumLevelPopupController>());
        _stage.Get<WindowsManager>().GoBack();
        _stage.Game.StepSeconds(1);
        Assert.Equal(("MainScreenLibrary", 11), (_stage.Screen, Coins));

        _stage.Game.App.Http.ReachabilityOverride = null;
        _stage.Game.StepSeconds(5);
        Click(5, isPremium: true);
        WaitForLevel(GameModeType.Premium, 5);
        Assert.Equal(11, Coins);
    }

    [Fact]
    public void A_replay_that_cannot_be_started_does_not_change_the_next_level()
    {
        ShowLibrary(won: 7);
        GoOffline();
        Click(6);
        _stage.Game.StepSeconds(1);
        TapOn(_stage.Game.App.Root.GetBelow<ReplayLevelPopupView>()!.Play.Node); // the click has opened the popup
        _stage.Game.StepSeconds(2);
        Assert.True(_stage.Get<WindowsManager>().IsOpened<AlertPopupController>());
        _stage.Get<WindowsManager>().GoBack();
        _stage.Game.App.Http.ReachabilityOverride = null;
        _stage.Game.StepSeconds(5);
        // A replay that stayed set here could be mistaken for the level to play when level 7 is
        // clicked.
        Assert.Null(_stage.Get<ReplayProgressManager>().Actual);
        Click(7);
        WaitForLevel(GameModeType.Default, 7);
    }

    [Fact]
    public void A_won_level_can_be_replayed_except_the_tutorial()
    {
        ShowLibrary(won: 4);
        // Level 0 is the tutorial, and clicking it must leave the player in the menu although it
        // is won.
        Click(0);
        _stage.Game.StepSeconds(1);
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        Click(3);
        _stage.Game.StepSeconds(1);
        TapOn(_stage.Game.App.Root.GetBelow<ReplayLevelPopupView>()!.Play.Node); // the click has opened the popup
        WaitForLevel(GameModeType.Replay, 3);
    }

    [Fact]
    public void The_library_opens_at_a_replayed_level_and_the_next_time_at_the_next_level()
    {
        ShowLibrary(won: 25);
        Scroll(20);
        Click(3);
        _stage.Game.StepSeconds(1);
        TapOn(_stage.Game.App.Root.GetBelow<ReplayLevelPopupView>()!.Play.Node); // the click has opened the popup
        WaitForLevel(GameModeType.Replay, 3);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        // Level 3 is far above the next level, so it would have no item if the list had opened at
        // 25.
        Assert.Contains(3, InView());
        // Return to the menu once more, as after a daily level.
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        // The replay decides the position for one return only.
        Assert.Contains(25, InView());

        IEnumerable<int?> InView() => _stage.All<ScrollItemLevelPreview>().Select(static item => item.Level?.Index);
    }

    [Fact]
    public void The_keyboard_reaches_every_level_and_Enter_starts_the_next_one()
    {
        ShowLibrary(won: 7);
        var focus = _stage.Game.App.Input.Focus;
        // Presses the key the given number of times and returns the level that has the focus then,
        // or null if the focus is not on a picture.
        int? Find(Key key, int times)
        {
            for (int i = 0; i < times; i++)
            {
                _stage.Game.Type(key);
                _stage.Game.StepSeconds(0.5);
            }
            return focus.Control?.Node.GetAbove<ScrollItemLevelPreview>()?.Level?.Index;
        }
        Find(Key.Tab, 4);
        // The list scrolls to its end before the arrow keys move the focus to the tabs.
        int? last = null;
        while (Find(Key.Down, 1) is { } level) last = level;
        // Down ended in the last row, and one more press left the list, which returned null and
        // ended the loop.
        Assert.Equal(27, last); // the first of the last row
        // At the top, the focus is in the title bar. From there, Tab leads to the first level that can be replayed, which is not the tutorial.
        Find(Key.Up, 24);
        // The sequence is evaluated lazily: Tab is pressed until a level has the focus, at most
        // nine times, and First throws if none is reached.
        Assert.Equal(1, Enumerable.Range(0, 9).Select(_ => Find(Key.Tab, 1)).First(static level => level != null));
        // After the mouse was used, Enter presses the main button again.
        _stage.Game.TapAt(new Vector2(2));
        _stage.Game.TurnWheel(_stage.Game.App.Screen.Size / 2, new Vector2(0, -1));
        _stage.Game.StepSeconds(1);
        _stage.Game.Type(Key.Enter);
        WaitForLevel(GameModeType.Default, 7);
    }

    [Fact]
    public void Going_up_with_the_arrow_keys_shows_every_picture_completely()
    {
        ShowLibrary(won: 25);
        var focus = _stage.Game.App.Input.Focus;
        int? Marked() => focus.Control?.Node.GetAbove<ScrollItemLevelPreview>()?.Level?.Index;
        // The End key also works while a banner has the focus.
        while (Press(Key.Tab) == null && focus.Control?.Node.IsWithin(Banners) != true) { }
        Press(Key.End);
        int last = Marked() ?? 0;
        Assert.Equal(30, last);
        // Goes up until the focus leaves the pictures. The index may fall or stay the same on the
        // way, but must not rise.
        while (Press(Key.Up) is { } level)
        {
            // Neither the banners nor the title bar may cover the picture.
            float free = Math.Min(UpperEdge(Library), LowerEdge(Head));
            Assert.True(UpperEdge(focus.Control!.Node) <= free + 0.5f, $"Level {level + 1} is covered."); // a level has the focus
            // The first ten levels are exempt, because the banners may unfold near the start of
            // the list.
            Assert.True(level < 10 || _stage.All<MainMenuLibrary>()[0].IsHeaderHidden, "The banners must stay folded until the start of the list.");
            Assert.True(level <= last, $"The Up key moved from level {last + 1} down to level {level + 1}.");
            last = level;
        }
        // A row has at most five levels, so the last level before the focus left the list must be
        // one of the first five.
        Assert.InRange(last, 0, 4);

        while (Press(Key.Down) == null) { }
        Press(Key.End);
        Press(Key.PageUp);
        // From level 30, a page must go back by at least five levels without coming near the
        // start. A missing focus counts as 0, which is outside the range.
        Assert.InRange(Marked() ?? 0, 10, 25);
        Press(Key.Home);
        // Home leads to 1 and not to 0, the tutorial, which can't be replayed.
        Assert.Equal(1, Marked());

        // The 0.6 seconds let the list scroll to the new focus before its position is checked.
        int? Press(Key key)
        {
            _stage.Game.Type(key);
            _stage.Game.StepSeconds(0.6);
            return Marked();
        }
    }

    /// <summary>Wins the next level and returns to the library. The 5th and the 13th level end a stage.</summary>
    private void WinLevel(int index)
    {
        // Makes index the next level. At the end the method doesn't wait after the menu has
        // opened, so a test can follow the animations of the win from their beginning.
        ShowLibrary(won: index);
        Click(index);
        WaitForLevel(GameModeType.Default, index);
        _stage.Win();
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
    }

    /// <summary>
    /// Starts the game twice: the first start provides the services in which progress and coins are
    /// set, and the second builds the menu from what they have saved. As indexes begin at 0, won is
    /// also the index of the next level.
    /// </summary>
    private void ShowLibrary(int won, int coins = 20)
    {
        _stage.Start();
        _stage.Get<DefaultProgressManager>().DebugSetPosition(won);
        // Empties the purse first, so that the player gets exactly the requested number.
        _stage.Get<MerchantInventory>().Take(ProductsHelper.Coins, Coins);
        _stage.Get<MerchantInventory>().Give(ProductsHelper.Coins, coins);
        _stage.Start();
        _stage.Game.StepSeconds(1);
    }

    private void LookAtCalendar()
    {
        // Otherwise the first visit could bring up the calendar's tutorial, which would disturb
        // the way back.
        _stage.Get<DailyChallengeController>().Data.IsTutorialShown = true;
        _stage.Game.Tap("DailyChallenge");
        _stage.Game.StepUntil(() => _stage.Screen != "MainScreenLibrary");
        _stage.Game.StepSeconds(1);
        _stage.Game.Tap("Main");
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        _stage.Game.StepSeconds(1);
    }

    /// <summary>Turns off the network and deletes the downloaded levels.</summary>
    private void GoOffline()
    {
        // A level that is already downloaded could start without a network, so its file must go
        // too.
        foreach (string file in Directory.EnumerateFiles(Path.Combine(_stage.Game.App.Files.DataFolder, "levels"), "*.zip")) File.Delete(file);
        _stage.Game.App.Http.ReachabilityOverride = Reachability.None;
        _stage.Game.StepSeconds(5);
    }

    /// <summary>
    /// Checks mode and index at the end, so a test fails if a different level has opened than the
    /// one it waits for.
    /// </summary>
    private void WaitForLevel(GameModeType mode, int index)
    {
        _stage.Game.StepUntil(() =>
        {
            // An ad may come first.
            _stage.Panels.CloseAd(true);
            // It isn't enough that a level counts as being played: its controller must have image
            // statuses and its pictures must be set up before a test can act on them.
            return Modes.IsPlayingLevel && _stage.Get<GameController>() is { ImageStatuses.Count: > 0 } level && level.GameWindow.GameImagesController.IsInit;
        });
        _stage.Game.StepSeconds(1);
        Assert.Equal((mode, index), (Modes.Mode, Modes.Actual?.Index));
    }

    /// <summary>
    /// Positive notches lead up to earlier levels, negative ones down to later levels. The second
    /// afterwards lets the list come to rest.
    /// </summary>
    private void Scroll(float notches)
    {
        _stage.Game.TurnWheel(_stage.Game.App.Screen.Size / 2, new Vector2(0, notches));
        _stage.Game.StepSeconds(1);
    }

    /// <summary>
    /// Doesn't wait for the effect, so the caller must let time pass before checking it.
    /// </summary>
    private void Click(int index, bool isPremium = false) => TapOn(ItemOf(index, isPremium).Node);

    private static float UpperEdge(Node node) => node.ToScreen(new Vector2(0, node.Rect.Top)).Y;

    /// <summary>
    /// As y grows upwards, a picture is cut off at the bottom when its lower edge is less than that
    /// of the Library.
    /// </summary>
    private static float LowerEdge(Node node) => node.ToScreen(new Vector2(0, node.Rect.Bottom)).Y;

    /// <summary>
    /// Taps where the node's middle is on the screen, so that point must be in view.
    /// </summary>
    private void TapOn(Node node) => _stage.Game.TapAt(node.ToScreen(node.Rect.Middle));

    private LevelCell CellOf(int index) => ItemOf(index, isPremium: false).Node.GetBelow<LevelCell>()!; // each item has a cell

    /// <summary>
    /// Searches the items that exist at this moment. The list reuses them for other levels while
    /// scrolling, so First throws for a level far out of view, and an item found earlier may show
    /// another level later.
    /// </summary>
    private ScrollItemLevelPreview ItemOf(int index, bool isPremium) =>
        _stage.Game.App.Root.AllBelow<ScrollItemLevelPreview>().First(item => item.Level is { } level && level.Index == index && level.IsPremium == isPremium);
}
