/*
 * Runs the game on a GameStage, a test driver that starts it, moves its clock, steps its time,
 * taps its screen and records its events. The tests act through the stage or directly through
 * objects fetched with Get, then check three kinds of result: the open screen or window, the saved
 * preferences, and the analytics events or server requests. Unless a test moves the clock, the day
 * is 15 May 2026, and most expected keys, months and level ids follow from that date. Many tests
 * reach a daily level through BeginToday, and the order of starts, steps and checks matters
 * because downloads, windows and saving advance only as the stage does.
 */
using System.Globalization;
using Twinsight.Awards;
using Twinsight.DailyChallenge;

namespace Twinsight.Game.Tests.Features;

/// <summary>Tests how the game plays the days of the daily challenge, and when it reminds players of it.</summary>
public sealed class DailyChallengeTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test case, so preferences, clock and
    /// server state on the stage do not leak from one case or data row to the next. Dispose ends
    /// the stage with the case.
    /// </summary>
    private readonly GameStage _stage = new();

    private Preferences Saved => _stage.Game.App.Preferences;

    /// <summary>
    /// Evaluated anew at each use, so it follows the clock of the game. A test that shifts the
    /// clock must copy the value first if it still means the earlier day.
    /// </summary>
    private static DateTime Today => DailyChallengeTimeManager.Today;

    /// <summary>
    /// Runs from 0 to 1, where each of the three levels of a day adds a third. It asks about the
    /// current day, so after a clock change it reads a different record than before.
    /// </summary>
    private float Progress => _stage.Get<DailyChallengeController>().Data.GetProgressForDay(Today);

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// With the clock in May, the three earlier months are February to April, which makes four keys
    /// in ascending order. The second half covers the image of the cups: a normal start can load a
    /// sprite from it, and a damaged image must neither be replaced nor break the next start.
    /// </summary>
    [Fact]
    public void A_new_player_gets_this_month_and_the_three_before_it_and_all_cups()
    {
        _stage.Start();
        var data = _stage.Get<DailyChallengeController>().Data.Data;
        Assert.Equal(["2_2026", "3_2026", "4_2026", "5_2026"], data.Months.Keys);
        Assert.All(data.Months.Values, static month => Assert.Equal(0, month.CompletedDays));
        Assert.Matches("""^{"InstallDateRaw":"-\d+","FirstMonthRaw":"\d+","IsTutorialShown":false,"Months":{"2_2026":{""",
            Saved.GetText("DailyChallenge_Data"));
        Assert.Equal("1", Saved.GetText("DailyChallenge_MigrationState"));

        string cups = Path.Combine(_stage.Game.App.Files.DataFolder, DailyChallengeResourceManager.CupsImagePath);
        Assert.NotNull(_stage.Get<DailyChallengeController>().Cups.LoadLargeQvrCupSprite(12));
        // The file is overwritten between two starts, so the second one finds it present but
        // unreadable as an image. The expected outcome is a null sprite instead of an exception,
        // with the text left in the file.
        File.WriteAllText(cups, "damaged");
        _stage.Start();
        Assert.Equal("damaged", File.ReadAllText(cups));
        Assert.Null(_stage.Get<DailyChallengeController>().Cups.LoadQvrCupSprite(5));
    }

    /// <summary>
    /// The rows put the first start long before, years before and after the real date. The second
    /// start, with the right clock on 20 January 2026, must still give a calendar that begins three
    /// months earlier, in October 2025.
    /// </summary>
    [Theory]
    [InlineData("1970-01-01")]
    [InlineData("2017-04-01")]
    [InlineData("2027-01-10")]
    public void A_wrong_clock_at_the_very_first_start_does_not_change_where_the_calendar_begins(string wrong)
    {
        _stage.OpenAt(DateTime.Parse(wrong, CultureInfo.InvariantCulture));
        _stage.Start();
        _stage.OpenAt(new DateTime(2026, 1, 20));
        _stage.Start();
        // 41 days after 20 January is 2 March, as 11 days remain in January and 28 in February.
        // The calendar therefore grows to six months, and March has only two days open so far.
        _stage.Start(TimeSpan.FromDays(41));
        Assert.Equal([10, 11, 12, 1, 2, 3], _stage.Get<DailyChallengeController>().Calendar.Months.Select(static month => month.Month.Month));
        // The cups come grouped by year, so their months are sorted by number before the
        // comparison. That is why January leads here, while the calendar above is checked in its
        // order of time.
        Assert.Equal([1, 2, 3, 10, 11, 12],
            _stage.Get<AwardsManager>().GetChallengesAwardsDictionary().SelectMany(static year => year.Value).Select(static cup => cup.Month).Order());
        // Three levels for each open day from October to 2 March: 3 * 153 = 459. Future days of
        // March are not counted.
        Assert.Equal(3 * (31 + 30 + 31 + 31 + 28 + 2), _stage.Get<DailyChallengeController>().Data.GetAvailableLevels());
    }

    /// <summary>
    /// The old key joins day, month and year without separators, so 11 January ("11" + "1" +
    /// "2026") and 1 November ("1" + "11" + "2026") both give 1112026. A finished record from
    /// January must not make the day in November look complete, or change the result of its first
    /// win from one third.
    /// </summary>
    [Fact]
    public void A_win_on_1_November_is_one_of_three_even_if_an_older_version_saved_11_January_under_the_same_key()
    {
        _stage.OpenAt(new DateTime(2026, 1, 11, 12, 0, 0));
        _stage.Start();
        _stage.Get<DailyChallengeController>().Data.UpdateProgressForDay(Today, 1);
        // This is a finished day in the old format: three levels complete and the next index at 4.
        // If it were taken for 1 November, progress after the win would not be 1/3.
        Saved.SetText("dc_progress_1112026", """{"isComplete":true,"actual":4,"completeCount":3,"progress":0}""");
        _stage.OpenAt(new DateTime(2026, 11, 1, 12, 0, 0));
        BeginToday();
        _stage.Win();
        Assert.Equal(1 / 3f, Progress, 5);
    }

    /// <summary>
    /// Each row puts one broken or partial record in place and gives the number of months the
    /// calendar should then show. Where a usable month is found, the calendar runs from it to May:
    /// April gives 2 in the first row, and the level assigned on 3 March gives 3. Where nothing
    /// usable is left, the usual four months return.
    /// </summary>
    [Theory]
    [InlineData("DailyChallenge_Data", """{"FirstMonthRaw":"0","Months":{"3_2026":null,"13_2026":{},"April":{},"4_2026":{"_days":[1]}}}""", 2)]
    [InlineData("DailyChallenge_Data", """{"Months":null}""", 4)]
    [InlineData("dc_progress", """{"_assignedLevels":{"2026-03-03T00:00:00":{"_progress":1}}}""", 3)]
    [InlineData("dc_progress", "{}", 4)]
    [InlineData("twinsight_liveops_events_data", """{"EventsData":{"7":[null]}}""", 4)]
    [InlineData("AwardsManager.Data", """{"MedalsChallenges":null,"MedalsEvents":[null],"GraphicsPackages":null}""", 4)]
    [InlineData("AwardsManager.Data", """{"MedalsChallenges":[{"award_type":1}],"MedalsEvents":[{"state":4}]}""", 4)]
    public void A_damaged_record_does_not_stop_the_start(string key, string text, int months)
    {
        _stage.Start();
        // The first start has already written its own records, including the migration state "1".
        // They are removed so that the next start meets only the text of the row, and this must
        // happen before SetText, which may use one of the same keys.
        foreach (string old in (string[])["DailyChallenge_Data", "DailyChallenge_MigrationState", "AwardsManager.Data"]) Saved.Delete(old);
        Saved.SetText(key, text);
        _stage.Start();
        Assert.Equal(("MainScreenLibrary", months), (_stage.Screen, _stage.Get<DailyChallengeController>().Calendar.Months.Count));
    }

    /// <summary>
    /// The expected list also shows that downloads run one at a time: level 3 starts only after
    /// level 2 has completed. Level 1 is filtered out, so only the two levels that follow it are
    /// compared.
    /// </summary>
    [Fact]
    public void The_levels_of_a_day_are_downloaded_in_their_order()
    {
        BeginToday();
        _stage.Game.StepSeconds(1);
        // Cuts an event down to its verb and level. The 9 skips "download_", and adding 3 to the
        // position of "_15_" lands on its last underscore, so an event about 15_2 that began with
        // download_started becomes "started _2".
        Assert.Equal(["started _2", "completed _2", "started _3", "completed _3"],
            _stage.Events.Where(static e => e.StartsWith("download_") && e.Contains("_15_") && !e.Contains("_15_1"))
            .Select(static e => $"{e[9..e.IndexOf(' ')]} {e[(e.IndexOf("_15_") + 3)..][..2]}"));
    }

    /// <summary>
    /// Without a daily level being opened, only the first level of today and of tomorrow is
    /// fetched. The second half holds back the answers of the server to show that opening the
    /// calendar again does not repeat a request that is still waiting.
    /// </summary>
    [Fact]
    public void The_first_level_of_tomorrow_is_downloaded_a_day_early_and_never_requested_twice()
    {
        _stage.Start();
        _stage.Game.StepSeconds(1);
        Assert.Equal(["15_1", "16_1"], Fetched());

        (_stage.Server.IsSlow, _stage.Server.SlowFolder) = (true, "/dc/");
        // Three days on, the clock stands at 18 May. Neither 16 nor 17 May adds a request, and
        // 19_1 has to wait until 18_1 has been answered.
        _stage.Start(TimeSpan.FromDays(3));
        for (int i = 0; i < 2; i++)
        {
            _stage.Get<DailyChallengeController>().OpenCalendar(ShowCalendarPlacement.start_screen);
            _stage.Game.StepSeconds(1);
            _stage.Get<DailyChallengeController>().Game.OnBackEscape();
            _stage.Game.StepSeconds(1);
        }
        Assert.Equal(["15_1", "16_1", "18_1"], Fetched());
        // Slow mode ends before the waiting answers are released, so the request for 19_1 that
        // follows can finish in the normal way.
        _stage.Server.IsSlow = false;
        while (_stage.Server.WaitingCount > 0) _stage.Server.AnswerNext();
        _stage.Game.StepSeconds(5);
        Assert.Equal(["15_1", "16_1", "18_1", "19_1"], Fetched());

        // A local function that reads the request log afresh at each call, so the lists grow
        // through the test. It keeps duplicates, which is what makes a repeated request visible.
        IEnumerable<string> Fetched() =>
            _stage.Server.Requests.Where(static path => path.StartsWith("/dc/")).Select(static path => path["/dc/2024_05_".Length..^".zip".Length]);
    }

    /// <summary>
    /// The limit is set one below the number of stored levels, so the next start has to drop one.
    /// The won level 1 must go, while levels 2 and 3, still to be played, must stay.
    /// </summary>
    [Fact]
    public void A_won_daily_level_is_deleted_when_the_disk_has_too_many_levels()
    {
        BeginToday();
        _stage.Win();
        _stage.Game.StepSeconds(1);
        // Allow one level less than the disk has now.
        _stage.Settings = _stage.Settings with { Preload = new PreloadSettings { MaxCount = _stage.Get<PreloadController>().GetDownloadLevelsCount() - 1 } };
        _stage.Start();
        Assert.Equal([false, true, true], Enumerable.Range(1, 3).Select(level => _stage.Get<PreloadController>().ExistZip($"/dc/2024_05_15_{level}")));
    }

    /// <summary>
    /// Follows a day from its first win to a replay after completion. Progress goes from 1/3 to 1,
    /// the month then reports one completed day, and a replay that is abandoned must not lower
    /// either the progress or the state.
    /// </summary>
    [Fact]
    public void A_day_is_complete_after_three_levels_and_stays_complete()
    {
        var months = new List<(int, int, int)>();
        BeginToday();
        _stage.Get<DailyChallengeAppStateSender>().MonthProgressChanged += (year, month, days) => months.Add((year, month, days));
        Assert.Equal("/dc/2024_05_15_1", _stage.Get<GameModeController>().Actual?.Id);
        _stage.Win();
        Assert.Equal("WinScreenDC", _stage.Screen);
        // The key is day 15, month 5 and year 2026 joined together. After one win completeCount is
        // 1 and actual already points to level 2, whose own progress is still 0.
        Assert.Equal("""{"isComplete":false,"actual":2,"completeCount":1,"progress":0}""", Saved.GetText("dc_progress_1552026"));
        Assert.Equal(1 / 3f, Progress, 5);

        for (int level = 2; level <= 3; level++)
        {
            _stage.Get<DailyChallengeAppStateSender>().Continue();
            _stage.WaitForLevel();
            Assert.Equal($"/dc/2024_05_15_{level}", _stage.Get<GameModeController>().Actual?.Id);
            _stage.Win();
        }
        Assert.Equal("dc_win_screen", _stage.Screen);
        // The last report of the month must be (2026, 5, 1), meaning one finished day in May 2026.
        // Full progress is compared exactly, while thirds elsewhere need a tolerance because a
        // float cannot hold them exactly.
        Assert.Equal((1, (2026, 5, 1)), (Progress, months[^1]));
        _stage.Get<DailyChallengeController>().Data.IsTutorialShown = true;
        _stage.Game.StepSeconds(8);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => _stage.Get<DailyChallengeController>().WindowsManager.GetTop() is { ScreenId: "dc_calendar", IsSubscribed: true });

        // Starts the finished day again from the calendar and quits after one found difference.
        // This is the path on which a fresh attempt could overwrite the completed record.
        _stage.Get<DailyChallengeAppStateSender>().RequestLevelStart(Today, PlayClickSource.calendar);
        _stage.WaitForLevel();
        _stage.TapDifference();
        _stage.Get<GameModeController>().QuitGame("menu");
        Assert.Equal(1, Progress);
        Assert.Contains("\"state\":\"completed\"", _stage.Events.Last(static e => e.StartsWith("dc_calendar_play")));
    }

    [Fact]
    public void A_day_still_counts_when_the_clock_is_set_back_during_its_level()
    {
        BeginToday();
        // Copied before the clock moves, since Today would name 14 May afterwards and the check
        // would look at the wrong day.
        var day = Today;
        // The player travels west, where it is still yesterday.
        _stage.Game.TimeShift -= TimeSpan.FromDays(1);
        _stage.Win();
        Assert.Equal(1 / 3f, _stage.Get<DailyChallengeController>().Data.GetProgressForDay(day), 5);
    }

    /// <summary>
    /// With coins_reward_levels at 1, each win fills a chest, so the chest comes between every
    /// daily level and what follows it. The balance is measured from its value before the first
    /// win, and must rise to 7, 14 and 21 above it.
    /// </summary>
    [Fact]
    public void The_chest_after_a_daily_level_is_followed_by_the_next_level_or_the_calendar()
    {
        (_stage.Config["coins_reward_levels"], _stage.Config["coins_reward"], _stage.Config["coins_start"]) = (1, 7, 0);
        BeginToday();
        int coins = Coins();
        for (int level = 1; level <= DailyLevelProgress.LevelsCountInDays; level++)
        {
            _stage.Win();
            _stage.Game.StepSeconds(6);
            _stage.Press(_stage.All<CollectCoinsPopupView>().Single().CollectButton);
            _stage.Game.StepSeconds(3);
            Assert.Equal(coins + 7 * level, Coins());
            _stage.Game.Tap("Buttons/Next");
            _stage.Game.StepSeconds(5);
            // After levels 1 and 2 the Next button leads into another level. After level 3 it does
            // not, and the calendar is on screen instead.
            Assert.Equal(level < DailyLevelProgress.LevelsCountInDays, _stage.Get<GameModeController>().IsPlayingLevel);
        }
        Assert.Single(_stage.All<CalendarView>());

        int Coins() => _stage.Get<MerchantInventory>().Count(ProductsHelper.Coins);
    }

    /// <summary>
    /// One level is won and the second is under way with one difference found. If level progress is
    /// kept, the open level counts as half of its third: 1/3 + 1/6 = 0.5. If not, only the won
    /// level counts.
    /// </summary>
    [Theory]
    [InlineData(1, 0.5f)]
    [InlineData(0, 1 / 3f)]
    public void A_daily_level_in_progress_counts_half_if_the_game_saves_it(int isKept, float progress)
    {
        _stage.Config["level_progress_enabled"] = isKept;
        BeginToday();
        _stage.Win();
        _stage.Get<DailyChallengeAppStateSender>().Continue();
        _stage.WaitForLevel();
        _stage.TapDifference();
        // Losing focus is the moment at which progress is checked first, as a player may never
        // come back. Quitting later must leave the same value, so the half is neither lost nor
        // added twice.
        _stage.Game.App.SetFocus(false);
        Assert.Equal(progress, Progress, 5);
        _stage.Game.App.SetFocus(true);
        _stage.Get<GameModeController>().QuitGame("menu");
        Assert.Equal(progress, Progress, 5);
    }

    [Fact]
    public void The_calendar_stays_open_below_an_alert_about_a_day_that_cannot_be_played()
    {
        _stage.Start();
        _stage.Start();
        var dailyChallenge = _stage.Get<DailyChallengeController>();
        dailyChallenge.Data.IsTutorialShown = true;
        dailyChallenge.OpenCalendar(ShowCalendarPlacement.start_screen);
        _stage.Game.StepSeconds(1);

        // The two refusals are provoked separately. Being offline comes first, while the content
        // is still intact; the network is then restored before the content is emptied, so that the
        // second alert can only be about the missing level.
        _stage.Game.App.Http.ReachabilityOverride = Reachability.None;
        Refuse("no_internet");
        _stage.Game.App.Http.ReachabilityOverride = Reachability.LocalNetwork;
        _stage.Get<DailyContent>().DailyLevels = new DailyLevels([]);
        // Has to run after DailyLevels is replaced, so that the progress manager works from the
        // empty list.
        _stage.Get<DailyProgressManager>().ManualInitialize();
        Refuse("daily_missing");

        // Asks for the level of today, checks that the last event carries the given reason, and
        // closes the alert. The record must not exist at that point: a refused start may not leave
        // saved progress behind.
        void Refuse(string reason)
        {
            dailyChallenge.Game.RequestLevelStart(Today, PlayClickSource.calendar);
            _stage.Game.StepSeconds(1);
            Assert.Contains(reason, _stage.Events[^1]);
            Assert.False(Saved.Has("dc_progress_1552026"));
            _stage.Game.Type(Key.Escape);
            _stage.Game.StepSeconds(1);
            // The calendar belongs to the windows manager of the daily challenge, not to the
            // screens the stage reports, so the screen is "" while the calendar is on top.
            Assert.Equal(("", "dc_calendar", true), (_stage.Screen, dailyChallenge.WindowsManager.GetTop()?.ScreenId, dailyChallenge.WindowsManager.GetTop()?.IsSubscribed));
        }
    }

    /// <summary>
    /// The way back depends on the cause. Offline, the result window returns, from which the player
    /// can try again; when the level itself is missing, the alert leads to the menu.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void When_the_next_level_of_a_day_cannot_start_an_alert_leads_back_to_the_result_or_the_menu(bool isOffline)
    {
        BeginToday();
        _stage.Win();
        _stage.Game.StepSeconds(5);
        if (isOffline) _stage.Game.App.Http.ReachabilityOverride = Reachability.None;
        else
        {
            _stage.Get<DailyContent>().DailyLevels = new DailyLevels([]);
            _stage.Get<DailyProgressManager>().ManualInitialize();
        }
        _stage.Press(_stage.All<WinDcStagesWindowView>().Single().ContinueButton);
        _stage.Game.StepSeconds(2);
        Assert.Equal("Alert", _stage.Screen);
        // The flying picture would cover the alert.
        Assert.Null(FlyingPrint.Current);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(3);
        Assert.Equal(isOffline ? "WinScreenDC" : "MainScreenLibrary", _stage.Screen);
        // The win counts only once towards the coins, even if the result window opens again.
        Assert.Equal(1, Saved.GetInt("winscreen_progress_levels"));
        Assert.Empty(_stage.All<ScreenCover>());
    }

    /// <summary>
    /// The absence of 6 seconds is just longer than the ss_delay of 5. On return the level is gone
    /// and the calendar is on top, from which Escape leads to the menu.
    /// </summary>
    [Fact]
    public void A_long_absence_from_a_daily_level_leads_back_to_the_calendar()
    {
        _stage.Config["ss_delay"] = 5;
        BeginToday();
        _stage.Get<DailyChallengeController>().Data.IsTutorialShown = true;
        _stage.Game.App.SetFocus(false);
        _stage.Game.StepSeconds(6);
        _stage.Game.App.SetFocus(true);
        _stage.Game.StepSeconds(2);
        Assert.Equal("dc_calendar", _stage.Get<DailyChallengeController>().WindowsManager.GetTop()?.ScreenId);
        Assert.Contains("dc_calendar_show {\"from\":\"win_screen\"}", _stage.Events);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
    }

    /// <summary>
    /// The delay of 100 is far above the seconds stepped during the preparation and below the 200
    /// spent in the background, so only that absence can end the level. With a single life, one
    /// wrong tap is enough to lose.
    /// </summary>
    [Theory]
    [InlineData("lost")]
    [InlineData("loading")]
    [InlineData("about to have a break")]
    public void A_long_absence_ends_a_daily_level_in_every_state(string state)
    {
        (_stage.Config["ss_delay"], _stage.Config["lives_count"]) = (100, 1);
        if (state == "about to have a break") (_stage.InterstitialPause, _stage.Config["gsinter_state"], _stage.Config["gsinter_delay"]) = (0, 1, 5);
        _stage.Start();
        // New players get no ads during a level.
        _stage.Get<DefaultProgressManager>().DebugSetPosition(3);
        BeginToday();
        _stage.Get<DailyChallengeController>().Data.IsTutorialShown = true;
        if (state == "lost") _stage.TapNothing();
        else if (state == "loading")
        {
            // Without its files the level must be downloaded again, and the slow server then holds
            // the game on the loading screen.
            _stage.Get<PreloadController>().DeleteLevelContent(_stage.Get<GameModeController>().Actual!, needDeleteLevelFile: true); // a daily level is open
            _stage.Server.IsSlow = true;
            _stage.Get<GameModeController>().PlayRequest();
            _stage.Game.StepSeconds(1);
            Assert.Equal("LoadLevel", _stage.Screen);
        }
        else
        {
            // Six seconds exceed the ad delay of 5, so the next found difference leads to a break.
            // With no wait after the tap, the game is caught while input is still disabled, which
            // the next check confirms.
            _stage.Game.StepSeconds(6);
            _stage.TapDifference(wait: 0);
            Assert.False(_stage.Game.App.Input.Enabled);
        }
        _stage.Game.StayInBackground(200);
        _stage.Game.StepSeconds(1);
        // The held download is answered only after the return. A late answer must not bring the
        // abandoned level back over the calendar, so no GameController may exist below, and input
        // must be enabled again.
        _stage.Server.IsSlow = false;
        while (_stage.Server.WaitingCount > 0) _stage.Server.AnswerNext();
        _stage.Game.StepSeconds(5);
        Assert.Equal(("", "dc_calendar", true), (_stage.Screen, _stage.Get<DailyChallengeController>().WindowsManager.GetTop()?.ScreenId, _stage.Game.App.Input.Enabled));
        Assert.Null(ProjectContext.GetInstance<GameController>());
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(2);
        Assert.Equal("MainScreenLibrary", _stage.Screen);
    }

    [Theory]
    [InlineData(false, 5, "DailyReminder")]
    [InlineData(true, 5, "WinScreen")]
    [InlineData(false, null, "WinScreen")] // the default configuration
    public void The_configured_win_opens_a_reminder_of_the_daily_challenge_unless_the_player_has_begun_it(bool isBegun, int? wins, string screen)
    {
        if (wins != null) _stage.Config["ep_dc_reminder"] = wins;
        if (isBegun) BeginToday();
        else
        {
            _stage.Start();
            _stage.Start();
        }
        // Six wins rather than five, to show that the reminder appears at the fifth only and the
        // sixth gives the ordinary result again. The check compares the start of the screen name,
        // so WinScreenDC would pass as WinScreen too.
        for (int i = 1; i <= 6; i++)
        {
            _stage.OpenLevel();
            _stage.Win();
            _stage.Game.StepSeconds(8);
            // The fifth win also fills a chest, which comes first.
            if (_stage.Screen == "CollectCoinsFromBox")
            {
                _stage.Press(_stage.All<CollectCoinsPopupView>().Single().CollectButton);
                _stage.Game.StepSeconds(5);
            }
            Assert.StartsWith(i == 5 ? screen : "WinScreen", _stage.Screen);
        }
    }

    /// <summary>
    /// Opens the reminder directly instead of winning up to the configured count. An offline tap
    /// must show an alert and, once that is closed, leave the reminder usable with no cover over
    /// it, so that the same button works when the network is back.
    /// </summary>
    [Fact]
    public void The_reminder_starts_the_daily_level_as_soon_as_there_is_a_network()
    {
        _stage.Start();
        _stage.Win();
        _stage.Game.StepSeconds(5);
        _stage.Get<WindowsManager>().Open<DailyReminderPopupController, DailyReminderPopupSettings>(new DailyReminderPopupSettings(), isPopup: true);
        _stage.Game.StepSeconds(1);
        _stage.Game.App.Http.ReachabilityOverride = Reachability.None;
        _stage.Game.Tap("Popup/Buttons/Button");
        _stage.Game.StepSeconds(1);
        Assert.Equal("Alert", _stage.Screen);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Assert.Equal(("DailyReminder", 0), (_stage.Screen, _stage.All<ScreenCover>().Count));
        _stage.Game.App.Http.ReachabilityOverride = null;
        _stage.Game.Tap("Popup/Buttons/Button");
        _stage.WaitForLevel();
        Assert.Contains("\"source\":\"calendar\"", _stage.Events.Last(static e => e.StartsWith("dc_calendar_play")));
    }

    /// <summary>
    /// The clock passes to 16 May while the settings cover the menu. The short step lets the game
    /// run once on the new day before they are closed, so the menu must catch up on its return.
    /// </summary>
    [Fact]
    public void A_day_that_begins_while_the_settings_are_open_is_shown_in_the_menu_afterwards()
    {
        _stage.Start();
        _stage.Start();
        _stage.Game.Tap("gear");
        _stage.Game.StepSeconds(1);
        _stage.Game.TimeShift += TimeSpan.FromDays(1);
        _stage.Game.StepSeconds(0.1);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Assert.Contains(_stage.All<Text>(), static text => text.Content == "16 May");
    }

    [Fact]
    public void Leaving_the_game_plans_an_invitation_for_each_of_the_next_seven_days()
    {
        _stage.Start();
        _stage.Start();
        _stage.Game.App.SetFocus(false);
        // Splitting the saved text at the title gives one piece more than the title occurs, hence
        // the - 1. Coming back must empty the list, or the player would be invited while already
        // playing.
        Assert.Equal(7,
            Saved.GetText("device.notifications").Split(_stage.Get<LocalizationHelper>().GetValueByKey("dc_notification_title", false, false)).Length - 1);
        _stage.Game.App.SetFocus(true);
        Assert.Equal("[]", Saved.GetText("device.notifications"));
    }

    /// <summary>
    /// Starts twice because the first start leaves a new player in an ordinary level, and only the
    /// second arrives at the menu, from which the daily level is started. It returns once the level
    /// is ready, so callers can win or tap at once. Set the clock and the configuration before
    /// calling it if they should apply from the start.
    /// </summary>
    private void BeginToday()
    {
        _stage.Start();
        _stage.Start();
        _stage.Get<IMenuDailyChallenge>().StartTodaysLevel();
        // An ad may come before the level.
        _stage.Panels.CloseAd(true);
        _stage.WaitForLevel();
    }
}
