namespace Twinsight.Studio;

/// <summary>Tells whether a picture offers enough for levels without end.</summary>
internal static class MadeLevels
{
    private const int Levels = 50;

    /// <summary>In how many of the made levels the most frequent difference occurs, from 0 to 1.</summary>
    public static double MostRepeated(LevelSource drawn)
    {
        var times = new Dictionary<string, int>();
        for (int seed = 1; seed <= Levels; seed++)
        {
            var scene = Scene.Read(drawn with { Seed = seed, Difficulty = 0.5f });
            foreach (var difference in scene.Puts.Where(p => p.Difference >= 0).GroupBy(p => p.Difference))
            {
                string looks = string.Join(' ', difference.Select(p => (p.File, string.Join(",", p.Matrix.Values), p.Colours, p.New)));
                times[looks] = times.GetValueOrDefault(looks) + 1;
            }
        }
        return times.Values.Max() / (double)Levels;
    }
}
