using System.Buffers;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Twinsight.Workshop.Sound.Synth;

/// <summary>Renders single notes: the sum of an instrument's partials and its noise, shaped from attack to release.</summary>
public static class ToneRenderer
{
    private const double Silence = 1e-4;
    private const double LongestRing = 6;
    private const int Block = 16;
    private const double VibratoSpeed = 4.9;

    // The touch at which an instrument sounds as defined. A softer touch weakens the overtones, the higher ones more.
    private const double MiddleTouch = 0.6;
    private const double SoftTilt = 2;
    private const double FirmTilt = 0.8;

    /// <param name="touch">How firmly the note is played, from 0 to 1. A firm touch makes it brighter, but not louder.</param>
    /// <param name="memory">The pool that provides the buffers. The caller returns the tone's buffers to it after use.</param>
    public static RenderedTone Render(Instrument instrument, int pitch, double seconds, double touch, int rate, ArrayPool<float> memory)
    {
        double frequency = Pitch.Frequency(pitch);
        double fadeScale = Math.Pow(440 / frequency, instrument.FadeByPitch);
        double length = instrument.RingsOut ? RingTime(instrument, fadeScale) : seconds + instrument.Release;
        int samples = (int)(length * rate) / Block * Block + Block;
        float[] left = Take(), right = instrument.Partials.Any(partial => partial.Side != 0) ? Take() : left;
        double brightness = instrument.Brightness * (0.6 + 0.8 * touch), tilt = (touch - MiddleTouch) * (touch < MiddleTouch ? SoftTilt : FirmTilt);
        // The tone colour of wind instruments changes during a note, so their overtones are kept separate until VaryToneColour adds them.
        var overtones = instrument.Vibrato > 0 ? Take() : null;
        var chance = new Noise(pitch * 31 + instrument.Name.Length);
        foreach (var partial in instrument.Partials)
        {
            double high = frequency * partial.Ratio;
            // Partials near the highest frequency that the sample rate allows would be heard as whistling.
            if (high > rate * 0.45) continue;
            double level = partial.Level / (1 + Math.Pow(high / brightness, 2));
            if (partial.Ratio > 1) level *= Math.Pow(partial.Ratio, tilt);
            double phase = partial.Fade > 0 ? 0 : chance.Next() * Math.PI;
            if (partial.Side <= 0)
                AddPartial(Heard(partial.Ratio > 1 && overtones != null ? overtones : left), high, level, partial.Fade * fadeScale, phase, rate);
            if (right != left && partial.Side >= 0)
                AddPartial(Heard(right), high, level, partial.Fade * fadeScale, phase + (partial.Side == 0 ? 0 : 1), rate);
        }
        if (instrument.Noise != null) AddNoise(Heard(left), instrument.Noise, ref chance, rate);
        if (overtones != null)
        {
            VaryToneColour(Heard(left), Heard(overtones), seconds, rate);
            // The overtones are mixed in now, so their buffer is free for the result, which is the same on both channels.
            ApplyVibrato(Heard(left), Heard(overtones), instrument.Vibrato, rate);
            memory.Return(left);
            left = right = overtones;
        }
        ApplyEnvelope(Heard(left), instrument, seconds, rate);
        if (right != left) ApplyEnvelope(Heard(right), instrument, seconds, rate);
        return new RenderedTone(left, right, samples);

        Span<float> Heard(float[] side) => side.AsSpan(0, samples);

        float[] Take()
        {
            var side = memory.Rent(samples);
            Heard(side).Clear();
            return side;
        }
    }

    private static double RingTime(Instrument instrument, double fadeScale)
    {
        double time = (instrument.Noise?.Fade ?? 0) + (instrument.Noise?.Attack ?? 0);
        foreach (var partial in instrument.Partials) time = Math.Max(time, partial.Fade * fadeScale);
        return Math.Min(time * 1.2, LongestRing);
    }

    /// <summary>
    /// Adds a fading sine wave. Sixteen neighbouring samples are advanced by sixteen steps at a time, which only takes complex multiplications and no sine. Two
    /// blocks of eight keep the processor busy while one of them waits.
    /// </summary>
    private static void AddPartial(Span<float> output, double frequency, double level, double fade, double phase, int rate)
    {
        double turn = 2 * Math.PI * frequency / rate;
        double shrink = fade > 0 ? Math.Exp(-6.9078 / (fade * rate)) : 1;
        int end = output.Length;
        if (fade > 0) end = (int)Math.Clamp(Math.Log(Silence / Math.Max(level, Silence)) / Math.Log(shrink), 0, end - Block) / Block * Block + Block;
        Span<float> start = stackalloc float[Block * 2];
        for (int i = 0; i < Block; i++)
        {
            double size = level * Math.Pow(shrink, i);
            start[i] = (float)(size * Math.Cos(phase + turn * i));
            start[i + Block] = (float)(size * Math.Sin(phase + turn * i));
        }
        Vector256<float> real1 = Vector256.Create<float>(start), real2 = Vector256.Create<float>(start[8..]);
        Vector256<float> imaginary1 = Vector256.Create<float>(start[16..]), imaginary2 = Vector256.Create<float>(start[24..]);
        double step = Math.Pow(shrink, Block);
        Vector256<float> cos = Vector256.Create((float)(step * Math.Cos(Block * turn))), sin = Vector256.Create((float)(step * Math.Sin(Block * turn)));
        var blocks = MemoryMarshal.Cast<float, Vector256<float>>(output[..end]);
        for (int i = 0; i + 1 < blocks.Length; i += 2)
        {
            blocks[i] += imaginary1;
            blocks[i + 1] += imaginary2;
            Vector256<float> turned1 = real1 * cos - imaginary1 * sin, turned2 = real2 * cos - imaginary2 * sin;
            imaginary1 = real1 * sin + imaginary1 * cos;
            imaginary2 = real2 * sin + imaginary2 * cos;
            real1 = turned1;
            real2 = turned2;
        }
    }

    private static void AddNoise(Span<float> output, InstrumentNoise noise, ref Noise chance, int rate)
    {
        double band = 0, low = 0, g = 0, fade = Math.Exp(-6.9078 / (noise.Fade * rate)), level = noise.Level * 2;
        int attack = Math.Max(1, (int)(noise.Attack * rate));
        int end = Math.Min(output.Length, attack + (int)(noise.Fade * 1.2 * rate));
        for (int i = 0; i < end; i++)
        {
            if (i % 32 == 0) g = Math.Tan(Math.PI * noise.From * Math.Pow(noise.To / noise.From, i / (double)end) / rate);
            // A band-pass filter that stays stable while its frequency changes.
            double middle = (band + g * (chance.Next() - low)) / (1 + g * (g + noise.Width));
            double bottom = low + g * middle;
            band = 2 * middle - band;
            low = 2 * bottom - low;
            double swell = i < attack ? i / (double)attack : 1;
            if (i >= attack) level *= fade;
            output[i] += (float)(middle * level * swell);
        }
    }

    /// <summary>Applies vibrato by reading the note at a varying speed.</summary>
    private static void ApplyVibrato(ReadOnlySpan<float> input, Span<float> output, double cents, int rate)
    {
        double depth = (Math.Pow(2, cents / 1200) - 1) / (2 * Math.PI * VibratoSpeed) * rate;
        for (int i = 0; i < output.Length; i++)
        {
            double time = i / (double)rate;
            double at = Math.Clamp(i - depth * VibratoAt(time) * (1 + Math.Sin(2 * Math.PI * VibratoSpeed * time)), 0, input.Length - 2);
            int whole = (int)at;
            output[i] = (float)(input[whole] + (at - whole) * (input[whole + 1] - input[whole]));
        }
    }

    /// <summary>Varies the tone colour of a long note: hollow at the beginning, fuller in the middle, and changing with the vibrato.</summary>
    private static void VaryToneColour(Span<float> samples, ReadOnlySpan<float> overtones, double seconds, int rate)
    {
        double swell = 0, colour = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            if (i % Block == 0)
            {
                double time = i / (double)rate, belly = Math.Sin(Math.PI * Math.Min(1, time / seconds));
                swell = 0.75 + 0.25 * belly;
                colour = (0.55 + 0.55 * belly) * (1 - Math.Exp(-time / 0.05)) * (1 + 0.25 * VibratoAt(time) * Math.Cos(2 * Math.PI * VibratoSpeed * time));
            }
            samples[i] = (float)((samples[i] + overtones[i] * colour) * swell);
        }
    }

    /// <summary>Returns the strength of the vibrato, which starts some time after the beginning of the note.</summary>
    private static double VibratoAt(double time) => Math.Clamp((time - 0.25) / 0.5, 0, 1);

    private static void ApplyEnvelope(Span<float> samples, Instrument instrument, double seconds, int rate)
    {
        int attack = Math.Min(samples.Length, Math.Max(1, (int)(instrument.Attack * rate)));
        for (int i = 0; i < attack; i++) samples[i] *= (float)(0.5 - 0.5 * Math.Cos(Math.PI * i / attack));
        int release = instrument.RingsOut ? samples.Length / 5 : (int)(instrument.Release * rate);
        int from = Math.Max(0, instrument.RingsOut ? samples.Length - release : (int)(seconds * rate));
        for (int i = from; i < samples.Length; i++)
        {
            double left = Math.Max(0, 1 - (i - from) / (double)release);
            samples[i] *= (float)(left * left * (3 - 2 * left));
        }
    }
}

/// <summary>A rendered note. For an instrument at a single position, both channels are the same array.</summary>
/// <param name="Length">The number of samples that belong to the note. The rest of the arrays is unused.</param>
public sealed record RenderedTone(float[] Left, float[] Right, int Length);
