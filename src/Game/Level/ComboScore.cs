namespace Twinsight.Game;

/// <summary>The score of a level in which quick finds are worth more: its points, what the next find counts, and the time until that falls back.</summary>
public sealed class ComboScore(ComboSteps steps)
{
    // A find fills the bar in so much time, and only then does that run out. It never does so at once.
    private const float FillSeconds = 0.1f;

    private float _seconds = 1, _left;
    private int _best;

    public int Points { get; private set; }

    /// <summary>What the next find is worth.</summary>
    public int Multiplier { get; private set; } = steps.Least;

    /// <summary>The highest multiplier to which finds have raised it; before the first one, what the level was begun or gone on with.</summary>
    public int BestMultiplier { get; private set; } = steps.Least;

    /// <summary>How much is left of the time in which the multiplier holds, from 1 to 0.</summary>
    public float TimeLeft => Math.Min(1, _left / _seconds);

    private float Seconds => Math.Max(FillSeconds, steps.Seconds - steps.SecondsLess * (Multiplier - steps.Step));

    /// <summary>Goes on from where the level was left.</summary>
    /// <param name="timeLeft">From 1 to 0.</param>
    public void Restore(int points, int multiplier, float timeLeft)
    {
        Points = points;
        BestMultiplier = Multiplier = multiplier < steps.Least ? steps.Least : Math.Min(multiplier, steps.Most);
        _seconds = Seconds;
        _left = timeLeft * _seconds;
    }

    /// <param name="isLast">Whether nothing is left to be found, so that there is nothing more to hurry for.</param>
    public void Find(bool isLast)
    {
        Points += Multiplier;
        _seconds = Seconds;
        _left = isLast ? 0 : FillSeconds + _seconds;
        if (isLast) return;
        Multiplier = Math.Min(Multiplier + steps.Step, steps.Most);
        BestMultiplier = _best = Math.Max(_best, Multiplier);
    }

    /// <summary>Lets time pass in which nothing is found.</summary>
    public void Pass(float seconds)
    {
        if (_left <= 0) return;
        _left = Math.Max(0, _left - seconds);
        if (_left == 0) Multiplier = steps.Least;
    }
}

/// <summary>How a combo grows.</summary>
/// <param name="Least">What a find is worth at first, and again when the time has run out.</param>
/// <param name="Step">How much more the next one is worth.</param>
/// <param name="Seconds">The time in which it must follow.</param>
/// <param name="SecondsLess">How much of that each further point of the multiplier takes away.</param>
public sealed record ComboSteps(int Least, int Most, int Step, float Seconds, float SecondsLess);
