using Twinsight.Workshop.Sound.Synth;

namespace Twinsight.Workshop.Sound.Measure;

/// <summary>Measures the perceived loudness of a clip in LUFS: K-weighted, and without quiet passages.</summary>
public static class Loudness
{
    private const double QuietestBlock = -70;
    private const double Gate = -10;

    public static double Of(Clip clip)
    {
        double[] left = [], right = [];
        Parallel.Invoke(() => left = MeasureEnergy(clip.Left.Span, clip.Rate), () => right = MeasureEnergy(clip.Right.Span, clip.Rate));
        // A block is 0.4 s long, and a new one begins every 0.1 s. A shorter clip counts as one block that ends in silence.
        var blocks = new double[Math.Max(1, left.Length - 3)];
        for (int i = 0; i < blocks.Length; i++)
        {
            for (int part = i; part < Math.Min(i + 4, left.Length); part++) blocks[i] += (left[part] + right[part]) / 4;
        }
        double[] heard = [.. blocks.Where(block => Level(block) > QuietestBlock)];
        if (heard.Length == 0) return double.NegativeInfinity;
        double gate = Level(heard.Average()) + Gate;
        return Level(heard.Where(block => Level(block) > gate).Average());
    }

    private static double Level(double energy) => -0.691 + 10 * Math.Log10(energy + 1e-20);

    /// <summary>Returns the mean square of each tenth of a second, after two filters that imitate the head and the ear.</summary>
    private static double[] MeasureEnergy(ReadOnlySpan<float> samples, int rate)
    {
        var head = Filter.HighShelf(1682, 0.7072, 4, rate);
        var ear = Filter.HighPass(38.1, 0.5, rate);
        int size = rate / 10;
        var energy = new double[(samples.Length + size - 1) / size];
        for (int i = 0; i < samples.Length; i++)
        {
            double weighted = ear.Next(head.Next(samples[i]));
            energy[i / size] += weighted * weighted / size;
        }
        return energy;
    }
}
