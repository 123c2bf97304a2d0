namespace Twinsight.Studio;

/// <summary>Prints the problems of pictures for the developers who draw them.</summary>
internal static class ProblemReport
{
    /// <summary>Checks pictures one after another. A picture that can't be painted also counts as faulty.</summary>
    /// <param name="check">Returns the picture's name for the report, and all its problems.</param>
    /// <returns>The number of faulty pictures.</returns>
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
            if (!Print(result.Name, result.Complaints)) faulty++;
        }
        return faulty;
    }

    /// <summary>Prints the problems of a picture. Returns true if there are none.</summary>
    public static bool Print(string name, List<string> complaints)
    {
        Console.WriteLine($"{(complaints.Count == 0 ? "ok  " : "FAIL")} {name}");
        foreach (string complaint in complaints) Console.WriteLine($"     {complaint}");
        return complaints.Count == 0;
    }
}
