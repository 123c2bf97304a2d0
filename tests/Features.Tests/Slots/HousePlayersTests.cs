using Twinsight.Servers.Tournament;

namespace Twinsight.Features.Tests.Slots;

/// <summary>The made-up players whom the player meets.</summary>
public sealed class HousePlayersTests
{
    private const int Hour = 60 * 60;

    [Fact]
    public void They_play_around_the_clock_and_never_lose_what_they_have()
    {
        var week = TournamentWeek.At(1_800_000_000);
        var before = HousePlayers.At(week, week.Start).ToDictionary(player => player.Name, player => player.Score);
        Assert.Equal((HousePlayers.Count, 0), (before.Count, before.Values.Sum()));
        int quietHours = 0;
        for (long time = week.Start + Hour; time <= week.End; time += Hour)
        {
            var now = HousePlayers.At(week, time).ToDictionary(player => player.Name, player => player.Score);
            Assert.All(now, player => Assert.True(player.Value >= before[player.Key]));
            if (now.Values.Sum() == before.Values.Sum()) quietHours++;
            before = now;
        }
        // Five of six hours bring somebody something.
        Assert.InRange(quietHours, 0, 7 * 24 / 6);
    }

    [Theory]
    [InlineData(6, 10, 75, 99)]
    [InlineData(10, 1, 20, 60)]
    public void Who_plays_every_day_has_a_chance(int levelsADay, int placeOrBetter, int leastPercent, int mostPercent)
    {
        // A pull brings 25 points on average.
        int score = levelsADay * 7 * 25;
        int good = Enumerable.Range(2900, 200).Select(number => new TournamentWeek(number))
            .Count(week => HousePlayers.At(week, week.End).Count(player => player.Score > score) < placeOrBetter);
        Assert.InRange(good / 2, leastPercent, mostPercent);
    }
}
