using System.Globalization;

namespace Twinsight.Studio;

/// <summary>What a catalogue must keep to, whoever wrote it.</summary>
internal static class CatalogueRules
{
    /// <summary>So many others come before a picture returns on the ladder, at whatever hour.</summary>
    public const int Others = 36;

    /// <summary>Of so many levels in a row, a quarter may have the same thing among their differences.</summary>
    public const int PropsWindow = 20;

    public const int MostOfProp = PropsWindow / 4;

    /// <summary>So many visits to a place are still remembered: other things differ then, or at other spots, but for a few.</summary>
    public const int Remembered = 2;

    public const int MostRepeated = 2;

    // Of its differences, so many may be things that were not drawn for the place.
    private const int MostStrays = 5;

    // How much of a level's square for menus that of another level may show too, in percent.
    private const int MostOfSquare = 75;

    private const int MostDifferences = 12;

    /// <summary>Everything that breaks a rule, one sentence each.</summary>
    public static List<string> Check(LevelCatalogue catalogue, string levelsFolder)
    {
        var complaints = new List<string>();
        var encounters = new Encounters();
        var ladder = new List<Encounter>();
        int pictures = LevelSource.All(levelsFolder).Count(static picture => picture.Event.Length == 0);
        foreach (var level in catalogue.Ladder.Prepend(catalogue.Tutorial))
        {
            if (LevelSource.Parse(level.Name, levelsFolder) is not { } source) continue;
            try
            {
                ladder.Add(encounters.Of(source, level.Differences));
                CheckLast(ladder, pictures, complaints);
            }
            catch (InvalidDataException e)
            {
                complaints.Add($"{level.Name} can't be made: {e.Message}");
            }
        }
        foreach (var level in catalogue.All)
        {
            if (LevelSource.Parse(level.Name, levelsFolder) is null) complaints.Add($"there is no level '{level.Name}'");
            if (level.Differences is < 1 or > MostDifferences) complaints.Add($"{level.Name} asks for {level.Differences} differences; a level has {MostDifferences}");
            if (level.Seconds < 10 * level.Differences) complaints.Add($"{level.Name} leaves less than ten seconds for each difference");
        }
        foreach (var same in catalogue.All.GroupBy(level => level.Name).Where(group => group.Count() > 1))
            complaints.Add($"{same.Key} is listed {same.Count()} times");
        CheckTutorial(catalogue.Tutorial, levelsFolder, complaints);
        complaints.AddRange(LadderShape.Check(catalogue));
        return complaints;
    }

    // Whether a level fits behind those that players have met before.
    private static void CheckLast(List<Encounter> ladder, int pictures, List<string> complaints)
    {
        var level = ladder[^1];
        string name = level.Source.Name;
        var earlier = ladder[..^1];
        var visits = earlier.FindAll(other => other.Place == level.Place);
        if (visits.Count > 0 && earlier.Count - earlier.LastIndexOf(visits[^1]) <= Others) complaints.Add($"{name} comes {earlier.Count - earlier.LastIndexOf(visits[^1]) - 1} levels after {visits[^1].Source.Name}; {Others} belong between two levels of one place");
        if (earlier.Count < pictures && visits.Exists(visit => visit.Source.Picture == level.Source.Picture)) complaints.Add($"{name} shows a picture again, and there are others that players have not met");
        foreach (string prop in WornProps(ladder.TakeLast(PropsWindow).ToList()).Intersect(level.Props)) complaints.Add($"{name} is one of more than {MostOfProp} levels among {PropsWindow} in which the {prop} differs");
        complaints.AddRange(Again(level, visits));
    }

    /// <summary>What is wrong with a made level for players who know its place.</summary>
    /// <param name="visits">All earlier levels of the place.</param>
    public static List<string> Again(Encounter level, IReadOnlyList<Encounter> visits)
    {
        var complaints = new List<string>();
        if (level.Source.Seed == 0) return complaints;
        string name = level.Source.Name;
        int repeated = level.RepeatedFrom(visits.TakeLast(Remembered));
        if (repeated > MostRepeated) complaints.Add($"{name} has {repeated} differences that were met at the last visits");
        if (level.Strays > MostStrays) complaints.Add($"{name} has {level.Strays} differences that every place could have");
        if (level.SquareOf(visits) is > MostOfSquare and var common) complaints.Add($"menus show {common} % of the square of {name} for an earlier level too");
        return complaints;
    }

    /// <summary>What differs in too many of these levels.</summary>
    public static List<string> WornProps(IReadOnlyCollection<Encounter> levels) =>
        [.. levels.SelectMany(level => level.Props).CountBy(prop => prop).Where(prop => prop.Value > MostOfProp).Select(prop => prop.Key)];

    // A tutorial shows the differences with the lowest numbers, so that its hand never points at one that is missing.
    private static void CheckTutorial(TutorialLevel tutorial, string levelsFolder, List<string> complaints)
    {
        if (LevelSource.Parse(tutorial.Name, levelsFolder) is not { } source) return;
        var names = Scene.Read(source).Differences.Select(difference => difference.Name).ToArray();
        foreach (string name in new[] { tutorial.First, tutorial.Zoomed })
        {
            if (!names.Contains(name)) complaints.Add($"the tutorial points at {name}, which {tutorial.Name} does not have");
            else if (int.Parse(name[(name.LastIndexOf('_') + 1)..], CultureInfo.InvariantCulture) > tutorial.Differences)
                complaints.Add($"the tutorial points at {name}, but shows only {tutorial.Differences} differences");
        }
    }
}
