using Twinsight.Workshop.Levels.Maker;

namespace Twinsight.Studio;

/// <summary>Tells whether a picture offers enough for levels without end.</summary>
internal static class MadeLevels
{
    private const int Decks = 2, Shown = 8;

    /// <summary>Tells one difference of a picture from all others.</summary>
    public static string LooksOf(IEnumerable<Put> difference) =>
        string.Join(' ', difference.Select(p => (p.File, string.Join(",", p.Matrix.Values), p.Colours, p.New)));

    /// <summary>What returns most often in made levels, with the share of those that have it, from 0 to 1.</summary>
    public static IReadOnlyList<(string Difference, double Share)> MostRepeated(LevelSource drawn)
    {
        var times = new Dictionary<string, int>();
        var names = new Dictionary<string, string>();
        var maker = new LevelMaker(drawn);
        var levels = Enumerable.Range(0, Decks).SelectMany(deck => maker.MakeAll(deck, 0.5f)).ToList();
        foreach (var (_, scene) in levels)
        {
            foreach (var difference in scene.Puts.Where(p => p.Difference >= 0).GroupBy(p => p.Difference))
            {
                string looks = LooksOf(difference);
                times[looks] = times.GetValueOrDefault(looks) + 1;
                names[looks] = $"{difference.First().Drawing} {scene.Differences[difference.Key].Kind} at {difference.First().Matrix.TransX:f0},{difference.First().Matrix.TransY:f0}";
            }
        }
        return [.. times.OrderByDescending(t => t.Value).Take(Shown).Select(t => (names[t.Key], t.Value / (double)levels.Count))];
    }
}
