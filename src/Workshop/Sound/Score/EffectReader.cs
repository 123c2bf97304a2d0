/*
 * Parses a text of sound effects in two passes. The first goes through the lines and collects a
 * draft for each effect, with the pitch of each stroke still a word. The second turns each draft
 * into one score, or into one per note of its series, and only then resolves the pitch words,
 * since a distance such as "+12" has a meaning only relative to a note. Words are checked by
 * ScoreWord, whose errors are caught per line and thrown again with the file name and line number.
 */
using System.Globalization;
using Twinsight.Workshop.Sound.Synth;

namespace Twinsight.Workshop.Sound.Score;

/// <summary>
/// Reads a file with sound effects. An effect begins with a line that names it, followed by its strokes. A line with 'notes' makes it a numbered series with
/// one effect for each note, in which "+12" means an octave above that note.
/// </summary>
public static class EffectReader
{
    /// <summary>
    /// Stands for "no note" in CreateStrokes and fills the pitch of a stroke until that is known.
    /// It can't be mistaken for a written note, because the lowest one, "C0", is 12.
    /// </summary>
    private const int NoSeries = -1;

    /// <summary>
    /// An effect while it is being read. Its score has no strokes yet; they wait here together with
    /// their pitch words.
    /// </summary>
    private sealed record Draft(EffectScore Score, List<int> Notes, List<(string Pitch, Stroke Stroke)> Strokes);

    public static List<EffectScore> Read(string name, string text)
    {
        var drafts = new List<Draft>();
        var lines = text.Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            var words = lines[i].Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            if (words.Length == 0 || words[0][0] == '#') continue;
            try
            {
                ReadLine(words, drafts);
            }
            catch (ScoreException error)
            {
                throw new ScoreException($"{name}, line {i + 1}: {error.Message}");
            }
        }
        // Runs after the last line, so a 'notes' line may also follow the strokes it applies to.
        // Errors from here name the effect rather than a line.
        return [.. drafts.SelectMany(CreateScores)];
    }

    private static void ReadLine(string[] words, List<Draft> drafts)
    {
        if (words[0] == "effect" && words.Length >= 2)
        {
            var options = Options(words, 2, "seconds", "level", "room", "loops");
            drafts.Add(new Draft(
                new EffectScore(words[1], options.GetValueOrDefault("seconds", 0.5), options.GetValueOrDefault("level"),
                    options.GetValueOrDefault("room", 0.7), options.GetValueOrDefault("loops") > 0, []), [], []));
            return;
        }
        if (drafts.Count == 0) throw new ScoreException("a file of effects must begin with 'effect NAME'");
        // Notes and strokes belong to the effect that was begun last.
        var draft = drafts[^1];
        if (words[0] == "notes")
        {
            // Several 'notes' lines add up to one longer series.
            draft.Notes.AddRange(words.Skip(1).Select(ScoreWord.Note));
            return;
        }
        if (words.Length < 3) throw new ScoreException("a note must have the form 'SECONDS INSTRUMENT NOTE'");
        var instrument = Instruments.Find(words[1]) ?? throw new ScoreException($"there is no instrument '{words[1]}'");
        var values = Options(words, 3, "length", "volume", "pan", "touch", "room");
        // The third word is kept as it is, because it may be a distance from a note of the series.
        // The first word is the start in seconds.
        draft.Strokes.Add((words[2], new Stroke(instrument, NoSeries, ScoreWord.Number(words[0]), values.GetValueOrDefault("length", 0.2),
            values.GetValueOrDefault("touch", 0.6), values.GetValueOrDefault("volume", 1), values.GetValueOrDefault("pan"), values.GetValueOrDefault("room", 0.2))));
    }

    private static IEnumerable<EffectScore> CreateScores(Draft draft)
    {
        if (draft.Notes.Count == 0) return [draft.Score with { Strokes = CreateStrokes(draft, NoSeries) }];
        // The numbers in the names begin at 1: an effect "step" with three notes becomes "step1",
        // "step2" and "step3".
        return draft.Notes.Select((note, i) => draft.Score with { Name = draft.Score.Name + (i + 1), Strokes = CreateStrokes(draft, note) });
    }

    private static List<Stroke> CreateStrokes(Draft draft, int note)
    {
        var strokes = new List<Stroke>();
        foreach ((string word, Stroke stroke) in draft.Strokes)
        {
            // A note name is tried first and stays the same throughout a series, while a number
            // moves with it: for the note C4 (60), "+12" gives 72 and "-5" gives 55. Without a
            // series, a number is an error.
            if (!Pitch.TryParse(word, out int pitch))
            {
                if (note == NoSeries || !int.TryParse(word, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int distance))
                    throw new ScoreException($"effect {draft.Score.Name}: '{word}' isn't a note");
                pitch = note + distance;
            }
            strokes.Add(stroke with { Pitch = pitch });
        }
        return strokes;
    }

    /// <summary>
    /// Reads pairs of a name and a number, beginning at the given word. Names that are left out are
    /// missing from the result, so the caller chooses their defaults; if a name is repeated, its
    /// last value counts.
    /// </summary>
    private static Dictionary<string, double> Options(string[] words, int from, params string[] known)
    {
        var options = new Dictionary<string, double>();
        for (int i = from; i < words.Length; i += 2)
        {
            // The second condition catches a name at the end of the line that has no number after
            // it.
            if (!known.Contains(words[i]) || i + 1 == words.Length)
                throw new ScoreException($"'{words[i]}' must be one of {string.Join(", ", known)}, followed by a number");
            // Only level and pan can be negative.
            options[words[i]] = ScoreWord.Number(words[i + 1], words[i] is "level" or "pan" ? -10 : 0, 10);
        }
        return options;
    }
}

/// <summary>A sound effect: its strokes, its duration, and how much louder or quieter it is than the others.</summary>
public sealed record EffectScore(string Name, double Seconds, double Level, double Room, bool Loops, List<Stroke> Strokes);

/// <summary>Parses single words of a score file, and throws an error that names an invalid one.</summary>
internal static class ScoreWord
{
    /// <summary>
    /// Uses the invariant culture, so "0.5" is read alike on each computer. "NaN" is refused too,
    /// because it fails both comparisons.
    /// </summary>
    public static double Number(string word, double lowest = 0, double highest = 1000) =>
        double.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out double value) && value >= lowest && value <= highest
            ? value
            : throw new ScoreException(FormattableString.Invariant($"'{word}' must be a number from {lowest} to {highest}"));

    public static int Note(string word) =>
        Pitch.TryParse(word, out int pitch) ? pitch : throw new ScoreException($"there is no note '{word}'");
}

/// <summary>The error for an invalid score file. The message says what can't be read, and where.</summary>
public sealed class ScoreException(string message) : Exception(message);
