using System.Buffers;
using System.Runtime.Intrinsics;

namespace Twinsight.Workshop.Sound.Synth;

/// <summary>
/// Mixes strokes and the room around them into a stereo clip, on several cores. Each side is mixed by one of them, in one order, so the
/// result does not depend on how many took part.
/// </summary>
/// <param name="work">How many cores may help, and what stops them within a moment.</param>
public sealed class Mixdown(int rate, double roomSeconds, ParallelOptions work)
{
    // So many tones are rendered side by side. Each takes a megabyte or two.
    private const int Together = 4;
    private const double TouchSteps = 6;
    private const double RoomSend = 0.25;
    private const double DampSeconds = 0.012;

    // New memory for each tone would be gigabytes, which the runtime collects in the midst of a game.
    private readonly ArrayPool<float> _memory = ArrayPool<float>.Create();

    private readonly record struct ToneKey(Instrument Instrument, int Pitch, int Length, int Touch);

    /// <param name="loops">What rings past the end goes on at the beginning, so that the clip can follow itself.</param>
    public Clip Render(IReadOnlyList<Stroke> strokes, double seconds, bool loops)
    {
        int length = (int)(seconds * rate);
        Samples left = new(length), right = new(length);
        using var room = new Samples(length);
        var ends = Ends(strokes);
        // Equal notes are rendered once: a piece strikes the same few hundred tones thousands of times. All of them would take
        // more memory than the rest of the game, so each is mixed wherever it is struck, and forgotten.
        foreach (var equal in Enumerable.Range(0, strokes.Count).GroupBy(i => KeyOf(strokes[i])).Chunk(Together))
        {
            var tones = new Tone[equal.Length];
            Parallel.For(0, tones.Length, work, i => tones[i] = Render(equal[i].Key));
            Parallel.Invoke(work,
                () => Mix(left, static tone => tone.Left, static stroke => stroke.Volume * Math.Cos(Angle(stroke))),
                () => Mix(right, static tone => tone.Right, static stroke => stroke.Volume * Math.Sin(Angle(stroke))),
                () =>
                {
                    Mix(room, static tone => tone.Left, static stroke => stroke.Volume * stroke.Room * RoomSend);
                    Mix(room, static tone => tone.Right != tone.Left ? tone.Right : null, static stroke => stroke.Volume * stroke.Room * RoomSend);
                });
            foreach (var tone in tones)
            {
                _memory.Return(tone.Left);
                if (tone.Right != tone.Left) _memory.Return(tone.Right);
            }

            void Mix(Samples output, Func<Tone, float[]?> side, Func<Stroke, double> volume)
            {
                for (int i = 0; i < tones.Length; i++)
                {
                    if (side(tones[i]) is not { } samples) continue;
                    foreach (int stroke in equal[i])
                        Strike(samples.AsSpan(0, tones[i].Length), output.Span, strokes[stroke], volume(strokes[stroke]), ends[stroke], loops);
                }
            }
        }
        // Low notes would turn the room into a rumble.
        Cut(room.Span, 180, loops);
        work.CancellationToken.ThrowIfCancellationRequested();
        AddRoom(room.Span, left.Span, right.Span, loops);
        Parallel.Invoke(work, () => Cut(left.Span, 28, loops), () => Cut(right.Span, 28, loops));
        return new Clip(rate, left, right);
    }

    private static double Angle(Stroke stroke) => (stroke.Pan + 1) * Math.PI / 4;

    private Tone Render(ToneKey key) =>
        ToneRenderer.Render(key.Instrument, key.Pitch, key.Length * Grid(key.Instrument), key.Touch / TouchSteps, rate, _memory);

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

    private void Strike(ReadOnlySpan<float> tone, Span<float> output, in Stroke stroke, double volume, double end, bool loops)
    {
        int sounding = (int)Math.Min(tone.Length, (end - stroke.Start) * rate);
        int fade = Math.Min(tone.Length - sounding, (int)(Math.Max(DampSeconds, stroke.Instrument.Attack) * rate));
        int at = (int)(stroke.Start * rate);
        for (int done = 0; done < sounding + fade && (at < output.Length || loops);)
        {
            at %= output.Length;
            int part = Math.Min(sounding + fade - done, output.Length - at);
            Add(tone.Slice(done, part), output.Slice(at, part), (float)volume, sounding - done, fade);
            (done, at) = (done + part, at + part);
        }
    }

    private void AddRoom(Span<float> room, Span<float> left, Span<float> right, bool loops)
    {
        var reverb = new Reverb(roomSeconds, rate);
        reverb.Add(room, left, right);
        if (!loops) return;
        var after = room[..Math.Min(room.Length, (int)(roomSeconds * 1.2 * rate))];
        after.Clear();
        reverb.Add(after, left, right);
    }

    private void Cut(Span<float> samples, double frequency, bool loops)
    {
        var filter = Filter.HighPass(frequency, 0.7, rate);
        // What comes before the beginning of a loop is its end.
        for (int i = loops ? Math.Max(0, samples.Length - rate / 5) : samples.Length; i < samples.Length; i++) filter.Next(samples[i]);
        for (int i = 0; i < samples.Length; i++) samples[i] = (float)filter.Next(samples[i]);
    }

    /// <param name="sounding">How many samples are heard as they are; after them the tone fades.</param>
    private static void Add(ReadOnlySpan<float> tone, Span<float> output, float gain, int sounding, int fade)
    {
        int i = 0;
        for (; i + Vector256<float>.Count <= Math.Min(sounding, tone.Length); i += Vector256<float>.Count)
        {
            var block = output[i..];
            (Vector256.Create<float>(block) + Vector256.Create(tone[i..]) * gain).CopyTo(block);
        }
        for (; i < Math.Min(sounding, tone.Length); i++) output[i] += tone[i] * gain;
        for (; i < tone.Length; i++) output[i] += tone[i] * gain * (sounding + fade - i) / fade;
    }
}

/// <summary>A note ready to be mixed: the sound, when it begins, how loud it is on each side and in the room.</summary>
public readonly record struct Stroke(Instrument Instrument, int Pitch, double Start, double Length, double Touch, double Volume, double Pan, double Room);
