/*
 * Checks RankDelta, which remembers the rank at its creation or last Reset and subtracts the
 * present rank from it. A better rank is a smaller number, so climbing from 20 to 12 gives 8
 * places.
 */
using Twinsight.Features.Tests.Slots;
using Twinsight.Slots;

namespace Twinsight.Extras.Tests;

public sealed class RankDeltaTests
{
    [Fact]
    public void The_change_of_rank_is_counted_from_the_last_reset()
    {
        using var stage = new SlotsStage();
        stage.Start();
        var tournament = stage.Event!; // the server always has a tournament
        int before = tournament.GetPlayerRank();
        using var delta = new RankDelta(tournament);
        Assert.Equal(0, delta.Places);
        // The frames after the pull let the new score take effect before the rank is read.
        stage.Pull(2500);
        stage.Game.Step(3);
        Assert.InRange(delta.Places, 1, before);
        Assert.Equal(before - tournament.GetPlayerRank(), delta.Places);
        // Only the time is requested, so the rank stays the same.
        int asked = stage.Requests.Count;
        stage.Game.StayInBackground(60);
        stage.Game.Step(5);
        Assert.Equal("GET", Assert.Single(stage.Requests[asked..]).Request.Method);
        Assert.Equal(before - tournament.GetPlayerRank(), delta.Places);
        delta.Reset();
        Assert.Equal(0, delta.Places);
    }
}
