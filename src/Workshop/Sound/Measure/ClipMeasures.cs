namespace Twinsight.Workshop.Sound.Measure;

/// <summary>The measured values of a clip, and the limits that every clip must keep.</summary>
public sealed record ClipMeasures(double PeakDecibels, double Offset, double Step, double Loudness)
{
    public const double HighestPeak = -1;
    public const double LargestOffset = 0.001;
    public const double LargestStep = 0.02;
    public const double EffectSpread = 3;
    public const double MusicBelowEffects = 10;
    public const double MusicSpread = 2;

    public static ClipMeasures Of(Clip clip, bool loops)
    {
        double peak = 0, step = 0, offset = 0;
        foreach (var samples in (Samples[])[clip.Left, clip.Right])
        {
            var side = samples.Span;
            double sum = 0;
            foreach (float sample in side)
            {
                peak = Math.Max(peak, Math.Abs(sample));
                sum += sample;
            }
            offset = Math.Max(offset, Math.Abs(sum / side.Length));
            // Even a looped clip must begin and end in silence, because it is started and stopped at some point.
            step = Math.Max(step, Math.Max(Math.Abs(side[0]), Math.Abs(side[^1])));
            if (loops) step = Math.Max(step, Math.Abs(side[0] - side[^1]));
        }
        return new ClipMeasures(20 * Math.Log10(peak + 1e-9), offset, step, Measure.Loudness.Of(clip));
    }

    /// <summary>Returns the names of the limits that the clip exceeds.</summary>
    /// <param name="effectLoudness">The loudness midway between the quietest and the loudest sound effect, with which every clip is compared.</param>
    public IEnumerable<string> FindFaults(bool isMusic, double effectLoudness)
    {
        if (PeakDecibels > HighestPeak) yield return "peak";
        if (Offset > LargestOffset) yield return "offset";
        if (Step > LargestStep) yield return "click";
        double target = isMusic ? effectLoudness - MusicBelowEffects : effectLoudness;
        if (!(Math.Abs(Loudness - target) <= (isMusic ? MusicSpread : EffectSpread / 2))) yield return "loudness";
    }
}
