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
        Assert.Equal((4, 0), (_score.Multiplier, _score.TimeLeft));
    }

    [Fact]
    public void Every_find_adds_time_and_when_that_is_over_the_multiplier_falls_but_no_points()
    {
        _score.Pass(5);
        _score.Find(false);
        _score.Find(false);
        // 10 - 5 + 10 + 8: the second find was worth two, and adds less.
        _score.Pass(22.9f);
        Assert.Equal((3, 3), (_score.Points, _score.Multiplier));
        _score.Pass(0.2f);
        Assert.Equal((3, 1, 0, 3), (_score.Points, _score.Multiplier, _score.TimeLeft, _score.BestMultiplier));
        // What is missing has to be made up for.
        _score.Pass(20);
        _score.Find(false);
        _score.Find(false);
        Assert.Equal((5, 1), (_score.Points, _score.Multiplier));
        _score.Find(false);
        Assert.Equal((6, 2), (_score.Points, _score.Multiplier));
    }

    [Fact]
    public void Who_collects_first_and_clicks_then_is_never_better_off()
    {
        var random = new Random(1);
        for (int round = 0; round < 1000; round++)
        {
            var steps = new ComboSteps(1, 10, 1, 12, 0.3f);
            ComboScore honest = new(steps), collector = new(steps);
            var pauses = Enumerable.Range(0, 8).Select(_ => random.NextSingle() * 40).ToArray();
            collector.Pass(pauses.Sum());
            for (int i = 0; i < pauses.Length; i++)
            {
                honest.Pass(pauses[i]);
                honest.Find(i == pauses.Length - 1);
                collector.Find(i == pauses.Length - 1);
            }
            Assert.InRange(collector.Points, 1, honest.Points);
        }
    }

    [Fact]
    public void A_level_goes_on_with_what_was_left_of_its_time()
    {
        _score.Restore(6, 3, 0.5f);
        _score.Pass(14.9f);
        Assert.Equal((6, 3, 3), (_score.Points, _score.Multiplier, _score.BestMultiplier));
        _score.Pass(0.2f);
        Assert.Equal(1, _score.Multiplier);
        // The configuration may have changed meanwhile.
        _score.Restore(6, 9, 0);
        Assert.Equal(4, _score.Multiplier);
    }
}
