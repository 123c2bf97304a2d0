namespace Twinsight.Studio.Sound.Score;

/// <summary>A piece of music as its score file describes it.</summary>
public sealed class MusicScore
{
    /// <summary>How finely time is written: a step (an eighth note) has this many ticks.</summary>
    public const int TicksPerStep = 12;

    public required string Name { get; init; }
    public string Title { get; set; } = "";
    public string Playlist { get; set; } = "";
    public int Order { get; set; }
    public Key Key { get; set; } = new(0, "major");
    public int StepsPerBar { get; set; } = 8;
    public int StepsPerBeat { get; set; } = 2;
    public double Tempo { get; set; } = 90;
    public int Seed { get; set; } = 1;
    public (int Lowest, int Highest) Voicing { get; set; } = (55, 72);
    public List<Part> Parts { get; } = [];
    public Dictionary<string, Section> Sections { get; } = [];
    public List<string> Form { get; } = [];

    public int TicksPerBar => StepsPerBar * TicksPerStep;
}
