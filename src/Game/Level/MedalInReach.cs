namespace Twinsight.Game;

/// <summary>The medal that a level brings if all that is left is found now, and how much the player can still lose before it is a worse one.</summary>
/// <remarks>Whoever sees it knows from the first second on what time costs, and also what a slip and a hint do.</remarks>
public sealed class MedalInReach
{
    // Whoever has so long need not hurry.
    private const int Longest = 180;

    private double _from, _to, _seconds, _passed, _untilWorse, _untilBetter;
    private TokenType _medal;

    /// <remarks>Time takes evenly what it will take until it costs the medal, or nothing more.</remarks>
    public MedalState State => _passed < _seconds
        ? new(_medal, (float)(_from + (_to - _from) * _passed / _seconds), Burns: _to < _from)
        : new(_medal, (float)_to, Burns: false);

    /// <summary>Something has changed but the time.</summary>
    /// <param name="pointsAfter">Says what the level would be worth if all that is left were found after so many seconds.</param>
    public void Look(Func<double, int> pointsAfter)
    {
        int most = pointsAfter(0), least = most, restsAfter = 0;
        _medal = ComboHelper.GetTokenType(most);
        _untilWorse = _untilBetter = double.PositiveInfinity;
        for (int seconds = 1; seconds <= Longest && _untilWorse > Longest; seconds++)
        {
            int points = pointsAfter(seconds);
            var then = ComboHelper.GetTokenType(points);
            if (then < _medal) _untilWorse = seconds;
            // What is not clicked right after another find was looked for, and counts fully.
            else if (then > _medal) _untilBetter = Math.Min(_untilBetter, seconds);
            else if (points > most) (most, least, restsAfter) = (points, points, 0);
            else if (points < least) (least, restsAfter) = (points, seconds);
        }
        bool isLost = _untilWorse <= Longest;
        (_passed, _seconds) = (0, isLost ? _untilWorse : restsAfter);
        _from = LeftWith(most);
        // Bronze is sure.
        _to = isLost ? 0 : _medal > TokenType.Bronze ? LeftWith(least) : _from;
    }

    /// <returns>Whether another medal is in reach from now on: look again.</returns>
    public bool Pass(double seconds)
    {
        _passed += seconds;
        return _passed >= _untilWorse || _passed >= _untilBetter;
    }

    /// <summary>The level is won, and nothing can take the medal any more.</summary>
    public void Keep()
    {
        (_to, _seconds) = (State.Left, 0);
        _untilWorse = _untilBetter = double.PositiveInfinity;
    }

    private double LeftWith(int points)
    {
        var (silver, gold) = ComboHelper.GetCurrentLevelPoints();
        var (worse, most) = _medal switch
        {
            TokenType.Gold => (gold - 1, ComboHelper.GetMaxPointsForLevel()),
            TokenType.Silver => (silver - 1, gold - 1),
            _ => (0, silver - 1),
        };
        return Math.Clamp((points - worse) / (double)Math.Max(1, most - worse), 0, 1);
    }
}

/// <summary>Which medal the player stands to win, and how safe it is.</summary>
/// <param name="Medal">The one that is in reach.</param>
/// <param name="Left">How much can still be lost before it is a worse one, 1 to 0.</param>
/// <param name="Burns">Whether time costs some of that.</param>
public readonly record struct MedalState(TokenType Medal, float Left, bool Burns);
