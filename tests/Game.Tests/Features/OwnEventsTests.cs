/*
 * Plays the weekly events in a headless game against event, award and goal servers that share one
 * in-process host. The constructor wires that host into the stage, and each test then sets _day,
 * the date the events server reads, before it first starts the game. A new player lands in the
 * tutorial first, so a test wins or leaves that level before it expects an event. Where days pass,
 * _day and the game's clock have to move together, because they are separate. The helpers at the
 * end find the week of a named event, press buttons and save optional pictures.
 */
using Twinsight.Awards;
using Twinsight.LiveOps;
using Twinsight.Servers;
using Twinsight.TodaysGoals;
using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Events;

namespace Twinsight.Game.Tests;

/// <summary>Tests the game's own events, from their server to the trophy cabinet.</summary>
public sealed class OwnEventsTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test case, so no progress or server state
    /// is carried over in this field.
    /// </summary>
    private readonly GameStage _stage = new();
    /// <summary>
    /// The server gets a lambda that reads this field on each call, so a later assignment changes
    /// its date at once.
    /// </summary>
    private DateTime _day;

    public OwnEventsTests()
    {
        // The host has to exist before the servers, which receive it in their constructors. The
        // award server also needs the events server, because it looks awards up through FindAward.
        var host = new ServerHost();
        var server = new EventsServer(AppContext.BaseDirectory, () => _day, host);
        _ = new AwardsServer(server.FindAward, host);
        _ = new GoalsServer(host);
        _stage.Server.Fallback = new HttpMessageInvoker(host.AsNetwork());
        // The address is static and outlives a test, so it is set for each instance before the
        // first start.
        ServerSettings.Address = "http://features.example";
    }

    /// <summary>
    /// Looked up at each access instead of being stored, so that a test that restarts the game
    /// doesn't go on with the controller of an earlier run.
    /// </summary>
    private LiveOpsController Events => _stage.Get<LiveOpsController>();

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Goes the whole way for one event: win the tutorial, open the banner, play one real level,
    /// take the reward and find the award in the cabinet.
    /// </summary>
    [Theory]
    [InlineData("lanterns")]
    [InlineData("whales")]
    [InlineData("harbour")]
    [InlineData("snow")]
    [InlineData("yeti")]
    public void A_new_player_can_play_every_event_and_keeps_its_award(string name)
    {
        // Has to come before the start, because the events server chooses by this date.
        _day = DayOf(name);
        _stage.Start();
        _stage.Win();
        _stage.Start();
        _stage.Game.StepUntil(() => Events.CurrentEvent is { IsInitialized: true });
        var ev = Events.CurrentEvent!; // the line above waits for it
        // Compares the name as well as the length, so an event of another week fails here and not
        // at a later button.
        Assert.Equal((name, TimeSpan.FromDays(7)), (ev.Config.local_prefix, ev.FinishDate - ev.StartDate));
        Save($"{name}-1-menu");
        var banner = _stage.All<LiveOpsBannerView>()[0].Button.Node;
        _stage.Game.TapAt(banner.ToScreen(banner.Rect.Middle));
        // Has to follow the tap directly: it steps the frames of the transition itself, and
        // waiting first would miss an overlap.
        SeeOneTitle();
        for (int i = 0; i < 3; i++) Press("Popup/Buttons/Button");
        _stage.Game.StepSeconds(1);
        Save($"{name}-2-event");

        // Replaces the level at index 0 of this week with a small one before it is opened, so that
        // it can be won quickly.
        SmallLevels.Add(_stage.Server, EventLevels.AddressOf(EventCalendar.WeekOf(_day), 0));
        // A map event starts from the play button on its first level, the other types from the
        // button at the foot of the screen.
        Press(ev.EventType == LiveOpsEventType.map ? "Level 1/Current/Pulsing/Ring/Face/Play" : "Foot/Button");
        _stage.WaitForLevel();
        _stage.Win();
        _stage.Game.StepSeconds(5);
        // Complete the other levels of the first stage.
        foreach (var level in ev.GetAllLevels()!.Where(static level => level.Stage == 0).Skip(1)) ev.SetLevelComplete(level.LevelId);
        // The first level was won by playing and the rest of stage 0 was marked as complete, so
        // the way on now leads to the reward.
        Press("Buttons/Next");
        _stage.Game.StepUntil(() => Events.WindowsManager.GetTop()?.ScreenId == "event_reward_popup");
        _stage.Game.StepSeconds(2);
        Save($"{name}-3-reward");
        Press("Popup/Buttons/Button");
        _stage.Game.StepSeconds(4);
        Save($"{name}-4-next");
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");

        var award = Assert.Single(_stage.Get<AwardsManager>().GetCollectedEventAwards());
        // The award's id is the event's id times ten: event 12 gives "120".
        Assert.Equal((ev.Id * 10).ToString(), award.id);
        Assert.Equal(ev.EventType == LiveOpsEventType.postcard, award.IsPostcard);
        _stage.Game.StepSeconds(1);
        Press("trophy");
        _stage.Game.Tap("Segment 1");
        _stage.Game.StepSeconds(2);
        Save($"{name}-5-cabinet");
    }

    /// <summary>Checks that the titles of the menu and of the event, which have the same place, are never visible together.</summary>
    private void SeeOneTitle()
    {
        // Guards against an empty success: without it, the test would also pass if the menu's
        // title had never been there to overlap.
        bool wasSeen = false;
        // Checks after every single step, because an overlap may last just a few frames.
        for (int i = 0; i < 90; i++)
        {
            _stage.Game.Step();
            // DefaultIfEmpty supplies 0 when there is no afterimage, as Max throws on an empty
            // sequence of floats.
            float menu = _stage.All<Afterimage>().Select(static image => image.Node.GetOrAdd<Group>().Alpha).DefaultIfEmpty().Max();
            float title = _stage.All<EventScreenFrame>() is [var frame] ? frame.Title.Node.Parent!.GetOrAdd<Group>().Alpha : 0; // the title's background
            // The fainter title decides. Opacities of 0.9 and 0.1 pass, because the smaller is
            // below 0.2, while 0.5 and 0.3 fail in the middle of a fade.
            Assert.True(Math.Min(menu, title) < 0.2f, $"The menu's title ({menu:P0} opaque) and the event's title ({title:P0}) are visible together.");
            wasSeen |= menu > 0.5f;
        }
        Assert.True(wasSeen);
    }

    /// <summary>On another computer, the steps of a start fall into other frames, and the servers answer at other moments.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void On_every_computer_a_new_day_begins_with_the_same_goals_and_event_and_follows_links(int pace)
    {
        // The same number seeds the delays here and the hitches below, so each case can be
        // repeated.
        _stage.DelaySeed = pace;
        _day = Headless.Start;
        _stage.Start();
        _stage.Win();
        _stage.Game.StepUntil(() => Events.CurrentEvent is { IsInitialized: true });
        _stage.Start(TimeSpan.FromDays(1));
        Assert.Equal(2, _stage.Get<EventsCounter>().GetSingle(Counters.SessionCount));
        // The order of the goals counts too. If a link of the chain is null, the comparison fails
        // instead of throwing.
        Assert.Equal(["tg_regular_lvls", "tg_liveops_lvls", "tg_lvls_nohints"],
            (_stage.Get<IMenuGoals>() as TodaysGoalsWrapper)?.Controller?.UiDataProvider.Data.Goals.Select(static goal => goal.Id));
        Assert.Equal(LiveOpsBannerState.Active, Assert.Single(_stage.All<LiveOpsBanner>()).State);
        _stage.Link = "twinsight://liveops";
        // The lambda reads _stage.Game when the launch happens, so the hitches go to the game that
        // is running then.
        _stage.Launched += () => _stage.Game.Hitches = new Random(pace);
        _stage.Open();
        // Polls through ProjectContext with a pattern that takes null as "not yet", since the
        // controller may not exist right after Open.
        _stage.Game.StepUntil(() => ProjectContext.GetInstance<LiveOpsController>() is { IsEnabled: true } liveOps && liveOps.WindowsManager.GetTop() != null);
    }

    /// <summary>A slow computer still has to paint the current event, and the goals wait for it.</summary>
    [Theory]
    [InlineData("library")]
    [InlineData("classic")]
    public void After_weeks_away_no_card_in_the_menu_moves_when_another_one_loads_late(string menu)
    {
        (_stage.Menu, _day) = (menu, Headless.Start);
        _stage.Start();
        _stage.Win();
        _stage.Get<EventsCounter>().SetSingle(Counters.LevelCompleteCount, 10);
        // The server's date and the game's clock both move by 21 days, three calendar weeks, so
        // the first event's seven days are long over.
        _day = _day.AddDays(21);
        (_stage.Server.SlowFolder, _stage.Server.IsSlow) = ("/liveops/packs", true);
        _stage.Start(TimeSpan.FromDays(21));
        _stage.Game.StepSeconds(2);
        // Keeps the two components themselves, so that the same cards are measured before and
        // after the event has loaded.
        Component[] cards = [_stage.All<DailyChallengeBanner>()[0], _stage.All<ComingSoonLiveOpsBanner>()[0]];
        var places = Array.ConvertAll(cards, static card => card.Node.GetScreenArea());

        // Slowness ends before the queue is emptied, so that requests which follow from an answer
        // don't join the queue again.
        _stage.Server.IsSlow = false;
        while (_stage.Server.WaitingCount > 0) _stage.Server.AnswerNext();
        _stage.Game.StepUntil(() => Events.CurrentEvent is { IsInitialized: true });
        _stage.Game.StepSeconds(3);
        Assert.Equal(places, Array.ConvertAll(cards, static card => card.Node.GetScreenArea()));
        // The event is active but the goals are still absent: adding them now would move the
        // cards. They appear after the menu is loaded again below.
        Assert.Equal((LiveOpsBannerState.Active, 0), (_stage.All<LiveOpsBanner>()[0].State, _stage.All<TodaysGoalsWidgetView>().Count));
        _stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        _stage.Game.StepSeconds(3);
        Assert.Single(_stage.All<TodaysGoalsWidgetView>());
    }

    [Fact]
    public void An_event_that_loads_during_the_tutorial_starts_when_the_tutorial_is_won()
    {
        _day = Headless.Start;
        (_stage.Server.SlowFolder, _stage.Server.IsSlow) = ("/liveops/api", true);
        _stage.Start();
        _stage.WaitForLevel();
        _stage.Server.IsSlow = false;
        while (_stage.Server.WaitingCount > 0) _stage.Server.AnswerNext();
        _stage.Game.StepSeconds(5);
        // The held answers have been delivered and five seconds have passed, so the missing event
        // is due to the tutorial and not to the network.
        Assert.Null(Events.CurrentEvent);
        _stage.Win();
        _stage.Game.StepUntil(() => Events.CurrentEvent is { State: LiveOpsEventState.Started, IsInitialized: true });
    }

    [Fact]
    public void A_player_who_leaves_the_tutorial_gets_an_event_after_winning_another_level()
    {
        _day = Headless.Start;
        _stage.Start();
        _stage.WaitForLevel();
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() => _stage.Screen == "MainScreenLibrary");
        _stage.OpenLevel();
        // Leaving the tutorial and opening a level is not enough. The event starts with the win
        // that follows.
        Assert.Null(Events.CurrentEvent);
        _stage.Win();
        _stage.Game.StepUntil(() => Events.CurrentEvent is { State: LiveOpsEventState.Started, IsInitialized: true });
    }

    /// <summary>From Monday on, the server offers another event to players who have none.</summary>
    [Fact]
    public void An_event_that_began_on_Sunday_evening_keeps_its_wins_even_if_the_menu_was_not_opened_that_day()
    {
        // The last day of the calendar week that contains the start date, so one day later another
        // week has begun.
        var sunday = EventCalendar.DaysOf(EventCalendar.WeekOf(Headless.Start)).Last();
        _day = sunday;
        _stage.OpenAt(sunday.AddHours(20));
        _stage.Start();
        _stage.Win();
        _stage.Game.StepUntil(() => Events.CurrentEvent is { State: LiveOpsEventState.Started, IsInitialized: true });
        int begun = Events.CurrentEventId;

        ComeBack();
        // The wins are made on Monday and counted after one more restart, which shows that they
        // were stored and not just held in memory.
        foreach (var level in Events.GetAllLevels()!.Take(5)) Events.CurrentEvent!.SetLevelComplete(level.LevelId);
        ComeBack();
        Assert.Equal(5, Events.GetAllLevels()!.Count(static level => level.State == LiveOpsLevelState.Complete));

        void ComeBack()
        {
            // Moves the server's date by the same day as the game's clock in the next line, so
            // that the two agree.
            _day = _day.AddDays(1);
            _stage.Start(TimeSpan.FromDays(1));
            _stage.Game.StepUntil(() => Events.CurrentEvent is { IsInitialized: true });
            Assert.Equal(begun, Events.CurrentEventId);
        }
    }

    [Fact]
    public void An_event_that_began_on_Monday_is_kept_when_the_player_flies_west_into_Sunday()
    {
        var monday = EventCalendar.DaysOf(EventCalendar.WeekOf(Headless.Start) + 1).First();
        Open(monday.AddHours(3));
        _stage.Start();
        _stage.Win();
        _stage.Game.StepUntil(() => Events.CurrentEvent is { State: LiveOpsEventState.Started, IsInitialized: true });
        int begun = Events.CurrentEventId;
        Events.CurrentEvent!.SetLevelComplete(Events.GetAllLevels()![0].LevelId);

        // Hours from Monday's midnight: -6 is Sunday at 18:00, before the event began at 03:00,
        // and 30 is Tuesday at 06:00, when the player is back in the event's week.
        foreach (int hour in new[] { -6, 30 })
        {
            Open(monday.AddHours(hour));
            _stage.Game.StepUntil(() => ProjectContext.GetInstance<LiveOpsController>() is { CurrentEvent.IsInitialized: true });
            // Gives a wrong replacement time to appear before the id is compared.
            _stage.Game.StepSeconds(5);
            Assert.Equal((begun, LiveOpsLevelState.Complete), (Events.CurrentEventId, Events.GetAllLevels()![0].State));
        }

        void Open(DateTime time)
        {
            _day = time;
            _stage.OpenAt(time);
        }
    }

    [Fact]
    public void The_hedgehog_walks_on_after_a_win_and_stays_there_when_the_next_level_is_left()
    {
        _day = DayOf("lanterns");
        _stage.Start();
        _stage.Win();
        _stage.Start();
        _stage.Game.StepUntil(() => Events.CurrentEvent is { IsInitialized: true });
        // Indexes 0 and 1 are the levels that the screen calls "Level 1" and "Level 2".
        for (int level = 0; level < 2; level++) SmallLevels.Add(_stage.Server, EventLevels.AddressOf(EventCalendar.WeekOf(_day), level));
        var banner = _stage.All<LiveOpsBannerView>()[0].Button.Node;
        _stage.Game.TapAt(banner.ToScreen(banner.Rect.Middle));
        SeeOneTitle();
        for (int i = 0; i < 3; i++) Press("Popup/Buttons/Button");
        _stage.Game.StepSeconds(1);
        Press("Level 1/Current/Pulsing/Ring/Face/Play");
        _stage.WaitForLevel();
        _stage.Win();
        _stage.Game.StepSeconds(5);
        // Uses Tap and not Press, whose extra second would let the hedgehog walk before its first
        // position is read.
        _stage.Game.Tap("Buttons/Next");
        var begin = FindHedgehog();
        _stage.Game.StepSeconds(3);
        var end = _stage.Game.Find("Walker").Offset;
        Assert.NotEqual(begin, end);

        Press("Level 2/Current/Pulsing/Ring/Face/Play");
        _stage.WaitForLevel();
        _stage.Game.Type(Key.Escape);
        // Read as soon as the event screen is on top and again a second later, so neither a jump
        // back nor a repeated walk goes unnoticed.
        Assert.Equal(end, FindHedgehog());
        _stage.Game.StepSeconds(1);
        Assert.Equal(end, _stage.Game.Find("Walker").Offset);

        Vector2 FindHedgehog()
        {
            _stage.Game.StepUntil(() => Events.WindowsManager.GetTop()?.ScreenId == "event_screen");
            return _stage.Game.Find("Walker").Offset;
        }
    }

    private static DateTime DayOf(string name)
    {
        var calendar = new EventCalendar(LiveEvent.All(Path.Combine(AppContext.BaseDirectory, "events")));
        // 5 January 2026 is a Monday, and steps of seven days keep it one. The name has to be one
        // that the calendar uses, because the search ends at a match.
        var day = new DateTime(2026, 1, 5);
        while (calendar.EventOf(EventCalendar.WeekOf(day)).Name != name) day = day.AddDays(7);
        return day;
    }

    private void Press(string name)
    {
        _stage.Game.Tap(name);
        _stage.Game.StepSeconds(1);
    }

    private void Save(string name)
    {
        // Does nothing unless the SHOTS variable names a folder. Then "snow-1-menu" becomes
        // snow-1-menu.png there.
        if (Environment.GetEnvironmentVariable("SHOTS") is { } folder) _stage.Game.SavePicture(Path.Combine(folder, name + ".png"));
    }
}
