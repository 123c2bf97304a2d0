namespace Twinsight.Game;

/// <summary>Determines how many differences to find in a level: from the remote values, otherwise from the catalogue, otherwise the default.</summary>
internal static class DifferenceCounts
{
    public static int GetForLadder(Level? level, GameplaySettings gameplaySettings)
    {
        int index = level?.Index ?? 0;
        if (index == 1 && RemoteValues.SecondLevelDifferences.Value is var second and > 0) return second;
        if (RemoteValues.Differences.Value is var all and > 0) return all;
        if (index > 1 && RemoteValues.LaterDifferences.Value is var later and > 0) return later;
        return level is { o: > 0 } ? level.o : gameplaySettings.ObjToFind;
    }

    /// <summary>Returns a remote value, or the other number if the value is below 1.</summary>
    public static int GetConfigured(SavedInt remote, int otherwise) => remote.Value is var count and > 0 ? count : otherwise;
}
