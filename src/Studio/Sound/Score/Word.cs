using System.Globalization;

namespace Twinsight.Studio.Sound.Score;

/// <summary>Reads single words of a score file, and says which one cannot be read.</summary>
internal static class Word
{
    public static double Number(string word, double lowest = 0, double highest = 1000) =>
        double.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out double value) && value >= lowest && value <= highest
            ? value
            : throw new ScoreException(FormattableString.Invariant($"'{word}' should be a number from {lowest} to {highest}"));

    public static int Note(string word) =>
        Pitch.TryParse(word, out int pitch) ? pitch : throw new ScoreException($"no such note: '{word}'");
}
