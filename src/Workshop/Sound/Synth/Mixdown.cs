using System.Runtime.Intrinsics;

namespace Twinsight.Workshop.Sound.Synth;

/// <summary>
/// Mixes strokes and the room around them into a stereo clip, on several cores. The clip is cut into stretches of a
/// fixed length whose tails are added in order, so the result does not depend on how many cores took part.
/// </summary>
/// <param name="work">How many cores may help, and what stops them within a moment.</param>
public sealed class Mixdown(int rate, double roomSeconds, ParallelOptions work)
{
    private const double StretchSeconds = 20;
    private const double TouchSteps = 6;
    private const double RoomSend = 0.25;
    private const double DampSeconds = 0.012;

    private readonly record struct ToneKey(Instrument Instrument, int Pitch, int Length, int Touch);

    private sealed record Stretch(int Start, float[] Left, float[] Right);

    /// <param name="loops">What rings past the end goes on at the beginning, so that the clip can follow itself.</param>
    public Clip Render(IReadOnlyList<Stroke> strokes, double seconds, bool loops)
    {
        var tones = RenderTones(strokes);
        var ends = Ends(strokes);
        int length = (int)(seconds * rate);
        var stretches = new Stretch[(int)(seconds / StretchSeconds) + 1];
        Parallel.For(0, stretches.Length, work,
            i => stretches[i] = Mix(strokes, ends, tones, i * StretchSeconds, i == stretches.Length - 1 ? double.MaxValue : (i + 1) * StretchSeconds));
        var clip = new Clip(rate, new float[length], new float[length]);
        foreach (var stretch in stretches)
        {
            Join(stretch.Left, clip.Left, stretch.Start, loops);
            Join(stretch.Right, clip.Right, stretch.Start, loops);
        }
        return clip;
    }

    /// <summary>Equal notes are rendered once: a piece strikes the same few hundred tones thousands of times.</summary>
    private Dictionary<ToneKey, Tone> RenderTones(IReadOnlyList<Stroke> strokes)
    {
        ToneKey[] keys = [.. strokes.Select(KeyOf).Distinct()];
        var tones = new Tone[keys.Length];
        Parallel.For(0, keys.Length, work,
            i => tones[i] = ToneRenderer.Render(keys[i].Instrument, keys[i].Pitch, keys[i].Length * Grid(keys[i].Instrument),
                keys[i].Touch / TouchSteps, rate));
        return keys.Zip(tones).ToDictionary(pair => pair.First, pair => pair.Second);
    }

    /// <summary>
    /// When each note is damped because the same string, bar or pipe begins anew. If both rang on, their equal waves
    /// would cancel or double each other by chance, and a repeated note would vanish now and then.
    /// </summary>
    private static double[] Ends(IReadOnlyList<Stroke> strokes)
    {
        var ends = new double[strokes.Count];
        var next = new Dictionary<(Instrument, int), double>();
        foreach (int i in Enumerable.Range(0, strokes.Count).OrderByDescending(i => strokes[i].Start))
        {
            (Instrument, int) source = (strokes[i].Instrument, strokes[i].Pitch);
            ends[i] = next.GetValueOrDefault(source, double.PositiveInfinity);
            next[source] = strokes[i].Start;
        }
        return ends;
    }

    private static ToneKey KeyOf(Stroke stroke) => new(
        stroke.Instrument, stroke.Pitch, stroke.Instrument.RingsOut ? 0 : Math.Max(1, (int)Math.Round(stroke.Length / Grid(stroke.Instrument))),
        (int)(stroke.Touch * TouchSteps));

    /// <summary>Notes that fade slowly need not end to the millisecond, and more of them are equal then.</summary>
    private static double Grid(Instrument instrument) => Math.Max(0.05, instrument.Release / 4);

    private Stretch Mix(IReadOnlyList<Stroke> strokes, double[] ends, Dictionary<ToneKey, Tone> tones, double from, double to)
    {
        int start = (int)(from * rate), end = start;
        foreach (var stroke in strokes)
        {
            if (stroke.Start >= from && stroke.Start < to) end = Math.Max(end, (int)(stroke.Start * rate) + tones[KeyOf(stroke)].Left.Length);
        }
        if (end == start) return new Stretch(start, [], []);
        int size = end - start + (int)(roomSeconds * 1.2 * rate);
        float[] left = new float[size], right = new float[size], room = new float[size];
        for (int i = 0; i < strokes.Count; i++)
        {
            var stroke = strokes[i];
            if (stroke.Start < from || stroke.Start >= to) continue;
            work.CancellationToken.ThrowIfCancellationRequested();
            var tone = tones[KeyOf(stroke)];
            int sounding = (int)Math.Min(tone.Left.Length, (ends[i] - stroke.Start) * rate);
            int fade = Math.Min(tone.Left.Length - sounding, (int)(Math.Max(DampSeconds, stroke.Instrument.Attack) * rate));
            int at = (int)(stroke.Start * rate) - start;
            double angle = (stroke.Pan + 1) * Math.PI / 4;
            Add(tone.Left, left.AsSpan(at), stroke.Volume * Math.Cos(angle), sounding, fade);
            Add(tone.Right, right.AsSpan(at), stroke.Volume * Math.Sin(angle), sounding, fade);
            Add(tone.Left, room.AsSpan(at), stroke.Volume * stroke.Room * RoomSend, sounding, fade);
            if (tone.Left != tone.Right) Add(tone.Right, room.AsSpan(at), stroke.Volume * stroke.Room * RoomSend, sounding, fade);
        }
        work.CancellationToken.ThrowIfCancellationRequested();
        // Low notes would turn the room into a rumble.
        Cut(room, 180);
        new Reverb(roomSeconds, rate).Add(room, left, right);
        Cut(left, 28);
        Cut(right, 28);
        return new Stretch(start, left, right);
    }

    private void Cut(float[] samples, double frequency)
    {
        var filter = Filter.HighPass(frequency, 0.7, rate);
        for (int i = 0; i < samples.Length; i++) samples[i] = (float)filter.Next(samples[i]);
    }

    private static void Add(float[] tone, Span<float> output, double volume, int sounding, int fade)
    {
        float gain = (float)volume;
        int i = 0;
        for (; i + Vector256<float>.Count <= sounding; i += Vector256<float>.Count)
        {
            Span<float> block = output[i..];
            (Vector256.Create<float>(block) + Vector256.Create<float>(tone.AsSpan(i)) * gain).CopyTo(block);
        }
        for (; i < sounding; i++) output[i] += tone[i] * gain;
        for (; i < sounding + fade; i++) output[i] += tone[i] * gain * (sounding + fade - i) / fade;
    }

    private static void Join(float[] stretch, float[] output, int start, bool loops)
    {
        for (int i = 0; i < stretch.Length; i++)
        {
            int at = start + i;
            if (at >= output.Length)
            {
                if (!loops) return;
                at %= output.Length;
            }
            output[at] += stretch[i];
        }
    }
}

/// <summary>A note ready to be mixed: the sound, when it begins, how loud it is on each side and in the room.</summary>
public readonly record struct Stroke(Instrument Instrument, int Pitch, double Start, double Length, double Touch, double Volume, double Pan, double Room);
