using System.Globalization;

namespace Twinsight.Studio;

/// <summary>The rules for a catalogue, whether its levels were chosen by hand or by the program.</summary>
internal static class CatalogueRules
{
    /// <summary>The minimum number of levels between two levels of the same place on the ladder, at any hour.</summary>
    public const int MinDistance = 36;

    /// <summary>The length of each series of levels in which the same thing may be a difference at most <see cref="MaxUsesOfProp"/> times.</summary>
    public const int PropsWindow = 20;

    public const int MaxUsesOfProp = PropsWindow / 4;

    /// <summary>The number of earlier levels of a place that players remember. At most <see cref="MaxRepeatedDifferences"/> of their differences may repeat.</summary>
    public const int RememberedLevels = 2;

    public const int MaxRepeatedDifferences = 2;

    // The maximum number of a level's differences whose things weren't drawn for its place.
    private const int MaxStrays = 5;

    // The maximum overlap, in percent, of a level's preview with the preview of another level of the same picture.
    private const int MaxPreviewOverlap = 75;

    private const int MaxDifferences = 12;

    /// <summary>Returns a sentence for each broken rule.</summary>
    public static List<string> Check(LevelCatalogue catalogue, string levelsFolder)
    {
        var complaints = new List<string>();
        var summaries = new LevelSummaries();
        var ladder = new List<LevelSummary>();
        int pictures = LevelSource.All(levelsFolder).Count(static picture => picture.Event.Length == 0);
        foreach (var level in catalogue.Ladder.Prepend(catalogue.Tutorial))
        {
            if (LevelSource.Parse(level.Name, levelsFolder) is not { } source) continue;
            try
            {
                ladder.Add(summaries.Create(source, level.Differences));
                CheckLast(ladder, pictures, complaints);
            }
            catch (InvalidDataException e)
            {
                complaints.Add($"{level.Name} can't be generated: {e.Message}");
            }
        }
        foreach (var level in catalogue.All)
        {
            if (LevelSource.Parse(level.Name, levelsFolder) is null) complaints.Add($"there is no level '{level.Name}'");
            if (level.Differences is < 1 or > MaxDifferences) complaints.Add($"{level.Name} has {level.Differences} differences to find, but a level has only {MaxDifferences}");
            if (level.Seconds < 10 * level.Differences) complaints.Add($"{level.Name} gives players less than ten seconds for each difference");
        }
        foreach (var same in catalogue.All.GroupBy(level => level.Name).Where(group => group.Count() > 1))
            complaints.Add($"{same.Key} is listed {same.Count()} times");
        CheckTutorial(catalogue.Tutorial, levelsFolder, complaints);
        complaints.AddRange(LadderDifficulty.Check(catalogue));
        return complaints;
    }

    // Checks the last level against the earlier ones.
    private static void CheckLast(List<LevelSummary> ladder, int pictures, List<string> complaints)
    {
        var level = ladder[^1];
        string name = level.Source.Name;
        var earlier = ladder[..^1];
        var visits = earlier.FindAll(other => other.Place == level.Place);
        if (visits.Count > 0 && earlier.Count - earlier.LastIndexOf(visits[^1]) <= MinDistance) complaints.Add($"{name} comes {earlier.Count - earlier.LastIndexOf(visits[^1]) - 1} levels after {visits[^1].Source.Name}; there must be at least {MinDistance} between two levels of a place");
        if (earlier.Count < pictures && visits.Exists(visit => visit.Source.Picture == level.Source.Picture)) complaints.Add($"{name} repeats a picture, although players haven't seen all others yet");
        foreach (string prop in FindOverusedProps(ladder.TakeLast(PropsWindow).ToList()).Intersect(level.Props)) complaints.Add($"{name} is one of more than {MaxUsesOfProp} among {PropsWindow} levels in which the {prop} is a difference");
        complaints.AddRange(FindRepetitions(level, visits));
    }

    /// <summary>Returns the rules that a generated level breaks for players who already know its place.</summary>
    /// <param name="visits">All earlier levels of the place.</param>
    public static List<string> FindRepetitions(LevelSummary level, IReadOnlyList<LevelSummary> visits)
    {
        var complaints = new List<string>();
        if (level.Source.Seed == 0) return complaints;
        string name = level.Source.Name;
        int repeated = level.CountRepeated(visits.TakeLast(RememberedLevels));
        if (repeated > MaxRepeatedDifferences) complaints.Add($"{name} repeats {repeated} differences of the last levels of its place");
        if (level.Strays > MaxStrays) complaints.Add($"{name} has {level.Strays} differences in things that weren't drawn for its place");
        if (level.GetPreviewOverlap(visits) is > MaxPreviewOverlap and var common) complaints.Add($"{common} % of the preview of {name} is also in the preview of an earlier level");
        return complaints;
    }

    /// <summary>Returns the things that differ in too many of these levels.</summary>
    public static List<string> FindOverusedProps(IReadOnlyCollection<LevelSummary> levels) =>
        [.. levels.SelectMany(level => level.Props).CountBy(prop => prop).Where(prop => prop.Value > MaxUsesOfProp).Select(prop => prop.Key)];

    // The tutorial shows the differences with the lowest numbers, so those that its hand points to must be among them.
    private static void CheckTutorial(TutorialLevel tutorial, string levelsFolder, List<string> complaints)
    {
        if (LevelSource.Parse(tutorial.Name, levelsFolder) is not { } source) return;
        var names = Scene.Read(source).Differences.Select(difference => difference.Name).ToArray();
        foreach (string name in new[] { tutorial.First, tutorial.Zoomed })
        {
            if (!names.Contains(name)) complaints.Add($"the tutorial points at {name}, which doesn't exist in {tutorial.Name}");
            else if (int.Parse(name[(name.LastIndexOf('_') + 1)..], CultureInfo.InvariantCulture) > tutorial.Differences)
                complaints.Add($"the tutorial points at {name}, but shows only {tutorial.Differences} differences");
        }
    }
}
