namespace Twinsight.Studio;

/// <summary>Tells makers what is wrong with their pictures.</summary>
internal static class Report
{
    /// <summary>Checks one after the other; a picture that cannot even be painted is as faulty as one that breaks a rule.</summary>
    /// <param name="check">What to call the picture, and all that is wrong with it.</param>
    /// <returns>How many are faulty.</returns>
    public static int CheckAll(IEnumerable<LevelSource> pictures, Func<LevelSource, (string Name, List<string> Complaints)> check)
    {
        int faulty = 0;
        foreach (var picture in pictures)
        {
            (string Name, List<string> Complaints) result;
            try
            {
                result = check(picture);
            }
            catch (InvalidDataException e)
            {
                result = (picture.Name, [e.Message]);
            }
            if (!Tell(result.Name, result.Complaints)) faulty++;
        }
        return faulty;
    }

    /// <summary>Whether there was nothing to complain about.</summary>
    public static bool Tell(string name, List<string> complaints)
    {
        Console.WriteLine($"{(complaints.Count == 0 ? "ok  " : "FAIL")} {name}");
        foreach (string complaint in complaints) Console.WriteLine($"     {complaint}");
        return complaints.Count == 0;
    }
}
