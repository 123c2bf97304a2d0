/*
 * Turns the sorted notes of a score into strokes with times in seconds. The constructor first lets
 * SetTimes walk through the form and fill two tables, which hold the time and the dynamics of each
 * tick. Play then looks up each note there and adds accents, stereo position and small random
 * deviations. The tables must be complete before the first note is played, and notes that share a
 * start and a part must be neighbours in the list.
 */
using Twinsight.Workshop.Sound.Synth;

namespace Twinsight.Workshop.Sound.Score;

/// <summary>
/// Plays written notes like human players: phrases swell and fade, the first beat of each bar is stressed, sections slow down in their last bar, and no note is
/// exactly on time.
/// </summary>
public sealed class MusicPerformance
{
    private const int BarsPerPhrase = 4;
    private const double LooseSeconds = 0.006;
    private const int MiddlePitch = 69;

    private readonly MusicScore _score;
    /// <summary>
    /// The second at which each tick begins. The one extra entry is the end of the piece, which a
    /// note that lasts to the end looks up.
    /// </summary>
    private readonly double[] _times;
    private readonly double[] _dynamics;

    public List<Stroke> Strokes { get; } = [];
    public double Seconds => _times[^1];

    public MusicPerformance(MusicScore score, List<ScoreNote> notes)
    {
        _score = score;
        int bars = score.Form.Sum(name => score.Sections[name].Chords.Count);
        _times = new double[bars * score.TicksPerBar + 1];
        _dynamics = new double[_times.Length];
        SetTimes();
        var chance = new Noise(score.Seed);
        // The random source is passed by reference, so that each note continues its sequence.
        for (int i = 0; i < notes.Count; i++) Strokes.Add(Play(notes, i, ref chance));
    }

    private void SetTimes()
    {
        int at = 0;
        double ticksPerMinute = _score.Tempo * _score.StepsPerBeat * MusicScore.TicksPerStep;
        foreach (string name in _score.Form)
        {
            var section = _score.Sections[name];
            int length = section.Chords.Count * _score.TicksPerBar;
            for (int i = 0; i < length; i++, at++)
            {
                // Both values are fractions. In a section of 4 bars with 96 ticks each, tick 336
                // has done = 0.875 and lastBar = 0.5; before tick 288, lastBar is 0.
                double done = i / (double)length, lastBar = Math.Max(0, 1 - (length - i) / (double)_score.TicksPerBar);
                double pace = section.Pace.From + (section.Pace.To - section.Pace.From) * done;
                _dynamics[at] = section.Dynamics.From + (section.Dynamics.To - section.Dynamics.From) * done;
                // Adds up the durations, so that a change of pace moves everything after it. At
                // tempo 90 with 2 steps per beat there are 2160 ticks per minute, about 0.028 s
                // each; the last bar slows down by up to 5%.
                _times[at + 1] = _times[at] + 60 / (ticksPerMinute * pace * (1 - 0.05 * lastBar));
            }
        }
    }

    private Stroke Play(List<ScoreNote> notes, int index, ref Noise chance)
    {
        var note = notes[index];
        var part = _score.Parts[note.Part];
        int inBar = note.Start % _score.TicksPerBar;
        // Phrases are counted from the start of the piece, not of the section. The sine below lets
        // the force rise from 0.92 to 1.06 in the middle of a phrase and fall again.
        double inPhrase = note.Start % (_score.TicksPerBar * BarsPerPhrase) / (double)(_score.TicksPerBar * BarsPerPhrase);
        double metric = inBar == 0 ? 1.05 : inBar % (_score.StepsPerBeat * MusicScore.TicksPerStep) == 0 ? 1 : 0.93;
        double force = _dynamics[note.Start] * (0.92 + 0.14 * Math.Sin(Math.PI * inPhrase)) * metric * note.Accent * (1 + 0.05 * chance.Next());
        // Counts the notes of the same chord that come earlier in the list. As the arranger sorts
        // them by pitch, a strum runs from low to high, and the third note starts two strum
        // intervals late.
        int finger = 0;
        while (index - finger > 0 && notes[index - finger - 1] is var below && below.Start == note.Start && below.Part == note.Part) finger++;
        double start = Math.Max(0, _times[note.Start] + LooseSeconds * chance.Next()) + finger * part.Instrument.Strum;
        double length = Math.Max(0.05, _times[note.End] - _times[note.Start]);
        // Louder notes are also brighter. The tone colour varies more than the volume, because the force is mostly between 0.5 and 0.95.
        double touch = Math.Clamp(force * 1.5 - 0.5, 0, 1);
        // Spreads an instrument like a keyboard: an octave above the middle pitch moves a note to
        // the right by the full width, an octave below to the left.
        double pan = Math.Clamp(part.Pan + part.Instrument.Width * (note.Pitch - MiddlePitch) / 12, -1, 1);
        return new Stroke(part.Instrument, note.Pitch, start, length, touch, Math.Pow(force, 1.5) * part.Volume, pan, part.Room);
    }
}
