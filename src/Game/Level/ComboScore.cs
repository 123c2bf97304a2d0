namespace Twinsight.Game;

/// <summary>The combo's score in a level: each quick find raises the multiplier, and the multiplier resets when the time runs out.</summary>
public sealed class ComboScore(ComboSettings steps)
{
    // The time in which the bar fills after a find before it runs down; also the shortest time allowed for the next find.
    private const float FillSeconds = 0.1f;

    private float _seconds = 1, _left;
    private int _best;

    public int Points { get; private set; }

    /// <summary>The number of points for the next find.</summary>
    public int Multiplier { get; private set; } = steps.MinMultiplier;

    /// <summary>The highest multiplier reached by finds; before the first find, the multiplier at the start or after a restore.</summary>
    public int BestMultiplier { get; private set; } = steps.MinMultiplier;

    /// <summary>The remaining part of the time before the multiplier resets, from 1 to 0.</summary>
    public float TimeLeft => Math.Min(1, _left / _seconds);

    private float Seconds => Math.Max(FillSeconds, steps.Seconds - steps.SecondsLessPerPoint * (Multiplier - steps.MultiplierStep));

    /// <summary>Restores the score of a resumed level.</summary>
    /// <param name="timeLeft">The remaining part of the time before the multiplier resets, from 1 to 0.</param>
    public void Restore(int points, int multiplier, float timeLeft)
    {
        Points = points;
        BestMultiplier = Multiplier = multiplier < steps.MinMultiplier ? steps.MinMultiplier : Math.Min(multiplier, steps.MaxMultiplier);
        _seconds = Seconds;
        _left = timeLeft * _seconds;
    }

    /// <param name="isLast">Whether this was the last difference of the level, which stops the time.</param>
    public void Find(bool isLast)
    {
        Points += Multiplier;
        _seconds = Seconds;
        _left = isLast ? 0 : FillSeconds + _seconds;
        if (isLast) return;
        Multiplier = Math.Min(Multiplier + steps.MultiplierStep, steps.MaxMultiplier);
        BestMultiplier = _best = Math.Max(_best, Multiplier);
    }

    /// <summary>Counts down the time, and resets the multiplier when none is left.</summary>
    public void AdvanceTime(float seconds)
    {
        if (_left <= 0) return;
        _left = Math.Max(0, _left - seconds);
        if (_left == 0) Multiplier = steps.MinMultiplier;
    }
}

/// <summary>The settings of a combo.</summary>
/// <param name="MinMultiplier">The multiplier at the start and after a reset.</param>
/// <param name="MultiplierStep">How much each find raises the multiplier.</param>
/// <param name="Seconds">The base time for the next find, in seconds.</param>
/// <param name="SecondsLessPerPoint">How many seconds each further point of the multiplier subtracts from the base time.</param>
public sealed record ComboSettings(int MinMultiplier, int MaxMultiplier, int MultiplierStep, float Seconds, float SecondsLessPerPoint);
