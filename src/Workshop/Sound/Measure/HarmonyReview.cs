using Twinsight.Workshop.Sound.Score;

namespace Twinsight.Workshop.Sound.Measure;

/// <summary>Checks a piece by the rules of harmony, and finds unresolved notes outside the chord or key, and voices that clash.</summary>
public static class HarmonyReview
{
    /// <summary>The longest time for which two voices may be a semitone apart, or a note may be outside its chord without resolving.</summary>
    private const int PassingTicks = MusicScore.TicksPerStep;

    public static List<string> FindFaults(MusicScore score)
    {
        List<ScoreNote> notes = [.. ScoreArranger.Arrange(score).Where(note => !IsPercussion(score.Parts[note.Part]))];
        var faults = new List<string>();
        for (int part = 0; part < score.Parts.Count; part++) FindStrayNotes(score, [.. notes.Where(note => note.Part == part && note.Written)], faults);
        FindClashes(score, notes, faults);
        return faults;
    }

    public static bool IsPercussion(MusicPart part) => part.Instrument.Name is "brush" or "shaker" or "drum" or "block";

    private static void FindStrayNotes(MusicScore score, List<ScoreNote> line, List<string> faults)
    {
        for (int i = 0; i < line.Count; i++)
        {
            var note = line[i];
            if (note.Chord.Contains(note.Pitch)) continue;
            var next = line.Find(later => later.Start >= note.End);
            // A step to the next note resolves this one. If the pitch stays, the note only anticipates the next chord.
            bool resolves = next is { } after && Math.Abs(after.Pitch - note.Pitch) <= 2;
            if (resolves) continue;
            if (!score.Key.Contains(note.Pitch)) faults.Add($"{DescribePosition(score, note)} {Pitch.Name(note.Pitch)} is outside the key and does not resolve");
            else if (note.Length > PassingTicks)
                faults.Add($"{DescribePosition(score, note)} {Pitch.Name(note.Pitch)} is not in the chord {note.Chord.Symbol} and does not resolve");
        }
    }

    private static void FindClashes(MusicScore score, List<ScoreNote> notes, List<string> faults)
    {
        for (int i = 0; i < notes.Count; i++)
        {
            for (int j = i + 1; j < notes.Count && notes[j].Start < notes[i].End; j++)
            {
                ScoreNote other = notes[i], note = notes[j];
                int together = Math.Min(other.End, note.End) - Math.Max(other.Start, note.Start);
                // A semitone or a minor ninth clashes. The same two notes as a major seventh sound good.
                if (together > PassingTicks && Math.Abs(note.Pitch - other.Pitch) % 12 == 1)
                    faults.Add($"{DescribePosition(score, note)} {Pitch.Name(note.Pitch)} clashes with {Pitch.Name(other.Pitch)} of {score.Parts[other.Part].Name} in the chord {note.Chord.Symbol}");
            }
        }
    }

    private static string DescribePosition(MusicScore score, ScoreNote note)
    {
        int bar = note.Start / score.TicksPerBar;
        foreach (string name in score.Form)
        {
            int length = score.Sections[name].Chords.Count;
            if (bar < length) return $"{name} bar {bar + 1}, {score.Parts[note.Part].Name}:";
            bar -= length;
        }
        return "after the end:";
    }
}
