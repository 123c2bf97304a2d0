using Twinsight.Workshop.Sound.Measure;

namespace Twinsight.Workshop.Sound;

/// <summary>Brings a mixed clip to its target loudness, rounds off peaks that would clip, and fades out clips that aren't loops.</summary>
public static class Mastering
{
    /// <summary>The loudness of sound effects in LUFS. Music is 10 LU quieter, so that players can concentrate.</summary>
    public const double EffectLoudness = -17;
    public const double MusicLoudness = EffectLoudness - 10;

    private const float Ceiling = 0.87f;
    private const float Knee = 0.5f;

    public static void Finish(Clip clip, double loudness, bool loops, CancellationToken stop = default)
    {
        if (loops) StartAtQuietestSample(clip);
        else FadeOut(clip);
        // Rounding off peaks makes a clip slightly quieter, so the loudness is adjusted several times.
        for (int pass = 0; pass < 3; pass++)
        {
            stop.ThrowIfCancellationRequested();
            float gain = (float)Math.Pow(10, (loudness - Loudness.Of(clip)) / 20);
            float peak = 0;
            foreach (var samples in (Samples[])[clip.Left, clip.Right])
            {
                var side = samples.Span;
                for (int i = 0; i < side.Length; i++)
                {
                    side[i] *= gain;
                    peak = Math.Max(peak, Math.Abs(side[i]));
                }
            }
            if (peak <= Ceiling) return;
            Round(clip.Left.Span);
            Round(clip.Right.Span);
        }
    }

    /// <summary>Moves the start of a loop by a few milliseconds to where both channels are closest to zero, so that it starts without a click.</summary>
    private static void StartAtQuietestSample(Clip clip)
    {
        Span<float> left = clip.Left.Span, right = clip.Right.Span;
        int best = 0;
        float quietest = float.MaxValue;
        for (int i = 0; i < clip.Rate / 100; i++)
        {
            int before = (i + left.Length - 1) % left.Length;
            float size = Math.Max(Math.Max(Math.Abs(left[i]), Math.Abs(right[i])), Math.Max(Math.Abs(left[before]), Math.Abs(right[before])));
            if (size < quietest) (best, quietest) = (i, size);
        }
        foreach (var samples in (Samples[])[clip.Left, clip.Right])
        {
            var side = samples.Span;
            var start = side[..best].ToArray();
            side[best..].CopyTo(side);
            start.CopyTo(side[^best..]);
        }
    }

    private static void Round(Span<float> side)
    {
        for (int i = 0; i < side.Length; i++)
        {
            float size = Math.Abs(side[i]);
            if (size > Knee) side[i] = MathF.CopySign(Knee + (Ceiling - Knee) * MathF.Tanh((size - Knee) / (Ceiling - Knee)), side[i]);
        }
    }

    private static void FadeOut(Clip clip)
    {
        Span<float> left = clip.Left.Span, right = clip.Right.Span;
        int length = left.Length / 4;
        for (int i = 0; i < length; i++)
        {
            float rest = i / (float)length, gain = rest * rest * (3 - 2 * rest);
            left[^(i + 1)] *= gain;
            right[^(i + 1)] *= gain;
        }
    }
}
