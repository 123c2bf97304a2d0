namespace Twinsight.Game;

/// <summary>Determines how many differences to find in a level: from the configuration, otherwise from the catalogue, otherwise the default.</summary>
internal static class DifferenceCounts
{
    public static int GetForLadder(Level? level, IDataService dataService, GameplaySettings gameplaySettings)
    {
        int index = level?.Index ?? 0;
        if (index == 1 && IsSet("second_level_diff_count", out int count)) return count;
        if (IsSet("game_diffcount", out count)) return count;
        if (index > 1 && IsSet("game_skip2_diffcount", out count)) return count;
        return level is { o: > 0 } ? level.o : gameplaySettings.ObjToFind;

        bool IsSet(string key, out int value) => (value = GetConfigured(key, dataService, 0)) > 0;
    }

    /// <summary>Returns the number saved under a key of the configuration, or the default if the number is below 1.</summary>
    public static int GetConfigured(string key, IDataService dataService, int otherwise) =>
        dataService.GetInt(key) is var count and > 0 ? count : otherwise;
}
