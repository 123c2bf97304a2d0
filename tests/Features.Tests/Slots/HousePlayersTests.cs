/*
 * Checks the simulated players of the weekly tournament: their scores over time, their translated
 * names and how hard they are to beat. ComputerPlayers.At gives the players of a week with their
 * scores at a moment, so the tests need no running tournament and just ask for chosen weeks and
 * times. The bounds on quiet hours and on chances to win describe the intended balance, so a
 * change to the scoring may have to change them too.
 */
using Twinsight.Servers.Tournament;
using Twinsight.Slots;

namespace Twinsight.Features.Tests.Slots;

/// <summary>Tests the simulated players in the tournament.</summary>
public sealed class HousePlayersTests
{
    private const int Hour = 60 * 60;

    [Fact]
    public void Simulated_players_score_around_the_clock_and_never_lose_points()
    {
        var week = TournamentWeek.At(1_800_000_000);
        // ToDictionary throws if two players share a name, so names must be unique within a week.
        var before = ComputerPlayers.At(week, week.Start).ToDictionary(player => player.Name, player => player.Score);
        Assert.Equal((ComputerPlayers.Count, 0), (before.Count, before.Values.Sum()));
        int quietHours = 0;
        for (long time = week.Start + Hour; time <= week.End; time += Hour)
        {
            var now = ComputerPlayers.At(week, time).ToDictionary(player => player.Name, player => player.Score);
            Assert.All(now, player => Assert.True(player.Value >= before[player.Key]));
            // No score has fallen, as checked just before, so an equal sum means that nobody
            // scored in this hour.
            if (now.Values.Sum() == before.Values.Sum()) quietHours++;
            before = now;
        }
        // In at least five of six hours some player scores.
        Assert.InRange(quietHours, 0, 7 * 24 / 6);
    }

    [Theory]
    [InlineData("en", "Captain Waffle")]
    [InlineData("de", "Kapitän Waffel")]
    [InlineData("ja", "ワッフル船長")]
    public void Words_in_the_names_of_simulated_players_are_translated(string language, string captain)
    {
        using var game = new Headless();
        LocalizationController.Load().SetLanguage(language);
        var list = new Node("List");
        // Not all simulated players take part every week, so ten weeks are checked.
        for (int number = 2900; number < 2910; number++)
            foreach (var player in ComputerPlayers.At(new TournamentWeek(number), 0))
                Labels.Line(list, TypeStyle.Body, PlayerEntryConfig.FormatName(new LeaderboardUserData(player.Name, IsPlayer: false, 0, 0)));
        game.Step();
        var said = list.AllBelow<Text>().Select(static label => label.Content).ToHashSet();
        Assert.Contains(captain, said);
        // Catches an empty label and a text key with an underscore left in place of its
        // translation.
        Assert.DoesNotContain(said, static name => name.Length == 0 || name.Contains('_'));
    }

    [Theory]
    [InlineData(6, 10, 75, 99)]
    [InlineData(10, 1, 20, 60)]
    public void A_player_who_plays_every_day_has_a_chance_to_win(int levelsADay, int placeOrBetter, int leastPercent, int mostPercent)
    {
        // A pull of the lever is worth 25 points on average.
        int score = levelsADay * 7 * 25;
        // Six levels a day make 6 * 7 * 25 = 1050 points, ten make 1750. A week counts as good if
        // fewer than placeOrBetter simulated players have more than that, so a tie goes to the
        // player. With 200 weeks, half the count is the percentage.
        int good = Enumerable.Range(2900, 200).Select(number => new TournamentWeek(number))
            .Count(week => ComputerPlayers.At(week, week.End).Count(player => player.Score > score) < placeOrBetter);
        Assert.InRange(good / 2, leastPercent, mostPercent);
    }
}
