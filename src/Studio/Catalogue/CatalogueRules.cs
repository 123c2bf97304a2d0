using System.Globalization;

namespace Twinsight.Studio;

/// <summary>What a catalogue must keep to, whoever wrote it.</summary>
internal static class CatalogueRules
{
    /// <summary>So many others come before a picture returns on the ladder, at whatever hour.</summary>
    public const int Others = 20;

    private const int MostDifferences = 12;

    /// <summary>Everything that breaks a rule, one sentence each.</summary>
    public static List<string> Check(LevelCatalogue catalogue, string levelsFolder)
    {
        var complaints = new List<string>();
        var seen = new Dictionary<string, int>();
        CatalogueLevel[] ladder = [catalogue.Tutorial, .. catalogue.Ladder];
        for (int i = 0; i < ladder.Length; i++)
        {
            string? picture = PictureOf(ladder[i], levelsFolder);
            if (picture is null) continue;
            if (seen.TryGetValue(picture, out int last) && i - last <= Others)
                complaints.Add($"{ladder[i].Name} comes {i - last - 1} levels after {ladder[last].Name}; {Others} belong between two levels of one picture");
            seen[picture] = i;
        }
        foreach (var level in catalogue.All)
        {
            if (PictureOf(level, levelsFolder) is null) complaints.Add($"there is no level '{level.Name}'");
            if (level.Differences is < 1 or > MostDifferences)
                complaints.Add($"{level.Name} asks for {level.Differences} differences; a level has {MostDifferences}");
            if (level.Seconds < 10 * level.Differences) complaints.Add($"{level.Name} leaves less than ten seconds for each difference");
        }
        foreach (var same in catalogue.All.GroupBy(level => level.Name).Where(group => group.Count() > 1))
            complaints.Add($"{same.Key} is listed {same.Count()} times");
        CheckTutorial(catalogue.Tutorial, levelsFolder, complaints);
        return complaints;
    }

    /// <summary>The folder of a level's drawings; null when there is no such level.</summary>
    public static string? PictureOf(CatalogueLevel level, string levelsFolder) =>
        LevelSource.Parse(level.Name, levelsFolder) is { } source ? Path.GetFileName(Path.GetDirectoryName(source.File)) : null;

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
