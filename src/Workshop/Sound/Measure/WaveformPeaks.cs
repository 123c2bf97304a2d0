/*
 * Scales the sample range of a clip to a fixed number of columns and keeps one low and one high
 * value per column, taken over both channels together.
 */
namespace Twinsight.Workshop.Sound.Measure;

/// <summary>Calculates the outline of a clip for drawing: the lowest and highest sample in each column.</summary>
public static class WaveformPeaks
{
    public static (float Low, float High)[] Of(Clip clip, int columns)
    {
        var peaks = new (float Low, float High)[columns];
        Span<float> left = clip.Left.Span, right = clip.Right.Span;
        for (int column = 0; column < columns; column++)
        {
            int from = (int)((long)left.Length * column / columns);
            // Takes at least one sample even if there are more columns than samples: with 3
            // samples in 6 columns, columns 0 and 1 both show sample 0. An empty clip leaves the
            // range empty.
            int to = Math.Min(left.Length, Math.Max(from + 1, (int)((long)left.Length * (column + 1) / columns)));
            float low = float.MaxValue, high = float.MinValue;
            for (int i = from; i < to; i++)
            {
                low = Math.Min(low, Math.Min(left[i], right[i]));
                high = Math.Max(high, Math.Max(left[i], right[i]));
            }
            peaks[column] = to > from ? (low, high) : (0, 0);
        }
        return peaks;
    }
}
