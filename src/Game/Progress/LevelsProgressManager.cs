using System.Globalization;

namespace Twinsight.Game;

/// <summary>Saves how often each level was won, counting all modes together.</summary>
public sealed class LevelsProgressManager(IDataService dataService, AppVersionHelper appVersion)
{
    private const string FldLevels = "/levels/", FldLc147020321 = "/lc/147_020321/", FldLc148140421 = "/lc/148_140421/";

    // Levels from this index on were added after the paths had changed, so they have no old key.
    private const int FirstNewIndex = 500;

    public static string GetKey(string levelUrl) => "Twinsight.Save" + levelUrl;

    public void SetComplete(Level level) => dataService.SetInt(GetKey(level.Id), GetLevelCompleteCount(level) + 1);

    public int GetLevelCompleteCount(Level level) => GetLevelCompleteCount(level.Id, level.Index);

    public int GetLevelCompleteCount(string levelUrl, int index)
    {
        string key = GetKey(levelUrl);
        if (dataService.HasKey(key)) return dataService.GetInt(key);
        if (index >= FirstNewIndex || OldKeyOf(levelUrl) is not { } oldKey) return 0;
        int count = dataService.GetInt(oldKey);
        if (count != 0) dataService.SetInt(key, count);
        return count;
    }

    public bool IsComplete(Level level) => GetLevelCompleteCount(level) > 0;

    public bool IsComplete(string levelUrl, int index) => GetLevelCompleteCount(levelUrl, index) > 0;

    /// <summary>Returns the key under which an earlier version saved the wins of the level, or null.</summary>
    private string? OldKeyOf(string levelUrl)
    {
        if (appVersion.IsFirstInstallVersionEqualOrHigher_2_5_0_android) return null;
        string name = NameOf(levelUrl);
        string[] places = appVersion.IsFirstInstallVersionEqualOrHigher_2_4_0_android
            ? [FldLc148140421 + name + "_10"]
            : [FldLc148140421 + name + "_10", FldLevels + name, FldLc147020321 + name, FldLc148140421 + name + "_8", FldLc148140421 + name + "_9"];
        return places.Select(GetKey).FirstOrDefault(dataService.HasKey);
    }

    /// <summary>Returns the name at the end of a path, without any numbers after the first one: abc_7 for abc_7_8.</summary>
    private static string NameOf(string levelUrl)
    {
        bool hasNumber = false;
        return string.Join('_', levelUrl[(levelUrl.LastIndexOf('/') + 1)..].Split('_').Where(part =>
        {
            if (!int.TryParse(part, CultureInfo.InvariantCulture, out _)) return true;
            bool isFirst = !hasNumber;
            hasNumber = true;
            return isFirst;
        }));
    }
}
