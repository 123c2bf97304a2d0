using Twinsight.Awards;

namespace Twinsight.Features.Tests.Awards;

/// <summary>Tests the saved awards, and which of them count as new.</summary>
public sealed class RecordTests : IDisposable
{
    private readonly CabinetStage _stage = new();
    private int _countChanges;

    public RecordTests() => _stage.Awards.UnwatchedCountChanged += () => _countChanges++;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_first_start_saves_a_complete_record()
    {
        var data = _stage.Data;
        Assert.Equal(("1.6.5", ActiveOptions.Challenges | ActiveOptions.Events, true, true),
            (data.VersionStr, data.Options, data.IsChallengesMigrated, data.IsEventsMigrated));
    }

    [Fact]
    public void A_cup_fills_day_by_day_and_counts_as_new_when_it_is_full()
    {
        _stage.TellDays(2023, 2, 26);
        _stage.TellDays(2023, 2, 27);
        var cup = Assert.Single(_stage.Data.MedalsChallenges);
        Assert.Equal(("0223", "month_full_02", "cup_2", 27, 28, AwardState.Locked, 0L),
            (cup.id, cup.localization_key, cup.resource_id, cup.CurrentValue, cup.RequiredValue, cup.state, cup.received_timestamp));
        _stage.Awards.SetTabWatched(AwardsTabType.Challenges);
        Assert.Equal(0, _countChanges);

        // Days beyond the end of the month don't count.
        _stage.TellDays(2023, 2, 35);
        _stage.TellDays(2023, 2, 28);
        cup = Assert.Single(_stage.Data.MedalsChallenges);
        Assert.Equal((28, AwardState.Accepted), (cup.CurrentValue, cup.state));
        Assert.InRange(cup.received_timestamp, 2000_01_01_00_00_00, 9999_01_01_00_00_00);
        Assert.Equal((1, 1, 1), (_countChanges, _stage.Awards.GetTotalUnwatched(), _stage.Data.TotalUnwatched));

        _stage.Awards.SetTabWatched(AwardsTabType.Challenges);
        Assert.Equal((2, 0), (_countChanges, _stage.Awards.GetTotalUnwatched()));
        _stage.TellDays(2023, 2, 20);
        Assert.Equal((AwardState.Locked, false), (_stage.Data.MedalsChallenges[0].state, _stage.Data.MedalsChallenges[0].is_watched));
    }

    [Fact]
    public void A_lost_awards_record_is_restored_from_the_calendar_and_the_events()
    {
        _stage.Calendar.AddRange([(2024, 4, 30), (2024, 5, 12)]);
        _stage.Earlier.Add(CabinetStage.Make(3));
        _stage.Open(new AwardsManagerData());
        Assert.Equal([30, 12], _stage.Data.MedalsChallenges.Select(cup => cup.CurrentValue));
        Assert.Equal("3", Assert.Single(_stage.Data.MedalsEvents).id);
        // Earlier event awards are taken over only once.
        _stage.Earlier.Add(CabinetStage.Make(4));
        _stage.Open();
        Assert.Single(_stage.Data.MedalsEvents);
        Assert.Equal(2, _stage.Awards.GetTotalUnwatched());
    }

    [Fact]
    public void Winning_the_same_award_twice_keeps_one_record()
    {
        _stage.Win(CabinetStage.Make(1, resource: "medal"));
        _stage.Awards.SetTabWatched(AwardsTabType.Events);
        var again = CabinetStage.Make(1, day: 9, resource: "other", state: AwardState.Hidden);
        again.flags = AwardSpecialFlags.CUSTOM_OFFSET;
        _stage.Win(again);
        var award = Assert.Single(_stage.Data.MedalsEvents);
        Assert.Equal((AwardState.Hidden, false, AwardSpecialFlags.CUSTOM_OFFSET, "medal"), (award.state, award.is_watched, award.flags, award.resource_id));
        Assert.Empty(_stage.Awards.GetCollectedEventAwards());
    }

    [Fact]
    public void Awards_are_listed_by_year_without_the_hidden_ones()
    {
        foreach (var (year, month) in new[] { (2023, 12), (2024, 1), (2023, 11) }) _stage.TellDays(year, month, 3);
        Assert.Equal([(2023, 2), (2024, 1)], _stage.Awards.GetChallengesAwardsDictionary().Select(year => (year.Key, year.Value.Count)));
        _stage.Win(CabinetStage.Make(1, day: -30), CabinetStage.Make(2, day: 5), CabinetStage.Make(3, day: 40),
            CabinetStage.Make(4, day: 41, state: AwardState.Hidden));
        Assert.Equal(["2024: 3 2", "2023: 1"],
            _stage.Awards.GetCollectedEventAwardsByYears().Select(year => $"{year.Key}: {string.Join(' ', year.Value.Select(award => award.id))}"));
    }

    [Fact]
    public void Clearing_awards_by_type_removes_them_and_updates_the_number_of_new_ones()
    {
        _stage.Win(CabinetStage.Make(1, resource: "medal"), CabinetStage.Make(2));
        _countChanges = 0;
        _stage.Awards.ClearEventAwardsByType(AwardEventType.Tournaments, AwardEventType.Stickerbooks);
        Assert.Equal(("2", 1, 1), (Assert.Single(_stage.Data.MedalsEvents).id, _stage.Awards.GetTotalUnwatched(), _countChanges));
    }

#if DEBUG
    [Fact]
    public void Changes_in_the_cabinet_are_written_to_the_developer_log()
    {
        using var log = new LogLines();
        ELog.SetLog("[Awards]", true);
        _stage.TellDays(1999, 2, 3);
        _stage.Win(CabinetStage.Make(19990203));
        _stage.Game.Step(3);
        ELog.SetLog("[Awards]", false);
        // The requests for the pictures follow.
        Assert.Equal(["[Awards] [challenges] 0299: 3 of 28 days", "[Awards] [events] 19990203: Accepted"], log.All.Take(2));
    }
#endif

    [Theory]
    [InlineData("", "cup_5", "0524", AwardEventType.Tournaments)]
    [InlineData("1.2.0", "old", "0524", AwardEventType.Tournaments)]
    [InlineData("1.6.0", "old", "may", AwardEventType.None)]
    [InlineData("2.0", "old", "may", AwardEventType.None)]
    public void An_awards_record_of_another_version_is_updated(string version, string picture, string id, AwardEventType type)
    {
        _stage.Open(new AwardsManagerData
        {
            VersionStr = version,
            MedalsChallenges = [new AwardChallenge { id = "may", award_type = AwardType.Challenge, Year = 2024, Month = 5, resource_id = "old" }],
            MedalsEvents = [new AwardEvent { id = "7" }],
        });
        var data = _stage.Data;
        Assert.Equal(("1.6.5", picture, id, type),
            (data.VersionStr, data.MedalsChallenges[0].resource_id, data.MedalsChallenges[0].id, data.MedalsEvents[0].EventType));
    }

    [Fact]
    public void Without_badges_no_award_counts_as_new()
    {
        _stage.Win(CabinetStage.Make(1));
        _stage.Settings = _stage.Settings with { ShowNewAwardsBadges = false };
        _stage.Open();
        _stage.TellDays(2024, 1, 1);
        Assert.Equal((0, 0), (_stage.Awards.GetTotalUnwatched(), _stage.Data.TotalUnwatched));
    }
}
