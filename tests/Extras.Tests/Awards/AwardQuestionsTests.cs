/*
 * Feeds event awards in three states into a started game and checks how each query of the awards
 * manager filters them. The awards enter through the adapter events, and the queries then read
 * what the manager made of them.
 */
using Twinsight.Awards;

namespace Twinsight.Extras.Tests;

public sealed class AwardQuestionsTests
{
    [Fact]
    public void The_cabinet_lists_awards_in_all_states()
    {
        using var stage = new GameStage();
        stage.Start();
        var awards = stage.Get<AwardsManager>();
        foreach (var state in new[] { AwardState.Locked, AwardState.Hidden }) Win(state);
        Assert.False(awards.HasCollectedEventAwards());
        Win(AwardState.Accepted);
        Assert.True(awards.HasCollectedEventAwards());
        Assert.Equal(["Locked", "Hidden", "Accepted"], awards.GetAllEventAwards().Select(static award => award.id));
        // The sync list leaves out the locked award but keeps the hidden one.
        Assert.Equal(["Hidden", "Accepted"], awards.GetEventAwardsForSync().Select(static award => award.id));
        Assert.Equal([(AwardsTabType.Challenges, 0), (AwardsTabType.Events, 1)], awards.GetAllTabsWithCount());

        // The id is the name of the state, so the lists of ids above show directly which states a
        // query lets through.
        void Win(AwardState state) => stage.Get<AwardsAdapterEvents>().Handle(
            new AwardEvent { id = $"{state}", award_type = AwardType.Event, EventType = AwardEventType.Tournaments, state = state, resource_id = "medal" });
    }
}
