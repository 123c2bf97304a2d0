/*
 * Checks that cups for completed months and awards from events reach AwardsManager, which fills
 * the trophy cabinet. Cups are driven through the daily challenge's data, and event awards through
 * AwardsAdapterEvents or a saved log. Several tests start the game again, because lost or older
 * data is rebuilt at a start and empty cups are removed there. Tests that need the menu start
 * twice.
 */
using Twinsight.Awards;
using Twinsight.DailyChallenge;
using Twinsight.LiveOps;

namespace Twinsight.Game.Tests.Features;

/// <summary>Tests how the player's awards get into the trophy cabinet.</summary>
public sealed class AwardsTests : IDisposable
{
    /// <summary>
    /// Returns as 20240514183005 in the received_timestamp of an award, with year, month, day,
    /// hour, minute and second in this order.
    /// </summary>
    private static readonly DateTime Won = new(2024, 5, 14, 18, 30, 5);

    private readonly GameStage _stage = new();

    public void Dispose() => _stage.Dispose();

    private AwardsManager Awards => _stage.Get<AwardsManager>();

    private DailyChallengeDataController Days => _stage.Get<DailyChallengeController>().Data;

    /// <summary>
    /// Null while the trophy button has no badge. Single also demands that exactly one such button
    /// is on the screen.
    /// </summary>
    private string? Badge =>
        _stage.All<SimpleButton>().Single(static button => button.Node.Name == "trophy").Node.GetBelow<Badge>()?.Node.GetBelow<Text>()?.Content;

    [Fact]
    public void A_completed_month_gives_a_cup_and_a_badge_in_the_menu()
    {
        _stage.Start();
        _stage.Start();
        // Starts from the first of this month, so going back one month can't be shortened by a
        // missing 31st.
        var month = new DateTime(DailyChallengeTimeManager.Today.Year, DailyChallengeTimeManager.Today.Month, 1).AddMonths(-1);
        int days = DateTime.DaysInMonth(month.Year, month.Month);
        for (int day = 0; day < days; day++)
        {
            Days.UpdateProgressForDay(month.AddDays(day), 1);
            Assert.Equal(day + 1, CupOf(month).CurrentValue);
            // The badge must be missing until the month's last day is done, and then count one new
            // cup. Opening the cabinet clears it.
            Assert.Equal(day + 1 == days ? "1" : null, Badge);
        }
        Assert.Equal(($"dc_award_{month.Month}", AwardState.Accepted), (CupOf(month).resource_id, CupOf(month).state));

        _stage.Game.Tap("trophy");
        _stage.Game.StepSeconds(1);
        Assert.Equal("awards_screen", _stage.Screen);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Assert.Equal("MainScreenLibrary", _stage.Screen);
        Assert.Null(Badge);

        // If the saved awards are lost, they are restored from the completed days.
        App.Current.Preferences.Delete(AwardsManager.DataKey);
        _stage.Start();
        Assert.Equal((days, AwardState.Accepted), (CupOf(month).CurrentValue, CupOf(month).state));
    }

    [Fact]
    public void Swiping_to_a_tab_while_an_alert_opens_selects_that_tab()
    {
        _stage.Start();
        _stage.Start();
        _stage.Game.Tap("trophy");
        _stage.Game.StepSeconds(1);
        var hand = _stage.Game.App.Screen.Size / 2;
        _stage.Game.Push(InputKind.Down, hand);
        // Five moves drag the page 250 units to the left. The alert then opens before the finger
        // is lifted, so the swipe has to finish its turn although a window interrupts it.
        for (int i = 0; i < 5; i++) _stage.Game.Push(InputKind.Move, hand -= new Vector2(50, 0));
        Alert.Show(AlertMessageType.NoDiskSpace);
        _stage.Game.StepSeconds(1);
        _stage.Game.Push(InputKind.Up, hand);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        var pages = _stage.Game.Find("Pages").GetOrAdd<ScrollArea>();
        Assert.True(pages.Scrolled.X > 0);
        _stage.Game.Tap("Segment 0");
        _stage.Game.StepSeconds(1);
        Assert.Equal(0, pages.Scrolled.X);
    }

    [Fact]
    public void A_month_that_begins_while_the_game_is_open_has_a_cup()
    {
        _stage.Start();
        var next = DailyChallengeTimeManager.Today.AddMonths(1);
        // No month is longer than 31 days, so the clock is sure to leave the current one.
        _stage.Game.TimeShift += TimeSpan.FromDays(31);
        _stage.Game.Step(2);
        Assert.Equal(0, CupOf(next).CurrentValue);
    }

    [Fact]
    public void A_clock_that_was_ahead_leaves_no_empty_cups()
    {
        _stage.Start();
        int cups = Cups(), levels = Days.GetAvailableLevels();
        _stage.Start(TimeSpan.FromDays(3000));
        // From a day in May 2026, eight years are 2922 days, and the other 78 lead into August
        // 2034: 96 + 3 = 99 further months, each with a cup.
        Assert.Equal(cups + 99, Cups());
        _stage.Start(TimeSpan.FromDays(-3000));
        Assert.Equal((cups, levels), (Cups(), Days.GetAvailableLevels()));

        int Cups() => Awards.GetChallengesAwardsDictionary().Values.Sum(static year => year.Count);
    }

    [Fact]
    public void Awards_of_events_are_in_the_cabinet_whatever_frame_they_have()
    {
        _stage.Expect("has an unknown frame");
        _stage.Expect("can't be read; it is missing in the cabinet");
        _stage.Start();
        _stage.Start();
        var adapter = _stage.Get<AwardsAdapterEvents>();
        adapter.AwardChanged(9, Reward(1, LiveOpsRewardType.Postcard, frame: 2));
        adapter.AwardChanged(9, Reward(2, LiveOpsRewardType.Medal, frame: 0));
        adapter.AwardChanged(9, Reward(3, LiveOpsRewardType.Postcard, frame: 4));
        // This hint is no award for the cabinet. The two medals after it fail on their data, "3"
        // instead of a picture's description, and on their time, "yesterday".
        adapter.AwardChanged(9, Reward(4, LiveOpsRewardType.Hint, frame: 0));
        adapter.AwardChanged(9, new LiveOpsRewardItemData(new LiveOpsRewardItem { Id = 5, Type = LiveOpsRewardType.Medal, Data = "3" }, "0"));
        adapter.AwardChanged(9, Reward(6, LiveOpsRewardType.Medal, frame: 0) with { EventTime = "yesterday" });
        // Repeats the id of the first reward with another frame. The list still has one entry for
        // it, with the silver frame it got first.
        adapter.AwardChanged(9, Reward(1, LiveOpsRewardType.Postcard, frame: 1));
        Assert.Equal([("1", AwardFrameType.Silver, true), ("2", AwardFrameType.None, false), ("3", AwardFrameType.None, true)],
            Awards.GetCollectedEventAwards().Select(static award => (award.id, award.FrameType, award.IsPostcard)));
        var first = Awards.GetCollectedEventAwards()[0];
        Assert.Equal((9, 20240514183005, "liveops_awards_events_lantern"), (first.EventId, first.received_timestamp, first.localization_key));
        // Translate refuses the unknown frame 4, while the third award above was accepted with no
        // frame at all.
        Assert.Throws<ArgumentOutOfRangeException>(static () => AwardsAdapterEvents.Translate(4));
    }

    [Fact]
    public void Awards_won_before_the_cabinet_existed_are_shown_in_it()
    {
        _stage.Start();
        var log = new LiveOpsEventData { EventsData =
        {
            [7] = [Reward(1, LiveOpsRewardType.Medal, 0), Reward(2, LiveOpsRewardType.Hint, 0)],
            [8] = [Reward(3, LiveOpsRewardType.Postcard, 2)]
        } };
        _stage.Get<DevicePrefsDataProvider>().SetValue(LiveOpsEventData.Key, log);
        // Without the saved cabinet the next start has to rebuild it from the log. The hint of
        // event 7 is left out.
        App.Current.Preferences.Delete(AwardsManager.DataKey);
        _stage.Start();
        Assert.Equal([("1", 7), ("3", 8)], Awards.GetCollectedEventAwards().Select(static award => (award.id, award.EventId)));
    }

    private AwardChallenge CupOf(DateTime month) => Awards.GetChallengesAwardsDictionary()[month.Year].Single(cup => cup.Month == month.Month);

    /// <summary>
    /// A hint carries a plain number and the other types a picture's description as JSON. The time
    /// is the text of DateTime.ToBinary.
    /// </summary>
    private static LiveOpsRewardItemData Reward(int id, LiveOpsRewardType type, int frame) => new(
        new LiveOpsRewardItem { Id = id, Type = type, Data = type == LiveOpsRewardType.Hint
            ? "3"
            : new RuntimeJsonProvider().ToJson(new LiveOpsGraphicReward { FrameStyle = frame, LocalPrefix = "lantern" }) },
        Won.ToBinary().ToString());
}
