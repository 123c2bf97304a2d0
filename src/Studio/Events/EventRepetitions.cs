using Twinsight.Workshop.Events;

namespace Twinsight.Studio;

/// <summary>Finds levels of live events that are too similar to the previous event level with the same picture.</summary>
internal static class EventRepetitions
{
    // Two years from the end of 2026 on. Later weeks differ from these no more than these do from each other, so they needn't be checked.
    private const int FirstWeek = 150, Weeks = 106;

    // At most one in this many differences may repeat.
    private const int MaxKnown = 3;

    public static IEnumerable<string> Check(string levelsFolder)
    {
        var (levels, summaries) = (new EventLevels(levelsFolder), new LevelSummaries());
        var last = new Dictionary<string, (string Name, HashSet<string> Differences)>();
        foreach (int week in Enumerable.Range(FirstWeek, Weeks))
            for (int number = 0; levels.Find(week, number) is { } level; number++)
            {
                string name = $"{EventLevels.IdOf(week, number)} ({level.Name})", fault = "";
                try
                {
                    var scene = summaries.SceneOf(level);
                    int shown = EventLevels.DifferencesOf(number);
                    var differences = scene.Puts.Where(put => put.Difference >= 0 && scene.Differences[put.Difference].Number <= shown)
                        .GroupBy(static put => put.Difference).Select(IdentifyDifference).ToHashSet();
                    var before = last.GetValueOrDefault(level.Picture, ("", []));
                    int known = differences.Count(before.Differences.Contains);
                    if (known * MaxKnown > differences.Count)
                        fault = $"{known} of the {differences.Count} differences of {name} are the same as in {before.Name}";
                    last[level.Picture] = (name, differences);
                }
                catch (InvalidDataException e)
                {
                    fault = $"{name} can't be generated: {e.Message}";
                }
                if (fault.Length > 0) yield return fault;
            }
    }

    // Returns a text that identifies a difference among all others of the same picture.
    private static string IdentifyDifference(IEnumerable<Put> difference) =>
        string.Join(' ', difference.Select(put => (put.File, string.Join(",", put.Matrix.Values), put.Colours, put.New)));
}
