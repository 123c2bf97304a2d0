using System.Globalization;
using System.Text;

namespace Twinsight.Framework.Core;

/// <summary>The program's folders, its versions and its end.</summary>
public static class ApplicationUtils
{
    /// <summary>The program's own version, such as "3.6.0".</summary>
    public static string Version => App.Current.Version;

    public static string PersistentDirectory => App.Current.Files.DataFolder;

    /// <summary>Beside the data folder, so that it outlives the player's data.</summary>
    public static string AssetsDirectory => Path.Combine(App.Current.Files.Folder, "QuorvaneData");

    public static string SaveDirectory => Path.Combine(PersistentDirectory, "save");

    public static string OpsSaveDirectory => Path.Combine(SaveDirectory, "ops");

    public static string GameResources => Path.Combine(AssetsDirectory, "resources", "game");

    public static string OpsResources => Path.Combine(AssetsDirectory, "resources", "ops");

    public static bool IsInternetConnection => App.Current.Http.Reachability != Reachability.None;

    public static bool IsBuildOrSimulator() => true;

    /// <summary>1 when the first version is the lower one (not -1, as elsewhere), -1 when it is higher, 0 when both are equal.</summary>
    /// <remarks>A missing part counts as 0; a part that is no number is lower than any number, and two of those end the comparison.</remarks>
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

    public static void Quit() => App.Current.Quit();

    /// <summary>The checksum of the text's UTF-32 bytes.</summary>
    public static byte CalculateChecksum(string text) => CalculateChecksum(Encoding.UTF32.GetBytes(text));

    /// <summary>The sum of all bytes, of which the lowest eight bits are kept.</summary>
    public static byte CalculateChecksum(byte[] bytes)
    {
        byte sum = 0;
        foreach (byte value in bytes) sum += value;
        return sum;
    }

    /// <summary>Makes a folder when it is missing; false with the reason when the disk refuses.</summary>
    public static bool CreateDirectory(string directory, out Exception? exception)
    {
        try
        {
            Directory.CreateDirectory(directory);
            exception = null;
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            exception = e;
            return false;
        }
    }

    /// <summary>Tries the crash reporter with an exception that somebody catches.</summary>
    public static void TestNonfatal() => throw new Exception("TestNonfatal");

    /// <summary>Tries how a program that does not answer is reported.</summary>
    public static void TestAnr() => Thread.Sleep(7000);

    /// <summary>Tries the crash reporter by ending the program with an exception that nobody catches.</summary>
    public static void TestCrash() => new Thread(() => throw new Exception("This is a test crash, ignore.")).Start();

    private static int? PartAt(string[] parts, int index)
    {
        if (index >= parts.Length) return 0;
        return int.TryParse(parts[index], CultureInfo.InvariantCulture, out int part) ? part : null;
    }
}
