using System.Buffers;
using System.Runtime.Intrinsics;

namespace Twinsight.Workshop.Sound.Synth;

/// <summary>
/// Mixes notes and their reverb to a stereo clip, on several cores. Each channel is mixed by one core in a fixed order, so the result doesn't depend on the
/// number of cores.
/// </summary>
/// <param name="work">Limits the number of cores and can cancel the work.</param>
public sealed class Mixdown(int rate, double roomSeconds, ParallelOptions work)
{
    // The number of tones that are rendered at the same time. Each takes a megabyte or two.
    private const int MaxTonesAtOnce = 4;
    private const double TouchSteps = 6;
    private const double RoomSend = 0.25;
    private const double DampSeconds = 0.012;

    // The buffers are reused. New ones for each tone would be gigabytes of garbage, collected while the game is running.
    private readonly ArrayPool<float> _memory = ArrayPool<float>.Create();

    private readonly record struct ToneKey(Instrument Instrument, int Pitch, int Length, int Touch);

    /// <param name="loops">Whether sounds that last beyond the end continue at the beginning, so that the clip can be repeated.</param>
    public Clip Render(IReadOnlyList<Stroke> strokes, double seconds, bool loops)
    {
        int length = (int)(seconds * rate);
        Samples left = new(length), right = new(length);
        using var room = new Samples(length);
        var ends = FindEnds(strokes);
        // Equal notes are rendered once, because a piece repeats the same few hundred tones thousands of times. Each tone is mixed in wherever it is played and
        // then discarded: all of them together would take more memory than the rest of the game.
        foreach (var equal in Enumerable.Range(0, strokes.Count).GroupBy(i => KeyOf(strokes[i])).Chunk(MaxTonesAtOnce))
        {
            var tones = new RenderedTone[equal.Length];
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

            void Mix(Samples output, Func<RenderedTone, float[]?> side, Func<Stroke, double> volume)
            {
                for (int i = 0; i < tones.Length; i++)
                {
                    if (side(tones[i]) is not { } samples) continue;
                    foreach (int stroke in equal[i])
                        AddStroke(samples.AsSpan(0, tones[i].Length), output.Span, strokes[stroke], volume(strokes[stroke]), ends[stroke], loops);
                }
            }
        }
        // Low frequencies get no reverb, because it would rumble.
        CutLowFrequencies(room.Span, 180, loops);
        work.CancellationToken.ThrowIfCancellationRequested();
        AddRoom(room.Span, left.Span, right.Span, loops);
        Parallel.Invoke(work, () => CutLowFrequencies(left.Span, 28, loops), () => CutLowFrequencies(right.Span, 28, loops));
        return new Clip(rate, left, right);
    }

    private static double Angle(Stroke stroke) => (stroke.Pan + 1) * Math.PI / 4;

    private RenderedTone Render(ToneKey key) =>
        ToneRenderer.Render(key.Instrument, key.Pitch, key.Length * GetLengthStep(key.Instrument), key.Touch / TouchSteps, rate, _memory);

    /// <summary>
    /// Returns when each note is damped because the same string, bar or pipe is played again. If both kept ringing, their equal waves would randomly cancel or
    /// double each other, and some repeated notes would disappear.
    /// </summary>
    private static double[] FindEnds(IReadOnlyList<Stroke> strokes)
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
        stroke.Instrument, stroke.Pitch, stroke.Instrument.RingsOut ? 0 : Math.Max(1, (int)Math.Round(stroke.Length / GetLengthStep(stroke.Instrument))),
        (int)(stroke.Touch * TouchSteps));

    /// <summary>Returns the step to which the lengths of notes are rounded. It is coarser for notes that fade slowly, so that more notes are equal.</summary>
    private static double GetLengthStep(Instrument instrument) => Math.Max(0.05, instrument.Release / 4);

    private void AddStroke(ReadOnlySpan<float> tone, Span<float> output, in Stroke stroke, double volume, double end, bool loops)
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

    private void CutLowFrequencies(Span<float> samples, double frequency, bool loops)
    {
        var filter = Filter.HighPass(frequency, 0.7, rate);
        // In a loop, the end comes before the beginning, so the filter starts with it.
        for (int i = loops ? Math.Max(0, samples.Length - rate / 5) : samples.Length; i < samples.Length; i++) filter.Next(samples[i]);
        for (int i = 0; i < samples.Length; i++) samples[i] = (float)filter.Next(samples[i]);
    }

    /// <param name="sounding">The number of samples at full volume, after which the tone fades out.</param>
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

/// <summary>A note that is ready to be mixed: its instrument and pitch, its start and length, its volume, stereo position and amount of reverb.</summary>
public readonly record struct Stroke(Instrument Instrument, int Pitch, double Start, double Length, double Touch, double Volume, double Pan, double Room);
