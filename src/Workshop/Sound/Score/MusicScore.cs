using Twinsight.Workshop.Sound.Synth;

namespace Twinsight.Workshop.Sound.Score;

/// <summary>A piece of music as its score file describes it.</summary>
public sealed class MusicScore
{
    /// <summary>The number of ticks, the smallest unit of time, in a step (an eighth note).</summary>
    public const int TicksPerStep = 12;

    public required string Name { get; init; }
    public string Title { get; set; } = "";
    public string Playlist { get; set; } = "";
    public int Order { get; set; }
    public MusicKey Key { get; set; } = new(0, "major");
    public int StepsPerBar { get; set; } = 8;
    public int StepsPerBeat { get; set; } = 2;
    public double Tempo { get; set; } = 90;
    public int Seed { get; set; } = 1;
    public (int Lowest, int Highest) Voicing { get; set; } = (55, 72);
    public List<MusicPart> Parts { get; } = [];
    public Dictionary<string, Section> Sections { get; } = [];
    public List<string> Form { get; } = [];

    public int TicksPerBar => StepsPerBar * TicksPerStep;
}

/// <summary>A named section of a piece, which can be repeated: its chords, and what each part plays in each bar.</summary>
public sealed class Section
{
    public required string Name { get; init; }
    public (double From, double To) Dynamics { get; set; } = (0.8, 0.8);
    public (double From, double To) Pace { get; set; } = (1, 1);
    public List<string> Chords { get; init; } = [];
    public Dictionary<string, List<string>> Lines { get; init; } = [];

    public Section Copy(string name) => new()
    {
        Name = name,
        Dynamics = Dynamics,
        Pace = Pace,
        Chords = [.. Chords],
        Lines = Lines.ToDictionary(line => line.Key, line => line.Value.ToList()),
    };
}

/// <summary>A part of a piece: its instrument, volume, stereo position and amount of reverb.</summary>
public sealed record MusicPart(string Name, Instrument Instrument, double Volume, double Pan, double Room);

/// <summary>A written note: its part, its start and length in ticks, and its accent.</summary>
public readonly record struct ScoreNote(int Part, int Start, int Length, int Pitch, double Accent, bool Written, Chord Chord)
{
    public int End => Start + Length;
}

/// <summary>The key of a piece.</summary>
public sealed record MusicKey(int Tonic, string Mode)
{
    private static readonly Dictionary<string, int[]> Modes = new()
    {
        ["major"] = [0, 2, 4, 5, 7, 9, 11],
        ["lydian"] = [0, 2, 4, 6, 7, 9, 11],
        ["mixolydian"] = [0, 2, 4, 5, 7, 9, 10],
        ["dorian"] = [0, 2, 3, 5, 7, 9, 10],
        ["minor"] = [0, 2, 3, 5, 7, 8, 10],
    };

    public bool Contains(int pitch) => Modes[Mode].Contains(Pitch.Class(pitch - Tonic));

    public static bool TryParse(string tonic, string mode, out MusicKey key)
    {
        key = new MusicKey(Pitch.ReadClass(tonic, out int length), mode);
        return length == tonic.Length && length > 0 && Modes.ContainsKey(mode);
    }
}
