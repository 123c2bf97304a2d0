namespace Twinsight.Studio.Sound.Score;

/// <summary>A stretch of a piece that returns by name: its chords and what each part plays, bar by bar.</summary>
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
