/*
 * Builds a MusicScore line by line. ReadLine handles the settings of the whole piece and passes
 * other lines to ReadSectionLine, which changes the section begun last. The order of lines
 * matters: a part must be declared before a section uses it, and a section must exist before
 * another copies it or the form names it. Chords and bars stay text here; only the ScoreArranger
 * interprets them.
 */
using Twinsight.Workshop.Sound.Synth;

namespace Twinsight.Workshop.Sound.Score;

/// <summary>Reads a piece of music from its score file.</summary>
public sealed class MusicReader
{
    private readonly MusicScore _score;
    /// <summary>
    /// The section that the following lines describe; null until the first 'section' line.
    /// </summary>
    private Section? _section;
    /// <summary>
    /// The lines ("chords" or a part's name) that the current section has already begun, so that
    /// AddBars knows whether to replace or to continue.
    /// </summary>
    private readonly HashSet<string> _begun = [];

    private MusicReader(string name) => _score = new MusicScore { Name = name };

    public static MusicScore Read(string name, string text)
    {
        var reader = new MusicReader(name);
        var lines = text.Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i].Trim();
            if (line.Length == 0 || line[0] == '#') continue;
            try
            {
                reader.ReadLine(line);
            }
            catch (ScoreException error)
            {
                // Adds the place to the message, since the methods below don't know the line
                // number.
                throw new ScoreException($"{name}, line {i + 1}: {error.Message}");
            }
        }
        if (reader._score.Form.Count == 0) throw new ScoreException($"{name}: there is no 'form' line, so nothing would be played");
        return reader._score;
    }

    private void ReadLine(string line)
    {
        var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        string rest = line[words[0].Length..].Trim();
        // A setting with the wrong number of words doesn't match its case. It ends up in the
        // default branch, which takes its first word for the name of a part.
        switch (words[0])
        {
            case "title":
                _score.Title = rest;
                break;
            case "playlist" when words.Length == 3:
                _score.Playlist = words[1];
                _score.Order = (int)ScoreWord.Number(words[2]);
                break;
            case "key" when words.Length == 3:
                _score.Key = MusicKey.TryParse(words[1], words[2], out var key) ? key : throw new ScoreException($"there is no key '{rest}'");
                break;
            case "metre" when words.Length == 2:
                ReadMetre(words[1]);
                break;
            case "tempo" when words.Length == 2:
                _score.Tempo = ScoreWord.Number(words[1], 20, 300);
                break;
            case "seed" when words.Length == 2:
                _score.Seed = (int)ScoreWord.Number(words[1]);
                break;
            case "voicing" when words.Length == 3:
                _score.Voicing = (ScoreWord.Note(words[1]), ScoreWord.Note(words[2]));
                break;
            case "part" when words.Length >= 3:
                ReadPart(words);
                break;
            case "section" when words.Length is 2 or 4:
                BeginSection(words);
                break;
            case "form":
                // Each name is checked at once, so the form must come after the sections it
                // contains. Further 'form' lines extend it.
                foreach (string name in words.Skip(1))
                    _score.Form.Add(
                        _score.Sections.ContainsKey(name) ? name : throw new ScoreException($"the form contains the section '{name}', which doesn't exist"));
                break;
            default:
                ReadSectionLine(words, rest);
                break;
        }
    }

    private void ReadMetre(string metre)
    {
        var parts = metre.Split('/');
        // Accepts 1 to 16 units per bar.
        if (parts.Length != 2 || ScoreWord.Number(parts[0]) is not (> 0 and < 17) || parts[1] is not ("2" or "4" or "8"))
            throw new ScoreException($"there is no metre '{metre}'");
        // A step is an eighth note. 3/4 gives 2 steps per unit, 6 per bar and 2 per beat; 6/8
        // gives 1 step per unit, 6 per bar and 3 per beat.
        int stepsPerUnit = 8 / (int)ScoreWord.Number(parts[1]);
        _score.StepsPerBar = (int)ScoreWord.Number(parts[0]) * stepsPerUnit;
        // In 6/8 and similar metres, the beat is a dotted quarter note.
        _score.StepsPerBeat = stepsPerUnit == 1 ? 3 : stepsPerUnit;
    }

    private void ReadPart(string[] words)
    {
        var instrument = Instruments.Find(words[2]) ?? throw new ScoreException($"there is no instrument '{words[2]}'");
        var part = new MusicPart(words[1], instrument, 1, 0, 0.3);
        for (int i = 3; i + 1 < words.Length; i += 2)
        {
            // One range serves all three options; it reaches below 0 for a pan to the left.
            double value = ScoreWord.Number(words[i + 1], -1, 10);
            part = words[i] switch
            {
                "volume" => part with { Volume = value },
                "pan" => part with { Pan = value },
                "room" => part with { Room = value },
                _ => throw new ScoreException($"a part can have volume, pan and room, but not '{words[i]}'"),
            };
        }
        // The position in this list becomes the part number in each ScoreNote, so the order of the
        // 'part' lines also decides the order of notes that start together.
        _score.Parts.Add(part);
    }

    private void BeginSection(string[] words)
    {
        if (words.Length == 4)
        {
            if (words[2] != "like" || !_score.Sections.TryGetValue(words[3], out var model))
                throw new ScoreException("a section that copies another one must have the form 'section NAME like EARLIER'");
            // The copy has its own lists, so changes to it leave the model as it was.
            _section = model.Copy(words[1]);
        }
        else
        {
            _section = new Section { Name = words[1] };
        }
        // A name that is used again replaces the earlier section.
        _score.Sections[words[1]] = _section;
        // Must be emptied for each section. Otherwise the first line of a part would be appended
        // to the copied bars instead of replacing them.
        _begun.Clear();
    }

    private void ReadSectionLine(string[] words, string rest)
    {
        if (_section == null) throw new ScoreException($"'{words[0]}' isn't a setting of the piece, so it can't be before the first section");
        switch (words[0])
        {
            case "dynamics" when words.Length == 3:
                _section.Dynamics = (ScoreWord.Number(words[1], 0, 1), ScoreWord.Number(words[2], 0, 1));
                break;
            case "pace" when words.Length == 3:
                _section.Pace = (ScoreWord.Number(words[1], 0.2, 5), ScoreWord.Number(words[2], 0.2, 5));
                break;
            case "chords":
                AddBars("chords", _section.Chords, rest);
                break;
            default:
                // Also refuses the line if no part has been declared at all.
                if (_score.Parts.All(part => part.Name != words[0])) throw new ScoreException($"there is no part '{words[0]}'");
                // The new list is stored in the section before it is filled, so AddBars can add to
                // it in place.
                if (!_section.Lines.TryGetValue(words[0], out var bars)) _section.Lines[words[0]] = bars = [];
                AddBars(words[0], bars, rest);
                break;
        }
    }

    /// <summary>Adds bars to a part. The first line in a section replaces copied bars; further lines continue it.</summary>
    private void AddBars(string name, List<string> bars, string text)
    {
        // After 'section B like A', the lines "chords C | F" and "chords G" give the bars C, F, G,
        // while parts that aren't mentioned keep the bars of A.
        if (_begun.Add(name)) bars.Clear();
        // Empty pieces are dropped, so bar lines at the edges do no harm: "| C | F |" has two
        // bars. A silent bar therefore needs a written rest.
        bars.AddRange(text.Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries));
    }
}
