/*
 * These tests drive ComboScore through finds and passing time, and check points, multiplier and
 * the remaining share of its time bar. A find is worth the current multiplier, then raises it by
 * one step and refills the bar; once the bar has run out, the multiplier falls back to 1. The
 * shared score starts fresh in each test, because xUnit creates a new instance of the class per
 * test.
 */
namespace Twinsight.Game.Tests;

public sealed class ComboScoreTests
{
    private readonly ComboScore _score = new(new ComboSettings(MinMultiplier: 1, MaxMultiplier: 10, MultiplierStep: 1, Seconds: 10, SecondsLessPerPoint: 0.3f));

    /// <summary>
    /// Seven seconds between finds is just short enough: at multiplier 10 the bar still lasts 10 -
    /// 9 * 0.3 = 7.3 seconds.
    /// </summary>
    [Fact]
    public void Each_quick_find_gives_more_points_up_to_a_limit_but_the_last_one_does_not_raise_the_multiplier()
    {
        int[] worth = new int[12];
        for (int i = 0; i < worth.Length; i++)
        {
            int before = _score.Points;
            _score.AdvanceTime(7);
            _score.Find(isLast: i == worth.Length - 1);
            worth[i] = _score.Points - before;
        }
        Assert.Equal([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 10, 10], worth);
        Assert.Equal((10, 10, 0), (_score.Multiplier, _score.BestMultiplier, _score.TimeLeft));
        // At the limit a last find could not raise the multiplier anyway, so a second score shows
        // the rule from multiplier 1.
        var other = new ComboScore(new ComboSettings(1, 10, 1, 10, 0.3f));
        other.Find(isLast: true);
        Assert.Equal((1, 1), (other.Points, other.Multiplier));
    }

    /// <summary>
    /// The time follows from what the last find was worth, not from the raised multiplier: a find
    /// worth 2 gives 10 - 0.3 = 9.7 seconds, though the multiplier is then 3.
    /// </summary>
    [Theory]
    [InlineData(1, 10)]
    [InlineData(2, 9.7)]
    [InlineData(10, 7.3)]
    public void The_higher_the_multiplier_the_sooner_the_next_find_must_follow(int worth, double seconds)
    {
        for (int i = 0; i < worth; i++) _score.Find(false);
        // Filling the bar takes the first tenth of a second.
        _score.AdvanceTime(0.1f + (float)seconds / 2);
        Assert.Equal(0.5f, _score.TimeLeft, 0.001f);
        _score.AdvanceTime((float)seconds / 2 - 0.01f);
        Assert.Equal(Math.Min(worth + 1, 10), _score.Multiplier);
        _score.AdvanceTime(0.02f);
        Assert.Equal((1, 0), (_score.Multiplier, _score.TimeLeft));
    }

    /// <summary>
    /// A restored bar does not fill first, and its time follows from the restored multiplier: at 4
    /// a full bar lasts 10 - 3 * 0.3 = 9.1 seconds, so half of it lasts 4.55. Multipliers outside 1
    /// to 10 are clamped, as 0 and 99 show.
    /// </summary>
    [Theory]
    [InlineData(4, 0.5f, 4, 4.55)]
    [InlineData(0, 0, 1, 0)]
    [InlineData(99, 1, 10, 7.3)]
    public void A_reopened_level_continues_with_its_multiplier_and_remaining_time(int multiplier, float timeLeft, int expected, double seconds)
    {
        _score.Restore(6, multiplier, timeLeft);
        Assert.Equal((6, expected, timeLeft), (_score.Points, _score.Multiplier, _score.TimeLeft));
        if (seconds == 0) return;
        _score.AdvanceTime((float)seconds - 0.01f);
        Assert.Equal(expected, _score.Multiplier);
        _score.AdvanceTime(0.02f);
        Assert.Equal((1, expected), (_score.Multiplier, _score.BestMultiplier));
    }

    [Fact]
    public void A_level_saved_with_an_empty_bar_keeps_its_multiplier_until_the_next_find()
    {
        _score.Restore(6, 4, 0);
        _score.AdvanceTime(100);
        _score.Find(false);
        Assert.Equal((10, 5), (_score.Points, _score.Multiplier));
    }
}
