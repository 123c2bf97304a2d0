using System.Globalization;

namespace Twinsight.Framework.Core;

/// <summary>The program's version and folders, and the state of its network connection.</summary>
public static class ApplicationUtils
{
    /// <summary>The program's version, such as "3.6.0".</summary>
    public static string Version => App.Current.Version;

    public static string PersistentDirectory => App.Current.Files.DataFolder;

    public static string SaveDirectory => Path.Combine(PersistentDirectory, "save");

    public static bool IsInternetConnection => App.Current.Http.Reachability != Reachability.None;

    /// <summary>Returns 1 if the first version is lower (most compare methods return -1 there), -1 if it is higher, and 0 if both are equal.</summary>
    /// <remarks>A missing part counts as 0. A part that is not a number is lower than any number; if neither part is a number, the result is 0.</remarks>
    public static int CompareVersions(string? v1, string? v2)
    {
        if (string.IsNullOrEmpty(v1) || string.IsNullOrEmpty(v2))
            return (string.IsNullOrEmpty(v1) ? 1 : 0) - (string.IsNullOrEmpty(v2) ? 1 : 0);

        string[] parts1 = v1.Split('.'), parts2 = v2.Split('.');
        for (int i = 0; i < Math.Max(parts1.Length, parts2.Length); i++)
        {
            var (part1, part2) = (PartAt(parts1, i), PartAt(parts2, i));
            if (part1 == null && part2 == null) return 0;
            int order = Comparer<int?>.Default.Compare(part2, part1);
            if (order != 0) return order;
        }
        return 0;
    }

    private static int? PartAt(string[] parts, int index)
    {
        if (index >= parts.Length) return 0;
        return int.TryParse(parts[index], CultureInfo.InvariantCulture, out int part) ? part : null;
    }
}
