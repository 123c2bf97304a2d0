/*
 * Replays the times of finds through ComboScore and checks which medal the points earn. For each
 * find, the time since the previous one is passed first and then the find itself is scored; the
 * points for kept lives follow after the last. The total is compared with the silver and gold
 * limits for that number of finds. Steps, limits and points for lives come from ComboHelper, so a
 * change of its values can turn a row's medal into another.
 */
namespace Twinsight.Game.Tests;

/// <summary>Levels that people played who did not know the rule, and the medal that they would have called right.</summary>
public sealed class MedalTests : IDisposable
{
    private readonly GameStage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <param name="livesLeft">Without the one that whoever has lost all three goes on with.</param>
    /// <param name="finds">The seconds at which they came.</param>
    /// <param name="hints">They showed the last finds, or each <paramref name="apart"/>-th of them.</param>
    [Theory]
    [InlineData("quick, without a slip", 3, TokenType.Gold, new double[] { 8.5, 16.8, 23.7, 31, 38, 58 })]
    [InlineData("looked long before the first click", 3, TokenType.Gold, new double[] { 19, 23, 26, 27, 32, 38 })]
    [InlineData("steady, and half a minute for the last one", 3, TokenType.Gold, new double[] { 11, 16, 23, 30, 41, 62, 95 })]
    [InlineData("slow, without a slip", 3, TokenType.Silver, new double[] { 10, 17, 24, 34, 50, 74, 115 })]
    [InlineData("a long search at the end", 3, TokenType.Silver, new double[] { 7, 15, 22, 32, 55, 105 })]
    [InlineData("brisk, with a slip", 2, TokenType.Silver, new double[] { 5, 11, 17, 23, 41, 60, 93 })]
    [InlineData("a slip, and a minute for the last one", 2, TokenType.Silver, new double[] { 7, 14, 23, 32, 48, 70, 130 })]
    [InlineData("two slips", 1, TokenType.Bronze, new double[] { 10, 15, 21, 30, 36, 57, 79 })]
    [InlineData("three slips, and a heart as a present", 0, TokenType.Bronze, new double[] { 9, 16, 23, 43, 72, 86, 112 })]
    [InlineData("three slips, but quick", 0, TokenType.Bronze, new double[] { 10, 14, 55, 61, 68, 76, 91 })]
    [InlineData("looked half a minute, then brisk", 3, TokenType.Gold, new double[] { 28, 32, 36, 41, 46, 56, 71 })]
    [InlineData("quick, with a slip", 2, TokenType.Gold, new double[] { 8, 12, 15, 19, 27, 34 })]
    [InlineData("a hint for the last one", 3, TokenType.Silver, new double[] { 11, 16, 26, 41, 64, 98 }, 1)]
    [InlineData("a slip, and a hint for the last one", 2, TokenType.Bronze, new double[] { 10, 14, 20, 27, 37, 70, 108 }, 1)]
    [InlineData("two hints in a row", 3, TokenType.Bronze, new double[] { 10, 16, 21, 28, 37, 62, 84 }, 2)]
    [InlineData("quick, with two slips", 1, TokenType.Silver, new double[] { 7, 10, 14, 17, 22, 33, 48 })]
    [InlineData("twelve things, with two slips", 1, TokenType.Silver, new double[] { 8, 13, 18, 24, 29, 35, 49, 64, 87, 105, 127, 158 })]
    [InlineData("a search of a minute", 3, TokenType.Silver, new double[] { 7, 11, 16, 24, 41, 63, 123 })]
    [InlineData("a search of less than a minute", 3, TokenType.Gold, new double[] { 13, 19, 24, 31, 42, 55, 113 })]
    [InlineData("brisk, and a minute for the last one", 3, TokenType.Gold, new double[] { 8, 15, 20, 28, 37, 49, 108 })]
    [InlineData("a quick hint", 3, TokenType.Silver, new double[] { 6, 11, 19, 25, 35, 47 }, 1)]
    [InlineData("three hints at the end", 3, TokenType.Bronze, new double[] { 7, 12, 18, 24, 32, 57, 73, 97 }, 3)]
    [InlineData("two hints, one find apart", 3, TokenType.Bronze, new double[] { 6, 10, 15, 21, 31, 64, 71, 100 }, 2, 2)]
    public void Medals_are_what_players_call_fair(string play, int livesLeft, TokenType medal, double[] finds, int hints = 0, int apart = 1)
    {
        _stage.Start();
        // The score is built with the game's own combo values and not with numbers of the test, so
        // the rows judge the real balance.
        var score = new ComboScore(new ComboSteps(
            ComboHelper.MultiplierMin, ComboHelper.MultiplierMax, ComboHelper.MultiplierStep, ComboHelper.CounterDuration, ComboHelper.CounterStep));
        for (int i = 0; i < finds.Length; i++)
        {
            // The finds are seconds since the start, but the score needs the time between them:
            // 8.5 and 16.8 become 8.5 and 8.3. The first one counts from 0.
            score.Pass((float)(finds[i] - (i > 0 ? finds[i - 1] : 0)));
            // Counting from the end makes the last find 0, because the hints are given for the
            // last finds.
            int after = finds.Length - 1 - i;
            // With 8 finds, 2 hints and apart = 2, the finds with 0 and 2 still to come were
            // shown: 0 / 2 and 2 / 2 are below 2, while 4 / 2 is not, and odd numbers fail the
            // remainder. With no hints, none was shown. The divisor apart must be at least 1.
            score.Find(isLast: after == 0, wasShown: after % apart == 0 && after / apart < hints);
        }
        score.KeepLives(ComboHelper.PointsForLives(finds.Length, livesLeft, hints));
        // The limits depend on the number of finds alone, so slips and hints can only change the
        // medal through the points.
        var (silver, gold) = ComboHelper.PointsFor(finds.Length);
        // Gold is checked first, since whoever reaches it has usually passed silver too. Exactly
        // reaching a limit is enough.
        var won = score.Points >= gold ? TokenType.Gold : score.Points >= silver ? TokenType.Silver : TokenType.Bronze;
        Assert.True(won == medal, $"{play}: {won} for {score.Points} points; silver costs {silver}, gold {gold}.");
    }
}
