using System.Text.Json.Nodes;

namespace Twinsight.LiveOps.Tests;

public sealed class EventTests : IDisposable
{
    private readonly EventsStage _stage = new();

    public void Dispose() => _stage.Dispose();

    private LiveOpsEventProgress Saved => _stage.GetProgress<LiveOpsEventProgress>(7) ?? new LiveOpsEventProgress();

    private IReadOnlyList<LiveOpsLevel> Levels => _stage.Events.GetAllLevels() ?? [];

    [Fact]
    public void A_new_event_starts_with_its_first_level_unlocked()
    {
        _stage.Start();
        Assert.Equal(InitState.Initialized, _stage.Event.InitState);
        Assert.Contains(_stage.Told, line => line.StartsWith("liveops_state") && line.Contains("\"state\":\"active\""));
        Assert.Contains("ready", _stage.Heard);
        Assert.Equal(LiveOpsEventState.Started, Saved.State);
        Assert.Equal(TimeSpan.FromDays(7), LiveOpsTimeManager.FromLiveopsLong(Saved.FinishTimeLong) - LiveOpsTimeManager.FromLiveopsLong(Saved.StartTimeLong));
        Assert.Equal([LiveOpsLevelState.Unlocked, .. Enumerable.Repeat(LiveOpsLevelState.Locked, 9)], Levels.Select(level => level.State));
        Assert.Equal(("Lantern Island", "6d 23h"), (LiveOpsLocalization.GetTranslation(LiveOpsLKeys.liveops_title),
            LiveOpsLocalization.FormatTimer(_stage.Event.FinishDate - LiveOpsTimeManager.Now)));

        _stage.Report("/ev7/l0", 0.5f);
        Assert.Equal((LiveOpsLevelState.Played, 0.5f), (Levels[0].State, Levels[0].Progress));
        _stage.Win(0);
        Assert.Equal([LiveOpsLevelState.Complete, LiveOpsLevelState.Unlocked, LiveOpsLevelState.Locked], Levels.Take(3).Select(level => level.State));
        Assert.Equal(Levels.Select(level => level.State), _stage.GetProgress<MapProgress>(7)?.Levels.Select(level => level.State));

        _stage.Start();
        Assert.Equal((7, LiveOpsLevelState.Complete), (_stage.Event.Id, Levels[0].State));
    }

    [Fact]
    public void Rewards_are_given_during_the_event_and_the_last_level_wins_it()
    {
        _stage.Start();
        _stage.Heard.Clear();
        for (int i = 0; i < 10; i++)
        {
            Assert.Equal(LiveOpsEventState.Started, _stage.Event.State);
            _stage.Win(i);
        }
        Assert.Equal((LiveOpsEventState.Won, 2), (Saved.State, Saved.EventStage));
        Assert.Equal(["Medal 701", "Hint -1 3", "Medal 702", "Medal 703"], _stage.Heard);
        var gold = Saved.NotVisitedReward![0].GetGraphicData()!; // the medal has just been won
        Assert.Equal((RewardValue.Gold, "spring", "gold", 71), (gold.RewardValue, gold.LocalPrefix, gold.Name, gold.PackId));
        Assert.Equal([701, 702], gold.IdsToHide);
        Assert.NotNull(gold.GetSprite());
        Assert.Contains(_stage.Told, line => line.StartsWith("liveops_finish") && line.Contains("\"type\":\"map\",\"reason\":\"win\",\"stage\":2"));
        Assert.Contains(_stage.Told, line => line == """
            liveops_level_finish {"id":"spring_map","uid":7,"module_ver":"2.4.13","level_num":1,"level_id":"/ev7/l0_1","difficulty_level":1,"time_1s":12,"loc":"1,1","boosters":"{\\\"hints\\\":1,\\\"add_time\\\":0}","segment_id":0}
            """.Trim());
        Assert.Equal(2, _stage.Told.Count(line => line.StartsWith("liveops_stage_finish")));

        _stage.Events.SetEventFinished(8);
        Assert.NotNull(_stage.Events.CurrentEvent);
        _stage.Events.SetEventFinished(7);
        Assert.Null(_stage.Events.CurrentEvent);
        _stage.Start();
        Assert.Null(_stage.Events.CurrentEvent);
    }

    [Fact]
    public void A_missing_record_of_an_earlier_event_does_not_block_the_next_one()
    {
        _stage.Server.Events = [];
        _stage.Start();
        _stage.Game.App.Preferences.SetText("liveops_state_2.3", "{\"Events\":[{\"Uid\":6,\"SegmentId\":0}]}");
        _stage.Server.Events = [_stage.Server.Event.DeepClone()];
        _stage.Start();
        Assert.Equal(7, _stage.Events.CurrentEvent?.Id);
    }

    [Fact]
    public void In_a_game_that_is_never_closed_a_new_event_follows_the_last_one()
    {
        _stage.Start();
        var next = _stage.Server.Event.DeepClone();
        next["id"] = 8;
        _stage.Server.Events = [next];
        _stage.StayAway(TimeSpan.FromDays(8));
        _stage.Events.SetEventFinished(7);
        _stage.Game.Step(20);
        Assert.Equal(8, _stage.Events.CurrentEventId);
    }

    [Theory]
    [InlineData(0, LiveOpsEventState.Missed)]
    [InlineData(1, LiveOpsEventState.Lost)]
    public void An_event_ends_while_the_player_is_away(int won, LiveOpsEventState end)
    {
        _stage.Start();
        for (int i = 0; i < won; i++) _stage.Win(i);
        _stage.StayAway(TimeSpan.FromDays(7) + TimeSpan.FromMinutes(1));
        // A level that has already been started may still be finished.
        Assert.Equal(LiveOpsEventState.Started, Saved.State);
        _stage.StayAway(TimeSpan.FromDays(2));
        Assert.Equal(end, Saved.State);
        Assert.Equal(Saved.FinishTimeLong, Saved.ActualFinishTimeLong);
    }

    [Theory]
    // After 8 days the player has not yet seen the end of the event; after 10 days the next event has started.
    [InlineData(8)]
    [InlineData(10)]
    public void An_event_that_ended_because_the_clock_was_ahead_continues_when_the_clock_is_right(int daysAhead)
    {
        _stage.Start();
        _stage.Event.SetCustomValue(LiveOpsEventProgress.BannerShown, null);
        _stage.Win(0);
        var next = _stage.Server.Event.DeepClone();
        next["id"] = 8;
        _stage.Server.Events = [next];
        _stage.Start(TimeSpan.FromDays(daysAhead));
        Assert.Equal((LiveOpsEventState.Lost, daysAhead == 8 ? 7 : 8), (Saved.State, _stage.Event.Id));

        // The server still offers an event that the game asks for.
        _stage.Server.Events = [_stage.Server.Event.DeepClone(), next.DeepClone()];
        _stage.Server.Requests.Clear();
        _stage.Start(TimeSpan.FromDays(1 - daysAhead));
        Assert.Contains("cached=7", _stage.Server.Requests[0]);
        Assert.Equal((7, LiveOpsEventState.Started), (_stage.Event.Id, _stage.Event.State));
        _stage.Win(1);
        Assert.Equal([LiveOpsLevelState.Complete, LiveOpsLevelState.Complete, LiveOpsLevelState.Unlocked], Levels.Take(3).Select(level => level.State));

        _stage.Start(TimeSpan.FromDays(9));
        Assert.Equal((LiveOpsEventState.Lost, 8), (Saved.State, _stage.Event.Id));
    }

    /// <summary>At the earlier date the server offers another event, or none.</summary>
    [Theory]
    [InlineData(1, 8)]
    [InlineData(3, 8)]
    [InlineData(1, -1)]
    [InlineData(3, -1)]
    public void An_event_waits_while_the_clock_is_behind(int starts, int meanwhile)
    {
        _stage.Start();
        _stage.Win(0);
        var begun = _stage.Server.Event.DeepClone();
        var earlier = begun.DeepClone();
        earlier["id"] = 8;
        _stage.Server.Events = meanwhile < 0 ? [] : [earlier];
        for (int i = 0; i < starts; i++) _stage.Start(TimeSpan.FromDays(i == 0 ? -20 : 0));
        Assert.Equal(meanwhile, _stage.Events.CurrentEventId);
        _stage.Server.Events = [begun, earlier.DeepClone()];
        _stage.Start(TimeSpan.FromDays(21));
        Assert.Equal((7, LiveOpsEventState.Started), (_stage.Event.Id, _stage.Event.State));
        Assert.Equal([LiveOpsLevelState.Complete, LiveOpsLevelState.Unlocked], Levels.Take(2).Select(level => level.State));
    }

    [Fact]
    public void An_event_started_with_a_clock_far_ahead_does_not_block_other_events()
    {
        _stage.Start(TimeSpan.FromDays(400));
        _stage.Server.Events = [_stage.Server.Event.DeepClone()];
        _stage.Server.Events[0]!["id"] = 8;
        _stage.Start(TimeSpan.FromDays(-400));
        Assert.Equal(8, _stage.Event.Id);
        _stage.Server.Requests.Clear();
        _stage.Start();
        Assert.Equal((8, true), (_stage.Event.Id, _stage.Server.Requests[0].Contains("cached=8")));
    }

    /// <summary>In the meantime the player has another event, or none.</summary>
    [Theory]
    [InlineData(12, true)]
    [InlineData(12, false)]
    // The clock was more than a year ahead.
    [InlineData(400, false)]
    public void An_event_started_with_a_clock_ahead_continues_when_the_server_offers_it_again(int daysAhead, bool hasAnother)
    {
        _stage.Start(TimeSpan.FromDays(daysAhead));
        _stage.Win(0);
        var begun = _stage.Server.Event.DeepClone();
        var another = begun.DeepClone();
        another["id"] = 8;
        _stage.Server.Events = hasAnother ? [another] : [];
        _stage.Start(TimeSpan.FromDays(-daysAhead));
        Assert.Equal(hasAnother ? 8 : -1, _stage.Events.CurrentEventId);
        _stage.Events.SetEventFinished(8);

        _stage.Server.Events = [begun];
        _stage.Start(TimeSpan.FromDays(7));
        Assert.Equal((7, LiveOpsEventState.Started), (_stage.Event.Id, _stage.Event.State));
        Assert.Equal([LiveOpsLevelState.Complete, LiveOpsLevelState.Unlocked], Levels.Take(2).Select(level => level.State));
        Assert.InRange(_stage.Event.FinishDate - LiveOpsTimeManager.Now, TimeSpan.FromDays(6.9), TimeSpan.FromDays(14));
        _stage.Start();
        Assert.Equal(7, _stage.Event.Id);
    }

    [Fact]
    public void A_waiting_event_does_not_shorten_the_current_one()
    {
        _stage.Start(TimeSpan.FromDays(12));
        var begun = _stage.Server.Event.DeepClone();
        var another = begun.DeepClone();
        another["id"] = 8;
        _stage.Server.Events = [another];
        _stage.Start(TimeSpan.FromDays(-2));
        _stage.Server.Events = [another.DeepClone(), begun];
        _stage.Start(TimeSpan.FromDays(1));
        Assert.Equal(8, _stage.Event.Id);
    }

    [Fact]
    public void An_event_that_ended_because_the_clock_was_changed_while_the_game_ran_continues()
    {
        _stage.Start();
        _stage.Win(0);
        var begun = _stage.Server.Event.DeepClone();
        var next = begun.DeepClone();
        next["id"] = 8;
        _stage.Server.Events = [next];
        _stage.StayAway(TimeSpan.FromDays(20));
        _stage.BeginSession();
        _stage.Start();
        Assert.Equal(8, _stage.Event.Id);
        _stage.Server.Events = [begun];
        _stage.Start(TimeSpan.FromDays(-20));
        Assert.Equal((7, LiveOpsEventState.Started), (_stage.Event.Id, _stage.Event.State));
    }

    [Fact]
    public void An_event_started_while_the_clock_was_behind_does_not_end_when_it_is_corrected()
    {
        _stage.Server.Event["conditions"] = JsonNode.Parse("""{"levels_need":"6"}""");
        _stage.Start();
        _stage.StayAway(TimeSpan.FromDays(-10));
        _stage.WinOther();
        _stage.Start(TimeSpan.FromDays(10));
        Assert.Equal(LiveOpsEventState.Started, _stage.Event.State);
    }

    /// <summary>Without this request the server could offer another event instead.</summary>
    [Fact]
    public void The_server_is_asked_to_keep_an_event_that_could_not_start_yet()
    {
        _stage.Server.FailingAddress = "packs/75";
        _stage.Start();
        Assert.Equal(LiveOpsEventState.Idle, _stage.Event.State);
        _stage.Server.FailingAddress = "-";
        _stage.Server.Requests.Clear();
        _stage.Start();
        Assert.Contains(_stage.Server.Requests, static path => path.Contains("cached=7"));
        Assert.Equal(LiveOpsEventState.Started, _stage.Event.State);
    }

    [Theory]
    [InlineData("2026-05-01T09:00:00Z", 0, false)]
    [InlineData("2026-05-14T09:00:00Z", 0, true)]
    [InlineData("2026-05-20T09:00:00Z", 0, true)]
    // Too little of the event's time is left for a new player.
    [InlineData("2026-05-10T09:00:00Z", 345600, false)]
    public void An_event_whose_date_has_passed_only_with_a_clock_ahead_still_starts_on_that_date(string date, int leastTime, bool isComing)
    {
        _stage.Server.Event["conditions"] = JsonNode.Parse($$"""{"start_date":"{{date}}"}""");
        _stage.Server.Event["duration_min"] = leastTime;
        _stage.Start(TimeSpan.FromDays(400));
        Assert.Null(_stage.Events.CurrentEvent);
        _stage.Start(TimeSpan.FromDays(-400));
        _stage.Game.StepSeconds(10);
        _stage.StayAway(TimeSpan.FromDays(6));
        Assert.Equal(isComing, _stage.Events.CurrentEvent != null);
    }

    [Fact]
    public void Postcard_levels_can_be_played_in_any_order()
    {
        _stage.Server.Event["seasonal_type"] = 1;
        _stage.Start();
        Assert.All(Levels, level => Assert.Equal(LiveOpsLevelState.Unlocked, level.State));
        Assert.Equal((2, 1), _stage.Event.GetLevelLocation(Levels[6]));
        _stage.Heard.Clear();
        _stage.Win(8);
        _stage.Win(3);
        Assert.Equal(["Postcard 701"], _stage.Heard);
        Assert.Equal((1, 0), (Saved.NotVisitedReward?[0].GetGraphicData()?.FrameStyle, Saved.EventStage));

        // The newer package has one more level on the first card, which is already completed.
        foreach (int i in new[] { 0, 1, 2, 4 }) _stage.Win(i);
        Assert.Equal(1, Saved.EventStage);
        // The file exists, because the game has just read it.
        string pack = System.Text.Encoding.UTF8.GetString(
            new QvrResourceManager().GetResourceBytes(Path.Combine(_stage.Game.App.Files.DataFolder, "LiveOps", "LevelsPack", "72.qvr"), "LiveOpsSequence")!);
        _stage.Server.Packs["packs/72.qvr"] = EventServer.Write(
            new() { ["LiveOpsSequence"] = pack.Replace("[{\"S\":0,", "[{\"S\":0,\"D\":1,\"Id\":\"/ev7/new\"},{\"S\":0,") });
        _stage.Server.MarkAsChanged("level_pack");
        _stage.BeginSession();
        _stage.Start();
        Assert.Equal(("/ev7/new", 0), (Levels[0].LevelId, Saved.EventStage));
    }

    [Theory]
    [InlineData(9, 9, 0, 1)]
    [InlineData(3, 0, 1, 3)]
    // A package that lists the same level twice; it can be won only once.
    [InlineData(3, 0, 3, 1, 3)]
    public void After_a_package_update_there_is_always_a_level_to_play(int next, params int[] levels)
    {
        _stage.Start();
        _stage.Win(0);
        _stage.Win(1);
        _stage.Server.Packs["packs/72.qvr"] = EventServer.Write(new()
        {
            ["LiveOpsSequence"] = $$"""{"Levels":[{{string.Join(',', levels.Select(level => $$"""{"S":0,"D":1,"Id":"/ev7/l{{level}}"}"""))}}],"Rewards":[{"type":"Moon","level":3,"value":3}]}""",
        });
        _stage.Server.MarkAsChanged("level_pack");
        _stage.BeginSession();
        _stage.Start();
        Assert.Equal($"/ev7/l{next}", Assert.Single(Levels, static level => level.State == LiveOpsLevelState.Unlocked).LevelId);
        _stage.Win(next);
        Assert.Equal(LiveOpsEventState.Won, _stage.Event.State);
        // The unknown reward "Moon" is ignored, and the earlier medal still has to be shown.
        Assert.Single(Saved.NotVisitedReward ?? []);
    }

    [Fact]
    public void Completed_levels_missing_from_a_package_update_are_still_completed_when_they_return()
    {
        _stage.Start();
        for (int i = 0; i < 4; i++) _stage.Win(i);
        byte[] whole = _stage.Server.Packs["packs/72.qvr"];
        Renew(11, EventServer.Write(new()
        {
            ["LiveOpsSequence"] = """{"Levels":[{"S":0,"D":1,"Id":"/ev7/l2"},{"S":0,"D":1,"Id":"/ev7/l8"}],"Rewards":[{"type":"Hint","level":3,"value":3}]}""",
        }));
        Assert.Equal([LiveOpsLevelState.Complete, LiveOpsLevelState.Unlocked], Levels.Select(static level => level.State));
        Renew(12, whole);
        Assert.Equal(["/ev7/l0", "/ev7/l1", "/ev7/l2", "/ev7/l3"],
            Levels.Where(static level => level.State == LiveOpsLevelState.Complete).Select(static level => level.LevelId));
        Assert.Equal(LiveOpsLevelState.Unlocked, Levels[4].State);
        Assert.Equal(["10 levels become 2", "2 levels become 10"], _stage.Heard.Where(static line => line.Contains("become")));

        void Renew(int day, byte[] pack)
        {
            _stage.Server.Packs["packs/72.qvr"] = pack;
            _stage.Server.MarkAsChanged("level_pack", day);
            _stage.BeginSession();
            _stage.Start();
        }
    }

    [Fact]
    public void Lost_event_progress_is_rebuilt_from_the_package()
    {
        _stage.Start();
        _stage.SetProgress(7, new MapProgress { Version = _stage.GetProgress<MapProgress>(7)!.Version }); // not null: the event has just started
        _stage.Start();
        Assert.Equal((InitState.Initialized, 10), (_stage.Event.InitState, Levels.Count));
    }

    [Theory]
    [InlineData("""{"levels_need":"6"}""", "level")]
    [InlineData("""{"levels_need":6,"after_completing_tutorial":false}""", "level")]
    [InlineData("""{"sessions_since_install":"3"}""", "sessions")]
    [InlineData("""{"after_completing_tutorial":"true"}""", "tutorial")]
    [InlineData("""{"start_date":"2026-05-16T09:00:00Z"}""", "days")]
    [InlineData("""{"days_since_install":"2","levels_need":"0","moon":"full"}""", "days")]
    public void An_event_starts_only_when_its_conditions_are_met(string conditions, string wait)
    {
        _stage.Server.Event["conditions"] = JsonNode.Parse(conditions);
        _stage.IsTutorialComplete = false;
        _stage.Start();
        Assert.Null(_stage.Events.CurrentEvent);
        switch (wait)
        {
            case "level": _stage.WinOther(); break;
            case "tutorial": _stage.FinishTutorial(); break;
            case "days": _stage.StayAway(TimeSpan.FromDays(1)); break;
            case "sessions":
                _stage.BeginSession();
                Assert.Null(_stage.Events.CurrentEvent);
                _stage.BeginSession();
                break;
        }
        Assert.True(_stage.Event.IsInitialized);
    }

    [Fact]
    public void A_tutorial_completed_before_the_event_counts_for_its_conditions()
    {
        _stage.Server.Event["conditions"] = JsonNode.Parse("""{"after_completing_tutorial":"true"}""");
        _stage.Start();
        Assert.True(_stage.Event.IsInitialized);
    }

    [Theory]
    [InlineData(2, """{"levels_need":"2"}""", "{}", """{"start_date":"2026-05-14T09:00:00Z"}""")]
    [InlineData(2, """{"start_date":"2026-05-13T09:00:00Z"}""", """{"start_date":"2026-05-12T09:00:00Z"}""", """{"start_date":"2026-05-14T09:00:00Z"}""")]
    [InlineData(3, """{"levels_need":"2"}""", """{"start_date":"2026-05-12T09:00:00Z"}""", """{"levels_need":"1"}""")]
    public void One_of_several_events_is_chosen_by_their_conditions(int first, params string[] conditions)
    {
        _stage.Server.Events = new JsonArray([.. conditions.Select((text, index) =>
        {
            var ev = _stage.Server.Event.DeepClone();
            (ev["id"], ev["conditions"]) = (index + 1, JsonNode.Parse(text));
            return ev;
        })]);
        _stage.Start();
        Assert.Equal(first, _stage.Event.Id);
    }

    [Theory]
    [InlineData(0, null, 8)]
    [InlineData(5, 7, 7)]
    public void An_event_for_new_players_comes_before_all_others_or_not_at_all(int daysSinceInstall, int? first, int then)
    {
        _stage.InstallDate = _stage.InstallDate.AddDays(-daysSinceInstall);
        var welcome = _stage.Server.Event.DeepClone();
        (welcome["id"], welcome["start_event"], welcome["conditions"]) = (8, true, JsonNode.Parse("""{"levels_need":"6","max_days_after_install":"3"}"""));
        _stage.Server.Events = new JsonArray(_stage.Server.Event.DeepClone(), welcome);
        _stage.Start();
        Assert.Equal(first, _stage.Events.CurrentEvent?.Id);
        _stage.WinOther();
        Assert.Equal(then, _stage.Event.Id);
        Assert.Equal(then == 8 ? LiveOpsEventState.Started : LiveOpsEventState.Idle, _stage.Events.GetStartEventState());
    }

    [Theory]
    [InlineData(3, false)]
    [InlineData(20, true)]
    public void Only_experienced_players_may_join_an_event_late(int daysSinceInstall, bool mayCome)
    {
        _stage.InstallDate = new DateTime(2026, 5, 15).AddDays(-daysSinceInstall);
        (_stage.Server.Event["duration"], _stage.Server.Event["duration_min"]) = (86400, 43200);
        _stage.Server.Event["conditions"] = JsonNode.Parse("""{"start_date":"2026-05-14T20:00:00Z"}""");
        _stage.Start();
        Assert.Equal(mayCome, _stage.Events.CurrentEvent != null);
        Assert.Equal(mayCome ? LiveOpsEventState.Started : LiveOpsEventState.Missed, Saved.State);
    }

    [Theory]
    [InlineData("duration", "1", "duration_min", "2", "duration")]
    [InlineData("analytics_id", "\"\"", "level_pack", "null", "analytics_id")]
    [InlineData("seasonal_type", "2", "id", "7", "seasonal_type")]
    [InlineData("conditions", """{"start_date":""}""", "id", "7", "start_date")]
    [InlineData("conditions", """{"levels_need":"many"}""", "id", "7", "conditions")]
    public void An_invalid_event_is_reported_and_ignored(string key, string value, string otherKey, string otherValue, string error)
    {
        _stage.Server.Event[key] = JsonNode.Parse(value);
        _stage.Server.Event[otherKey] = JsonNode.Parse(otherValue);
        _stage.Start();
        Assert.Null(_stage.Events.CurrentEvent);
        Assert.Contains(_stage.Told, line => line.StartsWith("liveops_validation_error") && line.EndsWith($"\"reason\":3,\"message\":\"{error}\"}}"));
        // The invalid event is saved now, and must not break the next start.
        _stage.Start();
        Assert.Null(_stage.Events.CurrentEvent);
    }

    [Fact]
    public void An_event_that_became_invalid_is_reported_once_per_start()
    {
        _stage.Start();
        (_stage.Server.Event["duration"], _stage.Server.Event["updated_at"]) = (0, "2025-02-10T09:00:00Z");
        for (int i = 0; i < 2; i++)
        {
            _stage.Told.Clear();
            _stage.Start();
            Assert.Single(_stage.Told, static line => line.StartsWith("liveops_validation_error"));
        }
    }

    [Theory]
    [InlineData("yesterday")]
    [InlineData(null)]
    public void A_package_without_a_valid_version_disables_only_its_own_event(string? version)
    {
        // Without the invalid package, the second event would be chosen.
        var other = _stage.Server.Event.DeepClone();
        (other["id"], other["banner_pack"]!["updated_at"]) = (8, version);
        _stage.Server.Events = new JsonArray(_stage.Server.Event.DeepClone(), other);
        _stage.Start();
        Assert.Contains(_stage.Told, line => line.StartsWith("liveops_validation_error") && line.Contains("updated_at"));
        Assert.Equal((7, true), (_stage.Event.Id, _stage.Event.IsInitialized));
    }

    [Fact]
    public void Notifications_match_the_state_of_the_event()
    {
        _stage.Start();
        Assert.Equal(["Something special has begun", "There is more to find", "Five days left", "Three days left"],
            _stage.AskForNotices().OrderBy(notice => notice.TimeToShow).Select(notice => notice.Title));
        _stage.Win(0);
        Assert.Contains(_stage.AskForNotices(), notice => notice.Title == "The last day");
        _stage.Events.SetEventFinished(7);
        Assert.Empty(_stage.AskForNotices());
    }

    [Fact]
    public void Event_texts_follow_the_language()
    {
        _stage.Start();
        LocalizationController.Instance!.SetLanguage("de"); // set by the stage
        Assert.Equal(("Laterneninsel", "2 Tage 5 Std.", "1 Tag 0 Std.", "1 Std. 0 Min.", "59 Min. 3 Sek.", ""), (LiveOpsLocalization.GetTranslation(LiveOpsLKeys.liveops_title),
            LiveOpsLocalization.FormatTimer(new TimeSpan(2, 5, 7, 0)), LiveOpsLocalization.FormatTimer(TimeSpan.FromDays(1)),
            LiveOpsLocalization.FormatTimer(TimeSpan.FromHours(1)),
            LiveOpsLocalization.FormatTimer(new TimeSpan(0, 59, 3)), LiveOpsLocalization.FormatTimer(TimeSpan.FromSeconds(-1))));
        // The event has no Japanese texts.
        LocalizationController.Instance!.SetLanguage("ja");
        Assert.Equal("Lantern Island", LiveOpsLocalization.GetTranslation(LiveOpsLKeys.liveops_title));
        LocalizationController.Instance!.SetLanguage("ar");
        // Arabic text in the order of the screen, from right to left.
        Assert.Equal($"{ArabicText.Shape("س")}05 {ArabicText.Shape("ي")}2", LiveOpsLocalization.FormatTimer(new TimeSpan(2, 5, 7, 0)));
        LocalizationController.Instance!.SetLanguage("ja");
        _stage.Events.SetEventFinished(7);
        Assert.Equal("ちいさな休日", LiveOpsLocalization.GetTranslation(LiveOpsLKeys.liveops_title));
    }

    [Fact]
    public void Event_progress_can_be_synchronized_with_another_device()
    {
        _stage.Start();
        _stage.Win(0);
        _stage.Report("/ev7/l1", 0.5f);
        var copy = new SecondStore();
        _stage.Events.GetSyncData(copy, copy);
        string before = Everything();
        _stage.Events.MergeSyncData(copy, copy);
        Assert.Equal(before, Everything());

        // The other device has more progress.
        var map = copy.GetProgress<MapProgress>(7)!; // copied above
        (map.Levels[1].State, map.Levels[1].Progress) = (LiveOpsLevelState.Complete, 1);
        copy.SetProgress(7, map);
        _stage.Events.MergeSyncData(copy, copy);
        Assert.Equal([LiveOpsLevelState.Complete, LiveOpsLevelState.Complete, LiveOpsLevelState.Unlocked], Levels.Take(3).Select(level => level.State));

        string known = copy.Text;
        LiveOpsController.MigrateToQuorLiveOps(copy, copy, new LiveOpsCommonProgress { CurrentEventId = 9 }, new LiveOpsEventProgress(), null, null);
        Assert.Equal(known, copy.Text);

        string Everything() => string.Join(
            '\n', new[] { "LiveOps.CommonProgress", "LiveOpsEventProgress7", "MapProgress7" }.Select(key => _stage.Game.App.Preferences.GetText(key)));
    }

    [Theory]
    [InlineData(LiveOpsEventState.Idle, LiveOpsEventState.Missed, LiveOpsEventState.Missed)]
    [InlineData(LiveOpsEventState.Started, LiveOpsEventState.Missed, LiveOpsEventState.Started)]
    [InlineData(LiveOpsEventState.Won, LiveOpsEventState.Missed, LiveOpsEventState.Won)]
    [InlineData(LiveOpsEventState.Lost, LiveOpsEventState.Won, LiveOpsEventState.Won)]
    public void An_event_started_on_one_device_is_not_missed_on_another(LiveOpsEventState here, LiveOpsEventState there, LiveOpsEventState expected)
    {
        // Merging needs the clock of a running game, to recognize future dates.
        _stage.Start();
        var progress = new LiveOpsEventProgress { State = here };
        progress.Merge(new LiveOpsEventProgress { State = there });
        Assert.Equal(expected, progress.State);
    }

    [Fact]
    public void An_event_started_here_continues_although_another_device_has_missed_it()
    {
        _stage.Start();
        _stage.Win(0);
        var copy = new SecondStore();
        _stage.Events.GetSyncData(copy, copy);
        var common = copy.GetValue(LiveOpsCommonProgress.Key, new LiveOpsCommonProgress());
        common.CurrentEventId = -1;
        common.FinishedEvents.Add(new LiveOpsFinishedEvent { Id = 7, State = LiveOpsEventState.Missed });
        copy.SetValue(LiveOpsCommonProgress.Key, common);
        _stage.Events.MergeSyncData(copy, copy);
        _stage.Start();
        Assert.Equal((7, LiveOpsEventState.Started), (_stage.Events.CurrentEvent?.Id, _stage.Events.CurrentEvent?.State));
    }

    [Theory]
    [InlineData(LiveOpsEventState.Started)]
    [InlineData(LiveOpsEventState.Missed)]
    public void A_device_with_a_clock_ahead_neither_moves_an_event_started_here_nor_reopens_it(LiveOpsEventState stateThere)
    {
        _stage.Start();
        var end = _stage.Event.FinishDate;
        var copy = new SecondStore();
        _stage.Events.GetSyncData(copy, copy);
        var there = copy.GetProgress<LiveOpsEventProgress>(7)!; // copied above
        there.State = stateThere;
        there.StartTimeLong = LiveOpsTimeManager.ToLiveOpsLong(_stage.Event.StartDate.AddDays(60));
        there.FinishTimeLong = LiveOpsTimeManager.ToLiveOpsLong(end.AddDays(60));
        copy.SetProgress(7, there);
        _stage.Events.MergeSyncData(copy, copy);
        Assert.Equal(end, _stage.Event.FinishDate);
        _stage.Win(0);
        _stage.StayAway(end - LiveOpsTimeManager.Now + TimeSpan.FromHours(1));
        _stage.Events.UpdateState(allowFinish: true);
        _stage.Events.MergeSyncData(copy, copy);
        Assert.Equal((end, LiveOpsEventState.Lost), (_stage.Event.FinishDate, _stage.Event.State));
    }

    [Fact]
    public void Synchronized_levels_are_known_before_their_package_is_loaded()
    {
        var copy = new SecondStore();
        using (var other = new EventsStage())
        {
            other.Start();
            other.Win(0);
            other.Events.GetSyncData(copy, copy);
        }
        _stage.Server.FailingAddress = "packs/72";
        _stage.Start();
        Assert.Empty(Levels);
        _stage.Events.MergeSyncData(copy, copy);
        Assert.Equal([LiveOpsLevelState.Complete, LiveOpsLevelState.Unlocked], Levels.Take(2).Select(static level => level.State));
    }

    /// <summary>A store with the progress of another device.</summary>
    private sealed class SecondStore : IDataProvider, ILiveOpsProgressCollection
    {
        private readonly RuntimeJsonProvider _json = new();
        private readonly SortedDictionary<string, string> _values = [];

        public string Text => string.Join('\n', _values);

        public T? GetProgress<T>(int id) where T : class => GetValue<T?>(typeof(T).Name + id, null);

        public void SetProgress<T>(int id, T progress) where T : class => SetValue(typeof(T).Name + id, progress);

        public void SetValue<T>(string key, T value) => _values[key] = _json.ToJson(value);

        public T GetValue<T>(string key, T defaultValue) => _values.TryGetValue(key, out var text) ? _json.FromJson<T>(text) ?? defaultValue : defaultValue;

        public void Delete<T>(string key) => _values.Remove(key);

        public void DeleteAll() => _values.Clear();

        public bool HasKey<T>(string key) => _values.ContainsKey(key);

        public void ForceSave() { }
    }
}
