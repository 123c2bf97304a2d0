/*
 * Plays a small live event with the whole game on a GameStage and checks progress, rewards,
 * windows and timing. The constructor puts the offer, the packs and four game levels on the
 * stage's server and starts the game twice, so each test begins in the menu with event 7 running.
 * Play requests an event level and waits until it can be played, while Request does not wait and
 * serves tests in which no level may start. For another event a test calls Offer, usually marks
 * event 7 as finished, and starts again. Saved data outlives a restart, and several tests rely on
 * that.
 */
using System.Text;
using System.Text.Json.Nodes;
using Twinsight.Awards;
using Twinsight.DailyChallenge;
using Twinsight.LiveOps;

namespace Twinsight.Game.Tests;

public sealed class LiveOpsTests : IDisposable
{
    /// <summary>
    /// The first level of the event. The game levels it consists of add a suffix, from "_1" to
    /// "_4".
    /// </summary>
    private const string Level = "/ev7/l0";

    private readonly GameStage _stage = new();
    /// <summary>
    /// A run length of 4 makes one event level out of four game levels, so each win adds a quarter
    /// to the progress.
    /// </summary>
    private readonly EventServer _events = new() { Packs = { ["packs/72.qvr"] = EventServer.LevelsPack(10, runLength: 4) } };

    public LiveOpsTests()
    {
        // The server must be filled before the first start. The coord answer directs the game to a
        // base address ending in /cdn, so the packs are stored under that path. Only the parts of
        // the first event level exist here, and tests that need other levels add them.
        var files = _stage.Server.Files;
        Offer(_events.Event);
        files["/liveops/api/coord"] = """{"content":{"api":["http://one.example/cdn"]}}"""u8.ToArray();
        foreach (var (name, pack) in _events.Packs) files["/cdn/" + name] = pack;
        for (int part = 1; part <= 4; part++) SmallLevels.Add(_stage.Server, $"{Level}_{part}");
        // The first start of a new player opens the tutorial, the second one the menu.
        _stage.Start();
        _stage.Start();
    }

    public void Dispose() => _stage.Dispose();

    private LiveOpsController Events => _stage.Get<LiveOpsController>();

    /// <summary>
    /// While the game is starting there may be no controller yet. The pattern then gives false, so
    /// this can be polled during a start.
    /// </summary>
    private static bool HaveBegun => ProjectContext.GetInstance<LiveOpsController>() is { IsEnabled: true };

    private LiveOpsAppStateSender Game => _stage.Get<LiveOpsAppStateSender>();

    /// <summary>
    /// Builds a new collection from the preferences, so it shows what was stored and not what the
    /// controller holds in memory. The result is -1 when nothing is stored for event 7.
    /// </summary>
    private float SavedProgress => new LiveOpsProgressCollection(_stage.Get<DevicePrefsDataProvider>()).GetProgress<MapProgress>(7)?.Levels[0].Progress ?? -1;

    [Fact]
    public void One_level_of_an_event_consists_of_several_levels_of_the_game()
    {
        Play(0);
        Assert.Equal(Level + "_1", _stage.Get<GameModeController>().Actual?.Id);
        _stage.Win();
        _stage.Game.StayInBackground(5);
        // One of four parts is won: 1 / 4 = 0.25.
        Assert.Equal(0.25f, SavedProgress);
        Game.RequestContinueGame();
        WaitForLevel();
        Assert.Equal(Level + "_2", _stage.Get<GameModeController>().Actual?.Id);

        // A level in progress counts half, both when the window loses the focus and when the player leaves.
        _stage.TapDifference();
        _stage.Game.App.SetFocus(false);
        _stage.Game.App.SetFocus(true);
        // One part won and one begun: 0.25 + 0.25 / 2 = 0.375. Leaving with Escape afterwards must
        // not add the half a second time, so the value stays the same below.
        Assert.Equal(0.375f, SavedProgress);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => Events.WindowsManager.GetTop() != null);
        Assert.Equal(0.375f, SavedProgress);

        // 0.375 lies between 0.25 and 0.5, so the second part opens again, not the third.
        Play(0.375f);
        Assert.Equal(Level + "_2", _stage.Get<GameModeController>().Actual?.Id);
        _stage.Win();
        Assert.Equal(0.5f, SavedProgress);
        // The third part begins at 0.5 and the fourth at 0.75. Winning both brings the progress to
        // 1 and completes the event level.
        foreach (float progress in new[] { 0.5f, 0.75f })
        {
            Play(progress);
            _stage.Win();
        }
        Assert.Equal((1, LiveOpsLevelState.Complete), (SavedProgress, Events.GetAllLevels()?[0].State));
        Assert.Contains(_stage.Events, line => line.StartsWith("liveops_level_finish") && line.Contains("\"level_id\":\"/ev7/l0_4\""));
    }

    [Fact]
    public void A_level_interrupted_by_a_crash_counts_in_full_when_it_is_won()
    {
        Play(0);
        _stage.TapDifference();
        // Two seconds are enough for the found difference to be saved, which the check after the
        // restart depends on.
        _stage.Game.StepSeconds(2);
        _stage.Kill();
        _stage.Start();
        // SavedProgress is -1 if the crash came before anything was stored, but a request needs a
        // progress of at least 0.
        Play(Math.Max(0, SavedProgress));
        Assert.Equal(1, _stage.Get<GameModeController>().FindedObj);
        _stage.Win();
        // The win replaces the half that counted for the level in progress. The result is 0.25,
        // not 0.125 + 0.25.
        Assert.Equal(0.25f, SavedProgress);
    }

    [Fact]
    public void The_menu_leads_to_the_event_and_each_of_its_levels_to_the_next_one()
    {
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        _stage.Game.StepSeconds(1);
        _stage.Game.Tap("Event/Foot/Button");
        _stage.Game.StepUntil(() => Events.WindowsManager.GetTop()?.ScreenId == "event_tutorial_popup");
        // The event's own screen must be fully visible behind the tutorial.
        Assert.Equal(1, _stage.Game.Find("Frame/Title").GetOrAdd<Group>().Alpha);
        _stage.Game.StepSeconds(2);
        Assert.Equal("", _stage.Screen);
        // The tutorial takes three presses, and only then can the level behind it be tapped.
        for (int i = 0; i < 3; i++) Press("Popup/Buttons/Button");
        _stage.Game.Tap("Level 1/Current/Pulsing/Ring/Face/Play");
        WaitForLevel();
        _stage.Win();
        Assert.Equal("WinScreenLiveOps", _stage.Screen);
        _stage.Game.StepSeconds(5);
        // Events have no medals for quick finds.
        Assert.Empty(_stage.All<ComboWinProgressbarView>());
        Press("Buttons/Next");
        WaitForLevel();
        Assert.Equal(Level + "_2", _stage.Get<GameModeController>().Actual?.Id);
        _stage.Win();
        _stage.Game.StepSeconds(5);
        Press("Buttons/Menu");
        _stage.Game.StepUntil(() => Events.WindowsManager.GetTop() != null);
        _stage.Game.StepSeconds(1);
        Assert.Equal(("event_screen", ""), (Events.WindowsManager.GetTop()?.ScreenId, _stage.Screen));
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        // A win in the event must not change the levels in the menu.
        _stage.Game.StepSeconds(1);
        Assert.Contains(_stage.All<LevelCell>(), static cell => cell.Button.Button.IsMain && cell.Next?.Alpha == 1);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_tutorial_of_an_event_waits_for_an_alert_and_does_not_open_after_the_event_has_ended(bool isOver)
    {
        _stage.Game.StepSeconds(1);
        _stage.Game.Tap("Event/Foot/Button");
        _stage.Game.StepUntil(() => Events.TopWindow != null);
        // Ten days are beyond the end of the event. In the other case the alert covers the event's
        // screen just when the tutorial is due.
        if (isOver) _stage.Game.TimeShift += TimeSpan.FromDays(10);
        else Alert.Show(AlertMessageType.NoInternet);
        _stage.Game.StepSeconds(2);
        Assert.Equal(isOver ? null : typeof(AlertPopupController), Events.TopWindow?.GetType());
        // Closes the alert, after which the tutorial may open. When the event is over, the player
        // must be back in the menu instead.
        Events.WindowsManager.GoBack();
        _stage.Game.StepSeconds(2);
        Assert.Equal((isOver ? null : "event_tutorial_popup", isOver ? "MainScreenLibrary" : ""), (Events.TopWindow?.ScreenId, _stage.Screen));
    }

    [Fact]
    public void No_level_starts_behind_the_popup_about_the_end_of_an_event()
    {
        _stage.Game.StepSeconds(2);
        // After seven and a half days the event is over, so this start brings up the popup about
        // its end.
        _stage.Open(TimeSpan.FromDays(7.5));
        _stage.Game.StepUntil(() => HaveBegun && Events.WindowsManager.GetTop() != null);
        // A quick player may click the level before the popup has opened.
        var next = _stage.All<LevelCell>().First(static cell => cell.Button.Button.IsMain);
        // The clicks go to the same cell that is used again after the popup was closed. There the
        // click must start the level, which proves that the cell was the right target all along.
        for (int i = 0; i < 20; i++) _stage.Game.TapAt(next.Node.ToScreen(next.Node.Rect.Middle));
        _stage.Game.StepSeconds(3);
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        Press("Popup/Buttons/Button");
        _stage.Game.TapAt(next.Node.ToScreen(next.Node.Rect.Middle));
        WaitForLevel();
    }

    [Fact]
    public void A_level_interrupted_by_a_power_cut_counts_in_full_when_it_is_won()
    {
        Play(0);
        _stage.TapDifference();
        // Only five steps pass before the game is killed, against two seconds in the crash test.
        // So nothing is claimed here about the found difference, only that the win counts a full
        // quarter.
        _stage.Game.Step(5);
        _stage.Kill();
        _stage.Start();
        // A level can be requested only when the event has loaded again after the restart.
        _stage.Game.StepUntil(() => Events.CurrentEvent is { IsInitialized: true });
        Play(0);
        _stage.Win();
        Assert.Equal(0.25f, SavedProgress);
    }

    [Fact]
    public void Leaving_the_window_after_a_level_reports_no_more_progress()
    {
        Play(0);
        _stage.Win();
        int reports = 0;
        // The handler is added after the win, so it counts only reports that come later.
        Game.LiveOpsLevelProgressChanged += (_, _) => reports++;
        // The level's event may have ended by then.
        _stage.Game.App.SetFocus(false);
        Assert.Equal(0, reports);
    }

    [Fact]
    public void Hints_won_in_an_event_can_be_used_and_a_medal_is_saved_before_it_is_reported()
    {
        int hints = _stage.Get<MerchantInventory>().Count(ProductsHelper.Hint), saved = 0;
        // Notes how many entries the stored log has at the moment when the medal is reported. The
        // expected 1 means that the medal is already stored, while the entry for the hints follows
        // later.
        _stage.Get<AwardsAdapterEvents>().OnEventAwardChanged += _ => saved = Log().Count;
        for (int i = 0; i < 3; i++) Events.CurrentEvent?.SetLevelComplete($"/ev7/l{i}");
        Assert.Equal((hints + 3, 1), (_stage.Get<MerchantInventory>().Count(ProductsHelper.Hint), saved));
        var log = Log();
        Assert.Equal([(LiveOpsRewardType.Medal, 701), (LiveOpsRewardType.Hint, -1)], log.Select(entry => (entry.Item.Type, entry.Item.Id)));
        // The time is stored as the text of DateTime.ToBinary. It can be compared exactly because
        // no step of the game runs between the win and this check.
        Assert.Equal(LiveOpsTimeManager.Now, DateTime.FromBinary(long.Parse(log[0].EventTime)));

        // Reads the log from the preferences each time. An event without entries gives an empty
        // list.
        List<LiveOpsRewardItemData> Log() =>
            _stage.Get<DevicePrefsDataProvider>().GetValue("twinsight_liveops_events_data", new LiveOpsEventData()).EventsData.GetValueOrDefault(7) ?? [];
    }

    [Fact]
    public void Hints_won_in_an_event_are_saved_together_with_the_win()
    {
        string before = Saved(), meanwhile = "";
        // Flushes and reads the file in the very moment in which the hints are added. It must
        // still equal the earlier file, since otherwise a crash at this point could leave hints
        // saved without the win that earned them, and the win could be repeated for more.
        _stage.Get<MerchantInventory>().Changed += _ => meanwhile = Saved();
        for (int i = 0; i < 3; i++) Events.CurrentEvent?.SetLevelComplete($"/ev7/l{i}");
        Assert.Equal(before, meanwhile);

        string Saved()
        {
            // The file is compared only after a successful flush, so waiting changes cannot hide
            // from the test.
            Assert.True(_stage.Game.App.Saves.Flush());
            return File.ReadAllText(Path.Combine(_stage.Folder, "preferences.json"));
        }
    }

    [Fact]
    public void A_postcard_with_an_unknown_frame_blocks_neither_the_hints_nor_the_next_start()
    {
        // The award added below names no frame, and this is the message it leads to.
        _stage.Expect("has an unknown frame");
        // The new id makes this a different event from 7, and the seasonal type 1 turns it into
        // one with postcards.
        var postcards = _events.Event.DeepClone();
        (postcards["id"], postcards["seasonal_type"]) = (8, 1);
        postcards["custom_awards"]!["awards"]!.AsArray().Add(JsonNode.Parse("""{"level_condition":8,"id":704,"name":"fourth"}"""));
        // The third level gives the fourth award together with the hints.
        _stage.Server.Files["/cdn/packs/72.qvr"] = EventServer.LevelsPack(10, medals: [5, 6, 7, 3]);
        Offer(postcards);
        // Event 7 must be finished before event 8 can take its place. The tutorial is marked as
        // seen for the new type of event.
        Events.SetEventFinished(7);
        Events.CompleteTutorial(LiveOpsEventType.postcard);
        _stage.Start();
        int hints = _stage.Get<MerchantInventory>().Count(ProductsHelper.Hint);
        // The levels keep the ids of event 7, because only the event was changed and the pack
        // still names them that way.
        for (int i = 0; i < 3; i++) Events.CurrentEvent?.SetLevelComplete($"/ev7/l{i}");
        Assert.Equal(hints + 3, _stage.Get<MerchantInventory>().Count(ProductsHelper.Hint));

        // Without the stored awards, the next start has to restore the card from the data of the
        // event. The hints must not be granted again: the count stays at hints + 3 and does not
        // become hints + 6.
        _stage.Game.App.Preferences.Delete(AwardsManager.DataKey);
        _stage.Start();
        Assert.Equal(("MainScreenLibrary", hints + 3), (_stage.Screen, _stage.Get<MerchantInventory>().Count(ProductsHelper.Hint)));
        var card = Assert.Single(_stage.Get<AwardsManager>().GetCollectedEventAwards());
        Assert.Equal(("704", true, AwardFrameType.None), (card.id, card.IsPostcard, card.FrameType));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Without_a_network_no_event_level_starts_and_an_alert_says_why(bool isAtEvent)
    {
        // The alert belongs to the window manager of the place where the player is, so the test
        // needs to know which one to watch.
        if (isAtEvent)
        {
            _stage.Get<LiveOpsUiAdapter>().CloseStartScreen();
            Events.OpenLiveOpsEventScreen(LiveOpsScreenPlacement.Banner);
            _stage.Game.StepSeconds(2);
        }
        var windows = isAtEvent ? Events.WindowsManager : _stage.Get<WindowsManager>();
        // Remembered so that the test can check that closing the alert brings back this very
        // window, and that it is subscribed again.
        var below = windows.GetTop();
        _stage.Game.App.Http.ReachabilityOverride = Reachability.None;
        Request(0);
        _stage.Game.StepSeconds(1);
        Assert.NotEqual(GameModeType.LiveOps, _stage.Get<GameModeController>().Mode);
        Assert.IsType<AlertPopupController>(windows.GetTop());
        Assert.Contains(_stage.Events, line => line.Contains("no_internet"));
        _stage.Press(_stage.All<AlertPopupView>().Single().Main);
        _stage.Game.StepSeconds(1);
        Assert.Equal((below, true), (windows.GetTop(), below?.IsSubscribed));
    }

    [Fact]
    public void When_an_event_ends_during_the_ad_before_a_level_the_player_is_told_after_the_level()
    {
        // The pause is set before the start so that the first level request already shows an ad.
        _stage.InterstitialPause = 0;
        _stage.Start();
        _stage.Game.StepSeconds(2);
        _stage.Get<DailyChallengeAppStateSender>().RequestLevelStart(DateHelper.Now, PlayClickSource.banner);
        Assert.True(_stage.Get<AdvertiseManager>().IsInterstitialShown);
        // 7.1 days pass while the ad is open, and the event ends meanwhile.
        _stage.Game.StayInBackground(TimeSpan.FromDays(7.1).TotalSeconds);
        _stage.Game.StepSeconds(2);
        // A level has been requested and is only waiting for the ad, so the popup has to wait too.
        // It comes when the player leaves that level.
        Assert.Null(Events.WindowsManager.GetTop());
        _stage.Panels.CloseAd(true);
        WaitForLevel();
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => Events.WindowsManager.GetTop() is EventFinishedPopUpVc);
    }

    [Fact]
    public void A_level_that_the_pack_of_the_event_lacks_is_not_started()
    {
        // The pack has no level with this id, so an alert must open in the menu and the error must
        // be reported.
        Game.RequestLevelStart(new PlayRequestData(72, "/ev7/none", 1, 1, 0));
        _stage.Game.StepSeconds(1);
        Assert.IsType<AlertPopupController>(QuorUi.WindowsManager?.GetTop());
        Assert.Contains(_stage.Events, line => line.Contains("something_wrong"));
        // A progress of 1 means that all four parts are done, so there is no part left to start.
        Request(1);
        Assert.NotEqual(GameModeType.LiveOps, _stage.Get<GameModeController>().Mode);
    }

    [Fact]
    public void A_missing_event_level_is_not_reported_as_a_missing_daily_level()
    {
        // The first part is downloaded in advance. Deleting it earlier would be pointless, as the
        // download could still bring it back. The copy on the server must go too, or the game
        // would fetch it again.
        _stage.Game.StepUntil(() => IsThere(Level + "_1"));
        File.Delete(_stage.Game.App.Files.DataFolder + Level + "_1.zip");
        _stage.Server.Files.Remove(Level + "_1.zip");
        Request(0);
        _stage.Game.StepUntil(() => _stage.All<AlertPopupView>().Count > 0);
        Assert.Contains(_stage.Events, line => line.Contains("something_wrong"));
    }

    [Fact]
    public void An_error_in_a_level_of_an_ended_event_is_reported_in_the_menu()
    {
        _stage.Game.StepUntil(() => IsThere(Level + "_1"));
        File.Delete(_stage.Game.App.Files.DataFolder + Level + "_1.zip");
        _stage.Server.Files.Remove(Level + "_1.zip");
        // Moves the clock exactly to the end of the event: the shift is the time that is left
        // until FinishDate.
        _stage.Game.TimeShift += Events.CurrentEvent!.FinishDate - LiveOpsTimeManager.Now; // this stage has an event
        Request(0);
        _stage.Game.StepUntil(() => _stage.All<AlertPopupView>().Count > 0);
        // The event is over, so the alert has to appear among the windows of the menu and not
        // among those of the event.
        Assert.IsType<AlertPopupController>(QuorUi.WindowsManager?.GetTop());
        Assert.Null(Events.WindowsManager.GetTop());
    }

    [Fact]
    public void A_player_who_waits_for_an_event_sees_it_as_soon_as_it_has_loaded()
    {
        // Another event, whose levels arrive late.
        var late = _events.Event.DeepClone();
        (late["id"], late["level_pack"]!["id"]) = (8, 82);
        (late["level_pack"]!["url"], late["conditions"]) = ("packs/82.qvr", JsonNode.Parse("""{"levels_need":"1"}"""));
        Offer(late);
        Events.SetEventFinished(7);
        Events.CompleteTutorial(LiveOpsEventType.map);
        _stage.Start();
        // No event is current yet, because the level that event 8 asks for has not been won.
        Assert.Null(Events.CurrentEvent);

        _stage.OpenLevel();
        _stage.Win();
        // The win starts the event, but without its pack it is not initialized.
        Assert.Equal((8, false), (Events.CurrentEvent?.Id, Events.CurrentEvent?.IsInitialized));
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        _stage.Get<LiveOpsUiAdapter>().OpenLoadingScreen();
        _stage.Game.StepSeconds(1);
        Assert.Equal("LoadLevel", _stage.Screen);
        // Only now does the pack arrive, with the same content as pack 72. The player on the
        // loading screen must be taken to the event without doing anything.
        _stage.Server.Files["/cdn/packs/82.qvr"] = _events.Packs["packs/72.qvr"];
        _stage.Game.StepUntil(() => Events.WindowsManager.GetTop() != null, most: 120);
        Assert.Equal(("event_screen", ""), (Events.WindowsManager.GetTop()?.ScreenId, _stage.Screen));
    }

    [Fact]
    public void The_next_event_level_is_downloaded_in_advance_and_deleted_when_it_is_won()
    {
        // The constructor adds only the parts of the first event level, so the first part of the
        // second one has to be put on the server here.
        SmallLevels.Add(_stage.Server, "/ev7/l1_1");
        _stage.Game.StepUntil(() => IsThere(Level + "_1"));
        Play(0);
        _stage.Game.StepUntil(() => IsThere("/ev7/l1_1"));
        _stage.Win();
        // Winning one part is enough to delete its file. The event level as a whole is not
        // complete yet.
        Assert.False(IsThere(Level + "_1"));
    }

    [Fact]
    public void The_levels_of_a_postcard_are_downloaded_together_because_any_may_be_next()
    {
        var postcards = _events.Event.DeepClone();
        (postcards["id"], postcards["seasonal_type"]) = (8, 1);
        Offer(postcards);
        Events.SetEventFinished(7);
        // The first part of each of the five event levels. They must be on the server before the
        // start, and all of them have to arrive without a level being opened.
        string[] levels = [.. Enumerable.Range(0, 5).Select(static number => $"/ev7/l{number}_1")];
        foreach (string level in levels) SmallLevels.Add(_stage.Server, level);
        _stage.Start();
        _stage.Game.StepUntil(() => Array.TrueForAll(levels, IsThere));
    }

    [Fact]
    public void An_event_starts_on_time_while_the_player_changes_scenes()
    {
        // The event starts in five minutes by the clock of the game. The date is written in UTC,
        // as the Z at its end says.
        var later = _events.Event.DeepClone();
        (later["id"], later["conditions"]) = (8, new JsonObject { ["start_date"] = $"{_stage.Game.App.Clock.UtcNow.AddMinutes(5):yyyy-MM-ddTHH:mm:ssZ}" });
        Offer(later);
        Events.SetEventFinished(7);
        _stage.Start();
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        _stage.OpenLevel();
        Assert.Null(Events.CurrentEvent);
        // 320 seconds are more than the five minutes, and they pass inside a level. The start must
        // not depend on the menu being open.
        _stage.Game.StepSeconds(320);
        Assert.Equal(8, Events.CurrentEvent?.Id);
    }

    [Fact]
    public void The_next_event_also_starts_for_a_player_who_left_the_menu_when_the_last_one_ended()
    {
        var next = _events.Event.DeepClone();
        next["id"] = 8;
        // Both events are offered at once, so event 8 is waiting when event 7 ends.
        Offer(_events.Event, next);
        // Completing all levels ends event 7 before its time, and the next start then shows the
        // popup that is closed below.
        foreach (var level in Events.GetAllLevels() ?? []) Events.CurrentEvent?.SetLevelComplete(level.LevelId);
        _stage.Start();
        _stage.Game.Tap("Popup/Buttons/Button");
        // Opening a level right after the popup leaves the menu before event 8 has begun. It must
        // have begun when the player returns.
        _stage.OpenLevel();
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        Assert.Equal(8, Events.CurrentEvent?.Id);
    }

    [Fact]
    public void A_player_whose_clock_was_ahead_for_a_day_still_gets_each_event_on_time()
    {
        // Each visit moves the clock relative to the one before: day 12, back to day 0, then day
        // 9.5. Event 8 is first met with the clock ahead, and the level completed then must still
        // be complete when the event comes at its proper time.
        Visit(12, With("id", 8));
        Events.CurrentEvent?.SetLevelComplete(Level);
        Visit(-12, _events.Event);
        Visit(9.5, With("id", 8));
        Assert.Equal(LiveOpsLevelState.Complete, Events.GetAllLevels()?[0].State);

        void Visit(double days, JsonNode offered)
        {
            Offer(offered);
            _stage.Start(TimeSpan.FromDays(days));
            // The menu must show exactly one banner, for the event that was offered on this visit.
            Assert.Equal((int?)offered["id"], Assert.Single(_stage.All<LiveOpsBannerView>()).EventId);
        }
    }

    [Fact]
    public void A_privacy_notice_opens_only_after_the_popup_about_the_end_of_an_event()
    {
        foreach (var level in Events.GetAllLevels() ?? []) Events.CurrentEvent?.SetLevelComplete(level.LevelId);
        _stage.PrivacyNotice = EPrivacyState.Popup;
        _stage.Start();
        // The two kinds of windows have separate managers. The event's popup is open, while the
        // menu's own manager still has its main screen on top, so the notice has not opened behind
        // the popup.
        Assert.Equal(("all_finished_event_popup", "MainScreenLibrary"), (Events.WindowsManager.GetTop()?.ScreenId, QuorUi.WindowsManager?.GetTop()?.ScreenId));
        Press("Popup/Buttons/Button");
        Assert.IsType<PrivacyNotificationPopupVc>(QuorUi.WindowsManager?.GetTop());
    }

    [Fact]
    public void No_key_starts_a_level_behind_the_popup_about_the_end_of_an_event()
    {
        // One completed level out of several leads to the popup for a partly finished event.
        // Completing all of them would lead to a different one.
        Events.CurrentEvent?.SetLevelComplete(Level);
        _stage.Game.TimeShift += Events.CurrentEvent!.FinishDate - LiveOpsTimeManager.Now; // this stage has an event
        // The popup opens in the frame in which the player comes back.
        _stage.Game.StayInBackground(60);
        // In the menu Enter can press the focused control, so without the popup in front this key
        // might start a level.
        _stage.Game.Type(Key.Enter);
        _stage.Game.StepSeconds(2);
        Assert.Equal(("partially_finished_event_popup", "MainScreenLibrary"), (Events.WindowsManager.GetTop()?.ScreenId, _stage.Screen));
    }

    [Fact]
    public void A_second_click_right_after_back_starts_no_level_behind_the_popup_about_the_end_of_an_event()
    {
        // The kind of menu is chosen before the start, since the start builds the menu.
        _stage.Menu = "classic";
        _stage.Start();
        Events.CompleteTutorial(LiveOpsEventType.map);
        Events.CurrentEvent?.SetLevelComplete(Level);
        _stage.Get<LiveOpsUiAdapter>().CloseStartScreen();
        Events.OpenLiveOpsEventScreen(LiveOpsScreenPlacement.Banner);
        _stage.Game.StepSeconds(2);
        _stage.Game.TimeShift += Events.CurrentEvent!.FinishDate - LiveOpsTimeManager.Now; // this stage has an event
        // The button is looked up by the name of its node and kept, because its position is needed
        // before the clicks are sent.
        var back = _stage.All<Control>().First(static control => control.Node.Name == "back").Node;
        // In this menu the level's button is in the middle.
        foreach (var point in new[] { back.ToScreen(back.Rect.Middle), _stage.Game.App.Screen.Size / 2 })
            foreach (var kind in new[] { InputKind.Down, InputKind.Up }) _stage.Game.App.Input.Push(new InputEvent(kind, Position: point));
        _stage.Game.StepSeconds(2);
        Assert.Equal(("partially_finished_event_popup", "MainScreen"), (Events.WindowsManager.GetTop()?.ScreenId, _stage.Screen));
    }

    [Fact]
    public void After_leaving_an_event_the_keyboard_focus_is_on_its_banner_again()
    {
        Events.CompleteTutorial(LiveOpsEventType.map);
        var (focus, banner) = (_stage.Game.App.Input.Focus, _stage.All<LiveOpsBannerView>()[0].Node);
        // The focus is put on a control inside the banner, so that Enter opens the event and the
        // check at the end has a place to return to.
        focus.Set(banner.GetBelow<Control>());
        _stage.Game.Type(Key.Enter);
        _stage.Game.StepSeconds(2);
        Assert.Equal("event_screen", Events.WindowsManager.GetTop()?.ScreenId);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        Assert.True(focus.Control?.Node.IsWithin(banner));
    }

    [Fact]
    public void A_player_who_replays_a_level_is_told_only_afterwards_that_an_event_has_ended()
    {
        // Opens the popup of a level that was won before. The button tapped further down replays
        // that level.
        ChooseWon();
        Events.CurrentEvent?.SetLevelComplete(Level);
        _stage.Game.StepSeconds(1);
        _stage.Game.TimeShift += Events.CurrentEvent!.FinishDate - LiveOpsTimeManager.Now; // this stage has an event
        _stage.Game.StayInBackground(60);
        _stage.Game.Tap("Buttons/Button");
        WaitForLevel();
        // The event has ended, but the player has already chosen a level, so the popup waits until
        // Escape leads back.
        Assert.Null(Events.WindowsManager.GetTop());
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => Events.WindowsManager.GetTop()?.ScreenId == "partially_finished_event_popup");
    }

    [Fact]
    public void A_player_who_buys_a_level_is_told_only_afterwards_that_an_event_has_ended()
    {
        AskForCrowned();
        Events.CurrentEvent?.SetLevelComplete(Level);
        _stage.Game.TimeShift += Events.CurrentEvent!.FinishDate - LiveOpsTimeManager.Now; // this stage has an event
        _stage.Game.StayInBackground(60);
        // Pays for the level with the coins that AskForCrowned has provided.
        _stage.Press(_stage.All<BuyPremiumLevelPopupView>()[0].Coin);
        WaitForLevel();
        Assert.Null(Events.WindowsManager.GetTop());
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => Events.WindowsManager.GetTop()?.ScreenId == "partially_finished_event_popup");
    }

    [Fact]
    public void The_notifications_of_an_event_are_planned_when_the_player_leaves()
    {
        // Losing the focus counts as leaving. The text is then looked up in the saved preferences,
        // where the planned notifications are kept.
        _stage.Game.App.SetFocus(false);
        Assert.Contains("There is more to find", _stage.Game.App.Preferences.GetText("device.notifications"));
    }

    /// <summary>
    /// Event 7 is the one on offer. A link that names it is followed even if it names a second
    /// event too, while a link that names only event 8, or is of another kind, leads to the menu.
    /// </summary>
    [Theory]
    [InlineData("game://liveops?eventid=7", true)]
    [InlineData("game://liveops?eventid=7&eventid=8", true)]
    [InlineData("game://liveops?eventid=8", false)]
    [InlineData("game://universal?eventtype=universal", false)]
    public void A_link_opens_the_event_that_it_names(string link, bool isMeant)
    {
        // The link is set before the game opens, so it is part of the start and does not arrive in
        // a running game.
        _stage.Link = link;
        _stage.Open();
        // Waits for either outcome, so that the cases in which the link is not followed come to an
        // end as well.
        _stage.Game.StepUntil(() => HaveBegun && (Events.WindowsManager.GetTop() != null || _stage.Screen == "MainScreenLibrary"));
        Assert.Equal(isMeant ? "event_screen" : null, Events.WindowsManager.GetTop()?.ScreenId);
    }

    [Theory]
    [InlineData("settings", true)]
    [InlineData("settings that are just coming", true)]
    [InlineData("calendar", true)]
    [InlineData("calendar after a level", true)]
    [InlineData("level", false)]
    [InlineData("level from the calendar", false)]
    [InlineData("settings in a level", false)]
    [InlineData("ad before a level", false)]
    public void A_link_opens_the_event_from_every_screen_except_a_level(string where, bool isFollowed)
    {
        // The name of the case controls the steps, and the order of the branches matters. "ad
        // before a level" also ends with "level" but must not open one here. "calendar after a
        // level" and "settings in a level" do reach the last branch, and later steps then win the
        // level or tap the gear.
        if (where.StartsWith("ad"))
        {
            _stage.InterstitialPause = 0;
            _stage.Start();
            _stage.Get<AdvertiseManager>().ShowInterstitial(AdsPlacements.game_start, GameModeType.Default);
        }
        else if (where == "level from the calendar")
        {
            _stage.Get<DailyChallengeController>().OpenCalendar(ShowCalendarPlacement.start_screen);
            _stage.Get<DailyChallengeAppStateSender>().RequestLevelStart(DateHelper.Now, PlayClickSource.calendar);
            WaitForLevel();
        }
        else if (where.EndsWith("level")) _stage.OpenLevel();
        // With the tutorial done, the link leads straight to the event's screen, which is what the
        // check expects.
        Events.CompleteTutorial(Events.CurrentEvent!.EventType); // the server offers an event
        if (where == "calendar after a level") _stage.Win();
        if (where.StartsWith("settings")) _stage.Game.Tap("gear");
        if (where.StartsWith("calendar")) _stage.Get<DailyChallengeController>().OpenCalendar(ShowCalendarPlacement.start_screen);
        // In the case of the settings that are just coming, the link arrives without this pause,
        // while their window is still opening.
        if (!where.EndsWith("coming")) _stage.Game.StepSeconds(1);
        string screen = _stage.Screen;
        _stage.Game.App.Device.OpenLink("game://liveops");
        _stage.Game.StepSeconds(1);
        Assert.Equal((isFollowed ? "event_screen" : null, isFollowed ? "" : screen), (Events.WindowsManager.GetTop()?.ScreenId, _stage.Screen));
        // The calendar must be closed when the event opens, or it would still be there behind it.
        Assert.Null(_stage.Get<DailyChallengeController>().WindowsManager.GetTop());
        if (isFollowed)
        {
            _stage.Game.Type(Key.Escape);
            _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        }
        // The next menu must not follow the link again.
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Game.StepSeconds(3);
        Assert.Equal("MainScreenLibrary", _stage.Screen);
    }

    /// <summary>The menu stays visible for a moment after a level was chosen, and the player may click the link just then.</summary>
    [Theory]
    [InlineData("new")]
    [InlineData("won")]
    [InlineData("crowned")]
    public void A_link_right_after_choosing_a_level_opens_nothing_over_the_level(string kind)
    {
        // A new level starts with the first tap. For a won or a crowned one, a popup opens first,
        // and its button is tapped below.
        if (kind == "won") ChooseWon();
        else if (kind == "crowned") AskForCrowned();
        else Choose(0);
        Events.CompleteTutorial(Events.CurrentEvent!.EventType); // the server offers an event
        if (kind != "new")
        {
            _stage.Game.StepSeconds(1);
            _stage.Game.Tap("Buttons/Button");
        }
        // Three steps are few enough for the link to arrive while the chosen level is still on its
        // way.
        _stage.Game.Step(3);
        _stage.Game.App.Device.OpenLink("game://liveops");
        WaitForLevel();
        Assert.Null(Events.WindowsManager.GetTop());
    }

    [Theory]
    [InlineData("a second click")]
    [InlineData("a click in the event's level")]
    public void A_link_to_an_event_that_is_already_open_does_not_open_it_again(string what)
    {
        // Without this the tutorial would lie over the event's screen.
        Events.CompleteTutorial(Events.CurrentEvent!.EventType); // the server offers an event
        if (what == "a second click") _stage.Game.App.Device.OpenLink("game://liveops");
        else Play(0);
        _stage.Game.StepSeconds(1);
        _stage.Game.App.Device.OpenLink("game://liveops");
        if (what != "a second click") _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => Events.WindowsManager.GetTop()?.ScreenId == "event_screen");
        _stage.Game.StepSeconds(1);
        // A single Escape must lead back to the menu. If the link had opened the screen twice,
        // another one would still be there.
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        // Loading the menu again shows that the second link is not kept and followed later.
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Game.StepSeconds(3);
        Assert.Equal("MainScreenLibrary", _stage.Screen);
    }

    /// <summary>The game saves the events that were offered last, and the next start begins with them.</summary>
    [Theory]
    [InlineData("null")]
    [InlineData("7")]
    [InlineData("{'duration':1e30}")]
    [InlineData("{'conditions':{'start_date':'9999-12-31'}}")]
    [InlineData("{'conditions':{'start_date':'0001-01-01T00:00:00Z'},'duration':-2147483648}")]
    [InlineData("{'conditions':{'days_since_install':'2147483647'}}")]
    [InlineData("{'conditions':{'max_days_after_install':'2147483647','start_date':'9999-12-31T23:59:59Z'},'start_event':true}")]
    public void An_event_with_invalid_data_does_not_block_the_others(string odd)
    {
        // The cases use single quotes to stay readable, and JSON needs double ones.
        var entry = JsonNode.Parse(odd.Replace('\'', '"'));
        // An object changes single fields of an otherwise valid event 9. The entries null and 7
        // are no objects and are offered as they are.
        if (entry is JsonObject changes)
        {
            entry = With("id", 9);
            // A JsonNode can have only one parent, so the value is cloned before it goes into
            // another object.
            foreach (var (name, value) in changes) entry[name] = value?.DeepClone();
        }
        Events.SetEventFinished(7);
        // The first start meets the odd entry alone and saves it. The second start begins with
        // that saved entry and must still reach the menu with event 8.
        Offer(entry);
        _stage.Start();
        Offer(entry, With("id", 8));
        _stage.Start();
        Assert.Equal(("MainScreenLibrary", 8), (_stage.Screen, Events.CurrentEvent?.Id));
    }

    [Fact]
    public void Invalid_levels_in_a_pack_do_not_block_the_others()
    {
        // Each list mixes entries that are null or lack their values with one that is usable. What
        // remains is one event level with a single part, so one win is enough to win the whole
        // event.
        _stage.Server.Files["/cdn/packs/82.qvr"] = EventServer.Write(new Dictionary<string, string>
        {
            ["LiveOpsSequence"] = """{"Levels":[null,{"S":0},{"S":0,"Id":null},{"S":0,"D":1,"Id":"/ev7/l0"}],"Rewards":[null,{"type":null},{"type":"Hint","level":1,"value":3}]}""",
            ["content_main"] = """{"levels":[null,{"url":null},{"url":"/ev7/l0_1","v":1}]}""",
        });
        var next = With("id", 8);
        next["level_pack"] = JsonNode.Parse("""{"id":82,"updated_at":"2025-01-10T09:00:00Z","url":"packs/82.qvr"}""");
        Events.SetEventFinished(7);
        Offer(next);
        _stage.Start();
        Game.RequestLevelStart(new PlayRequestData(82, Level, 1, 1, 0));
        WaitForLevel();
        _stage.Win();
        Assert.Equal((8, LiveOpsEventState.Won), (Events.CurrentEvent?.Id, Events.CurrentEvent?.State));
    }

    /// <summary>
    /// Changes a copy, so the event that the other helpers and later offers use stays as it was.
    /// </summary>
    private JsonNode With(string name, JsonNode value)
    {
        var changed = _events.Event.DeepClone();
        changed[name] = value;
        return changed;
    }

    /// <summary>
    /// Looks for the downloaded copy of the level on the device, not for the one on the server.
    /// </summary>
    private bool IsThere(string level) => _stage.Get<DownloadLevelController>().Exists(new Level(level, isLocal: false, version: 1));

    /// <summary>
    /// Replaces the whole list that the server offers. The events are cloned because a JsonNode can
    /// belong to only one parent, and a null entry stays null in the list.
    /// </summary>
    private void Offer(params JsonNode?[] events) =>
        _stage.Server.Files["/liveops/api/v1/event"] = Encoding.UTF8.GetBytes(
            new JsonObject { ["content"] = new JsonArray([.. events.Select(static ev => ev?.DeepClone())]) }.ToJsonString());

    /// <summary>
    /// Asks for the first event level of pack 72. The progress decides which part opens, for
    /// example 0.5 the third of four.
    /// </summary>
    private void Request(float progress) => Game.RequestLevelStart(new PlayRequestData(72, Level, 1, 1, progress));

    private void Play(float progress)
    {
        Request(progress);
        WaitForLevel();
    }

    /// <summary>
    /// The second after the tap gives windows time to open or close before the next check.
    /// </summary>
    private void Press(string name)
    {
        _stage.Game.Tap(name);
        _stage.Game.StepSeconds(1);
    }

    /// <summary>
    /// At position 2 the level with index 1 already lies behind the player. The restart makes the
    /// menu show the new position.
    /// </summary>
    private void ChooseWon()
    {
        _stage.Get<DefaultProgressManager>().DebugSetPosition(2);
        _stage.Start();
        Choose(1);
    }

    private void Choose(int index)
    {
        var level = _stage.All<ScrollItemLevelPreview>().First(item => item.Level?.Index == index).Node;
        // The middle of the preview is converted to screen coordinates, because a tap is given a
        // point on the screen.
        _stage.Game.TapAt(level.ToScreen(level.Rect.Middle));
    }

    /// <summary>
    /// Position and coins are set before the restart, so the menu is built with them. The first
    /// button inside the first premium level opens the popup that offers to sell it.
    /// </summary>
    private void AskForCrowned()
    {
        _stage.Get<DefaultProgressManager>().DebugSetPosition(7);
        _stage.Get<MerchantInventory>().Set(ProductsHelper.Coins, 20);
        _stage.Start();
        _stage.Press(_stage.All<ScrollItemLevelPreview>().First(static item => item.Level is { IsPremium: true }).Node.AllBelow<SimpleButton>()[0]);
        _stage.Game.StepSeconds(1);
    }

    private void WaitForLevel()
    {
        _stage.Game.StepSeconds(0.5);
        // A level is ready only when the mode says so, its controller has at least one image
        // status and the images are initialized. While scenes change there may be no controller,
        // and the pattern then gives false, so the wait goes on.
        _stage.Game.StepUntil(
            () => _stage.Get<GameModeController>().IsPlayingLevel && ProjectContext.GetInstance<GameController>() is { ImageStatuses.Count: > 0 } level
                && level.GameWindow.GameImagesController.IsInit);
        _stage.Game.StepSeconds(1);
    }
}
