/*
 * Lays out the sections of the form one after another on a single time line in ticks. For each
 * section, ReadChords first turns the chord names into harmonies with a bass note and voices, and
 * then each part looks up its pitches in them, either as sustained chords or bar by bar. The start
 * of the section, the last bass note and the voice leading are kept in fields from one section to
 * the next, so a repeated section may get other pitches. The finished list is sorted for the
 * performance.
 */
namespace Twinsight.Workshop.Sound.Score;

/// <summary>
/// Converts a score to a list of notes, from the first section of its form to the last. Chords become voices, and patterns ("R" bass, "1" to "4" chord voices,
/// "x" a beat) become pitches.
/// </summary>
public sealed class ScoreArranger
{
    // C2 to E3: enough to continue by step at the end of an octave, and still below the chords.
    private const int LowestBass = 36;
    private const int HighestBass = 52;
    private const int MiddleBass = 45;

    private readonly MusicScore _score;
    private readonly VoiceLeading _leading;
    private readonly List<ScoreNote> _notes = [];
    /// <summary>
    /// The chords of the current section only, with their start and end counted from the beginning
    /// of the piece.
    /// </summary>
    private readonly List<Harmony> _harmony = [];
    private int _sectionStart;
    /// <summary>
    /// The bass note of the latest chord, from which ChooseNextBass measures the next step.
    /// </summary>
    private int _bass = MiddleBass;

    private sealed record Harmony(int Start, int End, Chord Chord, int Bass, int[] Voices);

    private ScoreArranger(MusicScore score)
    {
        _score = score;
        _leading = new VoiceLeading(score.Voicing.Lowest, score.Voicing.Highest);
    }

    public static List<ScoreNote> Arrange(MusicScore score)
    {
        var arranger = new ScoreArranger(score);
        foreach (string name in score.Form) arranger.Play(score.Sections[name]);
        // Parts were added one after another, so the list isn't in order of time yet.
        // MusicPerformance relies on this order: it finds the notes of a chord as neighbours, from
        // low to high.
        arranger._notes.Sort((a, b) => a.Start != b.Start ? a.Start - b.Start : a.Part != b.Part ? a.Part - b.Part : a.Pitch - b.Pitch);
        return arranger._notes;
    }

    private void Play(Section section)
    {
        // Chords have to be read before the parts, because the signs of a part refer to them.
        _harmony.Clear();
        for (int bar = 0; bar < section.Chords.Count; bar++) ReadChords(section, bar);
        for (int part = 0; part < _score.Parts.Count; part++)
        {
            // A part without a line in this section is silent, just like one whose only bar is
            // "rest".
            if (!section.Lines.TryGetValue(_score.Parts[part].Name, out var bars) || bars is ["rest"]) continue;
            if (bars is ["hold"]) AddSustainedChords(part);
            else PlayBars(section, part, bars);
        }
        // Moves on only after all parts are done, since they share this start.
        _sectionStart += section.Chords.Count * _score.TicksPerBar;
    }

    private void ReadChords(Section section, int bar)
    {
        var words = section.Chords[bar].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        int at = _sectionStart + bar * _score.TicksPerBar, end = at + _score.TicksPerBar;
        foreach (string word in words)
        {
            int colon = word.IndexOf(':');
            // Without a length, a chord gets an equal share of the bar, whatever the others take.
            // In a bar of 96 ticks, three chords get 32 each, but five get 19 and leave one tick
            // over, which the check below reports.
            int length = colon < 0 ? _score.TicksPerBar / words.Length : ParseTicks(word[(colon + 1)..]);
            // A rest leaves a gap without a harmony, and a sign or note that starts there is an
            // error in AddNotes.
            if (word[0] == '-')
            {
                at += length;
                continue;
            }
            if (!Chord.TryParse(colon < 0 ? word : word[..colon], out var chord)) throw Error(section, "chords", bar, $"there is no chord '{word}'");
            int bass = _bass = ChooseNextBass(chord.Bass);
            _harmony.Add(new Harmony(at, at + length, chord, bass, _leading.Next(chord, bass)));
            at += length;
        }
        if (at != end) throw Error(section, "chords", bar, "the chords don't fill the bar exactly");
    }

    /// <summary>Returns the pitch of the next bass note, in the octave that is close to the previous note and to the middle of the instrument.</summary>
    private int ChooseNextBass(int pitchClass)
    {
        // The lowest pitch of this class from C2 up. Only C to E also fit an octave higher. For C
        // after a bass of 45, 36 costs 9 + 6.3 and 48 costs 3 + 2.1, so 48 wins; after 36, the low
        // one stays.
        int low = LowestBass + Pitch.Class(pitchClass - LowestBass), high = low + 12;
        return high <= HighestBass && Distance(high) < Distance(low) ? high : low;

        double Distance(int pitch) => Math.Abs(pitch - _bass) + 0.7 * Math.Abs(pitch - MiddleBass);
    }

    /// <summary>Returns the fifth that the bass plays: above a low note, and below a high one.</summary>
    private static int FifthOf(Harmony harmony)
    {
        // Above a bass of 36, the fifth of C is 43. Above 48 it would be 55, which is beyond the
        // highest bass note, so it becomes 43 as well.
        int fifth = harmony.Bass + Pitch.Class(harmony.Chord.Fifth - harmony.Bass);
        return fifth > HighestBass ? fifth - 12 : fifth;
    }

    /// <summary>Adds sustained chords. A voice that keeps its pitch in the next chord isn't struck again.</summary>
    private void AddSustainedChords(int part)
    {
        // A tied note lasts four bars at most; then it is struck again.
        int longest = 4 * _score.TicksPerBar;
        for (int i = 0; i < _harmony.Count; i++)
        {
            foreach (int pitch in _harmony[i].Voices)
            {
                // Looks for a note of this part that ends exactly where the chord begins. Notes
                // from before the section don't count, so each section strikes its chords anew.
                int tied = _notes.FindLastIndex(n => n.Part == part && n.Pitch == pitch && n.End == _harmony[i].Start && n.Start >= _sectionStart);
                int length = _harmony[i].End - _harmony[i].Start;
                // A ScoreNote is a value, so the longer one has to be written back into the list.
                if (tied >= 0 && _notes[tied].Length + length <= longest) _notes[tied] = _notes[tied] with { Length = _notes[tied].Length + length };
                else _notes.Add(new ScoreNote(part, _harmony[i].Start, length, pitch, 1, false, _harmony[i].Chord));
            }
        }
    }

    private void PlayBars(Section section, int part, List<string> bars)
    {
        // A pattern is repeated until the section ends, and cut off there if it doesn't fit
        // evenly. Other lines need exactly one bar for each bar of chords.
        bool pattern = bars[0].StartsWith("pattern ");
        if (!pattern && bars.Count != section.Chords.Count)
            throw new ScoreException(
                $"{_score.Name}, section {section.Name}: {_score.Parts[part].Name} has {bars.Count} bars, but the chords have {section.Chords.Count}");
        for (int bar = 0; bar < section.Chords.Count; bar++)
        {
            string text = bars[bar % bars.Count];
            // The keyword is part of the text of the first bar, so it is removed each time the
            // pattern begins again.
            if (pattern && bar % bars.Count == 0) text = text["pattern ".Length..];
            int at = _sectionStart + bar * _score.TicksPerBar, end = at + _score.TicksPerBar;
            foreach (string word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                int colon = word.IndexOf(':');
                // A sign without a length lasts one step.
                int length = colon < 0 ? MusicScore.TicksPerStep : ParseTicks(word[(colon + 1)..]);
                string what = colon < 0 ? word : word[..colon];
                if (at + length > end) throw Error(section, _score.Parts[part].Name, bar, $"'{word}' is too long for the bar");
                if (what != "-") AddNotes(section, part, bar, what, at, length);
                at += length;
            }
            if (at != end) throw Error(section, _score.Parts[part].Name, bar, $"{(end - at) / (double)MusicScore.TicksPerStep} steps are missing");
        }
    }

    private void AddNotes(Section section, int part, int bar, string what, int at, int length)
    {
        // The chord at the start of the note counts, even if the note is held into the next one.
        var harmony = _harmony.Find(h => at >= h.Start && at < h.End)
            ?? throw Error(section, _score.Parts[part].Name, bar, $"'{what}' is played at a place without a chord");
        // Signs joined by '+' sound together: "R+1+3" adds three notes with the same start and
        // length.
        foreach (string mark in what.Split('+'))
        {
            // A question mark makes a note softer and is removed before the sign is read, so "3?"
            // is the third voice at 0.75.
            double accent = mark.EndsWith('?') ? 0.75 : mark == "o" ? 0.6 : 1;
            string sign = mark.TrimEnd('?');
            bool written = Pitch.TryParse(sign, out int pitch);
            if (!written)
            {
                // "O" is the octave below the bass, or above it if that would be too low: 48 gives
                // 36, but 40 gives 52.
                pitch = sign switch
                {
                    "x" or "o" => 60,
                    "R" => harmony.Bass,
                    "O" => harmony.Bass + (harmony.Bass - 12 < LowestBass ? 12 : -12),
                    "F" => FifthOf(harmony),
                    "1" or "2" or "3" or "4" => harmony.Voices[sign[0] - '1'],
                    _ => throw Error(section, _score.Parts[part].Name, bar, $"'{mark}' is neither a note nor a sign"),
                };
            }
            _notes.Add(new ScoreNote(part, at, length, pitch, accent, written, harmony.Chord));
        }
    }

    /// <summary>
    /// Rounds to whole ticks, so thirds can be written approximately: 0.33 steps are 4 ticks, and
    /// three of them fill a step. The shortest length, 0.25, is 3 ticks.
    /// </summary>
    private static int ParseTicks(string steps) => (int)Math.Round(ScoreWord.Number(steps, 0.25, 100) * MusicScore.TicksPerStep);

    /// <summary>
    /// Bars are numbered from 1 within their section, not within the piece.
    /// </summary>
    private ScoreException Error(Section section, string line, int bar, string what) =>
        new($"{_score.Name}, section {section.Name}, {line}, bar {bar + 1}: {what}");
}
