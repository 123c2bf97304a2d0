namespace Twinsight.Game;

/// <summary>The medal that a level brings if all that is left is found now, and how long that stays so.</summary>
/// <remarks>Whoever sees it knows from the first second on what time costs, and also what a slip and a hint do.</remarks>
public sealed class MedalInReach
{
    // Whoever has so long need not hurry.
    private const int Longest = 180;

    private readonly double _whole;
    private double _left, _untilBetter;

    /// <param name="pointsAfter">Says what the level would be worth if all that is to be found in it were found after so many seconds.</param>
    public MedalInReach(Func<double, int> pointsAfter)
    {
        Look(pointsAfter);
        _whole = Math.Min(_left, Longest);
    }

    public TokenType Medal { get; private set; }

    /// <summary>How much of the time is left in which it is in reach: 1 when the level begins, and later also when there is no need to hurry.</summary>
    public float TimeLeft => (float)Math.Clamp(_left / _whole, 0, 1);

    /// <summary>Something has changed but the time.</summary>
    /// <param name="pointsAfter">Says what the level would be worth if all that is left were found after so many seconds.</param>
    public void Look(Func<double, int> pointsAfter)
    {
        Medal = ComboHelper.GetTokenType(pointsAfter(0));
        _left = _untilBetter = double.PositiveInfinity;
        for (int seconds = 1; seconds <= Longest && _left > Longest; seconds++)
        {
            var then = ComboHelper.GetTokenType(pointsAfter(seconds));
            if (then < Medal) _left = seconds;
            // What is not clicked right after another find was looked for, and counts fully.
            else if (then > Medal) _untilBetter = Math.Min(_untilBetter, seconds);
        }
    }

    /// <returns>Whether another medal is in reach from now on: look again.</returns>
    public bool Pass(double seconds)
    {
        _left -= seconds;
        _untilBetter -= seconds;
        return _left <= 0 || _untilBetter <= 0;
    }
}
