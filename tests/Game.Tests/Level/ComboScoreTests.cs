namespace Twinsight.Game.Tests;

public sealed class ComboScoreTests
{
    private readonly ComboScore _score = new(new ComboSteps(Least: 1, Most: 4, Step: 1, Seconds: 10, SecondsLess: 2));

    [Fact]
    public void Each_quick_find_is_worth_more_up_to_a_limit_and_the_last_one_raises_nothing()
    {
        int[] points = new int[6];
        for (int i = 0; i < points.Length; i++)
        {
            _score.Find(isLast: i == points.Length - 1);
            points[i] = _score.Points;
        }
        Assert.Equal([1, 3, 6, 10, 14, 18], points);
        var other = new ComboScore(new ComboSteps(1, 4, 1, 10, 2));
        other.Find(isLast: true);
        Assert.Equal((1, 1, 0), (other.Points, other.Multiplier, other.TimeLeft));
    }

    [Fact]
    public void The_time_is_shorter_after_each_find_and_takes_the_multiplier_with_it_but_no_points()
    {
        _score.Find(false);
        _score.Pass(5);
        Assert.Equal((2, 0.5f), (_score.Multiplier, _score.TimeLeft));
        _score.Find(false);
        _score.Find(false);
        // The third find was worth three, for which there are 10 - 2 * 2 seconds.
        _score.Pass(5.9f);
        Assert.Equal(4, _score.Multiplier);
        _score.Pass(0.2f);
        Assert.Equal((6, 1, 0, 4), (_score.Points, _score.Multiplier, _score.TimeLeft, _score.BestMultiplier));
    }

    [Fact]
    public void A_level_goes_on_with_what_was_left_of_its_time()
    {
        _score.Restore(6, 3, 0.5f);
        _score.Pass(2.9f);
        Assert.Equal((6, 3, 3), (_score.Points, _score.Multiplier, _score.BestMultiplier));
        _score.Pass(0.2f);
        Assert.Equal(1, _score.Multiplier);
        // The configuration may have changed meanwhile.
        _score.Restore(6, 9, 0);
        _score.Pass(60);
        Assert.Equal(4, _score.Multiplier);
    }
}
