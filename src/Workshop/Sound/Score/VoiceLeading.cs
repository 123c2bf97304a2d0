namespace Twinsight.Workshop.Sound.Score;

/// <summary>Distributes each chord over four voices so that every voice moves as little as possible.</summary>
public sealed class VoiceLeading(int lowest, int highest)
{
    private const int Voices = 4;
    private int[]? _previous;
    private int _previousBass;

    /// <summary>Returns the four pitches of the next chord, from low to high.</summary>
    public int[] Next(Chord chord, int bass)
    {
        int[] best = [];
        double bestCost = double.MaxValue;
        var open = new int[Voices];
        Try(0, lowest);
        if (best.Length == 0)
            throw new ScoreException($"chord {chord.Symbol} does not fit between {Pitch.Name(lowest)} and {Pitch.Name(highest)}; use a wider 'voicing'");
        _previous = best;
        _previousBass = bass;
        return best;

        void Try(int voice, int from)
        {
            if (voice == Voices)
            {
                double cost = Cost(open, chord, bass);
                if (cost < bestCost) (best, bestCost) = ((int[])open.Clone(), cost);
                return;
            }
            for (int pitch = from; pitch <= highest; pitch++)
            {
                if (!chord.Tones.Contains(Pitch.Class(pitch))) continue;
                open[voice] = pitch;
                // The lowest two voices are at least a minor third apart, because a second sounds muddy at the bottom of a chord.
                Try(voice + 1, pitch + (voice == 0 ? 3 : 2));
            }
        }
    }

    private double Cost(int[] voices, Chord chord, int bass)
    {
        double cost = 0;
        for (int i = 0; i < chord.Tones.Length; i++)
        {
            bool sounds = voices.Any(v => Pitch.Class(v) == chord.Tones[i]);
            bool optional = i == 2 || (i == 0 && chord.Bass == chord.Root);
            if (!sounds) cost += optional ? 3 : 40;
        }
        for (int i = 1; i < Voices; i++)
        {
            cost += Math.Max(0, voices[i] - voices[i - 1] - 7) * 2;
            // A semitone clashes, also with octaves between the notes; a major seventh doesn't.
            for (int below = 0; below < i; below++) cost += (voices[i] - voices[below]) % 12 == 1 ? 40 : 0;
        }
        // A doubled third sounds thick.
        if (voices.Count(v => Pitch.Class(v) == chord.Third) > 1) cost += 4;
        double centre = (lowest + highest) / 2.0;
        cost += Math.Abs(voices.Average() - centre) * 0.7;
        if (_previous == null) return cost;
        for (int i = 0; i < Voices; i++) cost += Math.Abs(voices[i] - _previous[i]);
        return cost + 6 * CountParallels(voices, bass, _previous, _previousBass);
    }

    /// <summary>Counts parallel fifths and octaves, in which two voices sound like one.</summary>
    private static int CountParallels(int[] now, int bass, int[] before, int bassBefore)
    {
        int count = 0;
        for (int low = -1; low < Voices; low++)
        {
            int lowNow = low < 0 ? bass : now[low], lowBefore = low < 0 ? bassBefore : before[low];
            for (int high = low + 1; high < Voices; high++)
            {
                int interval = (now[high] - lowNow) % 12;
                if (lowNow != lowBefore && interval is 0 or 7 && (before[high] - lowBefore) % 12 == interval) count++;
            }
        }
        return count;
    }
}
