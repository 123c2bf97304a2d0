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
            _score.Pass(2);
            _score.Find(isLast: i == points.Length - 1);
            points[i] = _score.Points;
        }
        Assert.Equal([1, 3, 6, 10, 14, 18], points);
        Assert.Equal((4, 0), (_score.Multiplier, _score.TimeLeft));
        _score.KeepLives([7, 4, 1]);
        Assert.Equal(18 + 12, _score.Points);
    }

    [Fact]
    public void The_first_find_fills_the_bar_and_while_that_is_empty_the_next_find_is_worth_less()
    {
        _score.Pass(5);
        _score.Find(false);
        Assert.Equal((2, 1), (_score.Multiplier, _score.TimeLeft));
        _score.Pass(20);
        _score.Find(false);
        // 10 are left and 8 more: the second find was worth two, and adds less.
        _score.Pass(17.9f);
        Assert.Equal((3, 3), (_score.Points, _score.Multiplier));
        _score.Pass(0.2f);
        Assert.Equal((3, 2, 0, 3), (_score.Points, _score.Multiplier, _score.TimeLeft, _score.BestMultiplier));
        _score.Pass(9.7f);
        Assert.Equal(2, _score.Multiplier);
        _score.Pass(0.4f);
        Assert.Equal((3, 1), (_score.Points, _score.Multiplier));
        // After that it goes on as if nothing had happened.
        _score.Find(false);
        Assert.Equal((4, 4), (_score.Points, _score.Multiplier));
    }

    [Fact]
    public void One_long_look_costs_nothing_when_the_others_were_short()
    {
        _score.Pass(1000);
        foreach (float pause in (ReadOnlySpan<float>)[28, 3, 3])
        {
            _score.Find(false);
            _score.Pass(pause);
        }
        _score.Find(isLast: true);
        Assert.Equal(1 + 2 + 3 + 4, _score.Points);
    }

    [Theory]
    [InlineData(0, 10, 4)]
    [InlineData(12, 10, 4)]
    [InlineData(35, 7, 2)]
    [InlineData(100, 7, 2)]
    public void Who_is_quick_loses_nothing_and_who_collects_finds_first_wins_nothing(int looked, int points, int multiplier)
    {
        _score.Pass(looked);
        for (int i = 0; i < 4; i++)
        {
            _score.Find(false);
            _score.Pass(0.5f);
        }
        Assert.Equal((points, multiplier), (_score.Points, _score.Multiplier));
    }

    [Fact]
    public void A_level_that_was_left_long_ago_goes_on_with_what_its_bar_had()
    {
        _score.Restore(6, 3, 0.5f);
        _score.Pass(14.9f);
        Assert.Equal((6, 3, 3), (_score.Points, _score.Multiplier, _score.BestMultiplier));
        _score.Pass(0.2f);
        Assert.Equal(2, _score.Multiplier);
        // The configuration may have changed meanwhile, and whoever comes back has a moment to look where he is.
        _score.Restore(6, 9, 0);
        _score.Pass(9);
        Assert.Equal(4, _score.Multiplier);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(3)]
    public void A_hint_costs_the_same_whenever_it_comes(int shown)
    {
        for (int i = 0; i < 4; i++)
        {
            _score.Pass(2);
            _score.Find(false, wasShown: i == shown);
        }
        Assert.Equal(1 + 2 + 3 + 1, _score.Points);
    }

    [Fact]
    public void Who_goes_on_within_the_time_that_was_left_has_not_looked_too_long()
    {
        _score.Restore(1, 1, 1);
        _score.Pass(25);
        for (int i = 0; i < 2; i++)
        {
            _score.Find(false);
            _score.Pass(0.5f);
        }
        Assert.Equal((4, 3), (_score.Points, _score.Multiplier));
    }
}
