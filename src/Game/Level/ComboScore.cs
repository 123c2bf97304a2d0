namespace Twinsight.Game;

/// <summary>The score of a level in which quick finds are worth more: its points, what the next find counts, and the time until that falls back.</summary>
public sealed class ComboScore(ComboSteps steps)
{
    private double _seconds = 1;
    private int _best;

    public int Points { get; private set; }

    /// <summary>What the next find is worth.</summary>
    public int Multiplier { get; private set; } = steps.Least;

    /// <summary>The highest multiplier that was reached.</summary>
    public int BestMultiplier { get; private set; } = steps.Least;

    /// <summary>How much of the time is left in which the multiplier holds, from 1 to 0.</summary>
    public float TimeLeft { get; private set; }

    /// <summary>Goes on from where the level was left.</summary>
    /// <param name="timeLeft">From 1 to 0.</param>
    public void Restore(int points, int multiplier, float timeLeft)
    {
        (Points, Multiplier, TimeLeft) = (points, Math.Max(steps.Least, Math.Min(multiplier, steps.Most)), timeLeft);
        // It counts only until the player finds something.
        BestMultiplier = Multiplier;
        _seconds = Seconds;
    }

    /// <param name="isLast">Whether nothing is left to be found, so that there is nothing more to hurry for.</param>
    public void Find(bool isLast)
    {
        Points += Multiplier;
        // The time is that of the old multiplier.
        (_seconds, TimeLeft) = (Seconds, isLast ? 0 : 1);
        if (isLast) return;
        Multiplier = Math.Min(Multiplier + steps.Step, steps.Most);
        BestMultiplier = _best = Math.Max(_best, Multiplier);
    }

    /// <summary>Lets time pass in which nothing is found.</summary>
    public void Pass(float seconds)
    {
        if (TimeLeft <= 0) return;
        TimeLeft = _seconds > 0 ? Math.Max(0, TimeLeft - (float)(seconds / _seconds)) : 0;
        if (TimeLeft <= 0) Multiplier = steps.Least;
    }

    private double Seconds => steps.Seconds - steps.SecondsLess * (Multiplier - steps.Step);
}

/// <summary>How a combo grows.</summary>
/// <param name="Least">What a find is worth at first, and again after the time has run out.</param>
/// <param name="Step">How much more the next one is worth.</param>
/// <param name="Seconds">The time in which it must follow.</param>
/// <param name="SecondsLess">How much of that each further point of the multiplier takes away.</param>
public sealed record ComboSteps(int Least, int Most, int Step, float Seconds, float SecondsLess);
