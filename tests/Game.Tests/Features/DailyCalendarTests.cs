/*
 * Plays through the daily challenge's calendar as a player would: tutorial, turning months,
 * selecting and starting days, the flying star of a completed day and the cups of completed
 * months. Start brings the game to the menu, a test prepares progress in Daily.Data, and
 * OpenCalendar shows it. Results come from the visible CalendarView, the top window and the
 * keyboard focus. Months are numbered from the oldest, so with the usual settings the current one
 * has index 3. Animations need time, so a check before or after a pause may see different states.
 */
using Twinsight.DailyChallenge;

namespace Twinsight.Game.Tests.Features;

/// <summary>Tests the calendar of the daily challenge and its celebrations.</summary>
public sealed class DailyCalendarTests : IDisposable
{
    /// <summary>
    /// In fractions of the screen, not pixels. Its middle is (0.3, 0.8), so on a screen 1000 wide
    /// the star starts 300 from the left.
    /// </summary>
    private static readonly ScreenArea Star = new(new Vector2(0.2f, 0.7f), new Vector2(0.4f, 0.9f));

    private readonly GameStage _stage = new();

    private DailyChallengeController Daily => _stage.Get<DailyChallengeController>();

    private CalendarView View => _stage.All<CalendarView>().Single();

    /// <summary>The text with the completed days of the visible month.</summary>
    private string? Count => View.Month?.Node.Find("Progress")?.GetBelow<Text>()?.Content;

    private string? Top => Daily.WindowsManager.GetTop()?.ScreenId;

    /// <summary>
    /// The day under the keyboard focus, or null if the focus is elsewhere. It may differ from the
    /// month's SelectedDay, which changes only when a day is chosen.
    /// </summary>
    private DailyChallengeCalendarDayData? Marked => _stage.Game.App.Input.Focus.Control?.Node.Get<DailyChallengeCalendarDayBehaviour>()?.Data;

    private static DateTime Today => DailyChallengeTimeManager.Today;

    [Fact]
    public void The_calendar_shows_its_tutorial_once_and_leads_back_to_the_menu()
    {
        Start(isTutorialShown: false);
        Daily.OpenCalendar(ShowCalendarPlacement.start_screen);
        _stage.Game.StepSeconds(1);
        Assert.Equal("dc_tutorial", Top);
        // Puts the keyboard focus on the tutorial's button, so that Enter can press it on three
        // pages in a row.
        _stage.Game.Type(Key.Tab);
        for (int page = 0; page < 3; page++)
        {
            _stage.Game.Type(Key.Enter);
            _stage.Game.StepSeconds(0.5);
        }
        Assert.Equal("dc_calendar", Top);
        _stage.Game.Tap("home");
        _stage.Game.StepSeconds(1);
        Assert.Null(Top);
        Daily.OpenCalendar(ShowCalendarPlacement.start_screen);
        _stage.Game.StepSeconds(1);
        // The second opening goes straight to the calendar, since finishing the tutorial was
        // remembered.
        Assert.Equal("dc_calendar", Top);
        Assert.Equal(TabBarButtonType.DailyChallenge, View.Tabs.Node.AllBelow<TabBarButton>().Single(static tab => tab.State).Type);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_month_that_has_finished_turning_does_not_take_the_keyboard_focus(bool isClicked)
    {
        Start();
        Daily.OpenCalendar(ShowCalendarPlacement.start_screen);
        _stage.Game.StepSeconds(1);
        var focus = _stage.Game.App.Input.Focus;
        focus.Set(View.Month?.SelectedButton);
        // The click or key follows while the month is still turning. When the turn ends, the new
        // month must not place the focus on one of its days by itself.
        View.TurnTo(View.Index - 1, CalendarMoving.swipe);
        if (isClicked) _stage.Game.TapAt(new Vector2(20, 400));
        else _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Assert.Equal(!isClicked, focus.IsVisible);
        // Marked matters only after a key press; after a click the visible focus is already gone.
        Assert.Null(isClicked ? null : Marked);
    }

    [Fact]
    public void Escape_goes_back_through_the_tutorial_and_then_closes_it()
    {
        Start(isTutorialShown: false);
        Daily.OpenCalendar(ShowCalendarPlacement.start_screen);
        _stage.Game.StepSeconds(1);
        // Goes to the second page, so the first Escape has a page to return to. The second Escape,
        // on the first page, closes the tutorial and shows the calendar.
        _stage.Game.Tap("Popup/Buttons/Button");
        _stage.Game.StepSeconds(1);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Assert.Equal("dc_tutorial", Top);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Assert.Equal("dc_calendar", Top);
    }

    [Theory]
    [InlineData(450, 800)]
    [InlineData(800, 450)]
    public void On_a_phone_the_name_of_the_month_is_above_its_cup_and_the_day_can_be_played(int width, int height)
    {
        (_stage.Size, _stage.DotsPerInch) = (new Vector2(width, height), 160);
        // The size and density of the screen are set before the start, so the game is laid out for
        // a phone from its first frame.
        Start();
        Daily.OpenCalendar(ShowCalendarPlacement.start_screen);
        _stage.Game.StepSeconds(1);
        var name = View.Month!.Node.AllBelow<Text>().First(static text => text.Content.EndsWith($"{Today.Year}", StringComparison.Ordinal)).Node; // a month is in view
        // Screen heights count from the bottom, so the name is above the cup if the cup's top edge
        // has a smaller Y than the middle of the name.
        Assert.InRange(View.Month.Cup.Node.GetScreenArea().Top, 0, name.GetScreenArea().Middle.Y);
        _stage.Game.Tap("play");
        _stage.Game.StepUntil(() => _stage.Get<GameModeController>().IsPlayingLevel);
    }

    [Fact]
    public void The_months_turn_one_by_one_and_stop_at_both_ends()
    {
        Start();
        Daily.OpenCalendar(ShowCalendarPlacement.start_screen);
        _stage.Game.StepSeconds(1);
        Assert.Equal(3, View.Index);
        Assert.Equal(Today, View.Month?.SelectedDay?.Date);
        // The progress of the month is beside its days and doesn't cover them.
        var (progress, days) = (View.Month!.Node.Find("Progress")!, View.Month.FindDay(Today)!.Node.Parent!); // every month has them
        Vector2 corner = days.ToScreen(new Vector2(days.Rect.Left, days.Rect.Top));
        // Either the progress lies wholly above the days' top edge or wholly to the left of them.
        // Portrait and landscape layouts may use different sides.
        Assert.True(progress.ToScreen(progress.Rect.Min).Y >= corner.Y || progress.ToScreen(progress.Rect.Max).X <= corner.X);
        // Five quick taps turn one month, from 3 to 2, because taps during a turn don't add up.
        for (int i = 0; i < 5; i++) _stage.Game.Tap("chevron-left");
        _stage.Game.StepSeconds(0.3);
        Assert.Equal(2, View.Index);
        // From 2 the drags lead to 1 and 0, and the last two find no older month.
        for (int i = 0; i < 4; i++)
        {
            _stage.Game.Drag("Months", new Vector2(300, 0));
            _stage.Game.StepSeconds(0.3);
        }
        Assert.Equal(0, View.Index);
        // One event for each month that came into view: 3 at the opening, then 2, 1 and 0. Refused
        // turns report nothing.
        Assert.Equal(4, _stage.Events.Count(e => e.StartsWith("dc_calendar_month_show")));
    }

    [Theory]
    [InlineData(0, 2)] // the month has hardly begun to turn
    [InlineData(0.15, 1)]
    public void A_swipe_while_a_month_turns_continues_from_the_nearest_month_and_its_days_can_be_played(double pause, int month)
    {
        Start();
        Daily.OpenCalendar(ShowCalendarPlacement.start_screen);
        _stage.Game.StepSeconds(1);
        _stage.Game.Drag("Months", new Vector2(300, 0));
        _stage.Game.StepSeconds(pause);
        _stage.Game.Drag("Months", new Vector2(300, 0));
        _stage.Game.StepSeconds(0.5);
        Assert.Equal(month, View.Index);
        // Both places are within one unit, so the calendar has come to rest on a whole month and
        // not between two.
        Assert.Equal(View.Node.ToScreen(Vector2.Zero).X, View.Month!.Node.ToScreen(Vector2.Zero).X, 1f); // a month is in view
        _stage.Game.Tap("play");
        _stage.Game.StepUntil(() => _stage.Get<GameModeController>().IsPlayingLevel);
    }

    [Fact]
    public void Using_the_wheel_during_a_drag_does_not_block_the_calendar()
    {
        Start();
        Daily.OpenCalendar(ShowCalendarPlacement.start_screen);
        _stage.Game.StepSeconds(1);
        var hand = _stage.Game.App.Screen.Size / 2;
        _stage.Game.Push(InputKind.Down, hand);
        for (int i = 1; i <= 2; i++) _stage.Game.Push(InputKind.Move, hand + new Vector2(50 * i, 0));
        // The wheel turns while the finger is still down. Together they may turn one month, from 3
        // to 2, and lifting the finger must leave the calendar usable.
        _stage.Game.TurnWheel(hand, new Vector2(0, 1));
        _stage.Game.StepSeconds(0.5);
        _stage.Game.Push(InputKind.Up, hand + new Vector2(100, 0));
        _stage.Game.StepSeconds(0.5);
        Assert.Equal(2, View.Index);
        _stage.Game.Tap("play");
        _stage.Game.StepUntil(() => _stage.Get<GameModeController>().IsPlayingLevel);
    }

    [Fact]
    public void The_arrow_keys_move_through_days_and_months_and_Enter_plays_the_selected_day()
    {
        Start();
        Daily.OpenCalendar(ShowCalendarPlacement.start_screen);
        _stage.Game.StepSeconds(1);
        // Tab moves on until today has the focus. The limit of 40 keeps a lost focus from looping
        // forever.
        for (int i = 0; i < 40 && Marked?.Date != Today; i++) Press(Key.Tab);
        while (View.Index == 3) Press(Key.Left);
        // Left went back day by day past the first of the month, which turned the calendar to the
        // previous month and took the focus along.
        Assert.Equal((2, Today.AddMonths(-1).Month), (View.Index, Marked?.Date.Month));
        Press(Key.PageUp);
        Assert.Equal((1, Today.AddMonths(-2).Month), (View.Index, Marked?.Date.Month));
        Press(Key.Left);
        var day = Marked?.Date;
        // The first Enter selects the focused day and the second one plays it, so SelectedDay is
        // checked between them.
        Press(Key.Enter);
        Assert.Equal(day, View.Month?.SelectedDay?.Date);
        Press(Key.Enter);
        _stage.WaitForLevel();
        Assert.Equal(day, Daily.Data.LastStartedDay);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("ar")]
    public void The_first_day_of_the_week_follows_the_language(string? startedWith)
    {
        _stage.Device = new Device { LanguageOverride = startedWith };
        Start();
        // 1 May 2026 is a Friday. Five empty cells come before it in a week that begins on Sunday,
        // and four if it begins on Monday. The results are the same whichever language the game
        // started with.
        foreach (var (language, first, column) in new[] { ("en", "Sun", 5), ("de", "Mo", 4), ("", "Sun", 5) })
        {
            LanguageDetector.Chosen = language;
            // Without a choice, the game uses the computer's language.
            if (language.Length > 0) _stage.Get<LocalizationController>().SetLanguage(language);
            else _stage.Get<LocalizationController>().UsePreferredLanguage();
            Daily.OpenCalendar(ShowCalendarPlacement.start_screen);
            _stage.Game.StepSeconds(1);
            var card = View.Month?.FindDay(new DateTime(2026, 5, 1))?.Node.Parent;
            Assert.Equal(first, card?.GetBelow<Text>()?.Content);
            // Counts the inactive day cells before the first active one, which is the column of
            // the first of the month.
            Assert.Equal(column, card?.Children.Where(static child => child.Name == "Day").TakeWhile(static day => !day.Active).Count());
            _stage.Game.Tap("home");
            _stage.Game.StepSeconds(1);
        }
    }

    [Fact]
    public void A_day_is_counted_only_when_its_star_has_landed()
    {
        Start();
        // The progress is saved before the calendar opens, so the count of 0 further down is what
        // the view holds back for the star, not missing data.
        Daily.Data.UpdateProgressForDay(Today, 1);
        Daily.OpenCalendar(ShowCalendarPlacement.win_screen, Star);
        _stage.Game.Step(2);
        // The star starts from its place on the result screen.
        Assert.Equal(0, Vector2.Distance((Star.Min + Star.Max) / 2 * _stage.Game.App.Screen.Size, _stage.Game.Find("Carrier").ToScreen(Vector2.Zero)), 1f);
        _stage.Game.StepSeconds(0.5);
        _stage.Game.Type(Key.Escape);
        Assert.Equal($"0/{DaysOf(Today)}", Count);
        // While the star flies the window doesn't listen to Escape, so the key pressed above must
        // not close it. Two seconds later it listens again.
        Assert.Equal(false, Daily.WindowsManager.GetTop()?.IsSubscribed);
        _stage.Game.StepSeconds(2);
        Assert.Equal($"1/{DaysOf(Today)}", Count);
        Assert.Equal(true, Daily.WindowsManager.GetTop()?.IsSubscribed);
    }

    [Fact]
    public void After_a_repeated_day_the_calendar_fades_in_without_a_star()
    {
        Start();
        Daily.Data.UpdateProgressForDay(Today, 1);
        // Without a date the calendar has no newly completed day to celebrate. It fades over an
        // afterimage and shows the full count at once.
        Daily.Calendar.CompletedLevelDate = null;
        Daily.OpenCalendar(ShowCalendarPlacement.win_screen, Star);
        _stage.Game.Step(2);
        Assert.Single(_stage.All<Afterimage>());
        Assert.Equal($"1/{DaysOf(Today)}", Count);
    }

    [Fact]
    public void The_cups_of_completed_months_are_given_one_after_another_the_latest_first()
    {
        Start();
        DateTime[] months = [Today.AddMonths(-2), Today.AddMonths(-1)];
        foreach (var month in months) Complete(month);
        Daily.OpenCalendar(ShowCalendarPlacement.start_screen);
        for (int i = 1; i >= 0; i--)
        {
            _stage.Game.StepUntil(() => Top == "dc_get_award");
            // With i = 1 the previous month is shown at index 2, and with i = 0 the one before it
            // at index 1.
            Assert.Equal(i + 1, View.Index);
            // The months are listed oldest first, so the flags are false, true at the first cup
            // and true, true at the second. A cup counts as received as soon as its window opens,
            // before the player collects it.
            Assert.Equal([i == 0, true], months.Select(month => Daily.Data.GetProgressForMonth(month).IsAwardReceived));
            // Wait longer for the second cup, until the confetti of the first one would be gone.
            _stage.Game.StepSeconds(i == 1 ? 1 : 2);
            Assert.True(_stage.Game.Find("Confetti").Get<Particles>()?.Count > 0);
            if (i == 1) _stage.Press(_stage.All<CupPopup>().Single().Collect);
            else _stage.Game.Type(Key.Escape);
            // The next cup follows by itself, and Escape closes the calendar only after it.
            _stage.Game.StepUntil(() => Top == "dc_calendar");
            _stage.Game.StepSeconds(0.5);
            if (i == 1) _stage.Game.Type(Key.Escape);
        }
        _stage.Game.StepSeconds(2);
        Assert.Equal("dc_calendar", Top);
        Assert.Equal(2, Daily.Data.GetCompletedCupsCount());
        // The text after the event's name is cut to 28 characters, which end with the first digit
        // of month_diff. Later fields are left out of the comparison.
        Assert.Equal(["""{"count":"1","month_diff":"1""", """{"count":"2","month_diff":"2"""],
            _stage.Events.Where(static e => e.StartsWith("dc_calendar_cupGot")).Select(static e => e["dc_calendar_cupGot ".Length..][..28]));
    }

    [Fact]
    public void The_stars_of_the_days_behind_a_new_cup_stay_on_their_days_when_the_window_is_resized()
    {
        Start();
        Complete(Today.AddMonths(-1));
        Daily.OpenCalendar(ShowCalendarPlacement.start_screen);
        _stage.Game.StepUntil(() => Top == "dc_get_award");
        _stage.Game.StepSeconds(2);
        _stage.Game.App.Screen.Resize(new Vector2(800, 1000), 1);
        _stage.Game.Step(3);
        // A Saturday in the last column, which the cup doesn't cover.
        var day = View.Month!.FindDay(new DateTime(2026, 4, 18))!.Node; // this month is in view
        var (place, lights) = (day.GetScreenArea().Middle, _stage.Game.Find("Lights"));
        // The same pixel is read with and without the lights. If their stars had moved off the day
        // during resizing, switching them off would change nothing there.
        var bright = GetColor();
        lights.Active = false;
        Assert.True(bright.Green > GetColor().Green + 5);

        SKColor GetColor()
        {
            using var picture = _stage.Game.TakePicture();
            // Screen places count from the bottom and picture rows from the top: in a picture 1000
            // high, a Y of 300 is in row 700.
            return picture.GetPixel((int)place.X, (int)(picture.Height - place.Y));
        }
    }

    [Fact]
    public void A_month_completed_with_the_developer_panel_gives_its_cup_at_once_if_the_calendar_is_open()
    {
        Start();
        Daily.OpenCalendar(ShowCalendarPlacement.start_screen);
        _stage.Game.StepSeconds(1);
        // Completed after the calendar has opened, so the cup can't come from the check at its
        // opening.
        Complete(Today.AddMonths(-1));
        _stage.Game.StepUntil(() => Top == "dc_get_award");
        _stage.Game.StepSeconds(2);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(2);
        Assert.Equal(("dc_calendar", true), (Top, Daily.WindowsManager.GetTop()?.IsSubscribed));
        Assert.Equal(2, View.Index);
    }

    [Fact]
    public void Resizing_the_window_ends_the_flight_of_the_star_and_keeps_the_month()
    {
        Start();
        Daily.Data.UpdateProgressForDay(Today.AddMonths(-1), 1);
        Daily.OpenCalendar(ShowCalendarPlacement.win_screen, Star);
        // Still within the flight, as the test of the landing star shows no count after 0.5
        // seconds. Resizing must finish the flight with its result: the day counted and the window
        // listening again.
        _stage.Game.StepSeconds(0.7);
        _stage.Game.App.Screen.Resize(new Vector2(768, 1024), 1);
        _stage.Game.StepSeconds(0.5);
        Assert.Equal(2, View.Index);
        Assert.Equal($"1/{DaysOf(Today.AddMonths(-1))}", Count);
        Assert.Equal(true, Daily.WindowsManager.GetTop()?.IsSubscribed);
    }

    [Theory]
    [InlineData(1200, true, "chevron-left")]
    [InlineData(1280, true, "chevron-left")]
    [InlineData(1200, false, "gear")]
    public void The_buttons_of_full_screen_do_not_cover_those_of_the_game(int height, bool isInCalendar, string covered)
    {
        _stage.Size = new Vector2(1920, height);
        Start();
        if (isInCalendar) Daily.OpenCalendar(ShowCalendarPlacement.start_screen);
        else _stage.Game.Tap("gear");
        _stage.Game.StepSeconds(1);
        FullScreenButtons.Install();
        // Switched on after the game's layout has settled, so the buttons of the game have to make
        // room while they are visible.
        _stage.Game.App.Device.IsFullScreen = true;
        _stage.Game.StepSeconds(1);
        // The player has turned on full screen in the settings, and closes them while the buttons are still there.
        if (!isInCalendar) _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        var (min, max) = GetCorners(covered);
        Assert.All((string[])["Window bar/Canvas/Content/Buttons/window", "Window bar/Canvas/Content/Buttons/close"], name =>
        {
            var own = GetCorners(name);
            // A button may be to the left, to the right or above the covered one; touching edges
            // are allowed. Y grows upwards, so a larger minimum means above.
            Assert.True(own.Max.X <= min.X || own.Min.X >= max.X || own.Min.Y >= max.Y);
        });

        (Vector2 Min, Vector2 Max) GetCorners(string name)
        {
            var node = _stage.Game.Find(name);
            return (node.ToScreen(node.Rect.Min), node.ToScreen(node.Rect.Max));
        }
    }

    [Fact]
    public void The_selected_day_stays_selected_when_the_window_is_resized()
    {
        Start();
        Daily.OpenCalendar(ShowCalendarPlacement.start_screen);
        _stage.Game.StepSeconds(1);
        _stage.Game.Tap("chevron-left");
        _stage.Game.StepSeconds(1);
        var day = Today.AddMonths(-1);
        // One tap selects the day without starting it. Resizing lays the calendar out anew, and
        // the play button must still start this day and not today.
        _stage.Game.TapAt(View.Month!.FindDay(day)!.Node.ToScreen(Vector2.Zero)); // this month is in view
        _stage.Game.App.Screen.Resize(new Vector2(768, 1024), 1);
        _stage.Game.StepSeconds(0.5);
        _stage.Game.Tap("play");
        _stage.WaitForLevel();
        Assert.Equal(day, Daily.Data.LastStartedDay);
    }

    [Fact]
    public void A_calendar_with_a_single_month_opens_and_selects_the_new_day_when_it_begins()
    {
        // With no months before the install date the calendar has a single page and nothing to
        // turn to. The setting has to be in place before the start.
        _stage.Settings = _stage.Settings with { Daily = new DailyChallengeSettings { MonthBeforeInstallDate = 0 } };
        Start();
        var today = Today;
        Daily.OpenCalendar(ShowCalendarPlacement.start_screen);
        _stage.Game.StepSeconds(1);
        Assert.Equal(today, View.Month?.SelectedDay?.Date);
        // Midnight passes while the calendar is open, so the selection has to move without
        // reopening it.
        _stage.Game.TimeShift += TimeSpan.FromDays(1);
        _stage.Game.StepSeconds(0.1);
        Assert.Equal(today.AddDays(1), View.Month?.SelectedDay?.Date);
    }

    [Fact]
    public void A_month_that_begins_while_a_star_flies_appears_when_it_has_landed()
    {
        _stage.Start();
        // Shifts the clock so that 09:00 of the current day becomes 23:59:50 on 31 May. Adding 15
        // seconds during the flight then leads to 1 June.
        _stage.Start(new DateTime(2026, 5, 31, 23, 59, 50) - Today.AddHours(9));
        Daily.Data.IsTutorialShown = true;
        Daily.Data.UpdateProgressForDay(Today, 1);
        Daily.OpenCalendar(ShowCalendarPlacement.win_screen, Star);
        _stage.Game.StepSeconds(0.5);
        _stage.Game.TimeShift += TimeSpan.FromSeconds(15);
        _stage.Game.StepSeconds(3);
        // June is added behind May as index 4 and shown once the star has landed. The step back to
        // May proves that the star's day was still counted there.
        Assert.Equal((4, new DateTime(2026, 6, 1)), (View.Index, View.Month?.SelectedDay?.Date));
        _stage.Game.Tap("chevron-left");
        _stage.Game.StepSeconds(0.5);
        Assert.Equal("1/31", Count);
    }

    public void Dispose() => _stage.Dispose();

    /// <summary>Opens the menu for a player who has played before.</summary>
    private void Start(bool isTutorialShown = true)
    {
        // The first start ends in the game's own tutorial, so the menu and its calendar need the
        // second one.
        _stage.Start();
        _stage.Start();
        Daily.Data.IsTutorialShown = isTutorialShown;
    }

    private void Press(Key key)
    {
        _stage.Game.Type(key);
        // Half a second lets a turning month come to rest, so the next key meets a settled
        // calendar.
        _stage.Game.StepSeconds(0.5);
    }

    private void Complete(DateTime month) => Daily.Data.CompleteDays(month, DaysOf(month));

    private static int DaysOf(DateTime month) => DateTime.DaysInMonth(month.Year, month.Month);
}
