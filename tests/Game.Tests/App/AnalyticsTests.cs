/*
 * Checks the exact text of the analytics events that reach the log file of the app. A test either
 * calls TwinsightAnalytics or PictavoAnalytics directly or plays levels through ModesStage, and
 * then reads the Events property. Counters, levels and player data belong to the stage, so values
 * set there show up in the events. Reading Events also empties the log, so a test that needs the
 * events twice must keep the result.
 */
namespace Twinsight.Game.Tests;

/// <summary>Tests the names and parameters of the analytics events.</summary>
public sealed class AnalyticsTests : IDisposable
{
    private readonly ModesStage _stage = new("emh");
    private readonly TwinsightAnalytics _analytics;

    public AnalyticsTests()
    {
        _analytics = new TwinsightAnalytics(_stage.Player.Counter, _stage.Player.Settings(), _stage.Content, _stage.Player.Data,
            new MerchantInventory(new Products(ProductsHelper.Coins), _stage.Player.Data));
        _stage.Game.App.Preferences.SetInt("device.consent", 1);
    }

    /// <summary>
    /// Returns the events since the last read, because the file is deleted after reading; without a
    /// file the result is empty. The text up to the first space of each line is dropped, which
    /// leaves the event's name and parameters.
    /// </summary>
    private string[] Events
    {
        get
        {
            string file = Path.Combine(_stage.Game.App.Files.Folder, "logs", "events.log");
            if (!File.Exists(file)) return [];
            string[] lines = File.ReadAllLines(file);
            File.Delete(file);
            return [.. lines.Select(line => line[(line.IndexOf(' ') + 1)..])];
        }
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_events_of_a_level_have_fixed_parameters_in_a_fixed_order()
    {
        var level = new Level("/2", false, 4) { d = "m" };
        _analytics.StartSource = "library";
        // The quit and finish events take their hints and time from these counters, as "hint":2
        // and "time_1s":61. The continue event has the 9 seconds of its own argument instead.
        _stage.Player.Counter.Set(Counters.HintsCount, level, GameModeType.Default, 2);
        _stage.Player.Counter.Set(Counters.TimeInS, level, GameModeType.Default, 61);
        // An empty placement falls back to StartSource, so this event says "library". The next
        // call names "menu" itself, and its last argument turns the event into g_game_continue.
        _analytics.SendGameStartEvent(level, GameModeType.Default, 1, 2, 3, "", false);
        _analytics.SendGameStartEvent(level, GameModeType.Default, 1, 2, 3, "menu", true);
        _analytics.SendGameContinueEvent(level, 2, GameModeType.Default, 9, 3);
        _analytics.SendGameQuitEvent("back", level, 2, 3, GameModeType.Default, 3, 7, "");
        _analytics.SendGameFinishEvent(level, GameModeType.Default, 2, 3, false, 7, 7, 1, 0);
        // Without a level no event is sent, so six calls leave five events.
        _analytics.SendGameQuitEvent("back", null, 2, 3, GameModeType.Default, 3, 7, "");
        // Four of the five events share this run of parameters. The one from SendGameContinueEvent
        // has them in another order and is written out in full.
        const string kind = "\"game_number_open\":0,\"game_number_complete\":0,\"mode\":\"default\",\"mode_id\":0,\"submode_id\":2,\"finished_cnt\":3,\"type\":\"\",\"difficulty\":\"medium\",\"category\":\"\"";
        Assert.Equal(
        [
            $$"""g_game_start {"content_id":"/2","level_num":3,"pack_id":1,"balance":4,"placement":"library",{{kind}},"timer":1}""",
            $$"""g_game_continue {"content_id":"/2","level_num":3,"pack_id":1,"balance":4,"placement":"menu",{{kind}},"timer":1}""",
            """g_game_continue {"placement":"library","content_id":"/2","level_num":3,"balance":4,"time_1s":9,"game_number_open":0,"game_number_complete":0,"mode":"default","mode_id":0,"difficulty":"medium","submode_id":2,"category":"","finished_cnt":3,"timer":1}""",
            $$"""g_game_quit {"placement":"library","reason":"back","content_id":"/2","level_num":3,"balance":4,"hint":2,"booster":0,"mistakes":0,"time_1s":61,"progress":3,"progress_total":7,"progress_percentage":"0.43",{{kind}},"timer":1}""",
            $$"""g_game_finish {"placement":"library","content_id":"/2","level_num":3,"balance":4,"hint":2,"booster":0,"mistakes":0,"time_1s":61,"progress":7,"progress_total":7,"progress_percentage":"1.00",{{kind}},"status":"lose","coins_get":0,"coins_volume":0,"score":"","target_score":"","multiplier":"","timer":1,"spins":1}""",
        ], Events);
    }

    [Fact]
    public void The_finish_event_of_the_tutorial_has_the_time_that_it_took()
    {
        _stage.Play(GameModeType.Tutorial);
        // The time is stored for the tutorial's current level after play has begun and before the
        // finish, which is when the event reads it.
        _stage.Player.Counter.Set(Counters.TimeInS, _stage.Tutorial.Actual, GameModeType.Tutorial, 40);
        _stage.Modes.FinishGame(true);
        Assert.Contains("\"time_1s\":40,", Events.Single(line => line.StartsWith("g_game_finish", StringComparison.Ordinal)));
    }

    /// <summary>
    /// Coins need both the coins mode and a default game. When either is missing, the event must
    /// still have the parameter, with 0.
    /// </summary>
    [Theory]
    [InlineData(true, GameModeType.Default, 17)]
    [InlineData(true, GameModeType.Replay, 0)]
    [InlineData(false, GameModeType.Default, 0)]
    public void The_finish_event_of_a_level_has_the_coins_that_the_player_gets(bool hasCoins, GameModeType mode, int coins)
    {
        DevicePrefsManager.IsCoinsMode = hasCoins;
        _stage.Player.Data.SetInt(GameplaySettingsProvider.WinsForCoinsKey, 7);
        // Gives the replay case a level to win; the other cases don't play one from the replays.
        _stage.Replays.SetCurrentLevel(_stage.Content.TwsLevels?.levels?[0]);
        _stage.Win(mode);
        Assert.Contains($"\"coins_get\":{coins},", Events.Single(static line => line.StartsWith("g_game_finish", StringComparison.Ordinal)));
    }

    [Fact]
    public void The_end_of_the_ladder_is_reported_before_the_finish_of_its_last_level()
    {
        // The tutorial and the three levels of the ladder.
        for (int i = 0; i < 4; i++) _stage.Win();
        // The events are kept in an array because a second read of the property would find the log
        // empty.
        string[] ends = [.. Events.Where(line => line.Contains("_finish"))];
        // The fourth win ends the ladder, so g_content_finish stands before the last g_game_finish
        // and after the three earlier ones.
        Assert.Equal(["g_game_finish", "g_game_finish", "g_game_finish", "g_content_finish", "g_game_finish"], ends.Select(line => line.Split(' ')[0]));
        Assert.EndsWith(
            """ {"game_number_open":4,"game_number_complete":4,"content_type":"","difficulty":"all","mode":"default","mode_id":0,"submode_id":""}""", ends[3]);

        _stage.Premium.SetCurrentLevel(_stage.Content.PremiumLevels?.levels?[0]);
        // The earlier read removed the ladder's events, so Single finds just the one that these
        // three premium wins cause.
        for (int i = 0; i < 3; i++) _stage.Win(GameModeType.Premium);
        Assert.EndsWith("""
            "difficulty":"","mode":"default","mode_id":0,"submode_id":"premium"}
            """, Events.Single(line => line.StartsWith("g_content_finish", StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData(4, "")]
    [InlineData(30, "every5game every10game every30game solved30")]
    [InlineData(75, "every5game every75game solved75")]
    public void Round_numbers_of_finished_pictures_are_reported(int total, string events)
    {
        // The total is the sum of both counters: for 30, 29 levels and 1 picture of pieces. As 30
        // is divisible by 5, 10 and 30, it reports all three and solved30; 75 is divisible by 5
        // and 75 but not by 10 or 30.
        _stage.Player.Counter.SetSingle(Counters.LevelCompleteCount, total - 1);
        _stage.Player.Counter.SetSingle(Counters.PictavoLevelCompleteCount, 1);
        _analytics.SendPictureCompletedEvent();
        Assert.Equal(events, string.Join(' ', Events.Select(line => line.Replace(" {}", ""))));
    }

    /// <summary>
    /// The second value sets the state: 0 is new, 2 is in progress and 3 is completed. For a past
    /// day dayDif is negative, but monthDif counts past months as a positive number.
    /// </summary>
    [Theory]
    [InlineData("2026-05-15", 0, """{"day":"current","dayDif":"0","month":"current","monthDif":"0","state":"new","progress":"0.13","available":"0.48"}""")]
    [InlineData("2026-05-14", 2, """{"day":"past","dayDif":"-1","month":"current","monthDif":"0","state":"inprogress","progress":"0.13","available":"0.48"}""")]
    [InlineData("2025-02-28", 3, """{"day":"past","dayDif":"-441","month":"past","monthDif":"15","state":"completed","progress":"0.14","available":"1.00"}""")]
    public void The_start_event_of_a_daily_level_describes_its_day(string date, int done, string parameters)
    {
        // The 4 is divided by the days of the level's month: 4/31 gives 0.13 and 4/28 gives 0.14.
        // The available share is today's day in the current month, 15/31 = 0.48, even for
        // yesterday's level, and 1.00 for a past month.
        _analytics.SendDcGameStart(DateTime.Parse(date), done, 4, new Level("/d", false, 1));
        Assert.Equal(["dc_game_start " + parameters], Events);
    }

    [Fact]
    public void Error_events_leave_out_empty_values_and_cut_long_ones()
    {
        // The two empty arguments leave no parameter behind, and the message of 200 characters is
        // cut to 127.
        _analytics.GameDataError("file", "no_data", "", new string('x', 200), "game", "");
        Assert.Equal([$$"""game_handled_exception {"source":"file","reason":"no_data","module":"game","message":"{{new string('x', 127)}}"}"""], Events);
    }

    [Fact]
    public void Events_of_picture_pieces_have_the_same_form_as_those_of_levels()
    {
        // Sends through the same analytics object, so its events land in the same log and can be
        // read with Events.
        var pieces = new PictavoAnalytics(_analytics, _stage.Player.Counter) { StartSource = "art" };
        var level = new Level("/art/1", false, 2) { Index = 6 };
        pieces.SendGameStartEvent(level, 20, false);
        // The 8 becomes "mistakes" and the true becomes "swipe_deck":1, while "level_num" is the
        // Index of the level, 6.
        pieces.SendGameQuitEvent("back", level, 20, 5, 8, true);
        pieces.SendGameFinishEvent(level, 20, 20, 8);
        string[] events = Events;
        Assert.EndsWith("\"timer\":1,\"progress_total\":20,\"keys_all\":0}", events[0]);
        Assert.Contains("\"level_num\":6,", events[1]);
        Assert.Contains("\"mistakes\":8,", events[1]);
        Assert.EndsWith("\"keys_all\":0,\"swipe_deck\":1}", events[1]);
        Assert.Contains("\"status\":\"lose\",\"coins_get\":0,", events[2]);
    }
}
