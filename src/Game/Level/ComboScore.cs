namespace Twinsight.Game;

/// <summary>The score of a level in which quick finds are worth more: its points, what the next find counts, and the time until that falls back.</summary>
/// <remarks>
/// Every find makes the next one worth more. The first one fills the bar, and each further one adds to it, so that one long look
/// costs nothing as long as the others were shorter. While the bar is empty the next find is worth less and less; the one after it
/// counts as if nothing had happened. What is clicked right after another find was seen before that. It raises nothing until these
/// finds have made up for the time that was looked too long; then all of them count as if they had been found one by one. Whoever
/// collects things first wins nothing by it, and whoever is quick loses nothing.
/// </remarks>
public sealed class ComboScore(ComboSteps steps)
{
    // The bar is full with so many times what a find adds.
    private const float FullBar = 3;

    // Nobody has looked for anything in less.
    private const float ShortestLook = 2;

    // What there was after the last find, what passed since, and by how much the looking before a row of quick finds took too long.
    private double _seconds = steps.Seconds, _sinceFind, _tooLong;

    // How many finds of such a row have raised nothing yet, and by how much the next find is worth less while the bar is empty.
    private int _waiting, _less;

    public int Points { get; private set; }

    /// <summary>What the next find is worth.</summary>
    public int Multiplier { get; private set; } = steps.Least;

    /// <summary>What the row is worth: the multiplier, with what it has lost while the bar is empty and wins back with the next find.</summary>
    public int Worth => Multiplier + _less;

    /// <summary>The highest multiplier that was reached.</summary>
    public int BestMultiplier { get; private set; } = steps.Least;

    /// <summary>How full the bar is, from 1 to 0; while it is empty the multiplier falls.</summary>
    /// <remarks>The first find fills it. That there is time for that one too is no business of the player's.</remarks>
    public float TimeLeft => Points == 0 ? 0 : (float)(SecondsLeft / Full);

    /// <summary>How long the player has looked. It is kept with a level that is left, so that nobody gains time by leaving.</summary>
    public ComboLook Look => new(_seconds, _sinceFind, _tooLong, _waiting);

    private double Full => steps.Seconds * FullBar;

    private double SecondsLeft => Math.Max(0, _seconds - _sinceFind);

    /// <summary>Goes on from where the level was left.</summary>
    /// <param name="worth">What the row was worth.</param>
    /// <param name="timeLeft">From 1 to 0.</param>
    /// <param name="look">Levels that were left long ago have none: then there is a moment at least.</param>
    public void Restore(int points, int worth, float timeLeft, ComboLook? look = null)
    {
        if (points > 0)
        {
            Points = points;
            BestMultiplier = Multiplier = Math.Clamp(worth, steps.Least, Math.Max(steps.Least, steps.Most));
            (_seconds, _sinceFind) = (Math.Max(timeLeft * Full, steps.Seconds), 0);
        }
        if (look == null) return;
        (_seconds, _sinceFind, _tooLong, _waiting) = look.Value;
        Pass(0);
    }

    /// <param name="isLast">Whether nothing is left to be found, so that there is nothing more to hurry for.</param>
    /// <param name="wasShown">Whether a hint lay on it. Then it counts as little as a find can and raises nothing: a hint costs the same, however early it comes.</param>
    public void Find(bool isLast, bool wasShown = false)
    {
        bool isFirst = Points == 0, wasSeenBefore = !isFirst && _sinceFind < ShortestLook;
        double more = steps.Seconds - steps.SecondsLess * (Multiplier - steps.Step);
        if (wasSeenBefore) _tooLong -= more;
        else (_tooLong, _waiting) = (_sinceFind - _seconds, 0);
        bool raises = !wasSeenBefore || _tooLong <= 0;
        if (raises)
        {
            Raise(_waiting);
            _waiting = 0;
        }
        Points += wasShown ? steps.Least : Multiplier;
        (Multiplier, _less) = (Worth, 0);
        _seconds = isLast ? 0 : isFirst ? Full : Math.Min(Full, SecondsLeft + more);
        _sinceFind = 0;
        if (isLast || wasShown) return;
        if (raises) Raise(1);
        else _waiting++;
    }

    /// <summary>The level is won: the lives that are left count too, so that whoever looks well is not beaten by whoever clicks quickly.</summary>
    public void KeepLives(IEnumerable<int> points) => Points += points.Sum();

    /// <summary>What the score would be if so many things were found after so many seconds, one right after the other.</summary>
    /// <param name="shown">How many of them a hint has shown.</param>
    public int Foresee(double seconds, int finds, int shown)
    {
        var score = (ComboScore)MemberwiseClone();
        score.Pass((float)seconds);
        for (int left = finds; left > 0; left--) score.Find(isLast: left == 1, wasShown: left > finds - shown);
        return score.Points;
    }

    /// <summary>Lets time pass in which nothing is found.</summary>
    public void Pass(float seconds)
    {
        _sinceFind += seconds;
        while (Multiplier > steps.Least && _sinceFind >= _seconds + _less / steps.Step * steps.Seconds)
        {
            int next = Math.Max(steps.Least, Multiplier - steps.Step);
            (_less, Multiplier) = (_less + Multiplier - next, next);
        }
    }

    private void Raise(int finds)
    {
        Multiplier = Math.Min(Multiplier + finds * steps.Step, Math.Max(steps.Least, steps.Most));
        BestMultiplier = Math.Max(BestMultiplier, Multiplier);
    }
}

/// <summary>How a combo grows.</summary>
/// <param name="Least">What a find is worth at first, and at least.</param>
/// <param name="Step">How much more the next one is worth.</param>
/// <param name="Seconds">The time that a find adds, and after which the next one is worth another step less while the bar is empty.</param>
/// <param name="SecondsLess">How much of that each further point of the multiplier takes away.</param>
public sealed record ComboSteps(int Least, int Most, int Step, float Seconds, float SecondsLess);
